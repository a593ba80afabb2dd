/*
 * Measures how dark the ground is while lamps, a flash and the morning change it. The darkness is
 * read from the mesh that Lighting passes to a fake batcher, so nothing has to be rendered.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Batcher } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { NIGHT, lightFlash, Lighting } from '../../src/views/world/lighting';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
let lighting: Lighting;
beforeEach(async () => {
  game = await boot({ scene });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  lighting = game.view('pre_map/layer_night', Lighting);
});

/** Returns the darkness at a point, from 0 (bright) to 1 (black). */
function darkness(x: number, y: number): number {
  // If no mesh is drawn, this stays 0, which counts as bright.
  let found = 0;
  const drawMesh: Batcher['drawMesh'] = (_, x0, y0, size, columns, _rows, colors) => {
    // Picks the nearest grid point. A row of n columns has n + 1 points.
    const point = Math.round((y - y0) / size) * (columns + 1) + Math.round((x - x0) / size);
    // The top byte of the colour is its alpha.
    found = (colors[point] >>> 24) / 255;
  };
  lighting.draw({ setColor: () => {}, useTexture: () => true, drawMesh } as unknown as Batcher);
  return found;
}

it('darkness covers the ground except near lights, and disappears in the morning', () => {
  expect(darkness(0, 0)).toBe(0);
  lighting.darken();
  lighting.addLamp({ x: 0, y: 0 }, 200);
  expect(darkness(0, 0)).toBeLessThan(0.1);
  expect(darkness(120, 0)).toBeGreaterThan(darkness(40, 0));
  expect(darkness(-240, 400)).toBeCloseTo(NIGHT.depth, 1);

  lightFlash(-240, 400, 200, 0.2);
  expect(darkness(-240, 400)).toBeLessThan(0.1);
  // The flash lasts 0.2 seconds, so it is over by now.
  game.step(0.3);
  expect(darkness(-240, 400)).toBeCloseTo(NIGHT.depth, 1);

  lighting.brighten();
  game.step(2);
  expect(darkness(-240, 400)).toBe(0);
});
