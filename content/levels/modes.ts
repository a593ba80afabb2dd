/** Modes with a time limit: challenges, endless defences, boss trials and the score ladder. */
import { CHALLENGE_NUMBERS, CHALLENGES } from '../../src/configs';
import { heroAttack, partyFactor } from '../curve';
import { LADDER_FIGHTS } from '../economy/goods-and-prizes';
import { table } from '../table';
import { mapById } from './main-line';
import { availableZombies, chooseSpawnSet, type ZombieMix } from './spawn-sets';
import { zombieCount, registerSpawner, spawnerRow } from './spawners';
import { seededRandom } from '../world/random';
import { DAYS } from './story';

export interface ModeMapRow {
  /** Number of kills that completes the run. In endless defence, the number of waves. */
  targetNum: number;
  /** Time limit in seconds. In endless defence, it applies to each wave. */
  timeNum: number;
  /** Waves in the format "spawnArea_spawner". */
  response: string[];
}

const CHALLENGE_KILLS = 500;
const CHALLENGE_SECONDS = 240;
/** Seconds between waves. `CHALLENGE_WAVE_SIZE` is the number of zombies per wave. */
const CHALLENGE_WAVE_SECONDS = 5;
const CHALLENGE_WAVE_SIZE: [first: number, last: number] = [7, 25];
const CHALLENGE_WAVES = Math.floor((CHALLENGE_SECONDS - 20) / CHALLENGE_WAVE_SECONDS);

/** The relative amount of damage that zombies of a given day withstand. */
const toughness = (day: number): number => heroAttack(day) * partyFactor(day);
const interpolate = ([from, to]: readonly [number, number], part: number): number =>
  Math.round(from + (to - from) * part);

/** Progress of the waves from 0 (first) to 1 (last). It rises slowly at first. */
const waveProgress = (wave: number): number => (wave / (CHALLENGE_WAVES - 1)) ** 1.5;
const challengeWaveSizes = Array.from({ length: CHALLENGE_WAVES }, (_, wave) =>
  interpolate(CHALLENGE_WAVE_SIZE, waveProgress(wave)),
);
/** The progress of the wave that arrives after this number of kills. */
function progressAfter(kills: number): number {
  const wave = challengeWaveSizes.findIndex((size) => (kills -= size) <= 0);
  return waveProgress(wave < 0 ? CHALLENGE_WAVES - 1 : wave);
}

/** Typical number of kills by a player who has just unlocked a challenge. */
const FIRST_RUN_KILLS = 230;
/** Level of the first wave as a fraction of the last one's. The first challenge starts at level 1 instead. */
const FIRST_WAVE_PART = 0.4;

/**
 * Levels of the first and the last wave, by map. A wave of level 20 uses the types of zombies that are available on day
 * 20.
 */
const CHALLENGE_LEVELS: Record<number, [first: number, last: number]> = {};
CHALLENGE_NUMBERS.reduce<[number, number]>(
  (before, number) => {
    const { maps, requiredKills } = CHALLENGES[number];
    const [map] = maps;
    CHALLENGE_LEVELS[map] = before;
    if (requiredKills) {
      // Players unlock this challenge with `requiredKills` kills in the previous one. The wave after `FIRST_RUN_KILLS`
      // kills in this challenge is as hard as the last one that they reached in the previous challenge.
      const load =
        interpolate(CHALLENGE_WAVE_SIZE, progressAfter(requiredKills)) *
        toughness(interpolate(before, progressAfter(requiredKills)));
      const size = interpolate(CHALLENGE_WAVE_SIZE, progressAfter(FIRST_RUN_KILLS));
      let day = 1;
      while (size * toughness(day) < load) day++;
      const last = day / (FIRST_WAVE_PART + (1 - FIRST_WAVE_PART) * progressAfter(FIRST_RUN_KILLS));
      CHALLENGE_LEVELS[map] = [FIRST_WAVE_PART * last, last];
    }
    return CHALLENGE_LEVELS[map];
  },
  [1, 38],
);

/**
 * Creates a challenge. Waves arrive from alternating sides, and get larger and stronger until shortly before the time
 * limit.
 */
function challenge(map: number): ModeMapRow {
  const spawnAreas = Object.keys(mapById(map).layout.allResponse);
  const response = challengeWaveSizes.map((size, i) => {
    const level = interpolate(CHALLENGE_LEVELS[map], waveProgress(i));
    const { day, chapter } = DAYS[level - 1];
    const spawnSet = chooseSpawnSet({ plain: 85, fast: 15 }, availableZombies(day, chapter), seededRandom(map + i));
    const others = spawnSet.slice(1).map(({ id, weight }) => [id, Math.round((size * weight) / 100)]);
    const first = [spawnSet[0].id, size - others.reduce((sum, [, n]) => sum + n, 0)];
    const monWave = [first, ...others].filter(([, n]) => n > 0).map(([id, n]) => `${id}_${n}`);
    return `${spawnAreas[i % spawnAreas.length]}_${registerSpawner({ type: 3, otherDt1: 1 + CHALLENGE_WAVE_SECONDS * i, otherDt2: level, monWave })}`;
  });
  return { targetNum: CHALLENGE_KILLS, timeNum: CHALLENGE_SECONDS, response };
}

