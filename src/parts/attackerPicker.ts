import { formatResourceNum } from '../core/numbers';
import type { HeroInfo } from '../features/heroes/HeroInfo';
import { type HeroAttackRoster, HeroSelectSortType } from '../game/heroRoster';
import { secondWind } from '../game/items';
import type { UIID } from '../ui/registry';
import type { View, ViewClass } from '../ui/view';
import { button } from '../widgets/button';
import { pay } from './cost';
import { heroPicker } from './heroPicker';

/** The item that lets a hero fight again today. */
const revival = { id: secondWind, amount: 1 };

const { asc, desc } = HeroSelectSortType;

interface Settings<P> {
  node: string;
  roster: (params: P) => HeroAttackRoster;
  /** Called when the player has chosen the next hero. */
  send: (heroID: number, params: P) => void;
  /** Called when the sort order has changed, and possibly the next hero with it. */
  reordered?: (params: P) => void;
  /** Whether a revived hero moves to the others that can fight at once, instead of at the next opening. */
  movesRevived?: boolean;
  /** Returns a hero's strength in this battle. By default, the general strength. */
  fighting?: (hero: HeroInfo, params: P) => number;
}

/** Creates the dialog in which the player chooses a hero to fight a boss, or revives one. */
export function attackerPicker<K extends UIID>(
  uiId: K,
  settings: Settings<View<object, K>['params']>,
): ViewClass {
  const { node, roster, send, reordered, movesRevived, fighting = (hero) => hero.fighting } = settings;
  const options = {
    node,
    figure: { picture: 'caller/drummer', rises: 242 },
    height: 660,
    below: { btn_sort: button('chapter_6', { kind: 'quiet', small: true, width: 260 }) },
  };
  return class extends heroPicker(uiId, options) {
    protected override changesWith = ['NEW_DAY_COME'] as const;
    protected override taps = this.onTaps({ btn_sort: () => this.reverseOrder() });

    private get roster(): HeroAttackRoster {
      return roster(this.params);
    }

    private reverseOrder(): void {
      this.roster.sortType = this.roster.sortType === asc ? desc : asc;
      this.sort();
      this.refresh();
      reordered?.(this.params);
    }

    protected override sorted(): HeroInfo[] {
      return this.roster.sorted;
    }

    protected override look(hero: HeroInfo) {
      const value = formatResourceNum(fighting(hero, this.params));
      return {
        level: ['dungeon_13', { num: hero.heroLv }],
        values: [
          ['dungeon_14', { num: hero.forceAptitude }],
          ['dungeon_15', { num: value }],
        ],
        ...(this.roster.canFight(hero.heroID)
          ? { send: 'halvix_37' }
          : this.roster.canRevive(hero.heroID)
            ? { revive: 'child_46' }
            : { stamp: 'yamen_149' }),
      } as const;
    }

    protected override choose(heroID: number): void {
      if (!this.roster.canFight(heroID)) {
        void this.revive(heroID);
        return;
      }
      send(heroID, this.params);
      this.close();
    }

    private async revive(heroID: number): Promise<void> {
      if (!(await this.whileValid(pay(revival, 'dungeon_62')))) return;
      await this.whileValid(this.roster.requestRecoverHero(heroID));
      if (movesRevived) this.sort();
      this.refresh();
    }

    override refresh(): void {
      super.refresh();
      this.ui.btn_sort.say(this.roster.sortType === desc ? 'chapter_5' : 'chapter_6');
    }
  };
}
