import { both, circle, fade, gold, gradient, line, mirror, path, rect } from '../kit';
import { familyOf, type Picture } from '../picture';
import { boat, lampPost, skyLantern, waterLantern } from './bits';
import { hall, plaque, terrace, tiles } from './masonry';
import { moods } from './moods';
import {
  at,
  blossom,
  branch,
  cloud,
  copy,
  crane,
  define,
  dice,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  pine,
  wash,
} from './nature';
import { tall } from './outdoor';

const { width, height } = tall;
const middle = width / 2;

const palace =
  terrace(380, 40, 100) +
  hall(
    40,
    [
      [306, 66, 9, 54],
      [204, 38, 7, 44],
      [118, 30, 5, 50],
    ],
    tiles.gold,
  ) +
  plaque(-132, 46);

const wing =
  terrace(170, 12, 36) +
  hall(
    12,
    [
      [136, 44, 5, 34],
      [78, 24, 3, 36],
    ],
    tiles.jade,
  );

/** Stairs towards the viewer. */
function stairs(top: number, bottom: number, narrow: number, wide: number): string {
  const half = (y: number) => Math.round((narrow + ((wide - narrow) * (y - top)) / (bottom - top)) / 2);
  let treads = '';
  for (let y = top, step = 9; y < bottom; y += step, step *= 1.1)
    treads += `M${middle - half(y)} ${Math.round(y)}H${middle + half(y)}`;
  const a = half(top);
  const b = half(bottom);
  const marble = gradient('#F8EED6', '#D3BE92');
  return (
    marble.defs +
    path(`M${middle - a} ${top}H${middle + a}L${middle + b} ${bottom}H${middle - b}Z`, marble.fill) +
    line(treads, '#B39B6A', 2.4, 'opacity=".6"') +
    path(`M${middle - a * 0.3} ${top}h${a * 0.6}L${middle + b * 0.3} ${bottom}h${-b * 0.6}Z`, '#B5392E') +
    both(line(`M${middle - a * 0.26} ${top}L${middle - b * 0.26} ${bottom}`, gold.base, 3), middle) +
    both(
      path(`M${middle - a - 8} ${top - 8}h10L${middle - b + 14} ${bottom}h-40Z`, '#FBF4E2') +
        path(`M${middle - a - 8} ${top - 8}L${middle - b - 26} ${bottom}h-16Z`, '#BBA77A'),
      middle,
    )
  );
}

