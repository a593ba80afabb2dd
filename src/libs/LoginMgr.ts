import { env } from '../engine';
import { saveText } from './saveText';
import { createSecretId } from './network/secretId';
import { networkMgr, type NetworkMgr } from './network/NetworkMgr';

const ID_KEY = 'uid:';
const NAME_KEY = 'nickname:';
/** Where players come from, as the service counts them. */
const GUEST_SOURCE = { type: 'web', photo: '', share_id: 2, channel: 7 };
const WECHAT_SOURCE = { share_id: 0, channel: 0 };

/** What WeChat tells of a player who agreed. */
export interface WxLogin {
  wxcode: string;
  encryptedData: string;
  iv: string;
}

interface Guest {
  openid: string;
  nickname: string;
}

/** Gets the body of a good answer, else null. */
type Done = (body: unknown) => void;

/** Login and a few stored values at `settings.storedValuesUrl`, whose requests are signed. */
export class LoginMgr {
  constructor(private readonly network: NetworkMgr) {}

  get serverTime(): number {
    return env.now() + this.network.serverTimeOff;
  }

  /** `listener` gets the head of every answer: its code, the player's token, the service's time. */
  bindHeadFunc(listener: NetworkMgr['dealHeadListener']): void {
    this.network.dealHeadListener = listener;
  }

  /** With a code of WeChat, or as a guest. */
  doLogin(done: Done, code?: string): void {
    if (code) this.reqWxCodeLogin(code, done);
    else this.reqLogin(done);
  }

  reqWxLogin({ wxcode, encryptedData, iv }: WxLogin, done: Done): void {
    this.request('http.reqWxLogin', { wccode: wxcode, wcencrypted: encryptedData, wciv: iv, ...WECHAT_SOURCE }, done);
  }

  reqWxCodeLogin(code: string, done: Done): void {
    this.request('http.reqLogin', { code }, done);
  }

  reqLogin(done: Done, { openid, nickname } = this.getDevelopLoginData()): void {
    this.request('http.reqLogin', { ...GUEST_SOURCE, openid, name: nickname }, done);
  }

  /** Reads the values that `setInfo` has stored. */
  collectInfo(done: Done): void {
    this.request('http.reqValueGet', {}, done);
  }

  /** `done` hears whether the service keeps the values. */
  setInfo(values: object, done?: (isSaved: boolean) => void): void {
    this.network.xhrPost('http.reqValueSet', values, (_, code) => done?.(code === 0));
  }

  reqGetConfig(openid: string, done: Done): void {
    this.request('http.reqGetConfig', { type: 'wx', openid }, done);
  }

  private request(route: string, body: object, done: Done): void {
    this.network.xhrPost(route, body, (data, code) => done(code === 0 ? data : null));
  }

  /** The guest of this device. */
  private getDevelopLoginData(): Guest {
    const openid = env.storage.get(ID_KEY) || createSecretId();
    // Others see a name, and the whole id would let them in.
    const nickname = env.storage.get(NAME_KEY) || openid.slice(0, 6);
    saveText(ID_KEY, openid);
    saveText(NAME_KEY, nickname);
    return { openid, nickname };
  }
}

export const loginMgr = new LoginMgr(networkMgr);
