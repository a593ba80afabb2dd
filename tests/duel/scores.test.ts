import { afterEach, expect, it } from 'vitest';
import { startOf } from '../../services/calendar';
import { saves } from '../../scripts/lib/look/saves';
import { endRun, type RunEnd } from '../../src/center/sorties/end';
import { enums, settings } from '../../src/configs';
import { env } from '../../src/engine';
import { Start } from '../start/launch';

const DAY = 86_400_000;
const SEASON = 40;

afterEach(() => void (settings.scoreLadder = false));

it('a season of the score ladder: the best run counts, a round pays once, the next season begins anew', async () => {
  settings.scoreLadder = true;
  const game = await new Start({ now: startOf(SEASON) + 0.5 * DAY }).enter();
  const { gd } = game;
  saves.rich(gd);
  gd.mgr_game.updateDay();
  await game.wait(2);
  if (game.find('layer_updateNotice')) game.tap('layer_updateNotice/btn_close');
  const ladder = gd.netData.rankModeDt;
  const mode = enums.gameMode.rank;
  gd.updateRankModeDt();
  expect([ladder.curSeason, ladder.curUseNum, gd.isInRankSeason(gd.serverTime)]).toEqual([SEASON, 0, true]);

  /** Comes home from a run, as the streets leave him. */
  const run = async (score: number): Promise<RunEnd> => {
    gd.setRankModePlayNum(1);
    gd.mgr_game.setGameModeType(mode);
    gd.mgr_game.gameRankScore = score;
    const ends: RunEnd[] = [];
    endRun(gd, true, (end) => ends.push(end));
    await game.wait(1);
    return ends[0];
  };
  expect((await run(150)).verdict).toBe('taken');
  await run(90);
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

  // A day later there are new tries; after the round its reward comes, once.
  game.now += 2 * DAY;
  gd.updateRankModeDt();
  expect(ladder.curUseNum).toBe(0);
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

  // A lost report pays nothing and gives the try back.
  const { fetch } = env;
  env.fetch = async () => {
    throw new Error('offline');
  };
  expect(await run(400)).toMatchObject({ verdict: 'lost', received: [] });
  expect([ladder.curUseNum, ladder.curRecordScore]).toEqual([0, 210]);
  env.fetch = fetch;

  game.now = startOf(SEASON + 1) + 1000;
  await run(60);
  expect([ladder.curSeason, ladder.curRecordScore, ladder.getRewardSeason]).toEqual([SEASON + 1, 60, []]);
});
