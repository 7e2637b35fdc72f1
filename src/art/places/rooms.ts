import { both, circle, ellipse, fade, flower, gold, gradient, line, path, rect } from '../kit';
import type { Picture } from '../picture';
import { floorboards, lantern, paintedBeam } from './masonry';
import { type Mood, moods } from './moods';
import { at, branch, farPagoda, glow, mist, mountains, pine, plant, sun, wash } from './nature';
import { tall } from './outdoor';

interface Room {
  wall: readonly [string, string];
  wood: string;
  curtain: string;
  view: Mood;
  furniture: string;
}

const floor = 1030;
const middle = { x: 360, y: 560 };

const vase = (x: number, y: number, glaze: string, inside: string): string =>
  at(
    x,
    y,
    1,
    inside +
      path('M-9 -66H9Q6 -54 20 -40Q30 -18 14 0H-14Q-30 -18 -20 -40Q-6 -54 -9 -66Z', glaze) +
      path('M4 -66H9Q6 -54 20 -40Q30 -18 14 0H4Q16 -30 4 -66Z', '#1E2B3A', 'opacity=".22"') +
      line('M-20 -36Q0 -28 20 -36M-13 -8Q0 -4 13 -8', gold.light, 2.4),
  );

const sprigs = line('M0 -64Q-6 -110 -30 -140M0 -64Q8 -120 30 -160M0 -64Q2 -100 6 -130', '#5A3A30', 3.6);
const plumTwigs =
  sprigs +
  [
    [-30, -142],
    [-18, -116],
    [30, -160],
    [20, -128],
    [6, -132],
    [-6, -96],
  ]
    .map(([x = 0, y = 0], i) => flower(x, y, 11, i % 2 ? '#F9CFC0' : '#EE9A92', '#B5332E'))
    .join('');
const peacock =
  sprigs +
  [
    [-30, -142],
    [30, -160],
    [6, -134],
  ]
    .map(
      ([x = 0, y = 0]) =>
        ellipse(x, y, 9, 16, '#3E826D') + circle(x, y + 2, 5, gold.base) + circle(x, y + 3, 2.6, '#2F4F7A'),
    )
    .join('');

const stand = (x: number, wood: string): string =>
  at(
    x,
    floor + 20,
    1,
    rect(-46, -120, 92, 12, wood, 'rx="4"') +
      line('M-36 -108Q-30 -50 -40 0M36 -108Q30 -50 40 0M-36 -84H36', wood, 8),
  );

const table = (wood: string, things: string): string =>
  at(
    middle.x,
    floor + 34,
    1,
    line('M-186 -108V0M186 -108V0', wood, 16) +
      path(
        'M-178 -108Q-150 -60 -178 -40M178 -108Q150 -60 178 -40',
        'none',
        `stroke="${wood}" stroke-width="7"`,
      ) +
      rect(-216, -126, 432, 20, wood, 'rx="6"') +
      rect(-216, -126, 432, 5, '#FFFFFF', 'opacity=".16" rx="3"') +
      things,
  );

const incense =
  path('M-24 -146H24Q26 -128 14 -126H-14Q-26 -128 -24 -146Z', '#6F7A5A') +
  rect(-27, -150, 54, 6, '#98A377', 'rx="3"') +
  line('M0 -152Q-14 -180 2 -206T-2 -262', '#FFF8E6', 5, 'opacity=".4"');

const books = (x: number) =>
  at(
    x,
    -126,
    1,
    rect(-40, -13, 80, 13, '#35587C', 'rx="2"') +
      rect(-34, -25, 72, 12, '#A9352C', 'rx="2"') +
      rect(-38, -37, 70, 12, '#3E826D', 'rx="2"') +
      line('M26 -6.5h10M24 -19h10M20 -31h10', '#F6E9CB', 6, 'style="stroke-linecap:butt"'),
  );

