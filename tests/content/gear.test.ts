import { expect, test } from 'vitest';
import { attack, QUALITY_DAY, SHARE } from '../../content/curve';
import { crateOdds } from '../../content/gear/crates';
import { equipLevelInfo, equipLevelUpCostInfo } from '../../content/gear/growth';
import { weaponInfo, type WeaponRow } from '../../content/gear/weapons';
import { Phone } from '../center/phone';
import { loadTables } from '../center/tables';

const weapons = weaponInfo.rows as Record<number, WeaponRow>;
const levels = equipLevelInfo.rows;
const prices = equipLevelUpCostInfo.rows;

const strength = (w: WeaponRow, level: number): number =>
  w.atk + w.levelList.reduce((sum, key) => sum + (key === 'crit' ? 0 : levels[w.quality][key]), 0) * (level - 1);
const gold = (quality: number, from: number, to: number): number => {
  let sum = 0;
  for (let level = from; level < to; level++) sum += prices[level].costNum[quality - 1][0];
  return sum;
};

test('a merge pays back its levels, and they buy at least as much strength in the better piece', () => {
  const merging = Object.values(weapons).filter((w) => w.nextEquip);
  const losses = merging.flatMap((w) => {
    const next = weapons[w.nextEquip];
    return [0.3, 0.6, 1].flatMap((share) => {
      const level = Math.round(levels[w.quality].maxLevel * share);
      const purse = gold(w.quality, 1, level);
      let reached = 1;
      while (reached < levels[next.quality].maxLevel && gold(next.quality, 1, reached + 1) <= purse) reached++;
      // The purse may end within a level.
      const [before, after] = [strength(w, level), strength(next, reached + 1)];
      return after < before ? [`${w.name} ${level} -> ${next.name} ${reached}: ${before} -> ${after}`] : [];
    });
  });
  expect(losses).toEqual([]);
});

test('a rifle at its last level carries its part of the attack on the day the next quality takes over', () => {
  for (const id of [12, 13, 14, 15, 16, 17]) {
    const w = weapons[id];
    const part = strength(w, levels[w.quality].maxLevel) / attack(QUALITY_DAY[w.quality + 1]);
    expect(part, w.name).toBeCloseTo(SHARE.main, 1);
  }
});

test.each([1, 2, 3, 4])('the odds shown for crate %i are those of its draws, forced ones included', (crate) => {
  const { gameTool, netData } = loadTables(new Phone().open());
  // The first draws hold a gift.
  netData.isSecendGacha = 3;
  const DRAWS = 200_000;
  const seen: Record<string, number> = { normal: 0, well: 0, super: 0, epic: 0, legend: 0, myth: 0 };
  for (let i = 0; i < DRAWS; i++) seen[gameTool.drawTier(crate)] += 100 / DRAWS;
  const shown = crateOdds(crate);
  Object.entries(seen).forEach(([tier, odds], i) => expect(Math.abs(shown[i] - odds), tier).toBeLessThan(0.5));
});
