/**
 * By default, runs a few duels of each kind. `DUELS=5000 SEED=7 npm run unit -- tests/duel/fights` runs 5,000 duels
 * between random teams, and also the long tests that are skipped by default.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { randomGenerator } from '../../content/world/random';
import type { PvpLineup } from '../../src/center/gameTool/lineups';
import { TestArena, type DuelResult } from './arena';
import { campTeam, pick, plainTeam, randomFighter, randomTeam } from './teams';

/**
 * 0 stands for the short run. Where the tests use DUELS as a condition, any other number selects
 * the long variant.
 */
const DUELS = Number(process.env.DUELS ?? 0);
const SEED = Number(process.env.SEED ?? 1);
const LONG = 24 * 3600_000;

/**
 * Shared by the tests to avoid a new start for each duel. The test that compares seeds replaces
 * it, and the tests after it continue with its last arena.
 */
let arena: TestArena;
let roles: number[];
beforeAll(async () => {
  arena = await TestArena.open();
  // In long runs, halve the frame rate, as on a slow phone. The test that compares seeds opens its own arenas, which
  // use the normal frame rate.
  if (DUELS) arena.game.frameTime = 1 / 30;
  roles = Object.keys(arena.gd.mgr_table.getT_roleConfig()).map(Number);
});

it('every hero can finish a duel against every other hero', { timeout: LONG }, async () => {
  const { gd } = arena;
  for (const [i, own] of roles.entries()) {
    // In a short run, each hero meets only the next one in the list, and the last meets the first.
    // A long run tries all pairs in both orders, including a hero against himself.
    for (const rival of DUELS ? roles : [roles[(i + 1) % roles.length]]) {
      const { seconds } = await arena.fight(plainTeam(gd, own), plainTeam(gd, rival), SEED);
      expect(seconds, `${own} against ${rival}`).toBeLessThan(200);
    }
  }
});

it('duels between random teams end, and all their numbers are valid', { timeout: LONG }, async () => {
  const { gd } = arena;
  const titles = Object.keys(gd.mgr_table.getT_roleTitleConfig()).map(Number);
  const lengths: number[] = [];
  // Titles, teams and the fight all depend on this one seed, so a failed duel can be repeated by
  // starting with SEED set to its number. With SEED=7 and DUELS=5000, the seeds run from 7 to
  // 5006.
  for (let seed = SEED; seed < SEED + (DUELS || 12); seed++) {
    const random = randomGenerator(seed);
    const titlePair = pick(random, titles, 2) as [number, number];
    const teams = [randomTeam(gd, random), randomTeam(gd, random)] as const;
    lengths.push((await arena.fight(...teams, seed, titlePair).catch((error) => fail(seed, error))).seconds);
  }
  // The percentiles are read by position, which needs ascending numbers. Of 5,000 lengths, the
  // median is at index 2500 and the 99.9% value at 4995.
  lengths.sort((a, b) => a - b);
  if (DUELS)
    console.log(
      `${DUELS} duels, length in seconds (shortest, median, 90%, 99.9%):`,
      [0, 0.5, 0.9, 0.999].map((at) => lengths[Math.floor(at * DUELS)]),
    );
  expect(arena.game.errors).toEqual([]);
});
/**
 * Adds the seed to the error and keeps the original as its cause. It always throws, so the caller
 * still gets a DuelResult from the chain.
 */
const fail = (seed: number, error: unknown): never => {
  throw new Error(`the duel with seed ${seed} failed`, { cause: error });
};

it('the same seed leads to the same duel', async () => {
  const ends: DuelResult[] = [];
  for (const seed of [5, 5, 6]) {
    // A new arena for each run keeps remains of an earlier duel from influencing the comparison.
    // The teams come from SEED and are the same in all three runs, so only the seed of the fight
    // differs.
    arena = await TestArena.open();
    const random = randomGenerator(SEED);
    ends.push(await arena.fight(randomTeam(arena.gd, random), randomTeam(arena.gd, random), seed));
  }
  // Compares the winner, both times and every damage number.
  expect(ends[1]).toEqual(ends[0]);
  expect(ends[2].log).not.toBe(ends[0].log);
});

