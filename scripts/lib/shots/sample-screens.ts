/*
 * Opens one screen of the game with sample data and returns its node. openWithSamples first
 * changes the game state through the screen's entry in PREPARE, then through PREPARE_LATE if the
 * save is far enough, and only then emits `onShowUI` with the entry from SHOW_ARGUMENTS. The
 * sample lists are built once when the module loads, and screens receive them by reference, so a
 * screen that modified its arguments would change them for later calls. The preparations write
 * directly into the given GD and are not undone afterwards.
 */
import { profileOf, botTeam } from '../../../services/ladder/bots';
import { DUEL_MODES } from '../../../src/center/ladders/duelModes';
import type { LadderEntry } from '../../../src/center/hub/ladders';
import { chooseRival } from '../../../src/center/actions/duels';
import type { GD } from '../../../src/center/GD';
import { parseReward } from '../../../src/center/gameTool/rewards';
import { enums, type ShowArgs, type UiName } from '../../../src/configs';
import type { Component, Node } from '../../../src/engine';

/** Rewards of almost every kind, in the format "kind_id_amount". */
const REWARDS = '7_5_200 8_3_1 1_106_1 10_5_1 9_2_30 2_14_1 11_1001_1 12_1_1 13_2_1 14_3_1 16_2_1 18_2_1'.split(' ');

/** The results of ten draws: gear of all qualities from grey to gold, a prop, its shards, and a resource. */
const DRAWN_GEAR = ['1_1', '2_13', '3_1', '4_7', '5_10', '6_13', '1_106', '16_2', '17_2', '7_5'].map((text) => {
  // For example, "2_13" becomes { eType: 2, eID: 13, eUID: 20 }. All ten results share the same
  // eUID.
  const [eType, eID] = text.split('_').map(Number);
  return { eType, eID, eUID: 20 };
});

/** A ranking with the maximum number of entries. */
const RANKING = Array.from({ length: 100 }, (_, i) => ({
  userId: 900 + 3 * i,
  nickname: ['老周', '雾里看灯', '阿守', '修车的老六', '晚班护士'][i % 5],
  headicon: 1 + (i % 8),
  avatarFrame: 1 + (i % 3),
  roleTitle: 1 + (i % 6),
  damage: 986_000 - 7_350 * i,
  roleSkinId: 1 + (i % 7),
  meleeWid: 1,
}));

/** The entries of a duel ladder, from rank 1 to rank 100. */
const DUEL_LADDER = Array.from({ length: 100 }, (_, i): LadderEntry => {
  // Rank 1 gets day 110 and rank 100 gets day 11, so teams further down come from earlier days.
  // The profile and the team must be requested with the same number and day to belong to the same
  // bot.
  const day = 110 - i;
  const { nickname, headicon: headpic, avatar_frame: avatarFrame, role_title: roleTitle } = profileOf(i + 1, day);
  const data = JSON.stringify(botTeam(i + 1, day));
  return { rank: i + 1, userId: i + 1, nickname, headpic, avatarFrame, roleTitle, data };
});
/**
 * Nine fights of player 1001 against the bots with the IDs 1 to 9. The player is three ranks below
 * the target in each of them: 44 against 41 in the first, 36 against 33 in the last. The target
 * wins fights 0, 3 and 6, and the player wins the others, so the log shows both outcomes.
 */
const FIGHTS = DUEL_LADDER.slice(0, 9).map(({ userId: target, nickname, headpic: headIcon, avatarFrame }, i) => ({
  ...{ userId: 1001, rank: 44 - i, target, targetRank: 41 - i, nickname, headIcon, avatarFrame },
  winner: i % 3 ? 1001 : target,
}));

