/*
 * Checks that attempts, points and rewards are counted once when a service answers late, says it
 * is busy, or never answers. `SlowLadder` runs a launched game against real services and
 * interferes with the answers to duel reports. `open` must come first, and `winDuel` needs a duel
 * begun by `startDuel`. The tests change `delay` and `losesAnswers` between these steps. The boss
 * test uses `PageClosedBeforeAnswer` instead, which keeps the storage and the services while the
 * page is opened a second time.
 */
import { expect, it } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { createServices } from '../../services';
import { springTrialAt, seasonStart } from '../../services/calendar';
import {
  buyForPoints,
  challengeRival,
  fetchLadderAndReward,
  pointShopGoods,
  sweepRival,
} from '../../src/center/actions/duels';
import { DUELS_FORMATION_ID, Formation } from '../../src/center/actions/formation';
import type { GD } from '../../src/center/GD';
import type { LadderState } from '../../src/center/hub/ladders';
import { DUEL_MODES } from '../../src/center/ladders/duelModes';
import { endRun } from '../../src/center/sorties/end';
import { fetchBosses } from '../../src/center/sorties/springTrial';
import { isSpringTrialOpen } from '../../src/center/sorties/trials';
import { enums, settings } from '../../src/configs';
import { env } from '../../src/engine';
import { callResult } from '../../src/libs/network/http';
import { boot } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';
import { PageClosedBeforeAnswer } from './pageClosedBeforeAnswer';

const { commonType, gameMode, topValueType } = enums;
const DAY = 86_400_000;
const duelMode = DUEL_MODES.duels;
/** Length of a duel in milliseconds. The ladder rejects wins that are reported much sooner. */
const DUEL_TIME = 35_000;
/** Points for a duel that was won or swept. */
const POINTS = 10;

/** A ladder whose answers to reports arrive late or never. */
class SlowLadder {
  /**
   * The services read the same clock as the game, so moving `game.now` forward also moves time for
   * the ladder.
   */
  private readonly services = createServices({ now: () => env.now() });
  /** Delay of the answers in milliseconds. */
  delay = 0;
  /**
   * The ladder has still handled a report whose answer is lost. It knows the result, and the game
   * doesn't.
   */
  losesAnswers = false;
  game!: LaunchedGame;

  async open(): Promise<GD> {
    const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
      const isReport = url.endsWith('/reportChallengeData');
      // The report is handled before the answer is dropped or delayed. In the other order, a lost
      // answer would also be a lost report, and nothing could be paid twice.
      const answer = await this.services.handle(url, init);
      if (isReport && this.losesAnswers) throw new Error('the answer got lost');
      if (isReport && this.delay) await new Promise<void>((go) => env.setTimeout(go, this.delay));
      return answer;
    };
    this.game = await new LaunchedGame({ now: seasonStart(40) + DAY, fetch }).enter();
    const { gd } = this.game;
    prepareSave.rich(gd);
    gd.mgr_game.updateDay();
    await this.game.wait(2);
    this.game.tap('layer_updateNotice/btn_close');
    // Puts the player's hero alone in the first place. The lineup has to be uploaded before the
    // tests fetch the ladder and start duels.
    gd.netData.pvpModeDt.followList = [0, -1, -1, -1, -1, -1];
    new Formation(gd, DUELS_FORMATION_ID).upload(() => {});
    await this.game.wait(1);
    return gd;
  }

  async fetchLadderState(): Promise<LadderState> {
    let seen: LadderState | undefined;
    // This also collects rewards that are still owed, so a call can raise `pvpPoint`. Tests that
    // compare points must read the old value at the right moment.
    fetchLadderAndReward(this.game.gd, duelMode, (_, ladder) => (seen = ladder));
    await this.game.wait(2);
    return seen!;
  }

  /** Starts a duel against a higher-ranked player, and returns that player's rank. */
  async startDuel(): Promise<number> {
    const { game } = this;
    const { rankList, userRank } = await this.fetchLadderState();
    const rival = rankList[userRank!.rank - 5];
    const isStillHere = (): boolean => true;
    challengeRival(game.gd, duelMode, rival, isStillHere, () => {});
    // Waits for the loading screen to appear and then to go. Waiting just for its absence would
    // succeed at once, before it has opened.
    await game.until(() => game.find('layer_crossStage'), 'loading screen');
    await game.until(() => !game.find('layer_crossStage'), 'duel');
    return rival.rank;
  }
  /** Wins the duel, closes the result, and returns its texts. */
  async winDuel(): Promise<string[]> {
    const { game } = this;
    // The run is finished by hand, without playing it. The clock has to move first, or the ladder
    // would reject the win as too early.
    game.now += DUEL_TIME;
    game.gd.mgr_game.finishRun();
    await game.until(() => game.find('layer_dayEnd2'));
    await game.wait(3);
    // The texts have to be read before the button closes the result.
    const texts = game.texts();
    game.tap('layer_dayEnd2/btn_close');
    await game.until(() => !game.gd.mgr_game.isInBattle(), 'home');
    await game.wait(5);
    return texts;
  }
}

