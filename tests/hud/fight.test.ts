/*
 * Checks the controls and displays over a fight in the game scene of a headless game. Fingers and
 * keys are simulated through the engine's input, in which each finger has its own number, and the
 * results are read from the nodes on the screen or from the events that the controls send. The
 * setup boots the scene, waits for ui_gameTop and then selects the fight's window and the
 * following camera. Most groups then call enter, which sets the mode before it announces the
 * hero's arrival on the map.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type GameMode, type UiWindowType } from '../../src/configs';
import { input, Node } from '../../src/engine';
import type { SkillAimInput } from '../../src/libs/payloads';
import { game as scene } from '../../src/scenes/game';
import { CAMERA_FOLLOW } from '../../src/center/gameMgr/state';
import { boot, type TestGame } from '../../headless/harness';

const { gameMode, mapType, uiWindowType } = enums;

let game: TestGame;
beforeEach(async () => {
  game = await boot({ scene });
  await game.until(() => game.find('ui_gameTop'), 'start of play');
  await game.wait(0.3);
  game.gd.mgr_game.setCurUiWindow(uiWindowType.outMap);
  game.gd.mgr_game.setCameraType(CAMERA_FOLLOW);
});
/**
 * Compares vectors with a small tolerance, since directions come from divisions. It also accepts
 * -0 where 0 is expected, which toEqual alone wouldn't do. The casts let the matchers pass as
 * numbers.
 */
const closeTo = (x: number, y: number) => ({ x: expect.closeTo(x) as number, y: expect.closeTo(y) as number });
/** Makes the hero enter or leave the map in the given mode. */
const enter = (mode: GameMode, isThere = true): void => {
  // The mode comes first, because the event makes the buttons appear, and which ones appear
  // depends on the mode.
  game.gd.mgr_game.setGameModeType(mode);
  game.gd.emit('onShowJiaoHuUi', isThere);
};

describe('the joystick', () => {
  it('appears under the thumb, follows when the thumb moves too far, and stops the hero when the thumb is lifted', () => {
    // The returned list grows with each event that is sent, so its last entry is the current
    // direction.
    const directions = game.hear('onGameControlAct');
    input.down(1, -100, -300);
    const stick = game.node('btn_control');
    const knob = game.node('img_knob');
    expect([stick.live, stick.x, stick.y]).toEqual([true, -100, -300]);
    // The thumb moves 400 to the right, farther than the ring's radius. The knob stops at the rim,
    // and the ring is dragged along until its centre is one radius behind the thumb.
    input.move(1, 300, -300);
    expect([directions.at(-1), knob.x]).toEqual([closeTo(1, 0), stick.width / 2]);
    // The ring has followed the thumb, so the direction changes as soon as the thumb turns back.
    expect(stick.x).toBeCloseTo(300 - stick.width / 2);
    // At 150 the thumb is still right of where it started, but left of the ring's new centre, so
    // the hero turns round.
    input.move(1, 150, -300);
    expect(directions.at(-1)).toEqual(closeTo(-1, 0));
    // An offset of 3 in both directions is too small to count, and the hero stands still.
    input.move(1, stick.x + 3, -297);
    expect(directions.at(-1)).toEqual(closeTo(0, 0));
    // Here the thumb is 30 above the centre. The knob shows this distance, but the direction has
    // length 1, so the hero's speed doesn't depend on how far the knob is pulled.
    input.move(1, stick.x, -270);
    expect([directions.at(-1), knob.y]).toEqual([closeTo(0, 1), expect.closeTo(30)]);
    // Lifting the thumb stops the hero even during a pause, but new touches are ignored until the pause ends.
    game.gd.mgr_game.isPause = true;
    input.up(1, stick.x, -270);
    expect([directions.at(-1), stick.live]).toEqual([closeTo(0, 0), false]);
    input.down(1, -100, -300);
    expect(stick.live).toBe(false);
  });

  it('follows only the thumb that drags it, and ignores a palm and other fingers', () => {
    const directions = game.hear('onGameControlAct');
    const stick = game.node('btn_control');
    // First, a palm rests on the screen.
    input.down(1, 250, -400);
    // The stick belongs to the finger that drags, not to the first one that touches the screen.
    // Otherwise the resting palm would block it.
    input.down(2, -100, -300);
    input.move(2, -100, -200);
    expect(directions.at(-1)).toEqual(closeTo(0, 1));
    // The stick's place is remembered, so that the check below notices if another finger has moved
    // it.
    const { x } = stick;
    input.down(3, 200, 0);
    input.move(3, 250, 0);
    input.up(3, 250, 0);
    input.cancel(1);
    game.step(0.2);
    expect([directions.at(-1), stick.live, stick.x]).toEqual([closeTo(0, 1), true, x]);
    // This finger goes down while the stick is still in use. It doesn't take over when the other
    // is lifted, so the hero stops, but its next movements control the stick without a new touch.
    input.down(4, 200, -300);
    input.up(2);
    expect([directions.at(-1), stick.live]).toEqual([closeTo(0, 0), false]);
    // The player continues with the other thumb.
    input.move(4, 230, -300);
    input.move(4, 260, -300);
    expect(directions.at(-1)).toEqual(closeTo(1, 0));
    input.up(4);
    expect(directions.at(-1)).toEqual(closeTo(0, 0));
  });

  it('continues with a thumb that was held down while a screen was open', async () => {
    const directions = game.hear('onGameControlAct');
    input.down(7, -100, -300);
    input.move(7, -100, -200);
    await game.open('layer_pause');
    // The finger is still down, but while the screen is open its movements must not reach the
    // hero.
    input.move(7, -100, -180);
    expect(directions.at(-1)).toEqual(closeTo(0, 0));
    game.step(0.5);
    game.tap('layer_pause/btn_close');
    game.step(0.5);
    // The stick starts afresh where the thumb is now, at (-100, -170), so moving on to (-60, -170)
    // points right. With the old centre at (-100, -300), the direction would be mostly upwards.
    input.move(7, -100, -170);
    input.move(7, -60, -170);
    expect(directions.at(-1)).toEqual(closeTo(1, 0));
    input.up(7, -60, -170);
    expect(directions.at(-1)).toEqual(closeTo(0, 0));
  });

  it('also works with the keyboard, and moves the hero diagonally while two keys are held', () => {
    const directions = game.hear('onGameControlAct');
    for (const [key, isDown] of [
      ['w', true],
      ['d', true],
      ['w', false],
      ['d', false],
    ] as const)
      input.key(key, isDown);
    // There is one direction for each change of a key. Two keys give 1/√2 on each axis, so the
    // hero isn't faster diagonally, and releasing one key leaves the direction of the other.
    expect(directions).toEqual([closeTo(0, 1), closeTo(Math.SQRT1_2, Math.SQRT1_2), closeTo(1, 0), closeTo(0, 0)]);
  });
});

