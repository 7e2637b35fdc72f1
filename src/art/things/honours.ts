import { int, raw, table, text } from '../../core/table';
import {
  both,
  circle,
  cream,
  flower,
  gold,
  gradient,
  group,
  line,
  numberOf,
  path,
  pick,
  quality,
} from '../kit';
import type { Family, Picture } from '../picture';
import { medal, pearls, plaque } from './emblems';
import { draw, tint } from './objects';
import { row } from './skins/surfaces';
import { titles } from './titles';

const peerages = table('cfg_hero_peerage', { peerage_id: int, peerage_name: text });
const talents = table('cfg_beauty_son_type', { son_type: int, son_type_name: text });

const grades = table('cfg_beauty_grade', { grade_name_icon: raw, grade_name: text, grade_type: int });
const contests = table('cfg_activity_list', { activity_type: int, icon_name: raw, name: text });
const miracles = table('cfg_vip_miracles', { icon: raw, name: text });

/** Titles of the three trades, by picture name and language. */
const trades: Record<string, Record<string, string>> = {
  title_maoyi: { zh: '经商', en: 'Trade', ar: 'التجارة' },
  title_zhenliang: { zh: '农产', en: 'Farming', ar: 'الزراعة' },
  title_mubin: { zh: '募兵', en: 'Recruiting', ar: 'التجنيد' },
};

const upTo = (count: number, path: (n: number) => string, from = 1) =>
  Array.from({ length: count }, (_, i) => path(i + from));

/** Splits a long title into two lines of similar length. */
function titleLines(title: string): string[] {
  const breaks = [...title.matchAll(/ /g)].map(({ index }) => index);
  const longest = /[\u0600-\u06ff]/.test(title) ? 18 : 14;
  if (title.length <= longest || breaks.length === 0) return title ? [title] : [];
  const off = (at: number) => Math.abs(at - title.length / 2);
  const middle = breaks.reduce((best, at) => (off(at) < off(best) ? at : best));
  return [title.slice(0, middle), title.slice(middle + 1)];
}

/** The badge of a player's title. */
function title(icon: number): Picture {
  const { name1 = '', quality: level = 5 } = titles.get(icon) ?? {};
  return winged(titleLines(name1), level, 260);
}

/** Text on a plate with wings. */
function winged(lines: readonly string[], level: number, w: number): Picture {
  const { bright, deep } = quality(level);
  const h = 76;
  const plate = (by: number) =>
    `M${30 + by} ${12 + by}H${w - 30 - by}Q${w - 28 - by} 28 ${w - 16 - by} 38Q${w - 28 - by} 48 ${w - 30 - by} ${64 - by}H${30 + by}Q${28 + by} 48 ${16 + by} 38Q${28 + by} 28 ${30 + by} ${12 + by}Z`;
  const wing =
    path('M48 22Q30 6 22 20Q6 18 8 32Q-2 38 8 46Q8 60 24 56Q32 70 48 54Z', gold.dark) +
    path('M48 20Q30 4 22 18Q6 16 8 30Q-2 36 8 44Q8 58 24 54Q32 68 48 52Z', gold.base) +
    line('M18 30Q26 28 26 36Q25 42 19 40', gold.dark, 2.4);
  const ground = gradient(bright, deep);
  return {
    width: w,
    height: h,
    svg: [
      ground.defs,
      both(wing, w / 2),
      path(plate(0), ground.fill, 'stroke="#2A0B0A" stroke-width="6" stroke-linejoin="round"'),
      path(plate(0), ground.fill, `stroke="${gold.light}" stroke-width="3" stroke-linejoin="round"`),
      path(plate(6), 'none', `stroke="${gold.light}" stroke-width="1.3" opacity=".6"`),
      flower(w / 2, 11, 10, gold.light, deep),
    ].join(''),
    words: lines.map((text, i, { length }) => ({
      text,
      x: w / 2,
      y: 39 + (i - (length - 1) / 2) * 21,
      size: length > 1 ? 22 : 30,
      color: cream,
      outline: '#2A0B0A',
      width: w - 72,
    })),
  };
}

const vipColors = ['#8A7462', '#4F9A7C', '#4F8FB8', '#9A6BB0', '#E0A33E', '#DE5A41'];

