/*
 * Shows the closing summary of a feast. The caller passes the Feast and the score as screen
 * parameters, and onLoad copies them into the widgets once; nothing here asks the server for data
 * or listens for changes. The upper part names the kind of feast, the number of guests and their
 * total attribute, the middle lists the guests, and the two Reward pieces at the bottom present
 * the score.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { itemAndResourceIcon } from '../../game/paths';
import type { DinnerSeat } from '../../net/protocol/messages';
import { rankedList } from '../../parts/rankedList';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { appearStaggered } from '../../widgets/several';
import type { Feast } from './Feast';
import { artOf, kindName } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarRecord: { feast: Feast; score: number };
  }
}

const reward = row(
  {
    img_reward: skin('rowOwn', fillParent),
    img_sign: picture('', { size: [60, 60] }),
    lab_reward: label('item', '', { width: 180, lines: 2 }),
  },
  { width: 288, height: 84, gap: 10, along: 'center' },
);

class Reward extends piece(reward) {
  /**
   * The phrase key must have a place for num, since the amount reaches the label only through that
   * parameter. The sign is a picture path, so the caller resolves item icons first.
   */
  show(sign: string, phrase: string, num: number): void {
    this.ui.img_sign.path = sign;
    this.ui.lab_reward.say(phrase, { num });
  }
}

/** Guests and score of a feast that has ended. */
export class QVBarRecord extends view(
  'UI_BarRecord',
  dialog(
    'QVUIBarRecord',
    { title: 'bar_52', gap: 14, closes: false },
    {
      node_picture: clip(
        { img_feast: picture('', { centerX: 0, top: -30 }) },
        { width: 600, height: 220, shape: { radius: 16 } },
      ),
      node_facts: column(
        {
          lab_type: label('item', '', { width: 600 }),
          lab_guests: label('body', '', { width: 600 }),
          lab_attribute: label('body', '', { width: 600 }),
        },
        { gap: 4 },
      ),
      node_guests: group(
        {
          list_guest: rankedList<DinnerSeat>(
            {
              places: 'bar_58',
              columns: [
                { title: 'bar_59', as: 'number', content: ({ combat }) => String(combat) },
                { title: 'bar_60', content: ({ name }) => name },
              ],
              empty: 'bar_78',
              isContest: false,
            },
            fillParent,
          ),
          img_fade: skin('paperFade', { left: 0, right: 0, bottom: 0, height: 36 }),
        },
        { width: 620, height: 380 },
      ),
      lab_rewards: label('heading', 'bar_54', { width: 600 }),
      node_rewards: row({ node_score: use(Reward), node_points: use(Reward) }, { gap: 24 }),
      btn_confirm: button('bar_61', { width: 300 }),
    },
  ),
) {
  /**
   * The dialog is built with closes set to false, so this button is the way out that the view
   * itself wires up.
   */
  protected override taps = this.onTaps({ btn_confirm: () => this.close() });

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { feast, score } = this.params;
    const { guests, attribute, type } = feast;
    // The outer type is the feast's table row and the inner one its number. kindName returns a
    // phrase key, which has to be turned into text before it can fill the name in another phrase.
    ui.lab_type.say('bar_62', { name: phrase(kindName(type.type)) });
    ui.lab_guests.say('bar_63', { num: guests.length });
    ui.lab_attribute.say('bar_53', { num: attribute });
    ui.list_guest.show(guests);
    ui.img_feast.path = artOf(type.type);
    // One score fills both rows: a score of 120 shows as 120 ranking score here and as 120 feast
    // points below, the currency of the feast shop.
    ui.node_score.show('image/vamdo/ranking/ranking.plist/1m', 'bar_56', score);
    ui.node_points.show(itemAndResourceIcon('feastScore'), 'bar_55', score);
    appearStaggered([ui.node_score, ui.node_points]);
    GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
  }
}
