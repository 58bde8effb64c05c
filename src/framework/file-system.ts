import { CONTENT_FOLDERS, type ContentFile, type ContentKind, type Platform } from '../platform';
import type { FileEntry, Files } from '../platform/files';
import type { Config } from './config';
import type { Logger } from './logger';
import { logText } from './secrets';

const FOLDERS = Object.values(CONTENT_FOLDERS);
/** Holds the files of an update until all of them have been downloaded and checked. */
const UPDATE_FOLDER = 'update';
const DOWNLOAD_TIMEOUT_MS = 30_000;

const path = (root: string, folder?: string, file = ''): string => `${root}${folder ? `${folder}/` : ''}${file}`;

/** Reads the app's package, which is read-only, and changes its data folder, which holds content updates. */
export class FileSystem {
  /** Whether the game runs from the package, because copying its files failed or an update loaded too slowly. */
  runsFromPackage = false;

  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  async qInitFileSystem(): Promise<true> {
    if (this.config.target() === 'web') return true;
    try {
      await this.device.requestPersistent();
    } catch (failure) {
      this.logger.log('FileSystem :: No persistent file system', failure);
      throw 'fs_init_error';
    }
    return true;
  }

  getApplicationRootPath(folder?: string, file?: string): string {
    return path(`${this.device.applicationDirectory}www/`, folder, file);
  }

  getDataRootPath(folder?: string, file?: string): string {
    return path(this.device.dataDirectory, folder, file);
  }

  getRootPath = this.getDataRootPath;

  fetchDirName(kind: ContentKind): string {
    return CONTENT_FOLDERS[kind];
  }

  // --- reading

  async qReadDirectory(folder: string): Promise<FileEntry[]> {
    return this.device.list(folder);
  }

  async qReadFile(kind: ContentKind, fileName: string): Promise<string> {
    const folder = this.contentFolder(kind);
    const entries = await this.qReadDirectory(folder);
    if (!entries.some(({ name }) => name === fileName)) throw false;
    return this.device.readText(folder + fileName);
  }

  async qFetchLocalAssetPaths(kind: ContentKind): Promise<FileEntry[]> {
    try {
      return await this.qReadDirectory(this.contentFolder(kind));
    } catch (failure) {
      this.logger.log('FileSystem :: Unable to build asset list', failure);
      throw 'fs_asset_list_error';
    }
  }

  private contentFolder(kind: ContentKind): string {
    const name = this.fetchDirName(kind);
    return this.runsFromPackage ? this.getApplicationRootPath(name) : this.getDataRootPath(name);
  }

  // --- changing the data folder

  async qDeleteFile(folder: string, fileName: string): Promise<boolean> {
    try {
      const entries = await this.qReadDirectory(this.getDataRootPath(folder));
      if (!entries.some(({ name }) => name === fileName)) return false;
      await this.device.deleteFile(this.getDataRootPath(folder, fileName));
      return true;
    } catch {
      return false;
    }
  }

  async qDeleteDirectory(folder: string): Promise<true> {
    await this.device.deleteFolder(this.getDataRootPath(folder));
    return true;
  }

  async qCreateDirectory(folder: string): Promise<true> {
    await this.device.createFolder(this.getDataRootPath(folder));
    return true;
  }

  /** Copies the files of a folder, but not its subfolders. */
  async qCopyDirectory(source: string, folder: string): Promise<true> {
    const entries = await this.qReadDirectory(source);
    for (const { name, isFile } of entries.reverse()) {
      if (isFile) await this.device.copyFile(source + name, this.getDataRootPath(folder), name);
    }
    return true;
  }

  // --- rebuilding the data folders from the package

  async qDeleteAssetDirectories(): Promise<true> {
    for (const folder of FOLDERS) await this.qDeleteDirectory(folder);
    return true;
  }

  async qCreateAssetDirectories(): Promise<true> {
    try {
      for (const folder of FOLDERS) await this.qCreateDirectory(folder);
    } catch (failure) {
      this.logger.log('FileSystem :: Unable to create asset directories', failure);
      throw 'fs_init_dir_error';
    }
    this.logger.log('FileSystem :: qCreateAssetDirectories()');
    return true;
  }

  async qCopyAssetDirectories(): Promise<true> {
    for (const folder of FOLDERS) await this.qCopyDirectory(this.getApplicationRootPath(folder), folder);
    this.logger.log('FileSystem :: qCopyAssetDirectories()');
    return true;
  }

  // --- content updates

  /** Creates an empty update folder. An interrupted download may have left files in the old one. */
  async qPrepareUpdate(): Promise<true> {
    await this.qDeleteDirectory(UPDATE_FOLDER);
    return this.qCreateDirectory(UPDATE_FOLDER);
  }

  /** Downloads a file into the update folder. The files in use aren't replaced yet. */
  async qUpdateFile<F extends { name: string }>(file: F, address: string): Promise<F> {
    await this.qDownloadFile(address, this.getDataRootPath(UPDATE_FOLDER), file);
    return file;
  }

  async qReadUpdate({ name }: { name: string }): Promise<Uint8Array> {
    return this.device.readBytes(this.getDataRootPath(UPDATE_FOLDER, name));
  }

  /** Replaces a file in use with the downloaded one. */
  async qPlaceUpdate({ kind, name }: ContentFile): Promise<true> {
    const folder = this.getDataRootPath(this.fetchDirName(kind));
    await this.device.moveFile(this.getDataRootPath(UPDATE_FOLDER, name), folder, name);
    return true;
  }

  /** Resolves once the file is in the folder. */
  async qDownloadFile(address: string, folder: string, { name }: { name: string }): Promise<true> {
    const download = (await this.device.requestPersistent()) + name;
    const bytes = await this.fetchBytes(address, name);
    try {
      await this.device.writeBytes(download, bytes);
    } catch (failure) {
      this.logger.log(`FileSystem :: getFile() failed ${logText(failure)}`);
      throw failure;
    }
    await this.device.moveFile(download, folder, name);
    this.logger.log(`FileSystem :: Downloaded file ${name} to ${folder}`);
    return true;
  }

  private async fetchBytes(address: string, name: string): Promise<Uint8Array> {
    const timeout = new AbortController();
    const timer = setTimeout(() => timeout.abort(), DOWNLOAD_TIMEOUT_MS);
    let status = 0;
    try {
      const answer = await fetch(encodeURI(address), { signal: timeout.signal, cache: 'no-store' });
      const bytes = new Uint8Array(await answer.arrayBuffer());
      if (answer.status === 200 && bytes.length) return bytes;
      status = answer.status;
    } catch {
      if (timeout.signal.aborted) {
        this.logger.warn(`FileSystem :: qDownloadFile timed out on ${name}`);
        throw 'file_download_timeout';
      }
    } finally {
      clearTimeout(timer);
    }
    this.logger.warn(`FileSystem :: qDownloadFile failed to download file ${name} with code ${status}`);
    throw false;
  }

  private get device(): Files {
    if (!this.platform.files) throw new Error('this device has no file system');
    return this.platform.files;
  }
}
