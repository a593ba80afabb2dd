import { offerGemPack } from '../../center/actions/offers';
import { Label, Sprite } from '../../engine';
import { button, image, label, popup, well } from '../../ui';
import { pictureVariants } from '../../ui/picture-variants';
import { BaseView } from '../host/baseView';
import { priceOf, Checkout } from './checkout';

const GEMS = pictureVariants.pre_shopItem2.img_iconList;

/** The panel opens together with a toast, which must not cover its title. */
const BELOW_TOAST = -110;

/**
 * Offers a pack of gems to players who don't have enough. Each purchase unlocks a better pack until the best one is
 * reached.
 */
export class layer_newPlayerGift extends BaseView {
  static readonly prefab = popup({ name: 'layer_newPlayerGift', w: 540, y: BELOW_TOAST, title: '钻石礼包' }, [
    well('n_gems', { w: 420, h: 250 }, [
      image('img_gems', null, { y: 34, scale: 1.3 }),
      label('lab_num', '', { style: 'big', y: -82 }),
    ]),
    label('lbl_name', '', { style: 'heading', w: 440 }),
    button('btn_get', '', { size: 'large', price: { text: '', name: 'lab_gold' } }),
  ]);

  private readonly checkout = new Checkout(this);
  private product = '';

  override onLoad(): void {
    this.on('newPlayerGiftClose', this.closeSelf);
    this.bindBtn(this.find('btn_get'), () => this.checkout.pay(this.product));
    this.bindBtn(this.find('btn_close'), this.closeSelf);
  }

  override start(): void {
    const { gd } = this;
    const { giftGrade } = gd.netData.newPlayerGiftGet;
    this.product = offerGemPack(gd);
    const row = gd.productIdToReward[this.product];
    this.find('img_gems', Sprite).picture = GEMS[Math.min(giftGrade, GEMS.length - 1)];
    this.find('lab_num', Label).text = `x${row?.rewardNum ?? 0}`;
    this.find('lbl_name', Label).text = row?.productName ?? '';
    this.find('lab_gold', Label).text = priceOf(gd, this.product);
  }
}
