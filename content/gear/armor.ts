/*
 * Defines the body armour as three families, each with an `eMode`, its shares of a hero's stats
 * and ten names with a line of text. `wearableRows` expands the families into rows, and the same
 * rows go both into the exported table and into `checkGear`, which checks them against the growth
 * columns and the picture path. Gem prices elsewhere depend on the `quality` of these rows.
 */
import { table } from '../table';
import { checkGear } from './families';
import { wearableRows, type WearableRow } from './wearables';

/**
 * `as const` keeps the literal names, from which `ArmorRow` takes its stat columns. A family's
 * shares use the same names.
 */
const STATS = ['hp', 'def'] as const;
export type ArmorRow = WearableRow<(typeof STATS)[number]>;

/**
 * Columns of `equipLevelInfo` that armour uses. Columns ending in _s, _z or _zs raise the same stats by different
 * amounts.
 */
const GROWTH_KEYS = ['hp', 'def', 'hp_s', 'hp_z', 'hp_zs', 'def_s'];

/**
 * The families differ in what they favour: 31 is the middle way, 32 has the most defence (0.44)
 * and the least health (0.28), and 33 the reverse (0.16 and 0.45). Keep that contrast when
 * changing a share, or two families become alike.
 */
const rows = wearableRows(STATS, GROWTH_KEYS, [
  {
    eMode: 31,
    // The bonus of a piece, as fractions of a hero's usual stats.
    heroShares: { hp: 0.35, def: 0.24 },
    names: [
      ['三中校服', '洗得发白，肥得能装下两个人。'],
      ['羽绒服', '充绒九成，咬下去满嘴是毛。'],
      ['外卖冲锋衣', '雨天加两块，丧尸天不加。'],
      ['侦探风衣', '案子没破，衣服也没破。'],
      ['爷爷的唐装', '八十大寿那天穿的，扣子是金的。'],
      ['小红帽斗篷', '话剧团的戏服。这回轮到狼害怕。'],
      ['裘皮坎肩', '楼上太太说值一套房，如今真换来一套。'],
      ['凤凰行头', '京剧团压箱底的，一亮相就有人叫好。'],
      ['醒狮披挂', '里面能站两个人，吵架的时候别穿。'],
      ['妈妈织的毛衣', '针脚有点歪，可什么也咬不穿。'],
    ],
  },
  {
    eMode: 32,
    heroShares: { hp: 0.28, def: 0.44 },
    names: [
      ['快递纸箱甲', '易碎品，请轻拿轻放。'],
      ['骑手护甲', '摩托丢了，护甲还在，人也还在。'],
      ['防刺背心', '物业发的，登记本上写着“已归还”。'],
      ['防弹衣', '特警队留下的，兜里还有半包口香糖。'],
      ['剧团金甲', '都以为是道具，挨了一口才知道是真货。'],
      ['赤铜将军甲', '庙里的塑像自己脱给我的，真的。'],
      ['井盖甲', '市政财产，背面有编号。'],
      ['门神甲', '从年画上走下来，浆糊还没干。'],
      ['锅炉甲', '老澡堂的锅炉改的，冬天穿刚好。'],
      ['卷帘门', '哗啦一声拉下来：今日不营业。'],
    ],
  },
  {
    eMode: 33,
    heroShares: { hp: 0.45, def: 0.16 },
    names: [
      ['修路马甲', '路还没修完，人先上路了。'],
      ['游船救生衣', '人民公园码头，每小时三十，押金五十。'],
      ['白大褂', '内科的。第二颗扣子是后来缝的。'],
      ['防化服', '闷是闷了点，命在里面。'],
      ['武馆宗师服', '教练说穿上就会了。还差一点点。'],
      ['宇航服', '科技馆展品，均码。'],
      ['铁匠围裙', '火星子没烫穿，牙更不行。'],
      ['皮匠金背心', '一针一线，保修三代。'],
      ['献血者护胸', '五十次无偿献血的纪念。第五十一次，不给。'],
      ['志愿者T恤', '背后印着四个字：有我，别怕。'],
    ],
  },
]);

export const armorInfo = table<ArmorRow>(
  'gameCfg_armorInfo',
  rows,
  checkGear(rows, GROWTH_KEYS, (r) => `ui_arOr/ui_armor_${r.imgId}`),
);
