import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import type { ExchangeGoods } from '../events/events';
import { EVENTS, type MilestoneEventId, type ShopEventId, type SignEventId, type TaskEventId } from '../events/table';
import type { GD } from '../GD';
import { trackKind, claimableRewards, type TrackKind } from '../rewardTracks';
import { claim } from './claims';
import { balanceOf, canSpend, deduct, gemsMissing, spend, failure, type ActionResult } from './result';

const { tipStr, topValueType: item } = enums;

const tickets = (id: TaskEventId, cNum: number): CommonGetDt => ({
  cType: enums.commonType.item,
  cId: EVENTS[id].ticket,
  cNum,
});

/** Opens all boxes that the player has filled with points from the event's tasks. Each box contains a ticket. */
export function openTaskBoxes(gd: GD, id: TaskEventId): ActionResult {
  const boxes = (): number => gd.netData[EVENTS[id].tasks.boxProgressField].num;
  return claim(gd, {
    rewards: [tickets(id, boxes())],
    isClaimable: () => boxes() > 0,
    markClaimed: () => gd.emptyTaskBoxes(id),
  });
}

/** Opens all chests that the player has earned with draws. */
export function openDrawChests(gd: GD, id: TaskEventId): ActionResult {
  const chests = (): number => gd.eventChest(id).waiting;
  return claim(gd, {
    rewards: [tickets(id, chests() * EVENTS[id].chest.tickets)],
    isClaimable: () => chests() > 0,
    markClaimed: () => gd.emptyDrawChests(id),
  });
}

/** Claims one day of the event's sign-in rewards: the free reward or all paid ones. */
export function claimEventDay(gd: GD, id: SignEventId, track: TrackKind, day: number, done?: () => void): ActionResult {
  const waiting = (): CommonGetDt[] => claimableRewards(gd.eventSignInDays(id), track, day);
  return claim(gd, {
    rewards: waiting(),
    isClaimable: () => waiting().length > 0,
    markClaimed: () => gd.markEventDayClaimed(id, track, day),
    done,
  });
}

/** Spends gems to unlock the next day of the sign-in rewards early. */
export function buyEventDay(gd: GD, id: SignEventId): ActionResult {
  const { sign } = EVENTS[id];
  if (sign.state(gd.netData).signDay >= sign.days(gd)) return failure();
  if (!spend(gd, [[item.gem, sign.dayPrice]])) return gemsMissing;
  gd.openNextSignInDay(id);
  return { ok: true };
}

/** Claims a milestone: the reward for reaching a certain number of draws or completed floors. */
export function claimMilestone(gd: GD, id: MilestoneEventId, goal: number, done?: () => void): ActionResult {
  const waiting = (): CommonGetDt[] => claimableRewards(gd.eventMilestones(id), trackKind.free, goal);
  return claim(gd, {
    rewards: waiting(),
    isClaimable: () => waiting().length > 0,
    markClaimed: () => gd.markMilestoneClaimed(id, goal),
    done,
  });
}

/**
 * Buys an item from the event's shop for the event's coins. `done` is called when the player has closed all pop-ups,
 * including those in which he chooses a reward.
 */
export function buyFromEventShop(gd: GD, id: ShopEventId, row: number, done?: () => void): ActionResult {
  const goods = (): ExchangeGoods | undefined => gd.eventShopGoods(id).find((one) => one.id === row);
  const now = goods();
  if (!now) return failure();
  const { reward, price, coin, limit } = now;
  if (!canSpend(gd, [[coin, price]])) return failure(EVENTS[id].shop.tooFewTip ?? tipStr.costNotEnough);
  return claim(gd, {
    rewards: [reward],
    isClaimable: () => (goods()?.taken ?? limit) < limit && balanceOf(gd, coin) >= price,
    markClaimed() {
      gd.countExchange(id, row);
      deduct(gd, [[coin, price]]);
    },
    done,
  });
}
