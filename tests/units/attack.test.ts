/*
 * Tests how a hero attacks: what a shot costs, when he falls back on his blade, what skills and
 * fog do to a hit, how a melee attack is cancelled, and how recoil, summoning and the bomb work.
 * Each test gets a fresh street, a fixed random roll and a hero with both weapons. The tests place
 * dummy enemies, set `curAtkTimeCount` to 0 to let a unit attack at once or to 1000 to hold it
 * back, step the game, and read the hits recorded on the dummies.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type GameMode, type WeatherType } from '../../src/configs';
import { env } from '../../src/engine';
import type { HeroUnit } from '../../src/views/units/hero/heroUnit';
import { openStreet, type TestStreet } from './street';

const { cataclysm, challenge, endLessDef, hard, normal, rank } = enums.gameMode;
const { clearDay, foggyDay } = enums.gameWeatherType;

const BLADE = 1;
const SNIPER = 32;
/** Bullets per shot. */
const COST = 2;

let street: TestStreet;
beforeEach(async () => {
  street = await openStreet();
  env.random = () => 0.5;
  equipWeapons(street.hero);
});

/** Gives the hero a sniper rifle and a blade. */
function equipWeapons(hero: HeroUnit): void {
  const { gd } = hero;
  const origin = hero.getStatSources();
  const gear = [[BLADE, 1], [SNIPER, 1], ...origin.gear.slice(2)] as typeof origin.gear;
  // The override has to be in place before updateRoleDt is called to apply the new gear. The
  // minimum cost and the attack type are then set by hand, where 2 stands for the gun and 1 for
  // the blade.
  hero.getStatSources = () => ({ ...origin, gear });
  hero.updateRoleDt();
  gd.mgr_game.curMinBulletCost = COST;
  gd.netData.bullet = 100;
  gd.setWeapomAtkType(2);
}

describe('bullets', () => {
  it.each<[mode: GameMode, hero: number, companion: number]>([
    [normal, COST, COST],
    [hard, COST, COST],
    [cataclysm, COST, COST],
    [rank, COST, 0],
    [challenge, 0, 0],
  ])('are spent with each shot (mode %i: %i by the hero, %i by a companion)', async (mode, ...prices) => {
    const { gd, game, hero } = street;
    gd.mgr_game.setGameModeType(mode);
    // The second number limits the bullets used in a cataclysm. Two shots of 2 bullets use 4 of
    // the 50, so the limit doesn't affect the prices.
    gd.mgr_game.resLimitList = [5, 50];
    gd.netData.rankModeDt.curPart = 3;
    gd.addFriend(2);
    const friend = await street.addFriend(2, 0, 0);
    equipWeapons(friend);
    const spent = [hero, friend].map((unit) => {
      // Both units are held back before one is released, so the bullets missing from the refilled
      // 100 were spent by that unit alone.
      for (const one of [hero, friend]) one.curAtkTimeCount = 1000;
      const target = street.addDummyEnemy(-200, 0);
      unit.curAtkTimeCount = 0;
      gd.netData.bullet = 100;
      game.step(0.4);
      expect(target.hits).toHaveLength(1);
      gd.mgr_game.allloadMon.clear();
      target.node.destroy();
      return 100 - gd.netData.bullet;
    });
    expect(spent).toEqual(prices);
  });

  it("aren't spent without a target, or in the first tiers of the score ladder", () => {
    const { gd, game, hero } = street;
    game.step(2);
    hero.atkOfLr();
    expect(gd.netData.bullet).toBe(100);
    gd.mgr_game.setGameModeType(rank);
    gd.netData.rankModeDt.curPart = 2;
    const target = street.addDummyEnemy(-200, 0);
    game.step(2);
    expect(target.hits.length).toBeGreaterThan(1);
    expect(gd.netData.bullet).toBe(100);
  });

  it('a hero without enough bullets for his gun switches to his blade, and the whole party does so if no gun has enough', () => {
    const { gd, game, hero } = street;
    street.addDummyEnemy(-200, 0);
    gd.netData.bullet = 3;
    // One shot leaves 3 - 2 = 1 bullet. That is too few for this hero's gun but still meets the
    // party's minimum of 1, so he takes his blade while the attack type stays 2.
    gd.mgr_game.curMinBulletCost = 1;
    game.step(0.4);
    expect([gd.netData.bullet, gd.netData.weapon_atkType, hero.curWeaponInfo.id]).toEqual([1, 2, BLADE]);
    gd.netData.bullet = 2;
    gd.mgr_game.curMinBulletCost = COST;
    // Puts the gun back in his hands. The next shot leaves 0 bullets, below the minimum of 2, and
    // now the attack type of the whole party changes to 1.
    gd.setWeapomAtkType(2);
    game.step(1.2);
    expect([gd.netData.bullet, gd.netData.weapon_atkType, hero.curWeaponInfo.id]).toEqual([0, 1, BLADE]);
  });

  it("a hero without a gun doesn't count as armed, even if he wears an ornament that saves bullets", () => {
    const { gd, hero } = street;
    const [ornament] = Object.entries(gd.mgr_table.getT_ornamentConfig()).find(([, row]) => row.subCost > 0)!;
    const origin = hero.getStatSources();
    const hasGunWith = (gun: number): boolean => {
      const gear = [[BLADE, 1], [gun, 1], ...origin.gear.slice(2, 5), [Number(ornament), 1]] as typeof origin.gear;
      hero.getStatSources = () => ({ ...origin, gear });
      gd.mgr_game.resetCurMinBulletCost();
      hero.updateRoleDt();
      return gd.mgr_game.hasGun();
    };
    expect([hasGunWith(0), hasGunWith(SNIPER)]).toEqual([false, true]);
  });

  it('are limited in a cataclysm, and heroes switch to their blades at the limit', () => {
    const { gd, game } = street;
    gd.mgr_game.setGameModeType(cataclysm);
    gd.mgr_game.resLimitList = [5, 4];
    gd.mgr_game.curResUseNum = [0, 0];
    street.addDummyEnemy(-200, 0);
    // Two shots use up the limit of 4 and leave 96 of 100 bullets. The remaining time shows that
    // no third shot follows.
    game.step(5);
    expect(gd.mgr_game.curResUseNum).toEqual([0, 4]);
    expect([gd.netData.bullet, gd.netData.weapon_atkType]).toEqual([96, 1]);
  });
});

