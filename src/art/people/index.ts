import { circle, line, numberOf, silhouette } from '../kit';
import type { Family, Picture } from '../picture';
import { beauty, beautyInOtherGown, foe, grownChild, hero, passerBy, raider } from './cast';
import { baby, childBust, childFigure } from './children';
import { bust, fullLength } from './figure';
import { member, memberBody, memberHead, memberSmallBody } from './members';
import { performer } from './opera';
import { type Action, soldier } from './soldiers';

const people = (
  name: string,
  paths: RegExp,
  samples: string[],
  draw: (id: number, match: RegExpMatchArray) => Picture,
): Family => ({
  name,
  paths,
  samples: samples.map((sample) => `image/vamdo/${sample}`),
  draw: (match) => draw(numberOf(match.at(-1) ?? ''), match),
});

const several = (folder: string, from: number, count: number) =>
  Array.from({ length: count }, (_, i) => `${folder}/${from + i}`);

function unknown(sex: string): Picture {
  const figure = fullLength({ ...grownChild(sex, sex === 'girl' ? 4 : 2), hands: 'joined' });
  const question =
    line('M258 396Q258 358 284 358Q312 358 312 388Q312 408 286 420V448', '#F9E3A4', 15) +
    circle(286, 478, 9, '#F9E3A4');
  return { ...figure, svg: silhouette(figure.svg, '#8A6A52') + question };
}

const actions: Record<string, Action> = {
  stand: 'stand',
  running: 'march',
  march: 'march',
  attack: 'strike',
  strike: 'strike',
  struck: 'struck',
  death: 'fall',
  fall: 'fall',
  victory: 'victory',
};

export const families: Family[] = [
  people(
    'heroes, head and shoulders',
    /^image\/(?:vamdo\/)?heroavatar\/(.+)/,
    several('heroavatar', 900001, 58),
    (id) => bust(hero(id)),
  ),
  people('heroes, full length', /^image\/(?:vamdo\/)?heropath\/(.+)/, several('heropath', 900001, 12), (id) =>
    fullLength(hero(id)),
  ),
  people(
    'beauties, head and shoulders',
    /^image\/(?:vamdo\/)?beauty\/head\/(.+)/,
    several('beauty/head', 910001, 37),
    (id) => bust(beauty(id)),
  ),
  people(
    'beauties, full length',
    /^image\/(?:vamdo\/)?beauty\/role\/(.+)/,
    several('beauty/role', 910001, 12),
    (id) => fullLength(beauty(id)),
  ),
  people(
    'beauties, other gown',
    /^image\/(?:vamdo\/)?beauty\/role_1\/(.+)/,
    several('beauty/role_1', 910001, 6),
    (id) => fullLength(beautyInOtherGown(id)),
  ),
  people(
    'court clothes',
    /^image\/(?:vamdo\/)?memberhead\/headani\/(.+)/,
    [1, 4, 8, 11, 13, 18].map((rank) => `memberhead/headani/half-body-${String(rank).padStart(2, '0')}`),
    memberBody,
  ),
  people(
    'court clothes, small',
    /^image\/(?:vamdo\/)?membersmallbody\/(.+)/,
    [1, 4, 8, 11, 13, 18].map((rank) => `membersmallbody/half-head-${String(rank).padStart(2, '0')}`),
    memberSmallBody,
  ),
  people(
    "players' heads",
    /^image\/(?:vamdo\/)?memberhead\/(?:head)?(\d)\D?0*(\d*)/,
    [1, 2, 3].flatMap((series) => several('memberhead', series * 1000 + 1, 10)),
    (number, match) => memberHead(member(Number(match[1]), number)),
  ),
  people(
    'babies',
    /^image\/(?:vamdo\/)?child\/baby\/(avatar\/)?(\d+)/,
    ['child/baby/1', 'child/baby/avatar/1'],
    (id, match) => baby(id, !match[1]),
  ),
  people(
    'children',
    /^image\/(?:vamdo\/)?child\/(boy|girl)\/(avatar\/)?(\d+)/,
    [
      ...several('child/boy', 1, 6),
      ...several('child/girl', 1, 6),
      ...several('child/boy/avatar', 1, 6),
      ...several('child/girl/avatar', 1, 6),
    ],
    (id, match) => {
      const sex = match[1] === 'girl' ? 'girl' : 'boy';
      return match[2] ? childBust(id, sex) : childFigure(id, sex);
    },
  ),
  people(
    'grown children',
    /^image\/(?:vamdo\/)?marriage\/(body|avatar)\/(boy|girl)\/(\d+)/,
    [
      ...several('marriage/body/boy', 1, 6),
      ...several('marriage/body/girl', 1, 6),
      ...several('marriage/avatar/boy', 1, 6),
      ...several('marriage/avatar/girl', 1, 6),
    ],
    (id, match) => (match[1] === 'body' ? fullLength : bust)(grownChild(match[2]!, id)),
  ),
  people(
    'unknown partners',
    /^image\/(?:vamdo\/)?marriage\/marriage\.plist\/wenhaoman_(boy|girl)/,
    ['marriage/marriage.plist/wenhaoman_boy', 'marriage/marriage.plist/wenhaoman_girl'],
    (_, match) => unknown(match[1]!),
  ),
  people(
    'foes, head and shoulders',
    /^image\/(?:vamdo\/|map\/)?npc_head\/(.+)/,
    several('npc_head', 1, 24),
    (id) => bust(foe(id)),
  ),
  people('foes, full length', /^image\/(?:vamdo\/|map\/)?npc_body\/(.+)/, several('npc_body', 1, 12), (id) =>
    fullLength(foe(id)),
  ),
  people(
    'raiders',
    /^image\/vamdo\/(dungeon|clan\/boss)\/[a-z_]+(\d+)$/,
    [...several('dungeon/enemy', 1, 6), ...several('clan/boss/roma_character', 1, 6)].map((path) =>
      path.replace(/\/(\d+)$/, '$1'),
    ),
    (id, match) => fullLength(raider(match[1] === 'dungeon' ? id : id + 10)),
  ),
  people(
    'opera performers',
    /^image\/vamdo\/demonqueen\/[a-z_]+(\d+)$/,
    [1, 2, 3, 4, 5, 6, 7].map((n) => `demonqueen/demon_queen${n}`),
    performer,
  ),
  people(
    'townspeople',
    /^image\/(?:vamdo\/)?(?:find|story)\/role\/(.+)/,
    [...several('find/role', 1, 12), ...several('story/role', 1, 4)],
    (id) => fullLength(passerBy(id)),
  ),
  people(
    'soldiers',
    /^image\/(?:vamdo\/)?chapterani\/(\d+)(?:[/_]([a-z]+))?(?:\.plist)?(?:\/(\d+))?/,
    Array.from({ length: 10 }, (_, i) => i + 1).flatMap((skin) =>
      ['stand', 'running/1', 'attack/2', 'struck', 'death/3', 'victory/2'].map(
        (action) => `chapterani/${skin}/${action}`,
      ),
    ),
    (_, match) => soldier(Number(match[1]), actions[match[2] ?? ''] ?? 'stand', Number(match[3] ?? 0)),
  ),
];
