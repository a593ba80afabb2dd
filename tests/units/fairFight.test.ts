/*
 * Plays short scenes on a test street and checks rules that keep fights fair: pauses, summoning
 * bosses, ammunition, first aid, frame rates, spawn places, skill offers and the end of a day. A
 * test usually puts units or props on the street, replaces a method or a number to isolate one
 * rule, advances the game by a fixed time and then reads the state. Each test gets its own street,
 * while the counter behind the zombies' ids runs on through all of them.
 */
import { beforeEach, expect, it } from 'vitest';
import { enums } from '../../src/configs';
import { director, type Node } from '../../src/engine';
import { offerSkills } from '../../src/center/sorties/endlessSkills';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import type { pre_door } from '../../src/views/world/pre_door';
import type { pre_col } from '../../src/views/world/pre_col';
import type { pre_response } from '../../src/views/world/pre_response';
import { giveSkills, openStreet, type TestStreet } from './street';

const { atkWay, mapType, topValueType, weaponType } = enums;

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
});

let count = 0;
/**
 * Takes a node from the pool, starts its set-up and registers it in allloadMon under a new id. It
 * then waits for isInitFinish before initSetResponMon is called, so callers get a zombie that has
 * finished loading.
 */
async function addZombie(type: number, x: number, y = 0): Promise<pre_mon> {
  const { mgr_pool, mgr_game } = street.gd;
  const node = mgr_pool.createN_mon();
  street.hero.node.parent!.addChild(node);
  node.setPosition(x, y);
  const ts = node.getComponent<pre_mon>('pre_mon')!;
  const Id = `map_1_f${++count}_${type}`;
  ts.initInfo(type, Id);
  mgr_game.allloadMon.set(Id, { Id, mapId: 'map_1', type, ts, mapType: mapType.outMap });
  await street.game.until(() => ts.isInitFinish, 'the zombie');
  ts.initSetResponMon();
  return ts;
}
const equipGun = (weapon: number): void => {
  const { netData } = street.gd;
  netData.weaponBag[77] = { type: weapon, level: 1 } as never;
  netData.playerInfo.weapon_lr = 77;
  street.hero.updateRoleDt();
};

it('a pause interrupts attacks, and nobody takes damage while it lasts', async () => {
  const { hero, gd, game } = street;
  // The hero's own attacks are switched off, so he can't kill the biter before it bites, and a
  // dodge of -1 keeps chance out of the result.
  hero.atkOfMelee = hero.atkOfLr = () => {};
  hero.curRoleDt.dodge = -1;
  const biter = await addZombie(1, 60);
  await game.until(() => biter.isPlayAtkIng, 'a bite');
  const { hp } = hero.curRoleDt;
  // The pause begins in the middle of a bite. Neither three seconds of game time nor a direct hit
  // of 1e6 may cost health until the game is resumed.
  gd.mgr_game.pauseGame();
  game.step(3);
  street.hit(hero, 1e6);
  expect([hero.curRoleDt.hp, hero.isDead]).toEqual([hp, false]);
  gd.mgr_game.resumeGame();
  game.step(1);
  expect(hero.curRoleDt.hp).toBeLessThan(hp);
});

it('a boss that summons zombies also attacks the hero', async () => {
  const { hero, game } = street;
  hero.atkOfMelee = hero.atkOfLr = () => {};
  hero.curRoleDt.hp = hero.maxRoleHp = 1e12;
  const boss = await addZombie(102, 300);
  const ways = new Map<number, number>();
  // The method is replaced by one that counts attack types and then runs the original. The
  // original is called with the boss as `this`, which a method taken off its object would
  // otherwise lose.
  const { chooseAtkWay } = boss;
  boss.chooseAtkWay = (attack) => {
    ways.set(attack.atkType, (ways.get(attack.atkType) ?? 0) + 1);
    chooseAtkWay.call(boss, attack);
  };
  game.step(40);
  // Both bounds matter: in 40 seconds the boss must summon at least twice, but no more than four
  // times, and still make more than eight melee attacks.
  expect(ways.get(atkWay.call)).toBeGreaterThanOrEqual(2);
  expect(ways.get(atkWay.call)).toBeLessThanOrEqual(4);
  expect(ways.get(atkWay.melee)).toBeGreaterThan(8);
});

