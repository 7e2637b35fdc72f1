import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { Messages } from '../../net/protocol/messages';

declare module '../../core/services' {
  interface Services {
    PlayerProxy: PlayerProxy;
  }
}

/** The profile of any player. */
export interface PlayerInfo {
  readonly rid: number;
  readonly server_id: number;
  readonly name: string;
  readonly lv: number;
  readonly exp: number;
  readonly vip: number;
  readonly member_id: number;
  readonly force: number;
  readonly brains: number;
  readonly politics: number;
  readonly charm: number;
  readonly battlevalue: number;
  /** The title that is worn; 0 means none. */
  readonly title: number;
  readonly titles: readonly number[];
  /** Name of the alliance; empty if there is none. */
  readonly family: string;
  readonly familyID: number;
  readonly league_job: number;
  readonly intimacy: number;
  /** 0 means none. */
  readonly chapter: number;
  readonly chapterLvId: number;
  readonly hot: number;
}

/** In ms. Profiles older than this are loaded again. */
const maxAge = 60_000;

/** Returns whether the profile closes afterwards. */
type ProfileAction = (player: PlayerInfo) => boolean | Promise<boolean>;

/** Profiles of players, cached for a minute. */
export class PlayerProxy extends Service {
  /** Actions on the profile, set by features. Actions that aren't set have no button. */
  readonly actions: Partial<Record<'block' | 'chat', ProfileAction>> = {};
  private readonly players = new Map<number, { info: PlayerInfo; receivedAt: number }>();
  private readonly requests = new Map<number, Promise<unknown>>();

  protected override on = on({
    S2C_MESSAGE_ROLE_RET: (role) => {
      this.players.set(role.role_id, { info: infoOf(role), receivedAt: clock.now() });
    },
    ChangeRole: () => this.players.delete(GameData.UserProxy.userInfo.roleID),
  });

  /** The cached profile, whatever its age. */
  getPlayer(roleID: number): PlayerInfo | undefined {
    return this.players.get(roleID)?.info;
  }

  /** Returns a profile that is at most a minute old; undefined on failure. */
  async getDetails(roleID: number, serverID?: number, isQuiet = false): Promise<PlayerInfo | undefined> {
    const known = this.players.get(roleID);
    if (known && clock.now() - known.receivedAt <= maxAge) return known.info;
    const question =
      this.requests.get(roleID) ?? this.request(roleID, serverID ?? known?.info.server_id, isQuiet);
    return (await question) ? this.getPlayer(roleID) : undefined;
  }

  private request(
    role_id: number,
    server_id = GameData.UserProxy.userInfo.serverID,
    isQuiet = false,
  ): Promise<unknown> {
    const matches = (reply: Messages['S2C_MESSAGE_ROLE_RET']) => reply.role_id === role_id;
    const question = ask('C2S_MESSAGE_ROLE_REQ', { server_id, role_id }, { matches, isQuiet });
    this.requests.set(role_id, question);
    void question.then(() => this.requests.delete(role_id));
    return question;
  }
}

function infoOf(role: Messages['S2C_MESSAGE_ROLE_RET']): PlayerInfo {
  const { force = 0, intelligence: brains = 0, politics = 0, charm = 0 } = role.attr ?? {};
  return {
    rid: role.role_id,
    server_id: role.server_id,
    name: role.name,
    lv: role.lv,
    exp: role.exp,
    vip: role.vip,
    member_id: role.member_id,
    ...{ force, brains, politics, charm, battlevalue: force + brains + politics + charm },
    title: role.cur_title,
    titles: role.title_list,
    family: role.league_name,
    familyID: role.league_id,
    league_job: role.league_job,
    intimacy: role.favor,
    chapter: role.chapter_id,
    chapterLvId: role.lv_id,
    hot: role.hot,
  };
}
