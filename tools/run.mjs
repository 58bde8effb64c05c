// The one entry of all npm scripts. It needs nothing but Node.js and brings what is missing.
import { execFileSync, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const ROOT = join(import.meta.dirname, '..');
const run = (command, ...args) => {
  const { status } = spawnSync(command, args, { cwd: ROOT, stdio: 'inherit', shell: process.platform === 'win32' });
  if (status !== 0) process.exit(status ?? 1);
};
const node = (tool, ...args) => run(process.execPath, join(ROOT, 'node_modules', tool), ...args);
const script = (file, ...args) => node('tsx/dist/cli.mjs', file, ...args);

function installPackages() {
  const mark = join(ROOT, 'node_modules/.installed');
  const lock = createHash('sha256')
    .update(readFileSync(join(ROOT, 'package-lock.json')))
    .digest('hex');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return;
  run('npm', 'ci', '--no-audit', '--no-fund');
  writeFileSync(mark, lock);
}

/** Tests run in a real browser. Where there is none, Debian's is installed. */
function installBrowser() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  const folders = (process.env.PATH ?? '').split(delimiter);
  if (process.env.CHROMIUM || names.some((name) => folders.some((folder) => existsSync(join(folder, name))))) return;
  try {
    execFileSync('apt-get', ['--version'], { stdio: 'ignore' });
  } catch {
    console.error('The tests need chromium. Install it, or name one in CHROMIUM.');
    process.exit(1);
  }
  run('apt-get', 'update', '-qq');
  run('apt-get', 'install', '-y', '-qq', '--no-install-recommends', 'chromium');
}

function check() {
  script('tools/names.ts');
  node('typescript/lib/tsc.js', '-p', '.');
  node('@biomejs/biome/bin/biome', 'check', '--error-on-warnings');
}

const tasks = {
  bench() {
    installBrowser();
    tasks.build([]);
    script('tools/bench/index.ts');
  },
  build: (args) => script('tools/build.ts', ...args),
  check,
  start(args) {
    tasks.build([]);
    script('server/start.ts', ...args);
  },
  test(args) {
    installBrowser();
    check();
    tasks.build([]);
    node('vitest/vitest.mjs', 'run', ...args);
  },
};

const [task, ...args] = process.argv.slice(2);
installPackages();
tasks[task](args);
