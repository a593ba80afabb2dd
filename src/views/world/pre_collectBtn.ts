import { Component, type NodeSpec } from '../../engine';
import { roundButton } from '../../ui';

/** The button above a container that can be searched. */
export class pre_collectBtn extends Component {
  static readonly prefab: NodeSpec = roundButton('pre_collectBtn', 'search', { w: 68, h: 68 });
}
