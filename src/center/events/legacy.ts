/*
 * Fixes the event id as the first argument of the shared event methods, so that callers pass just
 * the remaining ones: `addBlindBoxTaskRecord(3, 1)` becomes `countEventTask('keyDraw', 3, 1)`. No
 * state is kept here; the shared methods reach the save and the tables through `this`, so the
 * wrappers must be called on the object that carries those methods. Go by the bound id, not the
 * name: `addBlindBoxTaskRecord` and `resetOpenBoxTaskNum` act on `keyDraw`, and `addOpenBoxShop`
 * on `blindBox`. The methods are read from the imported objects while this module loads, so those
 * modules must have been evaluated before it.
 */
import { enums } from '../../configs';
import { hubMixin, withFirstArgument } from '../hub/mixin';
import { toolMixin } from '../gameTool/mixin';
import { eventBadges } from './badges';
import { events } from './events';
import { drawEvents } from './drawEvents';

/** Old names for methods of `events`, each bound to one event. Currently unused. */
export const eventLegacy = hubMixin({
  initOpenBoxTwo: withFirstArgument('keyDraw', drawEvents.initDrawEvent),
  initOpenBoxTwoReward: withFirstArgument('keyDraw', drawEvents.initDrawEvent),
  selectOpenBoxTwoReward: withFirstArgument('keyDraw', drawEvents.drawFromEvent),

  turnTableTime: withFirstArgument('turnTable', events.eventTimeLeft),
  activeOpenBoxTwoTime: withFirstArgument('keyDraw', events.eventTimeLeft),
  activeOpenBlindBoxTime: withFirstArgument('blindBox', events.eventTimeLeft),
  activeTime: withFirstArgument('openBox', events.eventTimeLeft),
  returnStart: withFirstArgument('celebration', events.eventTimeLeft),

  addTurnTableTaskRecord: withFirstArgument('turnTable', events.countEventTask),
  addBlindBoxTaskRecord: withFirstArgument('keyDraw', events.countEventTask),
  addBlindBox2TaskRecord: withFirstArgument('blindBox', events.countEventTask),
  addCelebrationTaskRecord: withFirstArgument('celebration', events.countEventTask),
  getTurnTableTaskReward: withFirstArgument('turnTable', events.markEventTask),
  getBlindBoxTaskReward: withFirstArgument('keyDraw', events.markEventTask),
  getBlindBoxTaskReward2: withFirstArgument('blindBox', events.markEventTask),
  getCelebrationTaskReward: withFirstArgument('celebration', events.markEventTask),
  resetTurnTableTaskNum: withFirstArgument('turnTable', events.emptyTaskBoxes),
  resetOpenBoxTaskNum: withFirstArgument('keyDraw', events.emptyTaskBoxes),
  resetBlindBoxTaskNum: withFirstArgument('blindBox', events.emptyTaskBoxes),
  resetCelebrationTaskNum: withFirstArgument('celebration', events.emptyTaskBoxes),

  addOpenBoxTwoBoxNum: withFirstArgument('keyDraw', events.countDrawsForChest),
  addBlindBoxAllDrawNum: withFirstArgument('blindBox', events.countDrawsForChest),
  addCelebrationAllDrawNum: withFirstArgument('celebration', events.countDrawsForChest),
  resetTurnTableRewardNum: withFirstArgument('turnTable', events.emptyDrawChests),
  resetOpenBoxTwoBoxRewardNum: withFirstArgument('keyDraw', events.emptyDrawChests),
  resetBlindBoxnRewardNum: withFirstArgument('blindBox', events.emptyDrawChests),
  resetCelebrationRewardNum: withFirstArgument('celebration', events.emptyDrawChests),

  addTurnTableShop: withFirstArgument('turnTable', events.countExchange),
  addOpenBoxTwoShop: withFirstArgument('keyDraw', events.countExchange),
  addOpenBoxShop: withFirstArgument('blindBox', events.countExchange),
  addCelebrationShop: withFirstArgument('celebration', events.countExchange),
  addCarnivalNum: withFirstArgument('carnival', events.countExchange),
  setPartExchangeDt: withFirstArgument('killDrop', events.countExchange),

  addOpenBoxTwoSignDay: withFirstArgument('keyDraw', events.openNextSignInDay),
  addOpenBlindBoxSignDay: withFirstArgument('blindBox', events.openNextSignInDay),
  addOpenBoxSignDay: withFirstArgument('openBox', events.openNextSignInDay),
  getOpenBoxTwoSignReward: withFirstArgument('keyDraw', events.markEventDayClaimed),
  getOpenBlindBoxSignReward: withFirstArgument('blindBox', events.markEventDayClaimed),
  getSignReward: withFirstArgument('openBox', events.markEventDayClaimed),

  getCeleFloorReward: withFirstArgument('celebration', events.markMilestoneClaimed),
  /** `kind` is 0 for completed floors of pots and 1 for draws of the blind box. */
  getFloorReward(goal: number, kind: number): void {
    // Written out because the event depends on `kind`, which comes after `goal`; a fixed first
    // argument can't express that. Any `kind` other than 0 selects the blind box. `goal` is the
    // milestone's own number, not its position in the list: `getFloorReward(30, 0)` records 30 for
    // `openBox`, which matches the entry whose text starts with "30_". This just records the claim
    // and saves, so the caller has to check that the goal is reached and hand out the reward.
    this.markMilestoneClaimed(kind === 0 ? 'openBox' : 'blindBox', goal);
  },
  getCanGetLevelCeleb: withFirstArgument('celebration', events.milestoneToShow),
  getCanGetLevelOpenBox: withFirstArgument('openBox', events.milestoneToShow),

  /** `kind` is 1 for silver coins and 2 for gold ones. */
  addCelebrationCoin(n: number, kind: number): void {
    // Any `kind` other than 1 counts as gold, even 0. `addCelebrationCoin(5, 2)` therefore adds 5
    // gold coins.
    const { celebrationSilverCoin, celebrationGoldCoin } = enums.topValueType;
    this.addTopValue(n, kind === 1 ? celebrationSilverCoin : celebrationGoldCoin);
  },
});

