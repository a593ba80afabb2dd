import { defines } from '../configs';
import type { GD } from './GD';
import { PARTY_SIZE } from './gameTool/heroRules';
import { computeHeroStats, statSourcesOf, type StatSources } from './heroBuild';

/**
 * A newcomer replaces a member only if he can become this many times as strong: what was spent on the member is lost.
 */
const LOYALTY_BONUS = 1.1;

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

/** The companions who would be the strongest if all were raised to the highest level and breakthrough among them. */
export function bestCompanions(gd: GD): number[] {
  const uids = companions(gd);
  const party = partyWithFallen(gd);
  const level = Math.max(...uids.map((uid) => gd.heroOf(uid).level));
  const breakNum = Math.max(...uids.map((uid) => gd.heroOf(uid).breakNum));
  const potentialOf = (uid: number): number =>
    powerOf(gd, uid, { level, breakNum }) * (party.includes(uid) ? LOYALTY_BONUS : 1);
  return sortByPower(uids, potentialOf).slice(0, PARTY_SIZE);
}

/**
 * The party for the next sortie. One of the best companions replaces a member as soon as he is at least as strong now.
 * Nobody is replaced for being down.
 */
export function recommendedParty(gd: GD, best = bestCompanions(gd)): number[] {
  const isWell = (uid: number): boolean => gd.heroOf(uid).hp > 0;
  const strongestFirst = (uids: number[]): number[] => sortByPower(uids, (uid) => powerOf(gd, uid));
  const party = partyWithFallen(gd).slice(0, PARTY_SIZE);
  for (const uid of best.filter((one) => isWell(one) && !party.includes(one))) {
    const other = strongestFirst(party.filter((one) => !best.includes(one))).at(-1);
    if (party.length < PARTY_SIZE) party.push(uid);
    else if (other !== undefined && powerOf(gd, uid) >= powerOf(gd, other)) party[party.indexOf(other)] = uid;
  }
  if (party.length === PARTY_SIZE) return party;
  const others = strongestFirst(companions(gd).filter((uid) => isWell(uid) && !party.includes(uid)));
  return [...party, ...others.slice(0, PARTY_SIZE - party.length)];
}
