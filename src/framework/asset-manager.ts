import { CONTENT_FILES, CONTENT_INCOMPLETE, type ContentKind } from '../platform';
import type { FileEntry } from '../platform/files';
import type { Config } from './config';
import type { FileSystem } from './file-system';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';

/** Shows a text and a smaller detail text in the loading panel. Without either, the panel is hidden. */
export type Progress = (text?: string | false, detail?: string | false) => void;

type LinkedKind = Exclude<ContentKind, 'lang'>;
const LINKED_FILES = {
  js: CONTENT_FILES.game.name,
  css: CONTENT_FILES.styles.name,
  html: CONTENT_FILES.templates.name,
};
/** Loading progress in percent, after a folder has been listed and after its file has been linked. */
const PROGRESS_STEPS: [kind: LinkedKind, listed: number, linked: number][] = [
  ['js', 15, 30],
  ['css', 45, 60],
  ['html', 75, 100],
];
const LOAD_TIMEOUT_MS = 5000;

const element = (id: string): HTMLElement => {
  const found = document.getElementById(id);
  if (!found) throw new Error(`the page has no ${id}`);
  return found;
};

/** Adds the game's script, styles and templates to the page. Devices load them from their data folder. */
export class AssetManager {
  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly files: FileSystem,
  ) {}

  async qLinkAssetFiles(progress: Progress): Promise<true> {
    this.logger.log('AssetManager :: qLinkAssetFiles');
    if (this.config.target() === 'web') return this.fetchTemplates();

    if (this.config.fetch('framework.build_updated') || this.config.fetch('framework.local_only')) {
      this.logger.log('AssetManager :: qLinkAssetFiles - build updated deleting local image cache');
      this.storage.deleteItem('_local_images');
    } else if (await this.link(progress).catch(() => false)) {
      return true;
    }
    return this.rebuild(progress);
  }

  /** Loads only the templates: in a browser, the page itself links the script and the styles. */
  private async fetchTemplates(): Promise<true> {
    const answer = await fetch(`${location.origin}/templates/${LINKED_FILES.html}`);
    if (!answer.ok) throw answer.statusText || String(answer.status);
    element('template_container').innerHTML = await answer.text();
    return true;
  }

  /** Replaces outdated or damaged data folders with copies of the packaged files, and links those. */
  private async rebuild(progress: Progress): Promise<true> {
    this.storage.setFlag(CONTENT_INCOMPLETE, true, 'critical');
    try {
      await this.files.qDeleteAssetDirectories();
      this.logger.log('AssetManager :: Deleted asset directories');
      await this.files.qCreateAssetDirectories();
      this.logger.log('AssetManager :: Created asset directories');
      await this.files.qCopyAssetDirectories();
    } catch (failure) {
      this.logger.warn('AssetManager :: Unable to copy the packaged files', failure);
      this.files.runsFromPackage = true;
    }
    const isCopied = !this.files.runsFromPackage;
    await this.link(progress);
    // After a failed copy, the flag stays set so that the next start tries again.
    if (isCopied) this.storage.deleteItem(CONTENT_INCOMPLETE);
    return true;
  }

  private async link(progress: Progress): Promise<true> {
    const show = (percent: number) => progress(false, `${percent}% Complete`);
    try {
      show(0);
      for (const [kind, listed, linked] of PROGRESS_STEPS) {
        const entries = await this.files.qFetchLocalAssetPaths(kind);
        show(listed);
        await this.linkFolder(kind, entries);
        show(linked);
      }
      return true;
    } catch (failure) {
      this.logger.warn(`AssetManager :: qLinkTypedAssetFiles failed with error ${failure}`);
      throw failure;
    }
  }

  private async linkFolder(kind: LinkedKind, entries: FileEntry[]): Promise<void> {
    this.logger.log(`AssetManager :: Creating asset tags for ${kind}`);
    for (const entry of entries) {
      if (!entry.isFile) continue;
      if (entry.name !== LINKED_FILES[kind]) this.logger.log(`AssetManager :: Skipping File ${entry.name}`);
      else if (kind === 'html') await this.placeTemplates(entry);
      else await this.append(kind, entry);
    }
  }

  private async placeTemplates({ name, address }: FileEntry): Promise<void> {
    const log = (outcome: string) =>
      this.logger.log(`AssetManager :: Appending HTML File ${name} ${outcome} ${address}`);
    try {
      element('template_container').innerHTML = await this.files.qReadFile('html', name);
      log('success with path');
    } catch (failure) {
      this.logger.warn(`AssetManager :: qReadFile failed to read file ${name} with error: ${failure}`);
      log('failed with path');
      throw failure;
    }
  }

  /** Loads a script or style sheet. Replacing the script's element with the next one is safe: it has already run. */
  private async append(kind: 'js' | 'css', { name, address }: FileEntry): Promise<void> {
    const tag =
      kind === 'js'
        ? Object.assign(document.createElement('script'), { src: address })
        : Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address });
    const outcome = await new Promise<string>((resolve) => {
      tag.onload = () => resolve('success');
      tag.onerror = () => resolve('failed');
      setTimeout(() => resolve('timed out'), LOAD_TIMEOUT_MS);
      element('linked_code_container').replaceChildren(tag);
    });
    const place = kind === 'js' && outcome !== 'timed out' ? 'path' : 'url';
    this.logger.log(`AssetManager :: Appending ${kind.toUpperCase()} File ${name} ${outcome} with ${place} ${address}`);
    if (outcome === 'failed') throw new Error(`${name} did not load`);
    // Remove the packaged styles: rules that are missing from an update would otherwise still apply.
    if (outcome === 'success' && kind === 'css') document.getElementById('packaged_styles')?.remove();
    if (outcome !== 'timed out' || kind !== 'js') return;
    // The script took too long, so the packaged game runs instead. If the script still ran later, it would replace
    // plug-ins that are already in use: moving it to another document prevents that.
    document.implementation.createHTMLDocument().adoptNode(tag);
    // The packaged game needs the packaged styles, templates and texts. The updater then skips the update, too.
    this.files.runsFromPackage = true;
  }
}
