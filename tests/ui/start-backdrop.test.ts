/*
 * Shows the start picture on nine portrait screens, from squat to very tall, and checks where its
 * edges, title and fire end up. Each case sets the viewport before the view is created, runs one
 * frame, and then compares positions measured from the middle of the screen.
 */
import { afterEach, expect, it } from 'vitest';
import { SCENE_HEIGHT, SCENE_WIDTH } from '../../art/start/scene';
import { TITLE } from '../../art/start/title';
import { director, instantiate, Node } from '../../src/engine';
import { fitViewport, viewport } from '../../src/engine/viewport';
import { startBackdrop } from '../../src/views/start/startBackdrop';

afterEach(() => {
  director._reset();
  fitViewport(720, 1280);
});

/** Distance between the lower edge of the screen and the upper edge of the start button. */
const BUTTON = 480;

it.each([
  [360, 540],
  [360, 560],
  [744, 1133],
  [390, 664],
  [360, 640],
  [390, 844],
  [360, 880],
  [344, 882],
  [360, 936],
])('the start picture fills a screen of %i × %i, with the title visible and the fire above the button', (w, h) => {
  fitViewport(w, h);
  const scene = new Node('Canvas');
  director.runScene(scene);
  const view = instantiate(startBackdrop);
  scene.addChild(view);
  director.step(1 / 60);
  const { width, height } = viewport;
  expect((SCENE_WIDTH / 2) * view.scale).toBeGreaterThanOrEqual(width / 2);
  expect(view.y + (SCENE_HEIGHT / 2) * view.scale).toBeGreaterThanOrEqual(height / 2);
  expect(view.y - (SCENE_HEIGHT / 2) * view.scale).toBeLessThanOrEqual(-height / 2);
  const title = view.findDeep('img_title')!;
  expect(title.worldY + (TITLE.h / 2) * view.scale).toBeLessThan(height / 2 - 20);
  // World y is zero in the middle of the screen, so the button's edge is at 480 - height / 2,
  // which is -160 for a height of 1280.
  expect(view.findDeep('n_fire')!.worldY).toBeGreaterThan(BUTTON - height / 2);
});
