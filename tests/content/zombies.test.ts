/*
 * Compares the zombies with the strength that the curve expects of a player at both ends of their
 * chapter, then checks their loot and their classes. `ZOMBIES` and `zombieRows` share their ids:
 * the tests take the design values from the first, and the table values such as health and damage
 * from the second.
 */
import { describe, expect, it } from 'vitest';
import {
  heroAttack,
  CHAPTER_DAYS,
  partyFactor,
  heroDefence,
  HITS_TO_DIE,
  heroHealth,
  SHOTS_PER_ZOMBIE,
} from '../../content/curve';
import { zombieClassOf } from '../../content/levels/spawn-sets';
import { ZOMBIES, zombieRows } from '../../content/zombies';
import { defines } from '../../src/configs';

/** The first day to compare. On earlier days, players are weaker than the curve expects, and so are the zombies. */
const GENTLE_DAYS = 6;

/**
 * Growth is linear and starts at 1 on level 1. With a rate of 0.1, level 11 gives 2. The tests
 * pass the day as the level.
 */
const grow = (id: number, level: number): number => 1 + (level - 1) * zombieRows[id].upLevelDtParam[0];
const common = Object.keys(ZOMBIES)
  .map(Number)
  .filter((id) => ZOMBIES[id].quality === 1);

describe('zombies against the baseline player', () => {
  it('stay beatable and dangerous from the first to the last day of their chapter', () => {
    for (const id of common) {
      const { chapter, endurance, attacks } = ZOMBIES[id];
      const [first, last] = CHAPTER_DAYS[chapter - 1];
      for (const day of [Math.max(first, GENTLE_DAYS), last]) {
        const hp = zombieRows[id].hp * grow(id, day);
        // Dividing by the zombie's own endurance and by the intended number of shots makes all
        // zombies comparable: 1 means exactly as tough as intended.
        const shots = hp / heroAttack(day) / partyFactor(day) / endurance / SHOTS_PER_ZOMBIE;
        expect(shots, `shots for ${id} on day ${day}`).toBeGreaterThan(chapter === 1 ? 0.6 : 0.75);
        // The first streets of a chapter have fewer zombies, so each one can take more shots.
        expect(shots, `shots for ${id} on day ${day}`).toBeLessThan(day === last ? 1.25 : 1.5);
        const [, damage] = zombieRows[id].atkType[0].split('_').map(Number);
        // A defence equal to `halvingDefence` makes the divisor 2, so half of the damage remains.
        const taken = (damage * grow(id, day)) / (1 + heroDefence(day) / defines.halvingDefence);
        // Multiplying by the attack's design damage lets strong and weak attackers share the same
        // limits.
        const hits = ((heroHealth(day) / taken) * attacks[0].damage) / HITS_TO_DIE;
        // From the second chapter on, players are stronger than the curve expects.
        expect(hits, `hits of ${id} on day ${day}`).toBeGreaterThan(chapter === 1 ? 0.75 : 0.45);
        expect(hits, `hits of ${id} on day ${day}`).toBeLessThan(chapter === 1 ? 3.6 : 2);
      }
    }
  });

  it('drop at least one of each item in their loot', () => {
    for (const [id, { reward }] of Object.entries(zombieRows)) {
      const { chapter, quality } = ZOMBIES[+id];
      const [first, last] = CHAPTER_DAYS[chapter - 1];
      for (const text of reward) {
        // Rounding down turns 0.9 into 0, so small amounts can vanish. Zombies of quality 3 are
        // checked at the growth of the chapter's last day, the others at that of its first.
        const amount = Math.floor(+text.split('_')[2] * grow(+id, quality === 3 ? last : first));
        expect(amount, `${id} drops ${text}`).toBeGreaterThan(0);
      }
    }
  });
});

it.each(common)('zombie %i stays in its class (plain, fast, ranged or elite) if its speed changes slightly', (id) => {
  const zombie = ZOMBIES[id];
  const [zombieClass, speed] = [zombieClassOf(id), zombie.speed];
  for (const change of [0.8, 1.2]) {
    zombie.speed = speed * change;
    expect(zombieClassOf(id)).toBe(zombieClass);
  }
  // The loop changes the shared entry in `ZOMBIES`, so the speed has to be restored for the tests
  // that follow.
  zombie.speed = speed;
});