const brushes = (x: number) =>
  at(
    x,
    -126,
    1,
    line('M-8 -30L-16 -74M0 -30V-84M8 -30L18 -70', '#8C6242', 4) +
      line('M-16 -74l-2 -10M0 -84v-10M18 -70l3 -9', '#2A1D18', 5) +
      path('M-16 -36H16L13 0H-13Z', '#8FB4CC') +
      line('M-14 -26H14', '#35587C', 3),
  );

const mirrorStand = at(
  0,
  -126,
  1,
  path('M-10 0L0 -30L10 0Z', gold.dark) +
    circle(0, -58, 34, gold.base) +
    circle(0, -58, 27, '#DCE8E4') +
    path('M-20 -46Q-16 -76 8 -80Q-8 -66 -12 -42Z', '#FFFFFF', 'opacity=".7"'),
);

const candle = (x: number) =>
  glow(x, -196, 90, 90, '#FFC566', 0.8) +
  at(
    x,
    -126,
    1,
    path('M-16 0H16L8 -8H-8Z', gold.base) +
      rect(-6, -46, 12, 38, '#F6E3C4') +
      path('M0 -66Q9 -54 0 -46Q-9 -54 0 -66Z', '#FFDF8A'),
  );

const dish = (x: number, food: string) =>
  at(
    x,
    -126,
    1,
    path('M-34 -26Q-20 -48 0 -46Q20 -48 34 -26Z', food) +
      path('M-42 -28H42Q36 0 14 0H-14Q-36 0 -42 -28Z', '#F4EFE2') +
      line('M-36 -18Q0 -8 36 -18', '#2F6C9A', 3) +
      line('M-12 -56q-6 -10 0 -18M12 -56q-6 -10 0 -18', '#FFF8E6', 4, 'opacity=".5"'),
  );

const jug =
  path('M-8 -58H8L6 -46Q24 -34 18 -10Q16 0 0 0Q-16 0 -18 -10Q-24 -34 -6 -46Z', '#3E826D') +
  line('M18 -38Q36 -34 20 -14M-18 -32L-32 -48', '#3E826D', 6) +
  line('M-16 -24H16', gold.light, 3);

const rooms = {
  study: {
    wall: ['#EFDDB6', '#CFAE78'],
    wood: '#A9352C',
    curtain: '#8A2A24',
    view: moods.morning,
    furniture: table('#6B3A28', books(-120) + brushes(-30) + at(96, 0, 1, incense)),
  },
  garden: {
    wall: ['#DCE8D6', '#9CBCA8'],
    wood: '#7A2A22',
    curtain: '#3E826D',
    view: moods.day,
    furniture:
      stand(150, '#6B3A28') +
      stand(570, '#6B3A28') +
      vase(150, floor - 100, '#E9E4D2', peacock) +
      vase(570, floor - 100, '#7FA9B8', plumTwigs),
  },
  night: {
    wall: ['#46607E', '#22364C'],
    wood: '#7A2A22',
    curtain: '#74476F',
    view: moods.night,
    furniture: table('#4A2620', candle(-150) + candle(150) + books(40)),
  },
  women: {
    wall: ['#F7DFD0', '#DDAD9C'],
    wood: '#A9352C',
    curtain: '#B5332E',
    view: moods.day,
    furniture: table(
      '#8C3A2E',
      mirrorStand + at(-130, -126, 1, vase(0, 0, '#F2EADC', plumTwigs)) + at(120, 0, 1, incense),
    ),
  },
  banquet: {
    wall: ['#F2C987', '#B9683E'],
    wood: '#A9352C',
    curtain: '#8A2A24',
    view: moods.dusk,
    furniture:
      [250, 360, 470].map((x) => lantern(x, 806, 2.2, true)).join('') +
      table(
        '#5A2A20',
        dish(-140, '#D8763E') + dish(-20, '#8FA85A') + dish(96, '#E0B450') + at(166, -126, 1, jug),
      ),
  },
} satisfies Record<string, Room>;

