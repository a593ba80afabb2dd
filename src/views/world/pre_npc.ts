import { enums, type MapType } from '../../configs';
import { CircleCollider, component, Skeleton, tween, type Collider, type NodeSpec, type Point } from '../../engine';
import { BLADE_SLOT, getAttachmentByWeaponId } from '../../libs/tool/nodes';
import { randomAreaNum, randomInObject } from '../../libs/tool/values';
import { BaseView } from '../host/baseView';
import { HERO_SCALE, heroBody } from '../units/heroBody';
import { Steer, type BlockingRules } from '../units/shared/steer';

const { standby, move } = enums.roleState;

/** Walking speed in pixels per second, and turning speed in degrees per second. */
const SPEED = 60;
const TURN_SPEED = 420;
/** Maximum distance per frame, so that strollers don't walk through walls at a low frame rate. */
const MAX_STEP = 4;
/** A waypoint counts as reached within this distance. This makes strollers cut corners. */
const WAYPOINT_DISTANCE = 12;
/**
 * Strollers within this distance avoid each other. If another one is straight ahead, a stroller turns by up to
 * `MAX_AVOIDANCE_ANGLE` degrees.
 */
const AVOIDANCE_DISTANCE = 90;
const MAX_AVOIDANCE_ANGLE = 80;
/**
 * A stroller turns to face left or right only if the horizontal component of his direction (0 to 1) exceeds this value.
 */
const MIN_TURN_X = 0.35;
/** Duration of the fade-in in seconds, and distance from the destination at which a stroller starts to fade out. */
const FADE_TIME = 0.5;
const FADE_DISTANCE = 40;

const RAD = Math.PI / 180;

/** Strollers don't collide with other units, because they steer around each other long before they touch. */
const STROLLER_RULES: BlockingRules = {
  ignores: ['pre_npc', 'gamePlayer', 'pre_friend', 'pre_mon'],
  separatesFrom: [],
};

/** One of the player's heroes on a stroll through the camp, from an entrance to an exit. He pauses once on the way. */
export class pre_npc extends BaseView {
  static readonly prefab: NodeSpec = {
    name: 'pre_npc',
    components: [component(CircleCollider, { radius: 20, offsetY: 6 })],
    children: [heroBody],
  };

  private readonly sp_body = this.find('sp_body', Skeleton);
  private readonly steer = new Steer(this.find('pre_npc', CircleCollider), STROLLER_RULES);

  /** 0 for the player's own hero, otherwise the uid of a companion. */
  roleId = 0;
  curId = '';
  roleState: number = standby;
  isInitFinish = false;
  /** Id of the hero or his skin, and id of his blade in the weapon table. 0 means none. */
  private figureId = 0;
  private blade = 0;
  /** Remaining waypoints. */
  private pathList: Point[] = [];
  /** Direction of the walk, in degrees. */
  private heading = 0;
  /** Called at the end of the walk. */
  private nextFc: (() => void) | null = null;

  /**
   * `done` is called at the end of the walk, but not when the camp is cleared. `progress` is the fraction of the walk
   * that the hero has already completed.
   */
  initShowRole(roleId: number, id: string, done: () => void, progress = 0): void {
    const { mgr_game, gameTool } = this.gd;
    const from = randomInObject(mgr_game.campBirthPos);
    const to = randomInObject(mgr_game.campOutPos);
    const route = from && to ? gameTool.findWayInPosList(from, to, mgr_game.campPos) : [];
    this.roleId = roleId;
    this.curId = id;
    this.nextFc = done;
    this.pathList = route.slice(Math.floor((route.length - 1) * progress)).map((key) => mgr_game.campPos[key]);
    this.steer.reset();
    this.on('onClearMapNode', this.onClearMapNode);
    this.on('onGamePause', this.onGamePause);
    // If the player assigns the hero to a workshop, the stroll ends, because he appears there instead.
    this.on('onResetRoleBuildWork', () => roleId && this.gd.heroOf(roleId).workBuildId && this.arrive());

    const { node } = this;
    const start = this.pathList.shift();
    if (start) node.setPosition(start.x, start.y);
    this.heading = this.bearing(this.pathList[0]);
    node.opacity = 1;
    tween(node).to(FADE_TIME, { opacity: 255 }).start();
    this.sp_body.data = null;
    this.figureId = 0;
    this.updateFigure();
    this.roleState = move;
    this.scheduleOnce(this.pauseWalk, randomAreaNum(5, 9));
    this.isInitFinish = true;
  }

