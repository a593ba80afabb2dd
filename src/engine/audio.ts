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

/** Below this a sample is what an encoder adds around a clip. */
const SILENCE = 0.002;
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const;

/** The browser's sound. It stays silent until the player first touches the page. */
export function webSpeaker(): Speaker {
  const context = new AudioContext({ latencyHint: 'interactive' });
  // Many shots at once get no louder than the device can play.
  const out = context.createDynamicsCompressor();
  out.threshold.value = -8;
  out.knee.value = 6;
  out.connect(context.destination);
  const clips = new Map<string, AudioBuffer>();

  const unlock = (): void => {
    void context.resume().then(() => {
      if (context.state !== 'running') return;
      for (const type of GESTURES) window.removeEventListener(type, unlock, true);
    });
  };
  for (const type of GESTURES) window.addEventListener(type, unlock, true);
  // A call or another application may have taken the sound away.
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden && context.state !== 'running') void context.resume();
  });

  return {
    async load(name, data) {
      clips.set(name, await context.decodeAudioData(data));
    },
    has: (name) => clips.has(name),
    play(name, loop, ended) {
      const source = context.createBufferSource();
      source.buffer = clips.get(name)!;
      source.connect(out);
      source.onended = () => {
        source.disconnect();
        ended();
      };
      if (loop) {
        const [from, to] = heard(source.buffer);
        source.loop = true;
        source.loopStart = from;
        source.loopEnd = to;
        source.start(0, from);
      } else source.start();
      return () => source.stop();
    },
  };
}

/** Where the sound begins and ends, in seconds: looped between them it has no seam. */
function heard(buffer: AudioBuffer): [from: number, to: number] {
  const samples = buffer.getChannelData(0);
  let from = 0;
  let to = samples.length;
  while (from < to && Math.abs(samples[from]) < SILENCE) from++;
  while (to > from && Math.abs(samples[to - 1]) < SILENCE) to--;
  return [from / buffer.sampleRate, to / buffer.sampleRate];
}
