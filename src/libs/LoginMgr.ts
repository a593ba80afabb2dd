import { env } from '../engine';
import { saveText } from './saveText';
import { createSecretId } from './network/secretId';
import { networkMgr, type NetworkMgr } from './network/NetworkMgr';

const ID_KEY = 'uid:';
const NAME_KEY = 'nickname:';
/** Origin of a guest, for the service's statistics. */
const GUEST_SOURCE = { type: 'web', photo: '', share_id: 2, channel: 7 };
const WECHAT_SOURCE = { share_id: 0, channel: 0 };

/** The login and profile data that WeChat provides. */
export interface WxLogin {
  wxcode: string;
  encryptedData: string;
  iv: string;
}

interface Guest {
  openid: string;
  nickname: string;
}

/** Receives the body of a successful response, or null after a failure. */
type Done = (body: unknown) => void;

/**
 * Logs in to the service at `settings.storedValuesUrl`, which stores a few values per player. All requests are signed.
 */
export class LoginMgr {
  constructor(private readonly network: NetworkMgr) {}

  get serverTime(): number {
    return env.now() + this.network.serverTimeOff;
  }

  /**
   * `listener` receives the header of every response, which contains the result code, the player's token and the server
   * time.
   */
  bindHeadFunc(listener: NetworkMgr['dealHeadListener']): void {
    this.network.dealHeadListener = listener;
  }

  /** Logs in with a code from WeChat, or as a guest if there is none. */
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

  /** Reads the values that were stored with `setInfo`. */
  collectInfo(done: Done): void {
    this.request('http.reqValueGet', {}, done);
  }

  /** Stores values. `done` is called with true if they have been saved. */
  setInfo(values: object, done?: (isSaved: boolean) => void): void {
    this.network.xhrPost('http.reqValueSet', values, (_, code) => done?.(code === 0));
  }

  reqGetConfig(openid: string, done: Done): void {
    this.request('http.reqGetConfig', { type: 'wx', openid }, done);
  }

  private request(route: string, body: object, done: Done): void {
    this.network.xhrPost(route, body, (data, code) => done(code === 0 ? data : null));
  }

  /** Returns this device's guest account, creating it if necessary. */
  private getDevelopLoginData(): Guest {
    const openid = env.storage.get(ID_KEY) || createSecretId();
    // Anyone who knows the full id can log in with it. The default name is visible to other players, so it only
    // contains part of the id.
    const nickname = env.storage.get(NAME_KEY) || openid.slice(0, 6);
    saveText(ID_KEY, openid);
    saveText(NAME_KEY, nickname);
    return { openid, nickname };
  }
}

export const loginMgr = new LoginMgr(networkMgr);
