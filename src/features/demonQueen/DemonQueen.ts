/*
 * Runs the event's main screen, where the player searches for monsters, buys more searches and
 * opens the alliance's pool. The proxy holds the state, and a refresh redraws the boss, the
 * counts, the search area and the ranking from it. A search goes from the button through a check
 * for a full pool to the request, then to a zoom of the stage and the window for the monster
 * found. One flag spans that whole course and holds back a second search, a purchase and the reset
 * of the zoom.
 */
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { run, scale } from '../../engine/motion';
import { time } from '../../engine/time';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { pay } from '../../parts/cost';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { refillLabel } from '../../widgets/refillLabel';
import { tones } from '../../widgets/roles';
import { runningText } from '../../widgets/runningText';
import { pictureOf, shareOf } from './looks';

/**
 * Adds the screen's id to the shared parameter types, so that opening it by that id is checked by
 * the compiler.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueen: object;
  }
}

const scoreLine = group(
  {
    lab_name: label('itemOnColor', '', { left: 0, centerY: 0, align: 'start', maxWidth: 340 }),
    lab_score: label('noteOnLacquer', '', { right: 0, centerY: 0, align: 'end', maxWidth: 312 }),
  },
  { width: 664, height: 40 },
);

/**
 * One line of the ranking. The list and the player's own line below it share this piece, so the
 * place can be a number or a text such as 999+.
 */
class ScoreLine extends piece(scoreLine) {
  show(index: number | string, name: string, score: number): void {
    this.ui.lab_name.say('common_3', { index, name });
    this.ui.lab_score.say('demonqueen_20', { number: score });
  }
}

/**
 * Both figures share size and height. Offsets of -158 and 158 set them at equal distances from the
 * centre of the stage.
 */
const singer = (number: number, centerX: number) =>
  picture(`image/vamdo/demonqueen/demon_queen${number}`, { size: [264, 424], centerX, centerY: 26 });

const layout = scene('DemonQueen', {
  node_stage: group(
    {
      img_bg: picture('scene/demonQueen/stage', { centerX: 0, centerY: 14 }),
      img_singer: singer(2, -158),
      img_gong: singer(4, 158),
      img_boss: picture('', { size: [398, 640], centerX: 0, centerY: 128 }),
      node_boss: column(
        {
          img_name: skin('namePlate', fillParent),
          lab_boss: label('plate', '', { maxWidth: 440, lines: 2 }),
        },
        { x: 0, y: -236, anchor: [0.5, 0], padding: [28, 6] },
      ),
    },
    { ...fillParent, upright: true },
  ),
  node_head: group(
    {
      img_bar: skin('bar', fillParent),
      node_title: group(
        {
          img_plate: skin('plate', fillParent),
          lab_title: label('title', 'demonqueen_8', { centerX: 0, centerY: 0, width: 340 }),
        },
        { centerX: 0, top: 10, width: 460, height: 76 },
      ),
      node_news: runningText('noteOnLacquer', { left: 20, right: 20, top: 94, height: 40 }),
      btn_rule: pictureButton('skin/help', { left: 18, top: 16 }),
      btn_close: pictureButton('skin/close', { right: 18, top: 16 }),
    },
    { left: 0, right: 0, top: 0, height: 142 },
  ),
  node_left: column(
    {
      img_left: skin('namePlate', fillParent),
      lab_left: label('smallNumberOnLacquer', '', { align: 'start', maxWidth: 226, lines: 2 }),
    },
    { left: 10, top: 154, padding: [12, 6] },
  ),
  btn_pool: button('demonqueen_56', { kind: 'secondary', small: true, right: 12, top: 158, width: 158 }),
  node_ranking: group(
    {
      img_footer: skin('footer', fillParent),
      lab_ranking: label('plate', 'demonqueen_12', { left: 28, top: 58, align: 'start', maxWidth: 500 }),
      list_ranking: list(ScoreLine, {
        left: 28,
        top: 94,
        width: 664,
        height: 160,
        empty: 'activity_77',
        emptyRole: 'noteOnLacquer',
        fadesInto: 'lacquer',
      }),
      img_own: skin('namePlate', { left: 14, right: 14, bottom: 8, height: 50 }),
      node_own: use(ScoreLine, { left: 28, bottom: 13 }),
    },
    { left: 0, right: 0, bottom: 0, height: 312 },
  ),
  node_search: group(
    {
      btn_find: button('demonqueen_9', { centerX: 0, top: 0, width: 320 }),
      btn_buy: button('demonqueen_10', { kind: 'secondary', centerX: 0, top: 0, width: 360, hidden: true }),
      node_times: row(
        {
          lab_times: refillLabel('plate', {
            some: 'demonqueen_15',
            none: 'demonqueen_19',
            pattern: 'h:mm:ss',
            maxWidth: 330,
          }),
          lab_rest: label('noteOnLacquer', 'demonqueen_11', { maxWidth: 320, hidden: true }),
        },
        { centerX: 0, top: 88, gap: 18 },
      ),
    },
    { centerX: 0, bottom: 272, width: 680, height: 120 },
  ),
  btn_end: button('demonqueen_52', { kind: 'quiet', centerX: 0, bottom: 316, width: 320, hidden: true }),
});

/**
 * Scale that the stage reaches when a monster has been found. A refresh outside a search sets it
 * back to 1.
 */
const closeUp = 1.25;

/** The main screen of the event: the queen, the number of monsters left, and the ranking. */
export class DemonQueen extends view('UI_DemonQueen', layout) {
  protected override changesWith = ['DemonQueenChange', 'ActivityChange'] as const;
  protected override taps = this.onTaps({
    btn_find: () => void this.search(),
    btn_buy: () => void this.buy(),
    btn_pool: () => void this.openPool(),
    btn_rule: () => ports.open('UI_RULE', { id: 37 }),
  });
  /**
   * True from the start of a search until its request, zoom or detour to the pool has ended.
   */
  private isSearching = false;

