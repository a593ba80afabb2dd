import { defines, enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { addOnce, removeFrom } from '../hub/bags';
import { hubMixin } from '../hub/mixin';
import { parseReward } from '../gameTool/rewards';

/** The source of purchased resources in the statistics. */
export const PURCHASE_SOURCE = 3;
/** Duration of the offer with a hero of the player's choice, in milliseconds. */
const HERO_OFFER_TIME = 5 * 3_600_000;
const CLAIMS_PER_TIER = 3;

function tiersOf(product: string): number[] {
  const index = defines.threeDayGiftList.indexOf(product);
  if (index < 0) return [];
  return index === 0 ? [0, 1, 2] : [index - 1];
}

/** Gifts that are claimed over several days or steps, and the gift with a hero of the player's choice. */
export const gifts = hubMixin({
  // Three-day gift: three tiers with one reward on each of three days. The first product contains all tiers

  threeDayTiersLeft(product: string): number[] {
    return tiersOf(product).filter((tier) => !this.netData.threeDayGift.giftFlag[tier]);
  },
  /** Whether any of the product's tiers has been bought. If so, the bundle of all tiers is no longer sold. */
  isThreeDayGiftBought(product: string): boolean {
    return tiersOf(product).some((tier) => this.netData.threeDayGift.giftFlag[tier]);
  },
  /** Adds the tiers of the product that the player doesn't have yet. */
  buyThreeDayGift(product: string): void {
    const gift = this.netData.threeDayGift;
    const tiers = this.threeDayTiersLeft(product);
    if (!tiers.length) return;
    for (const tier of tiers) {
      gift.giftFlag[tier] = 1;
      gift.canGetNum[tier] = 1;
      gift.overGetNum[tier] = 0;
      gift.lastTime[tier] = this.serverTime;
    }
    this.netData.threeDayGiftGet = true;
    this.emit('onUpDateThreeDayGift');
    this.sendNetData();
  },
  /** Counts a claim of the tier. The caller credits the reward. */
  getThreeDayGift(tier: number): void {
    const { canGetNum, overGetNum } = this.netData.threeDayGift;
    if (canGetNum[tier] <= 0 || overGetNum[tier] >= CLAIMS_PER_TIER) return;
    canGetNum[tier]--;
    overGetNum[tier]++;
    this.sendNetData();
  },
  /**
   * Whether the gift's button is visible. It disappears when everything is bought and claimed. Before the opening day,
   * it is visible only if the player has claims left, today or later.
   */
  isShowThreeDayUI(): boolean {
    const { giftFlag, overGetNum } = this.netData.threeDayGift;
    if (giftFlag.some((isBought, tier) => isBought && overGetNum[tier] < CLAIMS_PER_TIER)) return true;
    return giftFlag.includes(0) && this.isFeatureOpen('threeDayGift');
  },
  setShowThreeDayGift(): void {
    this.netData.isShowThreeDayGift = true;
    this.sendNetData();
  },

  // Daily deal: cards 1 to 3 for one day, or all of them for seven days

  isDailyDealBought(product: string): boolean {
    const { isBuyAll, buyGiftList } = this.netData.dailyDealInfo;
    const card = defines.dailyDealGiftList.indexOf(product);
    return card === 0 ? isBuyAll : buyGiftList.includes(card);
  },
  buyDailyDealGift(product: string): CommonGetDt[] | null | void {
    const card = defines.dailyDealGiftList.indexOf(product);
    const deal = this.netData.dailyDealInfo;
    if (card < 0 || this.isDailyDealBought(product)) return;
    if (card === 0) deal.isBuyAll = true;
    else deal.buyGiftList.push(card);
    const received = card === 0 ? this.getRewardByProId(product) : undefined;
    this.emit('upDateDailyDealBtnStatus');
    this.sendNetData();
    return received;
  },
  /** Marks the card as claimed today. The caller credits the reward. */
  getDailyDealGift(card: number): void {
    addOnce(this.netData.dailyDealInfo.getOverReward, card);
    this.sendNetData();
  },
  /** Contents of daily deals that the player has bought but not claimed. */
  missedDailyDeals(): CommonGetDt[] {
    const { isBuyAll, buyGiftList, getOverReward } = this.netData.dailyDealInfo;
    return defines.dailyDealGiftList.flatMap((product, card) => {
      const isMissed = card > 0 && (isBuyAll || buyGiftList.includes(card)) && !getOverReward.includes(card);
      return isMissed ? this.readProduct(product) : [];
    });
  },
  /**
   * Credits purchased rewards that the player didn't claim in time. Choice boxes are saved until the player has chosen.
   */
  grantMissed(rewards: readonly CommonGetDt[]): void {
    if (!rewards.length) return;
    const isChoice = (reward: CommonGetDt): boolean => this.gameTool.isChoice(reward);
    this.showTip('昨天没领的奖励已补发');
    this.showBought(
      this.gameTool.creditRewards(
        rewards.filter((one) => !isChoice(one)),
        PURCHASE_SOURCE,
      ),
    );
    this.netData.toChoose.push(...rewards.filter(isChoice));
    this.sendNetData();
    if (this.mgr_game.gameProcess === enums.gameProcess.start) this.openChoiceBoxes();
  },
  /** Lets the player choose from the saved boxes. Called at every start until none are left. */
  openChoiceBoxes(): void {
    const { toChoose } = this.netData;
    for (const box of toChoose) {
      const isClaimable = (): boolean => toChoose.includes(box);
      this.gameTool.getCommonReward(box, () => removeFrom(toChoose, box), undefined, {
        cannotCloseChooser: true,
        isClaimable,
      });
    }
  },

  // Daily gift chain: steps that can only be claimed in order

  /** Restarts the chain if a new day has begun. */
  judgeSnakeGiftStartTime(): void {
    this.mgr_game.snakeGiftActiveDt.isInTime = this.isFeatureOpen('giftChain');
    if (!this.mgr_game.snakeGiftActiveDt.isInTime) return;
    if (this.mgr_tool.isToday(this.netData.snakeGiftInfo.lastLoginTime, this.serverTime)) return;
    this.grantMissed(this.missedGiftChainSteps());
    this.netData.snakeGiftInfo = { getNum: 0, buyGiftIdList: [0], lastLoginTime: this.serverTime };
    this.sendNetData();
  },
  missedGiftChainSteps(): CommonGetDt[] {
    const { getNum, buyGiftIdList } = this.netData.snakeGiftInfo;
    return this.mgr_game.snakeReward
      .filter(({ price, num, id }) => price > 0 && num > getNum && buyGiftIdList.includes(id))
      .flatMap(({ reward }) => reward.map(parseReward));
  },
  unLockSnakeGift(product: string): void {
    const row = defines.snakeGiftList.indexOf(product) + 1;
    if (row) addOnce(this.netData.snakeGiftInfo.buyGiftIdList, row);
    else env.error('解锁贪食蛇礼包产品id错误！：', product);
    this.emit('upDateSnakeState');
    this.sendNetData();
  },
  /** Marks the next step as claimed. */
  getSnakeReward(): void {
    this.netData.snakeGiftInfo.getNum++;
    this.sendNetData();
  },

  // Gift with a hero of the player's choice, offered for five hours

  setSelfChooseRoleID(hero: number): void {
    this.netData.curSelfChooseeRoleID = hero;
    this.sendNetData();
  },
  showSelfChooseGift(): void {
    this.netData.selfChooseRoleGift.isShow = true;
    this.sendNetData();
  },
  /** Remaining time of the offer, or null if it has ended. */
  heroOfferTimeLeft(): string | null {
    const { startTime, getState } = this.netData.selfChooseRoleGift;
    const left = startTime + HERO_OFFER_TIME - this.serverTime;
    return left > 0 && !getState ? this.mgr_tool.setContinuedTime4(left) : null;
  },
  /** Ends the offer. */
  changeSelfChooseGiftState(): void {
    this.netData.selfChooseRoleGift.isInTime = false;
    this.sendNetData();
  },
  /** Marks the gift as bought, which ends the offer. */
  getSelfChooseGift(): void {
    this.netData.selfChooseRoleGift.getState = true;
    this.changeSelfChooseGiftState();
  },
  /**
   * Saves which hero an order is for, because the player may select another one or switch devices before it is
   * delivered.
   */
  noteOrderedHero(gameOrder: string): void {
    this.netData.selfChooseRoleGift.ordered[gameOrder] = this.netData.curSelfChooseeRoleID;
    this.saveAtOnce(() => {});
  },
  /** Credits the gift with the hero that belongs to the order, and returns the rewards. */
  getSelfChooseGitReward(gameOrder?: string | null): CommonGetDt[] {
    const { item, role } = enums.commonType;
    const { ordered } = this.netData.selfChooseRoleGift;
    const chosen = ordered[gameOrder ?? ''] ?? this.netData.curSelfChooseeRoleID;
    delete ordered[gameOrder ?? ''];
    const items = defines.selfChooseItemId.map((id, i): CommonGetDt => {
      return { cType: item, cId: id, cNum: defines.selfChooseItemNum[i] };
    });
    const hero = { cType: role, cId: chosen, cNum: 1 };
    const received = this.gameTool.creditRewards([...items, hero]);
    this.emit('onSelfChooseGiftReward', received);
    this.emit('upDateSelfChooseGiftBtnShow');
    return received;
  },
});
