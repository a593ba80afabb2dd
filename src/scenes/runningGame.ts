import { GD } from '../center/GD';
import { enums } from '../configs';
import { assets, director, preloadTextures } from '../engine';
import { fetchScreens } from '../views/host/registry';
import { ArtPrefetch } from '../views/world/artPrefetch';

/** Maximum time in seconds that the cover waits for the camp's pictures. Missing pictures load during play. */
const CAMP_TIMEOUT = 6;
/**
 * One picture from each atlas page that all screens use, so that the cover waits for these pages. The other pages of
 * the UI contain only icons, which can load later.
 */
const UI_ATLAS_PICTURES = ['img/ui/ui_panel', 'img/ui_frame/frame_1'];

/** The interface between the web page and the running game. */
export class RunningGame {
  private readonly gd = GD.instance;
  private startedAt = 0;

  get isNewcomer(): boolean {
    return this.gd.netData.isNew;
  }
  get isPaused(): boolean {
    return this.gd.mgr_game.isPause;
  }
  /** Whether the player is in the camp during the day, and the game isn't paused. */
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

  /** Whether the camp is built and its pictures have loaded. Also true after a timeout. */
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
   * Preloads all screens while the player is idle in the camp. For a new player, it also preloads the first street
   * during the tutorial. Later streets load while the player chooses a destination.
   */
  prefetch(): void {
    const { gd } = this;
    void fetchScreens(() => this.isIdleInCamp);
    if (gd.netData.surviveDay === 1) new ArtPrefetch(gd, true).addDay(gd.mgr_game.curDay);
  }
}
