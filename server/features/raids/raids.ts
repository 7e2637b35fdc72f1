/*
 * Runs two raids for a player: a fleet of ships fought one wave after another, and a dinner whose
 * admiral is shared by everyone on a server. Fleet progress is kept in the player's own state,
 * while the dinner is looked up in the world's shared data by server id. Both attack handlers
 * follow the same path: look up the hero, check that the raid is open, pass the hero to
 * attackWith, count the raid as joined, then apply damage and hand out rewards. The raid score
 * collected here also feeds the ranking of type 2.
 */
import { day } from '../../../src/core/spans';
import {
  bossIsBeaten,
  DungeonTimeState,
  hitScore,
  noPlace,
  placeReward,
  raidGoods,
  raidIsClosed,
  waveReward,
} from '../../../src/features/raids/rules';
import { rankRewards, waves } from '../../../src/features/raids/tables';
import { itemInfo, itemNumber } from '../../../src/game/items';
import { ShopType } from '../../../src/game/shop';
import { feature } from '../../feature';
import { attackWith, revive } from '../../heroAttacks';
import type { Player } from '../../player';
import { peopleBy } from '../../rankings';
import { codes, refuse } from '../../refusal';
import { heroOf } from '../heroes/heroes';
import { fightingOf } from '../heroes/strength';
import { dinnerMessage, hitAdmiral, placeOf, pushDinner } from './dinner';
import { drawDrop, pushWin } from './fleet';
import { landing, phaseOf } from './hours';

/**
 * Merged into the shared Person type. The starting value comes from the person function of the
 * feature below.
 */
declare module '../../people' {
  interface Person {
    /** Total score of all raids. */
    raidScore: number;
  }
}
declare module '../../player' {
  interface PlayerState {
    raids: {
      /** The current ship and its remaining health, until the next fleet lands. */
      fleet: { landed: number; wave: number; left: number };
      /** When each hero last fought the fleet, and was last revived. */
      sailors: Map<number, { fought: number; revived: number }>;
      /** Heroes that have fought at today's dinner, and those revived for it. */
      fought: Set<number>;
      revived: Set<number>;
      /** Place at the last dinner with an unclaimed reward, from 0; -1 means none. */
      place: number;
      /** Days on which the player last joined each raid. */
      joined: { fleet: number; dinner: number };
    };
  }
}
declare module '../../world' {
  interface Deeds {
    /** Number of raids joined. */
    raids: number;
  }
}

/**
 * The fleet can be attacked only in the inSelf phase and the admiral only in inServer, so the two
 * raids are not open together.
 */
const { inSelf, inServer } = DungeonTimeState;

/** The player's current ship. Starts over when a new fleet has landed. */
function shipOf({ state: { raids }, world }: Player) {
  const landed = landing(world);
  // Fleets are told apart by their landing value, so no timer has to reset them. The object in the
  // state is returned itself, which is why the attack handler can change it in place.
  if (raids.fleet.landed !== landed) raids.fleet = { landed, wave: 1, left: waves.get(1)?.hp ?? 0 };
  return raids.fleet;
}

function join(player: Player, raid: 'fleet' | 'dinner'): void {
  const { joined } = player.state.raids;
  // A raid counts once per day however many heroes attack, but the fleet and the dinner count
  // separately, so a day can add two to the deed.
  if (joined[raid] === player.world.day) return;
  joined[raid] = player.world.day;
  player.world.did(player, 'raids');
}

const dinnerOf = ({ person, world }: Player) =>
  world.shared.dinners.get(person.serverId) ?? refuse(codes.unknown);

function payPlace(player: Player, place: number): void {
  // Places start at 0 and the reward table at 1, so place 0 reads row 1. A place without a row
  // pays nothing.
  const reward = rankRewards.get(place + 1);
  if (!reward) return;
  player.give(placeReward(reward), itemInfo('chapter_integral', reward.integral));
  player.person.raidScore += reward.score;
}

