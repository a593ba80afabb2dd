import { enums, type EffectType } from '../../../configs';
import { tween } from '../../../engine';
import { Clips } from '../shared/clips';
import { HitReaction } from '../shared/hitReaction';
import { playEffect } from '../../effects/pre_effect';
import { detachEffect, detachEffects, attachEffect } from '../shared/attachedEffects';
import type { HeroUnit } from './heroUnit';

const { audioType, effectType } = enums;

/** Suffixes of clip names: for a blade, and for a gun that points ahead, up or down. */
const STANCE_SUFFIXES = ['', '_shut', '_shutT', '_shutD'];
const WALK_SPEED = 1.2;
/** When a swing hits, as a fraction of the clip. */
const HIT_AT = 0.8;
/** How long a hero flashes red after a hit, in seconds. Zombies flash white, so that players can tell them apart. */
const FLASH_TIME = 0.12;
const HURT_COLOR = 0xffa494;
/** A dying hero tips over by `CORPSE_ANGLE` degrees within `FALL_TIME` seconds. */
const FALL_TIME = 0.3;
const CORPSE_ANGLE = 80;
/** Distance between the feet and the chest of a fallen hero, and the size of the dust cloud there. */
const CHEST_X = 45;
const DUST_SCALE = 0.7;

/** Animates a hero's figure and attaches effects to it. */
export class HeroAnimator {
  private readonly clips: Clips;
  readonly hitReaction: HitReaction;

  constructor(private readonly unit: HeroUnit) {
    this.clips = new Clips(unit, unit.sp_body);
    this.hitReaction = new HitReaction(unit.sp_body.node);
  }

  // Figure

  private playStance(clip: string, speed: number): void {
    const { holdsBlade, bodyDir } = this.unit;
    this.clips.loop(clip + STANCE_SUFFIXES[holdsBlade ? 0 : bodyDir], speed);
  }

  playStandby(): void {
    this.playStance('idle', 1);
  }

  /** Pauses the swing for `stop` seconds when the blade hits a target. */
  hitStop(stop: number): void {
    this.clips.hitStop(stop);
  }

  /** Cancels a swing, including its callbacks. */
  interruptSwing(): void {
    if (this.unit.isPlayAtk) this.clips.cancelCallbacks();
    this.unit.isPlayAtk = false;
  }

  /** Plays the walking clip, which cancels the current swing. */
  playMove(): void {
    this.interruptSwing();
    this.playStance('move', WALK_SPEED);
  }

  /**
   * Plays a swing that ends within the weapon's attack interval. `hit` is called when the blade hits, and `done` at the
   * end of the clip. `kind` is 1 for an ordinary swing, or 2 if the robotic arm lands a special hit.
   */
  playAtkNormal(hit: () => void, done: () => void, kind: 1 | 2, interval: number): void {
    const clip = kind === 1 ? 'atk' : 'hit';
    const speed = this.unit.sp_body.clipLength(clip) / interval;
    // On a slow phone, a quick swing may hit and end in the same frame, and the end may be reported first.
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

  /** Pauses the figure while the hero is stunned or dead, or the game is paused. */
  updateFigurePaused(): void {
    const { sp_body, gd, curGiddyTime, isDead } = this.unit;
    sp_body.paused = gd.mgr_game.isPause || curGiddyTime > 0 || isDead;
  }

  /** Makes the hero fall onto his back. His effects disappear, because they would stay upright above him. */
  fall(): void {
    const { node } = this.unit.sp_body;
    this.resetEffect();
    this.hitReaction.reset();
    this.updateFigurePaused();
    tween(node)
      .to(FALL_TIME, { angle: node.scaleX > 0 ? -CORPSE_ANGLE : CORPSE_ANGLE })
      .call(() => this.thud())
      .start();
  }

  private thud(): void {
    const { unit } = this;
    const { node, gd, sp_body } = unit;
    const at = { x: node.x + Math.sign(sp_body.node.scaleX) * CHEST_X, y: node.y };
    unit.sound(audioType.hitfloor);
    playEffect(node.parent!, at, effectType.huichen1, {
      mapType: gd.mgr_game.curMapType,
      zIndex: node.zIndex + 1,
      scale: DUST_SCALE,
    });
  }

  // Attached effects

  /** Attaches an effect to the hero, replacing any effect of the same kind. */
  attachEffect(kind: EffectType): void {
    const { node } = this.unit.sp_body;
    attachEffect(this.unit.node, kind, kind === effectType.giddy ? node.height * node.scaleY : undefined);
  }
  detachEffect(kind: EffectType): void {
    detachEffect(this.unit.node, kind);
  }

  /** Removes all effects and cancels the callbacks of a swing. */
  resetEffect(): void {
    this.clips.cancelCallbacks();
    detachEffects(this.unit.node);
  }
}
