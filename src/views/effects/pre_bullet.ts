import { area } from '../../center/gameMgr/area';
import { defines, enums, type MapType } from '../../configs';
import {
  component,
  env,
  instantiate,
  PolygonCollider,
  Skeleton,
  Sprite,
  type Collider,
  type Node,
  type NodeSpec,
  type Point,
  type WorldShape,
} from '../../engine';
import type { BulletDt, HurtInfo } from '../../libs/payloads';
import { getAngle, getBezierPos } from '../../libs/tool/geometry';
import { BaseView } from '../host/baseView';
import { explodeBomb, hitOfShot, createHazard, hitOneNearby, targetOfShot, explodeShell, strike } from './shotHits';

const { bulletDamageType, dir, gameMode, gameZIndex, hurtFromId } = enums;

const points = (outline: readonly (readonly number[])[]): Point[] => outline.map(([x, y]) => ({ x, y }));

/** Distance in pixels that shots may fly beyond the top edge of the map. */
const HEADROOM = 200;
/** Distance in pixels from the back of a shot to the origin of its animation. */
const FIGURE_OFFSET = 74;
/** Rotation speed of spinning shots, in degrees per second. */
const SPIN_SPEED = 900;
const WAVE_OUTLINE = points(defines.bulletPoints[1]);
const SPINNING_KIND = 2;
/** Outline of shots that can't hit anything during their flight. */
const NO_OUTLINE: Point[] = [];
/**
 * Heights above the ground at which a shot is drawn when it leaves the muzzle and when it reaches its target. They
 * don't affect hits, which depend only on the shot's position on the ground.
 */
const MUZZLE_HEIGHT = 12;
const TORSO_HEIGHT = 34;
/** How long the sparkle after a hit lasts, in seconds. */
const SPARKLE_TIME = 0.12;
const SPARKLE_COLOR = 0xffe08a;
/** Seconds over which the shots fade after the hero's death. */
const FADE_TIME = 0.15;
/** Scale of all bullets except those of zombies. They are enlarged because most are visible for only a few frames. */
const GUN_SHOT_SCALE = 1.4;

/** Shadow on the ground below a thrown object. */
const shadow: NodeSpec = {
  name: 'shadow',
  width: 70,
  height: 34,
  color: 0x140d18,
  opacity: 150,
  components: [component(Sprite, { picture: 'spine/parts/glow' })],
};

/**
 * A projectile, such as a bullet, shell, bomb, wave or thrown object. It keeps flying even if the unit that fired it
 * has left the field.
 */
