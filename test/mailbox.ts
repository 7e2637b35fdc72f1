/** Gives awaited code its turn, as between two frames of a browser. */
export const flushTasks = () => new Promise((resolve) => setImmediate(resolve));

/** What has come for the client. It takes one message a turn, as a browser does. */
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
