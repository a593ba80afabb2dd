/*
 * Plays the arena and the newcomers' ladder against services that run in the same process. Most
 * tests launch the page, go through toMap and toArena and tap the real buttons, while the last
 * ones call the ladder actions directly. Failures are produced by a fetch that wraps or replaces
 * the one in use, and the calendar is tested by moving game.now from a date relative to
 * seasonStart. A team has to be uploaded before a rival can be challenged.
 */
import { expect, it, onTestFinished } from 'vitest';
import { prepareSave } from '../../scripts/lib/shots/saves';
import { env, Label, ScrollView, type Node } from '../../src/engine';
import { createServices } from '../../services';
import { seasonStart } from '../../services/calendar';
import { challengeRival, fetchLadderAndReward, uploadNewcomerTeam } from '../../src/center/actions/duels';
import { DUELS_FORMATION_ID, Formation, NEWCOMERS_FORMATION_ID } from '../../src/center/actions/formation';
import { parseReward } from '../../src/center/gameTool/rewards';
import type { LadderState } from '../../src/center/hub/ladders';
import { DUEL_MODES, type DuelMode } from '../../src/center/ladders/duelModes';
import { enums } from '../../src/configs';
import { settings } from '../../src/configs/settings';
import { neverAnswer, type TestGame } from '../../headless/harness';
import { LaunchedGame } from '../start/launch';
import { PageClosedBeforeAnswer } from './pageClosedBeforeAnswer';

/** Opens the map for a player who has never visited the arena. */
async function toMap(options: ConstructorParameters<typeof LaunchedGame>[0] = {}): Promise<LaunchedGame> {
  // The fixed time comes before the options, so a test can replace it with a point in a certain
  // season.
  const game = await new LaunchedGame({ now: Date.parse('2026-03-02T12:00+08:00'), ...options }).enter();
  const { gd } = game;
  prepareSave.rich(gd);
  gd.mgr_game.updateDay();
  await game.wait(2);
  // The notice may or may not appear. If it does, it has to be closed before the map is opened.
  if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
  gd.emit('showUiMap');
  await game.until(() => game.find('ui_map/btn_pvp'));
  await game.wait(1);
  game.view('ui_map/n_page', ScrollView).scrollToTop();
  await game.wait(0.5);
  return game;
}

async function toArena(options: ConstructorParameters<typeof LaunchedGame>[0] = {}): Promise<LaunchedGame> {
  const game = await toMap(options);
  game.tap('btn_pvp');
  await game.until(() => game.find('ui_pvp'));
  await game.wait(1);
  return game;
}

/**
 * The first button opens the formation and the second one uploads it. The last second leaves time
 * for the ladder to answer.
 */
async function sendTeam(game: TestGame): Promise<void> {
  game.tap('ui_pvp/btn_upLoad');
  await game.until(() => game.find('layer_brokenBrigdeDef'));
  await game.wait(0.5);
  game.tap('layer_brokenBrigdeDef/btn_upLoad');
  await game.wait(1);
}

/**
 * Finds the row by the rank that it shows and not by its index. If no row shows this rank, the
 * result is undefined despite the type, and the caller fails when it uses it.
 */
const rowOf = (game: TestGame, rank: number): Node =>
  game
    .node('ui_pvp/n_rows')
    .findDeep('n_content')!
    .children.find((row) => row.findDeep('lbl_rank')!.getComponent(Label)!.text === String(rank))!;
const ownPlace = (game: TestGame): string => game.text('ui_pvp/n_own/lbl_rank');

it('a player opens the arena from the map, sets up a team, wins a duel and gets a better rank', async () => {
  const game = await toArena();
  const { gd } = game;
  expect(game.texts()).toContain('设置阵容参与玩法');
  await sendTeam(game);
  expect(ownPlace(game)).toBe('未上榜');
  // Rank 45 is too far above a player who isn't listed yet, while 47 is within reach.
  expect(rowOf(game, 45).findDeep('btn_fight')!.active).toBe(false);
  const button = rowOf(game, 47).findDeep('btn_fight')!;
  game.tap(button);
  // A quick second tap must not start another duel. The count of 1 attempt below confirms it.
  game.tap(button);
  await game.until(() => game.find('layer_dayEnd2'));
  await game.wait(1);
  expect(game.texts()).toContain('挑战成功');
  game.tap('layer_dayEnd2/btn_close');
  await game.until(() => game.find('ui_pvp'));
  await game.wait(1);
  expect(game.find('layer_dayEnd2')).toBeNull();
  // The winner takes over the rank of the beaten rival.
  expect([ownPlace(game), gd.netData.pvpModeDt.curUseNum]).toEqual(['47', 1]);
  const points = gd.netData.pvpPoint;

  // Lower-ranked players can be beaten without a fight. The reward is shown, and the attempt counts.
  const rows = game.view('ui_pvp/n_rows', ScrollView);
  // Rank 48 is further down, so the list is scrolled to its end before its button is tapped.
  rows.offset = rows.maxOffset;
  await game.wait(0.5);
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_commonGet'));
  expect(gd.netData.pvpModeDt.curUseNum).toBe(2);
  expect(gd.netData.pvpPoint).toBeGreaterThan(points);
  expect(game.errors).toEqual([]);
});

