import { both, circle, digits, ellipse, flower, group, ink, line, mirror, path, pick } from '../kit';
import { type Beard, hasBangs, type Man, type Mood, type Person, type Woman } from './person';

// Faces are centered on x 100, with the chin near y 135. `turn` shifts features and chin sideways.

const outline = (w: number, jaw: number, chin: number, lean: number) =>
  `M${100 - w} 84C${100 - w} 101 ${98 - jaw + lean} 113 ${100 - jaw + lean} 118C${107 - jaw + lean} 128 ${92 + lean} ${chin} ${100 + lean} ${chin}C${108 + lean} ${chin} ${93 + jaw + lean} 128 ${100 + jaw + lean} 118C${102 + jaw + lean} 113 ${100 + w} 101 ${100 + w} 84C${100 + w} 58 118 46 100 46C82 46 ${100 - w} 58 ${100 - w} 84Z`;

const shadow = (w: number, jaw: number, chin: number, lean: number) =>
  `M${100 + w} 80C${100 + w} 101 ${102 + jaw + lean} 113 ${100 + jaw + lean} 118C${93 + jaw + lean} 128 ${108 + lean} ${chin} ${100 + lean} ${chin}C${112 + lean} 126 ${118 + lean} 110 120 80Z`;

/** Wrinkles beside the mouth. */
const folds = (jaw: number, color: string) =>
  both(line(`M${106 - jaw} 112Q${102.5 - jaw} 118 ${106 - jaw} 124`, color, 1.8));

type Lid = 'keen' | 'narrow' | 'round' | 'open' | 'soft' | 'gentle' | 'cool' | 'child' | 'laughing';

/** Paths of the upper lid and the white of the eye, and the iris. */
const lids: Record<Lid, { lid: string; white: string; iris: [y: number, r: number] }> = {
  keen: { lid: 'M-9 2Q-3 -6 9.5 -3.5', white: 'M-8.5 2Q-3 -5.5 8.5 -3Q3 4.5 -8.5 2Z', iris: [-1, 3.5] },
  narrow: { lid: 'M-9 2.5Q0 -4.6 10 -1.5', white: 'M-8.5 2.5Q0 -4 9 -1.5Q2 6 -8.5 2.5Z', iris: [0.3, 2.9] },
  round: { lid: 'M-9 1.5Q-1 -8 9 -2', white: 'M-8.5 1.5Q-1 -7.5 8.5 -2Q4 5.5 -8.5 1.5Z', iris: [-1, 4] },
  open: { lid: 'M-8.5 2Q0 -7.5 9.5 -4.5', white: 'M-8 2Q0 -7 8.5 -4Q5 5 -8 2Z', iris: [-1, 3.7] },
  soft: {
    lid: 'M-9 1.2Q-3 -7.2 4 -5.8Q8 -4.4 9.5 -1',
    white: 'M-8.5 1.2Q-3 -6.7 4 -5.3Q7.5 -4 8.5 -0.5Q4 4 -2 3.8Q-6 3.5 -8.5 1.2Z',
    iris: [-1.8, 4.7],
  },
  gentle: {
    lid: 'M-9 1.5Q-2 -8.4 9 -1.6',
    white: 'M-8.5 1.5Q-2 -7.9 8.5 -1.6Q3 8 -8.5 1.5Z',
    iris: [-0.5, 4.6],
  },
  cool: {
    lid: 'M-9 1.2Q-1 -6.4 9.5 -1.6',
    white: 'M-8.5 1.2Q-1 -5.9 8.5 -1.6Q3 6.4 -8.5 1.2Z',
    iris: [-0.2, 3.5],
  },
  child: {
    lid: 'M-8.5 0Q-6 -8 0.5 -8Q7 -8 9.5 -2',
    white: 'M-8 0Q-6 -7.5 0.5 -7.5Q7 -7.5 8 -0.5Q6 6 0 6Q-6 6 -8 0Z',
    iris: [-1.8, 5.4],
  },
  laughing: { lid: 'M-8.5 2.5Q0 -7 9 1', white: '', iris: [0, 0] },
};

