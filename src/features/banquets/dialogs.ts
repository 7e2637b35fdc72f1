/*
 * Holds three dialogs around feasts: a search by host id, the ranking and the points shop. The
 * search has its own logic: it fetches a brief, keeps it as the found feast, and redraws from it
 * every second until the player goes there. The other two only hand settings to shared builders,
 * which do the work.
 */
import { clock, formatDuration } from '../../core/clock';
import { typedNumber } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { ShopType } from '../../game/shop';
import type { DinnerBrief, GlobalRankObj, Messages } from '../../net/protocol/messages';
import { pointsShop } from '../../parts/pointsShop';
import { rankedDialog } from '../../parts/rankedDialog';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label, picture } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { kindName } from './rules';
import { feastTypes } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarIdGoTo: object;
    UI_BarExchange: object;
    UI_BarRank: { ranking: Messages['S2C_RANK_RET'] };
  }
}

const line = () => label('body', '', { width: 480, align: 'start' });

const searchLayout = dialog(
  'QVUIBarIdGoTo',
  { title: 'bar_2', width: 620, gap: 18 },
  {
    img_lane: picture('scene/lane'),
    lab_caption: label('item', 'bar_10', { width: 500 }),
    edit_id: input('yamen_147', { width: 420, maxLength: 12, keyboard: 'number' }),
    node_found: column(
      {
        lab_found: label('item', 'bar_12', { width: 480, align: 'start' }),
        lab_host: line(),
        lab_type: line(),
        lab_seats: line(),
        lab_time: line(),
      },
      { gap: 6, hidden: true },
    ),
    node_buttons: buttons({
      btn_search: button('bar_11', { kind: 'secondary', width: 230 }),
      btn_go: button('bar_13', { width: 230 }),
    }),
  },
);

/** Finds a feast by its host's id. */
export class QVBarIdGoTo extends view('UI_BarIdGoTo', searchLayout) {
  protected override taps = this.onTaps({
    btn_search: () => void this.search(),
    btn_go: () => this.go(),
  });
  /**
   * The brief of the last successful search. While it is undefined, the details stay hidden and
   * the go button is not ready.
   */
  private found: DinnerBrief | undefined;

  protected override onLoad(): void {
    super.onLoad();
    // Repeats the refresh so that the remaining time counts down. It is tied to the scope of the
    // screen and needs no new request.
    time.every(1, () => this.refresh(), this.scope);
  }

  override refresh(): void {
    const { ui, found } = this;
    ui.node_found.active = found !== undefined;
    ui.btn_go.isReady = found !== undefined;
    if (!found) return;
    // A type missing from the table counts as 0 seats, so 3 heroes would read 3/0 instead of
    // failing.
    const seats = feastTypes.get(found.type)?.people_number ?? 0;
    // Held at zero, so an expired feast does not show a negative time.
    const left = formatDuration(Math.max(0, found.expire_time - clock.now()), 'HH:mm:ss');
    ui.lab_host.say('bar_14', { name: found.name });
    ui.lab_type.say('bar_15', { name: phrase(kindName(found.type)) });
    ui.lab_seats.say('bar_16', { num: `${found.hero_num}/${seats}` });
    ui.lab_time.say('bar_17', { time: left });
  }

  private get typed(): number {
    return typedNumber(this.ui.edit_id.text);
  }

  /**
   * Checks the input before asking the server: text that is no number and the player's own id end
   * in a toast. If the request yields nothing, an earlier find stays on display.
   */
  private async search(): Promise<void> {
    const host = this.typed;
    if (Number.isNaN(host)) return ports.toast('yamen_34');
    if (host === GameData.UserProxy.userInfo.roleID) return ports.toast('bar_74');
    const found = await this.whileValid(GameData.BarProxy.requestBarBrief(host));
    if (!found) return;
    this.found = found;
    this.refresh();
  }

  /**
   * Follows the found brief, not the typed number, which is only checked for being a number. The
   * request runs on by itself, so the dialog can close at once.
   */
  private go(): void {
    const { found } = this;
    if (Number.isNaN(this.typed)) ports.toast('yamen_34');
    else if (!found) ports.toast('bar_83');
    else {
      void GameData.BarProxy.requestBarInfo(found.rid);
      this.close();
    }
  }
}

/**
 * Number of places that count as listed, compared with a rank that starts at 0.
 */
const lastPlace = 100;

export const QVBarRank = rankedDialog('UI_BarRank', {
  node: 'QVUIBarRank',
  title: 'bar_18',
  places: 'bar_19',
  columns: [
    { title: 'bar_20', content: ({ name }: GlobalRankObj) => name },
    { title: 'bar_21', as: 'number', content: ({ data }) => String(data[0] ?? 0) },
  ],
  empty: 'bar_71',
  rows: ({ ranking }) => ranking.objs,
  player: (row) => row,
  own: ({ ranking: { self_rank, self_obj } }) => {
    // Rank 0 shows as 1 and rank 99 as 100. A negative rank or one from 100 up shows a phrase
    // instead of a number.
    const isListed = self_rank >= 0 && self_rank < lastPlace;
    return [
      ['bar_25', { name: GameData.UserProxy.userInfo.name }],
      ['bar_23', { num: isListed ? self_rank + 1 : phrase('yamen_76') }],
      ['bar_24', { num: self_obj?.data[0] ?? 0 }],
    ];
  },
});

export const QVBarExchange = pointsShop('UI_BarExchange', {
  node: 'QVUIBarExChange',
  title: 'bar_80',
  scene: 'bar',
  shelves: 2.75,
  type: ShopType.BarShop,
  points: 'feastScore',
  held: 'bar_68',
  price: 'bar_69',
  gone: 'shop_3',
});
