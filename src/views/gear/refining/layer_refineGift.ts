import { defines, enums } from '../../../configs';
import { GiftList, giftPopup } from '../../shop/gifts/giftList';

const { commonType, topValueType } = enums;

/** For gems, so many a day. */
const DAILY = [
  { productName: '每日研究剂', price: 400, cId: topValueType.refineItem, cNum: 20 },
  { productName: '每日控制剂', price: 600, cId: topValueType.refineLockItem, cNum: 1 },
] as const;

/** What refining takes. */
export class layer_refineGift extends GiftList {
  static readonly prefab = giftPopup('layer_refineGift', 3);

  show(): void {
    DAILY.forEach(({ productName, price, cId, cNum }, slot) => {
      const offer = { productId: '0', productName, price, productDesc: '', rewardNum: 1, itemList: [] };
      this.add().initShowLimit(offer, [{ cType: commonType.item, cId, cNum }], 5, 3, slot as 0 | 1);
    });
    this.sell(defines.refineGiftList, 5, 2);
  }
}
