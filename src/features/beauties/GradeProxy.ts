import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { FeatureUnlockID } from '../../game/featureIds';
import { ModuleID, moduleSettings } from '../../game/modules';
import type { BeautyInfo } from './BeautyInfo';
import { isWorthy, trainingBonus } from './rules';
import { type Grade, grades } from './tables';

declare module '../../core/services' {
  interface Services {
    GradeProxy: GradeProxy;
  }
}

/** The grades of the beauties, which improve the training of the children. */
export class GradeProxy extends Service {
  override start(): void {
    GameData.ReminderProxy.registerCommand('BeautyGrade', () => this.isOpen && this.rising, ['BeautyChange']);
  }

  /** Number of beauties that unlocks the grades. */
  get limit(): number {
    return moduleSettings(ModuleID.Beauty).data1;
  }

  get isOpen(): boolean {
    const { BeautyProxy, FeatureUnlockProxy } = GameData;
    return (
      FeatureUnlockProxy.hasUnlocked(FeatureUnlockID.Beauty) && BeautyProxy.beautyInfos.size >= this.limit
    );
  }

  private get beauties(): BeautyInfo[] {
    return [...GameData.BeautyProxy.beautyInfos.values()];
  }

  /** Number of beauties that can get a higher grade with a free place. */
  private get rising(): number {
    return this.beauties.filter((beauty) => {
      const grade = this.highestFor(beauty);
      return grade && this.hasSeat(grade);
    }).length;
  }

  /** Bonus of all grades on the children's training, in ten thousandths. */
  getChildAdd(): number {
    return trainingBonus(this.beauties.map(({ grade }) => grade));
  }

  holders(grade: number): BeautyInfo[] {
    return this.beauties.filter((beauty) => beauty.grade === grade);
  }

  hasSeat({ grade_type, number_max }: Grade): boolean {
    return number_max === 0 || this.holders(grade_type).length < number_max;
  }

  /** Returns the highest grade above hers that she qualifies for, even if it has no free place. */
  highestFor({ grade, intimacy, charm }: BeautyInfo): Grade | undefined {
    return grades.all.find((row) => row.grade_type > grade && isWorthy(row, intimacy, charm));
  }

  private obstacle({ intimacy, charm }: BeautyInfo, grade: Grade): string | undefined {
    if (intimacy < grade.beauty_intimacy) return 'beauty_58';
    if (charm < grade.beauty_charm) return 'beauty_59';
    return this.hasSeat(grade) ? undefined : 'beauty_57';
  }

  /** Changes a beauty's grade, or shows why it can't change. */
  async setGrade(beautyID: number, grade: Grade): Promise<boolean> {
    const beauty = GameData.BeautyProxy.getBeauty(beautyID);
    if (!beauty) return false;
    const obstacle = this.obstacle(beauty, grade);
    if (obstacle) {
      ports.toast(obstacle);
      return false;
    }
    const request = { beauty_id: beautyID, grade_id: grade.grade_type };
    const reload = () => GameData.BeautyProxy.requestInfos();
    if (!(await ask('C2S_BEAUTY_SET_GRADE', request, { reload }))) return false;
    beauty.grade = grade.grade_type;
    hub.send('BeautyChange');
    return true;
  }
}
