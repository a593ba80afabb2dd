import { enums } from '../../configs';
import { director, env, Label, type Point } from '../../engine';
import type { DamageTipInfo } from '../../libs/payloads';
import { COLOR, label, node, TEXT } from '../../ui';
import { BaseView } from '../host/baseView';

const { numTipType } = enums;

/** A damage number rises and grows for `RISE_TIME` seconds, and then shrinks for `SETTLE_TIME` seconds. */
const RISE_TIME = 0.2;
const SETTLE_TIME = 0.3;
/** Maximum growth, as a fraction of the normal size. */
const PEAK_GROWTH = 1.2;

/** Font size and outline before `RANKS` and the animation scale the text. */
const tipText = { size: 24, outline: 4 };

/**
 * The prominence of a damage number. At most `maxShown` numbers of a rank appear within `SPREAD_SECONDS`. Further
 * numbers use the next lower rank. If the lowest rank is full, they are hidden, so that explosions in a crowd don't
 * cover the fight.
 */
interface Rank {
  scale: number;
  opacity: number;
  maxShown: number;
}
const RANKS: readonly Rank[] = [
  { scale: 0.8, opacity: 255, maxShown: 2 },
  { scale: 0.6, opacity: 255, maxShown: 3 },
  { scale: 0.5, opacity: 205, maxShown: 3 },
];
const [IMPORTANT, PLAIN, MINOR] = RANKS.keys();

/** Texts for special kinds of damage. For ordinary hits, see `textOf`. */
const NOTICES: Partial<Record<DamageTipInfo['type'], (num: number) => string>> = {
  [numTipType.thorns]: (num) => `反伤${num}`,
  [numTipType.monAddHp]: () => '吸血',
  [numTipType.remoteBlocking]: () => '子弹格挡',
  [numTipType.bleeding]: (num) => `流血${num}`,
  [numTipType.blinding]: () => '丢失',
};

function textOf({ type, num, isCrit, isDodge, isSecSkill }: DamageTipInfo): string {
  const notice = NOTICES[type];
  if (notice) return notice(num);
  if (isSecSkill) return '秒杀';
  if (isDodge) return 'Miss';
  return isCrit ? `暴击${num}` : String(num);
}

function rankOf({ type, isCrit, isDodge, isSecSkill, isMinor }: DamageTipInfo): number {
  if (isMinor || isDodge || (type !== numTipType.damage && type !== numTipType.shield)) return MINOR;
  return isCrit || isSecSkill ? IMPORTANT : PLAIN;
}

function colorOf({ isCrit, isDodge, isOurSideHurt }: DamageTipInfo): number {
  if (isDodge) return TEXT.hurt.color;
  if (isOurSideHurt) return COLOR.rose;
  return isCrit ? TEXT.crit.color : TEXT.hurt.color;
}

/**
 * Damage numbers that appear within this time and distance of each other get separate places, so that they don't
 * overlap.
 */
const SPREAD_SECONDS = 0.5;
const SPREAD_DISTANCE = { x: 90, y: 40 };
/** The places for damage numbers form three columns with three lines each. */
const LINE_HEIGHT = 48;
const LINES = 3;
const COLUMN_WIDTH = 78;
const COLUMNS = [0, 1, -1];
/** Simultaneous numbers appear at this fraction of the distance between their places, so that they never overlap. */
const START_SPREAD = 0.5;
const PLACES = LINES * COLUMNS.length;
const recentTips = Array.from({ length: 12 }, () => ({ x: 0, y: 0, place: 0, rank: 0, time: -Infinity }));
let nextTip = 0;
director._onTestReset(() => recentTips.forEach((one) => (one.time = -Infinity)));

/**
 * Returns the first rank that has room for another number, starting with `rank`. Returns `RANKS.length` if all are
 * full.
 */
function freeRank(rank: number): number {
  const { time } = director;
  for (; rank < RANKS.length; rank++) {
    let count = 0;
    for (const other of recentTips) if (other.rank === rank && Math.abs(time - other.time) < SPREAD_SECONDS) count++;
    if (count < RANKS[rank].maxShown) break;
  }
  return rank;
}

