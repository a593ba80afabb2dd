import { enums } from '../../configs';
import { director, env, Label, type Point } from '../../engine';
import type { DamageTipInfo } from '../../libs/payloads';
import { COLOR, label, node, TEXT } from '../../ui';
import { BaseView } from '../host/baseView';

const { numTipType } = enums;

/** Seconds in which it jumps up, and in which it settles. */
const RISE = 0.2;
const SETTLE = 0.3;
/** How much larger it is in between. */
const PEAK_SCALE = 1.2;

/** As it settles: on its way it is more than twice as large. */
const small = { size: 24, outline: 4 };

/**
 * How loud a number is: size of its letters, opacity, and how many of its rank can be read at a time. Those who are too many
 * step back into the next rank, and after the last nobody sees them: a burst among thirty must not bury the fight.
 */
interface Rank {
  size: number;
  opacity: number;
  maxShown: number;
}
const RANKS: readonly Rank[] = [
  { size: 0.8, opacity: 255, maxShown: 2 },
  { size: 0.6, opacity: 255, maxShown: 3 },
  { size: 0.5, opacity: 205, maxShown: 3 },
];
const [LOUD, PLAIN, QUIET] = RANKS.keys();

/** What stands there; a hit that does damage has a text of its own. */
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
  if (isMinor || isDodge || (type !== numTipType.damage && type !== numTipType.shield)) return QUIET;
  return isCrit || isSecSkill ? LOUD : PLAIN;
}

function colorOf({ isCrit, isDodge, isOurs }: DamageTipInfo): number {
  if (isDodge) return TEXT.hurt.color;
  if (isOurs) return COLOR.rose;
  return isCrit ? TEXT.crit.color : TEXT.hurt.color;
}

/** Numbers that stand close to each other, as of a shotgun or in a crowd, have places of their own for so many seconds. */
const SPREAD_SECONDS = 0.35;
const SPREAD_DISTANCE = { x: 70, y: 40 };
/** Lines above each other, as high as an ordinary number; then the next ones stand beside them. */
const LINE = 32;
const LINES = 3;
const COLUMN = 78;
const COLUMNS = [0, 1, -1];
const PLACES = LINES * COLUMNS.length;
const taken = Array.from({ length: 12 }, () => ({ x: 0, y: 0, column: 0, rank: 0, time: -Infinity }));
let next = 0;
director._onReset(() => taken.forEach((one) => (one.time = -Infinity)));

/** The loudest rank from this one on with room for another number; none after the last. */
function freeRank(rank: number): number {
  const { time } = director;
  for (; rank < RANKS.length; rank++) {
    let count = 0;
    for (const other of taken) if (other.rank === rank && Math.abs(time - other.time) < SPREAD_SECONDS) count++;
    if (count < RANKS[rank].maxShown) break;
  }
  return rank;
}

/** The first place that is free around a point. */
function takePlace({ x, y }: Point, rank: number): number {
  const { time } = director;
  let used = 0;
  for (const other of taken) {
    const isThere = Math.abs(time - other.time) < SPREAD_SECONDS;
    if (isThere && Math.abs(x - other.x) < SPREAD_DISTANCE.x && Math.abs(y - other.y) < SPREAD_DISTANCE.y)
      used |= 1 << other.column;
  }
  let column = 0;
  while (column < PLACES - 1 && used & (1 << column)) column++;
  const own = taken[next++ % taken.length];
  own.x = x;
  own.y = y;
  own.column = column;
  own.rank = rank;
  own.time = time;
  return column;
}

/** A number that jumps out of somebody who is hit. */
export class pre_damageTip extends BaseView {
  static readonly prefab = node('pre_damageTip', {}, [
    label('lbl_damage', '', { style: 'hurt', ...small }),
    label('lbl_damage2', '', { style: 'heal', ...small }),
    label('lbl_damage3', '', { style: 'hurt', ...small, color: 0x9fd8ff }),
  ]);

  private readonly lbl_damage = this.find('lbl_damage', Label);
  private readonly lbl_damage2 = this.find('lbl_damage2', Label);
  private readonly lbl_damage3 = this.find('lbl_damage3', Label);

  private time = 0;
  private readonly from: Point = { x: 0, y: 0 };
  private readonly offset: Point = { x: 0, y: 0 };

  show(info: DamageTipInfo): void {
    const { node, from, offset } = this;
    const { type } = info;
    const { lbl_damage, lbl_damage2, lbl_damage3 } = this;
    const isNotice = type === numTipType.thorns || type === numTipType.monAddHp || type === numTipType.remoteBlocking;
    const shown = type === numTipType.shield ? lbl_damage3 : isNotice ? lbl_damage2 : lbl_damage;
    for (const one of [lbl_damage, lbl_damage2, lbl_damage3]) one.node.opacity = one === shown ? 255 : 0;
    shown.text = textOf(info);
    lbl_damage.node.color = colorOf(info);

    const rank = freeRank(rankOf(info));
    const rankStyle = RANKS[rank] as Rank | undefined;
    shown.node.scale = rankStyle?.size ?? 1;
    node.opacity = rankStyle?.opacity ?? 0;

    this.time = 0;
    from.x = node.x;
    from.y = node.y;
    const column = rankStyle ? takePlace(from, rank) : 0;
    offset.x = env.random() * 40 - 20 + COLUMNS[Math.floor(column / LINES)] * COLUMN;
    offset.y = env.random() * 20 + 40 + (column % LINES) * LINE;
    node.scale = 1;
  }

  /** The pause doesn't hold it. */
  override update(dt: number): void {
    const { node, from, offset } = this;
    this.time += dt;
    const up = Math.min(this.time / RISE, 1);
    const down = Math.max((this.time - RISE) / SETTLE, 0);
    if (down >= 1) {
      node.scale = 1;
      node.opacity = 255;
      this.gd.mgr_pool.delDamageTipToPool(node);
      return;
    }
    node.setPosition(from.x + offset.x * up, from.y + offset.y * up);
    node.scale = 1 + PEAK_SCALE * (up - down);
  }
}
