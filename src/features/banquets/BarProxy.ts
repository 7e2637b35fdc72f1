import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { type ItemInfo, itemInfo } from '../../game/items';
import { ShopType } from '../../game/shop';
import type { DinnerBrief, DinnerHistory, DinnerSeat, Messages } from '../../net/protocol/messages';
import type { HeroInfo } from '../heroes/HeroInfo';
import { Feast } from './Feast';
import { feastCodes, feastGoods, feastsPerPage, isSameWeek, minRank } from './rules';
import { costOf, type FeastType, feastTypes } from './tables';

declare module '../../core/services' {
  interface Services {
    BarProxy: BarProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** The list, the guests of a feast, or the heroes' visits have changed. */
    BarChange: [];
  }
}

const { unknown, seatTaken, isOver } = feastCodes;

/** Banquets: the listed ones, the player's own, and those that the player's heroes visit. */
export class BarProxy extends Service {
  /** Listed feasts by page: those of the player's alliance first, then by size, then by end. */
  pages: readonly (readonly DinnerBrief[])[] = [];
  history: readonly DinnerHistory[] = [];
  /** By host. */
  private readonly feasts = new Map<number, Feast>();
  /** Last visit of each hero. */
  private readonly sent = new Map<number, number>();

  override readonly initialRequests = {
    C2S_DINNER_GET_DINNER_DATA: { rid: 0 },
    C2S_DINNER_GET_DISPATCH_DATA: {},
  };
  protected override on = on({
    S2C_DINNER_GET_LIST: ({ code, list }) => {
      if (code !== 0) return;
      const sorted = sortBy(
        list,
        ({ same_league }) => (same_league ? 0 : 1),
        descending(({ type }) => type),
        ({ expire_time }) => expire_time,
      );
      const size = feastsPerPage();
      this.pages = Array.from({ length: Math.ceil(sorted.length / size) }, (_, page) =>
        sorted.slice(page * size, (page + 1) * size),
      );
      hub.send('BarChange');
    },
    S2C_DINNER_GET_DINNER_DATA: ({ code, data }) => {
      if (data) this.take(data);
      // Only the player's own feast can be missing without an error code.
      else if (code === 0) this.forget(GameData.UserProxy.userInfo.roleID);
    },
    S2C_DINNER_OPEN: ({ data }) => {
      if (data) this.take(data);
    },
    S2C_DINNER_HERO_JOIN_NOTIFY: ({ seat }) => {
      if (!seat || !this.own) return;
      this.own.sit(seat);
      hub.send('BarChange');
    },
    S2C_DINNER_GET_DISPATCH_DATA: ({ code, dispatch_data }) => {
      if (code !== 0) return;
      this.sent.clear();
      for (const { hero_id, last_dispatch_time } of dispatch_data) this.sent.set(hero_id, last_dispatch_time);
      hub.send('BarChange');
    },
    S2C_DINNER_GET_HISTORY: ({ code, history }) => {
      if (code === 0) this.history = history;
    },
  });

  override start(): void {
    GameData.ShopProxy.shelves.set(ShopType.BarShop, feastGoods);
    const left = ({ id }: { id: number }) => {
      const count = GameData.ShopProxy.canBuyCount(ShopType.BarShop, id);
      return Number.isFinite(count) ? count : 0;
    };
    GameData.ReminderProxy.registerCommand('BarShopBuyItem', left);
  }

  get own(): Feast | undefined {
    return this.feasts.get(GameData.UserProxy.userInfo.roleID);
  }

  feastOf(host: number): Feast | undefined {
    return this.feasts.get(host);
  }

  private take(data: NonNullable<Messages['S2C_DINNER_OPEN']['data']>): void {
    this.feasts.set(data.rid, new Feast(data));
    hub.send('BarChange');
  }

  private forget(host: number): void {
    if (this.feasts.delete(host)) hub.send('BarChange');
  }