export const roomNames = [...Object.keys(rooms), 'prison'];

/** What the round window shows. */
function outside(view: Mood): string {
  const { x, y } = middle;
  return (
    `<defs><clipPath id="window"><circle cx="${x}" cy="${y}" r="182"/></clipPath></defs><g clip-path="url(#window)">` +
    wash(`M${x - 190} ${y - 190}h380v380h-380z`, ...view.sky) +
    sun(x + 70, y - 64, 40, view.light) +
    at(
      x - 200,
      y - 400,
      1,
      mountains(400, 560, 170, view.far, 4, 0.75) +
        farPagoda(120, 500, 0.8, view.near) +
        mountains(400, 590, 100, view.near, 9, 0.9) +
        mist(160, 530, 170, 26, 0.7, view.mist),
    ) +
    plant(pine, x + 120, y + 190, 1.1) +
    branch(x - 190, y - 110, 0.95) +
    '</g>'
  );
}

/** A room seen from the front; its middle is left for a figure. */
export function room(name: string): Picture {
  if (name === 'prison') return prison();
  const { wall, wood, curtain, view, furniture }: Room =
    Object.entries(rooms).find(([key]) => key === name)?.[1] ?? rooms.study;
  const { width, height } = tall;
  const { x, y } = middle;
  const boards = gradient('#93603F', '#54321F');
  const cloth = gradient(curtain, '#2A0F12');
  const bars = [96, 124, 152].map((bar) => `M${bar} 350V${floor - 16}`).join('');
  const rungs = Array.from({ length: 12 }, (_, i) => `M96 ${350 + i * 56}h56`).join('');
  const joints = floorboards(x, floor, height, 100, 250);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, ...wall) +
      glow(x, y, 420, 420, '#FFF3D0', view === moods.night ? 0.16 : 0.65) +
      fade(0.5, both(line(bars + rungs, wood, 4), x)) +
      outside(view) +
      circle(x, y, 191, 'none', `stroke="${wood}" stroke-width="20"`) +
      circle(x, y, 181, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      circle(x, y, 202, 'none', `stroke="${gold.base}" stroke-width="2"`) +
      boards.defs +
      rect(0, floor, width, height - floor, boards.fill) +
      line(joints, '#3E241A', 3, 'opacity=".45"') +
      glow(x, floor + 190, 420, 190, '#FFDFA0', 0.35) +
      rect(0, floor - 16, width, 18, '#4A1310') +
      line(`M0 ${floor - 16}H${width}`, gold.base, 3) +
      ellipse(x, floor + 230, 326, 118, '#2A0F0A', 'opacity=".25"') +
      ellipse(x, floor + 222, 326, 116, curtain) +
      ellipse(x, floor + 222, 304, 104, 'none', `stroke="${gold.base}" stroke-width="4"`) +
      ellipse(
        x,
        floor + 222,
        200,
        66,
        'none',
        `stroke="${gold.base}" stroke-width="2" stroke-dasharray="3 12"`,
      ) +
      furniture +
      both(
        rect(30, 0, 48, floor + 8, wood) +
          rect(36, 0, 9, floor + 8, '#FFFFFF', 'opacity=".2"') +
          rect(64, 0, 14, floor + 8, '#2A0B0A', 'opacity=".25"') +
          rect(22, floor - 6, 64, 24, '#CBBB98', 'rx="5"'),
        x,
      ) +
      rect(0, 0, width, 262, '#5C1915') +
      line('M0 60H720M0 160H720M120 0V262M240 0V262M360 0V262M480 0V262M600 0V262', '#3F0F0E', 10) +
      line('M0 66H720M0 166H720', '#8E5F1F', 2, 'opacity=".7"') +
      paintedBeam(262, 46) +
      rect(0, 310, width, 16, '#2A1210', 'opacity=".25"') +
      cloth.defs +
      both(
        path('M0 306H166Q150 470 66 610Q30 700 34 860L44 1022H0Z', cloth.fill) +
          line(
            'M124 312Q112 460 36 604M80 312Q74 430 14 560M20 640Q8 780 18 1010',
            '#1C0808',
            5,
            'opacity=".3"',
          ) +
          line('M148 312Q132 470 54 606', '#FFFFFF', 3, 'opacity=".14"') +
          line('M30 612Q52 630 72 604', gold.base, 8) +
          line('M64 616v34M56 618v26', gold.base, 4),
        x,
      ) +
      both(lantern(186, 368, 2.6, true), x),
  };
}

