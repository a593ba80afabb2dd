import { enums } from '../../../configs';
import { stopTweens, tween } from '../../../engine';
import { changeAngle } from '../../../libs/tool/plane';
import { heroPart } from '../hero/part';
import { GUN_REST } from '../hero/pre_handWeapon';

const { dir, roleState } = enums;

/**
 * By the kind of recoil: how far the gun is kicked, for how many seconds, how fast its hero is pushed back, and how far
 * his figure leans back.
 */
const KICKS = [
  { far: 1, time: 0.04, push: 3, lean: 2.5 },
  { far: 1, time: 0.04, push: 3, lean: 2.5 },
  { far: 4, time: 0.1, push: 3, lean: 5 },
  { far: 6, time: 0.05, push: 6, lean: 8 },
];
/** How much a kick presses its hero down, for each pixel that it moves him. */
const PRESS = 0.012;
const LIGHT = 1;
/** How the kick lies to the gun. */
const KICK_ANGLE = 98;
/** Steps of a push: at full speed, at half, and to a stand. */
const STEPS = 3;

/** Guns kick, and heavy ones push back whoever stands. */
export const recoil = heroPart({
  isShowGunRecoil(kind: number): void {
    const { n_lrWeapon, side, gd } = this;
    if (side.standsFirmIn.includes(gd.mgr_game.gameModeType)) return;
    const { far, time, lean } = KICKS[kind] ?? KICKS[LIGHT];
    this.spineEffect.jolt.hit(this.spDir === dir.left ? lean : -lean, 0, lean * PRESS);
    if (n_lrWeapon) {
      const { x, y } = changeAngle([0, -10 * far, n_lrWeapon.angle + KICK_ANGLE]);
      stopTweens(n_lrWeapon);
      n_lrWeapon.setPosition(GUN_REST.x, GUN_REST.y);
      tween(n_lrWeapon)
        .to(time, { x: GUN_REST.x + x, y: GUN_REST.y + y })
        .to(time, GUN_REST)
        .start();
    }
    if (kind === LIGHT || this.roleState !== roleState.standby) return;
    this.curRecoilNum = STEPS;
    this.unschedule(this.recoilToSpeed);
    this.schedule(this.recoilToSpeed, time);
    this.recoilToSpeed();
  },

  recoilToSpeed(): void {
    if (!this.curRecoilNum) return;
    const { targetGunPos, circlePos, lrWeaponInfo } = this;
    const { push } = KICKS[lrWeaponInfo.recoil ?? LIGHT] ?? KICKS[LIGHT];
    const speed = [0, 0, push / 2, push][this.curRecoilNum];
    this.curRecoilNum--;
    const x = circlePos!.x - targetGunPos.x;
    const y = circlePos!.y - targetGunPos.y;
    const away = Math.hypot(x, y) || 1;
    this.changeSpeed((x / away) * speed, (y / away) * speed);
    if (!this.curRecoilNum) this.unschedule(this.recoilToSpeed);
  },

  /** Who walks is pushed no more. */
  stopRecoil(): void {
    if (!this.curRecoilNum) return;
    this.curRecoilNum = 0;
    this.unschedule(this.recoilToSpeed);
  },
});
