import { expect, it } from 'vitest';
import { balanceOf } from '../../src/center/actions/outcome';
import { enums } from '../../src/configs';
import { game as scene } from '../../src/scenes/game';
import { boot, type Play } from '../harness';

const { topValueType: item, uiWindowType } = enums;
const DAY = 86_400_000;

async function chapterView(game: Play): Promise<void> {
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  game.gd.mgr_game.setCurUiWindow(uiWindowType.map);
  await game.until(() => game.find('ui_map'), 'chapter view');
  game.step(0.3);
}
async function press(game: Play, ...buttons: string[]): Promise<void> {
  for (const button of buttons) {
    await game.until(() => game.find(button), button);
    await game.wait(0.5);
    game.tap(button);
    await game.wait(0.2);
  }
}

it('a boss is hurt for points, then swept; his successor wants to be looked at first', async () => {
  const game = await boot({
    scene,
    save: (gd) => {
      gd.doneAllGuide();
      gd.netData.surviveDay = 60;
    },
  });
  const { gd } = game;
  const { mgr_game, netData } = gd;
  const trial = netData.bossTestDt;
  const books = (): number => balanceOf(gd, item.breakItem);
  await chapterView(game);
  await press(game, 'btn_bossTest', 'ui_bossTest/btn_quick');
  await game.told('0分无法扫荡！');

  await press(game, 'ui_bossTest/btn_play', 'layer_roleFollow/btn_ok');
  await game.until(() => !game.find('layer_crossStage') && mgr_game.playerTs?.isInitFinish, 'ring');
  expect([game.find('ui_bossTest'), trial.curUseNum]).toEqual([null, 4]);
  mgr_game.bossTestPointNum = 350_000;
  // His time is up.
  mgr_game.endMode();
  await press(game, 'layer_dayEnd2/btn_close');
  await game.until(() => mgr_game.curUiWindow === uiWindowType.camp && !mgr_game.isPause, 'home');
  const paid = books();
  expect([trial.maxRecordNum, paid > 0]).toEqual([350_000, true]);

  await chapterView(game);
  await press(game, 'btn_bossTest', 'ui_bossTest/btn_quick', 'layer_commonGet/n_bg');
  expect([books(), trial.curUseNum, game.text('ui_bossTest/lbl_tries')]).toEqual([2 * paid, 3, '本轮剩余次数:3']);

  game.now += 3 * DAY;
  await press(game, 'ui_bossTest/btn_quick');
  await game.told('boss数据更新请重新进入页面!');
  expect([books(), trial.curUseNum, trial.maxRecordNum]).toEqual([2 * paid, 5, 0]);
  expect(game.errors).toEqual([]);
});
