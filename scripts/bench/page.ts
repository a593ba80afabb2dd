/*
 * Times the script work of a crowd per frame, either in the engine or in PixiJS alone, depending
 * on the query string. Both paths cut their pictures from the same canvas, use the same position
 * and motion formulas, and append to the shared `times` array, which `window` exposes outside the
 * module. The engine path wraps `director.step`, while the PixiJS path runs its own animation
 * loop.
 */
import { Application, Container, Rectangle, Sprite as Picture, Texture } from 'pixi.js';
import { director } from '../../src/engine';
import { showInPage } from '../../src/engine/render/window';
import { buildCrowd, CROWD, ATLAS_SIZE, FRAME_INDEX, spread, stepX, stepY } from './crowd';

/** Script time of each frame, in milliseconds. */
const times: number[] = [];
Object.assign(window, { times });

const atlas = document.createElement('canvas');
atlas.width = atlas.height = ATLAS_SIZE;
const paint = atlas.getContext('2d')!;
['#567', '#c84', '#fd5'].forEach((color, i) => {
  paint.fillStyle = color;
  // Column i starts at 20 * i, the same place where both paths cut out picture i.
  paint.fillRect(i * 20, 0, 20, 40);
});

async function engine(): Promise<void> {
  showInPage();
  const move = await buildCrowd(atlas);
  // Keep the old method before the property is replaced. Calling `director.step` inside the
  // wrapper would recurse without end.
  const step = director.step.bind(director);
  director.step = (dt) => {
    const start = performance.now();
    move();
    step(dt);
    times.push(performance.now() - start);
  };
}

/** Draws the same crowd with PixiJS alone, for comparison. */
async function pixiOnly(): Promise<void> {
  const app = new Application();
  await app.init({ width: 720, height: 1280, preference: 'webgl', autoStart: false });
  document.body.append(app.canvas);
  const { source } = Texture.from(atlas);
  const cut = (i: number): Texture => new Texture({ source, frame: new Rectangle(i * 20, 0, 20, 40) });
  const [ground, part, shot] = [cut(FRAME_INDEX.ground), cut(FRAME_INDEX.part), cut(FRAME_INDEX.shot)];
  const movers: Container[] = [];
  const limbs: Container[] = [];
  const add = (i: number, thing: Container, moves: boolean): void => {
    // PixiJS counts y downwards from the top left corner, so the centre of the 720 by 1280 canvas
    // is added and y is negated.
    thing.position.set(360 + spread(i, 700), 640 - spread(i * 3, 1200));
    app.stage.addChild(thing);
    if (moves) movers.push(thing);
  };
  for (let i = 0; i < CROWD.ground + CROWD.things + CROWD.houses; i++) add(i, new Picture(ground), false);
  for (let i = 0; i < CROWD.units; i++) {
    const unit = new Container();
    for (let n = 0; n < CROWD.parts; n++) {
      const limb = new Picture({ texture: part, anchor: 0.5, x: n * 4, y: -n * 8 });
      unit.addChild(limb);
      limbs.push(limb);
    }
    add(i, unit, true);
  }
  for (let i = 0; i < CROWD.shots; i++) add(i, new Picture(shot), true);
  let t = 0;
  const frame = (): void => {
    requestAnimationFrame(frame);
    const start = performance.now();
    t++;
    // Units were added before shots, so index i has the same phase as in `buildCrowd`.
    movers.forEach((thing, i) => thing.position.set(thing.x + stepX(i, t), thing.y - stepY(i, t)));
    limbs.forEach((limb, i) => (limb.rotation = Math.sin(t / 12 + i) * 0.35));
    app.render();
    times.push(performance.now() - start);
  };
  requestAnimationFrame(frame);
}

await (location.search === '?pixiOnly' ? pixiOnly() : engine());
