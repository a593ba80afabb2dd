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
/** How a single draw is made (`false`: no batch), for each event with daily tasks; `DRAW_EVENT_IDS` share a rule. */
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
/** Takes the open rewards of an event's board, which has to be done before the next draw. */
function collect(gd: GD, id: TaskEventId): boolean {
  if (id === 'blindBox') return collectBlindBoxes(gd).ok;
  const lines = id === 'celebration' ? Object.keys(gd.netData.celebrationInfo.superRewardList) : [];
  return lines.some((line) => claimCelebrationLine(gd, Number(line)).ok);
}

/** A limit against endless drawing: nobody has so many tickets. */
const MAX_DRAWS = 100;

/**
 * Draws with all tickets of the events that are on, and spends their coins on the dearest things. The screens show each
 * draw at length, so he uses the actions behind them. What the events' tasks pay he has claimed on the screens before.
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
