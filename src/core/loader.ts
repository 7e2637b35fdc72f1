import type { Shapes } from '../net/protocol/layout';
import { fetchFile } from './fetchFile';
import type { LanguageFolder } from './language';
import { addPhrases, type Phrase } from './phrases';
import { reloadIfOutdated } from './reload';
import { addTable, type RawTable } from './table';

type Tables = Record<string, RawTable>;

/** The client's data files: first those for the login, then those of the game. */
type Bundles = {
  settings: object;
  messages: Shapes;
  tables: Tables;
  moreTables: Tables;
} & { [L in LanguageFolder as `phrases_${L}`]: Record<string, Phrase> } & {
  [L in LanguageFolder as `texts_${L}`]: Tables;
};

/** Screens and services of the game, and its connection to the server. */
interface Game {
  features: Record<string, unknown>[];
  startNet: (messages: Shapes) => void;
}

const requests = new Map<string, Promise<unknown>>();

/** Settings belong to the deployment, all other files to a release. */
const baseUrl = (name: string) => `data/${name === 'settings' ? '' : import.meta.env.VITE_RELEASE}`;

async function fetchBundle(name: string): Promise<unknown> {
  const load = async (options?: RequestInit) =>
    (await fetchFile(`${baseUrl(name)}${name}.json`, options)).json();
  // Otherwise, the browser might wait for an earlier request whose connection has died.
  const reload = () => load({ cache: 'reload' });
  return load()
    .catch(reload)
    .catch(({ message }) => Promise.reject(new Error(`${name}: ${message}`)));
}

export const loader = {
  /** Loads each file once. Failed requests can be repeated. */
  load<N extends keyof Bundles>(name: N): Promise<Bundles[N]> {
    let piece = requests.get(name);
    if (!piece) {
      piece = fetchBundle(name).catch(reloadIfOutdated);
      piece.catch(() => requests.delete(name));
      requests.set(name, piece);
    }
    return piece as Promise<Bundles[N]>;
  },
  /** Loads the code that the login doesn't need. Undefined if everything is bundled. */
  game: undefined as (() => Promise<Game>) | undefined,
  /** The same for the drawings. */
  art: undefined as (() => Promise<unknown>) | undefined,
};

/**
 * Preloads files into the browser's cache. Returns whether all have loaded. Browsers compile modules in the
 * background.
 */
async function prefetch(links: Iterable<HTMLLinkElement>): Promise<boolean> {
  const loads = [...links].map(
    (link) =>
      new Promise<boolean>((resolve) => {
        link.onload = () => resolve(true);
        link.onerror = () => resolve(false);
        const isModule = link.as === 'script' && link.relList.supports('modulepreload');
        link.rel = isModule ? 'modulepreload' : 'preload';
      }),
  );
  return (await Promise.all(loads)).every(Boolean);
}

/**
 * Preloads code first, then data, then pictures. The scripts are listed in the page. Returns whether everything has
 * loaded.
 */
export async function prefetchGame(language: LanguageFolder): Promise<boolean> {
  const scripts = (turn: string) => document.querySelectorAll<HTMLLinkElement>(`link[rel=${turn}]`);
  const hasCode = await prefetch(scripts('later'));
  // Browsers unpack data on the main thread, which the login needs first.
  const data = ['messages', 'moreTables', `texts_${language}`].map((name) =>
    Object.assign(document.createElement('link'), {
      as: 'fetch',
      crossOrigin: '',
      href: `${baseUrl(name)}${name}.json`,
    }),
  );
  document.head.append(...data);
  const hasData = await prefetch(data);
  const hasPictures = await prefetch(scripts('last'));
  return hasCode && hasData && hasPictures;
}

export function addTables(tables: Tables): void {
  for (const [name, table] of Object.entries(tables)) addTable(name, table);
}

/** Loads all phrases and texts of a language. */
export async function loadTexts(language: LanguageFolder): Promise<void> {
  const [phrases, texts] = await Promise.all([
    loader.load(`phrases_${language}`),
    loader.load(`texts_${language}`),
  ]);
  addPhrases(phrases);
  addTables(texts);
}
