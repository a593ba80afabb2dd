import { assets, type Bundle } from './assets';
import { env } from './env';

/** What makes the sound. */
export interface Speaker {
  /** Makes a clip ready; fails when the data can't be read. */
  load(name: string, data: ArrayBuffer): Promise<void>;
  has(name: string): boolean;
  /** Answers how to stop it. */
  play(name: string, loop: boolean, ended: () => void): () => void;
}

/** Plays nothing and remembers everything: for tests and where there is no sound. */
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
}

/** One piece of music and any number of effects at a time. Clips are known by name. */
class Audio {
  speaker: Speaker = new SilentSpeaker();
  private music = '';
  private endMusic: (() => void) | null = null;
  private readonly running = new Map<number, () => void>();
  private lastId = 0;

  /** Loads all clips of a bundle. They can be asked for at once; music starts when it has come. */
  async load(bundle: Bundle): Promise<void> {
    await Promise.all(
      Object.entries(bundle.audio).map(async ([name, files]) => {
        for (const file of files) {
          try {
            await this.speaker.load(name, await assets.source.bytes(`${bundle.name}/${file}`));
            break;
          } catch (error) {
            env.error(`sound ${file}:`, error);
          }
        }
        if (name === this.music && !this.endMusic) this.playMusic(name);
      }),
    );
  }

  /** From its beginning, again and again. */
  playMusic(name: string): void {
    this.stopMusic();
    this.music = name;
    if (this.speaker.has(name)) this.endMusic = this.speaker.play(name, true, () => {});
  }

  stopMusic(): void {
    this.endMusic?.();
    this.endMusic = null;
    this.music = '';
  }

  /** Plays a clip once. Answers an id to stop it with; 0 when the clip has not come. */
  playEffect(name: string): number {
    if (!this.speaker.has(name)) return 0;
    const id = ++this.lastId;
    this.running.set(
      id,
      this.speaker.play(name, false, () => this.running.delete(id)),
    );
    return id;
  }

  stopEffect(id: number): void {
    this.running.get(id)?.();
    this.running.delete(id);
  }
}

export const audio = new Audio();
