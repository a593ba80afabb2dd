import type { GD } from '../../src/center/GD';
import { env } from '../../src/engine';
import { createServices, type Services } from '../../services';
import { FakeDevice } from '../center/fakeDevice';

/** A phone with its own services. The host application logs the player in. */
export class OnlineDevice extends FakeDevice {
  deviceKey = 'a key that only this phone knows';
  /** Timers of 10 s or more, which tests run with `runLongTimers`. Shorter timers run immediately. */
  private longTimers: (() => void)[] = [];

  constructor(public services: Services = createServices({ now: () => Date.parse('2026-03-02T12:05+08:00') })) {
    super();
    env.fetch = (url, init) => this.services.handle(url, init);
    env.setTimeout = (fn, ms) => {
      if (ms >= 10_000) return this.longTimers.push(fn);
      queueMicrotask(fn);
      return 0;
    };
    env.clearTimer = (timer) => void (this.longTimers[timer - 1] = () => {});
  }

  runLongTimers(): void {
    this.longTimers.forEach((fn) => fn());
    this.longTimers = [];
  }

  /** Opens the game, and returns its hub once the account service has accepted the host application's login. */
  async logIn(): Promise<GD> {
    const gd = this.hubBeforeInit();
    const login = await this.services.handle('/host/login', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ device_key: this.deviceKey }),
    });
    const { uid, username, token, channel_id: channelId } = (await login.json()).data;
    gd.ad = {
      ...gd.ad,
      hasServices: true,
      channel: { ...gd.ad.channel, userInfo: { uid, username, token, channelId } },
      setQueryOrderTime: (inFlight) => void (gd.isQueryPendingOrder = inFlight),
    };
    await new Promise((done) => {
      gd.loginFunc = done;
      gd.checkUserInfo_req();
    });
    gd.loginFunc = null;
    return gd;
  }
}
