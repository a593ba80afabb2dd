import { defines, type EquipType } from '../../configs';
import { partyWithFallen } from '../bestParty';
import { GEAR_KINDS } from '../gameTool/gearPieces';
import { DAY, rewardState, type MonthCardState, type OffersRecord } from '../record';
import type { TrackReward, TrackStep } from '../rewardTracks';
import { addOnce } from '../hub/bags';
import { hubMixin } from '../hub/mixin';

/** Game day from which the weapon discounts have a badge until they were looked at. */
export const GEAR_DISCOUNT_BADGE_DAY = 25;
/** Days after which the discount screen has other weapons and chips; the rest of its gifts stays. */
export const DISCOUNT_DAYS = 3;

/** Gold gear. */
const FINEST_DISCOUNTED_QUALITY = 5;

/** Days on which the month cards pay, including the day of purchase. */
export const CARD_DAYS = { normal: 7, super: 30 };

/** Milestones of a fund. */
export const FUND_STEPS = 20;
/**
 * Funds 1 to 3 pay by game days, this one by how often the player has spent oil, for sorties and sweeps. Each fund has
 * two tracks, which are sold separately.
 */
export const SPECIAL_FUND = 4;

type Fund = keyof OffersRecord['isGrowthFundBuy'];
type Claims = keyof OffersRecord['growthGetTarget'];

/** Tracks 1 to 6, two a fund; 7 and 8 are those of the special one. */
const TRACKS: readonly (readonly [Fund, Claims])[] = [
  ['normalGrowthFund', 'normalGrowthLevel'],
  ['highGrowthFund', 'highGrowthLevel'],
  ['normalGrowthFund2', 'normalGrowthLevel2'],
  ['highGrowthFund2', 'highGrowthLevel2'],
  ['normalGrowthFund3', 'normalGrowthLevel3'],
  ['highGrowthFund3', 'highGrowthLevel3'],
];
const SPECIAL_TRACKS: Record<number, 'normal' | 'high'> = { 7: 'normal', 8: 'high' };

