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

/** What is known of a player, the own one or another. */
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
  /** The worn title; 0 for none. */
  readonly title: number;
  readonly titles: readonly number[];
  /** The name of the alliance; empty for none. */
  readonly family: string;
  readonly familyID: number;
  readonly league_job: number;
  readonly intimacy: number;
  /** 0 for none. */
  readonly chapter: number;
  readonly chapterLvId: number;
  readonly hot: number;
}

/** How long what the server has told of a player counts as new. */
const freshFor = 60_000;

/** Whether the profile closes then. */
type Act = (player: PlayerInfo) => boolean | Promise<boolean>;

/** The other players that the client has met. */
export class PlayerProxy extends Service {
  /** What can be done with a player from his profile. A feature puts its own in place; until then there is no button. */
  readonly acts: Partial<Record<'block' | 'report' | 'chat', Act>> = {};
  private readonly players = new Map<number, { info: PlayerInfo; toldAt: number }>();
  private readonly asked = new Map<number, Promise<unknown>>();

  protected override on = on({
    S2C_MESSAGE_ROLE_RET: (role) => {
      this.players.set(role.role_id, { info: infoOf(role), toldAt: clock.now() });
    },
    ChangeRole: () => this.players.delete(GameData.UserProxy.userInfo.roleID),
  });

  /** What is known of somebody already. */
  getPlayer(roleID: number): PlayerInfo | undefined {
    return this.players.get(roleID)?.info;
  }

  /** What is known of somebody, asked anew when it is older than a minute; nothing without an answer. */
  async getDetails(roleID: number, serverID?: number, isQuiet = false): Promise<PlayerInfo | undefined> {
    const known = this.players.get(roleID);
    if (known && clock.now() - known.toldAt <= freshFor) return known.info;
    const question =
      this.asked.get(roleID) ?? this.request(roleID, serverID ?? known?.info.server_id, isQuiet);
    return (await question) ? this.getPlayer(roleID) : undefined;
  }

  private request(
    role_id: number,
    server_id = GameData.UserProxy.userInfo.serverID,
    isQuiet = false,
  ): Promise<unknown> {
    const matches = (reply: Messages['S2C_MESSAGE_ROLE_RET']) => reply.role_id === role_id;
    const question = ask('C2S_MESSAGE_ROLE_REQ', { server_id, role_id }, { matches, isQuiet });
    this.asked.set(role_id, question);
    void question.then(() => this.asked.delete(role_id));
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
