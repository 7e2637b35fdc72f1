/*
 * Shows how a fight ended on one of three boards: defeat, victory, or a streak that leads on to a
 * draw of cards. start chooses the board and fills it. On a streak, deal lays out six cards, pick
 * fetches the real reward for the one tapped, and reveal turns the rest. canClose is shared by all
 * of these steps and keeps the popup open until the draw is finished.
 */
import { pickRandom } from '../../core/chance';
import { GameData } from '../../core/services';
import type { StackOptions } from '../../engine/layout';
import { fade, repeat, run, scale, sequence } from '../../engine/motion';
import { time } from '../../engine/time';
import { itemInfo } from '../../game/items';
import { itemIcon } from '../../game/paths';
import { itemGrid } from '../../parts/itemGrid';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent, type Place } from '../../widgets/part';
import { several } from '../../widgets/several';
import { DealtCard, faceOf } from './DealtCard';
import { pointsPerVictory } from './rules';
import { prizes } from './tables';
import { pillItem, type Spoils } from './YaMenProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMenToast: {
      isWin: boolean;
      battleType?: number;
      /** Victories in the series so far. */
      winCount?: number;
      /** All remaining enemies were fought at once. */
      oneBattle?: boolean;
      heroName?: string;
      /** Rewards of a victory. Undefined if only cards are left to draw. */
      spoils?: Spoils;
    };
  }
}

/** Text on the ribbon above the table. */
const word = (key = '') => label('title', key, { centerX: 0, bottom: 738, maxWidth: 460 });
/**
 * Shared by all four boards, which start hidden. start shows exactly one of defeat, victory and
 * streak, and deal later replaces the streak with the cards.
 */
const board = { left: 0, right: 0, bottom: 0, height: 1280, hidden: true };
const paper = skin('panelNoClose', fillParent);
const report: StackOptions & Place = { width: 560, centerX: 0, top: 640, padding: [32, 36], gap: 16 };

const layout = popup('QVYaMenToast', {
  img_table: picture('scene/deal/table', { centerX: 0, bottom: 0 }),
  img_ribbon: picture('scene/triumph/ribbon', { centerX: 0, bottom: 668 }),
  node_lose: group(
    {
      lab_loseScore: word('yamen_140'),
      img_tea: picture('scene/deal/tea', { centerX: 0, top: 860 }),
      node_comfort: column(
        { img_lose: paper, lab_comfort: label('story', 'yamen_141', { width: 470, lines: 0 }) },
        report,
      ),
    },
    board,
  ),
  node_win: group(
    {
      lab_score: word(),
      node_gain: column(
        {
          img_win: paper,
          node_quick: column(
            {
              node_mine: row(
                {
                  lab_mine: label('body', 'yamen_139'),
                  lab_heroName: label('heading', '', { maxWidth: 230 }),
                },
                { gap: 10 },
              ),
              lab_kill: label('body', '', { maxWidth: 430 }),
            },
            { gap: 4 },
          ),
          lab_book: label('name'),
          lab_skill: label('name'),
          img_line: skin('line', { width: 470, height: 2 }),
          lab_items: label('item', 'yamen_154'),
          grid_items: itemGrid({ columns: 4, cell: 115 }),
        },
        report,
      ),
      lab_return: label('overPicture', 'yamen_155', { centerX: 0, bottom: 40 }),
    },
    board,
  ),
  node_streak: group(
    {
      lab_roll: word('yamen_134'),
      node_roll: column(
        {
          img_streak: paper,
          node_count: row({ lab_row: label('story', 'yamen_135'), lab_count: label('number') }, { gap: 10 }),
          img_rule: skin('line', { width: 470, height: 2 }),
          lab_fight: label('item', 'yamen_136'),
          lab_streakScore: label('heading'),
          lab_streakBook: label('heading'),
          node_pill: row(
            { img_pill: picture(itemIcon(pillItem), { size: [60, 60] }), lab_pill: label('number') },
            { gap: 8 },
          ),
          lab_tease: label('body', 'yamen_137', { width: 470, lines: 0 }),
          btn_cards: button('yamen_153', { width: 300 }),
        },
        report,
      ),
    },
    board,
  ),
  node_cards: group(
    {
      lab_title: word('yamen_133'),
      img_light: halo({ size: 560, hidden: true }),
      grid_cards: several(DealtCard, {
        count: 6,
        name: 'node_card',
        columns: 3,
        gap: 20,
        centerX: 0,
        bottom: 84,
      }),
    },
    board,
  ),
});

const beforeClosing = 0.5;

/** The result of a fight. A streak earns one of six cards. */
export class QVYaMenToast extends view('UI_YaMenToast', layout) {
  /**
   * False while a card is still to be drawn, so that a stray tap can't skip the reward.
   */
  private canClose = false;
  /**
   * The first card tapped. Once set it is not replaced, so only one reward is requested.
   */
  private picked: DealtCard | undefined;
  protected override taps = this.onTaps({ btn_cards: () => this.deal() });

  protected override get closesOnOutsideTap(): boolean {
    return this.canClose;
  }

