import { defines, enums, type GameMode } from '../../../configs';
import { distance, type Point } from '../../../engine';
import { getAngle2, getPosDir } from '../../../libs/tool/geometry';
import { livingFoe } from '../shared/foes';
import { heroMixin } from './mixin';

const { dir, gameMode, roleState } = enums;

/** Additional gun range in pixels, by mode. In these modes, guns can also aim through obstacles. */
export const EXTRA_GUN_REACH: Partial<Record<GameMode, number>> = {
  [gameMode.brokenBridge]: 200,
  [gameMode.pvp]: 600,
  [gameMode.newPlayerPvp]: 600,
};
/** Muzzle of the robotic arm, relative to the feet of a hero who faces left. */
const ROBOTIC_ARM_MUZZLE: Point = { x: 45.5, y: 24.4 };
/**
 * Angles of the target in degrees, from 0 (straight up) to 180 (straight down). The hero raises his gun if the angle is
 * below `MAX_UP_ANGLE`, and lowers it above `MIN_DOWN_ANGLE`.
 */
const MAX_UP_ANGLE = 60;
const MIN_DOWN_ANGLE = 120;
/**
 * A gun switches to another enemy only if that enemy is closer than the current target by at least this many pixels.
 */
const SWITCH_DISTANCE = 30;

/** Automatic target selection. */
export const aim = heroMixin({
  /** Counts down to the next attack and regularly looks for targets. */
  updateAim(dt: number): void {
    this.curAtkTimeCount = Math.max(this.curAtkTimeCount - dt, 0);
    if (this.curGiddyLimitTime > 0) this.curGiddyLimitTime -= dt;
    if (this.leiqiangTime > 0) this.leiqiangTime -= dt;
    if ((this.isCanAtkCount -= dt) > 0) return;
    this.updtAtk();
    this.isCanAtkCount = Math.max(this.isCanAtkCount + defines.canAtkFrame, 0);
  },

  /**
   * Aims at an enemy in range and attacks if the weapon is ready. The target doesn't change during a swing or a beam.
   */
  updtAtk(): void {
    if (this.isPlayAtk) return;
    const isBlade = this.holdsBlade;
    if (!this.isShowSpecialB) this.findTarget(isBlade);
    const at = this.specialBTargetPos;
    if (!at) this.bodyDir = 1;
    else if (isBlade) this.swingIfReady(at);
    else this.shootIfReady(at);
  },

  findTarget(isBlade: boolean): void {
    const { fighterRules, curWeaponInfo, circlePos, bodyPos } = this;
    const extraReach = isBlade ? 0 : (EXTRA_GUN_REACH[this.gd.mgr_game.gameModeType] ?? 0);
    const reach = curWeaponInfo.atkRange + extraReach;
    // Only guns need a clear line of sight. Blades can also hit enemies around a corner.
    const needsSight = !isBlade && !extraReach;
    const found = fighterRules.foes.nearest(reach, needsSight ? bodyPos! : circlePos!, needsSight);
    if (isBlade || found === null || !this.keepsTarget(found, reach, needsSight)) this.atkTarget = found;
    const target = this.atkTarget === null ? undefined : fighterRules.foes.get(this.atkTarget)?.ts;
    const at = isBlade ? target?.circlePos : target?.bodyPos;
    if (at) {
      // The position is copied, because a beam doesn't follow its target.
      this.aimPos.x = at.x;
      this.aimPos.y = at.y;
    } else if (!isBlade) this.changeGunRotation(0, 0);
    this.specialBTargetPos = at ? this.aimPos : null;
  },

  /**
   * Whether a gun keeps its target instead of switching to the enemy `found`. It keeps a target that it can hit, unless
   * the other enemy is clearly closer.
   */
  keepsTarget(found: string, reach: number, needsSight: boolean): boolean {
    const { fighterRules, atkTarget, gd } = this;
    const from = this.bodyPos!;
    const target = livingFoe(fighterRules.foes, atkTarget)?.bodyPos;
    const other = fighterRules.foes.get(found)?.ts.bodyPos;
    if (!target || !other) return false;
    const targetDistance = distance(from, target);
    if (targetDistance > reach || targetDistance > distance(from, other) + SWITCH_DISTANCE) return false;
    return !needsSight || !gd.mgr_body.isWallBetween(from, target, gd.mgr_game.curMapType);
  },

  swingIfReady(at: Point): void {
    const isReady = this.roleState === roleState.standby || this.fighterRules.swingsWhileWalking;
    if (!isReady || this.curAtkTimeCount > 0) return;
    this.faceTo(at);
    this.roleState = roleState.atk;
    this.changeSpeed(0, 0);
    this.spineEffect.playStandby();
  },

  shootIfReady(at: Point): void {
    const center = this.circlePos!;
    this.faceTo(at);
    const up = Math.abs(getPosDir(at, center));
    this.bodyDir = up < MAX_UP_ANGLE ? 2 : up <= MIN_DOWN_ANGLE ? 1 : 3;
    if (this.isCombAtk) this.placeArmMuzzle();
    this.changeGunRotation(getAngle2(at, center), this.gunPos ? getAngle2(at, this.gunPos) : 0);
    if (this.curAtkTimeCount <= 0) this.toAtkByOneWay();
  },

  faceTo(at: Point): void {
    this.updtRoleDir(at.x > this.circlePos!.x ? dir.right : dir.left);
  },

  placeArmMuzzle(): void {
    const { node } = this;
    const muzzle = (this.gunPos ??= { x: 0, y: 0 });
    muzzle.x = node.x + (this.spDir === dir.left ? ROBOTIC_ARM_MUZZLE.x : -ROBOTIC_ARM_MUZZLE.x);
    muzzle.y = node.y + ROBOTIC_ARM_MUZZLE.y;
  },

  /**
   * Sets the angles of the gun and the robotic arm, in degrees above the horizontal. If the figure faces right, both
   * are mirrored with it.
   */
  changeGunRotation(gun: number, arm: number): void {
    if (this.n_lrWeapon) this.n_lrWeapon.angle = -90 - gun;
    if (this.n_lrWeapon2) this.n_lrWeapon2.angle = -arm;
  },
});
