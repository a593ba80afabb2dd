/*
 * Steps the director by hand through small scenes, so that game time passes only as far as a test
 * asks, and checks components, timers, tweens and the node tree. Before each test a fresh scene
 * goes into `root` and the shared `log` is emptied. Probes append their callbacks to that log, and
 * many tests compare its order. Adding a node to `root` loads its components; later callbacks come
 * from `director.step`, called directly or through `seconds`.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  Component,
  component,
  copyNode,
  director,
  env,
  instantiate,
  hasFiniteTweens,
  Node,
  NodePool,
  tween,
  type NodeSpec,
} from '../../src/engine';
import { emptyScene } from './scene';

const log: string[] = [];
class Probe extends Component {
  override onLoad() {
    log.push(`${this.node.name} load`);
  }
  override start() {
    log.push(`${this.node.name} start`);
  }
  override update() {
    log.push(`${this.node.name} update`);
  }
  override onDestroy() {
    log.push(`${this.node.name} destroy`);
  }
}
const probe = (name: string, children: NodeSpec[] = []): NodeSpec => ({
  name,
  components: [component(Probe)],
  children,
});

let root: Node;
beforeEach(() => {
  root = emptyScene();
  log.length = 0;
});
/**
 * Rounds to whole frames, so the time that passes can differ slightly from `s`: `seconds(0.26)`
 * runs 16 frames of 1/60 s, about 0.267 s.
 */
const seconds = (s: number, fps = 60) => {
  for (let i = 0; i < Math.round(s * fps); i++) director.step(1 / fps);
};

describe('a component', () => {
  it('loads as soon as it is added, and starts on the next frame, before its first update', () => {
    const n = instantiate(probe('a', [probe('b')]));
    expect(log).toEqual([]);
    root.addChild(n);
    // Marks the moment when `addChild` has returned: loads must stand before it in the log, starts
    // and updates after it.
    log.push('opener');
    director.step(0.016);
    expect(log).toEqual(['a load', 'b load', 'opener', 'a start', 'b start', 'a update', 'b update']);
  });

  it('loads only once, and keeps its timers when its node moves to another parent', () => {
    const n = instantiate(probe('a'));
    root.addChild(n);
    let ticks = 0;
    n.getComponent(Probe)!.schedule(() => ticks++, 0.5);
    const other = new Node('other');
    root.addChild(other);
    other.addChild(n);
    seconds(1.01);
    expect(log.filter((l) => l === 'a load')).toHaveLength(1);
    expect(ticks).toBe(2);
  });

  it('gets no updates or timers while its node is inactive, and is destroyed only once', () => {
    const n = instantiate(probe('a'));
    root.addChild(n);
    let ticks = 0;
    n.getComponent(Probe)!.schedule(() => ticks++, 0.1);
    n.active = false;
    seconds(0.5);
    expect([ticks, log]).toEqual([0, ['a load']]);
    n.active = true;
    // 13 frames, about 0.217 s, leave room for two runs at 0.1 s intervals. The half second spent
    // inactive must not be caught up, or there would be more.
    seconds(0.21);
    expect(ticks).toBe(2);
    n.destroy();
    n.destroy();
    n.removeFromParent();
    seconds(0.5);
    expect(ticks).toBe(2);
    expect(log.filter((l) => l === 'a destroy')).toHaveLength(1);
  });

  it('keeps running while its node has opacity 0', () => {
    const n = instantiate(probe('a'));
    n.opacity = 0;
    root.addChild(n);
    let ticks = 0;
    n.getComponent(Probe)!.schedule(() => ticks++, 0.1);
    tween(n).to(0.1, { x: 5 }).start();
    seconds(0.2);
    expect([ticks, n.x, log.includes('a update')]).toEqual([2, 5, true]);
  });

  it('starts before its first timer runs, even if the frame is long', () => {
    class Opener extends Component {
      override start(): void {
        const n = instantiate(probe('a'));
        this.node.addChild(n);
        n.getComponent(Probe)!.scheduleOnce(() => log.push('timer'), 0.05);
      }
    }
    root.addComponent(Opener);
    // The first frame runs `Opener.start`, which creates the node. Each frame is longer than the
    // timer's 0.05 s, so the timer can be due in the same frame as the node's `start`, which must
    // still come first.
    for (let i = 0; i < 2; i++) director.step(0.1);
    expect(log.slice(0, 3)).toEqual(['a load', 'a start', 'timer']);
  });

  it('loads even if another component removes a sibling of its node', () => {
    class Last extends Component {
      override onLoad(): void {
        // Removes `a` while the children are being loaded. The list shrinks from a, b, c, d to b,
        // c, d, so a loop that went on from index 1 to index 2 would skip `c`.
        this.node.parent!.children[0].destroy();
      }
    }
    const last = { name: 'b', components: [component(Last)] };
    root.addChild(instantiate({ children: [probe('a'), last, probe('c'), probe('d')] }));
    expect(log).toEqual(['a load', 'a destroy', 'c load', 'd load']);
  });

  it('keeps running if another component throws an error', () => {
    const faults: unknown[] = [];
    const { onError } = env;
    env.onError = (error) => faults.push(error);
    class Broken extends Component {
      override onLoad(): void {
        this.schedule(() => this.fail('timer'), 0.01);
        tween(this.node)
          .call(() => this.fail('tween'))
          .start();
        this.fail('load');
      }
      override start(): void {
        this.fail('start');
      }
      override update(): void {
        this.fail('update');
      }
      override onDestroy(): void {
        this.fail('destroy');
      }
      private fail(what: string): void {
        throw what;
      }
    }
    root.addChild(instantiate({ name: 'x', components: [component(Broken)] }));
    root.addChild(instantiate(probe('a')));
    director.step(0.01);
    root.destroyAllChildren();
    // Restored before the assertions, because a failed `expect` throws and would leave the
    // collecting handler in place for later tests.
    env.onError = onError;
    expect(log).toEqual(['a load', 'a start', 'a update', 'a destroy']);
    // A set keeps the order of first insertion, so this also fixes the order within a frame:
    // starts, timers, updates, then tweens.
    expect([...new Set(faults)]).toEqual(['load', 'start', 'timer', 'update', 'tween', 'destroy']);
  });

  it("that can't find a node throws an error with the names of its prefab and of the missing node", () => {
    class layer_x extends Component {
      readonly btn = this.find('btn_ok');
    }
    expect(() => instantiate({ name: 'layer_x' }, layer_x)).toThrow(/layer_x.*btn_ok/);
  });
});

