import { both, circle, ellipse, fade, gold, gradient, group, line, path, pick, rect, round } from '../../kit';
import { fullLength, headOf } from '../../people/figure';
import { man, robes, woman } from '../../people/person';
import { dressMan } from '../../people/robes';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { lantern } from '../masonry';
import { at, cloud, dice, glow, wash } from '../nature';

const width = 720;
const height = 470;
const middle = width / 2;

const stone = (x: number) =>
  at(
    x,
    0,
    1,
    wash('M-46 -62H46L62 -40V44L46 64H-46L-62 44V-40Z', '#C9C3B4', '#7E776C') +
      path('M24 -62H46L62 -40V44L46 64H24Q44 0 24 -62Z', '#4E4842', 'opacity=".4"') +
      circle(0, 0, 30, 'none', 'stroke="#5C554C" stroke-width="6"') +
      line('M-14 -8H14M0 -18V18M-12 16H12', '#5C554C', 6) +
      line('M-48 -50H10', '#FFFFFF', 5, 'opacity=".5"'),
  );

/** A strongman with two millstones. */
function strongman(): string {
  const who = man(64, {
    role: 'scholar',
    hat: 'topknot',
    age: 'mature',
    beard: 'full',
    mood: 'smile',
    turn: 0,
    cloth: robes[2]!,
  });
  const [light, dark] = who.skin;
  const arm =
    line('M34 224Q-34 214 -34 150L-30 62', dark, 44) +
    line('M32 220Q-34 208 -34 148L-30 62', light, 37) +
    line('M-44 168Q-50 138 -34 122', dark, 4, 'opacity=".6"') +
    path('M76 172Q20 182 6 236L44 262Q62 236 66 214Z', who.cloth[0]) +
    line('M6 236L44 262', gold.base, 9);
  const fist =
    rect(-52, 28, 46, 40, light, `rx="14" stroke="${dark}" stroke-width="3"`) +
    line('M-40 30V46M-29 30V46M-18 30V46', dark, 3);
  return at(
    middle - 124,
    66,
    1.24,
    dressMan(who).lower +
      dressMan(who).chest +
      both(arm, 100) +
      headOf(who) +
      line('M-120 48H320', '#5A3A26', 17) +
      line('M-120 44H320', '#A8704A', 6) +
      both(fist, 100) +
      group('translate(0 48)', stone(-112) + stone(312)),
  );
}

const guest = (svg: string): string => group(`translate(${middle - 280 * 0.74} 24) scale(.74)`, svg);

const lord =
  (seed: number, looks: Parameters<typeof man>[1]): (() => string) =>
  () =>
    guest(fullLength(man(seed, { mood: 'smile', hands: 'free', ...looks })).svg);

/** Curtain, object and performer of each contest. */
const acts: Record<string, { silk: [string, string]; prop: ObjectKind; star(): string }> = {
  power: { silk: ['#C4392E', '#6B1E1A'], prop: 'sword', star: strongman },
  hearts: {
    silk: ['#B5568A', '#5C2448'],
    prop: 'flower',
    star: () => guest(fullLength(woman(12, { mood: 'smile', style: 'phoenix', hands: 'free' })).svg),
  },
  words: {
    silk: ['#3E826D', '#1E463A'],
    prop: 'scroll',
    star: lord(19, { role: 'official', hat: 'tall' }),
  },
  silver: { silk: ['#C48C38', '#6E4614'], prop: 'coin', star: lord(42, { role: 'scholar', hat: 'band' }) },
  road: { silk: ['#35587C', '#1B2E44'], prop: 'shield', star: lord(27, { role: 'general', hat: 'helmet' }) },
  camp: { silk: ['#8F2620', '#47110E'], prop: 'helmet', star: lord(33, { role: 'general', hat: 'helmet' }) },
  desk: { silk: ['#5F8FA3', '#2C4A58'], prop: 'seal', star: lord(51, { role: 'official', hat: 'gauze' }) },
  barn: { silk: ['#6F7746', '#383E20'], prop: 'grain', star: lord(68, { role: 'commoner', hat: 'scarf' }) },
  friends: {
    silk: ['#3F6390', '#1D3150'],
    prop: 'shield',
    star: () =>
      group('translate(-150 0)', lord(74, { role: 'scholar', hat: 'topknot' })()) +
      group('translate(150 0)', guest(fullLength(woman(31, { mood: 'smile', hands: 'free' })).svg)),
  },
};

