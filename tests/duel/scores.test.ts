/*
 * Plays the score ladder in a launched game whose clock the tests move by hand, and checks the
 * player's ladder record and gems along the way. `runFor` finishes a run without playing it, and
 * `gemsFor` works out from the reward table what a score should pay. The first test follows one
 * game through a season, an offline run and the change of season, so its steps build on each
 * other. The second closes the page while a report is pending and checks the payment in the
 * reopened game.
 */
import { afterEach, expect, it } from 'vitest';
import { seasonStart } from '../../services/calendar';
import { scoreLadderTiers } from '../../content/economy/ladders';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { resendRunsAndJoin } from '../../src/center/actions/scoreLadder';
import { parseReward } from '../../src/center/gameTool/rewards';
import { endRun, type RunEnd } from '../../src/center/sorties/end';
import { enums, settings } from '../../src/configs';
import { env, ScrollView } from '../../src/engine';
import { LaunchedGame } from '../start/launch';
import { PageClosedBeforeAnswer } from './pageClosedBeforeAnswer';

const DAY = 86_400_000;
const SEASON = 40;

/** Ends a run with the given score. */
async function runFor(game: LaunchedGame, score: number): Promise<RunEnd> {
  const { gd } = game;
  gd.setRankModePlayNum(1);
  gd.mgr_game.setGameModeType(enums.gameMode.rank);
  // The score reaches `endRun` through `mgr_game` and not as an argument, so it must be set first.
  // If the callback hasn't run within the one-second wait, the result is undefined.
  gd.mgr_game.gameRankScore = score;
  const ends: RunEnd[] = [];
  endRun(gd, true, (end) => ends.push(end));
  await game.wait(1);
  return ends[0];
}

/** Returns the gems that a run with this score pays in the first tier. */
function gemsFor(points: number): number {
  // Each row is a score followed by its payments. `at(-1)` takes the last row that the points
  // reach, which is the best one only while the rows are in ascending order: with rows for 50, 100
  // and 200, 150 points take the row for 100. Points below the first row would throw.
  const [, ...pay] = scoreLadderTiers[1].killReward.filter(([score]) => Number(score) <= points).at(-1)!;
  return pay.map((text) => parseReward(String(text))).find(({ cId }) => cId === enums.topValueType.gem)!.cNum;
}

afterEach(() => void (settings.scoreLadder = false));

