/*
 * Lists the presents from the table in a dialog and gives the chosen one to the beauty named by
 * the screen's parameters. refresh fills a cell per present with its held count, its gain and a
 * tap handler that leads to give. If the present is accepted, give shows her thanks in a bubble
 * and lets the gains fly as texts. The new totals and counts aren't written there but come from
 * the next refresh.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import { beautyBody } from '../../game/paths';
import { itemBox } from '../../parts/itemBox';
import { addTip } from '../../ui/feedback/Tip';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { column, group, label, picture, row, skin, space } from '../../widgets/build';
import { button } from '../../widgets/button';
import { appear } from '../../widgets/clips';
import { counter } from '../../widgets/counter';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { several } from '../../widgets/several';
import type { BeautyInfo } from './BeautyInfo';
import { presents } from './tables';

const common = 'image/vamdo/common/common_box.plist/';
const heart = `${common}qmd_hy`;
const flower = `${common}mlz_hy`;
/**
 * The path may be left out, as in a present's cell, where refresh picks the heart or the flower.
 */
const sign = (path = '') => picture(path, { size: [36, 36] });

const present = group(
  {
    img_row: skin('row', fillParent),
    box_item: itemBox(112, { left: 14, top: 14 }),
    node_words: column(
      {
        lab_name: label('item', '', { width: 146, lines: 2, align: 'start' }),
        node_gain: row(
          { lab_gain: label('number', '', { color: tones.good }), img_gain: sign() },
          { gap: 6 },
        ),
      },
      { left: 138, top: 16, across: 'start', gap: 6 },
    ),
    lab_held: label('note', '', { left: 16, bottom: 14, width: 126, lines: 2, align: 'start' }),
    btn_use: button('homeTip_8', { kind: 'secondary', small: true, right: 14, bottom: 14, width: 120 }),
  },
  { width: 296, height: 210 },
);

class PresentCell extends piece(present) {
  /** Phrase that explains what the present raises. */
  tip = '';

  /**
   * The tip is added once per cell, as a function that reads the field when the phrase is needed.
   * Refresh can therefore change cell.tip freely, while a plain string would keep the empty value
   * the field has at this point.
   */
  protected override onLoad(): void {
    super.onLoad();
    addTip(this.ui.node_gain, () => this.tip);
  }
}

/**
 * The light and the figure have z -1 and a negative top, so they stand behind the dialog and rise
 * above its upper edge. The bubble starts hidden, and showThanks turns it on.
 */
const layout = dialog(
  'QVUIBeautyAward',
  { title: 'homeTip_7', centerY: -200 },
  {
    img_light: halo({ size: 900, centerX: 0, top: -560, z: -1, opacity: 120 }),
    img_body: picture('', { size: [560, 900], centerX: 0, top: -400, z: -1 }),
    node_thanks: bubble(
      { lab_thanks: label('body', '', { width: 170, lines: 4 }) },
      { tail: 64, left: -6, top: -300, padding: [20, 14], hidden: true },
    ),
    node_room: space(8),
    node_values: row(
      {
        node_intimacy: row(
          {
            img_heart: sign(heart),
            lab_intimacyCaption: label('body', 'beauty_69'),
            lab_intimacy: counter('number'),
          },
          { gap: 8 },
        ),
        node_charm: row(
          {
            img_flower: sign(flower),
            lab_charmCaption: label('body', 'beauty_37'),
            lab_charm: counter('number'),
          },
          { gap: 8 },
        ),
      },
      { gap: 48 },
    ),
    list_presents: several(PresentCell, { columns: 2, gap: 14 }),
    lab_source: label('note', 'beauty_71', { width: 600, lines: 2 }),
  },
);

/** Gives presents to a beauty, one per tap. */
export class QVBeautyAward extends view('UI_BeautyAward', layout) {
  /**
   * Both are needed, as refresh reads the beauty's values as well as the number of items held.
   */
  protected override changesWith = ['BeautyChange', 'ItemChange'] as const;

  private get beauty(): BeautyInfo {
    return GameData.BeautyProxy.getBeauty(this.params.id)!;
  }

  /**
   * The tips are added here and not in refresh, which can run many times and would add them again
   * on each run.
   */
  override start(): void {
    this.ui.img_body.path = beautyBody(this.beauty.template.icon);
    addTip(this.ui.node_intimacy, 'tip_5');
    addTip(this.ui.node_charm, 'tip_6');
  }

  override refresh(): void {
    const { ItemProxy } = GameData;
    this.ui.lab_intimacy.show(this.beauty.intimacy);
    this.ui.lab_charm.show(this.beauty.charm);
    // The hint is shown when not a single present is held: counts of 0, 0 and 0 show it, and 0, 1
    // and 0 hide it.
    this.ui.lab_source.active = presents.all.every(({ id }) => ItemProxy.getItemCount(id) === 0);
    this.ui.list_presents.show(presents.all, (cell, { id, beauty_intimacy, beauty_charm }) => {
      const { ui } = cell;
      const count = ItemProxy.getItemCount(id);
      ui.box_item.setItem({ id, amount: count }, { hidesNumber: true, opensDetail: true });
      ui.lab_name.text = ItemProxy.getItemName(id);
      ui.lab_held.say('beauty_51', { number: count });
      // A cell names one gain, and intimacy goes first. With intimacy 0 and charm 2 the label gets
      // 2, the picture is the flower and the tip is 'tip_6'; with intimacy 5 they are 5, the heart
      // and 'tip_5'. The three choices test the same field and have to stay in step.
      ui.lab_gain.say('common_5', [beauty_intimacy || beauty_charm]);
      ui.img_gain.path = beauty_intimacy ? heart : flower;
      cell.tip = beauty_intimacy ? 'tip_5' : 'tip_6';
      ui.btn_use.isReady = count > 0;
      // The handler is set anew on each refresh, so it gives the present that the cell shows now,
      // even if the cell held another one before.
      ui.btn_use.onTap = () => this.give(id);
    });
  }

  /**
   * The item has to be in the presents table, which holds for the ids that refresh passes in. If
   * the proxy turns the gift down, the method stops before any thanks or text appears. A gain of 0
   * gets no text, and a present that raises both values gets two.
   */
  private give(item: number): void {
    const { beauty_intimacy, beauty_charm } = presents.get(item)!;
    if (!GameData.CareProxy.give(this.params.id, item)) return;
    this.showThanks();
    if (beauty_intimacy) ports.flyTexts([['beauty_28', { num: beauty_intimacy }]]);
    if (beauty_charm) ports.flyTexts([['beauty_29', { num: beauty_charm }]]);
  }

  /**
   * The part must be active before the clip plays, because the layout hides it. Nothing in this
   * class hides it again: the next present replaces the words and plays the clip once more.
   */
  private showThanks(): void {
    const { lab_thanks, node_thanks } = this.ui;
    lab_thanks.text = this.beauty.getChat();
    node_thanks.active = true;
    void play(node_thanks, appear);
  }
}
