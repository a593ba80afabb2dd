import { Application, Container, Rectangle, Sprite as Picture, Texture } from 'pixi.js';
import {
  assets,
  compileSkeleton,
  director,
  memorySource,
  Node,
  Skeleton,
  Sprite,
  type SkeletonData,
} from '../../src/engine';
import { openWindow } from '../../src/engine/render/window';

const UNITS = 60;
const PARTS = 14;
const GROUND = 300;
const SHOTS = 150;

const times: number[] = [];
Object.assign(window, { times });

const page = document.createElement('canvas');
page.width = page.height = 64;
const paint = page.getContext('2d')!;
['#567', '#c84', '#fd5'].forEach((color, i) => {
  paint.fillStyle = color;
  paint.fillRect(i * 20, 0, 20, 40);
});

const anywhere = (i: number, width: number): number => ((i * 7919) % width) - width / 2;
const stepX = (i: number): number => Math.cos(times.length / 20 + i) * 4;
const stepY = (i: number): number => Math.sin(times.length / 20 + i) * 6;

async function engine(): Promise<void> {
  openWindow();
  const frame = (i: number) => [0, i * 20, 0, 20, 40, 1];
  assets.source = {
    ...memorySource({
      'a/index.json': {
        pages: ['page'],
        frames: { 'img/ground': frame(0), 'img/part': frame(1), 'img/shot': frame(2) },
        skeletons: {},
        json: {},
        audio: {},
      },
    }),
    image: async () => ({ pixels: page, width: 64, height: 64 }),
  };
  await new Promise<void>((done) => assets.loadBundle('a', () => done()));

  const parts = Array.from({ length: PARTS }, (_, i) => `part${i}`);
  const data: SkeletonData = {
    name: 'unit',
    width: 60,
    height: 120,
    bones: [{ name: 'root', parent: -1 }, ...parts.map((name, i) => ({ name, parent: i >> 1, x: 4, y: 8 }))],
    slots: parts.map((name, i) => ({ name, bone: i + 1, attachment: name })),
    attachments: Object.fromEntries(
      parts.map((name) => [name, { [name]: { frame: 'img/part', width: 20, height: 40 } }]),
    ),
    clips: {
      walk: {
        duration: 0.8,
        bones: Object.fromEntries(
          parts.map((name) => [
            name,
            {
              r: [
                [0, -20, 4],
                [0.4, 20, 4],
                [0.8, -20],
              ],
            },
          ]),
        ),
      },
    },
  };
  const unit = compileSkeleton(data);
  const scene = new Node('scene');
  const movers: Node[] = [];
  const add = (i: number, moves: boolean): Node => {
    const node = new Node();
    node.setPosition(anywhere(i, 700), anywhere(i * 3, 1200));
    scene.addChild(node, moves ? 0 : -1e6);
    if (moves) movers.push(node);
    return node;
  };
  for (let i = 0; i < GROUND; i++) add(i, false).addComponent(Sprite, { picture: 'img/ground' });
  for (let i = 0; i < UNITS; i++) add(i, true).addComponent(Skeleton, { data: unit }).play('walk', true);
  for (let i = 0; i < SHOTS; i++) add(i, true).addComponent(Sprite, { picture: 'img/shot' });
  director.runScene(scene);

  const step = director.step.bind(director);
  director.step = (dt) => {
    const start = performance.now();
    movers.forEach((node, i) => {
      node.setPosition(node.x + stepX(i), node.y + stepY(i));
      node.zIndex = 10000 - node.y;
    });
    step(dt);
    times.push(performance.now() - start);
  };
}

async function bare(): Promise<void> {
  const app = new Application();
  await app.init({ width: 720, height: 1280, preference: 'webgl', autoStart: false });
  document.body.append(app.canvas);
  const { source } = Texture.from(page);
  const cut = (i: number): Texture => new Texture({ source, frame: new Rectangle(i * 20, 0, 20, 40) });
  const [ground, part, shot] = [cut(0), cut(1), cut(2)];
  const movers: Container[] = [];
  const limbs: Container[] = [];
  const add = (i: number, thing: Container, moves: boolean): void => {
    thing.position.set(360 + anywhere(i, 700), 640 + anywhere(i * 3, 1200));
    app.stage.addChild(thing);
    if (moves) movers.push(thing);
  };
  for (let i = 0; i < GROUND; i++) add(i, new Picture(ground), false);
  for (let i = 0; i < UNITS; i++) {
    const unit = new Container();
    for (let n = 0; n < PARTS; n++) {
      const limb = new Picture({ texture: part, anchor: 0.5, x: n * 4, y: -n * 8 });
      unit.addChild(limb);
      limbs.push(limb);
    }
    add(i, unit, true);
  }
  for (let i = 0; i < SHOTS; i++) add(i, new Picture(shot), true);
  const frame = (): void => {
    requestAnimationFrame(frame);
    const start = performance.now();
    movers.forEach((thing, i) => thing.position.set(thing.x + stepX(i), thing.y - stepY(i)));
    limbs.forEach((limb, i) => (limb.rotation = Math.sin(times.length / 12 + i) * 0.35));
    app.render();
    times.push(performance.now() - start);
  };
  requestAnimationFrame(frame);
}

await (location.search === '?bare' ? bare() : engine());
