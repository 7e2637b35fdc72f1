import type { Shapes } from '../net/protocol/layout';
import { fetchFile } from './fetchFile';
import type { LanguageFolder } from './language';
import { addPhrases, type Phrase } from './phrases';
import { reloadIfOutdated, reloadOnImportError } from './reload';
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
const addressOf = (name: string) =>
  `data/${name === 'settings' ? '' : import.meta.env.VITE_RELEASE}${name}.json`;

/** Loads each file once. Repeats a failed request, which may have been cut off; then the caller can repeat it. */
function loadOnce<T>(name: string, load: () => Promise<T>): Promise<T> {
  let request = requests.get(name);
  if (!request) {
    request = load().catch(load).catch(reloadIfOutdated);
    request.catch(() => requests.delete(name));
    requests.set(name, request);
  }
  return request as Promise<T>;
}

/** Loads a file into the browser's cache. */
const prefetch = (address: string): Promise<void> =>
  loadOnce(address, async () => void (await (await fetchFile(address)).arrayBuffer()));

async function fetchBundle(name: string): Promise<unknown> {
  const address = addressOf(name);
  // Browsers let a second request for the same file wait for the first, even if its connection has died.
  await requests.get(address)?.catch(() => {});
  const response = await fetchFile(address);
  return response.json().catch(({ message }) => Promise.reject(new Error(`${name}: ${message}`)));
}

export const loader = {
  load: <N extends keyof Bundles>(name: N): Promise<Bundles[N]> =>
    loadOnce(name, () => fetchBundle(name) as Promise<Bundles[N]>),
  /** Loads the code that the login doesn't need. Undefined if everything is bundled. */
  game: undefined as (() => Promise<Game>) | undefined,
  /** The same for the drawings. */
  art: undefined as (() => Promise<unknown>) | undefined,
};

/**
 * Imports a part of the game, once all its scripts are in the browser's cache: an import waits forever for a connection
 * that has died, and can't be repeated.
 */
export async function importPart<T>(load: () => Promise<T>): Promise<T> {
  const scripts = document.querySelectorAll<HTMLLinkElement>('link[as=script]');
  await Promise.all(Array.from(scripts, ({ href }) => prefetch(href)));
  return load().catch(reloadOnImportError);
}

/** Prefetches scripts listed in the page. Browsers then compile them in the background. */
async function prefetchScripts(turn: string): Promise<void> {
  const links = document.querySelectorAll<HTMLLinkElement>(`link[rel=${turn}]`);
  const loads = Array.from(links, async (link) => {
    await prefetch(link.href);
    link.rel = link.relList.supports('modulepreload') ? 'modulepreload' : 'preload';
  });
  await Promise.all(loads);
}

/** Prefetches code first, then data, then pictures. */
export async function prefetchGame(language: LanguageFolder): Promise<void> {
  await prefetchScripts('later');
  // Parsing the data would delay the login.
  await Promise.all(['messages', 'moreTables', `texts_${language}`].map((name) => prefetch(addressOf(name))));
  await prefetchScripts('last');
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