it('skills bought in an endless night increase the damage dealt and reduce the damage taken, but only in this mode', () => {
  const { gd, game, hero } = street;
  const { mgr_game } = gd;
  mgr_game.initEndLessSkill();
  const [ALL_DAMAGE, TOUGH, SNIPERS] = [1, 5, 11];
  const { pNum: all } = mgr_game.endLessAllSkillList[ALL_DAMAGE];
  const { pNum: tough } = mgr_game.endLessAllSkillList[TOUGH];
  const { pNum: snipers } = mgr_game.endLessAllSkillList[SNIPERS];
  // Measures the hero's first hit on a new dummy, then the hit points he loses to a blow of 100.
  // The dummy is removed so that the next round has only its own target, and a dodge of -1 keeps
  // the blow from missing.
  const fight = (mode: GameMode): [dealt: number, taken: number] => {
    mgr_game.setGameModeType(mode);
    const target = street.addDummyEnemy(-200, 0);
    hero.curAtkTimeCount = 0;
    game.step(1);
    mgr_game.allloadMon.clear();
    target.node.destroy();
    Object.assign(hero.curRoleDt, { hp: 1000, def: 0, dodge: -1 });
    street.hit(hero, 100);
    return [target.hits[0].atkNum, 1000 - hero.curRoleDt.hp];
  };
  const [dealt, taken] = fight(endLessDef);
  for (const id of [ALL_DAMAGE, TOUGH, SNIPERS]) mgr_game.addEndLessSkill(mgr_game.endLessAllSkillList[id]);
  const [more, less] = fight(endLessDef);
  // The two bonuses multiply instead of adding up: 10 and 20 percent would give 1.1 × 1.2 = 1.32
  // times the damage.
  expect(more / dealt).toBeCloseTo((1 + all / 100) * (1 + snipers / 100));
  expect(less / taken).toBeCloseTo(1 - tough / 100);
  // The skills are still owned here, so equal results show that the mode alone switches them off.
  expect(fight(challenge)).toEqual([dealt, taken]);
});

it('fog deflects shots in a cataclysm by up to 30 degrees', () => {
  const { gd, game, hero } = street;
  const target = street.addDummyEnemy(-200, 0);
  gd.mgr_game.setGameModeType(cataclysm);
  gd.mgr_game.resLimitList = [5, 100];
  const shoot = (weather: WeatherType, roll: number): [hits: number, degrees: number] => {
    gd.mgr_game.setCurWeatherType(weather);
    env.random = () => roll;
    const before = target.hits.length;
    // The recoil of the last shot may have moved the hero.
    const from = { ...hero.circlePos! };
    hero.curAtkTimeCount = 0;
    game.step(0.4);
    const { bodyPos: at } = target;
    const { targetGunPos: aim } = hero;
    // The direction of the shot minus the direction to the target, both seen from where the hero
    // stood before firing. In fog, a roll of 0.5 gives 0 degrees and one of 0.999 gives 30 after
    // rounding.
    const turned = Math.atan2(aim.y - from.y, aim.x - from.x) - Math.atan2(at.y - from.y, at.x - from.x);
    return [target.hits.length - before, Math.round((turned * 180) / Math.PI)];
  };
  expect(shoot(clearDay, 0.999)).toEqual([1, 0]);
  expect(shoot(foggyDay, 0.999)).toEqual([0, 30]);
  expect(shoot(foggyDay, 0.5)).toEqual([1, 0]);
});

