import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPass } from './smallPass';

/** The boss trial's pass: what heroes need to break through. */
export class ui_roleBreakPassCheck extends SmallPass {
  static readonly prefab = passScreen('ui_roleBreakPassCheck', '突破通行证');
  protected readonly kind = passKind.heroBreak;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  private btn_close_cb(): void {
    this.gd.isCanNextRoleBreakPassCheck();
    // Its buyers have more tries.
    this.emit('onUpdateBossTestNum');
    this.gd.gameTool.isHaveRoleBreakPassRed();
    this.closeSelf();
  }
}
