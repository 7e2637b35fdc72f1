import { both, circle, ellipse, fade, gold, group, line, path, rect, silhouette } from '../../kit';
import { mask, regalia } from '../../people/opera';
import { type Family, familyOf, type Picture } from '../../picture';
import { lantern, plaque, roof, tiles } from '../masonry';
import { at, bamboo, cloud, define, dice, glow, grove, mist, mountains, pine, wash } from '../nature';
import { tall } from '../outdoor';
import { tufts } from '../panorama';

const { width, height } = tall;

/** One half of the curtain, tied to its column. */
const curtain =
  path('M-10 260H300C290 420 220 560 96 640C110 760 120 900 128 1010H-10Z', '#A92D23') +
  path(
    'M60 260H120C130 430 90 560 44 640C50 760 56 900 56 1010H16C20 880 20 760 20 640C60 540 70 400 60 260Z',
    '#7A1A18',
    'opacity=".7"',
  ) +
  path('M190 260H236C226 420 170 540 92 622L70 610C150 520 196 400 190 260Z', '#7A1A18', 'opacity=".7"') +
  path('M270 260H300C290 420 220 560 96 640L92 622C200 540 262 410 270 260Z', '#E4614A', 'opacity=".8"') +
  path('M100 650C112 760 122 900 128 1010H108C104 890 96 760 84 656Z', '#E4614A', 'opacity=".8"') +
  line('M300 262C290 420 220 560 97 640C110 760 120 900 128 1008', gold.base, 6) +
  path('M-10 614Q60 662 104 626L108 656Q60 698 -10 652Z', gold.base) +
  line('M-10 622Q60 668 104 634', gold.light, 3) +
  line('M92 652V700', gold.base, 5) +
  line('M92 700V736', '#F9E3A4', 15);

const column =
  wash('M-14 240H40V1040H-14Z', '#C4473A', '#6E1A18') +
  rect(24, 240, 16, 800, '#4A1012', 'opacity=".4"') +
  rect(-18, 1010, 64, 34, '#E3CFA6', 'rx="6"') +
  line('M8 250V1004', '#F0A080', 4, 'opacity=".5"');

/** The cloth along the upper edge of the stage. */
const valance =
  Array.from({ length: 5 }, (_, i) =>
    at(
      i * 144 + 72,
      268,
      1,
      path('M-74 0H74V40Q50 104 0 108Q-50 104 -74 40Z', '#8C1F1A') +
        path(
          'M-30 0H-8Q-16 60 -6 107Q-30 104 -44 88Q-26 50 -30 0ZM24 0H44Q48 50 40 92Q26 102 14 106Q30 60 24 0Z',
          '#5F1413',
          'opacity=".7"',
        ) +
        line('M-74 40Q-50 104 0 108Q50 104 74 40', gold.base, 6) +
        line('M0 110V140', gold.light, 10),
    ),
  ).join('') +
  rect(0, 232, width, 44, '#2F5F54') +
  line(`M0 254H${width}`, gold.base, 5, 'stroke-dasharray="10 18"') +
  line(`M0 274H${width}`, gold.base, 5);

/** An embroidered cloud on the backdrop. */
const backdropCloud = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    line(
      'M-80 0Q-84 -26 -56 -26Q-50 -58 -14 -50Q10 -76 40 -46Q76 -50 74 -18Q96 -16 92 0M-56 -4Q-34 -6 -38 -22M10 -4Q36 -8 30 -28M-92 14H104M-60 28H70',
      '#F0CE7C',
      5,
    ),
  );

const rays = Array.from({ length: 24 }, (_, i) =>
  group(
    `translate(360 640) rotate(${i * 15})`,
    path(`M-15 -276L0 ${i % 2 ? -330 : -372}L15 -276Z`, '#F0B93C'),
  ),
).join('');

const backdrop =
  wash(`M0 232H${width}V960H0Z`, '#1F4A5E', '#3F8078') +
  backdropCloud(150, 480, 0.9) +
  backdropCloud(590, 430, 0.8) +
  backdropCloud(120, 780, 1) +
  backdropCloud(610, 800, 0.9) +
  fade(0.5, rays) +
  circle(360, 640, 268, '#E9A53C') +
  circle(360, 640, 252, '#FBE3A6') +
  circle(
    360,
    640,
    226,
    'none',
    'stroke="#E9A53C" stroke-width="5" stroke-dasharray="2 14" stroke-linecap="round"',
  ) +
  glow(360, 600, 330, 360, '#FFF6D8', 0.85);

