import { enums, type GameMode, type UiName } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import { failure } from '../actions/result';
import type { GD } from '../GD';
import { spendCost, shortage, type Shortage } from './cost';
import { SIDE_MODES, type SideMode } from './sideModes';

const { mapType, tipStr, uiWindowType } = enums;

/** Out there nobody should wait for these: the network may be gone, and the hero dead. */
const RUN_SCREENS: readonly UiName[] = ['layer_crossStage', 'layer_pause'];
const ENDLESS_SCREENS: readonly UiName[] = ['layer_selectSkill', 'layer_endLessSkillShow'];

function findObstacle(gd: GD, { attempts, cost }: SideMode): Shortage | undefined {
  return attempts && !attempts.left(gd) ? failure(tipStr.challengeNotEnough) : shortage(gd, cost);
}

/**
 * Sets out for a mode of its own, to its map or to that level. Nothing is spent before all that the way and its end need
 * is here; from then on nothing is saved until the run has ended.
 */
export function startRun(gd: GD, which: GameMode, level = 0): { ok: true } | Shortage {
  const mode = SIDE_MODES[which]!;
  const why = mode.locked?.(gd, level);
  const refusal = why ? failure(why) : findObstacle(gd, mode);
  if (refusal) return refusal;
  const { mgr_game } = gd;
  const end: UiName = mode.resultType ? 'layer_dayEnd2' : 'layer_gameModeEnd';
  loadScreens(gd, [...RUN_SCREENS, end, ...(mode.closeEvent === 'onCloseEndLessUi' ? ENDLESS_SCREENS : [])], () => {
    // Somebody was quicker, with the other finger.
    if (mgr_game.curUiWindow === uiWindowType.outMap || findObstacle(gd, mode)) return;
    gd.setIsSaveCache(false);
    spendCost(gd, mode.cost);
    mgr_game.setGameModeType(which);
    mode.prepare?.(gd, level);
    mode.tasks?.(gd);
    mode.attempts?.use(gd, 1);
    mgr_game.resetGoOutItem();
    mgr_game.resetBossRewardItemList();
    mgr_game.setCurUiWindow(uiWindowType.outMap);
    const targeMapId = level || randomInArray(mode.maps ?? []) || 0;
    gd.open('layer_crossStage', 1).onOpen(() => {
      gd.emit('onInitShowMap', { targeMapId, fromId: mapType.camp });
      gd.emit(mode.closeEvent);
    });
  });
  return { ok: true };
}

/** Goes on when all of them are here; otherwise says that they are still on their way. */
function loadScreens(gd: GD, names: readonly UiName[], then: () => void): void {
  let left = names.length;
  let isComplete = true;
  for (const name of names) {
    gd.mgr_res.loadResPb(name, (prefab) => {
      isComplete &&= !!prefab;
      if (--left) return;
      if (isComplete) then();
      else gd.showTip(tipStr.waitLoading);
    });
  }
}