  override start(): void {
    const { ui } = this;
    const { isWin, oneBattle, spoils } = this.params;
    // Lets a touch on the popup itself close it too, under the same condition as a tap outside.
    this.wrapper.onTouch = ({ phase }) => phase === 'end' && this.canClose && this.close();
    // Cards need a victory in a single fight and a record that grants the reward. Fighting all
    // enemies at once leads straight to the spoils.
    const isStreak = isWin && !oneBattle && (GameData.YaMenProxy.record?.is_combo_reward ?? false);
    this.canClose = !isStreak;
    ui.node_lose.active = !isWin;
    ui.node_win.active = isWin && !isStreak;
    ui.node_streak.active = isStreak;
    ui.node_quick.active = oneBattle ?? false;
    if (isStreak) this.showStreak();
    else if (isWin && spoils) this.showSpoils(spoils);
  }

  /** Adds up the fixed rewards per victory and the additional ones. */
  private showSpoils({ victories, bookExp, skillExp, items }: Spoils): void {
    const { ui } = this;
    // The first entry of the table holds the fixed rewards for one victory; an empty table counts
    // as zero.
    const { book_exp = 0, green_pill = 0 } = prizes.all[0] ?? {};
    ui.lab_heroName.text = this.params.heroName ?? '';
    ui.lab_kill.say(victories > 1 ? 'yamen_156' : 'yamen_95', { num: victories });
    ui.lab_score.say('yamen_61', { num: pointsPerVictory * victories });
    // With a book_exp of 10, 3 victories and an additional 4, the label shows 34.
    ui.lab_book.say('yamen_62', { num: book_exp * victories + bookExp });
    ui.lab_skill.active = skillExp > 0;
    ui.lab_skill.say('yamen_97', { num: skillExp });
    // Pills from the fixed rewards come first, multiplied by the victories, followed by the
    // additional items.
    ui.grid_items.show([itemInfo(pillItem, green_pill * victories), ...items]);
    ui.grid_items.arrive();
  }

  /**
   * Shows the fixed rewards of a single victory, unmultiplied, since a streak is reported after
   * one fight.
   */
  private showStreak(): void {
    const { ui } = this;
    const { book_exp = 0, green_pill = 0 } = prizes.all[0] ?? {};
    // A missing or zero winCount falls back to the proxy's count.
    ui.lab_count.text = String(this.params.winCount || GameData.YaMenProxy.victories);
    ui.lab_streakScore.say('yamen_61', { num: pointsPerVictory });
    ui.lab_streakBook.say('yamen_62', { num: book_exp });
    ui.lab_pill.say('common_5', [green_pill]);
  }

  private deal(): void {
    const { ui } = this;
    // Entries 1 to 5, leaving out the fixed rewards at 0. The table needs at least one of them, as
    // the result of pickRandom is used unchecked.
    const known = prizes.all.slice(1, 6);
    ui.node_streak.active = false;
    ui.node_cards.active = true;
    ui.grid_cards.arrive();
    for (const card of ui.grid_cards.cells) {
      // These faces are only for show, and with six cards from at most five entries some repeat.
      // pick overwrites the chosen one with the real reward.
      card.setContent(pickRandom(known)!);
      card.onTap = () => void this.pick(card);
    }
  }

  /**
   * The first tap draws the reward. Later taps, on whichever card, do nothing until canClose is
   * set and then close the popup.
   */
  private async pick(card: DealtCard): Promise<void> {
    if (this.picked) {
      if (this.canClose) this.close();
      return;
    }
    // Set before the request, so that a second tap during the wait can't draw again.
    this.picked = card;
    const reward = await this.whileValid(GameData.YaMenProxy.turnCard());
    // Without a reward there is nothing to turn over, and canClose is still false, so the popup
    // has to close itself.
    if (!reward) {
      this.close();
      return;
    }
    const { ui } = this;
    const { name, num } = faceOf(reward);
    // The reward must be in place before the card turns, or the random face would be seen.
    card.setContent(reward, true);
    // Made invisible before the text changes, then faded in with the name and number of the
    // reward.
    ui.lab_title.opacity = 0;
    ui.lab_title.say('yamen_65', { name, num });
    run(ui.lab_title.scope, fade(ui.lab_title, 0.5, 255));
    // Waits for the turn to finish, so the other cards are revealed only after the chosen one.
    if (await this.whileValid(Promise.resolve(card.ui.node_flip.turn(true)))) this.reveal(card);
  }

  /** Also turns the other cards. */
  private reveal(card: DealtCard): void {
    const { img_light, grid_cards, node_cards } = this.ui;
    // The light belongs to node_cards but the card to grid_cards, so the position is converted by
    // way of world coordinates.
    const { x, y } = node_cards.fromWorld(card.toWorld());
    // Raises the card above its neighbours, which it would otherwise meet at the same level when
    // it grows to 1.14.
    card.z = 1;
    img_light.active = true;
    img_light.setPosition(x, y);
    run(card.scope, repeat(sequence(scale(card, 0.6, 1.14), scale(card, 0.6, 1.04))));
    for (const other of grid_cards.cells) if (other !== card) other.ui.node_flip.turn(true);
    // Closing is allowed only after a short delay, so that a hasty tap doesn't hide the cards just
    // turned.
    time.after(
      beforeClosing,
      () => {
        this.canClose = true;
      },
      this.scope,
    );
  }
}
