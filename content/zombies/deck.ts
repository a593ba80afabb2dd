/** The forty cards by hand: who it was, and what there is to learn. */

export type SelfStat =
  'mAtk' | 'lrAtk' | 'def' | 'hp' | 'mAtkB' | 'lrAtkB' | 'defB' | 'hpB' | 'crit' | 'critDamage' | 'dodge';

export interface Card {
  /** Zombie on the picture. */
  monster: number;
  name: string;
  info: string;
  quality: 0 | 1 | 2 | 3 | 4;
  get: 'mAtk' | 'lrAtk' | 'def' | 'hp';
  self: SelfStat;
  /** Skill at its first, second and third step. */
  skill: (step: number) => string;
}

/** "id_value_value" whose values grow with the step. */
const grow =
  (id: string, sB: number, sG = 0, fixed = true) =>
  (step: number): string =>
    `${id}_${+(sB * step).toFixed(3)}_${+(fixed ? sG : sG * step).toFixed(3)}`;
const points = (id: string, sG: number): Card['skill'] => grow(id, 0, sG, false);

const card = (
  monster: number,
  quality: Card['quality'],
  name: string,
  get: Card['get'],
  self: SelfStat,
  skill: Card['skill'],
  info: string,
): Card => ({ monster, name, info, quality, get, self, skill });