it('a season of the score ladder keeps the best run and pays each round once, and the next season starts from zero', async () => {
  settings.scoreLadder = true;
  const game = await new LaunchedGame({ now: seasonStart(SEASON) + 0.5 * DAY }).enter();
  const { gd } = game;
  prepareSave.rich(gd);
  gd.mgr_game.updateDay();
  await game.wait(2);
  if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
  // Later checks read this same object, so they see new values only as long as the game updates
  // the record in place.
  const ladder = gd.netData.rankModeDt;
  gd.updateRankModeDt();
  expect([ladder.curSeason, ladder.curUseNum, gd.isInRankSeason(gd.serverTime)]).toEqual([SEASON, 0, true]);

  const run = (score: number): Promise<RunEnd> => runFor(game, score);
  expect((await run(150)).reportStatus).toBe('accepted');
  await run(90);
  // The weaker run uses up an attempt but leaves the record at 150.
  expect([ladder.curRecordScore, ladder.curUseNum, ladder.curRecordNum]).toEqual([150, 2, 2]);
  await run(210);
  expect(ladder.curRecordScore).toBe(210);

  const open = async (): Promise<void> => {
    gd.open('ui_rankMode');
    await game.until(() => game.find('ui_rankMode'));
    await game.wait(2);
  };
  await open();
  expect(game.texts(game.node('ui_rankMode'))).toEqual(
    expect.arrayContaining(['x210', '今日剩余次数:0　已参与次数:3']),
  );
  expect(game.find('layer_commonGet')).toBeNull();
  game.tap('ui_rankMode/btn_rankList');
  await game.until(() => game.find('ui_rankList'));
  expect(Number(game.text('ui_rankList/n_own/lbl_rank'))).toBeGreaterThan(0);
  game.tap('ui_rankList/btn_close');
  game.tap('ui_rankMode/btn_close');
  await game.wait(0.5);

  // After two days, the player has new attempts, and the reward of the first round is paid once.
  game.now += 2 * DAY;
  gd.updateRankModeDt();
  expect(ladder.curUseNum).toBe(0);
  // The balance is read before the screen opens, because opening it pays the reward.
  const { gem } = gd.netData;
  await open();
  expect(ladder.getRewardSeason).toEqual([1]);
  const paid = gd.netData.gem;
  expect(paid).toBeGreaterThan(gem);
  gd.getCurRankListDt(false, () => {});
  await game.wait(1);
  gd.emit('onCloseChallengeUi');
  await game.wait(0.5);
  await open();
  expect(gd.netData.gem).toBe(paid);

  // A run whose report was lost is paid once the ladder can be reached again.
  const { fetch } = env;
  env.fetch = async () => {
    throw new Error('offline');
  };
  expect(await run(400)).toMatchObject({ reportStatus: 'noResponse', granted: [] });
  // The offline run costs an attempt, but the record and the gems wait until the report gets
  // through.
  expect([ladder.curUseNum, ladder.curRecordScore, gd.netData.gem]).toEqual([1, 210, paid]);
  env.fetch = fetch;
  // The second pass has nothing left to deliver, so the same totals show that the run isn't paid
  // twice.
  for (let i = 0; i < 2; i++) {
    resendRunsAndJoin(gd, () => {});
    await game.wait(1);
    expect([ladder.curUseNum, ladder.curRecordScore, gd.netData.gem - paid]).toEqual([1, 400, gemsFor(400)]);
  }

  // The open screen switches to the next season as soon as it begins.
  await open();
  // The screen stays open here, so the change of day itself has to refresh it.
  game.now = seasonStart(SEASON + 1) + 1000;
  gd.beginDayIfDue();
  await game.waitForText('今日剩余次数:3　已参与次数:0');
  gd.emit('onCloseChallengeUi');
  await run(60);
  expect([ladder.curSeason, ladder.curRecordScore, ladder.getRewardSeason]).toEqual([SEASON + 1, 60, []]);
});

// The last row reopens the page 16 days later, in the next season: the gems are still paid, but
// the record there is 0.
it.each([
  ['received the report', true, 0, 150],
  ["didn't receive the report", false, 0, 150],
  ['has already started its next season', false, 16 * DAY, 0],
])(
  'a run is paid once on the next visit if the page was closed before the ladder answered (the ladder %s)',
  async (_, isDelivered, later, best) => {
    settings.scoreLadder = true;
    const page = new PageClosedBeforeAnswer(
      (url, { score }) => url.endsWith('/saveRank') && score === 150,
      isDelivered,
    );
    const game = await page.open(seasonStart(SEASON) + 0.5 * DAY);
    prepareSave.rich(game.gd);
    game.gd.mgr_game.updateDay();
    game.gd.updateRankModeDt();
    await runFor(game, 150);

    const again = await page.reopen(game, later);
    await again.wait(2);
    if (again.find('layer_leaveTimeReward')) again.tap('layer_leaveTimeReward/btn_close');
    const { netData } = again.gd;
    const { gem } = netData;
    again.gd.emit('showUiMap');
    await again.until(() => again.find('ui_map/btn_rankMode'));
    // The first visit pays and shows the reward, which has to be closed; the second must leave the
    // balance as it was.
    for (let i = 0; i < 2; i++) {
      await again.wait(1);
      again.view('ui_map/n_page', ScrollView).scrollToTop();
      await again.wait(0.5);
      again.tap('btn_rankMode');
      await again.until(() => again.find('ui_rankMode'));
      await again.wait(4);
      expect([netData.gem - gem, netData.rankModeDt.curRecordScore]).toEqual([gemsFor(150), best]);
      if (!i) again.tap('layer_commonGet/n_bg');
      await again.wait(1);
      again.tap('ui_rankMode/btn_close');
    }
  },
);
