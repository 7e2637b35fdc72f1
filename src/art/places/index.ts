import { pick } from '../kit';
import type { Family } from '../picture';
import { families as alliances } from './alliances';
import { families as banquets } from './banquets';
import { families as beauties } from './beauties';
import { bit, bitNames } from './bits';
import { buildingNames, buildingPicture } from './buildings';
import { families as campaign } from './campaign';
import { battlefield } from './campaign/clash';
import { anyCard, previewCard, previewNames } from './cards';
import { cityPlan } from './city';
import { families as contests } from './contests';
import { families as events } from './events';
import { families as everyday } from './everyday';
import { families as family } from './family';
import { homePlan } from './home';
import { moodNames, moodOf } from './moods';
import { families as offices } from './offices';
import { outdoor } from './outdoor';
import { layers } from './panorama';
import { paper } from './papers';
import { families as raids } from './raids';
import { room, roomNames } from './rooms';
import { slim } from './slim';
import { create, loading, login, welcome } from './welcome';

const drawn: Family[] = [
  // Before the generic event pictures below, whose pattern also matches.
  ...events,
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
  welcome,
  {
    name: 'bit',
    paths: /^scene\/bit\/(\w+)$/,
    draw: ([, name = '']) => bit(name),
    samples: bitNames.map((name) => `scene/bit/${name}`),
  },
  {
    name: 'feature preview',
    paths: /^image\/vamdo\/gongneng\/([a-z]+)\w*$/i,
    draw: ([, name = '']) => previewCard(name),
    samples: previewNames.map((name) => `image/vamdo/gongneng/${name}_01bg`),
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
  layers(homePlan),
  layers(cityPlan),
  ...campaign,
  ...beauties,
  ...family,
  ...offices,
  ...contests,
  ...everyday,
  ...alliances,
  ...banquets,
  ...raids,
];

export const families: Family[] = drawn.map((one) => ({ ...one, draw: (match) => slim(one.draw(match)) }));
