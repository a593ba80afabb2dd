import { enums } from '../../../configs';
import { CircleCollider, circlesOverlap, component, distance, polygonOverlapsCircle } from '../../../engine';
import type { Collider, NodeSpec, Point } from '../../../engine';
import type { ResponseEntry } from '../../../libs/payloads';
import { BaseView } from '../../host/baseView';
import type { pre_col } from '../../world/pre_col';

const { collect } = enums.playerResponseType;

/** Maximum distance at which the hero can search a container. */
const SEARCH_REACH = 100;
/**
 * A companion who can't reach the hero moves to a random free position at most `FREE_PLACE_RANGE` pixels away from him.
 * `MAX_SAMPLES` limits the number of positions to try.
 */
const MAX_SAMPLES = 1000;
const FREE_PLACE_RANGE = 50;

/** Detects what is near the hero, to find the nearest container and free positions for companions. */
export class gamePlayer_response extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'response',
    group: 'playerRes',
    components: [component(CircleCollider, { radius: 150 }), component(gamePlayer_response)],
  };

  /** Containers in range, by collider id. */
  private readonly responseList = new Map<number, ResponseEntry>();
  /** All colliders nearby, by id. */
  private readonly touching = new Map<number, Collider>();
  /** The container last reported as the nearest. */
  private nearest: ResponseEntry | null = null;

  override onLoad(): void {
    this.on('onGetRanSafePosInPlayer', this.onGetRanSafePosInPlayer);
  }

  onCollisionEnter(other: Collider): void {
    if (other.node.name === 'gamePlayer') return;
    this.touching.set(other.id, other);
    this.onTouch(other);
  }
  onCollisionStay(other: Collider): void {
    this.onTouch(other);
  }
  onCollisionExit(other: Collider): void {
    this.touching.delete(other.id);
    this.onLeave(other.id);
  }

  private onTouch(other: Collider): void {
    const container = containerOf(other);
    if (!container || this.gd.mgr_game.isPause) return;
    const { curId, curHp, node } = container;
    const isInReach = distance(this.node.parent!, node) <= SEARCH_REACH;
    if (!curHp || !isInReach) this.onLeave(other.id);
    else if (!this.responseList.has(other.id)) {
      this.responseList.set(other.id, { id: curId, type: collect, pos: { x: node.x, y: node.y } });
      this.emit('onShowJiaoHuTip', { isShow: true, id: curId });
    }
    if (this.responseList.size) this.emitNearest();
  }

  private onLeave(collider: number): void {
    const entry = this.responseList.get(collider);
    if (!entry) return;
    this.responseList.delete(collider);
    this.emit('onShowJiaoHuTip', { isShow: false, id: entry.id });
    this.emitNearest();
  }

  /** Reports the nearest container to the HUD, for its search button. */
  private emitNearest(): void {
    let nearest: ResponseEntry | null = null;
    let shortest = Infinity;
    for (const entry of this.responseList.values()) {
      const gap = distance(entry.pos, this.node.parent!);
      if (gap >= shortest) continue;
      shortest = gap;
      nearest = entry;
    }
    if (nearest === this.nearest) return;
    this.nearest = nearest;
    this.emit('onGameResponse', nearest);
  }

  /** Called when a companion can't reach the hero. Sends the companion a free position near the hero. */
  private onGetRanSafePosInPlayer(fID: string): void {
    const { playerTs, getRanPosInPlayer } = this.gd.mgr_game;
    if (!playerTs?.circlePos) return;
    for (let i = 0; i < MAX_SAMPLES; i++) {
      const safePos = getRanPosInPlayer.call(this.gd.mgr_game, playerTs.circlePos, FREE_PLACE_RANGE);
      if (!this.isFree(safePos)) continue;
      this.emit('onSendRanSafePosInPlayer', { fID, safePos });
      return;
    }
  }

  /** Whether there is enough room for a hero at this point of the layer. */
  private isFree({ x, y }: Point): boolean {
    const hero = this.node.parent!;
    const { center, radius } = hero.getComponent(CircleCollider)!.world;
    const at = { x: center.x + x - hero.x, y: center.y + y - hero.y };
    for (const { world, enabled } of this.touching.values()) {
      const isHit = world.radius
        ? circlesOverlap(world.center, world.radius, at, radius)
        : polygonOverlapsCircle(world.points, at, radius);
      if (enabled && isHit) return false;
    }
    return true;
  }
}

const containerOf = ({ node }: Collider): pre_col | null =>
  node.name === 'pre_col' ? node.getComponent<pre_col>('pre_col') : null;
