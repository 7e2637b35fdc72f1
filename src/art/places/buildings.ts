import {
  both,
  circle,
  digits,
  ellipse,
  fade,
  flower,
  gold,
  gradient,
  group,
  line,
  numberOf,
  path,
  pick,
  rect,
} from '../kit';
import type { Picture } from '../picture';
import {
  flag,
  hall,
  lacquer,
  lantern,
  plaque,
  plaster,
  rampart,
  roof,
  type Tiles,
  terrace,
  tiles,
  timber,
  wall,
} from './masonry';
import { at, bamboo, blossom, pine, plant, rock, willow } from './nature';

interface Building {
  width: number;
  height: number;
  draw(): string;
}

const lanterns = (x: number, y: number, scale = 1) => lantern(-x, y, scale) + lantern(x, y, scale);
const flags = (x: number, y: number, color: string, scale = 0.9) => both(flag(-x, y, color, scale), 0);
const moonDoor = (y: number, r: number) =>
  circle(0, y, r, '#F6E3C0', 'stroke="#F2E8D0" stroke-width="4"') +
  path(
    `M${-r + 2} ${y + 7}Q0 ${y - 12} ${r - 2} ${y + 7}Q${r * 0.7} ${y + r} 0 ${y + r}Q${-r * 0.7} ${y + r} ${-r + 2} ${y + 7}Z`,
    '#8FB78F',
  ) +
  flower(-3, y, 6, '#F2B6A8', '#B5332E');
const finial = (y: number) =>
  line(`M0 ${y}v-22`, gold.base, 4) + circle(0, y - 24, 5.5, gold.base) + circle(0, y - 12, 4, gold.base);

/** A round roof for temples and altars. */
const dome = (top: number, eave: number, height: number, colors: Tiles) => {
  const shade = gradient(colors.light, colors.dark);
  const low = top + height;
  const rows = [-0.75, -0.5, -0.25, 0, 0.25, 0.5, 0.75];
  return (
    shade.defs +
    path(
      `M-8 ${top}H8Q${eave * 0.35} ${low - height * 0.28} ${eave} ${low - 3}Q0 ${low + 12} ${-eave} ${low - 3}Q${-eave * 0.35} ${low - height * 0.28} -8 ${top}Z`,
      shade.fill,
    ) +
    line(
      rows
        .map(
          (q) =>
            `M${q * 14} ${top + 3}Q${Math.round(eave * 0.42 * q)} ${Math.round(low - height * 0.3)} ${Math.round(eave * q)} ${low + 3}`,
        )
        .join(''),
      colors.dark,
      1.6,
      'opacity=".6"',
    ) +
    line(`M${-eave} ${low - 3}Q0 ${low + 12} ${eave} ${low - 3}`, colors.rim, 3)
  );
};

const awning = (x: number, color: string) =>
  at(
    x,
    0,
    1,
    line('M-30 0V-46M30 0V-46', '#6B4A33', 4) +
      rect(-30, -18, 60, 18, '#9C6B42') +
      [-18, -4, 10, 22]
        .map((fx, i) => circle(fx, -20, 6, pick(['#D8763E', '#8FA85A', '#C9473A', '#E8BE5A'], i)))
        .join('') +
      path('M-28 -60H28L38 -42H-38Z', color) +
      path('M-14 -60H0L0 -42H-19ZM14 -60H28L38 -42H19Z', '#F6E9CB') +
      line('M-38 -41q6 7 12.5 0q6 7 12.5 0q6 7 13 0q6 7 12.5 0q6 7 12.5 0q6 7 12.5 0', '#F6E9CB', 3),
  );

const tent = (x: number, scale: number, color: string) =>
  at(
    x,
    0,
    scale,
    path('M-52 0L0 -70L52 0Z', color) +
      path('M0 -70L52 0H20Z', '#000', 'opacity=".16"') +
      path('M-12 0L0 -46L12 0Z', '#3A1D18') +
      line('M0 -70V-92M-52 0L-64 4M52 0L64 4', '#5A3A26', 3) +
      path('M1 -92L22 -86L1 -79Z', '#C4392E'),
  );

