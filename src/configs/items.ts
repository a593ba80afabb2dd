export type ItemInfo = readonly [
  id: number,
  name: string,
  quality: number,
  gemValue: number,
  description: string,
  emoji?: string,
];

/**
 * Items of which only the amount is stored, and gold packs, which are converted to gold immediately. Qualities range
 * from 1 (grey) to 7 (cyan). The emoji is the item's picture. Items without an emoji are drawn in `art/gear/items.ts`.
 *
 * To add an item, add a row here. Its amount is stored in the save's field `stock`, unless `hub/resourceTable.ts`
 * contains another field.
 */
export const STACKABLE_ITEMS = {
  food: [1, '食物', 2, 0.05, '罐头、挂面、半包饼干。治伤也靠它。', 'canned-food'],
  material: [2, '材料', 3, 0.1, '木板和螺丝。造房子、修装备都要。'],
  bullet: [3, '子弹', 2, 0.1, '省着点用，枪比你能吃。'],
  gold: [4, '金钱', 3, 0, '奇怪，大家居然还认这个。每日挑战和交易所来得最快。', 'coin'],
  gem: [5, '钻石', 5, 1, '从前戴在手上，现在捧在手里。', 'gem-stone'],
  blueKey: [6, '蓝色钥匙', 3, 70, '打开普通物资箱。'],
  talkPhone: [7, '对讲电话', 4, 270, '喂？有人吗？有人的话，请来营地。', 'telephone'],
  purpleKey: [8, '紫色钥匙', 4, 200, '打开军用物资箱。'],
  goldKey: [9, '金色钥匙', 5, 270, '打开超级物资箱和至臻物资箱。'],
  bandage: [10, '绷带', 2, 5, '吹一吹，缠一缠，又是一条好汉。药柜和商店里有。', 'adhesive-bandage'],
  oil: [12, '燃料', 3, 2, '出门一趟要五桶，回家不要钱。', 'fuel-pump'],
  moneyBox1: [13, '零钱袋', 3, 15, '打开得到金钱，日子越久越多。'],
  moneyBox2: [14, '公文包', 4, 30, '打开得到不少金钱，日子越久越多。'],
  moneyBox3: [15, '保险箱', 5, 70, '打开得到大量金钱，日子越久越多。'],
  ticket: [24, '庆典抽奖券', 4, 60, '庆典上用的抽奖券。不许撕角。'],
  gift: [25, '嘉年华奖杯', 5, 2, '嘉年华的奖杯，攒够了换大奖。', 'trophy'],
  openBoxHammer: [33, '锤子', 3, 30, '砸罐子专用。岁岁平安。', 'hammer'],
  partKillReward: [35, '剪纸', 4, 5, '丧尸身上掉的。谁家窗花，还没来得及贴。'],
  turnTabelCoin: [36, '星币', 3, 60, '转盘只认它，一枚转一次。'],
  turnTableShopStar: [37, '转盘之星', 5, 20, '转盘商店只收这个。', 'glowing-star'],
  institutePower: [44, '研究所血清', 3, 2, '研究所的动力。', 'test-tube'],
  instituteCore: [45, '研究所核心', 5, 20, '升级研究所用的，发烫。主线、周常宝箱和丧尸卡通行证里有。'],
  instituteDNA: [46, '丧尸基因', 4, 1, '升级丧尸卡牌的样本，别舔手指。研究所和灾变区里有。', 'dna'],
  breakItem: [47, '突破徽章', 4, 1, '伙伴突破时别上一枚。Boss试炼和灾变区宝箱里有。'],
  breakUpLevelItem: [48, '进阶手册', 5, 0.5, '五十级以后升级要用。Boss试炼和灾变区里有。'],
  openBoxTwoKey: [49, '福袋钥匙', 4, 0, '拧一下，福气就掉出来了。'],
  openBoxTwoZiCoin: [50, '福袋紫币', 4, 0, '在福袋商店换东西。'],
  openBoxTwoGoldCoin: [51, '福袋金币', 5, 0, '在福袋商店换好东西。'],
  blindBoxTicket: [53, '盲盒券', 4, 60, '拆之前，什么都有可能。'],
  propUpLevelItem: [54, '道具零件', 3, 1, '升级战斗道具用，总会多出来一颗。灾变区和道具通行证里有。', 'gear'],
  propPurpleKey: [55, '紫色道具钥匙', 4, 70, '抽取战斗道具。主线和无尽防守里有。'],
  propGoldKey: [56, '金色道具钥匙', 5, 200, '抽取更好的战斗道具。紫色道具箱抽够次数必得。'],
  refineItem: [57, '研究剂', 3, 10, '淬炼用，颜色不代表味道。主线、每日挑战和断桥防守里有。'],
  refineLockItem: [58, '控制剂', 5, 300, '锁住想留下的词条。竞技商店和断桥的阶段宝箱里有。'],
  pvpPoint: [59, '竞技点', 4, 1, '在竞技商店换东西。赢了多，输了也有。'],
  openBoxPoint: [61, '福袋积分', 3, 0, '沾来的福气，够数就有奖。'],
  // The same key and coins as the `openBoxTwo…` items, but with other ids. The player has only one balance for both.
  openBoxThreeKey: [62, '福袋钥匙', 4, 60, '开年第一把好运。'],
  openBoxThreeZiCoin: [63, '福袋紫币', 4, 20, '在福袋商店换东西。'],
  openBoxThreeGoldCoin: [64, '福袋金币', 5, 900, '在福袋商店换好东西。'],
  blindBoxZiCoin: [68, '盲盒紫币', 4, 20, '在盲盒商店换东西。'],
  blindBoxGoldCoin: [69, '盲盒金币', 5, 900, '在盲盒商店换好东西。'],
  celebrationSilverCoin: [70, '庆典银币', 3, 20, '在庆典商店换东西。'],
  celebrationGoldCoin: [71, '庆典金币', 5, 900, '在庆典商店换好东西。'],
  blindBoxPoint: [72, '盲盒积分', 3, 0, '拆盒子攒下的，够数就有奖。'],
  celebrationPoint: [73, '庆典积分', 3, 0, '热闹的凭证，够数就有奖。'],
  turnTablePoint: [74, '转盘积分', 3, 0, '转盘转过的路，够数就有奖。'],
  crystalGachaPoint: [75, '晶块券', 4, 5, '抽取一块晶块。主线和周常宝箱里有。'],
  daiJinQuan: [78, '代金券', 5, 0, '当钱花，不找零。', 'red-envelope'],
} as const;

