import { both, circle, ellipse, fade, gold, gradient, group, line, rect } from '../../kit';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import { flag } from '../masonry';
import { at, cloud, copy, define, glow, mist, mountains, pine, plant, sun, wash } from '../nature';

const width = 640;
const height = 1060;
const middle = width / 2;
const ground = 880;

const silk = () => {
  const cloth = gradient('#8A2A30', '#4A1320');
  const sprigs = [0, 1, 2, 3, 4, 5, 6, 7, 8].flatMap((row) =>
    [34, width - 34].map((x) => {
      const y = 130 + row * 104;
      return (
        circle(x, y, 11, 'none', `stroke="${gold.base}" stroke-width="2.4"`) + circle(x, y, 4, gold.base)
      );
    }),
  );
  return (
    cloth.defs +
    rect(8, 60, width - 16, height - 96, cloth.fill) +
    fade(0.7, sprigs.join('')) +
    rect(60, 104, width - 120, height - 240, gold.base)
  );
};

const roller = (y: number) =>
  rect(0, y + 6, width, 26, '#2A0B0A', 'rx="10" opacity=".4"') +
  rect(-4, y, width + 8, 26, '#5A2A1C', 'rx="10"') +
  rect(-4, y + 3, width + 8, 6, '#A8704A', 'rx="3"') +
  both(rect(-14, y - 4, 26, 34, gold.base, 'rx="7"') + rect(-14, y - 4, 8, 34, gold.light, 'rx="4"'), middle);

/** `scene/arrest`: a scroll with the painting of a victory. */
const scroll = (): Picture => ({
  width,
  height,
  svg:
    line(`M70 56L${middle} 14L${width - 70} 56`, '#B5392E', 6) +
    circle(middle, 13, 11, gold.base) +
    circle(middle, 13, 5, '#5A2A1C') +
    silk() +
    '<defs><clipPath id="painting"><path d="M66 110H574V918H66Z"/></clipPath></defs><g clip-path="url(#painting)">' +
    wash(`M66 110H574V${ground - 130}H66Z`, '#E2704A', '#FBDFA4') +
    glow(middle, 330, 360, 360, '#FFF3C8', 0.9) +
    sun(middle, 330, 150, '#FFF0C4') +
    at(60, 0, 1, mountains(520, ground - 110, 190, '#8A6A72', 8, 0.75)) +
    mist(200, ground - 160, 220, 40, 0.8) +
    mist(480, ground - 150, 200, 40, 0.8) +
    cloud(150, 250, 1, '#FFF3D6', 0.85) +
    cloud(520, 210, 0.9, '#FFF3D6', 0.85) +
    wash(`M66 ${ground - 120}Q${middle} ${ground - 150} 574 ${ground - 120}V930H66Z`, '#E9CE94', '#A07844') +
    plant(pine, 112, ground - 60, 2.2) +
    flag(532, ground - 70, '#3E826D', 2.2) +
    // Drag marks
    line(
      `M250 ${ground + 8}Q170 ${ground - 2} 66 ${ground + 10}M270 ${ground + 24}Q170 ${ground + 16} 66 ${ground + 32}`,
      '#7A5630',
      9,
    ) +
    ellipse(middle, ground + 8, 150, 20, '#4A2A18', 'opacity=".4"') +
    '</g>' +
    rect(66, 110, width - 132, height - 252, 'none', `stroke="${gold.light}" stroke-width="3"`) +
    roller(46) +
    roller(height - 44),
});

const hemp = (d: string) =>
  line(d, '#5A3A1E', 17) +
  line(d, '#D9B070', 12) +
  line(d, '#8C6232', 12, 'stroke-dasharray="2 11" style="stroke-linecap:butt"');

const puller = (x: number, y: number, skin: number, step: number, lean: number, size: number) =>
  group(
    `translate(${x} ${y}) rotate(${lean}) scale(${size}) translate(-88 -106)`,
    soldier(skin, 'march', step).svg,
  );

/** `scene/arrest/rope`: the rope around the prisoner, pulled by soldiers and a horse. */
const rope = (): Picture => ({
  width: 720,
  height: 620,
  svg:
    define('loop', hemp('M262 40Q360 82 458 40')) +
    copy('loop', 0, 0) +
    copy('loop', 0, 26) +
    copy('loop', 0, 52) +
    hemp('M370 98Q480 270 586 456') +
    hemp('M358 92Q290 40 278 92Q278 128 358 98Q430 44 440 96Q440 130 358 98') +
    hemp('M356 100L324 168M360 100L390 170') +
    circle(359, 96, 15, '#D9B070', 'stroke="#5A3A1E" stroke-width="4"') +
    puller(600, 566, 9, 1, -7, 2.3) +
    puller(190, 560, 10, 1, 16, 2.1) +
    puller(132, 576, 8, 3, 12, 2.1),
});

export const families: Family[] = [familyOf('arrest', 'scene/', { arrest: scroll, 'arrest/rope': rope })];
