/*
 * Runs the event in which an alliance unlocks gifts by the number of its members who top up,
 * whatever the amounts. Both real vipExp deeds and the turns of bots end in topUp, which writes to
 * run.topUps and tells the alliance's online members. Progress, sums and member lists are all
 * derived from that map, while timedFamily is given the tiers and the timing of the rounds.
 */
import { rechargeTiers } from '../../../src/features/alliances/tables';
import { products, RechrageProductType } from '../../../src/features/recharge/tables';
import { isRunning, type Run, timedFamily } from '../../activities';
import type { Person } from '../../people';
import type { World } from '../../world';
import { rankIn } from './alliance';

interface TopUps {
  /** In VIP experience. */
  value: number;
  /**
   * Time of the latest top-up, replaced by each new one.
   */
  since: number;
}

declare module '../../activities' {
  interface Run {
    /** By alliance and member. Top-ups stay with the alliance when a member leaves. */
    topUps?: Map<number, Map<number, TopUps>>;
  }
}

const event = 21_002;
/** Per turn of a bot. */
const topUpChance = 0.07;
/**
 * Sent in place of a rank, so it must differ from the real ones, which start at 0.
 */
const hasLeft = -1;

/**
 * The fallback map isn't stored in the run, so anything written to it would be lost. That is why
 * the result is read-only and topUp creates its own entry.
 */
const topUpsOf = (run: Run, allianceId: number): ReadonlyMap<number, TopUps> =>
  run.topUps?.get(allianceId) ?? new Map();

const sumOf = (run: Run, allianceId: number): number =>
  [...topUpsOf(run, allianceId).values()].reduce((sum, { value }) => sum + value, 0);

function memberProgress(run: Run, allianceId: number, rid: number, world: World) {
  const alliance = world.shared.alliances.get(allianceId);
  const { value = 0, since = 0 } = topUpsOf(run, allianceId).get(rid) ?? {};
  return {
    rid,
    name: world.personOf(rid)?.name ?? '',
    progress: value,
    update_time: since,
    authority: alliance?.members.includes(rid) ? rankIn(alliance, rid) : hasLeft,
  };
}

/** Counts for the player's current alliance. */
function topUp({ rid, allianceId }: Person, exp: number, world: World): void {
  const run = world.shared.runs.get(event);
  if (!run || allianceId === 0 || !isRunning(run, world.now)) return;
  run.topUps ??= new Map();
  const own = run.topUps.get(allianceId) ?? new Map<number, TopUps>();
  run.topUps.set(allianceId, own);
  // Adds to the member's earlier value: 60,000 and then 300,000 give 360,000, while own.size still
  // counts one payer.
  own.set(rid, { value: (own.get(rid)?.value ?? 0) + exp, since: world.now });
  for (const { person, push } of world.online) {
    if (person.allianceId !== allianceId) continue;
    push('S2C_LEAGUE_REWARD_ACTIVITY_PROGRESS', {
      id: event,
      member_progress: memberProgress(run, allianceId, rid, world),
      progress: own.size,
      extra: sumOf(run, allianceId),
    });
  }
}

export default timedFamily(
  {
    family: 'LEAGUE_REWARD_ACTIVITY',
    tiers: rechargeTiers,
    wins: 'threshold',
    rounds: [{ ids: [event], days: 5, claimDays: 2, every: 14, from: 5 }],
    progress: (run, { person }) => topUpsOf(run, person.allianceId).size,
    extraFields: (run, { person }) => ({ extra: sumOf(run, person.allianceId) }),
  },
  {
    onDeeds: { vipExp: topUp },
    playBot(person, world, random) {
      if (random.next() > topUpChance) return;
      const packs = products.with('product_type', RechrageProductType.Emoney);
      // Prefers cheap packs.
      const most = packs.length - 1;
      // The lower of two draws wins, so 3 and 1 give index 1. This favours cheap packs only as
      // long as the table lists them by rising price.
      topUp(person, packs[Math.min(random.int(0, most), random.int(0, most))]!.vip_exp, world);
    },
    handlers: {
      C2S_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS({ world, person }, { id, league_id }) {
        // Only the person's own alliance is listed; others give an empty list. So does 0 for a
        // person without an alliance, since topUp never writes under 0.
        const run = league_id === person.allianceId ? world.shared.runs.get(id) : undefined;
        const payers = run ? [...topUpsOf(run, league_id).keys()] : [];
        return {
          id,
          league_id,
          member_progress: payers.map((rid) => memberProgress(run!, league_id, rid, world)),
        };
      },
    },
  },
);
