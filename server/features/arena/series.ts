import {
  BonusKind,
  bonusRow,
  type FightType,
  pointsPerVictory,
  restoredHealth,
} from '../../../src/features/arena/rules';
import { arenaSettings, type Prize, prizes } from '../../../src/features/arena/tables';
import type { HeroLevel, Person } from '../../people';
import type { Player } from '../../player';
import type { Random } from '../../random';
import type { World } from '../../world';
import { anyHero, aptitudeOf, attributesOf } from '../heroes/strength';
import { duel, type Fighter } from './duel';

declare module '../../people' {
  interface Person {
    /** The score at the yamen, and when it last changed. */
    yamen: { score: number; since: number };
  }
}

export interface Offer {
  type: BonusKind;
  percent: number;
  is_got: boolean;
}

/** One hero's duels against those of another player, until he loses or has beaten all. */
export interface Series {
  type: FightType;
  hero: number;
  /** False while the hero waits for the player's permission. */
  hasBegun: boolean;
  /** Counts as one of the day's free series, after which the heroes rest. */
  isFree: boolean;
  health: number;
  fullHealth: number;
  bonuses: Record<BonusKind, number>;
  /** By grade, from 1. */
  offer: Record<number, Offer>;
  enemy: number;
  team: number[];
  beaten: number[];
  /** Enemies that can be challenged now. */
  candidates: number[];
}

const victoriesPerCard = 3;
const maxCandidates = 3;

interface Worth {
  strength: number;
  aptitude: number;
}

/** Cache for bots' heroes, by their list, which is replaced every day. */
const worthCache = new WeakMap<readonly HeroLevel[], Map<number, Worth>>();

/** Returns a hero's strength and aptitude. */
export function worthOf(who: Person, id: number, world: World): Worth {
  const worths = worthCache.get(who.heroes) ?? new Map<number, Worth>();
  const isPlayer = world.players.has(who.rid);
  const found = isPlayer ? undefined : worths.get(id);
  if (found) return found;
  const hero = anyHero(who, id, world)!;
  const { force, intelligence, politics, charm } = attributesOf(who, hero, world);
  const worth = {
    strength: Math.max(1, force + intelligence + politics + charm),
    aptitude: aptitudeOf(who, hero, world),
  };
  if (!isPlayer) worthCache.set(who.heroes, worths.set(id, worth));
  return worth;
}

/** Returns the heroes that have the required level. */
export const eligible = ({ state }: Player): number[] =>
  [...state.heroes.values()]
    .filter(({ lv }) => lv >= arenaSettings().heroLevel)
    .map(({ hero_id }) => hero_id);

/** Returns the defending heroes: the best ones, weakest first. */
const teamOf = (who: Person): number[] =>
  [...who.heroes]
    .sort((a, b) => b.lv - a.lv)
    .slice(0, arenaSettings().heroes)
    .reverse()
    .map(({ id }) => id);

/** Players can be challenged once they have enough heroes. */
const takesPart = ({ rid, heroes }: Person, world: World): boolean =>
  heroes.length >= (world.players.has(rid) ? arenaSettings().heroes : 1);

const maxMatches = 6;

/** Picks a player or bot on the same server whose heroes have about this strength. */
export function findEnemy(who: Person, strength: number, world: World, random: Random): Person | undefined {
  const goal = Math.log(strength / 2);
  // With many players, computing the power of each takes too long: after midnight, most get a new enemy.
  const powerOf = (other: Person) => world.players.get(other.rid)?.record.power ?? world.powerOf(other);
  const distance = (other: Person) =>
    Math.abs(Math.log(Math.max(1, powerOf(other)) / other.heroes.length) - goal);
  const others = [...world.people.values()]
    .filter((other) => other !== who && other.serverId === who.serverId && takesPart(other, world))
    .map((other) => ({ other, distance: distance(other) }))
    .sort((a, b) => a.distance - b.distance)
    .slice(0, maxMatches);
  return others.length > 0 ? random.pick(others).other : undefined;
}

