/*
 * Plays whole runs of the side modes, from the start to the return to the camp, and compares what
 * the player owns before and after. A `ModeRun` boots the game and also acts as the service that
 * receives reports. Its steps must follow one another: `begin`, `toStreets`, `end`, `goHome`. The
 * field `service` decides how reports are answered, so tests change it between steps to make the
 * service refuse, fail or delay its answer.
 */
import { describe, expect, it } from 'vitest';
import { startRun } from '../../src/center/sorties/start';
import { SIDE_MODES } from '../../src/center/sorties/sideModes';
import { resendRunResults } from '../../src/center/sorties/reports';
import { CHALLENGE_NUMBERS, enums, modeGroups, type GameMode } from '../../src/configs';
import type { HurtInfo } from '../../src/libs/payloads';
import { game as scene } from '../../src/scenes/game';
import { plainTeam } from '../duel/teams';
import { rivalOf } from '../duel/arena';
import { boot, letClockRunDuring, type TestGame } from '../../headless/harness';
import { owned } from './owned';

const { commonType: kind, gameMode, topValueType: item, uiWindowType } = enums;

const DAY = 86_400_000;
/** Loot from zombies in the cataclysm, which the player keeps only if he wins. */
const HELD = { cType: kind.item, cId: item.gem, cNum: 30 };

/** How the service responds when a run is reported. */
type Service = 'takes' | 'refuses' | 'is gone' | 'is late';
/** The route to which each mode reports its runs. Modes that aren't listed don't report them. */
const REPORTS: Partial<Record<GameMode, string>> = {
  [gameMode.rank]: '/saveRank',
  [gameMode.newYearBossTest]: '/saveNian',
  [gameMode.pvp]: '/reportChallengeData',
  [gameMode.newPlayerPvp]: '/reportHeroFight',
};

/** Plays runs of one mode in a game where all modes are unlocked. */
class ModeRun {
  /**
   * Read anew for each report, so it can change between the runs of one game.
   */
  service: Service = 'takes';
  /**
   * Resolves the report that is waiting for its answer. It does nothing until a report has to
   * wait, so `receiveAnswer` can also be called for modes that don't report.
   */
  private sendAnswer = (): void => {};

  private constructor(
    readonly game: TestGame,
    readonly mode: GameMode,
  ) {}

  /**
   * Booting is asynchronous, so runs are created here and not by the constructor. Passing the
   * storage of an earlier run continues its saved game.
   */
  static async begin(mode: GameMode, storage = new Map<string, string>(), now?: number): Promise<ModeRun> {
    // `boot` needs `fetch` before the run exists, because the run itself needs the booted game.
    // The list closes this circle: while it is empty, requests get a plain success with the start
    // time.
    const runs: ModeRun[] = [];
    const game = await boot({
      scene,
      storage,
      now,
      fetch: (url) => runs[0]?.fetch(url) ?? Promise.resolve(Response.json({ code: 0, data: now })),
      prepare: (gd) => {
        const { netData } = gd;
        // A game loaded from storage has already been prepared. Setting it up again would
        // overwrite the state that the test wants to compare.
        if (netData.surviveDay >= 150) return;
        gd.doneAllGuide();
        Object.assign(netData, { surviveDay: 150, oil: 100, food: 50_000, bullet: 5000 });
        for (const number of CHALLENGE_NUMBERS) netData[`gameMode${number}Dt`].maxRecordNum = 500;
        Object.assign(netData.gameModeEndLessDt, { maxRecordNum: 79, maxRecordNum2: 79, maxRecordNum3: 79 });
        netData.brokenBridge.followList[2] = 0;
        netData.newYearBossTest.curUseNum = 3;
        gd.sendNetData();
      },
    });
    const run = new ModeRun(game, mode);
    runs.push(run);
    // The camp is ready when its top bar exists and the game is no longer paused.
    await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
    await game.wait(3);
    return run;
  }

