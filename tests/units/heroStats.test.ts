/*
 * Checks how a fighter's stats are put together, first as a pure calculation and then on a live
 * hero. The calculation tests pass a bare set of sources plus one change to `computeHeroStats`,
 * and compare the result with the bare one. The live tests open a street, send events to the hero
 * and compare his stats with values read beforehand, so those readings must come before the first
 * event.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fillSave } from '../../scripts/lib/shots/rich';
import { computeHeroStats, type HeroBuild, type StatSources } from '../../src/center/heroBuild';
import { emptyBonuses } from '../../src/center/gameTool/bonuses';
import type { CrystalBoard } from '../../src/center/record';
import { enums, type FighterKind } from '../../src/configs';
import { boot, type TestGame } from '../../headless/harness';
import { giveSkills, openStreet } from './street';

let game: TestGame;
beforeEach(async () => {
  game = await boot({ prepare: fillSave });
});

/**
 * Sources that add as little as possible: six empty gear slots, no chips, no skills, and three
 * empty team bonuses. The crystal board is copied from the save, but without its equipped crystals
 * and its full charge. The default for `gd` is read at each call, so it belongs to the game of the
 * current test.
 */
const bare = (id: number, gd = game.gd): StatSources => ({
  fightsAs: 'companion',
  id,
  level: 1,
  curQuality: 3,
  star: 1,
  curUseSkin: 0,
  breakNum: 0,
  gear: Array.from({ length: 6 }, () => [0, 1] as const),
  chips: [0, 0],
  crystalBoard: { ...gd.netData.playerInfo.crystalBag, equipCrystal: [], isFullCharge: false },
  suitSkills: [],
  teamBonuses: [emptyBonuses(), emptyBonuses(), emptyBonuses()],
  ownedCardStats: [0, 0, 0, 0],
  skinAttackPercent: 0,
  title: 0,
  day: 1,
});
type Stat = 'atk1' | 'atk2' | 'def' | 'hp' | 'crit' | 'critDamage' | 'dodge' | 'speed';

