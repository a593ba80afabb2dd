/*
 * Checks how oil, workshop income and the daily reset follow the clock, and what refilling oil
 * costs. Most tests start through bootIncome, which writes timestamps relative to serverTime into
 * the save and attaches only IdleIncome to a bare node. Time then moves in two ways: game.step and
 * game.wait run frames, while adding to game.now makes the clock jump without frames, as when a
 * phone sleeps. After such a jump, some tests emit onReturnShow to wake the page. The refilling
 * tests boot without this helper and work with the layer_addRes window.
 */
import { describe, expect, it } from 'vitest';
import { claimBattlePass } from '../../src/center/actions/offers';
import { trackKind } from '../../src/center/rewardTracks';
import { defines, enums } from '../../src/configs';
import { director, env, Node } from '../../src/engine';
import { IdleIncome } from '../../src/views/hud/day/idleIncome';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const { campMonWave, camp, outMap } = enums.uiWindowType;
const { oil } = enums.topValueType;

/**
 * Starts only the part of the HUD that pays income over time. `prepare` sets what an earlier session has left in the
 * save.
 */
async function bootIncome(prepare: GameOptions['prepare'], options: GameOptions = {}): Promise<TestGame> {
  // This prepare comes after the spread, so it replaces one passed in options. The test's own
  // prepare runs after the counters are set to zero and can therefore overwrite them.
  const game = await boot({
    ...options,
    prepare(gd) {
      Object.assign(gd.netData, { food: 0, gold: 0, material: 0, bullet: 0 });
      prepare?.(gd);
    },
  });
  const hud = new Node('hud');
  hud.addComponent(IdleIncome);
  game.node('Canvas').addChild(hud);
  // Wait until the server's time has arrived.
  for (let i = 0; i < 20; i++) {
    // game.step isn't awaited, so promise callbacks would never get a turn between frames.
    // Yielding before each frame lets the answer with the server's time come through.
    await new Promise((go) => setImmediate(go));
    game.step();
  }
  return game;
}

describe('oil', () => {
  // The columns are the oil in the save, the minutes since the last recovery, the oil expected
  // after the start, and the time until the next point, where 0 skips that check. In the first
  // row, 17 minutes at one point per 5 minutes give 3 points, and the remaining 2 minutes leave 3
  // to wait. In the second, 28 + 3 is cut to 30. In the last, the timestamp lies an hour in the
  // future, so a full 5 minutes must pass.
  it.each([
    ['regenerates for the elapsed time, and keeps the remainder', 20, 17, 23, 3 * MINUTE],
    ['stops regenerating when storage is full', 28, 17, 30, 0],
    ["isn't reduced if there is more than storage can hold", 35, 17, 35, 0],
    ['regenerates from now on if the clock was set back', 20, -60, 20, 5 * MINUTE],
  ])('%s', async (_, had, minutes, has, next) => {
    const game = await bootIncome(({ netData, serverTime }) => {
      netData.oil = had;
      netData.lastRecoveryTime = serverTime - minutes * MINUTE;
    });
    const { netData } = game.gd;
    expect(netData.oil).toBe(has);
    if (!next) return;
    // Stops 2 seconds before the point is due and then goes 2 seconds past it. For the first row,
    // that is 178 seconds and then 182.
    game.step(next / 1000 - 2);
    expect(netData.oil).toBe(has);
    game.step(4);
    expect(netData.oil).toBe(has + 1);
  });

  it("doesn't regenerate retroactively when the player buys more storage", async () => {
    // At one point per 5 minutes, 48 hours would be 576 points if they were counted against the
    // new, higher limit.
    const game = await bootIncome(({ netData, serverTime }) => {
      Object.assign(netData, { oil: 30, lastRecoveryTime: serverTime - 48 * HOUR });
    });
    const { gd } = game;
    gd.sendPayRewards(defines.monthCardList[1]);
    // Without a higher limit, oil would stay at 30 anyway and the last check would prove nothing.
    expect(gd.getMaxOil()).toBeGreaterThan(30);
    gd.emit('onReturnShow');
    await game.wait(2);
    expect(gd.netData.oil).toBe(30);
  });

  it('regenerates while the phone is asleep', async () => {
    const game = await bootIncome(({ netData, serverTime }) => {
      Object.assign(netData, { oil: 10, lastRecoveryTime: serverTime });
    });
    // One minute of frames and 12 minutes of sleep make 13 minutes, which is 2 points and a
    // remainder of 3 minutes. The third point is then due after 2 more minutes, so the test looks
    // shortly before and shortly after that moment.
    game.step(60);
    game.now += 12 * MINUTE;
    game.gd.emit('onReturnShow');
    await game.until(() => game.gd.netData.oil === 12);
    game.step(2 * 60 - 3);
    expect(game.gd.netData.oil).toBe(12);
    game.step(5);
    expect(game.gd.netData.oil).toBe(13);
  });

  it("from a whole night isn't lost if the network connection returns late", async () => {
    let isOnline = true;
    // Answers with the current clock, as the server would, or fails like a lost connection.
    const fetch = async (): Promise<Response> => {
      if (!isOnline) throw new Error('offline');
      return Response.json({ code: 0, data: env.now() });
    };
    const lowOil: GameOptions['prepare'] = ({ netData, serverTime }) =>
      Object.assign(netData, { oil: 10, lastRecoveryTime: serverTime });
    const game = await bootIncome(lowOil, { fetch });
    isOnline = false;
    game.now += 8 * HOUR;
    game.gd.emit('onReturnShow');
    await game.wait(6 * 60);
    isOnline = true;
    await game.wait(20);
    // The minutes of play alone would add only one or two points to the 10, so full storage shows
    // that the eight hours were counted after the connection came back.
    expect(game.gd.netData.oil).toBe(game.gd.getMaxOil());
  });

  it('regenerates at the same speed if the game runs three times as fast', async () => {
    const game = await bootIncome(({ netData, serverTime }) => {
      Object.assign(netData, { oil: 10, lastRecoveryTime: serverTime });
    });
    director.speed = 3;
    // If regeneration followed the speed of the game, 4.9 minutes would count as 14.7 and already
    // give 2 points.
    game.step(4.9 * 60);
    expect(game.gd.netData.oil).toBe(10);
    game.step(0.2 * 60);
    expect(game.gd.netData.oil).toBe(11);
  });

  it('regenerates even if storage was never full', async () => {
    // A lastRecoveryTime of 0 means that no start has been recorded. Read as a real timestamp, it
    // would fill the storage at once instead of giving one point after 5 minutes.
    const game = await bootIncome(({ netData }) => Object.assign(netData, { oil: 10, lastRecoveryTime: 0 }));
    game.step(5 * 60 + 2);
    expect(game.gd.netData.oil).toBe(11);
  });
});

