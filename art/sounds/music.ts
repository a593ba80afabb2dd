/**
 * The music of the camp at night: slow chords and a plucked melody with pauses. It is calm because it plays for hours.
 * The last bar fades into the first, so that the loop has no audible seam.
 * The drum and the bass are a separate part, which the game plays softly in the camp and louder when there is more
 * danger.
 */
import { randomGenerator } from '../../content/world/random';
import {
  add,
  decay,
  filter,
  noise,
  waveform,
  RATE,
  reverb,
  sine,
  glide,
  attackDecay,
  oscillator,
  wave,
  type Wave,
} from './synth';

const BEAT = 60 / 64;
const BAR = 4 * BEAT;

interface Bar {
  bass: number;
  pad: number[];
  /** The plucked notes. `beat` is the position in the bar, and `note` is a MIDI number. */
  melody: [beat: number, note: number][];
}

const bar = (bass: number, pad: number[], ...melody: [number, number][]): Bar => ({ bass, pad, melody });

const SONG: readonly Bar[] = [
  bar(41, [57, 60, 64, 67], [0, 76], [2.5, 74], [3, 72]),
  bar(40, [55, 60, 62, 67], [0, 74], [1.5, 67]),
  bar(38, [53, 57, 60, 64], [0, 72], [2, 69], [3, 72]),
  bar(45, [55, 60, 64], [0.5, 76]),
  bar(41, [57, 60, 64, 67], [0, 76], [2.5, 74], [3, 72]),
  bar(43, [55, 59, 62, 64], [0, 74], [2, 71], [3, 74]),
  bar(36, [52, 55, 59, 62], [0, 79], [2.5, 76]),
  bar(40, [55, 59, 62], [0.5, 71]),

  bar(45, [57, 60, 64, 71], [1, 81], [2, 79], [3, 76]),
  bar(40, [55, 59, 62, 67], [0, 79], [2.5, 74]),
  bar(41, [57, 60, 64], [1, 76], [2, 72], [3, 69]),
  bar(36, [55, 60, 64], [0, 72], [3, 74]),
  bar(38, [53, 57, 60, 64], [0, 76], [1, 79], [2.5, 76]),
  bar(45, [55, 60, 64], [0, 72], [2, 69]),
  bar(46, [57, 62, 65], [0, 74], [1.5, 77], [3, 74]),
  bar(43, [55, 60, 62], [0, 72], [2, 74]),

  bar(41, [57, 60, 64, 67], [0, 76], [2.5, 74], [3, 72]),
  bar(45, [55, 60, 64], [0, 69], [2, 72]),
  bar(38, [53, 57, 60, 64], [0, 69], [2.5, 65]),
  bar(36, [52, 55, 62, 64], [0, 67], [1, 72]),
];

const pitch = (note: number): number => 440 * 2 ** ((note - 69) / 12);

/** A piano-like string with a felt hammer. It sounds brighter when it is struck harder. */
function pluck(note: number, force: number): Wave {
  const hz = pitch(note);
  const partials = [1, 2, 3, 4, 5, 6].map((n) => ({
    hz: hz * n * Math.sqrt(1 + 0.0004 * n * n),
    loudness: force ** (1 + 0.4 * (n - 1)) / n ** 1.15,
    time: 1.3 / n ** 0.8 / (hz / 440) ** 0.5,
    tone: oscillator(SINE),
  }));
  // The noise of the hammer makes the notes audible on small speakers.
  const [felt, band] = [noise(note), filter('band', 0.8)];
  return wave(4, (t) => {
    let x = t < 0.1 ? band(felt(), 3200) * 0.5 * force * decay(t, 0.012) : 0;
    for (const p of partials) x += p.tone(p.hz) * p.loudness * decay(t, p.time);
    return x * Math.min(1, t / 0.006);
  });
}

const SINE = waveform([1]);
const REED = waveform([1, 0.42, 0.28, 0.2, 0.14, 0.1, 0.07]);
const ROUND = waveform([1, 0.3]);

/** A soft chord. Each note has three slightly detuned voices, and the filter opens and closes slowly. */
function pad(notes: number[], seconds: number): Wave {
  const lowPass = filter('low', 0.6);
  const voices = notes.flatMap((note, i) =>
    [-0.05, 0, 0.06].map((off, k) => ({ hz: pitch(note + off), tone: oscillator(REED, (i * 0.37 + k * 0.21) % 1) })),
  );
  const [rise, fall] = [1.6, 2.2];
  return wave(seconds + fall, (t) => {
    let x = 0;
    for (const v of voices) x += v.tone(v.hz);
    const level = Math.sin(Math.min(1, t / rise, (seconds + fall - t) / fall) * (Math.PI / 2)) ** 2;
    return (lowPass(x, 760 + 900 * Math.sin((Math.PI * t) / (seconds + fall))) * level) / voices.length;
  });
}

function bass(note: number, seconds: number): Wave {
  const string = oscillator(ROUND);
  return wave(seconds, (t) => string(pitch(note)) * attackDecay(t, 0.09, 1.5) * Math.min(1, (seconds - t) * 8));
}

/** A low hand drum. On phone speakers, only the slap of the hand is audible. */
function drum(force: number): Wave {
  const [skin, tone] = [sine(), sine()];
  const [hand, band] = [noise(7), filter('band', 1.1)];
  return wave(0.42, (t) => {
    const low = skin(glide(t, 104, 62, 0.035)) * attackDecay(t, 0.004, 0.11);
    const high = tone(glide(t, 470, 360, 0.02)) * attackDecay(t, 0.004, 0.05);
    return (0.8 * low + 2.6 * high + 2 * band(hand(), 560) * attackDecay(t, 0.004, 0.025)) * force;
  });
}

/** How hard the drum is struck on each half beat of a bar, from 0 to 1. */
const DRUM_FORCES = [1, 0.34, 0.55, 0.34, 0.8, 0.34, 0.55, 0.44];

/** Returns the two parts of the music, which have the same length. */
export function music(): [melody: Wave, rhythm: Wave] {
  const length = Math.round(SONG.length * BAR * RATE);
  const [dry, wet, rhythm] = [0, 1, 2].map(() => new Float32Array(length));
  const random = randomGenerator(64);
  SONG.forEach(({ bass: root, pad: chord, melody }, i) => {
    const at = i * BAR;
    const last = i === SONG.length - 1;
    const strings = pad(chord, last ? BAR * 0.4 : BAR);
    add(dry, strings, at, 0.42, true);
    add(wet, strings, at, 0.3, true);
    add(rhythm, bass(root, BAR), at, 0.15, true);
    add(rhythm, pluck(root, 0.5), at, 0.3, true);
    DRUM_FORCES.forEach((force, step) =>
      add(rhythm, drum(last ? force / 2 : force), at + (step * BEAT) / 2, 0.2, true),
    );
    for (const [beat, note] of melody) {
      const string = pluck(note, 0.55 + 0.2 * random() + (beat === 0 ? 0.1 : 0));
      const moment = at + beat * BEAT + 0.02 * random() + 0.01;
      add(dry, string, moment, 0.26, true);
      add(wet, string, moment, 0.24, true);
    }
  });
  // Applies the reverb to two repetitions and keeps the second one, so that the beginning contains the echo of the end.
  const twice = new Float32Array(length * 2);
  twice.set(wet);
  twice.set(wet, length);
  return [add(dry, reverb(twice, 2.8, 0.45, 1.5).subarray(length), 0, 0.55), rhythm];
}
