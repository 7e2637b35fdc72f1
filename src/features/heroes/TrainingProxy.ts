import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { MiracleType } from '../../game/miracleTypes';
import type { HeroInfo } from './HeroInfo';
import { allowsMiracle, SkillType } from './rules';
import { levelCosts, peerages, skillLevels } from './tables';

declare module '../../core/services' {
  interface Services {
    TrainingProxy: TrainingProxy;
  }
}

/** Refetches the state after a refusal or an unknown outcome. */
const reload = () => {
  GameData.HeroProxy.requestInfos();
  GameData.MiracleProxy.requestMiracleData();
};

/**
 * Raises heroes: levels for money, skills for experience, ranks for items. Levels and skills change with the
 * tap, before the server replies.
 */
export class TrainingProxy extends Service {
  private readonly levelUps = new Batch(this.scope, {
    send: (levels, heroID: number) => this.sendLevels(heroID, levels),
    reload,
    snapshotEvent: 'S2C_HEROS_RET',
  });
  private readonly skillUps = new Batch(this.scope, {
    send: (levels, heroID: number, skill: SkillType) => this.sendSkill(heroID, skill, levels),
    reload,
    snapshotEvent: 'S2C_HEROS_RET',
    debounce: 0.5,
  });
  /** Levels at which heroes had a miracle that hasn't been sent to the server. */
  private readonly miracles = new Map<number, number[]>();

  protected override on = on({
    S2C_HERO_LVUP_RET: ({ code }) => {
      if (code === 0) return;
      ports.close('UI_HERODETAIL');
      ports.close('UI_HEROLIST');
    },
  });

  override start(): void {
    const { ReminderProxy } = GameData;
    const changes = ['S2C_HEROS_RET', 'HeroAttributeChange'] as const;
    ReminderProxy.registerCommand(
      'SkillLvUp',
      ({ heroID }) => Object.values(SkillType).filter((skill) => this.canUpSkill(heroID, skill)).length,
      changes,
    );
    ReminderProxy.registerCommand('Peerage', ({ heroID }) => this.canUpPeerage(heroID), [
      ...changes,
      'ItemChange',
    ]);
  }

  /** Whether the hero's rank allows more levels. */
  canUpgrade(heroID: number): boolean {
    const hero = GameData.HeroProxy.getHero(heroID);
    return hero !== undefined && hero.heroLv < (peerages.get(hero.peerageLv)?.hero_lv_max ?? 0);
  }

  /** Total cost of the next level. */
  getUpLvCostNum(heroLv: number): number {
    return levelCosts.get(heroLv)?.cost ?? 0;
  }

  /** Remaining cost of the next level. */
  getCostMoney(heroID: number): number {
    const { heroLv = 0, keepMoney = 0 } = GameData.HeroProxy.getHero(heroID) ?? {};
    return this.getUpLvCostNum(heroLv) - keepMoney;
  }

  /** Remaining cost of several levels, as far as the hero's rank allows them. */
  priceOf(heroID: number, levels: number): number {
    const { heroLv = 0, keepMoney = 0, peerageLv = 0 } = GameData.HeroProxy.getHero(heroID) ?? {};
    const end = Math.min(heroLv + levels, peerages.get(peerageLv)?.hero_lv_max ?? 0);
    let sum = -keepMoney;
    for (let lv = heroLv; lv < end; lv++) sum += this.getUpLvCostNum(lv);
    return sum;
  }

  /**
   * Raises a hero by several levels, as far as rank and money allow. The remaining money is paid towards the
   * next level.
   */
  levelUp(heroID: number, times = 1): void {
    const { userInfo } = GameData.UserProxy;
    const hero = GameData.HeroProxy.getHero(heroID);
    if (!hero || !this.canUpgrade(heroID)) return;
    if (userInfo.money === 0) {
      ports.toast('halvix_55');
      ports.open('UI_BOTTOMTIP', { type: 'money' });
      return;
    }
    let miracles = 0;
    for (let n = 0; n < times && userInfo.money > 0 && this.canUpgrade(heroID); n++) {
      if (this.payLevel(hero)) miracles++;
    }
    if (times > 1) this.levelUps.flush();
    if (miracles > 0) ports.open('UI_Miracle', { type: MiracleType.Hero, times: miracles });
  }

