import { GD } from '../../../center/GD';
import { enums, modeGroups } from '../../../configs';
import {
  director,
  distance,
  ProgressBar,
  stopTweens,
  tween,
  type Component,
  type Node,
  type NodeSpec,
  type Skeleton,
} from '../../../engine';
import { bar, BAR_COLOR, label } from '../../../ui';
import { lightFlash } from '../../world/lighting';
import { HitReaction } from './hitReaction';
import { detachEffect, attachEffect } from './attachedEffects';

const { effectType, gameZIndex } = enums;

/** Modes with health bars and alarm marks. Most other modes have too many zombies for them. */
const MODES_WITH_MARKS = [...modeGroups.exploration, ...modeGroups.endless];

/** Zombies are drawn slightly darker, because bright colours are reserved for the party and its loot. */
export const ZOMBIE_TINT = 0xcdd6cf;
/** Size factors and colours, which vary between zombies of the same kind. */
const SIZES = [0.9, 0.96, 1, 1.06, 1.14];
const TINTS = [ZOMBIE_TINT, 0xc3d8b2, 0xbcc8de, 0xdec7b4];
/** How long the health bar stays visible after a hit, in seconds. */
const HP_TIME = 2;
/** Duration of the white flash after a hit and minimum pause before the next one, in seconds. */
const FLASH_TIME = 0.1;
const FLASH_PAUSE = 0.12;
/** How white the figure is at the beginning and at the end of a flash. Its face always stays recognisable. */
const FLASH_FILL = { from: 0.72, to: 0.15 };
/**
 * Minimum pause between flashes of a boss, in seconds. It is longer because a large figure that flashes often is hard
 * to recognise.
 */
const BOSS_FLASH_PAUSE = 0.4;
/** The alarm mark blinks `BLINKS` times within `ALARM_TIME` seconds and then disappears. */
const ALARM_TIME = 1.5;
const BLINKS = 3;
/** Distance in pixels by which the light of a flash extends beyond the figure. */
const FLASH_LIGHT_MARGIN = 20;
/** Duration of a new zombie's fade-in, in seconds. */
const APPEAR_TIME = 0.5;
/** Distance in pixels between the alarm mark and the head. It keeps the face visible. */
const MARK_OFFSET = 18;
/** Number of zombies with a bright alarm mark: those closest to the hero. All others have a faint one. */
const FULL_ALARMS = 3;
const FAINT_OPACITY = 102;

export const healthBarAndAlarm: readonly NodeSpec[] = [
  bar('pre_hp', { w: 70, h: 10, opacity: 0, color: BAR_COLOR.foe, zIndex: gameZIndex.hpPro }),
  label('n_warnTip', '!', {
    style: 'hurt',
    size: 34,
    italic: false,
    outline: 4,
    color: 0xffb02e,
    opacity: 0,
    zIndex: gameZIndex.hpPro,
  }),
];

/** The look of a zombie: its size and colour, health bar, white flash, stun stars and alarm mark. */
export class ZombieVisuals {
  private readonly pre_hp: ProgressBar;
  private readonly n_warnTip: Node;
  private hpShowTime = 0;
  private flashedAt = -Infinity;
  private color: number;
  readonly hitReaction: HitReaction;

  constructor(
    private readonly unit: Component,
    private readonly body: Skeleton,
  ) {
    this.hitReaction = new HitReaction(body.node);
    this.color = body.node.color;
    this.pre_hp = unit.find('pre_hp', ProgressBar);
    this.n_warnTip = unit.find('n_warnTip');
  }

  private get isShown(): boolean {
    return MODES_WITH_MARKS.includes(GD.instance.mgr_game.gameModeType);
  }

  get headHeight(): number {
    return this.body.node.height * this.hitReaction.normalScale;
  }

