/**
 * The short sounds. Each is one gesture, dry and round: what plays a hundred times a minute must stay pleasant.
 * `level` is the loudness in decibels of the loudest twentieth of a second.
 */
import { dice } from '../../content/world/chance';
import { add, fade, filter, noise, RATE, room, sine, slide, soft, swell, wave, type Wave } from './synth';

export interface Effect {
  level: number;
  make: () => Wave;
}

/** A struck bar or bell: partials as [ratio, loudness, seconds]. */
function struck(hz: number, partials: [ratio: number, loud: number, time: number][], seconds: number): Wave {
  const tones = partials.map(() => sine());
  return wave(seconds, (t) => {
    let x = 0;
    partials.forEach(([ratio, loud, time], i) => (x += tones[i](hz * ratio) * loud * fade(t, time)));
    return x * Math.min(1, t / 0.0015);
  });
}

/** A body that gives way: the low part of every blow. */
function thump(from: number, to: number, drop: number, time: number, seconds: number): Wave {
  const body = sine();
  return wave(seconds, (t) => soft(body(slide(t, from, to, drop)) * swell(t, 0.002, time), 1.4));
}

/** Air: noise through a band that sweeps. */
function air(seed: number, seconds: number, hz: (t: number) => number, loud: (t: number) => number, q = 1): Wave {
  const hiss = noise(seed);
  const band = filter('band', q);
  const warm = filter('low');
  return wave(seconds, (t) => warm(band(hiss(), hz(t)), 7500) * loud(t));
}

/** A blast: noise that loses its highs while it dies. */
function blast(seed: number, seconds: number, from: number, to: number, drop: number, time: number): Wave {
  const hiss = noise(seed);
  const low = filter('low', 0.8);
  return wave(seconds, (t) => soft(low(hiss(), slide(t, from, to, drop)) * 2, 1.2) * swell(t, 0.001, time));
}

/** The same with the place around it, and time for it to fade. */
function around(dry: Wave, seconds: number, mix: number, dark = 0.5, size = 0.8): Wave {
  const out = new Float32Array(dry.length + Math.round(seconds * 0.7 * RATE));
  out.set(dry);
  return add(out, room(out, seconds, dark, size), 0, mix);
}

const hump = (t: number, length: number): number => (t < length ? Math.sin((Math.PI * t) / length) ** 2 : 0);

