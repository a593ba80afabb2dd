import { defines, enums } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt } from '../../libs/payloads';
import { addOnce, removeFrom } from '../hub/bags';
import { hubMixin } from '../hub/mixin';
import { parseReward } from '../gameTool/rewards';

/** Where purchases are named as the source of a resource. */
export const PURCHASE_SOURCE = 3;
/** For how long a hero of one's choice is on offer. */
const CHOICE_TIME = 5 * 3_600_000;
/** Claims of each tier. */
const CLAIMS_PER_TIER = 3;

function tiersOf(product: string): number[] {
  const index = defines.threeDayGiftList.indexOf(product);
  if (index < 0) return [];
  return index === 0 ? [0, 1, 2] : [index - 1];
}

/** Offers that go on after they were bought. */
export const gifts = hubMixin({
  // Three tiers, each with a reward on three days. The first product is all of them

  threeDayTiersLeft(product: string): number[] {
    return tiersOf(product).filter((tier) => !this.netData.threeDayGift.giftFlag[tier]);
  },
  /** All of them are only sold to who has none yet. */
  isThreeDayGiftBought(product: string): boolean {
    return tiersOf(product).some((tier) => this.netData.threeDayGift.giftFlag[tier]);
  },
  /** Those of its tiers that are still missing. */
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
  getThreeDayGift(tier: number): void {
    const { canGetNum, overGetNum } = this.netData.threeDayGift;
    if (canGetNum[tier] <= 0 || overGetNum[tier] >= CLAIMS_PER_TIER) return;
    canGetNum[tier]--;
    overGetNum[tier]++;
    this.sendNetData();
  },
  /** Until everything is bought and claimed; before its day only for who has something to claim. */
  isShowThreeDayUI(): boolean {
    const { giftFlag, overGetNum } = this.netData.threeDayGift;
    if (giftFlag.some((isBought, tier) => isBought && overGetNum[tier] < CLAIMS_PER_TIER)) return true;
    return giftFlag.includes(0) && this.isGateOpen('threeDayGift');
  },
  setShowThreeDayGift(): void {
    this.netData.isShowThreeDayGift = true;
    this.sendNetData();
  },

  // Daily deal: cards 1 to 3 for a day, or all of them for seven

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
    const got = card === 0 ? this.getRewardByProId(product) : undefined;
    this.emit('upDateDailyDealBtnStatus');
    this.sendNetData();
    return got;
  },
  getDailyDealGift(card: number): void {
    addOnce(this.netData.dailyDealInfo.getOverReward, card);
    this.sendNetData();
  },
  /** Cards that were paid for and not claimed. */
  missedDailyCards(): CommonGetDt[] {
    const { isBuyAll, buyGiftList, getOverReward } = this.netData.dailyDealInfo;
    return defines.dailyDealGiftList.flatMap((product, card) => {
      const isMissed = card > 0 && (isBuyAll || buyGiftList.includes(card)) && !getOverReward.includes(card);
      return isMissed ? this.readProduct(product) : [];
    });
  },
  /** The day on which it could be claimed is over: what was paid for comes all the same. */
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
    if (this.mgr_game.gameProcess === enums.gameProcess.start) this.askToChoose();
  },
  /** He is asked in every game, until he has chosen. */
  askToChoose(): void {
    const { toChoose } = this.netData;
    for (const box of toChoose) {
      const isOpen = (): boolean => toChoose.includes(box);
      this.gameTool.getCommonReward(box, () => removeFrom(toChoose, box), undefined, { isFinal: true, isOpen });
    }
  },

  // The snake's chain of gifts, one after the other

  /** It begins anew every day. */
  judgeSnakeGiftStartTime(): void {
    this.mgr_game.snakeGiftActiveDt.isInTime = this.isGateOpen('snakeGift');
    if (!this.mgr_game.snakeGiftActiveDt.isInTime) return;
    if (this.mgr_tool.isToday(this.netData.snakeGiftInfo.lastLoginTime, this.serverTime)) return;
    this.grantMissed(this.missedSnakeSteps());
    this.netData.snakeGiftInfo = { getNum: 0, buyGiftIdList: [0], lastLoginTime: this.serverTime };
    this.sendNetData();
  },
  missedSnakeSteps(): CommonGetDt[] {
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
  getSnakeReward(): void {
    this.netData.snakeGiftInfo.getNum++;
    this.sendNetData();
  },

  // A hero of one's choice, for five hours

  setSelfChooseRoleID(hero: number): void {
    this.netData.curSelfChooseeRoleID = hero;
    this.sendNetData();
  },
  showSelfChooseGift(): void {
    this.netData.selfChooseRoleGift.isShow = true;
    this.sendNetData();
  },
  /** For how long it is still on offer; null when it is over. */
  choiceTimeLeft(): string | null {
    const { startTime, getState } = this.netData.selfChooseRoleGift;
    const left = startTime + CHOICE_TIME - this.serverTime;
    return left > 0 && !getState ? this.mgr_tool.setContinuedTime4(left) : null;
  },
  /** The time is up, or it was bought. */
  changeSelfChooseGiftState(): void {
    this.netData.selfChooseRoleGift.isInTime = false;
    this.sendNetData();
  },
  getSelfChooseGift(): void {
    this.netData.selfChooseRoleGift.getState = true;
    this.changeSelfChooseGiftState();
  },
  /** Who pays for a hero gets that one, whomever he looks at until the order is delivered; on another phone, too. */
  orderHero(gameOrder: string): void {
    this.netData.selfChooseRoleGift.ordered[gameOrder] = this.netData.curSelfChooseeRoleID;
    this.saveAtOnce(() => {});
  },
  getSelfChooseGitReward(gameOrder?: string | null): CommonGetDt[] {
    const { item, role } = enums.commonType;
    const { ordered } = this.netData.selfChooseRoleGift;
    const chosen = ordered[gameOrder ?? ''] ?? this.netData.curSelfChooseeRoleID;
    delete ordered[gameOrder ?? ''];
    const items = defines.selfChooseItemId.map((id, i): CommonGetDt => {
      return { cType: item, cId: id, cNum: defines.selfChooseItemNum[i] };
    });
    const hero = { cType: role, cId: chosen, cNum: 1 };
    const got = this.gameTool.creditRewards([...items, hero]);
    this.emit('onSelfChooseGiftReward', got);
    this.emit('upDateSelfChooseGiftBtnShow');
    return got;
  },
});
