/*
 * Turns alliance news records into phrases and keeps the records loaded so far. `newsText` pairs a
 * template's description with the values that `valuesOf` picks from the record and completes from
 * the construction and boss tables, while `actorOf` words who did it. `NewsLog` sends page
 * requests through the injected `ask` and drops what it resolves to, so entries get in through
 * `take`.
 */
import { clock } from '../../core/clock';
import { addTextKind, phrase, type Text } from '../../core/phrases';
import type { LeagueHistory } from '../../net/protocol/messages';
import { NewsType, rankWord } from './rules';
import { bosses, constructions, newsTemplates } from './tables';

addTextKind('create', (type) => constructions.get(Number(type))?.name);
addTextKind('position', rankWord);
addTextKind('dungeon', (cost) => phrase(cost === '1' ? 'clandNews_1' : 'clandNews_2'));

const speakers = ['clanNews_1', 'clanNews_2'];

export const actorOf = ({ type, content: [rank, name = ''] }: LeagueHistory): Text =>
  type === NewsType.ChiefReplaced ? ['clanNews_5'] : [speakers[Number(rank)] ?? 'clanNews_3', [name]];

/** Returns the template's values, completed from the tables. */
function valuesOf({ type, content }: LeagueHistory): (string | number)[] {
  if (type === NewsType.ChiefReplaced) return content;
  // The first two values are the rank and name that `actorOf` shows, so the template's own values
  // start at index 2.
  const [first = '', ...rest] = content.slice(2);
  if (type === NewsType.Built) {
    const {
      clan_exp = 0,
      clan_money = 0,
      personal_contribution = 0,
    } = constructions.get(Number(first)) ?? {};
    return [first, clan_exp, clan_money, personal_contribution];
  }
  if (type === NewsType.BossOpened) {
    const { open_cost1 = 0, open_cost2 = 0 } = bosses.get(Number(rest[0])) ?? {};
    // Content ['0', 'Ann', '1', '7'] gives ['1', '7', open_cost1 of boss 7]; a first value other
    // than '1' picks open_cost2.
    return [first, ...rest, first === '1' ? open_cost1 : open_cost2];
  }
  return [first, ...rest];
}

export const newsText = (news: LeagueHistory): Text => [
  newsTemplates.get(news.type)?.description ?? '',
  valuesOf(news),
];

const pageSize = 10;
const maxEntries = 100;
/** In ms. The server's clock may be ahead, and the latest entry must not be missed. */
const clockTolerance = 60_000;

/** The news loaded so far. */
export class NewsLog {
  private readonly byId = new Map<number, LeagueHistory>();

  constructor(private readonly ask: (page: { begin_time: number; count: number }) => Promise<unknown>) {}

  /** Newest first. */
  get all(): LeagueHistory[] {
    return [...this.byId.values()].sort((a, b) => b.time - a.time || b.id - a.id);
  }

  take(entries: readonly LeagueHistory[]): void {
    // Keyed by id, so pages that overlap replace entries instead of doubling them.
    for (const entry of entries) this.byId.set(entry.id, entry);
  }

  clear(): void {
    this.byId.clear();
  }

  requestNewest(): void {
    void this.ask({ begin_time: clock.now() + clockTolerance, count: pageSize });
  }

  async requestOlder(): Promise<void> {
    const oldest = this.all.at(-1);
    // The size is checked before asking, so a log of exactly 100 entries still loads one more
    // page. An empty log asks for nothing.
    if (oldest && this.byId.size <= maxEntries) await this.ask({ begin_time: oldest.time, count: pageSize });
  }
}
