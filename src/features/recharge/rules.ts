import { day } from '../../core/spans';
/** Expiry time of a card bought today. Extends one that is still valid. */
export const cardEnd = (midnight: number, days: number, runsUntil: number): number =>
  Math.max(midnight, runsUntil) + days * day;

/** Value of `action_source` for purchases. */
export const purchaseSource = 1012;
