/** The device's encrypted store. If reading fails, `get` rejects: this doesn't mean that the entry is missing. */
export interface KeyStore {
  get(key: string, namespace: string): Promise<{ found: true; value: string } | { found: false }>;
  set(key: string, namespace: string, value: string): Promise<void>;
}
