import { Container, Sprite } from 'pixi.js';
import { itemAndResourceIcon } from '../../src/core/paths';
import { pictures } from '../../src/engine/pictures';
import { stage } from '../../src/engine/stage';
import { Shower } from '../../src/features/offices/business/Shower';
import type { CanvasScreen } from '../canvasScreen';

const frame = 1 / 60;
const aFrame = 10;

/** A frame in which some 330 coins fly, new ones all the while, against as many bare sprites. */
export async function benchShower(
  screen: CanvasScreen,
  time: (step: (round: number) => void) => number,
): Promise<number> {
  const coin = itemAndResourceIcon('money');
  await pictures.loadAll([coin]);
  const best = (step: (round: number) => void) => Math.min(...Array.from({ length: 20 }, () => time(step)));

  const air = stage.root.add(new Shower()).setPosition(360, 640);
  const ours = best(() => {
    for (let n = 0; n < aFrame; n++) air.pour(coin, 1, { x: 0, y: -300 }, { x: 200, y: 500 });
    stage.step(frame);
  });
  const flying = air.children.filter(({ y }) => y > -2000).length;
  stage.root.destroyChildren();
  stage.step(0);

  const bare = new Container();
  const { texture } = pictures.get(coin)!;
  const sprites = Array.from({ length: flying }, () => {
    const sprite = bare.addChild(new Container()).addChild(new Sprite(texture));
    sprite.setSize(44, 44);
    return sprite.parent!;
  });
  const alone = best((round) => {
    for (const [at, sprite] of sprites.entries()) {
      sprite.position.set(360 + ((at * 7 + round) % 200), 640 - ((at * 11 + round * 5) % 700));
    }
    screen.draw(bare);
  });
  bare.destroy({ children: true });
  return ours / alone;
}