it('heroes who ran out of bullets use their guns again when the player gets more', async () => {
  const { hero, gd } = street;
  equipGun(12);
  gd.netData.bullet = 0;
  gd.setWeapomAtkType(weaponType.ranged);
  expect(hero.holdsBlade).toBe(true);
  // The weapon type isn't chosen again here: gaining bullets must by itself bring the gun back.
  gd.addTopValue(200, topValueType.bullet);
  expect(hero.holdsBlade).toBe(false);
});

it('two first-aid kits can be used one after another, starting with the better one', async () => {
  const friend = await street.addFriend(2, 100, 0);
  for (const [times, kits] of [
    [0, ['firstAid_1_15', 'firstAid_2_30']],
    [0, ['firstAid_2_30', 'firstAid_1_15']],
  ] as const) {
    // The count of used kits is reset for each row, because both rows must start with all three
    // revivals available.
    street.gd.mgr_game.propFirstAidNum = times;
    // Turns 'firstAid_2_30' into [2, 30], which gives two revivals with 30% health. The two rows
    // differ only in the order of the kits, and the result must not depend on it.
    friend.curNeedAllSkillDt = { firstAid: kits.map((kit) => kit.split('_').slice(1).map(Number)) };
    const risen = [0, 1, 2].map(() => {
      friend.curRoleDt.hp = 0;
      // Gives false if the revival fails, and otherwise the health in percent of the maximum.
      return friend.tryRevive() && Math.round((100 * friend.curRoleDt.hp) / friend.maxRoleHp);
    });
    expect([...risen, friend.tryRevive()]).toEqual([30, 30, 15, false]);
  }
});

it('the skill of the best blunt weapon makes stuns by blunt weapons longer and more likely', () => {
  const { gameTool } = street.gd;
  const [skills] = gameTool.getSkillRatioBuff(
    gameTool.getSkillDtListByStr(['modAtkGiddy_1_12_0.8', 'skillAllBuff_29_4_0.5']),
  );
  const { modAtkGiddy } = gameTool.getAllSkillIsNeed(skills);
  // The numbers of the second skill are added to those of the first: 12 + 4 = 16 and 0.8 + 0.5 =
  // 1.3.
  expect(modAtkGiddy).toEqual([[1, 16, 1.3]]);
});

it("a boss that is missed by the sword's wave is still hit by the sword", () => {
  const { hero, game } = street;
  giveSkills(hero, ['swordQi_100_1']);
  street.gd.setWeapomAtkType(weaponType.melee);
  hero.mWeaponInfo.atkRange = 200;
  // A wave hits the collider at a unit's feet, which is far below the centre (`circlePos`) of a tall unit.
  const strikes = [100, 60, 0, -60, -115].map((y) => {
    const boss = street.addDummyEnemy(20, y);
    // The centre is set apart from the feet: for y = -60 it is at 20, so the sword can reach the
    // boss where the wave may pass it.
    boss.circlePos.y = y + 80;
    game.step(2);
    // The boss is taken out of the list and destroyed before the next one is added, so that each
    // count comes from a single target.
    street.gd.mgr_game.allloadMon.delete(boss.id);
    boss.node.destroy();
    return boss.hits.length;
  });
  expect(Math.min(...strikes), String(strikes)).toBeGreaterThan(1);
  // The boss must be struck about equally often at each height: counts of 3 and 4 would pass, 2
  // and 4 would not.
  expect(Math.max(...strikes) - Math.min(...strikes), String(strikes)).toBeLessThan(2);
});

it('a hero looks for targets just as often on a slow phone', () => {
  const { hero } = street;
  let checks = 0;
  hero.updtAtk = () => void checks++;
  // Calls the update directly with long frames of 0.1 seconds. One check is expected for each
  // call, so none may be skipped.
  for (let i = 0; i < 20; i++) hero.updateAim(0.1);
  expect(checks).toBe(20);
});

