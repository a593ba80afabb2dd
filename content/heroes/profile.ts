/** Titles, avatars and avatar frames of the player's profile. */
import { table } from '../table';
import { CAST, SKINS } from './cast';
import { petInfo } from './pets';

/**
 * One row of the title table, derived from an entry in `TITLES`. The id, the picture number and
 * the sort value all come from the entry's key, so only the hand-written values belong in
 * `TITLES`.
 */
export interface TitleRow {
  name: string;
  imgId: number;
  quality: number;
  intro: string;
  unlockIntro: string;
  unlockType: 0 | 1 | 2 | 3;
  unlockTarget: number;
  sortNum: number;
  /**
   * Gems as "item_amount", for example "5_20". The field is absent if the title gives no gems.
   */
  reward?: string;
  /** Bonuses in the format "stat_amount". Stats ending in B are percentages. */
  addBuff: string[];
}
/**
 * `unlockType` has its own numbering here: 0 needs nothing, 1 a hero, 2 a skin and 3 a pet.
 * `unlockTarget` is the id of that hero, skin or pet, which for pets differs from `imgId`.
 */
export interface PortraitRow {
  imgId: number;
  unlockType: 0 | 1 | 2 | 3;
  unlockTarget: number;
  unlockIntro: string;
  sortNum: number;
}
export interface FrameRow {
  name: string;
  imgId: number;
  quality: number;
  unlockType: 0 | 1;
  unlockTarget: number;
  unlockIntro: string;
  sortNum: number;
}

/**
 * Kinds of unlock conditions for titles. The numbers go into `unlockType` unchanged. They overlap
 * with the portrait kinds further down but mean something else.
 */
const DAYS = 1;
const KILLS = 2;
/**
 * Titles of this kind have the target 0 and must bring their own text, because `unlockText` would
 * otherwise describe them as a number of kills.
 */
const GRANTED = 3;
const GEM_ID = 5;

interface Title {
  /** The text on the title's plate. */
  name: string;
  quality: number;
  intro: string;
  /**
   * The third element replaces the generated sentence about days or kills.
   */
  condition: [type: 1 | 2 | 3, target: number, text?: string];
  gems?: number;
  buff: string[];
}

/**
 * The key of each entry is also its picture number and affects its sort value. Changing a key
 * therefore requires the matching pictures under `roleTitle/`.
 */
