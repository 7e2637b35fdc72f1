import { GameData } from '../core/services';
import { clipMotion } from '../engine/clips';
import { call, moveBy, quadIn, quadOut, type Run, run, to } from '../engine/motion';
import type { Node } from '../engine/node';
import { heroPath } from '../game/paths';
import { group, label, picture, skin } from '../widgets/build';
import { shine } from '../widgets/clips';
import { piece } from '../widgets/piece';
import type { TextLabel } from '../widgets/textLabel';

const layout = group(
  {
    img_halo: skin('haloQuiet', { size: [330, 84], centerX: 0, bottom: -26 }),
    img_hero: picture('', { size: [336, 540], centerX: 0, centerY: 0 }),
    node_empty: group(
      {
        img_add: picture('image/vamdo/common/btn38', { size: [128, 128], centerX: 0, bottom: 64 }),
        img_plate: skin('namePlate', { left: 0, right: 0, bottom: 0, height: 46 }),
        lab_hero: label('plate', 'chapter_9', { centerX: 0, bottom: 8, maxWidth: 228 }),
      },
      { width: 250, height: 192, centerX: 0, bottom: 200 },
    ),
  },
  { width: 336, height: 540 },
);

const runUp = 0.6;
const rise = 200;

/** The hero who stands before a boss. A tap on him can choose another one. */
export class Challenger extends piece(layout) {
  /** 0 for nobody: then the player is asked to choose. */
  show(heroID: number): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHeroTemplate(heroID);
    ui.img_hero.path = hero ? heroPath(hero.icon) : '';
    ui.img_halo.active = hero !== undefined;
    ui.node_empty.active = hero === undefined;
    Object.assign(ui.img_hero, { x: 0, y: 0, scale: 1, opacity: 255 });
  }

  /** Runs up to whom he attacks. */
  runTo({ x, y }: Node): Run {
    this.ui.img_halo.active = false;
    const goal = { x: (x - this.x) * 0.8, y: (y - this.y) * 0.7, scaleX: 0.8, scaleY: 0.8 };
    return run(this.scope, to(this.ui.img_hero, runUp, goal, quadIn));
  }

  /** He has struck: a light flashes up, and what it has cost the other rises from it. */
  strike(light: Node, number: TextLabel, damage: number): void {
    this.ui.img_hero.opacity = 0;
    light.active = true;
    run(light.scope, clipMotion(light, shine));
    const { x, y } = number;
    number.text = `-${damage}`;
    number.active = true;
    const land = call(() => {
      number.active = false;
      number.setPosition(x, y);
    });
    run(number.scope, moveBy(number, 1, 0, rise, quadOut), land);
  }
}
