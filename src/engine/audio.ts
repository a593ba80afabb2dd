import { assets, type Bundle } from './assets';
import { director } from './director';
import { env } from './env';
import { requests } from './requests';

/**
 * Playback settings of a clip, relative to the recording. Doubling the pitch raises the sound by an octave and halves
 * its length.
 */
export interface Playback {
  volume: number;
  pitch: number;
}

/** Plays audio clips on a device. */
export interface Speaker {
  /** Prepares a clip. Fails if the data can't be decoded. */
  load(name: string, data: ArrayBuffer): Promise<void>;
  has(name: string): boolean;
  /** Plays a clip, and returns a function that stops it. */
  play(name: string, loop: boolean, onEnd: () => void, playback?: Readonly<Playback>): () => void;
  /**
   * Gradually changes the volume of all looped sounds for the left and the right channel, relative to the recording.
   * About two thirds of the change is complete after `seconds`.
   */
  fadeLoops(left: number, right: number, seconds?: number): void;
}

/** Plays nothing, but records the names of the requested clips. Used for tests and for devices without sound. */
export class SilentSpeaker implements Speaker {
  readonly played: string[] = [];
  readonly looping = new Set<string>();
  private readonly clips = new Set<string>();
  async load(name: string): Promise<void> {
    this.clips.add(name);
  }
  has(name: string): boolean {
    return this.clips.has(name);
  }
  play(name: string, loop: boolean): () => void {
    this.played.push(name);
    if (loop) this.looping.add(name);
    return () => this.looping.delete(name);
  }
  fadeLoops(): void {}
}

interface ClipState {
  /** Paths of the files in order of preference. */
  files: string[];
  isLoading: boolean;
  /** The earliest time for a retry after a failure. */
  retryAt: number;
}

const RETRY_AFTER = 5000;

/** Plays one piece of music at a time, and any number of sound effects. Clips are identified by name. */
class Audio {
  speaker: Speaker = new SilentSpeaker();
  /** Creates the real speaker. This is slow on phones, so it is delayed until `createSpeaker`. */
  speakerFactory: (() => Speaker) | null = null;
  private readonly clips = new Map<string, ClipState>();
  private music = '';
  private endMusic: (() => void) | null = null;
  private readonly playing = new Map<number, () => void>();
  private lastId = 0;
  private bundle: Bundle | null = null;
  private loading = Promise.resolve();

  constructor() {
    director._onTestReset(() => {
      this.stopMusic();
      this.playing.clear();
      this.clips.clear();
      this.bundle = null;
    });
  }

  createSpeaker(): void {
    const make = this.speakerFactory;
    this.speakerFactory = null;
    try {
      if (make) this.speaker = make();
    } catch (error) {
      env.error('sound', error);
    }
  }

  /**
   * Loads all clips of a bundle, but only once. Music that is requested before it has loaded starts as soon as
   * possible.
   */
  load(bundle: Bundle): Promise<void> {
    this.createSpeaker();
    if (bundle !== this.bundle) {
      this.bundle = bundle;
      this.loading = this.fetchAll(bundle);
    }
    return this.loading;
  }

  private async fetchAll(bundle: Bundle): Promise<void> {
    const names = Object.keys(bundle.audio);
    for (const name of names) {
      const files = bundle.audio[name].map((file) => `${bundle.name}/${file}`);
      this.clips.set(name, { files, isLoading: false, retryAt: 0 });
    }
    await Promise.all(names.map((name) => this.fetch(name)));
  }

  /** Loads a clip. If this fails, the clip is requested again when it is next played. */
  private async fetch(name: string): Promise<void> {
    const clip = this.clips.get(name);
    if (!clip || clip.isLoading || env.now() < clip.retryAt) return;
    clip.isLoading = true;
    for (const file of clip.files) {
      try {
        const data = await requests.withRetry((signal) => assets.source.bytes(file, signal));
        await this.speaker.load(name, data);
        break;
      } catch (error) {
        env.error(`sound ${file}:`, error);
        clip.retryAt = env.now() + RETRY_AFTER;
      }
    }
    clip.isLoading = false;
    if (name !== this.music || this.endMusic || this.startMusic()) return;
    // Music is only requested once, so a failed download must be retried here.
    env.setTimeout(() => name === this.music && !this.endMusic && void this.fetch(name), 2 * RETRY_AFTER);
  }

  /** Plays music in a loop, from the beginning. */
  playMusic(name: string): void {
    this.stopMusic();
    this.music = name;
    if (!this.startMusic()) void this.fetch(name);
  }

  private startMusic(): boolean {
    const isLoaded = this.speaker.has(this.music);
    if (isLoaded) this.endMusic = this.speaker.play(this.music, true, () => {});
    return isLoaded;
  }

  stopMusic(): void {
    this.endMusic?.();
    this.endMusic = null;
    this.music = '';
  }

  /** Sets the volumes of the melody and the rhythm, which are the two channels of the clip. */
  fadeMusic(melody: number, rhythm: number, seconds?: number): void {
    this.speaker.fadeLoops(melody, rhythm, seconds);
  }

  /** Plays a clip once. Returns an id that can be used to stop it, or 0 if the clip hasn't loaded. */
  playSound(name: string, playback?: Readonly<Playback>): number {
    if (!this.speaker.has(name)) {
      void this.fetch(name);
      return 0;
    }
    const id = ++this.lastId;
    this.playing.set(
      id,
      this.speaker.play(name, false, () => this.playing.delete(id), playback),
    );
    return id;
  }

  stopSound(id: number): void {
    this.playing.get(id)?.();
    this.playing.delete(id);
  }
}

export const audio = new Audio();
