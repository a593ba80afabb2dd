import { settings } from '../../configs';
import { env } from '../../engine';
import { callResult, request, type NoAnswer, type Reply } from '../../libs/network/http';
import type { CommonGetDt } from '../../libs/payloads';
import { parseReward } from '../gameTool/rewards';
import type { SaveEnvelope } from '../record';
import { parseSave } from '../record/store';
import type { ServiceAnswer } from './core';
import { hubMixin } from './mixin';

/** A service's answer, or `callResult.noAnswer` if there was none. */
export type MaybeAnswer<Data = unknown> = ServiceAnswer<Data> | NoAnswer;

export interface Notice {
  id: number;
  /** The text of the notice. Each letter "x" stands for a line break. */
  content: string;
}

interface LoginData {
  user_id: number | string;
  service_time?: number;
  /** The stored save as plain text or Base64. Empty if there is none. */
  resource: string;
}

/**
 * Response codes for a player who is no longer logged in: the account is in use on another device, or the login has
 * expired.
 */
const LOGGED_OUT = [2, 3];

/**
 * Maximum number of attempts to get the server's time. After each failure, the game waits `CLOCK_PAUSE` milliseconds,
 * so it gives up after about a minute.
 */
const MAX_CLOCK_RETRIES = 30;
const CLOCK_PAUSE = 2000;
/** Number of remaining attempts at which a toast reports the network problem. */
const CLOCK_TIP_AT = 28;
/** Milliseconds between toasts while the player waits for a response. */
const WAIT_TIP_INTERVAL = 1000;

const isAnswer = (json: unknown): json is ServiceAnswer =>
  json instanceof Object && typeof (json as ServiceAnswer).code === 'number';

/** Extracts the service's answer from an HTTP reply. A status below 200 or above `lastGood` counts as no answer. */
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
    // Not Base64, so the resource is plain text.
  }
  const save = parseSave(resource);
  if (!save) env.error('服务端存档无法读取');
  return save;
}

/**
 * The operator's account service: login, uploads of the save, switches, notices, gift codes, name checks and reports.
 */
export const account = hubMixin({
  /** Request headers that identify the player. Empty before the login. */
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

  /**
   * Calls the account service. `done` always runs once, asynchronously. If the response reports a ban, the ban is
   * handled first.
   */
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

  /** Wraps the callback of a request that the player waits for. Until it is called, toasts ask the player to wait. */
  withWaitTip<Answer extends unknown[]>(done: (...response: Answer) => void): (...response: Answer) => void {
    const timer = env.setInterval(() => this.showTip(this.enums.tipStr.waitNetwork), WAIT_TIP_INTERVAL);
    return (...response) => {
      env.clearTimer(timer);
      done(...response);
    };
  },

  /**
   * Logs in to the account service after the player has logged in to the host application. `loginFunc` receives whether
   * it succeeded.
   */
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

  /** Uploads the save. `done` receives whether the service accepted it. */
  vornRequsetDt_req(save: string, done: (accepted: boolean) => void): void {
    if (!this.ad.hasServices) return done(true);
    this.askAccountService('/api/updateUserResource', { resource: save }, (response) => done(succeeded(response)));
  },

  /** Reports to the operator a value that normal play can't produce, or a purchase that can't be delivered. */
  commitUserExceptionInfo_req(info: string, done?: (accepted: boolean) => void): void {
    this.askAccountService('/api/commitUserExceptionInfo', { info }, (response) => done?.(succeeded(response)));
  },

  /**
   * Redeems a gift code. If the response has code 0, its data is a JSON list of rewards such as "7_5_100". Otherwise,
   * `msg` contains the reason for the refusal.
   */
  vornGiftCodeCheck_req(code: string, done: (response: MaybeAnswer<string>) => void): void {
    this.askAccountService('/api/exchangeByCode', { code }, done);
  },

  /**
   * Redeems a code and credits its rewards. The code stays in the save until the service answers. Nothing is saved
   * during a fight, so rewards credited in a fight are lost if the page is closed before it ends. The code is then
   * still in the save, and the next start redeems it again. `done` receives the reason for a failure, or null.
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
   * Credits the rewards of a code, records the code in the same save, and uploads it. A code can therefore be sent
   * again after a lost response, but is only credited once.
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

  /** Loads the operator's switches. If the service doesn't answer, they keep their values. */
  vornGetConfigsList_req(done: () => void): void {
    if (!this.ad.hasServices) return done();
    this.askAccountService<Record<string, unknown>>('/api/getGameConfigList', {}, (response) => {
      this.areSwitchesLoaded =
        succeeded(response) && response.data instanceof Object && this.ad.dealVaxSwitch(response.data);
      if (!this.areSwitchesLoaded) env.error('获取配置列表fail');
      done();
    });
  },

  /** Requests the server's time. If the service doesn't answer, the game keeps the last known offset. */
  VKServerTime(done: (isTimeKnown: boolean) => void): void {
    // Without a service, the game uses the device's clock.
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
   * Calls `then` when the server's time is known. If all attempts within a minute fail, the game stops, but never
   * during a fight.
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

  /** Checks whether a player's name is allowed. `answered` is false if the service can't be reached. */
  VK_saveNickName(name: string, done: (answered: boolean, allowed?: boolean) => void): void {
    if (!this.ad.hasServices) return done(false);
    this.askAccountService<boolean>('/api/isSensitive', { monitor_str: name }, (response) => {
      if (succeeded(response)) done(true, !response.data);
      else done(false);
    });
  },

  /**
   * Reports a gain or an expense to the operator. With `exception`, it reports a value that normal play can't produce.
   */
  VKRiskReport(key: string, change: number, remain: number, exception?: string): void {
    env.log('资源风控上报', key, change, remain);
    if (!this.ad.hasServices) return;
    if (exception) this.commitUserExceptionInfo_req(JSON.stringify({ [exception]: remain }));
    else this.askAccountService('/api/reportResource', [{ resource_key: key, change_value: change, remain }]);
  },

  /** Reports to the service that the player has reset the game. */
  vornRiskReset_req(): void {
    if (this.ad.hasServices) this.askAccountService('/api/resetResource', {});
  },

  /**
   * Checks the login. `done` receives code 51 if the login has expired or the account is in use on another device,
   * otherwise 0. If the service can't be reached, the code is 0 and `hasAnswered` is false.
   */
  VKServerToken(done: (code: 0 | 51, hasAnswered: boolean) => void): void {
    const handleStatus = (response: MaybeAnswer): void => {
      const hasAnswered = response !== callResult.noAnswer;
      done(hasAnswered && LOGGED_OUT.includes(response.code) ? 51 : 0, hasAnswered);
    };
    this.askAccountService('/api/checkLoginStatus', {}, handleStatus, { method: 'GET' });
  },
});