it('the last attempt of the day is used only once, even if the player taps repeatedly before the ladder answers', async () => {
  const ladder = new SlowLadder();
  const gd = await ladder.open();
  await ladder.startDuel();
  await ladder.winDuel();
  const { rankList } = await ladder.fetchLadderState();
  const { pvpPoint } = gd.netData;
  // Leaves exactly one attempt for today. The points were read after the first duel, so the
  // difference below comes from the sweeps alone.
  gd.netData.pvpModeDt.curUseNum = duelMode.dailyAttempts - 1;
  ladder.delay = 5000;
  // The three calls follow each other without a pause, while the answer takes five seconds. The
  // first one must therefore reserve the attempt right away, or the others would be accepted too.
  const taps = [1, 2, 3].map(() => sweepRival(gd, duelMode, rankList.at(-1)!, () => {}).ok);
  await ladder.game.wait(20);
  expect([taps, gd.netData.pvpModeDt.curUseNum]).toEqual([[true, false, false], duelMode.dailyAttempts]);
  expect(gd.netData.pvpPoint - pvpPoint).toBe(POINTS);
});

it('a duel and a sweep whose answers were lost are paid once later, and no other duel can start before that', async () => {
  const ladder = new SlowLadder();
  const gd = await ladder.open();
  const place = await ladder.startDuel();
  const { pvpPoint } = gd.netData;
  ladder.losesAnswers = true;
  // The message says that the result hasn't been delivered yet and that the reward will follow on
  // the next visit.
  expect(await ladder.winDuel()).toContain('成绩还没送到，奖励下次进入时补发');
  const { rankList, userRank } = await ladder.fetchLadderState();
  // The ladder has already moved the player to the rival's rank, but the points are still unpaid,
  // because this visit can't get an answer to the report either.
  expect([userRank!.rank, gd.netData.pvpPoint]).toEqual([place, pvpPoint]);
  const results: number[] = [];
  const onResult = (result: number): void => void results.push(result);
  // The challenge must not start a battle while a result is open. The sweep does reach the ladder,
  // and its answer is lost as well, so two payments are now due.
  challengeRival(gd, duelMode, rankList[place - 2], () => true, onResult);
  sweepRival(gd, duelMode, rankList.at(-1)!, onResult);
  await ladder.game.wait(5);
  expect([results, gd.mgr_game.isInBattle()]).toEqual([[3, 3], false]);

  ladder.losesAnswers = false;
  // The first visit pays both results: 2 × 10 points and two attempts. The second visit must not
  // change these numbers.
  for (let i = 0; i < 2; i++) {
    await ladder.fetchLadderState();
    expect([gd.netData.pvpPoint - pvpPoint, gd.netData.pvpModeDt.curUseNum]).toEqual([2 * POINTS, 2]);
  }
});

