/*
 * Checks the red dots that call the player's attention to something he can claim or afford,
 * without opening any screen. The tests change the game's data, let a check of GameTool run, and
 * read the flag that it leaves in GameMgr. Most conditions are covered by a table whose cases are
 * lists of steps. The tests after it cover gear, the camp's tab, and the actions that must refresh
 * a flag without an explicit check.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { GD } from '../../src/center/GD';
import type { GameMgr } from '../../src/center/gameMgr/GameMgr';
import type { GameTool } from '../../src/center/gameTool/GameTool';
import { passKind } from '../../src/center/hub/passes';
import { enums } from '../../src/configs';
import { hasCampBadge } from '../../src/views/hud/top/sideEntries';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

/**
 * In milliseconds, the unit of the device's clock.
 */
const DAY = 86_400_000;
let gd: GD;
let device: FakeDevice;
beforeEach(() => {
  // Each test gets its own device, because a case moves its clock forward.
  device = new FakeDevice();
  gd = loadTables(device.hubBeforeInit());
});

/**
 * The names of those GameTool methods that can be called without arguments. A method that needs an
 * argument is rejected by the compiler, so the table can't name a check that the loop below is
 * unable to call.
 */
type Check = { [Name in keyof GameTool]: GameTool[Name] extends () => void ? Name : never }[keyof GameTool];
/**
 * One flag and the check that sets it. The steps build on each other: each change is applied to
 * the state that the earlier steps of the case have left.
 */
interface Case {
  what: string;
  check: Check;
  flag: keyof GameMgr;
  /** Changes to the game, and whether the badge is visible after each of them. */
  steps: readonly (readonly [change: (gd: GD) => unknown, isLit: boolean])[];
}

/** Puts the player's hero at the highest level that he can reach after `breakNum` breakthroughs. */
const standAtCap = ({ gameTool, netData: { playerInfo } }: GD, breakNum: number): void => {
  // The number of breakthroughs has to be set first, because getLevelCap reads it from the same
  // object.
  playerInfo.breakNum = breakNum;
  playerInfo.level = gameTool.getLevelCap(playerInfo);
};
/**
 * A purchased card whose gems haven't been claimed yet. Object.assign copies these two fields, so
 * a claim doesn't change this constant.
 */
const card = { getState: true, isGet: false };
/**
 * Many cases stop just short of a condition and then cross it, which pins the exact limit. For
 * example, 599 gold isn't enough for a level, but one more gold makes it 600 and lights the dot.
 * Endless defence goes from day 19 to day 20 in the same way, and the pass from day 95 to day 96.
 * When you change such a value, keep both sides of the limit, or the case no longer proves where
 * it lies.
 */
