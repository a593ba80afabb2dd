/*
 * Checks how skills written as short texts, such as "mAtk_10_5", become effects in a fight. The
 * texts are parsed into entries, `getAllSkillBuffDt` merges entries from several sources,
 * `getSkillRatioBuff` applies bonuses that strengthen other skills, and `getAllSkillIsNeed` groups
 * the values for lookup. Later tests fix the random numbers to check which skills succeed, and
 * cover the skill descriptions and the line-ups of a duel. A new tool with loaded tables is made
 * before each test, and the helpers below translate between texts and entries.
 */
import { beforeEach, describe, expect, it, test } from 'vitest';
import type { GameTool } from '../../src/center/gameTool/GameTool';
import { parseSkill } from '../../src/center/gameTool/gearRules';
import type { PvpLineup, LineupFighter } from '../../src/center/gameTool/lineups';
import { SKILLS } from '../../src/center/gameTool/skillTable';
import { env } from '../../src/engine';
import type { SkillEntry } from '../../src/libs/payloads';
import { FakeDevice } from './fakeDevice';
import { loadTables, tableFiles } from './tables';

let tool: GameTool;
beforeEach(() => {
  tool = loadTables(new FakeDevice().hubBeforeInit()).gameTool;
});
/** Makes the random number generator return these numbers in order. The last one repeats. */
const mockRandom = (...rolls: number[]): void =>
  void (env.random = () => (rolls.length > 1 ? rolls.shift()! : rolls[0]));

/** Parses a skill. The prefix in "7:speed_5" means that the skill comes from prop 7. */
const skill = (text: string): SkillEntry => {
  // A text without a prefix gets prop '0', and its entry then has no `ojbId` at all.
  const [prop, own] = text.includes(':') ? text.split(':') : ['0', text];
  return { ...parseSkill(own), ...(prop !== '0' && { ojbId: Number(prop) }) };
};
const merged = (texts: string): SkillEntry[] => tool.getAllSkillBuffDt([[], texts.split(' ').map(skill)]);
/**
 * The third number appears only if it isn't 0, whereas the second is always printed, so "hp_3"
 * comes back as "hp_3_0".
 */
const format = ({ skillId, sB, sG, sO }: SkillEntry): string => [skillId, sB, sG, ...(sO ? [sO] : [])].join('_');

describe('skills from several sources', () => {
  // How entries merge depends on the skill. mAtk sums both numbers: 10 + 5 = 15 and 5 + 3 = 8.
  // swordQi takes the maximum of each number on its own, so 25 comes from one entry and 2 from the
  // other. passT isn't merged, so each copy keeps its own 30% chance. For modAtk the first number
  // is the weapon family and only the second is summed: 5 + 6 = 11. In skillRatioBuff the second
  // number names the skill that is strengthened, so only the first is summed.
  it.each([
    ['add up', 'mAtk_10_5 hp_3 mAtk_5_3', 'mAtk_15_8 hp_3_0'],
    ['combine their highest values', 'swordQi_10_2 swordQi_25_1', 'swordQi_25_2'],
    ['stay separate', 'passT_30_1 passT_30_1', 'passT_30_1 passT_30_1'],
    ['add up for each weapon family', 'modAtk_3_5 modAtk_0_4 modAtk_3_6', 'modAtk_3_11 modAtk_0_4'],
    ['keep their duration', 'modAtkGiddy_3_20_1', 'modAtkGiddy_3_20_1'],
    ['add up their bonuses for other skills', 'skillRatioBuff_3_15 skillRatioBuff_4_15', 'skillRatioBuff_7_15'],
    [
      'that strengthen the same prop stay separate',
      '7:powerBuff_41_1 8:powerBuff_41_1',
      'powerBuff_41_1 powerBuff_41_1',
    ],
    [
      'add up their bonuses for skills from all sources',
      'skillAllBuff_29_4_0.5 skillAllBuff_29_1_0.5',
      'skillAllBuff_29_5_1',
    ],
    ['have no effect if they are unknown', 'nonsense_5 def_1', 'def_1_0'],
  ])('%s: %s', (_, texts, expected) => expect(merged(texts).map(format).join(' ')).toBe(expected));

  it('leave the original lists unchanged when they are merged', () => {
    const source = [skill('mAtk_1'), skill('mAtk_2'), skill('mSecKill_3_1'), skill('skillRatioBuff_3_15')];
    tool.getSkillRatioBuff(tool.getAllSkillBuffDt([source]));
    // Merging in place would turn the first mAtk into 1 + 2 = 3, and applying the bonus in place
    // would turn the chance of mSecKill into 3 + 3 = 6. The sources must keep their values, or
    // repeated calculations would keep growing.
    expect(source.map(({ sB }) => sB)).toEqual([1, 2, 3, 3]);
  });
});