it('while the ladder is busy, each request is repeated five times', async () => {
  const { gd } = await boot();
  const sent: Record<string, number> = {};
  const answers: (() => void)[] = [];
  // Answers are queued, not given at once, so the loop below decides when a request is answered.
  // Requests are counted per route, because both uploads run side by side.
  gd.askAccountService = (route, _, done) => {
    sent[route] = (sent[route] ?? 0) + 1;
    // Requests 1 to 5 of a route get code 10, and the sixth gets 0. Success therefore needs the
    // first request and five repeats.
    const code = sent[route] > 5 ? 0 : 10;
    answers.push(() => done!({ code } as never));
  };
  const results: number[] = [];
  gd.upNextGroupPvPDt((result) => void results.push(result));
  gd.upLoadPvPDt(null, false, (result) => void results.push(result));
  // An answer can cause another request, which adds to the queue while the loop runs. The loop
  // ends when nothing is repeated any more.
  while (answers.length) answers.shift()!();
  expect(results).toEqual([callResult.success, callResult.success]);
});

it('a title can be bought only once, even in a later season', async () => {
  const ladder = new SlowLadder();
  const gd = await ladder.open();
  gd.netData.pvpPoint = 50_000;
  const titles = pointShopGoods(gd).filter(({ reward }) => reward.cType === commonType.roleTitle);
  const buyAll = (): boolean[] => titles.map(({ id }) => buyForPoints(gd, id).ok);
  expect(buyAll()).not.toContain(false);
  // Read after the first round of purchases, so that a refused second round must leave the points
  // as they are.
  const { pvpPoint } = gd.netData;
  gd.enterSeason(99);
  expect([buyAll().includes(true), gd.netData.pvpPoint]).toEqual([false, pvpPoint]);
});

it.each([true, false])(
  'damage to the spring boss is paid and counted once on the next visit if the page was closed (report delivered: %s)',
  async (isDelivered) => {
    settings.springTrial = true;
    const page = new PageClosedBeforeAnswer((url) => url.endsWith('/saveNian'), isDelivered);
    const game = await page.open(springTrialAt(seasonStart(40)).start + 1.2 * DAY);
    prepareSave.rich(game.gd);
    const damageDealt = 4e5;
    const lookAtBosses = async (one: LaunchedGame): Promise<void> => {
      fetchBosses(one.gd, () => {});
      await one.wait(1);
    };
    await lookAtBosses(game);
    expect(isSpringTrialOpen(game.gd)).toBe(true);
    // `gem` is a copied number, while `newYearBossTest` is the live object. `left` can therefore
    // read the attempts after the run has ended.
    const { gem, newYearBossTest } = game.gd.netData;
    game.gd.costNewYearBossTestNum(-1);
    game.gd.mgr_game.setGameModeType(gameMode.newYearBossTest);
    game.gd.mgr_game.newYearbossTestPointNum = damageDealt;
    endRun(game.gd, true, () => {});
    const left = newYearBossTest.curUseNum;
    await game.wait(1);

    const again = await page.reopen(game);
    const ownResult = (): unknown[] => [again.gd.netData.gem > gem, again.gd.netData.newYearBossTest.maxRecordNum];
    const seen: unknown[] = [];
    // Looks twice. The first look has to settle the open report, and the second one must find
    // nothing more to pay.
    for (let i = 0; i < 2; i++) {
      await lookAtBosses(again);
      let damage = 0;
      again.gd.getCurRankListDt_NewYearBossTest(0, (_, data) => (damage = data!.userDamage));
      await again.wait(1);
      seen.push([
        ...ownResult(),
        again.gd.netData.newYearBossTest.curUseNum,
        damage,
        again.gd.getTopValueNumByType(topValueType.gem),
      ]);
    }
    // The settings are shared, so the trial is switched off before the comparison, which might
    // throw.
    settings.springTrial = false;
    // The last value of the first row was read after the first look, and `gem` is read now. They
    // match only if the second look paid nothing. The damage must be 400,000 whether or not the
    // first report had arrived, and not twice that.
    expect(seen).toEqual([[true, damageDealt, left, damageDealt, again.gd.netData.gem], seen[0]]);
  },
);