it("a rival with an invalid team is listed but can't be challenged, and a lost connection costs no attempt", async () => {
  const services = createServices({ now: () => env.now() });
  let isOff = false;
  const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    if (isOff) throw new Error('offline');
    const answer = await services.handle(url, init);
    // Only the ladder's list is changed, and other answers pass through. A body can be read just
    // once, so the changed view goes into a new response.
    if (!url.endsWith('/api/getUserCompetitionDetail')) return answer;
    const view = await answer.json();
    // Index 46 is rank 47. The text breaks off in the middle, so it can't be parsed as JSON.
    if (view.data) view.data.rankList[46].data = '{"pvpList":[1';
    return Response.json(view);
  };
  const game = await toArena({ fetch });
  await sendTeam(game);
  const { curUseNum } = game.gd.netData.pvpModeDt;
  game.tap(rowOf(game, 47).findDeep('btn_fight')!);
  await game.waitForText('对方的阵容无法读取，换一位挑战吧');
  await game.wait(1.5);
  isOff = true;
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.waitForText('网络不稳定!');
  await game.wait(4);
  // Neither failure may use up an attempt or leave the loading screen open.
  expect([game.gd.netData.pvpModeDt.curUseNum, game.find('layer_crossStage')]).toEqual([curUseNum, null]);
  isOff = false;
  // The same rival can be challenged as soon as the connection is back, so the failed try has left
  // no lock behind.
  game.tap(rowOf(game, 48).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_crossStage'));
});

it('a player whose own team is invalid must upload a new one first, because a duel without heroes would never end', async () => {
  const services = createServices({ now: () => env.now() });
  let isBroken = false;
  const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    const answer = await services.handle(url, init);
    // The switch stays off until the first team has been uploaded, so the arena opens normally and
    // only the next visit gets the broken team.
    if (!isBroken || !url.endsWith('/api/getUserCompetitionDetail')) return answer;
    const view = await answer.json();
    view.data.userRank.data = '{"pvpList":[1';
    return Response.json(view);
  };
  const game = await toArena({ fetch });
  await sendTeam(game);
  isBroken = true;
  await reopenArena(game);
  expect(game.node('ui_pvp/n_upLoad').active).toBe(true);
  // Has to come before the upload, or the next answer would again contain the broken team.
  isBroken = false;
  await sendTeam(game);
  game.tap(rowOf(game, 47).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_dayEnd2'));
});

it('an unreachable arena shows a message, and opens when the connection is back', async () => {
  const game = await toMap();
  const { fetch } = env;
  // The request stays open until its signal aborts it, so this tests the time limit and not an
  // immediate error.
  env.fetch = (_, init) => neverAnswer(init!.signal!);
  game.tap('btn_pvp');
  await game.wait(1);
  // A tap on another button during the open request gets a message asking the player to wait. The
  // message about the network follows when the time limit is reached.
  game.tap('btn_endlessDefense');
  await game.waitForText('正在进行网络请求，请稍后！');
  await game.waitForText('网络不稳定，请检测网络后重新尝试!');
  env.fetch = fetch;
  game.tap('btn_pvp');
  await game.until(() => game.find('ui_pvp'));
});

it("if the arena can't be reached after a duel, the result closes and the player is in the camp", async () => {
  const game = await toArena();
  await sendTeam(game);
  game.tap(rowOf(game, 46).findDeep('btn_fight')!);
  await game.until(() => game.find('layer_dayEnd2'));
  await game.wait(1);
  const { fetch } = env;
  env.fetch = (_, init) => neverAnswer(init!.signal!);
  game.tap('layer_dayEnd2/btn_close');
  await game.wait(2);
  // The request is still pending after 2 seconds, and the result must stay visible until it has
  // failed.
  expect(game.find('layer_dayEnd2')).not.toBeNull();
  await game.until(() => !game.find('layer_dayEnd2'));
  expect([game.find('ui_pvp'), game.gd.mgr_game.curUiWindow]).toEqual([null, enums.uiWindowType.camp]);
  env.fetch = fetch;
});

