/*
 * Boots a game on a chosen day, opens the chapter view and operates it as a player would, by
 * tapping nodes and reading labels and dots. `openChapters` builds a fresh game for each call, so
 * tests share no progress; its callback can change the saved data before the view opens. `isShown`
 * then tells which nodes are live. The bare import of ui_map runs that module, although no name
 * from it is used here.
 */
import { describe, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import { claimLevelChest, openBridgeChests } from '../../src/center/sorties/levels';
import { enums } from '../../src/configs';
import { ProgressBar, Sprite } from '../../src/engine';
import '../../src/views/modes/ui_map';
import { boot, type TestGame } from '../../headless/harness';

/**
 * The day is written to both the saved data and mgr_game, and the callback runs last so that it
 * can override these defaults. All of this happens before ui_map opens.
 */
async function openChapters(day: number, prepare?: (gd: GD) => void): Promise<TestGame> {
  const game = await boot({
    prepare(gd) {
      gd.doneAllGuide();
      gd.netData.surviveDay = day;
      gd.mgr_game.curDay = Math.floor(day);
      gd.mgr_game.isPause = false;
      // ui_map stays open on `onClearUiWindow` only while this names the map, as the last test
      // shows.
      gd.mgr_game.curUiWindow = enums.uiWindowType.map;
      prepare?.(gd);
    },
  });
  await game.open('ui_map');
  return game;
}
/**
 * The answers have the same order as the names, so tests can compare them with one list.
 */
const isShown = (game: TestGame, ...names: string[]): boolean[] =>
  names.map((name) => game.node(`ui_map/${name}`).live);

describe('the chapter view', () => {
  // The label counts the current day, but the bar counts completed days: on day 5 they are 5/24
  // and 4/24. Day 673 comes after the last level, so the last chapter is shown as complete.
  it.each([
    [5, '第1章', '5/24', 4 / 24],
    [24, '第1章', '24/24', 23 / 24],
    [25, '第2章', '1/36', 0],
    [673, '第19章', '36/36', 1],
  ])('shows day %i in its chapter', async (day, title, record, done) => {
    const game = await openChapters(day);
    expect(game.text('lbl_partName')).toContain(title);
    expect(game.text('lbl_partRecord')).toBe(record);
    expect(game.view('img_propre', ProgressBar).progress).toBeCloseTo(done);
  });

  it('can show all chapters, but sorties start only from the current one', async () => {
    const game = await openChapters(25);
    expect(isShown(game, 'btn_left', 'btn_right', 'btn_goOut', 'btn_follorList')).toEqual([true, true, true, true]);
    game.tap('btn_left');
    // A chapter that lies in the past is shown with all its days done, whatever the current day
    // is.
    expect(game.text('lbl_partRecord')).toBe('24/24');
    expect(isShown(game, 'btn_left', 'btn_right', 'btn_goOut', 'btn_follorList')).toEqual([false, true, false, false]);
    game.tap('btn_right');
    game.tap('btn_right');
    // A chapter that hasn't been reached yet shows 1/36. Only the beginning of the name is
    // compared, because the label can go on after the number.
    expect([game.text('lbl_partRecord'), game.text('lbl_partName').slice(0, 3)]).toEqual(['1/36', '第3章']);
  });

  it('pays out each chest once, after its day has been completed, and otherwise shows its contents', async () => {
    const game = await openChapters(9);
    const { gd } = game;
    // A reward is a text whose second part, after the underscore, is the amount; an amount of 30
    // is displayed as x30. Row 8 belongs to the first chest, which can be opened on day 9 because
    // day 8 is done.
    const contents = gd.mgr_table.getT_mapLoadConfig()[8].reward!.map((text) => `x${text.split('_')[1]}`);
    const { gem } = gd.netData;
    // The second chest isn't due yet, so a tap shows its contents and pays nothing.
    game.tap('btn_xiang1');
    expect(isShown(game, 'pre_rewardShow')).toEqual([true]);
    game.tap('pre_rewardShow/btn_close');
    game.tap('btn_xiang0');
    // The rewards don't appear at once, so wait for the prompt before tapping the background.
    await game.until(() => game.texts().includes('点击继续'));
    expect(game.texts(game.node('layer_commonGet'))).toEqual(expect.arrayContaining(contents));
    game.tap('layer_commonGet/n_bg');
    expect([gd.netData.rewardPartBoxList, gd.netData.gem > gem]).toEqual([[8], true]);
    expect(game.view('btn_xiang0', Sprite).picture).toContain('open');
    const { gem: after } = gd.netData;
    // The chest is open now. Another tap leads to the list of contents again, and the gems stay as
    // they were.
    game.tap('btn_xiang0');
    expect([gd.netData.gem, isShown(game, 'pre_rewardShow')]).toEqual([after, [true]]);
  });

  it('shows a dot on the arrow that leads to an unopened chest', async () => {
    const game = await openChapters(25);
    const { netData } = game.gd;
    // On day 25 all three chests of the first chapter are due. With 8 and 16 marked as opened,
    // only the third one is left.
    netData.rewardPartBoxList.push(8, 16);
    const badges = (): boolean[] => isShown(game, 'btn_left/img_hongdian', 'btn_right/img_hongdian');
    game.tap('btn_right');
    // The third chapter is in view, and the chest lies two chapters to the left, so the dot isn't
    // limited to the neighbouring chapter.
    expect(badges()).toEqual([true, false]);
    game.tap('btn_left');
    expect(badges()).toEqual([true, false]);
    game.tap('btn_left');
    // The chest is in the visible chapter now, so neither arrow has to point to it.
    expect(badges()).toEqual([false, false]);
    game.tap('btn_xiang2');
    await game.until(() => game.texts().includes('点击继续'));
    game.tap('layer_commonGet/n_bg');
    game.tap('btn_right');
    expect(badges()).toEqual([false, false]);
  });

  it('unlocks a mode on its day, and shows a dot while attempts are left', async () => {
    const game = await openChapters(14);
    game.tap('btn_challenge');
    expect(game.texts()).toContain('第15天后解锁');
    expect(isShown(game, 'btn_challenge/img_hongdian')).toEqual([false]);

    const later = await openChapters(15);
    expect(isShown(later, 'btn_challenge/img_hongdian', 'btn_endlessDefense/img_hongdian')).toEqual([true, false]);
    const asked: string[] = [];
    // The listener records which views are requested, so the test needs only the request and not
    // the challenge view itself.
    later.gd.mgr_event.on('onShowUI', ({ name }) => void asked.push(name), asked);
    later.tap('btn_challenge');
    expect(asked).toEqual(['ui_challenge']);
  });

  it('shows dots for the chests of the cataclysm and the bridge until they are opened', async () => {
    const game = await openChapters(110, ({ netData, mgr_table }) => {
      const levels = Object.entries(mgr_table.getT_cataclysmConfig());
      // Picks the first level that has a reward and makes it the current level, so that its chest
      // is waiting.
      netData.gameModeCataclysmDt.curLevelId = Number(levels.find(([, { reward }]) => reward)![0]);
      netData.brokenBridge.boxNum = 1;
    });
    const { gd } = game;
    const badges = (): boolean[] => isShown(game, 'btn_cataclysm/img_hongdian', 'btn_brokenBridge/img_hongdian');
    expect(badges()).toEqual([true, true]);
    // The view stays open while the chests are claimed, so its dots have to follow the changed
    // data.
    openBridgeChests(gd, () => {});
    expect(badges()).toEqual([true, false]);
    claimLevelChest(gd, gd.netData.gameModeCataclysmDt.curLevelId, () => {});
    expect(badges()).toEqual([false, false]);
  });

  // The columns after the name are the attempts used, the start of the season in days from now,
  // and the value that marks the newcomers' ladder. Two used attempts leave one and three leave
  // none; a season that began 60 days ago has ended.
  it.each([
    ['an attempt is left', 2, 0, 0, true],
    ['all attempts are used', 3, 0, 0, false],
    ['the season is over', 0, -60, 0, false],
    ['newcomers have a separate ladder', 0, 0, 1, false],
  ])(
    'shows a dot for the score ladder only if the player can use an attempt: %s',
    async (_, used, days, newcomer, isLit) => {
      const game = await openChapters(25, (gd) => {
        const { headInfo } = gd.ad.disanfang;
        Object.assign(headInfo, {
          isOpenRankGame: true,
          pvpMode: 1,
          rankSeasonTime: gd.serverTime + days * 86_400_000,
        });
        gd.updateRankModeDt();
        // The count is written after `updateRankModeDt`, so that nothing this call sets can
        // replace the value of the test case.
        gd.netData.rankModeDt.curUseNum = used;
        gd.mgr_game.isInNewPlayerPvp = newcomer;
      });
      expect(isShown(game, 'btn_rankMode/img_hongdian')).toEqual([isLit]);
    },
  );

  it('says that more levels are coming once the player has completed the last one', async () => {
    const game = await openChapters(673);
    game.tap('btn_goOut');
    expect(game.texts()).toContain('后续关卡近期更新!');
  });

  it('closes when the player opens another tab', async () => {
    const game = await openChapters(3);
    // The first event arrives while the map is still the current window, so the view must survive
    // it. It closes only after another window has become current.
    game.gd.emit('onClearUiWindow');
    expect(game.find('ui_map')).not.toBeNull();
    game.gd.mgr_game.curUiWindow = enums.uiWindowType.camp;
    game.gd.emit('onClearUiWindow');
    expect(game.find('ui_map')).toBeNull();
  });
});
