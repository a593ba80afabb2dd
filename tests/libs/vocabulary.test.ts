/*
 * Checks that names and ids stay unambiguous in the product lists, in the settings of a deployment
 * and in objects merged by `unite`.
 */
import { expect, test } from 'vitest';
import { applySettings, defines, settings, type Settings } from '../../src/configs';
import { products } from '../../src/configs/defines/products';
import { unite } from '../../src/libs/tool/unite';

test('every paid product belongs to one feature, so that its purchase delivers one thing', () => {
  const ids = Object.entries(products)
    // These three are the parts of allDiscountGiftList.
    .filter(([name]) => !name.startsWith('discountGift'))
    .flatMap(([, list]) => list as string | string[]);
  // The ids run from 1 to 195 without 35. Since both sorted lists must match, an id that is
  // missing, unknown or listed twice fails the test.
  const sold = Array.from({ length: 195 }, (_, i) => String(i + 1)).filter((id) => id !== '35');
  expect(ids.sort()).toEqual(sold.sort());
});

test('a deployment sets what it names, and learns of a misspelt name', () => {
  // `settings` is shared by the whole module, so its values are copied first and put back at the
  // end.
  const before = { ...settings };
  applySettings({ accountUrl: 'https://accounts.example' });
  expect(defines.netUrl).toBe('https://accounts.example');
  expect(() => applySettings({ acountUrl: '' } as Partial<Settings>)).toThrow('acountUrl');
  applySettings(before);
});

test('no name stands in two subjects of a whole', () => {
  // The names differ in the first call, so the members of both subjects end up on one object.
  const oil = { addPower: () => 1 };
  expect(unite({ oil, windows: { open: () => 2 } }).open()).toBe(2);
  expect(() => unite({ oil, windows: { addPower: () => 2 } })).toThrow('"addPower" stands in oil and in windows');
});