const cases: Case[] = [
  {
    what: 'an affordable level for the hero with the lowest level',
    check: 'changeMinLevelRole',
    flag: 'isCanUpLevelRole',
    steps: [
      [(gd) => Object.assign(gd.netData, { gold: 599 }), false],
      [(gd) => gd.addTopValue(1, enums.topValueType.gold), true],
      [(gd) => (gd.netData.playerInfo.level = 1000), false],
    ],
  },
  {
    what: 'an affordable breakthrough, but only at the maximum level',
    check: 'isHaveRoleCanbreak',
    flag: 'isCanBreakRole',
    steps: [
      [(gd) => Object.assign(gd.netData, { gold: 1e9, breakItem: 0 }), false],
      [(gd) => standAtCap(gd, 0), true],
      // From level 50 on, a breakthrough costs a different item.
      [(gd) => standAtCap(gd, 10), false],
      [(gd) => (gd.netData.breakItem = gd.defines.roleBreakCost[10]), true],
    ],
  },
  {
    what: 'an affordable star, up to ten at the highest quality',
    check: 'isHaveRoleCanUpStar',
    flag: 'isCanUpStarRole',
    steps: [
      [(gd) => Object.assign(gd.netData.playerInfo, { curQuality: 3, star: 7 }), false],
      [(gd) => (gd.netData.roleSuiPianBag[1] = 9999), true],
      [(gd) => (gd.netData.playerInfo.star = 10), false],
    ],
  },
  {
    what: 'an affordable quality upgrade after the last star',
    check: 'isHaveRoleCanUpStar',
    flag: 'isCanUpStarRole',
    steps: [
      [(gd) => Object.assign(gd.netData.playerInfo, { curQuality: 1, star: 5 }), false],
      [(gd) => (gd.netData.roleSuiPianBag[1] = 9999), true],
    ],
  },
  {
    what: 'unopened daily chests and completed daily tasks',
    check: 'isHaveRed_task',
    flag: 'isDayRed',
    steps: [
      [(gd) => Object.assign(gd.netData, { dayilyGetRecord: [1], dayTaskLoad: {} }), false],
      [(gd) => (gd.netData.liveness.dailyL = 45), true],
      [(gd) => gd.netData.dayilyGetRecord.push(0), false],
      [(gd) => (gd.netData.dayTaskLoad[2] = { targetNum: 1, getState: 1 }), true],
      [(gd) => (gd.netData.dayTaskLoad[2].getState = 2), false],
    ],
  },
  {
    what: "completed tasks of the newcomers' event until it ends",
    check: 'isHaveRed_task',
    flag: 'isSixTaskRed',
    steps: [
      [(gd) => Object.assign(gd.netData, { sixDayStartTime: gd.serverTime, sixDayActivityDt: {} }), false],
      [(gd) => (gd.netData.sixDayActivityDt[2] = 1e6), true],
      [() => (device.now += 6 * DAY), false],
    ],
  },
  {
    what: 'the daily gems of a month card',
    check: 'isHaveRed_monthCard',
    flag: 'isweekCardRed',
    steps: [
      [() => {}, false],
      [(gd) => Object.assign(gd.netData.normalMonthCard, card), true],
      [(gd) => gd.upNormalMonthCard(), false],
    ],
  },
  {
    what: "packs that the player hasn't seen yet",
    check: 'isHaveDiscountRed_point',
    flag: 'isCanShowWeaponSlugGift',
    steps: [
      [(gd) => (gd.mgr_game.curDay = 24), false],
      [(gd) => (gd.mgr_game.curDay = 25), true],
      [(gd) => (gd.netData.isShowWeaponSlugRedPoint[0] = true), false],
      [(gd) => (gd.mgr_game.curDay = 61), true],
    ],
  },
  {
    what: 'reached milestones of purchased funds, which count days or spent fuel',
    check: 'isHaveGrowthFundRed_point',
    flag: 'isCanGetGrowtnFund',
    steps: [
      [(gd) => (gd.mgr_game.curDay = 12), false],
      [(gd) => gd.buyGrowthFund(2), true],
      [(gd) => [5, 10].forEach((day) => gd.getGrowthLevel(2, day)), false],
      [(gd) => (gd.netData.specialFundOil = 50), false],
      [(gd) => gd.buyGrowthFund(7), true],
    ],
  },
  {
    what: 'free and purchased cards of the daily deal',
    check: 'isHaveDailyDealGiftRed',
    flag: 'isShowDailyDealGiftRed',
    steps: [
      [() => {}, true],
      [(gd) => gd.getDailyDealGift(0), false],
      [(gd) => gd.netData.dailyDealInfo.buyGiftList.push(2), true],
    ],
  },
  {
    what: 'unclaimed levels of a pass from the day on which it opens',
    check: 'isHaveMaterialPassRed',
    flag: 'isShowMatertalPassCheckRed',
    steps: [
      [(gd) => Object.assign(gd.netData.materialPassCheck, { level: 1 }) && (gd.netData.surviveDay = 95), false],
      [(gd) => (gd.netData.surviveDay = 96), true],
      [(gd) => gd.getPassCheckTypeReward(passKind.material, 0, 1), false],
    ],
  },
  {
    what: 'an unclaimed reward for a title',
    check: 'isHaveRoleTitleRed',
    flag: 'isShowRoleTitleRed',
    steps: [
      [() => {}, false],
      [
        (gd) => {
          // Takes the first title with a reward from the table, so the case doesn't depend on a
          // certain id. A title without a reward has nothing to claim. If no title had one, the
          // case would fail here.
          const paid = Object.entries(gd.mgr_table.getT_roleTitleConfig()).find(([, { reward }]) => reward)!;
          gd.netData.roleTitleBag[paid[0]] = { lastTime: 0, unLockType: 1 };
        },
        true,
      ],
    ],
  },
  {
    what: 'remaining attempts in endless defence',
    check: 'isHaveEndlessRed',
    flag: 'isShowMapUIRed',
    steps: [
      [(gd) => (gd.mgr_game.curDay = 19), false],
      [(gd) => (gd.mgr_game.curDay = 20), true],
      [(gd) => (gd.netData.gameModeEndLessDt.curUseNum = 2), false],
    ],
  },
  {
    what: 'free draws and completed tasks of the turntable during its event',
    check: 'isHaveTurnTableRed',
    flag: 'isShowTurnTableRed',
    steps: [
      [(gd) => (gd.netData.turnTableInfo.freeGiftNum = 1), false],
      [(gd) => (gd.mgr_game.turnTableInfo.isInTime = true), true],
      [(gd) => (gd.netData.turnTableInfo.freeGiftNum = 0), false],
      [(gd) => gd.netData.turnTableTaskRecord.push({ id: 0, state: 1, type: 0, num: 1 }), true],
    ],
  },
  {
    what: 'unclaimed floor rewards of the pots while their event is running',
    check: 'isHaveOpenBoxRed',
    flag: 'isShowOpenBoxRed',
    steps: [
      [(gd) => Object.assign(gd.mgr_game.activeInfo, { signReward: [], spReward: ['3_7_5_20'] }), false],
      [(gd) => (gd.netData.openBoxInfo.floorNum = 3), false],
      [(gd) => (gd.mgr_game.activeInfo.isInTime = true), true],
      [(gd) => gd.netData.openBoxInfo.getBigReward.push(3), false],
    ],
  },
];

