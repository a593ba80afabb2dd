/*
 * All tests here share one street and one hero, whose base stats are fixed once in `beforeAll`. A
 * typical test calls `equip` to rebuild the hero, sets `randomValue`, which answers every call of
 * `env.random`, and then calls `attack`, which returns the damage to dummy targets. Where health,
 * stuns or death matter, `addZombie` supplies a real zombie instead. Since nothing is created anew
 * between tests, `afterEach` and `equip` have to undo what the previous one left behind.
 */
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest';
import type { RoleStats } from '../../src/center/gameTool/heroRules';
import { enums, type GameMode } from '../../src/configs';
import { env } from '../../src/engine';
import { preloadFightArt } from '../../src/views/effects/fightArt';
import type { pre_mon } from '../../src/views/units/zombie/pre_mon';
import { openStreet, type TestStreet } from './street';

/*
 * These tests check that skills do what their descriptions promise. They give each skill to a hero in an empty street,
 * and measure its effect.
 */

const { gameMode } = enums;

/** Ids of one weapon of each type. */
const BLADES = { blunt: 3, blade: 1, axe: 4, sabre: 41 };
/**
 * `weapon in GUNS` decides both the gear slot and the attack type, so a new weapon must be listed
 * in the right one of these two objects.
 */
const GUNS = { rifle: 12, sniper: 32, shotgun: 26, laser: 44 };
type WeaponName = keyof typeof BLADES | keyof typeof GUNS;

const NEAR: [number, number][] = [[-50, 0]];
const ROW: [number, number][] = [
  [-100, 0],
  [-160, 0],
  [-220, 0],
];

let street: TestStreet;
/**
 * Close to 1, so that skills with a chance don't trigger unless a test lowers it.
 */
let randomValue = 0.999;
/** The hero's own skills. `text` has the format of the skill table. */
let ownSkills: [kind: number, text: string][] = [];
/** The hero's initial gear. */
let plainGear: ReturnType<TestStreet['hero']['getStatSources']>['gear'];

beforeAll(async () => {
  street = await openStreet();
  await street.game.until(preloadFightArt);
  const { hero, gd } = street;
  const { gameTool, mgr_table } = gd;
  // The function reads the variable at each call, so a test can change the outcome of later rolls
  // with a simple assignment.
  env.random = () => randomValue;
  // Create a plain hero with 100 attack, 1000 health and no skills.
  const bare: RoleStats = { ...gameTool.getRoleInfoByLevelAndStar(1, 1, 1, 1) };
  // With a base of zero, the stats computed below contain only what the hero gets from gear and
  // other sources.
  Object.assign(bare, { atk1: 0, atk2: 0, hp: 0, def: 0, crit: 0, critDamage: 0, dodge: 0, skillList: [] });
  const base = vi.spyOn(gameTool, 'getRoleInfoByLevelAndStar').mockReturnValue(bare);
  const origin = { ...hero.getStatSources(), suitSkills: [], title: 0, skins: [] };
  plainGear = origin.gear;
  // From here on, the hero computes his stats from this fixed copy. `equip` builds on it and
  // replaces the function again.
  hero.getStatSources = () => origin;
  hero.updateRoleDt();
  // `hp` is taken from the maximum, because the current health says nothing about what the sources
  // add.
  const worn = { ...hero.curRoleDt, hp: hero.maxRoleHp };
  const plain = { atk1: 100, atk2: 100, hp: 1000, def: 500, crit: 5, critDamage: 1.5, dodge: 4 };
  // The base is the wanted total minus what the sources add. If gear gives 30 attack, the base
  // becomes 70 and the hero ends at 100. The skill list is worked out at each call from
  // `ownSkills`: the first skill gets id -1, the second -2.
  base.mockImplementation(() => ({
    ...bare,
    ...Object.fromEntries(Object.entries(plain).map(([k, n]) => [k, n - worn[k as keyof typeof plain]])),
    skillList: ownSkills.map((_, i) => -1 - i),
  }));
  // The real table is read before it is mocked. The mock returns these rows and adds the test's
  // own ones.
  const rows = mgr_table.getT_roleSkillConfig();
  // Copies an existing row and changes only the type, the text and the required quality, which
  // becomes 0 so that quality doesn't keep the skill locked.
  const row = ([type, text]: (typeof ownSkills)[number]) =>
    ({ ...rows[1], type, unLockQua: 0, skillStr: [text] }) as unknown as (typeof rows)[string];
  // These ids must match the ones in `skillList` above. Negative numbers keep them apart from the
  // ids of the real rows.
  vi.spyOn(mgr_table, 'getT_roleSkillConfig').mockImplementation(() => ({
    ...rows,
    ...Object.fromEntries(ownSkills.map((skill, i) => [-1 - i, row(skill)])),
  }));
  // Makes values that depend on a prop predictable: ten times the ratio, whichever skill or prop
  // asks.
  vi.spyOn(gameTool, 'rePropInfo').mockImplementation((_skill, _prop, ratio) => 10 * ratio);
});

