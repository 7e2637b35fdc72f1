export const ActivityRewardState = { inProcess: 0, canGet: 1, got: 2 } as const;
export type ActivityRewardState = (typeof ActivityRewardState)[keyof typeof ActivityRewardState];

/** Tracks which gifts can be claimed and which have been. A claimed gift can't be earned again. */
export class ClaimBook {
  private readonly earned = new Set<number>();
  private readonly taken = new Set<number>();
  /** Incremented by `clear`: late replies to earlier claims don't count for the current gifts. */
  page = 0;

  earn(gift: number): void {
    this.earned.add(gift);
  }

  take(gift: number): void {
    this.taken.add(gift);
  }

  /** Revokes unclaimed gifts. Those of an alliance depend on the current membership. */
  lose(): void {
    this.earned.clear();
  }

  clear(): void {
    this.page++;
    this.earned.clear();
    this.taken.clear();
  }

  getState(gift: number): ActivityRewardState {
    if (this.taken.has(gift)) return ActivityRewardState.got;
    return this.earned.has(gift) ? ActivityRewardState.canGet : ActivityRewardState.inProcess;
  }

  /** Number of gifts that can be claimed now. */
  get count(): number {
    return [...this.earned].filter((gift) => !this.taken.has(gift)).length;
  }
}
