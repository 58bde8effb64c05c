// Signs releases of the game's content, and lays them out as the content network serves them.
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

/** Folder that the local server serves as the content network. For a release, it is uploaded to the real one. */
export const NETWORK = join(ROOT, 'dist/content');
export const VERSION = release.version;
const TARGETS = ['ios', 'android', 'amazon-fireos'];
const RELEASE = join(ROOT, 'release.json');

/** Reads the key from the PEM file that CONTENT_KEY names. Local builds create their own key once, and keep it. */
export async function signingKey(): Promise<KeyObject> {
  const { CONTENT_KEY, SETTINGS } = process.env;
  if (CONTENT_KEY) return readKey(CONTENT_KEY);
  // Released apps must not depend on the key of a single computer: they would refuse updates signed with any other.
  if (SETTINGS)
    throw new Mistake('A build with SETTINGS needs CONTENT_KEY, too: the file with the key that signs its updates.');
  const file = join(ROOT, '.local/content-key.pem');
  const { privateKey } = generateKeyPairSync('ed25519');
  await mkdir(dirname(file), { recursive: true });
  // The flag "wx" keeps an existing key.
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

/** Returns the public key, which apps use to check signatures. */
const publicKeyOf = (key: KeyObject): string =>
  Buffer.from(createPublicKey(key).export({ format: 'jwk' }).x ?? '', 'base64url').toString('hex');

/** Adds the version to the client, and the public key that it checks updates with. */
export const releaseOf = (version: string, key: KeyObject): Plugin => ({
  name: 'release',
  enforce: 'pre',
  load(id) {
    if (id !== RELEASE) return null;
    const { app_scripts: _, ...shipped } = release;
    return JSON.stringify({ ...shipped, version, public_key: publicKeyOf(key) });
  },
});

/**
 * Content works only with the libraries, boot script and signing key of its app. The release of an app records these in
 * `file`; for later content, this throws if they have changed. Local builds aren't checked.
 */
export async function checkApp(built: string, version: string, key: KeyObject, file = RELEASE): Promise<void> {
  if (!process.env.SETTINGS) return;
  const read = (name: string) => readFile(join(built, CONTENT_FOLDERS.js, name), 'utf8');
  const scripts = (await Promise.all(['libraries.js', 'sockets.js', 'boot.js'].map(read))).join('');
  // Ignore `source_maps`, the only setting in these scripts: releases for testers may have another one.
  const code = scripts.replaceAll(chosenSettings().source_maps, '');
  const app_scripts = createHash('sha256').update(code).digest('hex');
  const public_key = publicKeyOf(key);
  const recorded: typeof release = JSON.parse(await readFile(file, 'utf8'));
  if (version.endsWith('.0'))
    return writeFile(file, `${JSON.stringify({ ...recorded, public_key, app_scripts }, null, 2)}\n`);
  if (!recorded.public_key)
    throw new Mistake(
      `Content ${version} needs an app, and none is recorded in release.json: build version ${version.replace(/\d+$/, '0')} first, and commit the release.json that it writes.`,
    );
  if (public_key !== recorded.public_key)
    throw new Mistake(
      `Content ${version} must be signed with the key of the app recorded in release.json, or phones refuse it: CONTENT_KEY names another.`,
    );
  if (app_scripts !== recorded.app_scripts)
    throw new Mistake(
      `Content ${version} needs a new app: src/platform, src/boot or the libraries aren't those of the app recorded in release.json.`,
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