/** Gives the hero skills, and optionally a weapon. `prop` is the prop that provides the skills. */
function equip(
  skills: readonly string[],
  heroSkills: typeof ownSkills = [],
  prop = 0,
  weapon: WeaponName | null = null,
): void {
  const { hero, gd } = street;
  // Must be set before `updateRoleDt`, because the mocked tables read it while the stats are
  // computed.
  ownSkills = heroSkills;
  const suitSkills = gd.gameTool.getSkillDtListByStr(skills).map((skill) => ({ ...skill, ojbId: prop }));
  // Starts from the initial gear each time, so a weapon from an earlier test doesn't stay
  // equipped.
  const gear = [...plainGear];
  if (weapon) gear[weapon in GUNS ? 1 : 0] = [{ ...BLADES, ...GUNS }[weapon], 1];
  // The other sources come from the previous call, but skills and gear are always replaced, so
  // they don't pile up from test to test.
  const origin = { ...hero.getStatSources(), suitSkills, gear };
  hero.getStatSources = () => origin;
  hero.isCombAtk = false;
  hero.updateRoleDt();
  // Health is filled last, because the maximum depends on the skills that were just applied.
  hero.curRoleDt.hp = hero.maxRoleHp;
}

/**
 * Makes the hero attack once with `weapon` and an attack stat of 100. Returns the damage of each hit, for each target.
 */
async function attack(
  weapon: WeaponName,
  places: readonly [x: number, y: number][] = NEAR,
  seconds = 1,
): Promise<number[][]> {
  const { hero, gd, game } = street;
  // Overwrites the attack stats that the skills produced, so the damage shows only what happens
  // during the attack. A critical chance of -1 keeps low rolls such as 0.02 from causing critical
  // hits.
  Object.assign(hero.curRoleDt, { atk1: 100, atk2: 100, crit: -1 });
  // A fixed number of bullets, from which the zombie tests work out how many were used.
  gd.netData.bullet = 1000;
  hero.teleport({ x: 0, y: 0 });
  hero.resetDt();
  gd.setWeapomAtkType(weapon in GUNS ? 2 : 1);
  const targets = places.map(([x, y]) => street.addDummyEnemy(x, y));
  // Runs at most 30 frames, until the counter shows that the attack has begun.
  for (let i = 0; i < 30 && !hero.curAtkTimeCount; i++) game.step();
  // A very high count keeps the hero from starting a second attack while the effects of the first
  // one play out.
  hero.curAtkTimeCount = 1000;
  // Give files time to load between the frames.
  for (const end = game.now + 1000 * seconds; game.now < end; game.step()) await new Promise(setImmediate);
  // Lets a special effect finish, so that it doesn't run on into the next test.
  await game.until(() => !hero.isShowSpecialB);
  // Rounding removes tiny floating-point errors, so that the tests can compare whole lists
  // exactly.
  return targets.map(({ hits }) => hits.map(({ atkNum }) => Number(atkNum.toFixed(2))));
}

