/**
 * Hard mode: three levels in the street of each chapter, with zombies from later days. The third level has the
 * chapter's boss. There is one more chapter than in the main line. It returns to the first street, with the last boss.
 */
import { valueAt, zombieLevel } from '../curve';
import { roundAmount, rewardText } from '../economy/items';
import { dayGold } from '../economy/budget';
import { table } from '../table';
import { seededRandom } from '../world/random';
import { CHAPTERS, hardSky } from '../world/chapters';
import { ZOMBIES, zombieRows } from '../zombies';
import { chooseSpawnSet, availableZombies } from './spawn-sets';
import { chooseStreetBuildings, mapById, type LevelSetup } from './main-line';
import { DAYS } from './story';

export interface HardRow extends LevelSetup {
  partName: string;
  levelName: string;
  imgId: number;
  unLockDay: number;
  mapLevel: number;
  firstReward: string[];
  /** Rewards of a sweep. */
  quickRewardList: string[];
  /** Possible loot of the zombies, in the format "percent_kind_id". */
  rewardList: string[];
}

/** The name of each chapter, followed by the names of its three levels. */
const NAMES = `
  老城停电夜  没有早点的早上 欠账的人 肉铺后门
  大院熄灯后  四单元 访客止步 年终物业会
  晚自习      第十一节课 留堂 校长室
  急诊重症区  加床 会诊 三号手术室
  闭园以后    夜场 长椅那头 独舞
  断缆        空柜 夜潮 吊臂之下
  撤柜        负一层 差评 爆仓女王
  没有狗叫    空笼 灯草 最后的马戏
  熔断        跌停 清算日 盾墙
  死胡同      逆行 空油箱 不打烊
  枯水期      暗流 沉船 船长的账
  回火        三班倒 排污口 厂长开会
  散场        空座 倒彩 霸王卸甲
  脱轨        无座票 调车场 最后一班
  血月工位    灰度发布 极限组数 金牌会员
  井下        溢流 旧河道 放生的代价
  红线        哑炮 换岗 不撤
  空山        断崖 老蜂巢 倒木
  深层        负压 备用样本 零号
  归零        关灯 数到三 天亮之前
`
  .trim()
  .split('\n')
  .map((line) => line.trim().split(/\s+/));

const DIFFICULTIES = 3;
/** Days of the main line that unlock the first and the last level. */
const [FIRST_DAY, LAST_DAY] = [40, 655];
/**
 * Factors for the three levels of a chapter. A level that unlocks on day n has the zombies of main-line day n × factor.
 */
const DIFFICULTY_FACTORS = [1.05, 1.15, 1.28];
/**
 * Additional factor for the level of the zombies, by the day that unlocks the level. Later parties are much stronger
 * than the main line requires.
 */
const LATE_FACTORS: readonly [day: number, factor: number][] = [
  [134, 1],
  [176, 5],
  [207, 6.5],
  [238, 9],
];
/** Reduces that factor in levels with a boss. Otherwise, fights against him would take several minutes. */
const BOSS_EXPONENT = 0.5;

const levels = Object.fromEntries(
  NAMES.flatMap(([chapterName, ...names], c) =>
    names.map((levelName, d): [number, HardRow] => {
      const id = c * DIFFICULTIES + d + 1;
      const random = seededRandom(id * 71);
      const unLockDay = Math.round(FIRST_DAY + ((id - 1) * (LAST_DAY - FIRST_DAY)) / (NAMES.length * DIFFICULTIES - 1));
      const laterDay = Math.round(unLockDay * DIFFICULTY_FACTORS[d]);
      const hasBoss = d === DIFFICULTIES - 1;
      const lateFactor = valueAt(LATE_FACTORS, unLockDay) ** (hasBoss ? BOSS_EXPONENT : 1);
      const mapLevel = Math.round(zombieLevel(laterDay) * lateFactor);
      const homeChapter = CHAPTERS[c % CHAPTERS.length];
      const { day, chapter } = DAYS[Math.min(laterDay, DAYS.length) - 1];
      const candidates = availableZombies(day, chapter);
      const spawnSet = chooseSpawnSet({ plain: 55, fast: 15, ranged: 15, elite: 15 }, candidates, random);
      const spawnPoints = Object.keys(mapById(homeChapter.map).layout.allMonCre).length;
      const spawnChance = Math.round((1000 * (16 + 5 * d)) / spawnPoints);
      const boss = 100 + Math.min(c + 1, CHAPTERS.length);
      const fixedSpawns = [
        `m1_${hasBoss || !candidates.elite.length ? boss : random.pick(candidates.elite)}`,
        `m4_${spawnSet[0].id}`,
      ];
      const monList = [...new Set([...fixedSpawns.map((f) => Number(f.split('_')[1])), ...spawnSet.map((m) => m.id)])];
      return [
        id,
        {
          partName: `${c + 1}_${chapterName}`,
          levelName,
          imgId: (c % CHAPTERS.length) + 1,
          sky: hardSky((c % CHAPTERS.length) + 1),
          unLockDay,
          mapLevel,
          mapId: homeChapter.map,
          builds: chooseStreetBuildings(homeChapter.map, homeChapter.houses[d], 3, random),
          monsters: [spawnChance, ...fixedSpawns],
          monstersRate: spawnSet.map((m) => `${m.id}_${m.weight * 10}`),
          monList,
          firstReward: [
            rewardText('gem', 60 + 20 * d),
            ...[
              [rewardText('randomBlueWeapon')],
              [rewardText('talkPhone', 2)],
              [rewardText(c < 8 ? 'randomPurpleWeapon' : 'goldKey', c < 8 ? 1 : 3)],
            ][d],
            rewardText('gold', roundAmount(dayGold(unLockDay) * 0.1)),
          ],
          quickRewardList: [
            rewardText('gold', roundAmount(dayGold(unLockDay) * (0.06 + 0.01 * d))),
            rewardText('rSuiPianBox', 1),
            rewardText(d === 2 ? 'randomGreenWhiteWeapon' : 'randomWhiteWeapon'),
          ],
          rewardList: lootOf(monList),
        },
      ];
    }),
  ),
);

/** The possible loot of these zombies, without duplicates. Each item has the highest chance that any of them offers. */
function lootOf(ids: number[]): string[] {
  const best = new Map<string, number>();
  for (const id of ids) {
    for (const drop of zombieRows[id].reward2) {
      const [chance, kind, item] = drop.split('_');
      const key = `${kind}_${item}`;
      best.set(key, Math.max(best.get(key) ?? 0, Number(chance) / 10));
    }
  }
  return [...best].sort((a, b) => b[1] - a[1]).map(([key, percent]) => `${percent}_${key}`);
}

export const hardTable = table<HardRow>('gameCfg_mapLoad2', levels, (row, check, id) => {
  const before = levels[id - 1];
  check.picture('async', `hardLevel/img_knzjt_${row.imgId}`);
  check.assert(
    id === 1 ? row.unLockDay <= FIRST_DAY : row.unLockDay >= before?.unLockDay,
    'unlocks too late, or before the previous level',
  );
  check.row('gameCfg_mapLoad', row.unLockDay - 1);
  if (id === 1) check.assert(Object.keys(levels).length % DIFFICULTIES === 0, 'every chapter must have three levels');
  for (const reward of row.firstReward) check.reward(reward, 'gameCfg_mapLoad2.firstReward');
  for (const reward of row.quickRewardList) check.reward(reward, 'gameCfg_mapLoad2.quickRewardList');
  check.assert(
    row.monList.some((m) => ZOMBIES[m].quality > 1),
    'needs at least one elite or boss',
  );
});