/** An eye centered on 0,0, with the outer corner on the right. `look` shifts the iris towards that corner. */
export function eye(lid: Lid, color: string, look: number, weight = 2.5): string {
  const { lid: edge, white, iris } = lids[lid];
  if (!white) return line(edge, ink, weight + 0.3);
  const x = 0.6 + look;
  const [y, size] = iris;
  return (
    path(white, '#FFFAF0') +
    circle(x, y, size, color) +
    circle(x, y, size / 2, '#170F0E') +
    circle(x + 1.4, y - 1.7, size / 3, '#FFFFFF') +
    line(edge, ink, weight)
  );
}

/** Both eyes. On a turned face, the far one is narrower and closer to the nose. */
export function eyes(
  x: number,
  y: number,
  apart: number,
  size: number,
  turn: number,
  draw: (look: number) => string,
) {
  const side = (way: 1 | -1) => {
    const far = turn === way;
    const across = (far ? 0.9 : 1) * size * way;
    return group(
      `translate(${x + way * (far ? apart - 1.6 : apart)} ${y}) scale(${across} ${size})`,
      draw(turn * way * 1.1),
    );
  };
  return side(-1) + side(1);
}

function nose(turn: number, kind: number, shade: string): string {
  const shape = pick(
    [
      'M101 95Q104 104 105 108Q102 111 97 110',
      'M102 97Q106 105 105.5 108.5Q101 112 96 109.5',
      'M101.5 92Q103 102 106 107.5Q103 111.5 98 110.5',
    ],
    kind,
  );
  const drawn = line(shape, shade, 2.4);
  return turn < 0 ? mirror(drawn) : drawn;
}

const moustache = (color: string, wide: boolean) =>
  both(
    path(
      wide
        ? 'M100 112.5Q88 111 79 124Q76 128 72 126Q80 130 86 123Q93 119 100 117.5Z'
        : 'M100 113Q90 112 84 122Q92 119 100 117Z',
      color,
    ),
  );

function beard(kind: Beard, jaw: number, w: number, color: string, light: string): string {
  switch (kind) {
    case 'none':
      return '';
    case 'stubble':
      return path(
        `M${101 - jaw} 116Q92 122 100 121Q108 122 ${99 + jaw} 116Q${98 + jaw} 134 100 136Q${102 - jaw} 134 ${101 - jaw} 116Z`,
        color,
        'opacity=".2"',
      );
    case 'moustache':
      return moustache(color, jaw % 2 === 0);
    case 'tuft':
      return moustache(color, false) + path('M94 127Q100 130 106 127Q106 146 100 158Q94 146 94 127Z', color);
    case 'goatee':
      return (
        moustache(color, true) +
        path('M90 126Q100 131 110 126Q114 138 106 148Q100 153 94 148Q86 138 90 126Z', color) +
        line('M97 134Q97 142 99 148M104 133Q104 140 102 146', light, 1.4, 'opacity=".6"')
      );
    case 'long':
      return (
        moustache(color, false) +
        path(
          `M${103 - jaw} 117Q90 128 94 126Q100 130 106 126Q110 128 ${97 + jaw} 117Q122 150 100 188Q78 150 ${103 - jaw} 117Z`,
          color,
        ) +
        line('M100 136V176M92 138Q92 156 97 170M108 138Q108 156 103 170', light, 1.6, 'opacity=".6"')
      );
    case 'full':
      return (
        path(
          `M${101 - w} 98Q${102 - jaw} 116 90 114Q100 110 110 114Q${98 + jaw} 116 ${99 + w} 98Q${101 + w} 124 112 146Q100 154 88 146Q${99 - w} 124 ${101 - w} 98Z`,
          color,
        ) + line('M84 126Q86 136 92 142M116 126Q114 136 108 142M100 130V146', light, 1.5, 'opacity=".5"')
      );
  }
}

