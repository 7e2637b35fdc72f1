/** Where the server takes its time from: the machine, or a test. */
export interface Clock {
  /** Milliseconds since 1970. */
  now(): number;
  /** Runs once, after so many seconds; the returned function cancels it. */
  after(seconds: number, run: () => void): () => void;
}

/** What a timer of the machine can wait at most, in milliseconds. */
const longestWait = 2 ** 31 - 1;

export const machineClock: Clock = {
  now: Date.now,
  after(seconds, run) {
    const safely = () => {
      try {
        run();
      } catch (error) {
        // What fails by itself must not end the game of everybody.
        console.error(error);
      }
    };
    const timer = setTimeout(safely, Math.min(seconds * 1000, longestWait)).unref();
    return () => clearTimeout(timer);
  },
};

/** Seconds since 1970, as the gate and some messages count. */
export const inSeconds = (milliseconds: number): number => Math.floor(milliseconds / 1000);
