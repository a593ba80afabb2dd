import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPassScreen } from './passPage';

/**
 * The boss trial's pass, which awards points for every run. Its rewards are the items that hero upgrades require from
 * level 50 on.
 */
export class ui_roleBreakPassCheck extends SmallPassScreen {
  static readonly prefab = passScreen('ui_roleBreakPassCheck', '突破通行证');
  protected readonly kind = passKind.heroBreakthrough;
}
