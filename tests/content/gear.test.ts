import { expect, test } from 'vitest';
import { heroAttack, heroDefence, heroHealth, QUALITY_DAY, STAT_SHARES } from '../../content/curve';
import { gearRefs } from '../../content/gear/gear-refs';
import { crateOdds } from '../../content/gear/crates';
import { equipLevelInfo, equipLevelUpCostInfo } from '../../content/gear/growth';
import { weaponInfo, type WeaponRow } from '../../content/gear/weapons';
import { equipSkillInfo } from '../../content/gear/skills';
import { rowOf, statOf } from '../../content/gear/piece-stats';
import { defines } from '../../src/configs';
import { FakeDevice } from '../center/fakeDevice';
import { loadTables } from '../center/tables';

const weapons = weaponInfo.rows as Record<number, WeaponRow>;
const levels = equipLevelInfo.rows;
const prices = equipLevelUpCostInfo.rows;

const strength = (w: WeaponRow, level: number): number =>
  w.atk + w.levelList.reduce((sum, key) => sum + (key === 'crit' ? 0 : levels[w.quality][key]), 0) * (level - 1);

/** Returns the gold and material needed to reach this level. */
const pricesUpTo = (quality: number, level: number): [gold: number, material: number] => {
  const sum: [number, number] = [0, 0];
  for (let from = 1; from < level; from++) prices[from].costNum[quality - 1].forEach((n, i) => (sum[i] += n));
  return sum;
};
/** Returns the value of a piece for its hero, as a fraction of the baseline attack and health on that day. */
const valueOf = (ref: string, level: number, day: number): number => {
  const stat = (key: string): number => statOf(ref, level, key);
  const toughness = stat('hp') / heroHealth(day) + stat('def') / (defines.halvingDefence + heroDefence(day));
  return (stat('atk') + (stat('mAtk') + stat('lrAtk')) / 2) / heroAttack(day) + toughness;
};

test('a merged piece is better than the old one once the refund is spent on its levels', () => {
  const merging = [1, 2, 3, 4, 5, 6].flatMap((quality) => [0, 1, 2, 3].flatMap((firm) => gearRefs(quality, firm)));
  const losses = merging.flatMap((ref) => {
    const { name, quality, nextEquip } = rowOf(ref);
    if (!nextEquip) return [];
    const next = `${ref[0]}_${nextEquip}`;
    const { quality: finer } = rowOf(next);
    return [0.3, 0.6, 1].flatMap((share) => {
      const level = Math.round(levels[quality].maxLevel * share);
      const purse = pricesUpTo(quality, level);
      const isPaid = (to: number): boolean => pricesUpTo(finer, to).every((n, i) => n <= purse[i]);
      let reached = 1;
      while (reached < levels[finer].maxLevel && isPaid(reached + 1)) reached++;
      const day = QUALITY_DAY[finer];
      const [before, after] = [valueOf(ref, level, day), valueOf(next, reached, day)];
      // Stats are rounded to whole points, so a difference of one point is allowed.
      return after < before * 0.995 - 1 / heroAttack(day)
        ? [`${name} ${level} -> ${rowOf(next).name} ${reached}: ${before} -> ${after}`]
        : [];
    });
  });
  expect(losses).toEqual([]);
});

/** The purple weapon of each type. Purple is the lowest quality that exists for all eight types. */
const purple = new Map(gearRefs(4, 0).flatMap((ref) => (ref[0] === 'w' ? [[rowOf(ref).eMode, ref]] : [])));
const PELLETS: Record<number, number> = { 20: 3 };
const hitDamage = (w: WeaponRow): number => heroAttack(QUALITY_DAY[4]) * (1 - STAT_SHARES.weaponOrArmour) + w.atk;
const skill = (w: WeaponRow, id: string): number => {
  const { super: blue, epic } = equipSkillInfo.rows[w.eMode];
  return Math.max(...[blue, epic].map((text) => (text.startsWith(`${id}_`) ? Number(text.split('_').at(-2)) : 0)));
};

test.each([
  ['a blade strikes most often', 2, (w: WeaponRow) => 1 / w.atkSpeed],
  ['a blunt weapon stuns', 1, (w: WeaponRow) => skill(w, 'modAtkGiddy')],
  ['an axe strikes hardest', 19, hitDamage],
  ['a tech blade reaches furthest', 12, (w: WeaponRow) => w.atkRange],
  ['a rifle saves bullets', 3, (w: WeaponRow) => hitDamage(w) / (w.cost - skill(w, 'subBullet') / 100)],
  ['a sniper rifle shoots furthest', 4, (w: WeaponRow) => w.atkRange],
  ['a shotgun hurts most', 20, (w: WeaponRow) => (hitDamage(w) * (PELLETS[w.eMode] ?? 1)) / w.atkSpeed],
  ['a laser gun shoots most often', 11, (w: WeaponRow) => 1 / w.atkSpeed],
])('%s, as its description says', (_, best, measure) => {
  const rows = [...purple.values()].map((ref) => rowOf(ref) as WeaponRow);
  const { type } = rows.find(({ eMode }) => eMode === best)!;
  const ranked = rows.filter((w) => w.type === type).sort((a, b) => measure(b) - measure(a));
  expect(ranked[0].eMode).toBe(best);
  expect(measure(ranked[0])).toBeGreaterThan(measure(ranked[1]));
});

test('a rifle at its maximum level still contributes its share of the attack when the next quality arrives', () => {
  for (const id of [12, 13, 14, 15, 16, 17]) {
    const w = weapons[id];
    const part = strength(w, levels[w.quality].maxLevel) / heroAttack(QUALITY_DAY[w.quality + 1]);
    expect(part, w.name).toBeCloseTo(STAT_SHARES.weaponOrArmour, 1);
  }
});

test.each([1, 2, 3, 4])('the odds shown for crate %i match its draws, including guaranteed ones', (crate) => {
  const { gameTool, netData } = loadTables(new FakeDevice().hubBeforeInit());
  // Skip the player's second draw from the first crate, because it uses a separate pool.
  netData.isSecendGacha = 3;
  const DRAWS = 200_000;
  const seen: Record<string, number> = { normal: 0, well: 0, super: 0, epic: 0, legend: 0, myth: 0 };
  for (let i = 0; i < DRAWS; i++) seen[gameTool.drawTier(crate)] += 100 / DRAWS;
  const shown = crateOdds(crate);
  Object.entries(seen).forEach(([tier, odds], i) => expect(Math.abs(shown[i] - odds), tier).toBeLessThan(0.5));
});

test('each of the two crates that open with a golden key is the better choice for some tiers of gear', () => {
  const [, , , purple, masterpieces, gold] = [3, 4].map(crateOdds).reduce((a, b) => a.map((odds, i) => odds - b[i]));
  expect([purple > 10, masterpieces < -1, gold < -1]).toEqual([true, true, true]);
});
