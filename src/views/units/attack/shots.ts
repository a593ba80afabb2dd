import { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import type { Node, Point } from '../../../engine';
import type { BulletDt } from '../../../libs/payloads';
import { pre_bullet } from '../../effects/pre_bullet';
import { playEffect } from '../../effects/pre_effect';

const { bulletDamageType } = enums;

/** Pixels a second, and how far a shot flies that hits nothing. */
const SPEED = 1800;
const RANGE = 5000;

/** Who shoots with what, and where to; the rest is that of an ordinary bullet unless it is given. */
type Shot = Pick<BulletDt, 'fromID' | 'from' | 'atkNum' | 'atkPos' | 'imgName'> & Partial<BulletDt>;

interface ShotOptions {
  /** Draw order; shots sort themselves among what stands there. */
  zIndex?: number;
  /**
   * Ends without a burst, keeps its place in the draw order, and hits with a shorter outline (but not on the broken bridge).
   */
  isPlain?: boolean;
}

/** Sends a shot on its way from that point of the layer. */
export function shoot(layer: Node, from: Point, shot: Shot, { zIndex = 0, isPlain = false }: ShotOptions = {}): void {
  const { mgr_pool, mgr_game } = GD.instance;
  const node = mgr_pool.createN_bullet();
  layer.addChild(node, zIndex);
  node.setPosition(from.x, from.y);
  node.active = true;
  node.getComponent(pre_bullet)!.initInfo(
    {
      mapType: mgr_game.curMapType,
      mapId: mgr_game.inMapType,
      moveSpeed: SPEED,
      moveRange: RANGE,
      damageType: bulletDamageType.bullet,
      audioType: '',
      level: 0,
      isCrit: false,
      isNoMiss: false,
      passTNum: 1,
      doubleHitNum: 1,
      fireBList: [],
      isSpine: 0,
      bodyType: 0,
      ...shot,
    },
    isPlain,
  );
}

/** Fire at the muzzle of a gun; the kinds differ by their number or letter. */
export function muzzleFlash(gun: Node, x: number, y: number, kind: number | string): void {
  const { fireGun } = enums.effectType;
  playEffect(gun, { x, y }, `${fireGun}${kind}`, { mapType: GD.instance.mgr_game.curMapType, weaponEffect: fireGun });
}
