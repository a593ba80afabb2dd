import { enums } from '../../configs';
import { hubMixin, bindId } from '../hub/mixin';
import { toolMixin } from '../gameTool/mixin';
import { eventBadges } from './badges';
import { events } from './events';
import { drawEvents } from './drawEvents';

/** Nobody calls these: other names for what `events` does, one event each. */
export const eventLegacy = hubMixin({
  initOpenBoxTwo: bindId('keyDraw', drawEvents.initDrawEvent),
  initOpenBoxTwoReward: bindId('keyDraw', drawEvents.initDrawEvent),
  selectOpenBoxTwoReward: bindId('keyDraw', drawEvents.drawFromEvent),

  turnTableTime: bindId('turnTable', events.eventTimeLeft),
  activeOpenBoxTwoTime: bindId('keyDraw', events.eventTimeLeft),
  activeOpenBlindBoxTime: bindId('blindBox', events.eventTimeLeft),
  activeTime: bindId('openBox', events.eventTimeLeft),
  returnStart: bindId('celebration', events.eventTimeLeft),

  addTurnTableTaskRecord: bindId('turnTable', events.countEventTask),
  addBlindBoxTaskRecord: bindId('keyDraw', events.countEventTask),
  addBlindBox2TaskRecord: bindId('blindBox', events.countEventTask),
  addCelebrationTaskRecord: bindId('celebration', events.countEventTask),
  getTurnTableTaskReward: bindId('turnTable', events.markEventTask),
  getBlindBoxTaskReward: bindId('keyDraw', events.markEventTask),
  getBlindBoxTaskReward2: bindId('blindBox', events.markEventTask),
  getCelebrationTaskReward: bindId('celebration', events.markEventTask),
  resetTurnTableTaskNum: bindId('turnTable', events.emptyTaskBoxes),
  resetOpenBoxTaskNum: bindId('keyDraw', events.emptyTaskBoxes),
  resetBlindBoxTaskNum: bindId('blindBox', events.emptyTaskBoxes),
  resetCelebrationTaskNum: bindId('celebration', events.emptyTaskBoxes),

  addOpenBoxTwoBoxNum: bindId('keyDraw', events.countDrawsForChest),
  addBlindBoxAllDrawNum: bindId('blindBox', events.countDrawsForChest),
  addCelebrationAllDrawNum: bindId('celebration', events.countDrawsForChest),
  resetTurnTableRewardNum: bindId('turnTable', events.emptyDrawChests),
  resetOpenBoxTwoBoxRewardNum: bindId('keyDraw', events.emptyDrawChests),
  resetBlindBoxnRewardNum: bindId('blindBox', events.emptyDrawChests),
  resetCelebrationRewardNum: bindId('celebration', events.emptyDrawChests),

  addTurnTableShop: bindId('turnTable', events.countExchange),
  addOpenBoxTwoShop: bindId('keyDraw', events.countExchange),
  addOpenBoxShop: bindId('blindBox', events.countExchange),
  addCelebrationShop: bindId('celebration', events.countExchange),
  addCarnivalNum: bindId('carnival', events.countExchange),
  setPartExchangeDt: bindId('killDrop', events.countExchange),

  addOpenBoxTwoSignDay: bindId('keyDraw', events.openNextSignInDay),
  addOpenBlindBoxSignDay: bindId('blindBox', events.openNextSignInDay),
  addOpenBoxSignDay: bindId('openBox', events.openNextSignInDay),
  getOpenBoxTwoSignReward: bindId('keyDraw', events.markEventDay),
  getOpenBlindBoxSignReward: bindId('blindBox', events.markEventDay),
  getSignReward: bindId('openBox', events.markEventDay),

  getCeleFloorReward: bindId('celebration', events.markMilestone),
  /** 0 floors of the open box, 1 draws of the blind box. */
  getFloorReward(goal: number, kind: number): void {
    this.markMilestone(kind === 0 ? 'openBox' : 'blindBox', goal);
  },
  getCanGetLevelCeleb: bindId('celebration', events.milestoneToShow),
  getCanGetLevelOpenBox: bindId('openBox', events.milestoneToShow),

  /** 1 silver, 2 gold. */
  addCelebrationCoin(n: number, kind: number): void {
    const { celebrationSilverCoin, celebrationGoldCoin } = enums.topValueType;
    this.addTopValue(n, kind === 1 ? celebrationSilverCoin : celebrationGoldCoin);
  },
});

export const eventBadgeLegacy = toolMixin({
  isHaveTurnTableRed: bindId('turnTable', eventBadges.checkEventBadge),
  isHaveOpenBoxTwoRed: bindId('keyDraw', eventBadges.checkEventBadge),
  isHaveOpenBlindBoxRed: bindId('blindBox', eventBadges.checkEventBadge),
  isHaveOpenBoxRed: bindId('openBox', eventBadges.checkEventBadge),
  isHaveRed_celebration: bindId('celebration', eventBadges.checkEventBadge),

  turnTableTaskRed: bindId('turnTable', eventBadges.isEventTaskDone),
  openBoxTaskRed: bindId('keyDraw', eventBadges.isEventTaskDone),

  openBoxSignTwoRed: bindId('keyDraw', eventBadges.hasClaimableEventDay),
  openBlindBoxSignRed: bindId('blindBox', eventBadges.hasClaimableEventDay),
  openBoxSignRed: bindId('openBox', eventBadges.hasClaimableEventDay),
  isHaveCelebrateSignRed: bindId('celebration', eventBadges.hasClaimableEventDay),

  openBoxFloorRed: bindId('openBox', eventBadges.hasClaimableMilestone),
});
