/*
 * Registers alliances as a feature: their shared and personal state, their ranking, and the
 * requests to view, found and join them. Joining an open alliance admits the player at once, while
 * a closed one keeps an application and plans an allianceAnswers moment. Founding plans several
 * allianceDraws moments, which bring bot applicants. Shared state has to exist before a person's,
 * since that is derived from the member lists. Changes are pushed to clients with pushRecord after
 * they are made.
 */
import { minute } from '../../../src/core/spans';
import { sanitizeLine } from '../../../src/core/texts';
import { faultOfDeclaration, faultOfName } from '../../../src/features/alliances/rules';
import { allianceSettings } from '../../../src/features/alliances/tables';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes as common, refuse } from '../../refusal';
import type { World } from '../../world';
import { type Alliance, allianceOf, alliancesOn, isFull, newAlliance, powerOf, rankIn } from './alliance';
import { admit, codes, createAlliance, hasJoinCooldown, isNameTaken, pushRecord } from './membership';
import { findOpenAlliance } from './others';
import { firstAlliances, pastOf } from './past';
import { listMembers, ownRecordOf, publicRecordOf, recordOf } from './records';

declare module '../../world' {
  interface Moments {
    /** An officer decides on an application. */
    allianceAnswers: { id: number; rid: number };
    /** The strongest free bot applies to a player's new alliance. */
    allianceDraws: { id: number };
  }
}

/** In minutes after the founding. */
const botApplyMinutes = [0.5, 3, 8, 20, 45];
/** Ranks by level first, then by experience. */
const levelWorth = 1e9;

/** Adds fields that alliances of older saved worlds lack. */
function addMissingFields(alliances: Map<number, Alliance>, world: World): void {
  for (const alliance of alliances.values()) {
    const leader = world.personOf(alliance.leader);
    // The stored fields are spread last, so they win over the defaults. Assigning into the same
    // object keeps existing references valid. Without a known leader the alliance stays as it is.
    if (leader) Object.assign(alliance, { ...newAlliance(alliance.id, leader, world.now), ...alliance });
  }
}

/**
 * Searches only the player's own server, so an id from another server counts as not found.
 */
const findAlliance = ({ person, world }: Player, id: number): Alliance | undefined =>
  alliancesOn(person.serverId, world).find((alliance) => alliance.id === id);

/** Refuses players who can't join an alliance now. */
function requireCanJoin({ person, world }: Player): void {
  if (person.allianceId !== 0) refuse(codes.isMember);
  if (hasJoinCooldown(person, world)) refuse(codes.joinCooldown);
}

