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

/** A decoded sound. */
export interface SoundClip {
  /** Starts the sound and returns a function that stops it. `ended` is called only when it ends by itself. */
  play(volume: number, isLooped: boolean, ended: () => void): () => void;
}

/** Silent, but with the sound's duration. */
const silentClip = (wav: Uint8Array): SoundClip => {
  const bytesPerSecond = new DataView(wav.buffer, wav.byteOffset).getUint32(28, true);
  return {
    play: (_, isLooped, ended) => (isLooped ? () => {} : time.after(wav.length / bytesPerSecond, ended)),
  };
};

/** How sounds are loaded and played; set at startup. */
export const speaker = {
  /** Loads a file such as `sound/vamdo/common/button1`. */
  load: async (_path: string): Promise<Uint8Array<ArrayBuffer> | undefined> => undefined,
  prepare: silentClip as (file: Uint8Array<ArrayBuffer>) => SoundClip | Promise<SoundClip>,
};

const files = table('cfg_music', { music_id: int, name: raw, music_volume: int });

/** In seconds. A sound that loads later than this is skipped. */
const maxDelay = 1;

/** Music by screen; the first open screen in the list decides. */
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

/** Sets a function that chooses a screen's music, such as `home` or `map` in the main scene. */
export function chooseMusic(uiId: UIID, choose: () => SoundName): void {
  choices.set(uiId, choose);
}

/** Plays music and sounds by their ids in `cfg_music`. Unknown ids are silent. */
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

  /** Replaces the current music. */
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

  /** Plays a sound once. It stops when the scope ends. */
  async playSound(id: number, scope?: Scope): Promise<void> {
    const since = time.now;
    const clip = this.isSoundOpen ? await this.clip(id) : undefined;
    if (!clip || !this.isSoundOpen || scope?.isOver || time.now - since > maxDelay) return;
    let stop = () => {};
    const silence = () => {
      this.sounds.delete(end);
      stop();
    };
    const end = scope?.add(silence) ?? silence;
    this.sounds.add(end);
    // `ended` is called at once if nothing can be heard.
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

  /** Plays the music of the current screen. */
  refreshBGM(): void {
    const [uiId, music = 'login'] = screenMusic.find(([id]) => ports.isOpen(id)) ?? [];
    this.playMusic(audioID[(uiId && choices.get(uiId)?.()) ?? music]);
  }

  /** Updates the music when a screen opens or closes. */
  private follow(id: UIID): void {
    if (screenMusic.some(([other]) => other === id)) this.refreshBGM();
  }

  /** Turns music and sounds on or off and saves the setting. Undefined values don't change. */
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

  /** Preloads a sound, so that it plays without delay. */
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
          // Not reported to the player: a missing sound is no reason to interrupt.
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