it('both sides have the same chance to win', { timeout: LONG }, async () => {
  const { gd } = arena;
  const count = DUELS ? 1000 : 16;
  let wins = 0;
  for (let seed = SEED; seed < SEED + count; seed++) {
    const random = randomGenerator(seed);
    const team: PvpLineup = { ...randomTeam(gd, random), petList: [] };
    // Heroes with bombs are excluded, because the player's side has to aim its bombs by hand, which this test doesn't
    // do.
    const fair = team.pvpPlayerInfoList.filter(({ id }) => !hasBomb(id));
    // Needed only if all heroes of the team throw bombs, since nobody would be left to fight.
    const replacement = pick(
      random,
      roles.filter((id) => !hasBomb(id)),
      1,
    );
    const mirrored = fair.length ? fair : replacement.map((id) => randomFighter(gd, id, random));
    // Keeps the remaining heroes in their places and marks the others as empty with -1. If the
    // second of the heroes 1, 2 and 3 has bombs, the list becomes 1, -1, 3.
    const pvpList = team.pvpList.map((id) => (mirrored.some((one) => one.id === id) ? id : -1));
    // If nobody was left, every place is -1 at this point, so the replacement takes the first one.
    if (!fair.length) pvpList[0] = replacement[0];
    const both = { ...team, pvpList, pvpPlayerInfoList: mirrored };
    if ((await arena.fight(both, both, seed)).isWon) wins++;
  }
  const share = wins / count;
  if (DUELS) console.log('won by the player’s side:', share);
  // With 16 duels, anything from 3 to 13 wins passes, because chance weighs heavily. With 1,000,
  // the share must be within about five points of one half.
  expect(Math.abs(share - 0.5)).toBeLessThanOrEqual(DUELS ? 0.05 : 0.35);
});
/** Whether the hero or one of his skins throws bombs. */
const hasBomb = (id: number): boolean => {
  const { mgr_table } = arena.gd;
  const rows = mgr_table.getT_roleSkillConfig();
  const skins = Object.values(mgr_table.getT_roleSkinConfig()).filter(({ roleId }) => roleId === id);
  // Looks at the first skill of the hero and of each of his skins, whether or not a skin is worn.
  return [mgr_table.getT_roleConfig()[id], ...skins].some(({ skillList }) => rows[skillList[0]].type === 11);
};