describe('the fight buttons', () => {
  it.each([
    ['the main line', gameMode.normal, ['btn_jiaohu', 'btn_changeWeapon', 'btn_treat', 'btn_pause']],
    ['endless defence', gameMode.endLessDef2, ['btn_jiaohu', 'btn_changeWeapon', 'btn_treat', 'btn_pause', 'btn_buff']],
    ['the bridge', gameMode.brokenBridge, ['btn_pause', 'btn_gameSpeed']],
    ['a duel without a pet', gameMode.pvp, []],
  ])('are the right ones for %s', (_, mode, shown) => {
    // The order matters: live() keeps it, and the lists in the table above have to follow it.
    const all = ['btn_jiaohu', 'btn_changeWeapon', 'btn_treat', 'btn_pause', 'btn_buff', 'btn_gameSpeed'];
    const live = (): string[] => all.filter((name) => game.node(name).live);
    enter(mode);
    expect(live()).toEqual(shown);
    enter(mode, false);
    expect(live()).toEqual([]);
  });

  it('search the container within reach', () => {
    enter(gameMode.normal);
    // The first tap comes before any container is within reach, and the last after it has gone.
    // Only the tap in between may send its id.
    const searched = game.hear('onSendCollection');
    game.tap('btn_jiaohu');
    game.gd.emit('onGameResponse', { id: 'col_1', type: enums.playerResponseType.collect, pos: { x: 0, y: 0 } });
    expect(game.node('btn_jiaohu').opacity).toBe(255);
    game.tap('btn_jiaohu');
    game.gd.emit('onGameResponse', null);
    game.tap('btn_jiaohu');
    expect(searched).toEqual(['col_1']);
  });

  it('switch to the gun only if there are enough bullets, but always to the blade', () => {
    enter(gameMode.normal);
    const { gd } = game;
    // Puts the given weapon type in the hero's hand, 1 for the blade or 2 for the gun, taps the
    // button, and returns the type that he holds afterwards.
    const weaponAfter = (type: number, bullet: number): number => {
      Object.assign(gd.netData, { weapon_atkType: type, bullet });
      game.tap('btn_changeWeapon');
      return gd.netData.weapon_atkType;
    };
    // Without a bullet cost there is no gun to switch to, so even 1000 bullets don't help, and a
    // notice says so.
    gd.mgr_game.resetCurMinBulletCost();
    expect([weaponAfter(1, 1000), game.texts().includes(enums.tipStr.noGun)]).toEqual([1, true]);
    gd.mgr_game.setCurMinBulletCost(2);
    // A shot costs 2 bullets here: 1 isn't enough, 2 are, and the way back to the blade needs
    // none.
    expect([weaponAfter(1, 1), weaponAfter(1, 2), weaponAfter(2, 0)]).toEqual([1, 2, 1]);
    // Shots are free in challenges.
    gd.mgr_game.setGameModeType(gameMode.challenge);
    expect(weaponAfter(1, 0)).toBe(2);
    gd.mgr_game.setGameModeType(gameMode.cataclysm);
    // This mode has its own limit on bullets. All 200 are already used, so the 1000 that the
    // player owns don't count.
    gd.mgr_game.setCurResLimit(5, 200);
    gd.mgr_game.addUseResNum(0, 200);
    expect(weaponAfter(1, 1000)).toBe(1);
  });

  it('show the weapon to switch to, and highlight the blade when a zombie bites a hero with a gun', () => {
    const { gd } = game;
    const rows = Object.entries(gd.mgr_table.getT_weaponConfig());
    // Takes the first weapon of each type from the table, and skips the row with the id 0.
    const [blade, gun] = [1, 2].map((type) => Number(rows.find(([id, row]) => Number(id) && row.type === type)![0]));
    enter(gameMode.normal);
    const button = game.node('btn_changeWeapon');
    // Tells which of the button's two pictures is visible: the first is shown without a second
    // weapon, and the other one with it.
    const pictures = (): boolean[] => ['img', 'img_next'].map((name) => button.findDeep(name)!.active);
    gd.useWeapon(gd.addWeapon(gun));
    game.step(0.1);
    // The hero has no blade to switch to.
    expect(pictures()).toEqual([true, false]);
    gd.useWeapon(gd.addWeapon(blade));
    game.step(0.1);
    expect(pictures()).toEqual([false, true]);

    // The test changes this object and curRoleDt later. The hero below refers to both of them, so
    // the button sees each change.
    const nearest = { isThere: false };
    const curRoleDt = { hp: 100 };
    const hero = { isInitFinish: true, curRoleDt, maxRoleHp: 100, holdsBlade: false, mWeaponInfo: { id: blade } };
    const foes = { nearest: () => (nearest.isThere ? 'mon_1' : null) };
    gd.mgr_game.playerTs = {
      ...hero,
      fighterRules: { foes },
      node: { valid: false },
    } as unknown as typeof gd.mgr_game.playerTs;
    // Takes one point of health from the hero and tells whether the button grows. The first step
    // runs with the zombie in place and the health unchanged, so that the loss falls between two
    // updates.
    const grows = (isClose: boolean): boolean => {
      nearest.isThere = isClose;
      game.step(0.1);
      curRoleDt.hp--;
      game.step(0.2);
      return button.scale > 1;
    };
    // Losing health isn't enough: a zombie has to be close as well.
    expect([grows(false), grows(true)]).toEqual([false, true]);
    // The wait lets the first highlight end. Once the player has used the button, the same bite
    // must not make it grow again.
    game.step(3);
    game.tap('btn_changeWeapon');
    game.tap('btn_changeWeapon');
    game.step(1);
    expect(grows(true)).toBe(false);
  });

  it('can speed up a fight on the bridge from level 20 on', () => {
    enter(gameMode.brokenBridge);
    const { netData } = game.gd;
    // Taps the button twice at the given level and returns the speed after each tap. At 19 the
    // speed stays at 1. At 20 the first tap doubles it, and the second brings it back.
    const speeds = (level: number): number[] => {
      netData.brokenBridge.curBrokenBridgeId = level;
      return [1, 2].map(() => {
        game.tap('btn_gameSpeed');
        return netData.brokenBridgeGameSpeed;
      });
    };
    expect([speeds(19), speeds(20)]).toEqual([
      [1, 1],
      [2, 1],
    ]);
  });
});

