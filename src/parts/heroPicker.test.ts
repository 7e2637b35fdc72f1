import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { gatherCourt } from '../../test/court';
import { TestWorld } from '../../test/world';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { ItemUse } from '../features/player/ItemUse';
import { HeroAttackRoster, HeroSelectSortType } from '../game/heroRoster';
import { itemInfo } from '../game/items';
import { screens } from '../ui/screens';
import { attackerPicker } from './attackerPicker';
import { heroPicker } from './heroPicker';

let world: TestWorld;
let roster: HeroAttackRoster;
let isRevived: boolean;
let sent: number[];

const Fighters = attackerPicker('UI_DungeonHeroSelect', {
  node: 'QVDungeonHeroSelect',
  roster: () => roster,
  send: (id) => sent.push(id),
});

class Students extends heroPicker('UI_AcademyQuickSelectHero', { node: 'QVAcademyQuickSelectHero' }) {
  protected override sorted() {
    return GameData.HeroProxy.heroInfos;
  }

  protected override look({ heroID, heroLv }: { heroID: number; heroLv: number }) {
    const isBusy = heroID === this.sorted()[0]!.heroID;
    return {
      level: ['academy_25', [heroLv]],
      values: [],
      ...(isBusy ? { stamp: 'academy_15' } : { isChosen: this.chosen.includes(heroID) }),
    } as const;
  }

  protected override choose(heroID: number): void {
    this.toggle(heroID, 1, 'academy_20');
  }
}

beforeEach(async () => {
  world = await TestWorld.enter({
    also: [{ Fighters, Students }],
    player: (player) => {
      gatherCourt(player);
      player.give(itemInfo(106025, 1));
    },
  });
  sent = [];
  isRevived = true;
  roster = new HeroAttackRoster(async () => isRevived);
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

const open = async (id: 'UI_DungeonHeroSelect' | 'UI_AcademyQuickSelectHero') => {
  const view = (await screens.open(id)) as Students;
  await world.step(0.5);
  return view.ui.list_heroes;
};

it('suggests the next hero', () => {
  const fromWeakest = [...roster.sorted].reverse();
  const [weakest, second] = fromWeakest;
  const strongest = fromWeakest.at(-1)!;
  expect(roster.getNextHero()).toBe(strongest.heroID);
  expect(roster.getNextHero(weakest!.fighting + 1)).toBe(second!.heroID);
  expect(roster.getNextHero(strongest.fighting + 1)).toBe(strongest.heroID);
  roster.sortType = HeroSelectSortType.desc;
  expect(roster.getNextHero()).toBe(weakest!.heroID);
  roster.take(fromWeakest.map(({ heroID }) => heroID));
  expect([roster.getNextHero(), roster.getNextHero(1)]).toEqual([0, 0]);
});

it('revives a hero once, and keeps him in place until he is sent', async () => {
  const [first, second, third] = roster.sorted.map(({ heroID }) => heroID);
  const everybody = roster.sorted.length;
  roster.take([first!, second!], [first!]);
  expect(roster.sorted[0]!.heroID).toBe(third);
  const heroes = await open('UI_DungeonHeroSelect');
  heroes.scrollToIndex(everybody - 1);
  const [revived, tired] = [heroes.cellAt(everybody - 2)!, heroes.cellAt(everybody - 1)!];
  expect(tired.ui.btn_send.active || tired.ui.btn_revive.active).toBe(false);

  const revive = async () => {
    await world.tap(revived.ui.btn_revive);
    await world.step(0.5);
    await world.tap((screens.get('UI_UseItem') as ItemUse).ui.btn_confirm);
    await world.step(1);
  };
  isRevived = false;
  await revive();
  expect(revived.ui.btn_revive.active).toBe(true);
  isRevived = true;
  await revive();
  await world.tap(revived.ui.btn_send);
  expect(sent).toEqual([second]);
  await world.step(1);
  expect(screens.isOpen('UI_DungeonHeroSelect')).toBe(false);
});

it('selects heroes up to a limit, but none who is busy', async () => {
  const toast = vi.spyOn(ports, 'toast').mockImplementation(() => {});
  const heroes = await open('UI_AcademyQuickSelectHero');
  const ticked = () => heroes.cells.map(({ ui }) => ui.check_hero.active && ui.check_hero.isOn);
  for (const at of [0, 1, 2]) await world.tap(heroes.cellAt(at)!.ui.lab_name);
  expect(ticked().slice(0, 3)).toEqual([false, true, false]);
  expect(toast.mock.calls).toEqual([['academy_20']]);
  await world.tap(heroes.cellAt(1)!.ui.check_hero);
  await world.tap(heroes.cellAt(2)!.ui.check_hero);
  expect(ticked().slice(0, 3)).toEqual([false, false, true]);
});
