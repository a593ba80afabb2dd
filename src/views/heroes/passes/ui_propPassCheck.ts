import { passKind } from '../../../center/hub/passes';
import { passScreen, SmallPass } from './smallPass';

/** The pass of the battle props: every one that is drawn brings it on. */
export class ui_propPassCheck extends SmallPass {
  static readonly prefab = passScreen('ui_propPassCheck', '道具通行证');
  protected readonly kind = passKind.prop;

  override onLoad(): void {
    super.onLoad();
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  private btn_close_cb(): void {
    const { gd } = this;
    gd.isCanNextPropPassCheck();
    gd.gameTool.isHavePropPassRed();
    gd.emit('onUpdateAllCanGetPropPassCheck');
    this.closeSelf();
  }
}
