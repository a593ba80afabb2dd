/*
 * Checks the task lists: daily and weekly tasks, the tasks of events, and the shop where event
 * coins are spent. Tests mostly write progress straight into `netData`, open the screen, tap a
 * row's button and then compare points, gems and chest records. The button of a finished task
 * claims its reward, while that of an unfinished one leaves the list for another place, which is
 * why a stray second tap matters. Some tests replace the game from `beforeEach` with one that runs
 * the full scene, because they need the HUD, the map or the passing of midnight.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { EVENTS, TASK_EVENTS } from '../../src/center/events/table';
import { toRecord, enums, DRAW_EVENT_IDS, DRAW_EVENTS } from '../../src/configs';
import { input, type Node } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { boot, type TestGame } from '../../headless/harness';

/**
 * Gives the task screen for an event id. It has to cover the ids in `TASK_EVENTS`, because the
 * event test opens `PANELS[id]` for each of them.
 */
const PANELS = {
  turnTable: 'layer_turnTableTask',
  ...toRecord(DRAW_EVENT_IDS, (id) => `layer_${DRAW_EVENTS[id].tasksName}Task` as const),
  blindBox: 'layer_blindBoxTask',
  celebration: 'layer_celebrationTask',
} as const;

let game: TestGame;
beforeEach(async () => {
  game = await boot();
});

/** Looks up a task's row each time, because the rows change their order. */
const row = (text: string): Node => game.node('n_content').children.find((node) => game.texts(node).includes(text))!;
const claim = (text: string): void => game.tap(row(text).findDeep('btn_claim')!);

describe('daily and weekly tasks', () => {
  it('are all claimed with a single tap, pay only once, and give points that open chests', async () => {
    const { gd } = game;
    const { netData } = gd;
    gd.addTask(0, enums.dayTaskType.buyShop, 1);
    await game.open('layer_achievement');
    // Keeps the node itself, not its place in the list, so its position can still be compared
    // after the rows have been sorted anew.
    const [first] = game.node('n_content').children;
    claim('到营地点个名');
    claim('到营地点个名');
    // The first tap has already claimed this task too, so the points stay at 25 in total.
    claim('商店购物1次');
    expect(netData.liveness.dailyL).toBe(25);
    expect(game.text('lbl_points')).toBe('25');
    // Claimed tasks move below unfinished ones.
    game.step(1);
    // The y axis points up, so a smaller y is further down the list.
    expect(first.y).toBeLessThan(row('外出探索3次').y);

    const { food } = netData;
    // 25 points aren't enough for the second chest. The tap only shows its contents, in a popup
    // that has to be closed before the next chest is tapped.
    game.tap('btn_chest1');
    expect([netData.dayilyGetRecord, netData.food]).toEqual([[], food]);
    game.tap('pre_rewardShow/btn_close');
    game.tap('btn_chest0');
    game.tap('btn_chest0');
    expect([netData.dayilyGetRecord, netData.food]).toEqual([[0], food + 100]);
  });

  it('are separate lists with separate points', async () => {
    const { netData } = game.gd;
    // Makes the weekly task claimable without playing for it. Its 15 points must go to `weekL` and
    // leave `dailyL` at 0.
    netData.weekTaskLoad[3] = { targetNum: 1, getState: 1 };
    await game.open('layer_achievement');
    game.tap('btn_weekly');
    claim('人物升阶1次');
    expect([netData.liveness.dailyL, netData.liveness.weekL, game.text('lbl_title')]).toEqual([0, 15, '周常']);
  });

  it('restart at midnight after a Sunday, even if their screen is open', async () => {
    // Starts one minute before the end of a Sunday, with the time zone given explicitly so that
    // the result doesn't depend on the machine.
    game = await boot({
      scene,
      now: Date.parse('2026-03-08T23:59+08:00'),
      prepare: (gd) => (gd.netData.surviveDay = 3),
    });
    await game.until(() => game.find('ui_gameTop'));
    const { netData } = game.gd;
    netData.liveness.weekL = 60;
    netData.weekGetRecord = [0];
    netData.weekTaskLoad[3] = { targetNum: 1, getState: 1 };
    // The progress was written directly into the data, so the red dots have to be updated by hand.
    game.gd.gameTool.isHaveRed_task();
    await game.open('layer_achievement');
    game.tap('btn_weekly');
    const dot = game.node('btn_weekly/img_hongdian');
    expect([game.text('lbl_points'), dot.active]).toEqual(['60', true]);
    // Two minutes from 23:59 lead to 00:01 on Monday. Here the clock runs on by itself, so the
    // test has no need to start the new day.
    await game.wait(120);
    expect([game.text('lbl_title'), game.text('lbl_points'), dot.active]).toEqual(['周常', '0', false]);
    expect([netData.weekGetRecord, game.texts(row('人物升阶1次'))]).toEqual([[], expect.arrayContaining(['0/1'])]);
  });
});

