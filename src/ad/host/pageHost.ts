import { removeSave } from '../../center/record/store';
import { defines } from '../../configs';
import { app, env, scenes } from '../../engine';
import { saveText } from '../../libs/saveText';
import { createSecretId } from '../../libs/network/secretId';
import { request } from '../../libs/network/http';
import type { androidSDK, HostApi, HostGoods } from '../androidSDK';
import { guardBackButton, returnToFirstEntry } from './backButton';
import { sheets, type ActionSheet } from './sheet';

const ACCOUNTS_KEY = 'hostAccounts';
/** Added to the page's URL after the player has quit. The page then waits for a tap instead of starting the game. */
export const EXITED = '#left';

/** The accounts on this device. Each account has a secret key, which is used to log in. */
interface Accounts {
  current: string;
  names: Record<string, string>;
  /** Names of the saves by account key. A name never changes, even if the service later gives the player another id. */
  saves: Record<string, string>;
  /** Key of an account whose deletion has been requested but not confirmed yet. */
  leaving?: string;
}

interface Login {
  uid: string;
  username: string;
  token: string;
  channel_id: string;
}

interface Answer<Data> {
  code?: number;
  data?: Data;
  msg?: string;
}

function readAccounts(): Accounts {
  try {
    const stored = JSON.parse(env.storage.get(ACCOUNTS_KEY) ?? 'null') as Accounts | null;
    if (typeof stored?.current === 'string' && stored.names instanceof Object)
      return { ...stored, saves: stored.saves ?? {} };
  } catch {
    // An unreadable value is treated as missing.
  }
  return { current: '', names: {}, saves: {} };
}

const NO_ANSWER: ActionSheet = {
  title: '没有收到付款结果',
  lines: ['如果已经付款，商品会在网络恢复后送到，不用再付一次。'],
  choices: [],
};

/** Response code for an unknown player. */
const UNKNOWN_PLAYER = 2;

/**
 * Replaces the host application when the game runs in a browser. It stores the accounts of this device and simulates
 * payments. It uses the game's own services, and no money is charged.
 */
export class PageHost implements HostApi {
  private currentKey = '';
  /** The accounts as they were last stored. */
  private savedAccounts = '';

  constructor(private readonly game: androidSDK) {
    // The player may have cleared the browser's data during the game. Without the key, the account would be lost.
    app.on('hide', () => {
      if (this.currentKey && env.storage.get(ACCOUNTS_KEY) === null) saveText(ACCOUNTS_KEY, this.savedAccounts);
    });
    // Host applications have their own back button.
    if (globalThis.history)
      guardBackButton(
        () => scenes.current === 'game' && !game.hasHostApplication,
        () => game.openQuitGame(),
      );
  }

  login(): void {
    this.currentKey = '';
    const accounts = readAccounts();
    accounts.current ||= createSecretId();
    // Store the key before the first login, because the account can't be recovered without it.
    this.saveAccounts(accounts);
    this.logInAs(accounts.current, (why) => this.game.sendLoginFail(why));
  }

  /** Logs in with this key. If the service accepts it, this becomes the device's current account. */
  private logInAs(key: string, fail: (why?: string) => void): void {
    this.ask<Login>('/host/login', { device_key: key }, (login, _, why) => {
      if (!login) return fail(why);
      const accounts = readAccounts();
      if (accounts.leaving === key) {
        // If the name has changed, the old account has been deleted, and the key now belongs to a new player. Delete
        // the old save, too.
        if (accounts.names[key] !== login.username) this.forget(accounts, key);
        delete accounts.leaving;
      }
      accounts.current = key;
      accounts.names[key] = login.username;
      if (!this.saveAccounts(accounts) && this.currentKey) return fail();
      this.currentKey = key;
      this.game.sendLogin(login.uid, login.username, login.token, login.channel_id);
    });
  }

  /** Returns the name under which the current account's game is saved. Each account on this device has its own. */
  nameOfSave(usual: string): string {
    const accounts = readAccounts();
    const { saves } = accounts;
    const { currentKey } = this;
    if (!saves[currentKey]) {
      saves[currentKey] = Object.values(saves).includes(usual) ? `${usual}_${currentKey.slice(0, 8)}` : usual;
      this.saveAccounts(accounts);
    }
    return saves[currentKey];
  }

