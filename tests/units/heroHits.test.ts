/*
 * Checks what a hit or a healing does to the health of heroes and companions, including skills,
 * shields, stuns, revival and death. Most tests give a unit skills, reset its stats to round
 * numbers, choose the random number and then compare the health lost from a hit of 100. Hits come
 * from street.hit and healing from events, while shownDamage and listeners record side effects.
 * The random number is shared by the whole file, and each street is new.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { enums, type GameMode } from '../../src/configs';
import { env } from '../../src/engine';
import type { HurtInfo } from '../../src/libs/payloads';
import type { HeroUnit } from '../../src/views/units/hero/heroUnit';
import { giveSkills, openStreet, type TestStreet } from './street';

const { gameMode, hurtFromId, hurtReach, monRank, numTipType } = enums;

let street: TestStreet;
let hero: HeroUnit;
let randomValue = 0;
beforeEach(async () => {
  street = await openStreet();
  hero = street.hero;
  resetStats(hero);
  // The function reads the variable at each call, so a test can change the roll between two hits.
  // The value isn't reset here: a test that depends on chance has to set it.
  env.random = () => randomValue;
});

/** Sets the unit's health to 1000, and removes its defence and dodging. */
function resetStats(unit: HeroUnit): void {
  // With a dodge of -1 even a roll of 0 doesn't make the unit dodge.
  Object.assign(unit.curRoleDt, { hp: 1000, def: 0, dodge: -1 });
  unit.maxRoleHp = 1000;
}
/** Returns how much health the unit loses from a hit of 100. */
function damageTaken(unit: HeroUnit, more: Partial<HurtInfo> = {}): number {
  // Starting from full health each time keeps hits independent of each other, and a hit of 100
  // can't kill.
  unit.curRoleDt.hp = 1000;
  street.hit(unit, 100, more);
  return 1000 - unit.curRoleDt.hp;
}

const ranged = { atkType: hurtReach.ranged };
const boss = { isAtkBoss: monRank.boss };
// Each row: the unit's skills, the random number, the damage from a hit of 100, changes to the hit, and the prop that
// provides the skills.
it.each<[skills: string[], roll: number, costs: number, more?: Partial<HurtInfo>, prop?: number]>([
  [['hArmor_0_4', 'hArmor_0_4'], 0, 92],
  [['mAtkReduce_1.2_0'], 0, 98],
  [['mAtkReduce_1.2_0'], 0, 100, ranged],
  [['lrAtkReduce_1.2_0'], 0, 98, ranged],
  [['aniBook_8_8'], 0, 92, boss, 10],
  [['aniBook_8_8'], 0, 100, {}, 10],
  [['lrAtkNohurt_5_0'], 0.04, 0, ranged, 2],
  [['lrAtkNohurt_5_0'], 0.04, 100, {}, 2],
  [['lrAtkNohurt_5_0', 'skillRatioBuff_3_39'], 0.07, 0, ranged, 2],
  [['hitInjuryReduction_15_0.3'], 0.1, 70],
  [['hitInjuryReduction_15_0.3'], 0.2, 100],
  [['invincible_5_1'], 0.04, 0],
  [['invincible_5_1'], 0.06, 100],
  [['hitAddHp_10_0.03'], 0.05, 70],
])(
  'with the skills %j and the random number %f, a hit of 100 costs %i health',
  async (skills, roll, costs, more, prop) => {
    // The hero and a companion go through the same rows, so both must follow the same rules.
    const friend = await street.addFriend(2, 100, 0);
    for (const unit of [hero, friend]) {
      giveSkills(unit, skills, prop);
      // Stats are reset after the skills are given, so health, defence and dodging have known
      // values whatever the skills changed.
      resetStats(unit);
      randomValue = roll;
      // The health lost is the net result. With hitAddHp_10_0.03 the hit takes 100 and 3% of 1000
      // is given back, which makes 70. Two skills hArmor_0_4 add up to 8%, which makes 92.
      expect(damageTaken(unit, { isNoMiss: false, ...more }), unit.uId).toBe(costs);
    }
  },
);

