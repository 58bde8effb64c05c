/** A file or folder of the device. `address` can be loaded by the page as a script, style or image. */
export interface FileEntry {
  name: string;
  isFile: boolean;
  isDirectory: boolean;
  address: string;
}

/** All paths are absolute, and those of folders end in "/". Promises reject with the device's own error. */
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
  /** Does nothing if the folder exists. */
  createFolder(path: string): Promise<void>;
  /** Deletes it with its contents; a missing folder counts as deleted. */
  deleteFolder(path: string): Promise<void>;
  deleteFile(path: string): Promise<void>;
  copyFile(path: string, folder: string, name: string): Promise<void>;
  /** Replaces an older file of that name. */
  moveFile(path: string, folder: string, name: string): Promise<void>;
}
