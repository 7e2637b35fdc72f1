/*
 * Compares a frame of `BattleField` with bare sprites that follow the same kind of battle. Both
 * sides start from their own battle, mustered and advanced alike. Ours advances through the stage,
 * while the bare side steps its battle by hand and copies the positions to sprites.
 */
import { Container, Sprite } from 'pixi.js';
import { pictures } from '../../src/engine/pictures';
import { stage } from '../../src/engine/stage';
import { BattleField } from '../../src/features/campaign/BattleField';
import { Battle } from '../../src/features/campaign/field/battle';
import { musterFoes, musterOurs } from '../../src/features/campaign/field/formation';
import { looksOf, onScreen } from '../../src/features/campaign/Soldier';
import type { Bench } from './page';

const frame = 1 / 60;
const army = 5_950_000;
const skin = 3;

/** A battle with few losses, at the moment of the clash. */
function clash(): Battle {
  const battle = new Battle(musterOurs(army), musterFoes(army, skin));
  battle.begin({ ourLoss: army / 100, foeLoss: army / 100 });
  // Runs about 360 steps of 1/60 s, so that the armies have met before the timing starts.
  for (let passed = 0; passed < 6; passed += frame) battle.step(frame);
  return battle;
}

/** A frame of the largest battle, against the same battle with bare sprites. */
export const benchSoldiers: Bench = async (draw, compare) => {
  const paths = [skin, 10].flatMap((each) => Object.values(looksOf(each)).flatMap((look) => look.paths));
  await pictures.loadAll(paths);
  const bare = new Container();
  const battle = clash();
  const textures = paths.slice(0, 4).map((path) => pictures.get(path)!.texture);
  const sprites = battle.fighters.map(() => bare.addChild(new Sprite(textures[0]!)));
  const field = stage.root.add(new BattleField()).setPosition(360, 640);
  // Needs a battle of its own. With a shared one, each side would also advance the fighters of the
  // other.
  field.show(clash());
  return compare(
    () => stage.step(frame),
    (round) => {
      // The simulation is part of the bare side's time as well, so the ratio mostly tells the cost
      // of showing it.
      battle.step(frame);
      for (const [at, sprite] of sprites.entries()) {
        const { x, y } = onScreen(battle.fighters[at]!);
        sprite.texture = textures[Math.floor(round / 15) % 4]!;
        sprite.position.set(360 + x, 640 - y);
      }
      draw(bare);
    },
  );
};
