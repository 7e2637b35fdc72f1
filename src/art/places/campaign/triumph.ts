import { both, circle, gold, group, line, path, round } from '../../kit';
import { type Family, familyOf } from '../../picture';
import { glow, wash } from '../nature';
import { ours } from './clash';

/** Half of the wreath. */
const leaves = Array.from({ length: 9 }, (_, i) => {
  const turn = ((64 - i * 17) * Math.PI) / 180;
  const [x, y] = [round(360 + Math.cos(turn) * 196), round(270 + Math.sin(turn) * 196)];
  return group(
    `translate(${x} ${y}) rotate(${round((turn * 180) / Math.PI - 96)})`,
    path('M0 0Q6 -24 38 -26Q34 2 0 0Z', '#F3CB6C') +
      path('M0 0Q20 -4 38 -26Q34 2 0 0Z', '#C4842A') +
      path('M0 0Q-2 22 24 34Q30 10 0 0Z', '#E3B65A'),
  );
}).join('');

const pieces = {
  /** Behind the winner. */
  wreath: () => ({
    width: 720,
    height: 500,
    svg:
      group('rotate(-38 330 470)', ours(330, 470, 2.2)) +
      group('translate(720 0) scale(-1 1) rotate(-38 330 470)', ours(330, 470, 2.2)) +
      glow(360, 270, 260, 260, '#FFE9A8', 0.9) +
      circle(360, 270, 182, '#2A0B0A') +
      circle(360, 270, 178, gold.base) +
      wash('M194 270a166 166 0 1 0 332 0a166 166 0 1 0 -332 0Z', '#FFF3D0', '#EDB45A') +
      both(leaves, 360),
  }),
  /** Behind the text. */
  ribbon: () => ({
    width: 640,
    height: 150,
    svg:
      both(
        path('M14 52L120 44V132L14 140L44 96Z', '#7A211D') + path('M78 118L120 132V104Z', '#3A0E0C'),
        320,
      ) +
      wash('M76 20Q320 -8 564 20V120Q320 92 76 120Z', '#E2553F', '#A92D23') +
      line('M84 31Q320 4 556 31M84 108Q320 81 556 108', gold.light, 3.4),
  }),
};

export const families: Family[] = [familyOf('triumph', 'scene/triumph/', pieces)];
