/*
 * Carries out digs for players and bots alike: draws a find by weight, raises the scores of the
 * person and the alliance, and announces rare finds. All results are kept in the run, where
 * contests and rankings read them. digUp neither takes the tool nor hands over the find, so that
 * remains the task of its caller; letBotDig does neither.
 */
import { digIds, toolsOf } from '../../../src/features/digs/rules';
import { finds, type Tool } from '../../../src/features/digs/tables';
import type { WabaozangHistory } from '../../../src/net/protocol/messages';
import { isRunning, type Run } from '../../activities';
import type { Person } from '../../people';
import type { Random } from '../../random';
import type { World } from '../../world';

/**
 * The field is optional because a run starts without it. historyOf turns a missing list into an
 * empty one.
 */
declare module '../../activities' {
  interface Run {
    /** The latest rare finds. */
    finds?: WabaozangHistory[];
  }
}

const maxNews = 10;
/** In ten thousandths. Finds are announced if the simplest tool finds them less often. */
const rare = 100;

export const historyOf = (run: Run | undefined): WabaozangHistory[] => run?.finds ?? [];

const isRare = (digId: number, item: number): boolean => {
  const [plainest] = toolsOf(digId);
  const find = finds.with('reward_id', plainest!.use_reward).find(({ item_id }) => item_id === item);
  // An item that the simplest tool can't find at all has weight 0 and so counts as rare. A weight
  // of 99 is rare too, while 100, which is one percent, is not.
  return (find?.weight ?? 0) < rare;
};

/** Digs once, for a person and the current alliance. */
export function digUp(run: Run, who: Person, tool: Tool, world: World, random: Random) {
  const { id } = run;
  const find = random.weighted(finds.with('reward_id', tool.use_reward))!;
  const { rid, allianceId } = who;
  const since = world.now;
  const progress = (run.scores.get(rid)?.value ?? 0) + tool.integral;
  // Each dig also renews the time and the alliance of the score, so both belong to the latest dig.
  run.scores.set(rid, { value: progress, since, allianceId });
  world.push(rid, 'S2C_WABAOZANG_ACTIVITY_PERSONAL_PROGRESS', { id, progress });
  run.treasuries ??= new Map();
  // An alliance id of 0 means no alliance, and such a dig counts for the person only. Otherwise
  // the points go to the alliance of the moment and stay there if the person leaves later.
  if (allianceId !== 0) {
    const value = (run.treasuries.get(allianceId)?.value ?? 0) + tool.integral;
    run.treasuries.set(allianceId, { value, since });
    for (const { person, push } of world.online) {
      if (person.allianceId !== allianceId) continue;
      push('S2C_WABAOZANG_ACTIVITY_LEAGUE_PROGRESS', { id, progress: value });
    }
  }
  if (isRare(id, find.item_id)) {
    const history = {
      name: who.name,
      use_item_id: tool.item_id,
      reward_item_id: find.item_id,
      reward_item_num: find.number,
    };
    // Only the latest ten finds are kept; an eleventh pushes out the oldest.
    run.finds = [...historyOf(run), history].slice(-maxNews);
    world.pushAll('S2C_WABAOZANG_ACTIVITY_NOTIFY_HISTORY', { id, history });
  }
  return find;
}

/** Probability that a bot digs when it plays. */
const probability = 0.5;

export function letBotDig(person: Person, world: World, random: Random): void {
  for (const id of digIds) {
    const run = world.shared.runs.get(id);
    if (!run || !isRunning(run, world.now) || random.next() > probability) continue;
    const tools = toolsOf(id);
    // Prefers cheap tools.
    const tool = tools[Math.min(random.int(0, 3), random.int(0, 3))]!;
    for (let times = random.int(1, 3); times > 0; times--) digUp(run, person, tool, world, random);
  }
}