export default feature({
  // Estimates the score of earlier raids from age and heroes.
  person: ({ heroes, createdAt }, world) => {
    // Days may be fractional. Ten days with heroes of levels 30 and 50 give 10 * 80 / 8 = 100.
    const days = (world.now - createdAt) / day;
    return { raidScore: Math.round((days * heroes.reduce((sum, { lv }) => sum + lv, 0)) / 8) };
  },
  newState: () => ({
    raids: {
      fleet: { landed: 0, wave: 1, left: 0 },
      sailors: new Map(),
      fought: new Set(),
      revived: new Set(),
      place: -1,
      joined: { fleet: 0, dinner: 0 },
    },
  }),
  // Makes all heroes available again. The fleet is left out because shipOf replaces it at the next
  // landing, and an unclaimed dinner place stays claimable.
  newDay({ state: { raids } }) {
    raids.sailors.clear();
    raids.fought.clear();
    raids.revived.clear();
  },
  rankings: { 2: peopleBy(({ raidScore }) => raidScore) },
  shops: { [ShopType.DungeonPoint]: () => raidGoods() },
  handlers: {
    C2S_MONGOLIA_GET_DATA(player) {
      // Going through shipOf means that merely opening the screen already shows the first wave of
      // a newly landed fleet.
      const { wave, left } = shipOf(player);
      return {
        wave,
        hp_left: left,
        reward_record: player.world.shared.fleetNews.get(player.person.serverId) ?? [],
        hero_fight: [...player.state.raids.sailors].map(([hero_id, { fought, revived }]) => ({
          hero_id,
          fight_time: fought,
          use_item_time: revived,
        })),
      };
    },

    C2S_MONGOLIA_ATTACK(player, { hero_id }) {
      const { world, person, state } = player;
      const hero = heroOf(player, hero_id);
      const ship = shipOf(player);
      const wave = waves.get(ship.wave);
      // After the last wave is sunk, left stays 0 and further attacks are refused until another
      // fleet lands. The check comes before attackWith, so a refused request leaves the hero's
      // record alone.
      if (phaseOf(world) !== inSelf || !wave || ship.left === 0) return refuse(raidIsClosed);
      attackWith(hero_id, state.raids.sailors, world);
      // Damage is capped at the remaining health: a strength of 500 against 300 left deals 300,
      // and the ship ends at exactly 0.
      const damage = Math.min(ship.left, fightingOf(person, hero, world));
      ship.left -= damage;
      // Paid for each hit, whether or not the ship sinks.
      person.raidScore += wave.score;
      join(player, 'fleet');
      if (ship.left > 0) return { hero_id, damage, hp_left: ship.left };
      const item = drawDrop(wave, world.random);
      const reward = waveReward(wave, world.strengthOf(person).intelligence);
      // The chapter_score entry is not given as an item; raidScore has already grown by the wave's
      // score above.
      player.give(...reward.filter(({ id }) => id !== 'chapter_score'), itemInfo(item, 1));
      pushWin(person, wave, item, world);
      const next = waves.get(wave.id + 1);
      // Changes the stored ship in place and keeps its landing value. The reply still reports 0
      // health, which belongs to the ship just sunk.
      if (next) Object.assign(ship, { wave: next.id, left: next.hp });
      return { hero_id, damage, hp_left: 0, reward: [{ id: itemNumber(item), num: 1 }] };
    },

    C2S_MONGOLIA_USE_BATTLE_TOKEN(player, { hero_id }) {
      revive(player, hero_id, player.state.raids.sailors);
      return { hero_id };
    },

    C2S_USER_GAERDAN_REQ(player) {
      const { rid, person, state } = player;
      const { fought, revived, place } = state.raids;
      // Turns a set into the keyed form of the reply: heroes 7 and 9 become { 7: 1, 9: 1 }.
      const once = (heroes: Set<number>) => Object.fromEntries([...heroes].map((id) => [id, 1]));
      return {
        data: {
          rid,
          damage_rank: place,
          map_hero_played: once(fought),
          map_hero_use_item: once(revived),
          scores: person.raidScore,
          damage: dinnerOf(player).hits.get(rid)?.damage ?? 0,
        },
      };
    },

    C2S_GLOBAL_GAERDAN_REQ: (player) => dinnerMessage(dinnerOf(player)),

    C2S_GAERDAN_FIGHT_REQ(player, { hero_id }) {
      const { world, person, state } = player;
      const hero = heroOf(player, hero_id);
      const dinner = dinnerOf(player);
      if (phaseOf(world) !== inServer) refuse(raidIsClosed);
      // A beaten admiral is answered with a code instead of a refusal, before the hero is used,
      // and the reply carries any place still to be claimed.
      if (!dinner.isOpen) return { code: bossIsBeaten, hero_id, rank: state.raids.place };
      // Here the state itself is passed, with its fought and revived sets, where the fleet passes
      // a map of times.
      attackWith(hero_id, state.raids, world);
      join(player, 'dinner');
      const { damage, isKill } = hitAdmiral(dinner, person, fightingOf(person, hero, world), world);
      player.give(itemInfo('chapter_integral', hitScore(damage)));
      // Only the hit that beats the admiral gets a place and is paid for it at once; other hits
      // report -1.
      const rank = isKill ? placeOf(player.rid, dinner, world) : -1;
      if (isKill) payPlace(player, rank);
      pushDinner(person.serverId, world, player.rid);
      return { hero_id, rank, is_kill: isKill, cur_hp: dinner.left, atk: damage };
    },

    C2S_GAERDAN_DAMAGE_REWARD_REQ(player) {
      const { raids } = player.state;
      const { place: rank } = raids;
      if (rank < 0) refuse(noPlace);
      // Cleared before paying, so a second claim is refused. The place was copied to rank
      // beforehand, and 0 is a valid one.
      raids.place = -1;
      payPlace(player, rank);
      return { rank };
    },

    C2S_GAERDAN_HERO_USE_ITEM_REQ(player, { hero_id }) {
      revive(player, hero_id, player.state.raids);
      return { hero_id };
    },
  },
});
