/*
 * Fires bullets into a small game field and checks which units they hit, in what order, and what
 * they leave behind. A fresh field is opened before each test. A test typically places units,
 * calls `shoot` to put a bullet into the field's layer, and then steps the game by a number of
 * seconds. Results are read from the field's `hits`, `victims` and `debuffs`, which keep growing
 * during a test, so a second shot adds to the results of the first unless they are emptied in
 * between.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { defines, enums } from '../../src/configs';
import type { Node, Point } from '../../src/engine';
import type { BulletDt } from '../../src/libs/payloads';
import { pre_bullet } from '../../src/views/effects/pre_bullet';
import { pre_effect } from '../../src/views/effects/pre_effect';
import { TestField, MAP } from './field';

const { bulletDamageType, gameMode, hurtFromId, mapType, roleState } = enums;
const { shell, throw: thrown, bomb } = bulletDamageType;

let field: TestField;
beforeEach(async () => {
  field = await TestField.open();
});

/**
 * The defaults describe a player's shot to the right that ends at its first target. `changes` is
 * spread last, so it overrides them. The node gets its parent and position before `initInfo`
 * starts the shot. It is returned so that a test can follow its position, or see from a null
 * `parent` that it is gone.
 */
function shoot(changes: Partial<BulletDt> = {}, isPlain = false, from: Point = { x: 0, y: 0 }): Node {
  const node = field.game.gd.mgr_pool.createN_bullet();
  field.layer.addChild(node);
  node.setPosition(from.x, from.y);
  const dt: BulletDt = {
    mapType: mapType.outMap,
    mapId: MAP,
    fromID: 'gamePlayer',
    from: hurtFromId.gamePlayer,
    atkNum: 100,
    atkPos: { x: 100, y: 0 },
    moveSpeed: 1800,
    moveRange: 2000,
    imgName: 'bullet_1',
    damageType: bulletDamageType.bullet,
    audioType: '',
    level: 1,
    isCrit: false,
    isNoMiss: false,
    passTNum: 1,
    doubleHitNum: 1,
    fireBList: [],
    isSpine: 0,
    bodyType: 0,
    ...changes,
  };
  node.getComponent(pre_bullet)!.initInfo(dt, isPlain);
  return node;
}
const hostile = { from: hurtFromId.monster, fromID: 'z' };
/**
 * With the default `atkNum` of 100, the ratio 0.25 makes each burn hit deal 25.
 */
const burning = { fireBRange: 60, fireBTime: 3, dotType: 1, dotRatioNum: 0.25 };
/**
 * Looks only at direct children of the layer. Nodes without a `pre_effect` component yield
 * undefined and are dropped.
 */
const playing = (): string[] =>
  field.layer.children.map((n) => n.getComponent(pre_effect)?.curEffect).filter((kind) => kind !== undefined);

