import { circle, gold, gradient, group, line, path, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { dice, glow, wash } from '../nature';

const width = 720;
const height = 640;
const [x0, y0, r0] = [360, 330, 196];

/** Splinters around the point of impact. */
const splinters = (): string => {
  const roll = dice(5);
  const colors = ['#C4392E', '#F3CB6C', '#7A211D', '#FFF3D6'];
  return Array.from({ length: 22 }, (_, i) => {
    const turn = roll() * Math.PI * 2;
    const far = r0 + 20 + roll() * 130;
    const [x, y] = [round(x0 + Math.cos(turn) * far * 1.1), round(y0 + Math.sin(turn) * far * 0.9)];
    const size = round(0.6 + roll() * 1.1);
    return group(
      `translate(${x} ${y}) rotate(${Math.round((turn * 180) / Math.PI)}) scale(${size})`,
      path('M-16 -7L22 0L-12 8Z', colors[i % 4]!),
    );
  }).join('');
};

const studs = Array.from({ length: 16 }, (_, i) => {
  const turn = (i * Math.PI) / 8 + 0.2;
  return circle(x0 + Math.cos(turn) * 170, y0 + Math.sin(turn) * 170, 8, gold.light);
}).join('');

/** The enemy's cracked shield. */
const blow = (): Picture => {
  const rim = gradient('#F9E3A4', '#A8701C');
  const crack =
    'M212 176L296 228L286 254L348 284L342 308L404 338L400 364L456 394L452 420L524 482L436 432L438 408L380 376L382 350L322 322L326 298L266 270L274 244Z';
  return {
    width,
    height,
    svg:
      glow(x0, y0, 360, 320, '#FFC070', 0.85) +
      path(
        'M360 -4L398 122L500 30L496 128L640 60L566 176L716 196L588 262L720 330L592 372L700 470L556 448L600 576L480 498L452 636L372 528L290 640L262 512L140 590L176 456L24 492L130 382L0 340L128 280L10 186L158 190L90 66L226 136L222 26L322 124Z',
        '#E4573F',
      ) +
      path(
        'M360 60L392 150L470 90L470 160L580 116L528 204L640 222L548 272L650 330L552 364L626 440L520 424L548 516L462 458L438 570L368 496L300 576L276 480L186 528L208 434L92 452L172 372L70 338L170 290L86 216L196 214L148 124L248 172L250 92L326 152Z',
        '#FFD27A',
      ) +
      circle(x0 + 8, y0 + 12, r0 + 6, '#2A0B0A', 'opacity=".4"') +
      circle(x0, y0, r0 + 5, '#2A0B0A') +
      rim.defs +
      circle(x0, y0, r0, rim.fill) +
      wash(`M${x0 - 180} ${y0}a180 180 0 1 0 360 0a180 180 0 1 0 -360 0Z`, '#C4392E', '#6B1E1A') +
      studs +
      circle(x0, y0, 146, 'none', `stroke="${gold.base}" stroke-width="5"`) +
      circle(x0, y0, 74, gold.base) +
      circle(x0, y0, 66, '#F9E3A4') +
      path(`M${x0} ${y0 - 48}L${x0 + 48} ${y0}L${x0} ${y0 + 48}L${x0 - 48} ${y0}Z`, '#A92D23') +
      path(crack, '#2A0B0A') +
      line(
        'M286 254L248 300L256 328M348 284L378 246L372 214M400 364L352 402L356 436M452 394L488 366',
        '#2A0B0A',
        8,
      ) +
      path('M192 190L226 162L246 196L222 220ZM546 470L512 500L488 462L508 440Z', '#FFD27A') +
      splinters() +
      path('M40 606Q320 480 484 290Q610 140 704 14Q634 176 500 322Q336 500 40 606Z', '#FFFBEC') +
      path('M140 562Q344 456 488 300Q596 176 656 92Q594 204 482 320Q340 464 140 562Z', '#FFD27A'),
  };
};

export const families: Family[] = [familyOf('blow', 'scene/', { blow })];
