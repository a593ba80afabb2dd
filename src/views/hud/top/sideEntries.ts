import type { GD } from '../../../center/GD';
import { EVENTS, type EventId } from '../../../center/events/table';
import { gate } from '../../../center/hub/windows';
import { defines, type PlainScreen } from '../../../configs';
import type { BusEvent } from '../../../libs/Emitter';
import type { Sign } from '../../../ui';
import { hasScreen } from '../../host/registry';

const FUND_DAY = 12;

export interface Entry {
  name: string;
  text: string;
  icon: Sign;
  opens: PlainScreen;
  side: 'left' | 'right';
  /** Those without are always there. */
  isShown?: (gd: GD) => boolean;
  /** What lights its red dot, and the event that says it has changed. */
  isLit?: (gd: GD) => boolean;
  event?: BusEvent;
  /** What of it lights the camp's tab, too; the same unless given. */
  isCampLit?: (gd: GD) => boolean;
  /** Also opens while the game is paused. */
  evenPaused?: boolean;
}

const never = (): boolean => false;

function ofEvent(id: EventId): Entry {
  const { entry, dot, window } = EVENTS[id];
  return {
    ...entry,
    isShown: (gd) => gd.isEventOn(id) && gd.mgr_game.curDay >= (window?.fromDay ?? 0),
    ...(dot && { isLit: (gd) => gd.mgr_game[dot.flag], event: dot.changed }),
  };
}

/** What stands at the sides of the camp, from above. */
export const ENTRIES: readonly Entry[] = [
  {
    name: 'btn_firstGift',
    text: '首充',
    icon: 'gift',
    opens: 'ui_firstGift',
    side: 'left',
    isShown: (gd) => gd.isHaveFirstGift() !== 2,
    isLit: (gd) => gd.mgr_game.isFirstGiftRed,
    event: 'upDateFirstBtnShow',
    evenPaused: true,
  },
  {
    name: 'btn_selfChooseGift',
    text: '选英雄',
    icon: 'medal',
    opens: 'layer_selfChooseGift',
    side: 'left',
    isShown: ({ netData: { selfChooseRoleGift: gift } }) => gift.isInTime && !gift.getState,
    event: 'upDateSelfChooseGiftBtnShow',
  },
  {
    name: 'btn_threeDayGift',
    text: '三日礼',
    icon: 'box',
    opens: 'layer_threeDayGift',
    side: 'left',
    isShown: (gd) => gd.isShowThreeDayUI(),
    isLit: (gd) => gd.mgr_game.isShowThreeDayRed,
    event: 'onUpdateThreeDayGiftRed',
  },
  {
    name: 'btn_dailyDeal',
    text: '特惠',
    icon: 'deal',
    opens: 'layer_dailyDeal',
    side: 'left',
    isShown: (gd) => gd.isGateOpen(gate.dailyDeal),
    isLit: (gd) => gd.mgr_game.isShowDailyDealGiftRed,
    event: 'onUpdateDailyDealRed',
  },
  {
    name: 'btn_discountGift',
    text: '限时',
    icon: 'discount',
    opens: 'ui_discountGift',
    side: 'left',
    isShown: (gd) => gd.isGateOpen(gate.discount),
    isLit: (gd) => gd.mgr_game.isCanShowWeaponSlugGift,
    event: 'onUpdateDiscountRedpoint',
    isCampLit: never,
  },
  {
    name: 'btn_snakeGift',
    text: '宝藏',
    icon: 'snake',
    opens: 'layer_snakeGift',
    side: 'left',
    isShown: ({ mgr_game }) => mgr_game.snakeGiftActiveDt.isInTime && mgr_game.curDay >= defines.snakeGiftStartDay,
    isLit: (gd) => gd.mgr_game.isShowSnakeGiftRed,
    event: 'onUpdateSnakeGiftRed',
  },
  ofEvent('turnTable'),
  ofEvent('keyDraw'),
  ofEvent('blindBox'),
  {
    name: 'btn_signIn',
    text: '签到',
    icon: 'calendar',
    opens: 'layer_signIn',
    side: 'right',
    isLit: (gd) => gd.netData.signInRecord.num > 0,
    event: 'onUpdateSignIn',
  },
  {
    name: 'btn_richang',
    text: '日常',
    icon: 'tasks',
    opens: 'layer_achievement',
    side: 'right',
    isLit: ({ mgr_game }) => mgr_game.isDayRed || mgr_game.isWeekRed,
    event: 'onUpdateAllCanGetDayTaskReward_cb',
  },
  {
    name: 'btn_sixDayActivity',
    text: '新人',
    icon: 'bag',
    opens: 'layer_sixDayActivity',
    side: 'right',
    isShown: ({ netData: { sixDayStartTime }, mgr_tool, serverTime }) =>
      sixDayStartTime > 0 && !mgr_tool.isCloseSixDay(sixDayStartTime, serverTime),
    isLit: (gd) => gd.mgr_game.isSixTaskRed,
    event: 'onUpdateAllCanGetSixDayTaskReward_cb',
  },
  {
    name: 'btn_passCheck',
    text: '通行证',
    icon: 'pass',
    opens: 'ui_passCheck',
    side: 'right',
    isLit: ({ mgr_game }) => mgr_game.isCanGetPassCheckReward || mgr_game.isShowMatertalPassCheckRed,
    event: 'onUpdateAllCanGetPassCheckReward',
    isCampLit: (gd) => gd.mgr_game.isCanGetPassCheckReward,
    evenPaused: true,
  },
  {
    name: 'btn_mothCard',
    text: '月卡',
    icon: 'month',
    opens: 'ui_monthCard',
    side: 'right',
    isLit: ({ mgr_game }) => mgr_game.isweekCardRed || mgr_game.isMonthCardRed || mgr_game.isEntrnalCardRed,
    event: 'onUpdateAllCanMonthCardReward_cb',
    isCampLit: ({ mgr_game }) => mgr_game.isweekCardRed || mgr_game.isMonthCardRed,
  },
  {
    name: 'btn_growthFund',
    text: '基金',
    icon: 'fund',
    opens: 'ui_growthFund',
    side: 'right',
    isShown: (gd) => gd.mgr_game.curDay >= FUND_DAY,
    isLit: (gd) => gd.mgr_game.isCanGetGrowtnFund,
    event: 'onUpdateGrowthFundRedpoint',
  },
  ofEvent('carnival'),
  ofEvent('celebration'),
  ofEvent('openBox'),
  ofEvent('killDrop'),
];

/** It has something to offer. Whose screen is still to come isn't there. */
export const isOpen = (gd: GD, { opens, isShown }: Entry): boolean => hasScreen(opens) && (isShown?.(gd) ?? true);

/** Something waits in the camp: a free draw, or behind a button that is there. */
export const isCampLit = (gd: GD): boolean =>
  gd.mgr_game.isShowCampRed_weapon ||
  gd.mgr_game.isShowCampRed_role ||
  ENTRIES.some((entry) => isOpen(gd, entry) && (entry.isCampLit ?? entry.isLit)?.(gd));