describe('a red dot shows', () => {
  it.each(cases)('$what', ({ check, flag, steps }) => {
    // The steps run in order on one game. The check is called after each change, since many steps
    // write to the data directly, and the flag is read before the next step changes the state
    // again.
    const answers = steps.map(([change]) => {
      change(gd);
      gd.gameTool[check]();
      return gd.mgr_game[flag];
    });
    // Comparing the whole lists shows in a failure which step gave the wrong answer.
    expect(answers).toEqual(steps.map(([, isLit]) => isLit));
  });
});

describe('gear that can be levelled up', () => {
  it('shows a red dot for each hero, but only in the camp', () => {
    const { gameTool, mgr_game, netData } = gd;
    const uid = gd.addFriend(2);
    netData.friendInfo[uid].armor = gd.addArmor(1);
    // Gold and material are plentiful, so at first only the map can keep the list empty.
    Object.assign(netData, { gold: 1e9, material: 1e9 });
    mgr_game.curMapType = enums.mapType.outMap;
    gameTool.upDateAllCanUpLevelEquipRole();
    expect(mgr_game.isCanUpLevelEquipRoleList).toEqual([]);
    mgr_game.curMapType = enums.mapType.camp;
    gameTool.upDateAllCanUpLevelEquipRole();
    expect(mgr_game.isCanUpLevelEquipRoleList).toEqual([uid]);
    // One missing resource is enough. The update must also remove heroes who were listed before,
    // not just add new ones.
    netData.material = 0;
    gameTool.upDateAllCanUpLevelEquipRole();
    expect(mgr_game.isCanUpLevelEquipRoleList).toEqual([]);
  });
});

