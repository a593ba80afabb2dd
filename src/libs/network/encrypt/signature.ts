import { settings } from '../../../configs';
import { hmacSha1 } from './hmac';

/** Signs a message or a save. `mid` is the number of the message. For a save, `mid` and `uid` are 1. */
export function signature(mid: number, uid: number, data: string): string {
  const key = settings.signingKey;
  return hmacSha1(key, `mid:${mid}&uid:${uid}&key:${key}&data:${data}`).slice(5);
}
