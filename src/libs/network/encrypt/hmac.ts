import { settings } from '../../../configs';

const BLOCK = 64;
const w = new Int32Array(80);

/** SHA-1 of the first `length` bytes. The buffer has room for the padding behind them, all zero. */
function sha1(buffer: Uint8Array, length: number): Uint8Array {
  const end = padded(length);
  const view = new DataView(buffer.buffer, buffer.byteOffset, end);
  buffer[length] = 0x80;
  view.setUint32(end - 8, Math.floor(length / 0x20000000));
  view.setUint32(end - 4, length << 3);

  // Signed, all of them: an engine that meets one larger number counts in floating point from there on.
  let h0 = 0x67452301;
  let h1 = -0x10325477;
  let h2 = -0x67452302;
  let h3 = 0x10325476;
  let h4 = -0x3c2d1e10;
  for (let at = 0; at < end; at += BLOCK) {
    for (let i = 0; i < 16; i++) w[i] = view.getInt32(at + i * 4);
    for (let i = 16; i < 80; i++) {
      const x = w[i - 3] ^ w[i - 8] ^ w[i - 14] ^ w[i - 16];
      w[i] = (x << 1) | (x >>> 31);
    }
    let a = h0;
    let b = h1;
    let c = h2;
    let d = h3;
    let e = h4;
    for (let i = 0; i < 80; i++) {
      let f: number;
      if (i < 20) f = (((b & c) | (~b & d)) + 0x5a827999) | 0;
      else if (i < 40) f = ((b ^ c ^ d) + 0x6ed9eba1) | 0;
      else if (i < 60) f = (((b & c) | (b & d) | (c & d)) - 0x70e44324) | 0;
      else f = ((b ^ c ^ d) - 0x359d3e2a) | 0;
      const next = (((a << 5) | (a >>> 27)) + f + e + w[i]) | 0;
      e = d;
      d = c;
      c = (b << 30) | (b >>> 2);
      b = a;
      a = next;
    }
    h0 = (h0 + a) | 0;
    h1 = (h1 + b) | 0;
    h2 = (h2 + c) | 0;
    h3 = (h3 + d) | 0;
    h4 = (h4 + e) | 0;
  }
  const digest = new Uint8Array(20);
  const out = new DataView(digest.buffer);
  [h0, h1, h2, h3, h4].forEach((h, i) => out.setInt32(i * 4, h));
  return digest;
}

const padded = (length: number): number => (((length + 8) >> 6) + 1) * BLOCK;

/** HMAC-SHA1 (RFC 2104) of a text, in lower-case hex. At once: a save can't wait for the browser's own, which comes later. */
export function hmacSha1(key: string, text: string): string {
  const utf8 = new TextEncoder();
  let secret: Uint8Array = utf8.encode(key);
  if (secret.length > BLOCK) {
    const long = new Uint8Array(padded(secret.length));
    long.set(secret);
    secret = sha1(long, secret.length);
  }

  const inner = new Uint8Array(padded(BLOCK + text.length * 3));
  const { written } = utf8.encodeInto(text, inner.subarray(BLOCK));
  const outer = new Uint8Array(padded(BLOCK + 20));
  for (let i = 0; i < BLOCK; i++) {
    inner[i] = (secret[i] ?? 0) ^ 0x36;
    outer[i] = (secret[i] ?? 0) ^ 0x5c;
  }
  outer.set(sha1(inner, BLOCK + written), BLOCK);
  return Array.from(sha1(outer, BLOCK + 20), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** What a message, or a save (then both numbers are 1), is signed with. */
export function signature(mid: number | string, uid: number, data: string): string {
  const key = settings.signingKey;
  return hmacSha1(key, `mid:${mid}&uid:${uid}&key:${key}&data:${data}`).slice(5);
}