it('dodging, thorns, rage and invincibility all work if a hero has all four skills', () => {
  giveSkills(hero, ['lArmor_30_10', 'thorns_100_0.5', 'rageBuff_100_0.2', 'invincible_8_0.4']);
  resetStats(hero);
  hero.curRoleDt.dodge = 4;
  randomValue = 0.1;
  const attacker = street.addDummyEnemy(60, 0);
  const hit = (hp: number): number => {
    hero.curRoleDt.hp = hp;
    street.hit(hero, 100, { fromID: attacker.id, isNoMiss: false });
    return hp - hero.curRoleDt.hp;
  };
  // With exactly 30% health lArmor_30_10 doesn't work yet, and a dodge of 4 isn't enough for a
  // roll of 0.1. At 299 the chance grows to 14%, and the hero dodges.
  expect(hit(300)).toBe(100);
  expect(hit(299)).toBe(0);
  expect(street.shownDamage.at(-1)).toMatchObject({ isDodge: true, num: -0 });
  // Thorns return half of 100 for both hits, even for the one that was dodged.
  expect(attacker.hits.map((h) => [h.atkNum, h.hurtType])).toEqual([
    [50, enums.hurtType.thorns],
    [50, enums.hurtType.thorns],
  ]);
  expect(hero.rageBuffDt).toBe(0.2);
  street.game.step(3.1);
  expect(hero.rageBuffDt).toBe(0);
  // A roll of 0.05 is above the 4% for dodging but below the 8% for invincibility, so only the
  // latter can prevent this damage.
  randomValue = 0.05;
  expect(hit(1000)).toBe(0);
  // A roll of 0.08 can't start invincibility, so the hit after 0.35 seconds is stopped by the one
  // that lasts 0.4.
  randomValue = 0.08;
  street.game.step(0.35);
  expect(hit(1000)).toBe(0);
  randomValue = 0.05;
  street.game.step(0.1);
  // 0.45 seconds after the start the effect is over, and even a winning roll doesn't renew it.
  // After another 0.55 seconds, one second in all, it works again.
  expect(hit(1000), 'not invincible again so soon').toBe(100);
  street.game.step(0.55);
  expect(hit(1000)).toBe(0);
});

it("a stunned hero recovers, and can't be stunned again for two seconds", () => {
  const stunAfter = (seconds: number): boolean => {
    street.game.step(seconds);
    street.hit(hero, 1, { giddyTime: 1 });
    return hero.curGiddyTime > 0;
  };
  // The pauses add up to 0, 1.1, 2.8 and 3.1 seconds. The stun ends after 1 second and the
  // protection two seconds later, so only the first and last hits stun.
  expect([0, 1.1, 1.7, 0.3].map(stunAfter)).toEqual([true, false, false, true]);
});

it('a hero can be removed safely while his thorns kill the last zombie', () => {
  giveSkills(hero, ['thorns_100_0.5']);
  const attacker = street.addDummyEnemy(60, 0);
  // The hero's node is destroyed while his own hit is still being handled, and the rest of that
  // code must cope with it.
  street.gd.mgr_event.on(`onGameAtk${attacker.id}`, () => hero.node.destroy(), attacker);
  street.hit(hero, 100, { fromID: attacker.id });
  expect(hero.valid).toBe(false);
});

it("a hit doesn't end the fight again if thorns have already ended it", () => {
  giveSkills(hero, ['thorns_100_0.5']);
  resetStats(hero);
  const { mgr_event, mgr_game } = street.gd;
  const attacker = street.addDummyEnemy(60, 0);
  const opened = street.game.hear('onShowUI');
  // Pausing stands for the end of the fight here. The hit of 5000 that set off the thorns must
  // then neither take health nor open a screen.
  mgr_event.on(`onGameAtk${attacker.id}`, () => mgr_game.pauseGame(), attacker);
  street.hit(hero, 5000, { fromID: attacker.id });
  expect([hero.curRoleDt.hp, opened]).toEqual([1000, []]);
});

