import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPassScreen } from './passPage';

/** The lab's pass, which awards points for spending serum in the lab. */
export class ui_cardPassCheck extends SmallPassScreen {
  static readonly prefab = passScreen('ui_cardPassCheck', '丧尸卡通行证');
  protected readonly kind = passKind.zombCard;
}
