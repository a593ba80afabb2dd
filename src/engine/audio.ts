import { assets, type Bundle } from './assets';
import { director } from './director';
import { env } from './env';
import { requests } from './requests';

/** How a clip is played; 1 and 1 is as it was recorded. Twice the pitch is an octave higher and half as long. */
export interface Playback {
  volume: number;
  pitch: number;
}

/** What makes the sound. */
export interface Speaker {
  /** Makes a clip ready; fails when the data can't be read. */
  load(name: string, data: ArrayBuffer): Promise<void>;
  has(name: string): boolean;
  /** Returns a function that stops it. */
  play(name: string, loop: boolean, onEnd: () => void, playback?: Readonly<Playback>): () => void;
  /**
   * How loud everything is that loops, its left channel and its right one; 1 as it was made. It gets there gently: two
   * thirds of the way in `seconds`.
   */
  fadeLoops(left: number, right: number, seconds?: number): void;
}

/** Plays nothing and remembers the names of what it should play: for tests and where there is no sound. */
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

/** Where a clip comes from. */
interface ClipState {
  /** Paths in the order to try. */
  files: string[];
  isLoading: boolean;
  /** When it may be asked for again, after it could not be had. */
  retryAt: number;
}

const RETRY_AFTER = 5000;

/** One piece of music and any number of effects at a time. Clips are known by name. */
class Audio {
  speaker: Speaker = new SilentSpeaker();
  /** Makes the one that can be heard. Phones take long for that: it waits for `createSpeaker`. */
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

  /** Loads all clips of a bundle, once. They can be asked for at once; music starts when it has come. */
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

  /** A clip that failed is loaded again when it is next played. */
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
    // Music is started only once, so nothing else would load it again.
    env.setTimeout(() => name === this.music && !this.endMusic && void this.fetch(name), 2 * RETRY_AFTER);
  }

  /** From its beginning, again and again. */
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

  /** The melody and the rhythm are the two channels of the clip. */
  fadeMusic(melody: number, rhythm: number, seconds?: number): void {
    this.speaker.fadeLoops(melody, rhythm, seconds);
  }

  /** Plays a clip once. Returns an id to stop it with; 0 when the clip has not come. */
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
