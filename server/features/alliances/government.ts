/*
 * Handles the requests by which members run an alliance: answering applications, appointing,
 * expelling, leaving, handing over, dissolving and editing its texts. Each handler that changes
 * something first gets the alliance through `allianceFor`, which also checks the right, then
 * checks the target and the price. `refuse` ends the request, so every check must stand before the
 * first change. The changes themselves are mostly made in the membership module, and `pushRecord`
 * then tells the other members.
 */
import { sanitizeLine } from '../../../src/core/texts';
import {
  contributionFor,
  faultOfDeclaration,
  faultOfName,
  faultOfNotice,
  MembershipEvent,
  may,
  mayAppoint,
  NewsType,
  placesFor,
  Secondary,
} from '../../../src/features/alliances/rules';
import { allianceSettings } from '../../../src/features/alliances/tables';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { codes as common, refuse, requireInt } from '../../refusal';
import { announce } from '../chat/rooms';
import { type Alliance, absenceOf, allianceOf, rankIn } from './alliance';
import {
  admit,
  allianceFor,
  appoint,
  codes,
  dissolve,
  isNameTaken,
  makeLeader,
  pushRecord,
  removeMember,
  report,
} from './membership';
import { pageOf } from './records';

/** Returns another member of the alliance, or refuses. */
function otherMember(alliance: Alliance, { rid, world }: Player, target: number): Person {
  // Players can't name themselves here, and a rid outside this alliance is refused even if such a
  // person exists.
  const person = target !== rid && alliance.members.includes(target) ? world.personOf(target) : undefined;
  return person ?? refuse(codes.noAlliance);
}

function applicant(alliance: Alliance, { world }: Player, rid: number): Person {
  // The application may be gone by now, because joining any alliance withdraws it everywhere.
  const person = alliance.applicants.has(rid) ? world.personOf(rid) : undefined;
  return person ?? refuse(codes.notAsked);
}

/** Merges consecutive changes into one news entry. */
function reportChange(alliance: Alliance, { person, world, rid }: Player): void {
  const type = NewsType.SettingsChanged;
  // A new notice followed by a new declaration gives one entry; if somebody joins in between,
  // there are two. The record is pushed either way.
  if (alliance.news.at(-1)?.type !== type) report(alliance, type, person, world);
  pushRecord(alliance, world, rid);
}

/** Sanitizes a text, or refuses an invalid one. */
function validateText(text: string, faultOf: (text: string) => string | undefined): string {
  // The rules are checked on the sanitized line, since that is the text that gets stored. A text
  // with nothing left after sanitizing is refused too.
  const line = sanitizeLine(text);
  return !line || faultOf(line) ? refuse(common.wrongAmount) : line;
}