/** A stage in the market square, with spectators. */
function stage(name: string): Picture {
  const { silk, prop, star } = acts[name] ?? acts.power!;
  const cloth = gradient(...silk);
  const rays = Array.from({ length: 16 }, (_, i) => {
    const turn = (i * Math.PI) / 8;
    const end = (by: number) =>
      `${round(middle + Math.cos(turn + by) * 560)} ${round(230 + Math.sin(turn + by) * 560)}`;
    return `M${middle} 230L${end(0)}L${end(0.2)}Z`;
  }).join('');
  const roll = dice(3);
  const paper = Array.from(
    { length: 50 },
    (_, i) =>
      `<rect x="${round(roll() * width)}" y="${round(roll() * 360)}" width="12" height="7" fill="${pick(['#DE5A41', '#F6CF6A', '#5FAE84', '#FFF8E6', '#5B9CC9'], i)}" transform="rotate(${round(roll() * 50 - 25)})"/>`,
  ).join('');
  const curtain =
    path('M-10 0H170Q150 130 92 210Q44 270 48 400L54 470H-10Z', cloth.fill) +
    line('M118 8Q104 120 58 200M66 8Q64 130 26 210M26 300Q18 390 26 470', '#1C0808', 5, 'opacity=".3"') +
    line('M170 0Q150 130 92 210Q44 270 48 400L54 470', gold.base, 6) +
    line('M30 236Q62 252 92 212', gold.base, 10);
  const [hair, hats] = ['#241519', ['#8F2620', '#2F5F54', '#35587C', '#A9762C']];
  const crowd = Array.from({ length: 9 }, (_, i) => {
    const x = i * 92 - 8;
    const y = 470 + Math.abs(i - 4) * -9;
    return (
      path(
        `M${x - 46} 480Q${x - 44} ${y - 26} ${x} ${y - 30}Q${x + 44} ${y - 26} ${x + 46} 480Z`,
        pick(hats, i * 3),
      ) +
      circle(x, y - 48, 25, hair) +
      (i % 2
        ? circle(x, y - 80, 11, hair)
        : path(
            `M${x - 25} ${y - 44}Q${x - 26} ${y - 84} ${x} ${y - 84}Q${x + 26} ${y - 84} ${x + 25} ${y - 44}Z`,
            pick(hats, i),
          ))
    );
  }).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#F3B45E', '#FDE9B4') +
      fade(0.42, path(rays, '#FFF8DC')) +
      glow(middle, 210, 300, 240, '#FFFBEA', 1) +
      cloud(190, 250, 0.8, '#FFF8E6', 0.8) +
      cloud(540, 270, 0.8, '#FFF8E6', 0.8) +
      fade(0.9, paper) +
      wash(`M0 392H${width}V${height}H0Z`, '#A8603C', '#5E2E20') +
      ellipse(middle, 404, 250, 26, '#F6CF9A', 'opacity=".5"') +
      cloth.defs +
      both(curtain, middle) +
      both(lantern(206, 40, 2.6, true), middle) +
      both(
        circle(46, 330, 40, gold.base) +
          circle(46, 330, 33, '#FFF8E6') +
          at(16, 300, 0.62, draw(prop, tint(0))),
        middle,
      ) +
      star() +
      crowd,
  };
}

/** The rosette of a top place, with room for the number on its ribbon. */
const rosette = (main: string, deep: string): Picture => ({
  width: 104,
  height: 112,
  svg:
    path('M30 62L16 108L36 98L48 112L58 66ZM74 62L88 108L68 98L56 112L46 66Z', '#8A2A24') +
    Array.from({ length: 12 }, (_, i) =>
      circle(52 + 36 * Math.cos(i * 0.5236), 46 + 36 * Math.sin(i * 0.5236), 11, deep),
    ).join('') +
    circle(52, 46, 38, main) +
    circle(52, 46, 30, 'none', `stroke="${deep}" stroke-width="2.5"`) +
    line('M26 32Q34 16 50 14', '#FFFFFF', 5, 'opacity=".6"'),
});

const rosettes: Record<string, Picture> = {
  first: rosette('#F3C552', '#A86F16'),
  second: rosette('#DCE2E0', '#7F8A8A'),
  third: rosette('#E0A274', '#8A4F28'),
  other: rosette('#EFDFBD', '#B99A62'),
};

const each = <T, U>(all: Record<string, T>, drawing: (name: string, one: T) => U) =>
  Object.fromEntries(Object.entries(all).map(([name, one]) => [name, () => drawing(name, one)]));

export const families: Family[] = [
  familyOf('stage', 'image/vamdo/activity/map_bg/stage_', each(acts, stage)),
  familyOf(
    'rosette',
    'scene/stage/',
    each(rosettes, (_, rosette) => rosette),
  ),
];
