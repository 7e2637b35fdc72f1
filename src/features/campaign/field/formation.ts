import type { Point } from '../../../engine/geometry';

/** A position in an army. */
export interface Post {
  readonly group: number;
  readonly row: number;
  readonly column: number;
}

const rows = [0, 1, 2];
const columns = [0, 1, 2, 3];
/** Offsets sideways and to the rear: one group in the middle, two beside it, two behind. */
const groups = [
  [0, 0],
  [120, 0],
  [-120, 0],
  [60, 120],
  [-60, 120],
] as const;
const spacing = 20;

export const posts: readonly Post[] = groups.flatMap((_, group) =>
  rows.flatMap((row) => columns.map((column) => ({ group, row, column }))),
);

/** Returns the position on the field. Our side is at the bottom; the foes are at the top and reversed. */
export function groundOf({ group, row, column }: Post, isOurs: boolean): Point {
  const [sideways, behind] = groups[group]!;
  return isOurs
    ? { x: spacing * column + sideways, y: -210 - spacing * row - behind }
    : { x: spacing * column - 50 - sideways, y: 100 + spacing * row + behind };
}

/** A visible soldier, who represents many. */
export interface Troop {
  readonly post: Post;
  readonly skin: number;
  readonly soldiers: number;
}

interface Rank {
  readonly skin: number;
  /** Maximum number of soldiers that one represents. */
  readonly worth: number;
}

const tenth = 100_000;
/** Larger armies show higher ranks. */
const ourRanks: readonly Rank[] = [
  { skin: 9, worth: 100 * tenth },
  { skin: 8, worth: 10 * tenth },
  { skin: 10, worth: tenth },
];

/** Even a small army fills its first two rows. */
const isAlwaysFilled = ({ group, row }: Post) => group === 0 && row < 2;

function muster(soldiers: number, ranks: readonly Rank[]): Troop[] {
  let left = soldiers;
  const troops: { post: Post; rank: Rank }[] = [];
  for (const post of posts) {
    if (left <= 0 && !isAlwaysFilled(post)) continue;
    const rank = ranks.find((_, at) => left >= posts.length * (ranks[at + 1]?.worth ?? 0)) ?? ranks.at(-1)!;
    troops.push({ post, rank });
    left -= rank.worth;
  }
  const all = troops.reduce((sum, { rank }) => sum + rank.worth, 0);
  return troops.map(({ post, rank }) => ({ post, skin: rank.skin, soldiers: (soldiers * rank.worth) / all }));
}

export const musterOurs = (soldiers: number): Troop[] => muster(soldiers, ourRanks);
export const musterFoes = (soldiers: number, skin: number): Troop[] =>
  muster(soldiers, [{ skin, worth: tenth }]);
