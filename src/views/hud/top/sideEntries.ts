import type { GD } from '../../../center/GD';
import { EVENTS, type CampButton, type EventId } from '../../../center/events/table';
import { OFFERS, type OfferId } from '../../../center/offers/table';
import { DRAW_EVENT_IDS } from '../../../configs';
import type { BusEvent } from '../../../libs/Emitter';

export interface SideEntry extends CampButton {
  /** If missing, the button is always shown. */
  isShown?: (gd: GD) => boolean;
  /** Whether the button has a badge. `changeEvent` is emitted when this or `isShown` may have changed. */
  hasBadge?: (gd: GD) => boolean;
  changeEvent?: BusEvent;
  /** Whether the button also puts a badge on the camp tab. Defaults to `hasBadge`. */
  hasCampBadge?: (gd: GD) => boolean;
  opensWhilePaused?: boolean;
}

function ofEvent(id: EventId): SideEntry {
  const { entry, badge, availability } = EVENTS[id];
  return {
    ...entry,
    isShown: (gd) => gd.isEventOn(id) && gd.mgr_game.curDay >= (availability?.fromDay ?? 0),
    ...(badge && { hasBadge: (gd) => gd.gameTool.hasEventBadge(id), changeEvent: badge.changeEvent }),
  };
}

function ofOffer(id: OfferId): SideEntry {
  const { hasBadge, hasCampBadge, changeEvent, ...entry } = OFFERS[id].entry!;
  return {
    ...entry,
    changeEvent,
    hasBadge: hasBadge && ((gd) => hasBadge(gd.mgr_game)),
    hasCampBadge: hasCampBadge && ((gd) => hasCampBadge(gd.mgr_game)),
  };
}

const FIRST_OFFERS: readonly OfferId[] = [
  'firstGift',
  'chosenHero',
  'threeDays',
  'dailyDeal',
  'discounts',
  'giftChain',
];
const LAST_OFFERS: readonly OfferId[] = ['battlePass', 'monthCards', 'funds'];
/** All other offers that have their own button. */
const OTHERS = (Object.keys(OFFERS) as OfferId[]).filter(
  (id) => OFFERS[id].entry && ![...FIRST_OFFERS, ...LAST_OFFERS].includes(id),
);

/** The buttons on both sides of the camp, in display order. */
export const SIDE_ENTRIES: readonly SideEntry[] = [
  ...[...FIRST_OFFERS, ...OTHERS].map(ofOffer),
  ofEvent('turnTable'),
  ...DRAW_EVENT_IDS.map(ofEvent),
  ofEvent('blindBox'),
  {
    name: 'btn_signIn',
    text: '签到',
    icon: 'calendar',
    opens: 'layer_signIn',
    side: 'right',
    hasBadge: (gd) => gd.netData.signInRecord.num > 0,
    changeEvent: 'onUpdateSignIn',
  },
  {
    name: 'btn_richang',
    text: '日常',
    icon: 'tasks',
    opens: 'layer_achievement',
    side: 'right',
    hasBadge: ({ mgr_game }) => mgr_game.isDayRed || mgr_game.isWeekRed,
    changeEvent: 'onUpdateAllCanGetDayTaskReward_cb',
  },
  {
    name: 'btn_sixDayActivity',
    text: '新人',
    icon: 'bag',
    opens: 'layer_sixDayActivity',
    side: 'right',
    isShown: ({ netData: { sixDayStartTime }, mgr_tool, serverTime }) =>
      sixDayStartTime > 0 && !mgr_tool.isCloseSixDay(sixDayStartTime, serverTime),
    hasBadge: (gd) => gd.mgr_game.isSixTaskRed,
    changeEvent: 'onUpdateAllCanGetSixDayTaskReward_cb',
  },
  ...LAST_OFFERS.map(ofOffer),
  ofEvent('carnival'),
  ofEvent('celebration'),
  ofEvent('openBox'),
  ofEvent('killDrop'),
];

export const isEntryShown = (gd: GD, { isShown }: SideEntry): boolean => isShown?.(gd) ?? true;

/**
 * The camp tab has a badge if a side button calls for one, or if the player can draw gear with a key or recruit a hero
 * with a phone.
 */
export const hasCampBadge = (gd: GD): boolean =>
  gd.mgr_game.isShowCampRed_weapon ||
  gd.mgr_game.isShowCampRed_role ||
  SIDE_ENTRIES.some((entry) => isEntryShown(gd, entry) && (entry.hasCampBadge ?? entry.hasBadge)?.(gd));
