/** The machine's clock, or one that a test controls. */
export interface Clock {
  /** In ms since 1970. */
  now(): number;
  /** Runs once after a time in seconds. Returns a function that cancels it. */
  after(seconds: number, run: () => void): () => void;
}

/** Longest delay that `setTimeout` supports, in ms. */
const maxDelay = 2 ** 31 - 1;

export const machineClock: Clock = {
  now: Date.now,
  after(seconds, run) {
    const runSafely = () => {
      try {
        run();
      } catch (error) {
        // An uncaught error would end the server.
        console.error(error);
      }
    };
    const timer = setTimeout(runSafely, Math.min(seconds * 1000, maxDelay)).unref();
    return () => clearTimeout(timer);
  },
};

/** Converts ms to seconds, the unit of the gate and of some messages. */
export const inSeconds = (milliseconds: number): number => Math.floor(milliseconds / 1000);
