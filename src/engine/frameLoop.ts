/** Lets the stage sleep while nothing moves and no timer is due. */
export const frameLoop = {
  isRequested: true,
  wake: () => {},
  /** Requests at least one more frame. */
  requestFrame(): void {
    if (frameLoop.isRequested) return;
    frameLoop.isRequested = true;
    frameLoop.wake();
  },
};
