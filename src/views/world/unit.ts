import type { Component, Node } from '../../engine';

/** The component after which a unit's node is named. */
export function unitOn<Unit extends Component>(node: Node): Unit {
  const { name } = node;
  const unit = node.getComponent<Unit>(name);
  if (!unit) throw new Error(`"${name}" has no component of its name`);
  return unit;
}