describe('bandages', () => {
  const hurt = (): void => {
    const { playerInfo } = game.gd.netData;
    // With a maximum of 100, each point healed is one percent, which keeps the expected numbers
    // simple.
    Object.assign(playerInfo, { hp: 20, maxHp: 100 });
  };
  /** Wounds the hero and taps the button. Returns his health and the remaining bandages. */
  const treat = (): [hp: number, left: number] => {
    hurt();
    game.tap('btn_treat');
    return [game.gd.netData.playerInfo.hp, game.gd.netData.bandage];
  };
  beforeEach(() => {
    enter(gameMode.normal);
    game.gd.netData.bandage = 3;
  });

  it('heal a tenth of the maximum health, and skills can make them stronger or prevent them from being used up', () => {
    const { mgr_game } = game.gd;
    // The entries are evaluated from left to right, so the text is read after the treatment. A
    // tenth of 100 raises the health from 20 to 30.
    expect([treat(), game.text('btn_treat')]).toEqual([[30, 2], 'x2']);
    // Half as much again turns 10 points into 15, so the health reaches 35, and one bandage is
    // used.
    mgr_game.useBandageRefine = 0.5;
    expect(treat()).toEqual([35, 1]);
    mgr_game.useBandageRefine = 0;
    // This skill gives the same 15 points, but the number of bandages stays at 1.
    mgr_game.useBandage = [[100, 0.5]];
    expect(treat()).toEqual([35, 1]);
  });

  it('have a button that fades when none are left', () => {
    const button = game.node('btn_treat');
    const { opacity } = button;
    // Uses up all three bandages, since each call wounds the hero again before it treats him.
    for (let left = 3; left; left--) treat();
    expect(button.opacity).toBeLessThan(opacity);
    // New bandages must restore the button at once, without another tap.
    game.gd.addTopValue(2, enums.topValueType.bandage);
    expect(button.opacity).toBe(opacity);
  });

  it("can't be used if none are left or the mode forbids them, and such taps don't count for the task", () => {
    const { gd } = game;
    gd.netData.taskRecord = { id: 1, state: 1, type: enums.task.useBandage, num: 0 };
    gd.netData.bandage = 0;
    expect([treat(), gd.netData.taskRecord.num]).toEqual([[20, 0], 0]);
    gd.netData.bandage = 9;
    for (const mode of [gameMode.challenge4, gameMode.endLessDef, gameMode.bossTest, gameMode.pvp]) {
      gd.mgr_game.setGameModeType(mode);
      // The mode is part of the comparison only so that a failure names it.
      expect([mode, ...treat()]).toEqual([mode, 20, 9]);
    }
    gd.mgr_game.setGameModeType(gameMode.cataclysm);
    // The limit allows one treatment. The second tap leaves the health at 20, although 8 bandages
    // remain.
    gd.mgr_game.setCurResLimit(1, 9);
    expect([treat(), treat()]).toEqual([
      [30, 8],
      [20, 8],
    ]);
    // Of all the taps in this test, only the one that healed counts.
    expect(gd.netData.taskRecord.num).toBe(1);
  });

  it('of a pet are used before those of the player', () => {
    const { gd } = game;
    const pets = Object.values(gd.mgr_table.getT_petSkillConfig());
    // Takes a skill with a picture from the table instead of a fixed id. Its p2 is the share of
    // the maximum health that a bandage heals.
    const { id, p2 } = pets.find(({ imgName }) => imgName)!;
    gd.mgr_game.setBandageSkillList(id, 2);
    gd.emit('onSetBandageSkill', true);
    expect(game.text('btn_treat')).toBe('x2');
    const healed = 20 + 100 * p2!;
    // The two bandages of the pet go first, while the player's 3 stay untouched. When they are
    // used up, the button shows the player's number again.
    expect([treat(), game.text('btn_treat'), treat(), game.text('btn_treat')]).toEqual([
      [healed, 3],
      'x1',
      [healed, 3],
      'x3',
    ]);
  });
});