function vip(level: number): Picture {
  const ground = gradient(pick(vipColors, Math.min(Math.ceil(level / 2), 5)), '#5A1714');
  const plate = 'M14 6H96Q102 6 100 12L92 36Q91 40 86 40H8Q2 40 4 34L10 10Q11 6 14 6Z';
  return {
    width: 104,
    height: 44,
    svg:
      ground.defs +
      path(plate, ground.fill, 'stroke="#2A0B0A" stroke-width="6"') +
      path(plate, ground.fill, `stroke="${gold.base}" stroke-width="2.6"`) +
      line('M15 10H92', '#FFFFFF', 2, 'opacity=".35"'),
    words: [
      { text: `VIP ${level}`, x: 52, y: 23, size: 23, color: gold.light, outline: '#3F0F0E', width: 82 },
    ],
  };
}

/** The jewel on an official's hat. Color and pearls show the rank, 0 to 18. */
function courtRank(level: number): Picture {
  const step = Math.max(level, 1) - 1;
  const { bright, deep, ground } = quality(Math.floor(step / 3) + 1);
  return {
    width: 72,
    height: 72,
    svg: [
      path('M14 50Q36 38 58 50L62 64Q36 72 10 64Z', gold.dark),
      path('M14 48Q36 36 58 48L61 60Q36 68 11 60Z', gold.base),
      circle(36, 27, 22, deep),
      circle(35, 26, 20, bright),
      path('M36 47A20 20 0 0 0 52 14A26 26 0 0 1 36 47Z', deep, 'opacity=".5"'),
      line('M22 24Q24 13 34 12', ground, 4),
      pearls((step % 3) + 1, 36, 56, cream),
    ].join(''),
  };
}

/** A ring of leaves around an object that depends on the id. */
function halo(id: number): Picture {
  const place = Math.floor(id / 100);
  const [main, deep] = tint(place);
  const glow = gradient('#FFF8E6', main, 'out');
  const leaf = path('M40 10Q48-3 56 10Q48 17 40 10Z', main);
  const leaves = Array.from({ length: 8 }, (_, i) => group(`rotate(${i * 45} 48 48)`, leaf));
  const kind = pick(['jade', 'lantern', 'fan', 'seal', 'sword', 'book', 'pearl', 'flower'] as const, place);
  return {
    width: 96,
    height: 96,
    svg: [
      glow.defs,
      leaves.join(''),
      circle(48, 48, 36, deep),
      circle(48, 48, 34, gold.light),
      circle(48, 48, 31.5, glow.fill),
      group('translate(20 20) scale(.583)', draw(kind, tint(place + 1))),
    ].join(''),
  };
}

/** A scholar's hat; the number of pearls shows the level. */
const scholar = (level: number): Picture => ({
  width: 72,
  height: 72,
  svg:
    group('translate(0 -4) scale(.75)', draw('hat', [quality(level).bright, quality(level).deep])) +
    pearls(Math.min(level, 5), 36, 62, gold.base),
});

const rankRows: Record<string, [string, string]> = {
  jinse: ['#F9E6B8', '#D9A441'],
  zise: ['#E9DAEC', '#A673BE'],
  lanse: ['#D6E6EC', '#5B9CC9'],
  lvse: ['#FBF3E0', '#D3B980'],
};
const cabinetRows: Record<string, string> = {
  '1ming': 'jinse',
  '2ming': 'zise',
  '3ming': 'lanse',
  qitamingci: 'lvse',
};

/** The background of places without a medal. */
const rankGround = (): Picture => ({
  width: 72,
  height: 72,
  svg:
    circle(36, 36, 30, '#B99A62') +
    circle(36, 36, 28, '#F3E4C2') +
    circle(36, 36, 23, 'none', 'stroke="#CDB07A" stroke-width="1.5"'),
});

const family = (
  name: string,
  paths: RegExp,
  samples: string[],
  draw: (name: string, n: number) => Picture,
): Family => ({
  name,
  paths,
  samples,
  draw: (match) => draw(match[1] ?? '', numberOf(match[1] ?? '')),
});

