/*
 * Guards rules across tables and groups that would otherwise break unnoticed: who sells a product,
 * which event owns an item, which settings exist and which group defines a method. Each test feeds
 * a deliberate mistake to the function that builds the index or merges the parts, and expects an
 * error that names the culprit. Nothing is played here, so the checks need no game object.
 */
import { expect, test } from 'vitest';
import { productTable } from '../../content/economy/products';
import { EVENTS, indexEventItems } from '../../src/center/events/table';
import { OFFERS, findInOffers, indexProducts } from '../../src/center/offers/table';
import { applySettings, defines, settings, type Settings } from '../../src/configs';
import { mergeUnique } from '../../src/libs/tool/mergeUnique';

test('each paid product is sold by exactly one offer', () => {
  // The filter finds products that no offer sells. Products sold twice are caught by
  // indexProducts, which is tested with gems listed twice.
  expect(Object.keys(productTable.rows).filter((id) => !findInOffers(id).offer)).toEqual([]);
  expect(() => indexProducts([OFFERS.gems, OFFERS.vouchers, OFFERS.gems])).toThrow('product 1 belongs to two offers');
});

test("two events can't share a ticket or coin, because players would lose it when one event restarts", () => {
  const { turnTable, blindBox } = EVENTS;
  const shop = { ...blindBox.shop, coins: turnTable.shop.coins };
  expect(() => indexEventItems({ turnTable, blindBox: { ...blindBox, shop } })).toThrow(
    'the events turnTable and blindBox share the item turnTableShopStar',
  );
});

test('a deployment can override settings, and a misspelt name is rejected', () => {
  // applySettings changes the shared object in place, so a copy is needed to put the values back.
  const before = { ...settings };
  applySettings({ accountUrl: 'https://accounts.example' });
  expect(defines.netUrl).toBe('https://accounts.example');
  expect(() => applySettings({ acountUrl: '' } as Partial<Settings>)).toThrow('acountUrl');
  applySettings(before);
});

test("merged groups can't contain methods with the same name", () => {
  const oil = { addPower: () => 1 };
  expect(mergeUnique({ oil, windows: { open: () => 2 } }).open()).toBe(2);
  expect(() => mergeUnique({ oil, windows: { addPower: () => 2 } })).toThrow(
    '"addPower" is defined in both oil and windows',
  );
});
