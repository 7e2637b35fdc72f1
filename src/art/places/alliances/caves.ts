import { both, circle, ellipse, gold, gradient, group, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, type Person, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw } from '../../things/objects';
import { guest } from '../crowd';
import { at, cloud, dice, farPagoda, glow, mist, mountains, pine, plant, sun, wash } from '../nature';
import { banner } from './hall';

const width = 704;
const height = 1180;

const smile = { mood: 'smile' } as const;
const neighbours = [
  childBust(3, 'boy').svg,
  guest(woman(14, { ...smile, cloth: gowns[3]! }), 0.46),
  guest(man(31, { ...smile, role: 'official', cloth: robes[1]! }), 0.46),
  guest(man(24, { role: 'general', hat: 'band', beard: 'full', age: 'mature' }), 0.46),
  guest(woman(3, { ...smile, cloth: gowns[0]! }), 0.46),
  guest(man(13, { ...smile, role: 'scholar', age: 'old', beard: 'long', cloth: robes[4]! }), 0.46),
];

/** `scene/clan/cliff`: the mountain with the caves. */
function cliff(): Picture {
  const roll = dice(31);
  const cracks = Array.from({ length: 34 }, () => {
    const [x, y] = [roll() * width, 190 + roll() * 960];
    return `M${Math.round(x)} ${Math.round(y)}l${Math.round(roll() * 30)} ${Math.round(20 + roll() * 30)}l${Math.round(-roll() * 20)} 26`;
  }).join('');
  const edge = `M0 ${height - 22}V206Q40 176 92 188Q150 160 216 176Q300 150 380 172Q470 146 540 174Q620 158 704 200V${height - 22}Q704 ${height} 682 ${height}H22Q0 ${height} 0 ${height - 22}Z`;
  return {
    width,
    height,
    svg:
      '<defs><clipPath id="sky"><path d="M14 34Q14 10 38 10H666Q690 10 690 34V240H14Z"/></clipPath></defs><g clip-path="url(#sky)">' +
      wash(`M0 0H${width}V240H0Z`, '#E2603F', '#FFE0A0') +
      sun(520, 104, 46, '#FFF6DC') +
      mountains(width, 210, 110, '#A8584E', 5, 0.85) +
      farPagoda(610, 168, 0.9, '#7A3A48') +
      cloud(90, 96, 0.9, '#FFE9C8', 0.9) +
      cloud(640, 80, 0.7, '#FFE9C8', 0.9) +
      mist(200, 180, 300, 24, 0.7, '#FFE3B8') +
      at(82, 58, 0.6, line('M0 -6V260', '#4A2416', 10) + banner(0, 0, 0.9)) +
      neighbours.map((svg, i) => at(142 + i * 60, 84 + (i % 2) * 8, 0.46, svg)).join('') +
      plant(pine, 662, 190, 1.1) +
      plant(pine, 26, 200, 1) +
      '</g>' +
      path('M14 240V34Q14 10 38 10H666Q690 10 690 34V240', 'none', 'stroke="#4E1513" stroke-width="7"') +
      path(
        'M17 240V36Q17 13 40 13H664Q687 13 687 36V240',
        'none',
        `stroke="${gold.base}" stroke-width="2.6"`,
      ) +
      wash(edge, '#41707A', '#16303C') +
      line(
        'M4 208Q40 180 92 191Q150 163 216 179Q300 153 380 175Q470 149 540 177Q620 161 700 202',
        '#9FC4BE',
        5,
        'opacity=".8"',
      ) +
      line(cracks, '#10252F', 4, 'opacity=".4"') +
      both(glow(20, 700, 70, 420, '#0C1C24', 0.6), width / 2),
  };
}

const w = 256;
const h = 214;
const arch = 'M28 214V116Q28 22 128 18Q228 22 228 116V214Z';

/** The back of a cave, with or without firelight. */
const inside = (isLit: boolean): Picture => {
  const back = isLit ? gradient('#F7B45C', '#C4392E') : gradient('#5B7480', '#25343E');
  return {
    width: w,
    height: h,
    svg:
      back.defs +
      rect(0, 0, w, h, back.fill) +
      (isLit ? glow(128, 96, 130, 120, '#FFF0B8', 0.95) : glow(128, 80, 110, 90, '#A8C0C4', 0.45)),
  };
};

const fire =
  path('M-24 0Q-36 -40 -8 -72Q-8 -50 4 -54Q10 -76 2 -92Q40 -54 24 0Z', '#F07A3A') +
  path('M-12 0Q-16 -26 0 -44Q18 -22 12 0Z', '#FFE08A');

const flame = (x: number, scale: number): string =>
  at(x, h + 4, scale, glow(0, -34, 56, 60, '#FFB45E', 0.8) + fire);