describe('the workshops', () => {
  // The sums expected below follow from these two: campBuild_3 pays 10 food an hour for at most 4
  // hours, and campBuild_4 pays 100 gold an hour for at most 8.
  const workshops: GameOptions['prepare'] = (gd) => {
    gd.addCampBuild('campBuild_3', 1, 1, 3, 10);
    gd.addCampBuild('campBuild_4', 10, 1, 4, 100);
  };

  it('pay for the time when the game was closed, up to the limit of each workshop, and show the income', async () => {
    const game = await bootIncome((gd) => {
      workshops(gd);
      // The active card adds 5%, which turns 10 and 100 an hour into 10.5 and 105.
      gd.netData.normalMonthCard.getState = true;
      gd.netData.lastWorkRewardTime = gd.serverTime - 30.5 * HOUR;
    });
    const { netData, serverTime } = game.gd;
    expect([netData.food, netData.gold, netData.material]).toEqual([4 * 10.5, 8 * 105, 0]);
    // Only full hours are used up, so half an hour stays on the account. A precision of -4 allows
    // a difference of 5 seconds.
    expect(serverTime - netData.lastWorkRewardTime).toBeCloseTo(0.5 * HOUR, -4);
    await game.until(() => game.find('layer_leaveTimeReward'), 'income');
    expect(game.texts()).toEqual(expect.arrayContaining(['+42', '+840', '+0']));
  });

  it('pay the same whether the phone was asleep or the game was closed', async () => {
    const game = await bootIncome((gd) => {
      workshops(gd);
      gd.netData.lastWorkRewardTime = gd.serverTime;
    });
    game.gd.mgr_game.curUiWindow = camp;
    game.now += 30.5 * HOUR;
    game.gd.emit('onReturnShow');
    await game.until(() => game.find('layer_leaveTimeReward'), 'income');
    // Two more seconds of frames would reveal a second payment for the same hours.
    game.step(2);
    expect([game.gd.netData.food, game.gd.netData.gold]).toEqual([4 * 10, 8 * 100]);
  });

  it('start when the first one is built, and pay for all hours of a sortie together when it ends', async () => {
    const game = await bootIncome(undefined);
    const { gd } = game;
    const ticks: number[] = [];
    // Collects only events that carry an amount, so each entry in ticks is one announced payment.
    gd.mgr_event.on('onUpdateWorkReward', ({ addRewardNum }) => void (addRewardNum && ticks.push(addRewardNum)), {});
    expect(gd.netData.lastWorkRewardTime).toBe(0);
    workshops(gd);
    // The first hour begins when the server's time arrives.
    await game.wait(0.5);
    gd.mgr_game.curUiWindow = outMap;
    game.now += 2 * HOUR;
    game.step(1);
    expect(gd.netData.food).toBe(0);
    gd.mgr_game.curUiWindow = camp;
    await game.until(() => gd.netData.food);
    game.step(2);
    // Two hours give 2 × 10 food and 2 × 100 gold, announced as a single payment of 2 hours and
    // not as two payments of one.
    expect([gd.netData.food, gd.netData.gold, ticks]).toEqual([20, 200, [2]]);

    // The workshops also pay while the camp is under attack.
    gd.mgr_game.curUiWindow = campMonWave;
    game.now += HOUR;
    await game.until(() => gd.netData.food > 20);
    // The hour during the attack is paid without another announcement.
    expect(ticks).toEqual([2]);
  });
});

