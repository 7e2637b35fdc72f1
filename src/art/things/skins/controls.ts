import { circle, cream, group, line } from '../../kit';
import type { Picture } from '../../picture';
import { draw } from '../objects';
import { border, box, fall, hairline, lacquer, mix, shade, shadow, skin } from './shapes';

interface ButtonColors {
  top: string;
  bottom: string;
  edge: string;
  /** Only raised buttons have a ring and a lip. */
  ring?: string;
  lip?: string;
}

const buttons = {
  primary: { top: '#DE5A41', bottom: '#A92D23', edge: '#F0CE7C', ring: '#4E1513', lip: '#3A0E0C' },
  secondary: { top: '#529C82', bottom: '#2B6350', edge: '#F0CE7C', ring: '#17382D', lip: '#10291F' },
  quiet: { top: '#F8EED6', bottom: '#F8EED6', edge: '#B99A62' },
  disabled: { top: '#DCD0B4', bottom: '#C6B897', edge: '#A99B80' },
} satisfies Record<string, ButtonColors>;

const dusk = '#32080A';

function button(colors: ButtonColors, height: number, pressed: boolean): Picture {
  const { ring, lip, edge } = colors;
  const w = 64;
  const radius = height > 60 ? 14 : 12;
  const [top, bottom] = [colors.top, colors.bottom].map((color) =>
    pressed ? mix(color, dusk, 0.15) : color,
  );
  const ground = fall(top!, bottom!, 2, height - 2);
  const body = [ground.defs];
  if (ring && lip) {
    body.push(box(-3, pressed ? 0 : 2, w + 6, height + (pressed ? 2 : 4), radius + 3, lip));
    body.push(box(-2, -2, w + 4, height + 4, radius + 2, ring));
  }
  body.push(box(0, 0, w, height, radius, edge));
  if (lip && !pressed) {
    body.push(box(2, 2, w - 4, height - 4, radius - 2, mix(bottom!, lip, 0.28)));
    body.push(box(2, 2, w - 4, height / 2, radius - 2, mix(top!, '#FFFFFF', 0.3)));
    body.push(box(2, 4, w - 4, height - 11, radius - 2, ground.fill));
  } else {
    body.push(box(2, 2, w - 4, height - 4, radius - 2, ground.fill));
  }
  if (pressed) body.push(shade(2, 12, dusk, 0.4, (fill) => box(2, 2, w - 4, height - 4, radius - 2, fill)));
  return skin({
    size: [w, height],
    slice: [18, 18, 18, 20],
    bleed: 8,
    svg: pressed ? group('translate(0 4)', body.join('')) : body.join(''),
  });
}

const shapes: Record<string, () => Picture> = {};
for (const [kind, colors] of Object.entries(buttons)) {
  for (const [size, height] of Object.entries({ '': 76, '-small': 56 })) {
    shapes[`button-${kind}${size}`] = () => button(colors, height, false);
    shapes[`button-${kind}${size}-pressed`] = () => button(colors, height, true);
  }
}

const question = 'M23 26Q23 17 32 17Q41 17 41 25Q41 31 32 35V38M32 46V46.1';

function disc(sign: string, pressed: boolean): Picture {
  const colors = [lacquer.top, lacquer.bottom].map((color) =>
    pressed ? mix(color, '#000000', 0.25) : color,
  );
  const ground = fall(colors[0]!, colors[1]!, 0, 64);
  return skin({
    size: [64, 64],
    bleed: 10,
    svg: [
      ground.defs,
      shadow(0, 4, 64, 64, 32, 6, 0.35),
      circle(32, 32, 34, lacquer.black),
      circle(32, 32, 32, hairline),
      circle(32, 32, 29, ground.fill),
      line(sign, '#F9E3A4', 5.5),
    ].join(''),
  });
}

const cross = 'M23.5 23.5L40.5 40.5M40.5 23.5L23.5 40.5';
const chevron = 'M36 21L25 32L36 43';

