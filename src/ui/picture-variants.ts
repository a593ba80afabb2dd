/**
 * Alternative pictures for sprites, by screen and sprite name. Code selects one by its index:
 * `sprite.picture = pictureVariants.ui_map.sp_boxList[2 * i]`.
 *
 * Some lists are unused, because the UI kit now sets the pictures of tabs and buttons.
 *
 * Some pictures used to contain words, which are now labels. `labelVariants` lists these words in the order of the old
 * pictures.
 */
import { CHALLENGE_NUMBERS } from '../configs';
import { picturePath, type PictureName } from './pictures';

export type PicturePath = `img/${string}`;

const list = (...names: PictureName[]): readonly PicturePath[] => names.map((name) => picturePath(name) as PicturePath);
/** Paths from `img/screens/NAME_1` to `img/screens/NAME_n`. */
const numbered = (name: string, n: number): readonly PicturePath[] =>
  Array.from({ length: n }, (_, i) => `img/screens/${name}_${i + 1}` as const);

const tabs = list('tab_off', 'tab_on');
const tabsOnFirst = list('tab_on', 'tab_off');
const filterTabs = [...tabsOnFirst, ...tabsOnFirst];
const chest = list('chest_2', 'chest_2_open');
const stars = list('star_gold', 'star_red');
const buy = list('button_green', 'button_grey');

export const pictureVariants = {
  // Main HUD and fights
  ui_gameTop: {
    img_uiWindowBgs: list('nav_off', 'nav_on'),
    img_growthFund: list('fund', 'img/screens/fund_special'),
    img_otherUi: list('img/screens/counter_kills', 'img/screens/counter_score'),
  },
  pre_bossHp: { img_hpList: list('img/screens/health_bar_foe', 'img/screens/health_bar_own') },
  layer_dayEnd: { sp_titleListBg: list('img/screens/result_won', 'img/screens/result_lost') },
  layer_dayEnd2: { sp_titleListBg: list('img/screens/result_won', 'img/screens/result_lost') },
  layer_addRes: {
    imgRes_resIcon: list('img/item/img_item_1', 'img/item/img_item_2', 'img/item/img_item_3', 'img/item/img_item_12'),
  },

  // The chapter view and its modes
  ui_map: {
    sp_boxList: list('chest_1', 'chest_1_open', 'chest_2', 'chest_2_open', 'chest_3', 'chest_3_open'),
    img_modeList: [
      'challenge',
      'endless',
      'hard',
      'cataclysm',
      'boss',
      'bridge',
      'spring',
      'ladder',
      'arena',
      'newcomers',
    ].map((name) => `img/screens/mode_${name}` as const),
  },
  ui_challenge: {
    img_fieldList: numbered('field_challenge', CHALLENGE_NUMBERS.length),
    img_tallFieldList: numbered('tallField_challenge', CHALLENGE_NUMBERS.length),
  },
  ui_endLess: { img_fieldList: numbered('field_endless', 4), img_tallFieldList: numbered('tallField_endless', 4) },
  ui_goOutBrokenBridge: { img_fieldList: list('img/screens/field_bridge') },
  pre_catMapPart: {
    img_boxList: chest,
    /** Limited supplies: bandages and bullets. */
    img_limitList: list('img/item/img_item_10', 'img/item/img_item_3'),
  },
  ui_rankMode: { img_boxList: list('img/screens/rank_box_locked', 'img/screens/rank_box_ready', 'chest_3_open') },
  layer_killRewardPart: { sp_equipBtn: tabs },
  layer_newYearBossKillReward: { img_btnList: tabs },

  // Gear, props, refining, crystals, cards
  ui_equip: { sp_equipBtn: filterTabs },
  layer_compose: { sp_equipBtn: filterTabs },
  ui_crystal: { sp_equipBtn: filterTabs },
  layer_crystalCompose: { sp_equipBtn: filterTabs },
  layer_equipDetails: { img_starList: stars },
  pre_propInfoBtn: { img_starList: stars },
  pre_crystal: { img_List: numbered('crystal', 4) },
  pre_refineSkill: { bg_imgList: list('small_green', 'small_amber'), lock_imgList: list('unlock', 'lock', 'locked') },
  layer_cardDetails: {
    res_infoIcon: list('stat_melee', 'stat_gun', 'stat_def', 'stat_hp', 'stat_crit', 'stat_critHurt', 'stat_dodge'),
  },

  // Passes
  ui_cardPassCheck: { sp_equipBtn: buy },
  ui_roleBreakPassCheck: { sp_equipBtn: buy },
  pre_materialPassCheck: { sp_equipBtn: buy },
  pre_cardPassCheck: { sp_equipBtn: numbered('pass_cell', 3) },
  ui_passCheck: { img_uiBtn: tabs },

  // Shop and gifts
  pre_shopItem0: { img_bgList: numbered('shop_pack', 4) },
  pre_shopItem2: { img_iconList: numbered('shop_gems', 6) },
  pre_shopItem3: { img_iconList: numbered('shop_gold', 3) },
  ui_growthFund: { img_uiBtn: tabs },
  ui_discountGift: { img_uiBtn: tabsOnFirst },
  pre_discountGift: { bg_list: numbered('gift_card', 4) },
  ui_firstGift: { res_boxReward: numbered('first_gift', 6) },
  ui_monthCard: {
    img_list: [
      ...list('button_green', 'button_green', 'button_green', 'button_grey'),
      ...list('img/screens/month_seal_off', 'img/screens/month_seal_on', 'button_green'),
    ],
    /** Month cards: for 7 days, for 30 days, permanent. */
    img_cardList: numbered('month_card', 3),
  },
  layer_threeDayGift: { img_btnList: tabs },

  // Events and the player's profile
  layer_achievement: { img_list: chest, img_bGList: tabsOnFirst },
  layer_sixDayActivity: { img_bgList: [...tabs, ...chest] },
  layer_openBox: { sp_equipBtn: tabs },
  layer_openBlindBox: { sp_equipBtn: tabs },
  layer_celebrations: { sp_equipBtn: tabs },
  layer_carnival: { sp_equipBtn: tabs },
  layer_playerInfo: { sp_equipBtn: tabs },
  pre_openBlindBox: {
    sp_box: numbered('blind_box', 3),
    sp_end: list('img/screens/blind_box_next', 'img/screens/blind_box_last'),
  },
} as const satisfies Record<string, Record<string, readonly PicturePath[]>>;