  private forget(accounts: Accounts, key: string): void {
    if (accounts.saves[key]) removeSave(accounts.saves[key]);
    delete accounts.saves[key];
    delete accounts.names[key];
  }

  /** Returns to the page's cover and waits there, because a page can't close itself. */
  exit(): void {
    if (!globalThis.history) return app.restart();
    returnToFirstEntry(() => {
      history.replaceState(null, '', EXITED);
      app.restart();
    });
  }

  async changeLogin(): Promise<void> {
    const { names } = readAccounts();
    const { currentKey } = this;
    const others = Object.keys(names).filter((key) => key !== currentKey);
    const pick = await sheets.ask({
      title: '切换账号',
      lines: [`当前账号：${names[currentKey]}`, '进度会留在各自的账号里。'],
      choices: [...others.map((key) => names[key]), '新建账号'],
    });
    if (pick === null) return;
    this.logInAs(others[pick] ?? createSecretId(), (why = '网络异常，账号没有切换。') => {
      void sheets.ask({
        title: '切换账号',
        lines: [why, `仍在使用：${names[currentKey]}`],
        choices: [],
      });
    });
  }

  async cancelAccount(): Promise<void> {
    const { currentKey } = this;
    const pick = await sheets.ask({
      title: '注销账号',
      lines: [`“${readAccounts().names[currentKey]}”的全部进度会被删除，无法找回。`],
      choices: ['确认注销'],
      isDanger: true,
    });
    if (pick === null) return;
    this.saveAccounts({ ...readAccounts(), leaving: currentKey });
    this.ask('/host/cancelAccount', {}, (answer, code) => {
      // An unknown player means that the account has already been deleted, but an earlier response was lost.
      if (answer === null && code !== UNKNOWN_PLAYER) {
        void sheets.ask({ title: '注销账号', lines: ['账号没有注销，请检查网络后再试。'], choices: [] });
        return;
      }
      const accounts = readAccounts();
      this.game.deleteSave();
      this.forget(accounts, currentKey);
      delete accounts.leaving;
      accounts.current = Object.keys(accounts.names)[0] ?? '';
      this.saveAccounts(accounts);
      app.restart();
    });
  }

  querySubscription(): void {}
  upLoadRoleInfoBegan(): void {}
  upLoadRoleInfo(): void {}

  async Payment(_player: string, text: string): Promise<void> {
    // `startPay` passes no order, so there is nothing to sell.
    if (!text.startsWith('{')) return;
    const goods = JSON.parse(text) as HostGoods;
    const pick = await sheets.ask({
      title: `￥${goods.price.toFixed(2)}`,
      lines: [goods.goodsName, '本机试玩：不会扣款，点确认即可收到商品。'],
      choices: ['确认'],
    });
    if (pick === null) return;
    this.ask<{ pay_order: string }>('/host/pay', { game_order: goods.cpOrderId }, (paid, code) => {
      if (paid) this.game.sendPayRward(paid.pay_order, goods.cpOrderId);
      else if (code !== undefined)
        void sheets.ask({ title: '支付失败', lines: ['付款没有完成，商品未发放。'], choices: [] });
      // Without a response, the payment may still have succeeded.
      else this.game.checkLastOrder(() => void sheets.ask(NO_ANSWER));
    });
  }

  /** Grants the reward immediately, because there are no videos in a browser. */
  ShowRewardVideo(): void {
    env.setTimeout(() => this.game.videoAdSucessCallBack(true), 0);
  }

  private saveAccounts(accounts: Accounts): boolean {
    this.savedAccounts = JSON.stringify(accounts);
    return saveText(ACCOUNTS_KEY, this.savedAccounts);
  }

  /**
   * Sends a request to the account service. `done` receives the data of a successful response. After a failure, the
   * data is null, followed by the error code and a message for the player.
   */
  private ask<Data>(
    route: string,
    body: object,
    done: (data: Data | null, code?: number, words?: string) => void,
  ): void {
    request('POST', defines.netUrl + route, this.game.identityHeaders(), body, (reply) => {
      const answer = reply?.status === 200 ? (reply.json as Answer<Data> | undefined) : undefined;
      done(answer?.code === 0 ? (answer.data ?? ({} as Data)) : null, answer?.code, answer?.msg);
    });
  }
}
