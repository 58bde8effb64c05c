const SECRETS = [
  'access_token',
  'accessToken',
  'auth_secret',
  'authSecret',
  'signed_request',
  'signedRequest',
  'pass',
  'password',
  'password_1',
  'password_2',
  // The signed request in messages to the match server.
  'sr',
];
/** Finds credentials inside text, as fields of JSON or parameters of an address. */
const SECRETS_IN_TEXT = new RegExp(
  String.raw`\b((?:${SECRETS.join('|')})\\*"?[:=])(?:"(?:[^"\\]|\\.)*"|\\*"?[^\s"\\&#,}\]]*)`,
  'g',
);

/**
 * Returns a copy without credentials, for logs and reports. Functions and circular references are left out, too. Only
 * the plain values of class instances are copied: a view, for example, refers to half of the page.
 */
export function withoutSecrets(value: unknown, above: readonly object[] = []): unknown {
  if (typeof value === 'string') return value.replace(SECRETS_IN_TEXT, '$1…');
  if (typeof value === 'function') return undefined;
  if (typeof value !== 'object' || value === null) return value;
  if (above.includes(value)) return undefined;
  const path = [...above, value];
  if (value instanceof Error) return withoutSecrets({ name: value.name, message: value.message, stack: value.stack });
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, path));
  const hasClass = ![Object.prototype, null].includes(Object.getPrototypeOf(value));
  const copy: Record<string, unknown> = {};
  for (const [key, item] of Object.entries(value)) {
    if (SECRETS.includes(key) || (hasClass && typeof item === 'object')) continue;
    copy[key] = withoutSecrets(item, path);
  }
  return copy;
}
