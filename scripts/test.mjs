// Everything that must hold, from a fresh checkout: `npm test`.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';

const run = (command, ...parameters) =>
  spawnSync(command, parameters, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0;

const paths = (process.env.PATH ?? '').split(':');
const hasBrowser = () =>
  Boolean(process.env.CHROMIUM) ||
  paths.some((path) =>
    ['chromium', 'chromium-browser', 'google-chrome'].some((name) => existsSync(`${path}/${name}`)),
  );

// On a machine without any font, Chromium doesn't take those of a page either.
const fonts = '/usr/share/fonts';
const hasFont = () =>
  process.platform !== 'linux' ||
  (existsSync(fonts) &&
    readdirSync(fonts, { recursive: true }).some((file) => /\.(ttf|ttc|otf)$/.test(file)));

if (!hasBrowser() || !hasFont()) {
  const canInstall = process.getuid?.() === 0 && paths.some((path) => existsSync(`${path}/apt-get`));
  const quiet = ['-qq', '-o', 'Dpkg::Use-Pty=0'];
  const packages = [...(hasBrowser() ? [] : ['chromium']), 'fonts-dejavu-core'];
  if (canInstall)
    run('apt-get', 'update', ...quiet) && run('apt-get', 'install', '-y', ...quiet, ...packages);
  if (!hasBrowser() || !hasFont()) {
    console.error(
      'The tests need Chromium and a font: install them, or name the browser in the setting CHROMIUM.',
    );
    process.exit(1);
  }
}

const steps = [
  ['node', 'scripts/protocol.mjs', '--check'],
  ['node', 'scripts/check.mjs'],
  ['npx', 'biome', 'check', '--error-on-warnings'],
  ['npx', 'tsc', '--noEmit'],
  ['npx', 'vitest', 'run', ...process.argv.slice(2)],
];
process.exitCode = steps.every((step) => run(...step)) ? 0 : 1;
