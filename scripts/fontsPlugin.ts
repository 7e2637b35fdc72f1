import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import subsetFont from 'subset-font';
import type { Plugin } from 'vite';
import { bundles } from '../server/data.ts';
import { servers } from '../server/servers.ts';

const require = createRequire(import.meta.url);
const folder = new URL('../node_modules/.cache/fonts/', import.meta.url);

/** Installed fonts take precedence. */
const fonts = [
  {
    family: 'Noto Sans SC',
    weights: [400, 700],
    file: '@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-400-normal.woff2',
    local: ['Noto Sans SC', 'Noto Sans CJK SC', 'Source Han Sans SC', 'PingFang SC'],
  },
  {
    family: 'Noto Serif SC',
    weights: [700],
    file: '@fontsource/noto-serif-sc/files/noto-serif-sc-chinese-simplified-700-normal.woff2',
    local: ['Noto Serif SC Bold', 'Noto Serif CJK SC Bold', 'Source Han Serif SC Bold'],
  },
];

/** For rare characters, e.g. in players' names. The complete font is a family of its own, used last. */
const allChinese = 'U+2E80-9FFF, U+F900-FAFF, U+FE30-FE4F, U+FF00-FFEF';
const chinese = /[\u2e80-\u9fff\uf900-\ufaff\ufe30-\ufe4f\uff00-\uffef]/g;
const lettersOf = (text: string): Set<string> => new Set(text.match(chinese));

/** Phrases that are shown up to the login, and on a hidden button for developers. */
const isEarly = (phrase: string): boolean =>
  /^(alert|common|createrole|language|loading|login|notice|sdk|seal|server)_|^debug_1$/.test(phrase);

/** Texts that the gate sends before the login. */
const gateTexts =
  readFileSync(new URL('../server/notices.json', import.meta.url), 'utf8') +
  servers.map(({ names }) => names.zh).join('');

/** Texts in the code, such as those on pictures, which never use the complete font. */
const codeTexts = (): string => {
  const src = new URL('../src/', import.meta.url);
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' });
  const own = files.filter((name) => /(?<!\.test)\.ts$/.test(name));
  return own.map((name) => readFileSync(new URL(name, src), 'utf8')).join('');
};

/** Returns two sets of characters: those needed up to the login, and all others in the game's texts. */
export function cuts(): string[] {
  const phrases = Object.entries(bundles.phrases());
  const textOf = (some: typeof phrases) => some.map(([, { zh }]) => zh).join('');
  const tables = JSON.stringify(bundles.tables());
  const tips = tables.match(/"lan_login_tips_\d+","[^"]*"/g)?.join('') ?? '';
  const early = lettersOf(`中文${textOf(phrases.filter(([key]) => isEarly(key)))}${tips}${gateTexts}`);
  const all = [...lettersOf(textOf(phrases) + tables + gateTexts + codeTexts())].sort();
  return [true, false].map((isEarlyCut) => all.filter((letter) => early.has(letter) === isEarlyCut).join(''));
}

const rangeOf = (letters: string): string =>
  [...letters].map((letter) => `U+${letter.charCodeAt(0).toString(16)}`).join(',');

/** Cuts a font to these characters, or returns the cached result. */
async function cut(file: string, letters: string): Promise<string> {
  const font = readFileSync(require.resolve(file));
  const name = createHash('sha256').update(font).update(letters).digest('hex').slice(0, 16);
  const path = new URL(`${name}.woff2`, folder);
  if (!existsSync(path)) {
    mkdirSync(folder, { recursive: true });
    writeFileSync(path, await subsetFont(font, letters, { targetFormat: 'woff2' }));
  }
  return path.pathname;
}

async function stylesheet(): Promise<string> {
  const letters = cuts();
  const rules = fonts.map(async ({ family, weights, file, local }) => {
    const own = await Promise.all(
      letters.map(async (some) => ({ family, url: await cut(file, some), range: rangeOf(some) })),
    );
    const whole = { family: `${family} Whole`, url: file, range: allChinese };
    return [...own, whole].flatMap(({ family, url, range }) =>
      weights.map(
        (weight) => `@font-face {
  font-family: "${family}";
  font-weight: ${weight};
  font-display: swap;
  src: ${local.map((name) => `local("${name}")`).join(', ')}, url("${url}") format("woff2");
  unicode-range: ${range};
}`,
      ),
    );
  });
  return (await Promise.all(rules)).flat().join('\n');
}

/** Licenses of the libraries and fonts in a build. */
export const notices = 'notices.md';

function noticesOfFonts(): string {
  const packages = Object.keys(require('../package.json').dependencies);
  const fontPackages = packages.filter((name) => name.startsWith('@fontsource/'));
  return fontPackages
    .map((name) => {
      const { version, license } = require(`${name}/package.json`);
      return `\n## ${name} - ${version} (${license})\n\n${readFileSync(require.resolve(`${name}/LICENSE`), 'utf8')}`;
    })
    .join('');
}

/**
 * Adds the Chinese fonts to the stylesheet, cut to the characters of the game. Complete, they have 2.7 MB.
 */
export function fontsPlugin(): Plugin {
  let styles: Promise<string> | undefined;
  return {
    name: 'game-fonts',
    enforce: 'pre',
    configureServer() {
      styles = stylesheet();
    },
    async transform(code, id) {
      if (!/\/src\/page\.css/.test(id)) return undefined;
      return `${await (styles ?? stylesheet())}\n${code}`;
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const libraries = bundle[notices];
        if (libraries?.type === 'asset') libraries.source += noticesOfFonts();
      },
    },
  };
}
