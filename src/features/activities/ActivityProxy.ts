/*
 * Sets up the shared contest service for single players.
 */
import { contestService } from '../../game/activities/contestService';
import { personalTiers } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityProxy: ActivityProxy;
  }
}

/** Contests between players. */
export class ActivityProxy extends contestService({
  family: 'PERSONAL_RANK_ACTIVITY',
  tiers: personalTiers,
  congratulation: 'activity_52',
  // The limit of the last tier is the lowest winning place: with 100, place 100 wins and 101 does
  // not. Place 0 and an empty tier list win nothing.
  hasWon: ({ place, tiers }) => place > 0 && place <= (tiers.at(-1)?.limit ?? 0),
}) {}
