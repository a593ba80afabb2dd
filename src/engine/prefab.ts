import type { Component, ComponentClass } from './component';
import { Node } from './node';
import { stopTweens } from './tween';

/** A component of a prefab with the values it starts with. */
export interface ComponentSpec {
  readonly type: ComponentClass;
  readonly props?: object;
}

/** Place and look of a node. */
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
  /** For collisions, and for the camera that draws it. */
  group?: string;
}

/** What a node looks like before it exists. Prefabs are trees of these: plain data beside the class that uses them. */
export interface NodeSpec extends NodeProps {
  components?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

export const component = <C extends Component>(type: ComponentClass<C>, props?: Partial<C>): ComponentSpec => ({
  type,
  props,
});

/** One line for each value: hundreds of cells are made at once, and a loop over names takes ten times as long. */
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

/** Makes a fresh copy; no hook runs before it is put into the running scene. `root` adds the class that lives on it. */
export function instantiate(spec: NodeSpec, root?: ComponentClass): Node {
  const node = new Node();
  node.spec = spec;
  applyProps(node, spec);
  for (const child of spec.children ?? []) node.addChild(instantiate(child));
  for (const c of spec.components ?? []) node.addComponent(c.type, c.props as Partial<Component>);
  if (root) node.addComponent(root);
  return node;
}

/** Another node from the same spec, without the `root`, with the place and look that this one itself has now. */
export function copyNode(node: Node): Node {
  const copy = instantiate(node.spec ?? { name: node.name });
  applyProps(copy, node);
  return copy;
}

/**
 * Reuses nodes. They come back exactly as they were put away; only their timers and tweens are stopped, and what
 * `onRecycle` ends.
 */
export class NodePool {
  /** Ends passing states, such as pressed or pulsing: whoever puts nodes into such a state adds a function. */
  static readonly onRecycle: ((node: Node) => void)[] = [];

  private readonly free: Node[] = [];

  get size(): number {
    return this.free.length;
  }

  /** The node returned last, or none. What its last user has started since it was put away is not the next one's. */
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

  /** For the end of the pool's owner: free nodes are in no scene, so nobody else would destroy them. */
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
