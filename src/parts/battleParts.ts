import { bubble } from '../widgets/bubble';
import { group, label, skin } from '../widgets/build';
import { pictureButton } from '../widgets/button';
import { counter } from '../widgets/counter';
import { fillParent, type Place } from '../widgets/part';
import { use } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { Challenger } from './Challenger';

/** The header of a battle, with the enemy's name and hit points. */
export const battleHead = (health: (left: number) => string, name = '') =>
  group(
    {
      img_bar: skin('bar', fillParent),
      node_title: group(
        {
          img_plate: skin('plate', fillParent),
          lab_name: label('title', name, { centerX: 0, centerY: 0, width: 390 }),
        },
        { centerX: 0, top: 10, width: 510, height: 76 },
      ),
      progress_hp: progress({ kind: 'foe', width: 560, centerX: 0, top: 98 }),
      lab_hp: counter('overPicture', { format: health, centerX: 0, top: 98 }),
      btn_close: pictureButton('skin/close', { right: 18, top: 16 }),
    },
    { left: 0, right: 0, top: 0, height: 142 },
  );

/** Formats a share: 0.41372 as 41.37%. */
export const percent = (share: number): string => `${Math.round(share * 10_000) / 100}%`;

/** The player's side: the hero with the strength, and the drum that starts the attack. */
export const ownSide = (bottom: number, height: number) => ({
  btn_hero: use(Challenger, { centerX: -230, centerY: height }),
  node_fighting: group(
    {
      img_fighting: skin('namePlate', fillParent),
      lab_fighting: label('plate', '', { centerX: 0, centerY: 0, width: 236 }),
    },
    { left: 16, bottom, width: 268, height: 44 },
  ),
  btn_start: pictureButton('scene/raid/drum', { right: 0, bottom: bottom - 36 }),
});

/** The enemy's speech bubble. */
export const shoutBubble = (where: Place) =>
  bubble(
    { lab_shout: label('body', '', { maxWidth: 214, lines: 0 }) },
    { tail: 80, anchor: [0.5, 1], hidden: true, ...where },
  );