/**
 * Items whose amount isn't stored. Most are opened as soon as the player receives them, or let the player choose. See
 * `content/gear/items.ts`.
 */
const OPENABLE_ITEMS = {
  medal: [11, '勋章', 5, 0, '活过今天的证明。', 'sports-medal'],
  rSuiPianBox: [16, '人物碎片', 4, 20, '随机一位伙伴的碎片。拼齐了，人就来了。'],
  randomGreenWhiteWeapon: [17, '普通装备箱', 2, 45, '随机白色或绿色装备。'],
  randomGreenWeapon: [18, '绿色装备箱', 2, 90, '随机绿色装备。'],
  randomWhiteWeapon: [19, '白色装备箱', 1, 30, '随机白色装备。'],
  randomSlug: [20, '普通芯片盒', 2, 40, '随机白色或绿色芯片。'],
  randomPurpleSlug: [21, '紫色芯片盒', 4, 650, '随机紫色芯片。'],
  selectEpic: [22, '史诗自选箱', 4, 1000, '任选一件紫色装备。慢慢挑，不急。'],
  selectLegend: [23, '传说自选箱', 5, 3000, '任选一件金色装备。'],
  selectZhiZhen: [26, '至臻史诗自选箱', 4, 1800, '任选一件至臻紫色装备。'],
  randomBlueWeapon: [27, '蓝色装备箱', 3, 270, '随机蓝色装备。'],
  randomPurpleWeapon: [28, '紫色装备箱', 4, 810, '随机紫色装备。'],
  randomSlug_white: [29, '白色芯片盒', 1, 25, '随机白色芯片。'],
  randomSlug_green: [30, '绿色芯片盒', 2, 75, '随机绿色芯片。'],
  randomSlug_blue: [31, '蓝色芯片盒', 3, 220, '随机蓝色芯片。'],
  openBoxKey: [32, '罐子钥匙', 4, 0, '罐子没有锁，但规矩是规矩。', 'old-key'],
  seletJinSEZhizhen: [34, '至臻传说自选箱', 5, 5000, '任选一件至臻金色装备。'],
  randomZhiZhenPurpleWeapon: [38, '至臻紫装箱', 4, 1400, '随机至臻紫色装备。'],
  exchangeTicket: [39, '兑换券', 5, 3000, '到柜台前，想要什么换什么。'],
  randomGoldWeapon: [40, '金色装备箱', 5, 2430, '随机金色装备。'],
  rankModeSorce: [41, '巅峰积分', 4, 0, '排行榜认分不认人。'],
  rSuiPianBox_gold: [42, '金色人物碎片', 5, 60, '随机SSR伙伴的碎片。'],
  randomPurpleWeapon_S: [43, '强化紫装箱', 4, 1400, '随机强化紫色装备。'],
  exChangeTicketCelebration: [60, '庆典兑换券', 5, 3000, '打开就能挑一件大奖。'],
  selectRedChip: [65, '红色芯片自选盒', 6, 6000, '任选一枚红色芯片。'],
  selectRedProp: [66, '红色道具自选箱', 6, 4000, '任选一件红色战斗道具。'],
  selectRedCard: [67, '红色卡牌自选包', 6, 3000, '任选一张红色丧尸卡牌。'],
  selectEpic_s: [76, '强化史诗自选箱', 4, 1800, '任选一件强化紫色装备。'],
  selectZhiZhen_s: [77, '强化至臻自选箱', 5, 8000, '任选一件强化至臻装备。'],
} as const;

export const ITEMS = { ...STACKABLE_ITEMS, ...OPENABLE_ITEMS };
export type ItemName = keyof typeof ITEMS;
