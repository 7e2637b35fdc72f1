import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import type { UIID } from '../ui/registry';
import { on } from './hub';
import { ports } from './ports';
import { provide, Service } from './services';
import { audioID, type SoundName } from './soundIds';
import { storage } from './storage';
import { int, raw, table } from './table';

declare module './services' {
  interface Services {
    SoundProxy: SoundProxy;
  }
}

/** A sound that is ready to be heard. */
export interface SoundClip {
  /** Starts it and gives what stops it. `ended` comes when it has run to its end by itself. */
  play(volume: number, isLooped: boolean, ended: () => void): () => void;
}

/** Plays nothing, but takes as long as the sound would. */
const silentClip = (wav: Uint8Array): SoundClip => {
  const bytesPerSecond = new DataView(wav.buffer, wav.byteOffset).getUint32(28, true);
  return {
    play: (_, isLooped, ended) => (isLooped ? () => {} : time.after(wav.length / bytesPerSecond, ended)),
  };
};

/** Where sounds come from and how they are heard. Both are installed at the start. */
export const speaker = {
  /** The file of a sound, such as `sound/vamdo/common/button1`. */
  load: async (_path: string): Promise<Uint8Array<ArrayBuffer> | undefined> => undefined,
  prepare: silentClip as (file: Uint8Array<ArrayBuffer>) => SoundClip | Promise<SoundClip>,
};

const files = table('cfg_music', { music_id: int, name: raw, music_volume: int });

/** Seconds after which nobody knows any more what a sound was for. */
const latest = 1;

/** The music of the screens. The first one that is open decides. */
const screenMusic: [uiId: UIID, music: SoundName][] = [
  ['UI_Cabinet', 'neigebgm'],
  ['UI_Academy', 'college'],
  ['UI_Chapter', 'card'],
  ['UI_DungeonEnter', 'raid'],
  ['UI_Prison', 'prisoner'],
  ['UI_Find', 'find'],
  ['UI_YaMenBattleSel', 'yamenFight'],
  ['UI_YaMen', 'yamen'],
  ['UI_QVClan', 'clan'],
  ['UI_QVClanEnter', 'clan'],
  ['UI_Imperial', 'palace'],
  ['UI_BarMain', 'yanhui'],
  ['UI_Video', 'video'],
  ['UI_ImperialAcademy', 'hanlinbgm'],
  ['UI_MAINSCENE', 'map'],
];
const choices = new Map<UIID, () => SoundName>();

/** Lets the feature of a screen choose the music each time, such as `home` or `map` in the main scene. */
export function chooseMusic(uiId: UIID, choose: () => SoundName): void {
  choices.set(uiId, choose);
}

/** Music and sounds, by their ids in `cfg_music`. An id without a row is silent. */
export class SoundProxy extends Service {
  static override readonly survivesReset = true;
  isMusicOpen = storage.ofDevice.get('MUSIC_OPEN', true);
  isSoundOpen = storage.ofDevice.get('SOUND_OPEN', true);
  private readonly clips = new Map<string, Promise<SoundClip | undefined>>();
  private readonly sounds = new Set<() => void>();
  private stopPlaying = () => {};
  private latestMusic = 0;

  protected override on = on({
    OnViewOpened: (id) => this.follow(id),
    OnViewClosed: (id) => this.follow(id),
  });

  /** Starts this music from its beginning, in place of what is playing. */
  async playMusic(id: number): Promise<void> {
    if (!files.get(id)) return;
    this.stopMusic();
    if (!this.isMusicOpen) return;
    const turn = this.latestMusic;
    const clip = await this.clip(id);
    if (clip && turn === this.latestMusic) this.stopPlaying = clip.play(this.volume(id), true, () => {});
  }

  stopMusic(): void {
    this.latestMusic++;
    this.stopPlaying();
    this.stopPlaying = () => {};
  }

  /** Plays a sound once. It stops with its owner. */
  async playSound(id: number, scope?: Scope): Promise<void> {
    const since = time.now;
    const clip = this.isSoundOpen ? await this.clip(id) : undefined;
    if (!clip || !this.isSoundOpen || scope?.isOver || time.now - since > latest) return;
    let stop = () => {};
    const silence = () => {
      this.sounds.delete(end);
      stop();
    };
    const end = scope?.add(silence) ?? silence;
    this.sounds.add(end);
    // What nobody can hear is over at once.
    stop = clip.play(this.volume(id), false, () => {
      this.sounds.delete(end);
      scope?.drop(end);
    });
  }

  stopAllSound(): void {
    for (const stop of this.sounds) stop();
  }

  playClickSound(): void {
    this.playSound(audioID.button);
  }

  playToggleSound(): void {
    this.playSound(audioID.toggle);
  }

  /** Starts the music of the screens that are open now. */
  refreshBGM(): void {
    const [uiId, music = 'login'] = screenMusic.find(([id]) => ports.isOpen(id)) ?? [];
    this.playMusic(audioID[(uiId && choices.get(uiId)?.()) ?? music]);
  }

  /** A screen with a music of its own has come or gone. A scene begins its music itself. */
  private follow(id: UIID): void {
    if (id !== 'UI_MAINSCENE' && screenMusic.some(([other]) => other === id)) this.refreshBGM();
  }

  /** Turns music and sounds on or off for good; what isn't given stays. */
  toggleAudio(music?: boolean, sound?: boolean): void {
    if (music !== undefined) {
      this.isMusicOpen = music;
      storage.ofDevice.set('MUSIC_OPEN', music);
      if (music) this.refreshBGM();
      else this.stopMusic();
    }
    if (sound !== undefined) {
      this.isSoundOpen = sound;
      storage.ofDevice.set('SOUND_OPEN', sound);
      if (!sound) this.stopAllSound();
    }
  }

  /** Makes a sound ready, so that it is heard at once when its time comes. */
  async prepare(id: number): Promise<void> {
    await this.clip(id);
  }

  private volume(id: number): number {
    return files.get(id)?.music_volume ?? 1;
  }

  private clip(id: number): Promise<SoundClip | undefined> {
    const file = files.get(id);
    if (!file) return Promise.resolve(undefined);
    const path = `sound/vamdo${file.name.replace(/\.\w+$/, '')}`;
    let clip = this.clips.get(path);
    if (!clip) {
      clip = speaker
        .load(path)
        .then((data) => data && speaker.prepare(data))
        .catch((error) => {
          // Nobody who plays must hear of a sound that he doesn't hear.
          console.error(path, error);
          this.clips.delete(path);
          return undefined;
        });
      this.clips.set(path, clip);
    }
    return clip;
  }
}

provide({ SoundProxy });
