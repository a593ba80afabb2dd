/** Carried on the back; the joint sits between the shoulders, the back is to the right. */
import { gradient } from '../kit';
import { shape, type Shape } from '../rig';
import { ball, dim, line, lit, oval, path, rect } from '../world/shapes';
import { star } from './dress';

const block = (x: number, y: number, w: number, h: number, c: string, r = 8): string => {
  const [defs, fill] = gradient([lit(c, 0.25), c, dim(c, 0.28)], [0.1, 0, 0.8, 1]);
  return defs + rect(x, y, w, h, fill, r);
};

export const PACKS = {
  camp: shape([-16, -30, 58, 78], () => block(0, -24, 36, 22, '#e8a33c', 10) + block(-6, -6, 44, 46, '#d9652f', 14) + block(6, 14, 28, 20, '#e88a3f', 7) + line('M4 -6V38', '#8a3c1c', 3)),
  box: shape([-14, -42, 70, 96], () => block(-6, -34, 58, 66, '#ffcf2e', 9) + rect(-6, -20, 58, 5, '#2d3142') + path('M30 -8q16 0 16 14h-20q0 -14 4 -14', '#2d3142') + oval(31, 10, 4, 4, '#2d3142') + oval(42, 10, 4, 4, '#2d3142')),
  speaker: shape([-10, -40, 60, 84], () => block(-2, -30, 46, 66, '#3a3350', 9) + oval(23, 14, 15, 15, '#1f1a30') + oval(23, 14, 9, 9, '#ff5f9e') + oval(23, -14, 8, 8, '#1f1a30') + oval(23, -14, 4, 4, '#ffd24a') + line('M6 -30q16 -14 32 0', '#ff5f9e', 4)),
  tank: shape([-10, -46, 52, 92], () => block(4, -30, 25, 66, '#ffd24a', 12) + rect(4, -6, 25, 6, '#34384a') + rect(12, -40, 9, 12, '#8f98aa', 3) + line('M16 -38q-22 -4 -22 16', '#34384a', 4)),
  rod: shape([-20, -118, 72, 158], () => line('M2 34Q16 -40 44 -112', '#7a4a2c', 4.4) + line('M44 -112Q50 -96 44 -84', '#dfe6ee', 1.4) + path('M41 -84h6l1 8l-4 4l-4 -4z', '#ff5a4a') + block(-2, -2, 34, 36, '#7f9a5a', 9)),
  rockets: shape([-12, -74, 66, 116], () =>
    ([[6, -52, '#ff5a6e', -6], [20, -62, '#ffd24a', 6], [33, -48, '#4fc3ff', 16]] as const)
      .map(([x, y, c, r]) => `<g transform="rotate(${r} ${x} 0)">${block(x - 6, y, 12, 60, c, 3)}${path(`M${x - 8} ${y + 1}L${x} ${y - 15}L${x + 8} ${y + 1}Z`, dim(c, 0.2))}${star(x, y + 18, 4, '#fff')}</g>`)
      .join('') + block(-4, -8, 46, 42, '#5a2fa0', 12)),
  sapling: shape([-12, -88, 66, 128], () =>
    line('M18 0Q14 -30 22 -52', '#7a5230', 5) + ball(22, -62, 17, 15, '#6fbf4a') + ball(8, -50, 12, 11, '#5fae40') + ball(34, -46, 12, 11, '#82cc58') + block(-4, -6, 42, 40, '#b06a3a', 8) + rect(-6, -8, 46, 9, '#c98250', 4)),
} satisfies Record<string, Shape>;
