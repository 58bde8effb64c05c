import type { Platform } from '../platform';
import type { Config } from './config';
import type { FileSystem } from './file-system';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';

/** Shows a main line and a detail line; with neither it hides. */
export type Progress = (text?: string | false, detail?: string | false) => void;

export class AssetManager {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly files: FileSystem,
  ) {}

  qLinkAssetFiles(progress: Progress): Promise<true> {
    throw new Error('not built');
  }
}
