/** The stage sleeps while nothing moves and nothing is due. */
export const alarm = {
  hasRung: true,
  wake: () => {},
  /** Whoever has something for the stage to do, from now on, rings: one more frame follows at least. */
  ring(): void {
    if (alarm.hasRung) return;
    alarm.hasRung = true;
    alarm.wake();
  },
};