  private readonly reload = (): void => {
    void ask('C2S_DINNER_GET_DINNER_DATA', { rid: 0 }, { isQuiet: true });
    void ask('C2S_DINNER_GET_DISPATCH_DATA', {}, { isQuiet: true });
  };

  requestBarListInfo(): void {
    void ask('C2S_DINNER_GET_LIST', {}, { isQuiet: true });
  }

  /** Loads a feast. `QVBarMain` then opens it, if it is still running. */
  async requestBarInfo(rid: number): Promise<void> {
    const matches = ({ code, data }: Messages['S2C_DINNER_GET_DINNER_DATA']) =>
      code !== 0 || data?.rid === rid;
    const options = { matches, acceptedCodes: [unknown, isOver] };
    const reply = await ask('C2S_DINNER_GET_DINNER_DATA', { rid }, options);
    if (reply && !reply.data) this.feasts.get(rid)?.close();
  }

  /** Finds a feast by its host's id. */
  async requestBarBrief(rid: number): Promise<DinnerBrief | undefined> {
    const reply = await ask('C2S_DINNER_GET_DINNER_BRIEF', { rid });
    return reply?.brief ?? undefined;
  }

  async requestBarMsgInfo(): Promise<boolean> {
    return (await ask('C2S_DINNER_GET_HISTORY', {})) !== undefined;
  }

  /** Starts a feast, if the player has all ingredients. */
  async requestOpenBar(type: FeastType, hide: boolean): Promise<Feast | undefined> {
    if (!GameData.ItemProxy.hasEnoughItems(costOf(type))) {
      ports.toast('bar_50');
      return undefined;
    }
    const reply = await ask('C2S_DINNER_OPEN', { type: type.type, hide }, { reload: this.reload });
    return reply && this.own;
  }

  // Guests

  wasSent(heroID: number): boolean {
    return isSameWeek(this.sent.get(heroID) ?? 0, clock.now());
  }

  /** Heroes with the required rank, available ones first. */
  getCanDispatchHero(): HeroInfo[] {
    const promoted = GameData.HeroProxy.heroInfos.filter(({ peerageLv }) => peerageLv >= minRank());
    return sortBy(
      promoted,
      ({ heroID }) => Number(this.wasSent(heroID)),
      descending(({ attribute }) => attribute),
    );
  }

  /** Sends a hero to a free seat. Returns the host's gifts, or undefined if he wasn't seated. */
  async requestBarJoin(feast: Feast, pos: number, hero_id: number): Promise<ItemInfo[] | undefined> {
    const request = { rid: feast.hostId, pos, hero_id };
    const reply = await ask('C2S_DINNER_JOIN', request, { acceptedCodes: [unknown, seatTaken, isOver] });
    if (reply?.code === 0) {
      this.sent.set(hero_id, clock.now());
      (this.feasts.get(feast.hostId) ?? feast).sit(this.ownSeat(pos, hero_id));
      hub.send('BarChange');
      return reply.reward.map(({ id, num }) => itemInfo(id, num));
    }
    if (reply?.code === seatTaken) ports.toast('error_server_4503');
    if (!reply) this.reload();
    // The seat may be taken, or the feast over.
    await this.requestBarInfo(feast.hostId);
    return undefined;
  }

  private ownSeat(pos: number, hero_id: number): DinnerSeat {
    const { roleID: rid, name, member_id: head, lv, title_id } = GameData.UserProxy.userInfo;
    const combat = GameData.HeroProxy.getHero(hero_id)?.attribute ?? 0;
    return { rid, pos, time: clock.now(), name, head, hero_id, combat, lev: lv, title_id };
  }

  /** Claims the score of the player's own feast. Can be repeated: the server pays only once. */
  async requestBarGetReward(): Promise<number | undefined> {
    const reply = await ask('C2S_DINNER_GET_REWARD', {}, { reload: this.reload });
    if (!reply) return undefined;
    this.forget(GameData.UserProxy.userInfo.roleID);
    return reply.score;
  }

  getCreateBarTypeInfo(): readonly FeastType[] {
    return feastTypes.all;
  }
}
