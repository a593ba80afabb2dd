import { GD } from '../../../center/GD';
import { enums } from '../../../configs';
import type { Node, Point } from '../../../engine';
import type { BulletDt } from '../../../libs/payloads';
import { pre_bullet } from '../../effects/pre_bullet';
import { playEffect } from '../../effects/pre_effect';

const { bulletDamageType } = enums;

/** Default speed of a shot in pixels per second, and default maximum range in pixels. */
const SPEED = 1800;
const RANGE = 5000;

/** The data of a shot. Omitted values default to those of an ordinary bullet. */
type Shot = Pick<BulletDt, 'fromID' | 'from' | 'atkNum' | 'atkPos' | 'imgName'> & Partial<BulletDt>;

interface ShotOptions {
  /** Initial draw order. In flight, ordinary shots are sorted by depth among the units. */
  zIndex?: number;
  /**
   * If true, the shot ends without a burst and keeps its draw order. Its collision outline is shorter, except on the
   * broken bridge.
   */
  isPlain?: boolean;
}

/** Fires a shot from the point `from` in this layer. */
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

/** Plays a muzzle flash at this position on the gun. `kind` is the suffix of the effect's name. */
export function muzzleFlash(gun: Node, x: number, y: number, kind: number | string): void {
  const { fireGun } = enums.effectType;
  playEffect(gun, { x, y }, `${fireGun}${kind}`, { mapType: GD.instance.mgr_game.curMapType, weaponEffect: fireGun });
}