  /**
   * Time requests are answered in every state of the service. Any other address than the report
   * route of this mode fails as if there were no connection.
   */
  private async fetch(url: string): Promise<Response> {
    const reply = (code: number): Response =>
      Response.json({
        code,
        msg: '',
        data: {
          id: 5,
          timestamp: this.game.now,
          grade: 0,
          score: 200,
          season: this.game.gd.netData.rankModeDt.curSeason,
        },
      });
    if (url.endsWith('/getServerTime')) return Response.json({ code: 0, data: this.game.now });
    // The dash stands in for modes without a route. An empty string wouldn't work, because every
    // URL ends with it.
    if (!url.endsWith(REPORTS[this.mode] ?? '-')) throw new Error('offline');
    if (this.service === 'is gone') throw new Error('offline');
    // Holds the request until `receiveAnswer` is called. The next line reads `service` only then,
    // so a test can turn the delayed answer into a refusal while the request is waiting.
    if (this.service === 'is late') await letClockRunDuring(new Promise<void>((go) => (this.sendAnswer = go)));
    return reply(this.service === 'refuses' ? 1 : 0);
  }

  /** Delivers the service's delayed answer. */
  async receiveAnswer(): Promise<void> {
    this.sendAnswer();
    await this.game.wait(1);
  }

  /**
   * Modes without a limit count as 0, so callers check `attempts` before they rely on this number.
   */
  get attemptsLeft(): number {
    return SIDE_MODES[this.mode]!.attempts?.left(this.game.gd) ?? 0;
  }
  /** The total number of completed levels. */
  get progress(): number {
    const { rewardHardLevelID, gameModeCataclysmDt, brokenBridge } = this.game.gd.netData;
    // The bridge stores the level to play next, while the other two modes store what is done. Two
    // hard levels, cataclysm level 3 and bridge level 5 make 2 + 3 + 4 = 9.
    return rewardHardLevelID.length + gameModeCataclysmDt.curLevelId + brokenBridge.curBrokenBridgeId - 1;
  }

