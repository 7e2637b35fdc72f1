/*
 * Leads the player into the event, through a row in the home screen's activity menu and the
 * entrance screen behind it. Loading the module adds the row, which opens the entrance unless the
 * proxy names an obstacle. The entrance shows the story, the dates and whether the event is
 * running. The ways to the main screen and to the rewards wait for a request to succeed before the
 * next screen opens.
 */
import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { activitySign } from '../../game/paths';
import { activityRows } from '../../parts/ActivityMenu';
import { footer, scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { column, group, label, picture, row, skin, space } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { pulse } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { EventShop, eventSettings } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenEnter: object;
  }
}

const layout = scene('DemonQueenEnter', {
  img_bg: picture('scene/demonQueen/theatre', { centerX: 0, centerY: 40 }),
  node_head: group(
    {
      img_bar: skin('bar', fillParent),
      node_title: group(
        {
          img_plate: skin('plate', fillParent),
          lab_title: label('title', 'demonqueen_1', { centerX: 0, centerY: 0, width: 380 }),
        },
        { centerX: 0, top: 14, width: 500, height: 76 },
      ),
      btn_rule: pictureButton('skin/help', { left: 18, top: 20 }),
      btn_close: pictureButton('skin/close', { right: 18, top: 20 }),
    },
    { left: 0, right: 0, top: 0, height: 104 },
  ),
  node_story: column(
    {
      img_panel: skin('sheet', fillParent),
      lab_desc: label('body', '', { width: 640, lines: 0, align: 'start' }),
      node_time: row({ lab_caption: label('item', 'demonqueen_7'), lab_time: label('item') }, { gap: 8 }),
      node_room: space(88),
    },
    { left: 0, right: 0, bottom: 108, padding: [40, 22], gap: 12 },
  ),
  node_foot: footer({
    btn_shop: button('demonqueen_5', { kind: 'secondary', left: 18, top: 18, width: 226 }),
    btn_reward: button('demonqueen_6', { kind: 'secondary', right: 18, top: 18, width: 226 }),
    badge: badge([], undefined, { look: 'dot', right: 10, top: 10 }),
  }),
  btn_start: pictureButton('scene/demonQueen/gong', { centerX: 0, bottom: -6, hidden: true }),
  lab_end: label('heading', 'activity_121', { centerX: 0, bottom: 136, maxWidth: 640, hidden: true }),
});

activityRows.home.push({
  order: 1,
  changesWith: ['DemonQueenChange'],
  // Gives undefined while the contests are unknown or the personal one is not to be shown. An
  // obstacle does not remove the sign, it just marks it as locked.
  sign() {
    const { DemonQueenProxy } = GameData;
    if (!DemonQueenProxy.contests?.personal.isShow) return undefined;
    return {
      title: ['activity_29'],
      icon: activitySign('jmdz'),
      badge: DemonQueenProxy.reminderCnt,
      isLocked: DemonQueenProxy.obstacle !== undefined,
      // The obstacle is read again at the tap, since it may have changed after the sign was made.
      // A locked row still answers and gives the reason in a toast.
      open: () => {
        const { obstacle } = DemonQueenProxy;
        if (obstacle) ports.toast(...obstacle);
        else ports.open('UI_DemonQueenEnter');
      },
    };
  },
});

/** The entrance of the event: story, dates, shop and rewards. */
export class DemonQueenEnter extends view('UI_DemonQueenEnter', layout) {
  protected override changesWith = ['ActivityChange', 'DemonQueenChange'] as const;
  protected override taps = this.onTaps({
    btn_start: () => void this.goIn(),
    btn_shop: () => ports.open('UI_DemonQueenShop'),
    btn_reward: () => void this.openRewards(),
    btn_rule: () => ports.open('UI_RULE', { id: 37 }),
  });

  protected override onLoad(): void {
    super.onLoad();
    // Requested once on load and not in the refresh, so that later changes do not repeat these
    // requests.
    for (const shop of Object.values(EventShop)) GameData.ShopProxy.requestShopInfo(shop);
    // The pulse has no end and is therefore not awaited. It is started once, and the refresh
    // merely shows or hides the button.
    void play(this.ui.btn_start, pulse, { isLooped: true });
  }

  override refresh(): void {
    const { ui } = this;
    const { contests, reminderCnt } = GameData.DemonQueenProxy;
    // Until the contests are known nothing is drawn. The start button and the end label are both
    // hidden in the layout, so the screen claims neither state too early.
    if (!contests) return;
    const { startTime, endTime, isAvailable } = contests.personal;
    const [start, end] = [startTime, endTime].map((moment) => clock.formatDate(moment, phrase('common_9')));
    ui.lab_desc.text = eventSettings().story;
    // Two moments go into the map and two texts come out, so both are present; the type of an
    // array does not tell the compiler that.
    ui.lab_time.say('activity_109', { start: start!, end: end! });
    ui.btn_start.active = isAvailable;
    ui.lab_end.active = !isAvailable;
    // The badge is a dot, so the count is reduced to 0 or 1: seven reminders give 1.
    ui.badge.show(Number(reminderCnt > 0));
  }

  /**
   * The numbers left must arrive before the main screen opens, and a failure keeps the player at
   * the entrance. The ranking is merely set going; the main screen can do without it and shows its
   * defaults until it is there.
   */
  private async goIn(): Promise<void> {
    const { DemonQueenProxy } = GameData;
    if (!(await this.whileValid(DemonQueenProxy.requestLeft()))) return;
    void DemonQueenProxy.contests?.personal.requestRank(true);
    ports.open('UI_DemonQueen');
  }

  /**
   * Only the personal ranking decides whether the window opens. The team's is requested alongside
   * without waiting, so it may arrive after the window is shown. Without contests, neither is
   * requested and nothing opens.
   */
  private async openRewards(): Promise<void> {
    const { personal, team } = GameData.DemonQueenProxy.contests ?? {};
    void team?.requestRank(true);
    if (personal && (await this.whileValid(personal.requestRank()))) ports.open('UI_DemonQueenReward');
  }
}
