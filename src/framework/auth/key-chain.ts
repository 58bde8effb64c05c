import type { Platform } from '../../platform';
import type { Config } from '../config';
import type { LocalStorage } from '../local-storage';
import type { Logger } from '../logger';

/** The device's encrypted store (iOS). It outlives the app, and so does the guest whose token it holds. */
export class KeyChain {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
  ) {}

  /** The guest's token; the first call on a device makes it. */
  async qRefreshKeyChainEntry(): Promise<string> {
    if (!this.platform.keyStore) throw false;
    const key = this.config.fetch('framework.keychain_token_id');
    const namespace = this.config.fetch('framework.keychain_namespace');
    const kept = await this.qFetchKeyChainEntry(key, namespace).catch((reason: unknown) => {
      // After a failed read the entry may well be there, and nothing else leads back to the guest's game.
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

  /** Resolves false without a key store. Rejects with false when there is no such entry, else with the store's failure. */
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

  /** Resolves false without a key store. */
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
