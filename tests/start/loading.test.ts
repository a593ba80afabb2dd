/*
 * Walks through the start of the game, from the first scene to the camp, and breaks one step at a
 * time. Tests interfere in two places: `fetch` for requests to the service, and `assets.source`
 * for files of the game. The replacement source is set after the game has been constructed and
 * before it runs. Each test then waits for the text that the player would see, repairs the cause,
 * and taps the button that continues. Time is game time and advances only through the game's own
 * waiting methods.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { androidSDK } from '../../src/ad/androidSDK';
import { settings } from '../../src/configs';
import { assets, NotFound, requests } from '../../src/engine';
import { createServices } from '../../services';
import { letClockRunDuring, neverAnswer } from '../../headless/harness';
import { LaunchedGame } from './launch';

const usual = { ...settings };
afterEach(() => {
  // The values are copied back into the same object, since other modules hold a reference to it.
  Object.assign(settings, usual);
  vi.unstubAllGlobals();
});

describe('starting the game', () => {
  it('asks a new player to accept the agreement, and remembers that he has', async () => {
    const storage = new Map<string, string>();
    const services = createServices();
    let game = await new LaunchedGame({ storage, services }).ready();
    // The agreement isn't ticked yet, so this tap must only produce the hint.
    game.tap('btn_start');
    await game.until(() => game.texts().includes('请勾选同意下方的服务协议，即可进入游戏'));
    game.tap('btn_gou');
    game.tap('btn_start');
    await game.until(() => game.find('layer_game'));
    const { userId } = game.gd.ad.channel;
    expect(userId).toBeGreaterThan(0);
    game.gd.doneAllGuide();
    game.gd.netData.gold = 4321;
    // This gives the game time to save before the second one starts from the same storage.
    game.step(3);

    game = await new LaunchedGame({ storage, services }).ready();
    expect(game.gd.ad.channel.userId).toBe(userId);
    expect(game.gd.netData.gold).toBe(4321);
    // The tick is already visible, so the button can be tapped at once this time.
    expect(game.node('img_gou').opacity).toBe(255);
    game.tap('btn_start');
    await game.until(() => game.find('layer_game'));
  });

  it('needs neither a login nor services if the game is a plain web page', async () => {
    settings.hasServices = false;
    const asked: string[] = [];
    // Each request is noted before it fails, so even one whose error is swallowed would appear in
    // `asked`.
    const fetch = (url: string): Promise<Response> => (asked.push(url), Promise.reject(new Error('offline')));
    const game = await new LaunchedGame({ fetch }).ready();
    expect(asked).toEqual([]);
    expect(game.gd.netData.isNew).toBe(true);
  });
});

describe('problems while the game starts', () => {
  // Each row holds the name of the step as the player reads it, and a part of the path that fails.
  // Some are files and some are service routes, which is why `refuse` guards both ways of loading.
  it.each([
    ['清点物资', 'resRemote/index.json'],
    ['登录', '/host/login'],
    ['登录', '/api/checkUserInfo'],
    ['翻开日记', 'async/gameCfg'],
  ])("the step %s shows an error and can be retried if %s can't be loaded", async (what, part) => {
    let isBroken = true;
    const services = createServices();
    const refuse = (path: string): void => {
      if (isBroken && path.includes(part)) throw new Error(`no ${path}`);
    };
    const game = new LaunchedGame({ fetch: async (url, init) => (refuse(url), services.handle(url, init)) });
    const { source } = assets;
    assets.source = { ...source, json: async (path) => (refuse(path), source.json(path)) };
    await game.run();
    await game.until(() => game.texts().includes(`${what}失败，请检查网络`));
    isBroken = false;
    game.tap('btn_retry');
    await game.until(() => game.node('n_start').active);
    expect(game.find('n_fail')!.active).toBe(false);
  });

  it('if the service accepts no more new players, its own message is shown', async () => {
    // With a limit of 0, even the first new player is turned away.
    const game = await new LaunchedGame({ services: createServices({ newAccountsPerMinute: 0 }) }).run();
    await game.until(() => game.texts().includes('新玩家太多，请稍后再试！'));
  });

  it('an outdated page asks the player to reload it', async () => {
    const game = new LaunchedGame();
    const { source } = assets;
    const json = (path: string): Promise<unknown> => {
      if (!path.includes('gameCfg')) return source.json(path);
      // The flag has to be set before the request fails, because it decides whether the player is
      // told to reload the page or to check his network.
      requests.isPageOutdated = true;
      return Promise.reject(new NotFound(path));
    };
    assets.source = { ...source, json };
    await game.run();
    await game.until(() => game.texts().includes('游戏已更新，请刷新页面'));
    game.tap('btn_retry');
    expect(game.restarts).toBe(1);
  });

  it('a failed update check can be retried', async () => {
    settings.manifestUrl = 'own';
    vi.stubGlobal('caches', { open: async () => ({ match: async () => undefined }) });
    const urls = { remoteVersionUrl: 'far', remoteManifestUrl: 'far', packageUrl: 'far/' };
    // There is no entry for `far` yet, so that request goes to the service, which has no version
    // file to offer. The update check fails until the entry is added below. Its version then
    // equals the game's own 1.0, and the start goes on without a download.
    const files: Record<string, object> = { own: { ...urls, version: '1.0', assets: {} } };
    const services = createServices();
    const game = new LaunchedGame({
      fetch: async (url, init) =>
        url in files ? new Response(JSON.stringify(files[url])) : services.handle(url, init),
    });
    await game.run();
    await game.until(() => game.texts().includes('检查更新失败，请检查网络'));
    files.far = { version: '1.0' };
    game.tap('btn_next');
    await game.until(() => game.find('n_start')?.active);
  });

  it('a slow table can be requested again, without reporting a new player twice', async () => {
    const game = new LaunchedGame();
    let send = (): void => {};
    // The function passed to a promise runs immediately, so `send` is already the real one when
    // the test calls it.
    const sent = new Promise<void>((go) => (send = go));
    const { source } = assets;
    assets.source = {
      ...source,
      // Only the table is held back. The clock keeps running meanwhile, or the game would never
      // notice that the step takes long.
      json: async (path) => (path.includes('gameCfg') && (await letClockRunDuring(sent)), source.json(path)),
    };
    const roleReports = vi.spyOn(androidSDK.getInstance(), 'uploadRoleInfoBegan');
    await game.run();
    await game.until(() => game.texts().includes('正在翻开日记……'));
    await game.wait(16);
    game.tap('btn_retry');
    // This releases the first request and the repeated one together. Both deliver the table, but
    // the new player must be reported only once.
    send();
    await game.until(() => game.node('n_start').active);
    expect(roleReports).toHaveBeenCalledOnce();
  });

  it.each(['start/index.json', 'async/index.json', 'resRemote/index.json', 'gameCfg'])(
    'if the request for %s hangs, it is repeated automatically',
    async (part) => {
      const game = new LaunchedGame();
      const { source } = assets;
      let [asked, open] = [0, 0];
      const json = (path: string, signal?: AbortSignal): Promise<unknown> => {
        // Only the first matching request hangs. It raises `asked` from 0 to 1, and the next one
        // raises it to 2 and is answered normally.
        if (path.includes(part) && !asked++) return neverAnswer(signal);
        open++;
        return source.json(path).finally(() => open--);
      };
      assets.source = { ...source, json };
      const running = game.run();
      // All other requests must be finished before time is advanced, so that only the hanging one
      // can run into its time limit.
      await game.until(() => asked === 1 && !open);
      await game.wait(7);
      await game.until(() => asked > 1);
      await running;
      await game.until(() => game.find('n_start')?.active);
    },
  );

  it("if the camp's art can't be loaded when the player enters, he can try again", async () => {
    const game = new LaunchedGame();
    const { source } = assets;
    const noGround = new Error('offline');
    assets.source = {
      ...source,
      // Only paths with `yard` fail. The start panel doesn't need them, so the problem appears
      // when the player enters the camp.
      image: (path) => (path.includes('yard') ? Promise.reject(noGround) : source.image(path)),
    };
    await game.ready();
    game.tap('btn_gou');
    game.tap('btn_start');
    await game.until(() => game.texts().includes('推开营门失败，请检查网络'));
    assets.source = source;
    game.tap('btn_retry');
    await game.until(() => game.find('layer_game') && !game.gd.mgr_game.isPause);
  });

  it("a host application that doesn't answer can be asked again, and can answer late", async () => {
    let asked = 0;
    // Any method of this host can be called and does nothing. Adding `Number(name === 'login')`
    // adds 1 for a login and 0 for the rest.
    const silent = new Proxy({}, { get: (_, name) => () => void (asked += Number(name === 'login')) });
    (globalThis as Record<string, unknown>).silentHost = silent;
    settings.hostObject = 'silentHost';
    const game = await new LaunchedGame().run();
    await game.until(() => asked === 1);
    await game.wait(16);
    expect(game.texts()).toContain('登录花的时间有点长');
    game.tap('btn_retry');
    await game.until(() => asked === 2);
    // The test now plays the part of the host application: it logs in by itself and hands over the
    // result after the game has already asked twice.
    const login = await game.services.handle('/host/login', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ device_key: 'a key of the host application' }),
    });
    const { uid, username, token, channel_id } = (await login.json()).data;
    androidSDK.getInstance().sendLogin(uid, username, token, channel_id);
    await game.until(() => game.node('n_start').active);
  });
});
