/** A save from day 60, with entries in every list. */
import { EVENTS, TASK_EVENTS, taskState } from '../../../src/center/events/table';
import type { GD } from '../../../src/center/GD';
import { FOOD_WORKSHOP } from '../../../src/center/hub/camp';
import { passKind } from '../../../src/center/hub/passes';
import { DAY } from '../../../src/center/record';
import { CHALLENGE_NUMBERS, enums } from '../../../src/configs';
import { gridWithPiece } from '../../../src/center/actions/crystals';
import { nearestFit } from '../../../src/views/gear/crystals/grid';

const GAME_DAY = 60;
const CRYSTALS = 60;
/** Points on the board near which crystals are placed if they fit. */
const BOARD_STARTS = [-136, 0, 136].flatMap((x) => [-139, -3, 133].map((y) => [x, y] as const));
const ITEMS_PER_KIND = 24;

export function fillSave(gd: GD): void {
  const { netData, mgr_table: tables } = gd;
  gd.doneAllGuide();
  Object.assign(netData, { isNew: false, surviveDay: GAME_DAY });
  for (const type of Object.values(enums.topValueType)) {
    if (typeof type === 'number' && tables.getT_itemConfig()[type]) gd.addTopValue(5000 + type * 7, type);
  }
  /** Calls `add` for a selection of rows that is spread evenly over the table. */
  const some = (rows: object, add: (id: number) => void): void => {
    const ids = Object.keys(rows).map(Number).filter(Boolean);
    const count = Math.min(ITEMS_PER_KIND, ids.length);
    for (let i = 0; i < count; i++) add(ids[Math.floor((i * ids.length) / count)]);
  };
  some(tables.getT_weaponConfig(), (id) => gd.addWeapon(id, 1 + (id % 30)));
  some(tables.getT_armorConfig(), (id) => gd.addArmor(id, 1 + (id % 30)));
  some(tables.getT_beltConfig(), (id) => gd.addBelt(id));
  some(tables.getT_helmetConfig(), (id) => gd.addHelmet(id));
  some(tables.getT_ornamentConfig(), (id) => gd.addOrnaments(id));
  some(tables.getT_slugInfoConfig(), (id) => gd.addSlug(id));
  some(tables.getT_propInfoConfig(), (id) => gd.addProp(id));
  some(tables.getT_roleConfig(), (id) => gd.addFriend(id, 1 + (id % 40)));
  some(tables.getT_petInfoConfig(), (id) => gd.addPet(id));
  some(tables.getT_cardConfig(), (id) => gd.addZombCardToBag(id));
  fillCollections(gd);
  for (const card of Object.keys(netData.zombCardBag).slice(0, 5)) gd.addCardUseList(Number(card));
  gd.changeZombCardBattle(1, 1);
  for (const [type, { work }] of Object.entries(tables.getT_campBuildConfig())) {
    if (work) gd.addCampBuild(`campBuild_${type}`, 3, 100, Number(type), work[2]);
  }
  gd.setFriendWork(4, FOOD_WORKSHOP);
  gd.mgr_game.updateDay();
  // Make some progress in two passes. Claim rewards of one, and unlock the paid track of the other.
  gd.addCardPassCheckPoint(95);
  gd.addRoleBreakPassCheckPoint(50);
  for (const level of [1, 2, 3]) gd.getPassCheckTypeReward(passKind.zombCard, 0, level);
  gd.unlockPaidTrack(passKind.heroBreakthrough);
  // Unlock all daily challenges.
  for (const number of CHALLENGE_NUMBERS) netData[`gameMode${number}Dt`].maxRecordNum = 500;
  fillTasks(gd);
}

/**
 * Fills every list with unfinished and completed tasks. The lists of events and of the newcomers' tasks also get
 * claimed tasks.
 */
function fillTasks(gd: GD): void {
  const { netData } = gd;
  gd.resetDaily();
  gd.renewEventTasks();
  for (let task = 1; task < 8; task++) for (const kind of [0, 1] as const) gd.addTask(kind, task, task % 4);
  gd.addLiveness(45, 0);
  gd.updayilyGetRecord(0);
  for (const id of TASK_EVENTS) {
    const { listField, boxProgressField } = EVENTS[id].tasks;
    netData[listField].forEach((task, i) => Object.assign(task, { state: i % 3, num: i % 3 ? 1 : 0 }));
    Object.assign(netData[boxProgressField], { num: 2, vitality: 130 });
  }
  for (const row of [2, 4, 5, 5]) gd.countExchange('turnTable', row);
  // Set the newcomers' tasks and the sign-in week to day 3.
  gd.countLogin();
  netData.sixDayStartTime -= 2 * DAY;
  for (const counter of Object.values(enums.sixDayTaskType)) gd.addSixDayTask(counter, 3 + 40 * (counter % 3));
  for (const task of [2, 3, 7]) gd.upGetTask(2, task, taskState.claimed, 1);
  gd.addLiveness(230, 2);
  gd.upSixDayGet(0);
  netData.signInRecord.signInnum = 2;
  for (const type of Object.values(enums.carnivalTaskType)) gd.addCarnivalTask(type, 12 * type * type);
  gd.completeTask(1);
  gd.openEvents();
  for (let day = 1; day < 4; day++) gd.openNextSignInDay('keyDraw');
  gd.markEventDayClaimed('keyDraw', 0, 1);
  netData.openBlindBoxDt.drawNum = 260;
  gd.markMilestoneClaimed('blindBox', 50);
}

/** Puts props into a loadout and crystals on a board, and refines stats. */
function fillCollections(gd: GD): void {
  const { netData } = gd;
  Object.values(netData.propBag).forEach((prop, i) =>
    Object.assign(prop, { level: 1 + ((5 * i) % 50), star: 1 + (i % 10) }),
  );
  for (const prop of Object.keys(netData.propBag).slice(-4)) gd.useProp(Number(prop));
  for (let i = 0; i < CRYSTALS; i++) gd.addCrystal(1 + (i % 6));
  for (const piece of Object.values(netData.crystalDt).filter(({ id }) => id % 2)) {
    const { embedDt } = gd.crystalBoardOf(1)!;
    const at = nearestFit(embedDt, piece, ...BOARD_STARTS[piece.id % BOARD_STARTS.length]);
    if (at) gd.useCrystal(piece, gridWithPiece(embedDt, piece, at)!, 1, piece.id, true);
  }
  for (const stat of Object.keys(netData.refineInfo).map(Number)) for (let i = 0; i < 14 * stat; i++) gd.refine(stat);
}
