/*
 * Holds the player's palace data and the lords of the halls, and carries out the daily bow that
 * pays wages. Server replies fill both stores, first through `initialRequests` and later through
 * `requestLords` or the reload handed to a bow. A successful bow changes the local state itself,
 * without asking for the data again. NEW_DAY_COME then makes the next bow possible.
 */
import { ask } from '../../../core/ask';
import { clock } from '../../../core/clock';
import { on } from '../../../core/hub';
import { GameData, Service } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import type { ItemInfo } from '../../../game/items';
import { ModuleID, moduleSettings } from '../../../game/modules';
import type { MsgPalaceTitle, UserPalace } from '../../../net/protocol/messages';
import { houses, isPalaceTitle, wageOf } from './tables';

declare module '../../../core/services' {
  interface Services {
    ImperialProxy: ImperialProxy;
  }
}

/** The holder of a hall, until the title expires. */
export interface Lord extends MsgPalaceTitle {
  readonly rid: number;
}

/** The palace: its lords, and the daily bow that pays the wages. */
export class ImperialProxy extends Service {
  /**
   * Undefined until the first reply, and again if a reply has no data; `canBow` is false and `hot`
   * is 0 meanwhile.
   */
  private own: UserPalace | undefined;
  private readonly lords = new Map<number, Lord[]>();

  override readonly initialRequests = { C2S_USER_PALACE_REQ: {}, C2S_GLOBAL_PALACE_REQ: {} };
  protected override on = on({
    S2C_USER_PALACE_RET: ({ data }) => {
      this.own = data ?? undefined;
    },
    S2C_GLOBAL_PALACE_RET: ({ map_title_info }) => {
      // Replaces the lords of the titles named in the message; other titles keep theirs.
      for (const [title, { map_info }] of Object.entries(map_title_info)) {
        // Object keys are strings, so the rid is turned into a number before it's stored with the
        // lord.
        const lords = Object.entries(map_info).map(([rid, lord]) => ({ ...lord, rid: Number(rid) }));
        this.lords.set(
          Number(title),
          sortBy(
            lords,
            descending(({ rid }) => rid),
          ),
        );
      }
    },
    NEW_DAY_COME: () => {
      if (this.own) this.own.is_receive = false;
    },
  });

  override start(): void {
    // Passes title 0, so the amount depends on the level and not on the title worn.
    GameData.LevelProxy.grants.wages = (level) => wageOf(0, level).amount;
    // Lists the messages that can change `canBow`: new data, a bow, and a new day.
    GameData.ReminderProxy.registerCommand('Imperial', () => this.canBow, [
      'S2C_USER_PALACE_RET',
      'S2C_RECEIVE_REWARD_RET',
      'NEW_DAY_COME',
    ]);
  }

  private requestInfos(): void {
    void ask('C2S_USER_PALACE_REQ', {}, { isQuiet: true });
    void ask('C2S_GLOBAL_PALACE_REQ', {}, { isQuiet: true });
  }

  async requestLords(): Promise<boolean> {
    return (await ask('C2S_GLOBAL_PALACE_REQ', {})) !== undefined;
  }

  /** Once a day. */
  get canBow(): boolean {
    // Compares with `false` strictly: without data the result must be false, not an invitation to
    // bow.
    return this.own?.is_receive === false;
  }
  /** The player's popularity. */
  get hot(): number {
    return this.own?.hot ?? 0;
  }

  /** Sorted by number. */
  get halls() {
    return sortBy(
      houses.all.filter(({ icon1 }) => icon1 > 0),
      ({ icon1 }) => icon1,
    );
  }

  /** Excludes expired titles. */
  lordsOf(title: number): Lord[] {
    const isThere = ({ title: grant }: Lord) => {
      const end = grant?.data?.expire_time ?? 0;
      // An end of 0, also used when no end is given, means the title doesn't expire. Otherwise the
      // lord is gone as soon as the clock reaches it.
      return end === 0 || end > clock.now();
    };
    return (this.lords.get(title) ?? []).filter(isThere);
  }

  /** Name of the player's palace title, if one is worn. */
  get wornTitle(): string | undefined {
    const { title_id } = GameData.UserProxy.userInfo;
    return isPalaceTitle(title_id) ? GameData.TitleProxy.getTitleInfo(title_id)?.name1 : undefined;
  }
  get wage(): ItemInfo {
    const { title_id, lv } = GameData.UserProxy.userInfo;
    return wageOf(title_id, lv);
  }

  /** Bows to a lord or to an empty hall. Returns whether the wages were paid. */
  async bow(title: number, lord: Lord | undefined): Promise<boolean> {
    // A rid of 0 tells the server that the hall is empty.
    const request = { target_rid: lord?.rid ?? 0, target_title_id: title };
    const reply = await ask('C2S_RECEIVE_REWARD_REQ', request, { reload: () => this.requestInfos() });
    // Without a reply nothing changes locally, so the bow remains open unless newer data says
    // otherwise.
    if (!reply) return false;
    if (this.own) this.own.is_receive = true;
    // `lordsOf` hands out the stored objects, so raising this one also updates the store, unless a
    // newer message has replaced it.
    if (lord) lord.hot += moduleSettings(ModuleID.Imperial).data2;
    return true;
  }
}
