import { enums, type AudioType, type GameMode, type MapType, type UiWindowType } from '../../configs';
import { BaseData } from '../baseData';

/** A unit on the field: the component that moves it. */
export interface LoadedUnit {
  id: string;
  uId: number;
}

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

  /** Form in which the player's hero fights; 60 is the bat. */
  curSkill = 0;
  pvpWeapon_atkType = 1;
  allRoleCurUpList: number[] = [];
  allloadFriend: Record<string, LoadedUnit> = {};
  allloadMon: Record<string, LoadedUnit> = {};

  /** What was gained and spent of a resource since it was last reported. */
  itemChange: Record<string, { cost: number; add: number }> = {};
  /** Key of the crystal piece that was just merged. */
  crystalComposeUID: number[] = [];
  isFirstGiftRed = false;
  /** Which gift of each rotating list is on. */
  discountWeaponIndex = 0;
  discountSlugIndex = 0;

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

  playAudio(type: AudioType, isStop = false): void {
    this.emit('onPlayAudio', { type, isStop });
  }

  /** Chapter of the current day: "3_2" is in the third. */
  getCurChapter(): number {
    const days = this.gd.mgr_table.getT_mapLoadConfig();
    const { surviveDay } = this.gd.netData;
    const row = days[surviveDay] ?? days[surviveDay - 1];
    return row ? parseInt(row.partName, 10) : 1;
  }
}
