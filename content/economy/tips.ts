/**
 * Tips on the loading screen between the camp and the street. They must be short, because each is shown for two
 * seconds.
 */
import { defines } from '../../src/configs';
import { minutesText, chineseNumber } from '../chinese';
import type { Table } from '../table';
import { table } from '../table';
import { campBuildInfo } from '../world/camp-buildings';

/**
 * One row of the tip table. `content` is the finished text with its numbers already filled in,
 * since the templates are evaluated once, when the module loads.
 */
export interface TipRow {
  readonly content: string;
  /** The first game day on which the tip is shown. Before that, players don't know its subject yet. */
  readonly fromDay: number;
}

/**
 * Tips quote these balance values instead of repeating them, so a changed value rewrites the text,
 * and the new text must still fit the length limit. Shares are scaled before they are spelled out:
 * `treatHpCost` times 100 for percent, `killRatioTarget` times 10 for tenths.
 */
const { gachaMaxReward, recoverPowerTime, recoverPowerTime2, refreshShopTime, roleGachaMaxReward, treatHpCost } =
  defines;

/**
 * The `!` only satisfies the type checker. If row 8 had no unlock day, the lab's tips would get an
 * undefined `fromDay`.
 */
const labDay = campBuildInfo.rows[8].unLockDay!;

/**
 * These tips all get `fromDay` 1. Position decides the row id, so an entry inserted here shifts
 * the ids of all tips after it, including the later ones.
 */
const TIPS = [
  '停下脚步，才会自动攻击。',
  `街上倒下${chineseNumber(defines.killRatioTarget * 10)}成，出口就开。`,
  '首领不倒，出口不开。',
  '子弹打光，全队改近战。刀不用装弹。',
  `一份食物，治百分之${chineseNumber(treatHpCost * 100)}的伤。`,
  `燃料${minutesText(recoverPowerTime)}回一点，睡觉也算。`,
  '燃料满了就不再涨，该出门了。',
  '工坊夜里也开工，仓库有上限。',
  '派伙伴去工坊干活，产量会涨。',
  `普通物资箱开${chineseNumber(gachaMaxReward[0])}次，必有绿色装备。`,
  `军用物资箱开${chineseNumber(gachaMaxReward[1])}次，必有蓝色装备。`,
  `超级物资箱开${chineseNumber(gachaMaxReward[2])}次，必有紫色装备。`,
  '紫装开超级箱，金装开至臻箱。',
  `招募${chineseNumber(roleGachaMaxReward)}次之内，总会来一位高手。`,
  '三件一样的，合成一件更好的。',
  '合成会退还升级花费，放心升。',
  '地上画圈的时候，别站在圈里。',
  '绿色的雾，不是晨雾。',
  '会爆炸的那只，让它在远处爆炸。',
  '进屋先翻柜子，再看风景。',
  `商店每${minutesText(refreshShopTime)}换一次货。`,
  '商店每天送一份钻石，不问来历。',
  '今日活跃满一百，五个宝箱全开。',
  '周任务每周一重开。周一总得有点盼头。',
  '绷带留给首领。别的丧尸，退着打就是了。',
  '绷带用完了？药柜里翻，商店里买。',
  '重复的伙伴也变碎片。别问怎么变的。',
  '等级升不动了，就去突破一下。',
  '星级越高，同样的等级越能打。',
  '霰弹枪站近了打，狙击枪站远了打。',
  '倒下的伙伴会离队，治好了自己归队。',
  '夜里营地会来客人。他们不按门铃。',
  '夜里伙伴守着屋子，院子归主角。',
  '通行证靠烧燃料升级，出门就有分。',
  '巷口的面馆还亮着灯，没人敢去结账。',
  '二十三路不来了，站牌还在等。',
  '公园的喷泉准点开，没人来看。',
  '以前最怕周一，现在有点想它。',
  '楼下的猫还在，它好像没发现。',
  '红绿灯还亮着，老街坊还看两眼。',
  '便利店的“欢迎光临”，见谁都喊。',
  '灯留着，是为了让你认得路。',
];

/** Tips by the day on which their subject unlocks. */
const LATER_TIPS: readonly (readonly [fromDay: number, ...tips: string[]])[] = [
  [
    labDay,
    `血清${minutesText(recoverPowerTime2)}回一管，放着会满。`,
    '研究所升级以后，好卡来得更勤。',
    '重复的卡牌会变碎片，没有白抽的。',
  ],
  [defines.challengeUnLockDay, '每日挑战杀满五百，往后可以扫荡。'],
  [
    defines.endLessModeUnLockDay,
    '同类芯片只能装一枚，它们会吵架。',
    `无尽防守每过${chineseNumber(defines.endLessSkillNum)}波，学一样新本事。`,
    '无尽防守没有终点，只有晚饭时间。',
  ],
  [defines.hardModUnLockDay, '困难模式的丧尸更硬，口袋也更深。'],
  [
    defines.cataclysmModeUnlockDay,
    '闯灾变区，先看天气再出门。',
    '灾变区下雨，自己人都慢半拍。',
    '灾变区血月，对面心情特别好。',
    '灾变区起雾，子弹会打偏，别怪枪。',
  ],
  [defines.bossTestModeUnlockDay, 'Boss试炼比的是伤害，不是输赢。', '试炼场的老板，每半分钟更气一点。'],
  [defines.brokenBrigdemModeUnlockDay, '断桥每过十关，得一个阶段宝箱。'],
];

/**
 * Compared with the string's `length`, so a Chinese character, a punctuation mark and a Latin
 * letter count as one each. '停下脚步，才会自动攻击。' has 12.
 */
const MAX_LETTERS = 20;

/**
 * Putting 1 in front of `TIPS` gives it the shape of a `LATER_TIPS` group, so both flatten in the
 * same way. Ids run from 1 in listed order, not by day: the 42 common tips take 1 to 42, and the
 * first lab tip gets 43.
 */
export const tipTable: Table = table(
  'gameCfg_crossTipsInfo',
  Object.fromEntries(
    [[1, ...TIPS] as const, ...LATER_TIPS]
      .flatMap(([fromDay, ...tips]) => tips.map((content) => ({ content, fromDay })))
      .map((row, i) => [i + 1, row]),
  ),
  (row, check) => check.assert(row.content.length <= MAX_LETTERS, 'is too long to read in two seconds'),
);