export function login(): Picture {
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V960H0Z`, '#C8604A', '#FCE4B0') +
      glow(middle, 560, 520, 480, '#FFE7AE', 0.95) +
      circle(middle, 520, 196, '#FFF1CC', 'opacity=".35"') +
      circle(middle, 520, 168, '#FFF6DF') +
      cloud(110, 330, 1.2, '#FFE9C8', 0.7) +
      mountains(width, 930, 420, '#A98C96', 14, 0.62) +
      mist(160, 760, 300, 60, 0.6, '#FFEBCB') +
      mountains(width, 960, 260, '#6F7F86', 31, 0.85) +
      farPagoda(78, 760, 1, '#5E7078') +
      farPagoda(664, 774, 0.8, '#5E7078') +
      mist(middle, 850, 420, 70, 0.8, '#FFEBCB') +
      define('crane', crane(0, 0)) +
      copy('crane', 96, 636, 1.1) +
      copy('crane', 158, 602, 0.7) +
      copy('crane', 654, 640, 0.8) +
      wash(`M0 908Q180 884 ${middle} 892T${width} 908V${height}H0Z`, '#D7C994', '#5F7A5C') +
      define('wing', wing) +
      copy('wing', 112, 930, 0.92) +
      copy('wing', 608, 930, 0.92) +
      at(middle, 940, 1.06, palace) +
      mist(60, 936, 240, 34, 0.85, '#FFF1D6') +
      mist(600, 946, 220, 34, 0.85, '#FFF1D6') +
      wash('M0 1060Q130 1030 262 1050L196 1250Q90 1230 0 1260Z', '#E9B78C', '#5E9396') +
      wash('M720 1060Q590 1030 458 1050L524 1250Q630 1230 720 1260Z', '#E9B78C', '#5E9396') +
      line(
        'M20 1100h60M110 1130h50M40 1180h70M150 1080h40M640 1100h60M560 1130h50M610 1180h70M530 1080h40',
        '#FFF1D6',
        3,
        'opacity=".7"',
      ) +
      stairs(944, height, 112, 600) +
      grove([
        [blossom, 44, 1052, 1.25],
        [blossom, 690, 1050, 1.15],
        [pine, 650, 1290, 1.9],
        [pine, 62, 1300, 2],
      ]) +
      define('lamp', lampPost) +
      both(
        copy('lamp', 246, 1060, 0.62) + copy('lamp', 206, 1180, 0.9) + copy('lamp', 146, 1360, 1.3),
        middle,
      ) +
      mist(40, 1500, 420, 90, 0.75, '#FFE9C8') +
      mist(560, 1510, 420, 90, 0.75, '#FFE9C8') +
      define('branch', branch(0, 0)) +
      copy('branch', -10, 150, 1.5) +
      mirror(copy('branch', -10, 196, 1.1), middle),
  };
}

const reeds = (x: number, y: number, lean: number) =>
  line(
    [-60, -40, -24, -6, 12, 30, 52]
      .map(
        (dx, i) =>
          `M${x + dx} ${y + 60}Q${x + dx} ${y - 80} ${x + dx + lean * (24 + i * 7)} ${y - 150 - ((i * 37) % 90)}`,
      )
      .join(''),
    '#0E182A',
    6,
  ) +
  line(
    [-40, -6, 30]
      .map((dx, i) => `M${x + dx + lean * (30 + i * 12)} ${y - 170 - i * 24}l${lean * 6} -34`)
      .join(''),
    '#5A4038',
    11,
  );

const window = (x: number, y: number) => `M${x} ${y}h5v7h-5z`;

/** Dark roofs with lit windows along the far shore. */
function shore(y: number): string {
  const roll = dice(5);
  let roofs = '';
  let lights = '';
  for (let x = -20; x < width; ) {
    const w = Math.round(50 + roll() * 60);
    const h = Math.round(26 + roll() * 44);
    roofs += `M${x} ${y}v${-h}h-10q16 -4 22 -22h${w - 24}q6 18 22 22h-10v${h}z`;
    for (let i = 0; i < w / 18 - 1; i++)
      if (roll() < 0.75) lights += window(x + 8 + i * 16, y - Math.round(h * 0.7));
    x += w + Math.round(roll() * 8) - 8;
  }
  return path(roofs, '#1C2A3E') + path(lights, '#FFC975');
}

export function loading(): Picture {
  const moon = { x: 500, y: 420 };
  const roll = dice(77);
  const lanterns = Array.from({ length: 13 }, (_, i) => {
    const size = 0.4 + ((i * 5) % 13) / 12;
    return copy('skylantern', 30 + ((i * 277) % 660), 860 - i * 46 + roll() * 20, size);
  });
  const streaks = Array.from({ length: 15 }, (_, i) => {
    const y = 1000 + i * 16 + i * i;
    const half = 70 - i * 2 + roll() * 30;
    return `M${Math.round(moon.x - half)} ${y}h${Math.round(half * 2)}`;
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V980H0Z`, '#14203A', '#8C7C92') +
      glow(middle, 980, 560, 420, '#F0A873', 0.6) +
      fade(
        0.8,
        Array.from({ length: 60 }, () =>
          circle(roll() * width, roll() * 620, 0.8 + roll() * 1.6, '#FFF4D0'),
        ).join(''),
      ) +
      glow(moon.x, moon.y, 330, 330, '#FFF0C4', 0.5) +
      circle(moon.x, moon.y, 104, '#FBF0CE') +
      fade(
        0.35,
        circle(moon.x - 34, moon.y - 20, 20, '#E3D2A4') +
          circle(moon.x + 30, moon.y + 34, 28, '#E3D2A4') +
          circle(moon.x + 22, moon.y - 48, 12, '#E3D2A4'),
      ) +
      cloud(560, 506, 1.3, '#B9B2C4', 0.5) +
      cloud(120, 330, 1, '#8E90AC', 0.45) +
      mountains(width, 990, 330, '#3E4E6C', 41, 0.85) +
      mountains(width, 1000, 200, '#263650', 17, 0.95) +
      farPagoda(176, 950, 2.6, '#1C2A3E') +
      path('M173 872h6v9h-6zM173 908h6v9h-6zM171 838h5v7h-5z', '#FFC975') +
      shore(984) +
      wash(`M0 982H${width}V${height}H0Z`, '#6D6880', '#101B30') +
      line(streaks.join(''), '#FFE9B8', 5, 'opacity=".5"') +
      define('skylantern', skyLantern) +
      lanterns.join('') +
      at(250, 1180, 1.5, boat) +
      define('waterlantern', waterLantern) +
      [
        [90, 1080, 0.6],
        [410, 1064, 0.5],
        [620, 1130, 0.8],
        [450, 1250, 1.1],
        [110, 1330, 1.3],
        [600, 1390, 1.6],
        [300, 1450, 1.7],
      ]
        .map(([x = 0, y = 0, size = 1]) => copy('waterlantern', x, y, size))
        .join('') +
      reeds(40, 1500, 1) +
      reeds(690, 1540, -1) +
      glow(middle, height, 520, 260, moods.night.sky[0], 0.8),
  };
}

