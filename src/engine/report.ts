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

/** Runs the step; an error is reported and the caller goes on. */
export function guarded(where: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    report(error, where);
  }
}
