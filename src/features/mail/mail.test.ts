import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sendMail } from '../../../server/features/mail/mail';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';

let world: TestWorld;
beforeEach(async () => {
  world = await TestWorld.enter();
});
afterEach(() => world.end());

const newest = () => GameData.MessageProxy.getMails()[0]!;

it('takes the gifts of a letter once, and only after the server has accepted it', async () => {
  const hero = [...world.player.state.heroes.keys()][0]!;
  const items = [
    { id: 101001, num: 3 },
    { id: 17, num: 500, hero },
  ];
  sendMail(world.player, {
    title: 'mail_4',
    text: { cn: '<b>', en: 'Two & <color=red>one</c>', ar: 'a' },
    items,
  });
  await world.step(0.2);
  const { id } = newest();
  const { ItemProxy, HeroProxy, MessageProxy } = GameData;
  const has = () => [ItemProxy.getItemCount(101001), HeroProxy.getHero(hero)!.bookExp];
  const [things = 0, exp = 0] = has();
  world.server.faults.refuse('C2S_MAIL_ATTACHMENTS', 2009);
  void MessageProxy.claim(id);
  await world.step(0.5);
  expect([has(), MessageProxy.mails.get(id)!.isItemGot]).toEqual([[things, exp], false]);
  ports.open('UI_Mail', { id });
  await world.step(0.5);
  for (let times = 0; times < 2; times++) {
    void MessageProxy.claim(id);
    await world.step(0.5);
  }
  expect([has(), MessageProxy.mails.get(id)!.isDone]).toEqual([[things + 3, exp + 500], true]);
  expect(world.player.state.heroes.get(hero)!.book_exp).toBe(exp + 500);
});

it('marks a letter without gifts as read when it is opened, even after a reload', async () => {
  const badge = () => GameData.ReminderProxy.getReminderCount('Mail');
  const before = badge();
  sendMail(world.player, { title: 'mail_4', text: 'mail_1' });
  await world.step(0.2);
  expect(badge()).toBe(before + 1);
  const { id } = newest();
  ports.open('UI_Mail', { id });
  await world.step(1);
  expect(badge()).toBe(before);
  await world.reload();
  expect(GameData.MessageProxy.mails.get(id)!.isDone).toBe(true);
});

it('opens a letter that the server has removed since', async () => {
  sendMail(world.player, { title: 'mail_4', text: 'mail_1' });
  await world.step(0.2);
  const { id } = newest();
  const refused = vi.spyOn(ports, 'handleRefusal');
  for (let letters = 0; letters < 110; letters++) sendMail(world.player, { title: 'mail_4', text: 'mail_1' });
  ports.open('UI_Mail', { id });
  await world.step(1);
  expect([screens.isOpen('UI_Mail'), refused.mock.calls]).toEqual([true, []]);
});

it('keeps letters with gifts, however many others arrive', async () => {
  const { mails } = world.player.state;
  const gifts = mails.filter(({ isTaken }) => !isTaken).map(({ id }) => id);
  expect(gifts.length).toBeGreaterThan(0);
  for (let letters = 0; letters < 120; letters++) sendMail(world.player, { title: 'mail_4', text: 'mail_1' });
  expect(mails.length).toBe(100);
  expect(mails.map(({ id }) => id)).toEqual(expect.arrayContaining(gifts));
});