/** Funds and month cards, and the changing discounts. */
export const funds = hubMixin({
  buyGrowthFund(fundTrack: number): void {
    const growth = TRACKS[fundTrack - 1];
    if (growth) this.netData.isGrowthFundBuy[growth[0]] = true;
    else if (SPECIAL_TRACKS[fundTrack]) this.netData.isSpecialFundBuy[SPECIAL_TRACKS[fundTrack]] = true;
    this.sendNetData();
  },
  isFundTrackBought(fundTrack: number): boolean {
    const growth = TRACKS[fundTrack - 1];
    return growth ? this.netData.isGrowthFundBuy[growth[0]] : this.netData.isSpecialFundBuy[SPECIAL_TRACKS[fundTrack]];
  },
  /** Milestones of fund 1 to 4. Its cheaper track takes the place of the free one. */
  fundSteps(fund: number): TrackStep[] {
    const suffix = (['', 2, 3, 4] as const)[fund - 1];
    const reached = fund === SPECIAL_FUND ? this.netData.specialFundOil : this.mgr_game.curDay;
    return Object.values(this.mgr_table.getT_growthRewardConfig()).map((row) => {
      const goal = row[`normalReward${suffix}`][3];
      const isReached = goal <= reached;
      const trackReward = (fundTrack: number, [cType, cId, cNum]: readonly number[]): TrackReward => {
        const isClaimed = this.fundTrackClaims(fundTrack).includes(goal);
        const bought = isClaimed ? rewardState.claimed : isReached ? rewardState.claimable : rewardState.locked;
        return {
          reward: { cType, cId, cNum },
          state: this.isFundTrackBought(fundTrack) ? bought : rewardState.notBought,
        };
      };
      return {
        goal,
        isReached,
        free: [trackReward(2 * fund - 1, row[`normalReward${suffix}`])],
        paid: [trackReward(2 * fund, row[`highReward${suffix}`])],
      };
    });
  },
  fundTrackClaims(fundTrack: number): readonly number[] {
    const growth = TRACKS[fundTrack - 1];
    return growth
      ? this.netData.growthGetTarget[growth[1]]
      : this.netData.specialFundGetTarget[SPECIAL_TRACKS[fundTrack]];
  },
  /** Marks a milestone as claimed. */
  getGrowthLevel(fundTrack: number, milestone: number): void {
    const { growthGetTarget, specialFundGetTarget } = this.netData;
    const growth = TRACKS[fundTrack - 1];
    if (growth) addOnce(growthGetTarget[growth[1]], milestone);
    else if (SPECIAL_TRACKS[fundTrack]) addOnce(specialFundGetTarget[SPECIAL_TRACKS[fundTrack]], milestone);
    this.sendNetData();
  },
  /** The player has looked at the new fund. */
  getGrowRed(): void {
    this.netData.growthHighRed = true;
    this.sendNetData();
  },
  setShowSpecialFund(): void {
    this.netData.isSpecialFundBuy.isShow = true;
    this.sendNetData();
  },

  // Month cards: for 7 days, for 30, permanent

  getNormalMonthCard(): void {
    this.buyCard(this.netData.normalMonthCard, CARD_DAYS.normal);
  },
  getSuperMonthCard(): void {
    this.buyCard(this.netData.superMonthCard, CARD_DAYS.super);
  },
  getEntrnalCard(): void {
    this.buyCard(this.netData.eternityCard, 0);
  },
  /** For 7 days, for 30, permanent. */
  monthCards(): MonthCardState[] {
    const { normalMonthCard, superMonthCard, eternityCard } = this.netData;
    return [normalMonthCard, superMonthCard, eternityCard];
  },
  /** Days after today on which the card still pays. */
  cardDaysLeft(index: number): number {
    const days = [CARD_DAYS.normal, CARD_DAYS.super, 0][index];
    return days - this.mgr_tool.costDay(this.monthCards()[index].getRecord, this.serverTime) - 1;
  },
  /** Starts a card, or extends one that is still running. */
  buyCard(card: MonthCardState, days: number): void {
    const now = this.serverTime;
    card.getRecord = card.getState ? Math.max(now, card.getRecord + days * DAY) : now;
    card.getState = true;
    this.sendNetData();
  },
  claimCard(card: MonthCardState): void {
    card.isGet = true;
    card.lastRecord = this.serverTime;
    this.sendNetData();
  },

  // Discount gifts: each slot has a limit per day

  upDateDiscountGift(slot: number): void {
    const { discountGift } = this.netData;
    discountGift[slot] = (discountGift[slot] ?? 0) + 1;
    this.sendNetData();
  },
  /** The product that a slot sells now. Slots like "weapon_1" alternate between several. */
  discountedProduct(slot: string): string {
    const { discountWeaponIndex, discountSlugIndex } = this.mgr_game;
    const [kind, list] = slot.split('_');
    if (!list) return slot;
    return kind === 'weapon'
      ? defines.discountGiftWeaponList[Number(list) - 1][discountWeaponIndex]
      : defines.discountGiftSlugList[Number(list) - 1][discountSlugIndex];
  },
  /** It brings gear below the finest on offer, and the whole party wears something better there already. */
  isDiscountOutgrown(product: string): boolean {
    const { gameTool } = this;
    const party = [0, ...partyWithFallen(this)];
    return this.readProduct(product).some(({ cType, cId }) => {
      const place = (GEAR_KINDS as readonly number[]).indexOf(cType);
      if (place < 0) return false;
      const { quality } = gameTool.getGearRow(cType as EquipType, cId)!;
      if (quality >= FINEST_DISCOUNTED_QUALITY) return false;
      return party.every((uid) => {
        const worn = gameTool.levelInfoOf(GEAR_KINDS[place], gameTool.getHeroGearKeys(uid)[place]);
        return !!worn && worn.quality > quality;
      });
    });
  },
  /** Time until the alternating gifts change. */
  discountListTime(): string {
    const passed = this.mgr_tool.costDay(defines.discountStartTime, this.serverTime);
    return this.timeLeftOfDays(DISCOUNT_DAYS - (passed % DISCOUNT_DAYS));
  },
});
