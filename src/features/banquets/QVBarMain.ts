/*
 * Shows the listed feasts as houses on a street, page by page, with ways to the player's own
 * feast, the exchange, the history, the ranking and the search. A tap on a house only asks
 * BarProxy for that feast; the message handler here opens it when the reply arrives, or reports
 * that it is over. BarChange redraws the street from the proxy's pages, while the page number is
 * this screen's own state, which refresh keeps in range.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setDisabled } from '../../engine/grey';
import { backOut, fade, moveBy, repeat, run, scale, sequence, smooth, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { imgFilePath } from '../../game/paths';
import type { DinnerBrief } from '../../net/protocol/messages';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { button, heldPicture, pictureButton } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tapArea } from '../../widgets/tapArea';
import { FeastKind, feastCodes } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BarMain: object;
  }
}

const house = group(
  {
    node_house: group(
      {
        btn_house: heldPicture('', { centerX: 0, bottom: 14 }),
        node_name: row(
          { img_plate: skin('namePlate', fillParent), lab_name: label('plate', '', { maxWidth: 230 }) },
          { centerX: 0, bottom: 0, padding: [18, 2] },
        ),
      },
      { left: 0, bottom: 0, width: 290, height: 174 },
    ),
  },
  { width: 344, height: 174 },
);

const friendColor = '#A9C8FF';
const strangerColor = '#FFFFC4';

class FeastCell extends piece(house) {
  show({ name, type, same_league }: DinnerBrief, index: number): void {
    const { ui } = this;
    // In this method, picture is a file name and hides the imported builder of the same name. Each
    // type other than Family gets the second house.
    const picture = type === FeastKind.Family ? 'jianzhu2' : 'jianzhu3';
    ui.btn_house.picture.path = `image/vamdo/bar/map_bg/${picture}`;
    ui.lab_name.text = name;
    ui.lab_name.color = same_league ? friendColor : strangerColor;
    ui.node_house.pin(index % 2 === 0 ? { left: 0, bottom: 0 } : { right: 0, bottom: 0 });
  }
}

const dot = group(
  {
    btn_page: tapArea(fillParent, {
      img_dot: picture('', { size: [48, 48], centerX: 0, centerY: 0 }),
      lab_page: label('itemOnColor', '', { centerX: 0, centerY: 0 }),
    }),
  },
  { width: 56, height: 56 },
);

class PageCell extends piece(dot) {
  /**
   * The page is the number to display, counted from 1, unlike the index from 0 that showPage
   * takes.
   */
  show(page: number, isShown: boolean): void {
    this.ui.img_dot.path = imgFilePath(`vamdo/bar/bar.plist/${isShown ? 'yhfy_wxz_over' : 'yhfy_wxz'}`);
    this.ui.lab_page.text = String(page);
    this.ui.lab_page.color = isShown ? '#FFF3D6' : '#6B4A32';
  }
}

const call = row(
  { img_bubble: skin('bubble', fillParent), lab_words: label('note', '', { maxWidth: 186, lines: 2 }) },
  { padding: [14, 5] },
);

/** A servant's speech bubble. */
class Call extends piece(call) {}

const servant = group(
  {
    img_servant: picture('', { centerX: 0, top: 0 }),
    node_sign: row(
      { img_sign: skin('namePlate', fillParent), lab_sign: label('plate', '', { maxWidth: 172 }) },
      { centerX: 0, bottom: 0, padding: [14, 3] },
    ),
    btn_servant: tapArea(fillParent),
  },
  { width: 220, height: 310 },
);

/** A servant's figure and sign, used as a button. */
class Servant extends piece(servant) {
  /**
   * Call it once per servant: each call starts another endless swing of the sign.
   */
  show(name: string, phrase: string, onTap: () => void): void {
    this.ui.img_servant.path = `scene/banquet/${name}`;
    this.ui.lab_sign.say(phrase);
    this.ui.btn_servant.onTap = onTap;
    swing(this.ui.node_sign);
  }
}

const bob = 10;

