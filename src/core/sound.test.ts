/*
 * Runs the real `SoundProxy` against a fake speaker whose files contain their own path, so that
 * playing sounds can be compared as text. The tests set the open screens, call the proxy or send a
 * hub event, let pending promises finish and look at the `playing` set. Speaker, `ports`, tables
 * and storage are shared module state, so the hooks install fakes before each test and undo them
 * after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setReporter } from '../engine/report';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import type { UIID } from '../ui/registry';
import { hub } from './hub';
import { ports } from './ports';
import { GameData, provide, resetServices } from './services';
import * as soundModule from './sound';
import { audioID } from './soundIds';
import { MemoryStore, storage } from './storage';
import { setTables } from './table';

const { speaker } = soundModule;
const original = { ...speaker, isOpen: ports.isOpen };
/**
 * `setImmediate` fires after the pending promise callbacks, so one wait covers the whole chain of
 * load, prepare and play.
 */
const letItLoad = () => new Promise((resolve) => setImmediate(resolve));

let playing: Set<string>;
let open: UIID[];
let loads: Map<string, () => void>;

beforeEach(() => {
  playing = new Set();
  open = [];
  loads = new Map();
  setTables({
    cfg_music: {
      TITLES: ['music_id', 'name', 'description', 'music_volume'],
      RECORDS: [
        [audioID.login, '/bgm/login.mp3', '', '.8'],
        [audioID.map, '/bgm/map.mp3', '', '0.5'],
        [audioID.yamen, '/bgm/yamen.mp3', '', '1'],
        [audioID.get, '/common/get.wav', '', '1'],
      ],
    },
  });
  speaker.load = async (path) => new TextEncoder().encode(path);
  // The data is the encoded path, so decoding it names the sound: the map's row gives
  // `sound/vamdo/bgm/map 0.5`.
  speaker.prepare = (data) => ({
    play(volume, isLooped, ended) {
      const sound = `${new TextDecoder().decode(data)} ${volume}`;
      playing.add(sound);
      const stop = () => void playing.delete(sound);
      // Reports the end without leaving `playing`; only `stop` removes an entry.
      if (!isLooped) time.after(1, ended);
      return stop;
    },
  });
  ports.isOpen = (uiId) => open.includes(uiId);
  provide(soundModule);
});
afterEach(() => {
  resetServices(true);
  Object.assign(speaker, { load: original.load, prepare: original.prepare });
  ports.isOpen = original.isOpen;
  storage.store = new MemoryStore();
  setTables({});
  time.clear();
});

const musicOf = async (...screens: UIID[]): Promise<string[]> => {
  open = screens;
  GameData.SoundProxy.refreshBGM();
  await letItLoad();
  return [...playing];
};

it('plays the music of the topmost screen that has one', async () => {
  expect(await musicOf()).toEqual(['sound/vamdo/bgm/login 0.8']);
  expect(await musicOf('UI_MAINSCENE', 'UI_YaMen')).toEqual(['sound/vamdo/bgm/yamen 1']);
  // Choices outlive the test, as no hook clears them. The last one, `map`, equals the main scene's
  // default, so later tests aren't affected.
  soundModule.chooseMusic('UI_MAINSCENE', () => 'login');
  expect(await musicOf('UI_MAINSCENE')).toEqual(['sound/vamdo/bgm/login 0.8']);
  soundModule.chooseMusic('UI_MAINSCENE', () => 'map');
  expect(await musicOf('UI_MAINSCENE')).toEqual(['sound/vamdo/bgm/map 0.5']);
});

it('plays the music of the login again after the player has left the game', async () => {
  await musicOf('UI_MAINSCENE');
  // Must come before the event: the handler asks `ports.isOpen` again and uses the closed screen's
  // id only as a trigger.
  open = [];
  hub.send('OnViewClosed', 'UI_MAINSCENE');
  await letItLoad();
  expect([...playing]).toEqual(['sound/vamdo/bgm/login 0.8']);
});

it('plays only the latest music, whichever loads first', async () => {
  speaker.load = (path) =>
    new Promise((resolve) => loads.set(path, () => resolve(new TextEncoder().encode(path))));
  const { SoundProxy } = GameData;
  // From a fresh proxy these calls get the turns 1, 2 and 3. The first and third share one cached
  // load of the map's file; when it arrives, only turn 3 is still the latest. The yamen file
  // arrives last, with turn 2, and is dropped.
  for (const id of [audioID.map, audioID.yamen, audioID.map]) SoundProxy.playMusic(id);
  loads.get('sound/vamdo/bgm/map')?.();
  await letItLoad();
  loads.get('sound/vamdo/bgm/yamen')?.();
  await letItLoad();
  expect([...playing]).toEqual(['sound/vamdo/bgm/map 0.5']);
});

it('saves the switches for music and sounds, which work independently', async () => {
  await musicOf();
  GameData.SoundProxy.playSound(audioID.get);
  await letItLoad();
  GameData.SoundProxy.toggleAudio(undefined, false);
  GameData.SoundProxy.playSound(audioID.get);
  await letItLoad();
  expect([...playing]).toEqual(['sound/vamdo/bgm/login 0.8']);
  GameData.SoundProxy.toggleAudio(false);
  expect(await musicOf()).toEqual([]);

  resetServices(true);
  expect([GameData.SoundProxy.isMusicOpen, GameData.SoundProxy.isSoundOpen]).toEqual([false, false]);
  GameData.SoundProxy.toggleAudio(true);
  await letItLoad();
  expect(playing.size).toBe(1);
});

it('stops sounds with their scope, and ignores ids without a file', async () => {
  const scope = new Scope();
  GameData.SoundProxy.playSound(audioID.get, scope);
  GameData.SoundProxy.playSound(60001);
  await letItLoad();
  expect(playing.size).toBe(1);
  scope.end();
  expect(playing.size).toBe(0);
});

it('skips a sound that loads too late', async () => {
  speaker.load = (path) =>
    new Promise((resolve) => loads.set(path, () => resolve(new TextEncoder().encode(path))));
  GameData.SoundProxy.playSound(audioID.get);
  // 1.5 seconds exceed the `maxDelay` of 1, counted from the call to `playSound`. The late clip
  // stays cached, so the second call finds it ready and plays it.
  time.step(1.5);
  loads.get('sound/vamdo/common/get')?.();
  await letItLoad();
  expect(playing.size).toBe(0);
  GameData.SoundProxy.playSound(audioID.get);
  await letItLoad();
  expect(playing.size).toBe(1);
});

it('retries a failed sound file, and shows no error', async () => {
  const { load } = speaker;
  speaker.load = async () => {
    throw new Error('offline');
  };
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const reporter = vi.fn();
  const previous = setReporter(reporter);
  await musicOf();
  setReporter(previous);
  expect(logged).toHaveBeenCalledOnce();
  expect(reporter).not.toHaveBeenCalled();
  // The failed load has left the clip cache; otherwise the next request would get the same empty
  // result without loading.
  speaker.load = load;
  expect(await musicOf()).toHaveLength(1);
});

it("ends a sound at once if it can't be heard", async () => {
  speaker.prepare = () => ({
    play(_volume, _isLooped, ended) {
      // Called before `play` returns: `playSound` must have put its stop function into its set and
      // the scope by then, or it would stay there after the sound's end.
      ended();
      return () => {};
    },
  });
  const scope = new Scope();
  await expect(GameData.SoundProxy.playSound(audioID.get, scope)).resolves.toBeUndefined();
  scope.end();
});
