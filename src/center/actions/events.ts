import { enums } from '../../configs';
import type { CommonGetDt } from '../../libs/payloads';
import { EVENTS, type MilestoneEvent, type ShopEvent, type SignEvent, type TaskEvent } from '../events/table';
import type { GD } from '../GD';
import { track, waitingOn, type Track } from '../tracks';
import { balanceOf, pay, refuse, type Outcome } from './outcome';

const { tipStr, topValueType: item } = enums;

const tickets = (id: TaskEvent, cNum: number): CommonGetDt => ({
  cType: enums.commonType.item,
  cId: EVENTS[id].tasks.ticket,
  cNum,
});

/** Opens all boxes that the points of its tasks have filled: each holds a ticket. */
export function openEventBoxes(gd: GD, id: TaskEvent): Outcome {
  const boxes = gd.netData[EVENTS[id].tasks.points].num;
  if (!boxes) return refuse();
  gd.gameTool.getCommonReward(tickets(id, boxes), () => gd.emptyEventBoxes(id));
  return { ok: true };
}

/** Opens all chests that many draws have brought. */
export function openEventChests(gd: GD, id: TaskEvent): Outcome {
  const { waiting } = gd.eventChest(id);
  if (!waiting) return refuse();
  gd.gameTool.getCommonReward(tickets(id, waiting * EVENTS[id].chest.tickets), () => gd.emptyEventChests(id));
  return { ok: true };
}

/** What a day of its track holds: on track 0 the free reward, on 1 all that are bought. */
export function claimEventDay(gd: GD, id: SignEvent, track: Track, day: number): Outcome {
  const rewards = waitingOn(gd.eventDays(id), track, day);
  if (!rewards.length) return refuse();
  gd.gameTool.getCommonReward(rewards, () => gd.markEventDay(id, track, day));
  return { ok: true };
}

/** Opens the next day of its track before its time. */
export function buyEventDay(gd: GD, id: SignEvent): Outcome {
  const { sign } = EVENTS[id];
  if (sign.state(gd.netData).signDay >= sign.days(gd)) return refuse();
  if (!pay(gd, [[item.gem, sign.dayPrice]])) return refuse(tipStr.gemNotEnough);
  gd.addEventDay(id);
  return { ok: true };
}

/** Its reward for so many draws or floors. */
export function claimMilestone(gd: GD, id: MilestoneEvent, goal: number, done?: () => void): Outcome {
  const rewards = waitingOn(gd.eventMilestones(id), track.free, goal);
  if (!rewards.length) return refuse();
  gd.gameTool.getCommonReward(rewards, () => gd.markMilestone(id, goal), done);
  return { ok: true };
}

/** A thing of its shop for its coins. `done` when nothing of it is open any more: some let the player choose. */
export function exchange(gd: GD, id: ShopEvent, row: number, done?: () => void): Outcome {
  const offer = gd.eventOffers(id).find((one) => one.id === row);
  if (!offer || offer.taken >= offer.limit) return refuse();
  const { price, coin, reward } = offer;
  if (balanceOf(gd, coin) < price) return refuse(tipStr.costNotEnough);
  const got = (): void => {
    gd.countExchange(id, row);
    pay(gd, [[coin, price]]);
  };
  gd.gameTool.getCommonReward(reward, got, done);
  return { ok: true };
}
