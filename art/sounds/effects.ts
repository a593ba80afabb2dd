/**
 * All sound effects. They are short and soft because some of them play a hundred times a minute. `level` is the target
 * loudness in decibels, measured over the loudest 50 milliseconds.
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
  saturate,
  attackDecay,
  oscillator,
  wave,
  type Wave,
} from './synth';

export interface SoundEffect {
  level: number;
  make: () => Wave;
}

/** The sound of a struck bar or bell. `time` is the decay time of a partial in seconds. */
function struck(hz: number, partials: [ratio: number, loudness: number, time: number][], seconds: number): Wave {
  const tones = partials.map(() => sine());
  return wave(seconds, (t) => {
    let x = 0;
    partials.forEach(([ratio, loudness, time], i) => (x += tones[i](hz * ratio) * loudness * decay(t, time)));
    return x * Math.min(1, t / 0.0015);
  });
}

/** The low part of an impact: a falling tone. A higher `drive` adds overtones that small speakers can reproduce. */
function thump(from: number, to: number, glideTime: number, decayTime: number, seconds: number, drive = 1.4): Wave {
  const body = sine();
  return wave(seconds, (t) => saturate(body(glide(t, from, to, glideTime)) * attackDecay(t, 0.002, decayTime), drive));
}

/** The high part of an impact, which even phone speakers can reproduce. */
function slap(seed: number, hz: number, decayTime: number, q = 1.2): Wave {
  const loudness = (t: number): number => 3 * attackDecay(t, 0.001, decayTime);
  return air(seed, decayTime * 6, (t) => glide(t, hz * 1.7, hz, decayTime / 2), loudness, q);
}

/** A hoarse voice with three formants. */
function voice(seed: number, seconds: number, hz: (t: number) => number, loudness: (t: number) => number): Wave {
  const [vocalCords, breath, flutter] = [oscillator(VOCAL_CORDS), noise(seed), noise(seed + 1)];
  const formants = [filter('band', 5), filter('band', 6), filter('band', 3)];
  const lowPass = filter('low');
  let jitter = 0;
  return wave(seconds, (t) => {
    jitter += (flutter() - jitter) * 0.004;
    const open = loudness(t);
    const x = vocalCords(hz(t) * (1 + jitter * 2.4)) * (0.7 + 0.5 * Math.sin(t * 170)) + breath() * 0.35;
    const [ah, oh, ih] = [430 + 330 * open, 900 + 260 * open, 2300];
    return lowPass(formants[0](x, ah) + 0.8 * formants[1](x, oh) + 0.22 * formants[2](x, ih), 3600) * open;
  });
}
const VOCAL_CORDS = waveform(Array.from({ length: 24 }, (_, n) => 1 / (n + 1) ** 0.8));

/** The sound of moving air: noise through a band-pass filter with a changing frequency. */
function air(seed: number, seconds: number, hz: (t: number) => number, loudness: (t: number) => number, q = 1): Wave {
  const hiss = noise(seed);
  const band = filter('band', q);
  const lowPass = filter('low');
  return wave(seconds, (t) => lowPass(band(hiss(), hz(t)), 7500) * loudness(t));
}

/** An explosion: noise that loses its high frequencies as it fades. */
function blast(seed: number, seconds: number, from: number, to: number, glideTime: number, decayTime: number): Wave {
  const hiss = noise(seed);
  const lowPass = filter('low', 0.8);
  return wave(
    seconds,
    (t) => saturate(lowPass(hiss(), glide(t, from, to, glideTime)) * 2, 1.2) * attackDecay(t, 0.001, decayTime),
  );
}

/** Adds reverb and extends the sound so that the reverb can fade out. */
function withReverb(dry: Wave, seconds: number, mix: number, damping = 0.5, size = 0.8): Wave {
  const out = new Float32Array(dry.length + Math.round(seconds * 0.7 * RATE));
  out.set(dry);
  return add(out, reverb(out, seconds, damping, size), 0, mix);
}

const BRASS = waveform([1, 0.8, 0.7, 0.5, 0.36, 0.26, 0.18, 0.12, 0.08]);

