import { both, circle, ellipse, flower, gold, gradient, line, path, rect } from '../../kit';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { guest } from '../crowd';
import { hall, lantern, terrace, tiles } from '../masonry';
import { at, dice, farPagoda, glow, mountains, plant, plum, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const smile = { mood: 'smile' } as const;
/** The round gate, and the height of its threshold. */
const gate = { x: 360, y: 640, r: 296 };
const foot = 900;

/** Snow-covered tiles along the top of a wall. */
const coping = (y: number): string =>
  wash(`M0 ${y}H${width}V${y + 40}H0Z`, '#3E5A66', '#223842') +
  line(`M12 ${y + 20}H${width}`, '#6F8F98', 30, 'stroke-dasharray="4 28" style="stroke-linecap:butt"') +
  Array.from({ length: 24 }, (_, i) => circle(14 + i * 32, y + 40, 10, '#2E4854')).join('') +
  path(
    `M0 ${y + 12}Q40 ${y + 26} 90 ${y + 10}T200 ${y + 14}T330 ${y + 8}T460 ${y + 16}T590 ${y + 8}T${width} ${y + 14}V${y - 22}Q560 ${y - 34} 380 ${y - 26}T0 ${y - 24}Z`,
    '#F7FAFF',
  );

/** `scene/feast/gate`: the way home from a feast. */
function gateway(): Picture {
  const { x, y, r } = gate;
  const roll = dice(17);
  const flakes = Array.from(
    { length: 130 },
    () => `M${Math.round(roll() * width)} ${Math.round(roll() * height)}h.1`,
  ).join('');
  const light = gradient({ color: '#FFD890', opacity: 0.8 }, { color: '#FFD890', opacity: 0 });
  const party = [
    [-196, 0.5, man(62, { ...smile, role: 'scholar', hat: 'topknot', age: 'young', cloth: robes[1]! })],
    [-128, 0.44, woman(14, { ...smile, cloth: gowns[3]! })],
    [150, 0.46, man(31, { ...smile, role: 'official', cloth: robes[2]! })],
    [222, 0.5, woman(3, { ...smile, cloth: gowns[4]! })],
  ] as const;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V420H0Z`, '#131C44', '#7A6A9C') +
      circle(606, 128, 42, '#FFF3CC', 'opacity=".18"') +
      circle(606, 128, 32, '#FFF3CC') +
      mountains(width, 300, 130, '#4A4F86', 8, 0.9) +
      farPagoda(470, 262, 1, '#34386C') +
      wash(`M0 280H${width}V${foot + 20}H0Z`, '#E9EAF2', '#A9AECB') +
      coping(262) +
      glow(x, y, r * 1.5, r * 1.45, '#FFCF7E', 0.9) +
      `<defs><clipPath id="gate"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath></defs><g clip-path="url(#gate)">` +
      wash(`M${x - r} ${y - r}h${2 * r}v${2 * r}h${-2 * r}Z`, '#E8824E', '#FFE9B0') +
      glow(x, y - 40, r, r * 0.9, '#FFF6D0', 0.95) +
      at(
        x,
        y + 108,
        0.86,
        terrace(470, 30, 120) +
          hall(
            30,
            [
              [380, 96, 7, 74],
              [220, 40, 5, 58],
            ],
            tiles.red,
          ),
      ) +
      both(plant(plum, x - 250, y + 120, 2) + lantern(x - 190, y - 108, 3, true), x) +
      line(`M${x - r} ${y - 190}Q${x} ${y - 70} ${x + r} ${y - 190}`, '#7A2A22', 4) +
      wash(`M${x - r} ${y + 100}h${2 * r}v${r}h${-2 * r}Z`, '#F3D6A4', '#C98A58') +
      party
        .map(([dx, size, person]) => at(x + dx - 100 * size, y + 196 - 250 * size, size, guest(person, size)))
        .join('') +
      rect(x - 100, y + 196, 200, 120, '#DDB37C') +
      both(
        wash(`M${x - r} ${y + 186}H${x - 96}V${y + r}H${x - r}Z`, '#C4392E', '#7A1D18') +
          rect(x - r, y + 178, r - 92, 14, '#D09058'),
        x,
      ) +
      '</g>' +
      circle(x, y, r + 12, 'none', 'stroke="#5C1915" stroke-width="34"') +
      circle(x, y, r + 12, 'none', 'stroke="#A9352C" stroke-width="26"') +
      circle(x, y, r + 3, 'none', `stroke="${gold.base}" stroke-width="4"`) +
      circle(x, y, r + 23, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      both(lantern(50, 396, 4.4, true), x) +
      wash(
        `M0 ${foot}Q180 ${foot - 22} 360 ${foot - 6}T${width} ${foot - 10}V${height}H0Z`,
        '#F4F6FF',
        '#8E9CCB',
      ) +
      light.defs +
      path(`M${x - 190} ${foot - 8}H${x + 190}L${x + 350} 1330H${x - 350}Z`, light.fill) +
      [
        [560, 950, 0.8],
        [600, 980, 0.9],
        [640, 1000, 1],
        [690, 1030, 1.1],
      ]
        .map(([px = 0, py = 0, s = 1]) => ellipse(px, py, 13 * s, 6 * s, '#7F8CBC', 'opacity=".5"'))
        .join('') +
      both(ellipse(70, foot + 6, 130, 26, '#FFFFFF'), width / 2) +
      line(flakes, '#FFFFFF', 6, 'opacity=".8"'),
  };
}

/** `scene/feast/gift`: a large chest of presents. */
const gift = (): Picture => {
  const metal = (x: number) =>
    rect(x - 13, 250, 26, 170, gold.dark) +
    rect(x - 13, 250, 18, 170, gold.base) +
    circle(x - 3, 276, 4, gold.dark) +
    circle(x - 3, 396, 4, gold.dark);
  return {
    width: 480,
    height: 440,
    svg:
      ellipse(240, 420, 226, 18, '#3A3F6A', 'opacity=".45"') +
      // Lid, leaning back
      wash('M42 236L66 110Q72 84 100 84H380Q408 84 414 110L438 236Z', '#8C2A22', '#4A1310') +
      path('M62 232L84 122Q88 106 104 106H376Q392 106 396 122L418 232Z', '#E8B45A') +
      path('M62 232L84 122Q88 106 104 106H376Q392 106 396 122L418 232Z', '#C4392E', 'opacity=".55"') +
      line('M66 110Q72 84 100 84H380Q408 84 414 110', gold.light, 6) +
      glow(240, 216, 230, 150, '#FFF3C8', 1) +
      at(70, 132, 1.15, draw('silk', tint(1))) +
      at(282, 128, 1.2, draw('gourd', tint(2))) +
      at(176, 112, 1.3, draw('ingot', tint(0))) +
      at(126, 160, 1, draw('pearl', tint(1))) +
      at(248, 158, 1.05, draw('jade', tint(2))) +
      at(324, 168, 0.9, draw('tea', tint(2))) +
      wash('M30 236H450L436 404Q434 420 418 420H62Q46 420 44 404Z', '#D0402F', '#7A1D18') +
      path('M330 236H450L436 404Q434 420 418 420H330Z', '#3A0E0C', 'opacity=".28"') +
      rect(22, 226, 436, 26, '#5F1413', 'rx="6"') +
      rect(22, 226, 436, 9, gold.base, 'rx="4"') +
      metal(96) +
      metal(390) +
      line('M52 396H430', gold.base, 5) +
      circle(240, 262, 34, gold.dark) +
      circle(240, 260, 33, gold.base) +
      circle(240, 260, 24, '#7A231D') +
      path('M232 256A8 8 0 1 1 248 256L252 276H228Z', gold.light) +
      both(flower(166, 326, 30, '#E8965A', '#F9E3A4'), 240) +
      flower(240, 350, 24, '#E8965A', '#F9E3A4'),
  };
};

export const families: Family[] = [familyOf('farewell at the gate', 'scene/feast/', { gate: gateway, gift })];
