import { mergeUnique } from '../../libs/tool/mergeUnique';
import { BaseData } from '../baseData';
import { eventBadges } from '../events/badges';
import { eventBadgeLegacy } from '../events/legacy';
import { offerBadges } from '../offers/badges';
import { assetNames } from './assets';
import { bonuses, newTotals } from './bonuses';
import { recordBadges } from './badges';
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
import { readLineup } from './readLineup';
import { rewardInfo } from './rewardInfo';
import { rewards } from './rewards';
import { rolls } from './rolls';
import { skills } from './skills';
import { snapshots } from './snapshots';
import { steering } from './steering';
import { taskBadges } from './taskBadges';

const subjects = mergeUnique({
  formulas,
  heroRules,
  gearRules,
  gearPieces,
  crates,
  bonuses,
  lineups,
  snapshots,
  readLineup,
  skills,
  rolls,
  lists,
  loot,
  merging,
  production,
  propCrates,
  rewards,
  rewardInfo,
  recordBadges,
  heroGrowth,
  taskBadges,
  offerBadges,
  eventBadges,
  eventBadgeLegacy,
  modeBadges,
  assetNames,
  toolLegacy,
  steering,
});

type Subjects = typeof subjects;

/** Rules that the hub, screens and units share. Each subject is a file of this folder. Nothing here is saved. */
export class GameTool extends BaseData {
  /** The heroes as the gear screen steps through them. */
  roleChangList: { uId: number; sort: number }[] = [];

  /** Pieces that nobody wears, by kind of gear and by type, as they were last counted. */
  unwornCounts: Partial<Record<number, Record<number, number>>> = {};

  // What the player's collections give every hero
  allCardEquipInfo = newTotals();
  allPropEquipInfo = newTotals();
  allRefineInfo = newTotals();
  /** For owning cards: melee and ranged attack, defence, health. */
  zombCardGetInfo = [0, 0, 0, 0];

  // Duels: whom the player fights, his own line-up as the ladder knows it, and what both have collected
  pvpRivalInfo: PvpRival | null = null;
  pvpOwnInfo: PvpLineup | null = null;
  allPvPCardEquipInfo = newTotals();
  allPvPPropEquipInfo = newTotals();
  allPvPRefineInfo = newTotals();
  allPvPOwnCardEquipInfo = newTotals();
  allPvPOwnPropEquipInfo = newTotals();
  allPvPOwnRefineInfo = newTotals();
  /** Stand-ins for rivals of the ladder, and of the new players' one. */
  pvpCopyRole: PvpLineup | null = null;
  newPvpCopyRole: PvpLineup | null = null;
  /** The player's teams as they go to the ladders. */
  pvpUpLoadInfo: PvpLineup | null = null;
  newPvpUpLoadInfo: PvpLineup | null = null;
}

export interface GameTool extends Subjects {}

Object.assign(GameTool.prototype, subjects);
