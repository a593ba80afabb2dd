/*
 * Plays whole game sessions and checks which gems survive saving, hiding, lost connections and
 * progress from a second phone. The tests share game and storage, which are rebuilt with 100 saved
 * gems before each one. Launching again with the same storage means returning on the same phone,
 * and passing on the same services keeps the same server data. Local saves are read straight from
 * storage, while the server's copy shows in what a later launch loads. The order of rewards, time
 * steps and hiding matters, because it decides which saves have happened by the time of a check.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { parseSave } from '../../src/center/record/store';
import { enums } from '../../src/configs';
import { assets, Node, Skeleton } from '../../src/engine';
import { Player } from '../services/player';
import { LaunchedGame } from './launch';

const { gem } = enums.topValueType;
/**
 * The JSON under this key has a current field, which the tests send as the device key to log in to
 * the same account elsewhere.
 */
const ACCOUNTS = 'hostAccounts';

let storage: Map<string, string>;
let game: LaunchedGame;
/**
 * Reads the stored save instead of the running game, so an expectation proves that the gems were
 * written and not merely counted in memory.
 */
const savedGems = (): number | undefined => parseSave(storage.get(game.gd.cacheName) ?? '')?.netData.gem;

/** Each test starts in the camp after the tutorial, with everything saved. */
beforeEach(async () => {
  storage = new Map();
  game = await new LaunchedGame({ storage }).enter();
  await game.until(() => game.find('ui_gameTop'));
  game.gd.doneAllGuide();
  // This is the baseline of the gem checks: a reward of 7 makes 107, so reading 100 later means
  // that the reward wasn't stored.
  game.gd.addTopValue(100, gem);
  // 31 s is longer than both save delays, 2 s for the phone and 30 s for the server, so both
  // copies hold the 100 gems.
  await game.wait(31);
});

it("gems are saved on the phone after 2 s, and available on the player's other phone after 30 s", async () => {
  const { services } = game;
  // The other phone gets the account entry but no local save, so its gems have to come from the
  // shared services.
  const onOther = async (): Promise<number> => {
    const other = new Map([[ACCOUNTS, storage.get(ACCOUNTS)!]]);
    return (await new LaunchedGame({ storage: other, services }).ready()).gd.netData.gem;
  };
  game.gd.addTopValue(7, gem);
  game.step(2);
  expect(savedGems()).toBe(107);
  // 2 + 28.1 = 30.1 s, just past the 30 s after which the server should have the reward.
  game.step(28.1);
  // The upload is asynchronous, so the other phone may load only after the flag has cleared.
  await game.until(() => !game.gd.isWaitServerSave);
  expect(await onOther()).toBe(107);
});

it('the latest reward is saved when the player leaves the game', () => {
  game.gd.addTopValue(7, gem);
  // No time passes after the reward, so no timer can have saved it. Hiding must write it
  // synchronously, since the next line doesn't wait.
  game.hide();
  expect(savedGems()).toBe(107);
});

it("offline progress is kept, even if the phone's clock was set back meanwhile", async () => {
  const { services } = game;
  const { now } = game;
  // The mock sits on the object that the next launch shares, so it must be restored before that
  // launch can log in.
  const offline = vi.spyOn(services, 'handle').mockRejectedValue(new Error('offline'));
  // With the clock a day back, a new save can look older than the server's copy. Comparing times
  // alone could then discard the 7 gems.
  game.now -= 24 * 3_600_000;
  game.gd.addTopValue(7, gem);
  game.step(3);
  game.hide();
  offline.mockRestore();
  const later = await new LaunchedGame({ storage, services, now: now + 60_000 }).ready();
  expect(later.gd.netData.gem).toBe(107);
});