/** A vault of stone: bars, straw, a torch, and one window with the moon in it. */
function prison(): Picture {
  const { width, height } = tall;
  const { x } = middle;
  const stone = gradient('#5B5A62', '#34323A');
  const courses = Array.from({ length: 14 }, (_, row) => {
    const y = 80 + row * 70;
    const joints = Array.from({ length: 6 }, (_, i) => `M${(row % 2 ? 60 : 0) + i * 130} ${y}v70`).join('');
    return `M0 ${y}H${width}${joints}`;
  }).join('');
  const torch = (tx: number) =>
    glow(tx, 600, 210, 240, '#FFA24A', 0.7) +
    line(`M${tx} 640L${tx} 730`, '#5A3A26', 14) +
    path(`M${tx - 18} 650Q${tx - 30} 600 ${tx} 550Q${tx + 30} 600 ${tx + 18} 650Z`, '#F0803A') +
    path(`M${tx - 9} 650Q${tx - 14} 616 ${tx} 590Q${tx + 14} 616 ${tx + 9} 650Z`, '#FFE08A') +
    path(`M${tx - 24} 646H${tx + 24}L${tx + 14} 672H${tx - 14}Z`, '#3A3038');
  const straw = Array.from(
    { length: 46 },
    (_, i) =>
      `M${120 + ((i * 83) % 480)} ${floor + 90 + ((i * 37) % 90)}l${18 + (i % 5) * 6} ${(i % 7) * 4 - 12}`,
  );
  return {
    width,
    height,
    svg:
      stone.defs +
      rect(0, 0, width, floor, stone.fill) +
      line(courses, '#25232B', 4, 'opacity=".55"') +
      wash('M250 470V340Q250 240 360 240Q470 240 470 340V470Z', ...moods.night.sky) +
      sun(400, 330, 34, moods.night.light) +
      line('M286 262V470M334 244V470M386 244V470M434 262V470', '#1E1C22', 12) +
      path(
        'M250 470V340Q250 240 360 240Q470 240 470 340V470Z',
        'none',
        'stroke="#7A7780" stroke-width="18"',
      ) +
      path('M260 480H460L660 1180H120Z', '#C9DCE6', 'opacity=".08"') +
      both(torch(120), x) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#4A4448', '#211E24') +
      line(floorboards(x, floor, height, 110, 270, 3), '#1E1B20', 4, 'opacity=".6"') +
      line(`M0 ${floor + 110}H${width}M0 ${floor + 280}H${width}`, '#1E1B20', 4, 'opacity=".6"') +
      ellipse(x, floor + 130, 300, 70, '#8C7442', 'opacity=".55"') +
      line(straw.join(''), '#D9BC74', 4) +
      line(
        'M120 780q20 24 0 48q-20 24 0 48M600 780q20 24 0 48q-20 24 0 48',
        '#8E8A92',
        7,
        'stroke-dasharray="14 9"',
      ) +
      both(
        line(`M18 0V${height}M70 0V${height}`, '#1A181E', 20) +
          line(`M13 0V${height}M65 0V${height}`, '#5B5A62', 4),
        x,
      ) +
      rect(0, 150, width, 26, '#1A181E') +
      rect(0, 150, width, 5, '#5B5A62'),
  };
}
