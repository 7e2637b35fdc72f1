/*
 * Closes a series on the enemy's side and publishes it: settle lowers the enemy's score, logs the
 * visit and, for a notable result, has announce store a notice and push it to the server's online
 * players. The attacker's points are not handled here, since fight adds them after each victory.
 * playSeries runs a whole series for a bot, and noticesOf uses it to fill a server's list when
 * there is none.
 */
import { hour } from '../../../src/core/spans';
import { FightType, lossPerHero } from '../../../src/features/arena/rules';
import type { GlobalYamenNotice, YamenDefense } from '../../../src/net/protocol/messages';
import type { Person } from '../../people';
import type { Player } from '../../player';
import type { Random } from '../../random';
import type { World } from '../../world';
import { toMessage } from './record';
import { addScore, fight, findEnemy, isOver, newSeries, type Series, takeBonus, worthOf } from './series';

declare module '../../world' {
  interface Shared {
    /** By server, newest last. */
    yamenNotices: Map<number, GlobalYamenNotice[]>;
  }
}

const maxLogLength = 30;
/** Victories that are worth a notice. Beating all enemies always is. */
const minNotableVictories = 3;
const firstFights = 12;

/**
 * Returns a new list and leaves the old one as it was, so callers must store the result. A full
 * list of 30 loses its oldest entry.
 */
const append = <T>(list: T[], entry: T): T[] => [...list, entry].slice(-maxLogLength);

/** Ends a series: updates the enemy's score and log, and publishes notable results. */
export function settle(who: Person, { enemy, hero, type, beaten, ...series }: Series, world: World): void {
  const other = world.people.get(enemy)!;
  const visit = {
    hero_id: hero,
    kill_count: beaten.length,
    fight_type: type,
    time: world.now,
    is_kill_all: beaten.length >= series.team.length,
  };
  // addScore stops at 0, and without victories it leaves the score and the time of its last change
  // alone.
  addScore(other, -beaten.length * lossPerHero(type), world.now);
  const victim = world.players.get(enemy);
  if (victim) {
    const { yamen } = victim.state;
    yamen.log = append(yamen.log, { rid: who.rid, name: who.name, ...visit });
    const foe = { rid: who.rid, name: who.name, lv: who.lv, combat: world.powerOf(who), time: world.now };
    // Dropping the attacker's earlier entry first keeps one per rid, now last and with his current
    // level and power.
    yamen.foes = append(
      yamen.foes.filter(({ rid }) => rid !== who.rid),
      foe,
    );
    // Comes after the changes above, because toMessage reads the score, log and foes.
    victim.push('S2C_YAMEN_RET', toMessage(victim));
  }
  if (beaten.length >= minNotableVictories || visit.is_kill_all) announce(who, other, visit, world);
}

function announce(who: Person, other: Person, visit: Omit<YamenDefense, 'rid' | 'name'>, world: World): void {
  const { yamenNotices } = world.shared;
  const known = yamenNotices.get(who.serverId) ?? [];
  // The id continues from the newest notice, not from the list's length, so it keeps rising when
  // old ones drop out: after 31 notices the list holds 2 to 31.
  const notice: GlobalYamenNotice = {
    id: (known.at(-1)?.id ?? 0) + 1,
    time: world.now,
    attack_rid: who.rid,
    attack_name: who.name,
    attack_hero_id: visit.hero_id,
    attack_kill_count: visit.kill_count,
    attack_is_kill_all: visit.is_kill_all,
    attack_title_id: who.titleId,
    defense_rid: other.rid,
    defense_name: other.name,
    fight_type: visit.fight_type,
  };
  yamenNotices.set(who.serverId, append(known, notice));
  for (const player of world.online) {
    if (player.person.serverId === who.serverId) player.push('S2C_YAMEN_NOTICE_SYN', { notice });
  }
}

/** Lets a bot fight a series. */
export function playSeries(person: Person, world: World, random: Random): void {
  const best = [...person.heroes].sort((a, b) => b.lv - a.lv).slice(0, 5);
  if (best.length === 0) return;
  const hero = random.pick(best).id;
  const enemy = findEnemy(person, worthOf(person, hero, world).strength, world, random);
  if (!enemy) return;
  const series = newSeries(person, hero, enemy, FightType.Normal, world, random);
  // Takes at most one duel per enemy hero: a defeat leaves health at 0, and a victory adds to the
  // beaten and draws new candidates.
  while (!isOver(series)) {
    if (random.next() < 0.5) takeBonus(series, random.int(1, 3));
    fight(person, series, random.int(0, series.candidates.length - 1), world, random);
    world.did(person, 'arenaFights');
  }
  settle(person, series, world);
}

/** If a server has no notices yet, lets bots fight and backdates the results. */
export function noticesOf({ world, person: { serverId } }: Player): GlobalYamenNotice[] {
  const { yamenNotices } = world.shared;
  if (!yamenNotices.has(serverId)) {
    const others = [...world.people.values()].filter((who) => who.serverId === serverId && world.isBot(who));
    for (const other of world.random.some(others, firstFights)) playSeries(other, world, world.random);
    const notices = yamenNotices.get(serverId) ?? [];
    // Spaces the results 0.3 hours apart in their order: of four, the first moves back 1.2 hours
    // and the last 0.3.
    for (const [at, notice] of notices.entries()) notice.time -= (notices.length - at) * 0.3 * hour;
    // Stored even when empty, so that the bots' fights aren't repeated at the next call.
    yamenNotices.set(serverId, notices);
  }
  return yamenNotices.get(serverId)!;
}
