import type { GD } from '../GD';
import { GEAR_KINDS } from '../gameTool/gearPieces';
import type { PvpLineup } from '../gameTool/lineups';
import { GEAR_FIELDS } from '../hub/gear';

/** Maximum number of names that fit into a line. */
const MAX_NAMES = 2;
export const nameList = (names: readonly string[]): string =>
  names.slice(0, MAX_NAMES).join('、') + (names.length > MAX_NAMES ? `等${names.length}人` : '');

/** Sum of the levels of a team's heroes and their gear. */
const levelsOf = ({ pvpPlayerInfoList }: PvpLineup): number =>
  pvpPlayerInfoList.reduce(
    (sum, hero) => GEAR_KINDS.reduce((all, kind) => all + hero[GEAR_FIELDS[kind]][1], sum + hero.level),
    0,
  );

/** One line about an obvious weakness of the player's team after a lost duel. Empty if there is none. */
export function duelAdvice({ gameTool, mgr_table }: GD): string {
  const { pvpOwnInfo: fought, pvpUpLoadInfo: current } = gameTool;
  if (!fought) return '';
  const unarmed = fought.pvpPlayerInfoList.filter(({ weapon_lr: [gun] }) => !gun);
  const heroes = mgr_table.getT_roleConfig();
  if (unarmed.length) return `${nameList(unarmed.map(({ id }) => heroes[id].name))}没有枪，开头只能站着`;
  return current && levelsOf(current) > levelsOf(fought) ? '大家变强了，重新上传阵容才算数' : '';
}
