/** Builds all sound files. The files are cached until the code in this folder changes. */
import { readdirSync, readFileSync } from 'node:fs';
import { hash, type Cache } from '../build/cache';
import { effects } from './effects';
import { EFFECT_FORMAT, finish, finishLoop, mp3, MUSIC_FORMAT } from './encode';
import { music } from './music';
import type { Wave } from './synth';

/** Loudness of the music file in decibels. `ui_audio.ts` sets the volume at which the game plays it. */
export const MUSIC_LEVEL = -15;

export interface SoundClip {
  name: string;
  file: string;
  data: Uint8Array;
}

export async function buildSounds(cache: Cache): Promise<SoundClip[]> {
  const here = new URL('.', import.meta.url);
  const folder = `sounds/${hash(...readdirSync(here).map((name) => readFileSync(new URL(name, here))))}`;
  const clip = async (name: string, format: typeof MUSIC_FORMAT, make: () => Wave[]): Promise<SoundClip> => {
    let data: Uint8Array | null = cache.read(`${folder}/${name}.mp3`);
    if (!data) cache.write(`${folder}/${name}.mp3`, (data = await mp3(make(), format)));
    return { name, file: `${name}-${hash(data).slice(0, 8)}.mp3`, data };
  };
  return Promise.all([
    ...Object.entries(effects).map(([name, { level, make }]) =>
      clip(name, EFFECT_FORMAT, () => [finish(make(), level)]),
    ),
    clip('bgm', MUSIC_FORMAT, () => finishLoop(music(), MUSIC_LEVEL)),
  ]);
}
