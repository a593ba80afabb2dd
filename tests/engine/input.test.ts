import { beforeEach, describe, expect, it } from 'vitest';
import {
  Blocker,
  Camera,
  component,
  input,
  Layout,
  Node,
  ScrollView,
  type FingerEvent,
  type NodeSpec,
} from '../../src/engine';
import { add as addNode, emptyScene, frames } from './scene';

let log: string[];
beforeEach(() => {
  emptyScene();
  log = [];
});
const add = (spec: NodeSpec, parent?: Node): Node => addNode({ width: 100, height: 100, ...spec }, parent);
/** Logs the node's touch events. If `stops` is set, the events don't reach the node's parents, as with a button. */
const listen = (node: Node, stops = false): Node => {
  for (const type of ['touchstart', 'touchmove', 'touchend', 'touchcancel']) {
    node.on(type, (event: FingerEvent) => {
      log.push(`${node.name} ${type.slice(5)}`);
      if (stops) event.stop();
    });
  }
  return node;
};
const tap = (x: number, y: number): void => {
  input.down(1, x, y);
  input.up(1, x, y);
};
/** Puts a finger down and drags it, one step per frame, without lifting it. */
const drag = (fromX: number, fromY: number, toX: number, toY: number, steps = 10): void => {
  input.down(1, fromX, fromY);
  for (let i = 1; i <= steps; i++) {
    input.move(1, fromX + ((toX - fromX) * i) / steps, fromY + ((toY - fromY) * i) / steps);
    frames(1);
  }
};

describe('a touch', () => {
  it('stays with its node until the finger is lifted, and is cancelled if that happens outside the node', () => {
    listen(add({ name: 'a', group: 'ui' }));
    listen(add({ name: 'b', group: 'ui', x: 200 }));
    input.down(1, 0, 0);
    input.move(1, 200, 0);
    input.move(1, 20, 0);
    input.up(1);
    expect(log).toEqual(['a start', 'a move', 'a move', 'a end']);
    log.length = 0;
    input.down(1, 0, 0);
    input.up(1, 200, 0);
    input.down(1, 0, 0);
    input.cancel(1);
    expect(log).toEqual(['a start', 'a move', 'a cancel', 'a start', 'a cancel']);
  });

  it('close to a small target hits it, unless there is something else at that point', () => {
    add({ group: 'ui', width: 700, height: 700, components: [component(Blocker)] });
    listen(add({ name: 'tick', group: 'ui', width: 40, height: 40 }), true);
    listen(add({ name: 'row', group: 'ui', y: 50, width: 300, height: 40 }), true);
    const hit = (x: number, y: number): string | undefined => {
      log.length = 0;
      tap(x, y);
      return log[0]?.split(' ')[0];
    };
    expect([hit(0, 0), hit(42, 0), hit(0, -42), hit(50, 0)]).toEqual(['tick', 'tick', 'tick', undefined]);
    expect([hit(0, 32), hit(0, 92), hit(148, 10)]).toEqual(['row', 'row', 'row']);
  });

  it('goes to the topmost node with handlers, then to its parents until one stops it', () => {
    const outer = listen(add({ name: 'outer', group: 'ui', width: 300, height: 300 }));
    listen(add({ name: 'low', zIndex: 1 }, outer));
    listen(add({ name: 'top', zIndex: 2, opacity: 0 }, outer), true);
    add({ name: 'picture', zIndex: 3 }, outer);
    listen(add({ name: 'flat', zIndex: 4, scaleX: 0 }, outer));
    tap(0, 0);
    expect(log).toEqual(['top start', 'top end']);
    log.length = 0;
    outer.getChildByName('top')!.active = false;
    tap(0, 0);
    expect(log).toEqual(['low start', 'outer start', 'low end', 'outer end']);
  });

  it('reaches the world through its camera and through a transparent layer, but not through a blocker', () => {
    const camera = add({ name: 'camera', x: 1000 });
    camera.addComponent(Camera, { zoom: 1.5 });
    listen(add({ name: 'house', x: 1200 }), true);
    const layer = listen(add({ name: 'layer', group: 'ui', width: 720, height: 1280 }));
    layer.isTouchThrough = true;
    tap(340, 0);
    expect(log).toEqual(['layer start', 'house start', 'layer end', 'house end']);
    log.length = 0;
    // Dragging the camp moves the building together with the finger, but must not count as a tap on the building.
    input.down(1, 300, 0);
    input.move(1, 250, 0);
    camera.x += 50 / 1.5;
    input.up(1);
    expect(log).toEqual(['layer start', 'house start', 'house cancel', 'layer move', 'layer end']);
    log.length = 0;
    // A node that only detects taps outside a pop-up doesn't block the camp.
    const outside = add({ name: 'outside', group: 'ui', width: 720, height: 1280 });
    outside.isTouchThrough = true;
    outside.on('touchend', () => log.push('outside end'));
    input.down(1, 300, 0);
    input.move(1, 250, 0);
    input.up(1);
    expect(log).toEqual(['layer start', 'house start', 'house cancel', 'layer move', 'outside end', 'layer end']);
    outside.destroy();
    log.length = 0;
    add({ name: 'blocker', group: 'ui', width: 720, height: 1280 }).addComponent(Blocker);
    tap(300, 0);
    expect(log).toEqual([]);
  });

  it('reports the movements of all fingers on a node, or only of the first one if `multiTouch` is off', () => {
    const node = add({ name: 'zone', group: 'ui', width: 720, height: 1280 });
    let seen: unknown;
    node.on('touchmove', ({ fingers }: FingerEvent) => (seen = fingers.map((f) => [f.startX, f.dx])));
    input.down(1, -100, 0);
    input.down(2, 100, 0);
    input.move(1, -90, 0);
    input.move(2, 80, 0);
    expect(seen).toEqual([
      [-100, 0],
      [100, -20],
    ]);
    input.cancelAll();
    input.multiTouch = false;
    input.down(1, -100, 0);
    input.down(2, 100, 0);
    input.move(2, 50, 0);
    input.move(1, -95, 0);
    expect(seen).toEqual([[-100, 5]]);
  });

  it("by a resting finger doesn't block other taps after `multiTouch` is turned off", () => {
    listen(add({ name: 'stick', group: 'ui', x: -200 }));
    listen(add({ name: 'next', group: 'ui', x: 200 }));
    input.down(1, -200, 0);
    input.multiTouch = false;
    input.down(2, 200, 0);
    input.up(2);
    input.multiTouch = true;
    expect(log).toEqual(['stick start', 'stick cancel', 'next start', 'next end']);
  });

  it('is cancelled if its node becomes inactive', () => {
    const node = listen(add({ name: 'a', group: 'ui' }));
    input.down(1, 0, 0);
    node.active = false;
    input.up(1);
    expect(log).toEqual(['a start', 'a cancel']);
  });
});

