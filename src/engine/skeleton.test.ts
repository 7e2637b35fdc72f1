import '../../test/setup';
import { createCanvas } from '@napi-rs/canvas';
import { afterEach, expect, test } from 'vitest';
import { Node } from './node';
import { Skeleton } from './skeleton';
import { stage } from './stage';

const address = (type: string, text: string) => `data:${type},${encodeURIComponent(text)}`;
const turn = (seconds: number) => ({
  bones: { arm: { rotate: [{ value: 0 }, { time: seconds, value: 90 }] } },
});
/** A dancer with one arm. */
const dancer = (length = 100) => ({
  bones: address(
    'application/json',
    JSON.stringify({
      skeleton: { spine: '4.3.0' },
      bones: [
        { name: 'root' },
        { name: 'arm', parent: 'root', y: 50 },
        { name: 'hand', parent: 'arm', x: length },
      ],
      slots: [{ name: 'sleeve', bone: 'arm', attachment: 'sleeve' }],
      skins: [{ name: 'default', attachments: { sleeve: { sleeve: { width: 8, height: 8 } } } }],
      animations: { stand: turn(1), bow: turn(1) },
    }),
  ),
  atlas: address('text/plain', 'cloth.png\nsize:8,8\nsleeve\nbounds:0,0,8,8\n'),
  pictures: { 'cloth.png': createCanvas(8, 8).toDataURL() },
});
const step = (seconds: number) => {
  for (let frame = 0; frame < seconds * 60; frame++) stage.step(1 / 60);
};

afterEach(() => {
  stage.root.destroyChildren();
  stage.step(0);
});

test('plays an animation once, and attaches nodes to bones', async () => {
  const figure = stage.root.add(new Skeleton());
  const over: string[] = [];
  figure.onEnd = (movement) => over.push(movement);
  figure.play('bow', false);
  const flower = new Node();
  await figure.show(dancer());
  figure.hold('hand', flower);
  step(0.5);
  expect(figure.isPlaying).toBe(true);
  expect(flower.x).toBeCloseTo(Math.SQRT1_2 * 100, -1);
  step(1);
  expect([figure.isPlaying, over]).toEqual([false, ['bow']]);
  expect(flower.x).toBeCloseTo(0);
  expect(flower.y).toBeCloseTo(150);

  figure.play('stand');
  step(3);
  expect([figure.isPlaying, over]).toEqual([true, ['bow']]);
});

test('shows the figure requested last, even if an earlier one loads later', async () => {
  const figure = stage.root.add(new Skeleton());
  const first = figure.show(dancer(100));
  await Promise.all([figure.show(dancer(70)), first]);
  expect(figure.view.children).toHaveLength(1);
  expect(figure.boneAt('hand')?.x).toBeCloseTo(70);
});
