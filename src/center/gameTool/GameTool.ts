import { mergeUnique } from '../../libs/tool/mergeUnique';
import { BaseData } from '../baseData';
import { eventBadges } from '../events/badges';
import { eventBadgeLegacy } from '../events/legacy';
import { offerBadges } from '../offers/badges';
import { artLoaders } from './assets';
import { bonuses, emptyBonuses } from './bonuses';
import { itemBadges } from './badges';
import { crates } from './crates';
import { formulas } from './formulas';
import { gearPieces } from './gearPieces';
import { gearRules } from './gearRules';
import { heroGrowth } from './heroGrowth';
import { heroRules } from './heroRules';
import { lineups, type PvpLineup, type PvpRival } from './lineups';
import { lists } from './lists';
import { loot } from './loot';
import { merging } from './merging';
import { modeBadges } from './modeBadges';
import { toolLegacy } from './legacy';
import { production } from './production';
import { propCrates } from './propCrates';
import { lineupValidation } from './lineupValidation';
import { rewardInfo } from './rewardInfo';
import { rewards } from './rewards';
import { skillRolls } from './skillRolls';
import { campWalks } from './campWalks';
import { skills } from './skills';
import { lineupUploads } from './lineupUploads';
import { taskBadges } from './taskBadges';

const subjects = mergeUnique({
  formulas,
  heroRules,
  gearRules,
  gearPieces,
  crates,
  bonuses,
  lineups,
  lineupUploads,
  lineupValidation,
  skills,
  skillRolls,
  /** Sort keys, level prices, party positions and ownership. */
  lists,
  loot,
  merging,
  production,
  propCrates,
  rewards,
  rewardInfo,
  itemBadges,
  heroGrowth,
  taskBadges,
  offerBadges,
  eventBadges,
  eventBadgeLegacy,
  modeBadges,
  artLoaders,
  toolLegacy,
  campWalks,
});

type Subjects = typeof subjects;

/**
 * Rules and formulas shared by the hub, screens and units. Each file in this folder covers one subject. Nothing here is
 * saved.
 */
export class GameTool extends BaseData {
  /** The heroes in the order in which the gear screen cycles through them. */
  roleChangList: { uId: number; sort: number }[] = [];

  /** Number of unequipped pieces by kind of gear and by type. */
  unwornCounts: Partial<Record<number, Record<number, number>>> = {};

  // Bonuses for every hero from the team's active cards, active props and refining
  allCardEquipInfo = emptyBonuses();
  allPropEquipInfo = emptyBonuses();
  allRefineInfo = emptyBonuses();
  /** Bonuses for owning cards: melee attack, ranged attack, defence, health. */
  zombCardGetInfo = [0, 0, 0, 0];

  // Duels: the rival, the player's uploaded line-up, and the bonuses from the collections of both sides
  pvpRivalInfo: PvpRival | null = null;
  pvpOwnInfo: PvpLineup | null = null;
  allPvPCardEquipInfo = emptyBonuses();
  allPvPPropEquipInfo = emptyBonuses();
  allPvPRefineInfo = emptyBonuses();
  allPvPOwnCardEquipInfo = emptyBonuses();
  allPvPOwnPropEquipInfo = emptyBonuses();
  allPvPOwnRefineInfo = emptyBonuses();
  /** Dummy teams for empty places in the arena and on the newcomers' ladder. */
  pvpCopyRole: PvpLineup | null = null;
  newPvpCopyRole: PvpLineup | null = null;
  /** The player's teams as uploaded to the ladders. */
  pvpUpLoadInfo: PvpLineup | null = null;
  newPvpUpLoadInfo: PvpLineup | null = null;
}

export interface GameTool extends Subjects {}

Object.assign(GameTool.prototype, subjects);
