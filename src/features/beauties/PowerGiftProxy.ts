/*
 * Claims each gift whose power the player has reached, checking on a change of power and on the
 * return to the main scene. A claimed beauty is passed on through `GetNewBeauty`.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { GameData, Service } from '../../core/services';
import { powerGifts } from './tables';

declare module '../../core/services' {
  interface Services {
    PowerGiftProxy: PowerGiftProxy;
  }
}

/** The server may calculate less power than the client. */
const notStrongEnough = 2002;

/** Beauties that join when the player has enough power. */
export class PowerGiftProxy extends Service {
  /** Ids of gifts claimed or requested; undefined until loaded. */
  private claimed: Set<number> | undefined;

  override readonly initialRequests = { C2S_COMBAT_GIFT_GET_DATA: {} };
  protected override on = on({
    S2C_COMBAT_GIFT_GET_DATA: ({ code, get_reward }) => {
      if (code === 0) this.claimed = new Set(get_reward);
    },
    BattleValueChange: () => this.claim(),
    BackToMainScene: () => this.claim(),
  });

  private requestInfos(): void {
    this.refetch({ isQuiet: true });
  }

  private claim(): void {
    const { battlevalue } = GameData.UserProxy.userInfo;
    for (const { id, power, beauty_id } of powerGifts.all) {
      // Until the server's list has arrived, `claimed` is undefined and nothing is requested.
      if (power > battlevalue || !this.claimed || this.claimed.has(id)) continue;
      // Marked before the request, so further power changes don't ask for the same gift again.
      this.claimed.add(id);
      void this.ask(id, beauty_id);
    }
  }

  private async ask(id: number, beauty: number): Promise<void> {
    const reply = await ask(
      'C2S_COMBAT_GIFT_GET_GIFT',
      { id },
      { isQuiet: true, acceptedCodes: [notStrongEnough], reload: () => this.requestInfos() },
    );
    // If the server counts too little power, the id is released and a later check tries again.
    // Without a reply it stays marked until a new list replaces the set.
    if (reply?.code === 0) hub.send('GetNewBeauty', beauty);
    else if (reply) this.claimed?.delete(id);
  }
}
