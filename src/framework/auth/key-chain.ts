import type { Platform } from '../../platform';
import type { Config } from '../config';
import type { LocalStorage } from '../local-storage';
import type { Logger } from '../logger';

/** Keeps the guest's token in the encrypted store of iOS, where it survives even if the app is deleted. */
export class KeyChain {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
  ) {}

  /** Returns the guest's token. The first call on a device stores one. */
  async qRefreshKeyChainEntry(): Promise<string> {
    if (!this.platform.keyStore) throw false;
    const key = this.config.fetch('framework.keychain_token_id');
    const namespace = this.config.fetch('framework.keychain_namespace');
    const kept = await this.qFetchKeyChainEntry(key, namespace).catch((reason: unknown) => {
      // If reading failed, the entry may still exist: overwriting it would lose the guest's game.
      if (reason !== false) throw reason;
      return false as const;
    });
    if (kept !== false) return kept;
    // Earlier versions kept the token in the local storage.
    const token = this.storage.getString('access_token') || this.platform.device?.uuid;
    if (!token) throw false;
    await this.qWriteKeyChainEntry(key, namespace, token);
    return token;
  }

  /** Resolves with false if there is no key store. Rejects with false if there is no entry, or with the read error. */
  async qFetchKeyChainEntry(key: string, namespace: string): Promise<string | false> {
    const { keyStore } = this.platform;
    if (!keyStore) {
      this.logger.log('Auth :: qFetchKeyChainEntry -> Keychain is not defined');
      return false;
    }
    const entry = await keyStore.get(key, namespace);
    const found = entry.found ? 'found' : 'NOT found';
    this.logger.log(`Auth :: qFetchKeyChainEntry -> Key Chain Entry ${found} for ${key} under ${namespace}`);
    if (!entry.found) throw false;
    return entry.value;
  }

  /** Resolves with false if there is no key store. */
  async qWriteKeyChainEntry(key: string, namespace: string, value: string): Promise<boolean> {
    const { keyStore } = this.platform;
    if (!keyStore) {
      this.logger.log('Auth :: qWriteKeyChainEntry -> Keychain is not defined');
      return false;
    }
    try {
      await keyStore.set(key, namespace, value);
      this.logger.log('Auth :: Set keychain entry');
      return true;
    } catch (failure) {
      this.logger.warn('Auth :: Unable to write keychain entry', failure);
      throw false;
    }
  }
}
