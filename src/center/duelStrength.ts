import type { GD } from './GD';
import type { PvpLineup } from './gameTool/lineups';
import { computeHeroStats, fighterStatSources, type HeroBuild } from './heroBuild';

/**
 * Weight of ranged attack compared to melee attack. It is below 1 because guns are only used at the start of a duel.
 */
const GUN_WEIGHT = 0.75;
/** Factor by which each pet increases the strength of its team. */
const PET_FACTOR = 1.15;

const attackOf = ({ stats, lrWeaponInfo }: HeroBuild): number =>
  stats.atk1 + (lrWeaponInfo.id ? GUN_WEIGHT * stats.atk2 : 0);
const healthOf = ({ stats }: HeroBuild): number => stats.hp;

/**
 * Strength of a hero in a duel. Defence is ignored, because it had no influence on the winner in a test with 1,600
 * duels.
 */
export const duelStrength = (hero: HeroBuild): number => Math.sqrt(attackOf(hero) * healthOf(hero));

/**
 * Strength of an uploaded team. If a team is 10% stronger than its rival, it wins three out of four duels. If it is a
 * third stronger, it wins nearly all of them.
 */
export function lineupStrength(gd: GD, lineup: PvpLineup): number {
  const { cards, props, refining } = gd.gameTool.sumLineup(lineup);
  const { title = 0, survivalDay: day, zombCardGetInfo: ownedCardStats, petList } = lineup;
  const ofTeam = {
    teamBonuses: [cards, props, refining],
    ownedCardStats,
    title: title in gd.mgr_table.getT_roleTitleConfig() ? title : 0,
    day,
  };
  const heroes = lineup.pvpPlayerInfoList.map((fighter) =>
    computeHeroStats(gd, { ...fighterStatSources(gd, fighter, 'rival'), ...ofTeam }),
  );
  const sum = (valueOf: (hero: HeroBuild) => number): number => heroes.reduce((all, hero) => all + valueOf(hero), 0);
  return Math.sqrt(sum(attackOf) * sum(healthOf)) * PET_FACTOR ** petList.length;
}