  /** Shows the hero with his current skin and blade, which may change during the walk. */
  private updateFigure(): void {
    const { gd, sp_body } = this;
    const { id, curUseSkin, weapon_melee } = gd.heroOf(this.roleId);
    const figureId = curUseSkin || id;
    const blade = gd.netData.weaponBag[weapon_melee]?.type ?? 0;
    if (figureId === this.figureId && blade === this.blade) return;
    this.figureId = figureId;
    this.blade = blade;
    sp_body.paused = gd.mgr_game.isPause;
    gd.gameTool.getSpineByRole_cb(figureId, (body) => {
      // The node may have been reused for another hero, or his skin or blade may have changed again.
      if (!body || this.figureId !== figureId || this.blade !== blade) return;
      sp_body.data = body;
      const meleeWeaponSkeleton = blade ? gd.uiRes.getSpine('role_x') : null;
      if (meleeWeaponSkeleton)
        sp_body.setSlot(BLADE_SLOT, getAttachmentByWeaponId(meleeWeaponSkeleton, `meleeWeapon_${blade}`));
    });
  }

  private pauseWalk(): void {
    this.roleState = standby;
    this.scheduleOnce(this.resumeWalk, randomAreaNum(1, 5));
  }

  private resumeWalk(): void {
    this.roleState = move;
  }

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    if (!this.isInitFinish || mgr_game.isPause) return;
    mgr_game.setGameIndexInMainLand(this.node);
    this.updateFigure();
    const clip = this.roleState === move ? 'stroll' : 'idle';
    if (this.sp_body.clip !== clip) this.sp_body.play(clip, true);
    if (this.roleState === move) this.walk(dt);
  }

  private walk(dt: number): void {
    const { node, pathList } = this;
    const target = pathList[0];
    const distance = target ? Math.hypot(target.x - node.x, target.y - node.y) : 0;
    if (pathList.length === 1 && distance < FADE_DISTANCE)
      node.opacity = 255 * Math.max(distance / FADE_DISTANCE, 0.01);
    if (distance < WAYPOINT_DISTANCE) {
      pathList.shift();
      if (!pathList.length) this.arrive();
      return;
    }
    const { steer } = this;
    const { x, y } = steer.steerTowards(target.x - node.x, target.y - node.y);
    const ahead = Math.atan2(y, x) / RAD;
    // Along a wall, there is no room to avoid others.
    if (steer.isTouch) this.heading = ahead;
    else this.turnTowards(ahead - this.avoidanceAngle(), TURN_SPEED * dt);
    const step = Math.min(SPEED * dt, MAX_STEP);
    const sideways = Math.cos(this.heading * RAD);
    steer.walk(sideways * step, Math.sin(this.heading * RAD) * step);
    if (Math.abs(sideways) > MIN_TURN_X) this.sp_body.node.scaleX = sideways > 0 ? -HERO_SCALE : HERO_SCALE;
  }

  private bearing(to: Point | undefined): number {
    const { x, y } = this.node;
    return to ? Math.atan2(to.y - y, to.x - x) / RAD : 0;
  }

  private turnTowards(to: number, maxAngle: number): void {
    const delta = ((((to - this.heading) % 360) + 540) % 360) - 180;
    this.heading += Math.min(Math.max(delta, -maxAngle), maxAngle);
  }

  /** Returns the angle, in degrees, by which the stroller turns right to avoid others ahead of him. */
  private avoidanceAngle(): number {
    const { node, heading } = this;
    const x = Math.cos(heading * RAD);
    const y = Math.sin(heading * RAD);
    let angle = 0;
    for (const { ts } of this.gd.mgr_game.allloadNpc.values()) {
      if (ts.node === node) continue;
      const dx = ts.node.x - node.x;
      const dy = ts.node.y - node.y;
      const gap = Math.hypot(dx, dy);
      if (gap === 0 || gap > AVOIDANCE_DISTANCE) continue;
      const ahead = (dx * x + dy * y) / gap;
      angle = Math.max(angle, MAX_AVOIDANCE_ANGLE * ahead * (1 - gap / AVOIDANCE_DISTANCE));
    }
    return angle;
  }

  onCollisionEnter(other: Collider): void {
    this.steer.toInResponseList(other);
  }

  onCollisionExit(other: Collider): void {
    this.steer.outInResponseList(other);
  }

  private onGamePause(isPause: boolean): void {
    this.sp_body.paused = isPause;
  }

  private onClearMapNode({ curInMap }: { curInMap: MapType }): void {
    if (curInMap === enums.mapType.camp) this.toLeave();
  }

  private arrive(): void {
    const done = this.nextFc;
    this.toLeave();
    done?.();
  }

  private toLeave(): void {
    const { gd, node } = this;
    this.isInitFinish = false;
    this.nextFc = null;
    this.pathList = [];
    node.zIndex = 0;
    gd.mgr_event.targetOff(this);
    gd.mgr_game.delNpcInAllload(this.curId);
    gd.mgr_pool.delNpcToPool(node);
  }
}
