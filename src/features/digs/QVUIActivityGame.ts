/*
 * Runs the main screen of a dig, where the player picks a tool, digs, and compares scores. Opening
 * sets up scenery, shout and news once; refresh then redraws the tool slot, the own score and the
 * ranking of the selected tab from the proxy's state. A dig first asks the server, then plays the
 * animation and opens the reward screen if there was a find. Meanwhile isDigging keeps refresh
 * away from the tool slot, and a last refresh catches up.
 */
import { on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { call, parallel, quadIn, quadOut, run, scale, to, wait } from '../../engine/motion';
import type { Side } from '../../game/activities/TwoContests';
import { activityGround } from '../../game/paths';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { itemBox } from '../../parts/itemBox';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { clip, fillColor, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { tapArea } from '../../widgets/tapArea';
import { lookOf } from './looks';
import { newsStrip } from './NewsStrip';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGame: { id: number };
  }
}

const place = group(
  {
    img_line: skin('line', { left: 0, right: 0, bottom: -3, height: 2 }),
    lab_name: label('plate', '', { left: 16, centerY: 0, maxWidth: 324, align: 'start' }),
    lab_score: label('noteOnLacquer', '', { right: 16, centerY: 0, maxWidth: 306, align: 'end' }),
  },
  { width: 672, height: 40 },
);

class ScoreRow extends piece(place) {
  /**
   * The index starts at 0, so 1 is added for the place shown. An entry without a score counts as
   * 0.
   */
  show({ name, data: [score = 0] }: GlobalRankObj, index: number): void {
    this.ui.lab_name.say('common_3', { index: index + 1, name });
    this.ui.lab_score.say('activity_88', { number: score });
  }
}

/**
 * Names matter beyond the layout: lookOf names the part that playDig shakes, and playDig moves the
 * tool, find and light by name. Rename them together.
 */
const layout = fullScreen(
  'QVUIActivityGame',
  { title: '', background: 0x2a0b0a },
  {
    node_scene: clip(
      {
        img_bg: picture('', { bottom: 0, centerX: 0 }),
        node_ani: group(
          {
            img_hole: picture('', { centerX: 0, top: 178 }),
            img_light: halo({ size: 620, centerX: 0, top: -230 }),
            node_pit: clip(
              { img_find: picture('', { size: [336, 280], centerX: 0, top: 130 }) },
              { centerX: 0, top: -130, width: 460, height: 410 },
            ),
            img_rim: picture('', { centerX: 0, top: 236 }),
          },
          { centerX: 48, bottom: 68, width: 530, height: 332 },
        ),
        img_role: picture('', { size: [350, 562], centerX: -246, bottom: -104 }),
        node_shout: bubble(
          { lab_shout: label('body', '', { width: 290, lines: 3 }) },
          { speaker: 'below', tail: -120, left: 24, bottom: 486 },
        ),
      },
      // Not mirrored, because of the hole's place in the background.
      { left: 0, right: 0, top: 104, bottom: 400, upright: true },
    ),
    img_news: fillColor(0x2a0b0a, { left: 0, right: 0, top: 104, height: 48 }),
    node_news: newsStrip({ left: 0, right: 0, top: 104, height: 48 }),
    node_rank: group(
      {
        img_board: skin('bar', fillParent),
        tab_rank: tabs(['activity_86', 'activity_87'], { centerX: 0, top: -30, width: 560 }),
        node_own: group(
          {
            img_own: skin('well', fillParent),
            lab_ownName: label('plate', '', {
              left: 12,
              centerY: 0,
              maxWidth: 362,
              align: 'start',
              color: '#8FD0B0',
            }),
            lab_ownScore: label('noteOnLacquer', '', { right: 12, centerY: 0, maxWidth: 288, align: 'end' }),
          },
          { left: 24, right: 24, top: 44, height: 50 },
        ),
        list_rank: list(ScoreRow, { left: 24, right: 24, top: 104, bottom: 4, gap: 6, fadesInto: 'lacquer' }),
        lab_empty: label('noteOnLacquer', 'activity_77', { centerX: 0, top: 172, hidden: true }),
      },
      { left: 0, right: 0, bottom: 112, height: 290 },
    ),
    node_foot: footer({
      btn_use: button('activity_85', { right: 24, bottom: 18, width: 500 }),
    }),
    node_item: tapArea(
      { left: 36, bottom: 5, width: 104, height: 104 },
      {
        img_shine: halo({ size: 200, centerX: 0, centerY: 0 }),
        item_use: itemBox(104, { centerX: 0, centerY: 0 }),
        img_plus: picture('icon/plus', { size: [60, 60], centerX: 0, centerY: 0, hidden: true }),
      },
    ),
  },
);

