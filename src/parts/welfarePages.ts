import type { TextValues } from '../core/phrases';
import type { Summand } from '../core/reminders';
import type { Pages } from '../widgets/pages';

/** A page of the welfare hall. */
export interface WelfarePage {
  /** One of `WelfareViewMode`. */
  viewMode: number;
  /** Phrases on its tab and above the page. */
  tab: string;
  tabValues?: TextValues;
  title: string;
  /** Its sign in the strip; the chosen one has `xz` after it where there is another. */
  picture: string;
  badge?: Summand;
  /** Smaller ones come first; equal ones as their modes are numbered. */
  order?: () => number;
  isOffered?: () => boolean;
  /** Brings it forward: `(pages) => pages.show('signNode', () => new QVSign())`. */
  show: (pages: Pages) => void;
}

/** What the player gets for being here. Each feature adds its own. */
export const welfarePages: WelfarePage[] = [];
