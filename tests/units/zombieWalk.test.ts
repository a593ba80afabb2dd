/*
 * Simulates crowds of walkers that cross every outdoor map and room, to find places where the
 * steering gets them stuck. Each walker asks Steer for a direction once per update, moves, and
 * records its longest time without progress. Collision events keep the steering's list of nearby
 * colliders up to date, so collisions must be enabled and the scene running before the steps
 * begin. A walker fails if it idles too long or hasn't arrived after 90 simulated seconds.
 */
import { beforeEach, expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import { outdoorMaps, rooms } from '../../content/world';
import { CircleCollider, collisions, Component, director, env, Node, PolygonCollider } from '../../src/engine';
import type { Collider, Point } from '../../src/engine';
import type { Area } from '../../src/center/gameMgr/area';
import { Steer, BLOCKING_RULES } from '../../src/views/units/shared/steer';

const SPEED = 1.4;
const FRAMES_PER_SECOND = 60;
/** Maximum time without progress, in seconds. Players would notice a longer pause. */
const MAX_IDLE_TIME = 3;

class Walker extends Component {
  /**
   * Read while the component is constructed, so the node must already have its CircleCollider when
   * the Walker is added.
   */
  readonly steer = new Steer(this.node.getComponent(CircleCollider)!, BLOCKING_RULES.zombie);
  goal: Point = { x: 0, y: 0 };
  bounds: Area | null = null;
  /** The position at which the walker last made progress. `idleFrames` is the number of frames since then. */
  private last: Point = { x: 0, y: 0 };
  private idleFrames = 0;
  longestIdle = 0;
  isThere = false;

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }
  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }
  override update(): void {
    const { node, goal, steer, last } = this;
    if (this.isThere) return;
    if (Math.hypot(goal.x - node.x, goal.y - node.y) < 60) {
      this.isThere = true;
      return;
    }
    const { x, y } = steer.steerTowards(goal.x - node.x, goal.y - node.y, this.bounds);
    steer.walk(x * SPEED, y * SPEED, this.bounds);
    // Progress is measured from the last recorded position and not from frame to frame, so a
    // walker that trembles or circles in one spot still counts as idle. At a full 1.4 per frame,
    // the 15th frame reaches 21 and resets the count.
    if (Math.hypot(node.x - last.x, node.y - last.y) > 20) {
      this.last = { x: node.x, y: node.y };
      this.idleFrames = 0;
    } else this.longestIdle = Math.max(this.longestIdle, ++this.idleFrames / FRAMES_PER_SECOND);
  }
}

const formatPoint = ({ x, y }: Point): string => `${Math.round(x)}, ${Math.round(y)}`;

let root: Node;
beforeEach(() => {
  director._reset();
  // A fixed seed gives the same starts and goals on every run, so a failure can be repeated.
  env.random = randomGenerator(7);
  collisions.enabled = true;
  collisions.addPair('default', 'default');
  root = new Node('root');
});

const add = (name: string, { x, y }: Point): Node => {
  const node = new Node(name);
  node.setPosition(x, y);
  root.addChild(node);
  return node;
};

it.each([...outdoorMaps, ...rooms].map((place) => [place.name, place] as const))(
  'no zombie gets stuck in %s',
  (_, { walkableArea, layout }) => {
    const [minX, maxX, minY, maxY] = layout.boundary;
    const bounds = { minX, maxX, minY, maxY };
    for (const outline of walkableArea.obstacles)
      add('pre_dec', { x: 0, y: 0 }).addComponent(PolygonCollider, { points: [...outline] });
    // The spacing of 25 is just above the collider's radius of 24, so walkers start at, and head
    // for, places where they fit.
    const free = walkableArea.cellsWithSpace(25);
    const any = (): Point => free[Math.floor(env.random() * free.length)];
    const walkers = Array.from({ length: 40 }, () => {
      const node = add('pre_mon', any());
      node.addComponent(CircleCollider, { radius: 24, offsetY: 14 });
      const walker = node.addComponent(Walker);
      walker.steer.reset();
      walker.goal = any();
      walker.bounds = bounds;
      return { walker, start: { x: node.x, y: node.y } };
    });
    director.runScene(root);
    for (let s = 0; s < 90 * FRAMES_PER_SECOND; s++) director.step(1 / FRAMES_PER_SECOND);
    // Each entry names start, goal and final position, so a failed run shows where to look on the
    // map.
    const lost = walkers
      .filter(({ walker }) => walker.longestIdle > MAX_IDLE_TIME || !walker.isThere)
      .map(
        ({ walker: { node, goal }, start }) =>
          `${formatPoint(start)} to ${formatPoint(goal)} ends at ${formatPoint(node)}`,
      );
    expect(lost).toEqual([]);
  },
);
