import { defines } from '../configs';
import type { GD } from './GD';
import { PARTY_SIZE } from './gameTool/heroRules';
import { computeHeroStats, statSourcesOf, type StatSources } from './heroBuild';

/**
 * A newcomer replaces a party member only if his potential is higher by more than this factor. A smaller advantage
 * isn't worth losing the levels that the member already has.
 */
const LOYALTY_BONUS = 1.2;

/**
 * Returns the strength of a companion. It is calculated with the gear of the player's hero, so that gear doesn't affect
 * comparisons.
 */
function powerOf(gd: GD, uid: number, raised: Partial<StatSources> = {}): number {
  const { gear, chips, crystalBoard, suitSkills } = statSourcesOf(gd, 0);
  const input = { ...statSourcesOf(gd, uid), gear, chips, crystalBoard, suitSkills, ...raised };
  const { stats } = computeHeroStats(gd, input);
  return Math.sqrt(stats.atk2 * stats.hp * (1 + stats.def / defines.halvingDefence));
}

const companions = (gd: GD): number[] => gd.gameTool.getHeroUids().slice(1);

/** The party that the player last chose, including fallen members. */
export const partyWithFallen = ({ netData }: GD): number[] => [
  ...new Set([...netData.followFriends, ...netData.loadfollowFriends]),
];

/**
 * Sorts companions by power, strongest first. Each power is calculated only once, because players can have forty
 * companions.
 */
function sortByPower(uids: readonly number[], powerOf: (uid: number) => number): number[] {
  const powers = new Map(uids.map((uid) => [uid, powerOf(uid)]));
  return [...uids].sort((a, b) => powers.get(b)! - powers.get(a)!);
}

/**
 * Returns the party that is worth levelling up. At most one current member is replaced, so that all gold for newcomers
 * is spent on the same companion. Companions are compared by potential: the strength they would have if all were raised
 * to the highest level and breakthrough among them.
 */
export function bestCompanions(gd: GD): number[] {
  const uids = companions(gd);
  const level = Math.max(...uids.map((uid) => gd.heroOf(uid).level));
  const breakNum = Math.max(...uids.map((uid) => gd.heroOf(uid).breakNum));
  const potentialOf = (uid: number): number => powerOf(gd, uid, { level, breakNum });
  const ranking = sortByPower(uids, potentialOf);
  const own = partyWithFallen(gd);
  const party = ranking.filter((uid) => own.includes(uid)).slice(0, PARTY_SIZE);
  const reserves = ranking.filter((uid) => !own.includes(uid));
  if (party.length < PARTY_SIZE) return [...party, ...reserves.slice(0, PARTY_SIZE - party.length)];
  const [newcomer] = reserves;
  const weakest = party[party.length - 1];
  const isWorthIt = newcomer !== undefined && potentialOf(newcomer) > LOYALTY_BONUS * potentialOf(weakest);
  return isWorthIt ? [...party.slice(0, -1), newcomer] : party;
}

/**
 * Returns the party for the next sortie. Free positions are filled. If there are none, a newcomer from `best` replaces
 * a member who isn't in `best`, as soon as the newcomer is stronger. Fallen members still count as members.
 */
export function recommendedParty(gd: GD, best = bestCompanions(gd)): number[] {
  const party = partyWithFallen(gd).slice(0, PARTY_SIZE);
  const canJoin = (uid: number): boolean => gd.heroOf(uid).hp > 0 && !party.includes(uid);
  const newcomers = best.filter(canJoin);
  if (party.length < PARTY_SIZE) {
    const others = companions(gd).filter((uid) => canJoin(uid) && !newcomers.includes(uid));
    const reserves = [...newcomers, ...sortByPower(others, (uid) => powerOf(gd, uid))];
    return [...party, ...reserves.slice(0, PARTY_SIZE - party.length)];
  }
  const [newcomer] = newcomers;
  const leaving = party.find((uid) => !best.includes(uid));
  if (newcomer === undefined || leaving === undefined || powerOf(gd, newcomer) <= powerOf(gd, leaving)) return party;
  return party.map((uid) => (uid === leaving ? newcomer : uid));
}
