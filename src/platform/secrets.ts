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
  // A match's signed request.
  'sr',
];
/** A credential inside a text: a field of JSON, or a parameter of an address. */
const WRITTEN_OUT = new RegExp(
  String.raw`\b((?:${SECRETS.join('|')})\\*"?[:=])(?:"(?:[^"\\]|\\.)*"|\\*"?[^\s"\\&#,}\]]*)`,
  'g',
);

/**
 * A copy without credentials, for whatever leaves the client as a log line or a report.
 * Functions and loops in the data are left out too. Of a view, or another object with a class, only
 * the plain values are taken: behind it hangs half the page.
 */
export function withoutSecrets(value: unknown, above: readonly object[] = []): unknown {
  if (typeof value === 'string') return value.replace(WRITTEN_OUT, '$1…');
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
