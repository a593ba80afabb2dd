import type { Component, Node } from '../../engine';

/** Returns the main component of a unit, which has the same name as the unit's node. */
export function unitOn<Unit extends Component>(node: Node): Unit {
  const { name } = node;
  const unit = node.getComponent<Unit>(name);
  if (!unit) throw new Error(`The node "${name}" has no component with the same name`);
  return unit;
}