it('the game can continue with an incomplete save', async () => {
  const { services } = game;
  const { cacheName } = game.gd;
  const save = parseSave(storage.get(cacheName)!)!;
  // One missing object and one missing number: the valid 100 gems must stay, while gold falls back
  // to 0 and the level to 1.
  Object.assign(save.netData, { playerInfo: null, gold: null });
  storage.set(cacheName, JSON.stringify(save));
  const { netData } = (await new LaunchedGame({ storage, services }).ready()).gd;
  expect([netData.gem, netData.gold, netData.playerInfo.level]).toEqual([100, 0, 1]);
});

it("if the operator's settings can't be loaded, the player's event items and arena records are kept", async () => {
  const { services, gd } = game;
  // These are the live objects of the running game, so changing them changes what writeLocalSave
  // stores.
  const { turnTableInfo, openBoxTwoInfo, openBlindBoxDt, pvpModeDt } = gd.netData;
  Object.assign(turnTableInfo, { drawCoin: 9 });
  Object.assign(openBoxTwoInfo, { keyNum: 8 });
  Object.assign(openBlindBoxDt, { itemNum: 7 });
  Object.assign(pvpModeDt, { getRewardSeason: [1] });
  Object.assign(gd.netData, { pvpShopLimit: { 3: 1 } });
  gd.writeLocalSave();
  const { now } = game;
  // The request succeeds here, but the answer carries a version and no settings, unlike cut, where
  // the request itself fails.
  const nothing = (): Response => Response.json({ code: 0, data: { version: '1.1.0' } });
  const cut = (): Response => {
    throw new Error('cut');
  };
  // With null, the settings request goes to the services as usual. That round comes last to show
  // that a normal launch also finds the items after the two failed ones.
  for (const answer of [cut, nothing, null]) {
    const fetch = async (url: string, init?: RequestInit): Promise<Response> =>
      answer && url.endsWith('/api/getGameConfigList') ? answer() : services.handle(url, init);
    game = await new LaunchedGame({ storage, services, now, fetch }).ready();
    expect(game.gd.netData).toMatchObject({
      turnTableInfo: { drawCoin: 9 },
      openBoxTwoInfo: { keyNum: 8 },
      openBlindBoxDt: { itemNum: 7 },
      pvpModeDt: { getRewardSeason: [1] },
      pvpShopLimit: { 3: 1 },
    });
    // Each round loads what the previous one wrote, so an item dropped in one launch would be
    // missing from the next as well.
    game.gd.writeLocalSave();
  }
});

/** Hides the game while the player continues on another phone. */
async function playOnOtherPhone(): Promise<void> {
  const { gd, services } = game;
  game.hide();
  const other = new Player(services);
  await other.logIn(JSON.parse(storage.get(ACCOUNTS)!).current);
  const played = parseSave(storage.get(gd.cacheName)!)!;
  // The uploaded copy is stamped 1 s after the phone's clock and is thus newer than its local
  // save. 500 can't be mistaken for the phone's own 100 or 107.
  Object.assign(played.netData, { gem: 500, netDataDtTime: game.now + 1000 });
  await other.call('/api/updateUserResource', { resource: JSON.stringify(played) });
  game.now += 3_600_000;
}

it.each<[string, () => void]>([
  ['', () => {}],
  [', even if it tries to save immediately', () => game.gd.emit('startSpecialStorage')],
  [', even if it confirms a purchase', () => game.gd.vorn_confirmPurchase('order')],
])("a phone that returns from the background doesn't overwrite progress from another phone%s", async (_, save) => {
  const { gd, services } = game;
  await playOnOtherPhone();
  game.show();
  // The phone still holds its old 100 gems here, so any save before it notices the other phone
  // would write an outdated 107.
  gd.addTopValue(7, gem);
  save();
  game.step(4);
  await game.until(() => game.texts().includes(enums.banTip.unusualTip));
  // A relaunch on the same storage shows which copy won. 107 would mean that the outdated progress
  // replaced the 500 gems.
  expect((await new LaunchedGame({ storage, services, now: game.now }).ready()).gd.netData.gem).toBe(500);
});

