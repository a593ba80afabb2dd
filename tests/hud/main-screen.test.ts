/*
 * Checks the bars and buttons around the camp: resource labels, tabs, side buttons with their
 * trays, and the task bar. The tests boot a game through `start`, which waits until the top bar
 * exists, then change the game's data directly, emit events or tap buttons, and read the result
 * from the nodes. The variable `game` is shared and replaced by each start, so a node or a
 * recorder of openings taken from it belongs to that one game.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type UiName } from '../../src/configs';
import { viewport } from '../../src/engine';
import { game as scene } from '../../src/scenes/game';
import { SIDE_ENTRIES } from '../../src/views/hud/top/sideEntries';
import { boot, type GameOptions, type TestGame } from '../../headless/harness';

const { topValueType: item, uiWindowType: windowType } = enums;

let game: TestGame;
async function start(options: GameOptions = {}): Promise<void> {
  game = await boot({ scene, ...options });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  await game.wait(0.3);
}
/** Makes buttons record the names of their screens instead of opening them. Returns the list of names. */
function recordOpenings(): UiName[] {
  const opened: UiName[] = [];
  // Removing the listeners first keeps the real screens from opening, so they can't cover the next
  // button to tap. It acts on the current game, so it has to follow `start`. Requests to close a
  // screen, with `isShow` false, aren't recorded.
  game.gd.mgr_event.removeListener('onShowUI');
  game.gd.mgr_event.on('onShowUI', ({ name, isShow = true }) => void (isShow && opened.push(name)), opened);
  return opened;
}
const isShown = (name: string): boolean => game.node(name).live;

describe('the top bar', () => {
  it('shows every change of a resource', async () => {
    await start();
    const { gd } = game;
    const cases = [
      ['lbl_foodNum', item.food, 9999, '9999'],
      ['lbl_materialNum', item.material, 10050, '10K'],
      ['lbl_bulletNum', item.bullet, 1234567, '1.2M'],
      ['lbl_gemNum', item.gem, 12345, '12.3K'],
      ['lbl_djq', item.daiJinQuan, 7, '7'],
    ] as const;
    for (const [label, type, amount, text] of cases) {
      // The huge cost has to leave exactly 0, or the label wouldn't match the added amount. 9999
      // stays in full, while 10050, which is 10.05 thousand, is cut to 10K.
      gd.costTopValue(1e9, type);
      gd.addTopValue(amount, type);
      expect([label, game.text(label)]).toEqual([label, text]);
    }
    gd.netData.gold = 5;
    gd.emit('onTopValueChange', item.moneyBox2);
    expect(game.text('lbl_goldNum')).toBe('5');
    gd.netData.oil = 30;
    gd.netData.superMonthCard.getState = true;
    gd.costPower(5);
    expect(game.text('lbl_oil')).toBe('25/50');
  });

  it("opens the player's profile and the pop-ups for refilling resources, but not while the game is paused", async () => {
    await start();
    const opened = recordOpenings();
    for (const name of ['btn_setting', 'n_lbl_foodNum', 'n_lbl_oil']) game.tap(name);
    game.gd.mgr_game.isPause = true;
    game.tap('n_lbl_foodNum');
    expect(opened).toEqual(['layer_playerInfo', 'layer_addRes', 'layer_addRes']);
  });
});

describe('on a phone with a status bar', () => {
  it('the top bar is lower, and stays lower when the window changes', async () => {
    await start();
    const y = game.node('n_uiTop').y;
    await start({ prepare: (gd) => (gd.ad.isStatusBar = () => true) });
    expect(game.node('n_uiTop').y).toBe(y - 40);
    // The height grows from 1280 to 1600. Positions count from the centre, so the top edge moves
    // up by 320 / 2 = 160 while the offset of 40 stays, and the bottom edge lies at -1600 / 2 =
    // -800.
    viewport.height = 1600;
    game.step(0.1);
    expect([game.node('n_uiTop').y, game.gd.mgr_game.campUiBottomY]).toEqual([y - 40 + 160, -800 + 136]);
    // The viewport is imported and not part of `game`, so its height is put back by hand.
    viewport.height = 1280;
  });

  it('the buttons of all screens are lower, too', async () => {
    const backButton = async (isStatusBar: boolean): Promise<number> => {
      await start({ prepare: (gd) => (gd.ad.isStatusBar = () => isStatusBar) });
      await game.open('ui_pvp');
      return game.node('ui_pvp/btn_close').y;
    };
    expect(await backButton(true)).toBe((await backButton(false)) - 40);
  });
});

