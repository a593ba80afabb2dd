/** Waves to files: loudness matched, ends rounded, small. */
import { createMp3Encoder } from 'wasm-media-encoders';
import { filter, RATE, type Wave } from './synth';

const decibels = (x: number): number => 20 * Math.log10(Math.max(x, 1e-9));

/** Loudness of the loudest twentieth of a second on a phone's speaker, which plays little below `lowest` hertz. */
export function loudness(sound: Wave, lowest = 350): number {
  const speaker = [filter('high', 0.54), filter('high', 1.31)];
  const window = RATE / 20;
  const squares = sound.map((x) => speaker.reduce((heard, highPass) => highPass(heard, lowest), x) ** 2);
  let sum = 0;
  let max = 0;
  for (let i = 0; i < squares.length; i++) {
    sum += squares[i] - (i >= window ? squares[i - window] : 0);
    max = Math.max(max, sum);
  }
  return decibels(Math.sqrt(max / window));
}

export const peak = (sound: Wave): number => decibels(sound.reduce((m, x) => Math.max(m, Math.abs(x)), 0));

const CEILING = -1.5;
const INAUDIBLE = 10 ** (-62 / 20);

/** What brings a sound to its loudness, as far as its peaks allow. */
const gainTo = (level: number, sound: Wave): number =>
  10 ** (Math.min(level - loudness(sound), CEILING - peak(sound)) / 20);

/** Brings parts that are played together to the loudness of their mix. They are loops, so their ends stay. */
export function finishParts(parts: readonly Wave[], level: number): Wave[] {
  const gain = gainTo(level, mixOf(parts));
  return parts.map((part) => part.map((x) => x * gain));
}
export const mixOf = ([first, ...others]: readonly Wave[]): Wave =>
  first.map((x, i) => others.reduce((sum, part) => sum + part[i], x));

/** Brings a sound to its loudness; its ends are cut and rounded. */
export function finish(sound: Wave, level: number): Wave {
  const gain = gainTo(level, sound);
  const out = sound.map((x) => x * gain);
  let end = out.length;
  while (end > 0 && Math.abs(out[end - 1]) < INAUDIBLE) end--;
  const cut = out.slice(0, end);
  const [fadeIn, fadeOut] = [RATE * 0.0005, Math.min(RATE * 0.02, end * 0.3)];
  for (let i = 0; i < fadeIn; i++) cut[i] *= i / fadeIn;
  for (let i = 0; i < fadeOut; i++) cut[end - 1 - i] *= i / fadeOut;
  return cut;
}

/** `bitrate` in kilobits a second. */
export async function mp3(channels: readonly Wave[], bitrate: 64 | 80): Promise<Uint8Array> {
  const encoder = await createMp3Encoder();
  encoder.configure({ sampleRate: RATE, outputSampleRate: 32000, channels: channels.length as 1 | 2, bitrate });
  // The encoder hands out its own memory, so each piece is copied.
  const body = encoder.encode(channels).slice();
  return Buffer.concat([body, encoder.finalize().slice()]);
}
