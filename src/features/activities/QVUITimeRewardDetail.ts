import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import { GiftRow } from '../../parts/GiftRow';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_TimeRewardDetail: { id: number };
  }
}

const layout = dialog(
  'QVUITimeRewardDetail',
  { title: '' },
  {
    list_reward: list(GiftRow, {
      gap: 12,
      padding: 4,
      measured: true,
      width: 624,
      height: 800,
      fadesInto: 'panel',
    }),
    btn_rank: button('activity_14', { kind: 'secondary' }),
  },
);

const scrolling = 0.3;

/** The gifts of an activity, one for each step. */
export class QVUITimeRewardDetail extends view('UI_TimeRewardDetail', layout) {
  protected override changesWith = ['ActivityChange'] as const;
  protected override taps = this.onTaps({ btn_rank: () => void this.showRanking() });

  private get activity() {
    return GameData.ActivityBaseProxy.getActivity(this.params.id);
  }

  private async showRanking(): Promise<void> {
    const { activity } = this;
    if (!activity || !(await this.whileHere(activity.requestRank()))) return;
    ports.open('UI_TimeRewardRanking', { id: activity.id });
  }

  /** The first gift that hasn't been taken stands on top. */
  protected override onOpened(): void {
    const { tiers = [], claims } = this.activity ?? {};
    const next = tiers.findIndex(({ limit }) => claims?.getState(limit) !== ActivityRewardState.got);
    if (next > 0) this.ui.list_reward.scrollToIndex(next, scrolling);
  }

  override refresh(): void {
    const { ui, activity } = this;
    if (!activity) return;
    const { info, progress, claims, tiers } = activity;
    ui.lab_title.text = info.name;
    ui.list_reward.show(tiers, (row, { limit, gifts }, index) => {
      const color = progress >= limit ? '#00ff00' : '#ff2f2f';
      const values = { cur: formatResourceNum(progress), all: formatResourceNum(limit) };
      row.show({
        title: ['activity_13', { idx: index + 1 }],
        told: ['activity_12', { desc: info.description, color, ...values }],
        progress,
        limit,
        items: gifts[0] ?? [],
        state: claims.getState(limit),
        claim: () => void activity.requestGet(limit, row),
      });
    });
  }
}
