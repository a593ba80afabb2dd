/**
 * The one task that always stands in the camp. It teaches the game in its order, one thing at a time, and then keeps a
 * goal in sight: a day to reach, and something to do on the way there.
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
  /** 1 = part of the chain. */
  isLock: number;
  des: string;
  rewardId: number;
  num: number;
  rewardType: number;
  /**
   * The place that its prize had in the chain of the first edition; 0 for what nobody was paid there. Who is in the middle of
   * that chain goes on where this one pays what he hasn't had (`src/center/hub/migrations.ts`).
   */
  was: number;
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

/** First day of what isn't there from the start. */
const OPENS: Partial<Record<TaskType, number>> = {
  // Three alike lie in everybody's bag by then.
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

/** What a task uses up, and the day from which on everybody finds that elsewhere: until then earlier prizes bring it. */
const NEEDS: Partial<Record<TaskType, [prizes: readonly Item[], until: number]>> = {
  recruit: [['talkPhone'], 10],
  study: [['institutePower'], 20],
  chip: [['randomSlug_white', 'randomSlug_green', 'randomSlug_blue'], 30],
};

/** `was`: its place in the first edition's chain, see `MainTaskRow`. */
type Step = [type: TaskType, target: number, text: string, reward: Item, n: number, was: number];
type Errand = [type: TaskType, target: number, grow: number, text: (n: number) => string, reward: Item, n: number];

/**
 * By hand as long as there is something new to show. One a day is as many as most people do: more of them, and the prizes of
 * later days would come late.
 */
const LESSONS: Step[] = [
  ['treat', 1, '去医务室治疗1次', 'gem', 50, 1],
  ['day', 2, '活过第2天', 'blueKey', 2, 6],
  // The second day pays three keys, and the third is hard for whoever doesn't use them.
  ['crate', 2, '开物资箱2次', 'bullet', 100, 7],
  // Who is to recruit somebody has just got a ticket for it.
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
  ['levelHero', 3, '升级人物3次', 'moneyBox3', 2, 23],
  ['day', 15, '活过第15天', 'goldKey', 2, 28],
  ['merge', 1, '三合一，合成1次', 'material', 200, 18],
  ['challenge', 1, '参加每日挑战1次', 'rSuiPianBox', 5, 29],
  ['search', 25, '翻出25份物资', 'material', 300, 27],
  ['day', 18, '活过第18天', 'talkPhone', 1, 31],
  // Who is to put on a chip has just got some.
  ['levelGear', 5, '升级装备5次', 'randomSlug_green', 2, 20],
  ['day', 20, '活过第20天', 'propPurpleKey', 2, 33],
  ['chip', 1, '装上1枚芯片', 'gem', 80, 21],
  ['endless', 1, '打1次无尽防守', 'randomSlug_blue', 1, 34],
  ['day', 24, '活过第24天', 'selectEpic', 1, 36],
];

/** New modes get their lesson soon after the day that opens them. */
const LATER_LESSONS: Partial<Record<number, Step[]>> = {
  48: [['hard', 1, '闯1次困难模式', 'purpleKey', 2, 42]],
  54: [
    ['trial', 1, '会会Boss试炼的老板', 'propUpLevelItem', 50, 47],
    ['cataclysm', 1, '闯1次灾变区', 'goldKey', 1, 48],
  ],
};

/**
 * Things to do on the way to the next day, none of them more than two or three evenings as everybody spends them: whoever
 * just plays is never late for a day's prize. `grow` is what each round asks for on top.
 */
const ERRANDS: Errand[] = [
  ['levelGear', 8, 2, (n) => `升级装备${n}次`, 'moneyBox3', 1],
  ['crate', 5, 1, (n) => `开物资箱${n}次`, 'purpleKey', 1],
  ['levelHero', 2, 0, (n) => `升级人物${n}次`, 'moneyBox3', 1],
  ['search', 40, 5, (n) => `翻出${n}份物资`, 'material', 800],
  ['recruit', 1, 0, (n) => `招募伙伴${n}次`, 'rSuiPianBox', 5],
  ['merge', 2, 0, (n) => `合成${n}次`, 'randomBlueWeapon', 1],
  ['buy', 3, 0, (n) => `商店购物${n}次`, 'gem', 100],
  ['endless', 2, 0, (n) => `无尽防守${n}次`, 'propPurpleKey', 2],
  // However long one lasts, it counts once.
  ['study', 3, 0, (n) => `研究卡牌${n}次`, 'instituteCore', 8],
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
 * Days worth looking forward to: gold gear of one's own choice. Three alike merge into a red one, so whoever wants one
 * weapon above all can work towards it. The goal before such a day is left out: this one stands in sight for longer.
 */
const GOLD_DAYS = [48, 72, 96, 120, 132];
/** From here on one waits every twelve days, and soon every six: levels of red gear take what a day pays by then. */
const isLateGold = (day: number): boolean => day >= 150 && (day % 12 === 6 || day > 170);
const GOLD_TEXT = (day: number): string => `活过第${day}天，任选传说装备`;

/** Who closes chapter 2, 3 … gets something to keep. Five tickets bring all five companions home without paying. */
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

/** Days between two goals. */
const STRIDE = 6;

/** Where the first edition's chain had the goal of a day. Three lessons stood between the later ones. */
const wasGoal = (day: number): number => 37 + (day - 30) / 3 + (day > 42 ? 1 : 0) + (day > 54 ? 2 : 0);

function chain(): Step[] {
  const steps = [...LESSONS];
  let errand = 0;
  CHAPTER_DAYS.slice(1).forEach(([first, last], chapter) => {
    for (let day = first + STRIDE - 1; day <= last; day += STRIDE) {
      if (GOLD_DAYS.includes(day + STRIDE)) continue;
      const isGold = GOLD_DAYS.includes(day) || (day !== last && isLateGold(day));
      const [reward, n]: [Item, number] = isGold
        ? ['selectLegend', 1]
        : day === last
          ? [CHAPTER_REWARDS[chapter], 1]
          : DAY_REWARDS[((day - first + 1) / STRIDE - 1) % DAY_REWARDS.length];
      const goal = isGold ? GOLD_TEXT(day) : `活过第${day}天`;
      const was = GOLD_DAYS.includes(day) ? 0 : wasGoal(day);
      steps.push(['day', day, goal, reward, n, was], ...(LATER_LESSONS[day] ?? []));
      if (day === last && chapter === CHAPTER_DAYS.length - 2) break;
      const open = ERRANDS.filter(([type]) => (OPENS[type] ?? 0) <= day);
      const [type, target, grow, text, gift, m] = open[errand++ % open.length];
      const times = target + grow * Math.floor(errand / ERRANDS.length);
      const next = day + (GOLD_DAYS.includes(day + 2 * STRIDE) ? 2 : 1) * STRIDE;
      steps.push([type, times, text(times), gift, m, wasGoal(next) - 1]);
    }
  });
  return steps;
}

const steps = chain();
const rows: Record<number, MainTaskRow> = Object.fromEntries(
  steps.map(([type, taskTarget, des, reward, num, was], i) => [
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
      was,
    },
  ]),
);

/** The day on which a player comes to a step: the one after the last day asked for. */
const dayAt = (id: number): number =>
  Math.max(1, ...steps.slice(0, id - 1).flatMap(([type, target]) => (type === 'day' ? [target + 1] : [])));

/** How many of these the earlier prizes have brought, and how many the tasks up to this one use. */
function isBrought(id: number, [prizes]: [readonly Item[], number]): boolean {
  const [type] = steps[id - 1];
  const paid = steps.slice(0, id - 1).reduce((sum, [, , , prize, n]) => sum + (prizes.includes(prize) ? n : 0), 0);
  return paid >= steps.slice(0, id).reduce((sum, [one, target]) => sum + (one === type ? target : 0), 0);
}

const LONGEST_TEXT = 14;

export const mainTaskTable: Table = table('gameCfg_taskInfo', rows, (row, check, id) => {
  const [type] = steps[id - 1];
  check.reward(`7_${row.rewardId}_${row.num}`, 'gameCfg_taskInfo');
  check.assert(row.des.length <= LONGEST_TEXT, `"${row.des}" is too long for the bar`);
  check.assert(dayAt(id) >= (OPENS[type] ?? 0), `asks for "${type}" on day ${dayAt(id)}, before it opens`);
  const needs = NEEDS[type];
  if (needs && dayAt(id) < needs[1])
    check.assert(isBrought(id, needs), `asks for "${type}" before there is ${needs[0][0]}`);
  if (type === 'day') check.assert(row.taskTarget >= dayAt(id), 'asks for a day that is over');
  if (id === 1) check.assert(type === 'treat' && row.taskTarget === 1, 'the first treatment leads to the first reward');
});
