import type { Component, Node } from '../../engine';

/** The component after which a unit's node is named. */
export function unitOn<Unit extends Component>(node: Node, name = node.name): Unit {
  const unit = node.getComponent<Unit>(name);
  if (!unit) throw new Error(`"${node.name}" has no ${name}`);
  return unit;
}
