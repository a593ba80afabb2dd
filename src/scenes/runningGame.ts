import { GD } from '../center/GD';
import { enums } from '../configs';
import { assets, director, preloadTextures } from '../engine';
import { fetchScreens } from '../views/host/registry';
import { ArtPrefetch } from '../views/world/artPrefetch';

/** Seconds for which the cover waits for the camp's pictures; what is missing then comes during play. */
const CAMP_TIMEOUT = 6;
/** One picture of each atlas page that all screens are made of: what comes later is only an icon in its frame. */
const UI_ATLAS_PICTURES = ['img/ui/ui_panel', 'img/ui_frame/frame_1'];

/** What the web page asks of the game, and tells it. */
export class RunningGame {
  private readonly gd = GD.instance;
  private startedAt = 0;

  get isNewcomer(): boolean {
    return this.gd.netData.isNew;
  }
  get isPaused(): boolean {
    return this.gd.mgr_game.isPause;
  }
  /** The player is in the camp by day, and the game isn't paused. */
  get isIdleInCamp(): boolean {
    const { isPause, isNight, curMapType } = this.gd.mgr_game;
    return !isPause && !isNight && curMapType === enums.mapType.camp;
  }

  setPaused(isPaused: boolean): void {
    const { mgr_game, mgr_event } = this.gd;
    if (isPaused) mgr_game.pauseGame();
    else {
      mgr_game.resumeGame();
      mgr_event.emit('onTurnedUpright');
    }
  }

  /** The camp is built, and its pictures have come. */
  isCampReady(): boolean {
    if (this.isPaused) return false;
    this.startedAt ||= director.time;
    const camp = director.scene!.findDeep('pre_camp')!;
    return (
      (camp.opacity === 255 && preloadTextures(camp, ...UI_ATLAS_PICTURES.map((path) => assets.frame(path)))) ||
      director.time - this.startedAt > CAMP_TIMEOUT
    );
  }

  /**
   * Loads all screens while the player is idle in the camp, and a newcomer's first street while he reads what to do. Later
   * streets are loaded while he chooses where to go.
   */
  prefetch(): void {
    const { gd } = this;
    void fetchScreens(() => this.isIdleInCamp);
    if (gd.netData.surviveDay === 1) new ArtPrefetch(gd, true).addDay(gd.mgr_game.curDay);
  }
}
