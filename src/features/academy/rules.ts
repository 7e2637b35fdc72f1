import { hour, minute } from '../../core/spans';
import { academySettings, rates, readings, titleBonuses } from './tables';

/** In ms, per shield. */
export const shieldTime = hour;
export const seatCount = 4;
export const hostSeat = 0;

export const academyCodes = {
  seated: 3950,
  noSeat: 3951,
  noRoom: 3952,
  resting: 3953,
  duelLost: 3954,
  notEnough: 3955,
  notSeated: 3956,
  shielded: 3957,
  otherShielded: 3958,
} as const;

export const rateOf = (hostLevel: number): number => rates.get(hostLevel)?.national_academy_exp ?? 0;

export const minutesOf = (milliseconds: number): number => Math.floor(milliseconds / minute);

/** Returns a reader's income relative to the room's rate, in percent. */
export function percentOf(titleId: number, isHost: boolean): number {
  const title = titleBonuses.get(titleId)?.percent ?? 0;
  return 100 + (title + (isHost ? academySettings().hostBonus : 0)) / 100;
}

/** Returns how many shields would still help until the room closes. */
export const usefulShields = (from: number, end: number): number =>
  Math.max(
    0,
    Math.min(Math.ceil(academySettings().duration / shieldTime), Math.ceil((end - from) / shieldTime)),
  );

const known: Record<number, Record<number, number>> = {};

/** Returns the levels that the first `level` readings have added to each book. */
export function booksRead(level: number): Readonly<Record<number, number>> {
  const books = known[level] ?? {};
  if (!known[level] && readings.all.length > 0) {
    for (const { book_id } of readings.all.slice(0, level)) books[book_id] = (books[book_id] ?? 0) + 1;
    known[level] = books;
  }
  return books;
}
