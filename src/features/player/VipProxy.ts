/*
 * Copies each VIP notice from the server into the shared user info, then announces the new level
 * together with the old one.
 */
import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';

declare module '../../core/services' {
  interface Services {
    VipProxy: VipProxy;
  }
}

/** Follows the player's VIP rank. */
export class VipProxy extends Service {
  protected override on = on({
    S2C_VIP_NOTIFY: ({ vip_lev, vip_exp }) => {
      const { userInfo } = GameData.UserProxy;
      // Read before the assignment below overwrites it.
      const before = userInfo.vipLevel;
      Object.assign(userInfo, { vipLevel: vip_lev, vipExp: vip_exp });
      hub.send('VipChange', vip_lev, before);
    },
  });
}
