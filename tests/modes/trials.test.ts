/*
 * Plays the boss trials in a headless game, from the chapter view to the payment, and checks
 * points, attempts, rewards and messages. Fights are shortened by writing the points into mgr_game
 * and calling finishRun, and days pass by moving game.now. The first tests boot the harness and
 * set the state of the trial by hand. The season tests launch the game against services created in
 * the test, which must share its clock, and carry the save from one launch to the next in a common
 * storage map.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { createServices, type Services } from '../../services';
import { springTrialAt } from '../../services/calendar';
import { balanceOf } from '../../src/center/actions/result';
import { enums } from '../../src/configs';
import { applySettings } from '../../src/configs/settings';
import { startRun } from '../../src/center/sorties/start';
import { game as scene } from '../../src/scenes/game';
import type { HeroUnit } from '../../src/views/units/hero/heroUnit';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import { boot, type TestGame } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';

const { topValueType: item, uiWindowType } = enums;
const DAY = 86_400_000;

/**
 * Waits for the camp first, so it can follow a boot or the end of a run directly.
 */
async function chapterView(game: TestGame): Promise<void> {
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  game.gd.mgr_game.setCurUiWindow(uiWindowType.map);
  await game.until(() => game.find('ui_map'), 'chapter view');
  game.step(0.3);
}
/**
 * Each button is awaited before it is tapped, so one call can lead through several screens: a
 * later button may exist only after an earlier tap has opened its layer.
 */
async function tapButtons(game: TestGame, ...buttons: string[]): Promise<void> {
  for (const button of buttons) {
    await game.until(() => game.find(button), button);
    await game.wait(0.5);
    game.tap(button);
    await game.wait(0.2);
  }
}

it('a trial boss is fought for points and can then be swept, but the player must reopen the screen when the boss changes', async () => {
  const game = await boot({
    scene,
    prepare: (gd) => {
      gd.doneAllGuide();
      gd.netData.surviveDay = 60;
    },
  });
  const { gd } = game;
  const { mgr_game, netData } = gd;
  const trial = netData.bossTestDt;
  const parts = (): number => balanceOf(gd, item.propUpLevelItem);
  await chapterView(game);
  await tapButtons(game, 'btn_bossTest', 'ui_bossTest/btn_quick');
  await game.waitForText('0分无法扫荡！');
  // One point below the 50K that the message asks for.
  trial.maxRecordNum = 49_999;
  await game.wait(3);
  await tapButtons(game, 'ui_bossTest/btn_quick');
  await game.waitForText('单次伤害达到50K才能扫荡');
  expect([trial.curUseNum, parts()]).toEqual([5, 0]);
  // Reset, so that the 350,000 expected after the fight can only come from the run.
  trial.maxRecordNum = 0;

  await tapButtons(game, 'ui_bossTest/btn_play', 'layer_roleFollow/btn_ok');
  await game.until(() => !game.find('layer_crossStage') && mgr_game.playerTs?.isInitFinish, 'fight');
  expect([game.find('ui_bossTest'), trial.curUseNum]).toEqual([null, 4]);
  mgr_game.bossTestPointNum = 350_000;
  // End the run as if time had run out.
  mgr_game.finishRun();
  await tapButtons(game, 'layer_dayEnd2/btn_close');
  await game.until(() => mgr_game.curUiWindow === uiWindowType.camp && !mgr_game.isPause, 'home');
  // The player had none of these parts before, so this is the whole reward of the fight. The sweep
  // below must pay the same amount again.
  const paid = parts();
  expect([trial.maxRecordNum, paid > 0]).toEqual([350_000, true]);

  await chapterView(game);
  await tapButtons(game, 'btn_bossTest', 'ui_bossTest/btn_quick', 'layer_commonGet/n_bg');
  expect([parts(), trial.curUseNum, game.text('ui_bossTest/lbl_tries')]).toEqual([2 * paid, 3, '本轮剩余次数:3']);

  // The screen still shows the old boss when the next one is due. The tap must not pay for either:
  // it refills the five attempts, clears the record and asks the player to come back in.
  game.now += 3 * DAY;
  await tapButtons(game, 'ui_bossTest/btn_quick');
  await game.waitForText('boss数据更新请重新进入页面!');
  expect([parts(), trial.curUseNum, trial.maxRecordNum]).toEqual([2 * paid, 5, 0]);
  expect(game.errors).toEqual([]);
});

