/*
 * Builds the help texts for passes, the lab and the gift route, and the warnings before a loss.
 * Limits, days and prices are inserted from the configuration and the hub's constants when the
 * module loads, so the texts follow those values. `pass` adds the lines that the passes have in
 * common.
 */
import { PASS_BOSS_ATTEMPTS, PASSES, passKind, RESEARCH_DAYS, type PassKind } from '../../../center/hub/passes';
import { PASS_EXTRA_SERUM } from '../../../center/hub/resources';
import { defines, enums, type EnumValue } from '../../../configs';

const { costInstitutePower, materialUnLockDay, maxInstitutePower, propPassCehckUnLockDay, recoverPowerTime2 } = defines;
const { labPage, warning } = enums;

/** Returns the rules of any pass except the battle pass. */
const pass = (kind: PassKind, points: string, bonus = ''): string => `${points}
- 积分够了就升级，每一级都有免费奖励。
- 购买通行证后，积分翻倍，还能领取每一级的高级奖励，已经到达的等级也算。${bonus}
- 每${PASSES[kind].periodDays}天一期。升到最高级并领完奖励后，从下一期起重新开始；没有完成的会一直保留。`;

/** The battle pass, followed by the passes for zombie cards, breakthroughs, materials and battle props. */
export const passes: readonly string[] = [
  `# 通行证特权
1、在活动期间内，消耗体力获得积分，达到指定的积分提升等级获得各种奖励
2、开通通行证后获得的积分翻倍
3.购买超级通行证后获得限定头像框，重复购买转化为${defines.gemsForOwnedFrame}钻石。`,
  pass(
    passKind.zombCard,
    '在研究所每消耗1份血清，获得1点积分。',
    `\n- 购买后，血清上限增加${PASS_EXTRA_SERUM}，并获得${RESEARCH_DAYS}天自动研究时间。`,
  ),
  pass(
    passKind.heroBreakthrough,
    `Boss试炼每打出一次成绩，或扫荡一次，获得${defines.trialPoints}点积分。`,
    `\n- 购买后，Boss试炼每轮多${PASS_BOSS_ATTEMPTS}次机会。`,
  ),
  pass(passKind.material, `从第${materialUnLockDay}天起，每击杀1只丧尸，获得1点积分。被召唤来的不算。`),
  pass(passKind.prop, `从第${propPassCehckUnLockDay}天起，每抽取1次战斗道具，获得1点积分。`),
];

/**
 * `recoverPowerTime2` is in milliseconds, so a value of 300,000 reads as 5 minutes. The raised
 * serum limit is a sum: 30 with 10 extra would read as 40.
 */
export const lab: Readonly<Record<EnumValue<'labPage'>, string>> = {
  [labPage.research]: `每次研究消耗${costInstitutePower}份血清，得到一张丧尸卡牌或一些丧尸基因。
- 已经拥有的卡牌会变成碎片。
- 血清每${recoverPowerTime2 / 60_000}分钟恢复1份，最多恢复到${maxInstitutePower}份；购买丧尸卡通行证后为${maxInstitutePower + PASS_EXTRA_SERUM}份。
- 每天的研究次数有上限，第二天重新计算。
- 自动研究会一直进行到血清用完，离开研究所也不会停。结果会在下次进来时一起给你。`,
  [labPage.levels]: `研究所等级越高，越容易得到稀有的卡牌，研究也越快。
- 升级需要研究所核心，还要通关到指定的天数，并拥有指定品质的装备。
- 等级足够高之后，一直没有得到最稀有的卡牌时，研究到一定次数必定得到一张。
- 升到最高级后，丧尸卡通行证里的研究所核心会换成更多血清。`,
};

/** Warnings that are shown before the player loses something valuable. */
export const warnings: Readonly<Record<EnumValue<'warning'>, string>> = {
  [warning.goodTraits]: `没有锁定的词条里，有金色或更好的品质。
继续淬炼会把它换掉，而且找不回来。`,
  [warning.noStorage]: '这台设备现在存不下进度：可能是无痕模式，或空间已满。关闭页面后，这个账号就找不回来了。',
};

/**
 * Lines inside the template start in the first column, because indentation would become part of
 * the text and stand before the "- " that marks a list item.
 */
export const giftChain = `神秘宝藏是一条每天重新开始的奖励路线。
- 奖励要从第一格开始，按顺序领取。
- 免费的格子点一下就能领取。
- 标有价格的格子要先购买。领取之后，后面的免费格子也会打开。
- 每天零点路线重新开始。买了还没领的那一格，会在第二天补发给你。`;
