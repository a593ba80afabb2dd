import type { Component, ComponentClass } from './component';
import { Node } from './node';
import { stopTweens } from './tween';

/** A component of a prefab and its initial property values. */
export interface ComponentSpec {
  readonly type: ComponentClass;
  readonly props?: object;
}

/** Position, size and appearance of a node. */
interface NodeProps {
  name?: string;
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  anchorX?: number;
  anchorY?: number;
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  angle?: number;
  opacity?: number;
  color?: number;
  zIndex?: number;
  active?: boolean;
  /**
   * Determines which other nodes this node can collide with. Nodes of group "ui" are positioned relative to the screen
   * instead of the world.
   */
  group?: string;
}

/** Describes a node and its children as plain data. A prefab is such a tree, defined next to the class that uses it. */
export interface NodeSpec extends NodeProps {
  components?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

export const component = <C extends Component>(type: ComponentClass<C>, props?: Partial<C>): ComponentSpec => ({
  type,
  props,
});

/**
 * Sets each property in its own statement, because a loop over property names would be ten times slower, and hundreds
 * of cells are created at a time.
 */
function applyProps(node: Node, spec: NodeProps): void {
  if (spec.name !== undefined) node.name = spec.name;
  if (spec.x !== undefined) node.x = spec.x;
  if (spec.y !== undefined) node.y = spec.y;
  if (spec.width !== undefined) node.width = spec.width;
  if (spec.height !== undefined) node.height = spec.height;
  if (spec.anchorX !== undefined) node.anchorX = spec.anchorX;
  if (spec.anchorY !== undefined) node.anchorY = spec.anchorY;
  if (spec.scale !== undefined) node.scale = spec.scale;
  if (spec.scaleX !== undefined) node.scaleX = spec.scaleX;
  if (spec.scaleY !== undefined) node.scaleY = spec.scaleY;
  if (spec.angle !== undefined) node.angle = spec.angle;
  if (spec.opacity !== undefined) node.opacity = spec.opacity;
  if (spec.color !== undefined) node.color = spec.color;
  if (spec.zIndex !== undefined) node.zIndex = spec.zIndex;
  if (spec.active !== undefined) node.active = spec.active;
  if (spec.group !== undefined) node.group = spec.group;
}

/**
 * Creates a node tree from a prefab. The components' hooks don't run until the tree is added to the running scene.
 * `root` is the class of the main component.
 */
export function instantiate(spec: NodeSpec, root?: ComponentClass): Node {
  const node = new Node();
  node.spec = spec;
  applyProps(node, spec);
  for (const child of spec.children ?? []) node.addChild(instantiate(child));
  for (const c of spec.components ?? []) node.addComponent(c.type, c.props as Partial<Component>);
  if (root) node.addComponent(root);
  return node;
}

/**
 * Creates another node from the same prefab data, with the current position and appearance of `node`. The main
 * component isn't copied.
 */
export function copyNode(node: Node): Node {
  const copy = instantiate(node.spec ?? { name: node.name });
  applyProps(copy, node);
  return copy;
}

/**
 * Stores unused nodes for reuse. Nodes keep their state in the pool, with two exceptions: their timers and tweens are
 * stopped, and `onRecycle` resets temporary states.
 */
export class NodePool {
  /**
   * Functions that reset temporary states, such as a pressed button or a pulse. Code that introduces such a state adds
   * a function here.
   */
  static readonly onRecycle: ((node: Node) => void)[] = [];

  private readonly free: Node[] = [];

  get size(): number {
    return this.free.length;
  }

  /**
   * Takes the most recently stored node out of the pool, or returns null if the pool is empty. Stops timers and tweens
   * that were started while the node was in the pool.
   */
  get(): Node | null {
    const node = this.free.pop();
    if (!node) return null;
    if (!node.valid) return this.get();
    stopActivity(node);
    return node;
  }

  put(node: Node): void {
    if (!node.valid || this.free.includes(node)) return;
    node.removeFromParent();
    stopActivity(node);
    this.free.push(node);
  }

  /**
   * Destroys all nodes in the pool. The pool's owner must call this when it is destroyed, because these nodes aren't in
   * any scene.
   */
  clear(): void {
    for (const node of this.free.splice(0)) node.destroy();
  }
}

function stopActivity(node: Node): void {
  const { components, children } = node;
  const { onRecycle } = NodePool;
  stopTweens(node);
  for (let i = 0; i < components.length; i++) components[i].unscheduleAll();
  for (let i = 0; i < onRecycle.length; i++) onRecycle[i](node);
  for (let i = 0; i < children.length; i++) stopActivity(children[i]);
}
