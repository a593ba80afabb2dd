/*
 * Builds a street of moving units and shots among walls, and shares its position and motion
 * formulas so that another renderer can repeat them. `buildCrowd` loads a small bundle from
 * memory, fills a scene with nodes, turns on collisions and hands the scene to the director. The
 * function it returns advances a frame counter and shifts the movers. Positions and steps come
 * from indexes and that counter, not from random numbers.
 */
import {
  assets,
  CircleCollider,
  collisions,
  compileSkeleton,
  Component,
  director,
  memorySource,
  Node,
  PolygonCollider,
  Skeleton,
  Sprite,
  type Collider,
  type CompiledSkeleton,
  type SkeletonData,
} from '../../src/engine';

/** Number of objects in a crowded street. In page.ts, PixiJS alone draws the same sprites with the same motion. */
export const CROWD = { units: 60, parts: 14, shots: 150, ground: 300, things: 75, houses: 12 } as const;

/** Width and height of the texture that contains the ground, the limb and the shot. */
export const ATLAS_SIZE = 64;
export const FRAME_INDEX = { ground: 0, part: 1, shot: 2 } as const;

/**
 * Scatters neighbouring indexes over a range from -width / 2 to just below width / 2. For i = 1
 * and width 700, 7919 % 700 = 219, which gives -131.
 */
export const spread = (i: number, width: number): number => ((i * 7919) % width) - width / 2;
/** Horizontal movement of object `i` in frame `t`. */
export const stepX = (i: number, t: number): number => Math.cos(t / 20 + i) * 4;
export const stepY = (i: number, t: number): number => Math.sin(t / 20 + i) * 6;

/** Keeps track of the colliders that it touches, like every unit in the game. */
class Body extends Component {
  readonly touching = new Set<number>();
  onCollisionEnter(other: Collider): void {
    this.touching.add(other.id);
  }
  onCollisionStay(): void {}
  onCollisionExit(other: Collider): void {
    this.touching.delete(other.id);
  }
}
class Shot extends Component {
  onCollisionEnter(): void {}
}

/**
 * Bone 0 is the root, so part i is bone i + 1. Its parent `i >> 1` always has a lower index: part0
 * and part1 hang on the root, part5 on bone 2, which is part1. The walk clip ends at the angle it
 * starts from, so it loops without a jump.
 */
function unitSkeleton(): CompiledSkeleton {
  const parts = Array.from({ length: CROWD.parts }, (_, i) => `part${i}`);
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
              ] as [number, number, 4][],
            },
          ]),
        ),
      },
    },
  };
  return compileSkeleton(data);
}

const outline = (r: number, corners: number): { x: number; y: number }[] =>
  Array.from({ length: corners }, (_, i) => {
    // The angle stops short of a full turn, so the first point isn't repeated. Four corners lie at
    // 0, 90, 180 and 270 degrees.
    const a = (i / corners) * Math.PI * 2;
    return { x: Math.cos(a) * r, y: Math.sin(a) * r };
  });

/** Builds the scene. Returns a function that moves everything; call it before every frame. */
export async function buildCrowd(pixels: TexImageSource | null): Promise<() => void> {
  const frame = (i: number) => [0, i * 20, 0, 20, 40, 1];
  const files = {
    'a/index.json': {
      pages: ['page'],
      frames: { 'img/ground': frame(0), 'img/part': frame(1), 'img/shot': frame(2) },
      skeletons: {},
      json: {},
      audio: {},
    },
  };
  // `image` must come after the spread to take effect. The index still comes from memory, while
  // the page gets the given pixels, or null.
  assets.source = { ...memorySource(files), image: async () => ({ pixels, width: ATLAS_SIZE, height: ATLAS_SIZE }) };
  await new Promise<void>((done) => assets.loadBundle('a', () => done()));

  const unit = unitSkeleton();
  const scene = new Node('scene');
  const movers: Node[] = [];
  const add = (i: number, group: string, moves: boolean): Node => {
    const node = new Node(group);
    node.group = group;
    node.setPosition(spread(i, 700), spread(i * 3, 1200));
    scene.addChild(node, moves ? 0 : -1e6);
    // The place in this list, not `i`, later sets the phase of the motion: shot 0 is mover 60,
    // after the units.
    if (moves) movers.push(node);
    return node;
  };
  const wall = (i: number, r: number, corners: number): void => {
    const node = add(i, 'default', false);
    node.addComponent(Sprite, { picture: 'img/ground' });
    node.addComponent(PolygonCollider, { points: outline(r, corners) });
  };
  for (let i = 0; i < CROWD.ground; i++) add(i, 'ground', false).addComponent(Sprite, { picture: 'img/ground' });
  for (let i = 0; i < CROWD.things; i++) wall(i * 5, 16, 5);
  for (let i = 0; i < CROWD.houses; i++) wall(i * 31, 70, 6);
  for (let i = 0; i < CROWD.units; i++) {
    const node = add(i, 'default', true);
    node.addComponent(Skeleton, { data: unit }).play('walk', true);
    node.addComponent(Body);
    node.addComponent(CircleCollider, { radius: 20 });
  }
  for (let i = 0; i < CROWD.shots; i++) {
    const node = add(i, 'bullet', true);
    node.addComponent(Sprite, { picture: 'img/shot' });
    node.addComponent(Shot);
    node.addComponent(PolygonCollider, { points: outline(12, 4) });
  }
  collisions.enabled = true;
  collisions.addPair('default', 'default');
  collisions.addPair('default', 'bullet');
  director.runScene(scene);

  let t = 0;
  return () => {
    t++;
    for (let i = 0; i < movers.length; i++) {
      const node = movers[i];
      // Steps are added to the last position. Sideways they sum to roughly 80 * (sin(t / 20 + i) -
      // sin(i)), so movers swing back and forth instead of drifting away.
      node.setPosition(node.x + stepX(i, t), node.y + stepY(i, t));
      // A lower y gives a higher zIndex: y = -600 gives 10600, y = 600 gives 9400.
      node.zIndex = 10000 - node.y;
    }
  };
}
