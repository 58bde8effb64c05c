import type { KeyStore } from '../../../src/platform/key-store';
import { files } from './files';

const KEYS = 'file:///keys/';

/** Stores keys on the device's disk, where they remain when the app is deleted. */
export const keyStore: KeyStore = {
  async get(key, namespace) {
    const name = `${namespace}.${key}`;
    await files.createFolder(KEYS);
    const entries = await files.list(KEYS);
    if (!entries.some((entry) => entry.name === name)) return { found: false };
    return { found: true, value: await files.readText(KEYS + name) };
  },

  async set(key, namespace, value) {
    await files.createFolder(KEYS);
    await files.writeBytes(`${KEYS}${namespace}.${key}`, new TextEncoder().encode(value));
  },
};
