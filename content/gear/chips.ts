/*
 * Generates the chip table from ten families and six qualities: 60 rows, plus an empty row 0. A
 * chip's main stats are shares of a hero's attack, defence or health on the day set for its
 * quality, so they follow the hero curve, while its extras grow by fixed steps. Each row names the
 * chip of the next quality as its merge result, and the table's check confirms that this chain
 * climbs.
 */
import { heroAttack, heroDefence, heroHealth } from '../curve';
import { table } from '../table';

export interface SlugRow {
  id: number;
  name: string;
  intro: string;
  /**
   * From 1 to 6. It also selects the name prefix, the frame picture and the reference day.
   */
  quality: number;
  imgId: number;
  /**
   * Row in `gameCfg_equipSkillInfo`, shared by all qualities of a family: 101 for the first
   * family, 110 for the tenth.
   */
  eMode: number;
  mAtk: number;
  lrAtk: number;
  def: number;
  hp: number;
  crit: number;
  critDamage: number;
  dodge: number;
  /**
   * Id of the chip that this one merges into, or 0 at the highest quality.
   */
  nextSlug: number;
}

interface ChipFamily {
  name: string;
  intro: string;
  /** Bonuses as fractions of a hero's usual stats on the day in `CHIP_DAY`. */
  heroShares: { mAtk?: number; lrAtk?: number; def?: number; hp?: number };
  /** Other bonuses of a chip of the lowest quality. They are doubled at the highest quality. */
  extras?: { crit?: number; critDamage?: number; dodge?: number };
}

/**
 * The day from which players usually wear chips of each quality, indexed by quality. They get gear of the same quality
 * earlier.
 */
export const CHIP_DAY = [1, 8, 20, 45, 90, 190, 380];

/**
 * Position sets both `eMode` and id. The number of families is also a factor in `chipId`, so even
 * one appended at the end renumbers every chip above quality 1.
 */
export const CHIPS: readonly ChipFamily[] = [
  { name: '绞肉机芯片', intro: '只认得一个动作，做得很好。', heroShares: { mAtk: 0.24 } },
  { name: '测速仪芯片', intro: '您已超速。您已超速。您已被击中。', heroShares: { lrAtk: 0.24 } },
  { name: '保险柜芯片', intro: '密码它记得，就是不说。', heroShares: { def: 0.48 } },
  { name: '电饭煲芯片', intro: '保温七十二小时，饭在，人在。', heroShares: { hp: 0.4 } },
  {
    name: '娃娃机芯片',
    intro: '该松手的时候，它偏不松。',
    heroShares: { mAtk: 0.08, lrAtk: 0.08 },
    extras: { crit: 1.2 },
  },
  { name: '扫地机芯片', intro: '撞了一辈子墙，终于学会了躲。', heroShares: { hp: 0.16 }, extras: { dodge: 0.8 } },
  { name: '烤箱芯片', intro: '预热完毕，火气很大。', heroShares: { mAtk: 0.16 }, extras: { critDamage: 0.05 } },
  { name: '摄像头芯片', intro: '一直在看，从不眨眼。', heroShares: { lrAtk: 0.16 }, extras: { critDamage: 0.05 } },
  { name: '豆浆机芯片', intro: '早上一杯，精神一天。', heroShares: { mAtk: 0.12, hp: 0.24 } },
  { name: '报警器芯片', intro: '从前半夜乱叫，现在叫得正是时候。', heroShares: { def: 0.24, hp: 0.24 } },
];

/**
 * One prefix for each quality, lowest first. A seventh would also need a day in `CHIP_DAY`.
 */
const NAME_PREFIXES = ['二手', '翻新', '原厂', '旗舰', '典藏', '绝版'];
const TOP_QUALITY = NAME_PREFIXES.length;

/** Ids are ordered by quality, then by family. */
export const chipId = (family: number, quality: number): number => (quality - 1) * CHIPS.length + family + 1;

const NONE = { mAtk: 0, lrAtk: 0, def: 0, hp: 0, crit: 0, critDamage: 0, dodge: 0 };

const rows: Record<number, SlugRow> = {
  0: { id: 0, name: '', intro: '', quality: 1, imgId: 0, eMode: 0, ...NONE, nextSlug: 0 },
};
CHIPS.forEach(({ name, intro, heroShares, extras = {} }, family) => {
  for (let quality = 1; quality <= TOP_QUALITY; quality++) {
    // Quality 1 reads day 8 and quality 6 day 380.
    const day = CHIP_DAY[quality];
    const of = { mAtk: heroAttack(day), lrAtk: heroAttack(day), def: heroDefence(day), hp: heroHealth(day) };
    const id = chipId(family, quality);
    // Rounding could turn a tiny share into 0, so a listed stat gives at least 1.
    const stats = Object.entries(heroShares).map(([k, share]) => [
      k,
      Math.max(1, Math.round(share * of[k as keyof typeof of])),
    ]);
    // Each quality adds a fifth of the base: `crit` 1.2 becomes 1.92 at quality 4 and 2.4 at
    // quality 6.
    const small = Object.entries(extras).map(([k, n]) => [k, Number((n * (1 + (quality - 1) / 5)).toFixed(2))]);
    // `NONE` must come before the computed stats, or its zeros would overwrite them. For family 4
    // at quality 3, the id is 25 and `nextSlug` 35.
    rows[id] = {
      id,
      name: `${NAME_PREFIXES[quality - 1]}${name}`,
      intro,
      quality,
      imgId: id,
      eMode: 101 + family,
      ...NONE,
      ...(Object.fromEntries([...stats, ...small]) as Partial<SlugRow>),
      nextSlug: quality === TOP_QUALITY ? 0 : chipId(family, quality + 1),
    };
  }
});

export const slugInfo = table<SlugRow>('gameCfg_slugInfo', rows, (row, check, id) => {
  check.row('gameCfg_equipSkillInfo', row.eMode);
  // The empty row still needs its skill row, but has no pictures and nothing to merge into.
  if (id === 0) return;
  check.picture('async', `ui_slug/xinp_${row.imgId}`);
  check.picture('async', `ui_frame/xinpFrame_${row.quality}`);
  check.assert(
    row.quality === TOP_QUALITY || row.nextSlug > 0,
    'cannot be merged, although it is below the highest quality',
  );
  if (row.nextSlug) check.assert(rows[row.nextSlug].quality > row.quality, 'merges into a chip that is not better');
});
