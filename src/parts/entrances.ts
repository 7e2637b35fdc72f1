import { ports } from '../core/ports';
import type { ReminderType } from '../core/reminders';
import { GameData } from '../core/services';
import type { Node } from '../engine/node';
import type { FeatureUnlockID } from '../game/featureIds';
import type { UIID } from '../ui/registry';
import { city, citySigns, home, menu } from './entranceRows';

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
  /** A screen, or what a tap does when a screen alone isn't enough. */
  target: UIID | (() => void);
}

/** Something of its own kind: the quest strip, the newest word of the chat, the signs of the activities. */
interface Panel {
  node: string;
  make: () => Node;
}

/** Where things hang on the main scene. */
interface Regions {
  home: Entrance;
  city: Entrance;
  /** The bar below. */
  menu: Entrance;
  /** At the end side, beside the home or the city; panels at the other side. */
  homeSigns: Entrance | Panel;
  citySigns: Entrance | Panel;
  /** Above the menu, the first one lowest. */
  strips: Panel;
}

const hung: { [R in keyof Regions]: Regions[R][] } = {
  home: [...home],
  city: [...city],
  menu: [...menu],
  homeSigns: [],
  citySigns: [...citySigns],
  strips: [],
};

/** Hangs something into the main scene. What has the node of another takes its place. */
export function addToMainScene<R extends keyof Regions>(region: R, ...added: Regions[R][]): void {
  const all: Regions[R][] = hung[region];
  for (const each of added) {
    const at = all.findIndex(({ node }) => node === each.node);
    all.splice(at < 0 ? all.length : at, at < 0 ? 0 : 1, each);
  }
}

export const mainSceneItems = <R extends keyof Regions>(region: R): readonly Regions[R][] => hung[region];

/** Leads into a feature, or says what it takes to open it. */
export function enter({ feature, target }: Entrance): void {
  if (feature && !GameData.FeatureUnlockProxy.hasUnlocked(feature, true)) return;
  if (typeof target === 'string') ports.open(target);
  else target();
}

interface Visit {
  /** The first one since midnight. */
  isFirstToday: boolean;
}

interface Greeting {
  order: number;
  greet: (visit: Visit) => unknown;
}

/** What awaits a player on the main scene after the login, such as the notices: one after the other. */
export const loginSteps: Greeting[] = [];
