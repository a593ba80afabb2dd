/** The explosion of a bursting zombie, as an additional part of its skeleton. */
import { shape } from '../rig';
import { softSpot, ellipse, path } from '../shapes';
import type { ExtraParts } from './figure';

/** Colours of the explosion, from the outside to the core. `SUMMONED_COLORS` are for the zombie that heroes summon. */
export const FIRE_COLORS = ['#ff9a3c', '#e2592f', '#ffb63c', '#fff3b0'];
export const SUMMONED_COLORS = ['#7dffb0', '#2fae6a', '#8fe86a', '#eaffd0'];

const ray = (a: number, r: number): string => `${(Math.cos(a) * r).toFixed(1)} ${(Math.sin(a) * r).toFixed(1)}`;
function spikes(outer: number, inner: number, n: number, angle: number, color: string): string {
  const points = Array.from({ length: n * 2 }, (_, i) => ray((Math.PI * i) / n + angle, i % 2 ? inner : outer));
  return path(`M${points.join('L')}z`, color, `stroke="${color}" stroke-width="10" stroke-linejoin="round"`);
}

export const blast = ([halo, outer, middle, core]: string[]): ExtraParts => ({
  bones: [{ name: 'blast', parent: 'root', y: 80 }],
  slots: [{ name: 'blast', bone: 'blast' }],
  extraParts: {
    blast: {
      blast: shape(
        [-110, -110, 220, 220],
        () =>
          softSpot(0, 0, 108, 108, halo, 0.7) +
          spikes(104, 58, 11, 0.1, outer) +
          spikes(80, 46, 10, 0.4, middle) +
          spikes(52, 32, 9, 0.2, core) +
          ellipse(0, 0, 24, 24, '#ffffff'),
      ),
    },
  },
});
