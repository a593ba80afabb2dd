/*
 * Steps a simulated town to check that a tree turns more than half transparent while it hides the
 * hero or a zombie near him, and is opaque otherwise.
 */
import { expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { putDec } from '../../src/views/world/pieces';
import { street } from '../units/street';

it('a tree lets the hero be seen, and a zombie near him, while they are behind it', async () => {
  const town = await street();
  const layer = town.hero.node.parent!;
  putDec(layer, { type: 1, x: 0, y: -200, w: 200, h: 300 }, enums.mapType.outMap, 'dec_1');
  const tree = layer.getChildByName('pre_dec')!;
  const opacity = (heroY: number): number => {
    town.hero.putAt({ x: 0, y: heroY });
    town.play.step(0.5);
    return tree.opacity;
  };
  expect(opacity(-300)).toBe(255);
  expect(opacity(-150)).toBeLessThan(128);
  expect(opacity(200)).toBe(255);
  // From here the target starts 200 below the hero at 100, but 400 below him at 300, too far to
  // fade the tree.
  town.target(20, -100);
  expect(opacity(100)).toBeLessThan(128);
  expect(opacity(300)).toBe(255);
});
