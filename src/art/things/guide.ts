import { gold, group, line, path, rect } from '../kit';
import { type Family, familyOf, type Picture } from '../picture';

const dark = '#1A0C08';
const skinTone = ['#FBE0C6', '#EDB896'] as const;

/** A dark layer with a transparent hole in the middle, whose diameter is 1/8 of the width. */
const spotlight = (): Picture => ({
  width: 1440,
  height: 1440,
  svg:
    `<defs><radialGradient id="hole"><stop offset=".118" stop-color="${dark}" stop-opacity="0"/>` +
    `<stop offset=".126" stop-color="${dark}" stop-opacity=".8"/><stop offset=".2" stop-color="${dark}"/></radialGradient></defs>` +
    rect(0, 0, 1440, 1440, 'url(#hole)'),
});

/** A pointing hand, with the fingertip at the upper left. */
const hand = (): Picture => {
  const [light, shade] = skinTone;
  const edge = 'stroke="#6B3A28" stroke-width="4" stroke-linejoin="round"';
  return {
    width: 200,
    height: 226,
    svg: group(
      'translate(4 22) rotate(-24 40 20)',
      path('M18 196L30 128H96L118 200Q66 218 18 196Z', '#B5332E', edge) +
        path('M78 128H96L118 200Q104 206 88 208Z', '#7A1D1A', 'opacity=".6"') +
        path('M26 136L28 116H98L101 136Q62 146 26 136Z', gold.base, edge) +
        path(
          'M34 122Q20 102 20 84Q22 72 32 78L38 86V18Q38 6 48 6Q58 6 58 18V64Q62 58 70 60Q76 61 77 68Q82 63 89 67Q94 70 93 76Q99 74 103 80Q106 86 104 96Q102 112 94 122Z',
          light,
          edge,
        ) +
        path('M93 76Q99 74 103 80Q106 86 104 96Q102 112 94 122H78Q92 104 93 76Z', shade) +
        line('M58 64V84M77 68V86M93 76V90', '#6B3A28', 3.4) +
        line('M44 14Q48 10 52 14', '#FFFFFF', 4, 'opacity=".8"'),
    ),
  };
};

export const families: Family[] = [
  familyOf('lessons', '', { 'guide/spotlight': spotlight, 'skin/finger': hand }),
];
