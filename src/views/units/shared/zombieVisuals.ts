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

/** Modes with health bars and marks; in most others the field is too full for them. */
const MODES_WITH_MARKS = [...modeGroups.exploration, ...modeGroups.endless];

/** Zombies are drawn a little darker: bright colours belong to the party and to what it finds. */
export const ZOMBIE_TINT = 0xcdd6cf;
/** Those of a kind differ a little in size and colour. */
const SIZES = [0.9, 0.96, 1, 1.06, 1.14];
const TINTS = [ZOMBIE_TINT, 0xc3d8b2, 0xbcc8de, 0xdec7b4];
/** Seconds for which a health bar stays after a hit. */
const HP_TIME = 2;
/** Seconds for which a hit turns a figure white, and between two of these flashes at least. */
const FLASH_TIME = 0.1;
const FLASH_PAUSE = 0.12;
/** A boss flashes less often: he is large and shall be seen as he is. */
const BOSS_FLASH_PAUSE = 0.4;
/** Seconds for which the mark of an alarm shows, and how often it blinks. */
const ALARM_TIME = 1.5;
const BLINKS = 3;
/** The light of a flash reaches so much farther than the figure is high. */
const FLASH_LIGHT_MARGIN = 20;
/** Seconds in which a new zombie fades in. */
const APPEAR_TIME = 0.5;
/** The mark is so far above the head, so that the face can be seen. */
const MARK_OFFSET = 18;
/** So many zombies nearest to the hero show a bright mark, the others a faint one. */
const FULL_ALARMS = 3;
const FAINT_OPACITY = 102;

/** Health bar and alarm mark, for a zombie's prefab. */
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

/**
 * How a zombie's figure looks, and what shows how it fares: its size, its health for a while after a hit, a white flash,
 * stars, and the mark of an alarm.
 */
export class ZombieVisuals {
  private readonly pre_hp: ProgressBar;
  private readonly n_warnTip: Node;
  private hpShowTime = 0;
  private flashedAt = -Infinity;
  /** The figure's normal colour. */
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

  /** Height of its head above the feet. */
  get headHeight(): number {
    return this.body.node.height * this.hitReaction.normalScale;
  }

  /** Each id looks a little different; null is for one who always looks the same. */
  setLook(scale: number, id: string | null): void {
    const look = [...(id ?? '')].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 9973, 0);
    this.body.node.color = this.color = id ? TINTS[look % TINTS.length] : ZOMBIE_TINT;
    this.setBodyScale(id ? scale * SIZES[look % SIZES.length] : scale);
  }

  /** Sets the figure's scale; it faces left. */
  setBodyScale(scale: number): void {
    this.body.node.scale = this.hitReaction.normalScale = scale;
  }

  /** Puts bar and mark over the head, whenever the figure has been loaded or has turned around. */
  placeBarAndAlarm(): void {
    const { body, pre_hp, n_warnTip } = this;
    pre_hp.node.y = this.headHeight;
    n_warnTip.setPosition((-body.node.width / 4) * body.node.scaleX, this.headHeight + MARK_OFFSET);
  }

  /** For every step of play. */
  update(dt: number): void {
    this.hitReaction.update(dt);
    if (this.hpShowTime > 0 && (this.hpShowTime -= dt) <= 0) this.pre_hp.node.opacity = 0;
  }

  updateHp(healthRatio: number): void {
    if (!this.isShown || healthRatio === 1) return;
    this.pre_hp.progress = healthRatio;
    // An empty bar says nothing.
    this.pre_hp.node.opacity = healthRatio > 0 ? 255 : 0;
    this.hpShowTime = HP_TIME;
  }

  /** A zombie that appears in sight fades in. */
  fadeInBody(): void {
    const { node } = this.body;
    node.opacity = 0;
    tween(node).to(APPEAR_TIME, { opacity: 255 }).start();
  }

  /** Shows the alarm mark: it has noticed an enemy. */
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

  /** Whether it is one of those who reach the hero first. */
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

  /** A dead zombie shows neither bar nor mark. */
  hideBarAndMark(): void {
    this.hideWarnTip();
    this.hpShowTime = this.pre_hp.node.opacity = 0;
  }

  /** Flashes white. Further hits don't make it longer, so that the zombie can still be recognised. */
  setInjuredRed(isBoss = false): void {
    const pause = isBoss ? BOSS_FLASH_PAUSE : FLASH_PAUSE;
    if (this.body.solidFill || Math.abs(director.time - this.flashedAt) < FLASH_TIME + pause) return;
    this.flashedAt = director.time;
    // Light makes the white bright at night, too.
    const { worldX, worldY } = this.unit.node;
    lightFlash(worldX, worldY + this.headHeight / 2, this.headHeight + FLASH_LIGHT_MARGIN, 2 * FLASH_TIME);
    this.body.solidFill = true;
    this.body.node.color = 0xffffff;
    this.unit.scheduleOnce(this.setWhite, FLASH_TIME);
  }
  /** Ends the white flash. */
  private readonly setWhite = (): void => {
    this.body.solidFill = false;
    this.body.node.color = this.color;
  };

  showGiddy(isStunned: boolean): void {
    if (isStunned) attachEffect(this.unit.node, effectType.giddy, this.headHeight);
    else detachEffect(this.unit.node, effectType.giddy);
  }

  /** For zombies that leave the field. */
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
