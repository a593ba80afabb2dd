/*
 * Plays the timed events from their first draw to their next run. `startEvent` enables a single
 * event in the settings, boots a game with a given storage and clock, and answers each reward
 * choice at once. Tests move time through `game.now` and let the game notice it by a step or a new
 * day. To continue with the same player, they save and boot again on the same storage. The
 * settings are applied outside the booted game, so they are emptied after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { claimCelebrationLine, openBlindBoxes } from '../../src/center/actions/draws';
import { claimEventDay, claimMilestone, buyFromEventShop } from '../../src/center/actions/events';
import { balanceOf } from '../../src/center/actions/result';
import { claimTask } from '../../src/center/actions/tasks';
import { EVENTS, type MilestoneEventId, type SignEventId, type TaskEventId } from '../../src/center/events/table';
import { enums, type UiName } from '../../src/configs';
import type { Node } from '../../src/engine';
import type { CommonGetDt } from '../../src/libs/payloads';
import { applySettings } from '../../src/configs/settings';
import { game as scene } from '../../src/scenes/game';
import { boot, type TestGame } from '../../headless/harness';

const DAY = 86_400_000;
/** Index of the task for visiting the game, which is the first one in each event. */
const VISIT = 0;

/** Starts the game while this event is running. If a reward offers a choice, the last option is chosen. */
async function startEvent(event: string, storage: Map<string, string>, now: number): Promise<TestGame> {
  applySettings({ events: [event] });
  const game = await boot({
    storage,
    now,
    prepare(gd) {
      gd.doneAllGuide();
      // Must come before `updateEventAccess`, which would otherwise work with the old number of
      // days.
      gd.netData.surviveDay = 30;
      gd.updateEventAccess();
      // A choice can lead to another choice, so this follows the last option until it reaches a
      // real reward.
      const last = (box: number): CommonGetDt => {
        const choice = gd.gameTool.getChoices(box).at(-1)!;
        return gd.gameTool.isChoice(choice) ? last(choice.cId) : choice;
      };
      // Answers immediately without opening the dialog, so no test that uses this game has to tap
      // through it.
      gd.gameTool.askForChoice = (box, _, done) => done(last(box));
    },
  });
  await game.open('ui_res');
  expect(game.gd.isEventOn(event as TaskEventId)).toBe(true);
  return game;
}
afterEach(() => applySettings({ events: [] }));

/** Waits for the list of rewards, and closes it and all lists that follow. */
async function closeRewards(game: TestGame): Promise<void> {
  await game.until(() => game.find('layer_commonGet'), 'rewards');
  // Closing one list may open the next, so the loop ends only when none is left. It taps only
  // while the prompt to continue is shown.
  while (game.find('layer_commonGet')) {
    if (game.texts().includes('点击继续')) game.tap('layer_commonGet/n_bg');
    await game.wait(0.1);
  }
}

/** Each row: the event, its screen, and the maximum number of draws per tap. */
const BOARDS = [
  ['turnTable', 'layer_turnTable', 5],
  ['keyDraw', 'layer_openBoxThree', 10],
  ['blindBox', 'layer_openBlindBox', 5],
  ['celebration', 'layer_celebrations', 5],
] as const satisfies [TaskEventId, UiName, number][];

/** Taps the draw button and collects the rewards. */
async function draw(game: TestGame): Promise<void> {
  // Claim complete lines before the next draw.
  for (const line of Object.keys(game.gd.netData.celebrationInfo.superRewardList)) {
    if (claimCelebrationLine(game.gd, Number(line)).ok) await closeRewards(game);
  }
  game.tap('btn_gacha');
  // The mask is tapped only if it is live and the check mark on the skip button is invisible, that
  // is, while skipping is switched off.
  if (game.node('n_mask').live && !game.node('btn_skip').getChildByName('img_gou')!.opacity) game.tap('n_mask');
  // In the blind box, the player taps a box to collect the rewards.
  if (game.find('n_boxes')) game.tap(game.node('n_boxes').children[0]);
  await closeRewards(game);
}

