/*
 * Builds a sample ranked dialog from mutable rows and opens it in a simulated world, so layout,
 * taps, loading and the winners' figures are tested together. The first test drives the list with
 * local rows and a mocked `more`; the second takes ids from the simulated server, because the
 * figures depend on its replies. Each test gets its own world and thirty fresh rows.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../test/world';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { GlobalRankObj } from '../net/protocol/messages';
import { screens } from '../ui/screens';
import { rankedDialog } from './rankedDialog';
import { rankOf } from './rankedList';

const person = (id: number): GlobalRankObj => ({
  rank_type: 0,
  id,
  name: `Name ${id}`,
  lv: 5,
  data: [1000 - id, 0],
  title_id: id === 1 ? 103015 : 0,
  str_data: [],
  server_id: 1,
});
let people: GlobalRankObj[] = [];
const more = vi.fn(async (held: number) => {
  people.push(person(held + 1));
});

const Sample = rankedDialog('UI_Demo', {
  node: 'Sample',
  title: 'yamen_72',
  empty: 'yamen_74',
  columns: [
    { title: 'marriage_52', content: ({ name }: GlobalRankObj) => name },
    { title: 'yamen_73', as: 'note', content: rankOf },
    { title: 'yamen_75', as: 'number', content: ({ data }) => data[0]! },
  ],
  // Read again on each refresh, so it must return the current `people`: `beforeEach` replaces the
  // array and `more` appends to it.
  rows: () => people,
  own: () => [['yamen_77', { name: 12 }]],
  player: (row) => row,
  more,
});

let world: TestWorld;
beforeEach(async () => {
  people = Array.from({ length: 30 }, (_, at) => person(at + 1));
  world = await TestWorld.enter({ also: [{ Sample }] });
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

it('lists ranks, opens a profile and loads more rows after scrolling', async () => {
  ports.open('UI_Demo');
  await world.step(1);
  const rank = GameData.LevelProxy.getLvConfig(5).name;
  expect(world.texts).toEqual(expect.arrayContaining(['Name 1', '999', 'Name 4', '4', rank, 'Ranking: 12']));
  // One player wears a title, shown instead of the rank. Medals replace the first three numbers.
  expect(world.texts.filter((text) => text === rank)).toHaveLength(
    world.texts.filter((text) => /^Name/.test(text)).length - 1,
  );
  expect(world.texts).not.toContain('3');

  const { ui } = screens.get('UI_Demo') as unknown as InstanceType<typeof Sample>;
  const open = vi.spyOn(ports, 'open');
  await world.tap(ui.list_ranking.rows.cellAt(3)!);
  expect(open).toHaveBeenCalledWith('UI_PlayerMessage', { playerID: 4, showBtn: true });
  ui.list_ranking.rows.scrollTo({ y: 300 });
  // The handler ignores offsets up to 80, so 300 qualifies. Both releases come before the first
  // load settles, and `isLoading` swallows the second: `more` runs once with 30, then the refresh
  // shows 31 rows.
  ui.list_ranking.rows.onScroll?.('touch-up');
  ui.list_ranking.rows.onScroll?.('touch-up');
  await world.step(0.1);
  expect([more.mock.calls.map(([held]) => held), ui.list_ranking.rows.count]).toEqual([[30], 31]);
});

it('shows the top players above the list once their figures are known, also after a lost reply', async () => {
  const [first, second] = world.server.world.people.keys();
  people = [person(first!), person(second!)];
  world.server.faults.never('C2S_MESSAGE_ROLE_REQ');
  ports.open('UI_Demo');
  await world.step(1);
  const { node_winners } = (screens.get('UI_Demo') as unknown as InstanceType<typeof Sample>).ui;
  const { node_first, node_second, node_third } = node_winners.ui;
  const shown = () => [node_first, node_second, node_third].map(({ active }) => active);
  // The second place appears although the first has no figure yet, so one lost reply doesn't hold
  // back the others. The third stays hidden because there are only two rows.
  expect(shown()).toEqual([false, true, false]);
  await world.step(15);
  expect(shown()).toEqual([true, true, false]);
});
