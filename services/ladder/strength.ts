import { rowOf, statOf } from '../../content/gear/piece-stats';
import { playerInfo, roleQualityInfo } from '../../content/heroes/heroes';
import type { PvpLineup, PvpPlayerInfo } from '../../src/center/gameTool/lineups';
import { defines } from '../../src/configs';

/** A hero's attack and health with his gear, without the bonuses of his camp. */
function fighterStrength({ id, level, curQuality, curStar, ...worn }: PvpPlayerInfo): number {
  const hero = playerInfo.rows[id];
  const born = roleQualityInfo.rows[curQuality];
  const grown = (stat: 'hp' | 'atk2' | 'def', factor: 'hp' | 'lrAtk' | 'def'): number =>
    hero[stat][level - 1] * born[factor][hero.quality - 1][curStar - 1];
  const gear = (piece: readonly [number, number], letter: string, stat: string): number => {
    const code = `${letter}_${piece[0]}`;
    return piece[0] && rowOf(code) ? statOf(code, piece[1], stat) : 0;
  };
  const attack = grown('atk2', 'lrAtk') + gear(worn.weapon_lr, 'w', 'atk');
  const life = grown('hp', 'hp') + gear(worn.armor, 'a', 'hp') + gear(worn.helmet, 'h', 'hp');
  const guard = grown('def', 'def') + gear(worn.armor, 'a', 'def') + gear(worn.helmet, 'h', 'def');
  return Math.sqrt(attack * life * (1 + guard / defines.halvingDefence));
}

/** How strong a team is: enough to say who wins where nobody watches. 0 for what can't be read. */
export function strengthOf(data: string | PvpLineup): number {
  try {
    const team = (typeof data === 'string' ? JSON.parse(data) : data) as PvpLineup;
    const sum = team.pvpPlayerInfoList.reduce((all, hero) => all + fighterStrength(hero), 0);
    return Number.isFinite(sum) ? sum : 0;
  } catch {
    return 0;
  }
}

/** The odds of the first against the second. Twice as strong is nearly sure. */
export const oddsOf = (one: number, other: number): number => (one ? one ** 4 / (one ** 4 + other ** 4) : 0);
