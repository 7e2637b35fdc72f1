import { descending, sortBy } from '../../../src/core/sort';
import { day } from '../../../src/core/spans';
import { houses, wageOf } from '../../../src/features/offices/palace/tables';
import { itemNumber } from '../../../src/game/items';
import { ModuleID, moduleSettings } from '../../../src/game/modules';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import { servers } from '../../servers';
import type { World } from '../../world';
import { grantTitle, titlesOf } from '../player/titles';

declare module '../../people' {
  interface Person {
    /** Popularity, raised by the bows of other players. */
    hot: number;
  }
}
declare module '../../player' {
  interface PlayerState {
    hasBowed: boolean;
  }
}
declare module '../../world' {
  interface Deeds {
    palaceWorships: number;
  }
}

const bowedAlready = 2003;

const holdersOf = (title: number, world: World): Person[] =>
  [...world.people.values()].filter(({ titles }) => {
    const end = titles.get(title);
    return end !== undefined && (end === 0 || end > world.now);
  });

const halls = () => houses.all.filter(({ icon1 }) => icon1 > 0).map(({ title_id }) => title_id);

const countLords = (serverId: number, world: World): number =>
  halls().flatMap((title) => holdersOf(title, world).filter((lord) => lord.serverId === serverId)).length;

/** Bots of a home server, highest ranks first. */
const topBots = (serverId: number, world: World): Person[] =>
  sortBy(
    [...world.people.values()].filter((person) => person.serverId === serverId && world.isBot(person)),
    descending(({ lv }) => lv),
  );

/** Number of bots from which a new lord is picked. */
const candidateCount = 10;
/** Daily chance that a hall gets another lord. Titles last 30 days, so a hall has about two. */
const newLordChance = 1 / 15;

/** Makes a bot the lord of a hall. Picks it from the home server with the fewest lords. */
function promote(title: number, world: World, random: Random): Person | undefined {
  const [home] = sortBy(servers, ({ ServId }) => countLords(ServId, world));
  const free = topBots(home!.ServId, world).filter((person) => titlesOf(person, world).length === 0);
  if (free.length === 0) return undefined;
  const lord = random.pick(free.slice(0, candidateCount));
  grantTitle(lord, title, world);
  lord.titleId = title;
  return lord;
}

function addLords(world: World): void {
  for (const title of halls()) {
    const random = new Random(seedOf('palace', title, world.day));
    if (random.next() < newLordChance) promote(title, world, random);
  }
}

/** Gives a new world its lords, and popularity to former ones. */
function createLords(world: World): void {
  for (const { ServId } of servers) {
    const random = new Random(seedOf('popularity', ServId));
    for (const person of topBots(ServId, world).slice(0, candidateCount)) person.hot += random.int(1, 40) * 2;
  }
  for (const title of halls()) {
    const random = new Random(seedOf('palace', title));
    for (let lords = random.int(0, 3); lords > 0; lords--) {
      const lord = promote(title, world, random);
      if (!lord) return;
      lord.titles.set(title, world.now + random.int(2, 30) * day);
      lord.hot += random.int(10, 200) * 2;
    }
  }
}

const popularityOfBow = (): number => moduleSettings(ModuleID.Imperial).data2;

export default feature({
  person: () => ({ hot: 0 }),
  newState: () => ({ hasBowed: false }),
  begin({ world }) {
    if (!halls().some((title) => holdersOf(title, world).length > 0)) createLords(world);
  },
  newDay: ({ state }) => {
    state.hasBowed = false;
  },
  playBot(person, world, random) {
    // Bots are played about five times a day, and should bow once.
    if (random.next() > 0.2) return;
    const lords = holdersOf(random.pick(halls()), world);
    if (lords.length > 0) random.pick(lords).hot += popularityOfBow();
    world.did(person, 'palaceWorships');
  },
  daily: { '04:00': addLords },
  profile: ({ hot }) => ({ hot }),
  rankings: {
    3: (world, serverId) => peopleBy(({ hot }) => hot)(world, serverId).filter(({ value }) => value > 0),
  },
  handlers: {
    C2S_USER_PALACE_REQ: ({ rid, person, state }) => ({
      data: { rid, is_receive: state.hasBowed, hot: person.hot },
    }),

    C2S_GLOBAL_PALACE_REQ: ({ world }) => ({
      map_title_info: Object.fromEntries(
        halls().map((title_id) => {
          const lords = holdersOf(title_id, world).map(({ rid, name, hot, memberId, serverId, titles }) => {
            const data = { rid, title_id, expire_time: titles.get(title_id)! };
            return [rid, { title: { data, server_id: serverId }, name, hot, member_id: memberId }];
          });
          return [title_id, { map_info: Object.fromEntries(lords) }];
        }),
      ),
    }),

    C2S_RECEIVE_REWARD_REQ(player, { target_rid, target_title_id }) {
      const { person, state, world } = player;
      const lord = holdersOf(target_title_id, world).find(({ rid }) => rid === target_rid);
      if (!halls().includes(target_title_id) || (target_rid !== 0 && !lord)) refuse(codes.wrongAmount);
      if (state.hasBowed) refuse(bowedAlready);
      state.hasBowed = true;
      const wage = wageOf(person.titleId, person.lv);
      player.give(wage);
      if (lord) lord.hot += popularityOfBow();
      world.did(player, 'palaceWorships');
      return { target_rid, target_title_id, reward: { item_id: itemNumber(wage.id), item_num: wage.amount } };
    },
  },
});
