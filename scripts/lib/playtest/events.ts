import {
  claimCelebrationLine,
  collectBlindBoxes,
  drawEventRewards,
  openBlindBoxes,
  openCelebrationCells,
  spinWheel,
} from '../../../src/center/actions/draws';
import { buyFromEventShop, openTaskBoxes, openDrawChests } from '../../../src/center/actions/events';
import type { ActionResult } from '../../../src/center/actions/result';
import { TASK_EVENTS, type TaskEventId } from '../../../src/center/events/table';
import { toRecord, DRAW_EVENT_IDS } from '../../../src/configs';
import type { GD } from '../../../src/center/GD';
import type { CampUi } from './campUi';
import type { Diary } from './diary';

type Draw = (gd: GD) => ActionResult;
/**
 * The function that makes a single draw, for each event with daily tasks. The argument `false` means that it isn't a
 * batch.
 */
const DRAWS: Record<TaskEventId, Draw> = {
  turnTable: (gd) => spinWheel(gd, false),
  ...toRecord(
    DRAW_EVENT_IDS,
    (id): Draw =>
      (gd) =>
        drawEventRewards(gd, id, false),
  ),
  blindBox: (gd) => openBlindBoxes(gd, false),
  celebration: (gd) => openCelebrationCells(gd, false),
};
/** Collects the revealed rewards of an event's board, which is necessary before the next draw. */
function collect(gd: GD, id: TaskEventId): boolean {
  if (id === 'blindBox') return collectBlindBoxes(gd).ok;
  const lines = id === 'celebration' ? Object.keys(gd.netData.celebrationInfo.superRewardList) : [];
  return lines.some((line) => claimCelebrationLine(gd, Number(line)).ok);
}

/** Safety limit for the number of draws. Players never have this many tickets. */
const MAX_DRAWS = 100;

/**
 * Uses all tickets of the active events and spends their coins on the most expensive goods. The screens show a long
 * animation for each draw, so this calls their actions directly. The player has already claimed the rewards of the
 * events' tasks on the screens.
 */
export async function visitEvents({ game, closeScreens }: CampUi, diary: Diary): Promise<void> {
  const { gd } = game;
  for (const id of TASK_EVENTS.filter((one) => gd.isEventOn(one))) {
    for (const open of [openTaskBoxes, openDrawChests]) {
      if (open(gd, id).ok) await closeScreens();
    }
    for (let i = 0; i < MAX_DRAWS; i++) {
      if (DRAWS[id](gd).ok) diary.logOtherAction(`${id} draw`);
      else if (collect(gd, id)) await closeScreens();
      else break;
    }
    const goods = gd.eventShopGoods(id).sort((a, b) => b.price - a.price);
    for (const { id: row } of goods) {
      if (!buyFromEventShop(gd, id, row).ok) continue;
      diary.logOtherAction(`${id} shop`);
      await closeScreens();
    }
  }
}