it('held keys are released when the window loses focus', () => {
  const keys: string[] = [];
  const off = input.onKey((key, down) => keys.push(`${key} ${down}`));
  input.key('w', true);
  input.key('w', true);
  input.cancelAll();
  off();
  input.key('a', true);
  expect(keys).toEqual(['w true', 'w false']);
});

describe('a list of 300 buttons', () => {
  const list = (count = 300, horizontal = false): ScrollView => {
    const node = add({
      name: 'list',
      group: 'ui',
      width: 600,
      height: 800,
      components: [component(ScrollView, { horizontal })],
      children: [
        {
          name: 'view',
          width: 600,
          height: 800,
          x: -300,
          y: 400,
          anchorX: 0,
          anchorY: 1,
          children: [
            {
              name: 'content',
              width: 600,
              anchorX: 0,
              anchorY: 1,
              components: [component(Layout, { type: horizontal ? 'row' : 'column' })],
            },
          ],
        },
      ],
    });
    const view = node.getComponent(ScrollView)!;
    for (let i = 0; i < count; i++) listen(add({ name: `${i}`, width: 600 }, view.content), true);
    frames(1);
    return view;
  };

  it('scrolls when the player drags one of its buttons, without triggering the button', () => {
    const view = list();
    let events = 0;
    view.node.on('scrolling', () => events++);
    drag(0, 0, 0, 300);
    expect(log).toEqual(['4 start', '4 cancel']);
    expect(view.content.y).toBeGreaterThan(250);
    expect(events).toBeGreaterThan(5);
    input.up(1);
    expect(log).toHaveLength(2);
    const released = view.content.y;
    frames(60);
    expect(view.content.y).toBeGreaterThan(released + 100);
    // Touching a moving list stops it, but doesn't press a button.
    drag(0, 0, 0, 300, 4);
    input.up(1);
    frames(2);
    log.length = 0;
    const flying = view.content.y;
    tap(0, 0);
    frames(30);
    expect([log, view.content.y]).toEqual([[], flying]);
  });

  it('accepts taps inside its window, even on transparent cells, but none outside', () => {
    const view = list();
    view.content.y = 1000;
    view.content.children[14].opacity = 0;
    tap(0, -50);
    expect(log).toEqual(['14 start', '14 end']);
    log.length = 0;
    tap(0, 450);
    tap(0, -450);
    expect(log).toEqual([]);
  });

  it('scrolls back if it was dragged past its end or its content has become shorter', () => {
    const view = list();
    drag(0, 0, 0, -300);
    expect(view.content.y).toBeLessThan(-50);
    input.up(1);
    frames(120);
    expect(view.content.y).toBeCloseTo(0);
    view.content.y = 5000;
    view.content.children.slice(10).forEach((cell) => (cell.active = false));
    frames(120);
    expect(view.content.y).toBeCloseTo(200);
    view.scrollToTop(0.1);
    frames(8);
    expect(view.content.y).toBeCloseTo(0);
  });

  it("doesn't move while it is disabled, even during a touch", () => {
    const view = list();
    input.down(1, 0, 0);
    view.enabled = false;
    input.move(1, 0, 100);
    expect(view.content.y).toBe(0);
    view.enabled = true;
    input.move(1, 0, 150);
    expect(view.content.y).toBe(50);
  });

  it('leaves horizontal drags to a row inside it', () => {
    const outer = list(0);
    const cell = add({ name: 'cell', width: 600, height: 2000 }, outer.content);
    const inner = list(20, true);
    cell.addChild(inner.node);
    inner.node.setPosition(0, 600);
    frames(2);
    drag(0, 0, -100, 5);
    expect([inner.content.x < -50, outer.content.y]).toEqual([true, 0]);
    input.up(1);
    frames(300);
    const x = inner.content.x;
    drag(0, 0, 5, 100);
    expect([inner.content.x, outer.content.y > 50]).toEqual([x, true]);
  });
});
