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
const RELEASE = join(ROOT, 'release.json');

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

/** What apps hold of the key, to know what it signed. */
const publicHalf = (key: KeyObject): string =>
  Buffer.from(createPublicKey(key).export({ format: 'jwk' }).x ?? '', 'base64url').toString('hex');

/** Tells the client its version, and the key by which it knows the next one. */
export const releaseOf = (version: string, key: KeyObject): Plugin => ({
  name: 'release',
  enforce: 'pre',
  load(id) {
    if (id !== RELEASE) return null;
    const { app_scripts: _, ...shipped } = release;
    return JSON.stringify({ ...shipped, version, public_key: publicHalf(key) });
  },
});

/**
 * Content runs on scripts that only a new app replaces, and an app takes it from one signer: the release of an app notes
 * both in `file`, and content that doesn't fit them is refused. What is tried out locally may change at will.
 */
export async function checkApp(built: string, version: string, key: KeyObject, file = RELEASE): Promise<void> {
  if (!process.env.SETTINGS) return;
  const read = (name: string) => readFile(join(built, CONTENT_FOLDERS.js, name), 'utf8');
  const scripts = (await Promise.all(['libraries.js', 'sockets.js', 'boot.js'].map(read))).join('');
  // The one setting in them may differ between the releases for testers and for players.
  const code = scripts.replaceAll(chosenSettings().source_maps, '');
  const app_scripts = createHash('sha256').update(code).digest('hex');
  const public_key = publicHalf(key);
  const noted: typeof release = JSON.parse(await readFile(file, 'utf8'));
  if (version.endsWith('.0'))
    return writeFile(file, `${JSON.stringify({ ...noted, public_key, app_scripts }, null, 2)}\n`);
  if (!noted.public_key)
    throw new Mistake(
      `Content ${version} needs an app, and none is noted in release.json: build version ${version.replace(/\d+$/, '0')} first, and commit the release.json that it writes.`,
    );
  if (public_key !== noted.public_key)
    throw new Mistake(
      `Content ${version} must be signed with the key of the app noted in release.json, or phones refuse it: CONTENT_KEY names another.`,
    );
  if (app_scripts !== noted.app_scripts)
    throw new Mistake(
      `Content ${version} needs a new app: src/platform, src/boot or the libraries aren't those of the app noted in release.json.`,
    );
}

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