describe.skipIf(!DUELS)('the line-up matters', () => {
  /**
   * Returns line-ups of equally strong heroes, sorted by wins. Each line-up fights the next `meetings` line-ups in the
   * list.
   */
  const ranked = async (count: number, meetings: number, seed: number): Promise<PvpLineup[]> => {
    const random = randomGenerator(seed);
    const teams = Array.from({ length: count }, () => ({
      lineup: plainTeam(arena.gd, ...pick(random, roles, 6)),
      wins: 0,
    }));
    for (const [i, one] of teams.entries()) {
      // With ten line-ups and nine meetings, each pair fights twice, once from either side. With
      // thirty and ten, a pair meets at most once, and each line-up has 20 duels.
      for (let j = 1; j <= meetings; j++) {
        const other = teams[(i + j) % count];
        // As meetings is smaller than count, i * count + j is different for each duel, so no seed
        // is used twice.
        const { isWon } = await arena.fight(one.lineup, other.lineup, seed + i * count + j);
        (isWon ? one : other).wins++;
      }
    }
    teams.sort((a, b) => b.wins - a.wins);
    console.log(teams.map(({ lineup, wins }) => `${wins}: ${lineup.pvpList.join(' ')}`).join('\n'));
    return teams.map(({ lineup }) => lineup);
  };

  it('the best of ten line-ups beats the worst', { timeout: LONG }, async () => {
    const teams = await ranked(10, 9, SEED);
    let beaten = 0;
    // The best line-up is on the player's side in all 50 duels, which differ only in their seed.
    for (let seed = 1; seed <= 50; seed++) if ((await arena.fight(teams[0], teams[9], seed)).isWon) beaten++;
    console.log(`the best line-up won ${beaten} of 50 duels against the worst`);
    expect(beaten).toBeGreaterThanOrEqual(40);
  });

  it('no hero is a must-have or a burden among heroes of the same quality', { timeout: LONG }, async () => {
    // Grouped by quality, so that each team can get two heroes of each. Both sides then have the
    // same mix, and a win says something about the heroes and not about their quality.
    const rows = arena.gd.mgr_table.getT_roleConfig();
    // The player's own hero is excluded, because he throws bombs and is in every team.
    const qualities = [1, 2, 3].map((quality) => roles.filter((id) => rows[id].quality === quality && !hasBomb(id)));
    const fought = new Map(qualities.flat().map((id) => [id, { duels: 0, wins: 0 }]));
    const random = randomGenerator(SEED);
    for (let seed = SEED; seed < SEED + 1800; seed++) {
      // Goes through six stages of progress in turn, so each day gets 300 of the 1,800 duels.
      const day = [15, 21, 41, 61, 91, 131][seed % 6];
      const [own, rival] = [0, 1].map(() =>
        pick(
          random,
          qualities.flatMap((heroes) => pick(random, heroes, 2)),
          6,
        ),
      );
      const teams = [own, rival].map((team) => campTeam(arena.gd, day, team, random));
      const { isWon } = await arena.fight(teams[0], teams[1], seed);
      // Both teams are counted. A hero who is in both gets two duels and one win, which pulls his
      // share towards 50%.
      for (const [team, hasWon] of [[own, isWon] as const, [rival, !isWon] as const]) {
        for (const id of team) {
          const one = fought.get(id)!;
          one.duels++;
          if (hasWon) one.wins++;
        }
      }
    }
    const shares = [...fought].map(([id, { duels, wins }]) => [id, Math.round((wins / duels) * 100)]);
    console.log('percent won:', shares.map((one) => one.join(': ')).join(', '));
    // A share below 40% or above 60% fails, and the message shows the heroes concerned.
    expect(shares.filter(([, share]) => Math.abs(share - 50) > 10)).toEqual([]);
  });

  it("a skin gives a noticeable advantage, but doesn't decide a duel", { timeout: LONG }, async () => {
    const { gd } = arena;
    const shares: [string, number][] = [];
    // With a third as many duels, chance alone pushed some skins over the limits.
    const count = 630;
    for (const [skin, { roleId, addNumber }] of Object.entries(gd.mgr_table.getT_roleSkinConfig())) {
      const others = roles.filter((id) => id !== roleId && !hasBomb(id));
      let wins = 0;
      for (let seed = SEED; seed < SEED + count; seed++) {
        const random = randomGenerator(seed);
        // The player's side wears the skin, because rivals throw bombs automatically.
        const plain = campTeam(gd, [11, 41, 91][seed % 3], [roleId, ...pick(random, others, 5)], random);
        // Relies on the hero who owns the skin being first in the list, as he was passed to
        // campTeam first.
        const [wearer, ...rest] = plain.pvpPlayerInfoList;
        const withSkin = { ...wearer, curUseSkin: Number(skin), curSkinAdd: addNumber };
        // The rival is the same team without the skin, so the skin is the only difference between
        // the two sides.
        if ((await arena.fight({ ...plain, pvpPlayerInfoList: [withSkin, ...rest] }, plain, seed)).isWon) wins++;
      }
      shares.push([skin, Math.round((wins / count) * 100)]);
    }
    console.log('percent won with a skin:', shares.map((one) => one.join(': ')).join(', '));
    // Below 52% a skin would hardly be noticed, and above 73% it would decide too much.
    expect(shares.filter(([, share]) => share < 52 || share > 73)).toEqual([]);
  });

  it("the best ten of thirty line-ups don't all contain the same hero", { timeout: LONG }, async () => {
    const best = (await ranked(30, 10, SEED)).slice(0, 10);
    // Collects the heroes who are in all ten line-ups. A single one would mean that a good team
    // can't do without him.
    expect(roles.filter((id) => best.every(({ pvpList }) => pvpList.includes(id)))).toEqual([]);
  });
});
