// Runs all npm scripts. It needs only Node.js, and installs what is missing.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const ROOT = join(import.meta.dirname, '..');
/**
 * Runs a command in the root folder and ends the whole process if it fails, so a task's later
 * steps run only after its earlier ones succeed.
 */
const run = (command, ...args) => {
  const { status } = spawnSync(command, args, { cwd: ROOT, stdio: 'inherit', shell: process.platform === 'win32' });
  // The status is null when a signal ended the command or it couldn't start; the exit code is then
  // 1.
  if (status !== 0) process.exit(status ?? 1);
};
/**
 * Starts a tool's script with the Node.js that runs this one, so the tool needn't be on the PATH.
 */
const node = (tool, ...args) => run(process.execPath, join(ROOT, 'node_modules', tool), ...args);
const script = (file, ...args) => node('tsx/dist/cli.mjs', file, ...args);

function installPackages() {
  const mark = join(ROOT, 'node_modules/.installed');
  const lock = createHash('sha256')
    .update(readFileSync(join(ROOT, 'package-lock.json')))
    .digest('hex');
  // The mark holds the hash of the lock file from the last finished install, so any change to that
  // file installs again.
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return;
  run('npm', 'ci', '--no-audit', '--no-fund');
  // Comes last because `npm ci` deletes node_modules and the mark with it. A failed install exits
  // before this, so the next run tries again.
  writeFileSync(mark, lock);
}

const folders = (process.env.PATH ?? '').split(delimiter);
const has = (...names) => names.some((name) => folders.some((folder) => existsSync(join(folder, name))));

/**
 * A path in CHROMIUM counts as present without a look at the disk.
 */
const hasChromium = () =>
  process.env.CHROMIUM || has('chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable');

/** Installs missing browsers for the tests, from Debian's packages. Only root can do this. */
function installBrowsers({ webkit }) {
  const missing = hasChromium() ? [] : ['chromium'];
  if (webkit && process.platform === 'linux') {
    if (!has('WebKitWebDriver')) missing.push('webkit2gtk-driver');
    if (!has('Xvfb')) missing.push('xvfb');
  }
  if (!missing.length) return;
  const install = ['install', '--no-install-recommends', ...missing];
  // The order matters: `process.getuid` doesn't exist on Windows, where the missing apt-get
  // already decides.
  if (!has('apt-get') || process.getuid() !== 0) {
    console.error(`The tests need ${missing.join(', ')}: install that first. CHROMIUM may name another chromium.`);
    if (has('apt-get')) console.error(`sudo apt-get ${install.join(' ')}`);
    process.exit(1);
  }
  run('apt-get', 'update', '-qq');
  run('apt-get', '-y', '-qq', ...install);
}

function check() {
  script('tools/names.ts');
  script('tools/imports.ts');
  node('typescript/lib/tsc.js', '-p', '.');
  node('@biomejs/biome/bin/biome', 'check', '--error-on-warnings');
}

const tasks = {
  bench(args) {
    installBrowsers({ webkit: false });
    tasks.build([]);
    script('tools/bench/index.ts', ...args);
  },
  build: (args) => script('tools/build.ts', ...args),
  check,
  start(args) {
    tasks.build([]);
    script('server/start.ts', ...args);
  },
  test(args) {
    installBrowsers({ webkit: true });
    check();
    tasks.build([]);
    node('vitest/vitest.mjs', 'run', ...args);
  },
};

const [task, ...args] = process.argv.slice(2);
// Must precede the task, since the tools that tasks start are in node_modules.
installPackages();
tasks[task](args);