/** A small square button with a sign. */
function square(sign: string, pressed: boolean): Picture {
  const fill = pressed ? '#E6D8BA' : '#F8EED6';
  const svg = box(0, 0, 60, 60, 14, '#B99A62') + box(2, 2, 56, 56, 12, fill) + line(sign, '#8A2A24', 5);
  return skin({ size: [60, 60], bleed: 4, svg: pressed ? group('translate(0 3)', svg) : svg });
}

/** A track with round ends. Each height needs its own picture, since the ends can't be stretched. */
const well = (height: number): Picture =>
  skin({
    size: [height + 2, height],
    slice: [height / 2, height / 2 - 1, height / 2, height / 2 - 1],
    bleed: 4,
    svg:
      box(-4, -4, height + 10, height + 8, height / 2 + 4, lacquer.black) +
      box(-2, -2, height + 6, height + 4, height / 2 + 2, hairline) +
      box(0, 0, height + 2, height, height / 2, '#2E1512'),
  });

function fill(height: number, top: string, bottom: string): Picture {
  const ground = fall(top, bottom, 0, height);
  const r = height / 2;
  const shine = Math.min(3, height / 5);
  return skin({
    size: [height + 2, height],
    slice: [r, r - 1, r, r - 1],
    svg:
      ground.defs +
      box(0, 0, height + 2, height, r, mix(top, '#FFFFFF', 0.35)) +
      `<path d="M0 ${r}A${r} ${r - shine} 0 0 1 ${r} ${shine}H${r + 2}A${r} ${r - shine} 0 0 1 ${height + 2} ${r}A${r} ${r} 0 0 1 ${r + 2} ${height}H${r}A${r} ${r} 0 0 1 0 ${r}Z" fill="${ground.fill}"/>`,
  });
}

for (const [size, height] of Object.entries({ '': 28, '-18': 18, '-14': 14 })) {
  shapes[`barWell${size}`] = () => well(height);
  shapes[`barFill-progress${size}`] = () => fill(height, '#F3CB6C', '#C4842A');
  shapes[`barFill-ours${size}`] = () => fill(height, '#6FC39A', '#2F7A60');
  shapes[`barFill-foe${size}`] = () => fill(height, '#F07A55', '#B8301F');
}

const sliderBead = (): Picture =>
  skin({
    size: [48, 48],
    bleed: 8,
    svg:
      '<defs><radialGradient id="bead" cx=".4" cy=".32" r=".68"><stop stop-color="#C9EBDC"/><stop offset=".62" stop-color="#4F9A7C"/><stop offset="1" stop-color="#2C6450"/></radialGradient></defs>' +
      shadow(0, 3, 48, 48, 24, 4, 0.35) +
      circle(24, 24, 26, lacquer.black) +
      circle(24, 24, 24, '#F6DC94') +
      circle(24, 24, 21, 'url(#bead)'),
  });

function badge(size: number, width: number): Picture {
  const ground = fall('#F0603F', '#C4281D', 3, size - 3);
  const even = size / 2 - 1;
  return skin({
    size: [width, size],
    ...(width > size && { slice: [size / 2, even, size / 2, even] as [number, number, number, number] }),
    svg:
      ground.defs +
      box(0, 0, width, size, size / 2, cream) +
      box(3, 3, width - 6, size - 6, size / 2 - 3, ground.fill),
  });
}

function check(on: boolean, radius: number): Picture {
  const ground = fall('#529C82', '#2B6350', 3, 41);
  const mark = radius > 20 ? circle(22, 22, 7, cream) : line('M12.5 23L19.5 30L32 15.5', cream, 5);
  return skin({
    size: [44, 44],
    svg: on
      ? ground.defs +
        box(0, 0, 44, 44, radius, '#17382D') +
        box(2, 2, 40, 40, radius - 2, ground.fill) +
        border(2, 2, 40, 40, radius - 2, 2, '#F0CE7C') +
        mark
      : box(0, 0, 44, 44, radius, '#B99A62') + box(2, 2, 40, 40, radius - 2, '#F8EED6'),
  });
}