describe('the tabs', () => {
  it('open one screen at a time behind the bars, and return to the camp', async () => {
    await start({ prepare: (gd) => (gd.netData.surviveDay = 3) });
    const { gd } = game;
    const hud = game.node('ui_gameTop');
    expect([isShown('n_bgLeft'), isShown('n_task')]).toEqual([true, true]);
    game.tap('btn_map');
    // The bar changes immediately, but the screen opens only when it has loaded.
    expect([gd.mgr_game.curUiWindow, game.node('btn_map').height]).toEqual([windowType.map, 156]);
    await game.until(() => hud.getChildByName('ui_map'), 'chapter view');
    game.step(0.2);
    expect([isShown('n_bgLeft'), isShown('n_task'), game.node('pre_camp').opacity]).toEqual([false, false, 0]);
    expect(hud.getChildByName('ui_map')!.zIndex).toBeLessThan(game.node('n_windowList').zIndex);

    // A tap on the open tab must not add a second chapter view. Waiting for the touch limit to end
    // gives a wrongly started load the time to show up.
    game.tap('btn_map');
    await game.until(() => !game.node('layer_uis/nodeTouchLimit').live);
    expect(hud.children.filter(({ name }) => name === 'ui_map')).toHaveLength(1);

    game.tap('btn_camp');
    game.step(0.2);
    expect([hud.getChildByName('ui_map'), game.node('pre_camp').opacity]).toEqual([null, 255]);
    expect([isShown('n_bgLeft'), isShown('n_task')]).toEqual([true, true]);
  });

  it('highlight the last one if two open in quick succession, for example the shop after a defeat', async () => {
    await start();
    const iconHeights = (): number[] =>
      ['btn_shop', 'btn_equip', 'btn_camp', 'btn_role', 'btn_map'].map((tab) => game.node(`${tab}/img_icon`).y);
    game.gd.emit('openMainTab', windowType.map);
    // No step in between, so the second tab is requested while the change to the first has just
    // begun.
    game.gd.emit('openMainTab', windowType.shop);
    game.step(0.3);
    expect(iconHeights()).toEqual([0, -24, -24, -24, -24]);
  });

  it('disappear during a sortie and return afterwards', async () => {
    await start();
    const { mgr_game } = game.gd;
    for (const away of [windowType.outMap, windowType.campMonWave]) {
      mgr_game.setCurUiWindow(away);
      expect([isShown('n_windowList'), isShown('n_bgRight')]).toEqual([false, false]);
      mgr_game.setCurUiWindow(windowType.camp);
      expect([isShown('n_windowList'), isShown('n_bgRight')]).toEqual([true, true]);
    }
  });
});