// The bonus decides which number grows: mSecKill gains chance, 3 + 3 = 6, but passT gains its
// second number, 1 + 2 = 3. A bonus from prop 7 raises only the entry of prop 7, 5 + 3 = 8, and
// leaves the other at 9. Of two equal rageBuff entries only the first grows, to 8 + 4 = 12 and
// 0.25 + 0.5 = 0.75, so the bonus isn't counted twice. For laserBullet the chance rises to 14
// while the 0.3 stays out of the entry.
test.each([
  ['mSecKill_3_1 skillRatioBuff_3_15', 'mSecKill_6_1'],
  ['passT_100_1 powerBuff_11_2', 'passT_100_3'],
  ['lArmor_30_10 powerBuff_14_10', 'lArmor_40_10'],
  ['lrAtkNohurt_9 7:lrAtkNohurt_5 7:skillRatioBuff_3_39', 'lrAtkNohurt_9_0 lrAtkNohurt_8_0'],
  ['rageBuff_8_0.25 rageBuff_8_0.25 skillAllBuff_21_4_0.5', 'rageBuff_12_0.75 rageBuff_8_0.25'],
  ['7:bleeding_10_3 skillAllBuff_41_1_1', 'bleeding_10_3'],
  ['suckBlood_20_0.25 skillAllBuff_22_10_0.25', 'suckBlood_30_0.5'],
  ['laserBullet_8_2 skillAllBuff_17_6_0.3', 'laserBullet_14_2'],
])('bonuses for other skills are applied: %s results in %s', (texts, expected) => {
  const [list] = tool.getSkillRatioBuff(merged(texts));
  // The bonus entries stay in the list and are dropped here by their ending. rageBuff has the same
  // ending but is a skill of its own.
  const grown = list.filter(({ skillId }) => !skillId.endsWith('Buff') || skillId === 'rageBuff');
  expect(grown.map(format).join(' ')).toBe(expected);
});

test('bonuses for laser beams and sword waves are returned even without a matching skill', () => {
  // The 0.3 and 0.5 are returned separately, because there may be no entry to add them to. The
  // chances 6 and 15 have nothing to raise and don't appear.
  const [, extras] = tool.getSkillRatioBuff(merged('skillAllBuff_17_6_0.3 skillAllBuff_19_15_0.5'));
  expect(extras).toEqual({ laserBulletBuff: 0.3, swordQiBuff: 0.5 });
});

test('skill values are grouped by skill', () => {
  const list = merged('atkGiddy_8_2 passT_30_1 modAtkGiddy_3_20_1 7:speed_10_8 speed_5_9');
  // atkGiddy is the one skill here that is split, with a chance of 40 for melee and 8 for lr.
  // modAtkGiddy keeps three numbers, since its first is the weapon family. The speed of prop 7 is
  // listed together with the general one.
  expect(tool.getAllSkillIsNeed(list)).toEqual({
    atkGiddy_melee: [[40, 2]],
    atkGiddy_lr: [[8, 2]],
    passT: [[30, 1]],
    modAtkGiddy: [[3, 20, 1]],
    speed: [
      [10, 8],
      [5, 9],
    ],
  });
  // Only entries with an `ojbId` are returned here, and they keep it, so that the effect can be
  // traced to its prop.
  expect(tool.getPropSkillIsNeed(list)).toEqual({ speed: [{ skillId: 'speed', sB: 10, sG: 8, ojbId: 7 }] });
});

