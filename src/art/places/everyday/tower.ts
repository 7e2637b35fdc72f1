import { both, circle, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { skin } from '../../things/skins/shapes';
import { onlooker } from '../crowd';
import { lantern, lacquer as red, roof, terrace, tiles, wall } from '../masonry';
import { at, bamboo, blossom, grove, pine, rock, wash } from '../nature';

const width = 720;
const middle = width / 2;
const storey = 640;

/** The eaves between two floors, with a strip of wall below. */
const eaves = (): Picture => ({
  width,
  height: 92,
  svg: at(middle, 0, 1, wall(92, storey, 40, 8, red) + roof(8, 268, 336, 58, tiles.jade)),
});

/** The top roof. */
const top = (): Picture => ({
  width,
  height: 170,
  svg: at(
    middle,
    0,
    1,
    wall(170, 470, 50, 6, red) +
      roof(56, 74, 292, 78, tiles.jade) +
      line('M0 56V8', gold.dark, 7) +
      circle(0, 40, 16, gold.base) +
      circle(0, 20, 11, gold.base) +
      circle(0, 5, 5, gold.light) +
      line('M-8 34Q-4 28 2 28M-5 17Q-2 13 2 13', gold.light, 3) +
      both(at(262, 140, 1, lantern(0, 0, 2, true)), 0),
  ),
});

/** A floor with open doors and a railing. */
function floor(): Picture {
  const [w, h] = [120, 140];
  const column = gradient('#C9402F', '#7A211D', 'across');
  const paper = gradient('#FBF3E0', '#EFDFBD');
  return skin({
    size: [w, h],
    slice: [34, 20, 34, 34],
    svg:
      paper.defs +
      column.defs +
      rect(0, 0, w, h, paper.fill) +
      both(
        rect(0, 0, 24, h, column.fill) +
          rect(4, 0, 5, h, '#FFC9A0', 'opacity=".35"') +
          rect(24, 0, 3, h, gold.base),
        w / 2,
      ) +
      rect(0, 0, w, 12, '#2F5F54') +
      rect(0, 12, w, 3, gold.base) +
      rect(0, h - 16, w, 16, '#4A1310') +
      rect(0, h - 18, w, 3, gold.base),
  });
}

/** The ground around the tower. */
const base = (): Picture => ({
  width,
  height: 190,
  svg:
    wash('M0 60Q180 30 360 44T720 60V190H0Z', '#C9CE98', '#7F9A60') +
    at(middle, 92, 1, terrace(680, 92, 190)) +
    grove([
      [bamboo, 34, 124, 1.1],
      [pine, 690, 130, 1.2],
      [blossom, 96, 160, 1.2],
      [rock, 610, 168, 0.9],
      [blossom, 650, 176, 1],
    ]) +
    wash('M266 96H454L520 190H200Z', '#F4EBD5', '#D9CBA0') +
    onlooker(214, 108, 0.2, '#74476F', 'comb') +
    onlooker(300, 116, 0.2, '#35587C', 'wings') +
    onlooker(508, 106, 0.2, '#A9762C', 'straw', 'wave'),
});

const sign = (fill: string, edge: string) => (): Picture =>
  skin({
    size: [80, 60],
    slice: [24, 20, 24, 20],
    bleed: 4,
    svg:
      rect(0, 4, 80, 60, '#10231E', 'rx="8" opacity=".45"') +
      rect(0, 0, 80, 60, '#5C1915', 'rx="8"') +
      rect(3, 3, 74, 54, edge, 'rx="6"') +
      rect(6, 6, 68, 48, fill, 'rx="4"'),
  });

/** The jade flag of an unlocked floor. */
const open = (): Picture =>
  skin({
    size: [60, 40],
    slice: [22, 18, 6, 18],
    bleed: 3,
    svg:
      path('M0 3H63V43H0L12 23Z', '#10291F', 'opacity=".35"') +
      path('M0 0H63V40H0L12 20Z', '#FFF3D6') +
      path('M5 2.5H63V37.5H5L15 20Z', '#2F7A60'),
  });

/** Paper that fades out towards a picture. */
const veil = (): Picture => {
  const fall = gradient({ color: '#FFF8E6', opacity: 0.94 }, { color: '#FFF8E6', opacity: 0 }, 'across');
  return {
    width: 400,
    height: 60,
    slice: [2, 2, 2, 2],
    svg: `${fall.defs + path('M0 0H160V60H0Z', '#FFF8E6', 'opacity=".94"')}<g transform="translate(160 0) scale(.6 1)">${rect(0, 0, 400, 60, fall.fill)}</g>`,
  };
};

export const families: Family[] = [
  familyOf('tower', 'tower/', {
    eaves,
    top,
    floor,
    base,
    veil,
    open,
    sign: sign('#E9D9AE', '#B99A62'),
    signLit: sign('#FFF3CF', '#E3B65A'),
  }),
];
