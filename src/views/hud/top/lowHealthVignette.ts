import { enums } from '../../../configs';
import { component, viewport, type NodeSpec } from '../../../engine';
import { node, sprite } from '../../../ui';
import { BaseView } from '../../host/baseView';
import type { gamePlayer } from '../../units/gamePlayer';

const { audioType } = enums;

/** Seconds over which the red edge fades after a hit. */
const FADE_TIME = 0.45;
/** A hit that takes at least this fraction of the hero's maximum health turns the edge fully red. */
const HARD_HIT_RATIO = 0.15;
const MAX_OPACITY = 170;
/** The red pulses like a heartbeat while the hero's health is below this fraction. */
const LOW_HEALTH_RATIO = 0.25;
/** Seconds per heartbeat. */
const BEAT_TIME = 1.1;
const BEAT_OPACITY = 60;
/** Fraction of a heartbeat after which its sound is played. */
const HEARTBEAT_AT = 0.35;
/**
 * The hero cries out if he loses at least this fraction of his maximum health at once. `CRY_PAUSE` is the minimum time
 * between two cries, in seconds.
 */
const MIN_CRY_RATIO = 0.05;
const CRY_PAUSE = 0.9;
/** Volume of the softest cry. */
const MIN_VOLUME = 0.7;
const EDGE_WIDTH = 100;

/**
 * Turns the edges of the screen red when the hero is hurt, and makes them pulse while he is close to death. Both
 * effects have a sound.
 */
export class LowHealthVignette extends BaseView {
  private readonly sides = this.node.children.slice();
  private hp = 0;
  private intensity = 0;
  private silentFor = 0;
  private time = 0;
  /** Screen size for which the sides were laid out. */
  private readonly layoutSize = { width: 0, height: 0 };

  override update(dt: number): void {
    const { mgr_game } = this.gd;
    const hero = mgr_game.playerTs as gamePlayer | null;
    const hp = hero?.isInitFinish && !hero.isDead ? hero.curRoleDt.hp : 0;
    const maxHp = hero?.maxRoleHp ?? 1;
    this.silentFor -= dt;
    const isDeadly = hp <= 0 && !!hero?.isDead;
    if (hp < this.hp && (hp > 0 || isDeadly)) {
      const lost = (this.hp - hp) / maxHp;
      const damageRatio = isDeadly ? 1 : Math.min(lost / HARD_HIT_RATIO, 1);
      this.intensity = Math.max(this.intensity, damageRatio);
      if (lost >= MIN_CRY_RATIO && this.silentFor <= 0) {
        this.silentFor = CRY_PAUSE;
        mgr_game.playAudio(audioType.hurt, false, MIN_VOLUME + (1 - MIN_VOLUME) * damageRatio);
      }
    }
    this.hp = hp;
    this.intensity = Math.max(this.intensity - dt / FADE_TIME, 0);
    const isLow = hp > 0 && hp < maxHp * LOW_HEALTH_RATIO;
    const before = this.time;
    this.time = (this.time + dt) % BEAT_TIME;
    const isHeard = before < HEARTBEAT_AT * BEAT_TIME && this.time >= HEARTBEAT_AT * BEAT_TIME;
    if (isLow && isHeard && !mgr_game.isPause) mgr_game.playAudio(audioType.heart);
    const beat = isLow ? BEAT_OPACITY * Math.sin((Math.PI * this.time) / BEAT_TIME) ** 2 : 0;
    const opacity = Math.max(MAX_OPACITY * this.intensity, beat);
    this.node.opacity = opacity;
    if (this.layoutSize.width !== viewport.width || this.layoutSize.height !== viewport.height) this.layOutSides();
  }

  /** Places the sides in this order: top, bottom, left, right. Each side covers the full length of its edge. */
  private layOutSides(): void {
    const { width, height } = viewport;
    this.layoutSize.width = width;
    this.layoutSize.height = height;
    this.sides.forEach((side, i) => {
      const isHorizontal = i < 2;
      side.setSize(isHorizontal ? width : height, EDGE_WIDTH);
      const offset = (isHorizontal ? height : width) / 2 - EDGE_WIDTH / 2;
      const sign = i % 2 ? -1 : 1;
      side.setPosition(isHorizontal ? 0 : -sign * offset, isHorizontal ? sign * offset : 0);
    });
  }
}

const side = (angle: number): NodeSpec => node('n_side', { angle, color: 0xe0201c }, [], [sprite('fade')]);

export const lowHealthVignette = node('n_hurtEdge', { opacity: 0 }, [180, 0, -90, 90].map(side), [
  component(LowHealthVignette),
]);
