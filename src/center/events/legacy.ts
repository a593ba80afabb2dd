import { enums } from '../../configs';
import { hubMixin, of } from '../hub/mixin';
import { toolMixin } from '../gameTool/mixin';
import { eventBadges } from './badges';
import { events } from './events';
import { drawEvents } from './drawEvents';

/** Nobody calls these: other names for what `events` does, one event each. */
export const eventLegacy = hubMixin({
  initOpenBoxTwo: of('keyDraw', drawEvents.initDrawEvent),
  initOpenBoxTwoReward: of('keyDraw', drawEvents.initDrawEvent),
  selectOpenBoxTwoReward: of('keyDraw', drawEvents.drawFromEvent),

  turnTableTime: of('turnTable', events.eventTimeLeft),
  activeOpenBoxTwoTime: of('keyDraw', events.eventTimeLeft),
  activeOpenBlindBoxTime: of('blindBox', events.eventTimeLeft),
  activeTime: of('openBox', events.eventTimeLeft),
  returnStart: of('celebration', events.eventTimeLeft),

  addTurnTableTaskRecord: of('turnTable', events.addEventTask),
  addBlindBoxTaskRecord: of('keyDraw', events.addEventTask),
  addBlindBox2TaskRecord: of('blindBox', events.addEventTask),
  addCelebrationTaskRecord: of('celebration', events.addEventTask),
  getTurnTableTaskReward: of('turnTable', events.markEventTask),
  getBlindBoxTaskReward: of('keyDraw', events.markEventTask),
  getBlindBoxTaskReward2: of('blindBox', events.markEventTask),
  getCelebrationTaskReward: of('celebration', events.markEventTask),
  resetTurnTableTaskNum: of('turnTable', events.emptyEventBoxes),
  resetOpenBoxTaskNum: of('keyDraw', events.emptyEventBoxes),
  resetBlindBoxTaskNum: of('blindBox', events.emptyEventBoxes),
  resetCelebrationTaskNum: of('celebration', events.emptyEventBoxes),

  addOpenBoxTwoBoxNum: of('keyDraw', events.countEventDraws),
  addBlindBoxAllDrawNum: of('blindBox', events.countEventDraws),
  addCelebrationAllDrawNum: of('celebration', events.countEventDraws),
  resetTurnTableRewardNum: of('turnTable', events.emptyEventChests),
  resetOpenBoxTwoBoxRewardNum: of('keyDraw', events.emptyEventChests),
  resetBlindBoxnRewardNum: of('blindBox', events.emptyEventChests),
  resetCelebrationRewardNum: of('celebration', events.emptyEventChests),

  addTurnTableShop: of('turnTable', events.countExchange),
  addOpenBoxTwoShop: of('keyDraw', events.countExchange),
  addOpenBoxShop: of('blindBox', events.countExchange),
  addCelebrationShop: of('celebration', events.countExchange),
  addCarnivalNum: of('carnival', events.countExchange),
  setPartExchangeDt: of('killDrop', events.countExchange),

  addOpenBoxTwoSignDay: of('keyDraw', events.addEventDay),
  addOpenBlindBoxSignDay: of('blindBox', events.addEventDay),
  addOpenBoxSignDay: of('openBox', events.addEventDay),
  getOpenBoxTwoSignReward: of('keyDraw', events.markEventDay),
  getOpenBlindBoxSignReward: of('blindBox', events.markEventDay),
  getSignReward: of('openBox', events.markEventDay),

  getCeleFloorReward: of('celebration', events.markMilestone),
  /** 0 floors of the open box, 1 draws of the blind box. */
  getFloorReward(goal: number, kind: number): void {
    this.markMilestone(kind === 0 ? 'openBox' : 'blindBox', goal);
  },
  getCanGetLevelCeleb: of('celebration', events.milestoneToShow),
  getCanGetLevelOpenBox: of('openBox', events.milestoneToShow),
  // Draws

  /** 1 silver, 2 gold. */
  addCelebrationCoin(n: number, kind: number): void {
    const { celebrationSilverCoin, celebrationGoldCoin } = enums.topValueType;
    this.addTopValue(n, kind === 1 ? celebrationSilverCoin : celebrationGoldCoin);
  },
  // Milestones of all draws
});

export const eventBadgeLegacy = toolMixin({
  isHaveTurnTableRed: of('turnTable', eventBadges.checkEventBadge),
  isHaveOpenBoxTwoRed: of('keyDraw', eventBadges.checkEventBadge),
  isHaveOpenBlindBoxRed: of('blindBox', eventBadges.checkEventBadge),
  isHaveOpenBoxRed: of('openBox', eventBadges.checkEventBadge),
  isHaveRed_celebration: of('celebration', eventBadges.checkEventBadge),

  turnTableTaskRed: of('turnTable', eventBadges.isEventTaskDone),
  openBoxTaskRed: of('keyDraw', eventBadges.isEventTaskDone),

  openBoxSignTwoRed: of('keyDraw', eventBadges.isEventDayOpen),
  openBlindBoxSignRed: of('blindBox', eventBadges.isEventDayOpen),
  openBoxSignRed: of('openBox', eventBadges.isEventDayOpen),
  isHaveCelebrateSignRed: of('celebration', eventBadges.isEventDayOpen),

  openBoxFloorRed: of('openBox', eventBadges.isMilestoneOpen),
});
