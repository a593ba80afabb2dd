/*
 * Checks how companions behave around the hero: they follow him, walk around walls, fight, flee
 * from fire, hold a post and switch weapons. Companions are added to a new street, the game is
 * advanced by set times, and distances between units or recorded hits show what they did. The
 * limits used for distances are loose because movement isn't traced exactly; exact equality is
 * used where a companion must not move at all.
 */
import { beforeEach, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { Node, Sprite } from '../../src/engine';
import { createHazard } from '../../src/views/effects/shotHits';
import { AI_HOLD_LINE } from '../../src/views/units/hero/ai';
import type { pre_friend } from '../../src/views/units/pre_friend';
import { openStreet, type TestStreet } from './street';

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
});
/**
 * The default is evaluated at each call, so it refers to the hero of the current test's street.
 */
const distanceTo = (unit: { node: { x: number; y: number } }, from = street.hero): number =>
  Math.hypot(unit.node.x - from.node.x, unit.node.y - from.node.y);
/**
 * Companions start only 10 apart, closer than they may stay, so they have to spread out by
 * themselves.
 */
const addCompanions = (...types: number[]): Promise<pre_friend[]> =>
  Promise.all(types.map((type, i) => street.addFriend(type, 10 * i, 0)));

it('companions follow the hero, and keep their distance from him and from each other', async () => {
  const friends = await addCompanions(2, 3, 4);
  street.pushStick(0.8, 0.6);
  street.game.step(4);
  for (const friend of friends) expect(distanceTo(friend)).toBeLessThan(130);
  street.pushStick(0, 0);
  street.game.step(2);
  for (const friend of friends) {
    expect(distanceTo(friend)).toBeLessThan(110);
    expect(distanceTo(friend)).toBeGreaterThan(50);
    expect(friend.roleState).toBe(enums.roleState.standby);
    for (const other of friends) if (other !== friend) expect(distanceTo(friend, other as never)).toBeGreaterThan(45);
  }
  const before = friends.map(({ node }) => [node.x, node.y]);
  street.game.step(2);
  // Exact equality is intended: once they stand by, companions must not drift or push each other.
  expect(friends.map(({ node }) => [node.x, node.y])).toEqual(before);
});

it('a companion finds the way around a house, and is teleported to the hero if there is no way', async () => {
  const [friend] = await addCompanions(2);
  // The house covers x from 100 to 160 and y from -150 to 150, right between the companion at 0
  // and the hero at 300.
  street.addWall([100, -150], [160, -150], [160, 150], [100, 150]);
  street.hero.teleport({ x: 300, y: 0 });
  street.game.step(5);
  expect(distanceTo(friend)).toBeLessThan(110);
  street.addWall([-400, -60], [-390, -60], [-390, 60], [-400, 60]);
  // Together with the two upright walls these bars make a closed cell. Each centre becomes a bar
  // 120 wide and 10 high: (-345, 55) covers x from -405 to -285 and y from 50 to 60.
  for (const [x, y] of [
    [-290, 0],
    [-345, 55],
    [-345, -55],
  ]) {
    street.addWall([x - 60, y - 5], [x + 60, y - 5], [x + 60, y + 5], [x - 60, y + 5]);
  }
  street.addWall([-290, -60], [-280, -60], [-280, 60], [-290, 60]);
  friend.teleport({ x: -345, y: 25 });
  street.game.step(3);
  // After three seconds the companion is still locked in, more than 400 away. Only the following
  // three seconds may bring it to the hero.
  expect(distanceTo(friend)).toBeGreaterThan(400);
  street.game.step(3);
  expect(distanceTo(friend)).toBeLessThan(110);
});

it('a companion fights nearby zombies, and returns if the hero is far away', async () => {
  const [friend] = await addCompanions(2);
  const zombie = street.addDummyEnemy(200, 0);
  street.game.step(4);
  expect(zombie.hits.length).toBeGreaterThan(2);
  expect(zombie.hits[0]).toMatchObject({ fromID: friend.uId, from: 'partner' });
  expect(distanceTo(friend)).toBeGreaterThan(80);
  // The zombie stays alive, so the companion has to break off the fight because of the distance
  // alone.
  street.hero.teleport({ x: -500, y: 0 });
  street.game.step(8);
  expect(distanceTo(friend)).toBeLessThan(110);
});

it('a companion appears next to the hero, and has a visible health bar only while wounded', async () => {
  const [friend] = await addCompanions(2);
  street.game.step(1.5);
  expect(distanceTo(friend)).toBeGreaterThan(34);
  const bar = friend.node.getChildByName('pre_hp')!;
  const isShown = (health: number): boolean => {
    friend.curRoleDt.hp = health;
    friend.updateHp();
    return bar.active;
  };
  // A difference of 1e-9 from full health is a rounding error and must not show the bar.
  expect([friend.maxRoleHp, friend.maxRoleHp - 1e-9, 0.8 * friend.maxRoleHp].map(isShown)).toEqual([
    false,
    false,
    true,
  ]);
});