it('shields absorb damage first, and a new shield replaces the old one', () => {
  street.gd.mgr_event.emit('addShieldByFriend', 100);
  expect(damageTaken(hero)).toBe(0);
  expect(street.shownDamage.at(-1)).toMatchObject({ num: -100, type: numTipType.shield });
  street.gd.mgr_event.emit('addShieldByFriend', 500);
  street.gd.mgr_event.emit('addShieldByFriend', 30);
  // The shield of 30 replaces that of 500 instead of adding to it, so 100 - 30 = 70 gets through.
  // It is then used up, and the next hit costs the full 100.
  expect(damageTaken(hero)).toBe(70);
  expect(damageTaken(hero)).toBe(100);
});

it('blinded attackers usually miss, and hits without an attacker cause no damage', () => {
  randomValue = 0.8;
  expect(damageTaken(hero, { isBlind: true })).toBe(0);
  expect(street.shownDamage.at(-1)!.type).toBe(numTipType.blinding);
  // The limit belongs to the misses: a roll of 0.8 still misses, 0.81 hits.
  randomValue = 0.81;
  expect(damageTaken(hero, { isBlind: true })).toBe(100);
  expect(damageTaken(hero, { from: '' as never })).toBe(0);
});

it('a crystal board reduces damage only if it is full, both for the hero and for companions', async () => {
  const friend = await street.addFriend(2, 100, 0);
  // Each row holds whether the board is full, its level and the damage. The reduction grows in
  // steps: none at 99, 6% at 119, 12% at 120 and 25% at 142.
  const costs = [
    [true, 99, 100],
    [true, 119, 94],
    [true, 120, 88],
    [true, 142, 75],
    [false, 142, 100],
  ] as const;
  for (const unit of [hero, friend]) {
    resetStats(unit);
    for (const [isFullCharge, level, cost] of costs) {
      Object.assign(unit.crystalBoard, { isFullCharge, level });
      expect(damageTaken(unit), `${unit.uId} ${level}`).toBe(cost);
    }
  }
});

describe('healing', () => {
  // Returns the health actually gained, which is less than treatNum asks for if the hero reaches
  // his maximum.
  const heal = (type: (typeof hurtFromId)[keyof typeof hurtFromId], treatNum: number, targeId = 0): number => {
    const before = hero.curRoleDt.hp;
    street.gd.mgr_event.emit('onUpdateRoleHp', { targeId, type, treatNum });
    return hero.curRoleDt.hp - before;
  };

  it('adds the given amount and the bonus for bandages, but never exceeds full health', () => {
    street.gd.mgr_game.useBandageRefine = 0.6;
    hero.curRoleDt.hp = 500;
    // The bonus of 0.6 turns 100 into 160. The type endLessSkillAddHp takes a share of the maximum
    // instead, so 0.1 of 1000 also gives 160.
    expect(heal(hurtFromId.suckBlood, 100)).toBe(160);
    expect(heal(hurtFromId.suckBlood, 100, 7), 'another hero').toBe(0);
    expect(heal(hurtFromId.endLessSkillAddHp, 0.1)).toBe(160);
    // 0.4 would give 640, but the hero already has 820 of 1000.
    expect(heal(hurtFromId.endLessSkillAddHp, 0.4)).toBe(180);
    street.gd.mgr_event.emit('upDatePetSkillBuff', [3, 0.15]);
    // The pet raises the current health along with the maximum.
    expect(hero.curRoleDt.hp).toBe(1150);
    expect(heal(hurtFromId.suckBlood, 100)).toBe(0);
  });

  it('with a bandage also restores the additional health from a pet, and uses up no bandage at full health', () => {
    const { gd, game } = street;
    const { playerInfo } = gd.netData;
    gd.mgr_game.setCurUiWindow(enums.uiWindowType.outMap);
    gd.netData.bandage = 3;
    hero.maxRoleHp = hero.curRoleDt.hp = playerInfo.hp = playerInfo.maxHp;
    gd.mgr_event.emit('upDatePetSkillBuff', [3, 0.15]);
    hero.curRoleDt.hp = 0.9 * hero.maxRoleHp;
    // Saves the wound, so that the saved health matches the hero's before the button is tapped.
    hero.saveHp();
    const after = [0, 1].map(() => {
      game.tap('btn_treat');
      return [
        Math.round((100 * hero.curRoleDt.hp) / hero.maxRoleHp),
        playerInfo.hp / playerInfo.maxHp,
        gd.netData.bandage,
      ];
    });
    // The first tap fills the bar and uses one of three bandages, the second changes nothing. The
    // saved health stops at its own maximum, without the pet's share.
    expect(after).toEqual([
      [100, 1, 2],
      [100, 1, 2],
    ]);
  });

  it('restores a fixed percentage of the health bar with each bandage, even on the score ladder', () => {
    street.gd.mgr_game.useBandageRefine = 0.6;
    hero.curRoleDt.hp = 500;
    expect(heal(hurtFromId.bandage, 0.1)).toBe(100);
    street.gd.mgr_game.setGameModeType(gameMode.rank);
    // The bonus of 0.6 isn't applied to this type: 0.16 of 1000 gives 160, not 256.
    expect(heal(hurtFromId.bandage, 0.16)).toBe(160);
  });
});