/** The foreground by state of the cave: fires, a gate, a white flag, or a trail. */
const fronts: Record<string, string> = {
  Alive: flame(40, 0.9) + flame(216, 0.8),
  NotOpened:
    line([58, 92, 128, 164, 198].map((x) => `M${x} 10V214`).join(''), '#2A1410', 18) +
    line([58, 92, 128, 164, 198].map((x) => `M${x} 10V214`).join(''), '#8A5030', 13) +
    line([55, 89, 125, 161, 195].map((x) => `M${x} 10V214`).join(''), '#C98A58', 3) +
    line('M26 92H230M26 186H230', '#2A1410', 20) +
    line('M26 92H230M26 186H230', '#74432A', 14) +
    line('M70 100Q128 168 186 100', '#2A1D18', 12, 'stroke-dasharray="9 9"') +
    line('M70 98Q128 166 186 98', '#C9D2D2', 7, 'stroke-dasharray="10 8"') +
    at(
      128,
      148,
      1,
      line('M-13 -14V-26Q-13 -40 0 -40Q13 -40 13 -26V-14', '#8E989A', 8) +
        wash('M-25 -16H25V24Q25 30 19 30H-19Q-25 30 -25 24Z', '#F3CB6C', '#A8702A') +
        circle(0, 2, 6, '#4A2416') +
        line('M0 4V14', '#4A2416', 5),
    ),
  Killed:
    group(
      'translate(-28 0) rotate(10 196 210)',
      line('M196 214V92', '#8A5A34', 8) +
        path('M199 94Q226 84 250 98Q242 118 250 142Q224 130 199 144Z', '#FFFDF6') +
        path('M230 90Q240 92 250 98Q242 118 250 142Q240 136 230 135Z', '#CBD3D6'),
    ) +
    at(20, 172, 0.5, draw('sword')) +
    ellipse(60, 212, 50, 12, '#1C2A32', 'opacity=".5"'),
  Escaped:
    line('M206 0Q196 50 208 88T200 172', '#2A1D18', 17, 'opacity=".35"') +
    line('M204 0Q194 50 206 88T198 172', '#F3E4C2', 14) +
    line('M194 40h18M198 92h17M192 140h18', '#C9A978', 11) +
    path('M188 168L210 170L220 204L180 200Z', '#F3E4C2') +
    [
      [58, 196, 24],
      [90, 206, 18],
      [30, 208, 20],
      [122, 208, 14],
    ]
      .map(([x = 0, y = 0, r = 0]) => circle(x, y, r, '#E9DFC8', 'opacity=".85"'))
      .join(''),
};

/** The rock around a cave, with its foreground. */
const mouth = (state: string): Picture => {
  const rock = gradient('#6C949A', '#2B4A55');
  return {
    width: w,
    height: h,
    svg:
      `<defs><clipPath id="arch"><path d="${arch}"/></clipPath></defs><g clip-path="url(#arch)">${fronts[state]!}</g>` +
      rock.defs +
      `<path d="M0 0H${w}V${h}H0Z${arch}" fill="${rock.fill}" fill-rule="evenodd"/>` +
      line('M28 214V116Q28 22 128 18Q228 22 228 116V214', '#15262E', 7) +
      line(
        'M22 214V114Q24 16 128 12Q232 16 234 114',
        state === 'Alive' ? '#FFC98A' : '#A9C8C6',
        3.5,
        'opacity=".8"',
      ) +
      line('M10 40l14 20l-8 22M236 20l-12 14M244 150l-8 22', '#15262E', 4, 'opacity=".4"'),
  };
};

/** `scene/clan/threshold`: visitors in front of a closed cave. */
function threshold(): Picture {
  const [doorWidth, doorHeight] = [608, 214];
  const left = (doorWidth - w) / 2;
  const torch = (x: number) =>
    glow(x, 84, 90, 84, '#FFB45E', 0.8) +
    line(`M${x} 170V104`, '#6B3A20', 9) +
    path(`M${x - 15} 104H${x + 15}L${x + 9} 122H${x - 9}Z`, '#3A1C14') +
    at(x, 106, 0.62, fire);
  const visitor = (x: number, y: number, person: Person) => at(x - 62, y, 0.62, guest(person, 0.62, 420));
  return {
    width: doorWidth,
    height: doorHeight,
    svg:
      `<defs><clipPath id="threshold"><rect width="${doorWidth}" height="${doorHeight}" rx="14"/></clipPath></defs><g clip-path="url(#threshold)">` +
      wash(`M0 0H${doorWidth}V${doorHeight}H0Z`, '#6C949A', '#2B4A55') +
      line(
        'M40 20l22 30l-12 34M120 6l-16 28M540 12l-18 30l14 30M470 30l-12 20',
        '#15262E',
        4,
        'opacity=".4"',
      ) +
      at(
        left,
        0,
        1,
        inside(false).svg +
          both(ellipse(110, 62, 8, 11, '#FFD98A') + circle(111, 63, 3.6, '#2A1D18'), 128) +
          mouth('NotOpened').svg,
      ) +
      both(torch(150), doorWidth / 2) +
      visitor(
        58,
        70,
        man(62, { mood: 'smile', role: 'scholar', hat: 'topknot', age: 'young', turn: 1, cloth: robes[1]! }),
      ) +
      visitor(
        552,
        74,
        man(24, { mood: 'smile', role: 'general', hat: 'fur', beard: 'full', age: 'mature', turn: -1 }),
      ) +
      '</g>' +
      rect(1.5, 1.5, doorWidth - 3, doorHeight - 3, 'none', `rx="13" stroke="${gold.base}" stroke-width="3"`),
  };
}

export const families: Family[] = [
  familyOf('caves of an alliance', 'scene/clan/', {
    cliff,
    threshold,
    caveLit: () => inside(true),
    caveDark: () => inside(false),
    ...Object.fromEntries(Object.keys(fronts).map((state) => [`cave/${state}`, () => mouth(state)])),
  }),
];
