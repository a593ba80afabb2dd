/** One zombie: its look on the common figure, with the clips that its attacks ask for. */
import type { Bundle, SkeletonSource } from '../source';
import { figure, shape } from '../rig';
import { dress, type Look } from './body';
import { ACTS, type Act } from './clips';
import { glow, oval, path } from './pen';

/** World pixels per unit of a drawing; heroes are shown at the same scale. */
export const WORLD_SIZE = 0.56;

export interface Role {
  name: string;
  /** Zombies unless said otherwise. */
  folder?: string;
  bundle?: Bundle;
  acts: readonly Act[];
  /** Bosses are shown larger and need more pixels. */
  big?: boolean;
  /** World pixels that its blast reaches. */
  blast?: number;
}

/** Fire, smoke and a bit of canteen. */
const BLAST = shape([-110, -110, 220, 220], () => {
  const ray = (a: number, r: number): string => `${(Math.cos(a) * r).toFixed(1)} ${(Math.sin(a) * r).toFixed(1)}`;
  const burst = (r1: number, r2: number, n: number, turn: number): string =>
    Array.from({ length: n * 2 }, (_, i) => `${i ? 'L' : 'M'}${ray((Math.PI * i) / n + turn, i % 2 ? r2 : r1)}`).join(
      '',
    ) + 'z';
  return (
    glow(0, 0, 108, 108, '#ff9a3c', 0.7) +
    path(burst(104, 58, 11, 0.1), '#e2592f', 'stroke="#e2592f" stroke-width="10" stroke-linejoin="round"') +
    path(burst(80, 46, 10, 0.4), '#ffb63c', 'stroke="#ffb63c" stroke-width="10" stroke-linejoin="round"') +
    path(burst(52, 32, 9, 0.2), '#fff3b0', 'stroke="#fff3b0" stroke-width="10" stroke-linejoin="round"') +
    oval(0, 0, 24, 24, '#ffffff')
  );
});

export function zombie(role: Role, look: Look): SkeletonSource {
  const density = role.big ? 1.5 : 1;
  const { more = {}, slots = [], ...body } = dress(look, density);
  const explodes = role.acts.includes('boom');
  const source = {
    path: `spine/${role.folder ?? 'mon'}/${role.name}`,
    bundle: role.bundle ?? 'resRemote',
    page: role.big ? 'bosses' : 'zombies',
    size: WORLD_SIZE,
    ...body,
    more: { ...more, ...(explodes && { blast: { blast: BLAST } }) },
    slots: [...slots, ...(explodes ? [{ name: 'blast', bone: 'blast' }] : [])],
    ...(explodes && { bones: [{ name: 'blast', parent: 'root', y: 80 }] }),
  };
  const has = new Set(figure({ ...source, clips: {} }).slots.map((s) => s.name));
  const acting = {
    pose: look.pose ?? 'reach',
    has,
    step: look.step ?? 1.1,
    heavy: role.big,
    blast: (role.blast ?? 60) / 60,
  };
  return figure({ ...source, clips: Object.fromEntries(role.acts.map((name) => [name, ACTS[name](acting)])) });
}