describe('an unfinished task', () => {
  it('leads to the place where it can be completed, and closes the task list', async () => {
    game = await boot({ scene, prepare: (gd) => (gd.netData.surviveDay = 3) });
    await game.until(() => game.find('ui_gameTop'));
    await game.open('layer_achievement');
    claim('外出探索3次');
    await game.until(() => game.find('ui_map'));
    // The closed list must not leave a pause behind, or the map would stand still.
    expect([game.find('layer_achievement'), game.gd.mgr_game.isPause]).toEqual([null, false]);

    game.tap('btn_camp');
    game.step(0.5);
    await game.open('layer_achievement');
    claim('补充燃料1次');
    await game.until(() => game.find('layer_addRes'));
    expect(game.find('layer_achievement')).toBeNull();
  });
});

describe.each([
  ['layer_achievement', '到营地点个名', 3],
  ['layer_sixDayActivity', '登录1天', 2],
] as const)('a second tap in %s', (panel, task, day) => {
  /**
   * `pause` is the time in seconds between the claim and the second tap, when the rows are still moving or have just
   * stopped.
   */
  it.each([0.38, 0.48, 0.7])('at the same place %f s after a claim triggers nothing', async (pause) => {
    game = await boot({ scene, prepare: (gd) => (gd.netData.surviveDay = day) });
    await game.until(() => game.find('ui_gameTop'));
    await game.open(panel);
    game.step(1);
    // Remembers the place on the screen before the claim, because the rows move afterwards and
    // another row's button comes to lie there.
    const { x, y } = game.screenPosition(row(task).findDeep('btn_claim')!);
    // Sends raw input to fixed coordinates. `game.tap` with a node would follow the row instead of
    // staying at the same place.
    const tap = (): void => {
      input.down(1, x, y);
      game.step(0.1);
      input.up(1, x, y);
    };
    tap();
    game.step(pause);
    tap();
    game.step(0.5);
    // If the tap had reached the button of the unfinished task now lying there, the screen would
    // have closed.
    expect(game.find(panel)).not.toBeNull();
    // By now, the player has had time to notice the new row.
    game.step(0.5);
    // The same tap now does lead away. This proves that there is a button at this place, so the
    // earlier tap was ignored and didn't simply miss.
    tap();
    await game.until(() => !game.find(panel));
  });
});

describe('an event', () => {
  it.each(TASK_EVENTS)('%s pays gems and points for its tasks, and tickets for its boxes', async (id) => {
    const { netData } = game.gd;
    const { listField, boxProgressField, perBox } = EVENTS[id].tasks;
    Object.assign(netData[listField][0], { state: 1, num: 1 });
    // Ten points short of a full box, so that the points of a single task are enough to fill it.
    Object.assign(netData[boxProgressField], { vitality: perBox - 10 });
    await game.open(PANELS[id]);
    const { gem } = netData;
    claim('回营地看看');
    claim('回营地看看');
    expect(netData.gem).toBe(gem + 5);
    // The points have filled at least one box. A tap opens all full boxes.
    expect(netData[boxProgressField].num).toBeGreaterThan(0);
    // What exceeds a full box stays as progress towards the next one, so the rest is below
    // `perBox`.
    expect(netData[boxProgressField].vitality).toBeLessThan(perBox);
    game.tap('btn_box');
    expect(netData[boxProgressField].num).toBe(0);
  });
});

describe("an event's shop", () => {
  it('accepts its coins, and sells only one item for a quick double tap', async () => {
    const { gd } = game;
    const { turnTableShop } = gd.netData.turnTableInfo;
    const phone = gd.eventShopGoods('turnTable').find(({ reward }) => reward.cId === enums.topValueType.talkPhone)!;
    // Enough for exactly two phones, so a wrongly accepted second tap would bring the coins down
    // to 0 at once.
    turnTableShop.exchangeItem = 2 * phone.price;
    await game.open('layer_turnTableShop');
    const buy = (): void => game.tap(row('对讲电话').findDeep('btn_buy')!);
    const { talkPhone } = gd.netData;
    buy();
    buy();
    expect([gd.netData.talkPhone, turnTableShop.exchangeItem]).toEqual([talkPhone + 1, phone.price]);
    await game.until(() => game.texts().includes('点击继续'));
    game.tap('layer_commonGet/n_bg');
    game.step(0.1);
    // After the popup has been closed, the same button sells again, so the block on double taps is
    // only temporary.
    buy();
    expect([gd.netData.talkPhone, turnTableShop.exchangeItem]).toEqual([talkPhone + 2, 0]);
    expect(game.texts(row('对讲电话'))).toContain(`已兑换 2/${phone.limit}`);
  });
});
