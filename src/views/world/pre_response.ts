import type { SpawnArea } from '../../../content/world/layout';
import type { SpawnerRow } from '../../../content/levels/spawners';
import { defines, enums, type MapType } from '../../configs';
import { distance, type NodeSpec, type Point } from '../../engine';
import { randomAreaNum } from '../../libs/tool/values';
import { BaseView } from '../host/baseView';
import { findRow } from './mapData';
import { putZombie } from './zombies';

const { gameMode, responseType } = enums;
const { maxCommonMonNum, rankModeMaxMonNum } = defines;

/** Seconds between two zombies if all spawners of a map share a clock. */
export const SHARED_SPAWN_INTERVAL = 0.1;

/**
 * Seconds between two ticks of a spawner. Unless the spawners of a map share a clock, each one spawns a zombie every
 * `TICKS_PER_SPAWN` ticks.
 */
const TICK = 0.02;
const TICKS_PER_SPAWN = 11;
/** Delay in seconds between the spawners of the same spawn area, if they start one after another. */
const SPAWNER_DELAY = 5;
/** At night, the next wave starts this many seconds early if no zombies are left, so that the player waits less. */
const EARLY_WAVE_TIME = 6;

/** Maximum number of attempts to find an off-screen position. */
const MAX_SAMPLES = 12;
/** Height of a unit in pixels. */
const UNIT_HEIGHT = 110;

export interface SpawnerPlan {
  id: string;
  /** Id in the spawner table. */
  spawner: number;
  spawnArea: SpawnArea;
  mapType: MapType;
  mapId: string;
  /** Index among the spawners of the same spawn area. */
  index?: number;
}

/**
 * An invisible spawner in a spawn area at the edge of a map. When its wave starts, it spawns the zombies one by one.
 */
export class pre_response extends BaseView {
  static readonly prefab: NodeSpec = { name: 'pre_response' };

  curId = '';
  /** Id in the spawner table. */
  curType = 0;
  responseDt: SpawnerRow | null = null;
  mapId = '';
  curMapType: MapType = enums.mapType.outMap;
  /** Types of the zombies that haven't spawned yet, in order. */
  monWaveList: number[] = [];
  /** Whether the wave is currently spawning. */
  isOpen = false;
  private ticks = 0;
  /** Play time in seconds at which the wave starts. */
  private targetMonWaveTime = Infinity;
  /** Both ends of the spawn area along its longer side, and whether that side is vertical. */
  private range: [low: number, high: number] = [0, 0];
  private isUpright = false;

  initInfo({ id, spawner, spawnArea, mapType, mapId, index = 0 }: SpawnerPlan): void {
    this.curId = id;
    this.curType = spawner;
    this.curMapType = mapType;
    this.mapId = mapId;
    this.measure(spawnArea);
    this.on('onClearMapNode', this.onClearMapNode);
    this.responseDt = findRow(this.gd.mgr_table.getT_responseConfig(), spawner, '刷怪');
    if (this.responseDt) this.prepare(this.responseDt, index);
  }

  private measure({ arrPoint }: SpawnArea): void {
    const rangeOf = (of: number[]): [number, number] => [Math.min(...of), Math.max(...of)];
    const horizontal = rangeOf(arrPoint.map((p) => p.x));
    const vertical = rangeOf(arrPoint.map((p) => p.y));
    this.isUpright = horizontal[1] - horizontal[0] <= vertical[1] - vertical[0];
    this.range = this.isUpright ? vertical : horizontal;
  }

  private prepare({ type, otherDt1 = 0, monWave }: SpawnerRow, index: number): void {
    const { mgr_game } = this.gd;
    switch (type) {
      case responseType.campMonWave:
        mgr_game.zombiesToCome += sizeOf(monWave);
        this.on('onCampMonWave', () => (otherDt1 ? this.startAfter(otherDt1) : this.warnAndStart()));
        this.on('onCampMonWaveEnd', this.close);
        break;
      case responseType.roomOutMonWave:
        mgr_game.setRoomOutResponNum(1);
        this.on('onRoomOutMonWave', this.warnAndStart);
        break;
      case responseType.setTimeMonWave:
        this.startAfter(otherDt1);
        break;
      case responseType.setNoChangeTimeMon:
        this.startAfter(SPAWNER_DELAY * index);
        break;
      case responseType.waveMonPoint:
        this.on('onAllTimeWaveMonPoint', this.onWave);
    }
  }

  private startAfter(seconds: number): void {
    this.targetMonWaveTime = this.gd.mgr_game.allTimeCallNum + seconds;
    this.on('onAllTimeCall', this.onSecond);
  }

  /** Play time in seconds at which the wave starts, or 0 while it is spawning. */
  get startsAt(): number {
    return this.isOpen ? 0 : this.targetMonWaveTime;
  }

