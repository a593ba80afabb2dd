/*
 * Checks when colliders report that they begin or stop touching, and how their shapes are placed
 * in the world. Listeners write each notification to a shared log, and `frame` runs one engine
 * step and hands over what was logged. The tests build a scene with `unit`, move or remove nodes,
 * and compare the log of the next step. Collision checking and its group pairs are set up again
 * before each test, on an empty scene.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  BoxCollider,
  CircleCollider,
  collisions,
  Component,
  director,
  Node,
  NodePool,
  PolygonCollider,
  polygonOverlapsCircle,
  polygonsOverlap,
  type Collider,
} from '../../src/engine';
import { emptyScene } from './scene';

const log: string[] = [];
class ContactLogger extends Component {
  /**
   * The listener's own name comes first: `a+b` means that a was told about b. If both sides
   * listen, one contact gives two entries.
   */
  onCollisionEnter(other: Collider, self: Collider) {
    log.push(`${self.node.name}+${other.node.name}`);
  }
  onCollisionExit(other: Collider, self: Collider) {
    log.push(`${self.node.name}-${other.node.name}`);
  }
}

let root: Node;
beforeEach(() => {
  root = emptyScene();
  collisions.enabled = true;
  collisions.addPair('default', 'default');
  // Bullets are paired with the default group but not with each other.
  collisions.addPair('default', 'bullet');
  log.length = 0;
});

/**
 * The radius is 20, so two units touch if their centres are less than 40 apart. With `isListening`
 * false, the unit still collides but logs nothing.
 */
function unit(name: string, x: number, group = 'default', isListening = true): Node {
  const n = new Node(name);
  n.group = group;
  n.x = x;
  if (isListening) n.addComponent(ContactLogger);
  n.addComponent(CircleCollider, { radius: 20 });
  root.addChild(n);
  return n;
}
/**
 * Empties the log, so each call returns only the news since the last one. The entries are sorted,
 * which makes the result independent of the order in which pairs are checked.
 */
const frame = () => {
  director.step(0.016);
  return log.splice(0).sort().join(' ');
};

describe('contacts', () => {
  it('notify both sides once when they begin, and once when they end', () => {
    const a = unit('a', 0);
    unit('b', 30);
    expect(frame()).toBe('a+b b+a');
    expect(frame()).toBe('');
    a.x = -100;
    expect(frame()).toBe('a-b b-a');
  });

  it('are reported only between configured groups, even if only one side listens', () => {
    unit('shot1', 0, 'bullet');
    unit('shot2', 0, 'bullet');
    // The two shots overlap as well, but their group isn't paired with itself. The wall doesn't
    // listen, so each of its two contacts gives one entry.
    unit('wall', 10, 'default', false);
    expect(frame()).toBe('shot1+wall shot2+wall');
  });

  it.each([
    ['pooled', (n: Node) => new NodePool().put(n)],
    ['destroyed', (n: Node) => n.destroy()],
    ['disabled', (n: Node) => void (n.getComponent(CircleCollider)!.enabled = false)],
    ['on an inactive node', (n: Node) => void (n.active = false)],
  ])('end with a notification if one collider is %s', (_how, end) => {
    unit('a', 0);
    const b = unit('b', 30);
    // Discards the entries for the beginning of the contact.
    frame();
    end(b);
    // Only a's entry is required. Whether the removed side is told as well is left open.
    expect(frame()).toContain('a-b');
    expect(frame()).toBe('');
  });

  it('end and begin again if a node is reused', () => {
    unit('a', 0);
    const b = unit('b', 30);
    frame();
    const pool = new NodePool();
    pool.put(b);
    root.addChild(pool.get()!);
    director.step(0.016);
    // Reads the log directly, because `frame` would sort it and hide that the old contact ends
    // before the new one begins.
    expect(log).toEqual(['a-b', 'b-a', 'a+b', 'b+a']);
  });

  it('follow a node to another group, and notify listeners that were added later', () => {
    const a = unit('a', 0, 'bullet', false);
    unit('b', 30, 'bullet', false);
    frame();
    a.addComponent(ContactLogger);
    // Until now both nodes were bullets, which don't collide with each other. The change of group
    // alone starts the contact.
    a.group = 'default';
    expect(frame()).toBe('a+b');
  });

  it('are reported for a node with opacity 0, but not for one that is destroyed in the same frame', () => {
    const a = unit('a', 0);
    a.opacity = 0;
    unit('c', 5).destroy();
    unit('b', 30);
    expect(frame()).toBe('a+b b+a');
    expect(frame()).toBe('');
  });
});

describe('shapes', () => {
  it('have live world coordinates that follow all ancestors', () => {
    const n = new Node('n');
    const parent = new Node('p');
    root.addChild(parent);
    parent.addChild(n);
    const c = n.addComponent(PolygonCollider, {
      points: [
        { x: 10, y: 0 },
        { x: 20, y: 0 },
        { x: 20, y: 10 },
      ],
    });
    frame();
    const circle = n.addComponent(CircleCollider, { radius: 5, offsetX: 10 });
    // Taken before the parent changes. `points`, `box` and `center` are objects that are updated
    // in place, while `radius` is a plain number and stays 5.
    const { points, box } = c.world;
    const { center, radius } = circle.world;
    parent.scaleX = -2;
    parent.x = 100;
    frame();
    // With scale -2 and offset 100, x = 10 becomes 80 and x = 20 becomes 60. The box still needs a
    // positive width, so it starts at 60.
    expect(points.map((p) => p.x)).toEqual([80, 60, 60]);
    expect(box).toEqual({ x: 60, y: 0, width: 20, height: 10 });
    expect([center, radius, circle.world.radius]).toEqual([{ x: 80, y: 0 }, 5, 10]);
    // World coordinates are up to date even before the next collision check.
    parent.x = 0;
    expect(circle.world.center.x).toBe(-20);
  });

  it('without points touch nothing, and can be replaced by a box at run time', () => {
    unit('a', 0);
    const n = new Node('door');
    n.addComponent(ContactLogger);
    const poly = n.addComponent(PolygonCollider);
    root.addChild(n);
    expect(frame()).toBe('');
    n.removeComponent(poly);
    n.addComponent(BoxCollider, { width: 10, height: 10 });
    expect(frame()).toBe('a+door door+a');
  });

  it("that are concave don't touch objects in their notch", () => {
    // Pairs of x and y that outline a U. Its notch spans x from 10 to 30 and is open above y = 10,
    // so a circle at (20, 30) has 10 units of room on either side: radius 8 fits, 11 doesn't.
    const u = [0, 0, 40, 0, 40, 40, 30, 40, 30, 10, 10, 10, 10, 40, 0, 40];
    const pts = Array.from({ length: u.length / 2 }, (_, i) => ({ x: u[i * 2], y: u[i * 2 + 1] }));
    expect(polygonOverlapsCircle(pts, { x: 20, y: 30 }, 8)).toBe(false);
    expect(polygonOverlapsCircle(pts, { x: 20, y: 30 }, 11)).toBe(true);
    const small = [
      [18, 28],
      [22, 28],
      [20, 32],
    ].map(([x, y]) => ({ x, y }));
    expect(polygonsOverlap(pts, small)).toBe(false);
    expect(
      polygonsOverlap(
        pts,
        small.map((p) => ({ x: p.x, y: p.y - 25 })),
      ),
    ).toBe(true);
  });
});
