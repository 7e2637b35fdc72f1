import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setDisabled } from '../../engine/grey';
import { time } from '../../engine/time';
import { itemNumber } from '../../game/items';
import { HeroBox } from '../../parts/HeroBox';
import { itemBox } from '../../parts/itemBox';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin, space } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { scroll } from '../../widgets/scroll';
import { type Gift, SpecialItem } from './MessageProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Mail: { id: number };
  }
}

/** Phrases for a hero's experience, below the portrait and in the rising text. */
const experiencePhrases = new Map<number, { has: string; flies: string; value: string }>([
  [SpecialItem.BookExp, { has: 'mail_9', flies: 'mail_7', value: 'bookExp' }],
  [SpecialItem.SkillExp, { has: 'mail_10', flies: 'mail_8', value: 'skillExp' }],
]);

const gift = group(
  {
    item_gift: itemBox(112, { centerX: 0, top: 28 }),
    node_hero: use(HeroBox, { centerX: 0, top: 28, hidden: true }),
    lab_exp: label('overPicture', '', { centerX: 0, top: 163, maxWidth: 116, hidden: true }),
  },
  { width: 122, height: 200 },
);

class GiftCell extends piece(gift) {
  show({ id, amount, extra }: Gift, isPulsing: boolean): void {
    const { ui } = this;
    const experience = experiencePhrases.get(itemNumber(id));
    ui.item_gift.active = !experience;
    ui.node_hero.active = experience !== undefined && extra[0] !== undefined;
    ui.lab_exp.active = experience !== undefined;
    if (!experience) ui.item_gift.setItem({ id, amount }, { isPulsing, opensDetail: true });
    else ui.lab_exp.say(experience.has, { num: amount });
    if (experience && extra[0]) ui.node_hero.setItem(extra[0], isPulsing);
  }
}

/** In seconds, between gifts that fly up. */
const flyInterval = 0.8;
/**
 * Gifts that are visible side by side. If there are more, the last one is cut off to show that the row
 * scrolls.
 */
const maxVisibleGifts = 5;
const giftStep = 140;
/** Room for the lights around gifts that can be taken. */
const glow = 40;

const line = { width: 560, align: 'start' } as const;
const textHeight = { withGifts: 400, alone: 620 };

const layout = dialog(
  'QVUIMail',
  { title: 'mail_4', gap: 12, width: 640 },
  {
    img_lining: picture('post/lining', { centerX: 0, bottom: -50, z: -1 }),
    lab_subject: label('name', '', line),
    lab_time: label('note', '', line),
    img_line: skin('line', { width: 560, height: 2 }),
    sv_desc: scroll(
      { lab_desc: label('story', '', { ...line, lines: 0 }) },
      { width: 560, height: textHeight.withGifts, fadesInto: 'panel' },
    ),
    // Above the text, whose faded end would cut it off.
    img_hills: picture('post/watermark', { centerX: 0, bottom: 300 }),
    node_room: space(300),
    node_gifts: group(
      {
        img_pocket: picture('post/pocket', fillParent),
        node_plate: row(
          { img_giftPlate: skin('plateSmall', fillParent), lab_gifts: label('plate', 'mail_11') },
          { centerX: 0, top: 86, height: 52, padding: [62, 0] },
        ),
        list_gifts: list(GiftCell, {
          rows: 1,
          gap: giftStep - 122,
          padding: glow,
          centerX: 0,
          top: 114,
          height: 200,
        }),
        btn_receive: button('mail_3', { centerX: 0, bottom: 34, width: 340 }),
      },
      { centerX: 0, bottom: -44, width: 712, height: 430 },
    ),
  },
);

export class QVMail extends view('UI_Mail', layout) {
  protected override changesWith = ['MailChange'] as const;
  protected override taps = this.onTaps({ btn_receive: () => this.receive() });

  protected override onOpened(): void {
    void GameData.MessageProxy.read(this.params.id);
  }

  override refresh(): void {
    const { ui } = this;
    const mail = GameData.MessageProxy.mails.get(this.params.id);
    if (!mail) {
      this.close();
      return;
    }
    const { title, desc, time, getItems: gifts, isItemGot } = mail;
    ui.lab_subject.say('mail_1', { title });
    ui.lab_time.say('mail_2', { time: clock.formatDate(time, phrase('common_time')) });
    if (typeof desc === 'string') ui.lab_desc.markup = desc;
    else ui.lab_desc.say(...desc);
    const hasGifts = gifts.length > 0;
    for (const node of [ui.node_gifts, ui.img_lining, ui.node_room]) node.active = hasGifts;
    ui.img_hills.pin({ centerX: 0, bottom: hasGifts ? 300 : 6 });
    ui.sv_desc.height = hasGifts ? textHeight.withGifts : textHeight.alone;
    const shown = gifts.length > maxVisibleGifts ? maxVisibleGifts - 0.6 : gifts.length;
    ui.list_gifts.width = giftStep * shown + 2 * glow;
    ui.list_gifts.show(gifts, (cell, each) => cell.show(each, !isItemGot));
    ui.btn_receive.say(isItemGot ? 'mail_5' : 'mail_3');
    setDisabled(ui.btn_receive, isItemGot);
  }

  private async receive(): Promise<void> {
    const gifts = await this.whileValid(GameData.MessageProxy.claim(this.params.id));
    for (const [at, gift] of gifts.entries()) time.after(at * flyInterval, () => this.fly(gift), this.scope);
  }

  private fly({ id, amount }: Gift): void {
    const { btn_receive: from } = this.ui;
    const experience = experiencePhrases.get(itemNumber(id));
    if (experience) ports.flyTexts([[experience.flies, { [experience.value]: amount }]], from);
    else ports.flyItems([{ id, amount }], from);
  }
}
