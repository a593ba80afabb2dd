import type { GD } from './GD';
import type { PvpLineup } from './gameTool/lineups';
import { computeHeroStats, fighterStatSources, type HeroBuild } from './heroBuild';

/** What a shot counts beside a blow: guns are fired only at first. */
const GUN_WEIGHT = 0.75;
/** By so much a pet makes its team stronger. */
const PET_FACTOR = 1.15;

const attackOf = ({ stats, lrWeaponInfo }: HeroBuild): number =>
  stats.atk1 + (lrWeaponInfo.id ? GUN_WEIGHT * stats.atk2 : 0);
const healthOf = ({ stats }: HeroBuild): number => stats.hp;

/** What a hero is worth in a duel. In 1,600 duels defence told nothing about who won. */
export const duelStrength = (hero: HeroBuild): number => Math.sqrt(attackOf(hero) * healthOf(hero));

/** How strong an uploaded team is: with a tenth more it wins three of four duels, with a third more nearly all. */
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
