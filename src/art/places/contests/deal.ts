import { both, circle, ellipse, flower, gold, gradient, group, line, path, rect } from '../../kit';
import { bust } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, glow, wash } from '../nature';

const [width, height] = [720, 1100];
const middle = width / 2;
/** The far edge of the table. */
const edge = 330;

/** The official who deals the cards. */
const clerk = bust(
  man(12, {
    role: 'official',
    hat: 'tall',
    turn: 0,
    mood: 'smile',
    age: 'old',
    cloth: robes[2]!,
    hands: 'joined',
  }),
);

/** The card table under a lamp. */
function table(): Picture {
  const felt = gradient('#2F6B5C', '#143A33');
  return {
    width,
    height,
    svg:
      glow(middle, 214, 400, 212, '#FFC566', 0.95) +
      at(middle - 150, -16, 1.5, clerk.svg) +
      wash(`M40 ${edge}H680L790 ${height}H-70Z`, '#A8603C', '#5A2A1E') +
      line(`M42 ${edge}H678`, '#F0B080', 4) +
      felt.defs +
      path(`M64 ${edge + 24}H656L744 ${height}H-24Z`, felt.fill) +
      line(`M80 ${edge + 40}H640L722 ${height}M80 ${edge + 40}L-2 ${height}`, gold.base, 3, 'opacity=".7"') +
      glow(middle, 700, 420, 330, '#BFE6C8', 0.3),
  };
}

/** The back of a card. */
function back(): Picture {
  const [w, h] = [200, 268];
  const lacquer = gradient('#8A2A22', '#4A1310');
  return {
    width: w,
    height: h,
    svg:
      lacquer.defs +
      rect(2, 2, w - 4, h - 4, lacquer.fill, 'rx="18" stroke="#2A0B0A" stroke-width="4"') +
      rect(9, 9, w - 18, h - 18, 'none', `rx="12" stroke="${gold.base}" stroke-width="4"`) +
      rect(18, 18, w - 36, h - 36, 'none', `rx="7" stroke="${gold.base}" stroke-width="1.5" opacity=".7"`) +
      both(
        line('M30 62V30H62M40 62V40H62', gold.base, 3) + line('M30 206V238H62M40 206V228H62', gold.base, 3),
        w / 2,
      ) +
      circle(w / 2, h / 2, 56, gold.dark) +
      circle(w / 2, h / 2, 53, '#3F0F0E') +
      circle(w / 2, h / 2, 47, 'none', `stroke="${gold.base}" stroke-width="2"`) +
      flower(w / 2, h / 2, 34, gold.light, '#DE5A41'),
  };
}

/** The face of a card, brighter if the player has drawn it. */
function face(isOurs: boolean): Picture {
  const [w, h] = [200, 268];
  const paper = isOurs ? gradient('#FFF8E6', '#F7C765') : gradient('#F3E4C2', '#D3BC8A');
  const border = isOurs ? '#F0B93C' : '#B99A62';
  return {
    width: w,
    height: h,
    svg:
      paper.defs +
      rect(2, 2, w - 4, h - 4, '#4E1513', 'rx="18"') +
      rect(6, 6, w - 12, h - 12, paper.fill, `rx="14" stroke="${border}" stroke-width="5"`) +
      (isOurs
        ? glow(w / 2, 112, 90, 90, '#FFFDF0', 1)
        : ellipse(w / 2, 112, 66, 66, '#FBF3E0', 'opacity=".7"')) +
      both(line('M22 48V22H48', border, 3), w / 2) +
      line(`M34 196H${w - 34}`, border, 2),
  };
}

/** A cup of tea for the loser. */
const tea = (): Picture => ({
  width: 300,
  height: 230,
  svg:
    ellipse(150, 196, 128, 26, '#0C2420', 'opacity=".5"') +
    ellipse(150, 188, 120, 25, '#E9EFEA') +
    ellipse(150, 186, 84, 16, '#B9CCC8') +
    group(
      'translate(244 150) rotate(66)',
      path('M-52 12Q-38 -26 0 -26Q38 -26 52 12Z', '#E9EFEA') +
        path('M6 -26Q38 -26 52 12H26Q24 -14 6 -26Z', '#B9CCC8') +
        rect(-12, -40, 24, 15, '#3E7FA0', 'rx="5"') +
        line('M-52 12H52', '#F7F9F4', 7),
    ) +
    path('M66 100Q82 172 122 188H178Q218 172 234 100Z', '#E9EFEA') +
    path('M194 100H234Q218 172 178 188H154Q190 160 194 100Z', '#B9CCC8') +
    line('M76 134Q150 154 224 134', '#3E7FA0', 6) +
    ellipse(150, 100, 84, 18, '#F7F9F4') +
    ellipse(150, 102, 73, 14, '#C48C38') +
    line('M124 82q-14 -18 0 -34t0 -32M172 78q-14 -18 0 -34t0 -32', '#FFF8E6', 8, 'opacity=".4"'),
});

export const families: Family[] = [
  familyOf('cards of the yamen', 'scene/deal/', {
    table,
    back,
    face: () => face(false),
    ours: () => face(true),
    tea,
  }),
];
