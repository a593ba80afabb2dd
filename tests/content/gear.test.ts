import { expect, test } from 'vitest';
import { attack, QUALITY_DAY, SHARE } from '../../content/curve';
import { crateOdds, gachaInfo } from '../../content/gear/crates';
import { equipLevelInfo, equipLevelUpCostInfo } from '../../content/gear/growth';
import { weaponInfo, type WeaponRow } from '../../content/gear/weapons';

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

/** Draws as the crates do: luck first, and a forced tier when luck has stayed away for too long. */
function draws(crate: number, n: number): number[] {
  const forced = [0, [8, 1], [8, 2], [10, 3], [10, 3]][crate] as [after: number, tier: number];
  const resets = [[], [1], [2], [3, 4, 5], [3, 5]][crate];
  const weights = gachaInfo.rows[crate].probability;
  const total = weights.reduce((a, b) => a + b, 0);
  const got = [0, 0, 0, 0, 0, 0];
  let seed = 7;
  let [count, long] = [0, 0];
  for (let i = 0; i < n; i++) {
    count++;
    long++;
    if (crate === 4 && long === 60) {
      [count, long] = [0, 0];
      got[4]++;
      continue;
    }
    if (count === forced[0]) {
      count = 0;
      got[forced[1]]++;
      continue;
    }
    seed = (seed * 48271) % 2147483647;
    let left = (seed / 2147483647) * total;
    const tier = weights.findIndex((w) => (left -= w) < 0);
    got[tier]++;
    if (resets.includes(tier)) count = 0;
    if (crate === 4 && tier === 4) long = 0;
  }
  return got.map((g) => (g / n) * 100);
}

test.each([1, 2, 3, 4])('the odds shown for crate %i are those of its draws, forced ones included', (crate) => {
  const seen = draws(crate, 400_000);
  crateOdds(crate).forEach((odds, tier) => expect(Math.abs(odds - seen[tier]), `tier ${tier}`).toBeLessThan(0.5));
});