it('the fastest blade hits almost as often on a slow phone as on a fast one', () => {
  const { hero } = street;
  street.gd.setWeapomAtkType(weaponType.melee);
  hero.mWeaponInfo.atkSpeed = 0.2;
  const target = street.addDummyEnemy(40, 0);
  const blows = [60, 10].map((rate) => {
    target.hits.length = 0;
    // Both rates cover four seconds of game time: 240 steps of 1/60 and 40 steps of 1/10. If the
    // fast run gave 20 blows, the slow one would need at least 15.
    for (let i = 0; i < 4 * rate; i++) director.step(1 / rate);
    return target.hits.length;
  });
  expect(blows[1], String(blows)).toBeGreaterThan(0.7 * blows[0]);
});

it('additional health from a pet can be healed', () => {
  const { hero } = street;
  const maxHealth = hero.maxRoleHp;
  hero.curRoleDt.hp = maxHealth;
  hero.upDatePetSkillBuff([3, 0.15]);
  // Health is put back to the old maximum after the buff, so the healing has to fill the
  // additional 15%, and must stop there although the amount is far larger.
  hero.curRoleDt.hp = maxHealth;
  hero.heal(maxHealth);
  expect(hero.curRoleDt.hp).toBeCloseTo(maxHealth * 1.15);
});

it("a bandage isn't used if nobody is wounded", () => {
  const { gd, game, hero } = street;
  gd.netData.bandage = 5;
  gd.mgr_game.setCurUiWindow(enums.uiWindowType.outMap);
  hero.curRoleDt.hp = hero.maxRoleHp;
  game.tap('btn_treat');
  expect(gd.netData.bandage).toBe(5);
  // The hero's health and the saved health are lowered together, so they agree when the button is
  // tapped.
  hero.curRoleDt.hp = gd.netData.playerInfo.hp = 10;
  game.tap('btn_treat');
  expect(gd.netData.bandage).toBe(4);
});

it('containers can be searched only from nearby', async () => {
  const { gd, game, hero } = street;
  const node = gd.mgr_pool.createN_col();
  hero.node.parent!.addChild(node);
  node.setPosition(0, -300);
  const chest = node.getComponent<pre_col>('pre_col')!;
  chest.initInfo(1, 'col_1_1', 'map_1');
  await game.until(() => chest.limitPos, 'its picture');
  game.step(0.2);
  // The chest is at y = -300. From y = 0 the tap must leave its 100 untouched, and from y = -230,
  // only 70 away, it empties it. The distant try comes first because the chest can't be filled
  // again here.
  for (const [y, left] of [
    [0, 100],
    [-230, 0],
  ]) {
    hero.teleport({ x: 0, y });
    game.step(0.2);
    game.tap('pre_collectBtn');
    expect(chest.curHp).toBe(left);
  }
});

it('zombies that arrive during a sortie appear off screen', () => {
  const { gd, game, hero } = street;
  const { mgr_game, mgr_pool, mgr_table } = gd;
  game.step(0.5);
  const view = mgr_game.viewLimitPos;
  const spawner = Object.entries(mgr_table.getT_responseConfig()).find(([, { type }]) => type === 2)!;
  const node = mgr_pool.createN_response();
  hero.node.parent!.addChild(node);
  // Part of the spawn area is on screen.
  const spawnArea = { id: 'r1', x: 0, y: 0, arrPoint: [-900, 900].flatMap((x) => [-5, 5].map((y) => ({ x, y }))) };
  node.getComponent<pre_response>('pre_response')!.initInfo({
    ...{ id: 'r', spawner: Number(spawner[0]), spawnArea: spawnArea as never, mapType: mapType.outMap, mapId: 'map_1' },
  });
  gd.emit('onRoomOutMonWave');
  game.step(4);
  const seen = [...mgr_game.allloadMon.values()].map(({ ts }) => (ts as pre_mon).creInitPos.x);
  // Without this check the next one would also pass if no zombie had appeared at all.
  expect(seen.length).toBeGreaterThan(0);
  expect(seen.filter((x) => x > view.minX && x < view.maxX)).toEqual([]);
});

