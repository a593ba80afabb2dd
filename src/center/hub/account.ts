import { settings } from '../../configs';
import { env } from '../../engine';
import { callResult, request, type NoAnswer, type Reply } from '../../libs/network/http';
import type { CommonGetDt } from '../../libs/payloads';
import { parseReward } from '../gameTool/rewards';
import type { SaveEnvelope } from '../record';
import { parseSave } from '../record/store';
import type { ServiceAnswer } from './core';
import { hubMixin } from './mixin';

/** A service's answer, or `callResult.noAnswer`. */
export type MaybeAnswer<Data = unknown> = ServiceAnswer<Data> | NoAnswer;

export interface Notice {
  id: number;
  /** Every letter "x" is a line break. */
  content: string;
}

interface LoginData {
  user_id: number | string;
  service_time?: number;
  /** The stored save, as text or as Base64 of it; empty when there is none. */
  resource: string;
}

/** The account plays on another device, or the login has run out. */
const LOGGED_OUT = [2, 3];

/** How often the server's clock is asked before the game gives up, and milliseconds in between: together a minute. */
const MAX_CLOCK_RETRIES = 30;
const CLOCK_PAUSE = 2000;
/** With this many attempts left the player is told about the network. */
const CLOCK_TIP_AT = 28;
/** Milliseconds between toasts while the player waits for a response. */
const WAIT_TIP_INTERVAL = 1000;

const isAnswer = (json: unknown): json is ServiceAnswer =>
  json instanceof Object && typeof (json as ServiceAnswer).code === 'number';

/** The answer of a reply whose status lies between 200 and `lastGood`. */
export const answerOf = <Data>(reply: Reply | null, lastGood = 200): MaybeAnswer<Data> =>
  reply && reply.status >= 200 && reply.status <= lastGood && isAnswer(reply.json)
    ? (reply.json as ServiceAnswer<Data>)
    : callResult.noAnswer;

export const succeeded = <Data>(response: MaybeAnswer<Data>): response is ServiceAnswer<Data> =>
  response !== callResult.noAnswer && response.code === 0;

/** Parses a save that a service returned, as text or Base64. */
export function readServerSave(resource: string): SaveEnvelope | null {
  if (!resource) return null;
  try {
    const bytes = Uint8Array.from(atob(resource), (letter) => letter.charCodeAt(0));
    const save = parseSave(new TextDecoder().decode(bytes));
    if (save) return save;
  } catch {
    // Then it is the text itself.
  }
  const save = parseSave(resource);
  if (!save) env.error('服务端存档无法读取');
  return save;
}

