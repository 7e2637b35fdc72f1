import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { BeautyInfo } from './BeautyInfo';
import { skillCost } from './rules';
import { presents, skillThresholds } from './tables';

declare module '../../core/services' {
  interface Services {
    CareProxy: CareProxy;
  }
}

/** Presents and skills. Both are applied at once and sent in batches. */
export class CareProxy extends Service {
  private readonly reload = () => GameData.BeautyProxy.requestInfos();

  private readonly gifts = new Batch(this.scope, {
    send: (count, beauty: number, item: number) =>
      ask('C2S_BEAUTY_AWARD', { beauty_id: beauty, item_id: item, item_num: count }, { isQuiet: true }),
    reload: this.reload,
    snapshotEvent: 'S2C_BEAUTY_GET_DATA',
  });
  private readonly lessons = new Batch(this.scope, {
    send: (levels, beauty: number, skill: number) => this.sendLevels(levels, beauty, skill),
    reload: this.reload,
    snapshotEvent: 'S2C_BEAUTY_GET_DATA',
  });

  /** The protocol has one request per level. */
  private async sendLevels(levels: number, beauty: number, skill: number): Promise<true | undefined> {
    const request = { beauty_id: beauty, skill_idx: skill };
    const replies = await Promise.all(
      Array.from({ length: levels }, () => ask('C2S_BEAUTY_UPGRADE_SKILL', request, { isQuiet: true })),
    );
    return replies.every(Boolean) || undefined;
  }

  /** Whether the player has any presents. */
  get hasPresents(): boolean {
    return presents.all.some(({ id }) => GameData.ItemProxy.getItemCount(id) > 0);
  }

  /** Gives a present. Returns false if the player has none. */
  give(beautyID: number, item: number): boolean {
    const beauty = GameData.BeautyProxy.getBeauty(beautyID);
    const present = presents.get(item);
    if (!beauty || !present || !GameData.ItemProxy.hasEnoughItem(item, 1, 'halvix_53')) return false;
    this.gifts.add(1, beautyID, item).spend(item, 1);
    beauty.charm += present.beauty_charm;
    GameData.BeautyProxy.addIntimacy(beauty, present.beauty_intimacy);
    hub.send('BeautyChange');
    return true;
  }

  /** Returns the phrase why a skill can't rise, or undefined if it can. */
  private obstacle({ skills, intimacy, exp }: BeautyInfo, skill: number): string | undefined {
    const level = skills[skill] || 1;
    const cost = skillCost(skill, level);
    if (intimacy < (skillThresholds.get(skill + 1)?.intimacy ?? 0)) return 'beauty_31';
    if (cost === undefined) return 'beauty_32';
    return exp < cost ? 'beauty_33' : undefined;
  }

  /** Returns how many skills can rise now. */
  risingSkills(beauty: BeautyInfo): number {
    return beauty.skills.filter((_, skill) => !this.obstacle(beauty, skill)).length;
  }

  /** Raises a skill by a level, or shows why it can't rise. */
  raiseSkill(beautyID: number, skill: number): boolean {
    const beauty = GameData.BeautyProxy.getBeauty(beautyID);
    if (!beauty) return false;
    const obstacle = this.obstacle(beauty, skill);
    if (obstacle) {
      ports.toast(obstacle);
      return false;
    }
    const level = beauty.skills[skill] || 1;
    beauty.exp -= skillCost(skill, level) ?? 0;
    beauty.setSkill(skill, level + 1);
    this.lessons.add(1, beautyID, skill);
    hub.send('BeautySkillUp');
    hub.send('BeautyChange');
    return true;
  }
}
