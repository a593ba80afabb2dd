import { component, Sprite, type NodeSpec } from '../../../engine';
import { BaseView } from '../../host/baseView';

/** Where a gun rests on its bone. Recoil kicks it from here and back. */
export const GUN_REST = { x: 17, y: 0 } as const;

/** A gun with the hands that hold it. */
export class pre_handWeapon extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_handWeapon',
    ...GUN_REST,
    components: [component(Sprite)],
    children: [{ name: 'img_hand', components: [component(Sprite)] }],
  };
}
