/*
 * Compares hmacSha1 with Node's own HMAC for texts around the limits of a 64-byte block: padding
 * takes at least 9 bytes, so 55 still fit and 56 need another block.
 */
import { createHmac } from 'node:crypto';
import { expect, test } from 'vitest';
import { hmacSha1 } from '../../src/libs/network/encrypt/hmac';

test.each([
  ['', ''],
  ['key', 'a block less nine bytes '.padEnd(55, '-')],
  ['key', 'where the length needs a block of its own '.padEnd(56, '-')],
  ['key', 'a whole block '.padEnd(64, '-')],
  ['a key longer than a block '.repeat(4), '夜营🏕'.repeat(500)],
])('the digest of %j and %j matches the standard implementation', (key, text) => {
  expect(hmacSha1(key, text)).toBe(createHmac('sha1', key).update(text).digest('hex'));
});
