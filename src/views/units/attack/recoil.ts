import { enums } from '../../../configs';
import { stopTweens, tween } from '../../../engine';
import { changeAngle } from '../../../libs/tool/geometry';
import type { FixedStep } from '../shared/fixedStep';
import { heroMixin } from '../hero/mixin';
import { GUN_REST } from '../hero/pre_handWeapon';

const { dir, roleState } = enums;

/**
 * Recoil by kind: 1 light, 2 medium, 3 heavy. Guns of kind 0 have no recoil, so the first entry is only a placeholder.
 * The gun kicks back by `distance` (in tens of pixels) within `time` (in seconds), and the figure leans back by `lean`
 * pixels. Medium and heavy guns also push the hero back at the speed `push`.
 */
const RECOILS = [
  { distance: 1, time: 0.04, push: 3, lean: 2.5 },
  { distance: 1, time: 0.04, push: 3, lean: 2.5 },
  { distance: 4, time: 0.1, push: 3, lean: 5 },
  { distance: 6, time: 0.05, push: 6, lean: 8 },
];
/** Fraction by which the figure is squashed for each pixel that it leans back. */
const SQUASH_PER_PIXEL = 0.012;
const LIGHT_RECOIL = 1;
/** Added to the gun's angle to get the direction of its kick, in degrees. */
const KICK_ANGLE = 98;
/** `push` is in pixels per step, at this number of steps per second. */
const STEPS_PER_SECOND = 60;

/**
 * Returns how far a hero has been pushed after this many seconds. He moves at full speed while the gun kicks back, and
 * at half speed while it returns to its position.
 */
const recoilDistance = (seconds: number, { push, time }: (typeof RECOILS)[number]): number =>
  push * STEPS_PER_SECOND * (Math.min(seconds, time) + Math.min(Math.max(seconds - time, 0), time) / 2);

/** The recoil of guns. Medium and heavy guns also push the hero back if he is standing still. */
export const recoil = heroMixin({
  /** Plays the kick of the gun and starts to push the hero back. */
  isShowGunRecoil(kind: number): void {
    const { n_lrWeapon, fighterRules, gd } = this;
    if (fighterRules.noRecoilIn.includes(gd.mgr_game.gameModeType)) return;
    const { distance, time, lean } = RECOILS[kind] ?? RECOILS[LIGHT_RECOIL];
    this.spineEffect.hitReaction.hit(this.spDir === dir.left ? lean : -lean, 0, lean * SQUASH_PER_PIXEL);
    if (n_lrWeapon) {
      const { x, y } = changeAngle([0, -10 * distance, n_lrWeapon.angle + KICK_ANGLE]);
      stopTweens(n_lrWeapon);
      n_lrWeapon.setPosition(GUN_REST.x, GUN_REST.y);
      tween(n_lrWeapon)
        .to(time, { x: GUN_REST.x + x, y: GUN_REST.y + y })
        .to(time, GUN_REST)
        .start();
    }
    if (kind === LIGHT_RECOIL || this.roleState !== roleState.standby) return;
    this.recoilTime = 0;
  },

  /** Pushes the hero back by one step. */
  updateRecoil({ dt, framesAt60 }: FixedStep): void {
    if (this.recoilTime === null) return;
    const kick = RECOILS[this.lrWeaponInfo.recoil ?? LIGHT_RECOIL] ?? RECOILS[LIGHT_RECOIL];
    if (this.recoilTime >= 2 * kick.time) {
      this.stopRecoil();
      this.changeSpeed(0, 0);
      return;
    }
    const { targetGunPos, circlePos } = this;
    const step = recoilDistance(this.recoilTime + dt, kick) - recoilDistance(this.recoilTime, kick);
    this.recoilTime += dt;
    const x = circlePos!.x - targetGunPos.x;
    const y = circlePos!.y - targetGunPos.y;
    const speed = step / (Math.hypot(x, y) || 1) / framesAt60;
    this.changeSpeed(x * speed, y * speed);
  },

  /** Ends the push, for example when the hero starts to walk. */
  stopRecoil(): void {
    this.recoilTime = null;
  },
});
