/** The zombie cards with their pictures, texts, stats and skills. */

/** Stats ending in B, `crit` and `dodge` are percentages. `critDamage` is a fraction: 0.02 is 2%. */
export type CarriedStat =
  'mAtk' | 'lrAtk' | 'def' | 'hp' | 'mAtkB' | 'lrAtkB' | 'defB' | 'hpB' | 'crit' | 'critDamage' | 'dodge';

/**
 * What the deck states by hand about one card. `row` in cards.ts turns it into a table row and
 * derives the bonuses, upgrade costs and sort order from the quality and the two stats, so the
 * only amounts written here are those inside `skill`. The skill is a function and not a text
 * because `row` calls it once per unlock level, with 1, 2 and, from quality 1 on, 3.
 */
export interface Card {
  /** Id of the zombie in the picture. */
  zombie: number;
  /**
   * Copied unchanged into the card table.
   */
  name: string;
  /**
   * Flavour text, also copied unchanged. It quotes none of the card's numbers, so a change to
   * stats or skills needs no change here.
   */
  info: string;
  /**
   * Index into the five-entry lists of cards.ts, which is why the type allows no other numbers. It
   * decides the maximum level, the unlock levels, the upgrade costs and the size of the bonuses. A
   * card of quality 0 has 10 levels and improves its skill at levels 5 and 10, while one of
   * quality 4 has 30 levels and does so at 5, 15 and 30. A sixth quality would need an entry in
   * each of those lists.
   */
  quality: 0 | 1 | 2 | 3 | 4;
  /**
   * The stat that the card raises as long as the player owns it. While the card is carried, it also raises
   * `carriedStat`.
   */
  ownedStat: 'mAtk' | 'lrAtk' | 'def' | 'hp';
  /**
   * Decides how `byLevel` in cards.ts finds the value at level 1. Percentage stats and
   * `critDamage` take it from `VALUE_BY_QUALITY`, and the four flat stats take 2.5% of the
   * baseline player's stat. A stat added to the type needs a source in one of the two places. The
   * value then rises evenly to three times the start: `crit` at quality 2 goes from 1.2 at level 1
   * to 3.6 at level 20.
   */
  carriedStat: CarriedStat;
  /** Returns the card's skill. `skillLevel` rises at two or three of the card's levels (`UNLOCK` in cards.ts). */
  skill: (skillLevel: number) => string;
}

/**
 * Creates a skill in the format "id_sB_sG". `sB` is usually a chance and grows with the skill's level. `sG` grows only
 * if `fixed` is false. For the effect of each id, see `SKILLS` (src/center/gameTool/skillTable.ts).
 */
const skill =
  (id: string, sB: number, sG = 0, fixed = true) =>
  (skillLevel: number): string =>
    `${id}_${+(sB * skillLevel).toFixed(3)}_${+(fixed ? sG : sG * skillLevel).toFixed(3)}`;
/**
 * A skill whose whole effect is in `sG`. As `sB` is 0 at every level, `fixed` must be false, or
 * the skill would never improve. With `critDamage` and 0.05, the three skill levels give
 * "critDamage_0_0.05", "critDamage_0_0.1" and "critDamage_0_0.15". The rounding in `skill` matters
 * here, because 0.05 * 3 is slightly more than 0.15 in floating point.
 */
const flatBonus = (id: string, sG: number): Card['skill'] => skill(id, 0, sG, false);

/**
 * Keeps the entries of `CARDS` short by taking the fields by position. The order needs care: the
 * owned stat comes before the carried one, and the compiler accepts them swapped if both are flat
 * stats, such as 'mAtk' and 'hp'. Inside this function, `skill` is the parameter, a finished
 * function, and not the helper above.
 */
const card = (
  zombie: number,
  quality: Card['quality'],
  name: string,
  ownedStat: Card['ownedStat'],
  carriedStat: CarriedStat,
  skill: Card['skill'],
  info: string,
): Card => ({ zombie, name, info, quality, ownedStat, carriedStat, skill });

/**
 * The key is the card's id and also its picture number, while the first argument is the zombie's
 * id. The two agree up to card 35 and differ from 36 on: card 36 shows zombie 101, and card 41
 * shows zombie 36. Ids must stay below 100, because the sort number in cards.ts reserves 100
 * places for each quality. For example, card 4 with `skill('killAddHp', 3, 0.01)` gets
 * "killAddHp_3_0.01" at level 5 and "killAddHp_6_0.01" at level 10.
 */
