import type { Shapes } from '../net/protocol/layout';
import type { LanguageFolder } from './language';
import { addPhrases, type Phrase } from './phrases';
import { renewOr } from './release';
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

const asked = new Map<string, Promise<unknown>>();

/** The settings stand where whoever runs the game finds them, all else with its release. */
const homeOf = (name: string) => `data/${name === 'settings' ? '' : import.meta.env.VITE_RELEASE}`;

async function fetchPiece(name: string): Promise<unknown> {
  const response = await fetch(`${homeOf(name)}${name}.json`);
  if (!response.ok) throw new Error(`${name}: ${response.status}`);
  return response.json();
}

/** Where the client gets itself from. */
export const source = {
  /** Each piece comes once, whoever asks first. One that failed is asked for anew. */
  load<N extends keyof Pieces>(name: N): Promise<Pieces[N]> {
    let piece = asked.get(name);
    if (!piece) {
      piece = fetchPiece(name).catch(renewOr);
      piece.catch(() => asked.delete(name));
      asked.set(name, piece);
    }
    return piece as Promise<Pieces[N]>;
  },
  /** Brings the screens and services that the way to the login doesn't need. Without it, all are here. */
  game: undefined as (() => Promise<Record<string, unknown>[]>) | undefined,
};

/**
 * Lets the files of the game come while the line has nothing else to do. Whoever asks for them later finds them here.
 * The page names the scripts, in links that rest until now.
 */
export function fetchGame(language: LanguageFolder): void {
  for (const name of ['moreTables', `texts_${language}`]) {
    const link = document.createElement('link');
    Object.assign(link, { rel: 'later', as: 'fetch', crossOrigin: '', href: `${homeOf(name)}${name}.json` });
    document.head.append(link);
  }
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel=later]')) link.rel = 'preload';
}

export function addTables(tables: Tables): void {
  for (const [name, table] of Object.entries(tables)) addTable(name, table);
}

/** Brings all that the game says in a language. */
export async function bringWords(language: LanguageFolder): Promise<void> {
  const [phrases, texts] = await Promise.all([
    source.load(`phrases_${language}`),
    source.load(`texts_${language}`),
  ]);
  addPhrases(phrases);
  addTables(texts);
}
