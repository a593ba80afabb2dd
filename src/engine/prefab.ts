import type { Component, ComponentClass } from './component';
import { Node } from './node';
import { stopTweens } from './tween';

/** A component of a prefab with the values it starts with. */
export interface ComponentSpec {
  readonly type: ComponentClass;
  readonly props?: object;
}

/** What a node looks like before it exists. Prefabs are trees of these: plain data beside the class that uses them. */
export interface NodeSpec {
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
  group?: string;
  components?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

const PLAIN = [
  'name',
  'x',
  'y',
  'width',
  'height',
  'anchorX',
  'anchorY',
  'scale',
  'scaleX',
  'scaleY',
  'angle',
  'opacity',
  'color',
  'zIndex',
  'active',
  'group',
] as const satisfies readonly (keyof NodeSpec & keyof Node)[];

export const component = <C extends Component>(type: ComponentClass<C>, props?: Partial<C>): ComponentSpec => ({
  type,
  props,
});

/** Makes a fresh copy; no hook runs before it is put into the running scene. `root` adds the class that lives on it. */
export function instantiate(spec: NodeSpec, root?: ComponentClass): Node {
  const node = new Node();
  node.spec = spec;
  for (const key of PLAIN) {
    const value = spec[key];
    if (value !== undefined) (node as unknown as Record<string, unknown>)[key] = value;
  }
  for (const child of spec.children ?? []) node.addChild(instantiate(child));
  for (const c of spec.components ?? []) node.addComponent(c.type, c.props as Partial<Component>);
  if (root) node.addComponent(root);
  return node;
}

/** Another node like this one: made from the same prefab, with the place and look it has now. */
export function copyNode(node: Node): Node {
  const copy = instantiate(node.spec ?? { name: node.name });
  for (const key of PLAIN) (copy as unknown as Record<string, unknown>)[key] = node[key];
  return copy;
}

/** Keeps nodes that come and go. They come back exactly as they were put away; only their timers and tweens end. */
export class NodePool {
  private readonly free: Node[] = [];

  get size(): number {
    return this.free.length;
  }

  /** The node returned last, or none. */
  get(): Node | null {
    return this.free.pop() ?? null;
  }

  put(node: Node): void {
    if (!node.valid || this.free.includes(node)) return;
    node.removeFromParent();
    quiet(node);
    this.free.push(node);
  }
}

function quiet(node: Node): void {
  stopTweens(node);
  for (const c of node.components) c.unscheduleAll();
  for (const child of node.children) quiet(child);
}
