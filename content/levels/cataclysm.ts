/**
 * Cataclysms: ten chapters of bad weather with twelve levels each. Players keep the loot from zombies only if they win
 * the level.
 */
import { idsWithCounts, ITEM, KIND, rewardText, roundAmount } from '../economy/items';
import { valueAt, zombieLevel } from '../curve';
import { dayGold } from '../economy/budget';
import { table } from '../table';
import { seededRandom } from '../world/random';
import { CHAPTERS } from '../world/chapters';
import { zombieRows } from '../zombies';
import { availableZombies, chooseSpawnSet, type ZombieMix } from './spawn-sets';
import { chooseStreetBuildings, mapById, type LevelSetup } from './main-line';
import { DAYS } from './story';

export interface CataclysmRow extends LevelSetup {
  /** Number of the chapter, starting at 1. Fields named `part…` belong to the chapter. */
  partNum: number;
  partName: string;
  levelId: number;
  partLimit: [bandages: number, bullets: number];
  /** The boss of the chapter's last level, shown on the chapter's card. */
  partBossId: number;
  /** Loot shown on the chapter's card, in the format "kind_id". */
  partReward: string[];
  /** 0 clear, 1 rain, 2 fog, 3 night, 4 blood moon. */
  weather: number;
  /** Level of the zombies by their quality. */
  monLevel: number[];
  /** Loot by the quality of the zombie, in the format "permille_kind_id_count". */
  levelReward: string[][];
  reward?: string[];
}

const LEVELS = 12;
const CHESTS = [4, 8, 12];
/**
 * Days of the main line that correspond to the first and the last level. The levels in between are spread evenly. The
 * zombies and the gold of a level depend on its day.
 */
const [FIRST_DAY, LAST_DAY] = [60, 660];

/**
 * For each chapter: its name, the main-line chapter whose streets it uses, its weather, and the loot of its zombies.
 */
const PARTS: [name: string, home: number, weathers: number[], loot: keyof typeof LOOT][] = [
  ['梅雨', 2, [1, 0, 1], 'prop'],
  ['大雾', 4, [2, 0, 2], 'hero'],
  ['长夜', 5, [3, 0, 3], 'hero'],
  ['台风', 6, [1, 1, 3], 'refine'],
  ['血月', 7, [4, 3, 4], 'hero'],
  ['沙尘', 9, [2, 3, 2], 'prop'],
  ['酸雨', 12, [1, 4, 1], 'hero'],
  ['极夜', 14, [3, 3, 4], 'refine'],
  ['洪水', 16, [1, 2, 4], 'hero'],
  ['末日', 19, [4, 3, 4], 'refine'],
];

/** The item that zombies drop, and the amount from a common zombie in the first chapter. */
const LOOT = { hero: ['breakUpLevelItem', 3], prop: ['propUpLevelItem', 2], refine: ['refineItem', 1] } as const;

/** Later chapters have fewer plain zombies. */
const zombieMix = (part: number): ZombieMix => {
  const [fast, ranged, elite] = [15 + 4 * Math.min(part, 4), 15 + Math.min(part, 5), 10 + 2 * Math.min(part, 4)];
  return { plain: 100 - fast - ranged - elite, fast, ranged, elite };
};

/**
 * Factor for the level of the zombies compared to the corresponding day of the main line, by the id of the cataclysm
 * level. Factors between the listed ids are interpolated. Parties have six heroes here instead of four. From the second
 * chapter on, they are also much stronger than the main line requires.
 */
const LEVEL_FACTORS: readonly [level: number, factor: number][] = [
  [1, 0.85],
  [10, 0.98],
  [12, 1.3],
  [14, 1.57],
  [16, 2.25],
  [18, 2.5],
  [20, 3.8],
  [24, 4.9],
  [28, 5.7],
  [30, 5.5],
  [35, 7],
  [36, 10],
  [38, 15],
  [40, 27],
  [42, 25],
];
/**
 * Factor for the level of the zombies, by weather. Bad weather makes fights harder, so zombies are strongest under a
 * clear sky.
 */
const WEATHER_FACTORS = [1.07, 0.75, 0.75, 0.65, 0.65];
/**
 * In the boss fights of the first two chapters, the level of all zombies is multiplied by these factors, because the
 * boss is dangerous enough on his own. `BOSS_FACTOR` is the level of bosses relative to other zombies.
 */
const BOSS_LEVEL_FACTORS = [0.68, 0.9];
const BOSS_FACTOR = 0.55;

/** Levels of the zombies by their quality. */
function zombieLevels(id: number, day: number, weather: number): number[] {
  const factor =
    valueAt(LEVEL_FACTORS, id) *
    WEATHER_FACTORS[weather] *
    (id % LEVELS ? 1 : (BOSS_LEVEL_FACTORS[id / LEVELS - 1] ?? 1));
  return [1, 1.05, BOSS_FACTOR].map((part) => Math.round(part * factor * zombieLevel(day)));
}