it("first aid revives only one companion, and never the player's hero", async () => {
  street.gd.mgr_game.propFirstAidNum = 0;
  const friends = [await street.addFriend(2, 100, 0), await street.addFriend(3, 100, 0)];
  for (const unit of [...friends, hero]) {
    giveSkills(unit, ['firstAid_1_15'], 1);
    resetStats(unit);
    street.hit(unit, 5000);
  }
  // The kit allows one revival for the whole team, and the first companion takes it with 15% of
  // 1000. The counter is shared, so nothing is left for the second.
  expect(friends[0].curRoleDt.hp).toBe(150);
  expect(friends[1].isDead).toBe(true);
  expect(hero.isDead).toBe(true);
});

it.each<[mode: GameMode, opened: string, what: unknown[]]>([
  [gameMode.normal, 'layer_dayEnd', [2]],
  [gameMode.hard, 'layer_dayEnd2', [2]],
  [gameMode.endLessDef2, 'layer_gameModeEnd', [gameMode.endLessDef2]],
  [gameMode.rank, 'layer_dayEnd2', [3]],
  [gameMode.newYearBossTest, 'layer_dayEnd2', [8]],
  [gameMode.brokenBridge, '', []],
])('if the hero is killed in mode %i, this screen opens: "%s" (empty for none)', (mode, opened, what) => {
  const { gd } = street;
  const shown: unknown[] = [];
  gd.mgr_game.setGameModeType(mode);
  gd.mgr_game.curLoadMapId = 1;
  gd.on('onShowUI', ({ name, args }) => void shown.push(name, args));
  const fallen: string[] = [];
  gd.mgr_event.on('onGameFriendsDie', (id) => void fallen.push(id), fallen);
  street.hit(hero, 5000);
  // The second hit strikes a hero who is already dead. It must not open another screen or report
  // his death again.
  street.hit(hero, 5000);
  expect(shown).toEqual(opened ? [opened, what] : []);
  expect(fallen).toEqual(['gamePlayer']);
  const { hp, maxHp } = gd.netData.playerInfo;
  // Where wounds are saved, the hero is left with half of his health after a defeat. In other
  // modes the saved health stays full.
  expect(hp / maxHp).toBe(hero.modeSavesHealth() ? 0.5 : 1);
});

it('a killed companion leaves the team only in modes that save wounds', async () => {
  const { gd } = street;
  for (const mode of [gameMode.challenge, gameMode.normal]) {
    gd.mgr_game.setGameModeType(mode);
    const friend = await street.addFriend(2, 50, 0);
    gd.addFollowFriend(friend.id);
    street.hit(friend, 1e6);
    const isLasting = mode === gameMode.normal;
    // The companion disappears from the current fight in both modes. Only in the normal mode does
    // he also lose his place among the followers and his saved health.
    expect(gd.mgr_game.allloadFriend.size).toBe(0);
    expect(gd.netData.followFriends).toEqual(isLasting ? [] : [friend.id]);
    expect(gd.netData.friendInfo[friend.id].hp > 0).toBe(!isLasting);
  }
});
