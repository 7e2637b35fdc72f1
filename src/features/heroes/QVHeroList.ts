/*
 * Lists the player's heroes as cards, sorted by the selected tab, with marks on new heroes. The
 * order is kept apart from the data: `sort` stores the IDs, and `refresh` looks up the heroes
 * behind them, so a changed value redraws a card without moving it. The selected tab and the new
 * marks live in the hero proxy, not in the view. The marks last until the player selects a tab,
 * opens a hero or the rules, or closes the list.
 */
import { on } from '../../core/hub';
import { formatRewardResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { ModuleID } from '../../game/modules';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { list } from '../../widgets/list';
import { tabs } from '../../widgets/tabs';
import { HeroCard } from './HeroCard';
import type { HeroInfo } from './HeroInfo';
import { HeroListType } from './HeroProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HEROLIST: object;
  }
}

const layout = fullScreen(
  'QVUIHeroList',
  { title: 'heroList_3', help: ModuleID.Hero },
  {
    tab_type: tabs(['heroList_4', 'heroList_5', 'heroList_6', 'heroList_7'], { top: 124, centerX: 0 }),
    heroList: list(HeroCard, {
      columns: 3,
      gap: 14,
      padding: 8,
      empty: 'heroList_10',
      left: 0,
      right: 0,
      top: 196,
      bottom: 112,
    }),
    node_count: footer({
      lab_heroNum: label('numberOnLacquer', '', { left: 28, centerY: 0, align: 'start' }),
      lab_exileNum: label('noteOnLacquer', '', { right: 28, centerY: 0, align: 'end' }),
    }),
  },
);

/** All heroes of the player. The order only changes when a tab is selected. */
export class QVHeroList extends view('UI_HEROLIST', layout) {
  /**
   * IDs in the order of the last sort. A hero gained later isn't in here until the next one.
   */
  private ids: readonly number[] = [];

  protected override changesWith = ['S2C_HEROS_RET', 'HeroAttributeChange', 'HeroLevelUp'] as const;

  protected override on = on({
    // The list stays open beneath the rules, so the marks are cleared and the cards redrawn.
    OnViewOpened: (id) => id === 'UI_RULE' && this.clearNewMarks(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { heroListSelectTable: tab } = GameData.HeroProxy;
    // The remembered tab is selected before `onSelect` is set. In the other order, restoring it
    // could run `select` and clear the new marks before they were seen.
    this.ui.tab_type.select(tab);
    this.ui.tab_type.onSelect = (chosen) => this.select(chosen as HeroListType);
    this.sort(tab);
    this.refresh();
  }

  /** Animated, so that the player sees that the new hero isn't the first of the list. */
  protected override onOpened(): void {
    // Scrolls to the first of the new heroes. An ID that isn't in the list gives the index -1.
    const { lightHero } = GameData.HeroProxy;
    this.ui.heroList.scrollToIndex(this.ids.indexOf(lightHero[0] ?? 0), 0.5, true);
  }

  private sort(tab: HeroListType): void {
    this.ids = GameData.HeroProxy.sorted(tab).map(({ heroID }) => heroID);
  }

  /**
   * Sorts before clearing the marks, because `clearNewMarks` also does the refresh and must find
   * the new order.
   */
  private select(tab: HeroListType): void {
    GameData.HeroProxy.heroListSelectTable = tab;
    this.sort(tab);
    this.clearNewMarks();
    this.ui.heroList.scrollTo({ y: 0 }, 0.1);
  }

  private clearNewMarks(): void {
    GameData.HeroProxy.clearLight();
    this.refresh();
  }

  private open(heroID: number): void {
    ports.open('UI_HERODETAIL', { heroID });
    this.clearNewMarks();
  }

  override refresh(): void {
    const { HeroProxy } = GameData;
    const tab = HeroProxy.heroListSelectTable;
    // IDs whose hero is no longer found are dropped here, so they leave no empty card.
    const heroes = this.ids.flatMap((id) => HeroProxy.getHero(id) ?? []);
    this.ui.heroList.show(heroes, (card, hero) => {
      card.setItem(hero, {
        ...lineOf(hero, tab),
        isNew: HeroProxy.lightHero.includes(hero.heroID),
        hasBadge: true,
      });
      card.onTap = () => this.open(hero.heroID);
    });
    // Exiled heroes have cards but are counted apart. Of 12 heroes with 2 in exile, the footer
    // shows 10 and 2.
    const exiled = heroes.filter((hero) => hero.isExile).length;
    this.ui.lab_heroNum.say('heroList_1', { num: heroes.length - exiled });
    this.ui.lab_exileNum.say('heroList_2', { num: exiled });
  }

  protected override onDestroy(): void {
    // No refresh is needed here, as the view is going away.
    GameData.HeroProxy.clearLight();
    super.onDestroy();
  }
}

/** Returns the value that the list is sorted by, as a line for the card. */
function lineOf(hero: HeroInfo, tab: HeroListType) {
  // Must name the same value that the tab sorts by. The tabs without a case below add no value to
  // the card.
  if (tab === HeroListType.Addition)
    return { value: ['heroList_9', [formatRewardResourceNum(hero.getHeroAptitude())]] as const };
  if (tab === HeroListType.Attribute)
    return { value: ['heroList_8', [formatRewardResourceNum(hero.attribute)]] as const };
  return {};
}
