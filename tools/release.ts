// Releases of the game's content: signed, and laid out as the content network serves them.
import { createHash, createPrivateKey, createPublicKey, generateKeyPairSync, type KeyObject, sign } from 'node:crypto';
import { cp, mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import release from '../release.json' with { type: 'json' };
import { CONTENT_FILES, CONTENT_FOLDERS } from '../src/platform/content-files';
import { type ContentList, SIGNED_LIST, type SignedList } from '../src/platform/content-list';
import { ROOT } from './content';
import { Mistake } from './mistakes';
import { chosenSettings } from './settings';

/** What the local server serves as the content network, and what a release uploads to the real one. */
export const NETWORK = join(ROOT, 'dist/content');
export const VERSION = release.version;
const TARGETS = ['ios', 'android', 'amazon-fireos'];

/** The key named in CONTENT_KEY, a PEM file. A local build makes one of its own, once. */
export async function signingKey(): Promise<KeyObject> {
  const { CONTENT_KEY, SETTINGS } = process.env;
  if (CONTENT_KEY) return readKey(CONTENT_KEY);
  // Apps that know only the key of somebody's machine would refuse every later update.
  if (SETTINGS)
    throw new Mistake('A build with SETTINGS needs CONTENT_KEY, too: the file with the key that signs its updates.');
  const file = join(ROOT, '.local/content-key.pem');
  const { privateKey } = generateKeyPairSync('ed25519');
  await mkdir(dirname(file), { recursive: true });
  // Refused when the file exists.
  await writeFile(file, privateKey.export({ type: 'pkcs8', format: 'pem' }), { flag: 'wx', mode: 0o600 }).catch(
    () => {},
  );
  return createPrivateKey(await readFile(file));
}

async function readKey(file: string): Promise<KeyObject> {
  const read = readFile(resolve(ROOT, file)).then((pem) => createPrivateKey(pem));
  const key = await read.catch(() => undefined);
  if (key?.asymmetricKeyType === 'ed25519') return key;
  throw new Mistake(`${file} holds no key that can be read: CONTENT_KEY must name a private Ed25519 key (PEM).`);
}

/** Tells the client its version, and the key by which it knows the next one. */
export const releaseOf = (version: string, key: KeyObject): Plugin => ({
  name: 'release',
  enforce: 'pre',
  load(id) {
    if (id !== join(ROOT, 'release.json')) return null;
    const { x = '' } = createPublicKey(key).export({ format: 'jwk' });
    return JSON.stringify({ ...release, version, public_key: Buffer.from(x, 'base64url').toString('hex') });
  },
});

/** Copies the content files of a built page to the content network, with their signed list. */
export async function publish(built: string, version: string, key: KeyObject, network: string): Promise<void> {
  const sums: ContentList['sums'] = {};
  const files = Object.values(CONTENT_FILES).map(({ kind, name }) => ({
    from: join(built, CONTENT_FOLDERS[kind], name),
    to: join(kind, name),
    name,
  }));
  for (const { from, name } of files) {
    sums[name] = createHash('sha256')
      .update(await readFile(from))
      .digest('hex');
  }
  const list = JSON.stringify({ version, sums } satisfies ContentList);
  const signature = sign(null, Buffer.from(list), key).toString('hex');

  for (const target of TARGETS) {
    const folder = join(network, release.content_folder, target, chosenSettings().env, version);
    for (const { from, to } of files) await cp(from, join(folder, to));
    await writeFile(join(folder, SIGNED_LIST), JSON.stringify({ list, signature } satisfies SignedList));
  }
}
