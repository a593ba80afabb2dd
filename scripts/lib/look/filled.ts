/*
 * Opens one named screen of a running game with sample content in it. `openFilled` first runs the
 * screen's entry in `BEFORE`, which changes the state of the given hub, then emits `onShowUI` with
 * the arguments from `SHOWN` and a callback that settles the promise. A screen in neither table
 * opens without arguments, on the state as it is. Nothing here undoes what `BEFORE` has set, so a
 * later screen on the same hub still finds it.
 */
import type { GD } from '../../../src/center/GD';
import { parseReward } from '../../../src/center/gameTool/rewards';
import { enums, type UiName } from '../../../src/configs';
import type { Component, Node } from '../../../src/engine';

/** One of each sort: gear, chip, resource, hero, shards, skin, pet, title, card, prop, frame. */
const REWARDS = '7_5_200 8_3_1 1_106_1 10_5_1 9_2_30 2_14_1 11_1001_1 12_1_1 13_2_1 14_3_1 16_2_1 18_2_1'.split(' ');

/** Ten pulls: gear from grey to red, a prop, its debris, a resource. */
const DRAWN = ['1_1', '2_13', '3_1', '4_7', '5_10', '6_13', '1_106', '16_2', '17_2', '7_5'].map((text) => {
  // '2_13' becomes eType 2 and eID 13, both numbers. The entries all share eUID 20, so that field
  // can't tell them apart.
  const [eType, eID] = text.split('_').map(Number);
  return { eType, eID, eUID: 20 };
});

/** A full board. */
const LADDER = Array.from({ length: 100 }, (_, i) => ({
  userId: 900 + 3 * i,
  nickname: ['老周', '雾里看灯', '阿守', '修车的老六', '晚班护士'][i % 5],
  headicon: 1 + (i % 8),
  avatarFrame: 1 + (i % 3),
  roleTitle: 1 + (i % 6),
  damage: 986_000 - 7_350 * i,
  roleSkinId: 1 + (i % 7),
  meleeWid: 1,
}));

/** What the opener tells screens that can't choose for themselves. */
const SHOWN: Record<string, unknown[]> = {
  layer_moreLoadTip: ['网络不稳定!请重新登录!'],
  layer_updateNotice: ['营地修好了南边的围栏。'],
  layer_useDjq: [600],
  layer_commonGet: [0, REWARDS.map(parseReward)],
  layer_dayEnd: [1],
  layer_gameModeEnd: [1],
  layer_dayEnd2: [4],
  layer_selectSkill: [0],
  ui_dayRun: [99],
  layer_addRes: [12],
  layer_workBuild: ['campBuild_3'],
  layer_bossBox: [REWARDS.slice(0, 5).map(parseReward)],
  layer_leaveTimeReward: [[120, 0, 30, 15000]],
  layer_happyGet: [1, DRAWN],
  layer_selectWeapon: [22],
  layer_equipDetails: [1, 1],
  layer_compose: [1],
  layer_selectItem: [39],
  layer_roleGachaEffect: [[{ rType: 1, rId: 8, rNum: 30 }]],
  layer_gachaEffect: [DRAWN, 3],
  layer_roleUpStar: [1],
  layer_roleSkinChoose: [0],
  layer_cardDetails: [1, 1],
  layer_cardUpLevelInfo: [3],
  layer_roleFollow: [1],
  layer_brokenBrigdeDef: [2],
  layer_goOutCataclysm: [17],
  layer_goOutHardMap: [3],
  layer_roleChoose: [1],
  layer_crystalPlanChange: [0, 1],
  layer_refineDetails: [5],
  layer_endLessSkillShow: [[[1, 12.5]]],
  layer_atlas: ['heroes'],
  layer_floorReward: [1],
  layer_turnTableGIft: [1],
  layer_celebrateTips: [5, 100],
  ui_rankBossTest: [{ userRank: 37, rankList: LADDER }],
  ui_rankList3: [{ userRank: 137, userDamage: 4200, rankList: LADDER }],
};

/** What has happened before they open. */
const BEFORE: Partial<Record<UiName, (gd: GD) => void>> = {
  layer_gameModeEnd: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.challenge);
    mgr_game.gameMode1Num = 412;
  },
  layer_dayEnd2: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.cataclysm);
    mgr_game.setGoOutItemNum_hard(REWARDS.slice(0, 6).map(parseReward));
  },
  ui_hardMode: ({ netData }) => void (netData.rewardHardLevelID = [1, 2]),
  layer_goOutHardMap: ({ netData }) => void (netData.rewardHardLevelID = [1, 2]),
  ui_cataclysm: ({ netData }) => void (netData.gameModeCataclysmDt.curLevelId = 16),
  // Only these three fields are overwritten. Whatever else `brokenBridge` holds stays.
  ui_goOutBrokenBridge: ({ netData }) =>
    void Object.assign(netData.brokenBridge, { curBrokenBridgeId: 24, boxNum: 2, nextBoxNum: 3 }),
  layer_brokenBrigdeDef: ({ netData }) => void (netData.pvpModeDt.followList = [0, 3, -1, 5, 7, 2]),
  layer_selectSkill: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.endLessDef);
    mgr_game.resetResponMonNum();
    mgr_game.endLessSelectSkillNum = 5;
  },
};

/** Opens a screen as the game does. */
export const openFilled = (gd: GD, name: UiName): Promise<Node> =>
  new Promise((open, fail) => {
    // This has to come before the emit, so that the screen finds the state in place. An error
    // thrown here rejects the promise.
    BEFORE[name]?.(gd);
    // Callers get the node, not the component. A null view rejects with the screen's name, and the
    // promise stays pending until `done` is called.
    const done = (view: Component | null): void => (view ? open(view.node) : fail(new Error(`${name} doesn't open`)));
    // `what` is the table's own array, so a change that a receiver makes to it would still be
    // there at the next opening.
    gd.emit('onShowUI', { name, what: SHOWN[name] ?? [], done });
  });
