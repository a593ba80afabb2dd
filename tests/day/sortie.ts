import { enums } from '../../src/configs';
import type { TestGame } from '../../headless/harness';

const { uiWindowType } = enums;

/** Goes from the camp through the chapter view and the briefing into the day's streets. */
export async function startSortie(game: TestGame): Promise<void> {
  const { mgr_game } = game.gd;
  mgr_game.setCurUiWindow(uiWindowType.map);
  await game.until(() => game.find('ui_map'), 'chapter view');
  game.step(0.2);
  game.tap('ui_map/btn_goOut');
  await game.until(() => game.find('layer_goOutMap'), 'briefing');
  game.step(0.2);
  await game.until(() => {
    if (game.find('layer_goOutMap')) game.tap('layer_goOutMap/btn_goOut');
    return mgr_game.curUiWindow === uiWindowType.outMap;
  }, 'start');
  await game.until(() => game.find('layer_crossStage'), 'loading screen');
  await game.until(() => !game.find('layer_crossStage') && !mgr_game.isPause, 'streets');
}

/**
 * Opens the result screen and returns its texts. `kind` is 1 if the player got home, 2 if he died or gave up, and 3 if
 * the camp has fallen.
 */
export async function showResult(game: TestGame, kind: 1 | 2 | 3): Promise<string[]> {
  game.gd.open('layer_dayEnd', kind);
  await game.until(() => game.find('layer_dayEnd'), 'result');
  // The loot appears one item after another.
  game.step(1.5);
  return game.texts(game.node('layer_dayEnd'));
}

export async function returnHome(game: TestGame): Promise<void> {
  game.tap('layer_dayEnd/btn_close');
  const { mgr_game } = game.gd;
  await game.until(() => !game.find('layer_dayEnd') && !game.find('layer_crossStage') && !mgr_game.isPause, 'home');
}
