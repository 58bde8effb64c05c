import type { AssetManager, Progress } from './asset-manager';
import type { Config } from './config';
import type { FileSystem } from './file-system';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';
import type { Network } from './network';

export class RemoteUpdater {
  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly requests: Network,
    private readonly files: FileSystem,
  ) {}

  qUpdate(progress: Progress): Promise<true> {
    throw new Error('not built');
  }
}
