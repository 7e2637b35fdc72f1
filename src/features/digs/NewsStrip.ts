import type { Text } from '../../core/phrases';
import { Clip } from '../../engine/clip';
import { type Part, type Place, part } from '../../widgets/part';
import { TextLabel } from '../../widgets/textLabel';

/** In units of the stage per second. */
const speed = 80;
const gap = 15;

/** Runs news through a strip one after the other, and repeats them. */
export class NewsStrip extends Clip {
  news: () => readonly Text[] = () => [];
  private left: readonly Text[] = [];
  private readonly passing: TextLabel[] = [];
  private readonly spare: TextLabel[] = [];

  /** Starts, unless it is running or there is no news. */
  roll(): void {
    if (this.passing.length === 0) this.next();
  }

  private next(): void {
    const [line, ...rest] = this.left.length > 0 ? this.left : this.news();
    this.left = rest;
    if (!line) return;
    const label = this.spare.pop() ?? this.add(new TextLabel('toast')).setAnchor(0, 0.5);
    label.say(...line);
    label.active = true;
    label.x = this.box.x + this.width;
    this.passing.push(label);
  }

  override update(dt: number): boolean {
    const [first] = this.passing;
    if (!first) return false;
    for (const label of this.passing) label.x -= speed * dt;
    if (first.x + first.width < this.box.x) {
      first.active = false;
      this.spare.push(first);
      this.passing.shift();
    }
    const last = this.passing.at(-1);
    if (!last || last.x + last.width + gap <= this.box.x + this.width) this.next();
    return true;
  }
}

export const newsStrip = (where: Place = {}): Part<NewsStrip> => part(() => new NewsStrip(), where);