describe('a shot', () => {
  // The units stand at 50 (a), 110 (b) and 180 (c). A shell that ends at a reaches b, 60 away, but
  // not c, 130 away. With `passTNum` 2 it first hits a in passing, then explodes at b, from where
  // a and c are both in reach. The explosion's victims are expected in the order in which the
  // units were added: c, a, b.
  it.each<[string, Partial<BulletDt>, string[]]>([
    ['ends at the nearest unit in either direction', {}, ['a']],
    ['passes through the allowed number of units', { passTNum: 2 }, ['a', 'b']],
    ['can hit the same unit several times', { doubleHitNum: 3 }, ['a', 'a', 'a']],
    ['has no effect if its number of hits is 0', { doubleHitNum: 0 }, []],
    ['explodes at the first unit if it is a shell', { damageType: shell }, ['a', 'b']],
    [
      'that is a shell explodes at the last unit that it can hit',
      { damageType: shell, passTNum: 2 },
      ['a', 'c', 'a', 'b'],
    ],
  ])('%s', (_, changes, expected) => {
    for (const side of [1, -1]) {
      // Both directions share one field, so the hits, the nodes and the registered monsters of the
      // first pass must go before the second.
      field.hits.length = 0;
      field.layer.destroyAllChildren();
      field.game.gd.mgr_game.allloadMon.clear();
      // The shot is long enough to touch the two nearest units at once.
      field.addUnit('pre_mon', `c${side}`, side * 180);
      // The farthest unit, c, was added before this one, so a result that starts with a shows that
      // distance decides, not the order of adding.
      field.addUnit('pre_mon', `a${side}`, side * 50);
      field.addUnit('pre_mon', `b${side}`, side * 110);
      shoot({ atkPos: { x: side * 100, y: 0 }, ...changes });
      field.game.step(1);
      expect(field.victims).toEqual(expected.map((id) => id + side));
    }
  });

  // `passTNum` is 1, so if any of the three nearer units used up the shot, z at 240 would not be
  // hit.
  it("passes through allies, dead units and units that haven't appeared yet", () => {
    field.addUnit('pre_friend', 'friend', 60);
    field.addUnit('pre_mon', 'dead', 120, 0, { roleState: roleState.die });
    field.addUnit('pre_mon', 'early', 180, 0, { isInitFinish: false });
    field.addUnit('pre_mon', 'z', 240);
    shoot();
    field.game.step(1);
    expect(field.victims).toEqual(['z']);
  });

  // At 30 frames per second and double speed, one step moves the shot 1800 × 2/30 = 120 units,
  // more than the 90 between two units. Checking only the position after each step would therefore
  // miss some. The loop runs for at least 1.2 s, enough for the whole range of 2000.
  it.each([30, 60, 144])('hits every unit on its path at %i frames per second and double speed', (rate) => {
    for (let i = 1; i <= 20; i++) field.addUnit('pre_mon', `z${i}`, i * 90);
    shoot({ passTNum: 99 });
    for (let t = 0; t < 1.2; t += 2 / rate) field.game.step(2 / rate);
    expect(field.victims).toHaveLength(20);
  });

  it('is stopped by obstacles, unless it is a sword wave', () => {
    const { mgr_body } = field.game.gd;
    // Multiplying y by x reverses the order on the right side. The corners are (80, 20), (80,
    // -20), (120, -20), (120, 20), which run around the box instead of crossing it.
    const walls = [-1, 1].flatMap((x) => [-1, 1].map((y) => ({ x: 100 + x * 20, y: x * y * 20 })));
    mgr_body.addBodyBox('wall', walls, mapType.outMap);
    field.addUnit('pre_dec', 'bush', 50);
    field.addUnit('pre_dec', 'wall', 100);
    field.addUnit('pre_mon', 'z', 170);
    shoot();
    field.game.step(1);
    expect(field.victims).toEqual([]);
    // The range of 200 still reaches z at 170, behind the wall. Despite `passTNum` 1000, z is hit
    // only once.
    shoot({ bodyType: 1, isSpine: 1, imgName: 'swordWave_1', moveSpeed: 700, moveRange: 200, passTNum: 1000 });
    field.game.step(1);
    expect(field.hits).toMatchObject([{ to: 'z', atkType: 0 }]);
  });

  it("fired by a zombie hits only the first unit on the player's side, and can hit the defended target at the bridge", () => {
    field.addUnit('pre_mon', 'z2', 60);
    field.addUnit('gamePlayer', 'gamePlayer', 120);
    field.addUnit('pre_friend', 'friend', 180);
    // `passTNum` 5 has no effect for a zombie's shot: it flies past z2, ends at the player, and
    // the friend behind stays unharmed.
    shoot({ ...hostile, passTNum: 5 });
    field.game.step(1);
    expect(field.victims).toEqual(['gamePlayer']);
    field.game.gd.mgr_game.gameModeType = gameMode.brokenBridge;
    field.addUnit('pre_build', 'house', -90);
    field.addUnit('pre_mon', 'z3', -180);
    // Both shots fly left. The zombie's shot hits the house, while the player's passes it and hits
    // z3 behind it. The list still contains the player from the first shot, and it is sorted
    // because the order of the two new hits doesn't matter here.
    for (const side of [hostile, {}]) shoot({ ...side, atkPos: { x: -100, y: 0 } });
    field.game.step(1);
    expect(field.victims.sort()).toEqual(['gamePlayer', 'house', 'z3']);
  });

  it('ends immediately if it starts at its target', () => {
    // Start and target are the same point, so the shot has no direction to fly in.
    shoot({ atkPos: { x: 0, y: 0 }, damageType: shell, effectList: [10] });
    field.game.step(0.05);
    expect(playing()).toEqual(['skillEffect_10']);
  });

  it('disappears with its warning when its map is removed, and causes no more damage', () => {
    const { mgr_event } = field.game.gd;
    const gone: string[] = [];
    mgr_event.on('onDelHurtWarnTip', (id) => void gone.push(id), field);
    field.addUnit('pre_mon', 'z', 300);
    const shot = shoot({ damageType: shell, hurtWarnTipID: 'w' });
    // After 0.05 s the shot has flown 90 of the 300 units to z, so it is still on its way when the
    // maps are cleared.
    field.game.step(0.05);
    // Clearing a different map must leave the shot alone.
    mgr_event.emit('onClearMapNode', { curInMap: mapType.room });
    expect(shot.parent).toBe(field.layer);
    mgr_event.emit('onClearMapNode', { curInMap: mapType.outMap });
    field.game.step(1);
    expect([shot.parent, field.victims, gone]).toEqual([null, [], ['w']]);
  });

  it('is paused together with the game, and ends at the edge of the map', () => {
    const { mgr_game } = field.game.gd;
    mgr_game.isPause = true;
    mgr_game.limitPos = { minX: -100, maxX: 100, minY: -100, maxY: 100 };
    const shot = shoot();
    // Without the pause, the shot would move 900 units in this time.
    field.game.step(0.5);
    expect(shot.x).toBe(0);
    mgr_game.isPause = false;
    // 0.2 s are enough for 360 units, far below the range of 2000, so it is the map's edge at 100
    // that ends the shot.
    field.game.step(0.2);
    expect(shot.parent).toBeNull();
  });
});