afterEach(() => {
  randomValue = 0.999;
  const { mgr_game } = street.gd;
  mgr_game.setGameModeType(gameMode.normal);
  mgr_game.endLessSkillList = {};
  // Dummy targets are in this map too, so this clears both kinds of enemy out of the shared
  // street.
  for (const { ts } of mgr_game.allloadMon.values()) ts.node.removeFromParent();
  mgr_game.allloadMon.clear();
});

// For example, `hp_8` with `hp_0_150` gives (1000 + 150) × 1.08 = 1242. Only the stats named in a
// row are compared.
describe("the hero's stats", () => {
  // Each row: the skills from gear, the hero's own skills, and the expected stats. Flat values are added before
  // percentages.
  it.each<[skills: string[], heroSkills: typeof ownSkills, changed: Partial<RoleStats>]>([
    [['mAtk_8', 'mAtk_0_20'], [], { atk1: 129.6, atk2: 100 }],
    [['lrAtk_4'], [], { atk1: 100, atk2: 104 }],
    [['allAtk_3', 'mAtk_8'], [], { atk1: 111, atk2: 103 }],
    [['hp_8', 'hp_0_150'], [], { hp: 1242 }],
    [['def_8'], [], { def: 540 }],
    [['crit_0_4', 'crit_6_0'], [], { crit: 9.54 }],
    [['critDamage_0_0.3', 'critDamage_3_0'], [], { critDamage: 1.854 }],
    [['dodge_0_2'], [], { dodge: 6 }],
    [[], [[1, '4_6_0']], { def: 530 }],
    [[], [[2, '8_3_0']], { atk1: 103, atk2: 103 }],
    [[], [[3, '11_6_0']], { atk1: 100, atk2: 106 }],
    [[], [[7, '2_5_1_10']], { atk1: 101, atk2: 101, hp: 1010 }],
  ])('are correct with the gear skills %j and the hero skills %j', (skills, heroSkills, changed) => {
    equip(skills, heroSkills);
    const { curRoleDt, maxRoleHp } = street.hero;
    const now = { ...curRoleDt, hp: maxRoleHp };
    for (const [stat, n] of Object.entries(changed))
      expect(now[stat as keyof RoleStats], stat).toBeCloseTo(n as number);
  });
});

// The inner lists belong to targets and their numbers to single hits: `[[100, 100]]` is one target
// hit twice, `[[100], [100]]` two targets hit once. A chance of 15 succeeds with a roll of 0.1 and
// fails with 0.2.
describe('attacks', () => {
  // Each row: the skills, the random number, the weapon, the damage to each target, and the positions of the targets.
  it.each<[skills: string[], roll: number, weapon: WeaponName, hits: number[][], places?: [number, number][]]>([
    [[], 0.5, 'blunt', [[100]]],
    [[], 0.5, 'rifle', [[100]]],
    [[], 0.5, 'axe', [[100]]],
    [[], 0.5, 'sabre', [[100]]],
    [[], 0.5, 'sniper', [[100]]],
    [[], 0.5, 'laser', [[100]]],
    [[], 0.5, 'shotgun', [[100, 100, 100]]],
    [['passT_100_1'], 0.5, 'rifle', [[100], [100], []], ROW],
    [['passT_100_1', 'powerBuff_11_2'], 0.5, 'rifle', [[100], [100], [100]], ROW],
    [['doubleHit_15_1'], 0.1, 'rifle', [[100, 100]]],
    [['doubleHit_15_1'], 0.1, 'blade', [[100]]],
    [['shrapnelB_20_2'], 0.1, 'rifle', [[100, 100, 100]]],
    [['laserBullet_8_2'], 0.05, 'rifle', [[200], [200], [200]], ROW],
    [['mDoubleHit_15_1'], 0.1, 'blade', [[100, 100]]],
    [['mDoubleHit_15_1'], 0.2, 'blade', [[100]]],
    [
      ['swordQi_20_1.5'],
      0.1,
      'blade',
      [[150], [150], []],
      [
        [-50, 0],
        [-120, 0],
        [-330, 0],
      ],
    ],
    [['modAtk_0_4'], 0.5, 'rifle', [[104]]],
    [['modAtk_19_20'], 0.5, 'axe', [[120]]],
    [['modAtk_19_20'], 0.5, 'blade', [[100]]],
    [['hurtAdd_1.5_0'], 0.5, 'blade', [[101.5]]],
  ])(
    'cause the right damage (skills: %j, random number: %f, weapon: %s, damage: %j)',
    async (skills, roll, weapon, hits, places) => {
      equip(skills, [], 0, weapon);
      randomValue = roll;
      expect(await attack(weapon, places)).toEqual(hits);
    },
  );
});

