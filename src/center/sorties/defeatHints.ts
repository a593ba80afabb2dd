import { enums, type LinkTarget } from '../../configs';
import { supplyPrice } from '../actions/shop';
import { bestCompanions, nextParty, chosenParty } from '../bestParty';
import type { GD } from '../GD';
import { GEAR_KINDS } from '../gameTool/gearPieces';

const { topValueType: item } = enums;

/** Below this part of their health people are worth a visit to the medical room. */
const HURT_RATIO = 0.95;

/** Whoever fell comes home with half of his health. */
const WEAK_RATIO = 0.6;

/** He would soon fall where a run takes a try and knows no bandages. */
export function isLeaderWeak(gd: GD): boolean {
  const { hp, maxHp } = gd.heroOf();
  return hp < maxHp * WEAK_RATIO;
}

/** What somebody who was beaten owns and hasn't made use of, or has run out of. */
export interface DefeatHint {
  link: LinkTarget;
  /** Things that wait there, where they can be counted. */
  count?: number;
  /** Somebody at home who is worth more than one of the party. */
  uid?: number;
  /** Something better than what he wears lies in his bag. */
  isNew?: boolean;
}

const totalOf = (gd: GD, ...types: (typeof item)[keyof typeof item][]): number =>
  types.reduce<number>((sum, type) => sum + gd.getTopValueNumByType(type), 0);

/** A legend at home is worth more than whoever goes along; he may have to be raised first. */
function strongerReserve(gd: GD): DefeatHint[] {
  const party = chosenParty(gd);
  const best = bestCompanions(gd);
  const uid = best.find((one) => !party.includes(one) && gd.heroOf(one).hp > 0);
  if (!uid) return [];
  if (nextParty(gd, best).includes(uid)) return [{ link: 'party', uid }];
  return gd.gameTool.isCanUpLevelByRoleId(uid) ? [{ link: 'heroes', uid }] : [];
}

/** What helps most stands first. */
export function defeatHints(gd: GD): DefeatHint[] {
  if (!gd.isDoneAllGuide()) return [];
  const { gameTool } = gd;
  const party = [0, ...chosenParty(gd)].map((uid) => gd.heroOf(uid));
  const keys = totalOf(gd, item.blueKey, item.purpleKey, item.goldKey);
  const recruitTickets = totalOf(gd, item.talkPhone);
  const isHurt = party.some(({ hp, maxHp }) => hp < maxHp * HURT_RATIO);
  // Whoever has no food left gets more there, for a few gems.
  const canEat = totalOf(gd, item.food) > 0 || totalOf(gd, item.gem) >= supplyPrice(gd, item.food);
  const canEquip = GEAR_KINDS.some((kind) => {
    const [free] = gameTool.getFreePieces(kind);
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
    ...(canEquip ? [{ link: 'gear', isNew: true } as const] : []),
    ...(gd.netData.bandage <= 0 ? [{ link: 'shop' } as const] : []),
    ...(canLevel && !canEquip ? [{ link: 'gear' } as const] : []),
    ...(recruitTickets ? [{ link: 'recruits', count: recruitTickets } as const] : []),
    ...(canTrain ? [{ link: 'heroes' } as const] : []),
  ];
}
