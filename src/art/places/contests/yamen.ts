import { both, circle, ellipse, gold, gradient, group, ink, line, path, rect } from '../../kit';
import { fullLength } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { onlooker } from '../crowd';
import { lantern, roof, tiles } from '../masonry';
import { at, cloud, copy, define, dice, glow, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const loft = 140;
/** Upper end, lower end and half width of the back wall. */
const wall = { top: 300, foot: 800, half: 262 };

/** A guard of the yamen, with a red and black staff. */
const bailiff = (id: number): string => {
  const figure = fullLength(
    man(id, {
      role: 'official',
      hat: 'tall',
      hands: 'free',
      turn: 0,
      mood: 'stern',
      age: 'young',
      cloth: robes[5]!,
    }),
  );
  return (
    at(-78, -250, 0.28, figure.svg) +
    line('M44 0V-150', '#2A0B0A', 8) +
    line('M44 -150V-300', '#C4392E', 8) +
    line('M44 -152V-146M44 -300V-294', gold.base, 10)
  );
};

const scales = (left: number, right: number, y: number, r: number, colors: readonly string[]): string => {
  let out = '';
  for (let x = left; x <= right; x += r * 2)
    out += colors.map((color, i) => circle(x, y, r * (1 - i * 0.27), color)).join('');
  return out;
};

/** The screen behind the judge's seat: a red sun over the sea. */
const sunScreen = (x: number): string => {
  const [w, top, foot] = [396, 316, 772];
  const sea = ['#F4E4BC', '#2F6B72', '#F4E4BC', '#3E8A86'];
  return (
    rect(x - w / 2 - 16, top - 16, w + 32, foot - top + 20, '#5C1915', 'rx="6"') +
    rect(x - w / 2 - 8, top - 8, w + 16, foot - top + 10, gold.dark, 'rx="4"') +
    `<defs><clipPath id="screen"><path d="M${x - w / 2} ${top}h${w}V${foot}h${-w}Z"/></clipPath></defs><g clip-path="url(#screen)">` +
    wash(`M${x - w / 2} ${top}h${w}V${foot}h${-w}Z`, '#E9A94E', '#FBE3A6') +
    glow(x, 500, 300, 280, '#FFF3CC', 0.9) +
    circle(x, 496, 152, '#F7C46C', 'opacity=".55"') +
    circle(x, 496, 132, '#E4573F') +
    cloud(x - 130, 470, 1.1, '#FFF3D6', 0.95) +
    cloud(x + 138, 420, 1, '#FFF3D6', 0.95) +
    cloud(x + 120, 590, 0.9, '#FFF3D6', 0.9) +
    scales(x - w / 2, x + w / 2 + 30, 690, 33, sea) +
    scales(x - w / 2 - 33, x + w / 2 + 30, 722, 33, sea) +
    scales(x - w / 2, x + w / 2 + 30, 754, 33, sea) +
    '</g>' +
    line(`M${x - w / 6} ${top}V${foot}M${x + w / 6} ${top}V${foot}`, gold.dark, 5)
  );
};

const column = (x: number, top: number, foot: number, w: number): string => {
  const shaft = gradient('#B93A2C', '#64181A');
  return (
    shaft.defs +
    rect(x - w / 2, top, w, foot - top, shaft.fill) +
    rect(x - w * 0.34, top, w * 0.14, foot - top, '#FFC9A0', 'opacity=".3"') +
    rect(x + w * 0.16, top, w * 0.34, foot - top, '#2A0B0A', 'opacity=".34"') +
    line(`M${x - w / 2} ${foot - w * 0.7}h${w}M${x - w / 2} ${foot - w * 0.5}h${w}`, gold.base, w / 16) +
    path(`M${x - w * 0.8} ${foot + w * 0.3}h${w * 1.6}l${-w * 0.2} ${-w * 0.5}h${-w * 1.2}z`, '#BFAF8A')
  );
};

const candles = (x: number, y: number, size: number): string =>
  glow(x, y - 108 * size, 130 * size, 130 * size, '#FFC566', 0.75) +
  at(
    x,
    y,
    size,
    line('M0 0V-86M-26 -66Q-26 -86 0 -86Q26 -86 26 -66', gold.dark, 5) +
      line('M-22 0H22', gold.dark, 8) +
      rect(-5, -116, 10, 32, '#F6E3C4') +
      rect(-31, -94, 10, 28, '#F6E3C4') +
      rect(21, -94, 10, 28, '#F6E3C4') +
      path(
        'M0 -136Q9 -124 0 -116Q-9 -124 0 -136ZM-26 -114Q-17 -102 -26 -94Q-35 -102 -26 -114ZM26 -114Q35 -102 26 -94Q17 -102 26 -114Z',
        '#FFE9A8',
      ),
  );

/** Paper windows along the left wall. */
const windows = (left: number): string =>
  [0, 1]
    .map((i) => {
      const [near, far] = [left - 152 - i * 96, left - 76 - i * 96];
      const slope = (x: number, y: number, fall: number) => Math.round(y + (left - x) * fall);
      const pane = `M${near} ${slope(near, 350, -0.42)}L${far} ${slope(far, 350, -0.42)}V${slope(far, 640, 0.2)}L${near} ${slope(near, 640, 0.2)}Z`;
      return (
        path(pane, '#FFE7B4', 'stroke="#3F0F0E" stroke-width="9"') +
        line(
          [0.25, 0.5, 0.75]
            .map((q) => `M${near + (far - near) * q} ${slope(near, 350, -0.42) + 20}V${slope(far, 640, 0.2)}`)
            .join('') +
            [0.25, 0.5, 0.75]
              .map((q) => {
                const at = (x: number) => slope(x, 350, -0.42) * (1 - q) + slope(x, 640, 0.2) * q;
                return `M${near} ${Math.round(at(near))}L${far} ${Math.round(at(far))}`;
              })
              .join(''),
          '#8A3A26',
          4,
        )
      );
    })
    .join('');

/** The hall of the duels. `x` is the middle of the back wall. */
function hall(x: number, audience = ''): Picture {
  const { top, foot, half } = wall;
  const [left, right] = [x - half, x + half];
  const ray = gradient({ color: '#FFE9B8', opacity: 0.34 }, { color: '#FFE9B8', opacity: 0 });
  const boards = [-9, -7, -5, -3, -2, -1, 0, 1, 2, 3, 5, 7, 9]
    .map((i) => `M${x + i * 44} ${foot}L${x + i * 190} ${height}`)
    .join('');
  const beams = [0.2, 0.45, 0.7, 0.9]
    .map((q) => `M${left * q} ${top * q}H${width + (right - width) * q}`)
    .join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#3F0F0E', '#6B241C') +
      wash(`M${left} ${top}H${right}V${foot}H${left}Z`, '#6B1E1A', '#9A3A2A') +
      path(`M0 0H${width}L${right} ${top}H${left}Z`, '#24473F') +
      line(beams, '#8E5F1F', 7) +
      line(`M${x - 90} ${top}L${x - 320} 0M${x + 90} ${top}L${x + 320} 0M${x} ${top}V0`, '#8E5F1F', 5) +
      glow(x, 520, 460, 400, '#FFB45E', 0.5) +
      sunScreen(x) +
      wash(`M${left} ${foot}H${right}L${width + 560} ${height}H-560Z`, '#8A4E36', '#2E1512') +
      line(boards, '#2A0F0A', 3, 'opacity=".4"') +
      path(`M${x - 226} ${foot - 14}h452l26 34h-504z`, '#E6D7B2') +
      path(`M${x - 240} ${foot + 20}h480l16 26h-512z`, '#BFAF8A') +
      wash(`M${x - 92} ${foot + 46}H${x + 92}L${x + 210} ${height}H${x - 450}Z`, '#C23A2B', '#7A1D1A') +
      line(
        `M${x - 80} ${foot + 46}L${x - 414} ${height}M${x + 80} ${foot + 46}L${x + 178} ${height}`,
        gold.base,
        5,
      ) +
      glow(x, foot + 130, 380, 110, '#FFD58A', 0.65) +
      define('bailiff', bailiff(3)) +
      both(candles(x - 216, foot + 26, 1), x) +
      both(column(left - 36, 190, foot + 60, 40), x) +
      both(lantern(left + 14, 372, 3, true), x) +
      windows(left) +
      [-2, -1, 0].map((i) => copy('bailiff', left + 4 + i * 66, foot + 56 - i * 50, 1 - i * 0.16)).join('') +
      [2, 1, 0].map((i) => copy('bailiff', right - 4 + i * 66, foot + 56 + i * 50, 1 + i * 0.16)).join('') +
      ray.defs +
      path(
        `M${left - 120} 330L${left - 90} 560L${x + 60} ${foot + 210}L${x + 250} ${foot + 120}Z`,
        ray.fill,
      ) +
      path(`M${left - 70} 330L${left - 56} 470L${x + 150} ${foot + 90}L${x + 240} ${foot + 30}Z`, ray.fill) +
      audience +
      glow(width / 2, height, 620, 240, '#1C0808', 0.75) +
      glow(width / 2, 0, 620, 190, '#1C0808', 0.6),
  };
}

