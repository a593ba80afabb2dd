import { expect, test } from 'vitest';
import { applySettings, defines, settings, type Settings } from '../../src/configs';
import { products } from '../../src/configs/defines/products';

test('every paid product belongs to one feature, so that its purchase delivers one thing', () => {
  const ids = Object.entries(products)
    // These three are the parts of allDiscountGiftList.
    .filter(([name]) => !name.startsWith('discountGift'))
    .flatMap(([, list]) => list as string | string[]);
  const sold = Array.from({ length: 195 }, (_, i) => String(i + 1)).filter((id) => id !== '35');
  expect(ids.sort()).toEqual(sold.sort());
});

test('a deployment sets what it names, and learns of a misspelt name', () => {
  const before = { ...settings };
  applySettings({ accountUrl: 'https://accounts.example' });
  expect(defines.netUrl).toBe('https://accounts.example');
  expect(() => applySettings({ acountUrl: '' } as Partial<Settings>)).toThrow('acountUrl');
  applySettings(before);
});
