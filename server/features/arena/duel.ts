import type { Random } from '../../random';

/** A hero in a duel. `health` starts at `strength`. */
export interface Fighter {
  strength: number;
  health: number;
  aptitude: number;
  /** In ten thousandths. */
  attack: number;
  skill: number;
}

interface Hit {
  atk: number;
  is_crit: boolean;
}

interface Duel {
  hits: Hit[];
  isOursFirst: boolean;
  isWon: boolean;
  /** Remaining health of our side. */
  health: number;
}

const maxHits = 10;
/** Damage of a hit, as a share of the striker's strength. */
const minDamage = 0.22;
const maxDamage = 0.36;
/** Additional damage of a critical hit. */
const criticalBonus = 0.7;
const maxCriticalChance = 0.45;

/** The side with less health begins. The first hit is never deadly, and a duel ends by the tenth. */
export function duel(ours: Fighter, theirs: Fighter, random: Random): Duel {
  const sides = [ours, theirs] as const;
  const left = [ours.health, theirs.health];
  const first = ours.health <= theirs.health ? 0 : 1;
  const hits: Hit[] = [];
  for (let at = first; ; at = 1 - at) {
    const striker = sides[at]!;
    const other = 1 - at;
    const struck = sides[other]!;
    const skill = striker.aptitude / Math.max(1, striker.aptitude + struck.aptitude);
    const isCritical = random.next() < maxCriticalChance * skill;
    const share = minDamage + random.next() * (maxDamage - minDamage);
    const bonus = 1 + striker.attack / 10_000;
    const wit = 1 + striker.skill / 10_000;
    const blow =
      striker.strength * share * bonus * (isCritical ? 1 + criticalBonus * wit : 1 + (wit - 1) / 4);
    let damage = Math.max(1, Math.round(blow));
    if (hits.length === 0) damage = Math.min(damage, Math.ceil(left[other]! / 2));
    const isAhead = left[at]! * struck.strength >= left[other]! * striker.strength;
    const isEnding = hits.length === maxHits - 1 || (hits.length === maxHits - 2 && isAhead);
    if (isEnding) damage = Math.max(damage, left[other]!);
    hits.push({ atk: damage, is_crit: isCritical });
    left[other] = Math.max(0, left[other]! - damage);
    if (left[other] === 0) return { hits, isOursFirst: first === 0, isWon: at === 0, health: left[0]! };
  }
}
