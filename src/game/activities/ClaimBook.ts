export const ActivityRewardState = { inProcess: 0, canGet: 1, got: 2 } as const;
export type ActivityRewardState = (typeof ActivityRewardState)[keyof typeof ActivityRewardState];

/** Which gifts can be taken, and which have been. A gift that was taken never comes back. */
export class ClaimBook {
  private readonly earned = new Set<number>();
  private readonly taken = new Set<number>();
  /** A gift of an earlier page says nothing about those of today. */
  page = 0;

  earn(gift: number): void {
    this.earned.add(gift);
  }

  take(gift: number): void {
    this.taken.add(gift);
  }

  /** What was earned together with others can be lost again. */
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

  /** How many can be taken now. */
  get count(): number {
    return [...this.earned].filter((gift) => !this.taken.has(gift)).length;
  }
}