  /** Sets the size and colour of the figure. Both vary slightly depending on `id`, unless it is null. */
  setLook(scale: number, id: string | null): void {
    const look = [...(id ?? '')].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 9973, 0);
    this.body.node.color = this.color = id ? TINTS[look % TINTS.length] : ZOMBIE_TINT;
    this.setBodyScale(id ? scale * SIZES[look % SIZES.length] : scale);
  }

  /** Sets the figure's scale and makes it face left. */
  setBodyScale(scale: number): void {
    this.body.node.scale = this.hitReaction.normalScale = scale;
  }

  /**
   * Positions the health bar and the alarm mark above the head. Called after the figure has loaded or turned around.
   */
  placeBarAndAlarm(): void {
    const { body, pre_hp, n_warnTip } = this;
    pre_hp.node.y = this.headHeight;
    n_warnTip.setPosition((-body.node.width / 4) * body.node.scaleX, this.headHeight + MARK_OFFSET);
  }

  /** Advances the hit reaction and the flash, and hides the health bar after a while. */
  update(dt: number): void {
    this.hitReaction.update(dt);
    if (this.body.solidFill) {
      const progress = Math.min((director.time - this.flashedAt) / FLASH_TIME, 1);
      this.body.solidFill = FLASH_FILL.from + (FLASH_FILL.to - FLASH_FILL.from) * progress;
    }
    if (this.hpShowTime > 0 && (this.hpShowTime -= dt) <= 0) this.pre_hp.node.opacity = 0;
  }

  updateHp(healthRatio: number): void {
    if (!this.isShown || healthRatio === 1) return;
    this.pre_hp.progress = healthRatio;
    this.pre_hp.node.opacity = healthRatio > 0 ? 255 : 0;
    this.hpShowTime = HP_TIME;
  }

  fadeInBody(): void {
    const { node } = this.body;
    node.opacity = 0;
    tween(node).to(APPEAR_TIME, { opacity: 255 }).start();
  }

  /** Shows the alarm mark when the zombie notices an enemy. */
  updateWarnTip(): void {
    const { n_warnTip } = this;
    if (!this.isShown) return;
    this.hideWarnTip();
    n_warnTip.opacity = this.isNear ? 255 : FAINT_OPACITY;
    tween(n_warnTip)
      .blink(ALARM_TIME, BLINKS)
      .call(() => (n_warnTip.opacity = 0))
      .start();
  }

  private hideWarnTip(): void {
    stopTweens(this.n_warnTip);
    this.n_warnTip.opacity = 0;
  }

  /** Whether the zombie is one of the `FULL_ALARMS` closest to the hero. */
  private get isNear(): boolean {
    const { playerTs, allloadMon, inMapType } = GD.instance.mgr_game;
    if (!playerTs) return true;
    const heroDistance = distance(this.unit.node, playerTs.node);
    let nearer = 0;
    for (const { ts, mapId } of allloadMon.values()) {
      if (mapId === inMapType && distance(ts.node, playerTs.node) < heroDistance && ++nearer >= FULL_ALARMS)
        return false;
    }
    return true;
  }

  /** Hides the health bar and the alarm mark when the zombie dies. */
  hideBarAndMark(): void {
    this.hideWarnTip();
    this.hpShowTime = this.pre_hp.node.opacity = 0;
  }

  /** Starts a white flash. Further hits don't extend it, so that the zombie stays recognisable. */
  setInjuredRed(isBoss = false): void {
    const pause = isBoss ? BOSS_FLASH_PAUSE : FLASH_PAUSE;
    if (this.body.solidFill || Math.abs(director.time - this.flashedAt) < FLASH_TIME + pause) return;
    this.flashedAt = director.time;
    // A light keeps the flash bright at night.
    const { worldX, worldY } = this.unit.node;
    lightFlash(worldX, worldY + this.headHeight / 2, this.headHeight + FLASH_LIGHT_MARGIN, 2 * FLASH_TIME);
    this.body.solidFill = FLASH_FILL.from;
    this.body.node.color = 0xffffff;
    this.unit.scheduleOnce(this.setWhite, FLASH_TIME);
  }
  /** Ends the white flash. */
  private readonly setWhite = (): void => {
    this.body.solidFill = 0;
    this.body.node.color = this.color;
  };

  showGiddy(isStunned: boolean): void {
    if (isStunned) attachEffect(this.unit.node, effectType.giddy, this.headHeight);
    else detachEffect(this.unit.node, effectType.giddy);
  }

  /** Resets all visual state when the zombie leaves the field. */
  reset(): void {
    const { unit } = this;
    this.hitReaction.reset();
    unit.unschedule(this.setWhite);
    this.setWhite();
    this.hideBarAndMark();
    stopTweens(this.body.node);
    this.body.node.opacity = 255;
    this.flashedAt = -Infinity;
  }
}
