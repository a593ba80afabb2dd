import { enums, type HurtFromId } from '../../../configs';
import type { Point } from '../../../engine';
import type { BlackHolePull, DebuffInfo, HurtInfo } from '../../../libs/payloads';

/* What a hit carries along, and what lasts when it is over. */

const { debuffType, hurtType } = enums;

/** How strongly a hit carries that; 0 when it doesn't. */
export const debuffOf = (deBuff: HurtInfo['deBuff'], type: number): number =>
  deBuff?.find((one) => one.debuffType === type)?.debuffNum ?? 0;

/** Bleeds once a second. One that does isn't renewed. */
export class Bleeding {
  private open: DebuffInfo | null = null;

  add(deBuff: HurtInfo['deBuff']): void {
    const more = deBuff?.find((one) => one.debuffType === debuffType.bleeding);
    if (more) this.open ??= { ...more };
  }

  /** A second has passed: what it costs, if anything. */
  tick(from: HurtFromId): HurtInfo | null {
    const { open } = this;
    if (!open) return null;
    if (--open.debuffTimeNum <= 0) this.open = null;
    return {
      fromID: from,
      from,
      atkNum: open.debuffNum,
      audioType: '',
      hurtType: hurtType.bleeding,
      level: 0,
      isCrit: false,
      isNoMiss: true,
    };
  }

  stop(): void {
    this.open = null;
  }
}

/** A black hole holds somebody until it closes, and then all of them leave him alone for a while. */
export class BlackHoleGrip {
  isHeld = false;
  readonly centre: Point = { x: 0, y: 0 };
  private hole = '';
  private cooldown = 0;

  /** Returns whether it has caught him now, or let go of him. */
  pull([isPulling, { x, y }, hole]: BlackHolePull, cooldown: number): boolean {
    if (this.isHeld ? isPulling || hole !== this.hole : !isPulling || this.cooldown > 0) return false;
    this.isHeld = isPulling;
    this.hole = hole;
    this.cooldown = isPulling ? 0 : cooldown;
    this.centre.x = x;
    this.centre.y = y;
    return true;
  }

  pass(dt: number): void {
    if (!this.isHeld && this.cooldown > 0) this.cooldown -= dt;
  }

  reset(): void {
    this.isHeld = false;
    this.cooldown = 0;
  }
}