describe("the camp's tab", () => {
  it('has a red dot if a visible side button needs attention, but ignores hidden buttons', () => {
    const { mgr_game, netData } = gd;
    // Flags that would light the tab from the start are switched off, so that the first check
    // begins with a tab without a dot.
    Object.assign(mgr_game, { isCanCarnivalTask: false, isFirstGiftRed: false });
    netData.signInRecord.num = 0;
    expect(hasCampBadge(gd)).toBe(false);
    // The chain of gifts begins on the fifth day. All rewards of the first gift are already claimed.
    mgr_game.isShowSnakeGiftRed = mgr_game.snakeGiftActiveDt.isInTime = true;
    mgr_game.isFirstGiftRed = true;
    netData.firsGiftGet = netData.firsGiftReward = 7;
    // These flags are set as well, but their buttons aren't visible yet, so the tab must stay
    // dark.
    mgr_game.isEntrnalCardRed = mgr_game.isShowMatertalPassCheckRed = mgr_game.isShowRoleTitleRed = true;
    expect(hasCampBadge(gd)).toBe(false);
    // Only the day changes here. The dot therefore comes from a button that has just become
    // visible, not from a new flag.
    mgr_game.curDay = 5;
    expect(hasCampBadge(gd)).toBe(true);
  });
});

it("the red dot for a hero's growth appears as soon as the player gets the missing resource", () => {
  const { gold, breakItem } = enums.topValueType;
  const { mgr_game, netData } = gd;
  const lit = (): boolean[] => [mgr_game.isCanUpLevelRole, mgr_game.isCanBreakRole, mgr_game.isCanUpStarRole];
  // The hero is at his maximum level and has no resources, so none of the three dots may show.
  Object.assign(netData, { gold: 0, breakItem: 0 });
  standAtCap(gd, 0);
  gd.gameTool.changeMinLevelRole();
  expect(lit()).toEqual([false, false, false]);
  // Gold pays for the breakthrough, but a hero at his maximum level can't be levelled up, so the
  // first flag stays false.
  gd.addTopValue(1e9, gold);
  expect(lit()).toEqual([false, true, false]);
  // The breakthrough raises the maximum level. Levelling up becomes possible, and the next
  // breakthrough has to wait until the hero reaches the new maximum. No check is called here, so
  // upBreakRole must refresh both flags.
  gd.upBreakRole(0);
  expect(lit()).toEqual([true, false, false]);
  standAtCap(gd, 10);
  // Since standAtCap writes the fields directly, the check has to be called by hand. After it,
  // addTopValue alone must light the dot, once the item that this breakthrough costs arrives.
  gd.gameTool.isHaveRoleCanbreak();
  gd.addTopValue(1e6, breakItem);
  expect(lit()[1]).toBe(true);
  // The player gets the hero's shards before the hero.
  netData.roleSuiPianBag[8] = 9999;
  // The shards are already in the bag when the hero arrives, so addFriend itself has to look for
  // an affordable star.
  gd.addFriend(8);
  expect(lit()[2]).toBe(true);
});

it('a purchased pass immediately shows a red dot for its rewards', () => {
  gd.netData.surviveDay = 200;
  gd.netData.propPassCheck.level = 3;
  // Claims the three reached levels on track 0, so nothing is left to claim before the purchase.
  for (const level of [1, 2, 3]) gd.getPassCheckTypeReward(passKind.prop, 0, level);
  expect(gd.mgr_game.isShowPropPassCheckRed).toBe(false);
  // The paid track opens for levels that were reached earlier, so their rewards can be claimed at
  // once. The purchase has to update the flag itself.
  gd.unlockPaidTrack(passKind.prop);
  expect(gd.mgr_game.isShowPropPassCheckRed).toBe(true);
});