describe('a falling object', () => {
  it('hits every unit in its area once if it is a bomb', () => {
    field.addUnit('pre_mon', 'a', 500, -50);
    field.addUnit('pre_mon', 'b', 620, -50);
    field.addUnit('pre_mon', 'far', 700, -50);
    field.addUnit('pre_mon', 'way', 250, 0);
    // Neither `doubleHitNum` nor `passTNum` matters for a bomb: each unit near the landing point
    // is hit once, and the unit halfway at 250 is spared.
    shoot({ damageType: bomb, atkPos: { x: 500, y: 0 }, doubleHitNum: 4, passTNum: 1000 });
    field.game.step(0.2);
    expect(field.victims).toEqual([]);
    field.game.step(0.2);
    expect(field.victims).toEqual(['a', 'b']);
    expect(playing()).toEqual(['liangziboom']);
  });

  it.each([
    [39, ['gamePlayer']],
    [41, []],
  ])('thrown by a zombie stuns heroes within 40 px (distance: %i)', (away, expected) => {
    field.addUnit('gamePlayer', 'gamePlayer', 500 + away);
    field.addUnit('pre_friend', 'friend', 250);
    const shot = shoot({
      ...hostile,
      ...{ damageType: thrown, atkPos: { x: 500, y: 0 }, moveSpeed: 900, giddyTime: 2, effectList: [3] },
    });
    field.game.step(0.5);
    // Fetched during the flight, because the shadow is removed on landing. The reference is kept
    // to check that.
    const shadow = field.layer.getChildByName('shadow')!;
    expect(shot.y).toBeGreaterThan(150);
    expect(shadow.x).toBeCloseTo(shot.x);
    expect(shadow.y).toBe(0);
    field.game.step(0.55);
    expect(field.victims).toEqual(expected);
    // For the distance 41 there are no hits, and `every` is true for an empty list, so this line
    // only tests the distance 39.
    expect(field.hits.every(({ giddyTime }) => giddyTime === 2)).toBe(true);
    expect(playing()).toEqual(['skillEffect_3']);
    expect(shadow.parent).toBeNull();
  });
});

describe('burning ground', () => {
  it.each([30, 60, 120])('deals six hits at %i frames per second, even if the shooter is gone', (rate) => {
    // No player unit is added, so the fire has to take its damage from the shot alone.
    field.addUnit('pre_mon', 'z', 60);
    shoot({ fireBList: [burning], effectList: [14, 13], isCrit: true });
    // Four seconds outlast the fire's three, so the effects must have ended too.
    for (let t = 0; t < 4; t += 1 / rate) field.game.step(1 / rate);
    expect(field.hits.map(({ atkNum }) => atkNum)).toEqual([100, 25, 25, 25, 25, 25, 25]);
    // The last hit comes from the fire. It keeps the shot's `isCrit` and `fromID`, but can't miss,
    // although the shot itself could.
    expect(field.hits.at(-1)).toMatchObject({ isNoMiss: true, fromID: 'gamePlayer', isCrit: true });
    expect(playing()).toEqual([]);
  });

  it('left by a zombie slows down units that walk into it', () => {
    shoot({
      ...hostile,
      ...{ damageType: thrown, atkPos: { x: 90, y: 0 }, moveSpeed: 900 },
      fireBList: [{ fireBRange: 75, fireBTime: 1, dotType: 2, dotRatioNum: 0.4 }],
    });
    field.game.step(1);
    // Added only after the object has landed, so the debuff must come from the ground. The unit
    // stands 10 units from the centre, well within the range of 75.
    field.addUnit('gamePlayer', 'gamePlayer', 100);
    field.game.step(1);
    const slow = { debuffType: 1, debuffNum: 0.4, debuffTimeNum: expect.any(Number), from: 'monster', fromID: 'z' };
    expect(field.debuffs[0]).toEqual(['gamePlayer', slow]);
    // The debuff lasts until the next one arrives.
    const [, { debuffTimeNum }] = field.debuffs[0] as [string, { debuffTimeNum: number }];
    expect(debuffTimeNum).toBeGreaterThan(defines.fireBHurtTime);
  });
});