it('a hero who starts to move during a melee attack cancels it and keeps moving', () => {
  const { gd, game, hero } = street;
  gd.setWeapomAtkType(1);
  const target = street.addDummyEnemy(-50, 0);
  while (!hero.isPlayAtk) game.step();
  street.pushStick(1, 0);
  game.step(0.5);
  expect(target.hits).toEqual([]);
  expect(hero.node.x).toBeGreaterThan(50);
});

it('a hero who switches to his gun during a melee attack cancels it and fires', () => {
  const { gd, game, hero } = street;
  gd.setWeapomAtkType(1);
  const target = street.addDummyEnemy(-50, 0);
  while (!hero.isPlayAtk) game.step();
  gd.setWeapomAtkType(2);
  game.step();
  expect([hero.isPlayAtk, hero.sp_body.clip]).toEqual([false, 'idle_shut']);
  game.step(1.5);
  expect(target.hits.map(({ atkType }) => atkType)).toContain(enums.hurtReach.ranged);
});

it.each([144, 60, 15, 7])('the recoil of a sniper rifle is the same at %i frames per second', (rate) => {
  const { game, hero } = street;
  street.addDummyEnemy(-300, 0);
  game.frameTime = 1 / rate;
  game.step(1);
  // Precision 0 allows a difference of less than 0.5 from 27, whether a frame lasts 1/144 or 1/7
  // of a second.
  expect(hero.node.x).toBeCloseTo(27, 0);
});

it('the recoil of a sniper rifle pushes a standing hero, but not a walking one', () => {
  const { game, hero } = street;
  street.addDummyEnemy(-300, 0);
  game.step(0.6);
  const pushed = hero.node.x;
  expect(pushed).toBeGreaterThan(5);
  hero.curAtkTimeCount = 0;
  // Walking along y alone leaves x free to reveal any recoil of the second shot.
  street.pushStick(0, 1);
  game.step(0.5);
  expect(hero.node.x).toBeCloseTo(pushed);
});

it('a hero can have at most five summoned zombies at a time', () => {
  const { gd, game, hero } = street;
  street.addDummyEnemy(-300, 0);
  hero.curAllRoleSkillDt = [{ skillType: 14, sB: 0.25, sG: 0.5, sO: 0.4 }];
  env.random = () => 0.2;
  for (let i = 0; i < 8; i++) {
    hero.curAtkTimeCount = 0;
    game.step(0.1);
  }
  const summoned = [...gd.mgr_game.allloadCallMon.keys()];
  expect(summoned).toEqual([1, 2, 3, 4, 5].map((n) => `callMon_${n}`));
});

describe('the bomb', () => {
  it('lands where the player has aimed, and deals the damage set by its skill', async () => {
    const { gd, hero, game } = street;
    const { mgr_game } = gd;
    // With an attack of 100, no critical hits and his weapon held back, the only hit to expect is
    // the bomb's: 100 × 4 = 400.
    Object.assign(hero.curRoleDt, { atk1: 100, crit: -1 });
    hero.curAtkTimeCount = 1000;
    hero.equipBomb(1, 4, 2);
    const ring = game.node('pre_map/pre_roleSkillRange');
    await game.until(() => ring.width, 'the ring');
    const reach = ring.width / 2;
    const [there, here] = [street.addDummyEnemy(reach, 20), street.addDummyEnemy(0, -60)];
    const point = (ratio: number, isFire = false): void =>
      void gd.mgr_event.emit('onShowRoleSkillRange', {
        ratio,
        rate: isFire ? null : { x: 1, y: 0 },
        isShow: !isFire,
        isFire,
      });
    point(0.4);
    // The latest aim counts. A ratio of 1.7 goes beyond the ring, yet the bomb has to strike the
    // enemy at its edge.
    point(1.7);
    game.step();
    expect(ring.opacity).toBe(255);
    // Firing carries no direction and a ratio of 0, so the bomb must use the point aimed at
    // before. The dummy near the hero would reveal a bomb dropped at his feet.
    point(0, true);
    expect(ring.opacity).toBe(0);
    game.step(1);
    expect([there, here].map(({ hits }) => hits.map((h) => h.atkNum))).toEqual([[400], []]);
    expect(mgr_game.roleSkillDt2).toBe(1);
    // Recalculating the hero's values must not refill the bombs: one of 2 has been thrown.
    hero.updateRoleDt();
    expect(mgr_game.roleSkillDt2, 'bombs left after changing gear').toBe(1);
  });
});