describe('side buttons', () => {
  /** Leaves the camp and enters it again. Returns the names of the visible buttons. */
  const enterCamp = (): string[] => {
    // The tests set a day or an event first and then make this round trip, so that the buttons are
    // decided anew. `active` is used because a button in a closed tray isn't live even if it is on
    // offer.
    game.gd.mgr_game.setCurUiWindow(windowType.outMap);
    game.gd.mgr_game.setCurUiWindow(windowType.camp);
    return SIDE_ENTRIES.map(({ name }) => name).filter((name) => game.node(name).active);
  };

  it('appear on their day and during their event, and disappear when their offer ends', async () => {
    await start();
    const { gd } = game;
    const fund = (day: number): boolean => {
      gd.mgr_game.curDay = day;
      return enterCamp().includes('btn_growthFund');
    };
    expect([fund(11), fund(12)]).toEqual([false, true]);
    const { snakeGiftActiveDt } = gd.mgr_game;
    const snake = (day: number, isInTime: boolean): boolean => {
      gd.mgr_game.curDay = day;
      snakeGiftActiveDt.isInTime = isInTime;
      return enterCamp().includes('btn_snakeGift');
    };
    // Each refused case breaks one condition: day 4 is too early, and in the last case the event
    // is over.
    expect([snake(4, true), snake(5, true), snake(5, false)]).toEqual([false, true, false]);
    gd.netData.firsGiftGet = gd.netData.firsGiftReward = 7;
    expect(enterCamp()).not.toContain('btn_firstGift');
    expect(enterCamp()).not.toContain('btn_celebrate');
  });

  it('open their screens', async () => {
    await start();
    const opened = recordOpenings();
    const expected: string[] = [];
    const tapAll = (): void => {
      // The list is fixed before the first tap, so both lists have the same order. Buttons that
      // stay visible are tapped again in later rounds and repeat in both.
      const shown = SIDE_ENTRIES.filter(({ name }) => isShown(name));
      for (const { name } of shown) game.tap(name);
      expected.push(...shown.map(({ opens }) => opens));
    };
    tapAll();
    for (const more of ['btn_moreLeft', 'btn_moreRight']) {
      game.tap(more);
      tapAll();
      game.tap(more);
    }
    expect(opened).toEqual(expected);
    // Repeated names are counted once; at least nine different screens keep the comparison from
    // passing on a nearly empty list.
    expect(new Set(expected).size).toBeGreaterThan(8);
  });

  it('are in trays, which show a dot for their contents and close when the player taps elsewhere', async () => {
    await start();
    // Looked up below its button, because other buttons have a child of this name, too.
    const dot = game.node('btn_moreRight').getChildByName('img_hongdian')!;
    game.gd.netData.signInRecord.num = 1;
    game.gd.emit('onUpdateSignIn', 1);
    game.step(0.5);
    expect([isShown('btn_signIn'), dot.live]).toEqual([false, true]);
    game.tap('btn_moreRight');
    expect([isShown('btn_signIn'), dot.live]).toEqual([true, false]);
    game.tap('btn_moreLeft');
    expect([isShown('btn_signIn'), isShown('n_trayLeft')]).toEqual([false, true]);
    // The tray must not be wider than its buttons.
    const tray = game.node('n_trayLeft');
    const held = tray.children.filter(({ active }) => active);
    // Up to three buttons count, plus half of one as margin: two buttons allow less than 2.5
    // widths, five less than 3.5.
    expect(tray.width).toBeLessThan((Math.min(held.length, 3) + 0.5) * held[0].width);
    game.tap('n_outside');
    expect([isShown('n_trayLeft'), isShown('n_outside')]).toEqual([false, false]);
  });

  it("count down the five hours of a hero's offer, and then remove the offer", async () => {
    await start();
    const { gd } = game;
    // One second of the five hours has passed, hence 04:59:59. Below, the start moves back five
    // more hours, so 5:00:01 have passed and the offer is over.
    gd.netData.selfChooseRoleGift = {
      getState: false,
      startTime: gd.serverTime - 1000,
      isInTime: true,
      isShow: true,
      isOffered: true,
      ordered: {},
    };
    enterCamp();
    expect(game.text('lbl_selfChooseGiftTime')).toBe('04:59:59');
    gd.netData.selfChooseRoleGift.startTime -= 5 * 3_600_000;
    game.step(1.1);
    expect([game.node('btn_selfChooseGift').active, gd.netData.selfChooseRoleGift.isInTime]).toEqual([false, false]);
  });

  it('show a dot for the first gift once a day', async () => {
    await start();
    const dot = game.node('btn_firstGift').getChildByName('img_hongdian')!;
    expect(dot.live).toBe(true);
    recordOpenings();
    game.tap('btn_firstGift');
    expect(dot.live).toBe(false);
    game.gd.emit('onUpdateRedPoint', windowType.camp);
    expect(dot.live).toBe(false);
  });
});

describe('the task bar', () => {
  beforeEach(() => start({ prepare: (gd) => (gd.netData.surviveDay = 4) }));

  it('shows the progress of a task, pays its reward once, and continues with the next task', async () => {
    const { gd } = game;
    const rows = gd.mgr_table.getT_taskConfig();
    // The task is picked from the table by its properties, not by a fixed id. If no row fits, the
    // next line throws.
    const paid = Object.values(rows).find(({ rewardId, isLock }) => rewardId === item.gem && isLock === 1)!;
    gd.netData.taskRecord = { id: paid.id, state: 1, type: paid.type, num: 0 };
    gd.emit('onTaskChange');
    expect(game.text('lbl_desc')).toBe(`${paid.des}(0/${paid.taskTarget})`);
    // State 1 is unfinished, so this tap must not claim anything.
    game.tap('n_task');
    expect(gd.netData.taskRecord.id).toBe(paid.id);

    const { gem } = gd.netData;
    // `num` is still 0, so the full count in the label has to follow from state 2 alone.
    gd.netData.taskRecord.state = 2;
    gd.emit('onTaskChange');
    expect(game.text('lbl_desc')).toBe(`${paid.des}(${paid.taskTarget}/${paid.taskTarget})`);
    game.tap('n_task');
    expect([gd.netData.gem, gd.netData.taskRecord.id > paid.id]).toEqual([gem + paid.num, true]);
    await game.until(() => game.find('layer_commonGet'), 'the rewards');
  });

  it('disappears when the last task is claimed', () => {
    const { gd } = game;
    // Takes the number of rows as the last id, which holds while the ids run from 1 without gaps.
    const id = Object.keys(gd.mgr_table.getT_taskConfig()).length;
    gd.netData.taskRecord = { id, state: 3, type: 1, num: 0 };
    gd.emit('onTaskChange');
    expect(isShown('n_task')).toBe(false);
    gd.mgr_game.setCurUiWindow(windowType.camp);
    expect(isShown('n_task')).toBe(false);
  });
});
