/*
 * Serves the player as host: choosing and paying for a new feast, confirming its start, and
 * looking back on past ones. The choice draws a FeastCell per type from the tables and the item
 * counts, and a tap leads through hold to BarProxy, which makes the request. On success the hall
 * opens with the new feast. The confirmation and the history only display data they are given or
 * read from the proxies, and both start from the same picture layout.
 */
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { formatBriefly } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import type { ItemInfo } from '../../game/items';
import type { DinnerHistory } from '../../net/protocol/messages';
import { itemBox } from '../../parts/itemBox';
import { dialog, popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, cutout, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { check } from '../../widgets/check';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { artOf, FeastKind, kindName } from './rules';
import { costOf, type FeastType } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarMyMsg: object;
    UI_BarMyCreateFeast: object;
    UI_BarMyFeastSucc: { type: number };
  }
}

/**
 * Colours of the ingredient amounts: the first when enough is held, the second when something is
 * missing.
 */
const affordableColor = '#2FFC73';
const missingColor = '#FF6A5A';

const cost = row(
  { item_cost: itemBox(60), lab_num: label('itemOnColor', '', { maxWidth: 106 }) },
  { gap: 6 },
);

/** An ingredient, with the amounts held and needed. */
class Cost extends piece(cost) {
  /**
   * Reads the held amount at each call, so the cell must be shown again when items change. Holding
   * 3 of 5 gives (3/5) in the missing colour; exactly 5 of 5 is enough.
   */
  show({ id, amount }: ItemInfo): void {
    const held = GameData.ItemProxy.getItemCount(id);
    // Passes only the id to the box, because the amounts appear in the label beside it.
    this.ui.item_cost.setItem({ id }, { opensDetail: true });
    this.ui.lab_num.text = `(${held}/${amount})`;
    this.ui.lab_num.color = held >= amount ? affordableColor : missingColor;
  }
}

const feast = group(
  {
    mask_feast: clip(
      { img_feast: picture('', { centerX: 0, top: 0 }) },
      { left: 4, right: 4, top: 4, height: 340, shape: { radius: 16 } },
    ),
    img_frame: picture('scene/feastFrame', fillParent),
    node_name: row(
      { img_name: skin('plateSmall', fillParent), lab_name: label('plate', '', { maxWidth: 420 }) },
      { centerX: 0, top: 312, padding: [56, 12] },
    ),
    node_cost: row(
      {
        lab_cost: label('noteOnLacquer', 'bar_34', { maxWidth: 100 }),
        node_gems: row(
          { img_gems: picture('icon/ingot', { size: [48, 48] }), lab_gems: label('numberOnLacquer') },
          { gap: 6 },
        ),
        node_cost2: use(Cost),
        node_cost3: use(Cost),
      },
      { centerX: 0, top: 372, height: 68, gap: 12 },
    ),
    node_public: row(
      { tog_public: check(), lab_public: label('noteOnLacquer', 'bar_32', { maxWidth: 230 }) },
      { left: 28, bottom: 28, gap: 4 },
    ),
    btn_hold: button('bar_35', { width: 300 }),
  },
  { width: 680, height: 544 },
);

/** A type of feast, with its price. */
class FeastCell extends piece(feast) {
  /**
   * Feasts are public unless the player unticks the box. This is set once on creation and not in
   * show, so drawing the same cell again keeps the player's choice.
   */
  constructor() {
    super();
    this.ui.tog_public.isOn = true;
  }

  /**
   * Fills the cell completely from the type, including the parts that differ between family and
   * other feasts, so a cell can be shown again with another type.
   */
  show(type: FeastType): void {
    const { ui } = this;
    const isFamily = type.type === FeastKind.Family;
    // costOf returns three entries in a fixed order. The first is shown as ingots and the other
    // two as ingredients, which is why the assertions on items[0] and items[1] hold.
    const [gems, ...items] = costOf(type);
    ui.img_feast.path = artOf(type.type);
    ui.lab_name.say(isFamily ? 'bar_81' : 'bar_82', { num: type.people_number });
    ui.lab_gems.text = String(gems?.amount ?? 0);
    ui.node_cost2.show(items[0]!);
    ui.node_cost3.show(items[1]!);
    // Only family feasts can be hidden.
    ui.node_public.active = isFamily;
    // Beside the checkbox the button moves to the right; without it, it stands in the centre.
    ui.btn_hold.pin({ bottom: 20, ...(isFamily ? { right: 28 } : { centerX: 0 }) });
  }

  /**
   * The box keeps its state even when its row is not shown, so the row's visibility is checked
   * too. A feast that offers no choice therefore counts as public, whatever the box says.
   */
  get isHidden(): boolean {
    return this.ui.node_public.active && !this.ui.tog_public.isOn;
  }
}

const createLayout = popup('QVUIBarMyCreateFeast', {
  node_create: group(
    {
      node_own: row(
        {
          img_pill: skin('pill', fillParent),
          img_icon: picture('icon/ingot', { size: [44, 44] }),
          lab_own: label('smallNumberOnLacquer'),
        },
        { left: 6, top: 16, gap: 6, padding: [10, 0], height: 44 },
      ),
      node_title: group(
        {
          img_title: skin('plate', fillParent),
          lab_title: label('title', 'bar_33', { centerX: 0, centerY: 0, maxWidth: 260 }),
        },
        { centerX: 0, top: 0, width: 380, height: 76 },
      ),
      btn_close: pictureButton('skin/close', { right: 4, top: 6 }),
      list_feast: list(FeastCell, { left: 0, right: 0, top: 92, bottom: 0, gap: 16 }),
    },
    { width: 688, height: 1200, centerX: 0, centerY: 0 },
  ),
});

