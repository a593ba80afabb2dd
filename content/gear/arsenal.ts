/** All weapons by family: their stats, names and row ids. */
import { weaponFamily, SHOTGUN_PELLETS } from '../../src/configs';
import { chineseNumber } from '../chinese';
import type { GradeNames } from './families';

export interface Handling {
  /** Seconds between attacks. */
  interval: number;
  /** Damage per second relative to a rifle. For shotguns, this is the value per pellet. */
  damage: number;
  range: number;
  crit: number;
  critDamage: number;
  moveSpeed: number;
}

export interface WeaponFamily extends Handling {
  eMode: number;
  /** The name and the strength of the family, as shown to the player. */
  intro: string;
  /** Replaces `intro` for the first two grades, which have no skills yet. */
  earlyIntro?: string;
  /** Row ids by grade (`GEAR_GRADES`). Reinforced copies have ids, too, but no entry in `names`. */
  ids: readonly number[];
  names: GradeNames;
  /** `skillBeam` is fired when the hero's laser skill triggers. */
  gun?: { cost: number; recoil: 0 | 1 | 2 | 3; shot: string; skillBeam: string; flash: number };
  /** Skeleton of the wave that a skill releases. */
  wave?: string;
}

/** Ids of masterpieces and reinforced copies. They start at 101, with ten ids reserved for each family. */
const masterpieceIds = (kind: number): number[] => Array.from({ length: 8 }, (_, i) => 101 + kind * 10 + i);
const NONE = [undefined, undefined, undefined] as const;

/**
 * Melee fights are dangerous, so a blow deals as much damage as three to six rifle shots. Guns are weaker, but have a
 * longer range.
 */
