import type { Shapes } from '../net/protocol/layout';
import type { LanguageFolder } from './language';
import { addPhrases, type Phrase } from './phrases';
import { reloadIfOutdated } from './reload';
import { addTable, type RawTable } from './table';

type Tables = Record<string, RawTable>;

/** The client comes in pieces: first what leads to the login, then the game. */
type Pieces = {
  settings: object;
  messages: Shapes;
  tables: Tables;
  moreTables: Tables;
} & { [L in LanguageFolder as `phrases_${L}`]: Record<string, Phrase> } & {
  [L in LanguageFolder as `texts_${L}`]: Tables;
};

/** The screens and services of the game, and its line to the server. */
interface Game {
  features: Record<string, unknown>[];
  startNet: (messages: Shapes) => void;
}

const asked = new Map<string, Promise<unknown>>();

/** The settings stand where whoever runs the game finds them, all else with its release. */
const homeOf = (name: string) => `data/${name === 'settings' ? '' : import.meta.env.VITE_RELEASE}`;

async function fetchPiece(name: string): Promise<unknown> {
  const response = await fetch(`${homeOf(name)}${name}.json`);
  if (!response.ok) throw new Error(`${name}: ${response.status}`);
  return response.json();
}

/** Where the client gets itself from. */
export const loader = {
  /** Each piece comes once, whoever asks first. One that failed is asked for anew. */
  load<N extends keyof Pieces>(name: N): Promise<Pieces[N]> {
    let piece = asked.get(name);
    if (!piece) {
      piece = fetchPiece(name).catch(reloadIfOutdated);
      piece.catch(() => asked.delete(name));
      asked.set(name, piece);
    }
    return piece as Promise<Pieces[N]>;
  },
  /** Brings what the way to the login doesn't need. Without it, all is here. */
  game: undefined as (() => Promise<Game>) | undefined,
  /** The same for its drawings. */
  art: undefined as (() => Promise<unknown>) | undefined,
  /** Lets the files of the game come while the line has nothing else to do. */
  prefetchGame: () => {},
};

/** Brings the files of links that have rested until now. Whoever asks for them later finds them here. */
const bring = (links: Iterable<HTMLLinkElement>) =>
  Promise.all(
    [...links].map(
      (link) =>
        new Promise((resolve) => {
          link.onload = resolve;
          link.onerror = resolve;
          link.rel = 'preload';
        }),
    ),
  );

/** What the game is made of comes before its pictures. The page names the scripts. */
export async function prefetchGame(language: LanguageFolder): Promise<void> {
  for (const name of ['messages', 'moreTables', `texts_${language}`]) {
    const link = document.createElement('link');
    Object.assign(link, { rel: 'later', as: 'fetch', crossOrigin: '', href: `${homeOf(name)}${name}.json` });
    document.head.append(link);
  }
  for (const turn of ['later', 'last']) await bring(document.querySelectorAll(`link[rel=${turn}]`));
}

export function addTables(tables: Tables): void {
  for (const [name, table] of Object.entries(tables)) addTable(name, table);
}

/** Brings all that the game says in a language. */
export async function loadTexts(language: LanguageFolder): Promise<void> {
  const [phrases, texts] = await Promise.all([
    loader.load(`phrases_${language}`),
    loader.load(`texts_${language}`),
  ]);
  addPhrases(phrases);
  addTables(texts);
}