describe('every bonus changes the right stat, and flat values are added before percentages', () => {
  const cell = (attribute: number) => ({ id: 1, attribute, x: 0, y: 0 });
  // Builds a board with one equipped crystal that has a cell for each attribute. In the rows
  // below, one cell gives 3%, and a full board doubles that: two cells of attribute 4 give 2 × 3%
  // × 2 = 12%.
  const crystals = (
    quality: number,
    isFullCharge: boolean,
    ...attributes: number[]
  ): { crystalBoard: CrystalBoard } => ({
    crystalBoard: {
      isFullCharge,
      level: 10,
      embedDt: [],
      equipCrystal: [{ quality, id: 1, isEquip: true, crystalDt: attributes.map(cell) }],
    },
  });
  // This needs `game`, which `beforeEach` assigns only after the rows below have been built. That
  // is why each row holds a function instead of a finished bonus.
  const skills = (...texts: string[]): Partial<StatSources> => ({
    suitSkills: game.gd.gameTool.getSkillDtListByStr(texts),
  });
  // Each row: the name of the bonus, a function that returns it, the stat that it changes, the flat value that it adds,
  // and the factor by which the sum is then multiplied.
  it.each<[string, () => Partial<StatSources>, Stat, flat: number, factor: number]>([
    ['mAtk_8 mAtk_0_20', () => skills('mAtk_8', 'mAtk_0_20'), 'atk1', 20, 1.08],
    ['lrAtk_4', () => skills('lrAtk_4'), 'atk2', 0, 1.04],
    ['allAtk_3 mAtk_8', () => skills('allAtk_3', 'mAtk_8'), 'atk1', 0, 1.11],
    ['allAtk_3', () => skills('allAtk_3', 'mAtk_8'), 'atk2', 0, 1.03],
    ['hp_8 hp_0_150', () => skills('hp_8', 'hp_0_150'), 'hp', 150, 1.08],
    ['def_8', () => skills('def_8'), 'def', 0, 1.08],
    ['crit_0_4 crit_6_0', () => skills('crit_0_4', 'crit_6_0'), 'crit', 4, 1.06],
    ['critDamage_0_0.3 critDamage_3', () => skills('critDamage_0_0.3', 'critDamage_3'), 'critDamage', 0.3, 1.03],
    ['dodge_0_2', () => skills('dodge_0_2'), 'dodge', 2, 1],
    ['hArmor_10_4', () => skills('hArmor_10_4'), 'speed', 0, 0.9],
    ['a negative bonus', () => skills('mAtk_-20'), 'atk1', 0, 1],
    [
      'a card',
      () => ({ teamBonuses: [{ ...emptyBonuses(), mAtkB: 3 }, emptyBonuses(), emptyBonuses()] }),
      'atk1',
      0,
      1.03,
    ],
    [
      'refining',
      () => ({ teamBonuses: [emptyBonuses(), emptyBonuses(), { ...emptyBonuses(), hp: 245 }] }),
      'hp',
      245,
      1,
    ],
    ['owned cards', () => ({ ownedCardStats: [3, 5, 7, 9] }), 'atk2', 5, 1],
    ['owned skins', () => ({ skinAttackPercent: 10 }), 'atk1', 0, 1.1],
    ['a crystal', () => crystals(6, false, 4), 'atk1', 0, 1.03],
    ['a full crystal board', () => crystals(6, true, 4, 4, 1), 'atk1', 0, 1.12],
    ['the health from a full crystal board', () => crystals(6, true, 4, 4, 1), 'hp', 0, 1.06],
  ])('the stat is correct with this bonus: %s', (_, given, stat, flat, factor) => {
    // The spread is shallow, so a row that gives `teamBonuses` or `crystalBoard` replaces the
    // whole value and has to be complete.
    const build = (more: Partial<StatSources>): HeroBuild => computeHeroStats(game.gd, { ...bare(8), ...more });
    // The order matters: with a bare attack of 100, a flat 20 and 8% must give (100 + 20) × 1.08 =
    // 129.6, not 100 × 1.08 + 20 = 128.
    expect(build(given()).stats[stat]).toBeCloseTo((build({}).stats[stat] + flat) * factor);
  });
});

it("a hero's own skills require a certain quality, and some work only while the player controls him", () => {
  const { gd } = game;
  const build = (fightsAs: FighterKind, hero: number, more: Partial<StatSources> = {}): HeroBuild =>
    computeHeroStats(gd, { ...bare(hero), fightsAs, ...more });
  // The bomb skill adds 5% attack if the player controls this hero. The survival skill adds 1% attack and health on the
  // first day, and 10% at most.
  const { stats, ownSkills } = build('companion', 1, { curQuality: 2 });
  // Both builds have the same sources and differ only in `fightsAs`, so the factor 1.05 comes from
  // the bomb skill alone.
  expect(build('hero', 1, { curQuality: 2 }).stats.atk1).toBeCloseTo(stats.atk1 * 1.05);
  // The companion still lists the bomb skill, although it doesn't raise his attack. The survival
  // skill is missing at quality 2, and appears at quality 3 below.
  expect(ownSkills.map(({ skillType }) => skillType)).toEqual([11]);
  const first = build('hero', 1);
  expect(first.ownSkills.map(({ skillType }) => skillType)).toEqual([11, 7]);
  // The bare build is on day 1, so it already has 1%. On day 400 the bonus has reached its limit,
  // which gives 1.10 / 1.01.
  expect(build('hero', 1, { day: 400 }).stats.hp / first.stats.hp).toBeCloseTo(1.1 / 1.01);
  // Percentages from different skills are added, not multiplied: 5% + 1% = 6% on the first day,
  // and 5% + 10% = 15% on day 400.
  expect(build('hero', 1, { day: 400 }).stats.atk2 / first.stats.atk2).toBeCloseTo(1.15 / 1.06);
});