/** Length of a duel in milliseconds. Ladders reject wins that are reported much sooner. */
const DUEL_TIME = 35_000;
/** Advances the clock by the given number of days while the page stays open. */
const skipDays = async (game: LaunchedGame, days: number): Promise<void> => {
  // Only the clock jumps. The two seconds of frames give the open page the chance to notice the
  // new date.
  game.now += days * 86_400_000;
  await game.wait(2);
};
const reopenArena = async (game: LaunchedGame): Promise<void> => {
  // Closes the screen first, so that opening it again requests the ladder anew.
  game.gd.emit('onCloseChallengeUi');
  await game.wait(0.2);
  game.gd.open('ui_pvp');
  await game.until(() => game.find('ui_pvp'));
  await game.wait(4);
};

it('a page that stays open after the end of a season joins the next one, and gets the reward of its first round', async () => {
  // The page opens 13.5 days into season 40. Three more days take it past the end and into season
  // 41.
  const game = await toArena({ now: seasonStart(40) + 13.5 * 86_400_000 });
  const { gd } = game;
  await sendTeam(game);
  await skipDays(game, 3);
  await reopenArena(game);
  // The season in the save and the number in headInfo must change together.
  expect([gd.netData.pvpModeDt.curSeason, gd.ad.disanfang.headInfo.rankNumber]).toEqual([41, 41]);
  game.tap(rowOf(game, 47).findDeep('btn_fight')!);
  await game.until(() => gd.mgr_game.isDuel());
  await game.wait(1);
  // The fight is ended by hand after a second. Without this jump, the ladder would reject the win
  // as too early.
  game.now += DUEL_TIME;
  gd.mgr_game.finishRun();
  await game.until(() => game.find('layer_dayEnd2'));
  await game.wait(2);
  game.tap('layer_dayEnd2/btn_close');
  await game.until(() => game.find('ui_pvp'));
  await skipDays(game, 2);
  await reopenArena(game);
  expect(gd.netData.pvpModeDt.getRewardSeason).toEqual([1]);
});

it("an arena that stays open past midnight shows the new day's attempts, and later the end of the season", async () => {
  const game = await toArena({ now: seasonStart(40) + 11.5 * 86_400_000 });
  await sendTeam(game);
  // Pretends that 4 attempts are used, so that the 0 on the button after midnight must come from
  // the new day.
  game.gd.netData.pvpModeDt.curUseNum = 4;
  const button = (): Node => rowOf(game, 47).findDeep('btn_fight')!;
  await skipDays(game, 1);
  expect(game.texts(button())).toEqual(['挑战', '0/15']);
  // This is 14 days after the start of the season, when fights are over but the next season hasn't
  // begun.
  await skipDays(game, 1.5);
  expect(game.texts(game.node('ui_pvp/n_status')).slice(1)).toEqual(['本赛季已结束', '新赛季即将开始']);
  expect(button().active).toBe(false);
});

it("the player can retry if the arena can't be reached", async () => {
  const services = createServices({ now: () => env.now() });
  let isOff = false;
  const fetch = async (url: string, init?: RequestInit): Promise<Response> => {
    // Only the request for the ladder fails. The other services stay reachable, so the screen
    // itself can open and offer the retry.
    if (isOff && url.endsWith('/api/getUserCompetitionDetail')) throw new Error('offline');
    return services.handle(url, init);
  };
  const game = await toArena({ fetch });
  await sendTeam(game);
  isOff = true;
  await reopenArena(game);
  expect(game.node('ui_pvp/n_retry').active).toBe(true);
  isOff = false;
  game.tap('ui_pvp/btn_retry');
  await game.wait(1);
  expect([game.node('ui_pvp/n_retry').active, ownPlace(game)]).toEqual([false, '未上榜']);
  expect(rowOf(game, 47).findDeep('btn_fight')!.active).toBe(true);
});

/** Returns the state of the ladder that the player sees after opening its screen. */
async function fetchLadderState(game: TestGame, duelMode: DuelMode): Promise<LadderState> {
  let seen: LadderState | undefined;
  // The callback may run at any time within the following second. If it doesn't, the result is
  // undefined, and the caller fails when it reads it.
  fetchLadderAndReward(game.gd, duelMode, (_, ladder) => (seen = ladder));
  await game.wait(1);
  return seen!;
}

