import { both, circle, ellipse, fade, gold, group, line, path, rect } from '../../kit';
import { hand } from '../../people/cloth';
import { headOf } from '../../people/figure';
import { man } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { boat, waterLantern } from '../bits';
import { lantern } from '../masonry';
import { at, cloud, copy, define, farPagoda, glow, mist, mountains, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;

const him = man(12, {
  role: 'general',
  age: 'mature',
  mood: 'smile',
  turn: 0,
  hat: 'bald',
  beard: 'moustache',
  skin: ['#F0C49C', '#D0976E'],
});

const robe = ['#B5392E', '#74201C'] as const;

/** The admiral's helmet: a wok with a ladle as plume. */
const wok =
  group(
    'translate(34 -846) rotate(16)',
    line('M0 10V-66', '#B58A3C', 12) +
      ellipse(0, -84, 34, 27, '#E3B65A') +
      ellipse(-3, -88, 22, 15, '#8E5F1F'),
  ) +
  both(line('M-112 -752Q-158 -768 -146 -728Q-134 -712 -108 -728', '#2B2426', 11), 0) +
  path('M-124 -732C-118 -820 -66 -862 0 -862C66 -862 118 -820 124 -732Q0 -778 -124 -732Z', '#4A4246') +
  path('M30 -860C84 -848 118 -810 124 -732Q96 -746 66 -752Q78 -820 30 -860Z', '#2F292D') +
  line('M-84 -790Q-64 -836 -22 -846', '#8C8086', 8) +
  line('M-128 -728Q0 -780 128 -728', gold.base, 15) +
  line('M-126 -731Q0 -783 126 -731', gold.light, 4) +
  circle(0, -762, 17, '#8C1F1A', `stroke="${gold.light}" stroke-width="4"`);

const rice =
  path('M-56 -10Q-40 -62 0 -62Q40 -62 56 -10Z', '#FFFBF0') +
  line('M-30 -26h1M-8 -44h1M14 -24h1M28 -38h1M-14 -14h1M34 -16h1', '#E0CFAE', 7) +
  path('M-64 -14H64Q56 44 24 50V62H-24V50Q-56 44 -64 -14Z', '#3F7F9A') +
  path('M20 -14H64Q56 44 24 50V62H6Q34 20 20 -14Z', '#28596F') +
  line('M-62 -13H62', '#DDF0F0', 6) +
  line('M-44 16q11 -12 22 0t22 0t22 0t22 0', '#DDF0F0', 4);

const arm =
  path(
    'M-130 -556C-240 -566 -338 -480 -372 -388C-388 -330 -344 -292 -296 -308C-244 -330 -214 -390 -184 -430Z',
    robe[0],
  ) +
  path(
    'M-372 -388C-388 -330 -344 -292 -296 -308C-244 -330 -214 -390 -184 -430Q-280 -340 -372 -388Z',
    robe[1],
    'opacity=".6"',
  ) +
  path('M-384 -396Q-356 -330 -288 -316L-300 -280Q-382 -292 -404 -376Z', gold.base) +
  path('M-118 -566C-214 -578 -286 -512 -306 -440Q-226 -414 -150 -462Z', '#57474A') +
  line('M-304 -444Q-226 -418 -152 -464M-272 -500Q-210 -474 -140 -510', gold.base, 7);

/** The admiral of the river fleet, with the feet at 0,0. */
export const bao =
  path(
    'M-170 -540C-280 -440 -330 -200 -330 -30Q-200 10 0 4Q200 10 330 -30C330 -200 280 -440 170 -540Z',
    '#35507A',
  ) +
  path('M170 -540C280 -440 330 -200 330 -30Q260 -6 190 0C250 -200 230 -420 170 -540Z', '#22365A') +
  path(
    'M-120 -560C-214 -540 -254 -470 -272 -380C-296 -250 -272 -130 -204 -60L-196 0H196L204 -60C272 -130 296 -250 272 -380C254 -470 214 -540 120 -560Z',
    robe[0],
  ) +
  path(
    'M120 -560C214 -540 254 -470 272 -380C296 -250 272 -130 204 -60L196 0H90C220 -130 240 -400 120 -560Z',
    robe[1],
    'opacity=".55"',
  ) +
  line('M-206 -64Q0 -10 206 -64', gold.base, 7) +
  path('M-282 -258Q0 -164 282 -258L274 -196Q0 -96 -274 -196Z', '#3E826D') +
  line('M-282 -258Q0 -164 282 -258M-274 -196Q0 -96 274 -196', gold.base, 6) +
  circle(0, -180, 48, gold.dark) +
  circle(0, -183, 45, gold.base) +
  at(
    0,
    -186,
    0.62,
    path('M-40 -14H40Q36 26 14 30V36H-14V30Q-36 26 -40 -14Z', '#7A231D') +
      line('M-14 -28q8 -10 0 -20M14 -28q8 -10 0 -20', '#7A231D', 7),
  ) +
  line('M-352 -24V-690', '#6B4632', 19) +
  line('M-357 -24V-690', '#A9784E', 6) +
  ellipse(-352, -742, 66, 76, gold.dark) +
  ellipse(-354, -746, 63, 73, '#E9BE62') +
  ellipse(-350, -738, 45, 54, '#A86F16') +
  ellipse(-354, -728, 41, 42, '#F6DA8C', 'opacity=".5"') +
  both(arm, 0) +
  group('translate(-346 -322) scale(3)', hand(0, 0, 8, [him.skin[0], him.skin[1]])) +
  at(342, -356, 1.16, rice) +
  group('translate(352 -296) scale(-3 3)', hand(0, 0, 60, [him.skin[0], him.skin[1]])) +
  ellipse(0, -566, 140, 70, him.skin[1]) +
  both(ellipse(-58, -612, 46, 42, him.skin[0]), 0) +
  ellipse(0, -584, 84, 34, him.skin[0]) +
  group('translate(-238 -868) scale(2.38 2.06)', headOf(him)) +
  path('M-128 -590Q0 -492 128 -590Q162 -430 104 -334Q0 -262 -104 -334Q-162 -430 -128 -590Z', '#FFF6E0') +
  path('M128 -590Q162 -430 104 -334Q60 -304 14 -298Q110 -420 92 -562Z', '#E4CFA4') +
  line('M-128 -590Q0 -492 128 -590', '#C4392E', 12) +
  line('M-112 -340Q0 -268 112 -340', '#C4392E', 7) +
  at(
    0,
    -410,
    1.5,
    path('M-42 14Q-40 -22 0 -26Q40 -22 42 14Q0 28 -42 14Z', '#F6D9A8') +
      line('M-42 14Q0 28 42 14M-24 -14q6 10 2 18M0 -25v20M24 -14q-6 10 -2 18', '#B5743E', 4),
  ) +
  wok;

const figure = (): Picture => ({ width: 860, height: 980, svg: group('translate(430 972)', bao) });

const dish = (color: string, food: string) =>
  ellipse(0, 2, 74, 15, '#4A1A1C', 'opacity=".35"') +
  path('M-70 -16H70Q56 6 30 6H-30Q-56 6 -70 -16Z', color) +
  ellipse(0, -16, 70, 11, '#FFF8E8') +
  food;

const duck =
  path('M-48 -18Q-52 -60 -6 -62Q44 -62 50 -18Z', '#C9682C') +
  path('M10 -62Q44 -56 50 -18H22Q32 -44 10 -62Z', '#93421C') +
  path('M34 -34Q66 -50 70 -32Q64 -22 44 -22Z', '#C9682C') +
  circle(72, -38, 7, '#FFF3D6') +
  line('M-30 -42Q-14 -54 6 -52', '#F3AE66', 6);
const buns =
  [-36, 0, 36].map((x) => circle(x, -30, 21, '#FFFBF0')).join('') +
  circle(-18, -52, 20, '#FFF6E4') +
  circle(18, -52, 20, '#FFFBF0') +
  line('M-42 -38q6 6 12 0M-6 -38q6 6 12 0M30 -38q6 6 12 0M-24 -60q6 6 12 0M12 -60q6 6 12 0', '#D9BE94', 3);
const fish =
  path('M-62 -24Q-20 -58 30 -30L62 -50L58 -10L30 -24Q-20 -4 -62 -24Z', '#E08A4A') +
  circle(-40, -28, 4, '#2A1D18') +
  line('M-18 -40q8 12 0 24M0 -42q8 14 0 26', '#A8542A', 3) +
  line('M-10 -48l16 -8M8 -46l16 -6', '#5F9A5A', 5);

/** A pile of empty bowls. */
const emptyBowls = (count: number) =>
  Array.from({ length: count }, (_, i) =>
    at(
      Math.round(Math.sin(i * 1.7) * 5),
      -i * 19,
      1,
      path('M-42 -26H42Q36 -2 18 2H-18Q-36 -2 -42 -26Z', i % 3 ? '#F2E7CF' : '#5E94A8') +
        path('M14 -26H42Q36 -2 18 2H6Q24 -10 14 -26Z', '#7A5640', 'opacity=".3"') +
        line('M-41 -25H41', i % 3 ? '#5E94A8' : '#F2E7CF', 4),
    ),
  ).join('');

/** The long table in front of the admiral. It hides his boots. */
const feast = (): Picture => ({
  width,
  height: 440,
  svg:
    at(54, 196, 1.1, emptyBowls(8)) +
    at(146, 200, 1.05, emptyBowls(5)) +
    at(672, 196, 1.1, emptyBowls(7)) +
    wash('M-10 190H730V226H-10Z', '#E4614A', '#B5392E') +
    wash(
      `M-10 222H730V400${Array.from({ length: 8 }, (_, i) => `Q${684 - i * 92} ${i % 2 ? 422 : 428} ${638 - i * 92} 400`).join('')}Z`,
      '#9C2B24',
      '#6B1A18',
    ) +
    line('M0 224H720', gold.light, 4) +
    at(256, 208, 1.05, dish('#4F8AA0', buns)) +
    at(412, 214, 1.15, dish('#3E826D', duck)) +
    at(566, 208, 1, dish('#8A4A6A', fish)) +
    fade(
      0.55,
      line(
        'M240 120q-14 -20 0 -40t0 -34M276 116q-14 -20 0 -38t0 -30M400 122q-14 -20 0 -40t0 -34',
        '#FFF8E6',
        7,
      ),
    ),
});

const wire = (y: number, sag: number, count: number, scale: number) =>
  line(`M-10 ${y}Q360 ${y + sag * 2} 730 ${y}`, '#3A1F2C', 4) +
  Array.from({ length: count }, (_, i) => {
    const q = (i + 0.5) / count;
    return lantern(Math.round(720 * q), Math.round(y + sag * 4 * q * (1 - q) + 16 * scale), scale, true);
  }).join('');

const planks = line(
  `M0 1080H720M0 1130H720M0 1196H720M0 1280H720M0 1390H720${[90, 250, 430, 600].map((x) => `M${x} 1030V1080M${x + 80} 1080V1130M${x} 1130V1196M${x + 60} 1196V1280`).join('')}`,
  '#3E2430',
  3,
  'opacity=".5"',
);

/** The quay in the evening. */
const evening = (): Picture => ({
  width,
  height,
  svg:
    wash(`M0 0H${width}V860H0Z`, '#2B2748', '#E0805E') +
    glow(400, 590, 460, 460, '#FFD79A', 0.7) +
    circle(400, 560, 306, '#FFE6B4', 'opacity=".25"') +
    circle(400, 560, 262, '#FFE9BC') +
    circle(400, 560, 228, 'none', 'stroke="#F3C987" stroke-width="7"') +
    cloud(80, 560, 1.3, '#F6B98E', 0.6) +
    cloud(668, 480, 1.1, '#F6B98E', 0.6) +
    mountains(width, 850, 210, '#5A3A5E', 5, 0.85) +
    farPagoda(96, 800, 1.3, '#3E2A48') +
    mist(300, 830, 460, 34, 0.6, '#FFC594') +
    wash(`M0 830H${width}V1040H0Z`, '#B9686A', '#33264C') +
    glow(400, 880, 260, 50, '#FFE0A4', 0.8) +
    line(
      Array.from({ length: 22 }, (_, i) => `M${(i * 137) % 720} ${846 + ((i * 41) % 150)}q16 -6 32 0`).join(
        '',
      ),
      '#FFD9A4',
      3,
      'opacity=".6"',
    ) +
    define('supper', boat) +
    copy('supper', 70, 880, 1) +
    copy('supper', 664, 900, 1.2) +
    define('wish', waterLantern) +
    [24, 150, 230, 560, 600, 706].map((x, i) => copy('wish', x, 920 + ((i * 29) % 60), 0.8)).join('') +
    wire(300, 60, 7, 2.3) +
    rect(0, 1020, width, 14, '#E9C79A') +
    wash(`M0 1032H${width}V${height}H0Z`, '#9C6654', '#3E2434') +
    planks +
    glow(360, 1060, 420, 120, '#FFC98A', 0.45) +
    glow(360, height, 620, 320, '#1E0F1E', 0.7),
});

export const families: Family[] = [familyOf('dinner', 'scene/dinner/', { bao: figure, feast, evening })];
