/*
 * Keeps the state of the treasure digs and sends the player's requests for them. Server messages
 * create or update one pair of contests per dig id, personal and team, and screens learn of
 * changes through ActivityChange and DigNews. Finds of other players are kept in a separate short
 * list per dig. Digging and buying go out as requests, after local checks of availability and
 * storage for the shops. The settings in contests tell the shared contest code where to read
 * progress, gifts and ranks in a dig's message.
 */
import { ask } from '../../core/ask';
import { pickRandom } from '../../core/chance';
import { hub, on } from '../../core/hub';
import type { Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { askRanking } from '../../game/activities/askRanking';
import { isGiftOf, TwoContests, type TwoSettings } from '../../game/activities/TwoContests';
import { forGroups } from '../../game/activities/tiers';
import type { Messages, WabaozangActivity, WabaozangHistory } from '../../net/protocol/messages';
import {
  digIds,
  digTiers,
  pointsOf,
  prizeShop,
  prizesOf,
  rankingsOf,
  soldOnSpot,
  toolShop,
  toolsOf,
} from './rules';
import { digs, shouts, type Tool } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityGameProxy: ActivityGameProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** The list of the latest finds has changed. */
    DigNews: [digId: number];
    /** The player has selected a tool. */
    DigToolChosen: [item: number];
  }
}

export type Dig = TwoContests<WabaozangActivity>;
export type Find = Messages['S2C_WABAOZANG_ACTIVITY_USE_ITEM'];

const maxNews = 10;
/**
 * Upper bound for the count given to the reminder below: 250 possible purchases are reported as
 * 99.
 */
const unlimited = 99;

/** Treasure digs: finds, contests and shops. */
export class ActivityGameProxy extends Service {
  readonly digs = new Map<number, Dig>();
  /** The latest finds by dig, newest last. */
  private readonly news = new Map<number, readonly WabaozangHistory[]>();
  /**
   * Alliance id seen at the last ClanChange, to tell a real change of alliance from other news
   * about it.
   */
  private alliance = 0;

  override readonly initialRequests = { C2S_WABAOZANG_ACTIVITY_GET: {} };
  protected override on = on({
    UserLvInit: () => this.settle(),
    // The score stays with the old alliance: load that of the new one.
    ClanChange: () => {
      if (this.alliance === GameData.ClanProxy.clanID) return;
      this.alliance = GameData.ClanProxy.clanID;
      // With no digs loaded there is no score to replace, so only the new id is remembered.
      if (this.digs.size > 0) this.requestInfos();
    },
    S2C_WABAOZANG_ACTIVITY_GET: ({ activity_list }) => {
      // All digs are taken in before settling and before the event, so listeners see the complete
      // list and are told once.
      for (const message of activity_list) this.updateDig(message);
      this.settle();
      hub.send('ActivityChange');
    },
    S2C_WABAOZANG_ACTIVITY_PERSONAL_PROGRESS: ({ id, progress }) =>
      this.setProgress(id, 'personal', progress),
    S2C_WABAOZANG_ACTIVITY_LEAGUE_PROGRESS: ({ id, progress }) => this.setProgress(id, 'team', progress),
    // The server counts ranks from 0 and the contests count places from 1, so rank 0 becomes place
    // 1.
    S2C_WABAOZANG_ACTIVITY_PERSONAL_END: ({ id, rank }) => this.digs.get(id)?.win('personal', rank + 1),
    S2C_WABAOZANG_ACTIVITY_LEAGUE_END: ({ id, rank }) => {
      const dig = this.digs.get(id);
      // The rank is also written into a copy of the message, because the team settings read the
      // won place from league_reward_rank. Both ways add 1 and so agree: rank 4 gives place 5.
      if (dig) dig.message = { ...dig.message, league_reward_rank: rank };
      dig?.win('team', rank + 1);
    },
    S2C_WABAOZANG_ACTIVITY_GET_HISTORY: ({ code, id, history }) => {
      // A failed reply stores nothing, so requestNews can ask again later.
      if (code === 0) this.setNews(id, history);
    },
    S2C_WABAOZANG_ACTIVITY_NOTIFY_HISTORY: ({ id, history }) => {
      if (history) this.setNews(id, [...(this.news.get(id) ?? []), history]);
    },
  });

  override start(): void {
    const { ShopProxy, ReminderProxy } = GameData;
    for (const id of digIds) {
      // The shelves get functions instead of finished lists, so the goods are worked out when a
      // shelf is read.
      ShopProxy.shelves.set(toolShop(id), () => soldOnSpot(id));
      ShopProxy.shelves.set(prizeShop(id), () => prizesOf(id));
    }
    ReminderProxy.registerCommand(
      'ActivityShopBuyItem',
      ({ shopID, goodsID }) => Math.min(unlimited, ShopProxy.canBuyCount(shopID, goodsID)),
      ['S2C_SHOP_INFO_RET', 'S2C_SHOP_GOODS_RET', 'S2C_BUY_RET', 'S2C_USER_SHOP_RET'],
    );
  }

  requestInfos(): void {
    this.refetch();
  }

