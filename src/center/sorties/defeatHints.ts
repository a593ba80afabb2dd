import { enums, type LinkTarget } from '../../configs';
import { supplyPrice } from '../actions/shop';
import { bestCompanions, recommendedParty, partyWithFallen } from '../bestParty';
import type { GD } from '../GD';
import { GEAR_KINDS } from '../gameTool/gearPieces';

const { topValueType: item } = enums;

/** Heroes below this fraction of their maximum health are worth healing. */
const HURT_RATIO = 0.95;

/**
 * Heroes below this fraction of their maximum health count as wounded. This includes the player's hero after a defeat,
 * because he is revived with half of his maximum health.
 */
const WOUNDED_RATIO = 0.6;

/** Whether the player should heal his hero before a run that uses an attempt and doesn't allow bandages. */
export function isPlayerHeroWounded(gd: GD): boolean {
  const { hp, maxHp } = gd.heroOf();
  return hp < maxHp * WOUNDED_RATIO;
}

/** A suggestion after a defeat: unused resources or something that has run out. */
export interface DefeatHint {
  link: LinkTarget;
  /** Number of unused items that the player can spend at `link`. */
  count?: number;
  /** A companion at home who is stronger than a member of the party, or could become stronger with a level-up. */
  uid?: number;
  /** Whether the bag contains better gear than the hero wears. */
  hasBetterGear?: boolean;
}

const totalOf = (gd: GD, ...types: (typeof item)[keyof typeof item][]): number =>
  types.reduce<number>((sum, type) => sum + gd.getTopValueNumByType(type), 0);

/** A companion at home who could replace a weaker member of the party, either now or after a level-up. */
function strongerReserve(gd: GD): DefeatHint[] {
  const party = partyWithFallen(gd);
  const best = bestCompanions(gd);
  const uid = best.find((one) => !party.includes(one) && gd.heroOf(one).hp > 0);
  if (!uid) return [];
  if (recommendedParty(gd, best).includes(uid)) return [{ link: 'party', uid }];
  return gd.gameTool.isCanUpLevelByRoleId(uid) ? [{ link: 'heroes', uid }] : [];
}

/** Returns hints after a defeat, most helpful first. */
export function defeatHints(gd: GD): DefeatHint[] {
  if (!gd.isDoneAllGuide()) return [];
  const { gameTool } = gd;
  const party = [0, ...partyWithFallen(gd)].map((uid) => gd.heroOf(uid));
  const keys = totalOf(gd, item.blueKey, item.purpleKey, item.goldKey);
  const recruitTickets = totalOf(gd, item.talkPhone);
  const isHurt = party.some(({ hp, maxHp }) => hp < maxHp * HURT_RATIO);
  // The medical room also sells food for gems.
  const canEat = totalOf(gd, item.food) > 0 || totalOf(gd, item.gem) >= supplyPrice(gd, item.food);
  const canEquip = GEAR_KINDS.some((kind) => {
    const [free] = gameTool.getUnwornPieces(kind);
    return !!free && gameTool.isBetterFor(0, kind, free.key);
  });
  const canLevel = party.some((hero) => gameTool.isCanUpLevelEquipRole(hero));
  const better = strongerReserve(gd);
  const canTrain =
    better[0]?.link !== 'heroes' && gameTool.getHeroUids().some((uid) => gameTool.isCanUpLevelByRoleId(uid));
  return [
    ...(keys ? [{ link: 'crates', count: keys } as const] : []),
    ...(isHurt && canEat ? [{ link: 'medical' } as const] : []),
    ...better,
    ...(canEquip ? [{ link: 'gear', hasBetterGear: true } as const] : []),
    ...(gd.netData.bandage <= 0 ? [{ link: 'shop' } as const] : []),
    ...(canLevel && !canEquip ? [{ link: 'gear' } as const] : []),
    ...(recruitTickets ? [{ link: 'recruits', count: recruitTickets } as const] : []),
    ...(canTrain ? [{ link: 'heroes' } as const] : []),
  ];
}