it.each<[weapon: WeaponName, isFullCharge: boolean, rageBuffDt: number, hit: number]>([
  ['blade', false, 0, 100],
  ['blade', true, 0, 112],
  ['blade', false, 0.2, 120],
  ['rifle', false, 0, 100],
  ['rifle', true, 0, 112],
  ['rifle', false, 0.2, 120],
])(
  'an attack with a %s (crystal board full: %s, rage: %f) causes %i damage',
  async (weapon, isFullCharge, rageBuffDt, hit) => {
    const { hero } = street;
    equip([], [], 0, weapon);
    // Set directly on the hero after `equip` has rebuilt him. It isn't put back afterwards, but
    // the last row leaves the board not full, so later tests don't start with its bonus.
    hero.crystalBoard = { ...hero.crystalBoard, level: 120, isFullCharge };
    Object.assign(hero, { rageBuffDt, rageBuffTime: 2 });
    randomValue = 0.5;
    expect(await attack(weapon)).toEqual([[hit]]);
    // `afterEach` doesn't reset the rage, so it has to end here.
    hero.rageBuffDt = hero.rageBuffTime = 0;
  },
);

/** Adds a passive zombie, which has 1000 health by default. */
async function addZombie(x: number, y: number, row = 1, changes: Partial<pre_mon['curRoleDt']> = {}): Promise<pre_mon> {
  const { gd, hero, game } = street;
  const node = gd.mgr_pool.createN_mon();
  hero.node.parent!.addChild(node);
  node.setPosition(x, y);
  const ts = node.getComponent<pre_mon>('pre_mon')!;
  // The counter makes each id unique, even when several tests use the same table row.
  const Id = `map_1_z${++count}_${row}`;
  ts.initInfo(row, Id);
  gd.mgr_game.allloadMon.set(Id, { Id, ts, type: row, mapId: 'map_1', mapType: enums.mapType.outMap });
  // Wait for the zombie's picture without running any frames, so that the zombie can't attack yet.
  await game.waitForAnswers();
  // Set after `initInfo`, so that these values replace those from the table. A dodge of -1 means
  // that no roll makes the zombie dodge, unless `changes` says otherwise.
  ts.maxHp = 1000;
  Object.assign(ts.curRoleDt, { hp: 1000, def: 0, dodge: -1, speed: 0, ...changes });
  // Without attack types the zombie doesn't fight back, so the hero's health changes only through
  // his own skills.
  ts.curMonAtkType = [];
  return ts;
}
/**
 * Declared below the function that uses it, which works because `addZombie` is called only while
 * tests run, after the whole module has loaded.
 */
let count = 0;
const BOSS = 101;

/**
 * Every field is optional because `toMatchObject` compares only the fields that a row names.
 */
interface Outcome {
  /** Health that the zombie has lost. `healed` is the health that the hero has gained. */
  lost?: number;
  healed?: number;
  /** Duration of the stun in seconds. */
  stun?: number;
  bullets?: number;
}

