/*
 * Fills a row for one quest with its title, progress and rewards, and with a button or label that
 * fits its state. `show` takes the state from the quest and the rewards from `rewardsOf`, which
 * appends the liveness as if it were an item. The buttons hand the same quest back to the proxy,
 * to go to its goal or to claim it.
 */
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { itemBox } from '../../parts/itemBox';
import { group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { Quest } from './DailyTaskProxy';
import { rewardsOf } from './rules';

const buttonPlace = { small: true, right: 16, top: 14, width: 136 };

const layout = group(
  {
    img_row: skin('row', fillParent),
    img_icon: picture('', { size: [84, 84], left: 16, centerY: 0 }),
    txt_title: label('heading', '', { left: 116, top: 9, width: 404, align: 'start' }),
    txt_target: label('body', '', { left: 116, top: 50, width: 404, align: 'start' }),
    node_rewards: row(
      {
        lab_rewards: label('note', 'maintask_3'),
        box_reward1: itemBox(42),
        txt_reward1: label('note', '', { maxWidth: 160 }),
        box_reward2: itemBox(42),
        txt_reward2: label('note', '', { maxWidth: 150 }),
      },
      { left: 116, bottom: 12, gap: 10 },
    ),
    btn_go: button('dailytask_9', { kind: 'secondary', ...buttonPlace }),
    btn_receive: button('dailytask_12', buttonPlace),
    lab_done: label('heading', 'dailytask_10', { right: 20, top: 26, width: 128, hidden: true }),
  },
  { width: 680, height: 148 },
);

export class TaskCell extends piece(layout) {
  show(quest: Quest): void {
    const { ui } = this;
    const { row, progress, target, canClaim, isFinished } = quest;
    const rewards = rewardsOf(row);
    ui.img_icon.path = `image/vamdo/dailytask/daily task.plist/${row.icon}`;
    ui.txt_title.text = row.name;
    ui.txt_target.color = progress >= target ? tones.good : tones.bad;
    ui.txt_target.say('dailytask_8', { num1: progress, num2: target });
    // Pairs each box with its label, so that the index of a pair is also the index of its reward.
    // With one item and a liveness of 10, the item takes the first pair and the liveness the
    // second.
    const places = [
      [ui.box_reward1, ui.txt_reward1],
      [ui.box_reward2, ui.txt_reward2],
    ] as const;
    for (const [at, [box, text]] of places.entries()) {
      const reward = rewards[at];
      // A missing reward hides the box and empties the label; otherwise those of a quest shown
      // earlier would remain.
      box.active = reward !== undefined;
      box.setItem(reward, { hidesNumber: true, opensDetail: true });
      // The box hides its number, so the label has to give the amount next to the name.
      text.text = reward
        ? `${GameData.ItemProxy.getItemName(reward.id)} ${phrase('common_6', [formatRewardResourceNum(reward.amount)])}`
        : '';
    }
    ui.btn_go.active = !isFinished && !canClaim;
    ui.btn_receive.active = canClaim;
    ui.lab_done.active = isFinished;
    // Both handlers are replaced on each call because they hold the quest that the row shows now.
    ui.btn_go.onTap = () => GameData.DailyTaskProxy.goTo(quest);
    ui.btn_receive.onTap = () => void GameData.DailyTaskProxy.claim(quest, this);
  }
}
