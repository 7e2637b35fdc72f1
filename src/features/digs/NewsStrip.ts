import type { Text } from '../../core/phrases';
import { Clip } from '../../engine/clip';
import { call, run, to } from '../../engine/motion';
import { type Part, type Place, part } from '../../widgets/part';
import { TextLabel } from '../../widgets/textLabel';

/** Units of the stage in a second. */
const speed = 80;
const gap = 15;

/** News that run through a strip one behind the other, and then from the beginning. */
export class NewsStrip extends Clip {
  news: () => readonly Text[] = () => [];
  private readonly spare: TextLabel[] = [];
  private isRunning = false;

  /** Begins, unless there is nothing new or it runs already. */
  roll(): void {
    if (!this.isRunning) this.next([]);
  }

  private next(left: readonly Text[]): void {
    const [line, ...rest] = left.length > 0 ? left : this.news();
    this.isRunning = line !== undefined;
    if (!line) return;
    const label = this.spare.pop() ?? this.add(new TextLabel('toast')).setAnchor(0, 0.5);
    const start = this.box.x + this.width;
    label.say(...line);
    label.active = true;
    label.x = start;
    const way = label.width + gap;
    run(
      this.scope,
      to(label, way / speed, { x: start - way }),
      call(() => this.next(rest)),
      to(label, this.width / speed, { x: this.box.x - way }),
      call(() => {
        label.active = false;
        this.spare.push(label);
      }),
    );
  }
}

export const newsStrip = (where: Place = {}): Part<NewsStrip> => part(() => new NewsStrip(), where);
