/** The whole game in a page. Its clock only advances when a script runs the game. */
import { randomGenerator } from '../../../content/world/random';
import { EVENT_IDS } from '../../../src/center/events/table';
import { applySettings } from '../../../src/configs/settings';
import { Camera, director, env, input, instantiate, Label, preloadTextures, type Node } from '../../../src/engine';
import { showInPage } from '../../../src/engine/render/window';
import { game as scene } from '../../../src/scenes/game';
import { loadFont, startHub } from '../shots/game-start';
import { prepareSave } from '../shots/saves';

const options = new URLSearchParams(location.search);
const FRAME = 1 / 60;

env.random = randomGenerator(Number(options.get('seed') ?? 1));
showInPage({ assets: '/assets/' });
await loadFont();
applySettings({ events: EVENT_IDS });
const gd = await startHub();

const find = (path: string): Node | null => {
  let node: Node | null = director.scene;
  for (const name of path.split('/')) node = node && (node.name === name ? node : node.findDeep(name));
  return node;
};
const screenPoint = (node: Node): { x: number; y: number } => {
  const at = node.toWorld((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height);
  let above: Node | null = node;
  while (above && above.group !== 'ui') above = above.parent;
  return above ? at : Camera.toScreen(at.x, at.y);
};
const texts = (under = director.scene): string[] => {
  if (!under?.live || !under.opacity) return [];
  const own = under.getComponent(Label)?.text;
  return [...(own ? [own] : []), ...under.children.flatMap((n) => texts(n))];
};

const stepGame = director.step.bind(director);
/**
 * Drawing takes most of the time, so `step` draws only the last frame and every 20th before it. That is often enough to
 * upload the pictures.
 */
const { draw } = (director as unknown as { systems: { draw: (() => void)[] } }).systems;
const drawSystems = [...draw];
const DRAWN_EVERY = 20;
/** Draws a frame without the usual time limit for uploading pictures and drawing text, so that nothing is missing. */
function drawCompletely(): void {
  const { perfNow } = env;
  env.perfNow = () => 0;
  for (const painter of drawSystems) painter();
  env.perfNow = perfNow;
}
const game = {
  gd,
  director,
  find,
  texts,
  input,
  /** Runs the game for `seconds`, as fast as possible. Files and services can respond between frames. */
  async step(seconds: number): Promise<void> {
    let frame = 0;
    for (let left = seconds; left > 1e-9; left -= FRAME) {
      const isSeen = left <= FRAME + 1e-9 || ++frame % DRAWN_EVERY === 0;
      draw.splice(0, Infinity, ...(isSeen ? [drawCompletely] : []));
      stepGame(Math.min(left, FRAME));
      await new Promise((go) => setTimeout(go));
    }
  },
  /** Runs the game in real time for `frames` frames. */
  runFrames(frames: number): Promise<void> {
    draw.splice(0, Infinity, ...drawSystems);
    return new Promise((done) => {
      director.step = () => {
        stepGame(FRAME);
        if (--frames) return;
        director.step = () => {};
        done();
      };
    });
  },
  async until(test: () => unknown, patience = 20_000): Promise<void> {
    for (const end = Date.now() + patience; !test();) {
      if (Date.now() > end) throw new Error(`timed out waiting for: ${String(test)}`);
      await game.step(FRAME);
    }
  },
  async tap(target: string | Node): Promise<void> {
    const node = typeof target === 'string' ? find(target) : target;
    if (!node?.live) throw new Error(`"${String(target)}" can't be tapped`);
    const { x, y } = screenPoint(node);
    input.down(1, x, y);
    await game.step(0.05);
    input.up(1, x, y);
    await game.step(FRAME);
  },
};
export type GameApi = typeof game;
Object.assign(window, { game });

const save = options.get('save') ?? 'afterTutorial';
if (save === 'afterTutorial') gd.doneAllGuide();
else if (save !== 'new') prepareSave[save](gd);
const day = Number(options.get('day'));
if (day) gd.netData.surviveDay = day;
director.step = () => {};
director.runScene(instantiate(scene.spec, scene.type));
await game.until(() => find('ui_gameTop') && !gd.mgr_game.isPause);
await game.step(0.3);
// Each drawn frame uploads some of the pictures.
await game.until(() => preloadTextures(director.scene), 60_000);
Object.assign(window, { ready: true });
