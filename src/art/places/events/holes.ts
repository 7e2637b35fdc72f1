import { ellipse } from '../../kit';
import type { Picture } from '../../picture';
import { glow, wash } from '../nature';

/** Size of a dig site, and the center of its hole. */
export const site = { width: 720, height: 1060 };
export const pit = { x: 408, y: 908 };

/** The hole and the earth around it. */
export const hole = (top: string, bottom: string, inside = '#3A2014', light = '#FFC55A'): string =>
  wash(
    `M${pit.x - 262} ${pit.y + 4}Q${pit.x - 230} ${pit.y - 76} ${pit.x} ${pit.y - 78}Q${pit.x + 230} ${pit.y - 76} ${pit.x + 262} ${pit.y + 4}Q${pit.x + 180} ${pit.y + 74} ${pit.x} ${pit.y + 76}Q${pit.x - 180} ${pit.y + 74} ${pit.x - 262} ${pit.y + 4}Z`,
    top,
    bottom,
  ) +
  ellipse(pit.x, pit.y - 8, 208, 52, inside) +
  glow(pit.x, pit.y - 14, 200, 60, light, 0.8);

/** The front edge of the hole, which covers the lower end of the find. */
export const rim = (top: string, bottom: string, marks: string): Picture => ({
  width: 530,
  height: 96,
  svg:
    wash('M43 0Q115 52 265 32Q415 52 487 0Q527 10 527 18Q455 92 265 92Q75 92 3 18Q3 10 43 0Z', top, bottom) +
    marks,
});
