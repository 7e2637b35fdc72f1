import { homeScene } from '../../art/places/home';
import { pickRandom } from '../../core/chance';
import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import type { Moving } from '../../parts/moving';
import { Bubble } from './Bubble';
import { Half } from './Half';
import { shouts } from './tables';

const movingObjects: Moving[] = [
  { bit: 'cloud', layer: 0.5, x: 80, y: 130 },
  { bit: 'cloud', layer: 0.5, x: 560, y: 80, size: 0.7 },
  { bit: 'cloud', layer: 0.7, x: 900, y: 70, size: 0.9 },
  { bit: 'crane', layer: 0.5, x: 330, y: 130 },
  { bit: 'crane', layer: 0.5, x: 250, y: 170, size: 0.7 },
  { bit: 'lantern', layer: 1, x: 688, y: 560 },
  { bit: 'lantern', layer: 1, x: 992, y: 560 },
];

const chatInterval = 30;
/** Horizontal limits of the bubble on the screen, right of the column of signs. */
const bubbleLimits = { left: 144, right: 708 };
/** Minimum distance of the speaker from these limits. */
const speakerMargin = 40;
/** Distance of the bubble from the building's base, where it covers no name plate. */
const bubbleOffset = 108;

/** Initial scroll position. It shows all buildings but one, none of them behind the column of signs. */
const rightStop = 416;
/**
 * Scroll position that shows the remaining one. Scrolling snaps to one of the two, so that signs never cover
 * a building.
 */
const leftStop = 0;
/** Scrolling farther than this snaps to the other position. */
const snapDistance = 40;
const snapDuration = 0.3;

/** The residence. Every 30 seconds, a character at a building without reminders says a line. */
export class QVMainHome extends Half {
  private readonly bubble = new Bubble();
  private scrollStop = rightStop;

  constructor() {
    super(homeScene, 'home', 'QV_home_brn', movingObjects);
    this.ground.scrollTo({ x: rightStop });
    this.ground.content.add(this.bubble).active = false;
  }

  protected override rested(): void {
    // A lesson has scrolled to a building.
    if (!this.ground.isEnabled) return;
    const distance = this.ground.offset.x - this.scrollStop;
    if (Math.abs(distance) > snapDistance) this.scrollStop = distance < 0 ? leftStop : rightStop;
    if (distance !== 0) this.ground.scrollTo({ x: this.scrollStop }, snapDuration);
  }

  /** A lesson may have scrolled to a position in between. */
  private snapToNearest(): void {
    this.scrollStop = this.ground.offset.x > rightStop / 2 ? rightStop : leftStop;
    if (this.ground.offset.x !== this.scrollStop) this.ground.scrollTo({ x: this.scrollStop }, snapDuration);
  }

  protected override onEnable(): void {
    super.onEnable();
    hub.on('BackToMainHome', () => this.snapToNearest(), this.enabledScope);
    this.chat();
    time.every(chatInterval, () => this.chat(), this.enabledScope);
  }

  private chat(): void {
    const idle = this.unlockedBuildings.filter(
      ({ entrance: { voice, badges = [] } }) =>
        voice !== undefined && GameData.ReminderProxy.getReminderCount(badges) === 0,
    );
    const { content, offset } = this.ground;
    const houses = idle.map(({ entrance, worldBox: { x, y, width } }) => ({
      voice: entrance.voice,
      at: content.fromWorld({ x: x + width / 2, y }),
    }));
    const [left, right] = [offset.x + bubbleLimits.left, offset.x + bubbleLimits.right];
    const speaker = pickRandom(
      houses.filter(({ at }) => at.x > left + speakerMargin && at.x < right - speakerMargin),
    );
    const line = speaker && pickRandom(shouts.with('type', speaker.voice ?? 0));
    if (!line) return;
    this.bubble.y = speaker.at.y + bubbleOffset;
    this.bubble.say(line.description, speaker.at.x, left, right);
  }
}
