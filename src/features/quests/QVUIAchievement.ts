/*
 * Lists the achievements on a full screen, one shelf for each quest from `getAchievementTask`.
 * `refresh` passes the quests to the list, whose callback lets a cell fill itself through `show`.
 * From there a cell either claims its reward through the proxy or opens the dialog with the steps.
 * `show` sets every state that depends on the quest, so a cell can be filled again with another
 * one.
 */
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { achievementIcon } from '../../game/paths';
import { itemGrid } from '../../parts/itemGrid';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { type Quest, questChanges } from './DailyTaskProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_AchievementTask: object;
  }
}

/**
 * Both buttons and the finish label share this place, so `show` has to avoid showing two of them
 * together.
 */
const buttonPlace = { small: true, width: 148, right: 26, top: 42 };
/**
 * The green and the red progress label lie on top of each other here; one is active at a time.
 */
const sum = { left: 328, top: 66, width: 186, align: 'start' } as const;

const item = group(
  {
    img_shelf: skin('shelf', fillParent),
    img_lit: skin('shelfLit', { ...fillParent, hidden: true }),
    img_shine: halo({ size: 156, left: 2, top: -12, hidden: true }),
    img_medal: picture('', { size: [112, 124], left: 24, top: 8 }),
    txt_taskname: label('heading', '', { left: 156, top: 8, width: 332, align: 'start' }),
    node_reward: group(
      { layout_reward: itemGrid({ columns: 3, cell: 73, left: 0, top: 0 }) },
      { left: 156, top: 53, width: 160, height: 73 },
    ),
    txt_green_progress: label('number', '', { ...sum, color: tones.good }),
    txt_red_progress: label('number', '', { ...sum, color: tones.bad }),
    btn_receive: button('achievement_130', buttonPlace),
    btn_steps: button('achievement_5', { kind: 'secondary', ...buttonPlace }),
    txt_finish: label('heading', 'achievement_4', { ...buttonPlace, top: 54, color: tones.good }),
  },
  { width: 704, height: 148 },
);

class QVUIAchievementItem extends piece(item) {
  show(quest: Quest): void {
    const { ui } = this;
    const { row, progress, target, canClaim, isFinished } = quest;
    ui.img_lit.active = canClaim;
    ui.img_shine.active = canClaim;
    ui.img_medal.path = achievementIcon(row.icon);
    ui.txt_taskname.text = row.name;
    ui.layout_reward.show(row.rewards, { opensDetail: true });
    // The colour depends on the numbers alone: 130 of 130 is green and 129 of 130 is red, whatever
    // `canClaim` says.
    const isReached = progress >= target;
    const sums = { num1: formatResourceNum(progress), num2: formatResourceNum(target) };
    for (const text of [ui.txt_green_progress, ui.txt_red_progress]) text.say('achievement_3', sums);
    ui.txt_green_progress.active = isReached;
    ui.txt_red_progress.active = !isReached;
    ui.btn_receive.active = canClaim;
    // Remains for quests that are neither claimable nor finished, which keeps it from covering
    // `btn_receive` or `txt_finish`.
    ui.btn_steps.active = !canClaim && !isFinished;
    ui.txt_finish.active = isFinished;
    // The handlers hold the quest of this call, so they must be replaced whenever the cell is
    // filled; an old one would claim the quest shown before.
    ui.btn_receive.onTap = () => void GameData.DailyTaskProxy.claim(quest, this);
    const showSteps = () =>
      ports.open('UI_AchievementTaskDetail', { task_info: [row.second_type, row.quest_id] });
    ui.btn_steps.onTap = showSteps;
    // The shelf itself leads to the steps too, also while `btn_steps` is hidden.
    this.onTap = showSteps;
  }
}

const layout = fullScreen(
  'QVUIAchievement',
  { title: 'achievement_2', background: 'scene/trophies' },
  {
    node_shelves: group(
      { scrollview: list(QVUIAchievementItem, { left: 8, right: 8, top: 0, bottom: 0 }) },
      { left: 0, right: 0, top: 460, bottom: 0 },
    ),
  },
);

export class QVUIAchievement extends view('UI_AchievementTask', layout) {
  protected override changesWith = questChanges;

  override refresh(): void {
    this.ui.scrollview.show(GameData.DailyTaskProxy.getAchievementTask(), (cell, quest) => cell.show(quest));
  }
}
