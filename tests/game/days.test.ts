/*
 * Tests the rules of `GameMgr` without a scene: the change of day and night, the clocks and scores
 * of the modes, the waves of the endless defence, and the offers. `createHub` builds a `gd` from
 * the small tables below, and the tests call the methods that a running game would call over time,
 * one `passTime` for each second. Results are read from the fields of `game` and from `shown`,
 * which collects the screens requested through `onShowUI`. A screen that is listed twice therefore
 * means that a run ended or an offer appeared twice.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { GD } from '../../src/center/GD';
import { ZOMBIE_DIED } from '../../src/center/gameMgr/day';
import type { GameMgr } from '../../src/center/gameMgr/GameMgr';
import { enums, type GameMode } from '../../src/configs';
import { createHub, createUnit } from './field';

const { gameMode, mapType } = enums;

/**
 * In `gameCfg_responseInfo`, `otherDt1` is the wave, `otherDt3` the mode, and the number after the
 * underscore in `monWave` a count of zombies. For `endLessDef`, wave 1 has 2 + 1 + 1 = 4 zombies
 * and wave 2 has 7. The row for `endLessDef2` must not be counted there.
 */
const tables = {
  gameCfg_mapLoad: { 1: { partName: '1_1' }, 2: { partName: '2_1' } },
  gameCfg_snakeGift: { 1: { reward: [['7_5_1'], ['7_5_2']] }, 2: { reward: [['7_5_3'], ['7_5_4']] } },
  gameCfg_gameRankMapInfo: { 3: { ratioNum: 5 }, 5: { ratioNum: 5 } },
  gameCfg_endLessSkill: {
    1: { id: 1, type: 1, pNum: 10, fNum: 0, selectLimit: 1 },
    7: { id: 7, type: 0, pNum: 0.4, fNum: 0, selectLimit: 9 },
  },
  gameCfg_responseInfo: {
    1: { type: 4, otherDt1: 1, otherDt3: gameMode.endLessDef, monWave: ['1_2', '2_1'] },
    2: { type: 4, otherDt1: 1, otherDt3: gameMode.endLessDef, monWave: ['3_1'] },
    3: { type: 4, otherDt1: 1, otherDt3: gameMode.endLessDef2, monWave: ['1_9'] },
    4: { type: 4, otherDt1: 2, otherDt3: gameMode.endLessDef, monWave: ['1_7'] },
  },
};

let gd: GD;
let game: GameMgr;
/** Names of the screens that were opened. */
let shown: string[];
beforeEach(() => {
  gd = createHub(tables);
  game = gd.mgr_game;
  shown = [];
  gd.on('onShowUI', ({ name }) => void shown.push(name));
});

/**
 * Half a day stands for the night: 3.5 is the night after day 3. `updateDay` has to follow,
 * because `curDay` and `isNight` are derived from the saved number.
 */
const startOn = (day: number): void => {
  gd.netData.surviveDay = day;
  game.updateDay();
};

describe('the day clock', () => {
  it.each<[from: number, what: string, turn: () => void, to: number]>([
    [3, 'begins', () => game.toNight(), 3.5],
    [3.5, "can't begin twice", () => game.toNight(), 3.5],
    [3.5, 'ends', () => game.toTomorrow(), 4],
    [3, 'is skipped', () => game.toTomorrow(), 4],
    [3.5, 'can be undone', () => game.toTomorrow(false), 3],
    [3, "can't be undone before it begins", () => game.toTomorrow(false), 3],
  ])('on day %d the night %s', (from, _, turn, to) => {
    startOn(from);
    turn();
    expect([gd.netData.surviveDay, game.curDay, game.isNight]).toEqual([to, Math.floor(to), to % 1 > 0]);
  });

  it('announces the next growth fund on the morning when it goes on sale, whether or not the previous day ended with a night attack', () => {
    // Leads to the mornings of days 101, 101 and 201. The flag is set to true first, so that its
    // reset can be seen.
    for (const from of [100, 100.5, 200]) {
      startOn(from);
      gd.netData.growthHighRed = true;
      game.toTomorrow();
      expect(gd.netData.growthHighRed).toBe(false);
    }
  });

  it('updates the available events only at the start of a day', () => {
    const check = vi.spyOn(gd, 'updateEventAccess');
    startOn(3.5);
    expect(check).not.toHaveBeenCalled();
    startOn(4);
    expect(check).toHaveBeenCalledOnce();
  });

  it('ends a night in the camp when the last zombie is dead', () => {
    startOn(3.5);
    // Turned off so that the test can see the victory turn it on again.
    gd.setIsSaveCache(false);
    game.isNightWave = true;
    game.allloadMon.set('a', { Id: 'a', ts: createUnit(0, 0), type: 1, mapId: 'camp_1', mapType: mapType.camp });
    // One zombie is still registered in the camp, so this call must not end the night. It has to
    // be removed from the list before the next check.
    game.isCampMonWaveEnd(ZOMBIE_DIED);
    expect([gd.netData.surviveDay, gd.isSaveCache]).toEqual([3.5, false]);
    game.delMonInAllloadMon('a');
    game.isCampMonWaveEnd(ZOMBIE_DIED);
    expect([gd.netData.surviveDay, gd.isSaveCache, shown]).toEqual([4, true, []]);
    // Giving up has no effect after the night has been won.
    game.curMapType = mapType.camp;
    game.endInDefeat();
    game.beginMorning(3);
    // Only the new day is announced. A screen for the defeat would appear in this list as well.
    expect(shown).toEqual(['ui_dayRun']);
  });
});

