import { readdir, readFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import { gzipSync } from 'node:zlib';
import { ROOT } from '../content';
import { print } from './report';

const BUILT = join(ROOT, 'dist/www');

/** Lists the compressed sizes of the app's files, largest first. */
export async function measureSizes(): Promise<void> {
  const entries = await readdir(BUILT, { recursive: true, withFileTypes: true });
  const files = entries.filter((entry) => entry.isFile());
  const sizes = await Promise.all(
    files.map(async ({ parentPath, name }) => {
      const file = join(parentPath, name);
      return { name: relative(BUILT, file), size: gzipSync(await readFile(file)).length };
    }),
  );
  console.log('Compressed size');
  for (const { name, size } of sizes.sort((a, b) => b.size - a.size)) print(`  ${name}`, kb(size));
  const ofKind = (kinds: RegExp) =>
    sizes.filter(({ name }) => kinds.test(name)).reduce((sum, { size }) => sum + size, 0);
  print('  scripts, styles, texts, templates', kb(ofKind(/\.(js|css|json|html)$/)), '600 KB');
  print('  in all', kb(ofKind(/./)));
}

const kb = (bytes: number): string => `${(bytes / 1024).toFixed(1)} KB`;
