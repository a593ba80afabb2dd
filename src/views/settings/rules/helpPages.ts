/*
 * Builds the rules for each mode and for props, refining and crystals, keyed by `rulesPage`, and
 * the separate text for the score ladder. Figures are inserted from the constants that the game
 * logic exports and from the configuration, once, when the module loads. Some figures are plain
 * text, such as the 6 people on the bridge, the 3 sets of props or the 25 squares of the crystal
 * board, and must be edited by hand if the rules change.
 */
import { ATTACK_DOUBLING_SECONDS } from '../../../center/gameMgr/sortie';
import { ROUNDS_PER_SEASON } from '../../../center/hub/ladderRecords';
import { MERGE_COUNT } from '../../../center/hub/gear';
import { BRIDGE_CHEST_INTERVAL, MAX_COMPANIONS } from '../../../center/hub/modeTeams';
import { PASS_BOSS_ATTEMPTS } from '../../../center/hub/passes';
import { LOADOUT_SIZE, REFINE_SLOTS } from '../../../center/hub/props';
import { REFINE_COST, REFINE_SUCCESS_CHANCE } from '../../../center/hub/refining';
import { BOSS_DAYS, BOSS_ATTEMPTS, SPRING_ATTEMPTS, ROUND_DAYS } from '../../../center/hub/seasons';
import { defines, enums, type EnumValue } from '../../../configs';

const { costOil, crystalLevel1, crystalLevel2, crystalLevel3, gameSpeedUnLock, propStarUpNum } = defines;
/**
 * `refineLockNum` has one entry for each slot after the first. The text is right only if its
 * length is `REFINE_SLOTS` - 1: three entries would go with slots 2 to 4.
 */
const { refineLockNum, refineQualitySort, newYearBossTestDayNum, newYearbossTestIdList } = defines;
const { rulesPage } = enums;

/**
 * The position of a weight picks its colour, from white to red, so the weights must be in that
 * order and there can be no more than six. They count in thousandths: a weight of 355 reads as
 * 35.5%, which is a true chance only if all weights add up to 1000.
 */
const odds = refineQualitySort.map((weight, i) => `${'白绿蓝紫金红'[i]}色${weight / 10}%`).join('，');