const mouths: Record<Mood, string[]> = {
  calm: ['M91 119.5Q100 123 109 119.5', 'M92 120.5Q101 121.5 109 118.5'],
  smile: ['M88.5 117.5Q100 127.5 111.5 117.5', 'M90 119Q102 125 111 116.5'],
  stern: ['M91 121.5Q100 118.5 109 121.5', 'M92 120.5Q100 119.5 108 121.5'],
};

function manMouth(mood: Mood, kind: number): string {
  if (mood === 'smile' && kind % 3 === 0)
    return (
      path('M88.5 117Q100 120 111.5 117Q108 128 100 128Q92 128 88.5 117Z', '#8A3B33') +
      path('M90.5 118Q100 120.8 109.5 118L108 121.4Q100 123.4 92 121.4Z', '#FFF8EC')
    );
  return line(pick(mouths[mood], kind), '#8A4235', 2.7);
}

const lidOf = (mood: Mood, kind: number): Lid =>
  mood === 'stern'
    ? pick<Lid>(['keen', 'narrow'], kind)
    : mood === 'smile'
      ? pick<Lid>(['soft', 'round', 'laughing', 'soft'], kind)
      : pick<Lid>(['round', 'narrow', 'soft', 'open'], kind);

function manFace(person: Man): string {
  const d = digits(person.id);
  const { skin, mood, turn, hair, age } = person;
  const strong = person.role === 'general';
  const w = pick([30, 32, 31, 33], d(6)) + (strong ? 1.5 : 0);
  const jaw = pick([19, 22, 25, 21], d(6)) + (strong ? 2 : 0);
  const chin = pick([136, 139, 134, 137], d(1));
  const lean = turn * 2.5;
  const x = turn * 4;
  const hairs = age === 'old' ? hair[0] : ink;
  const thick = (strong ? 5 : age === 'old' ? 4.4 : 3.6) + (d(4) % 3) * 0.5;
  const inner = { calm: -1, smile: -3, stern: 2.6 }[mood];
  const outer = { calm: 0, smile: 0.5, stern: -1.5 }[mood];
  const brow = path(
    `M107 ${81.5 + inner}Q118 ${75 + outer} 129 ${81 + outer}Q118 ${75 + outer + thick} 107 ${81.5 + inner + thick * 0.6}Z`,
    hairs,
  );
  const lid = lidOf(mood, d(7));
  const beardColor = age === 'old' ? hair[0] : '#2E2223';
  const wrinkles = age === 'old' ? folds(jaw, skin[1]) + line('M92 71Q100 69 108 71', skin[1], 1.8) : '';
  const features =
    both(brow) +
    eyes(100, 93, 15.5, 1.06, turn, (look) => eye(lid, '#4A2E22', look)) +
    nose(turn, d(9) + d(0), skin[1]) +
    wrinkles +
    beard(person.beard, jaw, w, beardColor, age === 'old' ? '#FFFFFF' : hair[1]) +
    manMouth(mood, d(8)) +
    (mood === 'smile' ? both(ellipse(83, 110, 6, 4.4, '#E8826F', 'opacity=".25"')) : '') +
    (person.mark === 'scar' ? line('M116 76L123 108M115 86L121 84M118 99L124 97', '#B5604C', 2) : '') +
    (person.mark === 'patch'
      ? line('M62 78L112 84M124 88L136 76', '#2B2022', 3) + ellipse(116, 93, 11, 9, '#2B2022')
      : '');
  return (
    ellipse(100 - w + (turn < 0 ? 4 : -turn), 94, 5, 9, skin[1]) +
    ellipse(100 + w - (turn > 0 ? 4 : turn), 94, 5, 9, skin[1]) +
    path(outline(w, jaw, chin, lean), skin[0]) +
    path(shadow(w, jaw, chin, lean), skin[1], 'opacity=".36"') +
    group(`translate(${x} 0)`, features)
  );
}