// `mSecKill_3_1` kills with a roll of 0.02, which is below 3%. The row with `skillRatioBuff_3_15`
// uses 0.06, which succeeds only because the chance has been raised.
describe('attacks on zombies', () => {
  const dead = { lost: 1000 };
  // Each row: the skills, the random number, the weapon, the expected outcome, changes to the zombie's stats, and the
  // prop that provides the skills.
  it.each<
    [
      skills: string[],
      roll: number,
      weapon: WeaponName,
      seen: Outcome,
      of?: Partial<pre_mon['curRoleDt']>,
      prop?: number,
    ]
  >([
    [[], 0.5, 'blade', { lost: 0 }, { dodge: 100 }],
    [['noMiss_100_1'], 0.5, 'blade', { lost: 100 }, { dodge: 100 }],
    [['mSecKill_3_1'], 0.02, 'blade', dead],
    [['mSecKill_3_1', 'skillRatioBuff_3_15'], 0.06, 'blade', dead],
    [['mSecKill_3_1', 'swordQi_20_1.5'], 0.02, 'blade', dead],
    [['mSecKill_3_1'], 0.02, 'rifle', { lost: 100 }],
    [['atkGiddy_6_0.6'], 0.2, 'blade', { stun: 0.6 }],
    [['atkGiddy_6_0.6'], 0.2, 'rifle', { stun: 0 }],
    [['atkGiddy_6_0.6', 'skillAllBuff_29_4_0.5'], 0.1, 'rifle', { stun: 1.1 }],
    [['modAtkGiddy_1_12_0.8'], 0.1, 'blunt', { stun: 0.8 }],
    [['modAtkGiddy_1_12_0.8'], 0.1, 'blade', { stun: 0 }],
    [['suckBlood_20_0.05'], 0.1, 'blade', { healed: 5 }],
    [['lrSuckBlood_10_0.03'], 0.05, 'rifle', { healed: 3 }],
    [['killAddHp_20_0.03'], 0.1, 'blade', { healed: 30 }, { hp: 50 }],
    [['ignoreDef_1.5_0'], 0.5, 'blade', { lost: 51 }, { def: 1500 }],
    [['harvest_10_6'], 0.05, 'blade', { lost: 60 }, { hp: 60 }, 9],
    [['harvest_10_6'], 0.05, 'blade', { lost: 100 }, { hp: 570 }, 9],
    [['bleeding_10_3_0'], 0.05, 'rifle', { lost: 250 }, {}, 3],
    [['thunderbolt_6_1'], 0.05, 'blade', { lost: 400 }, {}, 7],
    [['subBullet_25_1'], 0.2, 'sniper', { bullets: 1 }],
    [['subBullet_25_1'], 0.3, 'sniper', { bullets: 2 }],
  ])(
    'have the right outcome (skills: %j, random number: %f, weapon: %s, outcome: %j)',
    async (skills, roll, weapon, seen, changes = {}, prop = 0) => {
      const { hero, gd, game } = street;
      equip(skills, [], prop, weapon);
      // The zombie is created with a high roll. The row's own number applies only from the attack
      // on.
      randomValue = 0.999;
      const victim = await addZombie(-50, 0, 1, changes);
      const before = victim.curRoleDt.hp;
      // Half of the maximum leaves room for healing. Taking 5% of a hit of 100 gives 5, while 3%
      // of the full 1000 health after a kill gives 30.
      hero.curRoleDt.hp = 500;
      let stun = 0;
      // Replaces the zombie's own update, so the stun doesn't run down, and remembers its longest
      // duration.
      const giddy = vi.spyOn(victim, 'updateGiddy').mockImplementation(() => {
        stun = Math.max(stun, victim.curGiddyTime);
      });
      randomValue = roll;
      // No dummy targets are added, so the zombie is the only enemy that can be hit.
      await attack(weapon, []);
      // Sends four debuff updates over two more seconds, so that effects that last beyond the hit
      // can do their work.
      for (let i = 0; i < 4; i++) {
        gd.emit('upDateDebuff');
        game.step(0.5);
      }
      giddy.mockRestore();
      // Health below zero counts as zero: a zombie with 60 health loses 60 from a hit of 100.
      const now: Required<Outcome> = {
        lost: before - Math.max(victim.curRoleDt.hp, 0),
        healed: Math.round(hero.curRoleDt.hp - 500),
        stun,
        bullets: 1000 - gd.netData.bullet,
      };
      expect(now).toMatchObject(seen);
    },
  );
});

