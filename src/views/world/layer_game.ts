import { SCHEDULED_EVENTS } from '../../center/events/table';
import { enums, type GameProcess } from '../../configs';
import { collisions, component, director, type NodeSpec } from '../../engine';
import { BackgroundResearch } from '../camp/lab/backgroundResearch';
import { BaseView } from '../host/baseView';

const { gameProcess, mapType, uiWindowType } = enums;

/** Units and solid map objects, such as walls and containers. */
const DEFAULT_GROUP = 'default';
/**
 * Sensors (of heroes and of zombies that call others), doors and shots. Each group collides with units and solid map
 * objects, but not with the other groups.
 */
const SENSOR_GROUPS = ['playerRes', 'response', 'bullet'];

/** Starts the game in the camp and runs its one-second clock. */
export class layer_game extends BaseView {
  static readonly prefab: NodeSpec = { name: 'layer_game', components: [component(BackgroundResearch)] };

  override onLoad(): void {
    collisions.enabled = true;
    for (const group of [DEFAULT_GROUP, ...SENSOR_GROUPS]) collisions.addPair(DEFAULT_GROUP, group);
    this.on('onGameProcess', this.onGameProcess);
    this.on('upDateEngineSpeed', this.upDateGameSpeed);
  }

  override start(): void {
    const { mgr_game } = this.gd;
    mgr_game.toGameReady();
    mgr_game.allTimeCallNum = 0;
    this.schedule(this.onSecond, 1);
  }

  private onGameProcess(process: GameProcess): void {
    const { gd } = this;
    if (process === gameProcess.ready) {
      gd.mgr_pool.initAllPool();
      this.gd.open('ui_res');
    } else if (process === gameProcess.start) {
      gd.mgr_game.initCampPos();
      this.gd.open('ui_gameTop');
      this.gd.open('ui_audio');
      this.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.gameOut });
    }
  }

  /**
   * `onMainTime` is emitted even during a pause, for displays that depend on real time. The world and its units advance
   * only while the game isn't paused.
   */
  private onSecond(): void {
    this.emit('onMainTime');
    const { gd } = this;
    const { mgr_game } = gd;
    if (mgr_game.isPause) return;
    mgr_game.allTimeCallNum++;
    mgr_game.passTime();
    this.emit('onAllTimeCall');

    if (gd.isEventOn('celebration')) this.emit('upDateCelebrationTime');
    if (gd.isEventOn('carnival')) gd.isCanDoTaskTime();
    const isAnyOn = SCHEDULED_EVENTS.some((id) => gd.isEventOn(id));
    if (isAnyOn || mgr_game.snakeGiftActiveDt.isInTime) this.emit('upDateActiveTime');

    // Air drops are currently unused, because nothing schedules the first one. If one were due, it would wait until the
    // player is in the camp.
    if (mgr_game.airFlyTime > 0 && --mgr_game.airFlyTime <= 0) {
      if (mgr_game.curUiWindow === uiWindowType.camp) this.emit('addAirFly');
      else mgr_game.airFlyTime = 1;
    }
    if (mgr_game.curMapType === mapType.outMap) this.emit('upDateDebuff');
  }

  private upDateGameSpeed(factor: number): void {
    director.speed = factor;
    this.emit('initGameSpeedBtn');
  }
}
