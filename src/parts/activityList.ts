import { clock } from '../core/clock';
import { phrase } from '../core/phrases';
import type { Activity } from '../game/activities/Activity';
import { activityGround } from '../game/paths';
import { fullScreen } from '../ui/frames';
import type { UIID } from '../ui/registry';
import { type View, view } from '../ui/view';
import { badge } from '../widgets/badge';
import { column, cutout, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { countdown } from '../widgets/countdown';
import { list } from '../widgets/list';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

interface Words {
  /** Phrases while it runs, while its gifts can be claimed, and afterwards. The first two have `{time}`. */
  running: string;
  closing: string;
  over: string;
  /** Phrase for the date format. */
  dates: string;
}

interface ActivityListSettings<P> {
  node: string;
  /** A phrase, or a function of the screen's parameters. */
  title: string | ((params: P) => string);
  note: string;
  /** Phrase for an empty list. */
  empty: string;
  words: Words;
  activities: (params: P) => readonly Activity[];
  open: (activity: Activity) => unknown;
  /** Returns the number of available gifts, if an activity has more than its own. */
  count?: (activity: Activity) => number;
}

/** Formats the start and the end of an activity. */
export const datesOf = ({ startTime, endTime }: Activity, pattern: string) => ({
  start: clock.formatDate(startTime, pattern),
  end: clock.formatDate(endTime - 1, pattern),
});

const line = { maxWidth: 470, align: 'start' } as const;

const cardOf = ({ running, closing, over }: Words) =>
  group(
    {
      img_frame: skin('row', fillParent),
      node_bg: cutout(
        { img_bg: picture('', { left: -4, top: -4, size: [680, 206] }) },
        { left: 5, right: 5, top: 5, height: 198, shape: { radius: 10 } },
      ),
      node_name: row(
        { img_name: skin('plateSmall', fillParent), lab_name: label('plate', '', { maxWidth: 330 }) },
        { left: 14, top: 10, height: 52, padding: [48, 0] },
      ),
      node_times: column(
        {
          node_dates: row(
            {
              lab_head: label('note', 'activity_40', { maxWidth: 130 }),
              lab_dates: label('smallNumber', '', { maxWidth: 342 }),
            },
            { gap: 12 },
          ),
          lab_running: countdown('note', { ...line, phrase: running, pattern: 'h:mm:ss' }),
          lab_closing: countdown('note', { ...line, phrase: closing, pattern: 'h:mm:ss' }),
          lab_over: label('note', over, line),
        },
        { left: 24, top: 212, gap: 2, across: 'start' },
      ),
      btn_enter: button('activity_36', { small: true, right: 18, bottom: 14, width: 150 }),
      badge: badge([], undefined, { right: 8, top: 8 }),
    },
    { width: 680, height: 288 },
  );

/** Creates a full screen with activities of one kind, and the time left for each. */
export function activityList<K extends UIID>(
  uiId: K,
  settings: ActivityListSettings<View<object, K>['params']>,
) {
  const { node, title, note, empty, words, activities, open } = settings;
  const { count = ({ reminderCnt }) => reminderCnt } = settings;

  class ActivityCard extends piece(cardOf(words)) {
    show(activity: Activity): void {
      const { ui } = this;
      const { info, isAvailable, isShow, isOld, nextTime } = activity;
      const isOver = !isShow || isOld;
      ui.img_bg.path = activityGround(info.icon);
      ui.lab_name.text = info.name;
      ui.lab_dates.say('activity_109', datesOf(activity, phrase(words.dates)));
      for (const [label, isShown] of [
        [ui.lab_running, !isOver && isAvailable],
        [ui.lab_closing, !isOver && !isAvailable],
      ] as const) {
        label.active = isShown;
        if (isShown) label.show(nextTime);
      }
      ui.lab_over.active = isOver;
      ui.badge.show(Math.min(1, count(activity)));
      ui.btn_enter.onTap = () => open(activity);
      this.onTap = () => open(activity);
    }
  }

  const layout = fullScreen(
    node,
    { title: typeof title === 'string' ? title : '' },
    {
      node_note: row(
        {
          img_note: skin('toast', fillParent),
          lab_note: label('noteOnLacquer', note, { maxWidth: 620, lines: 2, height: 56 }),
        },
        { centerX: 0, top: 122, padding: [24, 0], height: 52 },
      ),
      list_activity: list(ActivityCard, {
        left: 20,
        right: 20,
        top: 190,
        bottom: 0,
        gap: 22,
        padding: 14,
        empty,
      }),
    },
  );

  return class ActivityList extends view(uiId, layout) {
    protected override changesWith = ['ActivityChange', 'NEW_DAY_COME'] as const;
    /** Activities stay in the list until it is shown again. */
    private shown = new Set<Activity>();

    protected override onEnable(): void {
      this.clear();
      super.onEnable();
    }

    protected clear(): void {
      for (const activity of this.shown) activity.isOld = false;
      this.shown.clear();
    }

    override refresh(): void {
      if (typeof title === 'function') this.ui.lab_title.say(title(this.params));
      for (const activity of activities(this.params)) {
        if (!this.shown.has(activity)) activity.isOld = false;
        this.shown.add(activity);
      }
      this.ui.list_activity.show([...this.shown], (card, activity) => card.show(activity));
    }

    protected override onDestroy(): void {
      this.clear();
      super.onDestroy();
    }
  };
}