it("a companion doesn't attack zombies on the other side of a door", async () => {
  const [friend] = await addCompanions(2);
  street.addDummyEnemy(200, 0);
  await street.game.wait(1.8);
  expect(friend.node.x).toBeGreaterThan(20);
  const room = new Node('layer_content');
  street.hero.node.parent!.parent!.addChild(room);
  const through = (roleId: number, x: number): unknown =>
    street.gd.mgr_event.emit('onTransmitNewMapDt', {
      type: 1,
      roleId,
      mapId: 'room_b1',
      n_parent: room,
      initPos: { x, y: 0 },
    });
  // The hero goes through first, and the companion arrives 72 away from him. It has no need to
  // follow at that distance, so any change of x would mean that it went for the zombie left behind
  // in the street.
  through(0, -300);
  through(friend.id, -372);
  street.game.step(0.9);
  expect(friend.node.x).toBe(-372);
});

interface FireCase {
  heroAt: number;
  house?: [number, number][];
}
it.each<[string, FireCase]>([
  ['waits outside', { heroAt: 0 }],
  ['walks around it to the hero', { heroAt: 260 }],
  [
    'leaves it although a house is in the way',
    {
      heroAt: 0,
      house: [
        [-300, 40],
        [300, 40],
        [300, 90],
        [-300, 90],
      ],
    },
  ],
])('a companion leaves burning ground, and %s', async (_, { heroAt, house }) => {
  const { game, hero, gd } = street;
  const [friend] = await addCompanions(2);
  game.step(2);
  if (house) street.addWall(...house);
  // The fire is centred on the place where the companion stands, which is copied before it moves.
  const { x, y } = friend.circlePos!;
  const shot = { from: 'monster', fromID: 'z', mapId: 'map_1', mapType: enums.mapType.outMap, atkNum: 0.1 };
  const area = { fireBRange: 70, fireBTime: 6, dotType: enums.dotType.burn, dotRatioNum: 1 };
  createHazard({ ...shot, fireBList: [area] } as never, shot as never, hero.node.parent!, { x, y });
  let hits = 0;
  gd.mgr_event.on(`onGameAtk${friend.uId}`, () => void hits++, street);
  game.step(1);
  hero.teleport({ x: heroAt, y: 0 });
  // By now 5.5 seconds have passed, less than the fireBTime of 6, so the companion must still keep
  // more than 70 away from the centre.
  game.step(4.5);
  expect(hits).toBeLessThan(3);
  expect(Math.hypot(friend.circlePos!.x - x, friend.circlePos!.y - y)).toBeGreaterThan(70);
  // Skipped if the hero is at 0, because the companion then has to wait outside the fire. The last
  // three seconds go beyond the end of the fire, so the companion must be back with the hero in
  // each case.
  if (heroAt) expect(distanceTo(friend)).toBeLessThan(130);
  game.step(3);
  expect(distanceTo(friend)).toBeLessThan(130);
});

it('a companion who defends the camp stays at his post, and returns to it after a fight', async () => {
  const friend = await street.addFriend(2, 400, 0, AI_HOLD_LINE);
  street.game.step(3);
  // The post is 400 from the hero, far beyond the distance at which other companions follow, and
  // yet not a single step is allowed.
  expect(distanceTo(friend)).toBe(400);
  const zombie = street.addDummyEnemy(600, 0);
  street.game.step(3);
  expect(zombie.hits.length).toBeGreaterThan(0);
  expect(distanceTo(friend)).toBeGreaterThan(420);
  // The zombie is removed from the list as well as from the scene, so nothing is left to fight and
  // the companion can go back.
  street.gd.mgr_game.allloadMon.delete(zombie.id);
  zombie.node.destroy();
  street.game.step(5);
  expect(Math.abs(distanceTo(friend) - 400)).toBeLessThan(10);
});

it('companions switch weapons together with the hero, whose gun is visible only while he uses it', async () => {
  const { gd, hero } = street;
  const [friend] = await addCompanions(2);
  gd.netData.weaponBag[90] = { id: 90, type: 13, level: 1 } as never;
  gd.netData.bullet = 1000;
  for (const unit of [hero, friend]) {
    // Both units refer to the same gun in the bag.
    gd.heroOf(unit.id).weapon_lr = 90;
    unit.updateRoleDt();
  }
  gd.setWeapomAtkType(2);
  const kinds = (): number[] => [hero, friend].map((unit) => unit.curWeaponInfo.type);
  expect(kinds()).toEqual([2, 2]);
  expect(hero.n_lrWeapon!.opacity).toBe(255);
  gd.setWeapomAtkType(1);
  expect(kinds()).toEqual([1, 1]);
  expect(hero.n_lrWeapon!.opacity).toBe(0);
  gd.setWeapomAtkType(2);
  gd.netData.weaponBag[90].type = 33;
  gd.mgr_event.emit('onWeaponEquip');
  // The gun in the bag is changed in place. The event makes the hero take over type 33 at once,
  // while the companion keeps the data of type 13.
  expect([hero.curWeaponInfo.id, friend.curWeaponInfo.id]).toEqual([33, 13]);
  const shown = (): string | undefined => hero.n_lrWeapon!.getComponent(Sprite)!.frame?.name;
  // The picture arrives later than the weapon's data, so the test waits for it.
  await street.game.until(() => shown() === `lrangWeapon_${hero.curWeaponInfo.imgId}`, 'the new gun');
  gd.netData.bullet = 0;
  gd.setWeapomAtkType(2);
  // Choosing guns without bullets leaves everybody with a blade, except in the mode set next.
  expect(kinds()).toEqual([1, 1]);
  gd.mgr_game.setGameModeType(enums.gameMode.brokenBridge);
  gd.setWeapomAtkType(2);
  expect(kinds(), 'shots are free there').toEqual([2, 2]);
});
