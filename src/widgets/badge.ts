import type { Reminders, ReminderType } from '../core/reminders';
import { GameData } from '../core/services';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { time } from '../engine/time';
import { type Part, type Place, part, place } from './part';
import { TextLabel } from './textLabel';
import '../core/reminders';

/** `usual` is a dot for a count of 1, and a number for more. */
type BadgeLook = 'usual' | 'dot' | 'number';

interface BadgeOptions extends Place {
  look?: BadgeLook;
  /** In seconds. Also updates the count at this interval, for counts that change without an event. */
  every?: number;
}

const dotSize = 22;
const numberHeight = 32;

/** Shows that something needs attention behind the node it is attached to. */
export class Badge extends Node {
  private readonly dot = this.add(new Picture('skin/badge'));
  private readonly plate = this.add(new Picture('skin/badgeCount'));
  private readonly number = this.add(new TextLabel('smallNumberOnLacquer'));
  private types: readonly ReminderType[] = [];
  private params: unknown;

  constructor(private readonly options: BadgeOptions = {}) {
    super('ReminderBadge');
    this.show(0);
  }

  /** Shows the sum of these reminders from now on. */
  watch<T extends ReminderType>(types: T | readonly T[], params?: Reminders[T]): this {
    this.types = typeof types === 'string' ? [types] : types;
    this.params = params;
    if (this.isLive) {
      this.enabledScope.end();
      this.enabledScope.renew();
      this.onEnable();
    }
    return this;
  }

  show(count: number): void {
    const { look = 'usual' } = this.options;
    const isNumber = look === 'number' || (look === 'usual' && count > 1);
    this.dot.active = count > 0 && !isNumber;
    this.plate.active = count > 0 && isNumber;
    this.number.active = this.plate.active;
    this.number.text = String(Math.min(99, count));
    this.plate.setSize(Math.max(numberHeight + 2, this.number.width + 18), numberHeight);
    this.setSize(isNumber ? this.plate.width : dotSize, isNumber ? numberHeight : dotSize);
  }

  protected override onEnable(): void {
    if (this.types.length === 0) return;
    const count = () => this.show(GameData.ReminderProxy.getReminderCount(this.types, this.params as never));
    GameData.ReminderProxy.registerReminder(this.types, count, this.enabledScope);
    if (this.options.every) time.every(this.options.every, count, this.enabledScope);
    count();
  }
}

/** Half outside the upper corner at the end of the line. */
const corner: Place = { right: -8, top: -8, z: 1 };

/** A badge among the children of a part. Without types, the screen calls `watch` or `show` later. */
export const badge = <T extends ReminderType>(
  types: T | readonly T[] = [],
  params?: Reminders[T],
  options: BadgeOptions = {},
): Part<Badge> => part(() => new Badge(options).watch(types, params), { ...corner, ...options });

/** Adds a badge to a part: `btn_mail: badged(pictureButton(...), 'Mail')`. */
export const badged = <N extends Node, I extends object, T extends ReminderType>(
  inner: Part<N, I>,
  types: T | readonly T[],
): Part<N, I> => ({
  make: (found) => {
    const node = inner.make(found);
    node.add(place(new Badge().watch(types), corner));
    return node;
  },
});
