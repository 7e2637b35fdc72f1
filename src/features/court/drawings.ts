import { circle, cream, gold, gradient, group, line, path } from '../../art/kit';
import { type Family, familyOf, type Picture } from '../../art/picture';
import { draw, type ObjectKind, tint } from '../../art/things/objects';

const size = 148;
const sky = gradient('#FFF3C8', '#E79C6E', 'out');
const cloud =
  'M14 132Q2 130 4 118Q6 106 20 108Q26 92 44 98Q54 84 70 94Q86 82 98 96Q116 88 124 104Q142 102 144 118Q144 130 132 132Z';
const rays = Array.from({ length: 12 }, (_, i) =>
  path('M74 74L66 0H82Z', cream, `opacity=".4" transform="rotate(${i * 30} 74 74)"`),
).join('');

/** An object above the clouds, with two copies behind it. */
const blessed =
  (kind: ObjectKind, color = 0) =>
  (): Picture => {
    const thing = draw(kind, tint(color));
    const at = (x: number, y: number, scale: number) => group(`translate(${x} ${y}) scale(${scale})`, thing);
    return {
      width: size,
      height: size,
      svg:
        `<clipPath id="sky"><circle cx="74" cy="74" r="68"/></clipPath>${sky.defs}` +
        `<g clip-path="url(#sky)">${circle(74, 74, 68, sky.fill)}${rays}${path(cloud, '#FFF8E8')}</g>` +
        at(12, 34, 0.62) +
        at(76, 34, 0.62) +
        at(29, 36, 0.94) +
        circle(74, 74, 69, 'none', `stroke="${gold.dark}" stroke-width="6"`) +
        circle(74, 74, 69, 'none', `stroke="${gold.base}" stroke-width="3"`),
    };
  };

const pearl = (light: string, shade: string, shine: string) => (): Picture => ({
  width: 32,
  height: 32,
  svg: circle(16, 17, 13, shade) + circle(16, 16, 12.5, light) + line('M10 13Q11 8 16 8', shine, 3),
});

export const families: Family[] = [
  familyOf('miracles', 'miracle/', {
    1: blessed('coin'),
    2: blessed('book', 1),
    3: blessed('hat', 1),
    4: blessed('lantern'),
    5: blessed('scroll'),
    6: blessed('flower'),
    pearl: pearl('#6FC39A', '#2B6350', '#D5F0E2'),
    spent: pearl('#EADBB6', '#B99A62', '#EADBB6'),
  }),
];
