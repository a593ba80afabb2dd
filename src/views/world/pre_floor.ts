import type { Area } from '../../center/gameMgr/area';
import { component, Sprite, type NodeSpec } from '../../engine';
import { BaseView } from '../host/baseView';
import { boundsOf } from './standing';

/** A piece of ground. Its layer returns it: it hears no events. */
export class pre_floor extends BaseView {
  static readonly prefab: NodeSpec = { name: 'pre_floor', components: [component(Sprite)] };

  private readonly picture = this.find('pre_floor', Sprite);
  limitPos: Area | null = null;

  initInfo(id: number): void {
    this.gd.gameTool.getImgByFloor(id, this.picture);
    this.limitPos = boundsOf(this.node);
  }

  override update(): void {
    const { mgr_game } = this.gd;
    if (!mgr_game.isPause) mgr_game.setGameOpacity(this.limitPos, this.node);
  }

  delSelf(): void {
    this.limitPos = null;
    this.picture.frame = null;
    this.gd.mgr_pool.delFloorToPool(this.node);
  }
}
