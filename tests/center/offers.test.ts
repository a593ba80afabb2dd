/*
 * Checks the offer table in both directions: each product of the reward catalogue must resolve to
 * an offer, and each product listed by an offer must lead back to that offer.
 */
import { expect, it } from 'vitest';
import { findInOffers, OFFERS } from '../../src/center/offers/table';
import { FakeDevice } from './fakeDevice';
import { loadTables } from './tables';

it('every product belongs to one offer', () => {
  const gd = loadTables(new FakeDevice().hubBeforeInit());
  gd.showShopProducts();
  expect(Object.keys(gd.productIdToReward).filter((product) => !findInOffers(product).offer)).toEqual([]);
  for (const offer of Object.values(OFFERS)) {
    for (const product of offer.products) expect([product, findInOffers(product).offer]).toEqual([product, offer]);
  }
});
