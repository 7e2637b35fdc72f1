import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { headOf } from '../../people/figure';
import { man, robes } from '../../people/person';
import { dressMan } from '../../people/robes';
import { type Family, familyOf, type Picture } from '../../picture';
import { skin } from '../../things/skins/shapes';
import { at, glow } from '../nature';

const herald = man(15, {
  role: 'official',
  hat: 'gauze',
  age: 'mature',
  beard: 'moustache',
  mood: 'smile',
  turn: 0,
  hands: 'free',
  cloth: robes[2]!,
});

/** The herald who holds the sheet. It hides him from the waist down. */
function crier(): Picture {
  const [base, shade, trim] = herald.cloth;
  const sleeve =
    path('M276 214Q196 222 150 262L84 336H300Z', base) +
    path('M150 262L84 336H176Q176 290 214 244Q176 244 150 262Z', shade, 'opacity=".5"') +
    line('M232 240Q206 270 204 330', shade, 4, 'opacity=".6"') +
    line('M104 312Q136 326 172 324', trim, 9);
  return {
    width: 640,
    height: 336,
    svg:
      glow(320, 160, 310, 200, '#FFE3A0', 0.75) +
      both(sleeve, 320) +
      at(188, 0, 1.32, dressMan(herald).chest + headOf(herald)),
  };
}

/** Both fists around the rod. */
function fists(): Picture {
  const [light, dark] = herald.skin;
  const finger = (x: number) =>
    rect(x, 10, 17, 46, light, `rx="8.5" stroke="${dark}" stroke-width="2.5"`) +
    line(`M${x + 5} 48h7`, '#FFF3E4', 4, 'opacity=".8"');
  const fist =
    path('M14 40Q10 8 34 4H70Q92 6 88 36Z', dark) + [16, 33, 50, 67].map((x) => finger(x)).join('');
  return { width: 500, height: 64, svg: both(fist, 250) };
}

/** The rod at the upper or lower end of the sheet. */
function rod(): Picture {
  const wood = gradient('#9C3A2C', '#4A1310');
  const knob = (x: number) =>
    rect(x - 9, 6, 18, 32, gold.base, `rx="5" stroke="${gold.dark}" stroke-width="2"`) +
    line(`M${x - 4} 12V30`, gold.light, 3);
  return skin({
    size: [120, 44],
    slice: [40, 10, 40, 10],
    bleed: 12,
    svg:
      rect(2, 12, 116, 36, '#1E0A06', 'rx="14" opacity=".25"') +
      wood.defs +
      rect(0, 4, 120, 36, wood.fill, 'rx="12" stroke="#2A0B0A" stroke-width="2.5"') +
      line('M14 13H106', '#FFFFFF', 4, 'opacity=".22"') +
      knob(26) +
      knob(94) +
      circle(0, 22, 13, gold.base, `stroke="${gold.dark}" stroke-width="2.5"`) +
      circle(120, 22, 13, gold.base, `stroke="${gold.dark}" stroke-width="2.5"`) +
      circle(-4, 18, 4, gold.light) +
      circle(116, 18, 4, gold.light),
  });
}

/** The velvet cushion for the rewards. */
function cushion(): Picture {
  const velvet = gradient('#B8342A', '#5E1613');
  const d =
    'M34 22Q300 -6 566 22Q596 18 590 50Q576 86 592 128Q600 160 566 154Q300 178 34 154Q0 160 8 128Q24 86 10 50Q4 18 34 22Z';
  const tassel =
    line('M22 144L10 166', gold.base, 4) +
    circle(10, 168, 7, gold.base) +
    path('M3 172H17L20 200H0Z', gold.dark) +
    line('M5 176V198M10 176V200M15 176V198', gold.light, 2.4);
  return {
    width: 600,
    height: 204,
    svg:
      ellipse(300, 164, 290, 20, '#5A3214', 'opacity=".25"') +
      both(tassel, 300) +
      velvet.defs +
      path(d, velvet.fill, `stroke="${gold.base}" stroke-width="6" stroke-linejoin="round"`) +
      line('M44 34Q300 8 556 34', '#FFFFFF', 5, 'opacity=".18"') +
      line('M70 60Q110 86 74 124M530 60Q490 86 526 124', '#3F0F0E', 5, 'opacity=".35"') +
      glow(300, 84, 250, 74, '#FFD08A', 0.85),
  };
}

/** A vertical rod, for a sheet that opens sideways. */
function rodUp(): Picture {
  const wood = gradient('#9C3A2C', '#4A1310', 'across');
  const knob = (y: number) => circle(16, y, 10, gold.base, `stroke="${gold.dark}" stroke-width="2.5"`);
  return {
    width: 32,
    height: 80,
    slice: [4, 30, 4, 30],
    svg:
      knob(11) +
      knob(69) +
      circle(13, 8, 3, gold.light) +
      wood.defs +
      rect(4, 12, 24, 56, wood.fill, 'rx="5" stroke="#2A0B0A" stroke-width="2.5"') +
      rect(4, 18, 24, 6, gold.base) +
      rect(4, 56, 24, 6, gold.base) +
      line('M10 28V52', '#FFFFFF', 3, 'opacity=".25"'),
  };
}

/** The wax seal on the sheet: red if a reward is available, otherwise grey. */
const seal = (main: string, deep: string, mark: string) => (): Picture => ({
  width: 72,
  height: 72,
  svg:
    path('M10 44L2 70L16 64L24 72L30 50ZM62 44L70 70L56 64L48 72L42 50Z', deep) +
    [0, 1, 2, 3, 4, 5, 6, 7, 8, 9]
      .map((i) => circle(36 + 24 * Math.cos(i * 0.628), 32 + 24 * Math.sin(i * 0.628), 9, deep))
      .join('') +
    circle(36, 32, 27, main) +
    circle(36, 32, 21, 'none', `stroke="${mark}" stroke-width="2.4"`) +
    line('M26 24H46M36 24V42M28 42H44M29 33H43', mark, 4.2) +
    line('M16 24Q20 13 30 10', '#FFFFFF', 4, 'opacity=".5"'),
});

export const families: Family[] = [
  familyOf('decree', 'task/', {
    crier,
    fists,
    rod,
    rodUp,
    cushion,
    seal: seal('#B9A98A', '#8E7F63', '#F3E9D2'),
    sealLit: seal('#DE5A41', '#9C2A20', '#F9E3A4'),
  }),
];
