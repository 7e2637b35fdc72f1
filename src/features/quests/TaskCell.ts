import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { itemGrid } from '../../parts/itemGrid';
import { group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { Quest } from './DailyTaskProxy';
import { rewardsOf } from './rules';

const act = { small: true, right: 16, centerY: 0, width: 136 };

const layout = group(
  {
    img_row: skin('row', whole),
    img_icon: picture('', { size: [84, 84], left: 16, centerY: 0 }),
    txt_title: label('heading', '', { left: 116, top: 10, width: 232, align: 'start' }),
    txt_mubiao: label('body', '', { left: 116, top: 48, align: 'start' }),
    rwjl: row(
      {
        lab_rewards: label('note', 'maintask_3'),
        node_reward: row({ txt_reward1: label('note'), txt_reward2: label('note') }, { gap: 10 }),
      },
      { left: 116, bottom: 14, gap: 6 },
    ),
    rwdk: group(
      { layout_reward: itemGrid({ columns: 2, cell: 73, left: 0, top: 0 }) },
      { left: 352, top: 12 },
    ),
    btn36: button('dailytask_9', { kind: 'secondary', ...act }),
    btn154: button('dailytask_12', act),
    huitaianniu: label('heading', 'dailytask_10', { right: 20, centerY: 0, width: 128, hidden: true }),
  },
  { width: 680, height: 136 },
);

/** A task of the day. */
export class TaskCell extends piece(layout) {
  show(quest: Quest): void {
    const { ui } = this;
    const { row, progress, target, canClaim, isFinished } = quest;
    const rewards = rewardsOf(row);
    ui.img_icon.path = `image/vamdo/dailytask/daily task.plist/${row.icon}`;
    ui.txt_title.text = row.name;
    ui.txt_mubiao.color = progress >= target ? tones.good : tones.bad;
    ui.txt_mubiao.say('dailytask_8', { num1: progress, num2: target });
    for (const [at, text] of [ui.txt_reward1, ui.txt_reward2].entries()) {
      const reward = rewards[at];
      text.text = reward
        ? `${GameData.ItemProxy.getItemName(reward.id)} ${phrase('common_6', [formatRewardResourceNum(reward.amount)])}`
        : '';
    }
    ui.layout_reward.show(rewards, { opensDetail: true });
    ui.btn36.active = !isFinished && !canClaim;
    ui.btn154.active = canClaim;
    ui.huitaianniu.active = isFinished;
    ui.btn36.onTap = () => GameData.DailyTaskProxy.goTo(quest);
    ui.btn154.onTap = () => void GameData.DailyTaskProxy.claim(quest, this);
  }
}
