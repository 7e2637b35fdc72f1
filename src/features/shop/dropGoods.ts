/*
 * Shows a purchase as a row of item boxes that hop up from the card, pause and then fall, each
 * removing itself at the end.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { centerOf } from '../../engine/geometry';
import { call, moveBy, quadIn, run, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import type { ItemInfo } from '../../game/items';
import { ItemBox } from '../../parts/itemBox';

const size = 90;
const gap = 12;
const fallDistance = 1100;
const speed = 3000;
const spread = 20;

/** Lets purchased items drop from their card into the bag below the screen. */
export function dropGoods(room: Node, items: readonly ItemInfo[], from: Node): void {
  GameData.SoundProxy.playSound(audioID.get1, room.scope);
  const start = room.fromWorld(centerOf(from.worldBox));
  for (const [at, item] of items.entries()) {
    const box = room.add(new ItemBox(size));
    box.setItem(item);
    // Centres the row on the card: three items sit at -102, 0 and 102 from `start.x`.
    box.setPosition(start.x + (at - (items.length - 1) / 2) * (size + gap), start.y);
    // The first box moves at once; the others wait up to 0.2 s, so the row breaks up.
    run(
      box.scope,
      wait(at === 0 ? 0 : Math.random() * 0.2),
      moveBy(box, 0.3, 6, 50),
      wait(0.1),
      moveBy(box, fallDistance / speed, (Math.random() * 2 - 1) * spread, -fallDistance, quadIn),
      call(() => box.destroy()),
    );
  }
}