/** The ink splash of a hit. Heavy hits leave a trail. */
function splash(isHeavy: boolean): Picture {
  const size = 760;
  const middle = size / 2;
  const roll = dice(isHeavy ? 17 : 10);
  const round = (turn: number, far: number) =>
    `${Math.round(middle + Math.cos(turn) * far)} ${Math.round(middle + Math.sin(turn) * far * 0.86)}`;
  const star = (count: number, inner: number, outer: number, color: string) => {
    const points = Array.from({ length: count * 2 }, (_, i) =>
      round((i * Math.PI) / count, i % 2 ? inner : outer * (0.7 + roll() * 0.3)),
    );
    return path(`M${points.join('L')}Z`, color);
  };
  const drops = Array.from({ length: 15 }, (_, i) => {
    const turn = ((i + roll() * 0.7) * 2 * Math.PI) / 15;
    const far = 262 + roll() * 70;
    const size = 5 + roll() * 8;
    return (
      path(
        `M${round(turn, far - size * 5)}L${round(turn + size / far, far)}L${round(turn - size / far, far)}Z`,
        ink,
      ) +
      path(
        `M${round(turn, far)}h.1`,
        'none',
        `stroke="${ink}" stroke-width="${size * 2}" stroke-linecap="round"`,
      )
    );
  });
  const trail =
    path(`M${middle - 40} ${middle + 40}Q300 560 96 752Q240 640 ${middle + 60} ${middle + 80}Z`, ink) +
    path(`M${middle - 20} ${middle + 40}Q312 560 120 730Q250 620 ${middle + 40} ${middle + 60}Z`, '#F3A13C') +
    path(`M${middle} ${middle + 40}Q330 540 160 690Q270 590 ${middle + 20} ${middle + 60}Z`, '#FFE9A8');
  return {
    width: size,
    height: size,
    svg:
      glow(middle, middle, 360, 320, '#FFE39A', 0.85) +
      (isHeavy ? trail : '') +
      star(14, 130, 292, ink) +
      drops.join('') +
      star(14, 118, 250, isHeavy ? '#C4281D' : '#C4842A') +
      star(13, 108, 214, '#F3A13C') +
      star(12, 96, 176, '#FFE9A8'),
  };
}

