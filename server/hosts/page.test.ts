import { expect, test } from 'vitest';
import { createServer } from '../index';

test('an emulated device loads its script before those of the page', async () => {
  const server = await createServer({ device: 'android' });
  const html = await (await fetch(server.url)).text();
  const scripts = [...html.matchAll(/<script src="([^"]+)"/g)].map(([, source]) => source);
  expect(scripts.slice(0, 2)).toEqual(['/device/android.js', 'scripts/libraries.js']);
  const answers = await Promise.all(scripts.map((source) => fetch(new URL(source ?? '', server.url))));
  expect(answers.map((answer) => answer.status)).toEqual(scripts.map(() => 200));
  await server.close();
});
