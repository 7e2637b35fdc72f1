import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { sortBy } from '../../core/sort';
import { type Title, titles } from './tables';

declare module '../../core/services' {
  interface Services {
    TitleProxy: TitleProxy;
  }
}

/** The player's titles. */
export class TitleProxy extends Service {
  /** Expiry times; 0 means never. */
  private readonly ends = new Map<number, number>();

  override readonly initialRequests = { C2S_TITLE_INFO: {} };
  protected override on = on({
    S2C_TITLE_INFO: ({ code, titles: held }) => {
      if (code !== 0) return;
      this.ends.clear();
      for (const { title_id, expire_time } of held) this.ends.set(title_id, expire_time);
    },
    S2C_WEAR_TITLE: ({ code, title_id }) => {
      if (code !== 0) return;
      GameData.UserProxy.userInfo.title_id = title_id;
      hub.send('ChangeRole');
    },
  });

  requestInfos(): void {
    this.refetch();
  }

  getTitleInfo(id: number): Title | undefined {
    return titles.get(id);
  }

  /** Titles to list, whether the player has them or not. */
  getTitleIdList(): number[] {
    const shown = titles.all.filter((title) => title.show_type !== 0);
    return sortBy(
      shown,
      (title) => title.type,
      (title) => title.title_id,
    ).map((title) => title.title_id);
  }

  /** Expiry time, 0 for never; undefined if the player doesn't have the title. */
  endOf(id: number): number | undefined {
    return this.ends.get(id);
  }

  getTitleIsExist(id: number): boolean {
    const end = this.ends.get(id);
    return end !== undefined && (end === 0 || end > clock.now());
  }

  /** Puts on a title; 0 takes off the current one. */
  async sendTitleUse(id: number): Promise<boolean> {
    const oId = GameData.UserProxy.userInfo.title_id;
    if (!(await ask('C2S_WEAR_TITLE', { title_id: id }))) return false;
    if (id === 0) ports.toast('title_7');
    else ports.open('UI_ItemCHSuccess', { oId });
    return true;
  }
}
