/*
 * Checks helpers of toolMgr on bare nodes, without loading the game: moving a node on tall
 * screens, pulsing red dots, and attaching things to skeletons. The helper shown puts a node into
 * a running scene, because play advances time through the director. Both the viewport and the
 * director are shared, so they are reset after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { compileSkeleton, director, Node, Skeleton, viewport } from '../../src/engine';
import { toolMgr as tool } from '../../src/libs/toolMgr';

afterEach(() => {
  viewport.height = 1280;
  director._reset();
});

function shown(): Node {
  const root = new Node('root');
  const node = new Node('node');
  root.addChild(node);
  director.runScene(root);
  return node;
}

const play = (seconds: number) => {
  for (let i = 0; i < Math.round(seconds * 60); i++) director.step(1 / 60);
};

// The screen is 200 units higher than the usual 1280, so a node moves outward by half of that.
// Height 0 counts as the upper half and moves up.
test.each([
  [600, 700],
  [-600, -700],
  [0, 100],
])('on a screen 1480 units high, a node at height %i moves to %i', (y, moved) => {
  viewport.height = 1480;
  const node = new Node();
  node.y = y;
  tool.adaptWinY(node);
  expect(node.y).toBe(moved);
});

test('a red dot pulses until it is reset, and can pulse again', () => {
  const dot = shown();
  dot.scale = 0.5;
  tool.resetRedPoints(dot);
  expect(dot.scale).toBe(0.5);

  tool.showRedPoints(dot, 2);
  play(0.4);
  tool.showRedPoints(dot, 5);
  play(0.4);
  // The second call, with 5, came while the dot was pulsing and changed nothing: after 0.8 seconds
  // the dot is at the peak of 2 from the first call.
  expect(dot.scale).toBeCloseTo(2);
  play(2.4);
  expect(dot.scale).toBeCloseTo(1);

  play(0.4);
  tool.resetRedPoints(dot);
  play(0.4);
  // A reset during a pulse ends at 1, unlike the reset of a dot that never pulsed, which kept its
  // 0.5.
  expect(dot.scale).toBe(1);
  tool.showRedPoints(dot);
  play(0.8);
  expect(dot.scale).toBeCloseTo(1.5);
});

test('weapons are taken from the skeleton that contains them, and effects are attached only to existing bones', () => {
  const skeleton = compileSkeleton({
    name: 'role_x',
    width: 10,
    height: 10,
    bones: [{ name: 'shenti', parent: -1 }],
    slots: [{ name: 'meleeWeapon_3', bone: 0 }],
    attachments: { meleeWeapon_3: { meleeWeapon_3: { frame: 'axe', width: 1, height: 1 } } },
    clips: {},
  });
  expect(tool.getAttachmentByWeaponId(skeleton, 'meleeWeapon_3')).toMatchObject({
    from: skeleton,
    name: 'meleeWeapon_3',
  });
  expect(tool.getAttachmentByWeaponId(skeleton, 'meleeWeapon_4')).toBeNull();

  const figure = shown();
  figure.addComponent(Skeleton).data = skeleton;
  const [gun, lost] = [new Node('gun'), new Node('lost')];
  tool.addSpineSkinEffect(figure, gun);
  tool.addSpineSkinEffect(figure, lost, 'pao');
  // Without a bone name the effect lands on shenti. The skeleton has no pao, so lost stays without
  // a parent.
  expect([gun.parent?.name, gun.zIndex, lost.parent]).toEqual(['shenti', -100, null]);
});