/** Opens the duel ladders, and replaces their services with sample responses. */
function openLadders(gd: GD): void {
  const { ad, mgr_game, netData } = gd;
  // 3e8 ms ago is about three and a half days. Since `endDate` below is 1.2e9 ms after this start,
  // the season still has about ten days left whenever the screen opens.
  const start = Date.now() - 3e8;
  Object.assign(ad.disanfang.headInfo, { isOpenPeopleGame: true, rankNumber: 1, rankNumberTime: start });
  Object.assign(netData.pvpModeDt, { curSeason: 1, curUseNum: 3, dayTime: gd.serverTime });
  Object.assign(mgr_game, { isInNewPlayerPvp: 1, newPlayerPvpIsOpen: true });
  // Index 23 is the entry with rank 24, so the player's own rank and team match the list.
  const userRank = { rank: 24, lastRank: 0, lastGrade: 2, data: DUEL_LADDER[23].data };
  const ladder = { season: 1, grade: 2, period: 2, status: 1, endDate: start + 1.2e9, userRank };
  // The replacements ignore their first parameter and call `done` at once, without a request. They
  // stay on this GD, so later calls get the sample ladder, too.
  gd.getCurRankListPvPDt = (_, done) => done(1, { ...ladder, rankList: DUEL_LADDER.slice(0, 50) });
  gd.getCurRankListNewPvPDt = (_, done) => done(1, { ...ladder, rankList: DUEL_LADDER });
  // This comes after the flags and the replacements, so that whatever it reads or requests is
  // already sample data.
  gd.updatePvPModeDt();
}
/** Turns on the score ladder, which is off by default. */
function openScores(gd: GD): void {
  const rankSeasonTime = Date.now() - 3e8;
  Object.assign(gd.ad.disanfang.headInfo, { isOpenRankGame: true, rankSeason: 1, rankSeasonTime });
  // The sample values are assigned after this call. In the opposite order, the update could
  // overwrite them.
  gd.updateRankModeDt();
  Object.assign(gd.netData.rankModeDt, { curPart: 3, curUseNum: 1, curRecordNum: 9, curRecordScore: 214 });
  gd.netData.rankModeDt.allGetBox = [0];
}
/**
 * Converts the damage ranking into the row format of the score ladder: the skin and the melee
 * weapon move into a JSON string, and the score is derived from the damage. Rank 1 has 986000 /
 * 2400, rounded to 411, and rank 100 has 258350 / 2400, rounded to 108, so the order stays
 * descending.
 */
const SCORE_LADDER = RANKING.map(({ headicon: headpic, damage, roleSkinId, meleeWid: meleeWId, ...one }) => ({
  ...one,
  ...{ headpic, score: Math.round(damage / 2400), data: JSON.stringify({ roleSkinId, meleeWId }) },
}));
/**
 * Index 8 is the bot with ID 9 and day 110 - 8 = 102. The arguments of `layer_pvpPlayerInfo` use
 * botTeam(9, 102) for the same reason: both must describe the same opponent.
 */
const meetRival = (gd: GD): boolean => chooseRival(gd, DUEL_MODES.duels, DUEL_LADDER[8]);
/** Selects an opponent with the same team as the player. */
function meetOneself(gd: GD): void {
  // Keep the order of these steps: the list is in place before initPvPDate runs, and
  // `pvpUpLoadInfo` is only read after it.
  gd.netData.pvpModeDt.followList = [0, -1, -1, -1, -1, -1];
  gd.gameTool.initPvPDate();
  // Copies the ninth entry and replaces just its team, so the opponent keeps that bot's name and
  // rank, and DUEL_LADDER stays unchanged.
  chooseRival(gd, DUEL_MODES.duels, { ...DUEL_LADDER[8], data: JSON.stringify(gd.gameTool.pvpUpLoadInfo) });
}

const nothing = (): void => {};
/** The arguments for each screen's `show`. */
const SHOW_ARGUMENTS: { [Name in UiName]?: ShowArgs<Name> } = {
  ui_activePassCheck: [1],
  layer_moreLoadTip: ['网络不稳定!请重新登录!'],
  layer_updateNotice: ['营地修好了南边的围栏。'],
  layer_useDjq: [600, nothing],
  layer_commonGet: [0, REWARDS.map(parseReward)],
  layer_dayEnd: [2],
  layer_gameModeEnd: [1],
  layer_dayEnd2: [4],
  layer_selectSkill: [0],
  ui_dayRun: [99],
  layer_addRes: [12],
  layer_workBuild: ['campBuild_3'],
  layer_bossBox: [REWARDS.slice(0, 5).map(parseReward)],
  layer_leaveTimeReward: [[120, 0, 30, 15000]],
  layer_happyGet: [DRAWN_GEAR],
  layer_selectWeapon: [22, true, nothing],
  layer_equipDetails: [1, 1],
  layer_compose: [1],
  layer_selectItem: [39, true, nothing],
  layer_roleGachaEffect: [[{ rType: 1, rId: 8, rNum: 30 }]],
  layer_gachaEffect: [DRAWN_GEAR, 3],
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
  layer_pvpFightLog: [FIGHTS],
  layer_pvpPlayerInfo: [botTeam(9, 102).pvpPlayerInfoList[0]],
  layer_rankRewardShow: [3, 1],
  ui_rankList: [
    { season: 1, period: 3, userRank: { rank: 37, score: 214, lastGrade: 2, lastRank: 40 }, rankList: SCORE_LADDER },
  ],
  ui_rankList2: [{ userRank: 37, rankList: RANKING.map((one, i) => ({ ...one, maxLevel: 110 - i })) }],
  ui_rankBossTest: [{ userRank: 37, rankList: RANKING }],
  ui_rankList3: [{ userRank: 137, userDamage: 4200, rankList: RANKING }],
};

