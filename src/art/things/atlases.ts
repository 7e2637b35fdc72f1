import { int, raw, table } from '../../core/table';
import { clamp } from '../../engine/geometry';
import {
  circle,
  cream,
  digits,
  ellipse,
  fade,
  finest,
  gold,
  gradient,
  group,
  ink,
  line,
  numberOf,
  path,
  pick,
  quality,
  rect,
  round,
} from '../kit';
import type { Family, Picture } from '../picture';
import { attributes, medallion, object, onPlate, sign, tag } from './emblems';
import { draw, type ObjectKind, objects, type Tint, tint } from './objects';
import { skins } from './skins';

const skinOf = (name: string): Picture => skins.draw(`skin/${name}`.match(skins.paths)!);
const [might, wit, rule, grace] = attributes;

const marked = (name: string, color: string): Picture => ({
  width: 48,
  height: 48,
  svg: sign(name, color),
});

/** An attribute's book, with its sign. */
const book = ({ sign: name, tint: colors }: (typeof attributes)[number]): Picture => ({
  width: 96,
  height: 96,
  svg: draw('book', colors) + group('translate(28 42) rotate(-4) scale(.6)', sign(name, gold.light)),
});

/** A heap of ingots. `count` selects one of the sizes, from 1. */
function heap(count: number): Picture {
  const rows = [[1], [2], [2, 1], [3, 1], [3, 2], [3, 2, 1], [4, 3, 1], [4, 3, 2, 1]][count - 1] ?? [1];
  const size = [92, 58, 52, 44, 44, 44, 36, 36][count - 1] ?? 92;
  const step = size * 0.72;
  const foot = 52 + (rows.length * size * 0.44) / 2;
  const ingots = rows.flatMap((length, level) =>
    Array.from({ length }, (_, i) => {
      const x = 48 - size / 2 + (i - (length - 1) / 2) * step;
      const y = foot - size * 0.76 - level * size * 0.36;
      return group(`translate(${round(x)} ${round(y)}) scale(${size / 96})`, draw('ingot'));
    }),
  );
  return { width: 96, height: 96, svg: ingots.join('') };
}

/** A badge for the corner of a card. */
const note = (name: string, [main, deep]: Tint): Picture => ({
  width: 40,
  height: 40,
  svg:
    circle(20, 21, 18.5, deep) +
    circle(20, 19.5, 18.5, cream) +
    circle(20, 19.5, 15.5, main) +
    group('translate(8.5 8) scale(.48)', sign(name, cream)),
});

const bead = (lit: boolean): Picture => ({
  width: 40,
  height: 40,
  svg: lit
    ? circle(20, 20, 17, gold.dark) +
      circle(20, 20, 15, '#DE5A41') +
      line('M12 17Q14 11 20 10', gold.light, 3)
    : circle(20, 20, 17, '#B99A62') + circle(20, 20, 15, '#DDC696'),
});

const pageDot = (on: boolean): Picture => ({
  width: 48,
  height: 48,
  svg: circle(24, 24, 22, on ? gold.base : '#B99A62') + circle(24, 24, 20, on ? '#7A231D' : '#F8EED6'),
});

const eyes = [
  'M14 20Q17 15 20 20M28 20Q31 15 34 20',
  'M17 18V21M31 18V21',
  'M13 16L20 19L13 22M35 16L28 19L35 22',
  'M13 19H20M28 19H35',
];
const mouths = ['M15 28Q24 38 33 28', 'M18 32Q24 27 30 32', 'M18 30H30', 'M21 30Q24 35 27 30Q24 26 21 30'];

/** A chat emoji. The first sixteen are all different. */
function face(id: number): Picture {
  return {
    width: 48,
    height: 48,
    svg:
      circle(24, 25, 21, gold.dark) +
      circle(24, 24, 21, '#F3CB6C') +
      ellipse(12.5, 27, 4, 2.6, '#E8826F', 'opacity=".6"') +
      ellipse(35.5, 27, 4, 2.6, '#E8826F', 'opacity=".6"') +
      line(pick(eyes, id), ink, 3) +
      line(pick(mouths, id + (id >> 2)), ink, 3),
  };
}

