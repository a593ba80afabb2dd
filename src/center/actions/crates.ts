import { enums } from '../../configs';
import type { DrawRevealEntry } from '../../libs/payloads';
import type { GD } from '../GD';
import { CRATES } from '../gameTool/crates';
import { GEAR_BAGS } from '../hub/gear';
import { countForTasks, gemsMissing, spend, failure, type ActionResult } from './result';

const { dayTaskType, guide, sixDayTaskType, task, tipStr, topValueType: item, weekTaskType } = enums;
/** Players who own this many pieces of gear must merge some before they can open another crate. */
const MAX_PIECES = 1000;

/**
 * Opens one or ten supply crates for keys or gems. During the tutorial, players can open only one crate at a time, and
 * it must be the first kind, except in the step `guide.game2`.
 */
export function openCrate(gd: GD, crate: number, wantsTen: boolean): ActionResult<{ drawn: DrawRevealEntry[] }> {
  const { curGuideIndex: step } = gd.mgr_game;
  if (step !== null && (wantsTen || (crate !== 1 && step !== guide.game2))) return failure();
  const pieces = GEAR_BAGS.reduce((sum, bag) => sum + Object.keys(gd.netData[bag]).length, 0);
  if (pieces >= MAX_PIECES) return failure(tipStr.equipTooMuch);
  const { item: type, amount, n } = gd.gameTool.getCratePrice(crate, wantsTen);
  if (!spend(gd, [[type, amount]])) return gemsMissing;
  const drawn = gd.gameTool.drawCrate(crate, n);
  gd.sendSpecialSave();
  countForTasks(
    gd,
    {
      main: task.gachaWeapon,
      day: dayTaskType.gacha,
      week: weekTaskType.gacha,
      sixDay: sixDayTaskType.openBox,
      carnival: CRATES[crate].carnivalTask,
      event: enums.eventTaskType.gacha,
    },
    n,
  );
  return { ok: true, drawn };
}

/** Gives the player the first key in the tutorial. Returns false if the player has already received it. */
export function giveFirstKey(gd: GD): boolean {
  if (gd.mgr_game.isDoneGuide(guide.game1)) return false;
  gd.addTopValue(1, item.blueKey);
  gd.mgr_game.doneGuide(guide.game1);
  return true;
}