describe('luck', () => {
  // "30_1 100_4" becomes [[30, 1], [100, 4]]: a chance in percent, or a threshold, followed by the
  // value.
  const pairs = (text: string): number[][] => text.split(' ').map((pair) => pair.split('_').map(Number));
  const own = (skillType: number, sB: number, sG = 0, sO = 0) => ({ skillType, sB, sG, sO });
  const prop = (sB: number, sG: number, ojbId: number) => ({ skillId: '', sB, sG, ojbId });
  // Each question is a function because `tool` doesn't exist yet when this table is built, and
  // because the random numbers must be set first. A percentage succeeds if the roll is below it:
  // with rolls of 0.2 and then 0.4, "30_1" succeeds, "30_2" fails and "100_4" succeeds, which
  // gives 1 + 4 = 5. A roll equal to the chance fails, as 0.15 does against 15. In modAtk pairs
  // family 0 counts for all families, so family 3 gets 5 + 10 = 15. Between equally good props the
  // first one wins.
  it.each<[string, () => unknown, number[], unknown]>([
    ['adds up all successful skills', () => tool.getCommonNeedBySkill(pairs('30_1 30_2 100_4')), [0.2, 0.4], 5],
    ['has no effect without a skill', () => tool.getCommonNeedBySkill(undefined), [0], 0],
    ['uses the best successful skill', () => tool.getCommonNeedBySkill2(pairs('30_2 100_1')), [0.4], 1],
    ['can be increased by a bonus', () => tool.getCommonNeedBySkill2([[30, 2]], 15), [0.4], 2],
    ["doesn't affect thresholds", () => tool.getCommonNeedBySkill3(40, pairs('40_10 50_5')), [1], 5],
    ['needs only one successful skill', () => tool.getCommonNeedByProp(pairs('5_0 50_0')), [0.3], true],
    ["doesn't affect bonuses for weapon families", () => tool.getModCommonUp(3, pairs('0_5 3_10 4_20')), [1], 15],
    ['selects the longest successful stun', () => tool.getModAtkGiddy(3, pairs('4_100_9 3_20_1 3_100_0.5')), [0.1], 1],
    [
      'selects all successful props',
      () => tool.getPropBySkill([prop(10, 1, 7), prop(50, 2, 8)]),
      [0.3],
      [prop(50, 2, 8)],
    ],
    [
      'selects the best successful prop',
      () => tool.getPropBySkill2([prop(10, 3, 7), prop(90, 2, 8), prop(90, 2, 9)]),
      [0.3],
      [2, 8],
    ],
    [
      "isn't needed to select the highest value",
      () => tool.getPropBySkill3([prop(8, 4, 7), prop(5, 6, 8)]),
      [1],
      [5, 6, 8],
    ],
    ['ignores skills without a value', () => tool.getPropBySkill3([prop(8, 0, 7)]), [0], [0, 0, 0]],
    [
      'triggers the special attack of the robotic arm',
      () => tool.getRoleSkillCombAtk([own(12, 0.35, 15, 1.5)]),
      [0.1],
      [0.35, 1.5],
    ],
    [
      "doesn't always trigger the special attack of the robotic arm",
      () => tool.getRoleSkillCombAtk([own(12, 0.35, 15, 1.5)]),
      [0.15],
      [0.35, 0],
    ],
    [
      "isn't needed for a guaranteed special attack of the robotic arm",
      () => tool.getRoleSkillCombAtk([own(12, 0.35, 100, 1.5)]),
      [0.999],
      [0.35, 1.5],
    ],
    ['triggers an explosion', () => tool.getRoleSkillFireBallAtk([own(13, 1, 100), own(13, 1.4, 15)]), [0.1], 1.4],
    [
      "doesn't always trigger an explosion",
      () => tool.getRoleSkillFireBallAtk([own(13, 1, 100), own(13, 1.4, 15)]),
      [0.2],
      0,
    ],
    ['summons minions', () => tool.getRoleSkillMonAtk([own(14, 0.1, 0.5, 0.4)], true), [0.2], [0.5, 0.4]],
    [
      'summons no minions if the chance is invalid',
      () => tool.getRoleSkillMonAtk([own(14, 2, 0.5, 0.4)], true),
      [0],
      [],
    ],
    ['triggers a black hole after a melee attack', () => tool.getRoleSkill([own(21, 0.5, 0.4)], 21), [0.4], [0.4]],
    ['triggers a black hole less often after a shot', () => tool.getRoleSkill([own(21, 0.5, 0.4)], 21, 2), [0.1], []],
    ['triggers a sandstorm', () => tool.getRoleSkillModAtk([own(19, 0.24, 0.6)], 19, 2), [0.11], 0.6],
    ['triggers a lightning strike', () => tool.getLeiqiangAtk([own(20, 1.5, 0.2, 3)]), [0.1], [1.5, 3]],
    [
      "doesn't affect a hero's bonus for a weapon family",
      () => tool.getRoleSkillModeHurt(3, [own(4, 3, 8), own(4, 3, 2), own(4, 1, 9)]),
      [1],
      10,
    ],
    ["doesn't affect a hero's weakness", () => tool.getRoleSkillSubHurt([own(8, 10, 5)]), [1], [10, 5]],
  ])('%s', (_, ask, rolls, expected) => {
    mockRandom(...rolls);
    expect(ask()).toEqual(expected);
  });
});

