/** Adjusts the loudness of sounds, fades their ends and encodes them as MP3 files. */
import { createMp3Encoder } from 'wasm-media-encoders';
import { filter, RATE, type Wave } from './synth';

const decibels = (x: number): number => 20 * Math.log10(Math.max(x, 1e-9));

/**
 * Returns the loudness of a sound on a phone speaker in decibels, measured over its loudest 50 milliseconds. The
 * speaker rolls off below `lowest` hertz.
 */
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

/** Returns the gain that brings a sound to the target loudness, limited so that the peaks don't clip. */
const gainTo = (level: number, sound: Wave): number =>
  10 ** (Math.min(level - loudness(sound), CEILING - peak(sound)) / 20);

/** How much of a loop's beginning is repeated at the end of its file, in seconds. `web-speaker.ts` explains why. */
const LOOP_OVERLAP = 0.7;

/**
 * Adjusts the loudness of a loop and repeats its beginning at the end. The parts play at the same time, and `level` is
 * the loudness of their mix.
 */
export function finishLoop(parts: readonly Wave[], level: number): Wave[] {
  const { length } = parts[0];
  if (length % RATE) throw new Error('the duration of a loop must be a whole number of seconds');
  const gain = gainTo(level, mixOf(parts));
  return parts.map((part) =>
    Float32Array.from({ length: length + LOOP_OVERLAP * RATE }, (_, i) => part[i % length] * gain),
  );
}
export const mixOf = ([first, ...others]: readonly Wave[]): Wave =>
  first.map((x, i) => others.reduce((sum, part) => sum + part[i], x));

/** Adjusts the loudness of a sound, removes silence at its end, and adds short fades. */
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

interface Mp3Format {
  outputSampleRate: 16000 | 32000;
  /** Constant bitrate in kilobits per second. */
  bitrate?: 80;
  /** Quality of a variable bitrate, from 0 (best) to 9. */
  vbrQuality?: number;
}
export const EFFECT_FORMAT: Mp3Format = { outputSampleRate: 32000, bitrate: 80 };
/**
 * The music has little content above 8 kHz, so a low sample rate is enough. A variable bitrate keeps the file small,
 * because the rhythm channel needs fewer bits than the melody.
 */
export const MUSIC_FORMAT: Mp3Format = { outputSampleRate: 16000, vbrQuality: 8 };

export async function mp3(channels: readonly Wave[], format: Mp3Format): Promise<Buffer> {
  const encoder = await createMp3Encoder();
  encoder.configure({ sampleRate: RATE, channels: channels.length as 1 | 2, ...(format as { vbrQuality: number }) });
  // The encoder reuses its output buffer, so each result must be copied.
  const body = encoder.encode(channels).slice();
  const data = Buffer.concat([body, encoder.finalize().slice()]);
  return format.vbrQuality ? Buffer.concat([lengthFrame(data), data]) : data;
}

/** Bitrates in kilobits per second, by their index in the frame header, for sample rates up to 24 kHz. */
const BITRATES = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
const LENGTH_FRAME_BITRATE = 64;

/**
 * Creates a silent first frame that contains the number of frames. Without it, players estimate the duration from the
 * bitrate of the first frame, and some stop too early.
 */
function lengthFrame(data: Buffer): Buffer {
  const frameSize = (at: number): number => frameBytes(BITRATES[data[at + 2] >> 4], (data[at + 2] >> 1) & 1);
  let frames = 0;
  for (let at = 0; at < data.length; at += frameSize(at)) frames++;
  const frame = Buffer.alloc(frameBytes(LENGTH_FRAME_BITRATE, 0));
  data.copy(frame, 0, 0, 4);
  frame[2] = (BITRATES.indexOf(LENGTH_FRAME_BITRATE) << 4) | (data[2] & 0x0c);
  // The Xing tag comes after the frame header and the empty side information. Its flags (3) mean that two numbers
  // follow: the frame count and the file size.
  frame.write('Xing\0\0\0\x03', 4 + 17, 'latin1');
  frame.writeUInt32BE(frames, 4 + 17 + 8);
  frame.writeUInt32BE(frame.length + data.length, 4 + 17 + 12);
  return frame;
}

const frameBytes = (bitrate: number, padding: number): number =>
  Math.floor((72 * bitrate * 1000) / MUSIC_FORMAT.outputSampleRate) + padding;