it.each(BOARDS)('%s can be played from the first draw until the next run begins', async (event, screen, atOnce) => {
  const storage = new Map<string, string>();
  const start = Date.parse('2026-03-02T12:00+08:00');
  const game = await startEvent(event, storage, start);
  const { gd } = game;
  const { ticket, chest, shop } = EVENTS[event];
  const ticketCount = (): number => balanceOf(gd, ticket);

  // A tap without a ticket does nothing, a single draw costs one ticket, and the button for several draws shows its
  // price.
  await game.open(screen);
  game.tap('btn_gacha');
  // Without tickets the tap must neither count as a draw nor push the balance below zero.
  expect([gd.eventChest(event).draws, ticketCount()]).toEqual([0, 0]);
  gd.addTopValue(1, ticket);
  await draw(game);
  expect([gd.eventChest(event).draws, ticketCount()]).toEqual([1, 0]);

  // One draw has already been made, so these tickets are one more than the chest still needs.
  gd.addTopValue(chest.drawsPerChest, ticket);
  game.tap('btn_skip');
  game.tap('btn_moreDraw');
  // Draws until the chest can be opened. `left` is read again after each round, so `paid` below is
  // the cost of that round alone.
  for (let left = ticketCount(); !gd.eventChest(event).waiting; left = ticketCount()) {
    // The label has one character in front of the number, which is cut off.
    const price = Number(game.text('lab_price').slice(1));
    expect(price).toBeLessThanOrEqual(atOnce);
    await draw(game);
    // Near the end of a board, a tap may cost less than the button shows.
    const paid = left - ticketCount();
    expect(event === 'celebration' ? paid > 0 && paid <= price : paid === price).toBe(true);
  }
  const before = ticketCount();
  game.tap('btn_boxReward');
  await closeRewards(game);
  // The chest itself pays tickets. `before` is taken after the last draw, so the difference is the
  // chest's share alone.
  expect(ticketCount()).toBe(before + chest.tickets);
  // The draws above must have earned some of each shop coin, before the purchases below top up the
  // balances.
  for (const coin of shop.coins) expect(balanceOf(gd, coin)).toBeGreaterThan(0);

  // Complete all tasks, and buy everything in the shop.
  for (let task = 0; task < 10; task++) {
    gd.countTaskInAllEvents(task, 999);
    expect(claimTask(gd, event, task).ok).toBe(true);
  }
  for (const { id, coin, price, limit } of gd.eventShopGoods(event)) {
    // Adds only what is missing for buying the offer up to its limit. With a price of 10, a limit
    // of 3 and a balance of 12, that is 30 - 12 = 18; with a balance of 40 it is 0.
    gd.addTopValue(price * limit - Math.min(balanceOf(gd, coin), price * limit), coin);
    // Tries one purchase more than allowed. The last success must be at index `limit` - 1, and the
    // id is compared as well so that a failure names the offer.
    const sold = Array.from({ length: limit + 1 }, () => buyFromEventShop(gd, event, id).ok);
    expect([id, sold.lastIndexOf(true) + 1]).toEqual([id, limit]);
  }
  await closeRewards(game);

  // Claim the free and paid rewards of all days, and all milestones.
  const { sign, milestones } = EVENTS[event];
  const claimed: unknown[] = [];
  // Records two attempts per reward, so `claimed` must alternate between true and false, starting
  // with true.
  const claimTwice = (take: () => { ok: boolean }): void => void claimed.push(take().ok, take().ok);
  if (sign) {
    // Each call opens one more day, so one call per day opens them all.
    for (const _ of gd.eventSignInDays(event as SignEventId)) gd.openNextSignInDay(event as SignEventId);
    // Delivers the paid track, without which the claims on the second track would be refused.
    gd.sendPayRewards(sign.product);
    for (const { goal } of gd.eventSignInDays(event as SignEventId)) {
      for (const track of [0, 1] as const) claimTwice(() => claimEventDay(gd, event as SignEventId, track, goal));
    }
  }
  if (milestones) {
    // High enough for the goals of all milestones. Both counters are set, so the line needn't know
    // which event is running.
    gd.netData.openBlindBoxDt.drawNum = gd.netData.celebrationInfo.drawNum = 99_999;
    for (const { goal } of gd.eventMilestones(event as MilestoneEventId))
      claimTwice(() => claimMilestone(gd, event as MilestoneEventId, goal));
  }
  expect(claimed).toEqual(claimed.map((_, i) => i % 2 === 0));

  // When the run is over, the next one starts without any tickets, draws or purchases.
  const { start: began, days, number } = gd.eventRun(event);
  game.now = began + days * DAY + 1;
  // A little more than a second, so that the countdown on the screen is refreshed.
  game.step(1.1);
  expect([gd.isEventOn(event), game.text('lab_time')]).toEqual([false, '剩余时间：0天 00:00:00']);
  gd.writeLocalSave();
  // Boots on the same storage with the later clock, so the old draws and purchases are in the save
  // and must be cleared by the new run.
  const next = await startEvent(event, storage, game.now);
  expect(next.gd.eventRun(event).number).toBe(number + 1);
  expect([balanceOf(next.gd, ticket), next.gd.eventChest(event).draws]).toEqual([0, 0]);
  expect(next.gd.eventShopGoods(event).every(({ taken }) => !taken)).toBe(true);
});