const yamen = { skill: wit, hp: grace, atk: might };
const yamenSign = { skill: 'star', hp: 'heart', atk: 'fight' };
const yamenRow = (kind: keyof typeof yamen) =>
  Object.fromEntries(
    [1, 2, 3].map((n) => [
      `yamen/yamen.plist/${kind}${n}_icon`,
      () => medallion(yamenSign[kind], [quality(n + 2).bright, quality(n + 2).deep]),
    ]),
  );

const thing =
  (kind: ObjectKind, color = 0) =>
  () =>
    object(kind, tint(color));
const common = 'common/common_box.plist/';
const activity = 'activity/activity.plist/';

/** By path below `image/vamdo/`. */
const named: Record<string, () => Picture> = {
  [`${common}1`]: thing('helmet'),
  [`${common}2`]: thing('coin'),
  [`${common}3`]: thing('grain'),
  [`${common}4`]: thing('ingot'),
  [`${common}5`]: thing('scroll'),
  [`${common}6`]: thing('pill', 2),
  [`${common}7`]: thing('lantern'),
  [`${common}1-wu`]: () => book(might),
  [`${common}2-zhi`]: () => book(wit),
  [`${common}3-zhen`]: () => book(rule),
  [`${common}4-mei`]: () => book(grace),
  [`${common}icon_wl`]: () => marked('sword', '#F0B93C'),
  [`${common}zsx_hy`]: () => marked('star', '#C4842A'),
  [`${common}wl_hyjn`]: () => marked(might.sign, might.tint[0]),
  [`${common}zh_hyjn`]: () => marked(wit.sign, wit.tint[0]),
  [`${common}zz_hyjn`]: () => marked(rule.sign, '#A8701C'),
  [`${common}kc_hyjn`]: () => marked(grace.sign, '#2F7A60'),
  [`${common}wl_hyjn_2`]: () => medallion(might.sign, might.tint),
  [`${common}zh_hyjn_2`]: () => medallion(wit.sign, wit.tint),
  [`${common}zz_hyjn_2`]: () => medallion(rule.sign, rule.tint),
  [`${common}kc_hyjn_2`]: () => medallion(grace.sign, grace.tint),
  [`${common}qmd_hy`]: () => marked('heart', '#C4392E'),
  [`${common}mlz_hy`]: () => marked('lotus', '#B5527A'),
  'common/btn38': () => skinOf('cellAdd'),
  'common/common.plist/btn154': () => skinOf('button-primary-small'),
  'common/common.plist/btn36': () => skinOf('button-secondary-small'),
  'common/common.plist/new': () => note('star', tint(0)),
  'hero/hero.plist/exile': () => note('exit', tint(5)),
  'hero/hero_2.plist/bf_tb': thing('fan'),
  'hero/hero_2.plist/wq_tb': thing('book', 1),
  'cabinet/cabinet.plist/biaoqian_w': () => tag(might.sign, might.tint),
  'cabinet/cabinet.plist/biaoqian_z': () => tag(wit.sign, wit.tint),
  'cabinet/cabinet.plist/biaoqian_zz': () => tag(rule.sign, rule.tint),
  'cabinet/cabinet.plist/biaoqian': () => tag(grace.sign, grace.tint),
  'cabinet/cabinet.plist/biaoqian_t': () => tag('star', tint(3)),
  'dailytask/dailytask_2.plist/baoxiang3': thing('chest'),
  'dailytask/dailytask_2.plist/baoxiang1': thing('chest', 2),
  'dailytask/dailytask_2.plist/box1_open': thing('openChest', 2),
  'dailytask/dailytask_2.plist/baoxiang': thing('emptyChest', 5),
  'dailytask/dailytask_2.plist/box2_open': thing('openChest'),
  'dailytask/dailytask_2.plist/baoxiang2': thing('emptyChest', 5),
  'setting/setting.plist/facebook_sz': () => medallion('friends', tint(1)),
  'setting/setting.plist/radical_sz': () => medallion('refresh', tint(2)),
  'mail/mail.plist/yjtb': thing('letter'),
  'mail/mail.plist/mailitem_icon': thing('chest'),
  'bar/bar.plist/yhfy_wxz_over': () => pageDot(true),
  'bar/bar.plist/yhfy_wxz': () => pageDot(false),
  'clan/lm_cfkq': thing('chest', 2),
  'clan/lm_zs': thing('ingot'),
  'clan/clan_2.plist/more_s1': () => medallion('up', tint(0)),
  'clan/clan_2.plist/more_s2': () => medallion('close', tint(0)),
  'chat/emoji/xq_lt': () => marked('share', '#D0701E'),
  'activity/kfzb_hdrk': thing('laurel'),
  'activity/dcwj_icon': thing('scroll', 1),
  'activity/activity_1.plist/qtdl_an': () => skinOf('cell-5'),
  'activity/activity_1.plist/qtdl_an_over': () => skinOf('cell-1'),
  [`${activity}jmdz_hdrk`]: thing('sword'),
  [`${activity}jf_hdrk`]: thing('laurel', 2),
  [`${activity}grcb_hdrk`]: thing('laurel', 4),
  [`${activity}lmcb_hdrk`]: thing('shield'),
  [`${activity}yktb_hdrk`]: thing('jade', 2),
  [`${activity}nktb_hdrk`]: thing('jade', 3),
  [`${activity}xsjl_hdrk`]: thing('openChest'),
  [`${activity}tfyt_hdrk`]: thing('lantern', 1),
  [`${activity}njk_hdrk`]: thing('helmet'),
  [`${activity}czhd_hdrk`]: thing('ingot'),
  [`${activity}czth_hdrk`]: () => heap(3),
  [`${activity}lcjl_hdrk`]: () => heap(6),
  [`${activity}fbrk_hdrk`]: thing('token'),
  [`${activity}sclb_hdrk`]: thing('chest', 4),
  [`${activity}wb_hdrk`]: thing('book', 5),
  [`${activity}zyz_hdrk`]: thing('scroll', 0),
  [`${activity}jshd_hdrk`]: thing('fan', 1),
  [`${activity}hdsw_hdrk`]: thing('pearl', 3),
  [`${activity}qtdl_hdrk`]: thing('scroll', 2),
  'welfare/welfare.plist/sclb_tb': thing('chest', 4),
  'welfare/welfare.plist/qdjl_tb': thing('scroll', 2),
  'welfare/welfare.plist/yk_tb': thing('jade', 2),
  'welfare/welfare.plist/nk_tb': thing('jade', 3),
  'welfare/welfare.plist/vip_bt': thing('laurel', 4),
  'welfare/welfare_1.plist/sj_tb': thing('pearl', 1),
  'welfare/welfare_1.plist/yqhy_tb': thing('letter'),
  'yamen/yamen_2.plist/17_sjjy': thing('book', 1),
  'yamen/yamen_2.plist/18_jnjy': thing('sword'),
  'yamen/yamen_2.plist/106012_czl': thing('token', 1),
  'chapter/chapter_2.plist/gqd1': () => bead(false),
  'chapter/chapter_2.plist/gqd2': () => bead(true),
  'demonqueen/1': thing('chest', 5),
  'demonqueen/2': thing('chest', 1),
  'demonqueen/3': thing('chest', 4),
  ...yamenRow('skill'),
  ...yamenRow('hp'),
  ...yamenRow('atk'),
};

