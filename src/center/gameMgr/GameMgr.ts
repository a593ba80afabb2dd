import { enums, type GameMode, type MapType, type UiWindowType } from '../../configs';
import { BaseData } from '../baseData';

/** The running game: what is not saved. */
export class GameMgr extends BaseData {
  isPause = true;
  pauseGameNum = 0;
  curDay = 1;
  curMapType: MapType = enums.mapType.outMap;
  curUiWindow: UiWindowType = enums.uiWindowType.camp;
  gameModeType: GameMode = enums.gameMode.normal;
  curGameChapter = 0;
  playerLoginDay = 1;
  /** Ends of the ladder season's stages. */
  gamePvPRoundTime: number[] = [];
  newPlayerPvpIsOpen = false;
  isInNewPlayerPvp = 0;

  /** Counted: the game goes on when everybody who paused it has let go. */
  pauseGame(): void {
    if (++this.pauseGameNum > 1) return;
    this.isPause = true;
    this.emit('onGamePause', true);
  }

  /** Chapter of the current day: "3_2" is in the third. */
  getCurChapter(): number {
    const days = this.gd.mgr_table.getT_mapLoadConfig();
    const { surviveDay } = this.gd.netData;
    const row = days[surviveDay] ?? days[surviveDay - 1];
    return row ? parseInt(row.partName, 10) : 1;
  }
}