const boards =
  wash(`M0 936H${width}V1150H0Z`, '#D08A56', '#8A4A34') +
  line(
    'M0 962H720M0 996H720M0 1040H720M0 1096H720M360 936V1150M250 936L180 1150M470 936L540 1150M140 936L0 1150M580 936L720 1150',
    '#5F2E24',
    3,
    'opacity=".45"',
  ) +
  ellipse(360, 984, 250, 40, '#FFE9B4', 'opacity=".75"') +
  ellipse(360, 984, 190, 26, '#C4392E') +
  ellipse(360, 984, 172, 21, 'none', `stroke="${gold.light}" stroke-width="3"`);

/** The front edge of the stage, with its lamps. */
const apron =
  wash(`M0 1142H${width}V1250H0Z`, '#8C1F1A', '#4E1210') +
  line(`M0 1142H${width}`, gold.base, 10) +
  line(
    Array.from({ length: 12 }, (_, i) => `M${i * 64 + 2} 1170h26v26h-13v-13`).join(''),
    gold.base,
    4,
    'opacity=".7"',
  ) +
  Array.from({ length: 7 }, (_, i) => {
    const x = 48 + i * 104;
    return (
      glow(x, 1112, 60, 70, '#FFD27A', 0.8) +
      path(`M${x - 20} 1142Q${x - 22} 1112 ${x} 1110Q${x + 22} 1112 ${x + 20} 1142Z`, '#F2A23C') +
      ellipse(x, 1124, 9, 13, '#FFF3C4')
    );
  }).join('') +
  wash(`M0 1250H${width}V${height}H0Z`, '#2A1A2A', '#120A14');

/** Painted beams above the stage, visible only on tall screens. */
const eaves =
  wash(`M0 0H${width}V240H0Z`, '#2A1018', '#7A211D') +
  line(Array.from({ length: 13 }, (_, i) => `M${i * 60} 0V150`).join(''), '#4A1512', 26) +
  rect(0, 150, width, 64, '#B5392E') +
  line(`M0 150H${width}M0 214H${width}`, gold.base, 5) +
  line(Array.from({ length: 9 }, (_, i) => `M${i * 90 - 20} 182q20 -24 40 0t40 0`).join(''), gold.light, 5) +
  rect(0, 214, width, 20, '#2A0F14');

/** The stage of the Midnight Opera with an open curtain. The middle is free for the queen. */
const stage = (): Picture => ({
  width,
  height,
  svg:
    rect(0, 0, width, height, '#1B1226') +
    eaves +
    backdrop +
    boards +
    both(curtain, 360) +
    both(column, 360) +
    valance +
    both(lantern(64, 440, 3, true), 360) +
    apron,
});

/** The silhouette of a dancer in costume, with the feet at 100, 700. */
const dancer = silhouette(
  regalia +
    line('M46 56h0M45 32h0M58 8h0M78 -10h0M100 -20h0M122 -10h0M142 8h0M155 32h0M154 56h0', '#6B1418', 21) +
    path(
      'M100 -20Q166 0 154 62L131 78Q134 122 114 136V154Q146 162 150 186L132 306L190 690Q100 716 10 690L68 306L50 186Q54 162 86 154V136Q66 122 69 78L46 62Q34 0 100 -20Z',
      '#6B1418',
    ) +
    path(
      'M62 168L-34 236L-84 120Q-96 112 -106 124L-62 286Q-44 306 -20 294L74 238ZM-106 124Q-176 150 -166 250T-214 400Q-152 380 -128 290T-84 140Z',
      '#6B1418',
    ) +
    path(
      'M138 168L208 262L290 226Q304 224 304 238L216 318Q196 326 180 310L126 236ZM304 232Q340 300 310 380T330 520Q274 470 276 390T276 246Z',
      '#6B1418',
    ),
  '#6B1418',
);
const shadow = (x: number, y: number, scale: number, opacity: number, way = 1) =>
  `<use href="#dancer" opacity="${opacity}" transform="translate(${x - way * 100 * scale} ${y - 700 * scale}) scale(${way * scale} ${scale})"/>`;