const levels = Object.fromEntries(
  PARTS.flatMap(([partName, homeId, weathers, loot], p) =>
    Array.from({ length: LEVELS }, (_, i): [number, CataclysmRow] => {
      const id = p * LEVELS + i + 1;
      const random = seededRandom(id * 53);
      const mainLineDay = Math.round(FIRST_DAY + ((id - 1) * (LAST_DAY - FIRST_DAY)) / (PARTS.length * LEVELS - 1));
      const { day, chapter } = DAYS[mainLineDay - 1];
      const home = CHAPTERS[homeId - 1];
      const spawnSet = chooseSpawnSet(zombieMix(p), availableZombies(day, chapter), random);
      const last = i === LEVELS - 1;
      const weather = weathers[i % weathers.length];
      // The chapter's boss appears in its last level, and on the chapter's card.
      const boss = 100 + homeId;
      // Zombies at fixed spawn points, in the format "point_monsterId". Point m1 has the most space and is far from the
      // start.
      const fixedSpawns = [last ? `m1_${boss}` : `m3_${spawnSet[0].id}`, `m5_${spawnSet[0].id}`];
      const spawnPoints = Object.keys(mapById(home.map).layout.allMonCre).length;
      const spawnChance = Math.min(1000, Math.round((1000 * (20 + i + 3 * p)) / spawnPoints));
      const [item, count] = LOOT[loot];
      const drop = (times: number): string => rewardText(item, count * (1 + p) * times);
      const coins = roundAmount(dayGold(mainLineDay) * 0.015);
      return [
        id,
        {
          partNum: p + 1,
          partName,
          levelId: i + 1,
          partLimit: [5 + Math.floor(p / 3), 300 + 25 * p],
          partBossId: boss,
          partReward: ([item, 'instituteDNA', 'gold', 'gem'] as const).map((name) => `${KIND.item}_${ITEM[name]}`),
          weather,
          monLevel: zombieLevels(id, mainLineDay, weather),
          mapId: home.map,
          builds: chooseStreetBuildings(home.map, home.houses[Math.floor((i * 3) / LEVELS)], 2, random),
          monsters: [spawnChance, ...fixedSpawns],
          monstersRate: spawnSet.map((m) => `${m.id}_${m.weight * 10}`),
          monList: [...new Set([...(last ? [boss] : []), ...spawnSet.map((m) => m.id)])],
          levelReward: [
            [`250_${drop(1)}`, `120_${rewardText('instituteDNA', 2 + p)}`, `400_${rewardText('gold', coins)}`],
            [`500_${drop(1)}`, `250_${rewardText('instituteDNA', 4 + p)}`, `700_${rewardText('gold', coins * 2)}`],
            [`1000_${drop(8)}`, `1000_${rewardText('gem', 30)}`, `1000_${rewardText('gold', coins * 15)}`],
          ],
          ...(CHESTS.includes(i + 1) && { reward: idsWithCounts(chests(p)[CHESTS.indexOf(i + 1)]) }),
        },
      ];
    }),
  ),
);

function chests(part: number): Parameters<typeof idsWithCounts>[0][] {
  return [
    { gem: 80 + 10 * part, [part < 4 ? 'randomSlug_green' : 'randomSlug_blue']: 2 },
    { gem: 100 + 10 * part, talkPhone: 1, [part ? 'breakItem' : 'propUpLevelItem']: 100 + 20 * part },
    { gem: 150 + 15 * part, rSuiPianBox_gold: 3 + part, goldKey: 2 },
  ];
}

export const cataclysmTable = table<CataclysmRow>('gameCfg_mapLoad3', levels, (row, check, id) => {
  const all = Object.values(levels).filter((l) => l.partNum === row.partNum);
  const worst = Math.max(...row.monList.map((m) => zombieRows[m].quality));
  check.picture('resRemote', `cataclysm/img_dzbbstu${row.partBossId}`);
  check.assert(id === 1 || levels[id - 1] !== undefined, 'the previous level is missing');
  check.assert(all[row.levelId - 1] === row, 'the levels of a chapter must be numbered in order');
  if (row.levelId === 1)
    check.length(
      all.filter((l) => l.reward),
      CHESTS.length,
      'chests of the chapter',
    );
  check.assert(
    row.monLevel.length >= worst && row.levelReward.length >= worst,
    `has no level or no loot for zombies of quality ${worst}`,
  );
  for (const drop of row.levelReward.flat())
    check.reward(drop.slice(drop.indexOf('_') + 1), 'gameCfg_mapLoad3.levelReward');
  for (const kind of row.partReward) check.reward(`${kind}_1`, 'gameCfg_mapLoad3.levelReward');
  for (const text of row.reward ?? []) check.reward(`7_${text}`, 'gameCfg_mapLoad3.reward');
});
