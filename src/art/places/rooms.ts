import { both, circle, ellipse, fade, gold, gradient, line, path, rect } from '../kit';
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

const rooms = {
  study: {
    wall: ['#EFDDB6', '#CFAE78'],
    wood: '#A9352C',
    curtain: '#8A2A24',
    view: moods.morning,
    furniture: table('#6B3A28', books(-120) + brushes(-30) + at(96, 0, 1, incense)),
  },
  night: {
    wall: ['#46607E', '#22364C'],
    wood: '#7A2A22',
    curtain: '#74476F',
    view: moods.night,
    furniture: table('#4A2620', candle(-150) + candle(150) + books(40)),
  },
} satisfies Record<string, Room>;

export const roomNames = Object.keys(rooms);

/** The view from the round window. */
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

/** A room with free space for a figure in the middle. */
export function room(name: string): Picture {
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
