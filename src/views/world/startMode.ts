import { enums, modeGroups } from '../../configs';
import type { BaseView } from '../host/baseView';
import { scheduleUnpaused } from '../units/shared/gameTime';
import type { ExplorationLevel } from './level';
import { findRow } from './mapData';

const { gameMode, monRank } = enums;

/** Seconds until the player is warned of a boss, and of the first wave. */
const BOSS_WARNING = 0.5;
const WAVE_WARNING = 3;

/**
 * Called when the loading screen has closed. Starts the clock of the mode and sets the goal. `explorationLevel` is null
 * in modes without exploration.
 */
export function startMode(map: BaseView, mapId: number, explorationLevel: ExplorationLevel | null): void {
  const { gd } = map;
  const { mgr_game, mgr_table } = gd;
  const { gameModeType } = mgr_game;
  const warnOfBoss = (): void => map.scheduleOnce(() => map.emit('onShowBossWarn'), BOSS_WARNING);

  if (explorationLevel) {
    const isBoss = (monster: number): boolean => mgr_table.getT_monConfig()[monster]?.isBoss === monRank.boss;
    if (explorationLevel.monList.some(isBoss)) warnOfBoss();
  } else if (mgr_game.isDuel()) startDuelMode(map);
  else if (gameModeType === gameMode.brokenBridge) {
    map.emit('onShowBossHpList', true);
    mgr_game.setGameModeTargetNum(gd.getBridgeLevel()?.target ?? 0);
    mgr_game.setGameSpeed();
  } else startClock();
  map.emit('upDateSkillBuff');

  /** Starts a mode with a goal and a time limit. */
  function startClock(): void {
    const row = findRow(mgr_table.getT_gameModeMapInfoConfig(), mapId, '玩法地图');
    if (!row) return;
    if (modeGroups.trials.includes(gameModeType)) {
      mgr_game.setGameModePointNum(1);
      mgr_game.bossTestOver = mgr_game.newYearBossTestOver = false;
      warnOfBoss();
    } else mgr_game.setGameModeTargetNum(row.targetNum);
    mgr_game.setGameModeTimeNum(row.timeNum);
    if (modeGroups.trials.includes(gameModeType)) return;
    if (mgr_game.isEndless() && mgr_game.endLessSelectSkillNum > 0)
      gd.open('layer_selectSkill', enums.skillOffer.skippedWaves);
    const begin = (): void => {
      map.emit('onShowMonWaveWarn');
      if (mgr_game.isEndless()) mgr_game.upDateEndLessMonNum();
    };
    // The countdown pauses while the player is still choosing skills.
    scheduleUnpaused(map, begin, WAVE_WARNING);
  }
}

/** Shows a health bar for each side and starts the fight. */
function startDuelMode(map: BaseView): void {
  const { mgr_game } = map.gd;
  map.emit('onShowBossHpList', true);
  const sides = [
    [1000, mgr_game.AllMaxHp],
    [1001, mgr_game.pvpAllMaxHp],
  ];
  for (const [side, hp] of sides) {
    map.emit('onLoadBossHpInList', { curId: String(side), curType: side, curHp: hp, maxHp: hp });
  }
  map.emit('onShowTimeLimit', false);
  map.emit('onShowPointNumLimit', false);
  mgr_game.startDuelFight();
}
