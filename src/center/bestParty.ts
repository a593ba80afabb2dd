import { defines } from '../configs';
import type { GD } from './GD';
import { PARTY_SIZE } from './gameTool/heroRules';
import { computeHeroStats, statSourcesOf, type StatSources } from './heroBuild';

/** A companion takes a member's place only if he can become this many times as strong: the member's levels stay behind. */
const LOYALTY_BONUS = 1.2;

/** Strength of a companion as if he wore the player's own gear, so that gear doesn't decide. */
function powerOf(gd: GD, uid: number, raised: Partial<StatSources> = {}): number {
  const { gear, chips, crystalBoard, suitSkills } = statSourcesOf(gd, 0);
  const input = { ...statSourcesOf(gd, uid), gear, chips, crystalBoard, suitSkills, ...raised };
  const { stats } = computeHeroStats(gd, input);
  return Math.sqrt(stats.atk2 * stats.hp * (1 + stats.def / defines.halvingDefence));
}

const companions = (gd: GD): number[] => gd.gameTool.getHeroUids().slice(1);

/** The party that the player chose last, also members who are down. */
export const partyWithFallen = ({ netData }: GD): number[] => [
  ...new Set([...netData.followFriends, ...netData.loadfollowFriends]),
];

/** The strongest first. Each power is worked out once: late players have forty companions. */
function sortByPower(uids: readonly number[], powerOf: (uid: number) => number): number[] {
  const powers = new Map(uids.map((uid) => [uid, powerOf(uid)]));
  return [...uids].sort((a, b) => powers.get(b)! - powers.get(a)!);
}

/**
 * The party worth raising. It differs from the player's own in one member at most, so that all gold for newcomers goes to
 * the same one. Potential counts: how strong each would be at the highest level and breakthrough among them.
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
 * The party for the next sortie: free places are filled, and the newcomer among the best companions replaces a member as
 * soon as he is the stronger one today. Nobody is replaced for being down.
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