/** The background of shouted words. */
function shoutGround(): Picture {
  const [w, h] = [480, 300];
  const star = (grow: number) => {
    const points = Array.from({ length: 36 }, (_, i) => {
      const turn = (i * Math.PI) / 18;
      const far = (i % 2 ? 0.8 : 0.93 + 0.07 * Math.cos(i * 2.4)) + grow;
      return `${Math.round(w / 2 + (Math.cos(turn) * far * w) / 2)} ${Math.round(h / 2 + (Math.sin(turn) * far * h) / 2)}`;
    });
    return `M${points.join('L')}Z`;
  };
  return {
    width: w,
    height: h,
    svg:
      path(star(0), '#4E1513') +
      path(star(-0.035), '#DE5A41') +
      path(star(-0.08), gold.light) +
      path(star(-0.11), '#FFF8E6'),
  };
}

/** Red light from one side. */
const flash = (): Picture => {
  const light = gradient({ color: '#F0452F', opacity: 0.75 }, { color: '#F0452F', opacity: 0 }, 'out');
  return { width: 720, height: 1280, svg: light.defs + ellipse(0, 640, 460, 900, light.fill) };
};

/** The Book of Grudges on its desk. */
function grudges(): Picture {
  const slips = ['#C4392E', '#3E826D', '#E3B65A', '#35587C', '#C4392E', '#F3E4C2', '#74476F'];
  const cloth = gradient('#B5392E', '#6B1E1A');
  return {
    width: 230,
    height: 216,
    svg:
      ellipse(115, 204, 112, 11, '#1C0808', 'opacity=".4"') +
      line('M30 110V200M200 110V200', '#3F1F16', 13) +
      cloth.defs +
      path(
        'M16 104H214V158Q198 172 181 158Q165 172 148 158Q132 172 115 158Q98 172 82 158Q65 172 49 158Q32 172 16 158Z',
        cloth.fill,
      ) +
      line(
        'M16 152Q32 166 49 152Q65 166 82 152Q98 166 115 152Q132 166 148 152Q165 166 181 152Q198 166 214 152',
        gold.base,
        4,
      ) +
      rect(8, 92, 214, 16, '#7A4630', 'rx="5"') +
      rect(8, 92, 214, 5, '#E0A070', 'opacity=".5" rx="2"') +
      slips.map((color, i) => rect(152 + (i % 3) * 5, 38 + i * 7, 26, 5, color)).join('') +
      rect(50, 34, 112, 58, '#F3E4C2', 'rx="3"') +
      line('M54 46H160M54 54H160M54 62H160M54 70H160M54 78H160', '#C9A978', 2) +
      path('M44 34Q44 22 56 22H164V36H56Q52 40 56 44V92Q44 92 44 80Z', '#8C1F1A') +
      path('M52 86H164V94H54Q46 92 52 86Z', '#8C1F1A') +
      path('M60 6H158L168 28H52Z', '#B5392E') +
      path('M82 11H136L141 23H77Z', '#F9E3A4') +
      line('M90 17H129', '#7A211D', 4) +
      line('M196 90L208 36', '#8C6242', 5) +
      path('M205 40L216 10L212 42Z', ink) +
      path('M186 92Q184 76 196 76Q208 76 206 92Z', '#35587C'),
  };
}

