import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { hub, on } from '../../core/hub';
import { MiracleType } from '../../core/miracleTypes';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { HeroInfo } from './HeroInfo';
import { allowsMiracle, SkillType } from './rules';
import { levelCosts, peerages, skillLevels } from './tables';

declare module '../../core/services' {
  interface Services {
    TrainingProxy: TrainingProxy;
  }
}

/** Asks how things stand after a refusal, or when it isn't known what the server has done. */
const reload = () => {
  GameData.HeroProxy.requestInfos();
  GameData.UserProxy.requestInfos();
  GameData.MiracleProxy.requestMiracleData();
};

/** Raises heroes: levels for money, skills for experience, ranks for items. Levels and skills rise with the tap. */
export class TrainingProxy extends Service {
  private readonly levelUps = new Batch(
    (levels, heroId: number) => this.sendLevels(heroId, levels),
    this.scope,
  );
  private readonly skillUps = new Batch(
    (levels, heroId: number, skill: SkillType) => this.sendSkill(heroId, skill, levels),
    this.scope,
    0.5,
  );
  /** What belongs to the levels of a hero that wait to be sent. */
  private readonly untold = new Map<number, { money: number; miracles: number[] }>();

  protected override on = on({
    // What the server tells of the heroes doesn't know of taps that were made meanwhile.
    S2C_HEROS_RET: () => this.isBusy && void this.settle().then(reload),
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

  /** Whether taps wait to be sent or answered. */
  get isBusy(): boolean {
    return this.levelUps.isOpen || this.skillUps.isOpen;
  }

  /** Sends what waits; there when the server has answered. */
  async settle(): Promise<void> {
    await Promise.all([this.levelUps.settle(), this.skillUps.settle()]);
  }

  canUpgrade({ heroLv, peerageLv }: HeroInfo): boolean {
    return heroLv < (peerages.get(peerageLv)?.hero_lv_max ?? 0);
  }

  /** What the next level costs as a whole. */
  getUpLvCostNum(heroLv: number): number {
    return levelCosts.get(heroLv)?.cost ?? 0;
  }

  /** What is left to pay for the next level. */
  getCostMoney({ heroLv, keepMoney }: HeroInfo): number {
    return this.getUpLvCostNum(heroLv) - keepMoney;
  }

  /** Raises a hero so many times, as far as rank and money go. Money that isn't enough is paid towards the level. */
  levelUp(hero: HeroInfo, times = 1): void {
    const { userInfo } = GameData.UserProxy;
    if (!this.canUpgrade(hero)) return;
    if (userInfo.money === 0) {
      ports.toast('halvix_55');
      ports.open('UI_BOTTOMTIP', { type: 'money' });
      return;
    }
    const before = hero.heroLv;
    let miracles = 0;
    for (let n = 0; n < times && userInfo.money > 0 && this.canUpgrade(hero); n++) {
      if (this.payLevel(hero)) miracles++;
    }
    this.levelUps.add(hero.heroLv - before, hero.heroID);
    if (times > 1) this.levelUps.flush();
    if (miracles > 0) ports.open('UI_Miracle', { type: MiracleType.Hero, times: miracles });
  }

  /** Pays for a level, and tells whether a miracle made more of it. */
  private payLevel(hero: HeroInfo): boolean {
    const { ItemProxy, MiracleProxy, UserProxy } = GameData;
    const price = this.getCostMoney(hero);
    const paid = Math.min(price, UserProxy.userInfo.money);
    const untold = this.untold.get(hero.heroID) ?? { money: 0, miracles: [] };
    this.untold.set(hero.heroID, untold);
    untold.money += paid;
    ItemProxy.spendEarly('money', paid);
    if (paid < price) {
      hero.keepMoney += paid;
      return false;
    }
    hero.keepMoney = 0;
    const rule = MiracleProxy.getConfig(MiracleType.Hero);
    const isMiracle =
      rule !== undefined &&
      allowsMiracle(hero.heroLv, rule) &&
      MiracleProxy.causeMiracle(MiracleType.Hero, true);
    if (isMiracle) untold.miracles.push(hero.heroLv);
    hero.heroLv += isMiracle ? rule.data : 1;
    return isMiracle;
  }

  private async sendLevels(heroId: number, levels: number): Promise<void> {
    const { money = 0, miracles = [] } = this.untold.get(heroId) ?? {};
    this.untold.delete(heroId);
    GameData.ItemProxy.told('money', money);
    const reply = await ask(
      'C2S_HERO_LVUP_REQ',
      {
        hero_id: heroId,
        up_lv: levels,
        add_exp: GameData.HeroProxy.getHero(heroId)?.keepMoney ?? 0,
        miracle_lv: miracles,
      },
      { isQuiet: true, matches: ({ hero_id }) => hero_id === heroId },
      reload,
    );
    if (reply) hub.send('HeroLevelUp', heroId, levels);
  }

  isMaxSkillLv(level: number): boolean {
    return level >= skillLevels.all.length;
  }

  /** The experience for the next level; none is enough at the top. */
  private getSkillCost(level: number): number {
    const cost = this.isMaxSkillLv(level) ? undefined : skillLevels.get(level)?.skill_exp;
    return cost ?? Number.POSITIVE_INFINITY;
  }

  private canUpSkill(heroId: number, skill: SkillType): boolean {
    const { skills = [], skillExp = 0 } = GameData.HeroProxy.getHero(heroId) ?? {};
    return skillExp >= this.getSkillCost(skills[skill] ?? 0);
  }

  /** Raises a skill; false when the experience isn't enough. */
  skillUp(hero: HeroInfo, skill: SkillType): boolean {
    if (!this.canUpSkill(hero.heroID, skill)) {
      ports.toast('halvix_52');
      return false;
    }
    const level = hero.skills[skill] ?? 0;
    hero.skillExp -= this.getSkillCost(level);
    hero.skills[skill] = level + 1;
    this.skillUps.add(1, hero.heroID, skill);
    hub.send('HeroAttributeChange', hero.heroID);
    return true;
  }

  private async sendSkill(heroId: number, skill: SkillType, levels: number): Promise<void> {
    await ask(
      'C2S_HERO_SKILL_LVUP_REQ',
      { hero_id: heroId, skill_idx: skill, up_lv: levels },
      { isQuiet: true, matches: ({ hero_id, skill_idx }) => hero_id === heroId && skill_idx === skill },
      reload,
    );
  }

  isMaxPeerageLv({ peerageLv }: HeroInfo): boolean {
    return peerageLv >= peerages.all.length;
  }

  canUpPeerage(heroId: number): boolean {
    const hero = GameData.HeroProxy.getHero(heroId);
    return (
      hero !== undefined &&
      !this.isMaxPeerageLv(hero) &&
      GameData.ItemProxy.hasEnoughItems(peerages.get(hero.peerageLv)?.cost ?? [])
    );
  }

  /** Raises a hero to the next rank, with a gift of book experience. */
  async promote(heroID: number): Promise<void> {
    if (!this.canUpPeerage(heroID)) {
      ports.toast('halvix_54');
      return;
    }
    await this.settle();
    const reply = await ask('C2S_HERO_PEERAGE_LVUP_REQ', { hero_id: heroID }, {}, reload);
    const hero = GameData.HeroProxy.getHero(heroID);
    if (!reply || !hero) return;
    hero.bookExp += peerages.get(hero.peerageLv)?.book_exp ?? 0;
    hero.peerageLv++;
    hub.send('HeroAttributeChange', heroID);
    ports.open('UI_PEERAGESUCCESS', { heroID });
  }
}