it("a phone that waited at the start panel and then continues offline doesn't overwrite progress from another phone", async () => {
  const { services, now } = game;
  // This launch stops at the start panel with 100 gems already loaded, before the other phone
  // plays.
  game = await new LaunchedGame({ storage, services, now }).ready();
  await playOnOtherPhone();
  game.show();
  const offline = vi.spyOn(services, 'handle').mockRejectedValue(new Error('offline'));
  game.tap('btn_start');
  await game.until(() => game.find('layer_game'));
  // 8 s leaves room for local saves, which mustn't win once the connection is back.
  await game.wait(8);
  offline.mockRestore();
  await game.until(() => game.texts().includes(enums.banTip.unusualTip));
  expect((await new LaunchedGame({ storage, services, now: game.now }).ready()).gd.netData.gem).toBe(500);
});

it.each<[string, string, number, string, number]>([
  ['be kept', 'btn_own', 700, 'opened the game', 0],
  ['be discarded', 'btn_other', 500, 'opened the game', 0],
  ['be kept', 'btn_own', 700, 'played for longer', 900],
])(
  'offline progress can %s (with %s, leaving %i gems) if the player has meanwhile %s on another phone',
  async (...row) => {
    const [, button, gems, , kills] = row;
    const { services, gd } = game;
    const other = new Player(services);
    // The other phone's progress branches off here, before the offline reward, so both sides have
    // changes that the other lacks.
    const played = parseSave(storage.get(gd.cacheName)!)!;
    const offline = vi.spyOn(services, 'handle').mockRejectedValue(new Error('offline'));
    // 100 + 600 = 700 gems on this phone, against 500 on the other.
    gd.addTopValue(600, gem);
    // 300 kills here compare with 0 or 900 on the other phone, so the question must appear
    // whichever side has more.
    gd.addKillNumRecord(300);
    game.step(3);
    game.hide();
    offline.mockRestore();
    await other.logIn(JSON.parse(storage.get(ACCOUNTS)!).current);
    Object.assign(played.netData, {
      gem: 500,
      netDataDtTime: game.now + 60_000,
      roleTitleRecordDt: { killNum: kills },
    });
    await other.call('/api/updateUserResource', { resource: JSON.stringify(played) });

    // The first launch must ask which progress to keep. The second must not, because the choice
    // has been saved by then.
    for (const isAsked of [true, false]) {
      game = await new LaunchedGame({ storage, services, now: game.now + 3_600_000 }).run();
      // Waits for whichever panel comes first, so that a missing or unexpected question fails the
      // next check instead of timing out.
      await game.until(() => game.find('n_start')?.active || game.find('n_copies')?.active);
      expect(game.find('n_copies')?.active).toBe(isAsked);
      if (isAsked) game.tap(button);
      await game.until(() => game.find('n_start')?.active);
      expect(game.gd.netData.gem).toBe(gems);
      game.tap('btn_start');
      await game.until(() => game.find('ui_gameTop'));
      // 35 s exceeds the 30 s server delay, so the chosen progress is uploaded before the
      // relaunch.
      await game.wait(35);
    }
  },
);

it("a phone that returns from the background doesn't overwrite progress from another phone, even if it reconnects late", async () => {
  const { gd, services } = game;
  await playOnOtherPhone();
  // The connection is cut before the game is shown, so the phone can't learn of the other progress
  // until it has played for 8 s.
  const offline = vi.spyOn(services, 'handle').mockRejectedValue(new Error('offline'));
  game.show();
  gd.addTopValue(7, gem);
  await game.wait(8);
  offline.mockRestore();
  await game.until(() => game.texts().includes(enums.banTip.unusualTip));
  expect((await new LaunchedGame({ storage, services, now: game.now }).ready()).gd.netData.gem).toBe(500);
});

