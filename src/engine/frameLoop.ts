/** The stage sleeps while nothing moves and nothing is due. */
export const frameLoop = {
  isRequested: true,
  wake: () => {},
  /** Whoever has something for the stage to do, from now on, rings: one more frame follows at least. */
  requestFrame(): void {
    if (frameLoop.isRequested) return;
    frameLoop.isRequested = true;
    frameLoop.wake();
  },
};
