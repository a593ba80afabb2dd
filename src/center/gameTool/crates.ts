import { defines, enums, type TopValueType } from '../../configs';
import { env } from '../../engine';
import type { DrawRevealEntry } from '../../libs/payloads';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from './random';
import { toolMixin } from './mixin';

const { carnivalTaskType: carnival, guide, topValueType: item } = enums;

/** Tiers from lowest to highest. `otherUp` is the pool for the draw in the tutorial. */
const TIERS = ['normal', 'well', 'super', 'epic', 'legend', 'myth', 'otherUp'] as const;
type Tier = (typeof TIERS)[number];

interface Crate {
  key: TopValueType;
  /** The tier of the guaranteed draw. `defines.gachaMaxReward` contains the number of draws up to and including it. */
  guaranteedTier: Tier;
  /** Tiers that reset the count towards the guaranteed draw. */
  resetTiers: readonly Tier[];
  /** Whether one tap opens ten crates if the player has ten keys. */
  opensTenAtOnce: boolean;
  /** The carnival task that counts draws from this crate. */
  carnivalTask: number;
}

/** Supply crates by number. Players without keys pay the price in gems from `defines.gachaEquipCost`. */
export const CRATES: Readonly<Record<number, Crate>> = {
  1: {
    key: item.blueKey,
    guaranteedTier: 'well',
    resetTiers: ['well'],
    opensTenAtOnce: true,
    carnivalTask: carnival.gachaNormal,
  },
  2: {
    key: item.purpleKey,
    guaranteedTier: 'super',
    resetTiers: ['super'],
    opensTenAtOnce: true,
    carnivalTask: carnival.gachaJunYong,
  },
  3: {
    key: item.goldKey,
    guaranteedTier: 'epic',
    resetTiers: ['epic', 'legend', 'myth'],
    opensTenAtOnce: false,
    carnivalTask: carnival.gachaZhiZhen,
  },
  4: {
    key: item.goldKey,
    guaranteedTier: 'epic',
    resetTiers: ['epic', 'myth'],
    opensTenAtOnce: false,
    carnivalTask: carnival.gachaZhiZhen,
  },
};
/** This crate also guarantees a piece of the "legend" tier, but less often. */
const FINEST_CRATE = 4;
const BATCH_SIZE = 10;
/** Index of the price of ten crates in `defines.gachaEquipCost`. */
const TEN_GEMS_INDEX = 3;
/** The player's second draw from the first crate has its own pool. */
const SECOND_DRAW = 2;

export interface CratePrice {
  item: TopValueType;
  amount: number;
  /** Number of crates that this price opens. */
  n: number;
}

/** Supply crates, which contain gear. */
export const crates = toolMixin({
  /** The price of one tap on the button. It is paid in gems if the player has too few keys. */
  getCratePrice(crate: number, wantsTen: boolean): CratePrice {
    const { key, opensTenAtOnce } = CRATES[crate];
    const keys = this.gd.getTopValueNumByType(key);
    if (keys >= BATCH_SIZE && (wantsTen || opensTenAtOnce)) return { item: key, amount: BATCH_SIZE, n: BATCH_SIZE };
    if (wantsTen) return { item: item.gem, amount: defines.gachaEquipCost[TEN_GEMS_INDEX], n: BATCH_SIZE };
    if (keys > 0) return { item: key, amount: 1, n: 1 };
    return { item: item.gem, amount: defines.gachaEquipCost[Math.min(crate, TEN_GEMS_INDEX) - 1], n: 1 };
  },

  /** Draws gear and credits it. An empty pool gives nothing. */
  drawCrate(crate: number, n: number): DrawRevealEntry[] {
    const row = this.gd.mgr_table.getT_gachaConfig()[crate];
    const codes = Array.from({ length: n }, () => {
      const tier = this.drawTier(crate);
      const code = randomInArray(row[tier] ?? []);
      if (!code) env.error('奖池为空：', tier, crate);
      return code;
    });
    const drawn = this.getEquipByEquipList(codes.filter((code) => code !== null));
    return drawn.map(({ cType, cId }) => ({ eType: cType, eID: cId }));
  },

  /** Counts the draw and chooses its pool. */
  drawTier(crate: number): Tier | 'otherUp2' {
    const { gd } = this;
    const { netData } = gd;
    const { guaranteedTier, resetTiers } = CRATES[crate];
    const index = crate - 1;
    const count = netData.gachaNum[index] + 1;
    const setCount = (n: number): void => gd.setGachaNum(index, n);
    if (crate === 1 && netData.isSecendGacha <= SECOND_DRAW) gd.setIsSecendGacha(netData.isSecendGacha + 1);
    if (crate === FINEST_CRATE) gd.setPerfectGachaNum(netData.gachaPerfectNum + 1);

    if (crate === FINEST_CRATE && netData.gachaPerfectNum >= defines.gachaPerfectMaxReward) {
      gd.setPerfectGachaNum(0);
      setCount(0);
      return 'legend';
    }
    if (count >= defines.gachaMaxReward[index]) {
      setCount(0);
      return guaranteedTier;
    }
    setCount(count);
    if (gd.mgr_game.curGuideIndex === guide.game2) return 'otherUp';
    if (crate === 1 && netData.isSecendGacha === SECOND_DRAW) return 'otherUp2';
    const tier = TIERS[pickByWeight(gd.mgr_table.getT_gachaConfig()[crate].probability)] ?? 'normal';
    if (resetTiers.includes(tier)) setCount(0);
    if (crate === FINEST_CRATE && tier === 'legend') gd.setPerfectGachaNum(0);
    return tier;
  },
});
