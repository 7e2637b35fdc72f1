/*
 * Tells whether the player can gain a rank, requests it and announces what comes with it. Incoming
 * experience can open the rank-up announcement, and a mark stored per role keeps it from
 * repeating. A level change clears that mark and sends events for the heroes and beauties of the
 * ranks gained. The data of a rank is merged from two tables, while other features supply the
 * grants that its description mentions.
 */
import { ask } from '../../core/ask';
import { hub, on } from '../../core/hub';
import type { TextValues } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { storage } from '../../core/storage';
import { clamp } from '../../engine/geometry';
import { itemKey } from '../../game/items';
import { levelCaps, levels } from './tables';
import '../../core/reminders';

declare module '../../core/services' {
  interface Services {
    LevelProxy: LevelProxy;
  }
}

type OfLevel = (level: number) => number;

const markKey = 'upGradeMark';

/** Older versions stored the mark per device, not per role. */
function migrateOldMark(): void {
  const old = storage.store.getItem(markKey);
  if (old === null) return;
  // Later calls find nothing and return early, so just the first role to get here inherits the old
  // mark.
  storage.store.removeItem(markKey);
  storage.ofRole.set(markKey, old === 'true');
}

/** Ranks at court. */
export class LevelProxy extends Service {
  /** What a level grants in other features. Set by them. */
  readonly grants: Record<'affairs' | 'wages', OfLevel> = { affairs: () => 0, wages: () => 0 };

  /** True while a rank-up request is pending. */
  private isRankingUp = false;

  protected override on = on({
    S2C_SYNC_NUM: ({ nums }) => {
      const hasEarned = nums.some(({ num_type }) => itemKey(num_type) === 'exp');
      // Outside the main scene nothing is marked, so a later change of experience can still
      // announce the rank.
      if (hasEarned && ports.isOpen('UI_MAINSCENE')) this.announceRankUp();
    },
    UserLvInit: migrateOldMark,
    UserLvChange: (level, before) => this.announceNewcomers(level, before),
  });

  override start(): void {
    const changes = ['S2C_ROLE_INFO', 'S2C_SYNC_NUM', 'UserLvChange'] as const;
    GameData.ReminderProxy.registerCommand('UserUp1', () => this.canUpLv(), changes);
  }

  /**
   * Relies on the table being in ascending order of level; an empty table gives 0.
   */
  get maxLv(): number {
    return levels.all.at(-1)?.lv ?? 0;
  }

  /** Levels outside the range return the first or the last rank. */
  getLvConfig(level: number) {
    // With 12 as the highest level, 15 becomes 12 and -1 becomes 0. The table needs a row for
    // every level in between, while missing caps count as 0.
    const lv = clamp(level, 0, this.maxLv);
    const { business_num = 0, agriculture_num = 0, soldiers_num = 0 } = levelCaps.get(lv) ?? {};
    return {
      ...levels.get(lv)!,
      businessNum: business_num,
      agricultureNum: agriculture_num,
      soldiersNum: soldiers_num,
    };
  }

  getLvTemplates(level: number) {
    return this.getLvConfig(level);
  }

  getCurLvConfig() {
    return this.getLvConfig(GameData.UserProxy.userInfo.lv);
  }

  isMaxLv(level = GameData.UserProxy.userInfo.lv): boolean {
    return level >= this.maxLv;
  }

  canUpLv(): boolean {
    // The `exp` of the current rank is the price of leaving it: if its row says 500, then 500
    // points are enough.
    return !this.isMaxLv() && GameData.UserProxy.userInfo.exp >= this.getCurLvConfig().exp;
  }

  /** Describes what a level grants, for `label.say`. */
  getDescribe(level: number): [text: string, values: TextValues] {
    const { hero_id, businessNum, agricultureNum, soldiersNum, description } = this.getLvConfig(level);
    const caps = [
      businessNum,
      agricultureNum,
      soldiersNum,
      this.grants.affairs(level),
      this.grants.wages(level),
    ];
    // The name of a single hero comes first and shifts the other values by one place, so the
    // placeholders in the description must match. With no hero or several, the list starts with
    // `businessNum`.
    const heroes = hero_id.length === 1 ? [GameData.HeroProxy.getHeroTemplate(hero_id[0]!)?.name ?? ''] : [];
    return [description, [...heroes, ...caps]];
  }

  async onUpgrade(): Promise<void> {
    if (this.isRankingUp) return;
    if (!this.canUpLv()) {
      ports.toast('userUpgrade_7');
      return;
    }
    this.isRankingUp = true;
    await ask('C2S_ROLE_LVUP_REQ', {}, { reload: () => GameData.UserProxy.requestInfos() });
    this.isRankingUp = false;
  }

  /** Announces the heroes and beauties of new ranks. */
  private announceNewcomers(level: number, before: number): void {
    // Lets the next rank be announced again.
    storage.ofRole.set(markKey, false);
    const levelUp = 2;
    // Going from 3 to 5 announces the newcomers of 4 and 5. A lower level announces nothing.
    for (let lv = before + 1; lv <= level; lv++) {
      const { hero_id, beauty_id } = this.getLvConfig(lv);
      for (const id of hero_id) hub.send('GetNewHero', id, { isAtOnce: false, way: levelUp });
      if (beauty_id) hub.send('GetNewBeauty', beauty_id, { way: levelUp });
    }
  }

  /** Announces once that the player can rank up. */
  announceRankUp(): void {
    if (this.isRankingUp || storage.ofRole.get(markKey, false) || !this.canUpLv()) return;
    storage.ofRole.set(markKey, true);
    ports.open('UI_PropBox');
  }
}