const folds = (from: number, to: number, top: number, foot: number) =>
  Array.from({ length: 9 }, (_, i) => {
    const x = from + ((to - from) / 9) * i;
    return `M${x + 12} ${top}Q${x + 4} ${(top + foot) / 2} ${x + 8} ${foot}H${x + 26}Q${x + 24} ${(top + foot) / 2} ${x + 24} ${top}Z`;
  }).join('');

/** The audience: a cat, a hare and an owl. */
const cat =
  path('M-22 0Q-30 -34 -12 -46Q-18 -62 -16 -76L-6 -66H6L16 -76Q18 -62 12 -46Q30 -34 22 0Z', '#241826') +
  line('M20 -6Q44 -8 40 -32', '#241826', 8) +
  line('M-15 -74Q-18 -62 -13 -48Q-28 -36 -23 -6', '#F2A85C', 2.6);
const hare =
  path(
    'M-20 0Q-26 -30 -12 -42Q-18 -56 -10 -62Q-22 -96 -12 -100Q-2 -96 -3 -66H3Q2 -96 12 -100Q22 -96 10 -62Q18 -56 12 -42Q26 -30 20 0Z',
    '#2C1E2E',
  ) + line('M-12 -98Q-20 -92 -10 -62Q-17 -54 -12 -42Q-25 -30 -20 -4', '#F2A85C', 2.6);
const owl =
  path('M-20 0Q-28 -40 -18 -60L-20 -74L-8 -66H8L20 -74L18 -60Q28 -40 20 0Z', '#241826') +
  line('M-19 -72L-17 -60Q-27 -38 -20 -4', '#F2A85C', 2.6);

const bench = (x: number, y: number, w: number) =>
  rect(x - w / 2, y, w, 12, '#4A3040', 'rx="4"') +
  line(`M${x - w / 2 + 4} ${y + 1}H${x + w / 2 - 4}`, '#D98A5A', 2.5) +
  line(`M${x - w / 2 + 18} ${y + 12}v24M${x + w / 2 - 18} ${y + 12}v24`, '#33222E', 10);

/** The theatre at midnight, before the play. */
const theatre = (): Picture => ({
  width,
  height,
  svg:
    wash(`M0 0H${width}V900H0Z`, '#16203C', '#56708C') +
    Array.from({ length: 30 }, (_, i) =>
      circle((i * 197) % 720, (i * 83) % 520, 1.2 + (i % 3) * 0.7, '#FFF4D0', 'opacity=".8"'),
    ).join('') +
    glow(360, 350, 460, 420, '#F6E2B0', 0.55) +
    circle(360, 380, 262, '#F8EBC6') +
    fade(
      0.35,
      ellipse(250, 250, 40, 26, '#D9C690') +
        ellipse(500, 300, 30, 20, '#D9C690') +
        ellipse(440, 200, 22, 14, '#D9C690'),
    ) +
    cloud(110, 330, 1.2, '#8FA6BC', 0.7) +
    cloud(640, 290, 1, '#8FA6BC', 0.7) +
    mountains(width, 800, 300, '#33506A', 6, 0.95) +
    mountains(width, 840, 180, '#22384E', 11, 0.95) +
    wash(`M0 790Q360 750 720 790V${height}H0Z`, '#3C5A50', '#16242A') +
    mist(150, 800, 300, 30, 0.5, '#B4CBD2') +
    grove([
      [pine, 26, 850, 2.3],
      [pine, 700, 846, 2.4],
      [bamboo, 90, 866, 1.3],
      [bamboo, 640, 866, 1.3],
    ]) +
    glow(360, 720, 420, 280, '#FFA64D', 0.6) +
    rect(118, 430, 484, 412, '#3A1216') +
    wash('M132 440H588V832H132Z', '#FFC766', '#E4613A') +
    glow(360, 620, 230, 260, '#FFF1B8', 0.9) +
    define('dancer', dancer) +
    shadow(200, 832, 0.28, 0.4, -1) +
    shadow(520, 832, 0.28, 0.4) +
    shadow(360, 838, 0.46, 0.92) +
    path(folds(132, 588, 440, 832), '#A92D23', 'opacity=".2"') +
    line('M360 440V832', '#8C1F1A', 4, 'opacity=".6"') +
    line('M132 826H588', gold.base, 9, 'stroke-dasharray="5 5" style="stroke-linecap:butt"') +
    both(
      wash('M96 420H130V860H96Z', '#B5392E', '#5F1714') +
        line('M104 430V850', '#F0A080', 3, 'opacity=".6"') +
        rect(90, 842, 46, 22, '#C9B68A', 'rx="4"'),
      360,
    ) +
    rect(90, 424, 540, 30, '#2F5F54') +
    line('M96 439H624', gold.base, 5, 'stroke-dasharray="8 14"') +
    at(360, 0, 1, roof(296, 190, 318, 136, tiles.plum)) +
    at(360, 436, 1, plaque(-40, 112)) +
    both(lantern(66, 500, 3, true), 360) +
    wash('M60 860H660L684 906H36Z', '#B5734A', '#6E3A2C') +
    line('M60 861H660', '#F3C987', 6) +
    rect(36, 904, 648, 22, '#3A1A1C') +
    glow(360, 930, 400, 60, '#FFB765', 0.55) +
    bench(206, 954, 190) +
    bench(514, 954, 190) +
    at(160, 956, 0.86, cat) +
    at(250, 956, 0.8, hare) +
    at(470, 956, 0.86, owl) +
    at(560, 956, 0.78, cat),
});

