import { day } from '../../../src/core/spans';
import { isChest, worthOf } from '../../../src/features/demonQueen/rules';
import { dropsOf, type MonsterKind, monsters } from '../../../src/features/demonQueen/tables';
import { type ItemInfo, itemNumber } from '../../../src/game/items';
import type { Messages } from '../../../src/net/protocol/messages';
import { type Run, resultOf, teamsOf } from '../../activities';
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { World } from '../../world';

/** A demon or chest that was found. */
export interface Monster {
  id: number;
  kind: number;
  hp: number;
  dead: boolean;
  finder: number;
  /** Its members may attack, too; 0 for none. */
  allianceId: number;
  killer: number;
  diedAt: number;
  drop: ItemInfo | undefined;
  hits: Map<number, number>;
}

/** The event, from its first day until the end of the claims. */
export interface QueenEvent extends Run {
  /** Number of monsters by kind that haven't been found yet. */
  stock: Map<number, number>;
  monsters: Map<number, Monster>;
  /** Id of the last monster that was found. */
  last: number;
  news: Messages['S2C_DEMON_QUEEN_KILL_NOTIFY'][];
}

declare module '../../world' {
  interface Shared {
    demonQueen: QueenEvent;
  }
  interface Deeds {
    demonQueens: number;
  }
}

const length = { days: 13, claimDays: 1 };
const maxNews = 10;
/** Both the id and the kind of the queen. All players share her. */
export const queen = 1;
const rewardSet = 1006;
/** Id of the ticket in the tables. */
export const ticket = 106_119;

export const kindOf = ({ kind }: Monster): MonsterKind => monsters.get(kind)!;
export const isBox = (monster: Monster): boolean => isChest(kindOf(monster));

/** Creates an event that starts at the beginning of the current day. */
export function newEvent(world: World): QueenEvent {
  const startsAt = world.day * day - world.zone;
  const endsAt = startsAt + length.days * day;
  const event: QueenEvent = {
    id: rewardSet,
    family: 'PERSONAL_RANK_ACTIVITY',
    set: rewardSet,
    startDay: world.age,
    startsAt,
    endsAt,
    closesAt: endsAt + length.claimDays * day,
    scores: new Map(),
    taken: new Map(),
    peaks: new Map(),
    stock: new Map(monsters.all.map(({ id, num }) => [id, num])),
    monsters: new Map(),
    last: 0,
    news: [],
  };
  event.stock.set(queen, 0);
  addMonster(event, queen, 0, 0);
  return event;
}

/** Adds a monster that was found. */
export function addMonster(event: QueenEvent, kind: number, finder: number, allianceId: number): Monster {
  const monster: Monster = {
    id: ++event.last,
    kind,
    hp: monsters.get(kind)!.hp,
    dead: false,
    finder,
    allianceId,
    killer: 0,
    diedAt: 0,
    drop: undefined,
    hits: new Map(),
  };
  event.monsters.set(monster.id, monster);
  return monster;
}

/** Draws the kind of the next find, or returns undefined if none are left. */
export function draw({ stock }: QueenEvent, random: Random): number | undefined {
  const left = [...stock].map(([kind, weight]) => ({ kind, weight }));
  const found = random.weighted(left)?.kind;
  if (found !== undefined) stock.set(found, stock.get(found)! - 1);
  return found;
}

/** Adds points for a person and, with that, the alliance. */
function score(event: QueenEvent, who: Person, points: number, world: World): void {
  const before = event.scores.get(who.rid)?.value ?? 0;
  const value = before + points;
  event.scores.set(who.rid, { value, since: world.now, allianceId: who.allianceId });
  world.push(who.rid, 'S2C_DEMON_QUEEN_ACTIVITY_PERSONAL_PROGRESS', { progress: value });
  const team = who.allianceId && world.shared.alliances.get(who.allianceId);
  if (!team) return;
  const listeners = world.online.filter(({ rid }) => team.members.includes(rid));
  if (listeners.length === 0) return;
  const progress = allianceScore(event, who.allianceId, world);
  for (const { push } of listeners) push('S2C_DEMON_QUEEN_ACTIVITY_LEAGUE_PROGRESS', { progress });
}

export function allianceScore(event: QueenEvent, id: number, world: World): number {
  const team = teamsOf(event, world).find((each) => each.id === id);
  return team ? resultOf(event, team).value : 0;
}

/** Ends a monster and returns its drop. */
function finish(
  event: QueenEvent,
  monster: Monster,
  who: Person,
  world: World,
  random: Random,
): ItemInfo | undefined {
  const drop = random.weighted(dropsOf(kindOf(monster)))?.item;
  Object.assign(monster, { dead: true, killer: who.rid, diedAt: world.now, drop });
  if (monster.kind === queen) world.did(who, 'demonQueens');
  const news = {
    rid: who.rid,
    name: who.name,
    monster_cfg_id: monster.kind,
    reward: drop ? { id: itemNumber(drop.id), num: drop.amount } : null,
  };
  event.news = [...event.news, news].slice(-maxNews);
  world.pushAll('S2C_DEMON_QUEEN_KILL_NOTIFY', news);
  return drop;
}

export interface Hit {
  damage: number;
  points: number;
  drop: ItemInfo | undefined;
}

/** Attacks a demon that is still alive. */
export function strike(
  event: QueenEvent,
  monster: Monster,
  who: Person,
  strength: number,
  world: World,
  random: Random,
): Hit {
  const damage = Math.min(monster.hp, strength);
  monster.hp -= damage;
  monster.hits.set(who.rid, (monster.hits.get(who.rid) ?? 0) + damage);
  const isKill = monster.hp === 0;
  const points = worthOf(damage) + (isKill ? kindOf(monster).accumulate_score : 0);
  const drop = isKill ? finish(event, monster, who, world, random) : undefined;
  score(event, who, points, world);
  return { damage, points, drop };
}

/** Opens a chest. The caller has taken the key from the player. */
export const open = finish;

/** Returns the finds of an alliance: those that are left, and the latest ones that were beaten. */
export function poolOf({ monsters }: QueenEvent, allianceId: number): Monster[] {
  if (allianceId === 0) return [];
  const own = [...monsters.values()].filter((monster) => monster.allianceId === allianceId);
  const beaten = own.filter(({ dead }) => dead).sort((a, b) => b.diedAt - a.diedAt);
  return [...own.filter(({ dead }) => !dead), ...beaten.slice(0, 30)];
}

export const leftOf = ({ stock }: QueenEvent) => [...stock].map(([cfg_id, num]) => ({ cfg_id, num }));

/** Removes monsters that were beaten more than a day ago. */
export function removeBeaten(event: QueenEvent, world: World): void {
  for (const { id, kind, dead, diedAt } of event.monsters.values()) {
    if (dead && kind !== queen && diedAt < world.now - day) event.monsters.delete(id);
  }
}
