/** Cataclysms: ten chapters of bad weather, twelve levels each. Only whoever comes home keeps the loot. */
import { roundAmount, idsWithCounts } from '../economy/items';
import { dayGold } from '../economy/budget';
import { table } from '../table';
import { seededRandom } from '../world/random';
import { CHAPTERS } from '../world/chapters';
import { zombieRows } from '../zombies';
import { availableZombies, chooseSpawnSet } from './spawn-sets';
import { chooseStreetBuildings, mapById, type LevelSetup } from './main-line';
import { DAYS } from './story';

export interface CataclysmRow extends LevelSetup {
  /** Chapter, from 1; `part…` is what belongs to it. */
  partNum: number;
  partName: string;
  levelId: number;
  partLimit: [bandages: number, bullets: number];
  /** The boss of the chapter's last level, who is on its card. */
  partBossId: number;
  /** "kind_id" of what its zombies drop, for the same card. */
  partReward: string[];
  /** 0 clear, 1 rain, 2 fog, 3 night, 4 blood moon. */
  weather: number;
  /** Level of the zombies, by their quality. */
  monLevel: number[];
  /** permille_kind_id_count, by quality. */
  levelReward: string[][];
  reward?: string[];
}

const LEVELS = 12;
const CHESTS = [4, 8, 12];
/** Days of the main line that the first and the last level are as hard as. */
const [FIRST_DAY, LAST_DAY] = [60, 660];

/** By chapter: its name, the main line's chapter whose streets it uses, its weathers, and what its zombies drop. */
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

/** The item that a chapter's zombies drop, and how many of it a common one drops in the first chapter. */
const LOOT = { hero: [48, 3], prop: [54, 2], refine: [57, 1] } as const;

const levels = Object.fromEntries(
  PARTS.flatMap(([partName, homeId, weathers, loot], p) =>
    Array.from({ length: LEVELS }, (_, i): [number, CataclysmRow] => {
      const id = p * LEVELS + i + 1;
      const random = seededRandom(id * 53);
      const difficultyDay = Math.round(FIRST_DAY + ((id - 1) * (LAST_DAY - FIRST_DAY)) / (PARTS.length * LEVELS - 1));
      const { day, chapter } = DAYS[difficultyDay - 1];
      const home = CHAPTERS[homeId - 1];
      const spawnSet = chooseSpawnSet(
        { plain: 60, fast: 15, ranged: 15, elite: 10 },
        availableZombies(day, chapter),
        random,
      );
      const last = i === LEVELS - 1;
      // The boss of the last level is shown on the chapter's poster.
      const boss = 100 + homeId;
      // Zombies at fixed spawn points, as "point_monsterId"; m1 is the widest place, far from the start.
      const fixedSpawns = [last ? `m1_${boss}` : `m3_${spawnSet[0].id}`, `m5_${spawnSet[0].id}`];
      const spawnPoints = Object.keys(mapById(home.map).layout.allMonCre).length;
      const spawnChance = Math.round((1000 * (20 + i)) / spawnPoints);
      const [item, count] = LOOT[loot];
      const factor = 1 + p;
      const coins = roundAmount(dayGold(difficultyDay) * 0.015);
      return [
        id,
        {
          partNum: p + 1,
          partName,
          levelId: i + 1,
          partLimit: [5 + Math.floor(p / 3), 300 + 25 * p],
          partBossId: boss,
          partReward: [`7_${item}`, '7_46', '7_4', '7_5'],
          weather: weathers[i % weathers.length],
          monLevel: [difficultyDay, Math.round(difficultyDay * 1.05), Math.round(difficultyDay * 1.1)],
          mapId: home.map,
          builds: chooseStreetBuildings(home.map, home.houses[Math.floor((i * 3) / LEVELS)], 2, random),
          monsters: [spawnChance, ...fixedSpawns],
          monstersRate: spawnSet.map((m) => `${m.id}_${m.weight * 10}`),
          monList: [...new Set([...(last ? [boss] : []), ...spawnSet.map((m) => m.id)])],
          levelReward: [
            [`250_7_${item}_${count * factor}`, `120_7_46_${2 + p}`, `400_7_4_${coins}`],
            [`500_7_${item}_${count * factor}`, `250_7_46_${4 + p}`, `700_7_4_${coins * 2}`],
            [`1000_7_${item}_${count * factor * 8}`, '1000_7_5_30', `1000_7_4_${coins * 15}`],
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
  check.assert(id === 1 || levels[id - 1] !== undefined, 'a level is missing before it');
  check.assert(all[row.levelId - 1] === row, 'levels of a chapter follow each other');
  if (row.levelId === 1)
    check.length(
      all.filter((l) => l.reward),
      CHESTS.length,
      'chests of the chapter',
    );
  check.assert(row.monLevel.length >= worst && row.levelReward.length >= worst, `has nothing for quality ${worst}`);
  for (const drop of row.levelReward.flat())
    check.reward(drop.slice(drop.indexOf('_') + 1), 'gameCfg_mapLoad3.levelReward');
  for (const kind of row.partReward) check.reward(`${kind}_1`, 'gameCfg_mapLoad3.levelReward');
  for (const text of row.reward ?? []) check.reward(`7_${text}`, 'gameCfg_mapLoad3.reward');
});