const ENDLESS_WAVES = 80;
/** The level of a boss as a fraction of the wave's level. It is low, so that players can kill him in time. */
const BOSS_LEVEL_PART = 0.3;
/** The size of the wave that accompanies a boss, as a fraction of an ordinary wave. */
const ESCORT_PART = 0.6;
/** The mode of each map, and the levels of its first and last wave. */
const ENDLESS: Record<number, [mode: number, first: number, last: number]> = {
  30001: [3, 8, 290],
  30002: [9, 100, 560],
  30003: [10, 250, 1300],
  30004: [16, 500, 1800],
};
/** An exponent above 1 makes the level rise faster in later waves. */
const ENDLESS_LEVEL_EXPONENT = 1.2;
/** Number of zombies in the first and the last wave. */
const ENDLESS_WAVE_SIZE: [first: number, last: number] = [6, 30];
/** Mixes of zombies that the waves use in rotation. */
const WAVE_MIXES: ZombieMix[] = [{ plain: 100 }, { plain: 55, fast: 45 }, { plain: 80, ranged: 20 }];

function endless(map: number): ModeMapRow {
  const [mode, first, last] = ENDLESS[map];
  const spawnAreas = Object.keys(mapById(map).layout.allResponse);
  const response = Array.from({ length: ENDLESS_WAVES }, (_, i) => i + 1).flatMap((wave) => {
    const part = (wave - 1) / (ENDLESS_WAVES - 1);
    const level = interpolate([first, last], part ** ENDLESS_LEVEL_EXPONENT);
    const { day, chapter } = DAYS[Math.min(level, DAYS.length) - 1];
    const spawnSet = chooseSpawnSet(
      WAVE_MIXES[wave % WAVE_MIXES.length],
      availableZombies(day, chapter),
      seededRandom(map + wave),
    );
    const hasBoss = wave % 10 === 9;
    const count = interpolate(ENDLESS_WAVE_SIZE, part) * (hasBoss ? ESCORT_PART : 1);
    const row = (monWave: string[], strength = level): number =>
      registerSpawner({ type: 4, otherDt1: wave, otherDt2: strength, otherDt3: mode, monWave });
    // Waves arrive from alternating sides. Waves 9, 19, 29 and so on have a boss. Players who survive the wave after a
    // boss start their next run at that wave.
    const side = spawnAreas[wave % spawnAreas.length];
    const waves = [
      `${side}_${row(spawnSet.map(({ id, weight }) => `${id}_${Math.max(1, Math.round((count * weight) / 100))}`))}`,
    ];
    if (hasBoss)
      waves.push(
        `${spawnAreas[(wave + 2) % spawnAreas.length]}_${row([`${100 + chapter}_1`], Math.ceil(level * BOSS_LEVEL_PART))}`,
      );
    return waves;
  });
  return { targetNum: ENDLESS_WAVES, timeNum: 90, response };
}

const RANK_SECONDS = 180;
/** Seconds between waves. The next wave arrives even if zombies of the previous one are left. */
const RANK_WAVE_SECONDS = 10;

/** Creates a map of the score ladder. Players get points for kills and for speed. The last wave is the boss. */
function scoreLadder(map: number): ModeMapRow {
  const boss = LADDER_FIGHTS.find((f) => f.map === map)!.boss;
  const waves = [['5_5'], ['6_5'], ['5_3', '10_2'], ['6_6'], ['5_4', '10_2'], [`${boss}_1`]];
  const response = waves.map(
    (monWave, i) => `r${(i % 4) + 1}_${registerSpawner({ type: 3, otherDt1: 3 + RANK_WAVE_SECONDS * i, monWave })}`,
  );
  return {
    targetNum: waves.flat().reduce((sum, text) => sum + Number(text.split('_')[1]), 0),
    timeNum: RANK_SECONDS,
    response,
  };
}

/**
 * The arena of the boss trial. The game replaces zombie 169 with the current boss. He arrives from the south, where
 * most of him is visible on a phone.
 */
const trialArena: ModeMapRow = {
  targetNum: 1,
  timeNum: 180,
  response: [`r2_${registerSpawner({ type: 3, otherDt1: 2, monWave: ['169_1'] })}`],
};

const rows: Record<number, ModeMapRow> = {
  ...Object.fromEntries(Object.keys(CHALLENGE_LEVELS).map((map) => [map, challenge(Number(map))])),
  ...Object.fromEntries(Object.keys(ENDLESS).map((map) => [map, endless(Number(map))])),
  60001: trialArena,
  ...Object.fromEntries([...new Set(LADDER_FIGHTS.map((f) => f.map))].map((map) => [map, scoreLadder(map)])),
};

export const modeTable = table<ModeMapRow>('gameCfg_gameModeMapInfo', rows, (row, check, map) => {
  const spawners = row.response.map((text) => spawnerRow(Number(text.split('_')[1])));
  const zombies = spawners.reduce((sum, s) => sum + zombieCount(s), 0);
  check.assert(row.timeNum > 0, 'has no time limit');
  if (ENDLESS[map]) {
    check.assert(row.targetNum >= 79, 'ends before the wave that unlocks the next map');
    const waves = new Set(spawners.map((s) => s.otherDt1));
    for (let wave = 1; wave <= row.targetNum; wave++) check.assert(waves.has(wave), `has no zombies in wave ${wave}`);
    check.length([...new Set(row.response)], row.response.length, 'the list of waves without duplicates');
    check.assert(
      spawners.every((s) => s.type === 4 && s.otherDt3 === ENDLESS[map][0]),
      'has a wave of another mode',
    );
    return;
  }
  check.assert(
    spawners.every((s) => s.type === 3 || s.type === 5),
    'has a spawner of a type that never starts in this mode',
  );
  check.assert(zombies >= row.targetNum, `requires ${row.targetNum} kills, but only has ${zombies} zombies`);
  if (CHALLENGE_LEVELS[map]) check.assert(row.targetNum >= CHALLENGE_KILLS, 'ends before players can unlock its sweep');
  if (map === 60001) check.assert(zombies === 1, 'must have exactly one zombie');
});
