import { defines } from '../../src/configs';
import { chapterOf, CHAPTERS, gold } from '../curve';
import { minutes } from '../said';
import { table } from '../table';
import { CHIPS, chipId } from './chips';
import { codeReward, gearCodes } from './codes';
import { propsOf } from './props';
import { cards } from '../zombies/cards';

export interface ItemRow {
  name: string;
  /** 1 grey to 7 cyan. */
  quality: number;
  intro: string;
  gradeNum?: string[] | number[];
}

/** Loot comes in grades, one for each chapter: what a container holds there, from least to most. */
const grades = (least: (day: number) => number): string[] =>
  CHAPTERS.map(([first, last]) => {
    const n = Math.max(1, Math.round(least((first + last) / 2)));
    return `${n}_${Math.max(n + 1, Math.round(n * 1.8))}`;
  });
const few = (n: number): string[] => CHAPTERS.map(([first]) => `1_${Math.max(1, Math.min(n, chapterOf(first)))}`);

const LOOT: Record<number, string[]> = {
  1: grades((day) => 8 + day / 80),
  2: grades((day) => gold(day) * 0.0006 + 3),
  3: grades((day) => 12 + day / 40),
  4: grades((day) => gold(day) * 0.01),
  5: few(4),
  6: few(1),
  7: few(1),
  8: few(1),
  9: few(1),
  10: few(1),
  12: few(2),
};

const redChips = CHIPS.map((_, family) => chipId(family, 6));
const redCards = Object.values(cards)
  .filter((c) => c.quality === 4)
  .map((c) => c.id);

/** What boxes draw from or let choose; gear by its code. */
const BOXES: Record<number, string[] | number[]> = {
  16: [70, 25, 5],
  17: [70, 30],
  20: [70, 30],
  22: gearCodes(4, 0),
  23: gearCodes(5, 0),
  26: gearCodes(4, 1),
  34: gearCodes(5, 1),
  40: gearCodes(5, 0),
  43: gearCodes(4, 2),
  65: redChips,
  66: propsOf(3),
  67: redCards,
  76: gearCodes(4, 2),
  77: gearCodes(5, 3),
};

