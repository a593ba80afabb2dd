const BLOCK = 64;
const w = new Int32Array(80);
const h = new Int32Array(5);
const utf8 = new TextEncoder();
/** Contains the bytes to hash. The buffer is reused, because a save is long and is signed every few seconds. */
let buffer = new Uint8Array(BLOCK);

/** Adds a block to the hash. Browsers optimise four simple loops of 20 rounds sooner than a single complex one. */
function addBlock(at: number): void {
  for (let i = 0; i < 16; i++, at += 4) {
    w[i] = (buffer[at] << 24) | (buffer[at + 1] << 16) | (buffer[at + 2] << 8) | buffer[at + 3];
  }
  for (let i = 16; i < 80; i++) {
    const x = w[i - 3] ^ w[i - 8] ^ w[i - 14] ^ w[i - 16];
    w[i] = (x << 1) | (x >>> 31);
  }
  let a = h[0];
  let b = h[1];
  let c = h[2];
  let d = h[3];
  let e = h[4];
  let i = 0;
  for (; i < 20; i++) {
    const next = (((a << 5) | (a >>> 27)) + (d ^ (b & (c ^ d))) + e + w[i] + 0x5a827999) | 0;
    e = d;
    d = c;
    c = (b << 30) | (b >>> 2);
    b = a;
    a = next;
  }
  for (; i < 40; i++) {
    const next = (((a << 5) | (a >>> 27)) + (b ^ c ^ d) + e + w[i] + 0x6ed9eba1) | 0;
    e = d;
    d = c;
    c = (b << 30) | (b >>> 2);
    b = a;
    a = next;
  }
  for (; i < 60; i++) {
    const next = (((a << 5) | (a >>> 27)) + ((b & c) | (d & (b | c))) + e + w[i] - 0x70e44324) | 0;
    e = d;
    d = c;
    c = (b << 30) | (b >>> 2);
    b = a;
    a = next;
  }
  for (; i < 80; i++) {
    const next = (((a << 5) | (a >>> 27)) + (b ^ c ^ d) + e + w[i] - 0x359d3e2a) | 0;
    e = d;
    d = c;
    c = (b << 30) | (b >>> 2);
    b = a;
    a = next;
  }
  h[0] += a;
  h[1] += b;
  h[2] += c;
  h[3] += d;
  h[4] += e;
}

/** Returns the SHA-1 hash of the first `length` bytes in the buffer. */
function sha1(length: number): Uint8Array {
  const end = padded(length);
  buffer[length] = 0x80;
  buffer.fill(0, length + 1, end);
  const view = new DataView(buffer.buffer);
  view.setUint32(end - 8, Math.floor(length / 0x20000000));
  view.setUint32(end - 4, length << 3);

  h.set([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0]);
  for (let at = 0; at < end; at += BLOCK) addBlock(at);
  const digest = new DataView(new ArrayBuffer(20));
  h.forEach((part, i) => digest.setInt32(i * 4, part));
  return new Uint8Array(digest.buffer);
}

const padded = (length: number): number => (((length + 8) >> 6) + 1) * BLOCK;

/**
 * Returns the HMAC-SHA1 (RFC 2104) of `text` as lower-case hex digits. The browser's own function is asynchronous, but
 * saving can't wait.
 */
export function hmacSha1(key: string, text: string): string {
  let secret = utf8.encode(key);
  const need = padded(Math.max(BLOCK + text.length * 3, secret.length));
  if (buffer.length < need) buffer = new Uint8Array(need);
  if (secret.length > BLOCK) {
    buffer.set(secret);
    secret = sha1(secret.length) as typeof secret;
  }
  const writePaddedKey = (pad: number): void => {
    for (let i = 0; i < BLOCK; i++) buffer[i] = (secret[i] ?? 0) ^ pad;
  };

  writePaddedKey(0x36);
  const { written } = utf8.encodeInto(text, buffer.subarray(BLOCK));
  const inner = sha1(BLOCK + written);
  writePaddedKey(0x5c);
  buffer.set(inner, BLOCK);
  return Array.from(sha1(BLOCK + 20), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
