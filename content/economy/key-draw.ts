/** 新春福袋: a key, a chest, and a coin with every one. */
import type { Table } from '../table';
import { table } from '../table';
import type { Span } from './draws';
import { checkPool, checkSpans, FOR_EVER, kindsIn, pool } from './draws';
import type { SignTrack } from './sign-track';
import { checkTrack, signTrack } from './sign-track';

/**
 * Builds two tables: the draw's reward pools by period, and a ten-day sign-in track with a preview
 * of the prizes. The preview lists are derived from the pools with `kindsIn`, so `rows` must be
 * defined before `sign`, and a changed pool updates the preview as well. The callbacks at the end
 * check the pools, spans and track.
 */
export interface KeyDrawRow {
  commonReward: string[];
  supperReward: string[];
  /** Chance of a great reward, 0 to 1. */
  supperConfig: number;
  drawTime: Span;
}

export interface KeySignRow extends SignTrack {
  /** "kind_id" of what the chest may hold. */
  ptReward: string[];
  /**
   * The same for great rewards. Both lists combine all periods, so `chipBlue` is previewed even
   * while row 1 applies.
   */
  jxReward: string[];
}

/**
 * Both periods use this pool, and row 2 appends to it, so a change here affects the whole event.
 */
const COMMON = pool(
  [100, 'gem', 30],
  [80, 'material', 300],
  [80, 'bullet', 300],
  [60, 'food', 600],
  [70, 'purseS'],
  [40, 'purseM'],
  [70, 'blueKey'],
  [60, 'serum', 20],
  [50, 'gearGreen'],
  [40, 'chipGreen'],
);

/**
 * The later period has larger prizes and a higher chance: 0.05 is one great reward in 20 draws on
 * average, compared with one in 25 at 0.04.
 */
const rows: Record<number, KeyDrawRow> = {
  1: {
    commonReward: COMMON,
    supperReward: pool([50, 'phone', 2], [50, 'goldKey', 2], [30, 'gem', 500], [20, 'gearPurple']),
    supperConfig: 0.04,
    drawTime: [0, 99],
  },
  2: {
    commonReward: [...COMMON, ...pool([30, 'chipBlue'], [30, 'gearBlue'])],
    supperReward: pool(
      [50, 'phone', 3],
      [50, 'goldKey', 3],
      [30, 'gem', 800],
      [30, 'gearPurple'],
      [10, 'gearTopPurple'],
    ),
    supperConfig: 0.05,
    drawTime: [100, FOR_EVER],
  },
};

/** Ten days, one line each. */
const sign: KeySignRow = {
  ...signTrack([
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, purseM: 1 }],
    [{ gem: 50 }, { yearKey: 2, phone: 1, purseM: 1 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, blueKey: 2 }],
    [{ purseM: 1 }, { yearKey: 2, goldKey: 1, serum: 30 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, purseM: 1 }],
    [{ purpleKey: 1 }, { yearKey: 2, phone: 1, labCore: 3 }],
    [{ yearKey: 2 }, { yearKey: 3, gem: 100, blueKey: 2 }],
    [{ phone: 1 }, { yearKey: 2, goldKey: 1, serum: 30 }],
    [{ yearKey: 3 }, { yearKey: 4, gem: 150, purseL: 1 }],
    [{ goldKey: 1 }, { yearKey: 6, phone: 2, goldKey: 2 }],
  ]),
  ptReward: kindsIn(Object.values(rows).map((row) => row.commonReward)),
  jxReward: kindsIn(Object.values(rows).map((row) => row.supperReward)),
};

export const keyDrawTables: Table[] = [
  table('gameCfg_openBoxTwo', rows, (row, at, id) => {
    checkPool(row.commonReward, at, 'gameCfg_openBoxTwo');
    checkPool(row.supperReward, at, 'gameCfg_openBoxTwo');
    checkSpans(rows, at, id, 0);
    // Both ends are allowed. A percentage such as 4 instead of 0.04 fails here.
    at.that(row.supperConfig >= 0 && row.supperConfig <= 1, 'the chance is a part of 1');
  }),
  table('gameCfg_openBoxTwoSign', { 1: sign }, (row, at) => {
    checkTrack(row, at, 'gameCfg_openBoxTwoSign');
    for (const name of [...row.ptReward, ...row.jxReward]) {
      at.reward(name);
      // The underscore matters: without it, a kind such as 70 would pass too. A pool entry of
      // another kind reaches this check through `kindsIn`.
      at.that(name.startsWith('7_'), 'the preview shows items only');
    }
  }),
];
