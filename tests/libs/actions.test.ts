/*
 * Drives an ActionMgr by hand, a tenth of a second at a time, and follows the x of one node. Each
 * box from getBox collects steps and runs once start is called. The manager is the clock: the
 * boxes move only with its update, so play shows the position after each tick.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Node } from '../../src/engine';
import { ActionMgr } from '../../src/libs/ActionMgr';

let node: Node;
beforeEach(() => {
  node = new Node();
});

describe('animation steps (`ActionBox`)', () => {
  let actions: ActionMgr;
  beforeEach(() => {
    actions = new ActionMgr();
  });
  /** Returns the node's x after each tenth of a second. */
  const play = (tenths: number): number[] =>
    Array.from({ length: tenths }, () => {
      actions.update(0.1);
      return Math.round(node.x);
    });

  it("run one after another from the node's current state, for the configured number of rounds", () => {
    const [next, done] = [vi.fn(), vi.fn()];
    actions.getBox(node).to(0.2, { x: 10 }, next).to(0.2, { x: 30, y: 5 }).repeat(2).start(done);
    expect(play(4)).toEqual([5, 10, 20, 30]);
    expect([next.mock.calls.length, done.mock.calls.length]).toEqual([1, 0]);
    // The second round starts where the first ended, at 30, so x goes back over 20 to 10 before it
    // rises again. The last two values show that there is no third round.
    expect(play(6)).toEqual([20, 10, 20, 30, 30, 30]);
    expect([next.mock.calls.length, done.mock.calls.length, node.y]).toEqual([2, 1, 5]);
  });

  it('stop during a pause, when a new box replaces them, and when their node is destroyed', () => {
    actions.getBox(node).to(1, { x: 100 }).start();
    actions.pauseAll();
    expect(play(2)).toEqual([0, 0]);
    actions.resumeAll();
    expect(play(2)).toEqual([10, 20]);
    actions.getBox(node, true).to(0.1, { x: -10 }).repeat(-1).start();
    // If the old animation were still running, x would climb on from 20 toward 100.
    expect(play(2)).toEqual([-10, -10]);
    node.x = 7;
    actions.destroyTargetAct(node);
    expect(play(2)).toEqual([7, 7]);
  });

  it('can be restarted from their own end callback if their box is kept', () => {
    const box = actions.getBox(node).to(0.1, { x: 10 }).setDelDiy();
    // rePlay moves x from 10 to 0 within 0.2 seconds, which gives 5 and 0.
    box.start(() => box.rePlay({ x: 0 }, undefined, 0.2));
    expect(play(4)).toEqual([10, 5, 0, 0]);
  });
});
