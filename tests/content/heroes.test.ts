import { describe, expect, it } from 'vitest';
import { heroAttack, heroLevel, heroHealth, STAT_SHARES } from '../../content/curve';
import { playerInfo, roleQualityInfo } from '../../content/heroes/heroes';
import { roleSkillInfo } from '../../content/heroes/skills';
import { HERO_SKILLS } from '../../src/configs';

describe('heroes', () => {
  it("contribute their share of the baseline player's strength in the first year", () => {
    const { atk1, hp } = playerInfo.rows[1];
    const { mAtk } = roleQualityInfo.rows[3];
    // Each row: the day, and the number of stars that a hero can have if the player upgrades him as early as possible.
    for (const [day, star] of [
      [1, 1],
      [30, 2],
      [90, 3],
      [180, 5],
      [365, 7],
    ]) {
      const i = heroLevel(day) - 1;
      const factor = mAtk[0][star - 1];
      for (const part of [(atk1[i] * factor) / heroAttack(day), (hp[i] * factor) / heroHealth(day)]) {
        expect(part / STAT_SHARES.hero, `day ${day}`).toBeGreaterThan(0.8);
        expect(part / STAT_SHARES.hero, `day ${day}`).toBeLessThan(1.25);
      }
    }
  });

  it('never get weaker through a breakthrough', () => {
    const worse = Object.entries(roleSkillInfo.rows).flatMap(([id, { type, skillStr }]) =>
      skillStr.slice(1).flatMap((text, b) => {
        const [before, after] = [skillStr[b], text].map((t) => t.split('_').slice(1).map(Number));
        // The first number of the skill `daysSurvived` is a number of days. A lower one is better.
        const fell = after.some((n, i) =>
          type === HERO_SKILLS.daysSurvived.kind && i === 0 ? n > before[i] : n < before[i],
        );
        return fell ? [`${id} at ${b + 1}: ${skillStr[b]} -> ${text}`] : [];
      }),
    );
    expect(worse).toEqual([]);
  });
});
