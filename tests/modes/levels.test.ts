/*
 * Plays levels of the hard mode, the cataclysm and the bridge through the same buttons a player
 * uses, and checks their rules of cost, pay and unlocking. `chapterView` boots a prepared game and
 * stops at the map; `tapButtons` leads from there into a level. Fights are ended through mgr_game
 * rather than fought out. The tests of unlocking and sweeping need no views and call the rules
 * directly.
 */
import { describe, expect, it } from 'vitest';
import { balanceOf } from '../../src/center/actions/result';
import { collectFinds } from '../../src/center/actions/sorties';
import type { GD } from '../../src/center/GD';
import { whyHardLevelLocked } from '../../src/center/sorties/levels';
import { sweep } from '../../src/center/sorties/sweep';
import { enums } from '../../src/configs';
import { game as scene } from '../../src/scenes/game';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';

const { commonType: kind, gameMode, topValueType: item, uiWindowType } = enums;

/** Opens the chapter view on day 150, with fuel for twenty sorties. */
async function chapterView(options: GameOptions = {}): Promise<TestGame> {
  // `prepare` stands after the spread options, so it replaces the caller's version, which is
  // called from inside it.
  const game = await boot({
    scene,
    ...options,
    prepare: (gd) => {
      // A game loaded from storage keeps its state. This also skips the caller's changes, which
      // were saved with the first game.
      if (gd.netData.surviveDay >= 150) return;
      gd.doneAllGuide();
      Object.assign(gd.netData, { surviveDay: 150, oil: 100, bullet: 5000 });
      gd.netData.brokenBridge.followList[2] = 0;
      // Runs last, so a test can override the defaults above.
      options.prepare?.(gd);
    },
  });
  await game.until(() => game.find('ui_gameTop') && !game.gd.mgr_game.isPause, 'camp');
  game.gd.mgr_game.setCurUiWindow(uiWindowType.map);
  await game.until(() => game.find('ui_map'), 'chapter view');
  game.step(0.3);
  return game;
}

/**
 * Each tap can open the view that holds the next button, so every button is awaited and given half
 * a second before it is tapped.
 */
async function tapButtons(game: TestGame, ...buttons: string[]): Promise<void> {
  for (const button of buttons) {
    await game.until(() => game.find(button), button);
    game.step(0.5);
    game.tap(button);
  }
}

/**
 * `way` lists the taps from the map to the fight, `progress` counts completed levels, and `loot`
 * names the items of which the player must own some after a win.
 */
const LEVELS = [
  {
    name: 'the hard mode',
    way: ['btn_hardMode', 'ui_hardMode/btn_level0', 'layer_goOutHardMap/btn_goOut'],
    progress: ({ netData }: GD) => netData.rewardHardLevelID.length,
    loot: [item.gem, item.gold],
  },
  {
    name: 'the cataclysm',
    way: ['btn_cataclysm', 'ui_cataclysm/btn_play', 'layer_goOutCataclysm/btn_goOut'],
    progress: ({ netData }: GD) => netData.gameModeCataclysmDt.curLevelId,
    loot: [item.gem],
  },
  {
    name: 'the bridge',
    way: ['btn_brokenBridge', 'ui_goOutBrokenBridge/btn_goOut'],
    // The stored number is the next level to play and is 1 at first, so one less has been
    // completed.
    progress: ({ netData }: GD) => netData.brokenBridge.curBrokenBridgeId - 1,
    loot: [item.gold],
  },
];

