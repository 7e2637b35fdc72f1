import '../../test/setup';
import { afterEach, describe, expect, test } from 'vitest';
import { clearStage, frames } from '../../test/stage';
import { type AnimationClip, play } from './clips';
import {
  backOut,
  call,
  moveBy,
  parallel,
  repeat,
  run,
  sequence,
  stopMotions,
  tint,
  to,
  wait,
} from './motion';
import { Node } from './node';
import { Scope } from './scope';
import { stage } from './stage';
import { time } from './time';

afterEach(clearStage);

describe('time', () => {
  test('fires timers once and in order, also after weeks, until their scope ends', () => {
    const log: string[] = [];
    const scope = new Scope();
    time.after(0.2, () => log.push('b'));
    time.after(0.1, () => log.push('a'));
    time.after(30 * 86_400, () => log.push('never today'));
    time.after(0.1, () => log.push('gone'), scope);
    time.nextFrame(() => {
      log.push('next');
      time.nextFrame(() => log.push('after next'));
    });
    const stop = time.every(1, () => log.push('tick'));
    scope.end();
    stage.step(0);
    expect(log.splice(0)).toEqual(['next']);
    frames(63);
    stop();
    expect(log).toEqual(['after next', 'a', 'b', 'tick']);
  });

  test('finishes motions without losing time at 5 fps', async () => {
    const node = stage.root.add(new Node());
    let rounds = 0;
    let ended = 0;
    const whole = run(
      node.scope,
      sequence(
        parallel(to(node, 0.3, { x: 90 }), to(node, 0.1, { opacity: 0 }, backOut)),
        moveBy(node, 0.3, 0, 60),
        repeat(
          sequence(
            wait(0.1),
            call(() => rounds++),
          ),
          3,
        ),
        call(() => ended++),
      ),
    );
    const stopped = run(node.scope, wait(5));
    frames(5, 0.2);
    expect([node.x, node.y, node.opacity, rounds, ended]).toEqual([90, 60, 0, 3, 1]);
    stopped.stop();
    expect(await Promise.all([whole, stopped])).toEqual([true, false]);
  });

  test("interpolates a tint until the node's motions are stopped", async () => {
    const node = stage.root.add(new Node());
    const colored = { tint: 0xff8000 };
    const runs = [run(node.scope, tint(colored, 1, 0x0080ff)), run(node.scope, wait(1))];
    const other = run(stage.root.scope, wait(0.2));
    frames(2, 0.2);
    expect(colored.tint.toString(16)).toBe('998066');
    stopMotions(node.scope);
    frames(5, 0.2);
    expect(colored.tint.toString(16)).toBe('998066');
    expect(await Promise.all([...runs, other])).toEqual([false, false, true]);
  });
});

describe('clips', () => {
  const swing: AnimationClip = {
    seconds: 0.5,
    tracks: {
      x: [
        [0, 0],
        [0.5, 40],
        [1, 10],
      ],
      opacity: [
        [0, 0],
        [1, 255],
      ],
    },
  };

  test('finish and resolve at 5 fps, at any speed', async () => {
    const [slow, fast] = [0, 1].map(() => stage.root.add(new Node()).setPosition(100, 0)) as [Node, Node];
    const ends = [play(slow, swing), play(fast, swing, { speed: 2 })];
    const looped = play(stage.root.add(new Node()), swing, { isLooped: true });
    frames(1, 0.2);
    expect([slow.x, fast.x]).toEqual([132, expect.closeTo(122)]);
    frames(3, 0.2);
    looped.stop();
    expect([slow.x, slow.opacity, fast.x, fast.opacity]).toEqual([110, 255, 110, 255]);
    expect(await Promise.all([...ends, looped])).toEqual([true, true, false]);
  });
});
