import { enums, type MapType } from '../../configs';
import { mapTypeOf } from '../../center/gameMgr/visibility';
import { CircleCollider, circlesOverlap, component, polygonOverlapsCircle } from '../../engine';
import type { Collider, NodeSpec, Point } from '../../engine';
import { BaseView } from '../host/baseView';
import { putZombie } from '../world/zombies';

/**
 * A new zombie appears at most `RANGE` pixels from its caller, where a circle of `BODY_RADIUS` is free. `MAX_SAMPLES`
 * limits the number of positions to try.
 */
const RANGE = 150;
const BODY_RADIUS = 10;
const MAX_SAMPLES = 1000;
/** Seconds between new zombies. */
const SPAWN_INTERVAL = 0.05;

const position: Point = { x: 0, y: 0 };

/**
 * Spawns the zombies that another zombie has called. They appear one after the other at free positions around the
 * caller.
 */
export class pre_monResRange extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_monResRange',
    group: 'playerRes',
    components: [component(CircleCollider, { radius: RANGE + 2 * BODY_RADIUS })],
  };

  /** Colliders nearby, by id. */
  private readonly responseWorldList = new Map<number, Collider>();
  private r_uid = '';
  private mapId = '';
  private num_call = 1;
  private id_call = 1;
  private curNum = 1;
  private tries = 0;

  /**
   * `call` is a unique id for this call, and `map` is the key of the caller's map. `monster` is the id of a row in the
   * monster table.
   */
  initInfo(call: string, map: string, count: number, monster: number): void {
    this.r_uid = call;
    this.mapId = map;
    this.num_call = count;
    this.id_call = monster;
  }

  /**
   * The first zombie appears after a delay, because the collider must first detect its surroundings. There is one more
   * attempt than there are zombies, in case one fails.
   */
  override start(): void {
    this.on('onClearMapNode', ({ curInMap }) => curInMap === this.mapType && this.clearMySelf());
    this.schedule(this.getOneCallMon, SPAWN_INTERVAL);
  }

  /** The type of the caller's map. The new zombies belong to this map. */
  private get mapType(): MapType {
    return mapTypeOf(this.mapId) ?? enums.mapType.outMap;
  }

  onCollisionEnter(other: Collider): void {
    this.responseWorldList.set(other.id, other);
  }
  onCollisionExit(other: Collider): void {
    this.responseWorldList.delete(other.id);
  }

  /** Spawns the next zombie if there is room. */
  private getOneCallMon(): void {
    const at = this.getRanSafePosInPlayer();
    if (at) this.putMon(at);
    if (this.curNum > this.num_call || ++this.tries > this.num_call) this.clearMySelf();
  }

  private putMon(at: Point): void {
    const { gd, id_call: type, mapId, mapType } = this;
    const Id = `${mapId.split('_')[0]}_${this.r_uid}_${this.curNum++}_${type}`;
    putZombie(gd, this.node.parent!, { Id, type, at, mapId, mapType }).initSetCallMon();
  }

  /** Returns a free position, or null if there is none. */
  getRanSafePosInPlayer(): Point | null {
    for (let i = 0; i < MAX_SAMPLES; i++) {
      const at = this.gd.mgr_game.getRanPosInPlayer(this.node, RANGE);
      if (!this.findAllResponse(at)) return at;
    }
    return null;
  }

  /** Whether this position is occupied. */
  findAllResponse({ x, y }: Point): boolean {
    this.node.parent!.toWorld(x, y + BODY_RADIUS, position);
    for (const { world } of this.responseWorldList.values()) {
      const { center, radius, points } = world;
      if (
        radius
          ? circlesOverlap(center, radius, position, BODY_RADIUS)
          : polygonOverlapsCircle(points, position, BODY_RADIUS)
      )
        return true;
    }
    return false;
  }

  clearMySelf(): void {
    this.node.destroy();
  }
}