/** `scene/create`: the throne room, for creating a character. */
export function create(): Picture {
  const column = (x: number, top: number, foot: number, w: number) => {
    const shaft = gradient('#C8402F', '#7C1F1B');
    const rings = [0.1, 0.13, 0.5, 0.53, 0.9, 0.93].map(
      (q) => `M${x - w / 2} ${Math.round(top + (foot - top) * q)}h${w}`,
    );
    const studs = [0.115, 0.515, 0.915].map((q) => circle(x, top + (foot - top) * q, w / 7, gold.light));
    return (
      shaft.defs +
      rect(x - w / 2, top, w, foot - top, shaft.fill) +
      line(rings.join(''), gold.base, Math.max(2, w / 16), 'style="stroke-linecap:butt"') +
      studs.join('') +
      rect(x - w * 0.36, top, w * 0.16, foot - top, '#FFC9A0', 'opacity=".3"') +
      rect(x + w * 0.2, top, w * 0.3, foot - top, '#2A0B0A', 'opacity=".3"') +
      path(`M${x - w * 0.8} ${foot + w * 0.4}h${w * 1.6}l${-w * 0.2} ${-w * 0.5}h${-w * 1.2}z`, '#D9CBA9') +
      rect(x - w * 0.7, top, w * 1.4, w * 0.4, '#2F5F54') +
      rect(x - w * 0.7, top + w * 0.4, w * 1.4, 3, gold.base)
    );
  };
  const ray = gradient({ color: '#FFE9B8', opacity: 0.26 }, { color: '#FFE9B8', opacity: 0 });
  const screen =
    rect(210, 470, 300, 420, '#8E5F1F', 'rx="8"') +
    wash('M220 480h280v400h-280z', '#F3D48A', '#C98A3A') +
    circle(360, 590, 62, '#E4573F') +
    at(220, 250, 1, mountains(280, 600, 130, '#7A3F2A', 4, 0.5)) +
    cloud(290, 640, 0.8, '#FFF3D6', 0.9) +
    cloud(440, 580, 0.6, '#FFF3D6', 0.9) +
    crane(396, 534, 1) +
    line('M313 480v400M407 480v400', '#8E5F1F', 5);
  const throne =
    path('M270 900V770Q270 736 304 740Q320 700 360 692Q400 700 416 740Q450 736 450 770V900Z', gold.dark) +
    path('M282 900V774Q284 752 310 756Q326 716 360 708Q394 716 410 756Q436 752 438 774V900Z', gold.base) +
    path('M304 890V790Q330 736 360 730Q390 736 416 790V890Z', '#A92D23') +
    circle(360, 780, 22, gold.light) +
    circle(360, 780, 13, '#3E826D') +
    rect(262, 866, 196, 44, gold.dark, 'rx="6"') +
    rect(262, 862, 196, 26, '#C8402F', 'rx="10"') +
    line('M262 840h26M432 840h26', gold.light, 12);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#4A1310', '#8C2F22') +
      wash('M120 300H600V960H120Z', '#7A231D', '#B5523A') +
      glow(middle, 660, 330, 400, '#FFC978', 0.8) +
      path('M0 0H720L600 300H120Z', '#2F5F54') +
      line(
        'M40 100H680M72 180H648M96 240H624M180 0L220 300M300 0L313 300M420 0L407 300M540 0L500 300',
        '#8E5F1F',
        6,
      ) +
      line('M120 300H600', gold.base, 6) +
      rect(120, 303, 480, 40, '#2F5F54') +
      line('M134 323H590', gold.light, 10, 'stroke-dasharray="2 26"') +
      screen +
      wash(`M120 960H600L860 ${height}H-140Z`, '#7E4A36', '#2E1512') +
      path('M170 960H550L576 1010H144Z', '#E6D7B2') +
      path('M200 912H520L550 960H170Z', '#F4EAD0') +
      line('M170 960H550M144 1010H576M184 936H536M158 984H562', '#B39B6A', 2.4) +
      throne +
      wash(`M290 912H430L470 1010L640 ${height}H80L250 1010Z`, '#D0402F', '#7A1D1A') +
      both(line(`M300 912L264 1010L112 ${height}`, gold.base, 6), middle) +
      glow(middle, 1220, 260, 100, '#FFC978', 0.55) +
      both(column(186, 300, 940, 30) + column(112, 200, 1060, 50) + column(16, 0, 1300, 92), middle) +
      both(at(232, 400, 1.9, lampion) + at(150, 330, 2.8, lampion), middle) +
      ray.defs +
      path('M90 0H230L520 1100H270ZM300 0H370L600 1000H470Z', ray.fill) +
      glow(middle, height, 560, 200, '#2A0B0A', 0.7),
  };
}