const discs = {
  usual: ['#7E2A22', '#4A1310'],
  active: ['#E86A4C', '#A92D23'],
  turn: ['#4E9C82', '#1F5443'],
} as const;

/** One half of a circular arrow; rotated for the other half. */
const roundArrow = line('M11 33A37 37 0 0 1 74 22M74 11V22L63 20', '#F6DC94', 4);

function menuDisc(look: keyof typeof discs): Picture {
  const active = look !== 'usual';
  const size = active ? 92 : 80;
  const r = size / 2;
  const [inner, outer] = discs[look];
  const glow = [15, 12, 9, 6, 4].map((out) => circle(r, r, r + out, '#F6BE5A', 'opacity=".13"')).join('');
  return skin({
    size: [size, size],
    bleed: active ? 16 : 4,
    svg:
      `<defs><radialGradient id="disc" cy=".35" r=".66"><stop stop-color="${inner}"/><stop offset="1" stop-color="${outer}"/></radialGradient></defs>` +
      (active ? glow : '') +
      circle(r, r, r + 2, lacquer.black) +
      circle(r, r, r, active ? '#F6DC94' : '#B98436') +
      circle(r, r, r - 3, 'url(#disc)') +
      (look === 'turn' ? roundArrow + group('rotate(180 46 46)', roundArrow) : ''),
  });
}

function sideIcon(pressed: boolean): Picture {
  const ground = pressed ? fall('#E6D8BA', '#D2BC8C', 5, 59) : fall('#FBF3E0', '#E6CF9E', 5, 59);
  return skin({
    size: [64, 64],
    bleed: 10,
    svg:
      ground.defs +
      shadow(0, 3, 64, 64, 16, 6, 0.3) +
      box(0, 0, 64, 64, 16, '#8A2A24') +
      box(3, 3, 58, 58, 13, '#E3B65A') +
      box(5, 5, 54, 54, 11, ground.fill),
  });
}

/** Arrow for turning pages, towards the end or the start of the line. */
const arrow = (toStart: boolean): Picture => {
  const sign = toStart ? 'M34 14L14 36L34 58' : 'M14 14L34 36L14 58';
  return skin({
    size: [48, 72],
    svg: line(sign, lacquer.black, 16) + line(sign, '#F0CE7C', 10) + line(sign, '#DE5A41', 5),
  });
};

export const controls: Record<string, () => Picture> = {
  ...shapes,
  close: () => disc(cross, false),
  'close-pressed': () => disc(cross, true),
  help: () => disc(question, false),
  back: () => disc(chevron, false),
  'back-pressed': () => disc(chevron, true),
  minus: () => square('M20 30H40', false),
  'minus-pressed': () => square('M20 30H40', true),
  plus: () => square('M20 30H40M30 20V40', false),
  'plus-pressed': () => square('M20 30H40M30 20V40', true),
  sliderBead,
  badge: () => badge(22, 22),
  badgeCount: () => badge(32, 34),
  checkOn: () => check(true, 12),
  checkOff: () => check(false, 12),
  radioOn: () => check(true, 22),
  radioOff: () => check(false, 22),
  menuDisc: () => menuDisc('usual'),
  menuDiscActive: () => menuDisc('active'),
  menuDiscTurn: () => menuDisc('turn'),
  sideIcon: () => sideIcon(false),
  'sideIcon-pressed': () => sideIcon(true),
  lantern: () => skin({ size: [96, 96], svg: draw('lantern') }),
  arrow: () => arrow(false),
  becomes: () => skin({ size: [48, 48], svg: line('M18 10L32 24L18 38', '#2F7A60', 6) }),
  arrowBack: () => arrow(true),
};
