type Reporter = (error: unknown, where: string) => void;

let reporter: Reporter = (error, where) => console.error(where, error);

/** Sets the handler for errors in timers, updates, listeners and loads. */
export function setReporter(next: Reporter): Reporter {
  const previous = reporter;
  reporter = next;
  return previous;
}

export function report(error: unknown, where: string): void {
  reporter(error, where);
}

const failing = new WeakMap<object, string>();

/** Reports an error in a callback that runs every frame, but not its repetitions. */
export function reportOnce(owner: object, where: string, error: unknown): void {
  const fault = `${where} ${error}`;
  if (failing.get(owner) !== fault) report(error, where);
  failing.set(owner, fault);
}

export function guardedFrame(owner: object, where: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    reportOnce(owner, where, error);
  }
}

/** Runs a step and reports its error instead of throwing it. */
export function runSafely(where: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    report(error, where);
  }
}
