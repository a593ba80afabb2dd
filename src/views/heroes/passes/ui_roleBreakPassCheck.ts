import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPassScreen } from './passPage';

/** The boss trial's pass: it pays what breakthroughs cost. */
export class ui_roleBreakPassCheck extends SmallPassScreen {
  static readonly prefab = passScreen('ui_roleBreakPassCheck', '突破通行证');
  protected readonly kind = passKind.heroBreakthrough;
}