  /** Starts a run and sets its score. */
  async toStreets(): Promise<void> {
    const { game, mode } = this;
    const { gd } = game;
    const { mgr_game, gameTool, netData } = gd;
    // The start lies one millisecond in the past, so the event has already begun.
    gd.ad.disanfang.headInfo.NianTwoStartTime = gd.serverTime - 1;
    Object.assign(mgr_game, { curNewYearBossHP: 1e9, curNewYearBossSelectNum: 1, curSelectNewYearBossDay: '1' });
    gameTool.pvpOwnInfo = plainTeam(gd, 1, 2, 4, 5, 10, 11);
    gameTool.pvpRivalInfo = rivalOf(plainTeam(gd, 1, 2, 4, 5, 10, 11));
    // Modes that aren't listed here are started without a level.
    const next: Partial<Record<GameMode, number>> = {
      [gameMode.hard]: netData.rewardHardLevelID.length + 1,
      [gameMode.cataclysm]: netData.gameModeCataclysmDt.curLevelId + 1,
      [gameMode.rank]: 60001,
    };
    expect(startRun(gd, mode, next[mode])).toEqual({ ok: true });
    await game.until(() => mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
    // A duel has no player unit whose setup could be awaited, so the end of the transition is
    // enough.
    await game.until(
      () => !game.find('layer_crossStage') && (mgr_game.isDuel() || mgr_game.playerTs?.isInitFinish),
      'streets',
    );
    game.step(0.2);
    // Choices of skills can open one after another, so they are closed until none is left.
    while (game.find('layer_selectSkill')) {
      game.step(0.5);
      game.tap('layer_selectSkill/btn_close');
      await game.waitForAnswers();
    }
    // Scores are set directly instead of being fought for, so the results don't depend on how the
    // fight goes.
    Object.assign(mgr_game, { gameMode1Num: 300, gameRankScore: 200, curEndLessMonWave: 60 });
    mgr_game.bossTestPointNum = mgr_game.newYearbossTestPointNum = 5e6;
    mgr_game.resetGoOutItem();
    // Comes after the reset of the collected items, so that the reset can't remove this loot.
    if (mode === gameMode.cataclysm) mgr_game.setGoOutItemNum_hard([HELD]);
  }

  /** Kills a unit with one hit. */
  private strike(id: string): void {
    // The damage is far above the health of any unit here, even the 1e9 set for the boss, and the
    // blow can't miss, so one hit is enough.
    const blow = { fromID: '', from: 'monster', atkNum: 1e15, audioType: '', hurtType: enums.hurtType.normal };
    this.game.gd.mgr_event.emit(`onGameAtk${id}`, { ...blow, level: 1, isCrit: false, isNoMiss: true } as HurtInfo);
  }

  /**
   * Winning and losing a duel call the game directly, and a duel treats 'dead' and 'given up'
   * alike. Otherwise giving up goes through the pause menu, and dying takes a real blow: to the
   * first defended building at the bridge, to the player elsewhere.
   */
  async end(how: End): Promise<void> {
    const { game, mode } = this;
    const { mgr_game } = game.gd;
    if (how === 'won') mgr_game.finishRun();
    else if (mgr_game.isDuel()) mgr_game.loseRun();
    else if (how === 'given up') {
      game.gd.open('layer_pause');
      await game.until(() => game.find('layer_pause'), 'pause');
      game.step(0.5);
      // Only level modes warn that leaving counts as giving up, because their pay depends on
      // winning.
      expect(game.texts(game.find('layer_pause')!).some((text) => text.includes('算放弃'))).toBe(LEVELS.includes(mode));
      game.tap('layer_pause/btn_return');
    } else if (mode === gameMode.brokenBridge) this.strike([...mgr_game.allloadDefBulid.keys()][0]);
    else this.strike((mgr_game.playerTs as unknown as { uId: string }).uId);
    // The result has to appear even while the service is still holding back its answer.
    await game.until(() => this.result, 'result');
    await game.wait(1);
  }

  /** Logged errors, except failed requests, which are expected here. */
  get errors(): string[] {
    return this.game.errors.filter((error) => !error.startsWith('Request failed'));
  }

  /**
   * Undefined during the run and again after the way home, so it also tells whether a result is
   * open.
   */
  get result(): 'layer_gameModeEnd' | 'layer_dayEnd2' | undefined {
    return (['layer_gameModeEnd', 'layer_dayEnd2'] as const).find((name) => this.game.find(name));
  }

  async goHome(): Promise<void> {
    const { game } = this;
    const { mgr_game } = game.gd;
    // The game never waits longer than this for a service.
    await game.wait(3);
    game.tap(`${this.result!}/btn_close`);
    await game.until(() => mgr_game.curUiWindow === uiWindowType.camp && !this.result, 'home');
    await game.wait(0.5);
    // Not every ending leads to a window with rewards at home. If there is one, it is closed so
    // that it can't cover the next run.
    if (game.find('layer_commonGet')) {
      await game.wait(3);
      game.tap('layer_commonGet/n_bg');
      await game.wait(0.5);
    }
    expect([mgr_game.isPause, mgr_game.inMapType.split('_')[0], game.gd.isSaveCache]).toEqual([false, 'camp', true]);
  }
}

type End = 'won' | 'dead' | 'given up';
/**
 * These modes pay only for a win, and a win moves the player on to the next level.
 */
const LEVELS: readonly GameMode[] = [gameMode.hard, gameMode.cataclysm, gameMode.brokenBridge];
/**
 * The endings are played in this order in one game, so each one starts from what the previous ones
 * left behind.
 */
const ENDS: readonly (readonly [End, Service])[] = [
  ['won', 'takes'],
  ['dead', 'takes'],
  ['given up', 'takes'],
  ['won', 'refuses'],
  ['won', 'is gone'],
  ['won', 'is late'],
];

/**
 * Object keys are strings, so the mode is turned back into a number. The name comes first because
 * the titles of the tests show the first value.
 */
const MODES = Object.entries(SIDE_MODES).map(([mode, { name }]) => [name, Number(mode) as GameMode] as const);
/** One challenge and one endless defence are enough, because the others differ only in their numbers. */
const DIFFERENT_MODES = MODES.filter(
  ([, mode]) => ![...modeGroups.challenges.slice(1), ...modeGroups.endless.slice(1)].includes(mode),
);

describe.each(MODES)('%s', (_, mode) => {
  const hasReport = mode in REPORTS;

  it('pays each result once, even if the service answers late or the report has to be sent again', async () => {
    const run = await ModeRun.begin(mode);
    const { game } = run;
    const { gd } = game;
    for (const [how, service] of ENDS) {
      const told = `${how}, the service ${service}`;
      run.service = service;
      gd.netData.oil = 100;
      // Using -1 attempts gives one back. This keeps at least two available, so that a start is
      // never refused for lack of attempts.
      while (SIDE_MODES[mode]!.attempts && run.attemptsLeft < 2) SIDE_MODES[mode]!.attempts!.use(gd, -1);
      const { attemptsLeft, progress } = run;
      await run.toStreets();
      // Taken after the start, so the difference shows what the ending pays and not what the start
      // changed.
      const before = owned(gd);
      await run.end(how);
      // Without a report there is nothing to wait for, so the result counts at once, whatever the
      // service does.
      const counts = service === 'takes' || !hasReport;
      // A duel that is lost still pays if the service takes the report, while a lost level pays
      // nothing. A won level pays even when the service refuses, as levels send no report.
      const pays = counts && (how === 'won' || !LEVELS.includes(mode));
      const isLate = service === 'is late' && hasReport;
      // Two empty lists would be equal and make the next comparison meaningless.
      expect(owned(gd).size, told).toBeGreaterThan(0);
      expect(JSON.stringify([...owned(gd)]) !== JSON.stringify([...before]), told).toBe(pays);
      await run.goHome();
      // The player is already back in the camp when the answer arrives, and the pay must still
      // reach him.
      if (isLate) {
        const still = owned(gd);
        await run.receiveAnswer();
        expect([...owned(gd)], told).not.toEqual([...still]);
      }
      if (hasReport && service === 'is gone') {
        // The failed report has been kept. Once the service is back, sending it again brings the
        // pay that was missing.
        const still = owned(gd);
        run.service = 'takes';
        resendRunResults(gd, mode, () => {});
        await game.wait(1);
        expect([...owned(gd)], told).not.toEqual([...still]);
        game.tap('layer_commonGet/n_bg');
        await game.wait(1);
      }
      if (SIDE_MODES[mode]!.attempts)
        expect(run.attemptsLeft, told).toBe(attemptsLeft - Number(service !== 'refuses' || !hasReport));
      expect(run.progress - progress, told).toBe(Number(LEVELS.includes(mode) && how === 'won'));
      // Fuel is spent in each case, even if the player loses or the service refuses the result.
      expect(gd.netData.oil, told).toBe(100 - SIDE_MODES[mode]!.cost.oil);
    }
    expect(run.errors).toEqual([]);
  });
});

describe.each(DIFFERENT_MODES)('%s', (_, mode) => {
  it('costs and pays nothing if the page is closed during the run', async () => {
    const storage = new Map<string, string>();
    const run = await ModeRun.begin(mode, storage);
    const before = { worth: [...owned(run.game.gd)], tries: run.attemptsLeft, oil: run.game.gd.netData.oil };
    await run.toStreets();
    // Gold gained during the run must not be in the saved game that the next boot loads.
    run.game.gd.addTopValue(500, item.gold);
    // Pause the game so that no unit dies.
    run.game.gd.mgr_game.pauseGame();
    await run.game.wait(5);
    // Continues with the same storage and the same clock, so no new day begins between the two
    // games.
    const again = await ModeRun.begin(mode, storage, run.game.now);
    expect({ worth: [...owned(again.game.gd)], tries: again.attemptsLeft, oil: again.game.gd.netData.oil }).toEqual(
      before,
    );
  });

  it('is still paid if it lasts past midnight, and gives no extra attempt on the new day', async () => {
    const fresh = await ModeRun.begin(mode, undefined, Date.parse('2026-03-04T23:58+08:00'));
    const { game } = fresh;
    const { gd } = game;
    const { attemptsLeft } = fresh;
    fresh.service = 'is late';
    await fresh.toStreets();
    // One hour takes the run from 23:58 to about 00:58 of the next day.
    game.now += DAY / 24;
    const before = owned(gd);
    await fresh.end('won');
    if (!(mode in REPORTS)) expect([...owned(gd)]).not.toEqual([...before]);
    await fresh.goHome();
    await game.wait(70);
    // The report has been waiting since the end of the run. It is refused only now, on the new
    // day, when an attempt returned from yesterday must not add to today's.
    fresh.service = 'refuses';
    await fresh.receiveAnswer();
    expect([...owned(gd)].length).toBeGreaterThanOrEqual(before.size);
    if (SIDE_MODES[mode]!.attempts) expect(fresh.attemptsLeft).toBeLessThanOrEqual(attemptsLeft);
    expect(fresh.errors).toEqual([]);
  });
});

it("after a lost level, the result leads to the player's unopened crates", async () => {
  const run = await ModeRun.begin(gameMode.hard);
  const { game } = run;
  await run.toStreets();
  // Two keys are what the button on the result counts as x2.
  game.gd.netData.blueKey = 2;
  await run.end('dead');
  expect(game.texts()).toContain('开箱 x2');
  game.tap('layer_dayEnd2/btn_help0');
  await game.until(() => game.find('ui_weaponWorkshop'), 'crates');
  // Following the button must also close the result.
  expect([run.result, run.errors]).toEqual([undefined, []]);
});