export const CARDS: Record<number, Card> = {
  1: card(1, 0, '加班族', 'mAtk', 'mAtk', skill('mAtk', 1), '工牌还挂着，考勤还在打。他走到哪儿都是公司。'),
  2: card(2, 0, '买菜阿姨', 'hp', 'hp', skill('hp', 1), '一辈子没买过贵的葱。现在葱不要钱了，她也不高兴。'),
  3: card(
    3,
    0,
    '外卖骑手',
    'lrAtk',
    'dodge',
    flatBonus('dodge', 0.5),
    '电动车早没电了，他改用腿送。餐还是热的，他说。',
  ),
  4: card(4, 0, '早点摊主', 'hp', 'hpB', skill('killAddHp', 3, 0.01), '五点出摊，风雨无阻。末日那天也只晚了十分钟。'),
  5: card(5, 0, '小区保安', 'def', 'def', skill('def', 2), '以前问你找谁，现在不问了，见谁都吹哨。'),
  6: card(6, 0, '晨练大爷', 'hp', 'dodge', skill('lArmor', 15, 4), '太极打到第四十年，终于没有人能推动他。'),
  7: card(7, 0, '食堂大叔', 'hp', 'hpB', skill('hitAddHp', 2, 0.01), '炸鸡腿，炸丸子。现在他什么都炸，包括自己。'),
  8: card(8, 0, '补课老师', 'lrAtk', 'lrAtk', skill('lrAtk', 1), '“最后讲两分钟。”她总共讲了三十年。'),
  9: card(9, 0, '值班护士', 'hp', 'hp', skill('useBandage', 10, 0.3), '连上三个夜班以后，没有人看出她变了。'),
  10: card(10, 0, '快递小哥', 'mAtk', 'mAtk', skill('mDoubleHit', 3, 1), '您的包裹已送达，请开门。请开门。请开门。'),
  11: card(11, 1, '广场舞领队', 'hp', 'hpB', skill('rageBuff', 4, 0.1), '音响没电很久了，队形一步没乱。'),
  12: card(12, 1, '钢筋工老韩', 'def', 'defB', skill('atkGiddy', 2, 0.5), '这座城一半的楼是他扎的筋。他拆起来也有数。'),
  13: card(13, 0, '低头族', 'lrAtk', 'crit', flatBonus('crit', 0.5), '手机早没电了，脖子也没再抬起来。'),
  14: card(14, 1, '吃播主播', 'hp', 'hp', skill('killAddHp', 4, 0.02), '直播间还剩一个人在线。是她自己。'),
  15: card(15, 0, '看门狗旺财', 'mAtk', 'crit', skill('suckBlood', 3, 0.1), '主人让它在门口等。它等了，一直在等。'),
  16: card(
    16,
    1,
    '会说话的八哥',
    'lrAtk',
    'dodge',
    flatBonus('dodge', 0.8),
    '会说“你好”和“老板发财”。老板没发财，它还在说。',
  ),
  17: card(
    17,
    2,
    '盾牌保安',
    'def',
    'defB',
    skill('hitInjuryReduction', 6, 0.3),
    '那天他挡在最前面。后来后面没有人了。',
  ),
  18: card(
    18,
    1,
    '加油站老李',
    'lrAtk',
    'lrAtkB',
    skill('subBullet', 4, 1),
    '站内严禁烟火，说了二十年，自己先破的例。',
  ),
  19: card(19, 1, '冰棍大叔', 'def', 'defB', skill('atkGiddy', 2, 0.6), '白色的箱子，棉被盖着。老冰棍还是五毛。'),
  20: card(20, 1, '钓鱼佬', 'lrAtk', 'critDamage', flatBonus('critDamage', 0.05), '钓鱼佬永不空军。今天钓到的是你。'),
  21: card(21, 2, '化工师傅', 'hp', 'hpB', skill('thorns', 6, 0.5), '安全生产第一千八百天。牌子还挂着，没人敢翻。'),
  22: card(22, 1, '夜跑者', 'mAtk', 'dodge', skill('doubleHit', 3, 1), '配速四分三十秒。他说跑完这圈就回家。'),
  23: card(
    23,
    2,
    '魔术师',
    'lrAtk',
    'critDamage',
    skill('shrapnelB', 5, 1),
    '他把自己变没过很多次，只有这次没变回来。',
  ),
  24: card(24, 2, '婚礼司仪', 'mAtk', 'mAtkB', skill('suckBlood', 5, 0.2), '“无论生老病死。”他念过八百遍，从没当真。'),
  25: card(25, 2, '暴力分拣员', 'lrAtk', 'lrAtkB', skill('passT', 6, 1), '箱子上写着“易碎”。他觉得那是一种挑战。'),
  26: card(
    26,
    2,
    '搬家师傅',
    'hp',
    'hpB',
    skill('hitInjuryReduction', 5, 0.35),
    '六楼，没电梯，冰箱不加钱。他答应过的。',
  ),
  27: card(27, 2, '健身私教', 'mAtk', 'mAtkB', skill('killAddHp', 6, 0.03), '“最后一组。”他还在说“最后一组”。'),
  28: card(28, 1, '程序员', 'lrAtk', 'crit', skill('doubleHit', 3, 1), '在他的电脑上，一切都是正常的。'),
  29: card(29, 1, '通渠师傅', 'hp', 'hpB', skill('thorns', 5, 0.4), '城市的秘密都从他手里流过。难怪这个味道。'),
  30: card(30, 3, '末班信号员', 'lrAtk', 'lrAtkB', skill('passT', 8, 1), '换岗的人没有来，所以他还在岗。'),
  31: card(31, 3, '押运员', 'def', 'defB', skill('lrAtkNohurt', 3), '车里的钱一分没少。只是没有人来签收。'),
  32: card(32, 2, '退役巡逻犬', 'mAtk', 'crit', skill('mSecKill', 1, 1), '退休金是一袋狗粮。它没吃完，留着给搭档。'),
  33: card(33, 3, '养蜂人', 'hp', 'hpB', skill('useBandage', 15, 0.5), '蜂蜜还是甜的。这是全城唯一没坏的东西。'),
  34: card(
    34,
    3,
    '冬泳大爷',
    'def',
    'critDamage',
    skill('invincible', 1.5, 1),
    '零下十五度下水，谁劝都不听。末日也没劝动他。',
  ),
  35: card(
    35,
    3,
    '实验员小陈',
    'lrAtk',
    'critDamage',
    skill('shrapnelB', 7, 1),
    '报告写好了，发送键没有按。就差那一下。',
  ),
  36: card(101, 3, '肉铺老刘', 'mAtk', 'mAtkB', skill('mDoubleHit', 6, 1), '从不短斤少两。现在他觉得你超重了。'),
  37: card(
    102,
    4,
    '物业经理',
    'hp',
    'hpB',
    skill('invincible', 2, 1.5),
    '电梯坏了三年，他说下周修。电梯现在真的不重要了。',
  ),
  38: card(113, 4, '戏台霸王', 'mAtk', 'mAtkB', skill('rageBuff', 8, 0.25), '台下没有人，戏还是要唱完的。'),
  39: card(
    116,
    4,
    '被放生的鳄鱼',
    'def',
    'critDamage',
    skill('suckBlood', 8, 0.3),
    '买它的人许了愿：愿它一生平安。很灵。',
  ),
  40: card(119, 4, '零号病人', 'lrAtk', 'lrAtkB', skill('doubleHit', 8, 1), '他只是挂了个号。那天医生说：下一位。'),
  41: card(36, 1, '肉铺大黄', 'mAtk', 'crit', skill('suckBlood', 3, 0.15), '老刘喂它吃骨头。后来，它自己会找了。'),
  42: card(37, 0, '撑伞的家长', 'def', 'def', skill('lArmor', 15, 4), '放学铃没有响。她还站在校门口等，伞一直撑着。'),
  43: card(38, 1, '送气师傅', 'lrAtk', 'lrAtkB', skill('passT', 4, 1), '七楼，两罐，不收上楼费。他到现在还在爬。'),
  44: card(39, 0, '下山的野猪', 'mAtk', 'hp', skill('mAtk', 1), '它只是下山找点吃的。城里比山上还乱。'),
  45: card(
    40,
    1,
    '老法师',
    'lrAtk',
    'critDamage',
    flatBonus('critDamage', 0.05),
    '等了一辈子好光线。那天的晚霞，他只来得及拍一张。',
  ),
  46: card(41, 1, '遛狗大姐', 'hp', 'hpB', skill('rageBuff', 4, 0.1), '从来不拴绳。“它不咬人的。”她说得没错，是她咬。'),
  47: card(42, 0, '号贩子', 'lrAtk', 'dodge', flatBonus('dodge', 0.5), '他手里永远有号。只有那天，他没给自己留一个。'),
  48: card(43, 1, '吊瓶大爷', 'hp', 'hp', skill('useBandage', 10, 0.4), '护士让他别乱跑。他就推着架子，慢慢地跑。'),
  49: card(44, 0, '看门的大鹅', 'mAtk', 'dodge', flatBonus('dodge', 0.5), '村里的狗见了它都绕着走。现在大家都绕着走。'),
  50: card(45, 1, '装卸工大力', 'mAtk', 'mAtkB', skill('mDoubleHit', 4, 1), '一次扛三袋，少一袋算他输。他没输过。'),
  51: card(46, 1, '喂海鸥的大爷', 'hp', 'dodge', flatBonus('dodge', 0.8), '半个馒头给海鸥，半个给自己。海鸥都记得他。'),
  52: card(47, 0, '抢食的海鸥', 'mAtk', 'crit', flatBonus('crit', 0.5), '它抢过薯条、煎饼和一副假牙。假牙它还了。'),
  53: card(48, 0, '电焊工', 'def', 'def', skill('atkGiddy', 1, 0.4), '一辈子没正眼看过火花。面罩后面，他在笑。'),
  54: card(49, 0, '橱窗模特', 'def', 'hp', skill('def', 2), '每季都换新衣服，从来没人问她喜不喜欢。'),
  55: card(50, 0, '清仓大喇叭', 'lrAtk', 'lrAtk', skill('lrAtk', 1), '“最后三天”喊了三年。这一次，他喊对了。'),
  56: card(51, 0, '抢购大姐', 'hp', 'def', skill('hitAddHp', 2, 0.01), '鸡蛋限购一份，她排了四次队，换了四顶帽子。'),
  57: card(52, 1, '外卖站长', 'lrAtk', 'crit', skill('doubleHit', 3, 1), '骑手都走了，单子还在响。他说，我去送。'),
  58: card(53, 0, '常胜斗鸡', 'mAtk', 'crit', flatBonus('crit', 0.5), '九十九胜。第一百场没有对手来，它到处找。'),
  59: card(
    54,
    0,
    '烧秸秆的老赵',
    'lrAtk',
    'lrAtk',
    skill('killAddHp', 3, 0.01),
    '说了就烧一小堆。村里的烟，三天没散。',
  ),
  60: card(
    55,
    1,
    '养猪的老丁',
    'hp',
    'hpB',
    skill('killAddHp', 4, 0.02),
    '每头猪都有名字，过年也舍不得卖。它们跑了又回来。',
  ),
  61: card(
    103,
    4,
    '教导主任',
    'lrAtk',
    'critDamage',
    skill('atkGiddy', 5, 1),
    '她走过走廊，全校都会安静。现在也一样。',
  ),
  62: card(104, 4, '外科主任', 'hp', 'hpB', skill('useBandage', 20, 0.7), '三十年没有失手。最后一台手术，没有人签字。'),
  63: card(105, 4, '领舞金姐', 'mAtk', 'mAtkB', skill('rageBuff', 8, 0.25), '从最后一排跳到第一排，用了九年。'),
  64: card(
    106,
    4,
    '塔吊老孙',
    'def',
    'defB',
    skill('hitInjuryReduction', 9, 0.5),
    '全城最高的地方是他的饭桌。风景好，菜总是凉的。',
  ),
  65: card(107, 4, '爆仓女王', 'lrAtk', 'lrAtkB', skill('shrapnelB', 9, 1), '一万个包裹，没有一个写着她的名字。'),
  66: card(
    108,
    4,
    '马戏团老熊',
    'mAtk',
    'hpB',
    skill('mDoubleHit', 8, 1),
    '会骑车，会鞠躬，会数到五。笼子开了，它先鞠了一躬。',
  ),
  67: card(109, 4, '保安队长', 'def', 'defB', skill('lrAtkNohurt', 4), '他说只要他在，谁也进不来。他说到做到。'),
  68: card(110, 4, '烧烤老郭', 'lrAtk', 'lrAtkB', skill('passT', 10, 1), '炭火三十年没灭过。羊肉串，他先闻一口。'),
  69: card(111, 4, '老船长', 'hp', 'critDamage', skill('suckBlood', 8, 0.3), '船在，他就在。船沉了，他还在。'),
  70: card(112, 4, '化工厂厂长', 'def', 'hpB', skill('thorns', 10, 0.8), '验收报告上写着：完全无害。签字的是他自己。'),
  71: card(
    114,
    4,
    '末班列车长',
    'lrAtk',
    'crit',
    skill('doubleHit', 8, 1),
    '从业二十六年，晚点零分钟。那天他提前发了车。',
  ),
  72: card(
    115,
    4,
    '健美冠军',
    'mAtk',
    'mAtkB',
    skill('hitInjuryReduction', 8, 0.6),
    '奖杯摆了一面墙。他最想要的，是有人鼓掌。',
  ),
  73: card(
    117,
    4,
    '礼炮班长',
    'lrAtk',
    'critDamage',
    skill('shrapnelB', 9, 1),
    '二十一响，一响不多，一响不少。他还在数。',
  ),
  74: card(
    118,
    4,
    '护林老人',
    'hp',
    'defB',
    skill('invincible', 2, 1.5),
    '种了十九年树。林子长大了，就轮到林子看着他。',
  ),
  75: card(
    60,
    1,
    '收废品大叔',
    'def',
    'defB',
    skill('killAddHp', 4, 0.02),
    '别人不要的他都要。半夜来，是怕吵到大家睡觉。',
  ),
  76: card(56, 1, '捡瓶子的阿公', 'hp', 'hp', skill('killAddHp', 3, 0.02), '一个瓶子一毛钱。他说，等攒够了就回老家。'),
};
