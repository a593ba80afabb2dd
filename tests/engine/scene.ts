import { director, instantiate, Node, type NodeSpec } from '../../src/engine';

/** Runs an empty scene and returns it. Everything from the previous scene is removed. */
export function emptyScene(): Node {
  director._reset();
  const scene = new Node('scene');
  director.runScene(scene);
  return scene;
}

export const frames = (n: number): void => {
  for (let i = 0; i < n; i++) director.step(1 / 60);
};

export function add(spec: NodeSpec, parent = director.scene!): Node {
  const node = instantiate(spec);
  parent.addChild(node);
  return node;
}