describe('a mode’s clock', () => {
  // With a `time` it starts a new countdown. Without one it only lets the clock run on, so a
  // second call continues with the seconds that are left.
  const play = (mode: GameMode, seconds: number, time = 0): void => {
    game.setGameModeType(mode);
    if (time) game.setGameModeTimeNum(time);
    else game.isPassTime = true;
    for (let i = 0; i < seconds; i++) game.passTime();
  };

  it.each<[GameMode, string]>([
    [gameMode.challenge4, 'layer_gameModeEnd'],
    [gameMode.endLessDef3, 'layer_gameModeEnd'],
    [gameMode.rank, 'layer_dayEnd2'],
    [gameMode.bossTest, 'layer_dayEnd2'],
  ])('ends the run only once (mode %d)', (mode, end) => {
    play(mode, 59, 60);
    expect(shown).toEqual([]);
    // Plays no second, but sets the clock running again, as if something resumed it just before
    // the end. One second is left, so the first of the five calls ends the run and the other four
    // must do nothing.
    play(mode, 0);
    for (let i = 0; i < 5; i++) game.passTime();
    expect([shown, game.gameModeTimeNum]).toEqual([[end], 0]);
  });

  it('doubles the attacks of bosses, and of both sides in a duel, every half minute', () => {
    play(gameMode.bossTest, 60, 90);
    // Two full half minutes have passed: 1 × 2 × 2 = 4.
    expect(game.bossAtkBuffNum).toBe(4);
    play(gameMode.bossTest, 30);
    // The last 30 seconds end the run at 0, and that moment brings no further doubling.
    expect(game.bossAtkBuffNum).toBe(4);
    play(gameMode.pvp, 95);
    // A duel is played here without a countdown. 95 seconds contain three half minutes, so the
    // factor is 2 × 2 × 2 = 8.
    expect(game.pvpAtkBuffNum).toBe(8);
  });
});

it('the exit of a map opens when all its bosses and enough of its other zombies are dead', () => {
  const opened = vi.fn();
  gd.on('onShowGoCampDoor', opened);
  game.setOutMapLoadMonMaxNum(10);
  game.addOutMapLoadBossNum(1);
  // Eight of ten zombies are enough, but the boss is still alive. The exit opens as soon as the
  // boss is subtracted.
  for (let i = 0; i < 8; i++) game.setKillOutMapLoadMonNum();
  expect(opened).not.toHaveBeenCalled();
  game.subOutMapLoadBossNum(1);
  expect(opened).toHaveBeenCalledOnce();
});

it.each([
  [3, 2],
  [5, 8],
])("in tier %i of the score ladder, each second left is worth %i points times the tier's factor", (tier, points) => {
  game.setGameModeType(gameMode.rank);
  gd.netData.rankModeDt.curPart = tier;
  game.setGameModeTargetNum(2);
  game.gameModeTimeNum = 40;
  // The target is 2, so the last two kills come after the end and must neither open the screen
  // again nor change the score. For tier 3 that score is 40 × 2 × 5 = 400, for tier 5 it is 40 × 8
  // × 5 = 1600.
  for (let i = 0; i < 4; i++) game.addGameRankKillNum();
  expect([game.gameRankScore, shown]).toEqual([40 * points * 5, ['layer_dayEnd2']]);
});