const buildings: Record<string, Building> = {
  throne: {
    width: 390,
    height: 292,
    draw: () =>
      terrace(340, 34, 86) +
      hall(
        34,
        [
          [270, 62, 9, 52],
          [172, 34, 7, 56],
        ],
        tiles.gold,
      ) +
      plaque(-178, 42) +
      lanterns(96, -70),
  },
  court: {
    width: 260,
    height: 190,
    draw: () =>
      terrace(200, 14, 44) +
      hall(14, [[160, 52, 5, 56]], tiles.red) +
      moonDoor(-34, 20) +
      lanterns(62, -40, 0.85),
  },
  academy: {
    width: 240,
    height: 212,
    draw: () =>
      terrace(190, 16, 44) +
      hall(
        16,
        [
          [150, 50, 5, 44],
          [72, 26, 3, 38],
        ],
        tiles.blue,
      ) +
      plaque(-58, 30, '#22394F'),
  },
  gate: {
    width: 244,
    height: 200,
    draw: () =>
      rampart(206, 62, 46) +
      group('translate(0 -62)', hall(0, [[134, 36, 5, 50]], tiles.grey)) +
      flags(90, -66, '#B5332E'),
  },
  treasury: {
    width: 180,
    height: 252,
    draw: () =>
      terrace(136, 14, 36) +
      hall(
        14,
        [
          [96, 42, 3, 28],
          [74, 28, 3, 26],
          [54, 24, 3, 32],
        ],
        tiles.jade,
      ) +
      finial(-190),
  },
  palace: {
    width: 330,
    height: 240,
    draw: () =>
      terrace(290, 26, 70) +
      hall(
        26,
        [
          [226, 52, 7, 44],
          [130, 28, 5, 44],
        ],
        tiles.gold,
      ) +
      plaque(-142, 34) +
      lanterns(80, -56, 0.9),
  },
  home: {
    width: 280,
    height: 178,
    draw: () =>
      rect(-130, -52, 260, 52, '#A8432F') +
      roof(-72, 126, 130, 18, tiles.gold) +
      terrace(120, 8, 40) +
      hall(8, [[100, 56, 3, 46]], tiles.gold) +
      plaque(-74, 30) +
      lanterns(80, -34, 0.8),
  },
  prison: {
    width: 236,
    height: 168,
    draw: () =>
      rampart(196, 84, 40, '#8F8A80') +
      line('M-10 0V-44M0 0V-50M10 0V-44', '#B9B2A4', 3) +
      both(rect(-78, -62, 28, 22, '#2A2322') + line('M-71 -62v22M-64 -62v22M-57 -62v22', '#B9B2A4', 2.4), 0) +
      group('translate(0 -86)', hall(0, [[90, 18, 3, 36]], tiles.grey, timber)),
  },
  tribunal: {
    width: 250,
    height: 190,
    draw: () =>
      terrace(210, 20, 54) +
      hall(20, [[166, 54, 5, 56]], tiles.grey) +
      plaque(-72, 36, '#7A231D') +
      both(
        circle(-94, -40, 15, '#B5392E', 'stroke="#E3B65A" stroke-width="3"') +
          circle(-94, -40, 9, '#F4E3BF') +
          line('M-104 -22L-98 -30M-84 -22L-90 -30', '#5A3A26', 4),
        0,
      ),
  },
  inn: {
    width: 270,
    height: 214,
    draw: () =>
      terrace(180, 10, 40) +
      hall(
        10,
        [
          [152, 46, 5, 32],
          [120, 40, 5, 46],
        ],
        tiles.red,
      ) +
      line('M-74 -92H74M-74 -84H74', '#E3B65A', 2.4) +
      [-60, -30, 30, 60].map((x) => lantern(x, -48, 0.85)).join('') +
      flag(96, 0, '#D9972F', 1.2),
  },
  cabinet: {
    width: 250,
    height: 206,
    draw: () =>
      terrace(200, 22, 50) +
      hall(
        22,
        [
          [160, 46, 5, 38],
          [112, 24, 5, 40],
        ],
        tiles.plum,
      ) +
      plaque(-126, 30, '#48304E') +
      lanterns(62, -44, 0.8),
  },
  alliance: {
    width: 230,
    height: 236,
    draw: () =>
      terrace(200, 14, 44) +
      group('translate(0 -14)', terrace(168, 14, 38)) +
      wall(-28, 110, 42, 5, lacquer) +
      dome(-112, 84, 46, tiles.blue) +
      wall(-108, 66, 16, 3, lacquer) +
      dome(-152, 60, 32, tiles.blue) +
      dome(-188, 38, 34, tiles.blue) +
      finial(-186) +
      flags(100, -14, '#2F7A60', 0.8),
  },
  library: {
    width: 230,
    height: 232,
    draw: () =>
      terrace(180, 14, 42) +
      hall(
        14,
        [
          [146, 44, 5, 30],
          [110, 30, 5, 28],
          [76, 24, 3, 36],
        ],
        tiles.jade,
      ) +
      plaque(-56, 28, '#245146'),
  },
  pier: {
    width: 250,
    height: 160,
    draw: () =>
      path('M-120 0Q-100 -14 0 -12T120 0Z', '#8C6242') +
      line('M-96 -4V8M-60 -8V6M60 -8V6M96 -4V8', '#6B4A33', 5) +
      at(
        -20,
        -10,
        1,
        both(line('M-46 0V-48M-18 0V-48', '#B5392E', 5), 0) +
          rect(-50, -14, 100, 6, '#8C5A3C') +
          line('M-48 -18v-8M-38 -18v-8M-28 -18v-8M28 -18v-8M38 -18v-8M48 -18v-8', '#D9694E', 2.4) +
          roof(-104, 26, 64, 54, tiles.jade),
      ) +
      at(
        76,
        -6,
        0.9,
        path('M-34 -10H34Q30 4 16 4H-18Q-30 4 -34 -10Z', '#7A4A30') +
          path('M-20 -12Q0 -38 20 -12Z', '#C9A468') +
          line('M-10 -12Q0 -30 10 -12', '#8C6A3C', 2),
      ) +
      plant(willow, -100, -4, 0.9),
  },
  archway: {
    width: 210,
    height: 180,
    draw: () =>
      both(rect(-84, -14, 18, 14, '#CBBB98') + rect(-40, -14, 18, 14, '#CBBB98'), 0) +
      both(line('M-75 -12V-96M-31 -12V-122', '#B5392E', 10), 0) +
      rect(-84, -92, 168, 12, '#2F5F54') +
      line('M-78 -86H78', gold.base, 3, 'stroke-dasharray="4 8"') +
      rect(-40, -122, 80, 30, '#2F5F54') +
      plaque(-118, 44) +
      both(group('translate(-62 0)', roof(-116, 14, 32, 22, tiles.blue)), 0) +
      roof(-152, 34, 62, 32, tiles.gold),
  },
  fort: {
    width: 264,
    height: 226,
    draw: () =>
      path('M-116 0Q-112 -52 -78 -58Q-60 -92 -16 -84Q30 -96 56 -66Q96 -62 116 0Z', '#8A7E72') +
      path('M-108 0Q-100 -42 -72 -48Q-56 -78 -20 -74Q-52 -44 -50 0Z', '#B3A690') +
      path('M-20 0V-22Q-20 -44 2 -44Q24 -44 24 -22V0Z', '#2E1A1A') +
      ellipse(2, -4, 18, 9, '#E2703C', 'opacity=".8"') +
      at(
        2,
        -80,
        0.92,
        hall(
          0,
          [
            [92, 36, 3, 26],
            [58, 24, 3, 34],
          ],
          tiles.grey,
        ),
      ) +
      flag(-66, -54, '#B5332E', 0.9) +
      plant(pine, 92, -16, 0.7),
  },
  camp: {
    width: 250,
    height: 120,
    draw: () =>
      tent(-66, 0.8, '#C9A468') +
      tent(66, 0.8, '#B98E5A') +
      tent(0, 1.05, '#E0C48C') +
      flag(112, 0, '#B5332E', 0.9),
  },
  hut: {
    width: 250,
    height: 138,
    draw: () =>
      plant(bamboo, 78, 0, 1) +
      hall(4, [[104, 44, 3, 46]], tiles.thatch, timber) +
      plant(rock, -80, 0, 0.8) +
      plant(pine, -84, -2, 0.9),
  },
  harbour: {
    width: 290,
    height: 170,
    draw: () =>
      at(-76, 0, 1, hall(4, [[84, 44, 3, 40]], tiles.blue, timber)) +
      at(
        52,
        -4,
        1,
        line('M0 -20V-150M-44 -20V-104', '#6B4A33', 5) +
          path('M4 -144Q54 -128 60 -44H4Z', '#F1E2C0') +
          path('M-40 -100Q-14 -88 -10 -42H-40Z', '#E0A33E') +
          line('M4 -118Q40 -112 50 -112M4 -92Q40 -88 56 -88M4 -66Q40 -64 59 -64', '#B99A62', 2) +
          path('M-76 -30H76Q68 4 44 4H-44Q-66 4 -76 -30Z', '#8A3B2A') +
          line('M-72 -22H71', gold.base, 3),
      ),
  },
  market: {
    width: 240,
    height: 130,
    draw: () =>
      awning(-70, '#B5392E') +
      awning(70, '#3E826D') +
      group('translate(0 4)', awning(0, '#C48C38')) +
      line('M-112 0V-92M112 0V-92M-112 -88Q0 -62 112 -88', '#6B4A33', 3) +
      [-66, -22, 22, 66].map((x) => lantern(x, -62 - Math.abs(x) / 9, 0.8)).join(''),
  },
  office: {
    width: 264,
    height: 170,
    draw: () =>
      terrace(180, 14, 44) +
      hall(14, [[146, 50, 5, 50]], tiles.blue) +
      plaque(-60, 32, '#22394F') +
      both(plant(bamboo, -104, 0, 0.8), 0),
  },
  nursery: {
    width: 270,
    height: 180,
    draw: () =>
      plant(blossom, -100, 0, 1.1) +
      terrace(160, 12, 40) +
      hall(12, [[126, 46, 3, 50]], tiles.jade) +
      line('M52 -112Q84 -120 96 -150', '#7A5A40', 1.4) +
      path('M96 -178L112 -156L96 -140L80 -156Z', '#E0603F') +
      path('M96 -178L112 -156H96Z', '#F3CB6C') +
      line('M96 -140q-8 8 0 14q8 6 0 14', '#C4392E', 2.4),
  },
  matchmaker: {
    width: 284,
    height: 186,
    draw: () =>
      terrace(170, 14, 42) +
      hall(14, [[130, 50, 5, 54]], tiles.red) +
      path('M-56 -62Q-28 -42 0 -60Q28 -42 56 -62L56 -56Q28 -32 0 -50Q-28 -32 -56 -56Z', '#E0452F') +
      circle(0, -56, 9, '#E0452F') +
      circle(0, -56, 4, gold.light) +
      lanterns(66, -36) +
      plant(blossom, 96, 0, 0.9),
  },
  gatehouse: {
    width: 260,
    height: 160,
    draw: () =>
      hall(6, [[150, 46, 5, 46]], tiles.grey, plaster) +
      rect(-18, -40, 36, 36, '#7A231D') +
      line('M0 -40V-4', '#3A1613', 2) +
      lanterns(40, -34) +
      plant(pine, 92, 0, 0.8),
  },
};