/** The operator's account service: who plays, the save's second copy, switches, notices, codes, names and reports. */
export const account = hubMixin({
  /** Request headers that identify the player; none before the login. */
  identity(): Record<string, string> {
    const { userInfo, userId } = this.ad.channel;
    if (!userInfo) return {};
    return {
      uid: userInfo.uid,
      channelId: String(userInfo.channelId),
      userId: String(userId),
      Authorization: `Bearer ${userInfo.token}`,
    };
  },

  /** Calls the account service. `done` always runs once, asynchronously; a ban is handled before it. */
  askAccountService<Data>(
    route: `/api/${string}`,
    body: unknown,
    done?: (response: MaybeAnswer<Data>) => void,
    { method = 'POST', identified = true }: { method?: 'GET' | 'POST'; identified?: boolean } = {},
  ): void {
    request(method, this.defines.netUrl + route, identified ? this.identity() : {}, body, (reply) => {
      const response = answerOf<Data>(reply);
      if (response !== callResult.noAnswer) this.dealReturnCode(response);
      done?.(response);
    });
  },

  /** Wraps the callback of a request that the player waits for: toasts say so until it is called. */
  withWaitTip<Answer extends unknown[]>(done: (...response: Answer) => void): (...response: Answer) => void {
    const timer = env.setInterval(() => this.showTip(this.enums.tipStr.waitNetwork), WAIT_TIP_INTERVAL);
    return (...response) => {
      env.clearTimer(timer);
      done(...response);
    };
  },

  /** Logs in to the account service after the host's login. `loginFunc` gets the result. */
  checkUserInfo_req(): void {
    const { channel } = this.ad;
    const { uid, channelId, token, username } = channel.userInfo!;
    const body = { uid, channel_id: String(channelId), token, username };
    const handleLogin = (response: MaybeAnswer<LoginData>): void => {
      const data = succeeded(response) ? response.data : undefined;
      if (data) {
        this.cacheName = channel.nameOfSave(data.user_id);
        channel.userId = data.user_id;
        this.getServerTimeOff(data.service_time);
        this.severDate = readServerSave(data.resource);
      } else env.error('验证用户信息并创建用户失败');
      this.loginFunc?.(data !== undefined);
    };
    this.askAccountService('/api/checkUserInfo', body, handleLogin, { identified: false });
  },

  /** Uploads the save. `done` gets whether the service accepted it. */
  vornRequsetDt_req(save: string, done: (accepted: boolean) => void): void {
    if (!this.ad.hasServices) return done(true);
    this.askAccountService('/api/updateUserResource', { resource: save }, (response) => done(succeeded(response)));
  },

  /** Reports to the operator what can't come by playing, or a purchase that can't be delivered. */
  commitUserExceptionInfo_req(info: string, done?: (accepted: boolean) => void): void {
    this.askAccountService('/api/commitUserExceptionInfo', { info }, (response) => done?.(succeeded(response)));
  },

  /**
   * Redeems a gift code. With code 0 the data is a JSON list of rewards like "7_5_100"; otherwise `msg` says why not.
   */
  vornGiftCodeCheck_req(code: string, done: (response: MaybeAnswer<string>) => void): void {
    this.askAccountService('/api/exchangeByCode', { code }, done);
  },

  /**
   * Asks for what a code brings, and credits it. The save names the code until it is answered: an answer that comes in a fight
   * isn't kept when the page is closed there, so the next start asks again. `done` gets why nothing came, or null.
   */
  redeemCode(code: string, done: (why: string | null) => void): void {
    const { networkError } = this.enums.tipStr;
    this.netData.askedCode = code;
    this.sendNetData();
    this.vornGiftCodeCheck_req(code, (answer) => {
      if (answer === callResult.noAnswer) return done(networkError);
      this.netData.askedCode = '';
      this.sendNetData();
      if (answer.code !== 0 || !answer.data) return done(answer.msg || networkError);
      try {
        this.grantCode(code, (JSON.parse(answer.data) as string[]).map(parseReward));
        done(null);
      } catch (error) {
        env.error('兑换码奖励无法读取', answer.data, error);
        done(networkError);
      }
    });
  },

  /**
   * Credits the rewards of a code. The save notes the code together with them, and is uploaded: if a response gets
   * lost, the next try pays, and never twice.
   */
  grantCode(code: string, rewards: readonly CommonGetDt[]): void {
    const name = code.trim().toUpperCase();
    const { usedCodes, codePays } = this.netData;
    const isClaimable = (): boolean => !usedCodes.includes(name);
    if (!isClaimable()) {
      this.showTip('兑换码已使用过！');
      return;
    }
    const markUsed = (): void => {
      usedCodes.push(name);
      codePays[name] = rewards.map(({ cType, cId, cNum }) => `${cType}_${cId}_${cNum}`);
      this.emit('autoServerDt');
    };
    this.gameTool.getCommonReward(rewards, markUsed, undefined, { cannotCloseChooser: true, isClaimable });
  },

  vornGetNewNotice_req(done: (response: MaybeAnswer<Notice>) => void): void {
    this.askAccountService('/api/getNoticeConfigs', {}, done);
  },

  /** Loads the operator's switches. Without a response they stay as they are. */
  vornGetConfigsList_req(done: () => void): void {
    if (!this.ad.hasServices) return done();
    this.askAccountService<Record<string, unknown>>('/api/getGameConfigList', {}, (response) => {
      this.areSwitchesLoaded =
        succeeded(response) && response.data instanceof Object && this.ad.dealVaxSwitch(response.data);
      if (!this.areSwitchesLoaded) env.error('获取配置列表fail');
      done();
    });
  },

  /** Asks for the server's time. Without a response the last offset stays. */
  VKServerTime(done: (isTimeKnown: boolean) => void): void {
    // A page without a service uses the device's clock.
    if (!settings.hasServices && !settings.accountUrl) {
      this.severResetTime = 0;
      env.setTimeout(() => done(true), 0);
      return;
    }
    request('GET', `${this.defines.netUrl}/api/getServerTime`, {}, null, (reply) => {
      const response = answerOf<number>(reply, 299);
      const isTimeKnown = succeeded(response);
      if (isTimeKnown) {
        this.getServerTimeOff(response.data);
        this.severResetTime = 0;
      }
      done(isTimeKnown);
    });
  },

  /**
   * Calls back when the server has told the time. After a minute of failed attempts the game stops, but never during a
   * fight.
   */
  withServerTime(then: () => void): void {
    this.serverTimeCallbacks.push(then);
    if (this.serverTimeCallbacks.length === 1) this.askClock(MAX_CLOCK_RETRIES);
  },
  askClock(retries: number): void {
    this.VKServerTime((isTimeKnown) => {
      const isInBattle = this.mgr_game.isInBattle() && !this.isGameBan;
      if (isTimeKnown) for (const then of this.serverTimeCallbacks.splice(0)) then();
      else if (retries > 1 || isInBattle) {
        if (retries === CLOCK_TIP_AT && !isInBattle) this.showTip(this.enums.tipStr.networkError);
        env.setTimeout(() => this.askClock(isInBattle ? MAX_CLOCK_RETRIES : retries - 1), CLOCK_PAUSE);
      } else {
        this.serverTimeCallbacks.length = 0;
        this.stopGame(this.enums.banTip.networkError);
      }
    });
  },

  /** Asks whether a player's name is allowed. `answered` is false when the service can't be reached. */
  VK_saveNickName(name: string, done: (answered: boolean, allowed?: boolean) => void): void {
    if (!this.ad.hasServices) return done(false);
    this.askAccountService<boolean>('/api/isSensitive', { monitor_str: name }, (response) => {
      if (succeeded(response)) done(true, !response.data);
      else done(false);
    });
  },

  /** Reports a gain or an expense to the operator; with `exception` a value that can't be reached by playing. */
  VKRiskReport(key: string, change: number, remain: number, exception?: string): void {
    env.log('资源风控上报', key, change, remain);
    if (!this.ad.hasServices) return;
    if (exception) this.commitUserExceptionInfo_req(JSON.stringify({ [exception]: remain }));
    else this.askAccountService('/api/reportResource', [{ resource_key: key, change_value: change, remain }]);
  },

  /** Tells the service that the player has reset his game. */
  vornRiskReset_req(): void {
    if (this.ad.hasServices) this.askAccountService('/api/resetResource', {});
  },

  /**
   * Checks the login. Code 51: it has run out, or the account plays on another device. 0 also when the service can't be
   * reached (`hasAnswered` false).
   */
  VKServerToken(done: (code: 0 | 51, hasAnswered: boolean) => void): void {
    const handleStatus = (response: MaybeAnswer): void => {
      const hasAnswered = response !== callResult.noAnswer;
      done(hasAnswered && LOGGED_OUT.includes(response.code) ? 51 : 0, hasAnswered);
    };
    this.askAccountService('/api/checkLoginStatus', {}, handleStatus, { method: 'GET' });
  },
});
