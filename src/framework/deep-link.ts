import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';

export class DeepLink {
  constructor(
    private readonly storage: LocalStorage,
    private readonly logger: Logger,
  ) {}

  checkDeepLink(deleteStored = true): void {
    throw new Error('not built');
  }
  getDeepLinkArray(): string[] | false {
    throw new Error('not built');
  }
  getDeepLinkParams(): Record<string, unknown> | false {
    throw new Error('not built');
  }
  clearDeepLink(): void {
    throw new Error('not built');
  }
}
