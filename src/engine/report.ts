type Reporter = (error: unknown, where: string) => void;

let reporter: Reporter = (error, where) => console.error(where, error);

/** Decides what happens to errors that escape from timers, updates, listeners and loads. */
export function setReporter(next: Reporter): Reporter {
  const previous = reporter;
  reporter = next;
  return previous;
}

export function report(error: unknown, where: string): void {
  reporter(error, where);
}

const failing = new WeakMap<object, string>();

/** An error in a step of every frame. If it fails in the same way each time, that is told once. */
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

/** Runs the step; an error is reported and the caller goes on. */
export function guarded(where: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    report(error, where);
  }
}