/**
 * Only the top of the ranking is listed; the player's own row above the list shows places beyond
 * it.
 */
const maxRows = 10;
/**
 * In the order of the tabs in tab_rank, whose selected index picks the side.
 */
const sides: readonly Side[] = ['personal', 'team'];
/**
 * How far the find sinks. It starts at 130 in a pit 410 high, so its top goes down to 400, just
 * above the pit's lower edge.
 */
const depth = 270;

/** A dig: the hole, the selected tool, and the rankings. */
export class QVUIActivityGame extends view('UI_ActivityGame', layout) {
  protected override changesWith = ['ActivityChange', 'ItemChange', 'ClanChange', 'DigNews'] as const;
  protected override taps = this.onTaps({
    btn_use: () => void this.dig(),
    node_item: () => this.openTools(),
  });
  protected override on = on({
    // Has no effect while news is passing. A new find then appears when the strip has used up its
    // current round and asks for news again.
    DigNews: () => this.ui.node_news.roll(),
    DigToolChosen: (item) => this.setUseItem(item),
  });
  /**
   * Item id of the selected tool, or 0 if there is none.
   */
  private chosen = 0;
  /**
   * True from the request until the animation is over.
   */
  private isDigging = false;

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id } = this.params;
    const { ActivityGameProxy } = GameData;
    const { name, back } = ActivityGameProxy.getInfo(id);
    const shout = ActivityGameProxy.getShout(id);
    ui.lab_title.text = name;
    ui.img_bg.path = activityGround(back);
    const { place, hasHole } = lookOf(id);
    ui.img_hole.path = hasHole ? `scene/dig/${place}/hole` : '';
    ui.img_find.path = `scene/dig/${place}/find`;
    ui.img_rim.path = `scene/dig/${place}/rim`;
    ui.img_role.path = `scene/dig/${place}/keeper`;
    // A dig without lines in the table has no shout, and then the whole bubble is hidden.
    ui.node_shout.active = shout !== undefined;
    ui.lab_shout.text = shout ?? '';
    // The strip calls this for each new round, so it picks up later finds without being told. Set
    // it before roll, which reads the first line at once.
    ui.node_news.news = () => ActivityGameProxy.getNews(id);
    ui.node_news.roll();
    // News already loaded is running by now. Otherwise the reply sends DigNews, which starts the
    // strip.
    ActivityGameProxy.requestNews(id);
    // The other ranking begins at its top, instead of at the position scrolled to in the previous
    // one.
    ui.tab_rank.onSelect = () => {
      this.refresh();
      ui.list_rank.scrollTo({ y: 0 });
    };
  }

  setUseItem(item: number): void {
    this.chosen = item;
    this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const { id } = this.params;
    const { ItemProxy, ActivityGameProxy, UserProxy } = GameData;
    const dig = ActivityGameProxy.getActivity(id);
    if (!dig) return;
    ui.img_news.active = ActivityGameProxy.getNews(id).length > 0;
    // Item counts can change while the tool is still moving. Updating the slot then could swap the
    // tool in mid-flight or enable the button for a second dig.
    if (!this.isDigging) {
      // When the last piece of the selected tool is gone, the first tool still owned takes its
      // place. With none left, chosen becomes 0, the plus sign appears and digging is disabled.
      if (ItemProxy.getItemCount(this.chosen) === 0) {
        this.chosen = ActivityGameProxy.ownTools(id)[0]?.item_id ?? 0;
      }
      const amount = ItemProxy.getItemCount(this.chosen);
      ui.item_use.setItem(this.chosen ? { id: this.chosen, amount } : undefined);
      ui.img_plus.active = this.chosen === 0;
      ui.btn_use.enable(this.chosen !== 0 && dig.personal.isAvailable);
    }
    const side = sides[ui.tab_rank.selected]!;
    const { ranking, place, progress } = dig[side];
    const { name, guildName, guildID } = UserProxy.userInfo;
    // Players without an alliance have no own row in the alliance ranking.
    ui.node_own.active = side === 'personal' || guildID > 0;
    const own = side === 'personal' ? name : guildName || phrase('activity_74');
    // Places start at 1, so 0 or a missing place means unranked and shows as 999+.
    ui.lab_ownName.say('common_3', { index: place || '999+', name: own });
    ui.lab_ownScore.say('activity_88', { number: progress });
    // A ranking that hasn't loaded is treated as an empty one and shows the notice below.
    const rows = ranking?.objs.slice(0, maxRows) ?? [];
    ui.list_rank.show(rows, (cell, row, index) => cell.show(row, index));
    ui.lab_empty.active = rows.length === 0;
  }

  private openTools(): void {
    if (this.isDigging) return;
    ports.open('UI_ActivityGameShop', { id: this.params.id, hasGo: true, selectedIndex: 1 });
  }

  private async dig(): Promise<void> {
    const { ActivityGameProxy, SoundProxy } = GameData;
    const { id } = this.params;
    // Set before the request, so that events arriving with the reply already find it. Since
    // refresh skips the button from here on, it is disabled by hand.
    this.isDigging = true;
    this.ui.btn_use.enable(false);
    const find = await this.whileValid(ActivityGameProxy.dig(id, this.chosen));
    // Without a find there is neither sound nor animation, but the flag is still cleared and the
    // slot redrawn.
    if (find) {
      const { music_bgm } = ActivityGameProxy.getInfo(id);
      if (music_bgm) SoundProxy.playSound(music_bgm, this.scope);
      await this.playDig();
      ports.open('UI_ActivityGameHitReward', { data: find });
    }
    this.isDigging = false;
    // Makes up for what was skipped during the dig: the tool's new count, a replacement if it is
    // used up, and the button.
    this.refresh();
  }

  /** Moves the tool into the hole, shakes the scenery, and raises the find. */
  private async playDig(): Promise<void> {
    const { item_use: tool, img_find: treasure, img_light: light, node_ani } = this.ui;
    const { shaken, shake, turn, rest: ease } = lookOf(this.params.id);
    const stirred = this.ui[shaken];
    const hole = node_ani.worldBox;
    // Resting positions are noted before anything moves. The steps below are computed from them,
    // so repeated digs don't drift.
    const [top, edge, rest] = [treasure.y, stirred.x, { x: tool.x, y: tool.y }];
    // Tool and hole have different parents, so the target goes through world coordinates: the
    // middle of the hole's box, 60 below its top, as seen from the tool's parent.
    const far = tool.parent!.fromWorld({ x: hole.x + hole.width / 2, y: hole.y + 60 });
    // The stages follow one another: 0.35 for the tool's flight, five shakes of 0.06, 0.5 for the
    // rise and 0.2 of rest, 1.35 in all. The shakes are offsets from the noted position, and the
    // closing 0 brings the scenery back to it.
    await run(
      this.scope,
      parallel(
        to(tool, 0.35, { ...far, scaleX: 0.5, scaleY: 0.5 }, quadIn),
        to(treasure, 0.3, { y: top - depth }, quadIn),
        scale(light, 0.3, 0.4),
      ),
      call(() => {
        // Tool and find change while both are down in the hole: the tool vanishes, and the find
        // gets the tilt from which it straightens as it rises.
        tool.active = false;
        treasure.angle = turn;
      }),
      ...[shake, -shake, shake, -shake, 0].map((by) => to(stirred, 0.06, { x: edge + by })),
      parallel(to(treasure, 0.5, { y: top, angle: 0 }, ease), scale(light, 0.5, 1, quadOut)),
      wait(0.2),
    );
    // The flight left the tool at the hole, at half size and hidden, so all three are undone here
    // for the next dig.
    tool.setPosition(rest.x, rest.y);
    tool.scale = 1;
    tool.active = true;
  }
}