it.each([
  ['duels', 'received the report', true],
  ['duels', "didn't receive the report", false],
  ['newcomers', 'received the report', true],
  ['newcomers', "didn't receive the report", false],
] as const)(
  'the reward of a duel is paid once on the next visit if the page was closed before the ladder answered (%s ladder, which %s)',
  async (name, _, isDelivered) => {
    settings.newcomersLadder = name === 'newcomers';
    // Restores the setting even if the test fails, because later tests share it.
    onTestFinished(() => void (settings.newcomersLadder = false));
    const duelMode = DUEL_MODES[name];
    const page = new PageClosedBeforeAnswer(
      (url, { type }) => /report(ChallengeData|HeroFight)$/.test(url) && type === 1,
      isDelivered,
    );
    const game = await page.open(seasonStart(40) + 86_400_000);
    prepareSave.rich(game.gd);
    // Only the first place is filled, with hero 0, and -1 leaves the others empty.
    duelMode.record(game.gd).followList = [0, -1, -1, -1, -1, -1];
    new Formation(game.gd, name === 'duels' ? DUELS_FORMATION_ID : NEWCOMERS_FORMATION_ID).upload(() => {});
    await game.wait(1);
    const { rankList, userRank } = await fetchLadderState(game, duelMode);
    // The list starts with rank 1 at index 0, so subtracting 5 gives the rival four ranks above.
    // For rank 51, this is index 46, which is rank 47.
    const rival = rankList[userRank!.rank - 5];
    challengeRival(
      game.gd,
      duelMode,
      rival,
      () => true,
      () => {},
    );
    await game.until(() => game.find('layer_dayEnd2'));
    await game.wait(1);
    // Noted before the page is closed, while the ladder's answer is still outstanding. What is
    // added later is therefore the reward.
    const { pvpPoint } = game.gd.netData;

    const again = await page.reopen(game);
    const { gd } = again;
    const [, rewards] = gd.mgr_table.getT_otherConfig()[duelMode.rewardRow].data;
    const points = rewards.map(parseReward).find(({ cId }) => cId === enums.topValueType.pvpPoint)!.cNum;
    // The first visit must pay the reward, and the second must leave rank, points and attempts as
    // they are.
    for (let i = 0; i < 2; i++) {
      const { rank } = (await fetchLadderState(again, duelMode)).userRank!;
      expect([rank, gd.netData.pvpPoint - pvpPoint, duelMode.record(gd).curUseNum]).toEqual([rival.rank, points, 1]);
    }
  },
);

it("a newcomer who returns after the newcomers' ladder has closed gets its reward once, and then finds the arena open", async () => {
  settings.newcomersLadder = true;
  onTestFinished(() => void (settings.newcomersLadder = false));
  const game = await new LaunchedGame({ now: seasonStart(40) + 86_400_000 }).enter();
  const { gd } = game;
  prepareSave.rich(gd);
  gd.netData.newPvpModeDt.followList = [0, -1, -1, -1, -1, -1];
  uploadNewcomerTeam(gd, () => {});
  await game.wait(1);
  const { rankList } = await fetchLadderState(game, DUEL_MODES.newcomers);
  const { rank, userId } = rankList[94];
  // Registers the duel without playing it. The win is then reported directly, after the clock has
  // moved far enough for the ladder to accept it.
  DUEL_MODES.newcomers.begin(gd, rankList[94], () => {});
  await game.wait(1);
  game.now += DUEL_TIME;
  gd.VK_sendMyselfNewPvPDt(rank, 1, userId, 1, userId, false, () => {});
  await game.wait(1);
  // Index 94 is rank 95, which the winner now holds. The 1 shows that he still belongs to the
  // newcomers' ladder.
  expect([(await fetchLadderState(game, DUEL_MODES.newcomers)).userRank!.rank, gd.mgr_game.isInNewPlayerPvp]).toEqual([
    95, 1,
  ]);
  await skipDays(game, 20);
  // Noted before the first visit after the ladder has closed, because that visit pays the reward
  // and sets isInNewPlayerPvp to 0.
  const { gem } = gd.netData;
  await fetchLadderState(game, DUEL_MODES.newcomers);
  const paid = gd.netData.gem;
  expect([paid > gem, gd.mgr_game.isInNewPlayerPvp]).toEqual([true, 0]);
  // Another visit must find nothing left to pay, so the gems stay the same.
  await fetchLadderState(game, DUEL_MODES.newcomers);
  expect(gd.netData.gem).toBe(paid);
});