const ITEMS: Record<number, [name: string, quality: number, intro: string]> = {
  1: ['食物', 2, '罐头、挂面、半包饼干。治伤也靠它。'],
  2: ['材料', 3, '木板和螺丝。造房子、修装备都要。'],
  3: ['子弹', 2, '省着点用，枪比你能吃。'],
  4: ['金钱', 5, '奇怪，大家居然还认这个。每日挑战和交易所来得最快。'],
  5: ['钻石', 5, '从前戴在手上，现在捧在手里。'],
  6: ['蓝色钥匙', 3, '打开普通物资箱。'],
  7: ['对讲电话', 4, '喂？有人吗？有人的话，请来营地。'],
  8: ['紫色钥匙', 4, '打开军用物资箱。'],
  9: ['金色钥匙', 5, '打开超级物资箱和至臻物资箱。'],
  10: ['绷带', 2, '吹一吹，缠一缠，又是一条好汉。'],
  11: ['勋章', 5, '活过今天的证明。'],
  12: ['燃料', 3, '出门一趟要五桶，回家不要钱。'],
  13: ['零钱袋', 3, '打开得到金钱，日子越久越多。'],
  14: ['公文包', 4, '打开得到不少金钱，日子越久越多。'],
  15: ['保险箱', 5, '打开得到大量金钱，日子越久越多。'],
  16: ['人物碎片', 4, '随机一位伙伴的碎片。拼齐了，人就来了。'],
  17: ['普通装备箱', 2, '随机白色或绿色装备。'],
  18: ['绿色装备箱', 2, '随机绿色装备。'],
  19: ['白色装备箱', 1, '随机白色装备。'],
  20: ['普通芯片盒', 2, '随机白色或绿色芯片。'],
  21: ['紫色芯片盒', 4, '随机紫色芯片。'],
  22: ['史诗自选箱', 4, '任选一件史诗装备。慢慢挑，不急。'],
  23: ['传说自选箱', 5, '任选一件传说装备。'],
  24: ['庆典抽奖券', 4, '庆典上用的抽奖券。不许撕角。'],
  25: ['狂欢奖杯', 5, '狂欢节的奖杯，攒够了换大奖。'],
  26: ['至臻史诗自选箱', 4, '任选一件至臻史诗装备。'],
  27: ['蓝色装备箱', 3, '随机蓝色装备。'],
  28: ['紫色装备箱', 4, '随机紫色装备。'],
  29: ['白色芯片盒', 1, '随机白色芯片。'],
  30: ['绿色芯片盒', 2, '随机绿色芯片。'],
  31: ['蓝色芯片盒', 3, '随机蓝色芯片。'],
  32: ['罐子钥匙', 4, '罐子没有锁，但规矩是规矩。'],
  33: ['锤子', 3, '砸罐子专用。岁岁平安。'],
  34: ['至臻传说自选箱', 5, '任选一件至臻传说装备。'],
  35: ['剪纸', 4, '丧尸身上掉的。谁家窗花，还没来得及贴。'],
  36: ['星币', 3, '转盘只认它，一枚转一次。'],
  37: ['转盘之星', 5, '转盘商店只收这个。'],
  38: ['至臻紫装箱', 4, '随机至臻史诗装备。'],
  39: ['兑换券', 5, '到柜台前，想要什么换什么。'],
  40: ['金色装备箱', 5, '随机金色装备。'],
  41: ['巅峰积分', 4, '排行榜认分不认人。'],
  42: ['金色人物碎片', 5, '随机SSR伙伴的碎片。'],
  43: ['强化紫装箱', 4, '随机强化史诗装备。'],
  44: ['研究所血清', 3, `研究所的动力，每${minutes(defines.recoverPowerTime2)}滴一滴。`],
  45: ['研究所核心', 5, '升级研究所用的，发烫。主线、周常宝箱和丧尸卡通行证里有。'],
  46: ['丧尸基因', 4, '升级丧尸卡牌的样本，别舔手指。研究所和灾变区里有。'],
  47: ['突破徽章', 4, '伙伴突破时别上一枚。Boss试炼和灾变区宝箱里有。'],
  48: ['进阶手册', 5, '五十级以后升级要用。Boss试炼和灾变区里有。'],
  49: ['福袋钥匙', 4, '拧一下，福气就掉出来了。'],
  50: ['福袋紫币', 4, '在福袋商店换东西。'],
  51: ['福袋金币', 5, '在福袋商店换好东西。'],
  53: ['盲盒券', 4, '拆之前，什么都有可能。'],
  54: ['道具零件', 3, '升级战斗道具用，总会多出来一颗。灾变区和道具通行证里有。'],
  55: ['紫色道具钥匙', 4, '抽取战斗道具。主线和无尽防守里有。'],
  56: ['金色道具钥匙', 5, '抽取更好的战斗道具。紫色道具箱抽够次数必得。'],
  57: ['研究剂', 3, '淬炼用，颜色不代表味道。主线、每日挑战和断桥防守里有。'],
  58: ['控制剂', 5, '锁住想留下的词条。断桥防守的阶段宝箱里有。'],
  59: ['竞技点', 4, '在竞技商店换东西。赢了多，输了也有。'],
  60: ['庆典兑换券', 5, '庆典的柜台，只收这一张。'],
  61: ['福袋积分', 3, '沾来的福气，够数就有奖。'],
  62: ['福袋钥匙', 4, '开年第一把好运。'],
  63: ['福袋紫币', 4, '在福袋商店换东西。'],
  64: ['福袋金币', 5, '在福袋商店换好东西。'],
  65: ['红色芯片自选盒', 6, '任选一块红色芯片。'],
  66: ['红色道具自选箱', 6, '任选一件红色战斗道具。'],
  67: ['红色卡牌自选包', 6, '任选一张红色丧尸卡牌。'],
  68: ['盲盒紫币', 4, '在盲盒商店换东西。'],
  69: ['盲盒金币', 5, '在盲盒商店换好东西。'],
  70: ['庆典银币', 3, '在庆典商店换东西。'],
  71: ['庆典金币', 5, '在庆典商店换好东西。'],
  72: ['盲盒积分', 3, '拆盒子攒下的，够数就有奖。'],
  73: ['庆典积分', 3, '热闹的凭证，够数就有奖。'],
  74: ['转盘积分', 3, '转盘转过的路，够数就有奖。'],
  75: ['晶块券', 4, '抽取一枚晶块。主线和周常宝箱里有。'],
  76: ['强化史诗自选箱', 4, '任选一件强化史诗装备。'],
  77: ['强化至臻自选箱', 5, '任选一件强化至臻装备。'],
  78: ['代金券', 5, '当钱花，不找零。'],
};

/** Cells of the camp and the lab show these in a fixed frame. */
const FIXED_QUALITY: Record<number, number> = { 2: 3, 4: 3, 57: 3, 16: 4, 46: 4 };
const GEAR_BOXES = [22, 23, 26, 34, 40, 43, 76, 77];
const CHOICES: Record<number, string> = {
  65: 'gameCfg_slugInfo',
  66: 'gameCfg_propInfo',
  67: 'gameCfg_cardInfo',
};

export const itemInfo = table<ItemRow>(
  'gameCfg_itemInfo',
  Object.fromEntries(
    Object.entries(ITEMS).map(([id, [name, quality, intro]]) => {
      const gradeNum = LOOT[Number(id)] ?? BOXES[Number(id)];
      return [id, { name, quality: FIXED_QUALITY[Number(id)] ?? quality, intro, ...(gradeNum ? { gradeNum } : {}) }];
    }),
  ),
  (row, at, id) => {
    // Everything that can be a price or a reward is looked up here; 52 is a score and only a picture.
    if (id === 1) for (let n = 1; n <= 78; n++) if (n !== 52) at.row('gameCfg_itemInfo', n);
    at.picture('async', `item/img_item_${id}`);
    at.picture('async', `ui_frame/frame_${row.quality}`);
    if (GEAR_BOXES.includes(id)) for (const code of row.gradeNum ?? []) at.reward(codeReward(String(code)));
    if (CHOICES[id]) for (const choice of row.gradeNum ?? []) at.row(CHOICES[id], choice);
    at.that(row.gradeNum === undefined || row.gradeNum.length > 0, 'an empty box');
  },
);
