import type { ItemInfo } from '../../core/items';
import { type Checkpoint, checkpoints, sectionRewards } from './tables';

export const sectionsPerCheckpoint = 8;
export const checkpointsPerChapter = 5;
/** The step of a chapter at which its boss stands. */
export const bossStep = checkpointsPerChapter + 1;
export const stepsPerChapter = sectionsPerCheckpoint * checkpointsPerChapter + 1;

/** Where somebody stands in the campaign; all three count from 1. */
export interface Position {
  readonly chapter: number;
  readonly step: number;
  readonly section: number;
}

export const isAtBoss = ({ step }: Position): boolean => step === bossStep;

export const checkpointAt = ({ chapter, step }: Position): Checkpoint | undefined =>
  checkpoints.with('chapterID', chapter)[step - 1];

/** Where a victory leads. */
export function after({ chapter, step, section }: Position): Position {
  if (step === bossStep) return { chapter: chapter + 1, step: 1, section: 1 };
  return section < sectionsPerCheckpoint
    ? { chapter, step, section: section + 1 }
    : { chapter, step: step + 1, section: 1 };
}

/** How many fights somebody has won to stand here: 41 a chapter. */
export const progressOf = ({ chapter, step, section }: Position): number =>
  (chapter - 1) * stepsPerChapter + (step - 1) * sectionsPerCheckpoint + section - 1;

export function positionAt(progress: number): Position {
  const inChapter = progress % stepsPerChapter;
  return {
    chapter: Math.floor(progress / stepsPerChapter) + 1,
    step: Math.floor(inChapter / sectionsPerCheckpoint) + 1,
    section: (inChapter % sectionsPerCheckpoint) + 1,
  };
}

export interface Side {
  readonly soldiers: number;
  readonly force: number;
}

const strengths = [100, 101, 102, 103, 104, 106, 108, 110];

/** The foes of a section, which counts from 0; nothing for one that there isn't. */
export function foesOf({ base }: Pick<Checkpoint, 'base'>, section: number): Side | undefined {
  const strength = strengths[section];
  if (strength === undefined) return undefined;
  const soldiers = (base || 1) * strength;
  return { soldiers, force: Math.floor((soldiers * (101 + section)) / 1000) };
}

export interface Outcome {
  readonly hasWon: boolean;
  readonly ourLoss: number;
  readonly foeLoss: number;
}

/** A part of a side's soldiers, as large as the other's force is against its own. */
const loss = (striker: Side, struck: Side, soldiers: number): number =>
  Math.floor(((striker.force + 1000) * soldiers) / (struck.force + 1000));

/** How a fight ends. Nobody gets away without a loss, and a tie is ours. */
export function fight(ours: Side, foes: Side): Outcome {
  const foeLoss = Math.min(loss(ours, foes, ours.soldiers), foes.soldiers);
  return {
    hasWon: foeLoss === foes.soldiers,
    ourLoss: Math.min(Math.max(1, loss(foes, ours, foes.soldiers)), ours.soldiers),
    foeLoss,
  };
}

/** Fights one after the other, up to the chapter's boss or the first that is lost. */
export interface QuickBattlePlan {
  /** How many are won. */
  readonly times: number;
  readonly costSoldier: number;
  /** The checkpoint and the section, from 0, at which it ends. */
  readonly level: number;
  readonly node: number;
}

/** Here a tie is lost. */
export function planQuickBattle(from: Position, ours: Side): QuickBattlePlan {
  let at = from;
  let times = 0;
  let costSoldier = 0;
  for (;;) {
    const end = { times, costSoldier, level: at.step, node: at.section - 1 };
    const left = ours.soldiers - costSoldier;
    const checkpoint = checkpointAt(at);
    const foes = checkpoint && foesOf(checkpoint, at.section - 1);
    if (left <= 0 || !foes) return end;
    const cost = Math.max(1, loss(foes, ours, foes.soldiers));
    if (cost >= left) return { ...end, costSoldier: ours.soldiers };
    times++;
    costSoldier += cost;
    const next = after(at);
    if (isAtBoss(next)) return { ...end, times, costSoldier };
    at = next;
  }
}

/** What every won section gives. Its money depends on how clever the heroes are. */
export function sectionReward(brains: number): ItemInfo[] {
  const { money = 0, exp = 0 } = sectionRewards.all[0] ?? {};
  return [
    { id: 'money', amount: money < 0 ? Math.floor(brains / 8) + 1000 : money } as const,
    { id: 'exp', amount: exp } as const,
  ].filter(({ amount }) => amount !== 0);
}
