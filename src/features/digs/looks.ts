import { backOut, type Ease, quadOut, smooth } from '../../engine/motion';
import { imgFilePath } from '../../game/paths';
import { digs } from './tables';

/** The table has no icon for the sea. */
export const iconOf = (digId: number): string => {
  const { enter_icon = '0' } = digs.get(digId) ?? {};
  return imgFilePath(`vamdo/activity/activity.plist/${enter_icon === '0' ? 'hdsw_hdrk' : enter_icon}`);
};

interface Look {
  place: string;
  /** Shows its own hole, since the one in the background doesn't fit. */
  hasHole?: boolean;
  /** The node that shakes before the find appears, and how far. */
  shaken: 'img_rim' | 'img_role';
  shake: number;
  /** Angle at which the find appears, and the easing of its rise. */
  turn: number;
  rest: Ease;
}

const garden: Look = { place: 'garden', shaken: 'img_rim', shake: 10, turn: 0, rest: quadOut };
const looks = new Map<number, Look>([
  [62_002, { place: 'dragon', shaken: 'img_role', shake: 14, turn: 40, rest: quadOut }],
  [62_003, { place: 'mountain', shaken: 'img_rim', shake: 5, turn: 0, rest: smooth }],
  [62_004, { place: 'sea', hasHole: true, shaken: 'img_rim', shake: 7, turn: -16, rest: backOut }],
]);

export const lookOf = (digId: number): Look => looks.get(digId) ?? garden;
