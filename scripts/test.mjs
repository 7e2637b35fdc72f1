// Runs all checks and tests from a fresh checkout: `npm test`. `npm test -- heroes` runs the tests of one
// feature.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { findBrowser } from './browser.mjs';

const run = (command, ...parameters) =>
  spawnSync(command, parameters, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0;
const test = (...parameters) => run('npx', 'vitest', 'run', ...parameters);

// Without any installed font, Chromium doesn't load web fonts either.
const fonts = '/usr/share/fonts';
const hasFont = () =>
  process.platform !== 'linux' ||
  (existsSync(fonts) &&
    readdirSync(fonts, { recursive: true }).some((file) => /\.(ttf|ttc|otf)$/.test(file)));
const canOpenPages = () => findBrowser() !== undefined && hasFont();

/** Works only as root on Debian and its derivatives. */
function installBrowser() {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return;
  const quiet = ['-qq', '-o', 'Dpkg::Use-Pty=0'];
  const packages = [...(findBrowser() ? [] : ['chromium']), 'fonts-dejavu-core'];
  run('apt-get', 'update', ...quiet) && run('apt-get', 'install', '-y', ...quiet, ...packages);
}

const inBrowser = readdirSync('test')
  .filter((file) => file.endsWith('.test.ts'))
  .map((file) => `test/${file}`)
  .filter((file) => readFileSync(file, 'utf8').includes("from './chromium'"));

function testAll() {
  if (!run('npm', 'run', 'check')) return false;
  if (canOpenPages()) return test();
  if (!test(...inBrowser.flatMap((file) => ['--exclude', file]))) return false;
  installBrowser();
  if (canOpenPages()) return test(...inBrowser);
  console.error(
    'All tests without a browser have passed. The rest needs Chromium and a font: install them, or set CHROMIUM to the path of the browser.',
  );
  return false;
}

const wanted = process.argv.slice(2);
process.exitCode = (wanted.length > 0 ? test(...wanted) : testAll()) ? 0 : 1;
