/** The broken bridge: a hundred levels in which up to six heroes stand still and shoot. */
import { defines } from '../../src/configs';
import { heroAttack, partyFactor, SHOTS_PER_ZOMBIE } from '../curve';
import { dayGold } from '../economy/budget';
import { roundAmount, rewardTexts } from '../economy/items';
import { table } from '../table';
import { seededRandom, type SeededRandom } from '../world/random';
import { ZOMBIES, zombieRows } from '../zombies';
import { BOSSES, isTrialBoss } from '../zombies/bosses';
import { availableZombies, chooseSpawnSet, hasAttack } from './spawn-sets';
import { zombieCount, registerSpawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface BridgeRow {
  /** Health of each tower. */
  defHp: number;
  /** Number of zombies that must be killed. */
  target: number;
  /** Types of zombies shown on the level's screen. */
  monList: number[];
  /** Level of the zombies by their quality. */
  monLevel: number[];
  /** Ids of the spawners. All zombies appear at the far end of the bridge. */
  monsters: number[];
  reward: string[];
}

const LEVELS = 100;
/** The first and the last level use the zombie types and the gold of these main-line days. */
const MAIN_LINE_DAYS = [defines.brokenBrigdemModeUnlockDay, 660] as const;
/** Level of the zombies at the start and at the end of the mode. It rises as fast as parties get stronger. */
const ZOMBIE_LEVELS = [140, 1010] as const;
/**
 * An exponent below 1 makes zombie levels rise faster at first, because players win several of the first levels in one
 * evening.
 */
const LEVEL_EXPONENT = 0.85;
/** Number of waves, and seconds between them. Each arrives before the previous one is defeated. */
const [WAVES, WAVE_SECONDS] = [9, 6];
/**
 * Number of common zombies per wave in the first and the last level. Weak types appear in larger numbers than strong
 * ones.
 */
const WAVE_SIZE = [5, 8] as const;
/**
 * A boss replaces waves of the same total strength, up to this number of waves. If he is stronger, his level is
 * reduced.
 */
const MAX_BOSS_WAVES = 2;
/**
 * How many seconds an average wave takes to destroy a tower, in levels without and with a boss. The second value is
 * lower, because bosses walk slowly and reach the towers late.
 */
const [TOWER_SECONDS, BOSS_TOWER_SECONDS] = [48, 40];
/**
 * Exceptions for levels in which zombies die sooner than calculated and would never destroy a tower with the usual
 * health.
 */
const SHORTER_TOWER_SECONDS: Readonly<Record<number, number>> = { 25: 28.5, 40: 35 };
/**
 * Maximum attack range of zombies on the bridge. Those with a longer range would stay at the far end, which few guns
 * reach.
 */
const MAX_ATTACK_RANGE = 200;

const comesClose = (id: number): boolean => ZOMBIES[id].attacks.every(({ range }) => range < MAX_ATTACK_RANGE);
/** Bosses of the main line and of the boss trial, which unlocks before the bridge. */
const bosses = Object.keys(BOSSES)
  .map(Number)
  .filter((id) => comesClose(id) && (!isTrialBoss(id) || defines.bossTestIdList.includes(id)));

const valueAtLevel = (id: number, level: number, value: number): number =>
  value * (1 + (level - 1) * zombieRows[id].upLevelDtParam[0]);
/** The amount of damage that a zombie withstands. */
function toughnessOf(id: number, level: number): number {
  const { hp, def } = zombieRows[id];
  const [ability, blocked] = ZOMBIES[id].ability ?? ['none'];
  return (valueAtLevel(id, level, hp) * (1 + def / defines.halvingDefence)) / (ability === 'block' ? 1 - blocked : 1);
}
/** Damage per second of a zombie's first attack. */
function damageRateOf(id: number, level: number): number {
  const [, damage, , interval] = zombieRows[id].atkType[0].split('_').map(Number);
  return valueAtLevel(id, level, damage) / interval;
}

/** The zombie types of a level, the most common first. */
function chooseKinds({ day, chapter }: (typeof DAYS)[number], random: SeededRandom): number[] {
  const who = availableZombies(day, chapter);
  const plain = who.plain.filter((id) => !hasAttack(id, 'blast'));
  const elite = who.elite.filter((id) => comesClose(id) && !hasAttack(id, 'blast'));
  return chooseSpawnSet({ plain: 70, fast: 20, elite: 10 }, { ...who, plain, elite }, random).map(({ id }) => id);
}

/** Creates waves in the format "monsterId_count". All waves withstand the same amount of damage. */
function wavesOf(kinds: readonly number[], count: number, level: number, toughness: number): string[][] {
  const [common] = kinds;
  return Array.from({ length: count }, (_, n) => {
    // Every third wave is led by an elite.
    const lead = kinds[n % 3 === 2 ? kinds.length - 1 : n % 2];
    const behind = Math.round((toughness - toughnessOf(lead, level)) / toughnessOf(common, level));
    return [`${lead}_1`, `${common}_${Math.max(behind, 1)}`];
  });
}

const levels = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i): [number, BridgeRow] => {
    const id = i + 1;
    const between = ([first, last]: readonly [number, number]): number => first + (i * (last - first)) / (LEVELS - 1);
    const mainLineDay = DAYS[Math.round(between(MAIN_LINE_DAYS)) - 1];
    const { day, chapter } = mainLineDay;
    const [firstLevel, lastLevel] = ZOMBIE_LEVELS;
    const level = Math.round(firstLevel + (lastLevel - firstLevel) * (i / (LEVELS - 1)) ** LEVEL_EXPONENT);
    const kinds = chooseKinds(mainLineDay, seededRandom(id * 29));
    const known = bosses.filter((one) => ZOMBIES[one].chapter < chapter);
    const boss = id % 10 === 0 ? known[(id / 10) % known.length] : undefined;
    const commonToughness = (SHOTS_PER_ZOMBIE * heroAttack(day) * partyFactor(day) * level) / day;
    const toughness = between(WAVE_SIZE) * commonToughness;
    const bossToughness = boss ? toughnessOf(boss, level) / toughness : 0;
    const bossWaves = Math.min(bossToughness, MAX_BOSS_WAVES);
    const bossLevel = boss ? Math.round((level * bossWaves) / bossToughness) : level;
    const waves = wavesOf(kinds, WAVES - Math.round(bossWaves), level, toughness);
    if (boss) waves.unshift([`${boss}_1`]);
    const interval = (WAVES * WAVE_SECONDS) / waves.length;
    const damageRate = waves.flat().reduce((sum, text) => {
      const [zombie, count] = text.split('_').map(Number);
      return sum + count * damageRateOf(zombie, zombie === boss ? bossLevel : level);
    }, 0);
    const towerSeconds = SHORTER_TOWER_SECONDS[id] ?? (boss ? BOSS_TOWER_SECONDS : TOWER_SECONDS);
    return [
      id,
      {
        defHp: roundAmount((towerSeconds * damageRate) / waves.length),
        target: waves.flat().reduce((sum, text) => sum + Number(text.split('_')[1]), 0),
        monList: [...(boss ? [boss] : []), ...kinds],
        monLevel: [level, level, bossLevel],
        monsters: waves.map((monWave, n) =>
          registerSpawner({ type: 3, otherDt1: 2 + Math.round(n * interval), monWave }),
        ),
        reward: rewardTexts({
          gold: roundAmount(dayGold(day) * 0.17),
          refineItem: 8 + Math.floor(i / 5),
          ...(id % 5 === 0 ? { gem: 100 + i } : { material: roundAmount(500 + 4 * day) }),
        }),
      },
    ];
  }),
);

export const bridgeTable = table<BridgeRow>('gameCfg_mapLoad4', levels, (row, check, id) => {
  check.assert(id === 1 || levels[id - 1] !== undefined, 'the previous level is missing');
  const rows = row.monsters.map(spawnerRow);
  const sent = rows.reduce((sum, r) => sum + zombieCount(r), 0);
  check.assert(sent >= row.target, `requires ${row.target} kills, but only has ${sent} zombies`);
  for (const { type, monWave } of rows) {
    check.assert(type === 3 || type === 5, 'has a spawner of a type that never starts on the bridge');
    for (const text of monWave) {
      const monster = parseInt(text);
      check.assert(row.monList.includes(monster), `has zombie ${monster}, which is missing from monList`);
      check.assert(
        row.monLevel.length >= zombieRows[monster].quality,
        `monLevel has no entry for the quality of zombie ${monster}`,
      );
    }
  }
  for (const reward of row.reward) check.reward(reward, 'gameCfg_mapLoad4');
});
