import { numberOf, pick } from '../kit';
import type { Family } from '../picture';
import { bit, bitNames } from './bits';
import { buildingNames, buildingPicture } from './buildings';
import { battlefield, chapterMap } from './campaign';
import {
  anyCard,
  businessCard,
  businessNames,
  cabinetCard,
  diggings,
  guideCard,
  guideNumbers,
  house,
  placeCard,
  previewCard,
  previewNames,
} from './cards';
import { cityPlan } from './city';
import { homePlan } from './home';
import { moodNames, moodOf } from './moods';
import { outdoor } from './outdoor';
import { layerPicture, type Plan, panorama } from './panorama';
import { paper } from './papers';
import { room, roomNames } from './rooms';
import { slim } from './slim';
import { create, loading, login } from './welcome';

export { chapterStops } from './campaign';
export { cityScene } from './city';
export { homeScene } from './home';

const layers = (plan: Plan): Family => ({
  name: plan.name,
  paths: new RegExp(`^scene/${plan.name}/(${Object.keys(plan.layers).join('|')})$`),
  draw: ([, name = '']) => layerPicture(plan, name),
  samples: panorama(plan).layers.map(({ path }) => path),
});

const drawn: Family[] = [
  {
    name: 'building',
    paths: /^building\/(\w+)$/,
    draw: ([, name = '']) => buildingPicture(name),
    samples: [...buildingNames, 1, 2, 3, 4, 5, 6].map((name) => `building/${name}`),
  },
  {
    name: 'outdoor',
    paths: /^scene\/outdoor\/(\w+)$/,
    draw: ([, name = '']) => outdoor(moodOf(name), name.length),
    samples: moodNames.map((name) => `scene/outdoor/${name}`),
  },
  {
    name: 'room',
    paths: /^scene\/room\/(\w+)$/,
    draw: ([, name = '']) => room(name),
    samples: roomNames.map((name) => `scene/room/${name}`),
  },
  { name: 'login', paths: /^scene\/login$/, draw: login, samples: ['scene/login'] },
  { name: 'loading', paths: /^scene\/loading$/, draw: loading, samples: ['scene/loading'] },
  { name: 'create', paths: /^scene\/create$/, draw: create, samples: ['scene/create'] },
  {
    name: 'bit',
    paths: /^scene\/bit\/(\w+)$/,
    draw: ([, name = '']) => bit(name),
    samples: bitNames.map((name) => `scene/bit/${name}`),
  },
  {
    name: 'chapter map',
    paths: /^image\/vamdo\/chapter\/chaptermap(\d+)$/,
    draw: ([, number]) => chapterMap(Number(number)),
    samples: [1, 2, 3, 4, 5, 6, 7, 8].map((n) => `image/vamdo/chapter/chaptermap${n}`),
  },
  {
    name: 'battlefield',
    paths: /^image\/vamdo\/chapter\/checkpointmap\/checkpoint(\d+)$/,
    draw: ([, number]) => battlefield(Number(number)),
    samples: [1, 2, 3, 4, 5, 6].map((n) => `image/vamdo/chapter/checkpointmap/checkpoint${n}`),
  },
  {
    name: 'house',
    paths: /^image\/vamdo\/find\/scene\/(\d+)$/,
    draw: ([, number]) => house(Number(number)),
    samples: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12].map((n) => `image/vamdo/find/scene/${n}`),
  },
  {
    name: 'business',
    paths: /^image\/vamdo\/manage\/(\w+)$/,
    draw: ([, name = '']) => businessCard(name),
    samples: businessNames.map((name) => `image/vamdo/manage/${name}`),
  },
  {
    name: 'feature preview',
    paths: /^image\/vamdo\/gongneng\/([a-z]+)\w*$/i,
    draw: ([, name = '']) => previewCard(name),
    samples: previewNames.map((name) => `image/vamdo/gongneng/${name}_01bg`),
  },
  {
    name: 'feature unlocked',
    paths: /^image\/(?:zh|en|ar)\/featureunlock\/\w+\/\D*(\d+)$/,
    draw: ([, number]) => guideCard(Number(number)),
    samples: guideNumbers.map((n) => `image/en/featureunlock/featureunlockdeclaration/play_guide_${n}`),
  },
  {
    name: 'cabinet event',
    paths: /^image\/vamdo\/cabinet\/event\/(\d+)$/,
    draw: ([, kind]) => cabinetCard(Number(kind)),
    samples: [1, 2, 3, 4, 5].map((n) => `image/vamdo/cabinet/event/${n}`),
  },
  {
    name: 'diggings',
    paths: /^image\/vamdo\/activity\/map_bg\/(\w+_(?:jrhd|bj))$/,
    draw: ([, name = '']) => diggings(name),
    samples: ['zfl_jrhd', 'zyz_bj', 'gdcq_bj'].map((name) => `image/vamdo/activity/map_bg/${name}`),
  },
  {
    name: 'event row',
    paths: /^image\/vamdo\/activity\/map_bg\/(\w+)$/,
    draw: ([, name = '']) => anyCard(name),
    samples: [1, 2, 3, 4, 5, 6].map((n) => `image/vamdo/activity/map_bg/${n}`),
  },
  {
    name: 'paper',
    paths: /^image\/vamdo\/setting\/(agreement|private)\/(\d+)$/,
    draw: ([, kind = '', number]) => paper(kind, Number(number)),
    samples: ['agreement', 'private'].flatMap((kind) =>
      [1, 2, 6, 12].map((n) => `image/vamdo/setting/${kind}/${n}`),
    ),
  },
  {
    name: 'story',
    paths: /^image\/vamdo\/story\/scene\/(\d+)$/,
    draw: ([, number]) =>
      pick([login, create, loading, () => battlefield(3), () => room('night')], Number(number) - 1)(),
    samples: [1, 2, 3, 4, 5].map((n) => `image/vamdo/story/scene/${n}`),
  },
  {
    name: 'raid',
    paths: /^image\/vamdo\/dungeon\/map_bg\/(\w+)$/,
    draw: ([, name]) => battlefield(name === 'bg107' ? 3 : 6),
    samples: ['bg107', 'jrzc'].map((name) => `image/vamdo/dungeon/map_bg/${name}`),
  },
  {
    name: 'affair',
    paths: /^image\/vamdo\/affair\/(\w+)$/,
    draw: ([, name = '']) => placeCard(pick(buildingNames, numberOf(name))),
    samples: [1, 2, 3, 4].map((n) => `image/vamdo/affair/${n}`),
  },
  {
    name: 'feast house',
    paths: /^image\/vamdo\/bar\/map_bg\/jianzhu(\d+)$/,
    draw: ([, number]) => buildingPicture(number === '2' ? 'bar' : 'palace'),
    samples: [2, 3].map((n) => `image/vamdo/bar/map_bg/jianzhu${n}`),
  },
  {
    name: 'feast',
    paths: /^image\/vamdo\/bar\/(?:map_bg\/\w+|yh_yhdt(\d*))$/,
    draw: ([, number]) => placeCard(number ? 'palace' : 'bar'),
    samples: ['yh_yhdt', 'yh_yhdt1'].map((name) => `image/vamdo/bar/${name}`),
  },
  {
    name: 'gift chamber',
    paths: /^image\/vamdo\/welfare\/vip\/vip_(man|woman)$/,
    draw: ([, who]) => room(who === 'man' ? 'study' : 'women'),
    samples: ['man', 'woman'].map((who) => `image/vamdo/welfare/vip/vip_${who}`),
  },
  layers(homePlan),
  layers(cityPlan),
];

export const families: Family[] = drawn.map((family) => ({
  ...family,
  draw: (match) => slim(family.draw(match)),
}));
