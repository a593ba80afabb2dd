import { defines, type EquipType } from '../../configs';
import { partyWithFallen } from '../bestParty';
import { GEAR_KINDS } from '../gameTool/gearPieces';
import { DAY, rewardState, type MonthCardState, type OffersRecord } from '../record';
import type { TrackReward, TrackStep } from '../rewardTracks';
import { addOnce } from '../hub/bags';
import { hubMixin } from '../hub/mixin';

/** First game day with a badge for the weapon discounts. The badge disappears when the player views them. */
export const GEAR_DISCOUNT_BADGE_DAY = 25;
/** Number of days after which the weapons and chips on the discount screen change. The other gifts stay the same. */
export const DISCOUNT_DAYS = 3;

/** The highest quality of discounted gear (gold). */
const FINEST_DISCOUNTED_QUALITY = 5;

/** Number of days on which the month cards pay out, including the day of purchase. */
export const CARD_DAYS = { normal: 7, super: 30 };

export const FUND_STEPS = 20;
/**
 * The special fund, whose milestones count sorties and sweeps that cost oil. The milestones of funds 1 to 3 are game
 * days. Each fund has two tracks, which are sold separately.
 */
export const SPECIAL_FUND = 4;

type Fund = keyof OffersRecord['isGrowthFundBuy'];
type Claims = keyof OffersRecord['growthGetTarget'];

/** Tracks 1 to 6, two per fund. Tracks 7 and 8 belong to the special fund. */
const TRACKS: readonly (readonly [Fund, Claims])[] = [
  ['normalGrowthFund', 'normalGrowthLevel'],
  ['highGrowthFund', 'highGrowthLevel'],
  ['normalGrowthFund2', 'normalGrowthLevel2'],
  ['highGrowthFund2', 'highGrowthLevel2'],
  ['normalGrowthFund3', 'normalGrowthLevel3'],
  ['highGrowthFund3', 'highGrowthLevel3'],
];
const SPECIAL_TRACKS: Record<number, 'normal' | 'high'> = { 7: 'normal', 8: 'high' };

/** Funds, month cards and rotating discounts. */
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
  /** The milestones of a fund (1 to 4). `free` contains the cheaper track, because funds have no free one. */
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
  /** Called when the player has viewed the new fund. */
  getGrowRed(): void {
    this.netData.growthHighRed = true;
    this.sendNetData();
  },
  setShowSpecialFund(): void {
    this.netData.isSpecialFundBuy.isShow = true;
    this.sendNetData();
  },

  // Month cards: 7 days, 30 days, permanent

  getNormalMonthCard(): void {
    this.buyCard(this.netData.normalMonthCard, CARD_DAYS.normal);
  },
  getSuperMonthCard(): void {
    this.buyCard(this.netData.superMonthCard, CARD_DAYS.super);
  },
  getEntrnalCard(): void {
    this.buyCard(this.netData.eternityCard, 0);
  },
  /** The month cards in this order: 7 days, 30 days, permanent. */
  monthCards(): MonthCardState[] {
    const { normalMonthCard, superMonthCard, eternityCard } = this.netData;
    return [normalMonthCard, superMonthCard, eternityCard];
  },
  /** Number of days after today on which the card still pays out. */
  cardDaysLeft(index: number): number {
    const days = [CARD_DAYS.normal, CARD_DAYS.super, 0][index];
    return days - this.mgr_tool.costDay(this.monthCards()[index].getRecord, this.serverTime) - 1;
  },
  /** Starts a card, or extends it if it is still active. */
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

  // Discount gifts: each slot has a daily limit

  upDateDiscountGift(slot: number): void {
    const { discountGift } = this.netData;
    discountGift[slot] = (discountGift[slot] ?? 0) + 1;
    this.sendNetData();
  },
  /** The product that a slot currently sells. Slots like "weapon_1" rotate through several products. */
  discountedProduct(slot: string): string {
    const { discountWeaponIndex, discountSlugIndex } = this.mgr_game;
    const [kind, list] = slot.split('_');
    if (!list) return slot;
    return kind === 'weapon'
      ? defines.discountGiftWeaponList[Number(list) - 1][discountWeaponIndex]
      : defines.discountGiftSlugList[Number(list) - 1][discountSlugIndex];
  },
  /**
   * Whether the whole party already wears better gear than the product contains. Always false for gear of the best
   * quality on offer.
   */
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
  /** Time until the rotating gifts change. */
  discountListTime(): string {
    const passed = this.mgr_tool.costDay(defines.discountStartTime, this.serverTime);
    return this.timeLeftOfDays(DISCOUNT_DAYS - (passed % DISCOUNT_DAYS));
  },
});
