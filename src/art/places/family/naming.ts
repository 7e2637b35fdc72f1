import { circle, ellipse, fade, gold, group, line, path, rect } from '../../kit';
import { baby } from '../../people/children';
import { bust } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { distance, moods } from '../moods';
import { at, branch, dice, glow, wash } from '../nature';

const width = 620;
const height = 420;
const desk = 318;
const window = { x: 408, y: 164, r: 140 };

/** A crumpled sheet of paper. */
const crumpledPaper = (x: number, y: number, r: number, turn = 0): string =>
  at(
    x,
    y,
    r / 20,
    group(
      `rotate(${turn})`,
      path('M-20 2L-17 -11L-7 -19L5 -16L15 -18L21 -6L18 5L20 13L6 18L-6 15L-16 17Z', '#FFFAEC') +
        path('M15 -18L21 -6L18 5L20 13L6 18L-6 15L8 6L4 -6Z', '#D9C7A0') +
        path('M-20 2L-8 -4L4 -6L8 6L-6 15L-16 17Z', '#F1E4C6') +
        line('M-14 -9q5 -5 9 -1M-9 -13l4 9', '#5A4A42', 2.4, 'opacity=".75"'),
    ),
  );

const brushes = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    line('M-10 -50L-20 -116M0 -50V-128M10 -50L22 -108', '#8C6242', 6) +
      line('M-20 -116l-3 -14M0 -128v-16M22 -108l4 -13', '#2A1D18', 8) +
      path('M-24 -58H24L20 0H-20Z', '#8FB4CC') +
      path('M8 -58H24L20 0H6Z', '#35587C', 'opacity=".5"') +
      line('M-22 -42H22M-20 -14H20', '#35587C', 4),
  );

const thing = (
  name: Parameters<typeof draw>[0],
  color: number,
  x: number,
  y: number,
  scale: number,
): string => at(x, y, 1, group(`scale(${scale}) translate(-48 -88)`, draw(name, tint(color))));

/** An old man who chooses a name for the baby, or for an older child, who is shown in the round window. */
function study(hasBaby: boolean): Picture {
  const roll = dice(3);
  const heap = Array.from({ length: 13 }, (_, i) =>
    crumpledPaper(
      16 + i * 49 + roll() * 14,
      height - 4 - (i % 2) * 22 - roll() * 10,
      22 + roll() * 9,
      Math.round(roll() * 300),
    ),
  ).join('');
  const { x, y, r } = window;
  const thinker = bust(
    man(22, {
      role: 'scholar',
      age: 'old',
      mood: 'calm',
      beard: 'long',
      hat: 'square',
      turn: 1,
      cloth: robes[3]!,
    }),
  );
  return {
    width,
    height,
    svg:
      `<defs><clipPath id="naming"><rect width="${width}" height="${height}" rx="14"/></clipPath><clipPath id="pane"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath></defs><g clip-path="url(#naming)">` +
      wash(`M0 0H${width}V${height}H0Z`, '#F6E3BC', '#E3B988') +
      fade(0.3, line('M40 0V320M110 0V320M580 0V320M0 60H250M0 150H250M0 240H250', '#B5533E', 4)) +
      `<g clip-path="url(#pane)">${at(x - r, y - r, 1, distance(moods.morning, 2 * r, 210, 5))}${rect(x - r, y + 66, 2 * r, 90, '#A9B684')}</g>` +
      glow(x, y, 190, 190, '#FFF3C8', 0.75) +
      circle(x, y, r + 5, 'none', 'stroke="#A9352C" stroke-width="14"') +
      circle(x, y, r - 3, 'none', `stroke="${gold.light}" stroke-width="3"`) +
      branch(x - r + 6, y - 110, 0.8) +
      at(150, 60, 1.3, group('translate(-100 -10)', thinker.svg)) +
      rect(0, desk, width, height - desk, '#6B3A28') +
      rect(0, desk - 6, width, 20, '#B5724A') +
      rect(0, desk - 6, width, 5, '#E3AC7C') +
      path(`M196 ${desk - 2}L226 ${desk - 26}H338L330 ${desk - 2}Z`, '#FFFAEC') +
      (hasBaby
        ? ellipse(x, desk + 2, 120, 14, '#2A0B0A', 'opacity=".25"') +
          at(x, desk + 12, 1, group('scale(.62) translate(-200 -548)', baby(1, true).svg))
        : '') +
      brushes(576, desk) +
      thing('seal', 1, 42, desk, 0.7) +
      line(`M238 ${desk - 58}L268 ${desk - 10}`, '#8C6242', 8) +
      line(`M266 ${desk - 14}L271 ${desk - 5}`, '#2A1D18', 9) +
      crumpledPaper(290, desk - 8, 17) +
      crumpledPaper(524, desk - 2, 15) +
      heap +
      '</g>' +
      rect(1.5, 1.5, width - 3, height - 3, 'none', `rx="13" stroke="${gold.dark}" stroke-width="3"`),
  };
}

export const families: Family[] = [
  familyOf('naming', 'scene/', { naming: () => study(true), 'naming/window': () => study(false) }),
];
