import type { TableMgr } from '../../../libs/TableMgr';
import { roundUp } from '../../../libs/tool/values';
import type { Stat } from '../../../ui';

type CardRow = ReturnType<TableMgr['getT_cardConfig']>[string];

/** By what a stat's name begins with; the longer names come first. */
const SIGNS: readonly (readonly [stat: string, sign: Stat])[] = [
  ['mAtk', 'stat_melee'],
  ['lrAtk', 'stat_gun'],
  ['def', 'stat_def'],
  ['hp', 'stat_hp'],
  ['critDamage', 'stat_critHurt'],
  ['crit', 'stat_crit'],
  ['dodge', 'stat_dodge'],
];
const PERCENT = ['mAtkB', 'lrAtkB', 'defB', 'hpB', 'crit', 'dodge'];

interface Worth {
  sign: Stat;
  text: string;
}

/** Sign and value of a stat such as "lrAtkB". */
export function worthOf(stat: string, value: number): Worth {
  const sign = SIGNS.find(([name]) => stat.startsWith(name))![1];
  if (stat === 'critDamage') return { sign, text: `${roundUp(value * 100)}%` };
  return { sign, text: `${value}${PERCENT.includes(stat) ? '%' : ''}` };
}

/** What a card is worth to everybody as soon as it is there. */
export function worthOwned({ getAdd }: CardRow): Worth {
  const [stat, amount] = getAdd.split('_');
  return worthOf(stat, Number(amount));
}

/** What it is worth while it is carried. */
export const worthCarried = ({ selfAdd: [stat, values] }: CardRow, level: number): Worth =>
  worthOf(stat, values[level - 1]);
