/*
 * Shows one activity's gifts by tier, with the player's progress and a countdown to its next
 * stage. The params hold just the id, and the activity is looked up again for each use, so a
 * screen that stays open doesn't hold on to an old object. refresh fills the widgets, onOpened
 * scrolls to where the player left off, and the ranking button loads the ranking before opening
 * its dialog.
 */
import { formatResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import { activityGround } from '../../game/paths';
import { GiftRow } from '../../parts/GiftRow';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_TimeRewardDetail: { id: number };
  }
}

const layout = dialog(
  'QVUITimeRewardDetail',
  { title: '', gap: 16 },
  {
    node_event: group(
      {
        mask_scene: clip(
          { img_scene: picture('', { right: 0, top: -40, size: [680, 206] }) },
          { left: 0, right: 0, top: 0, height: 150, shape: { radius: 14 } },
        ),
        node_time: row(
          {
            img_time: skin('row', fillParent),
            lab_running: countdown('note', { phrase: 'activity_143', pattern: 'h:mm:ss', maxWidth: 460 }),
            lab_closing: countdown('note', { phrase: 'activity_144', pattern: 'h:mm:ss', maxWidth: 460 }),
          },
          { centerX: 0, bottom: 0, padding: [20, 6] },
        ),
      },
      { width: 616, height: 168 },
    ),
    lab_levels: label('heading', 'activity_8'),
    list_reward: list(GiftRow, {
      gap: 12,
      padding: 4,
      measured: true,
      width: 624,
      height: 680,
      fadesInto: 'panel',
    }),
    btn_rank: button('activity_14', { kind: 'secondary' }),
  },
);

/**
 * In seconds.
 */
const scrollDuration = 0.3;

/** The gifts of an activity, by tier. */
export class QVUITimeRewardDetail extends view('UI_TimeRewardDetail', layout) {
  protected override changesWith = ['ActivityChange'] as const;
  protected override taps = this.onTaps({ btn_rank: () => void this.showRanking() });

  /**
   * Undefined once the activity is gone, so each caller has to handle that.
   */
  private get activity() {
    return GameData.ActivityBaseProxy.getActivity(this.params.id);
  }

  /**
   * The ranking dialog reads the ranking stored on the activity, so it is requested first. The
   * dialog stays closed if there is no activity or the awaited result is falsy.
   */
  private async showRanking(): Promise<void> {
    const { activity } = this;
    if (!activity || !(await this.whileValid(activity.requestRank()))) return;
    ports.open('UI_TimeRewardRanking', { id: activity.id });
  }

  /** Scrolls to the first gift that hasn't been claimed. */
  protected override onOpened(): void {
    // The defaults cover a missing activity: with no tiers, the search below finds nothing.
    const { tiers = [], claims } = this.activity ?? {};
    // With the first two tiers claimed and the third not, this gives 2. It gives -1 when all are
    // claimed and 0 when the first is still open; neither needs scrolling, hence the check for
    // more than 0.
    const next = tiers.findIndex(({ limit }) => claims?.getState(limit) !== ActivityRewardState.got);
    if (next > 0) this.ui.list_reward.scrollToIndex(next, scrollDuration);
  }

  /**
   * Without an activity the last content simply stays, and the screen remains open.
   */
  override refresh(): void {
    const { ui, activity } = this;
    if (!activity) return;
    const { info, progress, claims, tiers, isAvailable, nextTime } = activity;
    ui.lab_title.text = info.name;
    ui.img_scene.path = activityGround(info.icon);
    // Exactly one of the two countdowns is visible: the running one while the activity is
    // available, the closing one afterwards. Both take up the same line.
    ui.lab_running.active = isAvailable;
    ui.lab_closing.active = !isAvailable;
    // Only the visible countdown is started. nextTime serves both stages, so the phrase of the
    // label tells the player what it counts down to.
    (isAvailable ? ui.lab_running : ui.lab_closing).show(nextTime);
    // Rows are numbered from 1, while index starts at 0. The limit identifies the tier both for
    // its state and for the claim.
    ui.list_reward.show(tiers, (row, { limit, gifts }, index) => {
      // Green from the moment the limit is reached: progress 50 of 50 is green, 49 of 50 is red.
      const color = progress >= limit ? '#00ff00' : '#ff2f2f';
      const desc = phrase('activity_9') + info.description;
      const values = { cur: formatResourceNum(progress), all: formatResourceNum(limit) };
      row.show({
        title: ['activity_13', { idx: index + 1 }],
        note: ['activity_12', { desc, color, ...values }],
        progress,
        limit,
        items: gifts[0] ?? [],
        state: claims.getState(limit),
        claim: () => void activity.requestGet(limit, row),
      });
    });
  }
}
