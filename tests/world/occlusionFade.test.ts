/*
 * Moves the hero around a tree and a zombie, and checks what keeps him visible: the tree fades, or
 * his body is drawn a second time. A smaller y is nearer to the viewer.
 */
import { expect, it, vi } from 'vitest';
import { enums } from '../../src/configs';
import { Node } from '../../src/engine';
import { Batcher } from '../../src/engine/render/batcher';
import { HeroSilhouette } from '../../src/views/world/heroSilhouette';
import { putDec } from '../../src/views/world/pieces';
import { openStreet } from '../units/street';

it('a tree becomes transparent while the hero or a zombie near him is behind it', async () => {
  const street = await openStreet();
  const layer = street.hero.node.parent!;
  putDec(layer, { type: 1, x: 0, y: -200, w: 200, h: 300 }, enums.mapType.outMap, 'dec_1');
  const tree = layer.getChildByName('pre_dec')!;
  const opacity = (heroY: number): number => {
    street.hero.teleport({ x: 0, y: heroY });
    street.game.step(0.5);
    return tree.opacity;
  };
  expect(opacity(-300)).toBe(255);
  expect(opacity(-150)).toBeLessThan(128);
  expect(opacity(200)).toBe(255);
  // The zombie stands behind the tree, whose foot is at -200. It counts while the hero is at 100,
  // but not when he is at 300.
  street.addDummyEnemy(20, -100);
  expect(opacity(100)).toBeLessThan(128);
  expect(opacity(300)).toBe(255);
});

it('a hero is drawn again on top only while a zombie hides him', async () => {
  const street = await openStreet();
  const { hero, game } = street;
  const above = new Node();
  hero.node.parent!.parent!.addChild(above);
  const silhouette = above.addComponent(HeroSilhouette);
  const batcher = new Batcher();
  const isDrawnAgain = (heroY: number): boolean => {
    hero.teleport({ x: 0, y: heroY });
    game.step(0.5);
    // Spying again on the same method returns the existing spy, so the calls from the previous
    // position must be cleared first.
    const setTransform = vi.spyOn(batcher, 'setTransform').mockClear();
    silhouette.draw(batcher);
    return setTransform.mock.calls.some(([node]) => node === hero.sp_body.node);
  };
  street.addDummyEnemy(10, 0);
  expect([-40, 20, 300].map(isDrawnAgain)).toEqual([false, true, false]);
});