/** Selected tabs of the welfare hall, which have their own path, but look like unselected ones. */
const chosen: Record<string, string> = {
  sclb_tbxz: 'sclb_tb',
  qdjl_tbxz: 'qdjl_tb',
  yk_xzzt: 'yk_tb',
  nk_xzzt: 'nk_tb',
  vip_btxz: 'vip_bt',
  sj_tbxz: 'sj_tb',
  yqhy_xzzt: 'yqhy_tb',
};
for (const [name, plain] of Object.entries(chosen)) {
  for (const atlas of ['welfare/welfare.plist/', 'welfare/welfare_1.plist/']) {
    const picture = named[atlas + plain];
    if (picture) named[atlas + name] = picture;
  }
}

const quests = table('cfg_quest', { icon: int, deed: raw });

/** Pictures of tasks by deed: a sign, or an object with the number of its color. */
const goals: Record<string, string | readonly [ObjectKind, number?]> = {
  heroLevels: ['hat', 1],
  moneyCollects: ['coin'],
  riceCollects: ['grain'],
  soldierCollects: ['helmet'],
  answers: ['scroll'],
  battles: 'campaign',
  rankWorships: ['laurel', 2],
  palaceWorships: 'palace',
  bookLevels: ['book'],
  monthCard: ['jade', 2],
  yearCard: ['jade', 3],
  greetings: ['flower'],
  fosterings: 'heart',
  visits: ['fan', 3],
  arenaFights: 'fight',
  studies: ['book', 2],
  prisonPlays: ['key', 4],
  donations: ['shield', 2],
  banquets: ['tea'],
};

