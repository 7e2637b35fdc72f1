import { phrase, type Text } from '../core/phrases';
import { type Side, sides, type TwoContests } from '../game/activities/TwoContests';
import type { Tier } from '../game/activities/tiers';
import { fullScreen } from '../ui/frames';
import { view } from '../ui/view';
import { label } from '../widgets/build';
import { list } from '../widgets/list';
import { tabs } from '../widgets/tabs';
import { datesOf } from './activityList';
import { type showStanding, standingParts, TierRow } from './contestScreen';

type Event = Pick<TwoContests<never>, Side | 'id'>;

interface Settings {
  node: string;
  /** Captions of the tabs: the personal contest, and that of the alliance or server. */
  names: readonly [string, string];
  event: (id: number) => Event | undefined;
  /** A phrase, or the plain name of the event. */
  title: (event: Event) => Text | string;
  /** The button next to the claim button. */
  other: { caption: string; tap: (event: Event, side: Side) => unknown };
  showStanding: typeof showStanding;
  /** Names a tier, if not by its places. */
  tierName?: (event: Event, side: Side, tier: Tier) => Text | undefined;
  /** Describes the place, if it isn't the player's own. */
  place?: (event: Event, side: Side) => Text | undefined;
  /** Describes why there is no gift yet. */
  state?: (event: Event, side: Side) => Text | undefined;
}

declare module '../core/ports' {
  interface ScreenParams {
    UI_ActivityGameReward: { id: number };
    UI_ActivityServerDetail: { id: number };
  }
}

const layoutOf = ({ node, names }: Settings) =>
  fullScreen(
    node,
    { title: '' },
    {
      tab_reward: tabs(names, { left: 24, right: 24, top: 122, height: 60 }),
      lab_dates: label('note', '', { centerX: 0, top: 192, width: 660 }),
      list_tier: list(TierRow, {
        left: 24,
        right: 24,
        top: 224,
        bottom: 226,
        gap: 12,
        padding: 12,
        measured: true,
      }),
      ...standingParts,
    },
  );

/** Creates the screen of an event with two contests: the gifts by place, and the gifts at the end. */
export function twoContestScreen<K extends 'UI_ActivityGameReward' | 'UI_ActivityServerDetail'>(
  uiId: K,
  settings: Settings,
) {
  return class TwoContestScreen extends view(uiId, layoutOf(settings)) {
    protected override changesWith = ['ActivityChange'] as const;
    protected override taps = this.onTaps({
      btn_get: () => void this.event?.[this.side].requestGet(),
      btn_rank: () => this.event && settings.other.tap(this.event, this.side),
    });

    protected override onLoad(): void {
      super.onLoad();
      this.ui.btn_rank.say(settings.other.caption);
      this.ui.tab_reward.onSelect = () => {
        this.refresh();
        this.ui.list_tier.scrollTo({ y: 0 });
      };
    }

    private get event(): Event | undefined {
      return settings.event((this.params as { id: number }).id);
    }

    private get side(): Side {
      return sides[this.ui.tab_reward.selected]!;
    }

    override refresh(): void {
      const { ui, event, side } = this;
      if (!event) return;
      const title = settings.title(event);
      if (typeof title === 'string') ui.lab_title.text = title;
      else ui.lab_title.say(...title);
      const contest = event[side];
      ui.lab_dates.say('activity_109', datesOf(contest, phrase('common_12')));
      ui.list_tier.show(contest.tiers, (cell, tier, index) =>
        cell.show(tier, index, settings.tierName?.(event, side, tier)),
      );
      settings.showStanding(ui, contest);
      const place = settings.place?.(event, side);
      if (place) ui.lab_ranking.say(...place);
      const state = settings.state?.(event, side);
      if (state) ui.lab_state.say(...state);
    }
  };
}
