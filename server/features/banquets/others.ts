import { hour } from '../../../src/core/spans';
import { FeastKind } from '../../../src/features/banquets/rules';
import { ChatType, writeText } from '../../../src/features/chat/rules';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import { canSpeak, say } from '../chat/rooms';
import {
  type Feast,
  feastsOn,
  freeHeroes,
  freeSeats,
  isOver,
  settle,
  sit,
  startFeast,
  typeOf,
} from './feasts';
import invitations from './invitations.json';

declare module '../../world' {
  interface Moments {
    /** A bot visits a player's feast. Guests from the street are followed by others. */
    feastGuest: { host: number; isFromStreet: boolean };
  }
}

const second = 1000;
/** Minimum number of feasts on a server, and the range of a daily variation. */
const feastsPerServer = { least: 13, more: 9 };

/** Plans the first guest of a listed feast. Each guest plans the next one. */
export function planGuests({ host, isHidden }: Feast, world: World): void {
  if (isHidden) return;
  const random = new Random(seedOf('door', host, world.now));
  world.plan(world.now + random.int(15, 45) * second, 'feastGuest', { host, isFromStreet: true });
}

/** Takes the first free seat. */
function takeSeat(feast: Feast, who: Person, world: World): void {
  const [hero] = freeHeroes(who, world);
  const [place] = freeSeats(feast);
  if (hero && place !== undefined) sit(feast, place, who, hero, world);
}

/** Finds a bot on the host's server that isn't a guest yet. */
function findGuest(feast: Feast, world: World, random: Random): Person | undefined {
  const here = new Set([...feast.seats.values()].map(({ rid }) => rid));
  const home = world.personOf(feast.host)?.serverId;
  const free = [...world.people.values()].filter(
    (who) => who.serverId === home && world.isBot(who) && !here.has(who.rid),
  );
  return random.some(free, 6).find((who) => freeHeroes(who, world).length > 0);
}

/** Lets a bot hold a feast. Hidden ones are announced in the chat. */
function invite(person: Person, world: World, random: Random): void {
  const isHidden = random.next() < 0.25 && canSpeak(person, ChatType.Nomal);
  startFeast(person, random.next() < 0.15 ? FeastKind.Nation : FeastKind.Family, isHidden, world);
  if (!isHidden) return;
  const line = random.pick(invitations[person.language || 'cn']);
  say(world, person, ChatType.Nomal, writeText(line.replace('{id}', String(person.rid))));
}

export default feature({
  playBot(person, world, random) {
    const own = world.shared.feasts.get(person.rid);
    if (own && isOver(own, world)) settle(person, own, world);
    const open = feastsOn(person.serverId, world);
    const wanted =
      feastsPerServer.least + (seedOf('street', person.serverId, world.day) % feastsPerServer.more);
    if (!own && open.length < wanted && random.next() < 0.5) invite(person, world, random);
    if (random.next() < 0.4) return;
    // Hosts differ in popularity, so some feasts are always full.
    const hosts = open.filter(
      ({ host, isHidden }) => host !== person.rid && !isHidden && !world.players.has(host),
    );
    const near = hosts.filter(({ host }) => random.next() < 0.2 + (seedOf('cook', host) % 5) / 8);
    if (near.length > 0) takeSeat(random.pick(near), person, world);
  },
  moments: {
    feastGuest({ host, isFromStreet }, world) {
      const feast = world.shared.feasts.get(host);
      if (!feast || isOver(feast, world)) return;
      const random = new Random(seedOf('guest', host, world.now));
      const guest = findGuest(feast, world, random);
      if (guest) takeSeat(feast, guest, world);
      if (!isFromStreet) return;
      const { time, people_number } = typeOf(feast);
      const pause = ((time - 4 * hour) / people_number) * (0.3 + 1.2 * random.next());
      world.plan(world.now + pause, 'feastGuest', { host, isFromStreet });
    },
    /** Players attract guests to a hidden feast by writing the host's id in the chat. */
    heard({ text }, world) {
      for (const { host, isHidden } of world.shared.feasts.values()) {
        if (!isHidden || !world.players.has(host) || !text.includes(String(host))) continue;
        const random = new Random(seedOf('read', host, world.now));
        for (let guests = random.int(1, 3); guests > 0; guests--) {
          const soon = random.int(20, 150) * second;
          world.plan(world.now + soon, 'feastGuest', { host, isFromStreet: false });
        }
      }
    },
  },
});
