/*
 * Runs a whole game on a fake device and checks when a change reaches the device's storage and
 * when it reaches the account service. Before each test a save with 100 gold is stored, the game
 * is launched into the camp, and the list of uploads is emptied. The tests then change gold
 * through `earn`, move time on with `device.play`, and compare the stored and uploaded saves. Some
 * tests replace `env.storage.set` to interrupt or refuse writes, then launch again to see which
 * save survives.
 */
import { createHmac } from 'node:crypto';
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { makeTabOwner, parseSave } from '../../src/center/record/store';
import { applySettings, enums } from '../../src/configs';
import { env, Node, Skeleton } from '../../src/engine';
import { FakeDevice, saveOf } from './fakeDevice';

const NAME = 'wunpa2_gd_data';
let device: FakeDevice;
let gd: GD;
/** Saves that were uploaded to the account service, and whether the service accepts them. */
let uploads: string[];
let isAccepted: boolean;
/**
 * The default is evaluated on each call, so `gold()` reads what is stored at that moment, while
 * `gold(save)` reads an uploaded text. The result is undefined if nothing can be parsed.
 */
const gold = (text = device.storage.get(NAME)): number | undefined => parseSave(text ?? '')?.netData.gold;

function earn(n: number): void {
  gd.netData.gold += n;
  gd.sendNetData();
}

/** Restarts the game in the camp with the save on the device. */
async function resume(): Promise<void> {
  gd = await device.launch();
  gd.vornRequsetDt_req = (save, done) => {
    uploads.push(save);
    // `isAccepted` is read when an upload arrives, so a test can change the answer between two
    // uploads.
    done(isAccepted);
  };
  device.enterCamp(gd);
  gd.mgr_game.isPause = false;
}

beforeEach(async () => {
  device = new FakeDevice();
  uploads = [];
  isAccepted = true;
  device.storage.set(NAME, JSON.stringify(saveOf(device.hubBeforeInit(), { gold: 100 })));
  await resume();
  // Lets uploads caused by the start itself happen, since they may take up to 30 s. The tests can
  // then count from zero.
  device.play(31);
  uploads.length = 0;
});

describe('a change', () => {
  it('is saved on the device within 2 s and uploaded within 30 s, and nothing is written without a change', () => {
    const before = device.storage.get(NAME);
    device.play(60);
    expect(device.storage.get(NAME)).toBe(before);
    expect(uploads).toEqual([]);

    earn(1);
    device.play(2);
    expect(gold()).toBe(101);
    // 2 + 28 = 30 s have now passed since the change, which is the limit for the upload.
    device.play(28);
    expect(uploads.map((save) => gold(save))).toEqual([101]);
    expect(uploads[0]).toBe(device.storage.get(NAME));
  });

  it('during a sortie is saved at its end, and a change during the tutorial stays on the device', () => {
    gd.setIsSaveCache(false);
    earn(1);
    // 40 s is longer than both limits, so gold that is still 100 shows that saving is suspended
    // and not just late.
    device.play(40);
    expect(gold()).toBe(100);
    gd.setIsSaveCache(true);
    device.play(1.5);
    expect([gold(), uploads.length]).toEqual([101, 1]);

    gd.isNewGuide = true;
    earn(1);
    gd.sendSpecialSave();
    device.play(60);
    expect([gold(), uploads.length]).toEqual([102, 1]);
  });

  it('is uploaded again if the service rejects it', () => {
    isAccepted = false;
    earn(1);
    // Stops at the first upload, which has been rejected by then. Only later uploads are accepted,
    // so exactly two also means that an accepted save isn't sent again.
    while (!uploads.length) device.play(1);
    isAccepted = true;
    device.play(90);
    expect(uploads).toHaveLength(2);
  });

  it('is uploaded sooner after a draw, and immediately if it is especially valuable', () => {
    earn(1);
    gd.sendSpecialSave();
    device.play(10);
    expect(uploads).toHaveLength(1);
    earn(1);
    gd.emit('startSpecialStorage');
    device.play(1);
    expect(uploads.map((save) => gold(save))).toEqual([101, 102]);
  });
});

describe('a game that is killed', () => {
  // Each save is written twice. The game is killed before, during or after one of these writes.
  const moments = [0, 1].flatMap((write) => [0, 0.5, 1].map((part) => [write, part] as const));
  it.each(moments)('during write %i, with %d of it completed, still has a complete save', async (write, part) => {
    const { set } = env.storage;
    let writes = 0;
    env.storage.set = (name, text) => {
      // A killed game can't write any more, so everything after the interrupted write is dropped.
      if (writes > write) return;
      const end = writes++ === write ? text.length * part : text.length;
      // With a part of 0 nothing is stored at all, and the previous text stays in place.
      if (end) set(name, text.slice(0, end));
    };
    earn(1);
    device.play(2);
    await resume();
    // The new gold survives if at least one write was completed: the first one when the second is
    // interrupted, or the interrupted one itself if its part is 1. Otherwise the untouched copy
    // still has 100.
    expect(gd.netData.gold).toBe(write === 1 || part === 1 ? 101 : 100);
  });
});