it('the damage of a trial boss doubles every half minute', async () => {
  const game = await boot({ scene, prepare: (gd) => gd.doneAllGuide() });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  expect(startRun(game.gd, enums.gameMode.bossTest)).toEqual({ ok: true });
  const { mgr_game } = game.gd;
  await game.until(() => !game.find('layer_crossStage') && mgr_game.playerTs?.isInitFinish, 'fight');
  const hero = mgr_game.playerTs as HeroUnit;
  // Enough health to survive nearly two minutes of growing blows.
  hero.curRoleDt.hp = hero.maxRoleHp = 1e12;
  const blows = game.hear(`onGameAtk${hero.uId}`);
  game.step(115);
  // Divides each blow by the first to get its factor, leaving out critical hits, which would add
  // factors of their own. The 115 seconds cover the steps that begin at 0, 30, 60 and 90 seconds,
  // but not the one at 120. A Set keeps the order of first appearance, so the check also proves
  // that the damage rises.
  const plain = new Set(blows.filter(({ isCrit }) => !isCrit).map(({ atkNum }) => atkNum / blows[0].atkNum));
  expect([...plain]).toEqual([1, 2, 4, 8]);
});

it('the spring trial has the boss of the day, with the health that other players have left it', async () => {
  const game = await boot({ scene, prepare: (gd) => gd.doneAllGuide() });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  const { ad, mgr_game, netData, serverTime } = game.gd;
  netData.newYearBossTest.curUseNum = 3;
  // Lets the season begin now, so the trial is open.
  ad.disanfang.headInfo.NianTwoStartTime = serverTime;
  Object.assign(mgr_game, { curNewBossTestId: 196, curNewYearBossSelectNum: 3, curNewYearBossHP: 12_345 });
  expect(startRun(game.gd, enums.gameMode.newYearBossTest)).toEqual({ ok: true });
  // until returns the first truthy value, here the entries of the map once it has any. The pattern
  // takes the first entry, skips its key and unpacks its value.
  const [[, { type, ts }]] = await game.until(() => mgr_game.allloadMon.size > 0 && [...mgr_game.allloadMon], 'boss');
  expect([type, (ts as pre_mon).maxHp]).toEqual([196, 12_345]);
});

it('on a slow connection, a trial asks the player to wait, and then opens', async () => {
  const game = await boot({ prepare: (gd) => gd.doneAllGuide() });
  await game.open('ui_bossTest');
  let answer = (): void => {};
  // Holds the continuation back until the test calls answer, as a slow connection would. The team
  // must then open from the first tap, without a second one.
  game.gd.withServerTime = (then) => void (answer = then);
  await tapButtons(game, 'ui_bossTest/btn_play');
  await game.waitForText(enums.tipStr.waitNetwork);
  expect(game.find('layer_roleFollow')).toBeNull();
  answer();
  await game.until(() => game.find('layer_roleFollow'), 'the team');
});