/** Maps entries of the main scenes to their buildings. */
const names: Record<string, string> = {
  arena: 'gate',
  school: 'academy',
  adventure: 'fort',
  yamen: 'tribunal',
  find: 'pier',
  clan: 'alliance',
  imperialAcademy: 'library',
  crusade: 'camp',
  exile: 'hut',
  trade: 'harbour',
  bar: 'inn',
  ranking: 'archway',
  shop: 'market',
  relative: 'gatehouse',
  task: 'office',
  manage: 'treasury',
  beauty: 'court',
  child: 'nursery',
  marry: 'matchmaker',
};

/** A building without a drawing of its own. Roof, storeys, width and surroundings follow from its number. */
function genericBuilding(id: number): Building {
  const digit = digits(id);
  const colors = pick([tiles.red, tiles.blue, tiles.grey, tiles.jade, tiles.plum, tiles.thatch], digit(0));
  const bays = digit(2) % 2 ? 3 : 5;
  const width = bays * 26 + 24;
  const storeys: [number, number, number, number][] = [[width, 46, bays, 38 + digit(5) * 2]];
  if (digit(1) % 2) storeys.push([Math.round(width * 0.58), 24, 3, 34]);
  const look = colors === tiles.thatch ? timber : pick([lacquer, lacquer, plaster], digit(4));
  const company = pick(
    [
      () => flags(width / 2 + 10, 0, '#B5332E', 0.8),
      () => lanterns(width / 2 - 16, -34, 0.8),
      () => plant(pine, width / 2 + 22, 0, 0.9),
      () => plant(blossom, -width / 2 - 20, 0, 0.9),
    ],
    digit(3),
  );
  return {
    width: width + 104,
    height: storeys.length > 1 ? 206 : 158,
    draw: () => terrace(width + 34, 12, 40) + hall(12, storeys, colors, look) + company(),
  };
}

export const buildingNames = [
  ...new Set([...Object.keys(names), 'throne', 'palace', 'home', 'prison', 'cabinet']),
];

const find = (name: string): Building | undefined => buildings[names[name] ?? name];

/** A building in a larger scene, with the middle of its base at `x`, `y`. */
export const building = (name: string, x: number, y: number, scale = 1): string =>
  at(x, y, scale, find(name)?.draw() ?? '');

export const heightOf = (name: string): number => find(name)?.height ?? 0;

const ground = 10;

/** A building alone, horizontally centered, with its base `ground` above the lower edge. */
export function buildingPicture(name: string): Picture {
  const { width, height, draw } = find(name) ?? genericBuilding(numberOf(name));
  const shadow = fade(0.3, ellipse(0, -2, width * 0.47, ground, '#4A4A2E'));
  return { width, height: height + ground, svg: group(`translate(${width / 2} ${height})`, shadow + draw()) };
}
