/*
 * Shows the daily tasks below a bar of the day's activity, with five chests standing along it.
 * refresh reads everything again from DailyTaskProxy and userInfo whenever one of the changesWith
 * events arrives. The order of the tasks is the exception: rows remembers it between refreshes,
 * and it is dropped when the screen is enabled or the server sends the full list.
 */
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badged } from '../../widgets/badge';
import { group, label, picture, row, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { ChestMark, ChestStand } from './ChestStand';
import { type Quest, questChanges } from './DailyTaskProxy';
import { chestFill, isCardQuest } from './rules';
import { TaskCell } from './TaskCell';
import { chests, QuestKind } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DailyTask: object;
  }
}

/**
 * Left edge of a chest at a share of the bar. The bar starts at 24 and is 632 wide, and 56 is half
 * a chest's width of 112, so the chest is centered on its point. A share of 0.17 gives 24 + 107.44
 * - 56 = 75.44.
 */
const at = (share: number) => 24 + 632 * share - 56;

const layout = fullScreen(
  'QVDailyTask',
  { title: 'dailytask_4', background: 'scene/daybreak' },
  {
    node_activity: row(
      {
        img_activity: skin('toast', fillParent),
        img_lantern: picture('image/vamdo/common/common_box.plist/7', { size: [64, 64] }),
        lab_active: label('noteOnLacquer', 'dailytask_5'),
        txt_active: label('title'),
      },
      { centerX: 0, top: 120, gap: 12, padding: [24, 0], height: 60 },
    ),
    node_chests: group(
      {
        chest_1: use(ChestStand, { left: at(0.17), bottom: 0, height: 112 }),
        chest_2: use(ChestStand, { left: at(0.37), bottom: 0, height: 130 }),
        chest_3: use(ChestStand, { left: at(0.57), bottom: 0, height: 148 }),
        chest_4: use(ChestStand, { left: at(0.77), bottom: 0, height: 166 }),
        chest_5: use(ChestStand, { left: at(0.97), bottom: 0, height: 184 }),
      },
      { left: 0, right: 0, top: 280, height: 200 },
    ),
    bar_activity: progress({ left: 24, top: 486, width: 632 }),
    mark_1: use(ChestMark, { left: at(0.17) + 14, top: 482 }),
    mark_2: use(ChestMark, { left: at(0.37) + 14, top: 482 }),
    mark_3: use(ChestMark, { left: at(0.57) + 14, top: 482 }),
    mark_4: use(ChestMark, { left: at(0.77) + 14, top: 482 }),
    mark_5: use(ChestMark, { left: at(0.97) + 14, top: 482 }),
    node_tasks: group(
      {
        img_paper: skin('sheet', fillParent),
        scrollview: list(TaskCell, { gap: 12, padding: 8, left: 0, right: 0, top: 34, bottom: 0 }),
      },
      { left: 0, right: 0, top: 552, bottom: 0 },
    ),
    tab_task: badged(
      row(
        { img_tab: skin('plateSmall', fillParent), lab_tab: label('plate', 'dailytask_7') },
        { left: 20, top: 532, padding: [56, 0], height: 52 },
      ),
      'DailyTaskList',
    ),
  },
);

/** Daily tasks, and the chests for the player's activity. */
export class QVDailyTask extends view('UI_DailyTask', layout) {
  protected override changesWith = [...questChanges, 'S2C_SYNC_NUM'] as const;
  protected override on = {
    // After a full list, such as the one for a new day, the remembered ids may be outdated, so the
    // next refresh sorts afresh.
    S2C_ROLE_QUESTS: () => {
      this.rows = [];
    },
  };
  /** Keeps claimed tasks in place until the screen is shown again. */
  private rows: number[] = [];

  protected override onEnable(): void {
    // Comes before super.onEnable so that a refresh started from there already uses a new order.
    this.rows = [];
    super.onEnable();
  }

  private get tasks(): Quest[] {
    // Card quests are left out while recharging is disabled. They never enter rows either.
    const all = GameData.DailyTaskProxy.getDailyTaskList(QuestKind.Daily).filter(
      ({ row }) => GameConfig.EnableRecharge || !isCardQuest(row.quest_id),
    );
    if (this.rows.length === 0) this.rows = all.map(({ row }) => row.quest_id);
    // Takes the current data in the remembered order. With rows [3, 1, 2], claiming 3 moves it to
    // the end of all, but it keeps its first place here. An id that is gone from all is skipped,
    // and a new one waits until rows is rebuilt.
    return this.rows.flatMap((id) => all.find(({ row }) => row.quest_id === id) ?? []);
  }

  override refresh(): void {
    const { ui } = this;
    const { liveness } = GameData.UserProxy.userInfo;
    ui.txt_active.text = String(liveness);
    ui.bar_activity.show(chestFill(liveness));
    const stands = [ui.chest_1, ui.chest_2, ui.chest_3, ui.chest_4, ui.chest_5];
    const marks = [ui.mark_1, ui.mark_2, ui.mark_3, ui.mark_4, ui.mark_5];
    // Chests and widgets are paired by their position in the table. The optional calls skip table
    // rows beyond the fifth, for which there is no stand.
    for (const [at, chest] of chests.all.entries()) {
      const [stand, mark] = [stands[at], marks[at]];
      stand?.show(chest.liveness);
      mark?.show(chest.liveness);
      // show assigns a new onTap to the stand, so it is copied afterwards. A tap on the plate then
      // acts like one on the chest.
      if (mark) mark.onTap = stand?.onTap;
    }
    ui.scrollview.show(this.tasks, (cell, task) => cell.show(task));
  }
}
