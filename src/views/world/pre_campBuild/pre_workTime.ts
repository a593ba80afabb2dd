import { component, Sprite } from '../../../engine';
import { BaseView } from '../../host/baseView';
import { COLOR, BAR_COLOR, image, node, picturePath } from '../../../ui';

const SIZE = 80;
const RIM = 9;
const HEAD_SCALE = 0.35;
const PRODUCT_SCALE = 0.7;
const disc = component(Sprite, { keepsSize: true, picture: picturePath('stick_knob') });

/** A ring that shows how much of a workshop's current hour has passed. The worker or the product appears inside it. */
export class pre_workTime extends BaseView {
  static readonly prefab = node(
    'pre_workTime',
    { w: SIZE, h: SIZE, color: COLOR.slate },
    [
      node(
        'img_guajitiao',
        { w: SIZE, h: SIZE, color: BAR_COLOR.exp },
        [node('n_face', { w: SIZE - 2 * RIM, h: SIZE - 2 * RIM, color: COLOR.card }, [], [disc])],
        [component(Sprite, { keepsSize: true, picture: picturePath('stick_knob'), fill: 'round', fillAmount: 0 })],
      ),
      image('img_icon', null),
    ],
    [disc],
  );

  private readonly img_guajitiao = this.find('img_guajitiao', Sprite);
  private readonly img_icon = this.find('img_icon', Sprite);

  /** `progress` is the completed fraction of the hour as a negative number, from 0 to -1. */
  setProgress(progress: number): void {
    this.img_guajitiao.fillAmount = progress;
  }

  showWorker(hero: number): void {
    this.img_icon.node.scale = HEAD_SCALE;
    this.gd.gameTool.getRoleHeadImg(hero, this.img_icon);
  }

  showProduct(type: number): void {
    this.img_icon.node.scale = PRODUCT_SCALE;
    this.gd.gameTool.getImgByMaterial(type, this.img_icon);
  }
}