describe('the spring trial', () => {
  // The season is looked up for a fixed moment, so the tests count days from its start and don't
  // depend on the real date.
  const { number, start: begins } = springTrialAt(Date.parse('2026-03-10T12:00+08:00'));
  beforeEach(() => applySettings({ springTrial: true }));
  afterEach(() => applySettings({ springTrial: false }));

  /** Opens the trial's screen at noon on the given day of the season. */
  async function visit(services: Services, storage: Map<string, string>, day: number): Promise<TestGame> {
    // Days count from 0, so day 1 means 36 hours after the start of the season.
    const game = await new LaunchedGame({ services, storage, now: begins + (day + 0.5) * DAY }).enter();
    const { gd } = game;
    gd.doneAllGuide();
    gd.netData.surviveDay = 60;
    gd.mgr_game.updateDay();
    // This screen covers all screens that open automatically after a long absence.
    await game.open('ui_newYearBossTest');
    await game.wait(1);
    return game;
  }
  const closeRewards = async (game: TestGame): Promise<void> => {
    await game.until(() => game.find('layer_commonGet'), 'the rewards');
    await game.wait(3);
    game.tap('layer_commonGet/n_bg');
    await game.wait(1);
  };

  it('pays for each boss that the players have defeated, and again after the season', async () => {
    const storage = new Map<string, string>();
    let game!: TestGame;
    const services = createServices({ now: () => game.now });
    const startOnDay = async (day: number): Promise<void> => {
      // The services use the game's clock, even while the game is starting.
      game = { now: begins + (day + 0.5) * DAY } as TestGame;
      game = await visit(services, storage, day);
    };
    await startOnDay(1);
    const { gd } = game;
    const trial = gd.netData.newYearBossTest;
    expect([trial.curSeason, trial.curUseNum]).toEqual([number, 3]);
    const bossHealth = (): number => gd.mgr_game.curNewYearBossHP;
    const [boss, before] = [gd.mgr_game.curNewYearBossSelectNum, bossHealth()];
    expect(boss).toBeGreaterThan(1);

    await tapButtons(game, 'ui_newYearBossTest/btn_play', 'layer_roleFollow/btn_ok');
    await game.until(() => !game.find('layer_crossStage') && gd.mgr_game.playerTs?.isInitFinish, 'fight');
    gd.mgr_game.newYearbossTestPointNum = 350_000;
    gd.mgr_game.finishRun();
    await tapButtons(game, 'layer_dayEnd2/btn_close');
    await game.until(() => gd.mgr_game.curUiWindow === uiWindowType.camp && !gd.mgr_game.isPause, 'home');
    expect([trial.maxRecordNum, trial.curUseNum]).toEqual([350_000, 2]);

    await chapterView(game);
    await tapButtons(game, 'btn_newYearBossTest', 'ui_newYearBossTest/btn_quick');
    await closeRewards(game);
    // The fight and the first sweep take 350,000 each, 700,000 together. Either of them alone
    // would stay far below this bound.
    expect(bossHealth()).toBeLessThan(before - 600_000);
    await tapButtons(game, 'ui_newYearBossTest/btn_quick');
    await closeRewards(game);
    await tapButtons(game, 'ui_newYearBossTest/btn_quick');
    await game.waitForText('挑战次数不足!');

    // Other players have defeated all but one of yesterday's bosses.
    const gems = balanceOf(gd, item.gem);
    await tapButtons(game, 'ui_newYearBossTest/btn_bossKillReward', 'n_boss0/btn_get');
    await closeRewards(game);
    // The keys combine a day, here 0 for yesterday, with a boss. Collecting the reward sets the
    // entry of the first boss to 2, while the one that is still undefeated stays at 0.
    expect([trial.killRewardRecord['0_0'], trial.killRewardRecord['0_4'], balanceOf(gd, item.gem) > gems]).toEqual([
      2,
      0,
      true,
    ]);
    // The same reward can't be collected twice.
    game.tap('n_boss0/btn_get');
    expect(game.find('layer_commonGet')).toBeNull();
    // The next launch knows this game only through the shared storage and services, so the save
    // has to be written before it.
    gd.sendNetData();
    await game.wait(3);

    // Two weeks later, the next season has begun, and the reward for the previous one is paid once.
    await startOnDay(15);
    // Read from the new game, because gd still belongs to the first launch.
    const next = game.gd.netData.newYearBossTest;
    await closeRewards(game);
    expect([next.curSeason, next.maxRecordNum, next.curUseNum, next.isLastBalance]).toEqual([number + 1, 0, 3, true]);
    expect(game.errors).toEqual([]);
  });

  it('is closed between seasons', async () => {
    // The twelfth day lies after the end of the season, and the next one hasn't begun. The screen
    // can still be opened, but its play button only shows a message and the countdown stands at
    // zero.
    const now = begins + 12.5 * DAY;
    const game = await visit(createServices({ now: () => now }), new Map(), 12);
    await tapButtons(game, 'ui_newYearBossTest/btn_play');
    await game.waitForText('活动未开放');
    expect(game.text('ui_newYearBossTest/lbl_roundTime')).toBe('活动倒计时: 0天:00:00:00');
  });
});