it("changing gear updates the hero's stats, but not his health or his bombs", async () => {
  const street = await openStreet();
  const { hero, gd } = street;
  const { atk1, speed } = hero.curRoleDt;
  const { atkSpeed } = hero.mWeaponInfo;
  // The same bonus is sent twice on purpose. The second one must replace the first, so attack ends
  // at 1.1 times its old value, not at 1.2 or 1.21.
  for (let i = 0; i < 2; i++) gd.mgr_event.emit('upDatePetSkillBuff', [0, 0.1]);
  expect(hero.curRoleDt.atk1).toBeCloseTo(atk1 * 1.1);
  // `atkSpeed` is divided by the bonus, so a smaller value means faster attacks.
  gd.mgr_event.emit('upDatePetSkillBuff', [1, 0.25]);
  expect(hero.mWeaponInfo.atkSpeed).toBeCloseTo(atkSpeed / 1.25);

  hero.curRoleDt.hp = 50;
  gd.mgr_game.setRoleUseSkillDt2(1);
  const rings: number[] = [];
  gd.mgr_event.on('onLoadRoleSkillRangeNode', (kind) => void rings.push(kind), rings);
  gd.mgr_event.emit('onEquipChange');
  // The change of gear rebuilds the stats without the pet's bonuses, so attack and speed return to
  // the values read at the start. Health stays at 50 instead of being refilled.
  expect(hero.curRoleDt).toMatchObject({ atk1, speed, hp: 50 });
  expect([gd.mgr_game.roleSkillDt2, rings]).toEqual([1, []]);

  gd.mgr_game.setGameModeType(enums.gameMode.cataclysm);
  gd.mgr_game.setCurWeatherType(enums.gameWeatherType.rainyDay);
  // Mode and weather are set before the event, so that the rebuild takes both into account. The
  // factors below apply to the first readings, because the pet's bonuses are already gone.
  gd.mgr_event.emit('onEquipChange');
  expect(hero.mWeaponInfo.atkSpeed).toBeCloseTo(atkSpeed * 2);
  expect(hero.curRoleDt.speed).toBeCloseTo(speed * 0.9);
});

it('the strongest slowdown lasts until all slowdowns are over, and speed skills work afterwards', async () => {
  const street = await openStreet();
  const { hero, gd, game } = street;
  // Having the skill doesn't change the speed yet. It takes effect only when `upDateSkillBuff` is
  // sent near the end of the test.
  giveSkills(hero, ['speed_10_8'], 4);
  const bare = hero.curRoleDt.speed;
  // The bonus from a pet is kept during a slowdown.
  gd.mgr_event.emit('upDatePetSkillBuff', [1, 0.25]);
  const base = hero.curRoleDt.speed;
  expect(base).toBeCloseTo(bare * 1.25);
  const slow = (debuffNum: number, debuffTimeNum: number): unknown =>
    gd.mgr_event.emit('onGameDebuffgamePlayer', {
      fromID: '',
      from: 'monster',
      debuffType: 1,
      debuffNum,
      debuffTimeNum,
    });
  // The stronger slowdown is the shorter one. With a base speed of 125, the hero must walk at 75,
  // not at 60, which both slowdowns multiplied together would give.
  slow(0.4, 1);
  slow(0.2, 2);
  expect(hero.curRoleDt.speed).toBeCloseTo(base * 0.6);
  // After 1.5 seconds the 40% slowdown has passed its own time, but the 20% one is still running,
  // so the stronger value stays in force.
  game.step(1.5);
  expect(hero.curRoleDt.speed).toBeCloseTo(base * 0.6);
  // Now 2.1 seconds have passed, just more than the longer slowdown lasts.
  game.step(0.6);
  expect(hero.curRoleDt.speed).toBeCloseTo(base);
  gd.mgr_event.emit('upDateSkillBuff');
  expect(hero.curRoleDt.speed).toBeCloseTo(base * 1.1);
  // The skill text gives 10% for 8 seconds, so 8.1 seconds is just past its end. The pet's bonus
  // is still part of `base`.
  game.step(8.1);
  expect(hero.curRoleDt.speed).toBeCloseTo(base);
});
