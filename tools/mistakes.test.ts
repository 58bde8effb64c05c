import { execFile } from 'node:child_process';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createServer } from '../server';
import { ROOT } from './content';
import { signingKey } from './release';
import { chosenSettings } from './settings';

test.each([
  ['a missing settings file', 'SETTINGS', undefined, "can't be read: SETTINGS must name a file"],
  ['a broken settings file', 'SETTINGS', '{', "isn't valid JSON ("],
  ['incomplete settings', 'SETTINGS', '{"env": "prod"}', 'lacks server_url'],
  ['a missing key file', 'CONTENT_KEY', undefined, 'holds no key that can be read: CONTENT_KEY must name'],
  ['an invalid key file', 'CONTENT_KEY', '{}', 'holds no key that can be read: CONTENT_KEY must name'],
])('a build with %s says what is wrong', async (_, setting, content, words) => {
  const folder = await mkdtemp(join(tmpdir(), 'mistakes-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const file = join(folder, 'given');
  if (content) await writeFile(file, content);
  vi.stubEnv(setting, file);
  onTestFinished(() => void vi.unstubAllEnvs());
  const build = async () => [chosenSettings(), await signingKey()];
  await expect(build()).rejects.toThrow(`${file} ${words}`);
});

test('mistakes in calling a script are explained without a stack trace', async () => {
  const { url, close } = await createServer();
  onTestFinished(close);
  const { port } = new URL(url);
  const errorOutput = async (script: string, ...args: string[]) => {
    const tsx = join(ROOT, 'node_modules/tsx/dist/cli.mjs');
    const env = { ...process.env, PORT: port };
    const call = promisify(execFile)(process.execPath, [tsx, script, ...args], { cwd: ROOT, env });
    return call.then(
      () => 'none',
      ({ stderr }) => stderr,
    );
  };
  expect(await errorOutput('tools/build.ts', '--colour')).toBe(
    "Unknown option '--colour'. Known options: --content-version.\n",
  );
  expect(await errorOutput('server/start.ts')).toBe(
    `Port ${port} is in use. Choose another one from 8000 to 8999 with PORT.\n`,
  );
});
