import { component, Sprite, type NodeSpec } from '../../../engine';
import { BaseView } from '../../host/baseView';

/** Position of a gun in the hero's hands. Recoil briefly moves the gun away from it. */
export const GUN_REST = { x: 17, y: 0 } as const;

/** A gun and the hands that hold it. */
export class pre_handWeapon extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_handWeapon',
    ...GUN_REST,
    components: [component(Sprite)],
    children: [{ name: 'img_hand', components: [component(Sprite)] }],
  };
}
