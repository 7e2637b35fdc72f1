type Send = () => void;

interface Trick {
  code?: number;
  deliver?: (send: Send) => void;
}

/** Ways to answer the next request of a name badly, to see how a client takes it. */
export class FaultInjector {
  private readonly tricks = new Map<string, Trick[]>();

  constructor(private readonly after: (seconds: number, run: () => void) => void) {}

  /** Refuses; nothing is done. */
  refuse(request: string, code: number): void {
    this.plan(request, { code });
  }
  late(request: string, seconds: number): void {
    this.plan(request, { deliver: (send) => this.after(seconds, send) });
  }
  twice(request: string): void {
    this.plan(request, {
      deliver(send) {
        send();
        send();
      },
    });
  }
  /** Does what was asked, and the answer is lost. */
  never(request: string): void {
    this.plan(request, { deliver: () => {} });
  }

  /** The trick planned for this request, used up by asking. */
  take(request: string): Trick {
    return this.tricks.get(request)?.shift() ?? {};
  }

  private plan(request: string, trick: Trick): void {
    this.tricks.set(request, [...(this.tricks.get(request) ?? []), trick]);
  }
}
