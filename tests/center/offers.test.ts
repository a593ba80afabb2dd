import { expect, it } from 'vitest';
import { offerOf, OFFERS } from '../../src/center/offers/table';
import { Phone } from './phone';
import { loadTables } from './tables';

it('every product belongs to one offer', () => {
  const gd = loadTables(new Phone().open());
  gd.showShopProducts();
  expect(Object.keys(gd.productIdToReward).filter((product) => !offerOf(product).offer)).toEqual([]);
  for (const offer of Object.values(OFFERS)) {
    for (const product of offer.products) expect([product, offerOf(product).offer]).toEqual([product, offer]);
  }
});
