/**
 * The main tasks, which the camp shows one at a time. The first ones teach the game step by step. Later, tasks to reach
 * a certain day alternate with other tasks.
 */
import { defines } from '../../src/configs';
import { CHAPTER_DAYS } from '../curve';
import type { Table } from '../table';
import { table } from '../table';
import { campBuildInfo } from '../world/camp-buildings';
import type { Item } from './items';
import { ITEM } from './items';

export interface MainTaskRow {
  id: number;
  type: number;
  taskTarget: number;
  /** Despite its name, 1 means that the task is in use. All tasks have this value. */
  isLock: number;
  des: string;
  rewardId: number;
  num: number;
  /** Currently unused. */
  rewardType: number;
  /**
   * The task's number in the first version of the game, or the number of the task that it replaced. 0 if there was
   * none. Players with a save from that version continue with the first task whose reward they haven't received
   * (`src/center/hub/migrations.ts`).
   */
  oldId: number;
}

const TASK_TYPES = {
  treat: 1,
  recruit: 2,
  levelGear: 3,
  search: 4,
  crate: 5,
  company: 6,
  wearGun: 7,
  shoot: 8,
  buy: 9,
  bandage: 10,
  day: 11,
  cook: 12,
  merge: 13,
  challenge: 14,
  hard: 15,
  endless: 16,
  chip: 17,
  study: 18,
  trial: 19,
  cataclysm: 20,
  levelHero: 21,
} as const;
type TaskType = keyof typeof TASK_TYPES;

/** The first day on which players can complete a task of each type. */
const FIRST_DAY: Partial<Record<TaskType, number>> = {
  // By then every player has three identical pieces.
  merge: 16,
  cook: campBuildInfo.rows[3].unLockDay,
  study: campBuildInfo.rows[8].unLockDay,
  challenge: defines.challengeUnLockDay,
  endless: defines.endLessModeUnLockDay,
  chip: defines.endLessModeUnLockDay,
  hard: defines.hardModUnLockDay,
  trial: defines.bossTestModeUnlockDay,
  cataclysm: defines.cataclysmModeUnlockDay,
};

/**
 * Items that players need for a type of task. If such a task appears before the day `until`, the rewards of earlier
 * tasks must include enough of them.
 */
const SUPPLIES: Partial<Record<TaskType, [prizes: readonly Item[], until: number]>> = {
  recruit: [['talkPhone'], 10],
  study: [['institutePower'], 20],
  chip: [['randomSlug_white', 'randomSlug_green', 'randomSlug_blue'], 30],
};

/** For `oldId`, see `MainTaskRow`. */
type Step = [type: TaskType, target: number, text: string, reward: Item, n: number, oldId: number];
type RepeatedTask = [
  type: TaskType,
  target: number,
  grow: number,
  text: (n: number) => string,
  reward: Item,
  n: number,
];

/**
 * The first tasks, which teach the game. Most players complete about one a day, so each additional task would delay all
 * later rewards by a day.
 */
const LESSONS: Step[] = [
  ['treat', 1, '去医务室治疗1次', 'gem', 50, 1],
  ['day', 2, '活过第2天', 'blueKey', 2, 6],
  // This task uses the keys that the previous one pays. Without gear from the crates, day 3 is hard.
  ['crate', 2, '开物资箱2次', 'bullet', 100, 7],
  // The task before a recruiting task pays the phone that recruiting requires.
  ['levelGear', 2, '升级装备2次', 'talkPhone', 1, 2],
  ['recruit', 1, '招募1位伙伴', 'food', 100, 3],
  ['company', 1, '带上伙伴外出1次', 'bullet', 100, 4],
  ['search', 5, '翻出5份物资', 'material', 80, 5],
  ['day', 3, '活过第3天', 'gold', 2000, 8],
  ['levelHero', 2, '升级人物2次', 'food', 150, 9],
  ['wearGun', 1, '装备1把枪', 'bullet', 200, 10],
  ['shoot', 20, '用枪击杀20只丧尸', 'talkPhone', 1, 13],
  ['recruit', 1, '再招募1位伙伴', 'purpleKey', 1, 16],
  ['day', 5, '活过第5天', 'gem', 60, 11],
  ['cook', 1, '派1位伙伴去做饭', 'food', 200, 12],
  ['buy', 1, '去商店花点小钱', 'gold', 3000, 14],
  ['day', 8, '活过第8天', 'randomBlueWeapon', 1, 19],
  ['bandage', 1, '战斗中用绷带1次', 'bandage', 10, 15],
  ['day', 10, '活过第10天', 'talkPhone', 2, 22],
  ['crate', 3, '开物资箱3次', 'randomGreenWeapon', 2, 17],
  ['day', 12, '活过第12天', 'institutePower', 20, 25],
  ['study', 3, '研究丧尸卡牌3次', 'instituteCore', 5, 26],
  ['levelHero', 2, '升级人物2次', 'moneyBox3', 2, 23],
  ['day', 15, '活过第15天', 'goldKey', 2, 28],
  ['merge', 1, '三合一，合成1次', 'material', 200, 18],
  ['challenge', 1, '参加每日挑战1次', 'rSuiPianBox', 5, 29],
  ['search', 25, '翻出25份物资', 'material', 300, 27],
  ['day', 18, '活过第18天', 'talkPhone', 1, 31],
  // This reward contains a chip for the chip task below.
  ['levelGear', 5, '升级装备5次', 'randomSlug_green', 2, 20],
  ['day', 20, '活过第20天', 'propPurpleKey', 2, 33],
  ['chip', 1, '装上1枚芯片', 'gem', 80, 21],
  ['endless', 1, '打1次无尽防守', 'randomSlug_blue', 1, 34],
  ['day', 24, '活过第24天', 'selectEpic', 1, 36],
];