export const TITLES: Record<number, Title> = {
  1: {
    name: '新街坊',
    quality: 1,
    intro: '门牌还没挂好，人先住下了。',
    condition: [DAYS, 2],
    gems: 20,
    buff: ['mAtk_3', 'lrAtk_3'],
  },
  2: {
    name: '守夜人',
    quality: 2,
    intro: '最长的夜，不过是第一个。',
    condition: [DAYS, 7],
    gems: 50,
    buff: ['defB_2'],
  },
  3: {
    name: '满月酒',
    quality: 2,
    intro: '撑过一个月，值得喝一杯。酒没有，有水。',
    condition: [DAYS, 30],
    gems: 100,
    buff: ['mAtkB_2', 'lrAtkB_2'],
  },
  4: {
    name: '百日营长',
    quality: 3,
    intro: '没挂过牌子，可大家有事都来问他。',
    condition: [DAYS, 100],
    gems: 200,
    buff: ['mAtkB_3', 'lrAtkB_3', 'defB_2'],
  },
  5: {
    name: '老住户',
    quality: 4,
    intro: '闭着眼也能走到水井，睁着眼也不想走远。',
    condition: [DAYS, 200],
    gems: 300,
    buff: ['mAtkB_4', 'lrAtkB_4', 'defB_4'],
  },
  6: {
    name: '周年庆',
    quality: 5,
    intro: '一年了。蛋糕是压缩饼干做的，蜡烛是真的。',
    condition: [DAYS, 365],
    gems: 500,
    buff: ['mAtkB_6', 'lrAtkB_6', 'crit_2'],
  },
  7: {
    name: '天亮了',
    quality: 6,
    intro: '都说天不会再亮。说这话的人，起晚了。',
    condition: [DAYS, 600],
    gems: 1000,
    buff: ['mAtkB_10', 'lrAtkB_10', 'critDamage_0.1'],
  },
  8: { name: '门前雪', quality: 1, intro: '先把自家门口扫干净。', condition: [KILLS, 200], gems: 20, buff: ['mAtk_5'] },
  9: {
    name: '清道夫',
    quality: 2,
    intro: '一条街，一条街地来。',
    condition: [KILLS, 2000],
    gems: 80,
    buff: ['mAtkB_2'],
  },
  10: {
    name: '送客师傅',
    quality: 3,
    intro: '慢走，不送。',
    condition: [KILLS, 10000],
    gems: 200,
    buff: ['mAtkB_3', 'critDamage_0.05'],
  },
  11: {
    name: '万人熟',
    quality: 4,
    intro: '半座城的人都见过他，最后一面。',
    condition: [KILLS, 50000],
    gems: 400,
    buff: ['mAtkB_5', 'lrAtkB_5'],
  },
  12: {
    name: '夜的尽头',
    quality: 6,
    intro: '数到后来就不数了。',
    condition: [KILLS, 200000],
    gems: 1000,
    buff: ['mAtkB_8', 'lrAtkB_8', 'crit_3'],
  },
  13: {
    name: '擂台常客',
    quality: 4,
    intro: '输赢不论，场场都到。',
    condition: [GRANTED, 0, '竞技商店兑换获得'],
    buff: ['lrAtkB_5', 'dodge_2'],
  },
  14: {
    name: '不夜城主',
    quality: 6,
    intro: '灯不灭，是因为他还没睡。',
    condition: [GRANTED, 0, '巅峰挑战第一名获得'],
    buff: ['mAtkB_10', 'lrAtkB_10', 'defB_5'],
  },
  15: {
    name: '拳头硬',
    quality: 5,
    intro: '道理讲完了，剩下的交给别的。',
    condition: [GRANTED, 0, '竞技场第一名获得'],
    buff: ['mAtkB_8', 'lrAtkB_8'],
  },
  16: {
    name: '首领克星',
    quality: 5,
    intro: '越大的，倒下来越响。',
    condition: [GRANTED, 0, '竞技商店兑换获得'],
    buff: ['mAtkB_8', 'crit_3'],
  },
  17: {
    name: '新人王',
    quality: 3,
    intro: '来得晚，打得早。',
    condition: [GRANTED, 0, '新人擂台第一名获得'],
    buff: ['mAtkB_3', 'lrAtkB_3'],
  },
  18: {
    name: '年兽饲养员',
    quality: 5,
    intro: '喂过一次。它不爱吃鞭炮。',
    condition: [GRANTED, 0, '迎春试炼前三名获得'],
    buff: ['mAtkB_6', 'lrAtkB_6', 'dodge_3'],
  },
  19: {
    name: '持证上岗',
    quality: 4,
    intro: '证是自己印的，章是萝卜刻的。',
    condition: [GRANTED, 0, '竞技商店兑换获得'],
    buff: ['defB_6', 'lrAtkB_4'],
  },
  20: {
    name: '老街第一人',
    quality: 7,
    intro: '第一个来的，最后一个走。',
    condition: [GRANTED, 0, '迎春试炼第一名获得'],
    buff: ['mAtkB_12', 'lrAtkB_12', 'critDamage_0.15'],
  },
};

/**
 * Builds the sentence that explains how to unlock a title. [DAYS, 7] becomes "生存到第7天", while a
 * condition with its own text returns that text.
 */
const unlockText = ([type, target, text]: Title['condition']): string =>
  text ?? (type === DAYS ? `生存到第${target}天` : `累计击杀${target}只丧尸`);

/**
 * Sort values form a block of one hundred per quality, and within a block lower ids get higher
 * values. Title 7 with quality 6 gets 600 + 99 - 7 = 692. Ids have to stay below 100, or a title
 * would slip into the block of a lower quality. Without gems, the spread adds nothing, so `reward`
 * is left out.
 */
const titles: Record<number, TitleRow> = Object.fromEntries(
  Object.entries(TITLES).map(([id, { name, quality, intro, condition, gems, buff }]) => [
    id,
    {
      name,
      imgId: +id,
      quality,
      intro,
      unlockIntro: unlockText(condition),
      unlockType: condition[0],
      unlockTarget: condition[1],
      sortNum: quality * 100 + 99 - +id,
      ...(gems && { reward: `${GEM_ID}_${gems}` }),
      addBuff: buff,
    },
  ]),
);

/**
 * Stats that a title may raise. Attack and defence exist as flat amounts and, with the suffix B,
 * as percentages. The other three have one form only.
 */
const STATS = ['mAtk', 'mAtkB', 'lrAtk', 'lrAtkB', 'def', 'defB', 'crit', 'critDamage', 'dodge'];