test('skills of endless defence last for one run', () => {
  const { mgr_game } = tool.gd;
  const [row] = Object.values(tool.gd.mgr_table.getT_endLessSkillConfig());
  // Fixed numbers replace those of the table row, so the expected sum 5 + 5 = 10 doesn't depend on
  // the table.
  const pick = { ...row, pNum: 5, fNum: 0 };
  for (let i = 0; i < 2; i++) mgr_game.addEndLessSkill(pick);
  expect(tool.getEndLessSkillNumBuff(pick.id)).toEqual([10, 0]);
  mgr_game.clearEndLessSkill();
  expect(tool.getEndLessSkillNumBuff(pick.id)).toEqual([0, 0]);
});

describe('skill texts', () => {
  // Some values are stored as fractions and shown as percentages. They need rounding, since 0.07 *
  // 100 is 7.000000000000001 in floating point. A skill whose numbers are all 0 gives an empty
  // text, as does a bonus for an unknown skill, such as 99. modAtk_11_0 keeps its words but loses
  // the number.
  it.each([
    ['mAtk_0_0', ''],
    ['mAtk_5_20', '近战攻击+5%。'],
    ['critDamage_0_0.5', '暴击伤害+50%。'],
    ['crit_0_4', '暴击率+4%。'],
    ['noMiss_100', '必中'],
    ['noMiss_0', ''],
    ['passT_30_1', '子弹30%的概率额外穿透1敌人。'],
    ['hArmor_0_15', '获得全伤害减免15%。'],
    ['suckBlood_20_0.07', '近战有20%概率吸血(伤害的7%)。'],
    ['rageBuff_8_0.2', '受击时有8%概率狂暴,伤害提升20%,持续3秒。'],
    ['modAtk_2_15', '使用刀类武器伤害提升15%'],
    ['modAtk_11_0', '使用激光枪武器伤害提升'],
    ['skillRatioBuff_3_15', '强化刀类秒杀技能概率+3%。'],
    ['skillRatioBuff_3_99', ''],
    ['powerBuff_14_10', '强化护目镜触发闪避的血量比例+10%。'],
    ['skillAllBuff_17_6_0.3', '强化激光发射技能概率+6%,蓄力时间-30%。'],
    ['hurtAdd_5', ''],
  ])('describe %s as "%s"', (text, line) => expect(tool.getESkillStr(text)).toBe(line));

  it("are shorter on a prop's page, and list a suit's bonuses step by step", () => {
    expect(tool.getESkillStr('modAtk_2_15', 1)).toBe('刀类伤害+15%');
    // The shared words are returned once, followed by the value of each step, with a slash before
    // the later ones. A single bonus has no steps and gives an empty result.
    expect(tool.getSuitSkillStr(['allAtk_5_0', 'allAtk_10_0'])).toEqual(['近战、远程攻击+', ['5%', '/10%']]);
    expect(tool.getSuitSkillStr(['hp_5_0'])).toEqual(['', []]);
  });

  it('exist for every skill that gear, cards and props can give', () => {
    // Searches the JSON of all tables for quoted texts made of a name and numbers. Other texts can
    // have the same form, so the next step keeps only names that are in `SKILLS`.
    const texts = [...JSON.stringify(tableFiles).matchAll(/"([a-z]\w*?)((?:_[\d.]+)+)"/gi)]
      .filter(([, id]) => id in SKILLS)
      .map(([, id, numbers]) => id + numbers);
    // Without this check the test would also pass if the pattern stopped matching anything.
    expect(texts.length).toBeGreaterThan(200);
    // Comparing a list with [] makes a failure show the texts that have no proper description.
    expect(texts.filter((text) => !tool.getESkillStr(text) || /NaN|undefined/.test(tool.getESkillStr(text)))).toEqual(
      [],
    );
  });
});

