import { day, minute } from '../../../src/core/spans';
import { raidHours } from '../../../src/features/raids/rules';
import { type Wave, waves } from '../../../src/features/raids/tables';
import { itemNumber, secondWind } from '../../../src/game/items';
import type { Messages } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { servers } from '../../servers';
import type { World } from '../../world';
import { fightersOf } from './fighters';

type Win = Messages['S2C_MONGOLIA_GET_DATA']['reward_record'][number];

declare module '../../world' {
  interface Shared {
    /** Recent wins against the fleet by home server. Latest last. */
    fleetNews: Map<number, Win[]>;
  }
  interface Deeds {
    /** Number of fleets defeated completely. */
    fleets: number;
  }
  interface Moments {
    fleetRaid: { group: number };
  }
}

/** Items that captains drop. Later captains drop better ones. */
const drops = [
  [101002, 101004, 106076],
  [106076, 106012, 101007],
  [106077, secondWind, 106012],
];
const maxNews = 20;
/** Number of groups in which bots attack. */
const groups = 20;
const maxDelay = 2 * day;

export const drawDrop = ({ id }: Wave, random: Random): number =>
  random.pick(drops[Math.min(drops.length - 1, Math.floor((id - 1) / 7))]!);

/** Reports a win to all players of the home server. */
export function pushWin(who: Person, wave: Wave, item: number, world: World): void {
  const reward_record = {
    rid: who.rid,
    name: who.name,
    title_id: who.titleId,
    wave: wave.id,
    extra_reward: [{ id: itemNumber(item), num: 1 }],
  };
  if (wave === waves.all.at(-1)) world.did(who, 'fleets');
  const { fleetNews } = world.shared;
  fleetNews.set(who.serverId, [...(fleetNews.get(who.serverId) ?? []), reward_record].slice(-maxNews));
  for (const player of world.online) {
    if (player.person.serverId !== who.serverId) continue;
    player.push('S2C_MONGOLIA_REWARD_RECORD_NOTIFY', { reward_record });
  }
}

/** Lets a bot fight with all heroes: the weakest that can defeat the ship, or else the strongest. */
function raid(who: Person, world: World): void {
  const left = [...fightersOf(who, world)];
  const ships = waves.all;
  let at = 0;
  let health = ships[0]?.hp ?? 0;
  while (left.length > 0 && at < ships.length) {
    const able = left.findIndex((fighting) => fighting >= health);
    const [fighting = 0] = left.splice(able < 0 ? left.length - 1 : able, 1);
    who.raidScore += ships[at]!.score;
    health -= fighting;
    if (health <= 0) health = ships[++at]?.hp ?? 0;
  }
  world.did(who, 'raids');
  const last = ships[at - 1];
  if (last) pushWin(who, last, drawDrop(last, new Random(seedOf('pocket', who.rid, world.now))), world);
}

export default feature({
  shared: () => ({ fleetNews: new Map(servers.map(({ ServId }) => [ServId, []])) }),
  daily: {
    '12:00': (world) => {
      if (world.delay > maxDelay) return;
      world.plan(world.now + minute, 'fleetRaid', { group: 0 });
    },
  },
  moments: {
    fleetRaid({ group }, world) {
      const next = world.now + raidHours().fleet.length / groups;
      if (group + 1 < groups) world.plan(next, 'fleetRaid', { group: group + 1 });
      for (const who of world.people.values()) {
        // Only half of the bots take part.
        const turn = (seedOf('noon', who.rid, world.day) >>> 0) % (2 * groups);
        if (turn === group && world.isBot(who)) raid(who, world);
      }
    },
  },
});
