import { Container, Sprite } from 'pixi.js';
import { pictureOf } from '../../src/art';
import { pictures } from '../../src/engine/pictures';
import { stage } from '../../src/engine/stage';
import { Animation } from '../../src/widgets/animation';
import type { CanvasScreen } from '../canvasScreen';

const count = 120;

/** The middle frame of an army that strikes, against bare sprites with the same pictures. */
export async function benchSoldiers(
  screen: CanvasScreen,
  time: (step: (round: number) => void) => number,
): Promise<number> {
  pictures.use(pictureOf);
  const paths = [0, 1, 2, 3].map((frame) => `image/vamdo/chapterani/3/attack/${frame}`);
  await pictures.loadAll(paths);
  const textures = paths.map((path) => pictures.get(path)!.texture);
  const place = (at: number, round: number) => (at * 7 + round) % 700;

  const field = new Container();
  const sprites = Array.from({ length: count }, () => {
    const soldier = field.addChild(new Container());
    return soldier.addChild(new Sprite(textures[0]!));
  });
  const best = (step: (round: number) => void) => Math.min(...Array.from({ length: 8 }, () => time(step)));
  const bare = best((round) => {
    for (const [at, sprite] of sprites.entries()) {
      sprite.texture = textures[round % 4]!;
      sprite.parent!.position.set(place(at, round), at);
    }
    screen.draw(field);
  });
  field.destroy({ children: true });

  const soldiers = Array.from({ length: count }, () =>
    stage.root.add(new Animation({ attack: { paths, speed: 60 } })),
  );
  for (const soldier of soldiers) soldier.play('attack');
  const ours = best((round) => {
    for (const [at, soldier] of soldiers.entries()) soldier.setPosition(place(at, round), at);
    stage.step(1 / 60);
  });
  stage.root.destroyChildren();
  stage.step(0);
  return ours / bare;
}