/**
 * Kept apart from `eventLegacy` because badge checks belong to the game tool: `events` calls them
 * through `this.gameTool`. The names mix two events here as well: `openBoxTaskRed` asks about
 * `keyDraw`, while `openBoxSignRed` and `openBoxFloorRed` ask about `openBox`. Check the bound id
 * before replacing a call with the shared method.
 */
export const eventBadgeLegacy = toolMixin({
  isHaveTurnTableRed: withFirstArgument('turnTable', eventBadges.checkEventBadge),
  isHaveOpenBoxTwoRed: withFirstArgument('keyDraw', eventBadges.checkEventBadge),
  isHaveOpenBlindBoxRed: withFirstArgument('blindBox', eventBadges.checkEventBadge),
  isHaveOpenBoxRed: withFirstArgument('openBox', eventBadges.checkEventBadge),
  isHaveRed_celebration: withFirstArgument('celebration', eventBadges.checkEventBadge),

  turnTableTaskRed: withFirstArgument('turnTable', eventBadges.isEventTaskDone),
  openBoxTaskRed: withFirstArgument('keyDraw', eventBadges.isEventTaskDone),

  openBoxSignTwoRed: withFirstArgument('keyDraw', eventBadges.hasClaimableEventDay),
  openBlindBoxSignRed: withFirstArgument('blindBox', eventBadges.hasClaimableEventDay),
  openBoxSignRed: withFirstArgument('openBox', eventBadges.hasClaimableEventDay),
  isHaveCelebrateSignRed: withFirstArgument('celebration', eventBadges.hasClaimableEventDay),

  openBoxFloorRed: withFirstArgument('openBox', eventBadges.hasClaimableMilestone),
});