/** Pages of `layer_normalRuler`. */
export const helpPages: Readonly<Record<EnumValue<'rulesPage'>, string>> = {
  [rulesPage.bossTest]: `Boss试炼每${BOSS_DAYS}天一轮，比的是对首领造成的伤害。
- 每轮有${BOSS_ATTEMPTS}次机会；开通突破通行证后，每轮多${PASS_BOSS_ATTEMPTS}次。
- 主角一定出战，最多再带${MAX_COMPANIONS}位伙伴。试炼不消耗燃料。
- 时间用完、首领倒下或主角倒下时结算，伤害越高，奖励越好。
- 首领的攻击每${ATTACK_DOUBLING_SECONDS}秒翻一倍，越早动手越好。
- 单次伤害达到第一档奖励后可以扫荡，按本轮最好成绩领奖。
- 没有造成伤害的挑战会退还次数。`,

  [rulesPage.props]: `战斗道具带上就能提升属性，星级高了还有技能。
- 一套方案最多带${LOADOUT_SIZE}件，共有3套，只有使用中的一套生效。
- 升级提高基础属性，每升1星再提高${propStarUpNum * 100}%。
- 重复抽到的道具会变成碎片，碎片用来升星。`,

  [rulesPage.refining]: `淬炼让所有人一直变强，不需要装备。
- 每个项目都有1条基础属性，最多可以开启${REFINE_SLOTS}条词条。
- 所有项目的加成同时生效。
- 点击一个项目就可以开始淬炼。
- 关闭淬炼界面后，新的加成开始生效。`,

  [rulesPage.refiningDetails]: `每次淬炼消耗${REFINE_COST}份研究剂，重新随机所有没有锁定的词条。
- 想留住的词条可以锁定。每锁定1条，淬炼时多消耗1份控制剂。
- 每次有${100 * REFINE_SUCCESS_CHANCE}%的机会提升基础属性。
- 淬炼${refineLockNum.join('、')}次，依次开启第2到第${REFINE_SLOTS}条词条。每开启1条，重新计数。
- 词条品质概率：${odds}。`,

  [rulesPage.brokenBridge]: `守桥的人不会移动，站位就是一切。
- 最多6人上阵，主角必须在场。
- 击杀足够多的丧尸就能过关；塔楼倒下则失败。
- 关卡按顺序挑战，每次消耗${costOil}点燃料，没有次数限制。
- 每通过${BRIDGE_CHEST_INTERVAL}关，获得1个阶段宝箱。
- 到达第${gameSpeedUnLock[0]}关后，可以开启2倍速。`,

  [rulesPage.duels]: `与其他幸存者的阵容交手，争夺名次。
- 先上传自己的阵容，主角必须上阵。
- 每天有${defines.pvpModeGameNum}次机会，可以挑战排在前面5名以内的对手；排在后面的可以直接扫荡。
- 双方先用枪。任何一方失去一半生命后，所有人改用近战。
- 双方的攻击每${ATTACK_DOUBLING_SECONDS}秒增强一次：先是2倍，再是8倍，越拖越凶险。
- 一个赛季有${ROUNDS_PER_SEASON}轮，每轮${ROUND_DAYS}天，结束时按段位和名次发放奖励，下一轮结束前进来领取。
- 对战得到的竞技点可以在商店兑换。`,

  [rulesPage.newYearBossTest]: `年兽的生命由所有幸存者共同消耗。
- 活动持续${newYearBossTestDayNum}天，每天有${newYearbossTestIdList.length}位首领依次登场。
- 每天有${SPRING_ATTEMPTS}次机会，主角一定出战，最多再带${MAX_COMPANIONS}位伙伴。
- 伤害越高，奖励越好。打过一次之后可以扫荡，按最好成绩再打一次。
- 首领倒下后，每个人都能领取击杀奖励。
- 活动结束时，伤害排在前100名的玩家获得排名奖励。`,

  [rulesPage.newcomersLadder]: `新人擂台只有刚加入的幸存者参加。
- 先上传自己的阵容，主角必须上阵。
- 每天有${defines.newPlayerpvpModeGameNum}次机会，可以挑战排在前面10名以内的对手；排在后面的可以直接扫荡。
- 活动结束时，前100名按名次获得奖励。`,

  [rulesPage.crystals]: `把晶块拖到5×5的晶板上，提升这位角色的属性。
- 按住列表里的晶块，稍等片刻就能拖动；把晶板上的晶块拖回列表就能取下。
- 晶块不能重叠，也不能超出晶板。
- 晶板等级等于每块晶块的品质乘以格数，再全部相加。
- 铺满25格后，属性加成翻倍；等级达到${crystalLevel1}、${crystalLevel2}、${crystalLevel3}时，还能提高最终增伤和减伤。
- 每位角色有3套方案，只有使用中的一套生效。
- ${MERGE_COUNT}块品质相同的晶块可以合成1块更好的。`,

  [rulesPage.cataclysm]: `灾变区只能一关一关向前走，过了就不能回头。
- 每次出战消耗${costOil}点燃料，最多带${MAX_COMPANIONS}位伙伴。
- 每章都限制一次出战能用的绷带和子弹。子弹用完，就只能近战。
- 出发前先看天气：雨天，自己人变慢；雾天，子弹会打偏；黑夜，丧尸又快又狠；血月，丧尸伤到主角就会恢复生命。
- 过关才能带走掉落的奖励；失败或放弃，只带得走搜到的物资。
- 每章有3个阶段宝箱，走到了就能打开。`,
};

/**
 * Kept apart from `helpPages` because another pop-up, `layer_rankRuler`, shows it as its only
 * page.
 */
export const scoreLadder = `在限时内击杀丧尸和首领，用积分争夺名次。
- 每天有${defines.rankModeGameNum}次机会，主角一定出战，最多再带${MAX_COMPANIONS}位伙伴。
- 提前击杀所有目标，剩下的时间也会换成积分。
- 段位越高，首领越强，时间换来的积分也越多。
- 参与次数达到要求，可以打开参与宝箱。
- 一个赛季有${ROUNDS_PER_SEASON}轮，每轮结束时按段位和名次发放奖励，下一轮结束前进来领取。`;
