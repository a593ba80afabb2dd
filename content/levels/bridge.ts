/** The broken bridge: a hundred levels in which up to six heroes stand still and shoot. */
import { defines } from '../../src/configs';
import { heroDefence, HITS_TO_DIE, heroHealth } from '../curve';
import { dayGold } from '../economy/budget';
import { roundAmount, rewardTexts } from '../economy/items';
import { table } from '../table';
import { seededRandom } from '../world/random';
import { zombieRows } from '../zombies';
import { availableZombies, chooseSpawnSet, hasAttack } from './spawn-sets';
import { zombieCount, registerSpawner, spawnerRow } from './spawners';
import { DAYS } from './story';

export interface BridgeRow {
  /** Health of the tower. */
  defHp: number;
  /** Zombies to kill. */
  target: number;
  /** Zombies that the level's screen shows. */
  monList: number[];
  /** Level of the zombies, by their quality. */
  monLevel: number[];
  /** Spawners, all of them at the far end. */
  monsters: number[];
  reward: string[];
}

const LEVELS = 100;
/**
 * The first and the last level have the kinds of zombies and the gold of these days of the main line. The zombies' level is the
 * day's number, lower than on the day itself.
 */
const [FIRST_DAY, LAST_DAY] = [70, 660];
/** Hits with which a common zombie of that day would destroy the tower. */
const TOWER_HITS = 350;
/** Zombies of a wave in the first level, and seconds from wave to wave. */
const [FIRST_WAVE_SIZE, WAVE_SECONDS] = [3, 8];

const levels = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i): [number, BridgeRow] => {
    const id = i + 1;
    const random = seededRandom(id * 29);
    const mainLineDay = Math.round(FIRST_DAY + (i * (LAST_DAY - FIRST_DAY)) / (LEVELS - 1));
    const { day, chapter } = DAYS[mainLineDay - 1];
    const who = availableZombies(day, chapter);
    const spawnSet = chooseSpawnSet(
      { plain: 70, fast: 20, elite: 10 },
      {
        ...who,
        plain: who.plain.filter((m) => !hasAttack(m, 'blast')),
        elite: who.elite.filter((m) => !hasAttack(m, 'call') && !hasAttack(m, 'blast')),
      },
      random,
    );
    const target = 40 + Math.floor(i * 0.6);
    const size = FIRST_WAVE_SIZE + Math.floor(i / 20);
    // The boss of the chapter before.
    const boss = id % 10 === 0 ? 101 + ((chapter + 17) % 19) : undefined;
    const waves = Array.from({ length: Math.ceil(target / size) }, (_, n) => {
      // An elite leads every third wave.
      const lead = spawnSet[n % 3 === 2 ? spawnSet.length - 1 : n % 2].id;
      const behind = Math.min(size, target - n * size) - 1;
      return registerSpawner({
        type: 3,
        otherDt1: 2 + n * WAVE_SECONDS,
        monWave: [`${lead}_1`, ...(behind ? [`${spawnSet[0].id}_${behind}`] : [])],
      });
    });
    if (boss)
      waves.push(registerSpawner({ type: 3, otherDt1: 2 + waves.length * WAVE_SECONDS, monWave: [`${boss}_1`] }));
    return [
      id,
      {
        defHp: roundAmount(
          (TOWER_HITS * heroHealth(mainLineDay) * (1 + heroDefence(mainLineDay) / defines.halvingDefence)) /
            HITS_TO_DIE,
        ),
        target: target + (boss ? 1 : 0),
        monList: [...new Set([...(boss ? [boss] : []), ...spawnSet.map((m) => m.id)])],
        monLevel: [mainLineDay, mainLineDay, mainLineDay],
        monsters: waves,
        reward: rewardTexts({
          gold: roundAmount(dayGold(mainLineDay) * 0.17),
          refineItem: 8 + Math.floor(i / 5),
          ...(id % 5 === 0 ? { gem: 100 + i } : { material: roundAmount(500 + 4 * mainLineDay) }),
        }),
      },
    ];
  }),
);

export const bridgeTable = table<BridgeRow>('gameCfg_mapLoad4', levels, (row, check, id) => {
  check.assert(id === 1 || levels[id - 1] !== undefined, 'a level is missing before it');
  const rows = row.monsters.map(spawnerRow);
  const sent = rows.reduce((sum, r) => sum + zombieCount(r), 0);
  check.assert(sent >= row.target, `asks for ${row.target} and sends ${sent}`);
  for (const { type, monWave } of rows) {
    check.assert(type === 3 || type === 5, 'nothing else starts on the bridge');
    for (const text of monWave) {
      const monster = parseInt(text);
      check.assert(row.monList.includes(monster), `sends ${monster}, whom the screen doesn't show`);
      check.assert(row.monLevel.length >= zombieRows[monster].quality, `has no level for monster ${monster}`);
    }
  }
  for (const reward of row.reward) check.reward(reward, 'gameCfg_mapLoad4');
});