describe('the endless defence', () => {
  // The start is the record rounded down to a multiple of ten, so 37 gives wave 30. A record below
  // ten starts at wave 1.
  it.each([
    [9, 1, 0],
    [10, 10, 1],
    [37, 30, 5],
  ])('with a record of %d waves begins with wave %d (skills to choose at the start: %d)', (best, wave, owed) => {
    gd.netData.gameModeEndLessDt.maxRecordNum2 = best;
    game.setGameModeType(gameMode.endLessDef2);
    game.resetResponMonNum();
    game.setGameModeTargetNum(50);
    game.upDateEndLessMonNum();
    expect([game.curEndLessMonWave, game.endLessSelectSkillNum]).toEqual([wave, owed]);
  });

  it('starts the next wave when all zombies are dead, offers a skill every fourth wave, and ends after the last wave', () => {
    game.setGameModeType(gameMode.endLessDef);
    game.resetResponMonNum();
    game.setGameModeTargetNum(5);
    game.setGameModeTimeNum(60);
    game.upDateEndLessMonNum();
    // Lowers the time so that the reset to 60 at the start of the next wave can be told apart from
    // a countdown that was never touched.
    game.gameModeTimeNum = 3;
    game.addKillMonNum(3);
    expect([game.curEndLessMonWave, game.curEndLessMonNum, game.gameModeTimeNum]).toEqual([1, 4, 3]);
    game.addKillMonNum(1);
    expect([game.curEndLessMonWave, game.curEndLessMonNum, game.gameModeTimeNum]).toEqual([2, 7, 60]);
    // Ends wave 2. The tables have no zombies for waves 3 to 5, and one kill is enough to finish
    // each of them: the first leads to wave 4 and its skill, the other two to the end after wave
    // 5.
    game.addKillMonNum(7);
    expect(shown).toEqual([]);
    game.addKillMonNum(1);
    expect(shown).toEqual(['layer_selectSkill']);
    game.addKillMonNum(1);
    game.addKillMonNum(1);
    expect(shown).toEqual(['layer_selectSkill', 'layer_gameModeEnd']);
  });

  it('adds up the chosen skills, and stops offering a skill at its limit', () => {
    game.resetResponMonNum();
    expect(game.getCanSelectList()).toEqual([1, 7]);
    // With the argument 0, skill 7 is left out, the one whose `type` is 0.
    expect(game.getCanSelectList(0)).toEqual([1]);
    const skill = game.endLessAllSkillList[1];
    game.addEndLessSkill(skill);
    game.addEndLessSkill(skill);
    game.upDateSkillLimit(1);
    // Chosen twice, skill 1 adds up to 10 + 10 = 20. The entry in `endLessAllSkillList` must keep
    // its 10, so the sum has to live in an object of its own.
    expect([game.endLessSkillList[1].pNum, skill.pNum, game.getCanSelectList()]).toEqual([20, 10, [7]]);
  });
});

describe('offers', () => {
  it('appear one after another when a day has passed, but not during an app store review', () => {
    const { headInfo } = gd.ad.disanfang;
    gd.netData.surviveDay = 3;
    game.curGameChapter = 1;
    game.isShowFirstGiftUi = game.isShowThreeDayGiftUi = true;
    headInfo.iospb = true;
    game.isShowFirstGift();
    expect(shown).toEqual([]);
    headInfo.iospb = false;
    // The same call as before now works, so the blocked attempt hasn't used up the offer.
    game.isShowFirstGift();
    game.isShowThreeDayGift();
    // The gift has already been shown, so the second call moves on to the chapter instead of
    // repeating it.
    game.isShowThreeDayGift();
    expect(shown).toEqual(['ui_firstGift', 'layer_threeDayGift', 'layer_showChapter']);
  });

  it('in the chain of gifts, the first step of each row costs money', () => {
    // The price equals the product id, so the expected list shows which product belongs to which
    // step.
    for (const id of ['82', '83']) gd.productIdToReward[id] = { price: Number(id) } as never;
    game.initSnakeReward();
    // A free step with id 0 comes first. Then each of the two table rows gives two steps, the
    // first with a price and the second without.
    expect(game.snakeReward.map(({ num, id, price }) => [num, id, price])).toEqual([
      [1, 0, 0],
      [2, 1, 82],
      [3, 1, 0],
      [4, 2, 83],
      [5, 2, 0],
    ]);
  });
});
