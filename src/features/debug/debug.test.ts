/*
 * Drives the debug window through its own buttons inside a test world and counts the requests that
 * a press sends. Before a test, a player is prepared and the main scene opened; the test then
 * fills in fields, taps, steps the world and compares the number of matching server calls with the
 * expected one. The closing checks read the game data, to confirm that the raised values have
 * reached the client.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { grantBeauty } from '../../../server/features/beauties/beauties';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { findNode } from '../../ui/nodes';
import { screens } from '../../ui/screens';
import type { QVTest } from './QVTest';

let world: TestWorld;
const hero = 900001;
const beauty = 910001;

beforeEach(async () => {
  GameConfig.debugMode = true;
  world = await TestWorld.enter({
    player(player) {
      player.state.heroes.get(hero)!.lv = 30;
      Object.assign(player.person, { fightsWon: 13 });
      grantBeauty(player, beauty);
      for (const [id, amount] of [
        ['money', 1e12],
        ['emoney', 1e5],
        ['soldier', 1e9],
        ['exp', 1e6],
        [106009, 1],
        [106008, 10],
      ] as const) {
        player.give({ id, amount });
      }
    },
  });
  ports.open('UI_MAINSCENE');
  await world.step(1);
});
afterEach(() => world.end());

it('raises the court with the requests that a player would send', async () => {
  expect(findNode('Canvas/wrapper/btn_test')!.active).toBe(true);
  ports.open('UI_QVTest');
  await world.step(0.5);
  const { ui } = screens.get('UI_QVTest') as unknown as QVTest;
  // Read before the runs, because the targets are set relative to these values and the final
  // checks compare against them.
  const { intimacy } = GameData.BeautyProxy.getBeauty(beauty)!;
  const { lv } = GameData.UserProxy.userInfo;
  const handle = vi.spyOn(world.server, 'handle');
  const raises = /LVUP|PLAY_REQ|AWARD|EXACT_GREETING/;
  // The splice empties the spy's record, so a call returns just the requests made since the last
  // one. The loop calls it before a tap to drop leftovers and again afterwards to count.
  const sent = () => handle.mock.calls.splice(0).filter(([, name]) => raises.test(name));

  // A run holds the fields to fill in, the button to tap and the number of requests expected. The
  // hero starts at level 30, so a target of 35 takes five.
  const runs = [
    [{ input_heroLv: 35 }, 'btn_heroLv', 5],
    [{ input_heroBook: '2_3', input_heroBookId: `7,${hero},` }, 'btn_heroBook', 3],
    [{ input_player: lv + 2 }, 'btn_player', 2],
    [{ input_beautyValue: intimacy + 5 }, 'btn_beauty', 2],
    [{ input_greeting: 2 }, 'btn_greeting', 2],
    [{ input_checkPoint: 3, input_node: 2 }, 'btn_chapter', 4],
  ] as const;
  ui.tab_heroBook.select(1);
  for (const [fields, button, count] of runs) {
    for (const [name, text] of Object.entries(fields)) ui[name as 'input_node'].text = String(text);
    sent();
    ui[button].onTap?.();
    await world.step(1);
    expect([button, sent().length]).toEqual([button, count]);
  }
  expect(GameData.HeroProxy.getHero(hero)!.heroLv).toBe(35);
  // Each greeting adds intimacy, too.
  expect(GameData.BeautyProxy.getBeauty(beauty)!.intimacy).toBe(intimacy + 5 + 2);
  expect(GameData.UserProxy.userInfo.lv).toBe(lv + 2);
  expect(GameData.ChapterProxy.data).toMatchObject({ lvId: 3, node: 2 });
});