it('a player who is online when the next run begins keeps the tickets that he gets afterwards', async () => {
  const storage = new Map<string, string>();
  const game = await startEvent('turnTable', storage, Date.parse('2026-03-02T12:00+08:00'));
  const { gd } = game;
  const { ticket } = EVENTS.turnTable;
  gd.addTopValue(5, ticket);
  const { start, days } = gd.eventRun('turnTable');
  game.now = start + days * DAY + 1;
  gd.beginDayIfDue();
  // Beginning a day starts the next run within the same session, and the five old tickets are
  // gone.
  expect([gd.isEventOn('turnTable'), balanceOf(gd, ticket)]).toEqual([true, 0]);
  gd.addTopValue(3, ticket);
  gd.writeLocalSave();
  // The new run must not be started a second time at this launch, or it would clear the three
  // tickets as well.
  const next = await startEvent('turnTable', storage, game.now);
  expect(balanceOf(next.gd, ticket)).toBe(3);
});

it('playing past midnight counts as a visit on the new day, and completes its visit task', async () => {
  const game = await startEvent('turnTable', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  // Only the first visit is counted by hand. On the following days `beginDayIfDue` has to do it,
  // and has to make the task claimable again.
  game.gd.countLogin();
  for (let day = 0; day < 3; day++) {
    expect(claimTask(game.gd, 'turnTable', VISIT).ok).toBe(true);
    game.now += DAY;
    game.gd.beginDayIfDue();
  }
});

it('a player who is online when an event opens gets credit for a visit', async () => {
  const { gd } = await startEvent('turnTable', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  // Clears the visit that the launch may have counted, so the claim below depends on `updateDay`
  // alone.
  Object.assign(gd.netData.turnTableTaskRecord[VISIT], { num: 0, state: 0 });
  // After three survived days the event is still closed and the claim fails; after five it is open
  // and the visit counts.
  for (const surviveDay of [3, 5]) {
    Object.assign(gd.netData, { surviveDay });
    gd.mgr_game.updateDay();
    expect(claimTask(gd, 'turnTable', VISIT).ok).toBe(surviveDay === 5);
  }
});

it('surplus celebration points count towards the next box', async () => {
  const { gd } = await startEvent('celebration', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  for (let i = 0; i < 4; i++) gd.addTopValue(150, enums.topValueType.celebrationPoint);
  // 4 × 150 = 600 points fill six boxes of 100 and leave nothing. If the surplus of 50 were
  // dropped each time, there would be only four.
  expect(gd.netData.celebrationBoxTaskDt).toMatchObject({ num: 6, vitality: 0 });
});

it('pots are broken one by one or in rows, until the key opens the next floor', async () => {
  const game = await startEvent('openBox', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  const { gd } = game;
  const info = gd.netData.openBoxInfo;
  gd.addTopValue(4, enums.topValueType.openBoxHammer);
  await game.open('layer_openBox');
  const pots = (): Node[] => game.node('n_normContext').children as Node[];
  // Taps the pot, then the mask that covers the board, and waits until the rewards are closed. It
  // needs a tap that really breaks something, or the wait for rewards would fail.
  const smash = async (i: number): Promise<void> => {
    game.tap(pots()[i]);
    game.tap('n_mask');
    await closeRewards(game);
  };
  await smash(0);
  // The ids of the pots start at 1, while `pots()` is indexed from 0.
  expect([info.unLockId, info.drawTicket]).toEqual([[1], 3]);
  // Four pots of the row are left, but the player has only three hammers.
  game.tap('btn_skip');
  game.tap(pots()[1]);
  expect([info.unLockId, info.drawTicket]).toEqual([[1], 3]);
  gd.addTopValue(97, enums.topValueType.openBoxHammer);
  // Taps the second pot of each row: indices 1, 6, 11 and so on. The first pot of the first row is
  // already broken. The loop stops as soon as the key has opened the next floor.
  for (let row = 0; info.floorNum === 1; row++) await smash(5 * row + 1);
  // The new floor starts with no broken pots and without its key.
  expect([info.unLockId, info.isGetKey, game.text('lab_drawNum')]).toEqual([[], false, '第2层']);
});

it('a paid track that arrives too late for its run is converted to gems, and unlocks nothing in the next run', async () => {
  const { gd } = await startEvent('blindBox', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  const { product } = EVENTS.blindBox.sign;
  // The order is noted during the current run, so that its delivery can be matched with that run
  // later.
  gd.noteTrackOrder('blindBox', 'late');
  // Starts another run, numbered 99, between the order and its delivery.
  EVENTS.blindBox.run.reset(gd.netData, 99);
  // Read after the reset, so that the difference comes from the delivery alone.
  const { gem } = gd.netData;
  gd.sendPayRewards(product, 'late');
  expect([gd.netData.openBlindBoxDt.superGift, gd.netData.gem > gem]).toEqual([false, true]);
  // This order is noted and delivered in the same run, so it unlocks the track as usual.
  gd.noteTrackOrder('blindBox', 'in time');
  gd.sendPayRewards(product, 'in time');
  expect(gd.netData.openBlindBoxDt.superGift).toBe(true);
});

it('a paid track and the tickets in a pack are converted to gems if they are delivered after their event', async () => {
  const game = await startEvent('blindBox', new Map(), Date.parse('2026-03-02T12:00+08:00'));
  const { gd } = game;
  const { sign, gifts, ticket } = EVENTS.blindBox;
  gd.noteTrackOrder('blindBox', 'evening');
  // Both steps are needed to end the event: the settings no longer list it, and `openEvents`
  // evaluates them with the new clock.
  applySettings({ events: [] });
  game.now = Date.parse('2026-04-30T00:05+08:00');
  gd.openEvents();
  expect(gd.isEventOn('blindBox')).toBe(false);
  const { gem } = gd.netData;
  gd.sendPayRewards(sign.product, 'evening');
  // The paid track is worth 300 gems and unlocks nothing.
  expect([gd.netData.gem - gem, gd.netData.openBlindBoxDt.superGift]).toEqual([300, false]);
  const pack = gd.readProduct(gifts[0]);
  // Taken after the first conversion, so the 300 gems above don't count towards the pack.
  const had = [gd.netData.gem, balanceOf(gd, ticket)];
  gd.sendPayRewards(gifts[0], 'pack');
  const tickets = pack.find(({ cId }) => cId === ticket)!.cNum;
  const gems = pack.find(({ cId }) => cId === enums.topValueType.gem)!.cNum;
  // The gems in the pack are paid as they are, and each ticket becomes 60 gems. The ticket balance
  // stays the same.
  expect([gd.netData.gem, balanceOf(gd, ticket)]).toEqual([had[0] + gems + 60 * tickets, had[1]]);
});

it.each([
  ['the next morning', 1],
  ['a month later', 30],
])(
  'after an event, a player who returns %s gets the unclaimed rewards of opened boxes and unlocked days',
  async (_, days) => {
    const storage = new Map<string, string>();
    const game = await startEvent('blindBox', storage, Date.parse('2026-03-02T12:00+08:00'));
    const { gd } = game;
    const { sign, ticket } = EVENTS.blindBox;
    // Buys the paid track, so that the rewards of the unlocked days include the paid ones.
    gd.sendPayRewards(sign.product);
    gd.addTopValue(40, ticket);
    // The loop has no body, as its condition opens the boxes. It ends on the second floor or when
    // no more can be opened.
    while (openBlindBoxes(gd, true).ok && gd.netData.openBlindBoxDt.floor < 2);
    const open = Object.values(gd.netData.openBlindBoxDt.getReward).length;
    expect(open).toBeGreaterThan(3);
    const { start, days: length } = gd.eventRun('blindBox');
    const shown: CommonGetDt[] = [];
    // Collects the rewards instead of showing them, so that they can be counted.
    gd.gameTool.showRewards = (list) => void shown.push(...list);
    // With `days` = 1, this is one minute after the end of the run; with 30, it is 29 days later.
    game.now = start + (length + days - 1) * DAY + 60_000;
    const [{ paid }] = gd.eventSignInDays('blindBox');
    gd.beginDayIfDue();
    // One entry for each opened box, plus the paid rewards of the first sign-in day.
    expect(shown).toHaveLength(open + paid.length);
    // The unclaimed rewards must not include tickets for the event that has just ended.
    expect(shown.every(({ cId, cType }) => cType !== enums.commonType.item || cId !== ticket)).toBe(true);
    game.now += DAY;
    gd.beginDayIfDue();
    // Another day must not pay the same rewards again.
    expect(shown).toHaveLength(open + paid.length);
  },
);

it('the shop for paper cuttings stays open for one day after the last drop, and then the next run begins', () => {
  applySettings({ events: ['killDrop'] });
  return startEvent('killDrop', new Map(), Date.parse('2026-03-02T12:00+08:00')).then((game) => {
    const { gd } = game;
    const { start, days, number } = gd.eventRun('killDrop');
    // Four moments, each one second before or after a boundary: the end of the drops, and the end
    // of the extra day for the shop.
    const seen = [days * DAY - 1000, days * DAY + 1000, (days + 1) * DAY - 1000, (days + 1) * DAY + 1000].map(
      (passed) => {
        game.now = start + passed;
        gd.beginDay();
        // The balance alternates between 0 and 390, so it changes at every moment before the flags
        // are read.
        gd.setPartMoneyNum(gd.netData.killRewardInfo.partMoney ? 0 : 390);
        const { isStart1, isStart2 } = gd.mgr_game.killRewardActivityInfo;
        return [isStart1, isStart2, gd.eventRun('killDrop').number - number];
      },
    );
    // The drops stop first while the shop stays open, and only after the extra day are both on
    // again, in the next run.
    expect(seen).toEqual([
      [true, true, 0],
      [false, true, 0],
      [false, true, 0],
      [true, true, 1],
    ]);
  });
});

it('the choice of a reward for a complete line stays open until the player has chosen, even if he leaves repeatedly', async () => {
  const storage = new Map<string, string>();
  const game = await startEvent('celebration', storage, Date.parse('2026-03-02T12:00+08:00'));
  const { gd } = game;
  const [line] = Object.values(gd.netData.celebrationInfo.superRewardList);
  const reward = { type: enums.commonType.item, id: enums.topValueType.selectEpic, num: 1, sort: 1 };
  // Marks the first line as complete and gives it a reward that needs a choice, without drawing
  // for it.
  Object.assign(line, { status: 1, reward });
  gd.writeLocalSave();
  const { start, days } = gd.eventRun('celebration');
  const pieces = (one: TestGame): number => Object.keys(one.gd.netData.weaponBag).length;
  const before = pieces(game);
  const again = async (): Promise<TestGame> => {
    // Boots a day after the end of the run, with the real game scene. `startEvent` isn't used
    // here, since it would answer the choice by itself.
    const next = await boot({ storage, now: start + (days + 1) * DAY, scene });
    await next.until(() => next.find('ui_gameTop'), 'camp');
    await next.wait(3);
    return next;
  };
  for (let i = 0; i < 2; i++) {
    const next = await again();
    // The dialog has to come back at each launch, and no piece of gear may be given before the
    // choice is made.
    expect([next.find('layer_selectWeapon') !== null, pieces(next)]).toEqual([true, before]);
    // Saves with the choice still open, so the next launch depends on the choice being part of the
    // save.
    next.gd.writeLocalSave();
  }
  const last = await again();
  last.tap('layer_selectWeapon/btn_yes');
  await last.wait(1);
  expect(last.gd.netData.toChoose).toEqual([]);
  last.gd.writeLocalSave();
  // Once the choice is made and saved, a further launch must not ask again.
  expect((await again()).find('layer_selectWeapon')).toBeNull();
});
