import { on } from '../core/hub';
import { GameData } from '../core/services';
import { footer, fullScreen } from '../ui/frames';
import { view } from '../ui/view';
import { label } from '../widgets/build';
import { list } from '../widgets/list';
import { tabs } from '../widgets/tabs';
import { HeroCard } from './HeroCard';
import type { HeroInfo } from './HeroInfo';
import type { HeroListType } from './HeroProxy';

const layout = fullScreen(
  'QVUIHeroList',
  { title: 'heroList_3' },
  {
    tab_type: tabs(['heroList_4', 'heroList_5', 'heroList_6', 'heroList_7'], { top: 124, centerX: 0 }),
    heroList: list(HeroCard, { columns: 3, gap: 14, padding: 8, left: 0, right: 0, top: 196, bottom: 112 }),
    node_count: footer({
      lab_heroNum: label('numberOnLacquer', '', { left: 28, centerY: 0, align: 'start' }),
      lab_exileNum: label('noteOnLacquer', '', { right: 28, centerY: 0, align: 'end' }),
    }),
  },
);

/** Every hero the player owns. The order stands until another tab is chosen. */
export class QVHeroList extends view('UI_HEROLIST', layout) {
  private heroes: readonly HeroInfo[] = [];

  protected override on = on({
    S2C_HEROS_RET: () => this.refresh(),
  });

  protected override onLoad(): void {
    super.onLoad();
    this.ui.tab_type.onSelect = (tab) => this.select(tab as HeroListType);
    this.ui.tab_type.select(GameData.HeroProxy.heroListSelectTable);
    this.heroes = GameData.HeroProxy.sorted(GameData.HeroProxy.heroListSelectTable);
  }

  private select(tab: HeroListType): void {
    GameData.HeroProxy.heroListSelectTable = tab;
    this.heroes = GameData.HeroProxy.sorted(tab);
    this.refresh();
    this.ui.heroList.scrollTo({ y: 0 }, 0.1);
  }

  override refresh(): void {
    this.ui.heroList.show(this.heroes, (card, hero) =>
      card.setItem(hero, GameData.HeroProxy.heroListSelectTable),
    );
    const exiled = this.heroes.filter((hero) => hero.isExile).length;
    this.ui.lab_heroNum.say('heroList_1', { num: this.heroes.length - exiled });
    this.ui.lab_exileNum.say('heroList_2', { num: exiled });
  }
}