describe('the active skill', () => {
  // Converts an offset from the skill's button into a position on the screen.
  const at = (dx: number, dy: number): [number, number] => {
    const { x, y } = game.screenPosition(game.node('btn_rSkill'));
    return [x + dx, y + dy];
  };
  let aims: SkillAimInput[];
  beforeEach(() => {
    enter(gameMode.normal);
    game.gd.mgr_game.setRoleUseSkillDt(1, 2, 1);
    game.gd.emit('onShowRoleSkillBtn', true);
    // Add the aiming ring, because only the ring uses up the skill's charges.
    game.gd.emit('onLoadRoleSkillRangeNode', 2);
    // Listening starts after the setup, so the list holds only what the test itself causes.
    aims = game.hear('onShowRoleSkillRange');
  });

  it('is aimed by dragging, and fires when the finger is lifted', () => {
    const radius = game.node('n_ring').width / 2;
    input.down(1, ...at(0, 10));
    // The finger is two radii away. The event reports this ratio unclamped with a direction of
    // length 1, while the picture of the aim stops at the ring's rim.
    input.move(1, ...at(-2 * radius, 0));
    expect(aims.at(-1)).toEqual({
      ratio: expect.closeTo(2) as number,
      rate: closeTo(-1, 0),
      isShow: true,
      isFire: false,
    });
    expect(game.node('img_aim').x).toBeCloseTo(-radius);
    input.up(1, ...at(-2 * radius, 0));
    expect(aims.at(-1)).toMatchObject({ isShow: false, isFire: true });
    expect(game.text('lbl_charges')).toBe('x0');
    // Without charges, a tap must not even start to aim, so no further event may arrive.
    const aimCount = aims.length;
    game.tap('btn_rSkill');
    expect(aims).toHaveLength(aimCount);
  });

  it('is cancelled if the finger is lifted over the cross', () => {
    // The cross is placed relative to the skill's button, so its own coordinates can be used as
    // the offset.
    const { x, y } = game.node('n_cancel');
    input.down(1, ...at(0, 10));
    input.move(1, ...at(x, y));
    input.up(1, ...at(x, y));
    // Lifting the finger here ends the aiming without a shot, and the one charge is kept.
    expect([aims.at(-1)!.isFire, game.gd.mgr_game.roleSkillDt2]).toEqual([false, 1]);
  });

  it.each([
    ['the device cancels the touch', () => input.cancel(1)],
    ['a list or a pop-up cancels the touch', () => input.cancelAll()],
    ['the fight ends', () => game.gd.emit('onShowRoleSkillBtn', false)],
  ])('is cancelled when %s', (_, interrupt) => {
    input.down(1, ...at(0, 10));
    input.move(1, ...at(-300, 0));
    interrupt();
    // The finger is lifted only after the interruption. This late event must not fire the skill or
    // use its charge.
    input.up(1, ...at(-300, 0));
    expect([aims.at(-1), game.gd.mgr_game.roleSkillDt2]).toMatchObject([{ isShow: false, isFire: false }, 1]);
    expect(game.node('n_ring').opacity).toBe(0);
  });
});