/** Tasks that introduce modes soon after they unlock. The key is the day that the previous task requires. */
const LATER_LESSONS: Partial<Record<number, Step[]>> = {
  48: [['hard', 1, '闯1次困难模式', 'purpleKey', 2, 42]],
  54: [
    ['trial', 1, '会会Boss试炼的老板', 'propUpLevelItem', 50, 47],
    ['cataclysm', 1, '闯1次灾变区', 'goldKey', 1, 48],
  ],
};

/**
 * Tasks that appear in rotation between the tasks to reach a certain day. Each takes at most two or three days of usual
 * play. `grow` is added to the target in each round.
 */
const REPEATED_TASKS: RepeatedTask[] = [
  ['levelGear', 8, 2, (n) => `升级装备${n}次`, 'moneyBox3', 1],
  ['crate', 5, 1, (n) => `开物资箱${n}次`, 'purpleKey', 1],
  ['levelHero', 2, 0, (n) => `升级人物${n}次`, 'moneyBox3', 1],
  ['search', 40, 5, (n) => `翻出${n}份物资`, 'material', 800],
  ['recruit', 1, 0, (n) => `招募伙伴${n}次`, 'rSuiPianBox', 5],
  ['merge', 2, 0, (n) => `合成${n}次`, 'randomBlueWeapon', 1],
  ['buy', 2, 0, (n) => `商店购物${n}次`, 'gem', 100],
  ['endless', 2, 0, (n) => `无尽防守${n}次`, 'propPurpleKey', 2],
  // A series of research draws counts as one, regardless of its length.
  ['study', 2, 0, (n) => `研究卡牌${n}次`, 'instituteCore', 8],
  ['hard', 3, 0, (n) => `困难模式${n}次`, 'crystalGachaPoint', 40],
];

const DAY_REWARDS: [Item, number][] = [
  ['moneyBox3', 1],
  ['talkPhone', 1],
  ['gem', 150],
  ['goldKey', 1],
  ['moneyBox3', 2],
];

/**
 * On these days, players can choose a piece of gold gear. Three identical pieces merge into a red one. The day task
 * before each of these days is left out, so that the gold gear is shown as the goal for longer.
 */
const GOLD_GEAR_DAYS = [48, 72, 96, 120, 132];
/**
 * Whether the task to reach this day pays gold gear. From day 150 on, every twelfth day does, and from day 171 on every
 * sixth.
 */
const isLateGoldGearDay = (day: number): boolean => day >= 150 && (day % 12 === 6 || day > 170);
/**
 * From day 210 on, every second piece of gold gear is a masterpiece. Three identical masterpieces merge into a red one.
 */
const isMasterpieceDay = (day: number): boolean => day >= 210 && day % 12 === 6;
const GOLD_TEXT = (day: number): string => `活过第${day}天，任选金色装备`;

/**
 * Rewards for reaching the last days of chapters 2, 3 and so on. Five exchange tickets are enough for all five pets.
 */
const CHAPTER_REWARDS: Item[] = [
  'selectZhiZhen',
  'selectLegend',
  'selectLegend',
  'seletJinSEZhizhen',
  'selectLegend',
  'exchangeTicket',
  'selectLegend',
  'seletJinSEZhizhen',
  'exchangeTicket',
  'selectLegend',
  'seletJinSEZhizhen',
  'exchangeTicket',
  'selectLegend',
  'seletJinSEZhizhen',
  'exchangeTicket',
  'selectLegend',
  'seletJinSEZhizhen',
  'exchangeTicket',
];

