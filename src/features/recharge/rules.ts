import { day } from '../../core/spans';
/** When a card ends that is bought today; one that still runs goes on for so much longer. */
export const cardEnd = (midnight: number, days: number, runsUntil: number): number =>
  Math.max(midnight, runsUntil) + days * day;
