import type { Area } from '../../center/gameMgr/area';
import { component, director, Sprite, type NodeSpec } from '../../engine';
import { BaseView } from '../host/baseView';
import { boundsOf } from './walls';

/** Picture number of water. All water tiles drift together, so that no gaps appear. */
const WATER_PICTURE = 8;
const DRIFT_SPEED = 7;

/** A floor tile. It needs no event listeners, because the map itself returns its tiles to the pool. */
export class pre_floor extends BaseView {
  static readonly prefab: NodeSpec = { name: 'pre_floor', components: [component(Sprite)] };

  private readonly sprite = this.find('pre_floor', Sprite);
  /** Bounds of the picture in world coordinates. The tile is hidden while this area is off screen. */
  limitPos: Area | null = null;
  private isWater = false;
  private startX = 0;

  initInfo(id: number): void {
    this.gd.gameTool.getImgByFloor(id, this.sprite);
    this.limitPos = boundsOf(this.node);
    this.isWater = id === WATER_PICTURE;
    this.startX = this.node.x;
  }

  override update(): void {
    const { mgr_game } = this.gd;
    mgr_game.setGameOpacity(this.limitPos, this.node);
    if (mgr_game.isPause) return;
    if (this.isWater) this.node.x = this.startX + DRIFT_SPEED * Math.sin(director.time * 0.6);
  }

  delSelf(): void {
    this.limitPos = null;
    this.sprite.frame = null;
    this.gd.mgr_pool.delFloorToPool(this.node);
  }
}
