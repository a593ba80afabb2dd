import { rowOf, statOf } from '../../content/gear/piece-stats';
import { playerInfo, roleQualityInfo } from '../../content/heroes/heroes';
import type { PvpLineup, LineupFighter } from '../../src/center/gameTool/lineups';
import { defines } from '../../src/configs';

/** A hero's ranged attack, health and defence with gun, armour and helmet, without the bonuses of his camp. */
function fighterStrength({ id, level, curQuality, curStar, ...equipment }: LineupFighter): number {
  const hero = playerInfo.rows[id];
  const qualityFactors = roleQualityInfo.rows[curQuality];
  const heroStat = (stat: 'hp' | 'atk2' | 'def', factor: 'hp' | 'lrAtk' | 'def'): number =>
    hero[stat][level - 1] * qualityFactors[factor][hero.quality - 1][curStar - 1];
  const gear = (piece: readonly [number, number], letter: string, stat: string): number => {
    const code = `${letter}_${piece[0]}`;
    return piece[0] && rowOf(code) ? statOf(code, piece[1], stat) : 0;
  };
  const attack = heroStat('atk2', 'lrAtk') + gear(equipment.weapon_lr, 'w', 'atk');
  const health = heroStat('hp', 'hp') + gear(equipment.armor, 'a', 'hp') + gear(equipment.helmet, 'h', 'hp');
  const defence = heroStat('def', 'def') + gear(equipment.armor, 'a', 'def') + gear(equipment.helmet, 'h', 'def');
  return Math.sqrt(attack * health * (1 + defence / defines.halvingDefence));
}

/** How strong a team is, roughly: decides the bots' fights. 0 for what can't be read. */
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
