import { settings } from '../../../configs';
import { hmacSha1 } from './hmac';

/** What a message is signed with (`mid` is its number), or a save (then both numbers are 1). */
export function signature(mid: number, uid: number, data: string): string {
  const key = settings.signingKey;
  return hmacSha1(key, `mid:${mid}&uid:${uid}&key:${key}&data:${data}`).slice(5);
}