/** Moves a sign up and down, as in the wind. */
const swing = (sign: Node) =>
  run(sign.scope, repeat(sequence(moveBy(sign, 0.6, 0, bob, smooth), moveBy(sign, 0.6, 0, -bob, smooth))));

/**
 * The list of page numbers is 180 wide, enough for three cells at once: 3 * 56 plus two gaps of 4
 * make 176.
 */
const layout = fullScreen(
  'QVUIBarMain',
  { title: 'bar_79', background: 'scene/banquet/street' },
  {
    btn_rank: pictureButton('skin/sideIcon', { right: 100, top: 20, sign: 'rank' }),
    list_feast: list(FeastCell, { left: 8, right: 8, top: 104, height: 534, columns: 2, gap: 0, padding: 6 }),
    img_house: heldPicture('scene/banquet/house', { centerX: 0, bottom: 196 }),
    node_welcome: group(
      {
        img_left: picture('image/vamdo/find/role/4', { size: [104, 167], centerX: -92, bottom: 180 }),
        img_right: picture('image/vamdo/find/role/14', { size: [104, 167], centerX: 92, bottom: 180 }),
        node_call1: use(Call, { left: 8, bottom: 540 }),
        node_call2: use(Call, { left: 20, bottom: 448 }),
        node_call3: use(Call, { right: 8, bottom: 540 }),
        node_call4: use(Call, { right: 20, bottom: 448 }),
      },
      { left: 0, right: 0, bottom: 0, height: 600 },
    ),
    node_exchange: use(Servant, { left: 0, bottom: 124 }),
    node_message: use(Servant, { right: 0, bottom: 124 }),
    btn_own: button('bar_64', { centerX: 0, bottom: 126, width: 268, height: 92, lines: 2 }),
    node_pages: row(
      {
        btn_left: pictureButton('skin/arrowBack'),
        list_page: list(PageCell, { rows: 1, gap: 4, width: 180, height: 56 }),
        btn_right: pictureButton('skin/arrow'),
      },
      { centerX: 0, top: 638, gap: 12 },
    ),
    node_foot: group(
      {
        img_footer: skin('footer', fillParent),
        btn_exchange: pictureButton('skin/sideIcon', { left: 24, centerY: 2, sign: 'gifts' }),
        btn_history: pictureButton('skin/sideIcon', { left: 100, centerY: 2, sign: 'letters' }),
        lab_search: label('itemOnColor', 'bar_1', { right: 268, centerY: 2, align: 'end', maxWidth: 260 }),
        btn_search: button('bar_2', { kind: 'secondary', right: 24, centerY: 2, width: 228 }),
      },
      { left: 0, right: 0, bottom: 0, height: 112 },
    ),
  },
);