it('a new day begins once even if the player never closes the game, but never during a fight', async () => {
  const game = await bootIncome((gd) => {
    const now = gd.serverTime;
    // The card is active and its reward has already been claimed today. A new day shows in isGet
    // going back to false.
    Object.assign(gd.netData.normalMonthCard, { getState: true, isGet: true, getRecord: now, lastRecord: now });
  });
  const { gd } = game;
  const card = gd.netData.normalMonthCard;
  gd.mgr_game.curUiWindow = outMap;
  game.now += 24 * HOUR;
  await game.wait(12);
  expect(card.isGet).toBe(true);
  gd.mgr_game.curUiWindow = camp;
  await game.wait(12);
  expect([card.getState, card.isGet]).toEqual([true, false]);
  // Claims the reward again. If the day began a second time, isGet would be reset once more.
  card.isGet = true;
  await game.wait(12);
  expect(card.isGet).toBe(true);
});

describe('refilling', () => {
  it('oil shows where earned oil can be claimed or, if there is none, that oil regenerates', async () => {
    const game = await boot({ prepare: ({ netData }) => Object.assign(netData, { oil: 0, surviveDay: 7 }) });
    const { gd } = game;
    // Opens the window anew for each question and waits until it has closed, so that no text of
    // the previous state is read.
    const said = async (): Promise<string> => {
      gd.open('layer_addRes', oil);
      await game.until(() => game.find('layer_addRes'));
      game.step(0.2);
      const text = game.text('lbl_free');
      game.tap('btn_close');
      await game.until(() => !game.find('layer_addRes'));
      return text;
    };
    expect(await said()).toBe('每5分钟自动恢复1点');
    gd.netData.liveness.dailyL = 60;
    expect(await said()).toBe('日常里有5点等你领');
    gd.addPassCheckPoint(5);
    // The daily reward is still unclaimed here, so the battle pass is named first if both have
    // oil.
    expect(await said()).toBe('通行证里有10点等你领');
    claimBattlePass(gd, [{ track: trackKind.free, goal: 1 }]);
    gd.updayilyGetRecord(2);
    expect(await said()).toBe('每5分钟自动恢复1点');
  });

  it('costs more with every purchase on the same day, up to a limit', async () => {
    const game = await boot({ prepare: ({ netData }) => Object.assign(netData, { gem: 900, oil: 3 }) });
    const { gd } = game;
    gd.open('layer_addRes', oil);
    await game.until(() => game.find('layer_addRes'));
    game.step(0.2);
    const { gemCost, gemAddCost, gemAddMaxNum, gemRes } = gd.mgr_table.getT_addResConfig()[oil];
    const prices: number[] = [];
    for (let i = 0; i < 7; i++) {
      prices.push(Number(game.text('lbl_gemCost')));
      game.tap('btn_get');
      // A purchase ends in one of two messages: the reward window, or the notice that there aren't
      // enough gems.
      await game.until(() => game.texts().includes('点击继续') || game.texts().includes('钻石不足'));
      if (game.find('layer_commonGet')) game.tap('layer_commonGet/n_bg');
    }
    // The price stops rising after the sixth purchase, so the seventh shows the same number. Only
    // six are paid for, because the gems don't suffice for the seventh.
    expect(prices).toEqual([0, 1, 2, 3, 4, 5, 5].map((n) => gemCost + gemAddCost * Math.min(n, gemAddMaxNum)));
    const paid = prices.slice(0, 6).reduce((sum, price) => sum + price, 0);
    expect([gd.netData.gem, gd.netData.oil]).toEqual([900 - paid, 3 + 6 * gemRes]);
    expect(gd.netData.dayTaskLoad[enums.dayTaskType.getOil].targetNum).toBeGreaterThan(0);
    game.tap('btn_close');
    // A count above zero would mean that a closed window still keeps the game paused.
    expect(gd.mgr_game.pauseGameNum).toBe(0);
  });
});
