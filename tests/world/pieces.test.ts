/*
 * Puts one piece of each kind on a street and compares its angle at two moments half a second
 * apart.
 */
import { expect, it } from 'vitest';
import { THINGS, type ThingName } from '../../content/world/things';
import { enums } from '../../src/configs';
import { putDec } from '../../src/views/world/pieces';
import { openStreet } from '../units/street';

it("trees sway, lanterns swing, fires flicker, and benches don't move", async () => {
  const { hero, game } = await openStreet();
  const layer = hero.node.parent!;
  const moves = (name: ThingName): boolean => {
    const { type, w, h } = THINGS[name];
    putDec(layer, { type, x: 0, y: 0, w, h }, enums.mapType.outMap, name);
    // Earlier pieces stay in the layer, so the newest one is taken.
    const piece = layer.children.at(-1)!;
    game.step(0.5);
    const before = piece.angle;
    game.step(0.5);
    return piece.angle !== before;
  };
  expect((['tree', 'lantern', 'flame', 'bench'] as const).map(moves)).toEqual([true, true, true, false]);
});