/** The ranking board. */
function board(): Picture {
  const place = (y: number, color: string, length: number) =>
    circle(84, y, 10, color) +
    circle(84, y, 5, '#FFF8E6', 'opacity=".6"') +
    line(`M106 ${y}h${length}`, '#7A5A40', 6);
  return {
    width: 230,
    height: 280,
    svg:
      ellipse(115, 268, 104, 11, '#1C0808', 'opacity=".4"') +
      line('M44 70V264M186 70V264', '#8C2A22', 14) +
      line('M40 74V260M182 74V260', '#E08060', 3, 'opacity=".5"') +
      rect(42, 76, 146, 140, '#4A1310') +
      rect(50, 84, 130, 124, '#FBF3E0') +
      rect(50, 84, 130, 22, '#B5392E') +
      line('M88 95H142', gold.light, 5) +
      place(126, '#F0C050', 56) +
      place(154, '#C4CAC6', 42) +
      place(182, '#D99A66', 50) +
      at(115, 0, 1, roof(12, 54, 92, 52, tiles.jade)),
  };
}

/** Extends the ceiling for tall screens. */
const addCeiling = ({ svg }: Picture): Picture => ({
  width,
  height: height + loft,
  svg:
    rect(0, 0, width, loft + 1, '#1B2A26') +
    group(`translate(0 ${loft})`, svg) +
    line(`M0 ${loft}H${width}`, '#4A3216', 16),
});

/** Spectators below the opposing vizier. */
const crowd =
  ellipse(456, 1018, 126, 20, '#2A0F0A', 'opacity=".4"') +
  onlooker(446, 1150, 0.78, '#4A2A4A', 'knot') +
  onlooker(694, 1160, 0.86, '#2F4A5E', 'knot') +
  onlooker(572, 1204, 1, '#5A2420', 'wings');

export const families: Family[] = [
  familyOf('yamen', 'scene/yamen/', {
    hall: () => addCeiling(hall(width / 2)),
    duel: () => hall(448, crowd),
    hit1: () => splash(false),
    hit2: () => splash(true),
    shout: shoutGround,
    flashMy: flash,
    grudges,
    board,
  }),
];