it.each([
  [0.0111, false],
  [0.0112, false],
  [0.0083, true],
  [1 / 60, false],
])('a frame of %d s counts as more than 90 frames per second: %s', (seconds, isMore) => {
  // 0.0111 s alone would give 90.09 frames per second. For the first row to hold, `director.dt`
  // must come out at 1/90 s (0.01111) or more, yet within 0.1 ms of the step.
  director.step(seconds);
  expect([1 / director.dt > 90, Math.abs(director.dt - seconds) < 1e-4]).toEqual([isMore, true]);
});

describe('timers', () => {
  it('scheduling a callback twice creates one timer, which first runs after one interval', () => {
    const c = root.addComponent(Probe);
    let n = 0;
    const fn = () => n++;
    c.schedule(fn, 1);
    c.schedule(fn, 1);
    seconds(0.95);
    expect(n).toBe(0);
    seconds(0.1);
    expect(n).toBe(1);
  });

  it("scheduling a callback repeatedly doesn't delay its first run", () => {
    const c = root.addComponent(Probe);
    let n = 0;
    const fn = () => n++;
    // 1.2 s pass in steps of 0.3 s. If each call restarted the wait, the timer would never get
    // past 0.3 s and `n` would stay 0.
    for (let i = 0; i < 4; i++) {
      c.schedule(fn, 1);
      seconds(0.3);
    }
    expect(n).toBe(1);
  });

  // With 0.05 s frames and a 0.03 s interval, some frames must run the callback twice: 2.1 s need
  // 70 runs but have just 42 frames.
  it.each([
    ['a short interval and long frames', 0.03, 20, 2.1, 70],
    ['an interval of one second', 1, 60, 60, 60],
  ])('keep their rate with %s', (_name, interval, fps, time, runs) => {
    let n = 0;
    root.addComponent(Probe).schedule(() => n++, interval);
    seconds(time + 0.001, fps);
    director.step(0.001);
    expect(Math.abs(n - runs)).toBeLessThanOrEqual(1);
  });

  it('run the configured number of times after the given delay, and follow the game speed', () => {
    const c = root.addComponent(Probe);
    let n = 0;
    // Interval 0.1, three runs in total, delay 0.5. At double speed 16 frames make about 0.53 s of
    // game time, past the first run at 0.5 but short of the second at 0.6.
    c.schedule(() => n++, 0.1, 3, 0.5);
    director.speed = 2;
    seconds(0.26);
    expect(n).toBe(1);
    seconds(1);
    expect(n).toBe(3);
  });

  it('of a pooled node never run after the node is reused', () => {
    const pool = new NodePool();
    const n = instantiate(probe('a'));
    root.addChild(n);
    let late = 0;
    n.getComponent(Probe)!.scheduleOnce(() => late++, 0.1);
    tween(n).to(0.1, { x: 100 }).start();
    pool.put(n);
    // A callback scheduled while the node lies in the pool must be dropped as well; `late` stays 0
    // for both.
    n.getComponent(Probe)!.scheduleOnce(() => late++, 0.1);
    expect(pool.get()).toBe(n);
    root.addChild(n);
    seconds(0.5);
    expect([late, n.x, log.filter((l) => l === 'a load').length]).toEqual([0, 0, 1]);
  });

  it('of a map continue when a unit on the map returns to its pool', () => {
    const map = root.addComponent(Probe);
    const zombie = instantiate(probe('zombie'));
    root.addChild(zombie);
    const tips: number[] = [];
    // Due at 0.3, 0.6 and 0.9 s. They belong to the component on the map, so pooling the zombie
    // may cancel the zombie's own timers but not these.
    for (const n of [1, 2, 3]) map.scheduleOnce(() => tips.push(n), n * 0.3);
    new NodePool().put(zombie);
    seconds(1);
    expect(tips).toEqual([1, 2, 3]);
  });
});

