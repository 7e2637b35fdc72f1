import type { TextValues } from '../core/phrases';
import type { Summand } from '../core/reminders';
import type { Pages } from '../widgets/pages';

export interface WelfarePage {
  /** One of `WelfareViewMode`. */
  viewMode: number;
  /** Phrases on its tab and above the page. */
  tab: string;
  tabValues?: TextValues;
  title: string;
  /** Its icon in the strip. */
  picture: string;
  badge?: Summand;
  /** Lower values come first; equal ones are sorted by `viewMode`. */
  order?: () => number;
  isOffered?: () => boolean;
  /** Shows the page: `(pages) => pages.show('signNode', () => new QVSign())`. */
  show: (pages: Pages) => void;
}

/** Pages of the welfare hall. Features add their own. */
export const welfarePages: WelfarePage[] = [];
