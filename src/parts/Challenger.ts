/*
 * Shows the chosen hero in front of a boss and plays the moves of a fight. show sets the hero and
 * a resting pose; runTo, duel and strike then animate the hero, the enemy and nodes that the
 * caller passes in. runTo and duel return the handle of their motion, so a caller can follow its
 * course.
 */
import { GameData } from '../core/services';
import { clipMotion } from '../engine/clips';
import { call, type MotionHandle, moveBy, parallel, quadIn, quadOut, run, to, wait } from '../engine/motion';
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
    img_change: skin('menuDiscTurn', { size: [72, 72], left: 54, centerY: 40 }),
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

const runDuration = 0.6;
const rise = 200;

/** The hero who faces a boss. A tap can choose another one. */
export class Challenger extends piece(layout) {
  /** 0 shows a prompt to choose a hero. */
  show(heroID: number): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHeroTemplate(heroID);
    // Without a hero the picture is cleared and the prompt takes the place of halo and change
    // button.
    ui.img_hero.path = hero ? heroPath(hero.icon) : '';
    ui.img_halo.active = hero !== undefined;
    ui.img_change.active = hero !== undefined;
    ui.node_empty.active = hero === undefined;
    // runTo and duel leave the picture moved, and runTo also shrinks it, so each show starts again
    // from the resting pose.
    Object.assign(ui.img_hero, { x: 0, y: 0, scale: 1, angle: 0 });
  }

  /** Runs up to the enemy. */
  runTo({ x, y }: Node): MotionHandle {
    this.ui.img_halo.active = false;
    this.ui.img_change.active = false;
    // The picture moves inside this node, so the goal is the distance to the enemy, shortened to
    // stop before it: 200 across and 400 up become 160 and 280. Both nodes need the same parent
    // for the subtraction to hold.
    const goal = { x: (x - this.x) * 0.8, y: (y - this.y) * 0.7, scaleX: 0.8, scaleY: 0.8 };
    return run(this.scope, to(this.ui.img_hero, runDuration, goal, quadIn));
  }

  /** An exchange of hits: the hero hits first, is thrown back, and returns with a leap. */
  duel(foe: Node, light: Node): MotionHandle {
    const { img_hero } = this.ui;
    // The poses are read before anything moves, and all goals derive from them. This lets the
    // enemy return exactly to its place, while the hero ends 40 to the left of where the exchange
    // began.
    const { x, angle } = foe;
    const { x: near, y: ground } = img_hero;
    const flash = call(() => this.flash(light));
    const reel = to(foe, 0.16, { x: x + 36, angle: -5 }, quadOut);
    const answer = to(foe, 0.16, { x: x - 40, angle: 7 }, quadIn);
    const thrown = to(img_hero, 0.24, { x: near - 170, angle: 10 }, quadOut);
    const straight = to(foe, 0.24, { x, angle }, quadOut);
    const leap = to(img_hero, 0.24, { x: near - 70, y: ground + 150, angle: -12 }, quadOut);
    const land = to(img_hero, 0.14, { x: near - 40, y: ground, angle: 0 }, quadIn);
    // The steps run in sequence, apart from the hero's fall and the enemy's recovery, which share
    // 0.24. The whole exchange takes 1.29.
    return run(
      this.scope,
      flash,
      reel,
      wait(0.1),
      answer,
      flash,
      parallel(thrown, straight),
      wait(0.25),
      leap,
      land,
    );
  }

  /** Shows a hit: a flash, and the damage that rises from the enemy. */
  strike(light: Node, number: TextLabel, damage: number): void {
    this.flash(light);
    // Remembers the resting place, to which the number returns once it has risen and is hidden.
    // The number must therefore be at rest when a strike begins.
    const { x, y } = number;
    number.text = `-${damage}`;
    number.active = true;
    const land = call(() => {
      number.active = false;
      number.setPosition(x, y);
    });
    run(number.scope, moveBy(number, 1, 0, rise, quadOut), land);
  }

  private flash(light: Node): void {
    light.active = true;
    run(light.scope, clipMotion(light, shine));
  }
}
