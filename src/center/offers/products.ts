import { hubMixin } from '../hub/mixin';

export interface PayProduct {
  productId: string;
  productName: string;
  /** Price in fen. */
  price: number;
  productDesc: string;
  /** Amount of the first item. */
  rewardNum: number;
  itemList: { itemId: string; itemName: string; itemNum: number }[];
}

export type Catalogue = Record<string, PayProduct>;

export const products = hubMixin({
  /** Builds the catalogue from its table, which contains items such as "diamond*钻石*60". */
  showShopProducts(done?: (catalogue: Catalogue) => void): void {
    for (const row of Object.values(this.mgr_table.getT_payItemConfig())) {
      const itemList = row.itemList.map((item) => {
        const [itemId, itemName, itemNum] = item.split('*');
        return { itemId, itemName, itemNum: Number(itemNum) };
      });
      if (itemList.length) this.productIdToReward[row.productId] = { ...row, itemList, rewardNum: itemList[0].itemNum };
    }
    done?.(this.productIdToReward);
  },
});