describe('an attack on a boss', () => {
  it.each<[skills: string[], heroSkills: typeof ownSkills, lost: number, prop?: number]>([
    [['mSecKill_100_1'], [], 100],
    [['aniBook_8_8'], [], 108, 10],
    // The robotic arm hits everyone nearby at full strength, but it can't kill a boss instantly.
    [['mSecKill_100_1'], [[12, '41_0.35_15_1.5_10']], 250],
  ])(
    'causes the right damage (gear skills: %j, hero skills: %j, damage: %i)',
    async (skills, heroSkills, lost, prop) => {
      equip(skills, heroSkills, prop, 'blade');
      // With 5000 health, the boss survives all of these attacks, so the lost health is exactly
      // the damage. For the arm that is 100 from the blade plus 150.
      const boss = await addZombie(-50, 0, BOSS, { hp: 5000 });
      randomValue = 0.1;
      await attack('blade', []);
      expect(5000 - boss.curRoleDt.hp).toBe(lost);
    },
  );
});

// The same skill can act differently depending on the roll: the arm adds 35 at 0.5, but hits
// everyone nearby for 150 at 0.1. For kind 19, rolls of 0.11 and 0.13 lie on either side of the
// point where it triggers, although its text says 0.24.
describe('skills of heroes', () => {
  const CROWD: [number, number][] = [
    [-60, 0],
    [-60, 60],
    [-60, -60],
    [60, 0],
    [60, 60],
  ];
  // Each row: kind and text of the skill, the random number, the weapon, the damage to each target, the positions of
  // the targets, and the seconds to wait.
  it.each<
    [
      kind: number,
      text: string,
      roll: number,
      weapon: WeaponName,
      hits: number[][],
      places?: typeof CROWD,
      seconds?: number,
    ]
  >([
    [4, '3_1_8', 0.5, 'blunt', [[108]]],
    [4, '3_1_8', 0.5, 'blade', [[100]]],
    [8, '0_10_5', 0.5, 'rifle', [[85]]],
    [12, '41_0.35_15_1.5_10', 0.5, 'blade', [[100, 35]]],
    [
      12,
      '41_0.35_15_1.5_10',
      0.1,
      'blade',
      [[100, 150], [150]],
      [
        [-50, 0],
        [-70, 20],
      ],
    ],
    [12, '41_0.35_15_1.5_10', 0.5, 'rifle', [[100, 35]]],
    [13, '29_1.4_15', 0.1, 'blade', [[100, 140]]],
    [13, '29_1.4_15', 0.1, 'rifle', [[140, 100]]],
    [13, '29_1.4_15', 0.2, 'rifle', [[100]]],
    [15, '17_0.2_1.6', 0.1, 'sniper', [[160], [160], [160]], ROW],
    [15, '17_0.2_1.6', 0.1, 'rifle', [[100], [], []], ROW],
    [18, '15_0.2_0.6', 0.1, 'rifle', [[100, 60, 60, 60, 60, 60, 60]], NEAR, 4],
    [19, '37_0.24_0.6', 0.11, 'blade', [[100, 100, 60, 60, 60, 60]], NEAR, 4],
    [19, '37_0.24_0.6', 0.13, 'blade', [[100]], NEAR, 4],
    [21, '49_0.15_0.4_10', 0.1, 'blade', [[100, ...Array<number>(8).fill(40)]], NEAR, 5],
    [21, '49_0.15_0.4_10', 0.1, 'rifle', [[100]], NEAR, 5],
  ])(
    'cause the right damage (kind: %i, values: %s, random number: %f, weapon: %s, damage: %j)',
    async (kind, text, roll, weapon, hits, places, seconds) => {
      // The skill goes in as the hero's own, through the mocked table, and not as a skill from
      // gear.
      equip([], [[kind, text]], 0, weapon);
      randomValue = roll;
      expect(await attack(weapon, places, seconds)).toEqual(hits);
    },
  );

  it('a black hole stays behind when its hero goes through a door, and disappears when its time is over', async () => {
    equip([], [[21, '49_0.15_0.4_10']], 0, 'blade');
    // A real zombie is needed here, because the test reads its `isInBlackHole`.
    const held = await addZombie(-50, 0);
    randomValue = 0.1;
    await attack('blade', []);
    expect(held.isInBlackHole).toBe(true);
    const { mgr_game } = street.gd;
    // This target has the same coordinates as the held zombie but is moved to the room's map. It
    // must stay unhurt, which shows that the hole acts only on its own map.
    const inside = street.addDummyEnemy(-50, 0);
    mgr_game.allloadMon.get(inside.id)!.mapId = 'room_b1';
    mgr_game.setPlayerInMapType('room_b1');
    await street.game.wait(4);
    expect([held.isInBlackHole, inside.hits]).toEqual([false, []]);
    // The street is shared and `afterEach` doesn't reset the map, so the hero has to be put back
    // outside.
    mgr_game.setPlayerInMapType('map_1');
  });

  it('lightning strikes three nearby targets, and everyone close to them', async () => {
    equip([], [[20, '44_1.5_0.2_3_10']], 0, 'rifle');
    randomValue = 0.1;
    const hits = await attack('rifle', CROWD, 4);
    // Counts only the lightning, which does 1.5 × 100 = 150, and leaves out the rifle's own hit of
    // 100.
    const struck = hits.flat().filter((n) => n === 150);
    expect(struck.length).toBeGreaterThan(2);
  });
});

