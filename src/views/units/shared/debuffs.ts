import { enums, type HurtFromId } from '../../../configs';
import type { Point } from '../../../engine';
import type { BlackHolePull, DebuffInfo, HurtInfo } from '../../../libs/payloads';

/* Debuffs carried by hits, and the states that they cause. */

const { debuffType, hurtType } = enums;

/** Returns the strength of a debuff, or 0 if the hit doesn't have it. */
export const debuffOf = (deBuff: HurtInfo['deBuff'], type: number): number =>
  deBuff?.find((one) => one.debuffType === type)?.debuffNum ?? 0;

/** Damages a unit once a second. If the unit is already bleeding, further bleeding has no effect. */
export class Bleeding {
  private active: DebuffInfo | null = null;

  add(deBuff: HurtInfo['deBuff']): void {
    const more = deBuff?.find((one) => one.debuffType === debuffType.bleeding);
    if (more) this.active ??= { ...more };
  }

  /** Called once a second. Returns the hit that the bleeding deals, or null if the unit isn't bleeding. */
  tick(from: HurtFromId): HurtInfo | null {
    const { active } = this;
    if (!active) return null;
    if (--active.debuffTimeNum <= 0) this.active = null;
    return {
      fromID: from,
      from,
      atkNum: active.debuffNum,
      audioType: '',
      hurtType: hurtType.bleeding,
      level: 0,
      isCrit: false,
      isNoMiss: true,
    };
  }

  stop(): void {
    this.active = null;
  }
}

/** Tracks whether a black hole holds a unit. A released unit is immune to black holes for a while. */
export class BlackHoleGrip {
  isHeld = false;
  readonly center: Point = { x: 0, y: 0 };
  private hole = '';
  private cooldown = 0;

  /** Called when a black hole pulls or releases the unit. Returns whether the unit has just been caught or released. */
  pull([isPulling, { x, y }, hole]: BlackHolePull, cooldown: number): boolean {
    if (this.isHeld ? isPulling || hole !== this.hole : !isPulling || this.cooldown > 0) return false;
    this.isHeld = isPulling;
    this.hole = hole;
    this.cooldown = isPulling ? 0 : cooldown;
    this.center.x = x;
    this.center.y = y;
    return true;
  }

  update(dt: number): void {
    if (!this.isHeld && this.cooldown > 0) this.cooldown -= dt;
  }

  reset(): void {
    this.isHeld = false;
    this.cooldown = 0;
  }
}
