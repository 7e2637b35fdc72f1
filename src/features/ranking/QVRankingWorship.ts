/*
 * Plays the scene after a worship, using only the server's reply in `params.data`. `start` fills
 * in the leader and the reward while the scene fades in, and `speak` follows after a delay with
 * the bubble, the typed text and the flying items. Until `speak` has run, a tap cannot close the
 * scene; after that, one tap completes the text and the next one closes.
 */
import { formatItemNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { fade, type Motion } from '../../engine/motion';
import { time } from '../../engine/time';
import { itemInfo } from '../../game/items';
import { MiracleType } from '../../game/miracleTypes';
import { itemAndResourceIcon, playerLvIcon } from '../../game/paths';
import type { Messages } from '../../net/protocol/messages';
import { playerFigure } from '../../parts/PlayerFigure';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { column, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { tapArea } from '../../widgets/tapArea';
import { typewriter } from '../../widgets/typewriter';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_RankingWorship: { data: Messages['S2C_RANK_WORSHIP_RET'] };
  }
}

const layout = scene('QVUIRankingWorship', {
  img_scene: picture('scene/worship', { centerX: 0, centerY: 0 }),
  leftMember: playerFigure('large', { width: 246, centerX: 0, centerY: 122 }),
  node_shout: bubble(
    { lab_shout: typewriter('story', { width: 560, lines: 0 }) },
    { x: 0, y: 502, anchor: [0.5, 0], padding: [32, 18], hidden: true },
  ),
  img_light: halo({ size: 400, centerX: 0, centerY: -500 }),
  node_who: row(
    {
      img_plate: skin('namePlate', fillParent),
      img_lv: picture('', { size: [60, 60] }),
      node_name: column(
        { lab_name: label('title'), lab_lv: label('noteOnLacquer') },
        { across: 'start', gap: 8 },
      ),
    },
    { centerX: 0, centerY: -350, padding: [28, 8], gap: 16 },
  ),
  lab_reward: label('damage', '', { centerX: 0, centerY: -500 }),
  btn_allskip: tapArea(fillParent),
});

const fadeIn = 0.4;
/**
 * In seconds, and longer than `fadeIn`.
 */
const speakDelay = 0.5;
const miracleBottom = 344;

/** Shows the leader of a ranking, who thanks the player for the worship. */
export class QVRankingWorship extends view('UI_RankingWorship', layout) {
  /**
   * Set at the end of `speak`, so that the thanks and the gains cannot be skipped by an early tap.
   */
  private canClose = false;
  protected override taps = this.onTaps({
    // Typing is tested first: a tap during the text completes it and leaves the scene open, even
    // though `canClose` is already true by then.
    btn_allskip: () => {
      if (this.ui.lab_shout.isTyping) this.ui.lab_shout.finish();
      else if (this.canClose) this.close();
    },
  });

  protected override opening(): Motion {
    // Has to be 0 before the fade begins, or the scene would be visible at full strength first.
    this.wrapper.opacity = 0;
    return fade(this.wrapper, fadeIn, 255);
  }

  override start(): void {
    const { ui } = this;
    const { reward, miracle_reward, name, lv, member_id, title } = this.params.data;
    const rank = GameData.LevelProxy.getLvConfig(lv);
    ui.leftMember.show({ memberId: member_id, lv, titleId: title });
    ui.lab_name.text = name;
    ui.lab_lv.text = rank.lv_name;
    ui.img_lv.path = playerLvIcon(lv);
    // The reply may lack a reward; the label then stays empty. Otherwise it holds an icon followed
    // by the amount, with a space between them.
    if (reward) {
      const { item_id, item_num } = reward;
      ui.lab_reward.runs = [
        { text: '', image: itemAndResourceIcon(item_id), size: 100 },
        { text: ` ${formatItemNum(item_num)}` },
      ];
    }
    GameData.SoundProxy.playSound(audioID.up_bgm, this.scope);
    if (miracle_reward) ports.open('UI_Miracle', { type: MiracleType.Rank, bottom: miracleBottom });
    time.after(speakDelay, () => this.speak(), this.scope);
  }

  private speak(): void {
    const { ui } = this;
    const { rank_type, reward, miracle_reward } = this.params.data;
    // Either item may be missing, and `flatMap` drops an empty array: a reward without a miracle
    // reward gives a list of one.
    const gains = [reward, miracle_reward].flatMap((item) =>
      item ? itemInfo(item.item_id, item.item_num) : [],
    );
    // The layout hides the bubble, so it is switched on before its text is typed.
    ui.node_shout.active = true;
    ui.lab_shout.say(GameData.RankingProxy.getShout(rank_type));
    ui.lab_shout.type();
    ports.flyItems(gains, ui.lab_reward);
    this.canClose = true;
  }
}
