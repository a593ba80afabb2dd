import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPassScreen } from './smallPass';

/** The pass of the battle props: every one that is drawn brings it on. */
export class ui_propPassCheck extends SmallPassScreen {
  static readonly prefab = passScreen('ui_propPassCheck', '道具通行证');
  protected readonly kind = passKind.prop;
}
