/*
 * Shows the current main quest with its target and rewards, and lets the player go to it or claim
 * it. refresh draws whatever DailyTaskProxy.mainQuest returns. Claiming changes that quest while
 * the dialog is open, so claim blocks refresh through isClaiming, lets the reward animation have
 * its time, and then draws the next quest itself. After the last quest it opens the finishing
 * screen and closes.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { HeroBox } from '../../parts/HeroBox';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { questChanges } from './DailyTaskProxy';
import { pushes } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_MainTask: object;
  }
}

const ornament = (side: 'left' | 'right') => skin('line', { [side]: 0, centerY: 0, width: 130, height: 2 });
const buttonPlace = { width: 340, centerX: 0, bottom: -46 };

const layout = dialog(
  'QVMainTask',
  { title: 'maintask_1', gap: 16, width: 628 },
  {
    img_light: halo({ size: 800, centerX: 0, top: -440, z: -3 }),
    img_crier: picture('task/crier', { centerX: 0, top: -322, z: -2 }),
    img_rod: picture('task/rod', { left: -18, right: -18, top: -20, height: 44, z: -1 }),
    img_foot: picture('task/rod', { left: -18, right: -18, bottom: -20, height: 44, z: -1 }),
    img_fists: picture('task/fists', { centerX: 0, top: -28 }),
    img_shine: halo({ size: 520, centerX: 0, bottom: -126 }),
    node_quest: column(
      {
        txt_task_name: label('name', '', { width: 540, lines: 2, color: tones.proud }),
        txt_task_explain: label('story', '', { width: 540, lines: 0 }),
        node_target: row(
          {
            lab_target: label('name', 'maintask_2'),
            txt_num1: label('number', '', { color: tones.good }),
            txt_num2: label('number', '', { color: tones.bad }),
          },
          { gap: 8 },
        ),
      },
      { gap: 16 },
    ),
    node_rewards: group(
      {
        img_startLine: ornament('left'),
        img_endLine: ornament('right'),
        lab_rewards: label('body', 'maintask_3', { centerX: 0, centerY: 0 }),
      },
      { width: 540, height: 34 },
    ),
    node_gifts: group(
      {
        img_cushion: picture('task/cushion', { size: [500, 170], centerX: 0, top: 38 }),
        itemIconLayer: row(
          { list_reward: itemGrid({ cell: 108 }), node_hero: use(HeroBox) },
          { gap: 28, centerX: 0, top: 16 },
        ),
      },
      { width: 560, height: 176 },
    ),
    btn_go: button('maintask_8', { kind: 'secondary', ...buttonPlace }),
    btn_receive: button('maintask_9', buttonPlace),
  },
);

/**
 * Subtracted from the id to get the number in the title: quest 200_012 is shown as number 12.
 */
const firstMainQuest = 200_000;
/** In seconds, before the next quest is shown. */
const rewardTime = 1;

export class QVMainTask extends view('UI_MainTask', layout) {
  /** True from the claim of a reward until the next quest is shown. */
  private isClaiming = false;

  protected override changesWith = questChanges;
  protected override taps = this.onTaps({
    btn_go: () => this.go(),
    btn_receive: () => void this.claim(),
  });

  override start(): void {
    this.ui.list_reward.arrive();
  }

  override refresh(): void {
    const { ui } = this;
    const quest = GameData.DailyTaskProxy.mainQuest;
    // The reply to a claim is itself one of the questChanges. Without the check on isClaiming, it
    // would bring up the next quest while the rewards are still flying. Without a quest, the last
    // content stays.
    if (!quest || this.isClaiming) return;
    const { row, progress, target, canClaim } = quest;
    ui.txt_task_name.say('maintask_4', { num: row.quest_id - firstMainQuest, name: row.name });
    ui.txt_task_explain.say('maintask_6', { name: row.explain });
    // Both labels get the same text and lie in the same row. They differ in color, and only the
    // one that fits the state is active.
    for (const label of [ui.txt_num1, ui.txt_num2]) label.say('maintask_7', { num1: progress, num2: target });
    ui.txt_num1.active = canClaim;
    ui.txt_num2.active = !canClaim;
    ui.list_reward.show(row.rewards, { opensDetail: true });
    // A hero_id of 0 means that the quest gives no hero.
    ui.node_hero.active = row.hero_id > 0;
    if (row.hero_id) ui.node_hero.setItem(row.hero_id, true);
    ui.btn_go.active = !canClaim;
    ui.btn_receive.active = canClaim;
  }

  private go(): void {
    // The quest is read before closing and the screen for it opened after, so the new screen
    // doesn't meet this dialog still open.
    const quest = GameData.DailyTaskProxy.mainQuest;
    this.close();
    if (quest) GameData.DailyTaskProxy.goTo(quest);
  }

  private async claim(): Promise<void> {
    const { DailyTaskProxy } = GameData;
    const quest = DailyTaskProxy.mainQuest;
    if (!quest || this.isClaiming) return;
    const { img_crier, itemIconLayer, btn_receive } = this.ui;
    // Set before the first wait, so a second tap returns above instead of claiming again.
    this.isClaiming = true;
    const isPaid = await this.whileValid(DailyTaskProxy.claim(quest, img_crier));
    // Read again, because the server's reply has replaced the claimed quest by its successor or
    // removed the last one.
    const next = DailyTaskProxy.mainQuest;
    if (isPaid && next) {
      // Hides the claimed rewards and the button for the pause. Only itemIconLayer is switched
      // back on here; refresh decides about the button by canClaim.
      for (const part of [itemIconLayer, btn_receive]) part.active = false;
      await this.whileValid(time.wait(rewardTime, this.scope));
      itemIconLayer.active = true;
    }
    // Has to come before refresh, which would otherwise return without drawing. After a failed
    // claim this shows the unchanged quest again.
    this.isClaiming = false;
    this.refresh();
    if (!isPaid) return;
    if (!next) {
      ports.open('UI_MainTaskFinish');
      this.close();
      return;
    }
    this.ui.list_reward.arrive();
    // data1 lists quest ids separated by commas. Splitting compares whole ids, so '200010,200025'
    // matches quest 200025 but not 20002, which a plain text search would find.
    const showsGoods = pushes.all.some(({ data1 }) => data1.split(',').includes(String(next.row.quest_id)));
    if (showsGoods) ports.open('UI_Welfare');
  }
}