/** Reserves the first free place around a point, and returns its index. */
function takePlace({ x, y }: Point, rank: number): number {
  const { time } = director;
  let used = 0;
  for (const other of recentTips) {
    const isRecent = Math.abs(time - other.time) < SPREAD_SECONDS;
    if (isRecent && Math.abs(x - other.x) < SPREAD_DISTANCE.x && Math.abs(y - other.y) < SPREAD_DISTANCE.y)
      used |= 1 << other.place;
  }
  let place = 0;
  while (place < PLACES - 1 && used & (1 << place)) place++;
  const tip = recentTips[nextTip++ % recentTips.length];
  tip.x = x;
  tip.y = y;
  tip.place = place;
  tip.rank = rank;
  tip.time = time;
  return place;
}

/** A damage number that pops up over a unit. */
export class pre_damageTip extends BaseView {
  static readonly prefab = node('pre_damageTip', {}, [
    label('lbl_damage', '', { style: 'hurt', ...tipText }),
    label('lbl_damage2', '', { style: 'heal', ...tipText }),
    label('lbl_damage3', '', { style: 'hurt', ...tipText, color: 0x9fd8ff }),
  ]);

  private readonly lbl_damage = this.find('lbl_damage', Label);
  private readonly lbl_damage2 = this.find('lbl_damage2', Label);
  private readonly lbl_damage3 = this.find('lbl_damage3', Label);

  private time = 0;
  private readonly from: Point = { x: 0, y: 0 };
  private readonly offset: Point = { x: 0, y: 0 };
  /** Distance between the number's place and the first place. */
  private readonly spread: Point = { x: 0, y: 0 };

  show(info: DamageTipInfo): void {
    const { node, from, offset, spread } = this;
    const { type } = info;
    const { lbl_damage, lbl_damage2, lbl_damage3 } = this;
    const isGreen = type === numTipType.thorns || type === numTipType.monAddHp || type === numTipType.remoteBlocking;
    const shown = type === numTipType.shield ? lbl_damage3 : isGreen ? lbl_damage2 : lbl_damage;
    for (const one of [lbl_damage, lbl_damage2, lbl_damage3]) one.node.opacity = one === shown ? 255 : 0;
    shown.text = textOf(info);
    lbl_damage.node.color = colorOf(info);

    const rank = freeRank(rankOf(info));
    const rankStyle = RANKS[rank] as Rank | undefined;
    shown.node.scale = rankStyle?.scale ?? 1;
    node.opacity = rankStyle?.opacity ?? 0;

    this.time = 0;
    from.x = node.x;
    from.y = node.y;
    const place = rankStyle ? takePlace(from, rank) : 0;
    spread.x = COLUMNS[Math.floor(place / LINES)] * COLUMN_WIDTH;
    spread.y = (place % LINES) * LINE_HEIGHT;
    offset.x = env.random() * 40 - 20;
    offset.y = env.random() * 6 + 44;
    node.scale = 1;
    this.place(0);
  }

  /** The animation continues while the game is paused. */
  override update(dt: number): void {
    const { node } = this;
    this.time += dt;
    const up = Math.min(this.time / RISE_TIME, 1);
    const down = Math.max((this.time - RISE_TIME) / SETTLE_TIME, 0);
    if (down >= 1) {
      node.scale = 1;
      node.opacity = 255;
      this.gd.mgr_pool.delDamageTipToPool(node);
      return;
    }
    this.place(up);
    node.scale = 1 + PEAK_GROWTH * (up - down);
  }

  private place(up: number): void {
    const { node, from, offset, spread } = this;
    const spreadBy = START_SPREAD + (1 - START_SPREAD) * up;
    node.setPosition(from.x + offset.x * up + spread.x * spreadBy, from.y + offset.y * up + spread.y * spreadBy);
  }
}