describe('a duel', () => {
  const lineup = {
    zombCardUseList: [1, 987].map((card) => [card, 3]),
    propUseList: [[3, 2, 5]],
    refineInfo: [3, 0, 0, 0, 0, 0, 0, 0, 0, 0],
    refineSkillInfo: [[1, 2.5]],
  } as unknown as PvpLineup;

  it('uses the cards, props and refined stats of each line-up, and ignores unknown ids', () => {
    const { mgr_table } = tool.gd;
    tool.pvpRivalInfo = { userId: 0, data: lineup } as GameTool['pvpRivalInfo'];
    tool.initPvPAll();
    // Card 987 isn't in the table, so the sum must be the same as for card 1 alone.
    expect(tool.allPvPCardEquipInfo).toEqual(tool.sumCards([[1, 3]]));
    const [stat, base] = mgr_table.getT_refineConfig()[1].selfAdd;
    // The first refined stat has the number 3 in the line-up, which adds 30 to its base value.
    // Other rows of the table can raise mAtk too, and `others` adds their base values. A precision
    // of 0 allows a difference of less than 0.5.
    expect([stat, tool.allPvPRefineInfo.mAtk]).toEqual(['mAtk', expect.closeTo(base + 30 + others(), 0)]);
    expect(tool.allPvPRefineInfo.skillList).toMatchObject([{ skillId: 'mAtk', sB: 2.5 }]);
    const worth = tool.allPvPPropEquipInfo.props[3];
    expect(tool.rePvPPropInfo('bleeding', 3, 5)).toBe(worth * 5);
    // Prop 8 isn't in the line-up, and the second call asks about the player's own side, which has
    // no props here. Both must give 0 and not NaN.
    expect([tool.rePvPPropInfo('bleeding', 8, 5), tool.reOwnPvPPropInfo('bleeding', 3, 5)]).toEqual([0, 0]);
  });
  const others = (): number =>
    Object.values(tool.gd.mgr_table.getT_refineConfig())
      .slice(1)
      .reduce((sum, { selfAdd }) => sum + (selfAdd[0] === 'mAtk' ? Math.ceil(selfAdd[1]) : 0), 0);

  it('gives heroes of a line-up the bonuses of their suits', () => {
    const rows = tool.gd.mgr_table.getT_weaponConfig();
    // The weapon is looked up by its properties, so the test doesn't depend on a particular id.
    // The table must contain at least one such row.
    const [id] = Object.entries(rows).find(([, row]) => row.quality === 6 && row.firmLevel === 1)!;
    const none = [0, 0];
    // Both weapon slots hold the same id, and the slots in `bare` are empty, so only the weapons
    // can bring in a suit. Each slot's skill comes from its own row of `getT_otherConfig`, melee
    // first.
    const hero = { weapon_melee: [Number(id), 1], weapon_lr: [Number(id), 1] };
    const bare = { armor: none, belt: none, helmet: none, ornaments: none };
    const [gold, red] = [25, 26].map((row) => parseSkill(tool.gd.mgr_table.getT_otherConfig()[row as 25].data[0]));
    expect(tool.getPvPSuitSkillByRole({ ...hero, ...bare } as unknown as LineupFighter)).toEqual([gold, red]);
  });

  it('uses the stand-in if there is no real rival', () => {
    tool.pvpRivalInfo = { userId: 0, nickname: 'x' } as GameTool['pvpRivalInfo'];
    tool.pvpCopyRole = lineup;
    tool.pvpPushCopyRoleDt();
    expect(tool.pvpRivalInfo).toMatchObject({ nickname: '假人', avatarFrame: 1, roleTitle: 1, data: lineup });
    // The line-up must be copied, or changes to the rival during a duel would also change
    // `pvpCopyRole`.
    expect(tool.pvpRivalInfo!.data).not.toBe(lineup);
  });
});
