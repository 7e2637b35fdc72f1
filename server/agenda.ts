/** Work that is due at a time of the world's clock. */
export interface Moment {
  at: number;
  kind: string;
  data: unknown;
}

/** What is planned, the latest first. */
export class Agenda {
  constructor(private readonly moments: Moment[] = []) {}

  get next(): Moment | undefined {
    return this.moments.at(-1);
  }

  /** Of those due at the same time, the first that was planned comes first. */
  add(moment: Moment): void {
    let [from, to] = [0, this.moments.length];
    while (from < to) {
      const middle = (from + to) >> 1;
      if (this.moments[middle]!.at <= moment.at) to = middle;
      else from = middle + 1;
    }
    this.moments.splice(from, 0, moment);
  }

  take(): Moment | undefined {
    return this.moments.pop();
  }
}
