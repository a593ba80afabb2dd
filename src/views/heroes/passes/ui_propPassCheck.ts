import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPassScreen } from './passPage';

/** The pass for battle props, which awards points for every prop drawn. */
export class ui_propPassCheck extends SmallPassScreen {
  static readonly prefab = passScreen('ui_propPassCheck', '道具通行证');
  protected readonly kind = passKind.prop;
}