export const WEAPON_FAMILIES: readonly WeaponFamily[] = [
  {
    eMode: weaponFamily.sword,
    intro: '刀 · 出手最快，有时一刀毙命',
    earlyIntro: '刀 · 出手最快',
    ids: [1, 2, 8, 9, 10, 11, ...masterpieceIds(0)],
    interval: 0.5,
    damage: 3.1,
    range: 115,
    crit: 5,
    critDamage: 0,
    moveSpeed: 0.1,
    wave: 'swordWave_1',
    names: [
      ['老王家的菜刀', '切了三十年葱，头一回切别的。'],
      ['西瓜刀', '夏天的味道，如今一年四季都用得上。'],
      ['开山砍刀', '山没开成，路倒开了不少。'],
      ['仪仗佩刀', '以前只负责好看，现在还得负责好使。'],
      ['镇馆古剑', '市博物馆一号展品。请勿触摸，说的是丧尸。'],
      ['朱雀长刀', '刀身发红，不是因为害羞。'],
      ['晚报裁纸刀', '每晚裁八十万份。最后一版，头条是空白的。'],
      ['金桂', '八月的老街有两种香，一种是桂花，一种是它出鞘。'],
      ['红灯笼', '挂在巷口的那只灭了，它替它亮着。'],
      ['天亮', '守夜的人给它起的名字。'],
    ],
  },
  {
    eMode: weaponFamily.blunt,
    intro: '钝器 · 能把他们敲晕',
    earlyIntro: '钝器 · 分量十足',
    ids: [3, 7, 18, 19, 20, 21, ...masterpieceIds(1)],
    interval: 0.75,
    damage: 3,
    range: 115,
    crit: 0,
    critDamage: 0,
    moveSpeed: 0,
    wave: 'swordWave_1',
    names: [
      ['掉漆棒球棍', '体育老师的。他说借，没说还。'],
      ['管道扳手', '修过全楼的水管。水停了，它没停。'],
      ['公交安全锤', '紧急情况下使用。现在每天都算。'],
      ['23路站牌', '终点站到了，请下车。'],
      ['年度冠军奖杯', '厂里的先进工作者，终于又上岗了。'],
      ['消防栓', '连着半截水管一起拔的。不建议模仿。'],
      ['百年擀面杖', '传了四代，只打面团。第五代放宽了标准。'],
      ['钟楼铜槌', '一下是一点，两下是两点，没人等到三点。'],
      ['石狮子', '银行门口那只。另一只还在找它。'],
      ['下班铃', '一响，谁都不许加班。'],
    ],
  },
  {
    eMode: weaponFamily.axe,
    intro: '斧 · 一下最重，还能回血',
    earlyIntro: '斧 · 一下最重',
    ids: [4, 5, 22, 23, 24, 25, ...masterpieceIds(2)],
    interval: 0.95,
    damage: 3.2,
    range: 125,
    crit: 8,
    critDamage: 0.2,
    moveSpeed: 0,
    wave: 'swordWave_2',
    names: [
      ['劈柴斧', '暖气停了以后，它成了家里最重要的成员。'],
      ['消防斧', '玻璃早碎了，直接取用。'],
      ['破冰斧', '冷库的最后一箱雪糕，是它请的客。'],
      ['双刃伐木斧', '公园管理处提醒：爱护树木。别的没提。'],
      ['财神金斧', '从财神爷手里借的，写了借条。'],
      ['链锯斧', '拉三下才响。别等他们到跟前再拉第一下。'],
      ['屠户大斧', '肉铺的砧板裂了三块，老板说值。'],
      ['中秋', '月亮缺的那一块，在它身上。'],
      ['炼钢炉口', '钢厂的最后一炉，到现在还没凉。'],
      ['周末', '把星期一到星期五，一次劈开。'],
    ],
  },
  {
    eMode: weaponFamily.beamSword,
    intro: '科技刀 · 够得最远，剑气扫一片',
    ids: [0, 0, 0, 41, 42, 43, ...masterpieceIds(3)],
    interval: 0.6,
    damage: 3.3,
    range: 145,
    crit: 6,
    critDamage: 0.1,
    moveSpeed: 0.1,
    wave: 'swordWave_3',
    names: [
      ...NONE,
      ['发光教鞭', '后排那几个，看黑板。'],
      ['霓虹灯管', '从“老地方网吧”上拆的，如今叫“老地方网口”。'],
      ['等离子割刀', '三号线就差它这一段。'],
      ['高频剃刀', '理发店的镇店之宝。修面，也修别的。'],
      ['天文馆光剑', '纪念品柜台非卖品，货架后面藏着三把。'],
      ['末班地铁', '尾灯拉成一条红线，追不上的都不追了。'],
      ['万家灯火', '握着它，像看见每一扇窗都亮着。'],
    ],
  },
  {
    eMode: weaponFamily.rifle,
    intro: '步枪 · 最省子弹',
    earlyIntro: '步枪 · 一枪一发子弹',
    ids: [12, 13, 14, 15, 16, 17, ...masterpieceIds(4)],
    interval: 0.5,
    damage: 1,
    range: 420,
    crit: 3,
    critDamage: 0,
    moveSpeed: 0,
    gun: { cost: 1, recoil: 1, shot: 'bullet_1', skillBeam: 'laserBeam_1', flash: 1 },
    names: [
      ['气钉枪', '当初买它，只想挂一幅结婚照。'],
      ['展柜老步枪', '展览馆借的，押金两百。'],
      ['保安冲锋枪', '小区保安的梦想，在小区没了以后实现了。'],
      ['夜班突击枪', '夜班司机改的，计价器还在跳。'],
      ['金话筒', '歌厅老板的珍藏。一开口，全场安静。'],
      ['闯红灯', '罚款两百，扣六分，外加一梭子。'],
      ['缝纫机', '哒哒哒哒。裁缝铺的老师傅说，音色对了。'],
      ['一万响', '从街头响到街尾，满地都是红纸。'],
      ['醒狮', '鼓点一起，它就睁眼。'],
      ['早高峰', '谁也别想挤过去。'],
    ],
  },
  {
    eMode: weaponFamily.sniper,
    intro: '狙击枪 · 射得最远，一枪穿一串',
    earlyIntro: '狙击枪 · 射得最远',
    ids: [32, 33, 34, 35, 36, 37, ...masterpieceIds(5)],
    interval: 1,
    damage: 0.72,
    range: 490,
    crit: 15,
    critDamage: 0.5,
    moveSpeed: -0.15,
    gun: { cost: 2, recoil: 2, shot: 'bullet_2', skillBeam: 'laserBeam_1', flash: 2 },
    names: [
      ['气球摊长枪', '十块五枪，打中送熊。熊已经送完了。'],
      ['看山人的老枪', '守了一辈子野猪。野猪现在是自己人。'],
      ['观星步枪', '镜子是天文社的。社长说，只许看星星。'],
      ['测风长枪', '西北风三级，湿度六成，适宜出门。'],
      ['金丝雀', '矿井里那只会报警。它也会，只叫一声。'],
      ['朱砂痣', '远远一点红，想忘也忘不掉。'],
      ['电视塔', '信号覆盖全城，不分频道。'],
      ['隔楼喊话', '阳台对阳台，从前只喊人吃饭。'],
      ['落日', '每天傍晚，从最高的楼顶看它一眼。'],
      ['远方来信', '路很远，但一定送到。'],
    ],
  },
  {
    eMode: weaponFamily.shotgun,
    intro: `霰弹枪 · 一次${chineseNumber(SHOTGUN_PELLETS)}发，贴近时最狠`,
    ids: [26, 27, 28, 29, 30, 31, ...masterpieceIds(6)],
    interval: 1,
    damage: 0.45,
    range: 320,
    crit: 0,
    critDamage: 0,
    moveSpeed: 0,
    gun: { cost: 2, recoil: 3, shot: 'bullet_3', skillBeam: 'laserBeam_1', flash: 3 },
    names: [
      ['水管喷子', '两截水管，一个想法。'],
      ['双管猎枪', '左边一句，右边一句，没有第三句。'],
      ['爆米花机', '街口大爷的。开炉前先喊一声：响啦！'],
      ['防暴霰弹枪', '说明书第一页：请保持冷静。'],
      ['婚庆礼炮', '新人跑了，礼炮留下了。百年好合。'],
      ['辣椒炮', '火锅店老板：微辣，真的只是微辣。'],
      ['孔雀开屏', '动物园里唯一没搬走的那位，很满意这个名字。'],
      ['金玉满堂', '一进门，先撒一圈喜糖。'],
      ['开门红', '新年头一响，崩走一年晦气。'],
      ['年夜饭', '人要齐，一个都不能少。'],
    ],
  },
  {
    eMode: weaponFamily.laser,
    intro: '激光枪 · 射得最快，光束扫一片',
    ids: [0, 0, 0, 44, 45, 46, ...masterpieceIds(7)],
    interval: 0.42,
    damage: 1.05,
    range: 460,
    crit: 4,
    critDamage: 0,
    moveSpeed: 0.05,
    gun: { cost: 1, recoil: 0, shot: 'bullet_4', skillBeam: 'laserBeam_2', flash: 4 },
    names: [
      ...NONE,
      ['收银扫码枪', '滴。会员积分已清零。'],
      ['剧院追光灯', '今晚的主角是你，台下没有观众，只有群演。'],
      ['祛斑激光仪', '人民医院皮肤科。疗效显著，概不退款。'],
      ['会议投影枪', '放了五年汇报，攒了五年怨气。'],
      ['港口灯塔', '船都没了，它还是每天准时亮。'],
      ['太阳灶', '停电的第一百天，家家又吃上了热饭。'],
      ['霓虹', '它一亮，整条街就都回来了。'],
    ],
  },
];
