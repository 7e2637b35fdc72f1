/*
 * Turns events of the game into reports for the native app. Opened screens and level changes
 * arrive through the hub, and other code calls track() or submitExtraData() directly. The role's
 * data is read anew for each report, so no copy here can become stale. Reports are sent without
 * waiting for an answer.
 */
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { UIID } from '../../ui/registry';

/**
 * Merges the service into the shared interface, which gives GameData.StatisticProxy its type. It
 * has no effect at runtime.
 */
declare module '../../core/services' {
  interface Services {
    StatisticProxy: StatisticProxy;
  }
}

/** Progress events, sent when a screen opens. */
const milestones: Partial<Record<UIID, readonly [event: string, data: string]>> = {
  UI_ONLINEUPDATE: ['3001', 'open'],
  UI_LOGIN: ['3003', 'login_view'],
  UI_CREATEROLE: ['3005', 'create_role'],
  UI_MAINSCENE: ['3004', 'enter_game'],
};

/** Occasions on which the role's data is sent. */
export const DataType = { Connect: 1, CreateRole: 2, Loading: 3, LevelUp: 4, Exit: 5 } as const;

/**
 * Without the `u` flag, the pattern matches single UTF-16 units, so both halves of an emoji are
 * removed, and a lone half too.
 */
const surrogates = /[\ud800-\udfff]/g;
/**
 * Rounds down: 1999 milliseconds become 1 second.
 */
const inSeconds = (milliseconds: number) => Math.floor(milliseconds / 1000);

/** For reports before the game has loaded. */
const noRole = { roleID: 0, name: '', createTime: 0, lv: 1, emoney: 0, vipLevel: 0 };

/**
 * Both times are in milliseconds here; submitExtraData() converts them to seconds for the app.
 */
interface CommonData {
  serverID: number;
  serverName: string;
  roleID: number;
  roleName: string;
  createRoleTime: number;
  lv: number;
  lvUpTime: number;
  money: number;
  vip: number;
}

/** Reports statistics to the native app, if there is one. */
export class StatisticProxy extends Service {
  protected override on = on({
    OnViewOpened: (id) => {
      const milestone = milestones[id];
      // A screen may cause both kinds of report: UI_CREATEROLE sends its milestone and then the
      // role's data, while UI_MAINCITYLOADING has no milestone.
      if (milestone) this.track(...milestone);
      if (id === 'UI_CREATEROLE') this.submitExtraData(DataType.CreateRole);
      if (id === 'UI_MAINCITYLOADING') this.submitExtraData(DataType.Loading);
    },
    UserLvChange: () => this.submitExtraData(DataType.LevelUp),
  });

  track(event_id: string, event_data: string): void {
    void GameData.NativeBridgeProxy.send('SendTrackerEvent', { event_id, event_data });
  }

  /** The role and its server. */
  get commonData(): CommonData {
    // Tests for the service's presence first, since the login reports before the game has added
    // it.
    const role = 'UserProxy' in GameData ? GameData.UserProxy.userInfo : noRole;
    const { roleID, name, createTime, lv, emoney, vipLevel } = role;
    return {
      serverID: GameData.LoginProxy.home.serverID,
      serverName: GameData.LoginProxy.admittedBy,
      roleID,
      // Some receivers can't handle characters outside the basic multilingual plane.
      roleName: name.replace(surrogates, ''),
      createRoleTime: createTime,
      lv,
      lvUpTime: clock.now(),
      money: emoney,
      vip: vipLevel,
    };
  }

  submitExtraData(data_type: number): void {
    const role = this.commonData;
    void GameData.NativeBridgeProxy.send('submitExtraData', {
      data_type,
      server_id: role.serverID,
      server_name: role.serverName,
      role_id: role.roleID,
      role_name: role.roleName,
      create_role_time: inSeconds(role.createRoleTime),
      role_lv: role.lv,
      lv_up_time: inSeconds(role.lvUpTime),
      money: role.money,
      vip: role.vip,
    });
  }
}
