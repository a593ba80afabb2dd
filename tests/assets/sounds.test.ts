/*
 * Synthesises all sound effects and the music, then measures their length, edges, peak and
 * loudness. The effects are finished once at their own levels and shared by both tests, so the
 * comparison with the music uses the same samples.
 */
import { expect, test } from 'vitest';
import { MUSIC_LEVEL } from '../../art/sounds/build';
import { effects } from '../../art/sounds/effects';
import { finish, finishLoop, loudness, mixOf, peak } from '../../art/sounds/encode';
import { music } from '../../art/sounds/music';
import { RATE } from '../../art/sounds/synth';
import { enums } from '../../src/configs/enums';

const sounds = Object.entries(effects).map(([name, { make, level }]) => [name, finish(make(), level)] as const);

test('every sound effect is short and starts and ends without a click', () => {
  const wanted = Object.values(enums.audioType).filter((name) => name !== 'bgm');
  expect(wanted.filter((name) => !(name in effects))).toEqual([]);
  for (const [name, sound] of sounds) {
    const seconds = sound.length / RATE;
    expect(seconds, name).toBeLessThan(name === 'zhuanpan' ? 0.03 : 1.6);
    // A first or last sample far from zero would be heard as a click.
    expect(Math.max(Math.abs(sound[0]), Math.abs(sound.at(-1)!)), name).toBeLessThan(0.002);
    expect(peak(sound), name).toBeLessThan(-1.4);
    expect(peak(sound), name).toBeGreaterThan(-24);
    // Phone speakers can't play frequencies below 350 Hz, so the sound must be loud enough without them.
    expect(loudness(sound, 40) - loudness(sound), name).toBeLessThan(9);
  }
});

test('no sound effect is much louder than the music', () => {
  const song = mixOf(finishLoop(music(), MUSIC_LEVEL));
  // Average power in decibels: a steady amplitude of 0.1 has a mean square of 0.01, which gives
  // -20.
  const usual = 10 * Math.log10(song.reduce((sum, x) => sum + x * x, 0) / song.length);
  expect(usual).toBeGreaterThan(-24);
  expect(peak(song)).toBeLessThan(-3);
  // 6 dB is about twice the amplitude.
  for (const [name, sound] of sounds) expect(loudness(sound) - usual, name).toBeLessThan(6);
});
