/** A small synthesizer with oscillators, noise, filters and reverb. */
import { randomGenerator } from '../../content/world/random';

export const RATE = 44100;
export type Wave = Float32Array;

/** Creates a sound. `sample` returns the amplitude at a time in seconds. The end is faded out to avoid a click. */
export function wave(seconds: number, sample: (t: number) => number): Wave {
  const out = new Float32Array(Math.round(seconds * RATE));
  const release = Math.min(0.012, seconds * 0.3) * RATE;
  for (let i = 0; i < out.length; i++) out[i] = sample(i / RATE) * Math.min(1, (out.length - i) / release);
  return out;
}

export function noise(seed: number): () => number {
  const random = randomGenerator(seed);
  return () => random() * 2 - 1;
}

/** A sine oscillator. Its frequency can change with every sample. */
export function sine(): (hz: number) => number {
  let phase = 0;
  return (hz) => {
    phase += hz / RATE;
    phase -= Math.floor(phase);
    return Math.sin(2 * Math.PI * phase);
  };
}

/** Calculates one period of a tone. `partials` are the amplitudes of its harmonics. */
export function waveform(partials: number[]): Wave {
  const SIZE = 2048;
  return Float32Array.from({ length: SIZE }, (_, i) =>
    partials.reduce((x, loudness, n) => x + loudness * Math.sin((2 * Math.PI * (n + 1) * i) / SIZE), 0),
  );
}

/** A wavetable oscillator. `start` is its initial phase, from 0 to 1. */
export function oscillator(shape: Wave, start = 0): (hz: number) => number {
  let position = start * shape.length;
  return (hz) => {
    position = (position + (hz * shape.length) / RATE) % shape.length;
    const i = position | 0;
    const next = shape[i + 1 === shape.length ? 0 : i + 1];
    return shape[i] + (next - shape[i]) * (position - i);
  };
}

/** A state-variable filter. Its cutoff frequency can change without clicks. */
export function filter(kind: 'low' | 'band' | 'high', q = 0.7): (x: number, hz: number) => number {
  let a = 0;
  let b = 0;
  let lastHz = 0;
  let g = 0;
  return (x, hz) => {
    if (hz !== lastHz) g = Math.tan((Math.PI * Math.min(hz, RATE * 0.45)) / RATE);
    lastHz = hz;
    const high = (x - (1 / q + g) * a - b) / (1 + g / q + g * g);
    const band = a + g * high;
    const low = b + g * band;
    a = band + g * high;
    b = low + g * band;
    return kind === 'low' ? low : kind === 'band' ? band / q : high;
  };
}

/** An exponential decay with a time constant of `time` seconds. It is 0 before the sound starts. */
export const decay = (t: number, time: number): number => (t < 0 ? 0 : Math.exp(-t / time));
/** An exponential decay after a soft attack of `rise` seconds. */
export const attackDecay = (t: number, rise: number, time: number): number =>
  t < 0 ? 0 : t < rise ? Math.sin((t / rise) * (Math.PI / 2)) ** 2 : Math.exp(-(t - rise) / time);
/** Moves from one value to another, quickly at first and then more slowly. */
export const glide = (t: number, from: number, to: number, time: number): number => to + (from - to) * decay(t, time);
/** Soft-clips loud samples. */
export const saturate = (x: number, drive = 1): number => Math.tanh(x * drive) / Math.tanh(drive);

/**
 * Mixes `sound` into `to`, starting at `at` seconds. In a loop, whatever extends past the end continues at the
 * beginning.
 */
export function add(to: Wave, sound: Wave, at = 0, gain = 1, isLoop = false): Wave {
  const from = Math.round(at * RATE);
  for (let i = 0; i < sound.length; i++) {
    const o = from + i;
    if (o < to.length) to[o] += sound[i] * gain;
    else if (isLoop) to[o % to.length] += sound[i] * gain;
    else break;
  }
  return to;
}

const COMB_DELAYS = [1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617];
const ALLPASS_DELAYS = [556, 441, 341, 225];

/**
 * Returns the reverb of a room, without the dry sound. It decays by 60 dB within `seconds`. `damping` (0 to 1) reduces
 * high frequencies, and `size` is relative to a small hall.
 */
export function reverb(dry: Wave, seconds: number, damping = 0.4, size = 1): Wave {
  const out = new Float32Array(dry.length);
  for (const delay of COMB_DELAYS) {
    const delayLine = new Float32Array(Math.round(delay * size));
    const feedback = 10 ** ((-3 * delayLine.length) / RATE / seconds);
    let damped = 0;
    for (let i = 0, o = 0; i < dry.length; i++, o = o + 1 === delayLine.length ? 0 : o + 1) {
      const y = delayLine[o];
      damped = y * (1 - damping) + damped * damping;
      delayLine[o] = dry[i] + damped * feedback;
      out[i] += y / COMB_DELAYS.length;
    }
  }
  for (const delay of ALLPASS_DELAYS) {
    const delayLine = new Float32Array(Math.round(delay * size));
    for (let i = 0, o = 0; i < out.length; i++, o = o + 1 === delayLine.length ? 0 : o + 1) {
      const y = delayLine[o];
      delayLine[o] = out[i] + y * 0.5;
      out[i] = y - out[i];
    }
  }
  return out;
}