test('a game that is repeatedly killed during a write loses at most 2 s of progress', async () => {
  const killAt = (write: number): void => {
    const { set } = env.storage;
    let writes = 0;
    env.storage.set = (name, text) => {
      // Writes before the chosen one are stored whole, because `slice(0, undefined)` keeps the
      // full text. The chosen one is cut in half.
      if (writes <= write) set(name, text.slice(0, writes++ < write ? undefined : text.length / 2));
    };
  };
  // The kills hit the first and the second write in mixed order, so a launch has to cope with
  // damage left by earlier rounds.
  for (const write of [1, 0, 1, 1, 0, 0]) {
    killAt(write);
    const before = gd.netData.gold;
    earn(1);
    device.play(2);
    await resume();
    expect(gd.netData.gold).toBeGreaterThanOrEqual(before);
  }
});

test.each([0, 1, 2, 3])(
  'no progress is lost if the player leaves the game %i frames after a write has begun',
  (frames) => {
    earn(1);
    while (!gd.saving) device.play(0.1);
    device.play(frames * 0.1);
    earn(1);
    // The second coin was earned after the write had begun, so hiding the game must save it at
    // once, without another frame.
    gd.emit('onReturnHide');
    expect(gold()).toBe(102);
    // The write that was under way must not put its older state, with 101 gold, back afterwards.
    device.play(0.5);
    expect(gold()).toBe(102);
  },
);

test("a save isn't delayed by the next one, even if frames take seconds", () => {
  earn(1);
  const got: (number | undefined)[] = [];
  gd.writeInSteps((save) => got.push(gold(save)));
  // Leaves the first save unfinished when the second is requested. No frame is played here, so
  // both callbacks must be called within these calls.
  gd.writeNextStep();
  earn(1);
  gd.writeInSteps((save) => got.push(gold(save)));
  expect([gold(), got]).toEqual([102, [102, 102]]);
});

test('if the device refuses a save, the previous save is kept and the game tries again', () => {
  const { set } = env.storage;
  env.storage.set = () => {
    throw new Error('full');
  };
  earn(1);
  device.play(3);
  expect(gold()).toBe(100);
  env.storage.set = set;
  device.play(3);
  expect(gold()).toBe(101);
});

describe('saving stops, and the player sees the reason,', () => {
  it.each<[string, string, () => void]>([
    ['when the player is banned', 'layer_ban', () => gd.dealReturnCode({ code: 5, data: { user_id: 9 } })],
    [
      'when the account is used on another device',
      enums.banTip.unusualTip,
      () => {
        gd.ad = { ...gd.ad, hasServices: true };
        gd.VKServerToken = (done) => done(51, true);
        device.play(5);
      },
    ],
    [
      "when the art for a fight can't be loaded",
      enums.banTip.networkError,
      () => {
        gd.mgr_game.curUiWindow = enums.uiWindowType.outMap;
        gd.mgr_res.getSpine('mon_1', new Node().addComponent(Skeleton), 'mon/', 2);
      },
    ],
  ])('%s', async (_, notice, stop) => {
    /** Names of the opened screens, and their arguments. */
    const opened: string[] = [];
    // Arguments are recorded along with names because a notice can be either a screen, such as
    // `layer_ban`, or a text passed to a screen.
    gd.on('onShowUI', ({ name, args = [] }) => void opened.push(name, ...(args as string[])));
    stop();
    await vi.waitFor(() => expect(opened).toContain(notice));
    expect(gd.mgr_game.isPause).toBe(true);

    uploads.length = 0;
    earn(1);
    gd.emit('autoServerDt');
    device.play(60);
    expect([gold(), uploads.length]).toEqual([100, 0]);
  });
});

test.each([true, false])("an old tab doesn't overwrite the progress of a newer tab (hidden: %s)", (isHidden) => {
  if (isHidden) gd.emit('onReturnHide');
  device.now += 60_000;
  // From here on the test acts as the newer tab: it takes over the save and stores 500 gold, while
  // `gd` remains the old tab.
  makeTabOwner(NAME);
  device.storage.set(NAME, JSON.stringify(saveOf(gd, { gold: 500 })));
  earn(1);
  gd.emit(isHidden ? 'onReturnShow' : 'autoServerDt');
  device.play(40);
  expect([gold(), uploads.length, gd.mgr_game.isPause]).toEqual([500, 0, true]);
});

test('a player who starts over stays a new player, even if the service still has the old save', async () => {
  isAccepted = false;
  const old = saveOf(gd, { gold: 100 });
  device.now += 1000;
  gd.clearCacheDB();
  // The new start is sent to the service at once, even though this upload is rejected.
  expect(uploads).toHaveLength(1);
  earn(5);
  device.play(60);
  expect(gold()).toBe(0);

  // The service offers the old save with 100 gold, and the empty one on the device has to win.
  gd = await device.launch(old);
  expect(gd.netData).toMatchObject({ gold: 0, isNew: true });
});

test("a save is signed with a digest, and the key isn't stored anywhere", () => {
  applySettings({ signingKey: 'swordfish' });
  gd.writeLocalSave();
  applySettings({ signingKey: '' });
  const { netData, hm } = parseSave(device.storage.get(NAME)!)!;
  // The signature covers this exact text, so `netData` must serialise to the same JSON after
  // parsing as it did when it was signed. Of the 40 hex digits of the digest, the first 5 are cut
  // off.
  const text = `mid:1&uid:1&key:swordfish&data:${JSON.stringify(netData)}`;
  expect(hm).toBe(createHmac('sha1', 'swordfish').update(text).digest('hex').slice(5));
  expect([...device.storage.values(), ...device.errors].join()).not.toContain('swordfish');
});
