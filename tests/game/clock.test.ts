/*
 * Checks how the running game scene measures time: its one-second clock, the speed of the game,
 * the countdown of a mode and nested pauses. Each test waits until play has begun, subscribes
 * through `listen`, advances the game with `game.step` and then counts the events or compares
 * their order. `received` is shared by `listen` and `times` and starts anew with each call of
 * `listen`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { enums } from '../../src/configs';
import { director } from '../../src/engine';
import type { BusEvent } from '../../src/libs/Emitter';
import { game as scene } from '../../src/scenes/game';
import { boot, type TestGame } from '../../headless/harness';

let game: TestGame;
/** Names of the received events, in order. */
let received: string[];
/**
 * Call it once per test. The handlers look up `received` at the time of the event, so those of an
 * earlier call would write into the new list as well. The list also serves as the third argument
 * of `on`.
 */
const listen = (...events: BusEvent[]): void => {
  received = [];
  for (const event of events) game.gd.mgr_event.on(event, () => void received.push(event), received);
};
const times = (event: string): number => received.filter((e) => e === event).length;

beforeEach(async () => {
  game = await boot({ scene });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
});

describe('the game scene', () => {
  it('shows the HUD, has the pictures that fights look up by name, and starts play only once', () => {
    const { gd } = game;
    expect([gd.mgr_game.gameProcess, gd.mgr_game.isPause]).toEqual([enums.gameProcess.start, false]);
    expect(gd.uiRes.getSpine('role_x')?.source.attachments).toHaveProperty('meleeWeapon_1');
    expect(gd.uiRes.getExitDoorImg(0)?.name).toBe('img_exit');
    expect(gd.uiRes.getExitDoorImg(2)?.name).toBe('img_exit2');
    expect([game.text('lbl_dayNum'), game.text('lbl_timeSlot')]).toEqual(['1', '白天']);
    expect(game.errors).toEqual([]);

    listen('onGameProcess');
    // Play has already begun in `beforeEach`, so this second start must not send the event again.
    gd.mgr_game.toGameStart();
    expect(received).toEqual([]);
  });
});

describe('the one-second clock', () => {
  it("continues during a pause, but doesn't count it as playing time", () => {
    const { mgr_game } = game.gd;
    listen('onMainTime', 'onAllTimeCall');
    const before = mgr_game.allTimeCallNum;
    game.step(3);
    mgr_game.pauseGame();
    game.step(2);
    // Five seconds pass in all, and three of them before the pause. The main clock counts 5, the
    // playing time only 3.
    expect([times('onMainTime'), times('onAllTimeCall'), mgr_game.allTimeCallNum - before]).toEqual([5, 3, 3]);
  });

  it('runs at the speed of the game, and a new speed replaces the old one', () => {
    const { gd } = game;
    listen('onMainTime');
    gd.netData.brokenBridgeGameSpeed = 2;
    gd.mgr_game.setGameSpeed();
    // Called twice on purpose. If the clock of the first call kept running beside the second,
    // three seconds at double speed would give 12 ticks instead of 6.
    gd.mgr_game.setGameSpeed();
    game.step(3);
    expect([times('onMainTime'), director.speed]).toEqual([6, 2]);
    gd.mgr_game.resetGameSpeed();
    game.step(3);
    // Three more seconds at normal speed add 3 to the earlier 6.
    expect(times('onMainTime')).toBe(9);
  });

  it('advances the countdown before units act, and updates debuffs only on the outdoor map', () => {
    const { mgr_game } = game.gd;
    mgr_game.setGameModeType(enums.gameMode.challenge);
    mgr_game.setGameModeTimeNum(60);
    mgr_game.setPlayerInMapType('map_1');
    listen('onShowTimeLimit', 'onAllTimeCall', 'upDateDebuff');
    game.step(1);
    // Compares the whole list, so both the order and the single occurrence of each event matter
    // within one second.
    expect(received).toEqual(['onShowTimeLimit', 'onAllTimeCall', 'upDateDebuff']);
    mgr_game.setPlayerInMapType('room_b5');
    game.step(1);
    expect(times('upDateDebuff')).toBe(1);
  });

  it('delays an air drop until the player is in the camp', () => {
    const { mgr_game } = game.gd;
    listen('addAirFly');
    mgr_game.airFlyTime = 2;
    mgr_game.setCurUiWindow(enums.uiWindowType.shop);
    // The drop is due after 2 seconds, but the shop is open, so it has to wait and must not be
    // lost.
    game.step(5);
    expect(received).toEqual([]);
    mgr_game.setCurUiWindow(enums.uiWindowType.camp);
    game.step(5);
    expect(times('addAirFly')).toBe(1);
  });
});

describe('a pause', () => {
  it('ends only when `resumeGame` has been called as often as `pauseGame`', () => {
    const { mgr_game } = game.gd;
    const listener = vi.fn();
    game.gd.on('onGamePause', listener);
    // Resuming without a pause has no effect.
    mgr_game.resumeGame();
    mgr_game.pauseGame();
    mgr_game.pauseGame();
    mgr_game.resumeGame();
    // Listeners hear only about a change: two calls of `pauseGame` send one `true`, and the first
    // `resumeGame` sends nothing because one pause is still open.
    expect([mgr_game.isPause, listener.mock.calls]).toEqual([true, [[true]]]);
    mgr_game.resumeGame();
    expect([mgr_game.isPause, listener.mock.calls]).toEqual([false, [[true], [false]]]);
  });
});