export const roleTitleInfo = table<TitleRow>('gameCfg_roleTitleInfo', titles, (row, check) => {
  check.picture('async', `roleTitle/roleTitle_${row.imgId}`);
  check.picture('async', `roleTitle/ui_roleTitle_${row.imgId}`);
  // The row stores only item and amount, so the check puts a number in front: 20 gems are checked
  // as "7_5_20".
  if (row.reward) check.reward(`7_${row.reward}`);
  const stats = row.addBuff.map((text) => text.split('_')[0]);
  check.assert(
    stats.every((s) => STATS.includes(s)),
    'has a bonus for a stat that titles cannot raise',
  );
  // Removing the final B makes the flat and the percentage form count as one stat. A title with
  // both "mAtk_3" and "mAtkB_2" would fail, because two entries leave only one distinct name.
  check.assert(new Set(stats.map((s) => s.replace(/B$/, ''))).size === stats.length, 'two bonuses raise the same stat');
});

/**
 * Kinds of portrait owners. The numbers are also positions in the list of owner tables in the
 * check of `playerHeadInfo`, so both have to change together.
 */
const HERO = 1;
const SKIN = 2;
const PET = 3;
/**
 * Returns a pair of id and row for `Object.fromEntries`. The id doubles as the picture number. The
 * target is passed separately because a pet's portrait has a different id from the pet.
 */
const portrait = (
  id: number,
  type: PortraitRow['unlockType'],
  target: number,
  text: string,
  sortNum: number,
): [number, PortraitRow] => [id, { imgId: id, unlockType: type, unlockTarget: target, unlockIntro: text, sortNum }];

/** Portraits have the same ids as their heroes and skins. For pets, this offset is added to the id. */
export const PET_PORTRAIT_OFFSET = 2000;
/**
 * With equal ids, a later entry would replace an earlier one, so the id ranges must not overlap.
 * That is why hero 1 is filtered out: his portrait is the default one, which is free, and a second
 * entry would tie it to a condition. Pet 2 gets the id 2002, the target 2 and the sort value 898.
 */
const portraits: Record<number, PortraitRow> = Object.fromEntries([
  portrait(1, 0, 0, '默认头像', 9999),
  ...Object.entries(CAST)
    .filter(([id]) => +id !== 1)
    .map(([id, h]) => portrait(+id, HERO, +id, `拥有人物：${h.name}`, h.quality * 1000 + 500 - +id)),
  ...Object.entries(SKINS).map(([id, s]) =>
    portrait(+id, SKIN, +id, `拥有角色卡：${s.name}`, 5000 + s.quality * 100 - (+id % 100)),
  ),
  ...Object.values(petInfo.rows).map((p) =>
    portrait(PET_PORTRAIT_OFFSET + p.id, PET, p.id, `拥有小助手：${p.name}`, 900 - p.id),
  ),
]);

export const playerHeadInfo = table<PortraitRow>('gameCfg_playerHeadInfo', portraits, (row, check) => {
  check.picture('async', `ui_playerFrame/playerHead_${row.imgId}`);
  // Type 0 maps to `undefined`, so the default portrait skips the lookup. The others must point to
  // an existing row of their owner's table.
  const owner = [undefined, 'gameCfg_playerInfo', 'gameCfg_roleSkin', 'gameCfg_petInfo'][row.unlockType];
  if (owner) check.row(owner, row.unlockTarget);
});

/**
 * Frames carry no condition that the table could evaluate: type and target are 0, and the text
 * alone tells how to get one. Frame 1 gets the sort value 8999, frame 4 gets 8996.
 */
const frame = (imgId: number, name: string, quality: number, unlockIntro: string): FrameRow => ({
  name,
  imgId,
  quality,
  unlockType: 0,
  unlockTarget: 0,
  unlockIntro,
  sortNum: 9000 - imgId,
});

/**
 * The first argument of `frame` selects the pictures, while the key identifies the row. Keep both
 * equal when adding a frame.
 */
export const playerHeadFrameInfo = table<FrameRow>(
  'gameCfg_playerHeadFrameInfo',
  {
    1: frame(1, '木相框', 1, '默认头像框'),
    2: frame(2, '通行相框', 5, '购买超级通行证获得'),
    3: frame(3, '永久相框', 6, '购买永久卡获得'),
    4: frame(4, '基金相框', 4, '购买成长基金获得'),
  },
  (row, check) => {
    // Each frame needs two pictures, whose names differ only in the prefix `ui_`.
    check.picture('async', `ui_playerFrame/playerFrame_${row.imgId}`);
    check.picture('async', `ui_playerFrame/ui_playerFrame_${row.imgId}`);
  },
);
