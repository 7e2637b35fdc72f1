/*
 * Keeps the list of players whom the user has blocked, and tells the rest of the app when it
 * changes. The server's list replaces the local one as a whole, while adding and removing change
 * it only after the request has succeeded. Each of these ways ends in `show`, which stores the
 * list and sends the event.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { PlayerInfo } from '../profiles/PlayerProxy';
import { maxBlocked } from './rules';

declare module '../../core/services' {
  interface Services {
    BlackProxy: BlackProxy;
  }
}

declare module '../../core/events' {
  interface AppEvents {
    /** A player was blocked or unblocked. */
    BlackChange: [];
  }
}

export interface BlackInfo {
  readonly id: number;
  readonly name: string;
  readonly serverID: number;
}

export class BlackProxy extends Service {
  blackPlayers: readonly BlackInfo[] = [];

  override readonly initialRequests = { C2S_BLACKLIST_REQ: {} };
  protected override on = on({
    S2C_BLACKLIST_RET: ({ data }) => {
      const blocked = Object.values(data?.map_obj ?? {});
      this.show(blocked.map(({ rid, name, server_id }) => ({ id: rid, name, serverID: server_id })));
    },
  });

  /**
   * Lends `block` to the PlayerProxy, bound to this service.
   */
  override start(): void {
    GameData.PlayerProxy.actions.block = (player) => this.block(player);
  }

  isBlocked(roleID: number): boolean {
    return this.blackPlayers.some(({ id }) => id === roleID);
  }

  /**
   * A full list is reported first, even if the player is already on it. Both cases return false
   * without a request.
   */
  private async block(player: PlayerInfo): Promise<boolean> {
    const isFull = this.blackPlayers.length >= maxBlocked();
    if (isFull || this.isBlocked(player.rid)) {
      ports.toast(isFull ? 'blackList_10' : 'blackList_9');
      return false;
    }
    return this.addBlack(player);
  }

  /**
   * Checks neither the limit nor duplicates; `block` does that before calling it.
   */
  async addBlack({ rid, name, server_id: serverID }: PlayerInfo): Promise<boolean> {
    if (!(await ask('C2S_BLACKLIST_ADD_REQ', { rid }, { reload: this.reload }))) return false;
    this.show([...this.blackPlayers, { id: rid, name, serverID }]);
    ports.toast('blackList_6');
    return true;
  }

  async clearBlack(rid: number): Promise<void> {
    if (!(await ask('C2S_BLACKLIST_REMOVE_REQ', { rid }, { reload: this.reload }))) return;
    this.show(this.blackPlayers.filter(({ id }) => id !== rid));
    ports.toast('blackList_7');
  }

  async clearArrBlack(): Promise<void> {
    if (!(await ask('C2S_BLACKLIST_CLEAR_ALL_REQ', {}, { reload: this.reload }))) return;
    this.show([]);
    ports.toast('blackList_8');
  }

  /**
   * An arrow function, because it is handed to `ask` without its object.
   */
  private readonly reload = (): void => this.refetch({ isQuiet: true });

  /**
   * Stores the list before sending the event, so that listeners already read the new one.
   */
  private show(players: readonly BlackInfo[]): void {
    this.blackPlayers = players;
    hub.send('BlackChange');
  }
}
