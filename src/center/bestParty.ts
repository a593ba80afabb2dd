import { attackBonusIndex, defines } from '../configs';
import type { GD } from './GD';
import { PARTY_SIZE } from './gameTool/heroRules';
import { buildHero, heroBuildInput, type HeroBuildInput } from './heroBuild';

/** Somebody new must promise so many times as much as who goes along already: what has raised that one is spent. */
const LOYALTY_BONUS = 1.1;

/** What a companion can do in the hero's own gear, whatever he wears himself. */
function powerOf(gd: GD, uid: number, raised: Partial<HeroBuildInput> = {}): number {
  const { gear, chips, crystalPlan } = heroBuildInput(gd, 0);
  const input = { ...heroBuildInput(gd, uid), gear, chips, crystalPlan, ...raised };
  const { role } = buildHero(gd, input, attackBonusIndex('companion'));
  return Math.sqrt(role.atk2 * role.hp * (1 + role.def / defines.halvingDefence));
}

const companions = (gd: GD): number[] => gd.gameTool.getHeroUids().slice(1);

/** Whoever was to go along when he last chose, be he well or not. */
export const chosenParty = ({ netData }: GD): number[] => [
  ...new Set([...netData.followFriends, ...netData.loadfollowFriends]),
];

/** The most powerful first. Nobody is built twice for it: late players have forty people. */
function sortByPower(uids: readonly number[], powerOf: (uid: number) => number): number[] {
  const powers = new Map(uids.map((uid) => [uid, powerOf(uid)]));
  return [...uids].sort((a, b) => powers.get(b)! - powers.get(a)!);
}

/** The companions who are worth most in the end: when everybody has been raised as far as the first of them. */
export function bestCompanions(gd: GD): number[] {
  const uids = companions(gd);
  const party = chosenParty(gd);
  const level = Math.max(...uids.map((uid) => gd.heroOf(uid).level));
  const breakNum = Math.max(...uids.map((uid) => gd.heroOf(uid).breakNum));
  const potentialOf = (uid: number): number =>
    powerOf(gd, uid, { level, breakNum }) * (party.includes(uid) ? LOYALTY_BONUS : 1);
  return sortByPower(uids, potentialOf).slice(0, PARTY_SIZE);
}

/**
 * Who goes along now: somebody better takes his place as soon as he is as good as whoever has to leave it. Whoever fell keeps
 * his own, and comes back to it when he is well.
 */
export function nextParty(gd: GD, best = bestCompanions(gd)): number[] {
  const isWell = (uid: number): boolean => gd.heroOf(uid).hp > 0;
  const strongestFirst = (uids: number[]): number[] => sortByPower(uids, (uid) => powerOf(gd, uid));
  const party = chosenParty(gd).slice(0, PARTY_SIZE);
  for (const uid of best.filter((one) => isWell(one) && !party.includes(one))) {
    const other = strongestFirst(party.filter((one) => !best.includes(one))).at(-1);
    if (party.length < PARTY_SIZE) party.push(uid);
    else if (other !== undefined && powerOf(gd, uid) >= powerOf(gd, other)) party[party.indexOf(other)] = uid;
  }
  if (party.length === PARTY_SIZE) return party;
  const others = strongestFirst(companions(gd).filter((uid) => isWell(uid) && !party.includes(uid)));
  return [...party, ...others.slice(0, PARTY_SIZE - party.length)];
}
