import type { ItemInfo } from '../../game/items';
import { type Checkpoint, checkpoints, sectionRewards } from './tables';

export const sectionsPerCheckpoint = 8;
export const checkpointsPerChapter = 5;
/** `lvId` of a chapter's boss. */
export const bossStep = checkpointsPerChapter + 1;
/** Includes the boss. */
export const fightsPerChapter = sectionsPerCheckpoint * checkpointsPerChapter + 1;

export interface Position {
  readonly chapterId: number;
  /** Checkpoint from 1 to 5, or 6 for the boss. */
  readonly lvId: number;
  /** Section from 1 to 8. */
  readonly node: number;
}

export const isAtBoss = ({ lvId }: Position): boolean => lvId === bossStep;

export const checkpointAt = ({ chapterId, lvId }: Position): Checkpoint | undefined =>
  checkpoints.with('chapterID', chapterId)[lvId - 1];

/** Returns the position after a victory. */
function positionAfter({ chapterId, lvId, node }: Position): Position {
  if (lvId === bossStep) return { chapterId: chapterId + 1, lvId: 1, node: 1 };
  return node < sectionsPerCheckpoint
    ? { chapterId, lvId, node: node + 1 }
    : { chapterId, lvId: lvId + 1, node: 1 };
}

/** Returns how many victories lead to a position. */
export const progressOf = ({ chapterId, lvId, node }: Position): number =>
  (chapterId - 1) * fightsPerChapter + (lvId - 1) * sectionsPerCheckpoint + node - 1;

export function positionAt(progress: number): Position {
  const inChapter = progress % fightsPerChapter;
  return {
    chapterId: Math.floor(progress / fightsPerChapter) + 1,
    lvId: Math.floor(inChapter / sectionsPerCheckpoint) + 1,
    node: (inChapter % sectionsPerCheckpoint) + 1,
  };
}

export interface Side {
  readonly soldiers: number;
  readonly force: number;
}

const strengths = [100, 101, 102, 103, 104, 106, 108, 110];

/** `node` is 1 to 8. */
export function foesOf({ base }: Pick<Checkpoint, 'base'>, node: number): Side | undefined {
  const strength = strengths[node - 1];
  if (strength === undefined) return undefined;
  const soldiers = (base || 1) * strength;
  return { soldiers, force: Math.floor((soldiers * (100 + node)) / 1000) };
}

export interface Outcome {
  readonly hasWon: boolean;
  readonly ourLoss: number;
  readonly foeLoss: number;
}

/** Returns the damage of the striker's soldiers, scaled by the ratio of both forces. */
const loss = (striker: Side, struck: Side, soldiers: number): number =>
  Math.floor(((striker.force + 1000) * soldiers) / (struck.force + 1000));

/** Our side always loses at least one soldier, and wins a tie. */
export function fight(ours: Side, foes: Side): Outcome {
  const foeLoss = Math.min(loss(ours, foes, ours.soldiers), foes.soldiers);
  return {
    hasWon: foeLoss === foes.soldiers,
    ourLoss: Math.min(Math.max(1, loss(foes, ours, foes.soldiers)), ours.soldiers),
    foeLoss,
  };
}

/** Returns the loss of a quick victory, or undefined if there are too few soldiers. A tie is lost here. */
export function quickCost(ours: Side, foes: Side): number | undefined {
  const cost = Math.max(1, loss(foes, ours, foes.soldiers));
  return cost < ours.soldiers ? cost : undefined;
}

/** Consecutive fights up to the chapter's boss, or up to the first defeat. */
export interface QuickBattlePlan {
  /** Number of victories. */
  readonly times: number;
  readonly costSoldier: number;
  /** Position of the last fight: the checkpoint from 1, the section from 0. */
  readonly level: number;
  readonly node: number;
}

export function planQuickBattle(from: Position, ours: Side): QuickBattlePlan {
  let at = from;
  let times = 0;
  let left = ours.soldiers;
  for (;;) {
    const place = { level: at.lvId, node: at.node - 1 };
    const checkpoint = checkpointAt(at);
    const foes = checkpoint && foesOf(checkpoint, at.node);
    const cost = foes && quickCost({ ...ours, soldiers: left }, foes);
    if (cost === undefined) return { times, costSoldier: ours.soldiers, ...place };
    times++;
    left -= cost;
    at = positionAfter(at);
    if (isAtBoss(at)) return { times, costSoldier: ours.soldiers - left, ...place };
  }
}

/** Returns the reward of a section. The money can depend on the heroes' intelligence. */
export function sectionReward(brains: number): ItemInfo[] {
  const { money = 0, exp = 0 } = sectionRewards.all[0] ?? {};
  return [
    { id: 'money', amount: money < 0 ? Math.floor(brains / 8) + 1000 : money } as const,
    { id: 'exp', amount: exp } as const,
  ].filter(({ amount }) => amount !== 0);
}
