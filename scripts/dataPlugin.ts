import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { bundles } from '../server/data.ts';
import { GameConfig } from '../src/core/settings.ts';

/** Tables needed up to the login. All others load in the background. */
const isEarly = (table: string): boolean => /^cfg_(login_tips|music)$/.test(table);
const isOfTexts = (table: string): boolean => /^cfg_characters\d+$/.test(table);

const pickTables = (isWanted: (name: string) => boolean) =>
  Object.fromEntries(Object.entries(bundles.tables()).filter(([name]) => isWanted(name)));

/** Filters the texts of the tables: `lan_...` keys with a language code and a text. */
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

/** The phrases and table texts of a language. The tables have their own language codes. */
const filesOfLanguage = (language: 'zh' | 'en' | 'ar', ownCode: string = language) => ({
  [`phrases_${language}`]: () =>
    Object.fromEntries(
      Object.entries(bundles.phrases()).map(([key, phrase]) => [key, { [language]: phrase[language] }]),
    ),
  [`texts_${language}`]: () => ({ cfg_characters1: textsOf((code) => code === ownCode) }),
});

/** The client's data is split, to keep the first downloads small: `/data/tables.json` and so on. */
const pieces: Record<string, () => object> = {
  messages: bundles.messages,
  tables: earlyTables,
  moreTables: () => pickTables((name) => !isEarly(name) && !isOfTexts(name)),
  ...filesOfLanguage('zh', 'cn'),
  ...filesOfLanguage('en'),
  ...filesOfLanguage('ar'),
};

/** Can be changed after publishing, in `data/settings.json`. */
const releaseSettings = { ...GameConfig, EnableAccountLogin: true };
/** Local builds allow purchases on desktops, since nobody is charged, and know the gate's salt. */
const localSettings = {
  ...releaseSettings,
  sellsToDesktops: true,
  orderSalt: process.env.ORDER_SALT ?? releaseSettings.orderSalt,
};

/** Each release has its own folder, so that clients never mix files of two releases. */
function releaseOf(files: Record<string, () => object>): string {
  const hash = createHash('sha256');
  for (const read of Object.values(files)) hash.update(JSON.stringify(read()));
  return `${hash.digest('hex').slice(0, 12)}/`;
}

export function dataPlugin(): Plugin {
  let release = '';
  let settings = localSettings;
  return {
    name: 'game-data',
    config(_, { command, mode }) {
      release = command === 'build' ? releaseOf(pieces) : '';
      if (mode === 'production') settings = releaseSettings;
      return { define: { 'import.meta.env.VITE_RELEASE': JSON.stringify(release) } };
    },
    configureServer({ middlewares }) {
      for (const [name, read] of Object.entries({ ...pieces, settings: () => settings })) {
        middlewares.use(`/data/${name}.json`, (_request, response) => {
          response.setHeader('Content-Type', 'application/json; charset=utf-8');
          response.end(JSON.stringify(read()));
        });
      }
    },
    generateBundle() {
      if (this.environment.name !== 'client') return;
      const emit = (fileName: string, source: string) => this.emitFile({ type: 'asset', fileName, source });
      emit('data/settings.json', JSON.stringify(settings, null, 2));
      for (const [name, read] of Object.entries(pieces)) {
        emit(`data/${release}${name}.json`, JSON.stringify(read()));
      }
    },
  };
}
