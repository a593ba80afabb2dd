import type { TableMgr } from '../../../libs/TableMgr';
import { roundUp } from '../../../libs/tool/values';
import type { StatIcon } from '../../../ui';

type CardRow = ReturnType<TableMgr['getT_cardConfig']>[string];

/** Icons by the prefix of a stat's name. Longer prefixes come first, because the first match wins. */
const STAT_ICONS: readonly (readonly [stat: string, icon: StatIcon])[] = [
  ['mAtk', 'stat_melee'],
  ['lrAtk', 'stat_gun'],
  ['def', 'stat_def'],
  ['hp', 'stat_hp'],
  ['critDamage', 'stat_critHurt'],
  ['crit', 'stat_crit'],
  ['dodge', 'stat_dodge'],
];
const PERCENT_STATS = ['mAtkB', 'lrAtkB', 'defB', 'hpB', 'crit', 'dodge'];

interface BonusText {
  icon: StatIcon;
  text: string;
}

/** Returns the icon and the formatted value of a stat such as "lrAtkB". */
export function bonusText(stat: string, value: number): BonusText {
  const icon = STAT_ICONS.find(([name]) => stat.startsWith(name))![1];
  if (stat === 'critDamage') return { icon, text: `${roundUp(value * 100)}%` };
  return { icon, text: `${value}${PERCENT_STATS.includes(stat) ? '%' : ''}` };
}

/** Returns the bonus that every hero gets from an owned card. */
export function ownedBonus({ getAdd }: CardRow): BonusText {
  const [stat, amount] = getAdd.split('_');
  return bonusText(stat, Number(amount));
}

/** Returns the additional bonus of a carried card. */
export const carriedBonus = ({ selfAdd: [stat, values] }: CardRow, level: number): BonusText =>
  bonusText(stat, values[level - 1]);
