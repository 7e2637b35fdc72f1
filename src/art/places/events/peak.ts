import { both, circle, ellipse, fade, gold, line, path, rect, round } from '../../kit';
import { fullLength } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { at, cloud, crane, dice, glow, mist, mountains, pine, plant, wash } from '../nature';
import { hole, pit, rim, site } from './holes';

const { width } = site;
const middle = width / 2;

/** A mountain with a face. The face is at 0,0 and the base at y 330. */
const sulker =
  wash(
    'M-380 340Q-330 120 -250 40Q-236 -70 -168 -150Q-130 -260 -64 -300Q-20 -346 26 -310Q96 -290 126 -190Q196 -120 214 -20Q300 60 390 340Z',
    '#A9B4BE',
    '#5E7280',
  ) +
  path(
    'M26 -310Q96 -290 126 -190Q196 -120 214 -20Q300 60 390 340H190Q230 120 140 -20Q120 -180 26 -310Z',
    '#3E5464',
    'opacity=".3"',
  ) +
  path(
    'M-136 -206Q-110 -280 -64 -300Q-20 -346 26 -310Q84 -294 112 -222Q92 -196 74 -226Q54 -180 30 -216Q8 -170 -18 -220Q-44 -176 -66 -218Q-96 -176 -136 -206Z',
    '#FDFBF4',
  ) +
  line(
    'M-214 60Q-224 130 -270 200M-150 130Q-150 200 -190 270M250 110Q270 190 300 240',
    '#4A606E',
    6,
    'opacity=".5"',
  ) +
  both(
    ellipse(104, 36, 40, 26, '#E59A86', 'opacity=".55"') +
      ellipse(62, -34, 32, 28, '#FDFBF4', 'stroke="#33454F" stroke-width="5"') +
      line('M24 -62L104 -88', '#33454F', 19),
    0,
  ) +
  circle(-78, -28, 14, '#2A2024') +
  circle(46, -28, 14, '#2A2024') +
  circle(-82, -34, 5, '#FFFFFF') +
  circle(42, -34, 5, '#FFFFFF') +
  path('M-14 -16Q-34 34 -18 44Q0 54 18 44Q34 34 14 -16Z', '#8B9AA6') +
  line('M-16 42Q0 54 16 42', '#4A606E', 5) +
  line('M-46 104Q0 66 46 104', '#33454F', 9) +
  line('M-16 120Q0 112 16 120', '#4A606E', 5) +
  plant(pine, -286, 128, 1.1) +
  plant(pine, -226, 20, 0.8) +
  plant(pine, 262, 92, 1.2) +
  plant(pine, 216, 0, 0.7);

/** A bank of clouds that covers everything below it. */
const bank = (y: number, seed: number, size: number, color = '#FFFDF6', opacity = 1): string => {
  const roll = dice(seed);
  const puffs = Array.from({ length: 12 }, (_, i) => {
    const r = size * (0.7 + roll() * 0.6);
    return circle(round(i * 66 - 6), round(y + roll() * size * 0.4), round(r), color);
  });
  return fade(opacity, puffs.join('') + rect(0, y + size * 0.3, width, 1600, color));
};

const sky = (height: number): string =>
  wash(`M0 0H${width}V${height}H0Z`, '#8FB4CE', '#F6E7C8') +
  mountains(width, 520, 230, '#7F9BB2', 31, 0.6) +
  cloud(110, 110, 1, '#FFFDF6', 0.9) +
  crane(600, 130, 1.1) +
  crane(548, 166, 0.8);

const hidden = (x: number, y: number, size: number, thing: string) =>
  at(x - 50 * size, y - 70 * size, size, thing);

/** The dig site above the clouds. */
function summit(): Picture {
  const { height } = site;
  return {
    width,
    height,
    svg:
      sky(height) +
      at(pit.x, 478, 0.92, sulker) +
      bank(730, 3, 58, '#E6EDF0') +
      hidden(96, 756, 0.9, draw('silk', tint(0))) +
      hidden(650, 742, 0.9, draw('chest', tint(2))) +
      bank(790, 8, 60, '#F3F4F0') +
      glow(pit.x, pit.y - 130, 300, 210, '#FFF1B8', 0.7) +
      hole('#FFFFFF', '#C9D8E0', '#6E8CA2', '#FFF6D0') +
      Array.from({ length: 13 }, (_, i) => {
        const turn = Math.PI * (1 + i / 12);
        return circle(
          pit.x + Math.cos(turn) * 240,
          pit.y - 4 + Math.sin(turn) * 58,
          34 + (i % 3) * 6,
          '#FFFFFF',
        );
      }).join('') +
      ellipse(pit.x, pit.y + 2, 204, 44, '#6E8CA2') +
      glow(pit.x, pit.y, 200, 50, '#FFF6D0', 0.8) +
      bank(1020, 5, 40, '#FFFDF6', 0.9),
  };
}