  private readonly contests: TwoSettings<WabaozangActivity> = {
    personal: {
      tiers: () => forGroups(digTiers, 0),
      progress: (message) => message.personal_progress,
      isTaken: (message) => message.got_personal_reward,
      congratulation: 'activity_52',
      rank: (contest, isQuiet) => askRanking(contest, rankingsOf(contest.id).personal, isQuiet),
    },
    team: {
      tiers: () => forGroups(digTiers, 1, 2),
      progress: (message) => message.league_progress,
      isTaken: (message) => message.got_league_reward,
      won: (message) => message.league_reward_rank + 1,
      congratulation: 'activity_128',
      rank: (contest, isQuiet) =>
        askRanking(contest, rankingsOf(contest.id).team, isQuiet, GameData.UserProxy.userInfo.guildID),
    },
    claim: (id, type) =>
      ask(
        'C2S_WABAOZANG_ACTIVITY_GET_REWARD',
        { id, type },
        {
          // Replies for other digs or for the other contest have the same message type, so both
          // the id and the kind of gift must fit the claim.
          matches: (reply) => reply.id === id && isGiftOf(type)(reply),
          reload: () => this.requestInfos(),
        },
      ),
  };

  private updateDig(message: WabaozangActivity): void {
    const dig = this.digs.get(message.id);
    // A different start time means a new run of the dig, whose news must not mix with the old.
    // Compare before the new message is handed over below. Deleting the entry also lets
    // requestNews load the list again.
    if (dig?.message.start_time !== message.start_time) this.news.delete(message.id);
    // A known dig keeps its object, so code that holds it goes on seeing current values.
    if (dig) dig.update(message);
    else this.digs.set(message.id, new TwoContests(message, this.contests));
  }

  private settle(): void {
    for (const dig of this.digs.values()) dig.settle();
  }

  private setProgress(id: number, side: 'personal' | 'team', progress: number): void {
    const dig = this.digs.get(id);
    // Progress for a dig that isn't loaded is dropped, though the event is still sent.
    if (dig) dig[side].progress = progress;
    hub.send('ActivityChange');
  }

  getActivity(id: number): Dig | undefined {
    return this.digs.get(id);
  }

  openActivity(id: number): void {
    ports.open('UI_ActivityGameEnter', { id });
  }

  /** Returns the texts and pictures of a dig. */
  getInfo(id: number) {
    // An unknown id falls back to the first row, so the table must have at least one.
    return digs.get(id) ?? digs.all[0]!;
  }

  getShout(id: number): string | undefined {
    const lines = shouts.with('type', id);
    return pickRandom(lines)?.description;
  }

  /** Loads the rankings of players and alliances. Returns whether both have loaded. */
  async requestRanks(id: number, isQuiet = false): Promise<boolean> {
    const dig = this.digs.get(id);
    if (!dig) return false;
    const answers = await Promise.all([dig.personal.requestRank(isQuiet), dig.team.requestRank(isQuiet)]);
    return answers.every(Boolean);
  }

  // News

  private setNews(id: number, news: readonly WabaozangHistory[]): void {
    // Keeps the last ten entries, which are the newest: of twelve, the first two are dropped.
    this.news.set(id, news.slice(-maxNews));
    hub.send('DigNews', id);
  }

  requestNews(id: number): void {
    // An empty list counts as loaded too, so a dig without finds is not asked about again. The
    // answer arrives through the GET_HISTORY handler, not through this call.
    if (this.news.has(id)) return;
    void ask('C2S_WABAOZANG_ACTIVITY_GET_HISTORY', { id }, { isQuiet: true });
  }

  /** Returns the latest finds, newest first. */
  getNews(id: number): Text[] {
    const { ItemProxy } = GameData;
    const { news } = this.getInfo(id);
    // Reversing makes a copy, so the stored list keeps its order with the newest last, on which
    // setNews relies when cutting.
    return (this.news.get(id) ?? [])
      .toReversed()
      .map((find) => [
        news,
        [
          find.name,
          ItemProxy.getItemName(find.use_item_id),
          ItemProxy.getItemName(find.reward_item_id),
          find.reward_item_num,
        ],
      ]);
  }

  // Digging

  /** Returns the tools that the player has, the simplest first. */
  ownTools(id: number): Tool[] {
    return toolsOf(id).filter(({ item_id }) => GameData.ItemProxy.getItemCount(item_id) > 0);
  }

  /** Digs once, and returns the find. */
  async dig(id: number, item_id: number): Promise<Find | undefined> {
    const find = await ask(
      'C2S_WABAOZANG_ACTIVITY_USE_ITEM',
      { id, item_id },
      {
        // Fetches the digs again and recounts the two items that a dig concerns, the tool and the
        // points.
        reload: () => {
          this.requestInfos();
          GameData.ItemProxy.recount([item_id, pointsOf(id)]);
        },
      },
    );
    // The rankings are refreshed whether or not there was a find. Nobody waits for them, so the
    // caller can show the find at once.
    void this.requestRanks(id, true);
    return find;
  }

  // Shops

  /** Whether the player can store one more. Shows a message if not. */
  private hasRoom(id: number, item: number): boolean {
    // An item that is not among the dig's tools, or has a limit of 0, can be stored without limit.
    // With a limit of 5, the player is refused from the fifth piece on.
    const { limit_storage = 0 } = toolsOf(id).find(({ item_id }) => item_id === item) ?? {};
    const isFull = limit_storage > 0 && GameData.ItemProxy.getItemCount(item) >= limit_storage;
    if (isFull) ports.toast('activity_108');
    return !isFull;
  }

  buyTool(id: number, item: number): boolean {
    // A dig that isn't loaded is refused in the same way as one whose personal contest is not
    // available.
    if (!this.digs.get(id)?.personal.isAvailable) {
      ports.toast('activity_76');
      return false;
    }
    return this.hasRoom(id, item) && GameData.ShopProxy.requestBuy(toolShop(id), item);
  }

  exchange(id: number, goodsID: number): boolean {
    // Prizes can be among the tools as well, so the storage check applies here too. Unlike
    // buyTool, this does not depend on the contest being available.
    return this.hasRoom(id, goodsID) && GameData.ShopProxy.requestBuy(prizeShop(id), goodsID);
  }
}
