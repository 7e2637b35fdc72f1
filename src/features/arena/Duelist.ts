import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { backOut, fade, run, scale, sequence } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { heroPath } from '../../game/paths';
import { bubble } from '../../widgets/bubble';
import { group, label, picture } from '../../widgets/build';
import { shine } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const layout = group(
  {
    node_hit: picture('scene/yamen/hit1', { size: [1000, 1000], centerX: 0, centerY: 140, hidden: true }),
    node_chit: picture('scene/yamen/hit2', { size: [1160, 1160], centerX: 0, centerY: 140, hidden: true }),
    img_hero: picture('', fillParent),
    node_speech: bubble(
      { lab_speech: label('story', '', { maxWidth: 300, lines: 0 }) },
      { speaker: 'end', padding: [28, 20], anchor: [1, 1], hidden: true },
    ),
    node_shout: group(
      {
        img_shout: picture('scene/yamen/shout', fillParent),
        lab_shout: label('name', '', { centerX: 0, centerY: 0, width: 300, lines: 0 }),
      },
      { width: 480, height: 300, hidden: true },
    ),
  },
  { width: 560, height: 900 },
);

const growth = 0.1;
/** Offsets of the speech bubble and the shout from the hero's center. */
const bubbleOffset = { x: 96, y: 430 };
const shoutOffset = { x: 190, y: 140 };

/** A full-length hero in a duel, with speech bubbles and ink for hits. */
export class Duelist extends piece(layout) {
  /** Scale at rest. */
  private size = 1;
  private bubbles: Node[] = [];

  /** Speech bubbles appear between the two duelists. */
  meet(heroID: number, size: number, isOurs: boolean): void {
    const { node_speech, node_shout } = this.ui;
    const side = isOurs ? 1 : -1;
    this.size = size;
    this.scale = size;
    this.bubbles = [node_speech, node_shout];
    node_speech.isFlipped = isOurs;
    node_speech.setPosition(side * bubbleOffset.x, bubbleOffset.y);
    node_shout.setPosition(side * shoutOffset.x, shoutOffset.y);
    this.ui.img_hero.path = heroPath(GameData.HeroProxy.getHeroTemplate(heroID)?.icon ?? heroID);
  }

  strike(words: string, isCritical: boolean): void {
    const size = this.size + growth;
    run(this.scope, scale(this, 0.2, size));
    this.say(words, isCritical, size);
  }

  resetSize(): void {
    this.hideBubbles();
    run(this.scope, scale(this, 0.2, this.size));
  }

  showHit(words: string, isCritical: boolean): void {
    const ink = isCritical ? this.ui.node_chit : this.ui.node_hit;
    run(this.scope, sequence(scale(this, 0.2, this.size - growth), scale(this, 0.2, this.size)));
    ink.active = true;
    play(ink, shine);
    this.say(words, false);
  }

  hideBubbles(): void {
    for (const each of this.bubbles) each.active = false;
  }

  /** Undoes the hero's scale, so that all text has the same size. */
  private say(words: string, isCritical: boolean, size = this.size): void {
    const { node_speech, node_shout, lab_speech, lab_shout } = this.ui;
    const said = isCritical ? node_shout : node_speech;
    (isCritical ? lab_shout : lab_speech).text = words;
    this.hideBubbles();
    said.active = true;
    said.opacity = 0;
    said.scale = 0.01;
    run(said.scope, sequence(fade(said, 0.05, 255), scale(said, 0.3, 1 / size, backOut)));
  }
}