describe.each(LEVELS)('a level of $name', ({ way, progress, loot }) => {
  const toStreets = async (game: TestGame): Promise<void> => {
    await tapButtons(game, ...way);
    // The window changes to the way out first, and the player unit is ready only after the
    // transition has closed. Checking in this order keeps the test from acting too early.
    await game.until(() => game.gd.mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
    await game.until(() => !game.find('layer_crossStage') && game.gd.mgr_game.playerTs?.isInitFinish, 'streets');
    game.step(2);
  };
  const gemsAndGold = (gd: GD): number => balanceOf(gd, item.gem) + balanceOf(gd, item.gold);

  it('costs fuel even if the player gives up, and pays only if he wins', async () => {
    const storage = new Map<string, string>();
    const game = await chapterView({ storage });
    const { gd } = game;
    const { mgr_game } = gd;
    // Saves the prepared state and gives the game time to write it before the first sortie.
    gd.sendNetData();
    game.step(2.5);
    // The loss comes first, in the same game as the win. So the fuel drops from 100 to 95 and then
    // to 90, and the progress is 0 and then 1.
    for (const isWon of [false, true]) {
      await toStreets(game);
      const held = { cType: kind.item, cId: item.gem, cNum: 30 };
      // Gives the cataclysm 30 gems as loot from the fight. They are set before the balance is
      // read, so they count as pay only if they are credited at the end.
      if (mgr_game.gameModeType === gameMode.cataclysm) mgr_game.setGoOutItemNum_hard([held]);
      const before = gemsAndGold(gd);
      if (isWon) mgr_game.finishRun();
      else {
        gd.open('layer_pause');
        await tapButtons(game, 'layer_pause/btn_return');
      }
      await game.until(() => game.find('layer_dayEnd2'), 'result');
      game.step(2);
      expect([gemsAndGold(gd) > before, progress(gd), gd.netData.oil]).toEqual([isWon, Number(isWon), isWon ? 90 : 95]);
      // After a loss the result has to say that nothing was brought back. After a win this check
      // passes without looking at the texts.
      expect(isWon || game.texts().includes('这趟什么也没带回来')).toBe(true);
      game.tap('layer_dayEnd2/btn_close');
      await game.until(() => mgr_game.curUiWindow === uiWindowType.camp && !mgr_game.isPause, 'home');
      game.step(1);
      // The camp must not show any text from the fight.
      expect(game.texts(game.node('n_battle'))).toEqual([]);
      // The next round starts from the map again, because `way` begins with a button there.
      mgr_game.setCurUiWindow(uiWindowType.map);
      await game.until(() => game.find('ui_map'), 'chapter view');
    }
    expect(loot.every((id) => balanceOf(gd, id) > 0)).toBe(true);
    expect(game.errors).toEqual([]);
  });

  it('costs and pays nothing if the page is closed during the fight', async () => {
    const storage = new Map<string, string>();
    const game = await chapterView({ storage });
    game.gd.sendNetData();
    game.step(3);
    const before = gemsAndGold(game.gd);
    await toStreets(game);
    // The player gains gold during the run, which must be gone after the page has been reopened,
    // just as the fuel must be back at 100.
    game.gd.addTopValue(500, item.gold);
    // Pause the game so that no unit dies.
    game.gd.mgr_game.pauseGame();
    game.step(5);
    // The same storage stands for reopening the page: a new game is built from nothing but what
    // was saved.
    const again = await chapterView({ storage });
    expect([gemsAndGold(again.gd), again.gd.netData.oil, progress(again.gd)]).toEqual([before, 100, 0]);
  });
});

it('a companion who dies in the cataclysm rejoins the team after healing, and the result lists the loot that was found', async () => {
  // Two companions join the team, so the list still has members after one has died.
  const game = await chapterView({ prepare: (gd) => [2, 4].forEach((role) => gd.addFollowFriend(gd.addFriend(role))) });
  const { gd } = game;
  const { mgr_game, netData } = gd;
  const team = netData.followFriends.length;
  await tapButtons(game, 'btn_cataclysm', 'ui_cataclysm/btn_play', 'layer_goOutCataclysm/btn_goOut');
  await game.until(() => mgr_game.curUiWindow === uiWindowType.outMap, 'way out');
  await game.until(() => !game.find('layer_crossStage') && mgr_game.playerTs?.isInitFinish, 'streets');
  // No further unit can die while the game is paused, so the team changes only where the test
  // changes it.
  mgr_game.pauseGame();
  const { followList } = netData.gameModeCataclysmDt;
  // `followList` is a reference to the saved list, and the lengths below are read from it. The
  // removal and the return therefore have to change this list in place.
  const [fallen] = followList;
  gd.delGameModeList(gameMode.cataclysm, fallen);
  expect(followList).toHaveLength(team - 1);
  // Replaces the reward with a fixed one, so that the amount in the result is known.
  gd.gameTool.getColReward = () => [{ type: item.gold, num: 419 }];
  collectFinds(gd, 1);
  mgr_game.loseRun();
  await game.until(() => game.find('layer_dayEnd2'), 'result');
  game.step(2);
  // The run was lost, but what was found on the way is still listed.
  expect(game.texts(game.find('layer_dayEnd2')!)).toContain('x419');
  // Healing brings the companion back into the list of this mode, although the run in which he
  // fell is over.
  mgr_game.rejoinTeams(fallen);
  expect(followList).toHaveLength(team);
});

it('levels of the hard mode unlock one after another on fixed days, and locked levels show their requirement', async () => {
  const { gd } = await boot();
  const { netData, mgr_game } = gd;
  // Sets the cleared levels and the day, then returns the reason why each of the levels 1 to 4 is
  // locked; undefined means that it is open. `updateDay` has to run in between so that mgr_game
  // knows the new day.
  const at = (day: number, cleared: number[]): (string | undefined)[] => {
    netData.rewardHardLevelID = cleared;
    Object.assign(netData, { surviveDay: day });
    mgr_game.updateDay();
    return [1, 2, 3, 4].map((level) => whyHardLevelLocked(gd, level));
  };
  const first = '通关上一个难度解锁';
  const days = Object.values(gd.mgr_table.getT_mapHardConfig()).map(({ unLockDay }) => `第${unLockDay}天解锁`);
  // Levels 2 and 3 ask for the previous level first, while levels 1 and 4 name their day. On day
  // 40 the first level opens.
  expect(at(39, [])).toEqual([days[0], first, first, days[3]]);
  expect(at(40, [])).toEqual([undefined, first, first, days[3]]);
  // With level 1 cleared, the reason for level 2 changes from the previous level to its day.
  expect(at(40, [1])[1]).toBe(days[1]);
  expect(at(200, [1, 2, 3])).toEqual([undefined, undefined, undefined, undefined]);
});

it('unlocked levels of the hard mode can be swept twenty times a day once the second one is cleared', async () => {
  const { gd } = await boot();
  const { netData } = gd;
  // 20 sweeps at 5 units each take 100 of the 104 units. The remaining 4 are too few for another
  // one, which the last check relies on.
  Object.assign(netData, { oil: 104, surviveDay: 200, rewardHardLevelID: [1] });
  // With only the first level cleared, even that level can't be swept.
  expect(sweep(gd, gameMode.hard, undefined, 1).ok).toBe(false);
  netData.rewardHardLevelID = [1, 2];
  const { gold } = netData;
  // Level 3 is unlocked but not cleared. Sweeping it pays, yet it isn't added to the cleared
  // levels.
  for (let i = 0; i < 20; i++) expect(sweep(gd, gameMode.hard, undefined, 3).ok).toBe(true);
  expect([netData.oil, netData.hardQuickNum, netData.rewardHardLevelID]).toEqual([4, 0, [1, 2]]);
  expect(netData.gold).toBeGreaterThan(gold);
  // Both sweeps and fuel are lacking here, and the sweeps are reported first. Only when one sweep
  // is given back does the lack of fuel show.
  expect(sweep(gd, gameMode.hard, undefined, 3)).toMatchObject({ ok: false, why: '扫荡次数不足!' });
  netData.hardQuickNum = 1;
  expect(sweep(gd, gameMode.hard, undefined, 3)).toMatchObject({ ok: false, needsOil: true });
});

it('rewards of the cataclysm and chests of the bridge are paid only once', async () => {
  const game = await chapterView({
    prepare: ({ netData }) => {
      netData.gameModeCataclysmDt.curLevelId = 5;
      Object.assign(netData.brokenBridge, { boxNum: 3, nextBoxNum: 4 });
    },
  });
  const { netData } = game.gd;
  // The window gets three seconds before the tap that closes it, and one more to disappear.
  const closeRewards = async (): Promise<void> => {
    await game.until(() => game.find('layer_commonGet'), 'the rewards');
    game.step(3);
    game.tap('layer_commonGet/n_bg');
    game.step(1);
  };
  await tapButtons(game, 'btn_cataclysm', 'ui_cataclysm/btn_box0');
  await closeRewards();
  const gems = balanceOf(game.gd, item.gem);
  // The first chest has been emptied and the second pays nothing either. Each tap just shows the
  // contents, so the claimed ids and the gems stay the same.
  for (const chest of [0, 1]) {
    game.tap(`ui_cataclysm/btn_box${chest}`);
    game.step(0.3);
    game.tap(game.node('pre_rewardShow/btn_close'));
    game.step(0.3);
  }
  expect([netData.gameModeCataclysmDt.allGetRewardId, balanceOf(game.gd, item.gem)]).toEqual([[4], gems]);

  await tapButtons(game, 'ui_cataclysm/btn_close', 'btn_brokenBridge', 'ui_goOutBrokenBridge/btn_box');
  await closeRewards();
  const owned = balanceOf(game.gd, item.refineLockItem);
  // All three chests are opened with one tap, and the count towards the next one is left alone.
  expect([netData.brokenBridge.boxNum, netData.brokenBridge.nextBoxNum, owned]).toEqual([0, 4, 3]);
  expect(game.text('ui_goOutBrokenBridge/lbl_boxNum')).toBe('x0');
  expect(game.errors).toEqual([]);
});

// The second case is a player 35 levels ahead: at level 60 he fights level 60 - 35 = 25.
it.each([
  ['25', 25, 0],
  ['60, reached when levels were easier', 60, 35],
])(
  'zombies at the bridge have the types and levels that the briefing shows (level %s)',
  async (_, level, levelsAhead) => {
    const game = await chapterView({
      prepare: ({ netData }) => void Object.assign(netData.brokenBridge, { curBrokenBridgeId: level, levelsAhead }),
    });
    const { gd } = game;
    const { mgr_game, mgr_table } = gd;
    const rows = mgr_table.getT_brokenBridgeConfig();
    // The whole row comes from level 25 except for the reward, which remains that of the level the
    // player has reached.
    expect(gd.getBridgeLevel(level)).toEqual({ ...rows[25], reward: rows[level].reward });
    await tapButtons(game, 'btn_brokenBridge');
    await game.until(() => game.find('ui_goOutBrokenBridge'), 'briefing');
    game.step(0.5);
    // The texts are read before the sortie starts, while the briefing is still open.
    const briefing = game.texts(game.node('ui_goOutBrokenBridge'));
    await tapButtons(game, 'ui_goOutBrokenBridge/btn_goOut');
    // Zombies arrive gradually, so wait for several of them before comparing types and levels.
    await game.until(() => mgr_game.allloadMon.size > 3, 'zombies');
    for (const { type, ts } of mgr_game.allloadMon.values()) {
      expect(briefing).toContain(mgr_table.getT_monConfig()[type].name);
      expect(briefing).toContain(`Lv${(ts as pre_mon).level}`);
    }
  },
);

// Type 2 is forced during the fight. Starting with 1 shows that the old choice is restored, and
// starting with 2 that it isn't switched by mistake.
it.each([1, 2])('all heroes use guns at the bridge, and afterwards weapon type %i is selected again', async (type) => {
  const game = await chapterView({ prepare: ({ netData }) => void (netData.weapon_atkType = type) });
  const { mgr_game, netData } = game.gd;
  await tapButtons(game, 'btn_brokenBridge', 'ui_goOutBrokenBridge/btn_goOut');
  await game.until(() => !game.find('layer_crossStage') && mgr_game.playerTs?.isInitFinish, 'the bridge');
  expect(netData.weapon_atkType).toBe(2);
  mgr_game.loseRun();
  await game.until(() => game.find('layer_dayEnd2'), 'result');
  game.step(1);
  expect(netData.weapon_atkType).toBe(type);
});
