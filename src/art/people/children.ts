import { both, circle, digits, ellipse, flower, gold, group, ink, line, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { pleat, pleats } from './cloth';
import { eye, eyes } from './face';
import { type Cloth, gowns, type Hair, type Skin } from './person';

type Sex = 'boy' | 'girl';

const skins: Skin[] = [
  ['#F8E2CC', '#E6BB9C'],
  ['#F5D8BB', '#DFB08C'],
  ['#F1CFAC', '#D6A682'],
];
const hairs: Hair[] = [
  ['#2A2022', '#57454A'],
  ['#35261F', '#66493A'],
  ['#221C26', '#4C4658'],
];
const ribbons = ['#C4392E', '#3E826D', '#D9A441', '#4F8FB8', '#9A6BB0'];

interface Child {
  id: number;
  sex: Sex;
  cloth: Cloth;
  under: Cloth;
  skin: Skin;
  hair: Hair;
  ribbon: string;
  turn: number;
}

function child(id: number, sex: Sex): Child {
  const d = digits(sex === 'girl' ? id + 500 : id);
  return {
    id,
    sex,
    cloth: pick(gowns, id * 3 + (sex === 'girl' ? 5 : 0)),
    under: pick(gowns, id * 7 + 4),
    skin: pick(skins, d(1)),
    hair: pick(hairs, d(4)),
    ribbon: pick(ribbons, id),
    turn: pick([-1, 0, 1], id + d(2)),
  };
}

const skull = 'M62 96C60 124 80 144 100 144C120 144 140 124 138 96C138 64 120 48 100 48C80 48 62 64 62 96Z';

function face({ id, skin, turn, sex }: Child): string {
  const d = digits(sex === 'girl' ? id + 500 : id);
  const mood = (id + d(7)) % 4;
  const look = mood === 2 ? 'laughing' : 'child';
  const mouth = pick(
    [
      line('M92 127Q100 134 108 127', '#B8463C', 2.8),
      path('M91 125.5Q100 124 109 125.5Q107 137 100 137Q93 137 91 125.5Z', '#B8463C') +
        path('M94 126Q100 125.4 106 126L105 129H95Z', '#FFFFFF'),
      line('M91 126Q100 135 109 126', '#B8463C', 2.8),
      line('M95 129Q100 131.5 105 128', '#B8463C', 2.8),
    ],
    mood,
  );
  return (
    both(ellipse(62, 104, 6, 9, skin[1])) +
    path(skull, skin[0]) +
    path('M138 90C140 122 120 144 100 144Q128 132 126 84Z', skin[1], 'opacity=".3"') +
    group(
      `translate(${turn * 4} 0)`,
      both(ellipse(77, 120, 10, 6.5, '#E8826F', 'opacity=".42"') + line('M110 90Q117 86 125 89', ink, 3)) +
        eyes(100, 106, 17, 1.22, turn, (far) => eye(look, '#4A2E22', far)) +
        line('M98 117Q100 119 102 117', skin[1], 2.4) +
        mouth,
    )
  );
}

const boyCap =
  'M62 96C58 62 76 42 100 42C124 42 142 62 138 96C134 78 124 66 112 68Q100 60 88 68C76 66 66 78 62 96Z';

const boyHair: Array<(c: Child) => string> = [
  ({ hair, ribbon }) =>
    path(boyCap, hair[0]) +
    circle(100, 32, 13, hair[0]) +
    line('M91 28Q98 21 107 25', hair[1], 2.4) +
    line('M88 42Q100 47 112 42', ribbon, 5),
  ({ hair, ribbon }) =>
    path(boyCap, hair[0]) +
    both(
      circle(74, 42, 11, hair[0]) +
        line('M68 38Q73 33 80 36', hair[1], 2) +
        line('M68 50Q76 53 83 48', ribbon, 4),
    ),
  ({ hair, cloth, ribbon }) =>
    path(
      'M62 96C60 80 66 70 74 66H126C134 70 140 80 138 96C134 82 126 74 112 74Q100 68 88 74C74 74 66 82 62 96Z',
      hair[0],
    ) +
    path('M62 76C58 46 78 32 100 32C122 32 142 46 138 76C120 62 80 62 62 76Z', cloth[1]) +
    path('M60 80C60 68 72 60 100 60C128 60 140 68 140 80C122 70 78 70 60 80Z', ribbon) +
    circle(100, 30, 6, gold.base) +
    rect(95, 60, 10, 9, '#8CC7AE', 'rx="2"'),
  ({ hair }) =>
    path('M84 62C82 44 92 40 100 40C108 40 118 44 116 62Q108 72 100 66Q92 72 84 62Z', hair[0]) +
    both(path('M62 96C59 82 63 70 70 66Q74 78 62 96Z', hair[0])) +
    line('M92 48Q98 44 106 46', hair[1], 2.2),
];

const girlCap =
  'M60 104C54 62 76 42 100 42C124 42 146 62 140 104C138 88 132 78 126 74C108 82 92 82 74 74C68 78 62 88 60 104Z';
const pinks = ['#F2B6A8', '#F6DC94', '#E58C80', '#C9DDF0'];

const girlHair: Array<(c: Child) => string> = [
  ({ hair, ribbon, id }) =>
    path(girlCap, hair[0]) +
    both(
      circle(62, 46, 18, hair[0]) +
        line('M52 40Q60 32 70 36', hair[1], 2.4) +
        line('M52 60Q64 66 76 56', ribbon, 4.5) +
        circle(52, 64, 4, ribbon),
    ) +
    flower(100, 52, 7, pick(pinks, id), '#B5332E'),
  ({ hair, ribbon }) =>
    both(
      path('M66 66C48 74 44 104 48 138Q56 146 62 136Q60 108 70 84Z', hair[0]) +
        line('M48 88Q56 92 64 88', ribbon, 5),
    ) +
    path(girlCap, hair[0]) +
    line('M80 52Q90 46 100 46', hair[1], 2.4) +
    both(flower(64, 70, 7, ribbon, gold.light)),
  ({ hair, ribbon }) =>
    path(girlCap, hair[0]) +
    both(line('M84 46C62 46 56 26 68 18C82 14 90 28 86 46', hair[0], 9)) +
    line('M76 47Q100 36 124 47', ribbon, 5) +
    circle(100, 42, 4, gold.base),
];

const big = (inside: string, turn = 0) =>
  group(`translate(-12 -6) scale(1.12) rotate(${turn * 2} 100 140)`, inside);

const head = (c: Child) => big(face(c) + pick(c.sex === 'girl' ? girlHair : boyHair, c.id)(c), c.turn);

const lock =
  line('M80 176Q100 212 120 176', gold.base, 3) +
  rect(91, 192, 18, 16, gold.base, `rx="5" stroke="${gold.dark}" stroke-width="1.5"`);

const collar = ([, , trim]: Cloth) =>
  path('M86 160L78 172L102 212L108 200Z', '#FFF6E6') + path('M114 160L124 172L76 262L62 256Z', trim);

function body(c: Child): string {
  const { cloth, under, skin, sex, id } = c;
  const [base, shade, trim] = cloth;
  const hem = sex === 'girl' ? 404 : 356;
  const legs =
    sex === 'girl'
      ? both(path('M66 398Q60 420 68 424H96V398Z', under[1]))
      : both(
          path('M58 340L60 396Q78 404 97 396L99 340Z', under[0]) +
            path('M62 392H95L96 420H60Z', '#FFF6E6') +
            path('M58 408Q52 426 60 428H97L96 410Z', '#3A2C2C'),
        );
  const robe =
    path(
      `M62 176C48 240 44 320 34 ${hem - 10}Q66 ${hem + 6} 100 ${hem + 6}Q134 ${hem + 6} 166 ${hem - 10}C156 320 152 240 138 176Z`,
      base,
    ) +
    path(
      `M138 176C152 240 156 320 166 ${hem - 10}Q150 ${hem} 130 ${hem + 4}Q138 280 122 176Z`,
      shade,
      'opacity=".5"',
    ) +
    pleats([pleat(76, 270, 60, hem, 6), pleat(104, 280, 106, hem + 4, 6)], shade, 0.55) +
    line(`M36 ${hem - 18}Q66 ${hem - 3} 100 ${hem - 3}Q134 ${hem - 3} 164 ${hem - 18}`, trim, 5);
  const arm =
    path('M70 172C46 180 32 206 26 250Q22 278 34 294Q52 304 66 292Q74 244 78 200Z', base) +
    pleats([pleat(50, 210, 44, 296, 5)], shade, 0.5) +
    path('M25 272Q44 292 69 276L66 294Q50 306 32 294Z', trim);
  const toy = pick(
    [
      // Pinwheel
      line('M38 306V214', '#8A5A3A', 4) +
        [0, 90, 180, 270]
          .map((a, i) =>
            group(`translate(38 210) rotate(${a})`, path('M0 0Q4 -26 24 -24Q18 -6 0 0Z', ribbons[i]!)),
          )
          .join('') +
        circle(38, 210, 4, gold.base),
      // Candied fruit
      line('M38 312V228', '#B98A4E', 3.4) +
        [224, 242, 260]
          .map((y) => circle(38, y, 9.5, '#C4392E') + circle(35, y - 3, 2.4, '#F3A898'))
          .join(''),
      // Drum
      line('M38 318V268', '#8A5A3A', 4) +
        circle(38, 252, 18, '#B5332E') +
        circle(38, 252, 13, '#F6E9CB') +
        both(circle(16, 258, 4, gold.base) + line('M20 256H24', ink, 1.6), 38),
      // Book
      group(
        'translate(40 300) rotate(-10)',
        rect(-20, -24, 40, 46, '#3F6390', 'rx="2"') + rect(-2, -20, 14, 26, '#F6E9CB'),
      ),
    ],
    id,
  );
  return (
    legs +
    robe +
    collar(cloth) +
    path('M52 256Q100 272 148 256L150 276Q100 292 50 276Z', under[1]) +
    (id % 2 ? lock : '') +
    both(arm) +
    toy +
    ellipse(40, 302, 9, 8, skin[0]) +
    ellipse(159, 304, 8, 8, skin[0])
  );
}

const neck = ([, shade]: Skin) => path('M90 140L88 170Q100 184 112 170L110 140Z', shade);

/** Head and shoulders of a child, 200 x 250. */
export function childBust(id: number, sex: Sex): Picture {
  const c = child(id, sex);
  const [base, shade] = c.cloth;
  const shoulders =
    path('M36 250C36 204 56 184 86 168L100 182L114 168C144 184 164 204 164 250Z', base) +
    path('M164 250C164 204 144 184 126 174C138 200 142 224 140 250Z', shade, 'opacity=".7"');
  return {
    width: 200,
    height: 250,
    svg: neck(c.skin) + shoulders + collar(c.cloth) + (id % 2 ? lock : '') + head(c),
  };
}

/** A child from head to shoes, 400 x 560. */
export function childFigure(id: number, sex: Sex): Picture {
  const c = child(id, sex);
  return {
    width: 400,
    height: 560,
    svg: group('translate(75 5) scale(1.25)', neck(c.skin) + body(c) + head(c)),
  };
}

const babyFace = (c: Child) =>
  big(
    face({ ...c, id: 1, turn: 0 }) +
      path('M88 56Q84 42 98 40Q94 47 104 45Q114 45 112 56Q100 63 88 56Z', c.hair[0]) +
      line('M98 46Q93 35 103 29', c.hair[0], 3.4),
  );

const hood = ([base, shade]: Cloth) =>
  both(circle(58, 40, 15, base) + circle(58, 40, 8, '#F2B6A8')) +
  path(
    'M46 108C38 50 72 20 100 20C128 20 162 50 154 108C156 152 132 174 100 174C68 174 44 152 46 108Z',
    base,
  ) +
  path(
    'M154 108C162 50 128 20 100 20Q146 46 140 110Q138 152 100 174C132 174 156 152 154 108Z',
    shade,
    'opacity=".5"',
  ) +
  line('M92 30Q100 34 108 30M94 37Q100 40 106 37', '#8A5A2A', 3);

const bundle = ([base, shade, trim]: Cloth, skin: Skin) =>
  path('M42 170C16 200 16 262 50 282Q100 304 150 282C184 262 184 200 158 170Q100 150 42 170Z', base) +
  path('M158 170C184 200 184 262 150 282Q130 292 108 294Q164 250 134 164Z', shade, 'opacity=".5"') +
  path('M66 168Q100 196 134 168L140 190Q100 220 60 190Z', '#B5332E') +
  line('M60 191Q100 221 140 191', gold.base, 2.6) +
  flower(100, 250, 13, trim, '#F2B6A8') +
  both(
    path('M46 190C26 196 18 214 30 226Q44 230 58 214Z', base) +
      line('M29 224Q40 232 54 218', trim, 4) +
      circle(28, 232, 9, skin[0]) +
      path('M52 272Q40 290 54 300Q76 304 84 290Z', trim),
  );

/** A baby in a tiger hood: 200 x 250, or 400 x 560 with a cushion if `isFullLength`. */
export function baby(id: number, isFullLength: boolean): Picture {
  const c = { ...child(id, 'boy'), cloth: gowns[4]!, skin: skins[0]! };
  const drawn = bundle(c.cloth, c.skin) + hood(c.cloth) + babyFace(c);
  if (!isFullLength) return { width: 200, height: 250, svg: group('translate(0 14)', drawn) };
  const cushion =
    ellipse(100, 306, 110, 24, '#84211F') +
    ellipse(100, 296, 110, 24, '#B5332E') +
    line('M-8 300Q100 338 208 300', gold.base, 3) +
    both(line('M-10 302V322M-14 320V332M-10 322V334M-6 320V332', gold.base, 2.6));
  return { width: 400, height: 560, svg: group('translate(50 60) scale(1.5)', cushion + drawn) };
}
