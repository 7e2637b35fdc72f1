import { circle, ellipse, gold, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { onlooker } from '../crowd';
import { lantern } from '../masonry';
import { at, glow, specks, sun, wash } from '../nature';

const width = 560;
const height = 200;
const street = 168;

/** A house front with a gate and a number plate. */
const front = (x: number, wall: string, tile: string, leaf: string, isAwake: boolean): string => {
  const half = 62;
  return at(
    x,
    street,
    1,
    rect(-half - 8, -98, 2 * half + 16, 98, wall) +
      path(
        `M${-half - 22} -96Q${-half - 4} -110 ${-half + 4} -128H${half - 4}Q${half + 4} -110 ${half + 22} -96Z`,
        tile,
      ) +
      line(`M${-half - 22} -96H${half + 22}`, gold.base, 3) +
      line(
        'M-44 -100L-38 -126M-22 -100L-19 -126M0 -100V-126M22 -100L19 -126M44 -100L38 -126',
        '#1B2A38',
        2,
        'opacity=".5"',
      ) +
      (isAwake ? glow(0, -40, 64, 60, '#FFD98A', 0.9) : '') +
      rect(-34, -78, 68, 78, '#3A1613') +
      (isAwake
        ? rect(-30, -74, 60, 74, '#FFD98A') + path('M-30 -74H-12V0L-30 0ZM30 -74H12V0H30Z', leaf)
        : rect(-30, -74, 29, 74, leaf) +
          rect(1, -74, 29, 74, leaf) +
          circle(-6, -36, 3, gold.light) +
          circle(6, -36, 3, gold.light)) +
      rect(40, -70, 18, 34, '#FBF3E0', `rx="2" stroke="${gold.dark}" stroke-width="2"`) +
      line('M45 -62h8M45 -54h8M45 -46h8', '#5A3A26', 3) +
      lantern(-50, -62, 1.5, isAwake),
  );
};

/** A lane at night. A guest stands in front of the only open gate. */
function lane(): Picture {
  return {
    width,
    height,
    svg:
      `<defs><clipPath id="lane"><rect width="${width}" height="${height}" rx="14"/></clipPath></defs><g clip-path="url(#lane)">` +
      wash(`M0 0H${width}V${street}H0Z`, '#24384E', '#7A6A88') +
      line(specks(11, 26, width, 60), '#FFF3D6', 2.6, 'opacity=".8"') +
      sun(490, 30, 16, '#F6EBC8') +
      wash(`M0 ${street - 2}H${width}V${height}H0Z`, '#6A5A66', '#3A3248') +
      front(64, '#6B5468', '#3C5570', '#7A2A22', false) +
      front(208, '#7C5A50', '#2F5F54', '#A9352C', true) +
      front(352, '#6B5468', '#5A3A4E', '#35587C', false) +
      front(496, '#7C5A50', '#3C5570', '#3E6A5C', false) +
      ellipse(280, street + 16, 70, 7, '#FFD98A', 'opacity=".3"') +
      onlooker(288, 112, 0.56, '#35587C', 'wings') +
      '</g>' +
      rect(1.5, 1.5, width - 3, height - 3, 'none', `rx="13" stroke="${gold.base}" stroke-width="3"`),
  };
}

export const families: Family[] = [familyOf('lane', 'scene/', { lane })];
