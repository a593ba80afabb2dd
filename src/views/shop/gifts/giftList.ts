import type { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import { instantiate, type NodeSpec } from '../../../engine';
import type { CommonGetDt } from '../../../libs/payloads';
import { list, popup } from '../../../ui';
import { BaseView } from '../../host/baseView';
import { openRewardTip } from '../../rewards/pre_rewardShow';
import { GIFT, pre_discountGift } from './pre_discountGift';

const HEIGHT = 612;
const GAP = 14;

/** Four gifts stand two by two; who has more asks for three columns. */
export const giftPopup = (name: string, columns = 2, title = '超值礼包'): NodeSpec =>
  popup({ name, w: columns * (GIFT.w + GAP) + 44, title }, [
    list('n_gifts', {
      w: columns * (GIFT.w + GAP) + 4,
      h: HEIGHT,
      y: -HEIGHT / 2,
      columns,
      cell: GIFT.w,
      gap: GAP,
      pad: 12,
      content: 'n_contextGift',
    }),
  ]);

/** What a product shows before it is bought: which chip it brings is decided later. */
function contentsOf(gd: GD, product: string): CommonGetDt[] {
  const { commonType, topValueType } = enums;
  const { itemList } = gd.productIdToReward[product];
  return gd.readProduct(product).map((reward, i) => {
    if (itemList[i].itemId !== 'randomPurpleSlug') return reward;
    return { cType: commonType.item, cId: topValueType.randomPurpleSlug, cNum: reward.cNum };
  });
}

/** A pop-up that sells gifts. `giftPopup` lays it out. */
export class GiftList extends BaseView {
  private readonly cards: pre_discountGift[] = [];

  override onLoad(): void {
    this.on('showGiftRewardDesc', (tip) => openRewardTip(this, tip));
    this.bindBtn(this.find('btn_close'), this.btn_close_cb);
  }

  protected add(): pre_discountGift {
    const card = instantiate(pre_discountGift.prefab, pre_discountGift).getComponent(pre_discountGift)!;
    this.find('n_contextGift').addChild(card.node);
    this.cards.push(card);
    return card;
  }

  /** Products that the catalogue lacks are left out. */
  protected sell(products: readonly string[], mode: number, background: number): void {
    for (const id of products) {
      const product = this.gd.productIdToReward[id];
      if (product) this.add().initShowCelebration(product, contentsOf(this.gd, id), mode, background);
    }
  }

  protected btn_close_cb(): void {
    for (const card of this.cards.splice(0)) card.closeMySelf();
    this.closeSelf();
  }
}
