/** Three kinds of chest, each closed and open. */
import { gradient, uniqueId } from '../kit';
import type { Picture } from '../source';
import { rect } from '../shapes';
import { picture } from './shared';

/**
 * Draws a chest from one set of colours, so the kinds differ only in paint, not in shape. The
 * body, shadow and lock are built first as strings, and the open or closed branch then puts them
 * in its own order, because later shapes cover earlier ones. Coordinates are mostly fixed numbers
 * that fit the shared picture size, so changing that size alone would pull the parts apart.
 */
interface ChestColors {
  wood: [light: string, dark: string];
  metal: [light: string, dark: string];
  deep: string;
}

const KINDS: Record<1 | 2 | 3, ChestColors> = {
  1: { wood: ['#c98a52', '#8a5230'], metal: ['#e3e9f0', '#95a2b3'], deep: '#4d2c1a' },
  2: { wood: ['#5fa8ec', '#2b66b4'], metal: ['#f4f7fb', '#a9b7c9'], deep: '#17386b' },
  3: { wood: ['#e8574a', '#a32430'], metal: ['#ffe98e', '#e39a17'], deep: '#5a0f1c' },
};

const W = 112;
const H = 100;

function chest({ wood, metal, deep }: ChestColors, open: boolean): string {
  const [d1, planks] = gradient([...wood]);
  const [d2, steel] = gradient([...metal], [0, 0, 0.4, 1]);
  // The right band mirrors the left one: 20 to 31 and, at W 112, 81 to 92. The closed lid repeats
  // these x values so that the bands run on without a step.
  const bands = (y: number, h: number): string =>
    rect(20, y, 11, h, steel, 2) + rect(W - 31, y, 11, h, steel, 2) + rect(31, y, 2, h, deep, 0, 'opacity=".25"');
  const body =
    rect(8, 50, W - 16, 42, deep, 8) +
    rect(8, 48, W - 16, 41, planks, 8) +
    rect(8, 67, W - 16, 2, deep, 0, 'opacity=".35"') +
    bands(48, 41) +
    rect(6, 46, W - 12, 9, steel, 4) +
    rect(6, 54, W - 12, 2.5, deep, 1, 'opacity=".4"');
  const shadow = `<ellipse cx="${W / 2}" cy="93" rx="${W / 2 - 4}" ry="6" fill="#2a1c14" opacity=".28"/>`;
  const lock = (y: number): string =>
    rect(W / 2 - 11, y, 22, 24, deep, 6, 'opacity=".45"') +
    rect(W / 2 - 11, y - 2, 22, 24, steel, 6) +
    `<circle cx="${W / 2}" cy="${y + 7}" r="3.6" fill="${deep}"/>` +
    rect(W / 2 - 1.8, y + 8, 3.6, 8, deep, 1.5);
  if (!open) {
    return (
      d1 +
      d2 +
      shadow +
      body +
      `<path d="M8 48V38Q8 14 34 14H${W - 34}Q${W - 8} 14 ${W - 8} 38V48Z" fill="${planks}"/>` +
      `<path d="M14 32Q17 18 34 18H${W - 34}Q${W - 17} 18 ${W - 14} 32Q${W - 22} 23 ${W - 34} 23H34Q22 23 14 32Z" fill="#fff" opacity=".35"/>` +
      `<path d="M20 48V17.500Q25 14.800 31 14.200V48ZM${W - 20} 48V17.500Q${W - 25} 14.800 ${W - 31} 14.200V48Z" fill="${steel}"/>` +
      rect(6, 43, W - 12, 9, steel, 4) +
      rect(6, 51, W - 12, 2.5, deep, 1, 'opacity=".45"') +
      lock(45)
    );
  }
  // The glow refers to its gradient by id, which has to be unique within an SVG document.
  const id = uniqueId();
  const coin = (x: number, y: number, r: number): string =>
    `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.8}" fill="#c47c0c"/><ellipse cx="${x}" cy="${y - 1.5}" rx="${r}" ry="${r * 0.8}" fill="#ffcf45"/><ellipse cx="${x}" cy="${y - 1.5}" rx="${r * 0.6}" ry="${r * 0.46}" fill="#ffe796"/>`;
  // From back to front: lid, dark inside, glow, coins, body. The body must come after the coins,
  // because its rim starts at y 46 and hides their lower parts. The middle coin, for example,
  // reaches down to about 54 and would otherwise hang over the front.
  return (
    d1 +
    d2 +
    `<defs><radialGradient id="${id}"><stop offset="0" stop-color="#fff7cf"/><stop offset=".45" stop-color="#ffe58a" stop-opacity=".7"/>` +
    `<stop offset="1" stop-color="#ffd75a" stop-opacity="0"/></radialGradient></defs>` +
    shadow +
    `<path d="M10 42L16 12Q17 4 28 4H${W - 28}Q${W - 17} 4 ${W - 16} 12L${W - 10} 42Z" fill="${planks}"/>` +
    `<path d="M18 42L23 15Q24 11 30 11H${W - 30}Q${W - 24} 11 ${W - 23} 15L${W - 18} 42Z" fill="${deep}"/>` +
    rect(8, 38, W - 16, 14, deep, 4) +
    `<ellipse cx="${W / 2}" cy="36" rx="46" ry="34" fill="url(#${id})"/>` +
    coin(30, 43, 10) +
    coin(82, 43, 10) +
    coin(46, 38, 11) +
    coin(66, 37, 11) +
    coin(56, 45, 11) +
    body +
    lock(52)
  );
}

export const chests: Picture[] = ([1, 2, 3] as const).flatMap((kind) => [
  picture(`chest_${kind}`, W, H, () => chest(KINDS[kind], false)),
  picture(`chest_${kind}_open`, W, H, () => chest(KINDS[kind], true)),
]);
