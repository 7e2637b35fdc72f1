import { homeScene } from '../../art/places/home';
import { pickRandom } from '../../core/chance';
import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import type { Moving } from '../../parts/moving';
import { Bubble } from './Bubble';
import { Half } from './Half';
import { shouts } from './tables';

const life: Moving[] = [
  { bit: 'cloud', layer: 0.5, x: 80, y: 130 },
  { bit: 'cloud', layer: 0.5, x: 560, y: 80, size: 0.7 },
  { bit: 'cloud', layer: 0.7, x: 900, y: 70, size: 0.9 },
  { bit: 'crane', layer: 0.5, x: 330, y: 130 },
  { bit: 'crane', layer: 0.5, x: 250, y: 170, size: 0.7 },
  { bit: 'lantern', layer: 1, x: 688, y: 560 },
  { bit: 'lantern', layer: 1, x: 992, y: 560 },
];

const silence = 30;
/** Words have room between the signs at the left and the edge of the screen. */
const room = { left: 144, right: 708 };
/** A speaker stands so far inside it. */
const inside = 40;
/** The bubble stands at the door: it covers no name, neither that of the house nor one behind. */
const door = 108;

/** Where the player comes in: all houses but one stand beside the column of signs. */
const court = 416;
/** Where the last one does, too. The player rests at one of the two, so that no sign covers a house. */
const garden = 0;
/** Whoever scrolls farther than this wants to get there. */
const stride = 40;
const gliding = 0.3;

/** The residence. Now and then somebody who has nothing to report says a word. */
export class QVMainHome extends Half {
  private readonly bubble = new Bubble();
  private corner = court;

  constructor() {
    super(homeScene, 'home', 'QV_home_brn', life);
    this.ground.scrollTo({ x: court });
    this.ground.content.add(this.bubble).active = false;
  }

  protected override rested(): void {
    const way = this.ground.offset.x - this.corner;
    if (Math.abs(way) > stride) this.corner = way < 0 ? garden : court;
    if (way !== 0) this.ground.scrollTo({ x: this.corner }, gliding);
  }

  /** A lesson may have led him to something in between. */
  private comeBack(): void {
    this.corner = this.ground.offset.x > court / 2 ? court : garden;
    if (this.ground.offset.x !== this.corner) this.ground.scrollTo({ x: this.corner }, gliding);
  }

  protected override onEnable(): void {
    super.onEnable();
    hub.on('BackToMainHome', () => this.comeBack(), this.enabledScope);
    time.after(1, () => this.chat(), this.enabledScope);
    time.every(silence, () => this.chat(), this.enabledScope);
  }

  private chat(): void {
    const idle = this.open.filter(
      ({ entrance: { voice, badges = [] } }) =>
        voice !== undefined && GameData.ReminderProxy.getReminderCount(badges) === 0,
    );
    const { content, offset } = this.ground;
    const houses = idle.map(({ entrance, worldBox: { x, y, width } }) => ({
      voice: entrance.voice,
      at: content.fromWorld({ x: x + width / 2, y }),
    }));
    const [left, right] = [offset.x + room.left, offset.x + room.right];
    const speaker = pickRandom(houses.filter(({ at }) => at.x > left + inside && at.x < right - inside));
    const line = speaker && pickRandom(shouts.with('type', speaker.voice ?? 0));
    if (!line) return;
    this.bubble.y = speaker.at.y + door;
    this.bubble.say(line.description, speaker.at.x, left, right);
  }
}
