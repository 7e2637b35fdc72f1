type Send = () => void;

interface Fault {
  code?: number;
  deliver?: (send: Send) => void;
}

/** Injects faults into the next request of a given name, to test the client. */
export class FaultInjector {
  private readonly planned = new Map<string, Fault[]>();

  constructor(private readonly after: (seconds: number, run: () => void) => void) {}

  /** Refuses the request without running it. */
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
  /** Runs the request, but drops its reply. */
  never(request: string): void {
    this.plan(request, { deliver: () => {} });
  }

  /** Returns and removes the next fault planned for a request. */
  take(request: string): Fault {
    return this.planned.get(request)?.shift() ?? {};
  }

  private plan(request: string, fault: Fault): void {
    this.planned.set(request, [...(this.planned.get(request) ?? []), fault]);
  }
}
