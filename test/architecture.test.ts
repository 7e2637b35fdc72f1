/*
 * Proves that the example feature in ARCHITECTURE.md works as printed. It copies the project to a
 * temporary folder, writes the files of the document into it, and runs the checks and the
 * feature's tests there, so the project itself stays unchanged. Paths are relative, so the tests
 * must start in the project's root folder.
 */
import { spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { afterAll, expect, it } from 'vitest';

const copy = mkdtempSync(join(tmpdir(), 'architecture-'));
afterAll(() => rmSync(copy, { recursive: true }));

const parts = ['src', 'server', 'test', 'scripts', 'data', 'package.json', 'tsconfig.json', 'biome.json'];

/** Returns the files of the example feature. In the document, the path of each precedes its text. */
function shownFiles(): [path: string, text: string][] {
  const source = readFileSync('ARCHITECTURE.md', 'utf8');
  const [, chapter = ''] = /^## How to add a feature$(.*?)^### /ms.exec(source) ?? [];
  // Paths and code blocks are paired by position. A path in backticks that has no block of its own
  // would shift all later pairs, hence the comparison of their numbers.
  const paths = [...chapter.matchAll(/`((?:data|src|server)\/[\w/]+\.[\w.]+)`/g)];
  const texts = [...chapter.matchAll(/^```\w+\n(.*?)^```$/gms)];
  expect(paths.length).toBe(texts.length);
  return texts.map(([, text = ''], at) => [paths[at]![1]!, text]);
}

it('describes a working example feature', () => {
  for (const part of [...parts, 'vite.config.ts']) cpSync(part, join(copy, part), { recursive: true });
  // A link saves copying the packages. A junction needs an absolute target and, on Windows, no
  // special rights.
  symlinkSync(resolve('node_modules'), join(copy, 'node_modules'), 'junction');
  for (const [path, text] of shownFiles()) {
    mkdirSync(dirname(join(copy, path)), { recursive: true });
    writeFileSync(join(copy, path), text);
  }
  const run = (command: string) => spawnSync(command, { cwd: copy, shell: true, encoding: 'utf8' });
  for (const command of ['npm run check', 'npx vitest run src/features/wishes']) {
    const { status, stdout, stderr } = run(command);
    // The output of the command serves as the message, so a failure shows its cause.
    expect(status, stdout + stderr).toBe(0);
  }
});
