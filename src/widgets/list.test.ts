import '../../test/setup';
import { afterEach, expect, test } from 'vitest';
import { clearStage, step } from '../../test/stage';
import { Node } from '../engine/node';
import { stage } from '../engine/stage';
import { List, type ListOptions } from './list';
import { type ListEnd, TableView } from './tableView';

interface Message {
  height: number;
}
class Row extends Node {
  constructor() {
    super();
    this.setSize(300, 60);
  }
}

const listOf = (options: ListOptions) => {
  const list = new List(() => new Row(), options);
  stage.root.add(list).setPosition(360, 640).setSize(300, 600);
  const show = (messages: readonly Message[]) =>
    list.show(messages, (row, { height }) => {
      row.height = height;
    });
  return { list, show };
};
const messages = (count: number): Message[] =>
  Array.from({ length: count }, (_, at) => ({ height: 40 + ((at * 37) % 90) }));

afterEach(clearStage);

test('starts a chat at its end, follows new rows, and keeps the position of a player who has scrolled up', () => {
  const { list, show } = listOf({ measured: true, startsAtEnd: true, gap: 8 });
  let talk = messages(5000);
  show(talk);
  expect(list.isWhollyVisible(4999)).toBe(true);
  expect(list.content.children.length).toBeLessThan(20);

  talk = [...talk, { height: 200 }];
  show(talk);
  step(1);
  expect(list.isWhollyVisible(5000)).toBe(true);
  talk = [...messages(10), ...talk];
  show(talk);
  expect(list.isWhollyVisible(5010)).toBe(true);

  list.scrollToIndex(10);
  const placeOf = (message: Message) => list.cellAt(talk.indexOf(message))?.worldBox.y;
  const read = talk[12]!;
  const before = placeOf(read);
  talk = [...messages(50), ...talk, { height: 90 }];
  show(talk);
  expect(placeOf(read)).toBeCloseTo(before!);
  talk = talk.slice(30);
  show(talk);
  expect(placeOf(read)).toBeCloseTo(before!);

  show(messages(70));
  expect(list.isWhollyVisible(69)).toBe(true);
});

test('stays within its rows when some are removed, also during a motion', () => {
  const { list, show } = listOf({ measured: true, startsAtEnd: true });
  const talk = messages(40);
  show(talk);
  list.scrollToIndex(20);
  show(talk.slice(0, 22));
  expect(list.overscroll.y).toBe(0);
  list.scrollToIndex(10, 0.5);
  show([]);
  step(1);
  expect(list.offset.y).toBe(0);
});

test('requests older rows once at the upper end', () => {
  const { list, show } = listOf({ measured: true, startsAtEnd: true });
  let asked = 0;
  list.onOlder = () => asked++;
  const talk = messages(40);
  show(talk);
  const turnUp = () => stage.wheel({ x: 360, y: 640 }, 0, -5000);
  turnUp();
  turnUp();
  expect(asked).toBe(1);
  show([...messages(40), ...talk]);
  expect(asked).toBe(1);
  turnUp();
  expect(asked).toBe(2);
});

test('takes the height of its content, up to a limit', () => {
  const { list, show } = listOf({ measured: true, gap: 10, padding: 5, maxHeight: 400 });
  const heights = [2, 3, 100, 1].map((count) => {
    show(Array.from({ length: count }, () => ({ height: 80 })));
    return list.height;
  });
  expect(heights).toEqual([180, 270, 400, 90]);
});

test('requests more rows when pulled beyond an end, and stays pulled until they have loaded', async () => {
  const table = new TableView(() => new Row(), { measured: true, startsAtEnd: true, asksAt: ['start'] });
  stage.root.add(table).setPosition(360, 640).setSize(300, 600);
  const show = (rows: readonly Message[]) => table.show(rows, () => {});
  const asked: ListEnd[] = [];
  let finish = () => {};
  table.onMore = (end) => {
    asked.push(end);
    return new Promise<void>((resolve) => {
      finish = resolve;
    });
  };
  const pull = (way: number) => {
    const { x, y } = { x: 360, y: 640 };
    stage.touch(1, 'start', { x, y });
    for (const part of [0.1, 0.5, 1]) stage.touch(1, 'move', { x, y: y + way * part });
    stage.touch(1, 'end', { x, y: y + way });
  };
  const talk = messages(40);
  show(talk);
  pull(400);
  expect(asked).toEqual([]);
  table.scrollTo({ y: 0 });
  pull(-100);
  step(1);
  table.scrollTo({ y: 0 });
  pull(-400);
  step(1);
  expect(asked).toEqual(['start']);
  expect(table.overscroll.y).toBeLessThan(-75);
  pull(-400);
  const reading = talk[0]!;
  show([...messages(3), ...talk]);
  finish();
  await Promise.resolve();
  await Promise.resolve();
  step(1);
  expect(asked).toEqual(['start']);
  expect(table.overscroll.y).toBe(0);
  expect(table.isWhollyVisible([...messages(3), ...talk].indexOf(reading))).toBe(true);
});

test('requests more rows once when a wheel turns on at an end', async () => {
  const table = new TableView(() => new Row(), { measured: true, asksAt: ['end'] });
  stage.root.add(table).setPosition(360, 640).setSize(300, 600);
  let asked = 0;
  table.onMore = async () => asked++;
  const turn = async (way: number) => {
    for (let times = 0; times < 3; times++) {
      stage.wheel({ x: 360, y: 640 }, 0, way);
      await Promise.resolve();
      step(1);
    }
  };
  for (const [rows, way, expected] of [
    [10, -9999, 0],
    [10, 9999, 1],
    [20, 9999, 2],
  ] as const) {
    table.show(messages(rows), () => {});
    await turn(way);
    expect(asked).toBe(expected);
  }
});

test('creates cells over several frames if time is short, or at once on access', () => {
  const { frameBudget } = stage;
  // Every cell exceeds this budget.
  stage.frameBudget = -1;
  const { list, show } = listOf({ gap: 10 });
  const there = () => list.content.children.filter(({ active }) => active).length;
  show(messages(100));
  expect([there(), list.isFinished]).toEqual([1, false]);
  step(2 / 60);
  expect(there()).toBe(3);
  expect(list.cellAt(7)).toBeDefined();
  expect([there(), list.isFinished]).toEqual([10, true]);
  stage.frameBudget = frameBudget;
});