/** Chooses the type of a new feast. */
export class QVBarMyCreateFeast extends view('UI_BarMyCreateFeast', createLayout) {
  /**
   * A change of items refreshes the view, which updates both the ingots at the top and the held
   * amounts in the cells.
   */
  protected override changesWith = ['ItemChange'] as const;
  // Closes if the feast has started although the reply was lost.
  protected override on = on({ BarChange: () => GameData.BarProxy.own && this.close() });

  override refresh(): void {
    const { ui } = this;
    ui.lab_own.text = formatBriefly(GameData.ItemProxy.getItemCount('emoney'));
    ui.list_feast.show(GameData.BarProxy.getCreateBarTypeInfo(), (cell, type) => {
      cell.show(type);
      // Assigned at each refresh so that the button acts on the type its cell shows now. The
      // checkbox is read only at the tap, so the latest choice counts.
      cell.ui.btn_hold.onTap = () => void this.hold(type, cell.isHidden);
    });
  }

  /**
   * Without a feast in return the screen stays as it is, and the player can try again.
   * Affordability is not checked here; the colours in the cells merely show it.
   */
  private async hold(type: FeastType, isHidden: boolean): Promise<void> {
    const own = await this.whileValid(GameData.BarProxy.requestOpenBar(type, isHidden));
    if (!own) return;
    // The hall receives the feast that the request returned, with isFirst marking that it has just
    // been opened.
    ports.open('UI_BarInfield', { feast: own, isFirst: true });
    this.close();
  }
}

/**
 * Shared by the confirmation and the history. The family hall is only the default: the
 * confirmation replaces it to match the type, while the history keeps it.
 */
const feastPicture = clip(
  { img_feast: picture(artOf(FeastKind.Family), { centerX: 0, top: 0 }) },
  { width: 520, height: 300, shape: { radius: 16 } },
);

/** Confirms the start of a feast, and shows how others find it. */
export class QVBarMyFeastSucc extends view(
  'UI_BarMyFeastSucc',
  dialog(
    'QVUIBarMyFeastSucc',
    { title: 'bar_36', width: 600 },
    {
      node_picture: feastPicture,
      lab_told: label('body', '', { width: 500, lines: 0 }),
      node_id: row(
        { img_id: skin('namePlate', fillParent), lab_id: label('plate', '', { maxWidth: 440 }) },
        { padding: [32, 8] },
      ),
    },
  ),
) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { type } = this.params;
    ui.img_feast.path = artOf(type);
    ui.lab_told.say('bar_37', { name: phrase(kindName(type)) });
    // This is the number other players type into the search by host id, which compares its input
    // with the same roleID.
    ui.lab_id.say('bar_38', { num: GameData.UserProxy.userInfo.roleID });
    GameData.SoundProxy.playSound(audioID.open_party, this.scope);
  }
}

const past = group(
  {
    img_row: skin('row', fillParent),
    mask_feast: cutout(
      { img_feast: picture('', { size: [260, 150], centerX: 0, centerY: 0 }) },
      { left: 12, top: 12, width: 150, height: 126, shape: { radius: 12 } },
    ),
    lab_number: label('gain', '', { left: 22, top: 14, align: 'start' }),
    node_words: column(
      {
        lab_held: label('body', '', { width: 424, lines: 0, align: 'start' }),
        lab_time: label('note', '', { width: 424, align: 'start' }),
        lab_score: label('note', '', { width: 424, lines: 0, align: 'start' }),
      },
      { left: 178, top: 12, gap: 4, across: 'start' },
    ),
  },
  { width: 616, height: 150 },
);

class PastCell extends piece(past) {
  /**
   * The index counts from 0, so the first entry is numbered 1. kindName gives a phrase key, which
   * must become text before it is inserted.
   */
  show({ type, hero_num, total_combat, time, score }: DinnerHistory, index: number): void {
    const { ui } = this;
    ui.lab_number.text = String(index + 1);
    ui.img_feast.path = artOf(type);
    ui.lab_held.say('bar_28', { name: phrase(kindName(type)), num: hero_num, num1: total_combat });
    ui.lab_time.text = `${phrase('bar_67')} ${clock.formatDate(time, 'YYYY-MM-DD HH:mm:ss')}`;
    // The phrase takes two numbers, and both are filled with the same score.
    ui.lab_score.say('bar_31', { num: score, num1: score });
    // Texts may wrap over any number of lines, so the height follows them once they are set: 24 is
    // the 12 above the column and as much below it. Words 100 high keep the minimum of 150, and
    // words 160 high make a row of 184. This has to come after the labels are filled, or the old
    // height would be measured.
    this.height = Math.max(150, ui.node_words.height + 24);
  }
}

/** The player's past feasts. */
export class QVBarMyMsg extends view(
  'UI_BarMyMsg',
  dialog(
    'QVUIBarMyMsg',
    { title: 'bar_26' },
    {
      node_picture: feastPicture,
      list_past: list(PastCell, {
        width: 616,
        maxHeight: 560,
        fadesInto: 'panel',
        gap: 10,
        measured: true,
        empty: 'bar_72',
      }),
    },
  ),
) {
  /**
   * Draws the history as BarProxy holds it at that moment, in the proxy's own order, and passes
   * the index along for the numbering.
   */
  override refresh(): void {
    this.ui.list_past.show(GameData.BarProxy.history, (cell, each, index) => cell.show(each, index));
  }
}