export class pre_bullet extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_bullet',
    group: 'bullet',
    components: [component(PolygonCollider)],
    children: [
      {
        name: 'n_look',
        children: [
          { name: 'img_shot', components: [component(Sprite)] },
          { name: 'sp_effect', components: [component(Skeleton)] },
        ],
      },
    ],
  };

  private readonly n_look = this.find('n_look');
  private readonly sprite = this.find('img_shot', Sprite);
  private readonly outline = this.find('pre_bullet', PolygonCollider);
  private readonly sp_effect = this.find('sp_effect', Skeleton);

  bulletDt: BulletDt | null = null;
  mapType: MapType = enums.mapType.gameOut;
  /** Whether the projectile is flying and can still hit. */
  isUse = false;
  /**
   * If true, the shot doesn't burst at the end of its range and isn't sorted by depth. Its outline is shorter, except
   * on the broken bridge.
   */
  isSpecialBullets = false;
  /** Ids of the units that the projectile has already hit. */
  readonly hurtTargetList: string[] = [];
  private readonly limitPosList = area();
  private hit!: HurtInfo;
  /** Remaining seconds of the sparkle after a hit. */
  private sparkle = 0;
  /** Colliders touched since the last movement. */
  private readonly touched: Collider[] = [];

  // Flight
  private readonly from: Point = { x: 0, y: 0 };
  private readonly to: Point = { x: 0, y: 0 };
  private readonly heading: Point = { x: 0, y: 0 };
  /** Control points of a thrown object's curve. Null for all other shots. */
  private curve: readonly [Point, Point] | null = null;
  private shadow: Node | null = null;
  private time = 0;
  private duration = 0;
  /** Distance from the start to the target. */
  private targetDistance = 0;
  /** Walls closer to the start than this don't stop the projectile. */
  private freeDistance = 0;
  private isRaised = false;
  /**
   * The projectile's outline. It extends back to the position in the previous frame, so that a fast projectile can't
   * pass through a unit without hitting it.
   */
  private readonly bar = points(defines.bulletPoints[0]);

  override onLoad(): void {
    this.on('onClearMapNode', this.onClearMapNode);
  }

  /** Starts the flight. The node must already be at the starting position. */
  initInfo(shot: BulletDt, isPlain = false): void {
    const { mgr_game } = this.gd;
    this.n_look.opacity = 255;
    this.bulletDt = shot;
    this.mapType = shot.mapType;
    this.hit = hitOfShot(shot);
    this.isUse = true;
    this.isSpecialBullets = isPlain;
    this.hurtTargetList.length = this.touched.length = 0;
    const { minX, maxX, minY, maxY } = mgr_game.limitPos;
    const { x, y } = shot.atkPos;
    // Zombies can be hit outside the map, so the area in which the shot can fly is extended to include the target.
    Object.assign(this.limitPosList, {
      minX: Math.min(minX, x),
      maxX: Math.max(maxX, x),
      minY: Math.min(minY, y),
      maxY: Math.max(maxY + HEADROOM, y),
    });
    this.showPicture(shot);
    this.aim(shot);
  }

  private showPicture({ imgName, isSpine, bodyType, damageType, from }: BulletDt): void {
    const { node, sprite, sp_effect, gd } = this;
    sprite.node.color = 0xffffff;
    const isFired = damageType === bulletDamageType.bullet && from !== hurtFromId.monster;
    sprite.node.scale = isFired ? GUN_SHOT_SCALE : 1;
    const isThrown = damageType === bulletDamageType.throw;
    sp_effect.node.active = isSpine === 1;
    sp_effect.node.x = bodyType === 1 || isThrown ? 0 : FIGURE_OFFSET;
    sprite.node.anchorX = isThrown ? 0.5 : damageType === bulletDamageType.bomb ? 1 : 0;
    if (bodyType === 1) node.zIndex = gameZIndex.sowrdQi;
    if (isThrown) node.zIndex = gameZIndex.throwBullet;
    if (!imgName) return;
    if (isSpine !== 1) {
      gd.gameTool.getImgByBullet(imgName, sprite);
      return;
    }
    const { hit } = this;
    gd.gameTool.getSpineByBullet_cb(imgName, (data) => {
      // The node may have been reused for another shot.
      if (!data || hit !== this.hit || !this.isUse || !this.valid) return;
      if (sp_effect.data !== data) sp_effect.data = data;
      sp_effect.play('animation', true);
    });
  }

  private aim(shot: BulletDt): void {
    const { node, from, to, heading, outline, bar, n_look } = this;
    const { atkPos, damageType, moveSpeed, moveRange, bodyType } = shot;
    const targetDistance = Math.hypot(atkPos.x - node.x, atkPos.y - node.y);
    from.x = node.x;
    from.y = node.y;
    heading.x = targetDistance && (atkPos.x - node.x) / targetDistance;
    heading.y = targetDistance && (atkPos.y - node.y) / targetDistance;
    this.targetDistance = targetDistance;
    this.time = 0;
    this.curve = null;
    this.isRaised = false;
    n_look.setPosition(0, 0);
    outline.points = NO_OUTLINE;
    let distance = targetDistance;
    if (damageType === bulletDamageType.throw) {
      const [height] = defines.throwDt;
      this.curve = getBezierPos(from, atkPos, height);
      this.shadow ??= instantiate(shadow);
      node.parent?.addChild(this.shadow, gameZIndex.fireBullet);
      this.duration = (targetDistance + height) / moveSpeed;
    } else {
      if (damageType !== bulletDamageType.bomb) {
        const isShort = this.isSpecialBullets && this.gd.mgr_game.gameModeType !== gameMode.brokenBridge;
        const [length] = (isShort ? defines.bulletPoints : defines.bulletBridgePoints)[0][1];
        bar[0].x = bar[3].x = 0;
        bar[1].x = bar[2].x = length;
        outline.points = bodyType === 1 ? WAVE_OUTLINE : bar;
        // Attackers use the same check to choose their targets, so a shot can always reach a target that is in sight.
        const isFree = !this.gd.mgr_body.isWallBetween(shot.shooterBody ?? from, atkPos, shot.mapType);
        this.freeDistance = isFree ? targetDistance : 0;
        this.isRaised = bodyType !== 1;
        distance = targetDistance && moveRange;
      }
      if (bodyType !== 1) node.angle = getAngle(atkPos, node);
      else node.scaleX = this.gd.mgr_game.getDirForCurPos(node, atkPos) === dir.right ? 1 : -1;
      this.duration = distance / moveSpeed;
    }
    to.x = from.x + heading.x * distance;
    to.y = from.y + heading.y * distance;
    outline.invalidateShape();
    this.updatePosition(0);
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    if (this.sparkle > 0) {
      this.updateSparkle(dt);
      return;
    }
    if (mgr_game.isPause) {
      if (mgr_game.playerTs?.roleState === enums.roleState.die) this.fadeOut(dt);
      return;
    }
    if (this.touched.length) this.hitNearest();
    if (!this.isUse) return;
    // The flight ends one frame late, so that the shot can still hit the units that it has reached.
    if (this.time >= this.duration) {
      this.land();
      return;
    }
    this.time += dt;
    this.updatePosition(Math.min(this.time / this.duration, 1));
    const { node, limitPosList } = this;
    const { bodyType, damageType, bulletSport } = this.bulletDt!;
    if (bulletSport === SPINNING_KIND) node.angle += SPIN_SPEED * dt;
    if (this.curve) return;
    const { x, y } = node;
    if (x < limitPosList.minX || x > limitPosList.maxX || y < limitPosList.minY || y > limitPosList.maxY) {
      this.delSelf();
    } else if (bodyType === 0 && damageType !== bulletDamageType.bomb && !this.isSpecialBullets) {
      mgr_game.setGameIndexInMainLand(node);
    }
  }

  /** After the hero's death, the remaining shots disappear. Otherwise, they would hang in the air while he falls. */
  private fadeOut(dt: number): void {
    this.n_look.opacity -= (255 * dt) / FADE_TIME;
    if (this.n_look.opacity <= 0) this.delSelf();
  }

  private updatePosition(progress: number): void {
    const { node, from, to, curve, shadow, bar, targetDistance, heading } = this;
    if (!curve || !shadow) {
      const x = from.x + (to.x - from.x) * progress;
      const y = from.y + (to.y - from.y) * progress;
      bar[0].x = bar[3].x = -Math.sqrt((x - node.x) ** 2 + (y - node.y) ** 2);
      node.setPosition(x, y);
      if (!this.isRaised) return;
      const travelled = Math.sqrt((x - from.x) ** 2 + (y - from.y) ** 2);
      const height =
        MUZZLE_HEIGHT + (TORSO_HEIGHT - MUZZLE_HEIGHT) * (travelled < targetDistance ? travelled / targetDistance : 1);
      this.n_look.setPosition(height * heading.y, height * heading.x);
      return;
    }
    const [a, b] = curve;
    const remaining = 1 - progress;
    const s = remaining ** 3;
    const t = 3 * remaining * remaining * progress;
    const u = 3 * remaining * progress * progress;
    const v = progress ** 3;
    node.setPosition(s * from.x + t * a.x + u * b.x + v * to.x, s * from.y + t * a.y + u * b.y + v * to.y);
    // The shadow follows the same curve, but on the ground. There, the control points are at a quarter and at half of
    // the distance.
    const groundProgress = t / 4 + u / 2 + v;
    shadow.setPosition(from.x + (to.x - from.x) * groundProgress, from.y + (to.y - from.y) * groundProgress);
    shadow.scale = 1 - (node.y - shadow.y) / (2 * defines.throwDt[0]);
  }

  private land(): void {
    if (!this.isSpecialBullets) this.burst({ x: this.node.x, y: this.node.y });
    this.delSelf();
  }

  private burst(at: Point): void {
    const { node, bulletDt: shot, hit } = this;
    const layer = node.parent;
    if (!shot || !layer) return;
    const { damageType, from } = shot;
    if (damageType === bulletDamageType.shell) explodeShell(shot, hit, layer, at);
    if (damageType === bulletDamageType.bomb) explodeBomb(shot, hit, layer, at);
    if (damageType === bulletDamageType.throw && from === hurtFromId.monster) hitOneNearby(shot, hit, layer, at);
    createHazard(shot, hit, layer, at);
  }

  // Contacts

  onCollisionEnter(other: Collider): void {
    if (this.isUse && !this.curve) this.touched.push(other);
  }

  /** Handles the contacts in order of distance, because they aren't reported in that order. */
  private hitNearest(): void {
    const { touched, hit } = this;
    if (touched.length > 1) touched.sort((a, b) => this.distanceTo(a.world) - this.distanceTo(b.world));
    for (const other of touched) {
      if (other.node.live) this.onTouch(other.node, other.world);
      if (!this.isUse || hit !== this.hit) return;
    }
    touched.length = 0;
  }

  private onTouch(other: Node, shape: WorldShape): void {
    const { node, bulletDt, hit, hurtTargetList, heading } = this;
    const shot = bulletDt!;
    const target = targetOfShot(shot, other);
    if (!target || hurtTargetList.includes(target.id)) return;
    const distance = Math.max(this.distanceTo(shape), 0);
    const { x, y } = target.body ?? { x: node.x + heading.x * distance, y: node.y + heading.y * distance };
    const at = { x, y };
    if (!target.canBeHurt) {
      const travelled = Math.hypot(node.x - this.from.x, node.y - this.from.y);
      if (travelled + this.distanceTo(shape, 0) < this.freeDistance) return;
      this.burst(at);
      this.end(at);
      return;
    }
    hurtTargetList.push(target.id);
    const layer = node.parent!;
    const isLast = !target.canBePierced || hurtTargetList.length >= shot.passTNum;
    if (isLast && target.canBePierced && shot.damageType === bulletDamageType.shell) explodeShell(shot, hit, layer, at);
    else strike(target.id, hit, shot.doubleHitNum);
    if (!isLast || !this.isUse || hit !== this.hit) return;
    createHazard(shot, hit, layer, at);
    this.end(at);
  }

  /**
   * Returns the distance to a shape in the direction of flight. If the centre line of the flight misses the shape,
   * returns `grazed`, which defaults to the distance to the near edge of the shape.
   */
  private distanceTo({ center, radius, points }: WorldShape, grazed?: number): number {
    const { node, heading } = this;
    const { worldX, worldY } = node;
    const along = (p: Point): number => (p.x - worldX) * heading.x + (p.y - worldY) * heading.y;
    const aside = (p: Point): number => (p.y - worldY) * heading.x - (p.x - worldX) * heading.y;
    let nearest = Infinity;
    for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
      const [a, b] = [aside(points[j]), aside(points[i])];
      if (a > 0 === b > 0) continue;
      nearest = Math.min(nearest, along(points[j]) + ((along(points[i]) - along(points[j])) * a) / (a - b));
    }
    return nearest < Infinity ? nearest : (grazed ?? along(center) - radius);
  }

  // End

  /** Ends the flight at the point of a hit. Bullets without their own effects leave a sparkle. */
  private end(at: Point): void {
    const { node, sprite, n_look, bulletDt: shot } = this;
    if (!shot) return;
    if (shot.damageType !== bulletDamageType.bullet || shot.bodyType === 1 || shot.effectList?.length) {
      this.delSelf();
      return;
    }
    this.stop();
    this.sparkle = SPARKLE_TIME;
    this.sp_effect.node.active = false;
    sprite.picture = 'spine/parts/sparkle';
    sprite.node.color = SPARKLE_COLOR;
    sprite.node.anchorX = 0.5;
    sprite.node.angle = env.random() * 90;
    n_look.setPosition(0, TORSO_HEIGHT);
    node.angle = 0;
    node.zIndex = gameZIndex.poison;
    node.setPosition(at.x, at.y);
  }

  private updateSparkle(dt: number): void {
    this.sparkle -= dt;
    this.sprite.node.scale = 0.4 + (this.sparkle / SPARKLE_TIME) * 0.9;
    if (this.sparkle <= 0) this.delSelf();
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (this.node.parent && curInMap === this.mapType) this.delSelf();
  }

  /** Ends the flight, so that the projectile can't hit anything else. */
  private stop(): void {
    const { outline, bulletDt } = this;
    this.isUse = false;
    this.bulletDt = null;
    this.curve = null;
    outline.points = NO_OUTLINE;
    outline.invalidateShape();
    if (bulletDt?.hurtWarnTipID) this.emit('onDelHurtWarnTip', bulletDt.hurtWarnTipID);
  }

  delSelf(): void {
    const { node, gd } = this;
    if (this.isUse) this.stop();
    else if (!node.parent) return;
    this.sparkle = 0;
    this.sprite.frame = null;
    this.sprite.node.angle = 0;
    this.sprite.node.scale = 1;
    this.shadow?.removeFromParent();
    node.zIndex = 0;
    node.angle = 0;
    node.scale = 1;
    gd.mgr_game.delBulletLoad(node);
  }
}