/** The street with the listed feasts and the player's own house. */
export class QVBarMain extends view('UI_BarMain', layout) {
  protected override changesWith = ['BarChange'] as const;
  protected override taps = this.onTaps({
    btn_exchange: () => ports.open('UI_BarExchange'),
    btn_history: () => void this.openHistory(),
    btn_search: () => ports.open('UI_BarIdGoTo'),
    btn_rank: () => void this.openRanking(),
    btn_own: () => this.goHome(),
    img_house: () => this.goHome(),
    btn_left: () => this.showPage(this.page - 1),
    btn_right: () => this.showPage(this.page + 1),
  });
  protected override on = on({
    // Opens the feast, or reports its end. After a reconnect it is the player's own.
    S2C_DINNER_GET_DINNER_DATA: ({ code, data }) => {
      // With the inner screen open, the same message is just a reload of its feast, for example
      // after a seat was refused, and must not open it a second time.
      if (ports.isOpen('UI_BarInfield')) return;
      // Other failures pass silently here, and so does a reply with code 0 but no data, which
      // means that the player has no feast of his own.
      if (code === feastCodes.unknown || code === feastCodes.isOver) void this.showEnd();
      else if (data) this.openFeast(data.rid);
    },
  });
  private page = 0;

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    GameData.BarProxy.requestBarListInfo();
    ui.node_exchange.show('exchange', 'bar_3', () => ports.open('UI_BarExchange'));
    ui.node_message.show('message', 'bar_4', () => void this.openHistory());
    swing(ui.btn_own);
    // Even positions say one phrase and odd ones the other, so each side has both: 0 and 1 are
    // pinned to the left, 2 and 3 to the right.
    for (const [at, each] of [ui.node_call1, ui.node_call2, ui.node_call3, ui.node_call4].entries()) {
      each.ui.lab_words.say(at % 2 === 0 ? 'bar_7' : 'bar_6');
      // Each round of the loop below also ends in this state, so the first round looks like the
      // later ones.
      Object.assign(each, { opacity: 0, scale: 0.01 });
      // These steps take 0.3 + 0.3 + 2 + 0.3 = 2.9 seconds. With the closing wait, the first
      // bubble repeats every 3.0 and the fourth every 3.3 seconds, so they drift apart instead of
      // popping up in step.
      const pops = [fade(each, 0.3, 255), scale(each, 0.3, 1, backOut), wait(2), fade(each, 0.3, 0)];
      run(
        each.scope,
        wait(0.1 + at / 10),
        repeat(sequence(...pops, scale(each, 0, 0.01), wait(0.1 + at / 10))),
      );
    }
  }

  override refresh(): void {
    const { ui } = this;
    const { pages, own } = GameData.BarProxy;
    // The list can shrink while a later page is shown: page 3 becomes 1 when two pages are left.
    // With no pages, the upper limit is -1, and the outer max turns it into 0.
    this.page = Math.max(0, Math.min(this.page, pages.length - 1));
    ui.btn_own.say(own ? 'bar_5' : 'bar_64');
    ui.node_welcome.active = own !== undefined;
    ui.list_feast.show(pages[this.page] ?? [], (cell, feast, index) => {
      cell.show(feast, index);
      cell.ui.btn_house.onTap = () => void GameData.BarProxy.requestBarInfo(feast.rid);
    });
    ui.node_pages.active = pages.length > 1;
    setDisabled(ui.btn_left, this.page === 0);
    setDisabled(ui.btn_right, this.page === pages.length - 1);
    ui.list_page.show(pages, (cell, _, at) => {
      cell.show(at + 1, at === this.page);
      cell.ui.btn_page.onTap = () => this.showPage(at);
    });
  }

  private showPage(page: number): void {
    // Ignores steps past either end, also when the list has shrunk since the last refresh.
    if (page < 0 || page >= GameData.BarProxy.pages.length) return;
    this.page = page;
    this.refresh();
    this.ui.list_feast.scrollTo({ y: 0 });
  }

  private openFeast(host: number): void {
    // The proxy must have stored the feast from the same message before this runs; otherwise
    // nothing opens.
    const feast = GameData.BarProxy.feastOf(host);
    if (!feast) return;
    ports.open('UI_BarInfield', { feast });
    ports.open('UI_BarTransition', { host: feast.hostName });
  }

  private async showEnd(): Promise<void> {
    await this.whileValid(ports.alert('bar_51'));
    // The list on screen may still contain the feast that has just turned out to be over.
    GameData.BarProxy.requestBarListInfo();
  }

  private goHome(): void {
    // The proxy already holds the player's own feast, so this opens it at once, without a request
    // or the transition that other feasts get.
    const { own } = GameData.BarProxy;
    if (own) ports.open('UI_BarInfield', { feast: own });
    else ports.open('UI_BarMyCreateFeast');
  }

  private async openHistory(): Promise<void> {
    // The history itself stays in the proxy; the result only tells whether a reply came. Without
    // one, the screen doesn't open.
    if (await this.whileValid(GameData.BarProxy.requestBarMsgInfo())) ports.open('UI_BarMyMsg');
  }

  private async openRanking(): Promise<void> {
    const { roleID } = GameData.UserProxy.userInfo;
    const ranking = await this.whileValid(GameData.RankingProxy.requestRanking(44, { self: roleID }));
    if (ranking) ports.open('UI_BarRank', { ranking });
  }
}
