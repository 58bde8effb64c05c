/** A file or folder of the device. `address` can be loaded by the page as a script, style or image. */
export interface FileEntry {
  name: string;
  isFile: boolean;
  isDirectory: boolean;
  address: string;
}

/** All paths are whole; folder paths end in "/". A rejected promise carries the device's own failure. */
export interface Files {
  /** The app's package, read only. */
  applicationDirectory: string;
  /** The app's own writable folder. */
  dataDirectory: string;
  /** Resolves with the root of the persistent file system, where downloads are put first. */
  requestPersistent(): Promise<string>;
  list(folder: string): Promise<FileEntry[]>;
  readText(path: string): Promise<string>;
  readBytes(path: string): Promise<Uint8Array>;
  writeBytes(path: string, bytes: Uint8Array): Promise<void>;
  /** No error when it exists. */
  createFolder(path: string): Promise<void>;
  /** Deletes it with its contents; a missing folder counts as deleted. */
  deleteFolder(path: string): Promise<void>;
  deleteFile(path: string): Promise<void>;
  copyFile(path: string, folder: string, name: string): Promise<void>;
  /** Replaces an older file of that name. */
  moveFile(path: string, folder: string, name: string): Promise<void>;
}