describe('tweens', () => {
  it('run their steps in order, end with their node, and can start another tween in their last step', () => {
    const n = new Node('n');
    root.addChild(n);
    const seen: number[] = [];
    tween(n)
      .by(0.2, { y: 70 })
      .call(() => {
        seen.push(n.y);
        tween(n)
          .to(0.1, { y: 0 })
          .call(() => seen.push(n.y))
          .start();
      })
      .start();
    seconds(0.5);
    expect(seen).toEqual([70, 0]);
    tween(n)
      .to(0, { x: 5 })
      .call(() => seen.push(n.x))
      .start();
    director.step(0.001);
    expect(seen[2]).toBe(5);
    tween(n)
      .to(1, { x: 0 })
      .call(() => seen.push(-1))
      .start();
    n.destroy();
    seconds(1.5);
    expect(seen).toHaveLength(3);
  });

  it('keep the screen updating until they end, unless they are invisible or endless', () => {
    const n = new Node('n');
    root.addChild(n);
    tween(n).to(0.5, { x: 5 }).to(0.5, { x: 0 }).repeat().start();
    expect(hasFiniteTweens()).toBe(false);
    tween(n).to(0.2, { y: 5 }).start();
    expect(hasFiniteTweens()).toBe(true);
    n.active = false;
    expect(hasFiniteTweens()).toBe(false);
    n.active = true;
    seconds(0.3);
    expect(hasFiniteTweens()).toBe(false);
  });

  it('start close to their initial value, even if the frame that started them was long', () => {
    const n = new Node('n');
    root.addChild(n);
    tween(n).to(0.1, { x: 90 }).start();
    director.step(0.1);
    // A third of the way, although the frame lasted as long as the whole tween: the first frame
    // counts as about 0.033 s, and 90 × 0.033 / 0.1 is 30.
    expect(n.x).toBeCloseTo(30);
    director.step(0.1);
    expect(n.x).toBe(90);
  });

  it('can repeat forever', () => {
    const n = new Node('n');
    root.addChild(n);
    tween(n).to(0.8, { scale: 1.5 }).to(0.8, { scale: 1 }).repeat().start();
    seconds(1.6 * 5 + 0.8);
    expect(n.scale).toBeCloseTo(1.5, 1);
  });
});

describe('the node tree', () => {
  it('converts coordinates between nodes with rotation, mirroring and anchors', () => {
    const a = new Node('a');
    const b = new Node('b');
    root.addChild(a);
    a.addChild(b);
    a.setPosition(100, 50);
    a.angle = 90;
    a.scaleX = -2;
    b.setPosition(10, 0);
    // In `a`, the point (10, 0) is mirrored and scaled to (-20, 0), turned by 90° to (0, -20),
    // then moved by (100, 50) to (100, 30).
    expect(b.toWorld(0, 0).x).toBeCloseTo(100);
    expect(b.toWorld(0, 0).y).toBeCloseTo(30);
    const p = b.toLocal(100, 30);
    expect(Math.hypot(p.x, p.y)).toBeCloseTo(0);
    a.x = 0;
    expect(b.worldX).toBeCloseTo(0);
  });

  it('sorts children by zIndex, then by insertion order, including negative and fractional zIndex values', () => {
    for (const [name, z] of [
      ['a', 0],
      ['b', 2.5],
      ['c', -1],
      ['d', 0],
      ['e', 2.4],
    ] as const) {
      root.addChild(new Node(name), z);
    }
    root.sortChildren();
    // Truncated values would tie `b` and `e` at 2 and leave them in insertion order, giving
    // `cadbe`.
    expect(root.children.map((n) => n.name).join('')).toBe('cadeb');
  });

  it('copies a template in its current state', () => {
    const t = instantiate({ name: 'row', width: 100, children: [{ name: 'lbl' }] });
    t.x = 7;
    const c = copyNode(t);
    expect([c.x, c.width, c.children[0].name, c === t]).toEqual([7, 100, 'lbl', false]);
  });
});
