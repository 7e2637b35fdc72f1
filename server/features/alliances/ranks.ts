/*
 * Picks an alliance's officers by contribution. The result maps rid to Secondary or Elite; the
 * leader and ordinary members are absent from it.
 */
import { contributionFor, Elite, placesFor, Secondary } from '../../../src/features/alliances/rules';
import type { Alliance } from './alliance';

export interface Candidate {
  rid: number;
  earned: number;
  /** Players come before bots and keep their ranks. */
  isPlayer: boolean;
}

/** Assigns the ranks by contribution. */
export function ranksByContribution(
  { lv, leader, officers }: Pick<Alliance, 'lv' | 'leader' | 'officers'>,
  members: readonly Candidate[],
): Map<number, number> {
  // filter makes a copy, so sorting leaves the caller's array alone.
  const left = members
    .filter(({ rid }) => rid !== leader)
    .sort((a, b) => Number(b.isPlayer) - Number(a.isPlayer) || b.earned - a.earned);
  const ranks = new Map<number, number>();
  for (const rank of [Secondary, Elite]) {
    // Those who miss a place as Secondary compete again for Elite. Lower numbers are higher ranks,
    // so a player already holding this rank or a higher one qualifies without the contribution.
    const eligible = left.filter(
      ({ rid, earned, isPlayer }) =>
        !ranks.has(rid) &&
        (earned >= contributionFor(rank) || (isPlayer && (officers.get(rid) ?? Infinity) <= rank)),
    );
    for (const { rid } of eligible.slice(0, placesFor(rank, lv))) ranks.set(rid, rank);
  }
  return ranks;
}
