import { enums, type EffectType } from '../../../configs';
import { tween } from '../../../engine';
import { Clips } from '../shared/clips';
import { HitReaction } from '../shared/hitReaction';
import { detachEffect, detachEffects, attachEffect } from '../shared/attachedEffects';
import type { HeroUnit } from './heroUnit';

const { effectType } = enums;

/** Ends of clip names: blade in hand, gun held level, up, down. */
const STANCE_SUFFIXES = ['', '_shut', '_shutT', '_shutD'];
const WALK_SPEED = 1.2;
/** Share of the clip after which a swing lands. */
const HIT_AT = 0.8;
/** Seconds for which a hero turns red when he is hit. Zombies turn white, so that the two can't be confused. */
const FLASH_TIME = 0.12;
const HURT_COLOR = 0xffa494;
/** Seconds of a fall, and degrees at its end. */
const FALL_TIME = 0.3;
const CORPSE_ANGLE = 80;

/** A hero's figure: stances, swings, and the effects on him. */
export class HeroAnimator {
  private readonly clips: Clips;
  readonly hitReaction: HitReaction;

  constructor(private readonly unit: HeroUnit) {
    this.clips = new Clips(unit, unit.sp_body);
    this.hitReaction = new HitReaction(unit.sp_body.node);
  }

  // The figure

  private playStance(clip: string, speed: number): void {
    const { holdsBlade, bodyDir } = this.unit;
    this.clips.loop(clip + STANCE_SUFFIXES[holdsBlade ? 0 : bodyDir], speed);
  }

  playStandby(): void {
    this.playStance('idle', 1);
  }

  /** Stops the swing for so many seconds, when the blade hits somebody. */
  hitStop(stop: number): void {
    this.clips.hitStop(stop);
  }

  /** Cancels a swing: neither its hit nor its end comes any more. */
  interruptSwing(): void {
    if (this.unit.isPlayAtk) this.clips.cancelCallbacks();
    this.unit.isPlayAtk = false;
  }

  /** Walking cancels a swing. */
  playMove(): void {
    this.interruptSwing();
    this.playStance('move', WALK_SPEED);
  }

  /**
   * A swing that fits into the weapon's interval: `hit` when it lands, `done` when it is over. `kind` 1 is the weapon's
   * own, 2 goes with a special blow of the robotic arm.
   */
  playAtkNormal(hit: () => void, done: () => void, kind: 1 | 2, interval: number): void {
    const clip = kind === 1 ? 'atk' : 'hit';
    const speed = this.unit.sp_body.clipLength(clip) / interval;
    // On a slow phone the moment and the end of a quick swing come in one frame.
    let hasLanded = false;
    const land = (): void => {
      if (hasLanded) return;
      hasLanded = true;
      hit();
    };
    const end = (): void => {
      land();
      done();
    };
    this.clips.once(clip, { hitAt: HIT_AT, hit: land, done: end, speed: speed < 1 ? 1 : speed + 0.1 });
  }

  flash(): void {
    this.unit.sp_body.node.color = HURT_COLOR;
    this.unit.scheduleOnce(this.endFlash, FLASH_TIME);
  }
  private readonly endFlash = (): void => {
    this.unit.sp_body.node.color = 0xffffff;
  };

  /** The figure stands still while the hero is stunned or dead, or the game is paused. */
  updateFigurePaused(): void {
    const { sp_body, gd, curGiddyTime, isDead } = this.unit;
    sp_body.paused = gd.mgr_game.isPause || curGiddyTime > 0 || isDead;
  }

  /** Falls over backwards. */
  fall(): void {
    const { node } = this.unit.sp_body;
    this.clips.cancelCallbacks();
    this.hitReaction.reset();
    this.updateFigurePaused();
    tween(node)
      .to(FALL_TIME, { angle: node.scaleX > 0 ? -CORPSE_ANGLE : CORPSE_ANGLE })
      .start();
  }

  // On the hero

  /** Hangs an effect on the hero, in the place of one of the same kind. */
  attachEffect(kind: EffectType): void {
    const { node } = this.unit.sp_body;
    attachEffect(this.unit.node, kind, kind === effectType.giddy ? node.height * node.scaleY : undefined);
  }
  detachEffect(kind: EffectType): void {
    detachEffect(this.unit.node, kind);
  }

  /** Removes all effects. What a swing would still do doesn't happen. */
  resetEffect(): void {
    this.clips.cancelCallbacks();
    detachEffects(this.unit.node);
  }
}