export const honours: Family[] = [
  {
    name: 'title words',
    paths: /^image\/(zh|en|ar)\/language2?\.plist\/(?![gw]zjl_zs$)(.+)$/,
    draw([, folder = '', name = '']) {
      const [miracle] = miracles.with('icon', name);
      if (miracle) return winged([miracle.name], 6, 460);
      return plaque({ word: trades[name]?.[folder] ?? '', level: 6, width: 200 });
    },
    samples: [...Object.keys(trades), 'sj_lssj'].flatMap((name) => [
      `image/zh/language2.plist/${name}`,
      `image/ar/language.plist/${name}`,
    ]),
  },
  family(
    'peerages',
    /^image\/(?:zh|en|ar)\/peerage\/(\d+)$/,
    upTo(7, (n) => `image/en/peerage/${n}`),
    (_, n) => plaque({ word: peerages.get(n)?.peerage_name ?? '', level: n, width: 148 }),
  ),
  family(
    'titles',
    /^image\/(?:zh|en|ar)\/usertitle\/(\d+)$/,
    upTo(6, (n) => `image/en/usertitle/${n}`, 103001),
    (_, n) => title(n),
  ),
  family(
    'grades of beauties',
    /^image\/(?:zh|en|ar)\/wf_level\/(\w+)$/,
    ['image/en/wf_level/title_StunningXI'],
    (icon) => {
      const grade = grades.with('grade_name_icon', icon)[0];
      return plaque({
        word: grade?.grade_name ?? '',
        level: (grade?.grade_type ?? 11) / 2 + 0.5,
        width: 200,
      });
    },
  ),
  family(
    'names of contests',
    /^image\/(?:zh|en|ar)\/activity_chongbang\.plist\/(.+)$/,
    ['image/en/activity_chongbang.plist/power_cb'],
    (icon) => plaque({ word: contests.with('icon_name', icon)[0]?.name ?? '', level: 6, width: 240 }),
  ),
  family(
    'grounds of grades',
    /^image\/vamdo\/beauty\/titles_dub\.plist\/bg_title_dub_([123])$/,
    upTo(3, (n) => `image/vamdo/beauty/titles_dub.plist/bg_title_dub_${n}`),
    (_, n) => plaque({ word: '', level: 7 - n, width: 400 }),
  ),
  family(
    'talents',
    /^image\/(?:zh|en|ar)\/child\/identity\/(\d+)$/,
    upTo(5, (n) => `image/en/child/identity/${n}`),
    (_, n) => plaque({ word: talents.get(n)?.son_type_name ?? '', level: n + 1 }),
  ),
  family(
    'scholars',
    /^image\/vamdo\/marriage\/identity2?\/(\d+)$/,
    upTo(7, (n) => `image/vamdo/marriage/identity/${n}`),
    (_, n) => scholar(n),
  ),
  family(
    'vip',
    /^image\/vamdo\/(?:vip|activity\/vip\.plist)\/vip_?(\d+)$/,
    upTo(14, (n) => `image/vamdo/vip/vip${n}`, 0),
    (_, n) => vip(n),
  ),
  family(
    'court ranks',
    /^image\/vamdo\/lv\/(\d+)$/,
    upTo(19, (n) => `image/vamdo/lv/${n}`, 0),
    (_, n) => courtRank(n),
  ),
  family(
    'halos',
    /^image\/vamdo\/halo\/(.+)$/,
    upTo(8, (n) => `image/vamdo/halo/${n * 100}`, 1001),
    (_, n) => halo(n),
  ),
  family(
    'medals',
    /^image\/vamdo\/ranking\/ranking\.plist\/([123])m$/,
    upTo(3, (n) => `image/vamdo/ranking/ranking.plist/${n}m`),
    (_, n) => medal(n),
  ),
  family(
    'rank ground',
    /^image\/vamdo\/ranking\/ranking\.plist\/(mcd)$/,
    ['image/vamdo/ranking/ranking.plist/mcd'],
    rankGround,
  ),
  family(
    'rank rows',
    /^image\/vamdo\/(?:ranking\/ranking|cabinet\/cabinet)\.plist\/(jinse|zise|lanse|lvse|[123]ming|qitamingci)$/,
    Object.keys(rankRows).map((name) => `image/vamdo/ranking/ranking.plist/${name}`),
    (name) => row(...rankRows[cabinetRows[name] ?? name]!),
  ),
];
