import type { FeatureUnlockID } from '../core/featureIds';
import { ports } from '../core/ports';
import type { ReminderType } from '../core/reminders';
import type { Node } from '../engine/node';
import type { UIID } from '../ui/registry';

/** A screen, or what a tap does when no screen is enough. */
export type Target = UIID | (() => void);

/** A way from the main scene into a feature: a building, a button of the menu, a sign at the side. */
export interface Entrance {
  /** The name of its node; for buildings, a path. */
  node: string;
  phrase: string;
  /** The building that stands for it, or the sign on its button. */
  picture: string;
  /** Closed until this feature is unlocked. */
  feature?: FeatureUnlockID;
  /** What there is to do behind it. */
  badges?: readonly ReminderType[];
  /** The kind of its lines in `cfg_home_npc_shout`. */
  voice?: number;
  target: Target;
}

/** Something that shows on the main scene all the time: the quest strip, the newest word of the chat. */
export interface Panel {
  node: string;
  make: () => Node;
}

interface Hung {
  home: Entrance;
  city: Entrance;
  menu: Entrance;
  /** Signs at the end side, beside the home or the city. */
  homeSigns: Entrance;
  citySigns: Entrance;
  /** Strips above the menu, the first one lowest. */
  strips: Panel;
}

const hung: { [R in keyof Hung]: Hung[R][] } = {
  home: [],
  city: [],
  menu: [],
  homeSigns: [],
  citySigns: [],
  strips: [],
};

/** Hangs something into the main scene. What has the node of another one takes its place. */
export function hang<R extends keyof Hung>(region: R, ...added: Hung[R][]): void {
  const all: Hung[R][] = hung[region];
  for (const each of added) {
    const at = all.findIndex(({ node }) => node === each.node);
    all.splice(at < 0 ? all.length : at, at < 0 ? 0 : 1, each);
  }
}

export const hungIn = <R extends keyof Hung>(region: R): readonly Hung[R][] => hung[region];

export function goTo(target: Target): void {
  if (typeof target === 'string') ports.open(target);
  else target();
}

export interface Visit {
  /** The first one since midnight. */
  isFirstToday: boolean;
}

interface Greeting {
  order: number;
  greet: (visit: Visit) => unknown;
}

/** What awaits a player on the main scene after the login, such as the notices: one after the other. */
export const greetings: Greeting[] = [];