const kinds = [BonusKind.Attack, BonusKind.Skill, BonusKind.Health];

/** Offers one bonus per grade, health only after the first victory. */
function offerBonuses(victories: number, random: Random): Series['offer'] {
  const offered = victories > 0 ? random.some(kinds, 3) : [random.pick(kinds.slice(0, 2))];
  const offer: Series['offer'] = {};
  for (const grade of [1, 2, 3]) {
    const type = offered[grade - 1] ?? random.pick(kinds.slice(0, 2));
    const row = bonusRow(victories, grade)!;
    const [least, most] = {
      [BonusKind.Attack]: [row.att_min, row.att_max],
      [BonusKind.Health]: [row.hp_min, row.hp_max],
      [BonusKind.Skill]: [row.skill_min, row.skill_max],
    }[type] as [number, number];
    // Whole percentages, as they are displayed.
    offer[grade] = { type, percent: random.int(least / 100, most / 100) * 100, is_got: false };
  }
  return offer;
}

function prepareNext(series: Series, random: Random): void {
  const remaining = series.team.filter((id) => !series.beaten.includes(id));
  series.candidates = random.some(remaining.slice(0, maxCandidates + 1), maxCandidates);
  series.offer = offerBonuses(series.beaten.length, random);
}

export function newSeries(
  who: Person,
  hero: number,
  enemy: Person,
  type: FightType,
  world: World,
  random: Random,
): Series {
  const health = worthOf(who, hero, world).strength;
  const series: Series = {
    type,
    hero,
    hasBegun: false,
    isFree: false,
    health,
    fullHealth: health,
    bonuses: { [BonusKind.Attack]: 0, [BonusKind.Health]: 0, [BonusKind.Skill]: 0 },
    offer: {},
    enemy: enemy.rid,
    team: teamOf(enemy),
    beaten: [],
    candidates: [],
  };
  prepareNext(series, random);
  return series;
}

export const isAllBeaten = ({ team, beaten }: Series): boolean => beaten.length >= team.length;
export const isOver = (series: Series): boolean => series.health === 0 || isAllBeaten(series);

export function takeBonus(series: Series, grade: number): void {
  const { type, percent } = series.offer[grade]!;
  series.offer[grade]!.is_got = true;
  series.bonuses[type] += percent;
  if (type === BonusKind.Health) {
    series.health = Math.min(series.fullHealth, series.health + restoredHealth(series.fullHealth, percent));
  }
}

/** Returns a hero at full health, without bonuses. */
function fighterOf(who: Person, id: number, world: World): Fighter {
  const worth = worthOf(who, id, world);
  return { ...worth, health: worth.strength, attack: 0, skill: 0 };
}

export function addScore(who: Person, points: number, now: number): void {
  const score = Math.max(0, who.yamen.score + points);
  if (score !== who.yamen.score) who.yamen = { score, since: now };
}

/** Runs a duel with one of the candidates. */
export function fight(who: Person, series: Series, candidate: number, world: World, random: Random) {
  const enemy = world.people.get(series.enemy)!;
  const id = series.candidates[candidate]!;
  const ours = {
    ...fighterOf(who, series.hero, world),
    health: series.health,
    attack: series.bonuses[BonusKind.Attack],
    skill: series.bonuses[BonusKind.Skill],
  };
  const result = duel(ours, fighterOf(enemy, id, world), random);
  series.health = result.health;
  if (result.isWon) {
    series.beaten.push(id);
    addScore(who, pointsPerVictory, world.now);
    world.did(who, 'yamenScore', pointsPerVictory);
    prepareNext(series, random);
  }
  return result;
}

export const earnsCard = (victories: number): boolean => victories > 0 && victories % victoriesPerCard === 0;

const cards = () => prizes.with('type', 2);

export const drawCard = (random: Random): Prize => random.weighted(cards())!;
