/** All clips as files. They are made anew only when the code in this folder changes. */
import { readdirSync, readFileSync } from 'node:fs';
import { hash, type Cache } from '../build/cache';
import { effects } from './effects';
import { finish, mp3, wav } from './encode';
import { music } from './music';

/** The music stays behind the effects, and carries on a phone's own speaker. */
export const MUSIC_LEVEL = -14;

export interface Clip {
  name: string;
  file: string;
  data: Uint8Array;
}

export async function clips(cache: Cache): Promise<Clip[]> {
  const here = new URL('.', import.meta.url);
  const made = `sounds/${hash(...readdirSync(here).map((name) => readFileSync(new URL(name, here))))}`;
  const clip = async (name: string, type: string, make: () => Uint8Array | Promise<Uint8Array>): Promise<Clip> => {
    let data: Uint8Array | null = cache.read(`${made}/${name}.${type}`);
    if (!data) cache.write(`${made}/${name}.${type}`, (data = await make()));
    return { name, file: `${name}-${hash(data).slice(0, 8)}.${type}`, data };
  };
  return Promise.all([
    clip('bgm', 'mp3', () => mp3(finish(music(), MUSIC_LEVEL, true))),
    ...Object.entries(effects).map(([name, { level, make }]) => clip(name, 'wav', () => wav(finish(make(), level)))),
  ]);
}