export const DECK: Record<number, Card> = {
  1: card(1, 0, '加班族', 'mAtk', 'mAtk', grow('mAtk', 1), '工牌还挂着，考勤还在打。他走到哪儿都是公司。'),
  2: card(2, 0, '买菜阿姨', 'hp', 'hp', grow('hp', 1), '一辈子没买过贵的葱。现在葱不要钱了，她也不高兴。'),
  3: card(3, 0, '外卖骑手', 'lrAtk', 'dodge', points('dodge', 0.5), '电动车早没电了，他改用腿送。餐还是热的，他说。'),
  4: card(4, 0, '早点摊主', 'hp', 'hpB', grow('killAddHp', 3, 0.01), '五点出摊，风雨无阻。末日那天也只晚了十分钟。'),
  5: card(5, 0, '小区保安', 'def', 'def', grow('def', 2), '以前问你找谁，现在不问了，见谁都吹哨。'),
  6: card(6, 0, '晨练大爷', 'hp', 'dodge', grow('lArmor', 15, 4), '太极打到第四十年，终于没有人能推动他。'),
  7: card(7, 0, '食堂大叔', 'hp', 'hpB', grow('hitAddHp', 2, 0.01), '炸鸡腿，炸丸子。现在他什么都炸，包括自己。'),
  8: card(8, 0, '补课老师', 'lrAtk', 'lrAtk', grow('lrAtk', 1), '“最后讲两分钟。”她总共讲了三十年。'),
  9: card(9, 0, '值班护士', 'hp', 'hp', grow('useBandage', 10, 0.3), '连上三个夜班以后，没有人看出她变了。'),
  10: card(10, 0, '快递小哥', 'mAtk', 'mAtk', grow('mDoubleHit', 3, 1), '您的包裹已送达，请开门。请开门。请开门。'),
  11: card(11, 1, '广场舞领队', 'hp', 'hpB', grow('rageBuff', 4, 0.1), '音响没电很久了，队形一步没乱。'),
  12: card(12, 1, '钢筋工老韩', 'def', 'defB', grow('atkGiddy', 2, 0.5), '这座城一半的楼是他扎的筋。他拆起来也有数。'),
  13: card(13, 0, '低头族', 'lrAtk', 'crit', points('crit', 0.5), '手机早没电了，脖子也没再抬起来。'),
  14: card(14, 1, '吃播主播', 'hp', 'hp', grow('killAddHp', 4, 0.02), '直播间还剩一个人在线。是她自己。'),
  15: card(15, 0, '看门狗旺财', 'mAtk', 'crit', grow('suckBlood', 3, 0.1), '主人让它在门口等。它等了，一直在等。'),
  16: card(
    16,
    1,
    '会说话的八哥',
    'lrAtk',
    'dodge',
    points('dodge', 0.8),
    '会说“你好”和“老板发财”。老板没发财，它还在说。',
  ),
  17: card(
    17,
    2,
    '盾牌保安',
    'def',
    'defB',
    grow('hitInjuryReduction', 6, 0.3),
    '那天他挡在最前面。后来后面没有人了。',
  ),
  18: card(18, 1, '加油站老李', 'lrAtk', 'lrAtkB', grow('subBullet', 4, 1), '站内严禁烟火，说了二十年，自己先破的例。'),
  19: card(19, 1, '冰棍大叔', 'def', 'defB', grow('atkGiddy', 2, 0.6), '白色的箱子，棉被盖着。老冰棍还是五毛。'),
  20: card(20, 1, '钓鱼佬', 'lrAtk', 'critDamage', points('critDamage', 0.05), '钓鱼佬永不空军。今天钓到的是你。'),
  21: card(21, 2, '化工师傅', 'hp', 'hpB', grow('thorns', 6, 0.5), '安全生产第一千八百天。牌子还挂着，没人敢翻。'),
  22: card(22, 1, '夜跑者', 'mAtk', 'dodge', grow('doubleHit', 3, 1), '配速四分三十秒。他说跑完这圈就回家。'),
  23: card(23, 2, '魔术师', 'lrAtk', 'critDamage', grow('shrapnelB', 5, 1), '他把自己变没过很多次，只有这次没变回来。'),
  24: card(24, 2, '婚礼司仪', 'mAtk', 'mAtkB', grow('suckBlood', 5, 0.2), '“无论生老病死。”他念过八百遍，从没当真。'),
  25: card(25, 2, '暴力分拣员', 'lrAtk', 'lrAtkB', grow('passT', 6, 1), '箱子上写着“易碎”。他觉得那是一种挑战。'),
  26: card(
    26,
    2,
    '搬家师傅',
    'hp',
    'hpB',
    grow('hitInjuryReduction', 5, 0.35),
    '六楼，没电梯，冰箱不加钱。他答应过的。',
  ),
  27: card(27, 2, '健身私教', 'mAtk', 'mAtkB', grow('killAddHp', 6, 0.03), '“最后一组。”他还在说“最后一组”。'),
  28: card(28, 1, '程序员', 'lrAtk', 'crit', grow('doubleHit', 3, 1), '在他的电脑上，一切都是正常的。'),
  29: card(29, 1, '通渠师傅', 'hp', 'hpB', grow('thorns', 5, 0.4), '城市的秘密都从他手里流过。难怪这个味道。'),
  30: card(30, 3, '末班信号员', 'lrAtk', 'lrAtkB', grow('passT', 8, 1), '换岗的人没有来，所以他还在岗。'),
  31: card(31, 3, '押运员', 'def', 'defB', grow('lrAtkNohurt', 3), '车里的钱一分没少。只是没有人来签收。'),
  32: card(32, 2, '退役巡逻犬', 'mAtk', 'crit', grow('mSecKill', 1, 1), '退休金是一袋狗粮。它没吃完，留着给搭档。'),
  33: card(33, 3, '养蜂人', 'hp', 'hpB', grow('useBandage', 15, 0.5), '蜂蜜还是甜的。这是全城唯一没坏的东西。'),
  34: card(
    34,
    3,
    '冬泳大爷',
    'def',
    'critDamage',
    grow('invincible', 1.5, 1),
    '零下十五度下水，谁劝都不听。末日也没劝动他。',
  ),
  35: card(
    35,
    3,
    '实验员小陈',
    'lrAtk',
    'critDamage',
    grow('shrapnelB', 7, 1),
    '报告写好了，发送键没有按。就差那一下。',
  ),
  36: card(101, 3, '肉铺老刘', 'mAtk', 'mAtkB', grow('mDoubleHit', 6, 1), '从不短斤少两。现在他觉得你超重了。'),
  37: card(
    102,
    4,
    '物业经理',
    'hp',
    'hpB',
    grow('invincible', 2, 1.5),
    '电梯坏了三年，他说下周修。电梯现在真的不重要了。',
  ),
  38: card(113, 4, '戏台霸王', 'mAtk', 'mAtkB', grow('rageBuff', 8, 0.25), '台下没有人，戏还是要唱完的。'),
  39: card(
    116,
    4,
    '被放生的鳄鱼',
    'def',
    'critDamage',
    grow('suckBlood', 8, 0.3),
    '买它的人许了愿：愿它一生平安。很灵。',
  ),
  40: card(119, 4, '零号病人', 'lrAtk', 'lrAtkB', grow('doubleHit', 8, 1), '他只是挂了个号。那天医生说：下一位。'),
};