it.each<[string, () => void]>([
  ['is hidden again', () => game.hide()],
  ['tries to save immediately', () => game.gd.emit('startSpecialStorage')],
])(
  'a phone that returns from the background and %s saves locally, but keeps the old timestamp until the login',
  async (_, save) => {
    const { gd } = game;
    const stamp = (): number | undefined => parseSave(storage.get(gd.cacheName) ?? '')?.netData.netDataDtTime;
    game.hide();
    const old = stamp();
    game.now += 3_600_000;
    game.show();
    gd.addTopValue(7, gem);
    save();
    // Nothing is awaited since the game was shown, so no login can have finished. Keeping the old
    // stamp lets newer progress from another phone still be recognised as newer.
    expect([savedGems(), stamp()]).toEqual([107, old]);
    await game.until(() => stamp()! >= old! + 3_600_000);
  },
);

// The callbacks read game when they run, because beforeEach assigns it long after this table is
// built.
it.each<[string, string, () => unknown]>([
  [
    'a login on another phone',
    enums.banTip.unusualTip,
    () =>
      game.services.handle('/host/login', {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ device_key: JSON.parse(storage.get(ACCOUNTS)!).current }),
      }),
  ],
  [
    "a zombie whose art can't be loaded",
    enums.banTip.networkError,
    () => {
      game.gd.mgr_game.curUiWindow = enums.uiWindowType.campMonWave;
      game.gd.mgr_res.getSpine('nobody', new Node().addComponent(Skeleton), 'mon/', 2);
    },
  ],
])('%s makes the game stop saving and show a message', async (_, notice, happen) => {
  await happen();
  await game.until(() => game.texts().includes(notice));
  game.gd.addTopValue(7, gem);
  // 40 s passes both save delays, so 100 proves that saving has stopped and isn't just late.
  game.step(40);
  expect(savedGems()).toBe(100);
});

it("a fight pauses while a zombie's art can't be loaded, and continues afterwards", async () => {
  const { gd } = game;
  const { mgr_game } = gd;
  mgr_game.curUiWindow = enums.uiWindowType.outMap;
  const { source } = assets;
  const lost = async (): Promise<never> => Promise.reject(new Error('offline'));
  // Replaces just the JSON and image loaders. The original source is put back below to end the
  // outage.
  assets.source = { ...source, json: lost, image: lost };
  let art: unknown;
  gd.gameTool.getSpineByMon_cb(30, (data) => (art = data));
  await game.until(() => mgr_game.isPause);
  await game.wait(30);
  // A pause can be undone, unlike a ban, so isGameBan must stay false even after 30 s without art.
  expect([mgr_game.isPause, gd.isGameBan]).toEqual([true, false]);
  assets.source = source;
  await game.until(() => art);
  expect(mgr_game.isPause).toBe(false);
});

it("a missing prefetched picture doesn't stop the game", async () => {
  const { gd } = game;
  let answer: unknown;
  gd.mgr_game.curUiWindow = enums.uiWindowType.outMap;
  gd.mgr_res.withoutRetry(() => gd.mgr_res.getSpineByCb('nobody', (art) => (answer = art), 'mon/', 2));
  // answer starts as undefined, so null proves that the callback ran and reported the missing
  // picture.
  await game.until(() => answer === null);
  expect(gd.isGameBan).toBe(false);
});

it('if the game has to stop, the latest reward is kept', async () => {
  const { gd } = game;
  gd.addTopValue(7, gem);
  gd.stopGame(enums.banTip.networkError);
  // This reward comes after the stop and mustn't be stored: 107 is right, 114 would be wrong.
  gd.addTopValue(7, gem);
  game.step(3);
  expect(savedGems()).toBe(107);
});

it('nothing is lost if the host application ends the game immediately', async () => {
  const { gd } = game;
  gd.addTopValue(7, gem);
  gd.ad.channel.quitGame();
  // Read without waiting, so quitGame must save before it restarts the game.
  expect([savedGems(), game.restarts]).toEqual([107, 1]);
});
