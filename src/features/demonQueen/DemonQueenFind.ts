/*
 * Shows a single find and lets the player take it on or leave it. The kind decides the course: a
 * demon is requested and handed to the battle screen, while a chest is opened in this window,
 * which then shows the drop and closes by itself. One flag blocks a second tap during either
 * course, and another stops refreshes once a chest is open, because the same labels then describe
 * the reward.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { itemBox } from '../../parts/itemBox';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin, space } from '../../widgets/build';
import { button } from '../../widgets/button';
import { appear, shake } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tones } from '../../widgets/roles';
import type { Monster } from './DemonQueenProxy';
import { chestPath, pictureOf } from './looks';
import { isChest } from './rules';

/**
 * Both screens take the same monster object, which this window hands on to the battle unchanged.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenFind: { monster: Monster };
    UI_DemonQueenBattle: { monster: Monster };
  }
}

const layout = popup('DemonQueenFind', {
  img_light: halo({ size: 1060, centerX: 0, centerY: 140, opacity: 170 }),
  img_hoop: picture('scene/demonQueen/hoop', { centerX: 0, centerY: 140 }),
  img_monster: picture('', { size: [580, 932], centerX: 0, centerY: 74, hidden: true }),
  img_box: picture('', { size: [350, 350], centerX: 0, centerY: 76, hidden: true }),
  node_reward: group(
    {
      img_shine: halo({ size: 420, centerX: 0, centerY: 0 }),
      item_reward: itemBox(132, { centerX: 0, centerY: 0 }),
    },
    { width: 132, height: 132, centerX: 0, centerY: 210, hidden: true },
  ),
  node_question: column(
    {
      img_panel: skin('panelNoClose', fillParent),
      lab_question: label('story', '', { width: 560, lines: 0 }),
      lab_note: label('item', '', { maxWidth: 560, hidden: true }),
      node_room: space(2),
      node_buttons: row(
        { btn_cancel: button('', { kind: 'quiet', width: 260 }), btn_confirm: button('', { width: 260 }) },
        { gap: 24 },
      ),
    },
    { centerX: 0, centerY: -324, width: 656, padding: [40, 40], gap: 14 },
  ),
});

/**
 * The time the chest shakes before its open picture appears. The one below is how long the reward
 * stays before the window closes.
 */
const openingTime = 0.5;
const rewardTime = 1.6;

/** A monster found by a search, or a chest of the alliance. The player can face it or leave. */
export class DemonQueenFind extends view('UI_DemonQueenFind', layout) {
  protected override changesWith = ['ItemChange'] as const;
  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => void this.act(),
  });
  private isBusy = false;
  private hasChestOpened = false;

  /**
   * The player has to decide with one of the two buttons, so a stray tap beside the panel does not
   * dismiss the find.
   */
  protected override get closesOnOutsideTap(): boolean {
    return false;
  }

  override refresh(): void {
    if (this.hasChestOpened) return;
    const { ui } = this;
    const { kind } = this.params.monster;
    const isBox = isChest(kind);
    ui.img_monster.active = !isBox;
    ui.img_box.active = isBox;
    // Assigned just while no path is set, so a later refresh leaves the chest's picture alone.
    if (isBox) ui.img_box.path ||= chestPath(kind);
    else ui.img_monster.path = pictureOf(kind);
    ui.lab_question.say(isBox ? 'demonqueen_21' : 'demonqueen_24', [kind.name]);
    ui.btn_confirm.say(isBox ? 'demonqueen_22' : 'demonqueen_25');
    ui.btn_cancel.say(isBox ? 'demonqueen_23' : 'demonqueen_26');
    ui.lab_note.active = isBox;
    // The count is read at each refresh, so the note and its colour follow when the number of
    // items changes. For a demon they are set as well, but the note stays hidden.
    const keys = GameData.ItemProxy.getItemCount(kind.need_item);
    ui.lab_note.say('demonqueen_28', [GameData.ItemProxy.getItemName(kind.need_item), keys]);
    ui.lab_note.color = keys > 0 ? tones.good : tones.bad;
  }

  private async act(): Promise<void> {
    if (this.isBusy) return;
    // Held until the whole course has ended, including both pauses of a chest, so a second tap
    // cannot send the request again.
    this.isBusy = true;
    if (isChest(this.params.monster.kind)) await this.openChest();
    else await this.fight();
    this.isBusy = false;
  }

  /**
   * The battle opens after the monster has been requested with success, and this window closes
   * last. If the request fails, the window stays and the player can try again.
   */
  private async fight(): Promise<void> {
    const { monster } = this.params;
    if (!(await this.whileValid(GameData.DemonQueenProxy.requestMonster(monster.id)))) return;
    ports.open('UI_DemonQueenBattle', { monster });
    this.close();
  }

  private async openChest(): Promise<void> {
    const { ui } = this;
    const { monster } = this.params;
    // Checked before the server is asked. Without the needed item the player gets a toast, and the
    // window stays as it was.
    if (GameData.ItemProxy.getItemCount(monster.kind.need_item) === 0) {
      ports.toast('halvix_53');
      return;
    }
    const opened = await this.whileValid(GameData.DemonQueenProxy.requestOpen(monster));
    if (!opened) return;
    // Set before the first pause, since an item change may arrive during it. A refresh would then
    // write the question and the item count over the reward's name and amount.
    this.hasChestOpened = true;
    // The panel is hidden while the chest shakes and comes back below as the caption of the
    // reward. The spacer and the buttons stay hidden, which leaves just the two texts in it.
    for (const node of [ui.node_question, ui.node_room, ui.node_buttons]) node.active = false;
    GameData.SoundProxy.playSound(audioID.fight_success, this.scope);
    void play(ui.img_box, shake);
    await time.wait(openingTime, this.scope);
    ui.img_box.path = chestPath(monster.kind, true);
    ui.node_reward.active = true;
    ui.item_reward.setItem(opened.drop);
    const { id = 0, amount = 0 } = opened.drop ?? {};
    ui.lab_question.text = GameData.ItemProxy.getItemName(id);
    ui.lab_note.say('common_6', [amount]);
    ui.node_question.active = true;
    void play(ui.node_reward, appear);
    await time.wait(rewardTime, this.scope);
    this.close();
  }

  /**
   * This also runs when the player leaves without acting, so the lists are refreshed after a
   * cancelled find, too.
   */
  protected override onDestroy(): void {
    super.onDestroy();
    GameData.DemonQueenProxy.refreshLists();
  }
}