export default feature({
  shared(world) {
    // Alliances from a saved world are kept; only a world without them gets the first ones.
    const alliances = world.shared.alliances ?? firstAlliances(world);
    addMissingFields(alliances, world);
    // New ids continue after the highest one in use. The 0 covers an empty map, for which Math.max
    // would return -Infinity.
    return { alliances, lastAlliance: Math.max(0, ...alliances.keys()), lastAllianceNews: 1e6 };
  },
  person(person, world) {
    // The member lists decide which alliance a person belongs to; someone in none of them gets 0.
    const own = [...world.shared.alliances.values()].find(({ members }) => members.includes(person.rid));
    return { allianceId: own?.id ?? 0, membership: pastOf(person, world) };
  },
  newState: () => ({ allianceEvent: [], raiders: { fought: new Set(), revived: new Set() } }),
  profile(who, world) {
    const alliance = allianceOf(who, world);
    return {
      league_id: who.allianceId,
      league_name: alliance?.name ?? '',
      league_job: alliance ? rankIn(alliance, who.rid) : 0,
    };
  },
  rankings: {
    // Level 3 with 500 experience gives 3,000,000,500. Experience must stay below levelWorth, or
    // it would outweigh a level.
    4: (world, serverId) =>
      alliancesOn(serverId, world).map((alliance) => {
        const { id, name, lv, exp, foundedAt, members, leader } = alliance;
        return {
          who: { id, name, lv, str_data: [world.personOf(leader)?.name ?? ''] },
          value: lv * levelWorth + exp,
          since: foundedAt,
          data: [exp, powerOf(alliance, world), foundedAt, members.length],
        };
      }),
  },
  onDeeds: {
    all: (who, _, { now, players }) => {
      // People without an entry in players don't get a new seenAt from their deeds.
      if (players.has(who.rid)) who.membership.seenAt = now;
    },
  },
  handlers: {
    C2S_GLOBAL_LEAGUE_REQ({ person, world }) {
      person.membership.seenAt = world.now;
      const alliance = allianceOf(person, world);
      // Without an alliance the client gets id 0, not a refusal.
      return { data: alliance ? recordOf(alliance) : { id: 0 } };
    },
    C2S_USER_LEAGUE_REQ: (player) => ({ data: ownRecordOf(player) }),
    C2S_LEAGUE_MEMBER_REQ: ({ person, world }) => ({ members: listMembers(world, person) }),
    C2S_LEAGUE_INFO_REQ(player, { league_id }) {
      const alliance = findAlliance(player, league_id);
      return alliance ? publicRecordOf(alliance, player.world) : { league_id: 0 };
    },

    C2S_LEAGUE_CREATE_REQ(player, { name: wish, declaration: words, is_auto }) {
      const { person, world } = player;
      const { foundingVip, foundingPrice } = allianceSettings();
      // Cleaned first, so that the text checked, compared with taken names and stored is the same.
      const [name, declaration] = [sanitizeLine(wish), sanitizeLine(words)];
      if (person.allianceId !== 0) refuse(codes.isMember);
      if (person.vip < foundingVip || faultOfName(name) || faultOfDeclaration(declaration)) {
        refuse(common.wrongAmount);
      }
      if (isNameTaken(name, world)) refuse(codes.nameTaken);
      // Paid after the other checks and before the alliance is created: a refused request costs
      // nothing, and a player who can't pay gets no alliance.
      player.pay({ id: 'emoney', amount: foundingPrice });
      const alliance = createAlliance(person, { name, declaration, isOpen: is_auto === 1 }, world);
      for (const time of botApplyMinutes)
        world.plan(world.now + time * minute, 'allianceDraws', { id: alliance.id });
      return { data: recordOf(alliance) };
    },

    C2S_LEAGUE_JOIN_REQ(player, { league_id }) {
      const { person, rid, world } = player;
      requireCanJoin(player);
      const alliance = findAlliance(player, league_id) ?? refuse(codes.isGone);
      // Collected before the new application is stored, so it holds only earlier ones.
      const applied = alliancesOn(person.serverId, world).filter(({ applicants }) => applicants.has(rid));
      // Applies to closed alliances too: a full one accepts no applications.
      if (isFull(alliance)) refuse(codes.isFull);
      if (alliance.isOpen) admit(alliance, person, world);
      else {
        // Applying again only renews the time. It neither counts towards the limit nor plans a
        // second answer.
        const isKnown = applied.includes(alliance);
        if (!isKnown && applied.length >= allianceSettings().maxApplications) refuse(codes.isDone);
        alliance.applicants.set(rid, world.now);
        // The answer is planned a few random minutes ahead, at least one.
        const answer = world.now + world.random.int(1, 6) * minute;
        if (!isKnown) world.plan(answer, 'allianceAnswers', { id: alliance.id, rid });
      }
      pushRecord(alliance, world, rid);
      return { league_id, is_join: alliance.isOpen };
    },
    C2S_LEAGUE_RANDOM_JOIN_REQ(player) {
      const { person, world } = player;
      requireCanJoin(player);
      // The choice is limited by the person passed in, and admission follows directly without an
      // application.
      const alliance = findOpenAlliance(person, world) ?? refuse(codes.nobodyOpen);
      admit(alliance, person, world);
      pushRecord(alliance, world, player.rid);
      return { league_id: alliance.id };
    },
    C2S_LEAGUE_DELETE_JOIN_REQ(player, { league_id }) {
      const alliance = findAlliance(player, league_id);
      // delete returns true only if there was an application, so nothing is pushed otherwise. The
      // reply is the same in both cases.
      if (alliance?.applicants.delete(player.rid)) pushRecord(alliance, player.world);
      return { league_id };
    },
  },
});
