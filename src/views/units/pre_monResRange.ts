import { enums, type MapType } from '../../configs';
import { mapTypeOf } from '../../center/gameMgr/visibility';
import { CircleCollider, circlesOverlap, component, polygonOverlapsCircle } from '../../engine';
import type { Collider, NodeSpec, Point } from '../../engine';
import { BaseView } from '../host/baseView';
import { putZombie } from '../world/zombies';

/** How far from their caller zombies appear at most, half their width, and how often a free place is looked for. */
const RANGE = 150;
const BODY_RADIUS = 10;
const MAX_SAMPLES = 1000;
/** Seconds between two of them. */
const SPAWN_INTERVAL = 0.05;

const position: Point = { x: 0, y: 0 };

/** Spawns the zombies that another one has called, one after the other, wherever there is room around it. */
export class pre_monResRange extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_monResRange',
    group: 'playerRes',
    components: [component(CircleCollider, { radius: RANGE + 2 * BODY_RADIUS })],
  };

  /** What stands around, by the collider's id. */
  private readonly responseWorldList = new Map<number, Collider>();
  private r_uid = '';
  private mapId = '';
  private num_call = 1;
  private id_call = 1;
  private curNum = 1;
  private tries = 0;

  /** `call` names the call, `map` is the key of the caller's map. */
  initInfo(call: string, map: string, count: number, monster: number): void {
    this.r_uid = call;
    this.mapId = map;
    this.num_call = count;
    this.id_call = monster;
  }

  /** The first one comes later: the collider has to meet what is around. One more try makes up for a failed one. */
  override start(): void {
    this.on('onClearMapNode', ({ curInMap }) => curInMap === this.mapType && this.clearMySelf());
    this.schedule(this.getOneCallMon, SPAWN_INTERVAL);
  }

  /** The caller's map: the zombies are counted and removed with it. */
  private get mapType(): MapType {
    return mapTypeOf(this.mapId) ?? enums.mapType.outMap;
  }

  onCollisionEnter(other: Collider): void {
    this.responseWorldList.set(other.id, other);
  }
  onCollisionExit(other: Collider): void {
    this.responseWorldList.delete(other.id);
  }

  /** Places the next zombie, if there is room. */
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

  /** A place where nothing stands; null when everything is full. */
  getRanSafePosInPlayer(): Point | null {
    for (let i = 0; i < MAX_SAMPLES; i++) {
      const at = this.gd.mgr_game.getRanPosInPlayer(this.node, RANGE);
      if (!this.findAllResponse(at)) return at;
    }
    return null;
  }

  /** Whether something stands there. */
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