const lampion =
  glow(0, 0, 34, 34, '#FFC566', 0.7) +
  line('M0 -40V-10M0 10V22', gold.base, 1.6) +
  path('M-11 -9H11L14 0L11 10H-11L-14 0Z', '#E0503A') +
  path('M-5 -9H5V10H-5Z', '#FFC07A') +
  line('M-11 -9H11M-11 10H11', gold.light, 2.4) +
  line('M-9 12v8M9 12v8', '#C4392E', 1.6);

/** The board for the game's name. */
function nameBoard(): Picture {
  const [width, height] = [620, 236];
  const center = width / 2;
  const shape = (inset: number, corner: number) => {
    const [x, y, right, bottom] = [40 + inset, 44 + inset, width - 40 - inset, 194 - inset];
    const turn = `${corner} ${corner} 0 0 0`;
    return (
      `M${x + corner} ${y}H${right - corner}A${turn} ${right} ${y + corner}V${bottom - corner}` +
      `A${turn} ${right - corner} ${bottom}H${x + corner}A${turn} ${x} ${bottom - corner}V${y + corner}` +
      `A${turn} ${x + corner} ${y}Z`
    );
  };
  const lacquer = gradient('#8A2A22', '#3F0F0E');
  const jade = gradient('#4F9A82', '#1F5346');
  const sun = gradient('#F07A55', '#B8301F');
  const scroll = (x: number, y: number, turned: number) =>
    `<g transform="translate(${x} ${y}) rotate(${turned})">${
      path('M0 -30Q20 -32 22 -14Q40 -10 34 6Q26 20 8 14Q10 26 0 30Q-10 26 -8 14Z', gold.base) +
      line('M2 -18Q12 -18 11 -8Q22 -6 19 3Q14 10 5 5', gold.dark, 3)
    }</g>`;
  const tassel =
    line('M84 190V206', gold.base, 3) +
    circle(84, 208, 5, gold.light) +
    path('M78 212H90L93 234H75Z', '#C4392E') +
    line('M80 216L78 232M84 216V233M88 216L90 232', '#8C1F1A', 1.6);
  return {
    width,
    height,
    svg:
      lacquer.defs +
      jade.defs +
      sun.defs +
      both(tassel + scroll(46, 119, 180), center) +
      path(shape(0, 20), lacquer.fill, `stroke="#2A0B0A" stroke-width="4"`) +
      line(shape(4, 20), gold.base, 3.5) +
      path(shape(17, 18), jade.fill, `stroke="${gold.base}" stroke-width="3"`) +
      line(shape(24, 17), gold.light, 1.3, 'opacity=".55"') +
      fade(0.13, cloud(150, 176, 1.2, gold.light, 1) + cloud(430, 110, 1, gold.light, 1)) +
      both(
        path(
          `M${center} 60H${center - 96}Q${center - 118} 58 ${center - 112} 44Q${center - 104} 32 ${center - 88} 38` +
            `Q${center - 84} 16 ${center - 60} 22Q${center - 44} 4 ${center} 10Z`,
          gold.base,
        ) +
          line(
            `M${center - 100} 50Q${center - 90} 42 ${center - 84} 50M${center - 74} 48Q${center - 72} 30 ${center - 54} 34` +
              `Q${center - 44} 40 ${center - 52} 48`,
            gold.dark,
            3,
          ),
        center,
      ) +
      circle(center, 36, 27, gold.light) +
      circle(center, 36, 23, sun.fill) +
      path(
        `M${center - 14} 30Q${center - 6} 18 ${center + 8} 20Q${center - 4} 24 ${center - 10} 33Z`,
        '#FFD9B8',
        'opacity=".6"',
      ),
  };
}

export const welcome = familyOf('login and loading', 'scene/', { login, create, loading, name: nameBoard });
