import { guides, stepsOf } from './tables';

export const GuideStatus = { NotBegin: 0, Working: 1, Finish: 2 } as const;

/** Progress in a guide, as stored by the server. */
export interface GuideState {
  guideID: number;
  /** From 0. */
  guideStepIndex: number;
  status: number;
}

/** A step of a guide; the index starts at 0. */
export interface Place {
  readonly guide: number;
  readonly index: number;
}

export const notBegun = (guideID: number): GuideState => ({
  guideID,
  guideStepIndex: 0,
  status: GuideStatus.NotBegin,
});

const isState = (value: unknown): value is GuideState =>
  ['guideID', 'guideStepIndex', 'status'].every((key) =>
    Number.isInteger((value as Record<string, unknown> | null)?.[key]),
  );

function parse(text: string): GuideState[] {
  try {
    const states: unknown = JSON.parse(text);
    return Array.isArray(states) ? states.filter(isState) : [];
  } catch {
    return [];
  }
}

/** Parses the stored progress. `resume` is where an interrupted guide continues. */
export function readRecord(text: string): { states: GuideState[]; resume?: Place } {
  const states = parse(text).map(({ guideID, guideStepIndex, status }) => ({
    guideID,
    guideStepIndex,
    status,
  }));
  const working = states.findLast(({ status }) => status === GuideStatus.Working);
  const step = working && stepsOf(working.guideID)[working.guideStepIndex];
  if (!step) return { states };
  const [guide = 0, number = 1] = step.restep.split('_').map(Number);
  const resume = { guide, index: number - 1 };
  if (guide === working.guideID) {
    working.guideStepIndex = resume.index;
    return { states, resume };
  }
  const all = guides.all.map(({ guide_id: guideID }) => {
    if (guideID > guide) return notBegun(guideID);
    if (guideID === guide) return { guideID, guideStepIndex: resume.index, status: GuideStatus.Working };
    return { guideID, guideStepIndex: stepsOf(guideID).length - 1, status: GuideStatus.Finish };
  });
  return { states: all, resume };
}
