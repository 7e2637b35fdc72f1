import '../../test/setup';
import { afterEach, expect, test } from 'vitest';
import { clearStage, finger, frames } from '../../test/stage';
import { repeat, run, to } from './motion';
import { Node } from './node';
import { Scope } from './scope';
import { ScrollView } from './scroll';
import { stage } from './stage';
import { time } from './time';

afterEach(clearStage);

test('steps endless motion 30 times a second in common frames, and pauses it while hidden', () => {
  let drawn = 0;
  stage.setScreen({ draw: () => drawn++, resize: () => {} });
  class Light extends Node {
    override readonly isThrottled = true;
    override update(dt: number): void {
      this.angle += 90 * dt;
    }
  }
  const [light, pointer] = [stage.root.add(new Light()), stage.root.add(new Node())];
  run(pointer.scope, repeat(to(pointer, 0.3, { x: 10 })));
  frames(5);
  run(pointer.scope, repeat(to(pointer, 0.2, { y: 10 })));
  drawn = 0;
  frames(60);
  expect([drawn, stage.secondsToNextFrame]).toEqual([30, 0]);
  expect(light.angle).toBeCloseTo(97.5, -1);
  for (const node of [light, pointer]) node.visible = false;
  frames(2);
  expect(stage.secondsToNextFrame).toBeGreaterThan(1);
  stage.setScreen(undefined);
});

test('draws only frames with a visible change', () => {
  let drawn = 0;
  stage.setScreen({ draw: () => drawn++, resize: () => {} });
  const cover = stage.root.add(new Node());
  const cloud = cover.add(new Node());
  const framesFor = (change: () => void) => {
    stage.step(0);
    drawn = 0;
    change();
    stage.step(0);
    return drawn;
  };
  const move = () => {
    cloud.x += 10;
  };
  const show = (isVisible: boolean) => () => {
    cover.visible = isVisible;
  };
  const changes = [() => {}, move, show(false), show(false), move, show(true), move];
  expect(changes.map(framesFor)).toEqual([0, 1, 1, 0, 0, 1, 1]);
  stage.setScreen(undefined);
});

test('requests no frame while nothing moves and no timer is due', () => {
  time.clear();
  stage.setScreen({ draw: () => {}, resize: () => {} });
  const scope = new Scope();
  const list = stage.root.add(new ScrollView(false, true)).setAnchor(0, 0).setSize(100, 100);
  list.content.setSize(100, 1000);
  frames(2);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);

  time.after(3, () => {}, scope);
  frames(60);
  expect(stage.secondsToNextFrame).toBeCloseTo(2);
  const hidden = stage.root.add(Object.assign(new Node(), { update: () => {} }));
  frames(2);
  expect(stage.secondsToNextFrame).toBe(0);
  hidden.visible = false;
  frames(2);
  expect(stage.secondsToNextFrame).toBeGreaterThan(1);

  finger([50, 90], [50, 40]);
  frames(1);
  expect(stage.secondsToNextFrame).toBe(0);
  frames(300);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);
  void run(scope, to(list, 0.1, { x: 5 }));
  expect(stage.secondsToNextFrame).toBe(0);
  frames(10);
  expect(stage.secondsToNextFrame).toBe(Number.POSITIVE_INFINITY);
  stage.setScreen(undefined);
});