/** The sulking mountain, with lost goods in the clouds. */
function grudge(): Picture {
  const height = 1176;
  return {
    width,
    height,
    svg:
      sky(height) +
      at(middle, 258, 0.8, sulker) +
      bank(440, 3, 50, '#DDE7EC') +
      hidden(70, 430, 0.8, draw('silk', tint(0))) +
      hidden(650, 424, 0.8, draw('openChest', tint(0))) +
      bank(490, 6, 54, '#EDF1EF') +
      bank(860, 9, 60, '#D3E0E6') +
      hidden(96, 1060, 1, draw('tea', tint(1))) +
      hidden(636, 1050, 1, draw('chest', tint(1))) +
      bank(1080, 12, 46, '#F3F4F0') +
      mist(middle, 850, 420, 40, 0.6),
  };
}

const pot =
  line('M62 -6Q112 -14 120 -56', '#2F7A64', 17) +
  line('M-58 -34Q-112 -40 -104 6Q-96 36 -52 26', '#2F7A64', 12) +
  wash('M-64 -30Q-60 -66 0 -66Q60 -66 64 -30Q72 50 0 54Q-72 50 -64 -30Z', '#6FB79C', '#2C6450') +
  path('M-34 -62Q0 -86 34 -62Z', '#8CCBB2') +
  circle(0, -82, 9, gold.base) +
  line('M-44 -28Q-48 4 -34 24', '#CDEBDD', 7, 'opacity=".7"') +
  line('M124 -74q-12 -16 0 -30t0 -30', '#FFFFFF', 5, 'opacity=".8"');

/** The camel driver. */
function driver(): Picture {
  const figure = fullLength(
    man(23, {
      role: 'scholar',
      hat: 'scarf',
      age: 'young',
      beard: 'none',
      mood: 'smile',
      turn: 1,
      hands: 'joined',
      cloth: robes[5]!,
    }),
  );
  const hand = (x: number) =>
    ellipse(x, 470, 20, 26, '#E3B48C') +
    line(`M${x - 6} 456h12M${x - 7} 470h14M${x - 6} 484h12`, '#BC875F', 3);
  return { ...figure, svg: figure.svg + at(284, 450, 1.1, pot) + both(hand(212), 280) };
}

const bale = (top: string, bottom: string): string =>
  wash('M-70 -84Q0 -100 70 -84Q84 -44 74 0H-74Q-84 -44 -70 -84Z', top, bottom) +
  line('M-34 -92V0M34 -92V0M-78 -44Q0 -54 78 -44', '#F0D8A0', 6) +
  line('M-54 -74Q-58 -50 -54 -24', '#FFF3D6', 5, 'opacity=".5"');

/** The find: the goods of a caravan. */
const goods = (): Picture => ({
  width: 300,
  height: 250,
  svg:
    glow(150, 90, 150, 100, '#FFF1B8', 0.9) +
    at(98, 0, 1, draw('silk', tint(1))) +
    at(24, 34, 0.9, draw('tea', tint(2))) +
    at(186, 30, 0.9, draw('jade', tint(2))) +
    at(78, 166, 0.92, bale('#D0803E', '#8A4522')) +
    at(222, 166, 0.92, bale('#4F86A8', '#274F70')) +
    at(150, 250, 1.16, bale('#C4473A', '#7A211D')) +
    at(50, 250, 0.74, bale('#D9B45C', '#94692A')) +
    at(252, 250, 0.74, bale('#6FA27C', '#35624A')),
});

export const families: Family[] = [
  familyOf('sulky mountain', 'image/vamdo/activity/map_bg/', { gdcq_bj: summit, gdcq_jrhd: grudge }),
  familyOf('mountain dig', 'scene/dig/mountain/', {
    keeper: driver,
    find: goods,
    rim: () => {
      const puffs = [20, 76, 140, 206, 270, 334, 398, 458, 508].map((x, i) =>
        circle(x, 34 + Math.sin((x / 530) * Math.PI) * 22, 27 + (i % 3) * 5, i % 2 ? '#FFFFFF' : '#F4F7F7'),
      );
      return rim('#FFFFFF', '#C9D8E0', puffs.join(''));
    },
  }),
];
