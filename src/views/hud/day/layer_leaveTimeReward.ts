import { Label } from '../../../engine';
import { button, image, label, popup, well, type PictureName } from '../../../ui';
import { BaseView } from '../../host/baseView';

/** Item ids of food, material, bullets and gold. */
const TYPES = [1, 2, 3, 4];
/** Opacity of resources that the camp hasn't produced. */
const IDLE_OPACITY = 90;

/** Shows what the camp produced while the player was away. The resources have already been credited. */
export class layer_leaveTimeReward extends BaseView {
  static readonly prefab = popup({ name: 'layer_leaveTimeReward', w: 600, title: '离线收益', close: null }, [
    label('lbl_hint', '你不在的时候，营地没有闲着。'),
    ...[0, 2].map((first) =>
      [first, first + 1].map((i) =>
        well(`n_row${i}`, { w: 256, h: 96 }, [
          image(`img_res${i}`, `img/item/img_item_${TYPES[i]}` as PictureName, { x: -80, w: 76, h: 76 }),
          label(`lbl_num${i}`, '+0', { style: 'heading', x: 34, w: 140 }),
        ]),
      ),
    ),
    button('btn_close', '确定', { size: 'large' }),
  ]);

  override onLoad(): void {
    this.addCloseBtn(this.find('btn_close'));
  }

  show(amounts: readonly number[]): void {
    amounts.forEach((amount, i) => {
      this.find(`n_row${i}`).opacity = amount ? 255 : IDLE_OPACITY;
      this.find(`lbl_num${i}`, Label).text = `+${this.gd.mgr_tool.getBigNumString(amount)}`;
    });
  }
}
