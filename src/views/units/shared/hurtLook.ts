import { GD } from '../../../center/GD';
import { enums, modes } from '../../../configs';
import {
  director,
  ProgressBar,
  stopTweens,
  tween,
  type Component,
  type Node,
  type NodeSpec,
  type Skeleton,
} from '../../../engine';
import { bar, FILL, label } from '../../../ui';
import { Jolt } from './jolt';
import { shed, wear } from './worn';

const { effectType, gameZIndex } = enums;

/** Elsewhere the field is too full for bars and marks. */
const SHOWN_IN = [...modes.sorties, ...modes.endless];

/** Seconds for which a bar stays after a hit, a body is white and then itself again at least, and an alarm blinks. */
const HP_TIME = 2;
const FLASH = 0.1;
const SEEN = 0.12;
const ALARM = 1.5;
const BLINKS = 3;

/** What hangs above a zombie, for its prefab. */
export const hurtParts: readonly NodeSpec[] = [
  bar('pre_hp', { w: 70, h: 10, opacity: 0, color: FILL.foe, zIndex: gameZIndex.hpPro }),
  label('n_warnTip', '!', {
    style: 'hurt',
    size: 52,
    slanted: false,
    outline: 6,
    color: 0xffb02e,
    opacity: 0,
    zIndex: gameZIndex.hpPro,
  }),
];

/** How one sees what a zombie suffers: health for a while after each hit, white flash, stars, and the mark of an alarm. */
export class HurtLook {
  private readonly pre_hp: ProgressBar;
  private readonly n_warnTip: Node;
  private hpShowTime = 0;
  private flashedAt = -Infinity;
  readonly jolt: Jolt;

  constructor(
    private readonly unit: Component,
    private readonly body: Skeleton,
  ) {
    this.jolt = new Jolt(body.node);
    this.pre_hp = unit.find('pre_hp', ProgressBar);
    this.n_warnTip = unit.find('n_warnTip');
  }

  private get isShown(): boolean {
    return SHOWN_IN.includes(GD.instance.mgr_game.gameModeType);
  }

  /** Its head, above the feet. */
  private get top(): number {
    return this.body.node.height * this.jolt.size;
  }

  /** How large its figure is; it looks to the left. */
  grow(scale: number): void {
    this.body.node.scale = this.jolt.size = scale;
  }

  /** Its figure has come, or has turned around: the mark is where it looks. */
  fit(): void {
    const { body, pre_hp, n_warnTip } = this;
    pre_hp.node.y = this.top;
    n_warnTip.setPosition((-body.node.width / 2) * body.node.scaleX, this.top);
  }

  /** For every step of play. */
  pass(dt: number): void {
    this.jolt.pass(dt);
    if (this.hpShowTime > 0 && (this.hpShowTime -= dt) <= 0) this.pre_hp.node.opacity = 0;
  }

  updateHp(share: number): void {
    if (!this.isShown || share === 1) return;
    this.pre_hp.progress = share;
    // Nobody needs to read that somebody is dead.
    this.pre_hp.node.opacity = share > 0 ? 255 : 0;
    this.hpShowTime = HP_TIME;
  }

  /** It has noticed somebody. */
  updateWarnTip(): void {
    const { n_warnTip } = this;
    if (!this.isShown) return;
    stopTweens(n_warnTip);
    n_warnTip.opacity = 255;
    tween(n_warnTip)
      .blink(ALARM, BLINKS)
      .call(() => (n_warnTip.opacity = 0))
      .start();
  }

  /** Further hits don't make it longer: whoever is under fire can still be recognised. */
  setInjuredRed(): void {
    if (this.body.white || Math.abs(director.time - this.flashedAt) < FLASH + SEEN) return;
    this.flashedAt = director.time;
    this.body.white = true;
    this.unit.scheduleOnce(this.setWhite, FLASH);
  }
  private readonly setWhite = (): void => {
    this.body.white = false;
  };

  showGiddy(isStunned: boolean): void {
    if (isStunned) wear(this.unit.node, effectType.giddy, this.top);
    else shed(this.unit.node, effectType.giddy);
  }

  /** For whoever leaves the field. */
  reset(): void {
    const { unit, pre_hp, n_warnTip } = this;
    this.jolt.reset();
    unit.unschedule(this.setWhite);
    this.setWhite();
    stopTweens(n_warnTip);
    this.flashedAt = -Infinity;
    this.hpShowTime = n_warnTip.opacity = pre_hp.node.opacity = 0;
  }
}
