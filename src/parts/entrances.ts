import { ports } from '../core/ports';
import type { ReminderType } from '../core/reminders';
import { GameData } from '../core/services';
import type { Node } from '../engine/node';
import type { FeatureUnlockID } from '../game/featureIds';
import type { UIID } from '../ui/registry';
import { city, citySigns, home, menu } from './entranceRows';

/** An entrance to a feature on the main scene: a building, a menu button, or an icon at the side. */
export interface Entrance {
  /** Name of its node; a path for buildings. */
  node: string;
  phrase: string;
  /** Name of the building or the icon. */
  picture: string;
  /** Closed until this feature is unlocked. */
  feature?: FeatureUnlockID;
  /** The reminders that its badge counts. */
  badges?: readonly ReminderType[];
  /** Type of its lines in `cfg_home_npc_shout`. */
  voice?: number;
  /** A screen, or a function if opening a screen isn't enough. */
  target: UIID | (() => void);
}

/** A custom node: the quest strip, the latest chat message, the icons of activities. */
interface Panel {
  node: string;
  make: () => Node;
}

/** Regions of the main scene. */
interface Regions {
  home: Entrance;
  city: Entrance;
  /** The bar at the bottom. */
  menu: Entrance;
  /** Entrances at the end side of the home or the city, panels at the other side. */
  homeSigns: Entrance | Panel;
  citySigns: Entrance | Panel;
  /** Above the menu, the first one lowest. */
  strips: Panel;
}

const items: { [R in keyof Regions]: Regions[R][] } = {
  home: [...home],
  city: [...city],
  menu: [...menu],
  homeSigns: [],
  citySigns: [...citySigns],
  strips: [],
};

/** Adds items to a region. An item replaces another one with the same node name. */
export function addToMainScene<R extends keyof Regions>(region: R, ...added: Regions[R][]): void {
  const all: Regions[R][] = items[region];
  for (const each of added) {
    const at = all.findIndex(({ node }) => node === each.node);
    all.splice(at < 0 ? all.length : at, at < 0 ? 0 : 1, each);
  }
}

export const mainSceneItems = <R extends keyof Regions>(region: R): readonly Regions[R][] => items[region];

/** Opens a feature, or shows how to unlock it. */
export function enter({ feature, target }: Entrance): void {
  if (feature && !GameData.FeatureUnlockProxy.hasUnlocked(feature, true)) return;
  if (typeof target === 'string') ports.open(target);
  else target();
}

interface Visit {
  /** Whether it is the first login since midnight. */
  isFirstToday: boolean;
}

interface LoginStep {
  order: number;
  run: (visit: Visit) => unknown;
}

/** Shown one after the other on the main scene after the login, such as the notices. */
export const loginSteps: LoginStep[] = [];