/** Words that used to be part of a picture. All other texts of a screen are in its own file. */
export const labelVariants = {
  layer_commonGet: { img_titleList: ['恭喜获得', '材料返还'] },
  layer_dayEnd: { sp_titleList: ['平安归来', '探索失败', '营地失守'] },
  layer_dayEnd2: { sp_titleList: ['挑战成功', '挑战失败'] },
  /** Section titles: two for gear and chips, then two for props. */
  layer_equipDetails: { img_descList: ['装备技能', '基础属性', '星级技能', '道具属性'] },
  /** Discount labels, in the order of `defines.chapterDiscountList`. */
  pre_shopItem0: { img_discountList: Array<string>(9).fill('2.5折') },
  /** Discount labels. `ui_discountGift` assigns them to the gifts. */
  pre_discountGift: { img_list: ['6折', '5折', '4折', '3折', '2.5折', '3.5折', '4折'] },
  ui_growthFund: {
    img_titleList: ['成长基金', '豪华成长基金', '豪华成长基金·续', '助力基金'],
    img_tipList: ['生存天数', '消耗燃料次数'],
  },
  ui_firstGift: {
    res_desc: [
      '新伙伴带着见面礼来了',
      '紫色装备，喜欢哪件拿哪件',
      '强化紫色装备，任选一件',
      '至臻紫色装备，任选一件',
      '金色装备，喜欢哪件拿哪件',
      '至臻金色装备，任选一件',
      '强化至臻装备，任选一件',
    ],
  },
  ui_monthCard: { img_list: ['购买', '购买', '领取', '已领取', '未拥有', '已拥有', '购买'] },
} as const satisfies Record<string, Record<string, readonly string[]>>;
