import { both, circle, ellipse, gold, group, line, path, round } from '../kit';
import { bust, fullLength, headOf } from '../people/figure';
import type { Person } from '../people/person';
import { type Action, soldier } from '../people/soldiers';
import { at, define } from './nature';

const placed = (x: number, y: number, scale: number) => `translate(${round(x)} ${round(y)}) scale(${scale})`;

/** A standing person, with the feet at `x`, `y`. */
export const standing = (person: Person, x: number, y: number, scale: number): string =>
  ellipse(x + 6, y, 120 * scale, 18 * scale, '#2A0F0A', 'opacity=".32"') +
  group(`${placed(x, y, scale)} translate(-280 -890)`, fullLength(person).svg);

/** A person seen to the waist. `y` is the top of the portrait. */
export const waistUp = (person: Person, x: number, y: number, scale: number): string =>
  group(`${placed(x, y, round(scale * 100) / 100)} translate(-100 6)`, bust(person).svg);

const plainRobe = ([base, shade, trim]: Person['cloth'], foot: number): string =>
  path(`M12 ${foot}V250C14 204 36 184 78 164L100 216L122 164C164 184 186 204 188 250V${foot}Z`, base) +
  path(`M122 164C164 184 186 204 188 250V${foot}H140V250Q148 206 122 164Z`, shade, 'opacity=".5"') +
  line(`M78 166L100 216L122 166M100 216V${foot}`, trim, 8);

/** A person behind a table or a window, in simplified clothes. `y` is the top of the hat. */
export const sitting = (person: Person, x: number, y: number, scale: number): string =>
  group(`${placed(x, y, scale)} translate(-100 -6)`, headOf(person) + plainRobe(person.cloth, 260));

/**
 * A person in a crowd, in the size of a portrait. Omits details that would be thinner than a unit at `scale`.
 */
export function guest(person: Person, scale = 1, foot = 300): string {
  const omitFineDetail = (svg: string, size: string) => (Number(size) * scale < 0.95 ? '' : svg);
  return headOf(person, plainRobe(person.cloth, foot))
    .replace(/<path[^>]* stroke-width="([\d.]+)"[^>]*>/g, omitFineDetail)
    .replace(/<(?:circle|ellipse)[^>]* rx?="([\d.]+)"[^>]*>/g, omitFineDetail);
}

/** A soldier with the feet at `x`, `y`. `isTurned` mirrors him. */
type Fighter = readonly [
  skin: number,
  action: Action,
  frame: number,
  x: number,
  y: number,
  scale: number,
  isTurned?: boolean,
];

const look = ([skin, action, frame]: Fighter): string => `${action}${skin}${frame}`;

/** A group of soldiers. Equal ones share their markup. */
export function company(men: readonly Fighter[]): string {
  const looks = new Map(men.map((one) => [look(one), one]));
  return (
    [...looks]
      .map(([name, [skin, action, frame]]) =>
        define(name, group('translate(-88 -106)', soldier(skin, action, frame).svg)),
      )
      .join('') +
    men
      .map((one) => {
        const [, , , x, y, scale, isTurned] = one;
        return group(
          `translate(${x} ${y}) scale(${isTurned ? -scale : scale} ${scale})`,
          `<use href="#${look(one)}"/>`,
        );
      })
      .join('')
  );
}

const hair = '#2A1D1F';
const crown = path('M-43 14Q-46 -30 0 -34Q46 -30 43 14Q0 28 -43 14Z', hair);

/** Hats and hairstyles, from behind. */
const hats = {
  wings:
    path('M-46 6Q-44 -26 -30 -30Q-26 -62 0 -62Q26 -62 30 -30Q44 -26 46 6Q0 20 -46 6Z', '#211519') +
    path(
      'M-40 0Q-90 -14 -128 -2Q-132 8 -122 10Q-84 4 -40 10ZM40 0Q90 -14 128 -2Q132 8 122 10Q84 4 40 10Z',
      '#2E1D22',
    ),
  knot: crown + circle(0, -44, 17, hair),
  knots: crown + both(circle(-30, -34, 20, hair) + line('M-48 -20q9 -7 20 -2', '#E0523C', 6), 0),
  comb: crown + circle(0, -40, 26, hair) + line('M-34 -34H34', gold.base, 6) + circle(37, -34, 7, '#E8694A'),
  straw:
    crown + path('M-84 -4L0 -72L84 -4Q0 16 -84 -4Z', '#B98A4E') + line('M-84 -4L0 -72L84 -4', '#E8C48A', 4),
};

const skin = '#E2B48E';

const arms = {
  rest: () => '',
  wave: (robe: string) =>
    line('M60 130Q108 88 102 6', robe, 38) +
    circle(102, -14, 15, skin) +
    path('M104 -20Q138 -72 182 -48Q166 -34 178 -14Q142 -26 110 -4Z', '#FFFBF0'),
  reach: (robe: string) =>
    line('M-64 130Q-104 40 -74 -70M64 130Q104 36 80 -84', robe, 38) +
    circle(-74, -88, 15, skin) +
    circle(80, -102, 15, skin),
};

/** A spectator from behind. `x`, `y` is where the hat sits. */
export const onlooker = (
  x: number,
  y: number,
  scale: number,
  robe: string,
  hat: keyof typeof hats,
  pose: keyof typeof arms = 'rest',
): string =>
  at(
    x,
    y,
    scale,
    arms[pose](robe) +
      path('M-112 600V150Q-104 84 -34 70L34 70Q104 84 112 150V600Z', robe) +
      path('M34 70Q104 84 112 150V600H70Q84 170 20 70Z', '#140606', 'opacity=".35"') +
      line('M-108 140Q-98 90 -36 73', '#F3A85A', 5, 'opacity=".8"') +
      path('M-22 40H22V78Q0 92 -22 78Z', '#B98562') +
      ellipse(0, 18, 40, 42, '#C99670') +
      hats[hat] +
      line('M-40 -4Q-40 -24 -27 -30', '#F3A85A', 4, 'opacity=".7"'),
  );
