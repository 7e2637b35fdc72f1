/*
 * Shows the steps of one achievement in a dialog, below an explanation of the current step.
 * `refresh` takes the achievement from the first element of `task_info` and asks the proxy for its
 * steps and for the id of the current one. That id selects the explanation and tells each row
 * whether its step is in progress or comes later.
 */
import { GameData } from '../../core/services';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { type Quest, questChanges } from './DailyTaskProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_AchievementTaskDetail: { task_info: readonly [achievement: number, step: number] };
  }
}

/**
 * The three state labels share this place; the conditions in `show` let exactly one of them be
 * active.
 */
const state = { right: 20, centerY: 0, width: 132, lines: 2 };

const step = group(
  {
    img_row: skin('row', fillParent),
    txt_titlename: label('heading', '', { left: 20, top: 10, width: 240, align: 'start' }),
    lab_num: label('smallNumber', '', { left: 20, bottom: 18, width: 244, align: 'start' }),
    list_reward: itemGrid({ columns: 3, cell: 78, left: 270, centerY: 0 }),
    lab_done: label('heading', 'achievement_127', { ...state, color: tones.good }),
    txt_later: label('note', 'achievement_129', state),
    txt_proceed: label('heading', 'achievement_128', { ...state, color: '#A35A12' }),
  },
  { width: 608, height: 106 },
);

/**
 * The `second_type` whose numbers are levels: a progress of 3 with a target of 5 is passed on as
 * `Lv3` and `Lv5`, while other achievements get plain numbers.
 */
const rank = 102;

class TaskItem extends piece(step) {
  show({ row, progress, target, isFinished }: Quest, isCurrent: boolean): void {
    const { ui } = this;
    const prefix = row.second_type === rank ? 'Lv' : '';
    ui.txt_titlename.text = row.name;
    ui.lab_num.color = progress >= target ? tones.good : tones.bad;
    ui.lab_num.say('achievement_6', [prefix + progress, prefix + target]);
    ui.list_reward.show(row.rewards, { opensDetail: true });
    ui.lab_done.active = isFinished;
    // Being finished takes precedence, so a current step that is already finished shows as done.
    ui.txt_proceed.active = isCurrent && !isFinished;
    ui.txt_later.active = !isCurrent && !isFinished;
  }
}

const layout = dialog(
  'QVUIAchievementDetail',
  { title: 'achievement_124' },
  {
    lab_explain: label('body', '', { width: 600, lines: 0 }),
    scrollview: list(TaskItem, { gap: 12, padding: 4, width: 616, maxHeight: 720, fadesInto: 'panel' }),
  },
);

export class QVUIAchievementDetail extends view('UI_AchievementTaskDetail', layout) {
  protected override changesWith = questChanges;

  override refresh(): void {
    const { steps, current } = GameData.DailyTaskProxy.getSteps(this.params.task_info[0]);
    // The explanation stays empty if no step has the current id.
    this.ui.lab_explain.text = steps.find(({ row }) => row.quest_id === current)?.row.explain ?? '';
    this.ui.scrollview.show(steps, (cell, each) => cell.show(each, each.row.quest_id === current));
  }
}