const lips: Record<Mood, [upper: string, lower: string]> = {
  calm: [
    'M92.5 119.5Q97 116 100 118Q103 116 107.5 119.5Q100 121 92.5 119.5Z',
    'M92.5 119.5Q100 121 107.5 119.5Q104 125.5 100 125.5Q96 125.5 92.5 119.5Z',
  ],
  smile: [
    'M90.5 118Q96 116.8 100 118.6Q104 116.8 109.5 118Q100 121.6 90.5 118Z',
    'M90.5 118Q100 121.6 109.5 118C107 126 93 126 90.5 118Z',
  ],
  stern: [
    'M93 120.5Q97 116.5 100 118Q103 116.5 107 120.5Q100 120 93 120.5Z',
    'M93 120.5Q100 120 107 120.5Q104 125 100 125Q96 125 93 120.5Z',
  ],
};

function womanFace(person: Woman): string {
  const d = digits(person.id);
  const { skin, mood, turn, hair, age } = person;
  const w = pick([29, 30.5, 29.5], d(6));
  const jaw = pick([16, 19, 17, 21], d(0));
  const chin = pick([134, 131, 136], d(3));
  const lean = turn * 2.2;
  const inner = 81 + { calm: 0, smile: -1.5, stern: 2.5 }[mood];
  const arch = pick([75.5, 77, 74.5], d(3)) - (mood === 'smile' ? 1 : 0);
  const brow = path(
    `M108 ${inner}Q117 ${arch} 128.5 81.5Q117 ${arch + 3} 108 ${inner + 1.4}Z`,
    age === 'old' ? hair[0] : '#4A3430',
  );
  const iris = pick(['#5A3426', '#4A3A30', '#3B4A52', '#6B4426'], d(8));
  const lid: Lid =
    mood === 'smile'
      ? pick<Lid>(['soft', 'gentle', 'soft', 'laughing', 'gentle'], d(7))
      : mood === 'stern'
        ? 'cool'
        : pick<Lid>(['soft', 'gentle', 'cool'], d(7));
  const lash = line(
    lid === 'laughing' ? 'M8.5 0.5L12 -1.5' : lid === 'soft' ? 'M9 -1.5L12.5 -4.5' : 'M8.5 -2.5L12.5 -5.5',
    ink,
    1.9,
  );
  const [upper, lower] = lips[mood];
  const mark = pick(
    [
      flower(100, 72, 4.6, '#C4392E', '#F6DC94'),
      path('M100 66Q104 72 100 77Q96 72 100 66Z', '#C4392E'),
      circle(100, 73, 2.4, '#C4392E'),
      '',
      path('M100 77L95 70Q98 71 100 66Q102 71 105 70Z', '#C4392E'),
      '',
    ],
    person.role === 'commoner' || age === 'old' || hasBangs(person) ? 3 : d(0),
  );
  const features =
    both(ellipse(86, 109, 5.6, 4.2, '#E8826F', `opacity="${mood === 'smile' ? 0.42 : 0.3}"`)) +
    both(brow) +
    eyes(100, 95.5, 14.5, pick([0.92, 1, 0.96], d(9)), turn, (look) =>
      group(`rotate(${mood === 'stern' ? 2 : 7})`, eye(lid, iris, look, 2.1) + lash),
    ) +
    (turn < 0
      ? mirror(line('M101 104Q103.5 109 100 110.5', skin[1], 2.2))
      : line('M101 104Q103.5 109 100 110.5', skin[1], 2.2)) +
    path(upper, '#B8322F') +
    path(lower, '#D6564C') +
    (age === 'old' ? folds(jaw, skin[1]) : '') +
    (d(1) === 3 ? circle(111, 124, 1.1, ink) : '') +
    mark;
  return (
    path(outline(w, jaw, chin, lean), skin[0]) +
    path(shadow(w, jaw, chin, lean), skin[1], 'opacity=".28"') +
    group(`translate(${turn * 3.6} 0)`, features)
  );
}

export const face = (person: Person): string => (person.sex === 'man' ? manFace(person) : womanFace(person));
