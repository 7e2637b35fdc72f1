/*
 * Tests both ways of sending numbered actions without a network. `askAction` runs against a
 * stubbed `fetch`, with hub events recorded in order; `ActionLine` gets a fake socket whose
 * callbacks the test fires by hand to open, feed and close the connection.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { hub } from '../core/hub';
import { Scope } from '../engine/scope';
import type { SocketEvents } from '../net/socket';
import { ActionLine, askAction } from './actions';

afterEach(() => vi.unstubAllGlobals());

it('sends a numbered request to the gate and reports the result', async () => {
  const received: unknown[] = [];
  const scope = new Scope();
  for (const name of ['Start_Request', 'Finish_Request', 'Error_Request'] as const) {
    hub.on(name, (...values) => received.push([name, ...values]), scope);
  }
  // One answer per call, in order: success, a refusal by `iserror`, and a body that fails to
  // parse. The last two both end as undefined plus `Error_Request`.
  const answers = ['{"iserror":0,"gold":5}', '{"iserror":1,"errorMsg":"no gold"}', 'not even JSON'];
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address);
    return new Response(answers.shift());
  });
  expect(await askAction({ ActionID: 7, name: 'a&b' })).toEqual({ iserror: 0, gold: 5 });
  expect(await askAction({ ActionID: 8 })).toBeUndefined();
  expect(await askAction({ ActionID: 9 })).toBeUndefined();
  scope.end();
  expect(asked[0]).toBe('?ActionID=7&name=a%26b');
  expect(received).toEqual([
    ['Start_Request', 7],
    ['Finish_Request', 7],
    ['Start_Request', 8],
    ['Error_Request', 8, 'no gold'],
    ['Start_Request', 9],
    ['Error_Request', 9, expect.stringContaining('JSON')],
  ]);
});

it('starts each message with its action number, and sends nothing while disconnected', () => {
  const sent: Uint8Array[] = [];
  const replies: unknown[] = [];
  let events: SocketEvents | undefined;
  const line = new ActionLine('ws://other', (_, on) => {
    events = on;
    return { send: (frame) => sent.push(frame), close: () => {} };
  });
  const send = () => line.send(513, Uint8Array.of(9), (body) => replies.push([...body]));
  expect(send()).toBe(false);
  events?.opened();
  expect(send()).toBe(true);
  events?.received(Uint8Array.of(2, 1, 4, 5));
  // Action 513 is 2 * 256 + 1, so its frames start with 2, 1. This one starts with 3, 1, which is
  // 769: no answer is registered for it, and it is dropped.
  events?.received(Uint8Array.of(3, 1, 6));
  events?.closed();
  expect(send()).toBe(false);
  expect(sent.map((frame) => [...frame])).toEqual([[2, 1, 9]]);
  expect(replies).toEqual([[4, 5]]);
});