const DAYS_BETWEEN_GOALS = 6;

/** The `oldId` of the task to reach `day`. */
const oldGoalPlace = (day: number): number => 37 + (day - 30) / 3 + (day > 42 ? 1 : 0) + (day > 54 ? 2 : 0);

function buildChain(): Step[] {
  const steps = [...LESSONS];
  let errand = 0;
  CHAPTER_DAYS.slice(1).forEach(([first, last], chapter) => {
    for (let day = first + DAYS_BETWEEN_GOALS - 1; day <= last; day += DAYS_BETWEEN_GOALS) {
      if (GOLD_GEAR_DAYS.includes(day + DAYS_BETWEEN_GOALS)) continue;
      const isGold = GOLD_GEAR_DAYS.includes(day) || (day !== last && isLateGoldGearDay(day));
      const [reward, n]: [Item, number] = isGold
        ? [isMasterpieceDay(day) ? 'seletJinSEZhizhen' : 'selectLegend', 1]
        : day === last
          ? [CHAPTER_REWARDS[chapter], 1]
          : DAY_REWARDS[((day - first + 1) / DAYS_BETWEEN_GOALS - 1) % DAY_REWARDS.length];
      const goal = isGold ? GOLD_TEXT(day) : `活过第${day}天`;
      const oldId = GOLD_GEAR_DAYS.includes(day) ? 0 : oldGoalPlace(day);
      steps.push(['day', day, goal, reward, n, oldId], ...(LATER_LESSONS[day] ?? []));
      if (day === last && chapter === CHAPTER_DAYS.length - 2) break;
      const open = REPEATED_TASKS.filter(([type]) => (FIRST_DAY[type] ?? 0) <= day);
      const [type, target, grow, text, gift, m] = open[errand++ % open.length];
      const times = target + grow * Math.floor(errand / REPEATED_TASKS.length);
      const next = day + (GOLD_GEAR_DAYS.includes(day + 2 * DAYS_BETWEEN_GOALS) ? 2 : 1) * DAYS_BETWEEN_GOALS;
      steps.push([type, times, text(times), gift, m, oldGoalPlace(next) - 1]);
    }
  });
  return steps;
}

const steps = buildChain();
const rows: Record<number, MainTaskRow> = Object.fromEntries(
  steps.map(([type, taskTarget, des, reward, num, oldId], i) => [
    i + 1,
    {
      id: i + 1,
      type: TASK_TYPES[type],
      taskTarget,
      isLock: 1,
      des,
      rewardId: ITEM[reward],
      num,
      rewardType: 0,
      oldId,
    },
  ]),
);

/** The earliest day on which players can reach a task. */
const dayOfStep = (id: number): number =>
  Math.max(1, ...steps.slice(0, id - 1).flatMap(([type, target]) => (type === 'day' ? [target + 1] : [])));

/** Whether the rewards of earlier tasks provide enough items for this task and all earlier ones of its type. */
function isSupplied(id: number, [prizes]: [readonly Item[], number]): boolean {
  const [type] = steps[id - 1];
  const paid = steps.slice(0, id - 1).reduce((sum, [, , , prize, n]) => sum + (prizes.includes(prize) ? n : 0), 0);
  return paid >= steps.slice(0, id).reduce((sum, [one, target]) => sum + (one === type ? target : 0), 0);
}

const MAX_LETTERS = 14;

export const mainTaskTable: Table = table('gameCfg_taskInfo', rows, (row, check, id) => {
  const [type] = steps[id - 1];
  check.reward(`7_${row.rewardId}_${row.num}`, 'gameCfg_taskInfo');
  check.assert(row.des.length <= MAX_LETTERS, `"${row.des}" is too long for the task bar`);
  check.assert(
    dayOfStep(id) >= (FIRST_DAY[type] ?? 0),
    `requires "${type}" on day ${dayOfStep(id)}, before it is unlocked`,
  );
  const needs = SUPPLIES[type];
  if (needs && dayOfStep(id) < needs[1])
    check.assert(isSupplied(id, needs), `requires "${type}", but earlier tasks don't give enough ${needs[0][0]}`);
  if (type === 'day') check.assert(row.taskTarget >= dayOfStep(id), 'requires a day that is already over');
  if (id === 1) check.assert(type === 'treat' && row.taskTarget === 1, 'the first task must be a single treatment');
});
