import { enums } from '../../../configs';
import { stopTweens, tween } from '../../../engine';
import { changeAngle } from '../../../libs/tool/geometry';
import type { FixedStep } from '../shared/fixedStep';
import { heroMixin } from '../hero/mixin';
import { GUN_REST } from '../hero/pre_handWeapon';

const { dir, roleState } = enums;

/**
 * By the kind of recoil (2 medium, 3 heavy): how far the gun is kicked, in tens of pixels, for how many seconds, how fast
 * its hero is pushed back, and how far his figure leans back. Light guns don't push.
 */
const RECOILS = [
  { distance: 1, time: 0.04, push: 3, lean: 2.5 },
  { distance: 1, time: 0.04, push: 3, lean: 2.5 },
  { distance: 4, time: 0.1, push: 3, lean: 5 },
  { distance: 6, time: 0.05, push: 6, lean: 8 },
];
/** How much a kick presses its hero down, for each pixel that it moves him. */
const SQUASH_PER_PIXEL = 0.012;
const LIGHT_RECOIL = 1;
/** Degrees between the gun and its kick. */
const KICK_ANGLE = 98;
/** Speeds are written for so many steps a second. */
const STEPS_PER_SECOND = 60;

/** How far a push has come after so many seconds: at full speed for as long as the gun flies back, at half while it returns. */
const recoilDistance = (seconds: number, { push, time }: (typeof RECOILS)[number]): number =>
  push * STEPS_PER_SECOND * (Math.min(seconds, time) + Math.min(Math.max(seconds - time, 0), time) / 2);

/** Guns kick, and all but light ones push back a standing hero. */
export const recoil = heroMixin({
  /** Kicks the gun after a shot, and starts its push. */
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

  /** Walking ends the push. */
  stopRecoil(): void {
    this.recoilTime = null;
  },
});
