import '../../test/setup';
import { afterEach, expect, test } from 'vitest';
import { clearStage, show, step } from '../../test/stage';
import { clock } from '../core/clock';
import { pictures } from '../engine/pictures';
import { Animation } from './animation';
import { Countdown } from './countdown';
import { RunningText } from './runningText';

afterEach(clearStage);

test('counts down and fires `onEnd` once, even if hidden at that time', () => {
  const label = show(new Countdown('body', undefined, 'm:ss'));
  let ends = 0;
  label.onEnd = () => ends++;
  label.show(clock.now() - 1000);
  const texts = [label.text];
  label.show(clock.now() + 61_000);
  texts.push(label.text);
  step(2.1);
  texts.push(label.text);
  label.active = false;
  step(70);
  expect(ends).toBe(0);
  label.active = true;
  step(2);
  expect([...texts, label.text, ends]).toEqual(['0:00', '1:01', '0:59', '0:00', 1]);
});

test('fires `onEnd` if first shown when the time is up here, but perhaps not on the server', () => {
  const label = show(new Countdown('body', undefined, undefined));
  let ends = 0;
  label.onEnd = () => ends++;
  label.show(clock.now() - 500);
  expect(ends).toBe(0);
  step(3);
  expect(ends).toBe(1);
});

test('loops an action or plays it once, and keeps its sprite', async () => {
  pictures.paints = false;
  pictures.setSource((path) => ({ width: 10, height: path.length, svg: '' }));
  const paths = ['strike1', 'strike2', 'strike3', 'fall1', 'fall22'];
  await pictures.loadAll(paths);
  const soldier = show(
    new Animation({ attack: { paths: paths.slice(0, 3) }, death: { paths: paths.slice(3), isOnce: true } }),
  );
  const events: string[] = [];
  soldier.onBegin = (action) => events.push(`${action} begins`);
  soldier.onEnd = (action) => events.push(`${action} ends`);
  soldier.play('attack');
  const sprite = soldier.view.children[0];
  const seen = [soldier.path];
  for (let at = 0; at < 3; at++) {
    step(0.26);
    seen.push(soldier.path);
  }
  soldier.play('death');
  step(1);
  expect(seen).toEqual(['strike1', 'strike2', 'strike3', 'strike1']);
  expect(events).toEqual(['attack begins', 'death begins', 'death ends']);
  expect([soldier.path, soldier.height, soldier.playing]).toEqual(['fall22', 6, undefined]);
  expect(soldier.view.children[0]).toBe(sprite);
});

test('moves a text through its strip until it has left', async () => {
  const strip = show(new RunningText('body')).setSize(200, 40);
  strip.caption.text = 'News from the gate';
  const { width } = strip.caption;
  const run = strip.run();
  expect(strip.caption.x).toBe(100);
  step((200 + width) / 80 - 0.1);
  expect(strip.caption.x + width).toBeGreaterThan(-100);
  step(0.4);
  expect(strip.caption.x + width).toBeLessThan(-100);
  expect(await run).toBe(true);
});

test('lets texts follow each other closely', async () => {
  const strip = show(new RunningText('body')).setSize(400, 40);
  const entered = strip.follow(['news_1']);
  step((strip.caption.width + 15) / 80);
  expect(await entered).toBe(true);
  void strip.follow(['news_2']);
  const [first, second] = strip.children.filter(({ active }) => active);
  expect(second!.x - first!.x - first!.width).toBeCloseTo(15, 0);
  step(20);
  expect(strip.children.filter(({ active }) => active)).toEqual([]);
});