  /** Pays for a level. Returns whether a miracle granted more than one. */
  private payLevel(hero: HeroInfo): boolean {
    const price = this.getCostMoney(hero.heroID);
    const paid = Math.min(price, GameData.UserProxy.userInfo.money);
    if (paid < price) {
      hero.keepMoney += paid;
      this.levelUps.add(0, hero.heroID).spend('money', paid);
      return false;
    }
    const gained = this.causeMiracle(hero);
    hero.keepMoney = 0;
    hero.heroLv += gained;
    this.levelUps.add(gained, hero.heroID).spend('money', paid);
    return gained > 1;
  }

  /** Returns the number of levels gained for the price of one. */
  private causeMiracle({ heroID, heroLv }: HeroInfo): number {
    const { MiracleProxy } = GameData;
    const rule = MiracleProxy.getConfig(MiracleType.Hero);
    if (!rule || !allowsMiracle(heroLv, rule) || !MiracleProxy.causeMiracle(MiracleType.Hero, true)) return 1;
    this.miracles.set(heroID, [...(this.miracles.get(heroID) ?? []), heroLv]);
    return rule.data;
  }

  private async sendLevels(heroID: number, levels: number) {
    const miracles = this.miracles.get(heroID) ?? [];
    this.miracles.delete(heroID);
    const reply = await ask(
      'C2S_HERO_LVUP_REQ',
      {
        hero_id: heroID,
        up_lv: levels,
        add_exp: GameData.HeroProxy.getHero(heroID)?.keepMoney ?? 0,
        miracle_lv: miracles,
      },
      { isQuiet: true },
    );
    if (reply) hub.send('HeroLevelUp', heroID, levels);
    return reply;
  }

  isMaxSkillLv(level: number): boolean {
    return level >= skillLevels.all.length;
  }

  /** Experience for the next level; infinite at the highest. */
  private getSkillCost(level: number): number {
    const cost = this.isMaxSkillLv(level) ? undefined : skillLevels.get(level)?.skill_exp;
    return cost ?? Number.POSITIVE_INFINITY;
  }

  canUpSkill(heroID: number, skill: SkillType): boolean {
    const { skills = [], skillExp = 0 } = GameData.HeroProxy.getHero(heroID) ?? {};
    return skillExp >= this.getSkillCost(skills[skill] ?? 0);
  }

  /** Raises a skill. Returns false if there isn't enough experience. */
  skillUp(heroID: number, skill: SkillType): boolean {
    const hero = GameData.HeroProxy.getHero(heroID);
    if (!hero || !this.canUpSkill(heroID, skill)) {
      ports.toast('halvix_52');
      return false;
    }
    const level = hero.skills[skill] ?? 0;
    hero.skillExp -= this.getSkillCost(level);
    hero.skills[skill] = level + 1;
    this.skillUps.add(1, heroID, skill);
    hub.send('HeroAttributeChange', heroID);
    return true;
  }

  private sendSkill(heroID: number, skill: SkillType, levels: number) {
    return ask(
      'C2S_HERO_SKILL_LVUP_REQ',
      { hero_id: heroID, skill_idx: skill, up_lv: levels },
      { isQuiet: true },
    );
  }

  isMaxPeerageLv(heroID: number): boolean {
    return (GameData.HeroProxy.getHero(heroID)?.peerageLv ?? 0) >= peerages.all.length;
  }

  canUpPeerage(heroID: number): boolean {
    const hero = GameData.HeroProxy.getHero(heroID);
    return (
      hero !== undefined &&
      !this.isMaxPeerageLv(heroID) &&
      GameData.ItemProxy.hasEnoughItems(peerages.get(hero.peerageLv)?.cost ?? [])
    );
  }

  /** Raises a hero to the next rank, which also grants book experience. */
  async promote(heroID: number): Promise<void> {
    if (!this.canUpPeerage(heroID)) {
      ports.toast('halvix_54');
      return;
    }
    const reply = await ask('C2S_HERO_PEERAGE_LVUP_REQ', { hero_id: heroID }, { reload });
    const hero = GameData.HeroProxy.getHero(heroID);
    if (!reply || !hero) return;
    hero.bookExp += peerages.get(hero.peerageLv)?.book_exp ?? 0;
    hero.peerageLv++;
    hub.send('HeroAttributeChange', heroID);
    ports.open('UI_PEERAGESUCCESS', { heroID });
  }
}
