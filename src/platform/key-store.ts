/** The device's encrypted store. A failed read rejects with an error, so that nobody takes it for a missing entry. */
export interface KeyStore {
  get(key: string, namespace: string): Promise<{ found: true; value: string } | { found: false }>;
  set(key: string, namespace: string, value: string): Promise<void>;
}
