import { defines, enums, DRAW_EVENTS, type DrawEventId, type TopValueType } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { BLIND_BOX_CELLS } from '../events/blindBox';
import { KEY_REWARD } from '../events/openBox';
import { EVENTS, type EventId, type TaskEventId } from '../events/table';
import { SPINS_PER_WHEEL } from '../events/turnTable';
import type { GD } from '../GD';
import { parseReward } from '../gameTool/rewards';
import { removeFrom } from '../hub/bags';
import { claim } from './claims';
import { canSpend, deduct, spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;

/** Rewards won with one press of the button. They are already credited, so the screen only has to animate them. */
interface Drawn {
  won: readonly CommonGetDt[];
}

/**
 * Maximum number of draws per batch in the events of `BATCH_SIZE`. The events in `DRAW_EVENTS` define their own
 * `batchSize`.
 */
const FULL_BATCH = 5;
/** Number of draws needed for each better coin in the events of `DRAW_EVENTS`. */
const DRAWS_PER_BETTER_COIN = defines.openBoxThreeLimitNum;

/** Number of draws per press of the batch button. A batch never continues into the next wheel or floor. */
const BATCH_SIZE: Record<Exclude<TaskEventId, DrawEventId>, (gd: GD) => number> = {
  turnTable: ({ netData }) =>
    Math.min(FULL_BATCH, SPINS_PER_WHEEL - (netData.turnTableInfo.curDrawNum % SPINS_PER_WHEEL)),
  blindBox({ netData: { openBlindBoxDt: info } }) {
    const left = info.alltoNextFloorNum[info.floor - 1] - info.allFloorNum[info.floor - 1];
    return left > 0 ? Math.min(FULL_BATCH, left) : FULL_BATCH;
  },
  celebration: () => FULL_BATCH,
};

export function drawsAtOnce(gd: GD, event: TaskEventId, isBatch: boolean): number {
  if (!isBatch) return 1;
  return event in DRAW_EVENTS
    ? DRAW_EVENTS[event as DrawEventId].batchSize
    : BATCH_SIZE[event as keyof typeof BATCH_SIZE](gd);
}

/** Spends one ticket per draw. Returns false if the player has too few tickets. */
const spendTickets = (gd: GD, event: TaskEventId, draws: number): boolean => spend(gd, [[EVENTS[event].ticket, draws]]);

/**
 * Gives a coin for a draw. Every `interval`-th draw also gives a better coin. `drawn` is the number of draws, including
 * this one.
 */
function grantCoins(gd: GD, [coin, better]: readonly TopValueType[], drawn: number, interval: number): void {
  gd.addTopValue(1, coin);
  if (better && drawn % interval === 0) gd.addTopValue(1, better);
}

function finish(gd: GD, event: EventId): void {
  gd.gameTool.checkEventBadge(event);
  gd.sendNetData();
}

const repeat = <T>(n: number, draw: () => T): T[] => Array.from({ length: n }, draw);

/** Spins the wheel. Returns the slots in the order in which they were won. */
export function spinWheel(gd: GD, isBatch: boolean): ActionResult<Drawn & { slots: readonly number[] }> {
  // The player may have closed the game after the last spin of a wheel, before the next wheel was created.
  gd.nextTurnTable();
  const draws = drawsAtOnce(gd, 'turnTable', isBatch);
  if (!spendTickets(gd, 'turnTable', draws)) return failure(tipStr.ticketNotEnough);
  const slots = repeat(draws, () => {
    const slot = gd.selectTurnTableReward();
    gd.addTurnTableDrawNum(1);
    return slot;
  });
  const wheel = gd.turnTableSlots();
  return { ok: true, slots, won: gd.gameTool.creditRewards(slots.map((slot) => wheel[slot].reward)) };
}

/** Draws rewards of an event in `DRAW_EVENTS`. */
export function drawEventRewards(gd: GD, id: DrawEventId, isBatch: boolean): ActionResult<Drawn> {
  const draws = drawsAtOnce(gd, id, isBatch);
  if (!spendTickets(gd, id, draws)) return failure(tipStr.ticketNotEnough);
  const info = gd.netData[`${DRAW_EVENTS[id].name}Info`];
  const drawn = repeat(draws, () => {
    info.drawNum++;
    gd.countDrawsForChest(id, 1);
    grantCoins(gd, EVENTS[id].shop.coins, info.drawNum, DRAWS_PER_BETTER_COIN);
    const { type: cType, id: cId, num: cNum } = gd.drawFromEvent(id);
    return { cType, cId, cNum };
  });
  return { ok: true, won: gd.gameTool.creditRewards(drawn) };
}

/**
 * Opens boxes on the current floor. The last draw on a floor also opens its remaining boxes. The player collects their
 * contents later.
 */
export function openBlindBoxes(gd: GD, isBatch: boolean): ActionResult<{ cells: readonly number[] }> {
  const shownDraws = drawsAtOnce(gd, 'blindBox', isBatch);
  if (!gd.nextBlindBoxFloor()) return failure('请先领取完所有奖励！');
  const info = gd.netData.openBlindBoxDt;
  const { floor } = info;
  // A new floor can allow more draws than the button showed, but the player has only agreed to the number shown.
  const draws = Math.min(shownDraws, drawsAtOnce(gd, 'blindBox', isBatch));
  if (!spendTickets(gd, 'blindBox', draws)) return failure(tipStr.ticketNotEnough);
  gd.countDrawsForChest('blindBox', draws);
  const ringEnd = gd.blindBoxRingEnds()[floor - 1];
  const closed = BLIND_BOX_CELLS[floor - 1].filter((cell) => !(cell in info.getReward));
  const cells = repeat(draws, () => {
    gd.addOpenBlindBoxDrawNum(1, floor);
    gd.addOpenBoxCoin(1, 1);
    const cell = gd.selectNextIndex(closed, ringEnd, floor);
    removeFrom(closed, cell);
    return cell;
  });
  const isFloorDone = cells.includes(ringEnd);
  for (const cell of [...cells, ...(isFloorDone ? closed : [])]) {
    if (cell !== ringEnd) gd.selectBlindBoxReward(floor, cell);
  }
  if (isFloorDone) gd.addFloorNum();
  finish(gd, 'blindBox');
  return { ok: true, cells };
}

/** Collects the contents of all opened boxes, and replaces a finished board with the next one. */
export function collectBlindBoxes(gd: GD, done?: () => void): ActionResult {
  const open = (): GD['netData']['openBlindBoxDt']['getReward'][string][] =>
    Object.values(gd.netData.openBlindBoxDt.getReward).filter(({ isGet }) => !isGet);
  if (!open().length) return failure();
  return claim(gd, {
    rewards: open().map(({ type, id, num }) => ({ cType: type, cId: id, cNum: num })),
    isClaimable: () => open().length > 0,
    markClaimed() {
      for (const box of open()) box.isGet = true;
      gd.nextBlindBoxFloor();
      finish(gd, 'blindBox');
    },
    done,
  });
}

export interface BrokenPot {
  /** Number of the pot, starting at 0. */
  pot: number;
  /** Kind of reward: common (0), great (1) or the key to the next floor (2). */
  prizeKind: 0 | 1 | 2;
}

/** Breaks one pot, or the unbroken pots in its row one after another until the key is found. */
export function breakPots(gd: GD, pot: number, isRow: boolean): ActionResult<Drawn & { pots: readonly BrokenPot[] }> {
  const info = gd.netData.openBoxInfo;
  const row = gd.getAllCanSelectBox(pot);
  if (info.isGetKey || !row.includes(pot)) return failure();
  const targets = isRow ? row : [pot];
  if (!canSpend(gd, [[item.openBoxHammer, targets.length]])) return failure(tipStr.hammerNotEnough);
  const pots: BrokenPot[] = [];
  const drawn: CommonGetDt[] = [];
  for (const target of targets) {
    deduct(gd, [[item.openBoxHammer, 1]]);
    const { type, id, num, rewardType } = gd.selectReward();
    gd.getBoxReward(target + 1);
    info.drawNum++;
    pots.push({ pot: target, prizeKind: rewardType });
    drawn.push({ cType: type, cId: id, cNum: num });
    if (rewardType === KEY_REWARD) break;
  }
  const won = gd.gameTool.creditRewards(drawn);
  finish(gd, 'openBox');
  return { ok: true, pots, won };
}

/** Opens the next floor if the key has been found. */
export function openNextPotFloorIfDue(gd: GD): void {
  if (gd.netData.openBoxInfo.isGetKey) gd.nextOpenBox();
}

/** Opens one cell of the celebration's board, or a batch of cells. Stops when all active lines are complete. */
export function openCelebrationCells(gd: GD, isBatch: boolean): ActionResult<Drawn & { cells: readonly number[] }> {
  // Despite its name, this method returns true while a line is still incomplete.
  if (!gd.isUnlockAllSuperReward()) return failure(tipStr.getAllReward);
  const ticket = EVENTS.celebration.ticket;
  const maxDraws = drawsAtOnce(gd, 'celebration', isBatch);
  if (!canSpend(gd, [[ticket, maxDraws]])) return failure(tipStr.ticketNotEnough);
  const info = gd.netData.celebrationInfo;
  const cells: number[] = [];
  const drawn: CommonGetDt[] = [];
  while (cells.length < maxDraws && gd.isUnlockAllSuperReward()) {
    deduct(gd, [[ticket, 1]]);
    info.drawNum++;
    gd.countDrawsForChest('celebration', 1);
    grantCoins(gd, EVENTS.celebration.shop.coins, info.drawNum, defines.celebrationLimitNum);
    const reward = gd.selectCommonRewardBySort();
    const cell = gd.selectCelebrationCommonId();
    gd.unLockCommonId(reward, cell);
    cells.push(cell);
    drawn.push({ cType: reward.type, cId: reward.id, cNum: reward.num });
  }
  const won = gd.gameTool.creditRewards(drawn);
  finish(gd, 'celebration');
  gd.sendSpecialSave();
  return { ok: true, cells, won };
}

/** Claims the reward of a complete line. After the last line of a board, the next board begins. */
export function claimCelebrationLine(gd: GD, line: number, done?: () => void): ActionResult {
  const { superRewardList } = gd.netData.celebrationInfo;
  const { reward, status } = superRewardList[line] ?? {};
  if (!reward || status !== 1) return failure();
  return claim(gd, {
    rewards: [parseReward([reward.type, reward.id, reward.num].join('_'))],
    // The lists must be compared because the next board uses the same line numbers.
    isClaimable: () =>
      gd.netData.celebrationInfo.superRewardList === superRewardList && superRewardList[line].status === 1,
    markClaimed() {
      gd.changeSuperRewardStatus(line);
      finish(gd, 'celebration');
      gd.emit('initCelerationReward');
    },
    done,
  });
}

/** Creates the next wheel if all spins of the current one are used. */
export const replaceUsedWheel = (gd: GD): void => void gd.nextTurnTable();