// Some bonuses are added together: 15 + 20 + 25 gives 160 with a blunt weapon. Others multiply:
// with a rifle, skills 1 and 10 give 100 × 1.15 × 1.25 = 143.75. In challenge mode the chosen
// skills have no effect.
describe('skills chosen in endless defence', () => {
  // Each row: the chosen skills with their values, the weapon, the damage of a hit, and the mode.
  it.each<[picks: Record<number, number>, weapon: WeaponName, hit: number, mode?: GameMode]>([
    [{ 1: 15 }, 'blunt', 115],
    [{ 1: 15, 6: 20, 13: 25 }, 'blunt', 160],
    [{ 1: 15, 6: 20, 13: 25 }, 'blade', 135],
    [{ 1: 15, 10: 25 }, 'rifle', 143.75],
    [{ 3: 0.2, 2: 101 }, 'rifle', 170],
    [{ 1: 15 }, 'rifle', 100, gameMode.challenge],
  ])(
    'cause the right damage (chosen skills: %j, weapon: %s, damage: %f)',
    async (picks, weapon, hit, mode = gameMode.endLessDef2) => {
      equip([], [], 0, weapon);
      const { mgr_game, mgr_table } = street.gd;
      const rows = mgr_table.getT_endLessSkillConfig();
      // Takes the real row of each skill but replaces its value, so the expected damage doesn't
      // depend on the numbers in the table.
      for (const [id, pNum] of Object.entries(picks)) mgr_game.endLessSkillList[id] = { ...rows[id], pNum } as never;
      mgr_game.setGameModeType(mode);
      randomValue = 0.5;
      expect(await attack(weapon)).toEqual([[hit]]);
    },
  );
});
