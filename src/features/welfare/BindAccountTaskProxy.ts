import { ask } from '../../core/ask';
import { on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { LoginType } from '../../game/loginTypes';
import { bindingRewards } from './tables';

declare module '../../core/services' {
  interface Services {
    BindAccountTaskProxy: BindAccountTaskProxy;
  }
}

/** The gift for linking the account to a platform. */
export class BindAccountTaskProxy extends Service {
  got = false;

  override readonly initialRequests = { C2S_BIND_ACCOUNT_REWARD_STATUS: {} };
  protected override on = on({
    S2C_BIND_ACCOUNT_REWARD_STATUS: ({ code, got }) => {
      if (code === 0) this.got = got !== 0;
    },
    S2C_GET_BIND_ACCOUNT_REWARD: ({ code }) => {
      if (code === 0) this.got = true;
    },
  });

  get rewards(): ItemInfo[] {
    return bindingRewards();
  }

  get wasBind(): boolean {
    const { loginType } = GameData.LoginProxy;
    return loginType === LoginType.Facebook || loginType === LoginType.GooglePlay;
  }

  get canGet(): boolean {
    return !this.got && this.wasBind;
  }

  /** Whether the gift can be taken, or could be after linking the account. Only guests can link theirs. */
  get isOffered(): boolean {
    return !this.got && (this.wasBind || GameData.LoginProxy.loginType === LoginType.Quick);
  }

  get isOver(): boolean {
    return this.got && this.wasBind;
  }

  requestStatus(): void {
    this.refetch();
  }

  /** Returns whether the gift was granted. */
  async requestGet(): Promise<boolean> {
    if (!this.canGet) return false;
    const reply = await ask('C2S_GET_BIND_ACCOUNT_REWARD', {}, { reload: () => this.requestStatus() });
    return reply !== undefined;
  }
}
