/*
 * Lists the constructions a member can pay for and carries out the chosen one. The screen hands
 * each table entry to a cell, and the cell does the rest: it shows gains and price, compares
 * builtToday with its own type, and runs the purchase. After a build the cells aren't updated by
 * hand; the screen's refresh shows them anew.
 */
import { formatItemNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { isResource } from '../../game/items';
import { canPay, pay } from '../../parts/cost';
import { itemBox } from '../../parts/itemBox';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { type Construction, constructions } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDayCreate: object;
  }
}

const cellLayout = group(
  {
    img_paper: skin('strip', { left: 0, right: 0, top: 0, bottom: 8 }),
    img_deed: picture('', { left: 8, bottom: 14 }),
    img_plank: picture('scene/clan/plank', { left: -8, right: -8, bottom: 0, height: 20 }),
    lab_name: label('heading', '', { left: 172, top: 14, align: 'start', maxWidth: 460 }),
    lab_effect: label('note', '', { left: 172, top: 54, width: 466, align: 'start' }),
    item_cost: itemBox(56, { left: 172, bottom: 30 }),
    node_cost: column(
      {
        lab_cost: label('note', 'clanCreate_6', { maxWidth: 240 }),
        lab_amount: label('item', '', { maxWidth: 240 }),
      },
      { left: 240, bottom: 26, across: 'start' },
    ),
    btn_build: button('clanCreate_8', { kind: 'secondary', small: true, right: 16, bottom: 32, width: 142 }),
    lab_done: label('heading', 'clanCreate_9', { right: 16, bottom: 42, width: 142, hidden: true }),
  },
  { width: 652, height: 184 },
);

/** Returns a construction's gains, one text each. */
const effectsOf = ({ explain, clan_exp, clan_money, personal_contribution }: Construction): string[] =>
  explain
    .split('##')
    .map((part) =>
      part.trim().replace(/\{(\d)\}/g, (_, at) => String([clan_exp, clan_money, personal_contribution][at])),
    );

/** A type of construction with its gains and price. */
class ConstructionCell extends piece(cellLayout) {
  show(construction: Construction): void {
    const { ui } = this;
    const { type, name, cost } = construction;
    const { builtToday } = GameData.ClanProxy;
    ui.img_deed.path = `scene/clan/deed${type}`;
    ui.lab_name.text = name;
    ui.lab_effect.say('clanCreate_7', [effectsOf(construction).join('  ')]);
    ui.item_cost.setItem(cost, { hidesNumber: true, opensDetail: true });
    // A resource needs just the amount, while another item is written with its name and amount.
    if (isResource(cost.id)) ui.lab_amount.text = String(cost.amount);
    else ui.lab_amount.say('clanCreate_10', [GameData.ItemProxy.getItemName(cost.id), cost.amount]);
    // builtToday is 0 before the day's construction and afterwards holds its type. With 2, every
    // build button is hidden and the cell of type 2 alone shows lab_done.
    ui.btn_build.active = builtToday === 0;
    ui.btn_build.isReady = canPay([cost]);
    ui.lab_done.active = builtToday === type;
    // Replaced on each show, so the button builds the construction the cell displays now and not
    // an earlier one.
    ui.btn_build.onTap = () => void this.build(construction);
  }

  /**
   * The checks run from cheap to binding: the alliance's limit, payment, then the request.
   * Resource costs skip pay and go straight to the request. The gains fly up after success, one
   * text per effect.
   */
  private async build(construction: Construction): Promise<void> {
    const { ClanProxy } = GameData;
    const { cost } = construction;
    const clan = ClanProxy.getMyClan();
    // With a memberLimit of 30, a built count of 29 still goes on and 30 stops with a toast.
    if (clan.built >= clan.memberLimit) return ports.toast('clanCreate_4');
    if (!isResource(cost.id) && !(await pay(cost, 'clanCreate_3', 'clanCreate_2'))) return;
    if (!(await this.whileValid(ClanProxy.requestCreate(construction)))) return;
    ports.flyTexts(
      effectsOf(construction).map((effect) => [effect]),
      this,
    );
  }
}

const layout = popup('QVClanDayCreate', {
  node_site: group(
    {
      img_site: picture('scene/clan/site', fillParent),
      node_title: group(
        {
          img_title: skin('plate', fillParent),
          lab_title: label('title', 'clanCreate_5', { centerX: 0, centerY: 0, maxWidth: 350 }),
        },
        { centerX: 0, top: -30, width: 470, height: 76 },
      ),
      btn_close: pictureButton('skin/close', { right: 0, top: -26 }),
      node_gems: row(
        {
          img_pill: skin('pill', fillParent),
          img_gem: picture('icon/ingot', { size: [44, 44] }),
          lab_gems: label('smallNumberOnLacquer'),
        },
        { right: 40, top: 58, gap: 6, padding: [12, 0], height: 44 },
      ),
      list_deed: list(ConstructionCell, { left: 20, right: 20, top: 268, bottom: 0, gap: 3 }),
    },
    { width: 704, height: 1200, centerX: 0, centerY: -6 },
  ),
});

/** Constructions for the alliance, one a day. */
export class QVClanDayCreate extends view('UI_QVClanDayCreate', layout) {
  /**
   * The new day counts too, because the buttons depend on builtToday.
   */
  protected override readonly changesWith = ['ClanChange', 'ItemChange', 'NEW_DAY_COME'] as const;

  override refresh(): void {
    const { ui } = this;
    ui.lab_gems.text = formatItemNum(GameData.ItemProxy.getItemCount('emoney'));
    ui.list_deed.show(constructions.all, (cell, construction) => cell.show(construction));
  }
}