it.each([
  ['a gun', { type: weaponType.ranged, eMode: 4 }, {}, [11]],
  ['a knife', { type: weaponType.melee, eMode: 2 }, {}, [6, 14]],
  ['a knife that can kill instantly', { type: weaponType.melee, eMode: 2 }, { mSecKill: [[3, 1]] }, [6, 14, 15]],
])("a player with %s isn't offered any skills for other weapons", (_, held, numbersBySkill, fitting) => {
  const { gd, hero } = street;
  hero.curNeedAllSkillDt = numbersBySkill;
  // The weapon's data is copied before its type and mode are changed, so the object the hero held
  // before stays as it was.
  Object.assign(hero, { curWeaponInfo: { ...hero.curWeaponInfo, ...held } });
  gd.mgr_game.initEndLessSkill();
  // Offers are drawn 200 times, so that a fitting skill is very unlikely to be missed by chance.
  // The ids are then reduced to 6 and those above 9, which are the ones compared here.
  const offers = Array.from({ length: 200 }, () => offerSkills(gd, false)).flat();
  const weaponSkills = new Set(offers.map(({ id }) => id).filter((id) => id === 6 || id > 9));
  expect([...weaponSkills].sort((a, b) => a - b)).toEqual(fitting);
});

it('after returning from the background, the game stays paused for a short countdown', () => {
  const { gd, game } = street;
  gd.emit('onReturnShow');
  expect([gd.mgr_game.isPause, game.text('lbl_resumeCountdown')]).toEqual([true, expect.any(String)]);
  game.step(1);
  expect(gd.mgr_game.isPause).toBe(true);
  game.step(1);
  expect(gd.mgr_game.isPause).toBe(false);
});

it('the counter shows how many zombies must still be killed before the exit opens', () => {
  const { gd, game } = street;
  gd.mgr_game.setOutMapLoadMonMaxNum(12);
  gd.mgr_game.setKillOutMapLoadMonNum();
  // One kill was already reported above, so one less than showDoorNum remains. The loop then
  // reports exactly that many, and the exit must open.
  const left = gd.mgr_game.showDoorNum - 1;
  expect(game.text('n_exitClosed/lbl_exit')).toContain(String(left));
  for (let i = 0; i < left; i++) gd.mgr_game.setKillOutMapLoadMonNum();
  expect(game.node('n_exitClosed').active).toBe(false);
});

it('a crowded fight shows only a few damage numbers, and the important ones are larger', () => {
  const { gd, game } = street;
  game.step(1);
  const { mgr_game } = gd;
  mgr_game.curMapType = mapType.camp;
  const showNumber = (num: number, isCrit: boolean, isMinor: boolean): void =>
    gd.emit('onShowDamage', {
      ...{ pos: { x: num * 7, y: 0 }, num, type: 1, isDodge: false, mapType: mapType.camp },
      ...{ isCrit, isMinor },
    });
  // Twelve minor numbers are followed by twelve critical ones. All 24 tips stay in the tree, but
  // at most 8 may have an opacity above 0.
  for (let i = 0; i < 12; i++) showNumber(i, false, true);
  for (let i = 12; i < 24; i++) showNumber(i, true, false);
  const tips = game.node('pre_camp').children.filter(({ name }: Node) => name === 'pre_damageTip');
  const visible = tips.filter(({ opacity }) => opacity > 0);
  expect(tips).toHaveLength(24);
  expect(visible.length).toBeLessThanOrEqual(8);
  const sizes = visible.map((tip) => tip.children[0].scale);
  // Compares only visible tips, so it fails if those that remain are all of about the same size.
  expect(Math.max(...sizes)).toBeGreaterThan(1.5 * Math.min(...sizes));
});

it("a won day can't be lost while its result is loading", () => {
  const { gd, game, hero } = street;
  const node = gd.mgr_pool.createN_door();
  hero.node.parent!.addChild(node);
  const exit = { x: 0, y: 0, wNum: 60, hNum: 40 };
  node.getComponent<pre_door>('pre_door')!.initInfo({ exit: exit as never, from: mapType.outMap, to: mapType.camp });
  const opened = game.hear('onShowUI');
  gd.emit('onShowGoCampDoor');
  game.step(0.1);
  // A pause also prevents damage. It is lifted so that the hit tests the protection that comes
  // from the won day itself.
  gd.mgr_game.isPause = false;
  const { hp } = hero.curRoleDt;
  street.hit(hero, 1e6);
  expect([hero.curRoleDt.hp, hero.isDead, opened.length > 0]).toEqual([hp, false, true]);
});
