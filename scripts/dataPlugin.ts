import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { bundles } from '../server/data.ts';
import { GameConfig } from '../src/core/settings.ts';

/** What the way to the login reads. All other tables and texts come while the player is there. */
const isEarly = (table: string): boolean => /^cfg_(login_tips|music)$/.test(table);
const isOfTexts = (table: string): boolean => /^cfg_characters\d+$/.test(table);

const pickTables = (isWanted: (name: string) => boolean) =>
  Object.fromEntries(Object.entries(bundles.tables()).filter(([name]) => isWanted(name)));

/** The texts of the tables, as far as they are wanted: `lan_...` keys and their contents by language. */
function textsOf(isWanted: (code: string, key: string) => boolean) {
  const tables = Object.values(pickTables(isOfTexts));
  const TITLES = tables[0]?.TITLES ?? [];
  const rows = tables.flatMap(({ RECORDS }) => RECORDS);
  const RECORDS = rows.filter(([, code, key]) => isWanted(String(code), String(key)));
  return { TITLES, RECORDS: RECORDS.map(([, ...row]) => [0, ...row]) };
}

function earlyTables() {
  const tables = pickTables(isEarly);
  const cells = new Set(Object.values(tables).flatMap(({ RECORDS }) => RECORDS.flat()));
  return { ...tables, cfg_characters1: textsOf((_, key) => cells.has(key)) };
}

/** The words of a language: the phrases, and the texts of the tables, which know it by a code of their own. */
const wordsOf = (language: 'zh' | 'en' | 'ar', ownCode: string = language) => ({
  [`phrases_${language}`]: () =>
    Object.fromEntries(
      Object.entries(bundles.phrases()).map(([key, phrase]) => [key, { [language]: phrase[language] }]),
    ),
  [`texts_${language}`]: () => ({ cfg_characters1: textsOf((code) => code === ownCode) }),
});

/** The client gets its data in pieces, so that the first ones are small: `/data/tables.json` and so on. */
const pieces: Record<string, () => object> = {
  messages: bundles.messages,
  tables: earlyTables,
  moreTables: () => pickTables((name) => !isEarly(name) && !isOfTexts(name)),
  ...wordsOf('zh', 'cn'),
  ...wordsOf('en'),
  ...wordsOf('ar'),
};

/** On one's own machine there is everything to choose: accounts, servers, languages. */
const served = {
  ...pieces,
  settings: () => ({ ...GameConfig, EnableAccountLogin: true, sellsToDesktops: true }),
};
/** What is shipped can be changed by whoever puts it on the net, in `data/settings.json`. */
const built = { ...pieces, settings: () => GameConfig };

/** Each release has a folder of its own, so that nobody mixes two. */
function releaseOf(files: Record<string, () => object>): string {
  const hash = createHash('sha256');
  for (const read of Object.values(files)) hash.update(JSON.stringify(read()));
  return `${hash.digest('hex').slice(0, 12)}/`;
}

export function dataPlugin(): Plugin {
  let release = '';
  return {
    name: 'game-data',
    config(_, { command }) {
      release = command === 'build' ? releaseOf(pieces) : '';
      return { define: { 'import.meta.env.VITE_RELEASE': JSON.stringify(release) } };
    },
    configureServer({ middlewares }) {
      for (const [name, read] of Object.entries(served)) {
        middlewares.use(`/data/${name}.json`, (_request, response) => {
          response.setHeader('Content-Type', 'application/json; charset=utf-8');
          response.end(JSON.stringify(read()));
        });
      }
    },
    generateBundle() {
      for (const [name, read] of Object.entries(built)) {
        const isSettings = name === 'settings';
        const source = JSON.stringify(read(), null, isSettings ? 2 : 0);
        this.emitFile({ type: 'asset', fileName: `data/${isSettings ? '' : release}${name}.json`, source });
      }
    },
  };
}
