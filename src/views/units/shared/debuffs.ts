import { enums, type HurtFromId } from '../../../configs';
import type { Point } from '../../../engine';
import type { BlackHolePull, DebuffInfo, HurtInfo } from '../../../libs/payloads';

/* Debuffs that a hit carries, and states that last after it. */

const { debuffType, hurtType } = enums;

/** Strength of one debuff of a hit; 0 without it. */
export const debuffOf = (deBuff: HurtInfo['deBuff'], type: number): number =>
  deBuff?.find((one) => one.debuffType === type)?.debuffNum ?? 0;

/** Damage once a second. While it lasts, further bleeding is ignored. */
export class Bleeding {
  private active: DebuffInfo | null = null;

  add(deBuff: HurtInfo['deBuff']): void {
    const more = deBuff?.find((one) => one.debuffType === debuffType.bleeding);
    if (more) this.active ??= { ...more };
  }

  /** For every second: the damage that it does, or null. */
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

/** Whether a black hole holds a unit. When one closes, others can't catch that unit for a while. */
export class BlackHoleGrip {
  isHeld = false;
  readonly center: Point = { x: 0, y: 0 };
  private hole = '';
  private cooldown = 0;

  /** Returns whether it has caught the unit now, or let go of it. */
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