export default feature({
  handlers: {
    C2S_LEAGUE_CHECK_JOIN_REQ(player, { rid }) {
      const { world } = player;
      const alliance = allianceFor(player, 'manage');
      // `admit` still refuses if the alliance is full, and it removes the application itself.
      admit(alliance, applicant(alliance, player, rid), world);
      pushRecord(alliance, world, player.rid);
      return { rid };
    },
    C2S_LEAGUE_CANCEL_JOIN_REQ(player, { rid }) {
      const alliance = allianceFor(player, 'manage');
      // Called only for its refusal; the person is not needed.
      applicant(alliance, player, rid);
      alliance.applicants.delete(rid);
      pushRecord(alliance, player.world, player.rid);
      return { rid };
    },

    C2S_LEAGUE_APPOINT_REQ(player, { job, rid }) {
      const { world, person } = player;
      const alliance = allianceFor(player, 'govern');
      const target = otherMember(alliance, player, rid);
      const rank = requireInt(job, Secondary);
      const held = rankIn(alliance, rid);
      if (!mayAppoint(rankIn(alliance, player.rid), held, rank)) refuse(codes.noRight);
      if (held === rank) refuse(codes.isDone);
      // `earned` is the running total of contributions, which spending `personal_contribution`
      // does not lower.
      if (target.membership.earned < contributionFor(rank)) refuse(common.notEnough);
      // The target can't be among the holders, because an equal rank was refused above. A full
      // rank therefore really has no place for one more.
      const holders = alliance.members.filter((each) => rankIn(alliance, each) === rank);
      if (holders.length >= placesFor(rank, alliance.lv)) refuse(codes.isFull);
      appoint(alliance, target, rank, person, world);
      pushRecord(alliance, world, player.rid);
      return { job, rid };
    },

    C2S_LEAGUE_KICK_REQ(player, { rid }) {
      const { world, person } = player;
      const alliance = allianceFor(player, 'govern');
      const target = otherMember(alliance, player, rid);
      // The ranks must be compared before `removeMember`, which deletes the target's officer
      // entry.
      if (!may(rankIn(alliance, player.rid), 'govern', rankIn(alliance, rid))) refuse(codes.noRight);
      removeMember(alliance, target, world);
      const state = world.players.get(rid)?.state;
      // Only people in `world.players` have a state to hold the event; for others, such as bots,
      // this step is skipped.
      if (state) state.allianceEvent = [String(MembershipEvent.Expelled), person.name, alliance.name];
      report(alliance, NewsType.Expelled, person, world, target.name);
      pushRecord(alliance, world, player.rid);
      return { rid };
    },

    C2S_LEAGUE_EXIT_REQ(player) {
      const { world, person } = player;
      const alliance = allianceFor(player);
      // The chief has to hand over or dissolve the alliance first, otherwise `leader` would point
      // to somebody who is no longer a member.
      if (alliance.leader === player.rid) refuse(codes.noRight);
      // Reported before the removal, because the news entry stores the rank that the player holds
      // at this moment.
      report(alliance, NewsType.Left, person, world);
      removeMember(alliance, person, world);
      // No actor is passed: the player has already left `members`, so everybody remaining gets the
      // record.
      pushRecord(alliance, world);
      return {};
    },

    C2S_LEAGUE_LEADER_EXCHANGE_REQ(player, { rid }) {
      const { world, person } = player;
      const { transferPrice, maxAbsence } = allianceSettings();
      const alliance = allianceFor(player, 'lead');
      const heir = otherMember(alliance, player, rid);
      // Only a member of rank `Secondary` who has been seen recently enough can take over.
      if (rankIn(alliance, rid) !== Secondary || absenceOf(heir, world) > maxAbsence) {
        refuse(codes.noRight);
      }
      // The alliance's wealth pays for this, not the player.
      if (alliance.wealth < transferPrice) refuse(common.notEnough);
      alliance.wealth -= transferPrice;
      // Written while the player is still chief, so that the entry shows the rank under which the
      // handover was made.
      report(alliance, NewsType.HandedOver, person, world, heir.name);
      makeLeader(alliance, heir, world);
      // `makeLeader` leaves the old chief without an officer entry. The heir has just given up a
      // `Secondary` place, so taking it keeps the number of holders unchanged.
      alliance.officers.set(player.rid, Secondary);
      pushRecord(alliance, world, player.rid);
      return { rid };
    },

    C2S_LEAGUE_DESTROY_REQ(player) {
      const alliance = allianceFor(player, 'lead');
      dissolve(alliance, player.person, player.world);
      const contribution = player.count('personal_contribution');
      // The chief loses half of the contribution still in hand, rounded down: 101 costs 50. The
      // `earned` total stays as it is.
      player.pay({ id: 'personal_contribution', amount: Math.floor(contribution / 2) });
      return {};
    },

    C2S_LEAGUE_SET_NOTICE_REQ(player, { notice }) {
      const alliance = allianceFor(player, 'manage');
      alliance.notice = validateText(notice, faultOfNotice);
      announce(player.world, alliance.id, alliance.notice);
      reportChange(alliance, player);
      return { notice: alliance.notice };
    },
    C2S_LEAGUE_SET_DECLARATION_REQ(player, { declaration }) {
      const alliance = allianceFor(player, 'manage');
      alliance.declaration = validateText(declaration, faultOfDeclaration);
      reportChange(alliance, player);
      return { declaration: alliance.declaration };
    },
    C2S_LEAGUE_SET_AUTO_REQ(player, { is_auto }) {
      const alliance = allianceFor(player, 'manage');
      // Only 1 opens the alliance; every other value closes it.
      alliance.isOpen = is_auto === 1;
      reportChange(alliance, player);
      return { is_auto };
    },

    C2S_LEAGUE_EDIT_NAME_REQ(player, { name: wish }) {
      const { world, person } = player;
      const alliance = allianceFor(player, 'manage');
      const name = validateText(wish, faultOfName);
      // The search includes this alliance, so asking for its present name is refused before
      // anything is paid.
      if (isNameTaken(name, world)) refuse(codes.nameTaken);
      player.pay({ id: 'emoney', amount: allianceSettings().renamingPrice });
      alliance.name = name;
      report(alliance, NewsType.Renamed, person, world, name);
      pushRecord(alliance, world, player.rid);
      return { name };
    },

    C2S_LEAGUE_HISTORY_REQ(player, { begin_time, count }) {
      // Without an alliance, the page is taken from an empty list instead of refusing.
      return { data: pageOf(allianceOf(player.person, player.world)?.news ?? [], begin_time, count) };
    },
  },
});
