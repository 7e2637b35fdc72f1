/*
 * Plays the recruitment through the real screens against a test server, with taps and console
 * commands. Each test gets a new world with the event switched on, and every action is followed by
 * a step of world time so that replies and animations can finish before the next check.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { stage } from '../../engine/stage';
import { screens } from '../../ui/screens';

const event = 61_001;
const friend = 900_033;
const token = 106_023;
let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter();
  command(world.server, `event ${event}`);
  await world.step(0.5);
});
afterEach(() => world.end());

/**
 * Reads the tree anew on each call, so a tap finds the nodes as they are now.
 */
const nodes = () => [...screens.get('UI_ActivityRecruit')!.tree()];
const recruit = async () => {
  await world.tap(nodes().find(({ name }) => name === 'btn_recruit')!);
  await world.step(0.5);
};
const confirm = async () => {
  const tree = [...screens.get('UI_UseItem')!.tree()];
  await world.tap(tree.find(({ name }) => name === 'btn_confirm')!);
  await world.step(1);
};

it('recruits a hero for tokens, once, and shows the improved halo', async () => {
  const toast = vi.spyOn(ports, 'toast');
  ports.open('UI_ActivityRecruit', { id: event });
  await world.step(1);
  await recruit();
  expect(world.texts).toContain('Source: Top-up Event');
  await confirm();
  // The first try is made before any tokens are given, so confirming only names the token in a
  // toast.
  expect(toast).toHaveBeenCalledWith('item_1', [GameData.ItemProxy.getItemName(token)]);

  command(world.server, `give ${token} 25`);
  await world.step(0.2);
  await recruit();
  expect(world.texts).not.toContain('Source: Top-up Event');
  await confirm();
  expect(screens.get('UI_HeroDrama')?.params).toMatchObject({ heroID: friend });
  // 25 given less a price of 10 leaves 15.
  expect(world.player.count(token)).toBe(15);
  expect(world.texts).toContain('Recruited');
  // The scene takes an unspecified number of touches, so the loop taps until it has closed.
  while (screens.isOpen('UI_HeroDrama')) {
    stage.touch(0, 'start', { x: 360, y: 200 });
    stage.touch(0, 'end', { x: 360, y: 200 });
    await world.step(1);
  }
  const introduction = [...screens.get('UI_GetHero')!.tree()];
  await world.tap(introduction.find(({ name }) => name === 'btn_close')!);
  await world.step(1);
  expect(world.texts).toEqual(expect.arrayContaining(['1/4', '+0%', '+15%']));
});

it('shows no hero if the server refuses', async () => {
  command(world.server, `give ${token} 10`);
  ports.open('UI_ActivityRecruit', { id: event });
  await world.step(1);
  // The player holds exactly the price, so only the refusal can stop the purchase.
  world.server.faults.refuse('C2S_HERO_RECRUIT_ACTIVITY_BUY', 2105);
  await recruit();
  await confirm();
  expect([screens.isOpen('UI_HeroDrama'), GameData.HeroProxy.getHero(friend)]).toEqual([false, undefined]);
  expect(world.player.count(token)).toBe(10);
});