export const effects: Record<string, Effect> = {
  btn: {
    level: -21,
    make: () => {
      const tap = thump(760, 430, 0.012, 0.022, 0.11);
      return add(
        tap,
        air(
          1,
          0.02,
          () => 2600,
          (t) => fade(t, 0.003),
        ),
        0,
        0.5,
      );
    },
  },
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
      return around(out, 0.7, 0.25, 0.3);
    },
  },
  jinbis: {
    level: -22,
    make: () => {
      const out = wave(0.62, () => 0);
      const roll = dice(5);
      const coin: [number, number, number][] = [
        [1, 0.8, 0.05],
        [1.49, 0.5, 0.03],
        [2.32, 0.16, 0.014],
      ];
      for (let i = 0; i < 6; i++) {
        add(out, struck(1500 + roll() * 750, coin, 0.2), i * 0.045 + roll() * 0.02, 1 - i * 0.12);
      }
      return around(out, 0.3, 0.12, 0.4, 0.5);
    },
  },
  shiqu: {
    level: -22,
    make: () => {
      const out = wave(0.42, () => 0);
      const rustle = (seed: number, length: number): Wave =>
        air(
          seed,
          length,
          (t) => 1400 + 1600 * (t / length),
          (t) => hump(t, length) * (0.7 + 0.3 * Math.sin(t * 260)),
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
          (t) => hump(t, 0.3),
          0.9,
        ),
        0,
        0.25,
      );
      return around(out, 0.6, 0.25);
    },
  },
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
            (t) => fade(t, 0.006),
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
          (t) => hump(t, 0.08),
        ),
        0.02,
        0.3,
      );
      add(out, click(1150, 32), 0.095, 1);
      return add(out, thump(220, 120, 0.01, 0.02, 0.1), 0.095, 0.5);
    },
  },
  dunqi: {
    level: -19,
    make: () => {
      const blow = thump(230, 75, 0.025, 0.055, 0.24);
      return add(blow, blast(41, 0.1, 2600, 300, 0.012, 0.018), 0, 0.8);
    },
  },
  /** A shot that goes home. It follows every bang, so it is no more than a soft knock. */
  hitBody: {
    level: -27,
    make: () => add(thump(260, 95, 0.014, 0.03, 0.13), blast(43, 0.07, 1900, 350, 0.01, 0.014), 0, 0.6),
  },
  liqi: {
    level: -20,
    make: () => {
      const cut = air(
        51,
        0.2,
        (t) => slide(t, 5200, 1300, 0.035),
        (t) => swell(t, 0.012, 0.035),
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
  futou: {
    level: -19,
    make: () => {
      const chop = thump(310, 95, 0.014, 0.05, 0.26);
      add(chop, blast(61, 0.08, 4200, 600, 0.01, 0.014), 0, 0.9);
      return add(
        chop,
        struck(
          410,
          [
            [1, 1, 0.03],
            [2.3, 0.4, 0.015],
          ],
          0.15,
        ),
        0.004,
        0.4,
      );
    },
  },
  daoguang: {
    level: -22,
    make: () => {
      const sweep = (t: number): number => 700 + 2900 * hump(t + 0.03, 0.42);
      const out = air(71, 0.42, sweep, (t) => hump(t, 0.38), 2.2);
      const ring = sine();
      add(
        out,
        wave(0.4, (t) => ring(sweep(t) * 0.5) * hump(t, 0.38)),
        0,
        0.12,
      );
      return around(out, 0.5, 0.2);
    },
  },
  lianfaqiang: {
    level: -20,
    make: () => {
      const shot = blast(81, 0.16, 6500, 500, 0.014, 0.022);
      return add(shot, thump(260, 80, 0.012, 0.03, 0.16), 0, 1);
    },
  },
  danfaqiang: {
    level: -18,
    make: () => {
      const shot = blast(91, 0.6, 8000, 350, 0.022, 0.04);
      add(shot, thump(300, 58, 0.018, 0.07, 0.4), 0, 1.1);
      return around(shot, 0.8, 0.5, 0.6, 1.2);
    },
  },
  xiandanqiang: {
    level: -18,
    make: () => {
      const shot = blast(101, 0.45, 5200, 300, 0.03, 0.06);
      add(shot, blast(102, 0.1, 7000, 900, 0.01, 0.012), 0.012, 0.5);
      add(shot, thump(200, 52, 0.025, 0.08, 0.4), 0, 1.1);
      return around(shot, 0.45, 0.35, 0.6);
    },
  },
  jiguang: {
    level: -18,
    make: () => {
      const [carrier, wobble] = [sine(), sine()];
      const low = filter('low');
      const beam = wave(0.24, (t) => {
        const hz = slide(t, 1500, 330, 0.05);
        return low(soft(carrier(hz + wobble(hz * 0.5) * hz * 0.35), 1.5), 4200) * swell(t, 0.003, 0.06);
      });
      return around(beam, 0.3, 0.15);
    },
  },
  pao: {
    level: -18,
    make: () => {
      const launch = thump(330, 48, 0.03, 0.1, 0.42);
      add(
        launch,
        air(
          111,
          0.3,
          (t) => slide(t, 1600, 380, 0.06),
          (t) => swell(t, 0.004, 0.07),
          0.7,
        ),
        0,
        0.9,
      );
      return around(launch, 0.4, 0.2);
    },
  },
  daodan: {
    level: -23,
    make: () => {
      const out = air(
        121,
        0.55,
        (t) => 500 + 1900 * hump(t, 0.6),
        (t) => hump(t, 0.5),
        1.4,
      );
      const whistle = sine();
      return add(
        out,
        wave(0.5, (t) => whistle(1250 - 900 * t) * hump(t, 0.5)),
        0.03,
        0.12,
      );
    },
  },
  boom: {
    level: -19,
    make: () => {
      const out = blast(131, 1.1, 3800, 110, 0.09, 0.2);
      add(out, thump(140, 36, 0.06, 0.22, 0.9), 0, 1.4);
      add(out, blast(132, 0.6, 900, 200, 0.2, 0.14), 0.09, 0.4);
      return around(out, 0.9, 0.3, 0.7, 1.3);
    },
  },
  baozha: {
    level: -19,
    make: () => {
      const out = blast(141, 0.7, 4600, 160, 0.05, 0.1);
      add(out, thump(170, 44, 0.04, 0.13, 0.5), 0, 1.2);
      return around(out, 0.5, 0.25, 0.6);
    },
  },
  fly: {
    level: -23,
    make: () =>
      air(
        151,
        0.34,
        (t) => 500 + 7000 * t,
        (t) => hump(t ** 0.8, 0.38),
        1.3,
      ),
  },
  hitfloor: {
    level: -21,
    make: () => {
      const land = thump(150, 46, 0.03, 0.09, 0.36);
      add(land, blast(161, 0.2, 1500, 250, 0.03, 0.045), 0, 0.7);
      return add(
        land,
        air(
          162,
          0.26,
          () => 1300,
          (t) => hump(t, 0.26),
          0.6,
        ),
        0.03,
        0.15,
      );
    },
  },
  zhaguanzi: {
    level: -20,
    make: () => {
      const out = add(blast(171, 0.62, 6800, 900, 0.02, 0.03), thump(420, 150, 0.015, 0.03, 0.2), 0, 0.7);
      const roll = dice(17);
      for (let i = 0; i < 11; i++) {
        const shard: [number, number, number][] = [
          [1, 1, 0.018 + roll() * 0.02],
          [1.71, 0.5, 0.012],
        ];
        add(out, struck(1300 + roll() * 2600, shard, 0.14), 0.015 + roll() ** 1.6 * 0.34, 0.5 * (1 - i * 0.06));
      }
      return around(out, 0.3, 0.12, 0.4, 0.5);
    },
  },
  yujingp: {
    level: -21,
    make: () => {
      const out = wave(0.82, () => 0);
      const horn = (hz: number): Wave => {
        const [a, b, c] = [sine(), sine(), sine()];
        const low = filter('low');
        return wave(0.42, (t) => {
          const x = a(hz) + 0.5 * b(hz * 2) + 0.25 * c(hz * 3);
          return low(x, 500 + 1300 * hump(t, 0.4)) * hump(t, 0.42);
        });
      };
      add(out, horn(392), 0, 1);
      add(out, horn(311.1), 0.38, 1);
      return around(out, 0.4, 0.2);
    },
  },
};
