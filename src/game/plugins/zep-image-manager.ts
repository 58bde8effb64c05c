import type { Framework } from '../../framework/index';
import type { ConfigTables } from '../../framework/names';

const INDEX_KEY = '_local_images';

/** A key of `config_images`, or the file name of an image in the app's package. */
export type ImageKey = (keyof ConfigTables['config_images'] & string) | `${string}.${string}`;

/** Finds the URLs of images: the copy in the app's package if there is one, or else that on the content network. */
class Images {
  framework!: Framework;
  /** Local URLs by file name. */
  local_images: Record<string, string> = {};

  /**
   * Lists the images in the app's package. The list is stored, because the package never changes while it is installed.
   */
  async qInit(framework: Framework): Promise<true> {
    this.framework = framework;
    if (!framework.isNativeApp()) return true;
    const kept = framework.getObject<Record<string, string>>(INDEX_KEY);
    if (kept && Object.keys(kept).length) {
      this.local_images = kept;
      return true;
    }
    this.local_images = await this.listPackage();
    framework.writeObject(INDEX_KEY, this.local_images);
    return true;
  }

  init(framework: Framework): void {
    this.qInit(framework);
  }

  getImagePath(key: ImageKey): string {
    const local = this.local_images[key];
    if (local) return local;
    const images: Partial<Record<string, string>> = this.framework.config('config_images');
    const path = images[key];
    return path ? this.getImagePathFromUrl(`${this.framework.config('framework.cdn_url')}${path}`) : '';
  }

  getImagePathFromUrl(url?: string | null): string {
    if (!url) return '';
    return this.local_images[this.getFilenameFromUrl(url)] ?? url;
  }

  /** Returns the file name. URLs from style sheets may still have quotes. */
  getFilenameFromUrl(url: string): string {
    return url.replace(/['"]/g, '').replace(/^.*\//, '');
  }

  emptyLocalImages(): void {
    this.local_images = {};
  }

  private async listPackage(): Promise<Record<string, string>> {
    const { framework } = this;
    const folder = framework.config('framework.local_img_dir');
    const entries = await framework.qReadDirectory(framework.getApplicationRootPath(folder));
    // The web view of iOS can't load images from files, so the app serves them through its own web server.
    const server = framework.currentTarget() === 'ios' && framework.config('platform.ios.webserver_url');
    const images = entries
      .filter(({ isFile }) => isFile)
      .map(({ name, address }) => [name, server ? `${server}/www/${folder}/${name}` : address]);
    return Object.fromEntries(images);
  }
}

export const ZEPImageManager = new Images();
