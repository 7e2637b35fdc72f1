/** Runs pending promise callbacks, as a browser does between two frames. */
export const flushTasks = () => new Promise((resolve) => setImmediate(resolve));

/** Queues messages for the client and delivers one per task, like a browser. */
export class Mailbox {
  private letters: (() => void)[] = [];

  post = (letter: () => void): void => void this.letters.push(letter);

  async open(): Promise<void> {
    const { letters } = this;
    this.letters = [];
    for (const letter of letters) {
      letter();
      await flushTasks();
    }
  }
}