  protected override onLoad(): void {
    super.onLoad();
    // Requested here without waiting, since the battle and the hero picker read the proxy's roster
    // later on.
    void GameData.DemonQueenProxy.requestRoster();
    // The colour is set once here, because showing a line changes its texts and nothing else.
    this.ui.node_own.ui.lab_name.color = tones.goodOnLacquer;
    // The label tells whether searches are left, and three nodes follow. The two buttons sit in
    // the same place, so exactly one of them may be visible; with no searches left, buying
    // replaces finding and the note appears beside the label.
    this.ui.lab_times.onTurn = (hasSome) => {
      this.ui.btn_find.active = hasSome;
      this.ui.btn_buy.active = !hasSome;
      this.ui.lab_rest.active = !hasSome;
    };
    // Not awaited, since the loop inside goes on for as long as the news can be shown.
    void this.showNews();
  }

  /** Shows the latest kills, newest first, and repeats them. */
  private async showNews(): Promise<void> {
    const { node_news } = this.ui;
    // News is read afresh on each round, so new kills join at the next repeat. With an empty list
    // the inner loop awaits nothing, and the wait above it is what keeps this loop from spinning
    // without a pause. The loop returns as soon as following a text yields false.
    for (;;) {
      const news = GameData.DemonQueenProxy.getNews();
      if (news.length === 0) await time.wait(1, this.scope);
      for (const words of news) if (!(await node_news.follow(words))) return;
    }
  }

  override refresh(): void {
    const { ui } = this;
    const { DemonQueenProxy, UserProxy } = GameData;
    const { boss, remaining, hasPool, searches, contests } = DemonQueenProxy;
    // A refresh may arrive in the middle of the zoom and must not undo it. Once the search has
    // ended, the close-up stays until the next refresh.
    if (!this.isSearching) ui.node_stage.scale = 1;
    ui.node_boss.active = boss !== undefined;
    if (boss) {
      const { kind, hp, killer } = boss;
      // A boss with health left is shown with its remaining share, a beaten one with the name of
      // its killer.
      const state: Text =
        hp > 0
          ? ['demonqueen_17', { name: kind.name, hp: shareOf(boss) }]
          : ['demonqueen_16', { name: kind.name, kill: killer.name }];
      ui.lab_boss.say(...state);
      ui.img_boss.path = pictureOf(kind);
    }
    ui.lab_left.say('demonqueen_18', [remaining.demons, remaining.chests]);
    ui.btn_pool.active = hasPool;
    // The event counts as over when the personal contest is missing or unavailable, or when
    // nothing is left to find. With 0 demons and 1 chest the sum is 1, so searching goes on. The
    // end button and the search area then take turns, never showing together.
    const isOver = !contests?.personal.isAvailable || remaining.demons + remaining.chests === 0;
    ui.btn_end.active = isOver;
    ui.node_search.active = !isOver;
    ui.lab_times.show(searches);

    // Without contests or a ranking, the defaults give an empty list, a rank of -1 and, through
    // the function below, a score of 0, so the rest needs no special case.
    const { objs = [], self_rank = -1, self_obj } = contests?.personal.ranking ?? {};
    const scoreOf = (who?: GlobalRankObj | null) => who?.data[0] ?? 0;
    ui.list_ranking.show(objs, (line, each, index) => line.show(index + 1, each.name, scoreOf(each)));
    // Ranks count from zero: 0 is shown as 1, 41 as 42, and a negative rank as 999+.
    ui.node_own.show(self_rank < 0 ? '999+' : self_rank + 1, UserProxy.userInfo.name, scoreOf(self_obj));
  }

  /**
   * With a full pool the player is asked first: agreeing leads to the pool, where finds can be
   * dealt with, and any falsy answer goes on to the search. Whether the pool is full is read once,
   * before the question.
   */
  private async search(): Promise<void> {
    const { DemonQueenProxy } = GameData;
    if (this.isSearching) return;
    this.isSearching = true;
    const isFull = DemonQueenProxy.isPoolFull;
    if (isFull && (await this.whileValid(ports.alert('demonqueen_4', { cancel: true }))))
      await this.openPool();
    else await this.meet();
    this.isSearching = false;
  }

  /**
   * Without a monster this ends before the zoom starts. The zoom is awaited, so that the window
   * does not cover the stage while it is still moving.
   */
  private async meet(): Promise<void> {
    const monster = await this.whileValid(GameData.DemonQueenProxy.requestFind());
    if (!monster) return;
    await run(this.scope, scale(this.ui.node_stage, 0.5, closeUp));
    ports.open('UI_DemonQueenFind', { monster });
  }

  /**
   * Sends the purchase just when the payment step gives a truthy answer. The price is taken from
   * the proxy at the tap, so it is the one valid at that moment. A purchase is refused while a
   * search is under way.
   */
  private async buy(): Promise<void> {
    const { DemonQueenProxy } = GameData;
    if (this.isSearching) return;
    const price = { id: 'emoney', amount: DemonQueenProxy.timesPrice } as const;
    if (await this.whileValid(pay(price, 'demonqueen_53'))) await DemonQueenProxy.requestBuyTimes();
  }

  /**
   * Opens the window after the request has succeeded; a failed one leaves the player here. The
   * search awaits this method, too, so its flag stays set until the request has been answered.
   */
  private async openPool(): Promise<void> {
    if (await this.whileValid(GameData.DemonQueenProxy.requestPool())) ports.open('UI_DemonQueenPool');
  }
}
