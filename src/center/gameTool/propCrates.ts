import { enums, type TopValueType } from '../../configs';
import { env } from '../../engine';
import type { CommonGetDt, DrawRevealEntry } from '../../libs/payloads';
import { randomInArray } from '../../libs/tool/values';
import { pickByWeight } from './random';
import { toolMixin } from './mixin';
import { parseReward } from './rewards';

const item = enums.topValueType;

export type PropCrate = 1 | 2;
export const PROP_KEYS: Readonly<Record<PropCrate, TopValueType>> = { 1: item.propPurpleKey, 2: item.propGoldKey };
/** Number of draws up to and including the guaranteed one. */
export const DRAWS_TO_GUARANTEE = 10;
/** In the draw table, the rows of prop crates follow those of the gear crates. */
const ROW_OFFSET = 4;
/** The pool for each weight in the draw table. */
const TIERS = ['epic', 'epic', 'epic', 'epic', 'legend', 'myth'] as const;

/** Crates of battle props. The guaranteed draw from the first crate also gives a key for the second one. */
export const propCrates = toolMixin({
  getPropKeys(crate: PropCrate): number {
    const { propPurpleKey, propGoldKey } = this.gd.netData;
    return crate === 1 ? propPurpleKey : propGoldKey;
  },

  /** Draws props and credits them. Props that the player already owns become shards. */
  drawProps(crate: PropCrate, n: number): DrawRevealEntry[] {
    const row = this.gd.mgr_table.getT_gachaConfig()[ROW_OFFSET + crate];
    const drawn: CommonGetDt[] = [];
    const before = this.getPropKeys(2);
    for (let i = 0; i < n; i++) {
      const tier = this.drawPropTier(crate);
      const code = randomInArray(row[tier] ?? []);
      if (code) drawn.push(...this.creditRewards([parseReward(code)]));
      else env.error('奖池为空：', tier, ROW_OFFSET + crate);
    }
    const cNum = this.getPropKeys(2) - before;
    if (cNum) drawn.push({ cType: enums.commonType.item, cId: item.propGoldKey, cNum });
    return drawn.map(({ cType, cId, cNum }) => ({ eType: cType, eID: cId, eUID: cNum }));
  },

  /** Counts the draw and chooses its pool. */
  drawPropTier(crate: PropCrate): (typeof TIERS)[number] | 'normal' {
    const { gd } = this;
    const count = gd.netData.gachaPropNum[crate - 1] + 1;
    if (count >= DRAWS_TO_GUARANTEE) {
      gd.setGachaPropNum(crate - 1, 0);
      if (crate === 2) return 'myth';
      gd.addTopValue(1, item.propGoldKey);
      return 'epic';
    }
    const { probability } = gd.mgr_table.getT_gachaConfig()[ROW_OFFSET + crate];
    const tier = TIERS[pickByWeight(probability)] ?? 'normal';
    gd.setGachaPropNum(crate - 1, crate === 2 && tier === 'myth' ? 0 : count);
    return tier;
  },
});
