/*
 * Handles everything a player without an alliance can do to get one, and the ranking to choose
 * from. Each action first checks what is known locally, then asks the server, and changes state
 * only after a usable reply. Most of that state lives in `ClanProxy`; only the ranking is kept
 * here. Ranking rows arrive as pushed messages, which also fill the shared cache of alliances.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sanitizeLine } from '../../core/texts';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { faultOfDeclaration, faultOfName, refusals } from './rules';
import { allianceSettings } from './tables';

declare module '../../core/services' {
  interface Services {
    ClanJoinProxy: ClanJoinProxy;
  }
}

/**
 * Used both to request the ranking and to recognise its replies, so the two have to agree.
 */
const allianceRanking = 4;
const maxRanked = 200;

/** Founding, joining and ranking of alliances. */
export class ClanJoinProxy extends Service {
  /** Ids of the server's alliances, best first, and the place of the player's own, from 0; -1 for none. */
  ranking: readonly number[] = [];
  ownPlace = -1;

  protected override on = on({
    S2C_RANK_RET: ({ rank_type, begin_idx, objs, self_rank }) => {
      if (rank_type !== allianceRanking) return;
      // A page replaces everything from its first place on. With 100 ids held, a page of 50 from
      // place 50 gives 100 again, while the same page from place 0 leaves just its own 50.
      this.ranking = [...this.ranking.slice(0, begin_idx), ...objs.map((row) => this.takeRanked(row))];
      this.ownPlace = self_rank;
    },
  });

  private takeRanked({ id, name, lv, data, str_data }: GlobalRankObj): number {
    // The values are told apart by position alone: the third is skipped, and absent ones count as
    // 0.
    const [exp = 0, battleValue = 0, , memberNumber = 0] = data;
    // Updates the cached record in place. The member count is set without any members being
    // loaded, which lets `isFull` work for a ranked alliance.
    Object.assign(GameData.ClanProxy.getClan(id), {
      name,
      lv,
      exp,
      battleValue,
      memberNumber,
      masterName: str_data[0] ?? '',
    });
    return id;
  }

  async createClan(wish: string, words: string, autoJoin: boolean): Promise<boolean> {
    const { foundingVip, foundingPrice, maxNameLength } = allianceSettings();
    // Cleaned before the checks, so that the checked texts are exactly those that are sent.
    const [name, declaration] = [sanitizeLine(wish), sanitizeLine(words)];
    const fault = faultOfName(name) ?? faultOfDeclaration(declaration);
    if (fault) ports.toast(fault, { number: maxNameLength });
    else if (GameData.UserProxy.userInfo.vipLevel < foundingVip) ports.toast('clan_17', [foundingVip]);
    else if (GameData.ItemProxy.hasEnoughItem('emoney', foundingPrice, 'clan_18')) {
      const request = { name, declaration, vx: '', qq: '', is_auto: autoJoin ? 1 : 0 };
      const reply = await ask('C2S_LEAGUE_CREATE_REQ', request, {
        refusalPhrases: { [refusals.nameTaken]: 'clanName_1' },
      });
      if (!reply?.data) return false;
      GameData.ClanProxy.enter(reply.data);
      return true;
    }
    return false;
  }

  /**
   * Reading this shows a message if the answer is no, so read it once per attempt.
   */
  private get canJoin(): boolean {
    if (GameData.ClanProxy.clanID !== 0) ports.toast('clan_21');
    else if (GameData.ClanProxy.getFreezeCountDown() > 0) ports.toast('clan_117');
    else return true;
    return false;
  }

  /** Applies to an alliance. An open one admits the player at once. */
  async applyAddClan(id: number): Promise<void> {
    const { maxApplications } = allianceSettings();
    // A function, because the resync below replaces the list and the count has to be taken again.
    const hasAskedAll = () => GameData.ClanProxy.applyClans.length >= maxApplications;
    // Some applications may have been declined meanwhile.
    if (hasAskedAll()) await GameData.ClanProxy.resync(true);
    // Has to follow the resync, which may change both the membership and the time of leaving.
    if (!this.canJoin) return;
    if (hasAskedAll()) return ports.toast('clan_22');
    if (GameData.ClanProxy.getClan(id).isFull) return ports.toast('clan_23');
    const options = { acceptedCodes: [refusals.isGone], reload: GameData.ClanProxy.resync };
    const reply = await ask('C2S_LEAGUE_JOIN_REQ', { league_id: id }, options);
    if (!reply) return;
    // The player is a member already; fetching the record sets `clanID` and clears the
    // applications.
    if (reply.is_join) return void (await GameData.ClanProxy.requestInfos(false));
    // An alliance that is gone leaves the ranking; otherwise the set keeps a repeated id from
    // being listed twice.
    if (reply.code === refusals.isGone) this.ranking = this.ranking.filter((each) => each !== id);
    else GameData.ClanProxy.applyClans = [...new Set([...GameData.ClanProxy.applyClans, id])];
    ports.toast(reply.code === refusals.isGone ? 'clan_122' : 'clan_42');
    hub.send('ClanChange');
  }

  async joinAnyClan(): Promise<void> {
    if (!this.canJoin) return;
    if (await ask('C2S_LEAGUE_RANDOM_JOIN_REQ', {}, { reload: GameData.ClanProxy.resync }))
      await GameData.ClanProxy.requestInfos(false);
  }

  async cancelAddClan(id: number): Promise<void> {
    if (!GameData.ClanProxy.applyClans.includes(id)) return ports.toast('clan_24');
    if (!(await ask('C2S_LEAGUE_DELETE_JOIN_REQ', { league_id: id }, { reload: GameData.ClanProxy.resync })))
      return;
    GameData.ClanProxy.applyClans = GameData.ClanProxy.applyClans.filter((each) => each !== id);
    hub.send('ClanChange');
  }

  /** Loads an alliance. Shows a message and returns false if there is none. */
  async findClan(id: number): Promise<boolean> {
    const reply = await ask('C2S_LEAGUE_INFO_REQ', { league_id: id });
    if (reply?.league_id === 0) ports.toast('clan_54');
    // False without the message above if there was no reply at all.
    return !!reply?.league_id;
  }

  requestRanking(): Promise<unknown> {
    // The rows aren't taken from this promise but from the `S2C_RANK_RET` handler.
    return GameData.RankingProxy.requestRanking(allianceRanking, {
      count: maxRanked,
      self: GameData.ClanProxy.clanID,
    });
  }
}