describe('the progress display', () => {
  it.each([
    ['normal', gameMode.normal, '12/40'],
    ['challenge', gameMode.challenge3, '7'],
    ['endless', gameMode.endLessDef, '第3波'],
    ['rank', gameMode.rank, '850'],
    ['bridge', gameMode.brokenBridge, '7/50'],
  ])('shows the right number in mode %s', (_, mode, text) => {
    // All the counters are filled at once with different values, so a mode that reads the wrong
    // one shows a wrong text.
    Object.assign(game.gd.mgr_game, {
      gameModeType: mode,
      curMapType: mapType.outMap,
      killOutMapLoadMonNum: 12,
      outMapLoadMonMaxNum: 40,
      gameMode1Num: 7,
      gameModeTargetNum: 50,
      curEndLessMonWave: 3,
      gameRankScore: 850,
    });
    game.gd.emit('onSetOutMapMonNum');
    expect([game.text('lbl_monNum'), game.node('n_showMonNum').opacity]).toEqual([text, 255]);
    game.gd.emit('onShowTimeLimit', false);
    expect(game.node('n_showMonNum').opacity).toBe(0);
  });

  it('disappears as soon as the camp is visible', () => {
    const { gd } = game;
    Object.assign(gd.mgr_game, { gameModeType: gameMode.normal, curMapType: mapType.outMap, outMapLoadMonMaxNum: 40 });
    gd.emit('onSetOutMapMonNum');
    // At this moment curMapType still says outMap, so the display has to go by the event to
    // disappear in time.
    gd.emit('onInitShowMap', { targeMapId: 0, fromId: mapType.outMap });
    expect([game.node('n_showMonNum').opacity, game.node('n_exitClosed').active]).toEqual([0, false]);
  });

  it('announces a wave when no screen covers the fight any more, but not in the camp', () => {
    const { gd } = game;
    const banners = (): number =>
      game.node('ui_gameTop').parent!.children.filter(({ name, live }) => name === 'pre_effect' && live).length;
    // Sends a warning during a pause, when no banner may appear yet, and returns the number of
    // banners after the pause. The next window has to be set before the game resumes, because it
    // decides whether the banner is shown.
    const warn = (next: UiWindowType): number => {
      gd.mgr_game.pauseGame();
      gd.emit('onShowMonWaveWarn');
      expect(banners()).toBe(0);
      gd.mgr_game.curUiWindow = next;
      gd.mgr_game.resumeGame();
      return banners();
    };
    // The camp comes first, so a warning that was wrongly kept there could still turn up in the
    // second count.
    expect([warn(uiWindowType.camp), warn(uiWindowType.outMap)]).toEqual([0, 1]);
  });

  it('shows the points of a trial, and reports its end', () => {
    const { mgr_game } = game.gd;
    mgr_game.setGameModeType(gameMode.bossTest);
    mgr_game.addBossTestPointNum(12345);
    expect(game.text('lbl_bossPoint')).toBe('12.3K');
    // This event shows the counter in other modes, but a trial shows points instead.
    game.gd.emit('onSetOutMapMonNum');
    expect(game.node('n_showMonNum').opacity).toBe(0);
    game.gd.emit('onShowPointNumLimit', false);
    expect([game.text('lbl_bossPoint'), mgr_game.bossTestOver]).toEqual(['', true]);
  });

  it('points to the open exit from the edge of the screen', () => {
    const { mgr_game } = game.gd;
    const arrow = game.node('n_doorDir');
    const tips = game.hear('onShowExitTip');
    mgr_game.curMapType = mapType.outMap;
    mgr_game.cameraPos = { x: 0, y: 0 };
    // Places the exit on the map, with the hero at (0, 0), and returns the arrow's rounded
    // position and angle, or an empty list if the arrow is hidden.
    const from = (x: number, y: number): unknown[] => {
      mgr_game.mapDoorPos = { x, y };
      game.gd.emit('onShowDoorDir', { x: 0, y: 0 });
      return arrow.live ? [Math.round(arrow.x), Math.round(arrow.y), Math.round(arrow.angle)] : [];
    };
    const { topY, limitX } = mgr_game;
    // An exit 100 away is visible itself and needs no arrow. Farther ones put the arrow on the
    // edge, with angles that count anticlockwise from the right: 90 is up, and 180 is left.
    expect(from(100, 0)).toEqual([]);
    expect(from(0, 2000)).toEqual([0, Math.round(topY), 90]);
    expect(from(-3000, 0)).toEqual([Math.round(-limitX), 0, 180]);
    // This node turns against the arrow, so its content stays upright.
    expect(game.node('n_upright').angle + arrow.angle).toBeCloseTo(0);
    // The arrow has been updated several times by now, but the tip may come only once.
    expect(tips).toHaveLength(1);
    // At the lower edge of a street, the camera stays above the hero. He is then lower on the screen, and more of the
    // area above him is visible.
    mgr_game.cameraPos.y = 300;
    // The camera is 300 higher, so the exit is 50 below the upper edge and still visible. For the
    // exit to the right, the arrow is at the hero's height, which is now -300 on the screen.
    expect(from(0, topY + 250)).toEqual([]);
    expect(from(1000, 0)).toEqual([Math.round(limitX), -300, 0]);
    game.gd.emit('onShowDoorDir', null);
    expect(arrow.live).toBe(false);
  });
});

it('notices are shown at the side during a fight, and in the middle of the screen in the camp', async () => {
  const { mgr_game, mgr_res } = game.gd;
  // Shows a notice and tells whether it is at the side. The answer is read while the notice is
  // visible, and the wait afterwards gives it time to go, so that the next call doesn't find the
  // old one.
  const isAside = async (): Promise<boolean> => {
    mgr_res.showTip('自动治疗成功！');
    await game.until(() => game.find('ui_tip'), 'the notice');
    const { live } = game.node('n_aside');
    await game.wait(2);
    return live;
  };
  expect(await isAside()).toBe(false);
  // Only this changes between the two calls: a hero with a node means that a fight is on.
  mgr_game.playerTs = { node: new Node() } as never;
  expect(await isAside()).toBe(true);
});
