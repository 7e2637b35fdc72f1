/*
 * Compares a steady rain of coins in `Shower` with bare sprites that move over a similar area. The
 * shower first runs until coins land as fast as new ones appear. The number in the air then sets
 * how many bare sprites are made.
 */
import { Container, Sprite } from 'pixi.js';
import { pictures } from '../../src/engine/pictures';
import { stage } from '../../src/engine/stage';
import { Shower } from '../../src/features/offices/business/Shower';
import { itemAndResourceIcon } from '../../src/game/paths';
import type { Bench } from './page';

const aFrame = 10;

/** A frame with about 330 flying coins, 10 of them new, against as many bare sprites. */
export const benchShower: Bench = async (draw, compare) => {
  const coin = itemAndResourceIcon('money');
  await pictures.loadAll([coin]);
  const air = stage.root.add(new Shower()).setPosition(360, 640);
  const pour = () => {
    for (let n = 0; n < aFrame; n++) air.pour(coin, 1, { x: 0, y: -300 }, { x: 200, y: 500 });
    stage.step(1 / 60);
  };
  // These 300 frames are 5 s of play.
  for (let frame = 0; frame < 300; frame++) pour();
  // Children at 2000 or lower down don't count as flying.
  const flying = air.view.children.filter(({ y }) => y < 2000).length;

  const bare = new Container();
  const { texture } = pictures.get(coin)!;
  const sprites = Array.from({ length: flying }, () => bare.addChild(new Sprite(texture)));
  for (const sprite of sprites) sprite.setSize(44, 44);
  return compare(pour, (round) => {
    for (const [at, sprite] of sprites.entries()) {
      // Sprite 10 in round 2 is at x 360 + 72 = 432 and y 640 - 120 = 520.
      sprite.position.set(360 + ((at * 7 + round) % 200), 640 - ((at * 11 + round * 5) % 700));
    }
    draw(bare);
  });
};