  private onSecond(): void {
    const { allTimeCallNum, isNightWave, allloadMon } = this.gd.mgr_game;
    const early = isNightWave && !allloadMon.size ? EARLY_WAVE_TIME : 0;
    if (allTimeCallNum < this.targetMonWaveTime - early) return;
    this.targetMonWaveTime = Infinity;
    if (isNightWave) this.warnAndStart();
    else this.startWave();
  }

  private onWave(wave: number): void {
    if (wave && wave === this.responseDt?.otherDt1) this.startWave();
  }

  private warnAndStart(): void {
    this.emit('onShowMonWaveWarn');
    this.startWave();
  }

  private startWave(): void {
    const { gameModeType, curBossTestId, curNewBossTestId } = this.gd.mgr_game;
    const boss =
      gameModeType === gameMode.bossTest
        ? curBossTestId
        : gameModeType === gameMode.newYearBossTest
          ? curNewBossTestId
          : 0;
    for (const text of this.responseDt!.monWave) {
      const [monster, count] = text.split('_').map(Number);
      for (let i = 0; i < count; i++) this.monWaveList.push(boss || monster);
    }
    this.isOpen = this.monWaveList.length > 0;
    if (this.isOpen) this.schedule(this.tick, TICK);
    else this.leave();
  }

  private tick(): void {
    const { mgr_game } = this.gd;
    if (mgr_game.isPause || !this.isOpen) return;
    if (mgr_game.hasSharedSpawnClock()) {
      // The clock adds up tenths of a second, so rounding errors can make the sum slightly too small.
      if (mgr_game.gameRankResponCreTime > SHARED_SPAWN_INTERVAL - 0.001) this.spawnNext();
    } else if (++this.ticks >= TICKS_PER_SPAWN) {
      this.ticks = 0;
      this.spawnNext();
    }
  }

  /** Spawns the next zombie, unless there are too many already. */
  private spawnNext(): void {
    const { gd, node, responseDt } = this;
    const { mgr_game } = gd;
    const limit = mgr_game.gameModeType === gameMode.rank ? rankModeMaxMonNum : maxCommonMonNum;
    if (mgr_game.trueMonNodeNum > limit) return;
    mgr_game.gameRankResponCreTime = 0;
    const type = this.monWaveList.shift()!;
    mgr_game.addResponMonNum(1);
    const at = this.findPlace();
    const Id = `${this.mapId}_${mgr_game.responMonNum}_${type}`;
    const { mapId, curMapType: mapType } = this;
    const zombie = putZombie(gd, node.parent!, { Id, type, at, mapId, mapType, level: this.levelOf(type) });
    if (responseDt!.type === responseType.campMonWave) mgr_game.zombiesToCome--;
    zombie.initSetResponMon();
    if (!this.monWaveList.length) this.leave();
  }

  /**
   * Returns a random position in the spawn area that is off screen. If `MAX_SAMPLES` attempts find none, returns the
   * attempt that is farthest from the hero. At the bridge, the whole area is always visible, so any position is valid.
   */
  private findPlace(): Point {
    const { gd, node, range, isUpright } = this;
    const { playerTs, viewLimitPos: view, gameModeType } = gd.mgr_game;
    let best: Point = node;
    let farthest = -1;
    for (let i = 0; i < MAX_SAMPLES; i++) {
      const along = randomAreaNum(...range);
      const at = { x: node.x + (isUpright ? 0 : along), y: node.y + (isUpright ? along : 0) };
      const heroDistance = playerTs ? distance(playerTs.node, at) : Infinity;
      const isSeen = at.x > view.minX && at.x < view.maxX && at.y > view.minY - UNIT_HEIGHT && at.y < view.maxY;
      if (!isSeen || gameModeType === gameMode.brokenBridge) return at;
      if (heroDistance <= farthest) continue;
      farthest = heroDistance;
      best = at;
    }
    return best;
  }

  private levelOf(monster: number): number | undefined {
    const { mgr_game, mgr_table } = this.gd;
    if (mgr_game.gameModeType !== gameMode.brokenBridge) return this.responseDt!.otherDt2;
    return mgr_game.mLevelList[(mgr_table.getT_monConfig()[monster]?.quality ?? 1) - 1];
  }

  /** Stops spawning. Called at the end of the night, and when the spawner is removed. */
  private close(): void {
    this.isOpen = false;
    this.targetMonWaveTime = Infinity;
    this.unschedule(this.tick);
    this.monWaveList = [];
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === this.curMapType) this.leave();
  }

  private leave(): void {
    const { gd, node } = this;
    gd.mgr_event.targetOff(this);
    this.close();
    this.responseDt = null;
    this.ticks = 0;
    gd.mgr_pool.delResponseToPool(node);
  }
}

const sizeOf = (monWave: readonly string[]): number =>
  monWave.reduce((sum, text) => sum + Number(text.split('_')[1]), 0);
