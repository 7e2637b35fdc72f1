import { expect, it } from 'vitest';
import { openWorld } from '../../play';
import { newAdult } from '../family/adults';

it("announces the second day's hero once, within the first hour", () => {
  let now = Date.UTC(2026, 4, 12);
  const { game } = openWorld({ now: () => now, after: () => () => {} });
  const { state } = game.world.newPlayer(1, 1);
  const letters = () =>
    state.mails.filter(({ text }) => typeof text !== 'string' && /Song Luo$/.test(text.en));
  const times = [0, 3_600_000, 86_400_000].map((later) => {
    now += later;
    game.world.catchUp();
    return letters().length;
  });
  expect(times).toEqual([0, 1, 1]);
});

it('names the child that has married last, if it has a name', () => {
  const { game } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} });
  const { person, state } = game.world.newPlayer(1, 1);
  const attr = { force: 1, intelligence: 1, politics: 1, charm: 1 };
  const child = (name: string, marriage_time: number) =>
    Object.assign(newAdult({ child_id: marriage_time, standing: 1, name, sex: 1, attr }), { marriage_time });
  const valuesFor = (name: string) => {
    state.post.sent.clear();
    person.adults = [child(name, 3), child('Ann', 2)];
    game.world.act(() => game.world.did(person, 'marriages'));
    return state.mails.at(-1)?.values;
  };
  expect(valuesFor('Bo')).toEqual([{ text: 'Bo' }]);
  expect(valuesFor('')).toEqual([{ text: 'letter_child', isKey: true }]);
});

it('sends all letters for an occasion before it repeats one', () => {
  let now = Date.UTC(2026, 4, 12);
  const { game } = openWorld({ now: () => now, after: () => () => {} });
  const { person, state } = game.world.newPlayer(1, 1);
  const titles = Array.from({ length: 5 }, () => {
    now += 86_400_000;
    game.world.catchUp();
    game.world.act(() => game.world.did(person, 'births'));
    return state.mails.at(-1)!.title;
  });
  expect(new Set(titles.slice(0, 4)).size).toBe(4);
  expect(titles[4]).toBe(titles[0]);
});
