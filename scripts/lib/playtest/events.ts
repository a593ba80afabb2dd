import {
  claimCelebrationLine,
  collectBlindBoxes,
  drawEventRewards,
  openBlindBoxes,
  openCelebrationCells,
  spinWheel,
} from '../../../src/center/actions/draws';
import { exchange, openEventBoxes, openEventChests } from '../../../src/center/actions/events';
import type { ActionResult } from '../../../src/center/actions/result';
import { TASK_EVENTS, type TaskEvent } from '../../../src/center/events/table';
import { toRecord, DRAW_EVENT_IDS } from '../../../src/configs';
import type { GD } from '../../../src/center/GD';
import type { Camp } from './camp';
import type { Diary } from './diary';

type Draw = (gd: GD) => ActionResult;
const DRAWS: Record<TaskEvent, Draw> = {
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
/** What lies open on a board has to be taken before it goes on. */
function collect(gd: GD, id: TaskEvent): boolean {
  if (id === 'blindBox') return collectBlindBoxes(gd).ok;
  const lines = id === 'celebration' ? Object.keys(gd.netData.celebrationInfo.superRewardList) : [];
  return lines.some((line) => claimCelebrationLine(gd, Number(line)).ok);
}

/** A day's tickets, and more. */
const MAX_DRAWS = 100;

/**
 * What is on for a while: tickets become prizes, and coins the dearest thing that they pay for. Their screens make a long
 * show of each draw, so he does it by the actions behind them; tasks and days he has claimed there himself.
 */
export async function visitEvents({ game, clear }: Camp, diary: Diary): Promise<void> {
  const { gd } = game;
  for (const id of TASK_EVENTS.filter((one) => gd.isEventOn(one))) {
    for (const open of [openEventBoxes, openEventChests]) {
      if (open(gd, id).ok) await clear();
    }
    for (let i = 0; i < MAX_DRAWS; i++) {
      if (DRAWS[id](gd).ok) diary.did(`${id} draw`);
      else if (collect(gd, id)) await clear();
      else break;
    }
    const offers = gd.eventOffers(id).sort((a, b) => b.price - a.price);
    for (const { id: row } of offers) {
      if (!exchange(gd, id, row).ok) continue;
      diary.did(`${id} shop`);
      await clear();
    }
  }
}
