import {
  CONTENT_FILES,
  CONTENT_INCOMPLETE,
  type ContentFile,
  openList,
  page,
  SIGNED_LIST,
  type SignedList,
  sumOf,
} from '../platform';
import type { Progress } from './asset-manager';
import type { Config } from './config';
import type { FileSystem } from './file-system';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';
import type { Network } from './network';

const FILES: ContentFile[] = Object.values(CONTENT_FILES);

/** Updates the game's content without a new release of the app. */
export class RemoteUpdater {
  private progress: Progress = () => {};

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly requests: Network,
    private readonly files: FileSystem,
  ) {}

  /** Installs newer content, if there is any. The page then reloads, and the promise never settles. */
  async qUpdate(progress: Progress): Promise<true> {
    this.progress = progress;
    const version = this.config.fetch('version');
    // If an update's files or its flag can't be stored, every start would download them again.
    const canKeep = this.storage.canAccessLocalStorage() && !this.files.runsFromPackage;
    if (this.config.fetch('framework.local_only') || !canKeep) {
      this.logger.log(`RemoteUpdater :: Skipping Remote Update local_only [version ${version}]`);
      return true;
    }

    await this.qCheckVersion();
    if (!this.needsUpdate()) {
      this.logger.log('RemoteUpdater :: System already up to date!');
      return true;
    }
    // Never update twice in a row: content with a wrong version number would be downloaded at every start.
    if (this.config.fetch('framework.remote_updated')) {
      const server_version = this.config.fetch('server_version');
      this.logger.warn('RemoteUpdater :: Recent remote update not recognized by system, reverting to local', {
        version,
        server_version,
      });
      return true;
    }

    this.logger.log('RemoteUpdater :: System updating...');
    try {
      if (!(await this.qUpdateFiles())) return true;
    } catch (failure) {
      this.logger.warn(`RemoteUpdater :: Unable to remote update ${failure}`);
      throw failure;
    }
    this.storage.writeString('remote_updated', 'true');
    setTimeout(() => page.reload(), 100);
    return new Promise(() => {});
  }

  /** Asks the server for its content version. If that fails, the game starts without an update. */
  async qCheckVersion(): Promise<true> {
    try {
      const { current } = await this.requests.qAjaxRequest<{ current?: unknown }>(this.buildVersionURL(), {
        method: 'GET',
        absolute_url: true,
        req_id: 'RemoteUpdater.qCheckVersion',
        dont_track: true,
      });
      if (!current) return true;
      this.config.setValue('server_version', String(current));
      const version = this.config.fetch('version');
      this.logger.log(`RemoteUpdater :: Current Version: ${version}. Server Version ${current}`);
    } catch {}
    return true;
  }

  /** Compares only the fourth number of each version, which counts content updates. The others belong to the app. */
  needsUpdate(): boolean {
    const content = (version: string): number => Number.parseInt(version.split('.')[3] ?? '', 10) || 0;
    const server = this.config.fetch('server_version');
    return server !== false && content(server) > content(this.config.fetch('version'));
  }

  /** Downloads and checks all files before it replaces the first one. */
  async qUpdateFiles(): Promise<boolean> {
    if (!this.needsUpdate()) return false;
    await this.files.qPrepareUpdate();
    const sums = await this.fetchSums();
    for (const [index, file] of FILES.entries()) {
      await this.files.qUpdateFile(file, this.addressOf(`${file.kind}/${file.name}`));
      this.progress('Downloading Updates', `${((index + 1) / FILES.length) * 100}% Complete`);
    }
    for (const file of FILES) {
      const sum = sumOf(await this.files.qReadUpdate(file));
      if (sum !== sums[file.name]) throw new Error(`${file.name} is not the file that was published`);
    }
    return this.replaceFiles();
  }

  getLatestVersion(): string {
    return this.config.fetch('server_version') || this.config.fetch('version');
  }

  buildVersionURL(): string {
    const { config } = this;
    const server = config.fetch('framework.base_url');
    return `${server}version/${config.fetch('version')}/${config.target()}?ts=${Date.now()}`;
  }

  private async fetchSums(): Promise<Record<string, string>> {
    const file = { name: SIGNED_LIST };
    await this.files.qUpdateFile(file, this.addressOf(SIGNED_LIST));
    const signed: SignedList = JSON.parse(new TextDecoder().decode(await this.files.qReadUpdate(file)));
    return openList(signed, this.config.fetch('deployment.public_key'), this.getLatestVersion()).sums;
  }

  private async replaceFiles(): Promise<boolean> {
    // If this is interrupted, the flag makes the next start restore the packaged files.
    if (!this.storage.setFlag(CONTENT_INCOMPLETE, true, 'critical')) return false;
    for (const file of FILES) await this.files.qPlaceUpdate(file);
    this.storage.deleteItem(CONTENT_INCOMPLETE);
    return true;
  }

  /** Returns the address of a file of the latest version on the content network. */
  private addressOf(file: string): string {
    const { config } = this;
    const root = config.fetch('deployment.root_cdn_url') + config.fetch('deployment.ftp_root_dir');
    const address = `${root}${config.target()}/${config.fetch('env')}/${this.getLatestVersion()}/${file}`;
    const { protocol, hostname } = new URL(address);
    const safe = protocol === 'https:' || (protocol === 'http:' && /^(localhost|127\.0\.0\.1|\[::1\])$/.test(hostname));
    if (!safe) throw new Error(`refused to load code from an insecure address: ${address}`);
    return address;
  }
}
