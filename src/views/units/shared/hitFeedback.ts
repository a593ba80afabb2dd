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

/** Elsewhere the field is too full for bars and marks. */
const SHOWN_IN = [...modeGroups.sorties, ...modeGroups.endless];

/** The dead are a little darker than the living: bright colours belong to the party and to what it finds. */
export const CORPSE_COLOR = 0xcdd6cf;
/** Seconds for which a bar stays after a hit, a body is white and then itself again at least, and an alarm blinks. */
const HP_TIME = 2;
const FLASH_TIME = 0.1;
const FLASH_PAUSE = 0.12;
/** The best figures are to be seen, and bright light is to be rare. */
const BOSS_FLASH_PAUSE = 0.4;
const ALARM_TIME = 1.5;
const BLINKS = 3;
/** Its light reaches so much farther than it is high. */
const BURST_LIGHT_MARGIN = 20;
/** Seconds in which it comes into view. */
const APPEAR_TIME = 0.5;
/** The mark hangs over the head, so that its face can be seen. */
const MARK_OFFSET = 18;
/** So many who are nearest to the hero show theirs in full, the others faintly. */
const FULL_ALARMS = 3;
const FAINT_OPACITY = 102;

/** What hangs above a zombie, for its prefab. */
export const hitFeedbackParts: readonly NodeSpec[] = [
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

/** How one sees what a zombie suffers: health for a while after each hit, white flash, stars, and the mark of an alarm. */
export class HitFeedback {
  private readonly pre_hp: ProgressBar;
  private readonly n_warnTip: Node;
  private hpShowTime = 0;
  private flashedAt = -Infinity;
  /** The figure's own colour. */
  private readonly color: number;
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
    return SHOWN_IN.includes(GD.instance.mgr_game.gameModeType);
  }

  /** Its head, above the feet. */
  get top(): number {
    return this.body.node.height * this.hitReaction.size;
  }

  /** How large its figure is; it looks to the left. */
  setScale(scale: number): void {
    this.body.node.scale = this.hitReaction.size = scale;
  }

  /** Its figure has come, or has turned around: the mark is where it looks. */
  placeMarks(): void {
    const { body, pre_hp, n_warnTip } = this;
    pre_hp.node.y = this.top;
    n_warnTip.setPosition((-body.node.width / 4) * body.node.scaleX, this.top + MARK_OFFSET);
  }

  /** For every step of play. */
  pass(dt: number): void {
    this.hitReaction.pass(dt);
    if (this.hpShowTime > 0 && (this.hpShowTime -= dt) <= 0) this.pre_hp.node.opacity = 0;
  }

  updateHp(healthRatio: number): void {
    if (!this.isShown || healthRatio === 1) return;
    this.pre_hp.progress = healthRatio;
    // Nobody needs to read that somebody is dead.
    this.pre_hp.node.opacity = healthRatio > 0 ? 255 : 0;
    this.hpShowTime = HP_TIME;
  }

  /** Where somebody looks it comes out of the dark, not out of thin air. */
  appear(): void {
    const { node } = this.body;
    node.opacity = 0;
    tween(node).to(APPEAR_TIME, { opacity: 255 }).start();
  }

  /** It has noticed somebody. */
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

  /** One of those who reach the hero first. */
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

  /** Whoever falls warns nobody. */
  fall(): void {
    this.hideWarnTip();
    this.hpShowTime = this.pre_hp.node.opacity = 0;
  }

  /** Further hits don't make it longer: whoever is under fire can still be recognised. */
  setInjuredRed(isBoss = false): void {
    const seen = isBoss ? BOSS_FLASH_PAUSE : FLASH_PAUSE;
    if (this.body.flat || Math.abs(director.time - this.flashedAt) < FLASH_TIME + seen) return;
    this.flashedAt = director.time;
    // White is white by night, too.
    const { worldX, worldY } = this.unit.node;
    lightFlash(worldX, worldY + this.top / 2, this.top + BURST_LIGHT_MARGIN, 2 * FLASH_TIME);
    this.body.flat = true;
    this.body.node.color = 0xffffff;
    this.unit.scheduleOnce(this.setWhite, FLASH_TIME);
  }
  private readonly setWhite = (): void => {
    this.body.flat = false;
    this.body.node.color = this.color;
  };

  showGiddy(isStunned: boolean): void {
    if (isStunned) attachEffect(this.unit.node, effectType.giddy, this.top);
    else detachEffect(this.unit.node, effectType.giddy);
  }

  /** For whoever leaves the field. */
  reset(): void {
    const { unit } = this;
    this.hitReaction.reset();
    unit.unschedule(this.setWhite);
    this.setWhite();
    this.fall();
    stopTweens(this.body.node);
    this.body.node.opacity = 255;
    this.flashedAt = -Infinity;
  }
}
