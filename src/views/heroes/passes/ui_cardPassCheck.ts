import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPass } from './smallPass';

/** The lab's pass: serum that is spent there brings cards on. */
export class ui_cardPassCheck extends SmallPass {
  static readonly prefab = passScreen('ui_cardPassCheck', '丧尸卡通行证');
  protected readonly kind = passKind.zombCard;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  private btn_close_cb(): void {
    this.gd.isCanNextCardPassCheck();
    this.gd.gameTool.isHaveCardPassRed();
    this.closeSelf();
  }
}