const goal = (icon: number): Picture => {
  const wanted = goals[quests.with('icon', icon)[0]?.deed ?? ''] ?? 'star';
  if (typeof wanted === 'string') return medallion(wanted, tint(0));
  const [kind, color = 0] = wanted;
  return onPlate(draw(kind, tint(color)));
};

const ornament = (name: string): Picture => {
  const digit = digits(numberOf(name));
  const kinds = Object.keys(objects) as ObjectKind[];
  return object(pick(kinds, digit(0) + 10 * digit(1)), tint(digit(2)));
};

/** The background of a portrait, in the same size. */
function portraitGround(level: number): Picture {
  const { bright, deep, ground } = quality(level);
  const sky = gradient(ground, bright);
  const scene = [
    line(
      'M24 0V250M38 0V250M168 0V250M24 90Q44 70 60 72M38 130Q10 112 0 116M168 60Q186 40 200 44M168 120Q150 98 136 98',
      deep,
      5,
    ),
    path('M0 250V176Q40 120 84 168Q130 104 200 172V250Z', deep),
    line(
      'M-6 108Q14 86 34 102Q50 88 66 104H92M120 62Q140 42 158 58Q174 46 206 66M140 150Q160 134 176 148H206',
      deep,
      5,
    ),
  ];
  return {
    width: 200,
    height: 250,
    svg: [
      sky.defs,
      rect(0, 0, 200, 250, '#FBF3E0'),
      rect(0, 0, 200, 250, sky.fill, 'opacity=".82"'),
      circle(level % 2 ? 62 : 138, 74, 54, '#FFF8E6', 'opacity=".5"'),
      fade(0.2, pick(scene, level)),
    ].join(''),
  };
}

const prefix = 'image/vamdo/';

export const atlases: Family[] = [
  {
    name: 'named things',
    paths: new RegExp(`^${prefix}(${Object.keys(named).join('|').replaceAll('.', '\\.')})$`),
    draw: (match) => named[match[1]!]!(),
    samples: Object.keys(named).map((name) => prefix + name),
  },
  {
    name: 'grounds of items',
    paths: /^image\/vamdo\/itemquality\/(\d+)$/,
    draw: (match) => skinOf(`cell-${clamp(Number(match[1]), 1, finest)}`),
    samples: [1, 2, 3, 4, 5, 6, 7].map((n) => `${prefix}itemquality/${n}`),
  },
  {
    name: 'grounds of portraits',
    paths: /^image\/vamdo\/peeragebg\/peerageBg_(\d+)$/,
    draw: (match) => portraitGround(Number(match[1])),
    samples: [1, 2, 3, 4, 5, 6, 7].map((n) => `${prefix}peeragebg/peerageBg_${n}`),
  },
  {
    name: 'name bands',
    paths: /^image\/vamdo\/hero\/hero\.plist\/heroNameBg_(\d+)$/,
    draw: (match) => skinOf(`nameBand-${clamp(Number(match[1]), 1, finest)}`),
    samples: [1, 2, 3, 4, 5, 6, 7].map((n) => `${prefix}hero/hero.plist/heroNameBg_${n}`),
  },
  {
    name: 'faces',
    paths: /^image\/vamdo\/chat\/emoji(?:\.plist)?\/(.+)$/,
    draw: (match) => face(numberOf(match[1]!)),
    samples: Array.from({ length: 10 }, (_, i) => `${prefix}chat/emoji/${i + 1}`),
  },
  {
    name: 'goals',
    paths: /^image\/vamdo\/dailytask\/daily task\.plist\/(.+)$/,
    draw: (match) => goal(numberOf(match[1]!)),
    samples: Array.from({ length: 20 }, (_, i) => `${prefix}dailytask/daily task.plist/${1010 + 10 * i}`),
  },
  {
    name: 'other small things',
    paths:
      /^image\/vamdo\/(?:common|activity|welfare|recharge|clan|setting|mail|cabinet|dailytask|hero|ranking|yamen)\/\w+\.plist\/(?!zs_\d)(.+)$/,
    draw: (match) => ornament(match[1]!),
    samples: [`${prefix}activity/activity.plist/dcwj_hdrk`],
  },
];