/** Changes the save or the state of the game before a screen opens. */
const PREPARE: Partial<Record<UiName, (gd: GD) => void>> = {
  layer_sixDayActivity: (gd) => gd.countLogin(),
  ui_pvp: openLadders,
  ui_rankMode: openScores,
  ui_newPlayerPvp: openLadders,
  layer_pvpInfo: meetRival,
  layer_pvpPlayerInfo: meetRival,
  layer_pvpCardAndProp: meetOneself,
  // The shop only offers packs if purchases are available.
  ui_shop: (gd) => void Object.assign(gd.ad, { hasServices: true }),
  // The mode is set before the number, so that nothing the setter resets can discard the sample
  // value.
  layer_gameModeEnd: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.challenge);
    mgr_game.gameMode1Num = 412;
  },
  layer_dayEnd2: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.cataclysm);
    mgr_game.setGoOutItemNum_hard(REWARDS.slice(0, 6).map(parseReward));
  },
  layer_selectSkill: ({ mgr_game }) => {
    mgr_game.setGameModeType(enums.gameMode.endLessDef);
    // The reset must come before the next line, which sets the value that the screen should start
    // with.
    mgr_game.resetResponMonNum();
    mgr_game.endLessSelectSkillNum = 5;
  },
};
/** Additional changes for saves from this day on. With earlier saves, the screens look as they do for new players. */
const LATE_DAY = 30;
/**
 * No screen is listed both here and in PREPARE, so the two tables don't compete for the same
 * values.
 */
const PREPARE_LATE: typeof PREPARE = {
  ui_hardMode: ({ netData }) => void (netData.rewardHardLevelID = [1, 2]),
  layer_goOutHardMap: ({ netData }) => void (netData.rewardHardLevelID = [1, 2]),
  ui_cataclysm: ({ netData }) => void (netData.gameModeCataclysmDt.curLevelId = 16),
  ui_goOutBrokenBridge: ({ netData }) =>
    void Object.assign(netData.brokenBridge, { curBrokenBridgeId: 24, boxNum: 2, nextBoxNum: 3 }),
  ui_bossTest: ({ netData }) => void (netData.bossTestDt.maxRecordNum = 4_200_000),
  layer_killRewardPart: ({ netData }) =>
    void Object.assign(netData.killRewardInfo, { partMoney: 64, moneyNumOneDay: 12 }),
  ui_newYearBossTest: ({ netData }) => void (netData.newYearBossTest.maxRecordNum = 4_200_000),
  layer_newYearBossKillReward: ({ netData }) =>
    void Object.assign(netData.newYearBossTest.killRewardRecord, { '0_0': 2, '0_1': 1, '0_2': 1 }),
  layer_brokenBrigdeDef: ({ netData }) => void (netData.pvpModeDt.followList = [0, 3, -1, 5, 7, 2]),
};

/** Opens a screen as the game does, with sample data. */
export const openWithSamples = (gd: GD, name: UiName): Promise<Node> =>
  new Promise((open, fail) => {
    // The preparation runs synchronously inside the promise's executor. If it throws, the promise
    // is rejected and the screen isn't requested.
    PREPARE[name]?.(gd);
    // The limit is inclusive: a save at day 30 already gets the late changes, and one at day 29
    // doesn't.
    if (gd.netData.surviveDay >= LATE_DAY) PREPARE_LATE[name]?.(gd);
    // A null view means that the screen could not be opened, and becomes an error with its name.
    // The promise settles only when the game calls `done`.
    const done = (view: Component | null): void => (view ? open(view.node) : fail(new Error(`${name} doesn't open`)));
    // Screens without an entry in SHOW_ARGUMENTS are opened with no arguments.
    gd.emit('onShowUI', { name, args: SHOW_ARGUMENTS[name] ?? [], done });
  });