const hannWindow = (t: number, length: number): number => (t < length ? Math.sin((Math.PI * t) / length) ** 2 : 0);

export const effects: Record<string, SoundEffect> = {
  /** The player taps a button. */
  btn: {
    level: -25,
    make: () => {
      const tap = thump(760, 430, 0.012, 0.022, 0.11);
      return add(
        tap,
        air(
          1,
          0.02,
          () => 2600,
          (t) => decay(t, 0.003),
        ),
        0,
        0.5,
      );
    },
  },
  /** A prize wheel turns by one sector, or the light over a row of prizes moves to the next one. */
  zhuanpan: {
    level: -27,
    make: () =>
      struck(
        1900,
        [
          [1, 1, 0.004],
          [2.7, 0.3, 0.002],
        ],
        0.022,
      ),
  },
  /** A chest opens, or a reward appears. */
  baoxiang: {
    level: -21,
    make: () => {
      const out = wave(0.75, () => 0);
      const bell: [number, number, number][] = [
        [1, 1, 0.16],
        [2, 0.35, 0.09],
        [3.01, 0.12, 0.05],
        [5.2, 0.06, 0.02],
      ];
      [1046.5, 1318.5, 1568].forEach((hz, i) => add(out, struck(hz, bell, 0.5), i * 0.055, 0.6 + i * 0.2));
      return withReverb(out, 0.7, 0.25, 0.3);
    },
  },
  /** The player pays, or the result screen counts the loot. */
  coin: {
    level: -25,
    make: () =>
      struck(
        1660,
        [
          [1, 0.8, 0.05],
          [1.49, 0.5, 0.03],
          [2.32, 0.16, 0.014],
        ],
        0.24,
      ),
  },
  /** A critical hit. It plays together with the sound of the weapon. */
  crit: {
    level: -21.5,
    make: () => {
      const ring = struck(
        2480,
        [
          [1, 0.8, 0.17],
          [1.48, 0.55, 0.13],
          [2.17, 0.3, 0.07],
        ],
        0.6,
      );
      return add(ring, slap(73, 3400, 0.012), 0, 0.5);
    },
  },
  /** Loot reaches the hero, or a rare prize appears. */
  jinbis: {
    level: -22,
    make: () => {
      const out = wave(0.62, () => 0);
      const random = randomGenerator(5);
      const coin: [number, number, number][] = [
        [1, 0.8, 0.05],
        [1.49, 0.5, 0.03],
        [2.32, 0.16, 0.014],
      ];
      for (let i = 0; i < 6; i++) {
        add(out, struck(1500 + random() * 750, coin, 0.2), i * 0.045 + random() * 0.02, 1 - i * 0.12);
      }
      return withReverb(out, 0.3, 0.12, 0.4, 0.5);
    },
  },
  /** The hero searches a container. */
  shiqu: {
    level: -22,
    make: () => {
      const out = wave(0.42, () => 0);
      const rustle = (seed: number, length: number): Wave =>
        air(
          seed,
          length,
          (t) => 1400 + 1600 * (t / length),
          (t) => hannWindow(t, length) * (0.7 + 0.3 * Math.sin(t * 260)),
          0.8,
        );
      add(out, rustle(11, 0.11), 0, 0.9);
      add(out, rustle(12, 0.13), 0.1, 0.8);
      add(
        out,
        struck(
          620,
          [
            [1, 1, 0.05],
            [2, 0.2, 0.02],
          ],
          0.2,
        ),
        0.2,
        0.5,
      );
      add(
        out,
        struck(
          930,
          [
            [1, 1, 0.06],
            [2, 0.2, 0.02],
          ],
          0.2,
        ),
        0.255,
        0.5,
      );
      return out;
    },
  },
  /** Health is restored by a bandage or by a healing attack. */
  eatFood: {
    level: -24,
    make: () => {
      const out = wave(0.6, () => 0);
      const glass: [number, number, number][] = [
        [1, 1, 0.13],
        [2, 0.25, 0.07],
      ];
      [523.3, 659.3, 784].forEach((hz, i) => add(out, struck(hz, glass, 0.45), i * 0.06, 0.7));
      add(
        out,
        air(
          21,
          0.3,
          (t) => 900 + 2600 * t,
          (t) => hannWindow(t, 0.3),
          0.9,
        ),
        0,
        0.25,
      );
      return withReverb(out, 0.6, 0.25);
    },
  },
  /** The hero switches weapons. */
  huanwuqi: {
    level: -22,
    make: () => {
      const out = wave(0.24, () => 0);
      const click = (hz: number, seed: number): Wave =>
        add(
          struck(
            hz,
            [
              [1, 0.7, 0.012],
              [1.83, 0.5, 0.009],
              [3.1, 0.2, 0.004],
            ],
            0.08,
          ),
          air(
            seed,
            0.03,
            () => hz * 2,
            (t) => decay(t, 0.006),
          ),
          0,
          0.8,
        );
      add(out, click(820, 31), 0, 0.8);
      add(
        out,
        air(
          33,
          0.08,
          (t) => 1500 + 14000 * t,
          (t) => hannWindow(t, 0.08),
        ),
        0.02,
        0.3,
      );
      add(out, click(1150, 32), 0.095, 1);
      return add(out, thump(220, 120, 0.01, 0.02, 0.1), 0.095, 0.5);
    },
  },
  /** A blunt weapon hits. */
  dunqi: {
    level: -19,
    make: () => {
      const blow = slap(41, 560, 0.03);
      add(blow, slap(42, 1900, 0.007), 0, 0.5);
      return add(blow, thump(420, 130, 0.018, 0.035, 0.17, 2), 0, 0.5);
    },
  },
  /** A shot hits. It is only a soft knock because it follows nearly every gunshot. */
  hitBody: {
    level: -24,
    make: () => add(slap(43, 780, 0.017), thump(420, 190, 0.012, 0.016, 0.09, 2), 0, 0.4),
  },
  /** A blade hits. */
  liqi: {
    level: -20,
    make: () => {
      const cut = air(
        51,
        0.2,
        (t) => glide(t, 5200, 1300, 0.035),
        (t) => attackDecay(t, 0.012, 0.035),
        1.3,
      );
      add(
        cut,
        struck(
          2750,
          [
            [1, 0.6, 0.03],
            [1.52, 0.4, 0.02],
          ],
          0.15,
        ),
        0.008,
        0.12,
      );
      return add(cut, thump(180, 90, 0.02, 0.03, 0.15), 0.012, 0.45);
    },
  },
  /** An axe hits, or a building is hit. */
  futou: {
    level: -20,
    make: () => {
      const chop = thump(360, 120, 0.014, 0.03, 0.22);
      const wood: [number, number, number][] = [
        [1, 1, 0.035],
        [2.3, 0.5, 0.02],
        [3.9, 0.2, 0.01],
      ];
      add(chop, slap(61, 2600, 0.012), 0, 1.2);
      return add(chop, struck(520, wood, 0.2), 0.003, 1.6);
    },
  },
  /** A blade releases a sword wave. */
  daoguang: {
    level: -22,
    make: () => {
      const sweep = (t: number): number => 700 + 2900 * hannWindow(t + 0.03, 0.42);
      const out = air(71, 0.42, sweep, (t) => hannWindow(t, 0.38), 2.2);
      const ring = sine();
      add(
        out,
        wave(0.4, (t) => ring(sweep(t) * 0.5) * hannWindow(t, 0.38)),
        0,
        0.12,
      );
      return withReverb(out, 0.5, 0.2);
    },
  },
  /** A rifle fires. */
  lianfaqiang: {
    level: -19,
    make: () => {
      const shot = blast(81, 0.15, 5200, 700, 0.013, 0.02);
      add(shot, slap(82, 900, 0.014), 0, 0.5);
      return add(shot, thump(320, 110, 0.012, 0.022, 0.14, 2), 0, 0.5);
    },
  },
  /** A sniper rifle fires. */
  danfaqiang: {
    level: -18,
    make: () => {
      const shot = blast(91, 0.6, 8000, 500, 0.022, 0.04);
      add(shot, thump(330, 80, 0.018, 0.05, 0.3, 2), 0, 0.6);
      return withReverb(shot, 0.8, 0.5, 0.6, 1.2);
    },
  },
  /** A shotgun fires. */
  xiandanqiang: {
    level: -18,
    make: () => {
      // Extra clicks make the shot rough, as if the pellets left the barrel one after another.
      const shot = blast(101, 0.4, 3600, 420, 0.04, 0.055);
      for (let i = 1; i < 4; i++) add(shot, slap(101 + i, 1100 + 500 * i, 0.012), i * 0.011, 0.4);
      add(shot, thump(260, 70, 0.025, 0.055, 0.3, 2), 0, 0.55);
      return withReverb(shot, 0.45, 0.35, 0.6);
    },
  },
  /** A laser gun fires. */
  jiguang: {
    level: -18,
    make: () => {
      const [carrier, wobble] = [sine(), sine()];
      const lowPass = filter('low');
      const beam = wave(0.24, (t) => {
        const hz = glide(t, 1500, 330, 0.05);
        return lowPass(saturate(carrier(hz + wobble(hz * 0.5) * hz * 0.35), 1.5), 4200) * attackDecay(t, 0.003, 0.06);
      });
      return withReverb(beam, 0.3, 0.15);
    },
  },
  /** A hero fires a shell, or a pet fires its gun. */
  pao: {
    level: -20,
    make: () => {
      // Sounds like a cork popping out of a wide tube.
      const launch = thump(620, 130, 0.035, 0.07, 0.36, 2.5);
      const tube: [number, number, number][] = [
        [1, 1, 0.05],
        [2.1, 0.4, 0.03],
      ];
      add(launch, struck(410, tube, 0.25), 0, 0.7);
      add(
        launch,
        air(
          111,
          0.3,
          (t) => glide(t, 1900, 520, 0.06),
          (t) => attackDecay(t, 0.004, 0.06),
          0.7,
        ),
        0,
        0.7,
      );
      return withReverb(launch, 0.4, 0.2);
    },
  },
  /** The hero throws a bomb. */
  daodan: {
    level: -23,
    make: () => {
      const out = air(
        121,
        0.55,
        (t) => 500 + 1900 * hannWindow(t, 0.6),
        (t) => hannWindow(t, 0.5),
        1.4,
      );
      const whistle = sine();
      return add(
        out,
        wave(0.5, (t) => whistle(1250 - 900 * t) * hannWindow(t, 0.5)),
        0.03,
        0.12,
      );
    },
  },
  /** The hero's bomb explodes. */
  boom: {
    level: -18,
    make: () => {
      const out = blast(131, 1.1, 3800, 160, 0.11, 0.2);
      add(out, thump(190, 46, 0.06, 0.16, 0.7, 2), 0, 0.8);
      add(out, blast(132, 0.6, 1300, 350, 0.2, 0.14), 0.09, 0.5);
      return withReverb(out, 0.9, 0.3, 0.7, 1.3);
    },
  },
  /** A zombie or a shell explodes, or lightning strikes. This is softer and shorter than the hero's bomb. */
  baozha: {
    level: -20,
    make: () => {
      const out = blast(141, 0.5, 2600, 300, 0.035, 0.06);
      add(out, thump(420, 90, 0.03, 0.05, 0.3, 2), 0, 0.5);
      for (let i = 0; i < 5; i++) add(out, slap(142 + i, 700 + 260 * i, 0.012), 0.05 + i * 0.037, 0.45 - i * 0.07);
      return withReverb(out, 0.35, 0.2, 0.6);
    },
  },
  /** Rushing air, for a leap, a black hole or the recruitment horn. */
  fly: {
    level: -23,
    make: () =>
      air(
        151,
        0.34,
        (t) => 500 + 7000 * t,
        (t) => hannWindow(t ** 0.8, 0.38),
        1.3,
      ),
  },
  /** A body lands on the ground. */
  hitfloor: {
    level: -24,
    make: () => {
      const land = wave(0.3, () => 0);
      add(land, thump(280, 90, 0.025, 0.045, 0.26, 2), 0, 0.4);
      add(land, slap(161, 430, 0.035, 0.8), 0, 0.8);
      // A second, quieter impact: the limbs and clothes.
      add(land, slap(163, 700, 0.02, 0.8), 0.085, 0.35);
      return add(
        land,
        air(
          162,
          0.24,
          () => 1500,
          (t) => hannWindow(t, 0.24),
          0.6,
        ),
        0.04,
        0.16,
      );
    },
  },
  /** A pot is smashed. */
  zhaguanzi: {
    level: -20,
    make: () => {
      const out = add(blast(171, 0.62, 6800, 900, 0.02, 0.03), thump(420, 150, 0.015, 0.03, 0.2), 0, 0.7);
      const random = randomGenerator(17);
      for (let i = 0; i < 11; i++) {
        const shard: [number, number, number][] = [
          [1, 1, 0.018 + random() * 0.02],
          [1.71, 0.5, 0.012],
        ];
        add(out, struck(1300 + random() * 2600, shard, 0.14), 0.015 + random() ** 1.6 * 0.34, 0.5 * (1 - i * 0.06));
      }
      return withReverb(out, 0.3, 0.12, 0.4, 0.5);
    },
  },
  /** Warns of a boss or a wave of zombies. */
  yujinp: {
    level: -19,
    make: () => {
      const out = wave(0.95, () => 0);
      const horn = (hz: number, length: number): Wave => {
        const pipes = [oscillator(BRASS), oscillator(BRASS, 0.3)];
        const lowPass = filter('low');
        return wave(length, (t) => {
          const x = pipes[0](hz) + pipes[1](hz * 1.006);
          return (
            lowPass(x, 900 + 2600 * hannWindow(t + 0.04, length)) *
            Math.min(1, t / 0.02) *
            Math.min(1, (length - t) / 0.09)
          );
        });
      };
      add(out, horn(440, 0.2), 0, 1);
      add(out, horn(440, 0.16), 0.25, 1);
      add(out, horn(349.2, 0.48), 0.46, 1);
      return withReverb(out, 0.5, 0.2);
    },
  },
  /** The result screen announces a victory. */
  happy: {
    level: -19,
    make: () => {
      const out = wave(1.25, () => 0);
      const bell: [number, number, number][] = [
        [1, 1, 0.22],
        [2, 0.5, 0.14],
        [3, 0.25, 0.08],
        [4.1, 0.1, 0.04],
      ];
      const notes: [at: number, hz: number][] = [
        [0, 523.3],
        [0.11, 659.3],
        [0.22, 784],
        [0.36, 1046.5],
        [0.36, 784],
        [0.36, 659.3],
      ];
      for (const [at, hz] of notes) add(out, struck(hz, bell, 0.85), at, at > 0.3 ? 0.8 : 0.7);
      return withReverb(out, 0.9, 0.25, 0.3);
    },
  },
  /** The result screen announces a defeat. */
  lost: {
    level: -21,
    make: () => {
      const out = wave(1.25, () => 0);
      const bell: [number, number, number][] = [
        [1, 1, 0.26],
        [2, 0.4, 0.12],
        [3, 0.12, 0.05],
      ];
      const notes: [at: number, hz: number][] = [
        [0, 659.3],
        [0.17, 587.3],
        [0.36, 440],
        [0.36, 523.3],
      ];
      for (const [at, hz] of notes) add(out, struck(hz, bell, 0.85), at, 0.7);
      return withReverb(out, 0.9, 0.3, 0.6);
    },
  },
  /** Wood crackles in a fire. */
  crackle: {
    level: -29,
    make: () => {
      const out = wave(0.2, () => 0);
      const random = randomGenerator(29);
      for (let i = 0; i < 4; i++) {
        add(
          out,
          slap(221 + i, 1100 + 2400 * random(), 0.0015 + 0.004 * random()),
          0.12 * random(),
          0.4 + 0.6 * random(),
        );
      }
      return out;
    },
  },
  /** An upgrade or a task is complete, or the exit to the camp opens. */
  chime: {
    level: -22,
    make: () => {
      const out = wave(0.65, () => 0);
      const glass: [number, number, number][] = [
        [1, 1, 0.1],
        [2, 0.3, 0.05],
        [3, 0.1, 0.03],
      ];
      [784, 1174.7].forEach((hz, i) => add(out, struck(hz, glass, 0.6), 0.015 + i * 0.07, 0.8));
      add(
        out,
        air(
          181,
          0.2,
          (t) => 1200 + 14000 * t,
          (t) => hannWindow(t, 0.2),
          1.6,
        ),
        0,
        0.22,
      );
      return withReverb(out, 0.5, 0.2, 0.3);
    },
  },
  /** Morning begins: two birds sing. */
  morning: {
    level: -25,
    make: () => {
      const out = wave(1.2, () => 0);
      const chirp = (from: number, to: number, length: number): Wave => {
        const bird = sine();
        return wave(
          length,
          (t) => bird(glide(t, from, to, length / 3) + 90 * Math.sin(t * 190)) * hannWindow(t, length),
        );
      };
      const song: [at: number, from: number, to: number, length: number, loudness: number][] = [
        [0, 2500, 3300, 0.09, 0.8],
        [0.12, 3500, 2700, 0.11, 1],
        [0.26, 2600, 3400, 0.08, 0.8],
        [0.62, 3900, 3100, 0.06, 0.5],
        [0.71, 3900, 3100, 0.06, 0.5],
        [0.8, 4000, 3000, 0.1, 0.55],
      ];
      for (const [at, from, to, length, level] of song) add(out, chirp(from, to, length), at, level);
      return withReverb(out, 0.8, 0.4, 0.4, 1.3);
    },
  },
  /** A door opens: the latch, then the wood. */
  door: {
    level: -24,
    make: () => {
      const latch: [number, number, number][] = [
        [1, 1, 0.012],
        [1.9, 0.5, 0.008],
      ];
      const out = wave(0.42, () => 0);
      add(out, struck(1250, latch, 0.08), 0, 0.7);
      add(out, struck(980, latch, 0.08), 0.05, 0.8);
      add(out, slap(191, 430, 0.035), 0.13, 0.6);
      add(out, thump(230, 130, 0.02, 0.04, 0.2), 0.13, 0.3);
      return withReverb(out, 0.3, 0.2, 0.6, 0.7);
    },
  },
  /** A zombie notices a target, or a hero summons a zombie. */
  groan: {
    level: -22,
    make: () =>
      voice(
        201,
        0.75,
        (t) => 96 + 34 * hannWindow(t + 0.1, 0.6) - 26 * t,
        (t) => hannWindow(t ** 0.75, 0.8) ** 0.8,
      ),
  },
  /** The hero is hurt. This must sound clearly different from the hits that the hero lands. */
  hurt: {
    level: -17,
    make: () => {
      const out = thump(520, 210, 0.05, 0.06, 0.3, 3);
      add(out, slap(211, 1300, 0.016), 0, 0.6);
      const sting = sine();
      return add(
        out,
        wave(0.24, (t) => sting(glide(t, 880, 415, 0.06)) * attackDecay(t, 0.004, 0.06)),
        0.004,
        0.5,
      );
    },
  },
  /** The hero's heartbeat at low health. */
  heart: {
    level: -19,
    make: () => {
      const out = wave(0.5, () => 0);
      const beat = (hz: number): Wave =>
        add(
          add(thump(hz, hz * 0.6, 0.03, 0.045, 0.2), thump(hz * 2.2, hz * 1.5, 0.03, 0.03, 0.2)),
          // The only part of the heartbeat that phone speakers can reproduce.
          slap(90 + hz, hz * 5, 0.02, 2),
          0,
          8,
        );
      add(out, beat(190), 0, 1);
      return add(out, beat(165), 0.24, 0.75);
    },
  },
};
