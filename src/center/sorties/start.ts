import { enums, type GameMode, type UiName } from '../../configs';
import { randomInArray } from '../../libs/tool/values';
import { failure } from '../actions/result';
import type { GD } from '../GD';
import { spendCost, whyNotAffordable, type RunRefusal } from './cost';
import { SIDE_MODES, type SideMode } from './sideModes';

const { mapType, tipStr, uiWindowType } = enums;

/** Screens that a run can need at any time. They are loaded beforehand, in case the connection fails later. */
const RUN_SCREENS: readonly UiName[] = ['layer_crossStage', 'layer_pause'];
const ENDLESS_SCREENS: readonly UiName[] = ['layer_selectSkill', 'layer_endLessSkillShow'];

function findObstacle(gd: GD, { attempts, cost }: SideMode): RunRefusal | undefined {
  return attempts && !attempts.left(gd) ? failure(tipStr.challengeNotEnough) : whyNotAffordable(gd, cost);
}

/**
 * Starts a run of a side mode on one of its maps or on the given level. Nothing is spent until the screens are loaded.
 * After that, saving is suspended until the run ends.
 */
export function startRun(gd: GD, mode: GameMode, level = 0): { ok: true } | RunRefusal {
  const sideMode = SIDE_MODES[mode]!;
  const why = sideMode.whyLocked?.(gd, level);
  const refusal = why ? failure(why) : findObstacle(gd, sideMode);
  if (refusal) return refusal;
  const { mgr_game } = gd;
  const end: UiName = sideMode.winScreenVariant ? 'layer_dayEnd2' : 'layer_gameModeEnd';
  loadScreens(
    gd,
    [...RUN_SCREENS, end, ...(sideMode.entranceCloseEvent === 'onCloseEndLessUi' ? ENDLESS_SCREENS : [])],
    () => {
      // Another tap may have started a run in the meantime.
      if (mgr_game.curUiWindow === uiWindowType.outMap || findObstacle(gd, sideMode)) return;
      gd.setIsSaveCache(false);
      spendCost(gd, sideMode.cost);
      mgr_game.setGameModeType(mode);
      sideMode.prepare?.(gd, level);
      sideMode.countRunForTasks?.(gd);
      sideMode.attempts?.use(gd, 1);
      mgr_game.resetGoOutItem();
      mgr_game.resetBossRewardItemList();
      mgr_game.setCurUiWindow(uiWindowType.outMap);
      const targeMapId = level || randomInArray(sideMode.maps ?? []) || 0;
      gd.open('layer_crossStage', enums.drive.out).onOpen(() => {
        gd.emit('onInitShowMap', { targeMapId, fromId: mapType.camp });
        gd.emit(sideMode.entranceCloseEvent);
      });
    },
  );
  return { ok: true };
}

/** Calls `then` when all screens are loaded. If a screen fails to load, the player is told to wait. */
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
