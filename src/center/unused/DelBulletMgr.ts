import type { Node } from '../../engine';
import { BaseData } from '../baseData';
import { DespawnQueue } from '../despawnQueue';

/** Returns shots to their pool one at a time. */
export class DelBulletMgr extends BaseData {
  private readonly bullets = new DespawnQueue((bullet) => this.gd.mgr_pool.delBulletToPool(bullet), 100);

  delBullet(bullet: Node): void {
    this.bullets.add(bullet);
  }
}
