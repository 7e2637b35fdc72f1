import { both, circle, ellipse, fade, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { cat } from '../animals';
import { floorboards } from '../masonry';
import { at, blossom, dice, glow, mist, mountains, plant, wash } from '../nature';

const width = 720;
const height = 1380;
const floor = 1110;

const vase = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    line('M0 -90Q-20 -170 -60 -210M0 -90Q10 -190 30 -250M0 -90Q30 -150 70 -180', '#5A3A30', 6) +
      [
        [-60, -214, 24],
        [-30, -176, 17],
        [30, -254, 26],
        [14, -196, 18],
        [72, -184, 24],
        [42, -150, 16],
      ]
        .map(
          ([px = 0, py = 0, r = 0]) =>
            circle(px, py, r, '#E58C80') + circle(px - r * 0.2, py - r * 0.25, r * 0.66, '#F9CFC0'),
        )
        .join('') +
      path('M-16 -100H16Q12 -82 38 -60Q54 -24 26 0H-26Q-54 -24 -38 -60Q-12 -82 -16 -100Z', '#F4EFE2') +
      path('M8 -100H16Q12 -82 38 -60Q54 -24 26 0H6Q34 -40 8 -100Z', '#B9C4C4', 'opacity=".7"') +
      line('M-38 -54Q0 -40 38 -54M-44 -26Q0 -12 44 -26', '#35587C', 5),
  );

/** The matchmaker's gallery, with a rail for the scrolls. */
function gallery(): Picture {
  const lattice = Array.from({ length: 10 }, (_, i) => `M${i * 80} 0V${floor}`).join('');
  const joints = floorboards(360, floor, height, 120, 190, 3);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#1F4A44', '#3F7F70') +
      line(lattice, '#8CC7AE', 2, 'opacity=".16"') +
      fade(0.16, [80, 240, 400, 560].map((x) => plant(blossom, x + 40, 1090, 4.4)).join('')) +
      glow(360, 620, 460, 520, '#FFE3A0', 0.45) +
      rect(0, floor - 22, width, 26, '#5A2F20') +
      line(`M0 ${floor - 22}H${width}`, gold.base, 3) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#B27A50', '#6E4430') +
      line(joints, '#4A2A1C', 3, 'opacity=".4"') +
      vase(648, floor + 36) +
      ellipse(360, floor + 146, 384, 78, '#2A0B0A', 'opacity=".3"') +
      ellipse(360, floor + 136, 384, 78, '#A92D23') +
      ellipse(360, floor + 136, 360, 68, 'none', `stroke="${gold.light}" stroke-width="4"`) +
      ellipse(360, floor + 136, 270, 48, '#C8452F') +
      line(
        `M-10 ${floor + 190}Q70 ${floor + 250} 160 ${floor + 214}T300 ${floor + 240}M380 ${floor + 236}Q460 ${floor + 190} 540 ${floor + 232}T730 ${floor + 200}`,
        '#FF6A4A',
        5,
      ) +
      at(342, floor + 252, 0.9, cat.sits) +
      circle(302, floor + 232, 20, '#FF6A4A') +
      line(`M288 ${floor + 222}q14 -8 28 4M286 ${floor + 234}q14 -6 30 4`, '#A92D23', 2.6),
  };
}

const scrollWidth = 304;
const scrollHeight = 604;
/** Lower edge of the landscape, above the text. */
const foot = 358;
const silks: Record<'girl' | 'boy', [string, string]> = {
  girl: ['#B5473C', '#7E2620'],
  boy: ['#3F6F8E', '#274A66'],
};

/** The scroll of a portrait, with a landscape above and room for text below. */
function scroll(sex: 'girl' | 'boy'): Picture {
  const [w, h] = [scrollWidth, scrollHeight];
  const silk = gradient(...silks[sex]);
  const roll = dice(sex === 'girl' ? 4 : 7);
  const specks = Array.from(
    { length: 26 },
    () => `M${24 + roll() * (w - 48)} ${60 + roll() * (h - 110)}h.1`,
  ).join('');
  const rod = (y: number) =>
    rect(2, y, w - 4, 18, '#4A1C14', 'rx="6"') +
    rect(8, y + 3, w - 16, 4, '#C98A5C', 'rx="2" opacity=".7"') +
    both(rect(0, y - 3, 16, 24, gold.base, 'rx="5"'), w / 2);
  return {
    width: w,
    height: h,
    svg:
      line(`M${w / 2} 4L70 36M${w / 2} 4L${w - 70} 36`, gold.base, 3.5) +
      circle(w / 2, 5, 5, gold.light) +
      rect(22, 50, w - 32, h - 62, '#0E2420', 'opacity=".35"') +
      silk.defs +
      rect(14, 44, w - 28, h - 62, silk.fill) +
      line(specks, gold.light, 4, 'opacity=".4"') +
      `<defs><clipPath id="view"><path d="M30 66H${w - 30}V${foot}H30Z"/></clipPath></defs><g clip-path="url(#view)">` +
      wash(`M30 66H${w - 30}V${foot}H30Z`, sex === 'girl' ? '#F8D2A8' : '#CFE3DC', '#FFF5DC') +
      glow(w / 2, 200, 170, 170, '#FFFBEA', 0.9) +
      circle(w / 2, 166, 92, '#FFF8E0') +
      mountains(w, 318, 90, sex === 'girl' ? '#B98A86' : '#7E9AA0', 5, 0.6) +
      mist(w / 2, 318, 150, 20, 0.9) +
      plant(blossom, 58, foot - 8, 1.25) +
      plant(blossom, w - 52, foot - 4, 1.05) +
      '</g>' +
      wash(`M30 ${foot}H${w - 30}V${h - 36}H30Z`, '#FFF9EA', '#F3E2BC') +
      line(`M30 ${foot}H${w - 30}`, gold.base, 3) +
      rod(34) +
      rod(h - 24),
  };
}

export const families: Family[] = [
  familyOf('portraits of the matchmaker', 'scene/', {
    match: gallery,
    'match/girl': () => scroll('girl'),
    'match/boy': () => scroll('boy'),
  }),
];
