/*
 * Builds the smaller raid screens from shared parts: the hero picker, the points shop and the
 * damage ranking of the dinner. The picker serves both raids, and its type parameter selects the
 * roster as well as the battle screen that receives the choice. The ranking reads what
 * GameData.DungeonProxy holds and sends no request itself.
 */
import { GameData } from '../../core/services';
import { ShopType } from '../../game/shop';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { attackerPicker } from '../../parts/attackerPicker';
import { pointsShop } from '../../parts/pointsShop';
import { rankedDialog } from '../../parts/rankedDialog';
import { screens } from '../../ui/screens';
import { RaidRanking } from './DungeonProxy';
import { QVDungeonSelf } from './QVDungeonSelf';
import { QVDungeonServer } from './QVDungeonServer';
import { DungeonType } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DungeonServerRanking: object;
    UI_DungeonShop: object;
    UI_DungeonHeroSelect: { type: number };
  }
}

/**
 * Any type other than Self is treated as the dinner.
 */
const isFleet = (type: number) => type === DungeonType.Self;

/** The open battle screen. */
function battle(type: number): QVDungeonSelf | QVDungeonServer | undefined {
  // The lookup is by ID, so the instanceof check below narrows the result to a class with setHero,
  // and gives undefined if the screen is not open.
  const open = screens.get(isFleet(type) ? 'UI_DungeonSelf' : 'UI_DungeonServer');
  return open instanceof QVDungeonSelf || open instanceof QVDungeonServer ? open : undefined;
}

export const QVDungeonHeroSelect = attackerPicker('UI_DungeonHeroSelect', {
  node: 'QVUIDungeonHeroSelect',
  roster: ({ type }) => (isFleet(type) ? GameData.DungeonProxy.sailors : GameData.DungeonProxy.hosts),
  // If the battle has been closed in the meantime, the choice is dropped without an error.
  send: (heroID, { type }) => battle(type)?.setHero(heroID),
  // Called without a hero, setHero leaves the choice to the battle screen.
  reordered: ({ type }) => battle(type)?.setHero(),
});

export const QVDungeonShop = pointsShop('UI_DungeonShop', {
  node: 'QVDungeon14',
  title: 'dungeonshop_1_title',
  scene: 'raid',
  shelves: 2,
  type: ShopType.DungeonPoint,
  points: 'chapter_integral',
  held: 'dungeonshop_4',
  price: 'dungeonshop_5',
  gone: 'dungeonshop_3',
});

/**
 * A function, so that the dialog reads the current ranking and not the one at load time.
 */
const ranking = () => GameData.DungeonProxy.rankings.get(RaidRanking.Damage);

export const QVDungeonServerRanking = rankedDialog('UI_DungeonServerRanking', {
  node: 'QVUIDungeonServerRanking',
  title: 'dungeon_30_title',
  note: 'dungeon_31',
  places: 'dungeon_32_title',
  columns: [
    { title: 'dungeon_33_title', content: ({ name }: GlobalRankObj) => name },
    { title: 'dungeon_34_title', as: 'number', content: ({ data }) => String(data[0] ?? 0) },
  ],
  empty: 'activity_77',
  rows: () => ranking()?.objs ?? [],
  player: (row) => row,
  own: () => {
    // Without a ranking the place reads 9999+ and the damage 0; a rank of 0 reads 1.
    const { self_rank = -1, self_obj } = ranking() ?? {};
    return [
      ['dungeon_37', { name: GameData.UserProxy.userInfo.name }],
      ['dungeon_35', { num: self_rank < 0 ? '9999+' : self_rank + 1 }],
      ['dungeon_36', { num: self_obj?.data[0] ?? 0 }],
    ];
  },
});