/** The gong that starts the play. */
const gong = (): Picture => ({
  width: 260,
  height: 260,
  svg:
    glow(130, 130, 130, 130, '#FFE08C', 0.95) +
    circle(130, 137, 104, '#4A2A0C') +
    circle(130, 130, 104, '#E0A63C') +
    path('M130 26A104 104 0 0 1 130 234A122 122 0 0 0 130 26Z', '#A86F1A') +
    circle(130, 130, 92, 'none', 'stroke="#FBE7A8" stroke-width="4"') +
    circle(130, 130, 78, '#F3CB6C') +
    circle(130, 130, 70, 'none', 'stroke="#B57A1E" stroke-width="3"') +
    group('translate(130 130) scale(1.5) translate(-100 -99)', mask),
});

/** A paper ring with a torn inner edge. */
function rags(radius: number, depth: number, seed: number): string {
  const roll = dice(seed);
  const count = 34;
  const points = Array.from({ length: count }, (_, i) => {
    const turn = ((i + roll() * 0.5) / count) * 2 * Math.PI;
    const reach = radius - depth * (i % 2 ? 0.1 + roll() * 0.2 : 0.65 + roll() * 0.5);
    return `${Math.round(360 + Math.cos(turn) * reach)} ${Math.round(360 + Math.sin(turn) * reach)}`;
  });
  return `M${360 - radius} 360a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0ZM${points.join('L')}Z`;
}

/** A torn paper hoop, with bamboo behind it. */
const hoop = (): Picture => ({
  width: 720,
  height: 720,
  svg:
    circle(360, 370, 322, '#2A0F14', 'opacity=".5"') +
    `<defs><clipPath id="hoop"><circle cx="360" cy="360" r="306"/></clipPath></defs><g clip-path="url(#hoop)">${
      wash('M40 40H680V680H40Z', '#24405C', '#3E7A6C') +
      glow(360, 300, 300, 300, '#FFE6A8', 0.95) +
      grove([
        [bamboo, 110, 470, 3.1],
        [bamboo, 610, 480, 3.2],
        [bamboo, 210, 440, 2.4],
        [bamboo, 520, 440, 2.5],
      ]) +
      wash('M40 470Q360 420 680 470V700H40Z', '#6E9A62', '#2E5A48') +
      tufts([
        [120, 520],
        [200, 560],
        [300, 500],
        [440, 510],
        [520, 560],
        [600, 520],
      ])
    }</g>` +
    path(rags(310, 92, 5), '#D9BC86', 'fill-rule="evenodd"') +
    path(rags(310, 74, 9), '#FFF3D6', 'fill-rule="evenodd"') +
    circle(360, 360, 312, 'none', 'stroke="#5F1413" stroke-width="26"') +
    circle(360, 360, 312, 'none', 'stroke="#B5392E" stroke-width="18"') +
    circle(360, 360, 323, 'none', `stroke="${gold.base}" stroke-width="4"`) +
    circle(360, 360, 301, 'none', `stroke="${gold.base}" stroke-width="4"`),
});

export const families: Family[] = [
  familyOf('demonQueen', 'scene/demonQueen/', { stage, theatre, gong, hoop }),
];
