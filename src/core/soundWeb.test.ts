/*
 * Follows one looped clip through the Web Audio speaker: it is requested before any output exists,
 * starts on the first touch, survives an interruption and moves to a new output once the old clock
 * stands still. Fake audio classes replace the browser's globals, and `touch` sets the event times
 * by which the touch handler judges whether the clock has stopped.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { speaker } from './sound';
import { openSpeakers } from './soundWeb';

/** An `AudioContext` as on an iPhone: a call interrupts it, and sometimes it never plays again. */
class Phone {
  static outputs: Phone[] = [];
  static refuses = false;
  state = 'suspended';
  currentTime = 0;
  readonly playing = new Set<Source>();
  constructor() {
    Phone.outputs.push(this);
  }
  private async become(state: string): Promise<void> {
    if (Phone.refuses) throw new Error('Failed to start the audio device');
    this.state = state;
  }
  resume = () => this.become('running');
  suspend = () => this.become('suspended');
  close = () => this.become('closed');
}
/**
 * Serves as both the buffer source and the gain node. Only the source is started, so `playing`
 * counts sounds, not nodes.
 */
class Source {
  onended: (() => void) | null = null;
  constructor(private readonly phone: Phone) {}
  connect = <T>(next: T): T => next;
  start = () => void this.phone.playing.add(this);
  stop = () => void this.phone.playing.delete(this);
}
class Decoder {
  constructor(
    _channels: number,
    _length: number,
    readonly sampleRate: number,
  ) {}
  decodeAudioData = async () => this;
}

const { prepare } = speaker;
const page = new EventTarget();
const touch = (moment: number) =>
  page.dispatchEvent(Object.defineProperty(new Event('touchend'), 'timeStamp', { value: moment }));
const hide = (hidden: boolean) => {
  Object.assign(document, { hidden });
  document.dispatchEvent(new Event('visibilitychange'));
};
const settle = () => new Promise((resolve) => setImmediate(resolve));

beforeEach(() => {
  vi.stubGlobal('document', Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  vi.stubGlobal('AudioContext', Phone);
  vi.stubGlobal('OfflineAudioContext', Decoder);
  vi.stubGlobal('AudioBufferSourceNode', Source);
  vi.stubGlobal('GainNode', Source);
});
afterEach(() => {
  vi.unstubAllGlobals();
  speaker.prepare = prepare;
});

it('restarts the music after a phone call, even if the audio clock has stopped', async () => {
  openSpeakers();
  const music = await speaker.prepare(new Uint8Array(44));
  // No output exists yet; because it is looped, the clip waits in `music` for the first touch.
  const stop = music.play(1, true, () => {});
  touch(5000);
  await settle();
  const [first] = Phone.outputs as [Phone];
  expect([first.state, first.playing.size]).toEqual(['running', 1]);

  // iOS interrupts the output itself and rejects `suspend`. That mustn't be reported as an error.
  Phone.refuses = true;
  first.state = 'interrupted';
  hide(true);
  await settle();
  hide(false);
  await settle();
  Phone.refuses = false;
  // Differs from the time last seen, -1, so the touch at 20,000 finds a moving clock and stores 9.
  first.currentTime = 9;
  touch(20_000);
  await settle();
  expect([first.state, Phone.outputs.length]).toEqual(['running', 1]);

  // The output's state is `running`, but its clock has stopped.
  touch(20_050);
  // The touch 50 ms after the last check was within the 2000 ms limit and changed nothing. Now
  // 10,000 ms have passed and the clock still shows 9: the output is closed and the music begins
  // on a second one.
  touch(30_000);
  await settle();
  const second = Phone.outputs[1];
  expect([first.state, second?.state, second?.playing.size]).toEqual(['closed', 'running', 1]);
  stop();
  expect(second?.playing.size).toBe(0);
});
