import { settings } from '../../configs';
import { app, env } from '../../engine';
import { keep } from '../../libs/keep';
import { newKey } from '../../libs/network/encrypt/key';
import { request } from '../../libs/network/http';
import type { androidSDK, HostActivity, HostGoods } from '../androidSDK';
import { ask } from './sheet';

const ACCOUNTS_KEY = 'hostAccounts';
/** The mark in the page's address by which it waits for a tap instead of starting. */
export const LEFT = '#left';

/** Accounts of this device by their keys; whoever has the key is logged in. */
interface Accounts {
  current: string;
  names: Record<string, string>;
}

interface Login {
  uid: string;
  username: string;
  token: string;
  channel_id: string;
}

function readAccounts(): Accounts {
  try {
    const stored = JSON.parse(env.storage.get(ACCOUNTS_KEY) ?? 'null') as Accounts | null;
    if (typeof stored?.current === 'string' && stored.names instanceof Object) return stored;
  } catch {
    // A new device, then.
  }
  return { current: '', names: {} };
}

/**
 * Stands in for the host application where the game is a page in a browser: remembers who plays on this device and asks
 * before it "pays". Its service is the one that comes with the game; no money moves.
 */
export class PageHost implements HostActivity {
  constructor(private readonly game: androidSDK) {}

  login(): void {
    const accounts = readAccounts();
    accounts.current ||= newKey();
    // Kept before it is used: an account whose key is lost is lost.
    this.keep(accounts);
    this.ask<Login>('/host/login', { device_key: accounts.current }, (login) => {
      if (!login) {
        this.game.sendLoginFail();
        return;
      }
      accounts.names[accounts.current] = login.username;
      this.keep(accounts);
      this.game.sendLogin(login.uid, login.username, login.token, login.channel_id);
    });
  }

  /** A page can't close itself: it goes back to its cover and waits there. */
  exit(): void {
    if (globalThis.location) location.hash = LEFT;
    app.restart();
  }

  async changeLogin(): Promise<void> {
    const accounts = readAccounts();
    const others = Object.keys(accounts.names).filter((key) => key !== accounts.current);
    const choices = [...others.map((key) => accounts.names[key]), '新建账号'];
    const pick = await ask({
      title: '切换账号',
      lines: [`当前账号：${accounts.names[accounts.current]}`, '进度会留在各自的账号里。'],
      choices,
    });
    if (pick === null) return;
    accounts.current = others[pick] ?? newKey();
    this.keep(accounts);
    this.login();
  }

  async cancelAccount(): Promise<void> {
    const accounts = readAccounts();
    const pick = await ask({
      title: '注销账号',
      lines: [`“${accounts.names[accounts.current]}”的全部进度会被删除，无法找回。`],
      choices: ['确认注销'],
      isDanger: true,
    });
    if (pick === null) return;
    this.ask('/host/cancelAccount', {}, (answer) => {
      if (answer === null) {
        void ask({ title: '注销账号', lines: ['账号没有注销，请检查网络后再试。'], choices: [] });
        return;
      }
      delete accounts.names[accounts.current];
      accounts.current = Object.keys(accounts.names)[0] ?? '';
      this.keep(accounts);
      this.game.forgetPlayer();
      app.restart();
    });
  }

  querySubscription(): void {}
  upLoadRoleInfoBegan(): void {}
  upLoadRoleInfo(): void {}

  async Payment(_role: string, text: string): Promise<void> {
    // A trial of the shop names no goods.
    if (!text.startsWith('{')) return;
    const goods = JSON.parse(text) as HostGoods;
    const pick = await ask({
      title: `￥${goods.price.toFixed(2)}`,
      lines: [goods.goodsName, '本机试玩：不会扣款，点确认即可收到商品。'],
      choices: ['确认'],
    });
    if (pick === null) return;
    this.ask<{ pay_order: string }>('/host/pay', { game_order: goods.cpOrderId }, (paid) => {
      if (paid) this.game.sendPayRward(paid.pay_order, goods.cpOrderId);
      else void ask({ title: '支付失败', lines: ['付款没有完成，商品未发放。请检查网络后再试。'], choices: [] });
    });
  }

  /** There is nothing to watch, so everybody has watched it. */
  ShowRewardVideo(): void {
    env.setTimeout(() => this.game.videoAdSucessCallBack(true), 0);
  }

  private keep(accounts: Accounts): void {
    keep(ACCOUNTS_KEY, JSON.stringify(accounts));
  }

  /** The data of a good answer, or null. */
  private ask<Data>(route: string, body: object, done: (data: Data | null) => void): void {
    request('POST', settings.accountUrl + route, this.game.heads(), body, (reply) => {
      const answer = reply?.json as { code?: number; data?: Data } | undefined;
      done(reply?.status === 200 && answer?.code === 0 ? (answer.data ?? ({} as Data)) : null);
    });
  }
}
