import { circle, gold, line, mirror, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { skin } from '../../things/skins/shapes';
import { boat } from '../bits';
import { at, farPagoda, glow, grove, mist, mountains, pine, rock, wash, willow } from '../nature';
import { tall } from '../outdoor';
import { lotus, ripples } from '../panorama';

const { width, height } = tall;

/** The background of the chat: the open side of a tea house above a lake. */
function teahouse(): Picture {
  const carving = Array.from({ length: 12 }, (_, i) => `M${i * 60} 218h60v-26h-20v14h-20v-14h-20z`).join('');
  const glints = Array.from(
    { length: 9 },
    (_, i) => `M${170 - 54 + i * 4} ${716 + i * 14 + i * i}h${108 - i * 8}`,
  ).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V700H0Z`, '#E9B183', '#FBEBCB') +
      glow(170, 470, 360, 330, '#FFF3D0', 0.9) +
      circle(170, 470, 62, '#FFF8E2') +
      mountains(width, 700, 250, '#B79C98', 23, 0.5) +
      mist(500, 600, 320, 50, 0.7) +
      mountains(width, 716, 130, '#7F9A98', 9, 0.7) +
      farPagoda(596, 664, 1.1, '#7C8F90') +
      mist(160, 690, 360, 34, 0.8) +
      wash(`M0 700H${width}V${height}H0Z`, '#D6DDC6', '#6F9C98') +
      line(glints, '#FFF8E2', 7, 'opacity=".5"') +
      ripples([
        [60, 760],
        [420, 790],
        [590, 860],
        [130, 930],
        [330, 1010],
        [620, 1080],
        [70, 1160],
      ]) +
      at(552, 936, 0.8, boat) +
      grove([
        [willow, 24, 820, 1.5],
        [rock, 60, 826, 0.8],
        [pine, 708, 770, 1.1],
      ]) +
      at(
        0,
        0,
        2,
        lotus([
          [30, 520],
          [316, 505],
          [70, 560],
          [270, 570],
          [340, 600],
          [20, 640],
        ]),
      ) +
      rect(0, 0, width, 192, '#5C1915') +
      rect(0, 192, width, 26, '#3A100E') +
      line(carving, gold.dark, 4) +
      line(`M0 192H${width}M0 220H${width}`, '#D9A441', 3),
  };
}

/** A speech bubble. Its tail is at the start, or at the end for the player's own messages. */
function speech(fill: string, edge: string, isOwn = false): Picture {
  const outline = 'M38 2H62Q78 2 78 18V62Q78 78 62 78H38Q22 78 22 62V46L3 32L22 27V18Q22 2 38 2Z';
  const shape =
    path(outline, '#28100A', 'opacity=".22" transform="translate(0 4)"') +
    path(outline, fill, `stroke="${edge}" stroke-width="3" stroke-linejoin="round"`);
  return skin({
    size: [80, 80],
    slice: isOwn ? [18, 48, 40, 20] : [40, 48, 18, 20],
    bleed: 4,
    svg: isOwn ? mirror(shape, 40) : shape,
  });
}

/** The background of a marriage proposal in the chat. */
function silk(): Picture {
  const knot = (x: number) =>
    line(
      `M${x} 24l12 12-12 12-12-12zM${x} 12l12 12-12 12-12-12zM${x} 48v26M${x - 5} 52v18M${x + 5} 52v18`,
      '#F6DC94',
      3,
      'opacity=".42"',
    );
  return skin({
    size: [160, 160],
    slice: [60, 60, 60, 60],
    bleed: 12,
    svg:
      rect(-4, 2, 168, 168, '#28100A', 'rx="24" opacity=".28"') +
      wash('M20 0H140Q160 0 160 20V140Q160 160 140 160H20Q0 160 0 140V20Q0 0 20 0Z', '#D9482F', '#8F1F1A') +
      rect(1.5, 1.5, 157, 157, 'none', 'rx="19" stroke="#4E1513" stroke-width="3"') +
      rect(6, 6, 148, 148, 'none', `rx="14" stroke="${gold.base}" stroke-width="3"`) +
      rect(12, 12, 136, 136, 'none', `rx="9" stroke="${gold.base}" stroke-width="1.4" opacity=".6"`) +
      knot(134),
  });
}

/** The sign of a marriage proposal: two separate hearts. */
const single = (): Picture => ({
  width: 72,
  height: 72,
  svg:
    circle(36, 37, 33, '#4E1513') +
    circle(36, 35, 33, gold.base) +
    circle(36, 35, 29, '#FFF3D6') +
    path('M36 56Q14 40 16 27Q18 17 27 18Q33 19 36 26Q39 19 45 18Q54 17 56 27Q58 40 36 56Z', '#C4392E') +
    line('M23 30Q23 25 28 24', '#FFC9B0', 4),
});

export const families: Family[] = [
  familyOf('chat', '', {
    'scene/teahouse': teahouse,
    'chat/speech': () => speech('#FFF8E6', '#8E5F3A'),
    'chat/speechOwn': () => speech('#DCEBD6', '#3E826D', true),
    'chat/speechCard': () => speech('#FBE6B0', '#B9792A'),
    'chat/silk': silk,
    'chat/single': single,
  }),
];
