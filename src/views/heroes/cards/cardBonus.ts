import type { TableMgr } from '../../../libs/TableMgr';
import { roundUp } from '../../../libs/tool/values';
import type { StatIcon } from '../../../ui';

type CardRow = ReturnType<TableMgr['getT_cardConfig']>[string];

/** By the beginning of a stat's name; longer ones come first. */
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

/** Icon and value of a stat such as "lrAtkB". */
export function bonusText(stat: string, value: number): BonusText {
  const icon = STAT_ICONS.find(([name]) => stat.startsWith(name))![1];
  if (stat === 'critDamage') return { icon, text: `${roundUp(value * 100)}%` };
  return { icon, text: `${value}${PERCENT_STATS.includes(stat) ? '%' : ''}` };
}

/** What a card adds to every hero as soon as the player owns it. */
export function ownedBonus({ getAdd }: CardRow): BonusText {
  const [stat, amount] = getAdd.split('_');
  return bonusText(stat, Number(amount));
}

/** What it adds while it is carried. */
export const carriedBonus = ({ selfAdd: [stat, values] }: CardRow, level: number): BonusText =>
  bonusText(stat, values[level - 1]);
