import { enums, type EquipType } from '../../../configs';
import type { NodeSpec } from '../../../engine';
import { getPreciseNumString, roundUp } from '../../../libs/tool/values';
import { COLOR, image, label, node, type PictureName, type LayoutProps } from '../../../ui';

const { meleeW, lrW } = enums.equipType;

/**
 * The stats of gear and heroes that screens show, in display order. Weapons also have other stats, such as speed and
 * range.
 */
export const STATS = [
  { key: 'mAtk', title: '近战', icon: 'stat_melee' },
  { key: 'lrAtk', title: '远程', icon: 'stat_gun' },
  { key: 'def', title: '防御', icon: 'stat_def' },
  { key: 'hp', title: '生命', icon: 'stat_hp' },
  { key: 'crit', title: '暴击', icon: 'stat_crit' },
  { key: 'critDamage', title: '爆伤', icon: 'stat_critHurt' },
  { key: 'dodge', title: '闪避', icon: 'stat_dodge' },
  { key: 'workBuff', title: '工作', icon: 'tools' },
] as const satisfies readonly { key: string; title: string; icon: PictureName }[];
export type StatKey = (typeof STATS)[number]['key'];

const PERCENT_STATS: readonly StatKey[] = ['crit', 'dodge', 'critDamage'];

/** Formats a stat's value, rounded up. */
export const statText = (key: StatKey, value: number): string =>
  `${getPreciseNumString(roundUp(key === 'critDamage' ? value * 100 : value))}${PERCENT_STATS.includes(key) ? '%' : ''}`;

/**
 * Returns the stats of a table row. The single attack value of a weapon counts as melee or ranged, depending on its
 * kind.
 */
export function statsOf(kind: EquipType, row: object): Partial<Record<StatKey, number>> {
  const stats: Partial<Record<StatKey, number>> = {};
  const values = row as Partial<Record<StatKey | 'atk', number>>;
  for (const { key } of STATS) if ((values[key] ?? 0) > 0) stats[key] = values[key];
  if (kind === meleeW) stats.mAtk = values.atk;
  if (kind === lrW) stats.lrAtk = values.atk;
  return stats;
}

export const statLabelName = (key: StatKey): string => `lbl_${key === 'workBuff' ? 'work' : key}`;

/** Icon and name of a stat, with space for its value. */
export const statCell = (
  { key, title, icon }: (typeof STATS)[number],
  { w = 172, ...layout }: LayoutProps = {},
): NodeSpec =>
  node(`n_${key}`, { w, h: 38, ...layout }, [
    image('img', icon, { w: 32, h: 32, x: 18 - w / 2 }),
    label('lbl', title, { size: 22, x: 38 - w / 2, align: 'left' }),
    label(statLabelName(key), '', { size: 24, x: 84 - w / 2, align: 'left', w: w - 88, color: COLOR.strong }),
  ]);
