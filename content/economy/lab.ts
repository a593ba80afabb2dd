/** The research lab. Its odds improve with every level. */
import type { Table } from '../table';
import { table } from '../table';

export interface LabRow {
  /** Odds in ten-thousandths for cards of quality 0 to 4, and for lab DNA. */
  n: number;
  r: number;
  sr: number;
  ssr: number;
  sp: number;
  dna: number;
  /** A card of quality 4 is guaranteed within this many draws. 0 means no guarantee. */
  baodi: number;
  /** Amount of lab DNA that a draw can yield. */
  dnaNum: number;
  /** Speed of the machine's animation. A draw takes seven seconds divided by this value. */
  spineSpeed: number;
  /**
   * Requirements for the next level: the day that must be won, the quality of gear that must be owned, and the number
   * of cores to spend.
   */
  upLevelDt: [day: number, gear: number, cores: number];
}

/**
 * `upLevelDt` by level. The quality of gear is 2 (green), 3 (blue), 4 (purple), 5 (gold) or 6 (red), plus 0.5 if it
 * must be reinforced.
 */
const LEVEL_PRICES: LabRow['upLevelDt'][] = [
  [5, 2, 10],
  [12, 3, 20],
  [24, 3, 35],
  [40, 4, 55],
  [60, 4, 80],
  [90, 4.5, 110],
  [130, 4.5, 150],
  [180, 5, 200],
  [240, 5, 260],
  [310, 5.5, 330],
  [390, 5.5, 400],
  [480, 6, 500],
  [570, 6, 600],
];
const LEVELS = LEVEL_PRICES.length + 1;

/**
 * Odds of cards of quality 1 to 4 by level, in ten-thousandths. Players draw about a hundred times a day, so even rare
 * cards appear.
 */
const ODDS: [r: number, sr: number, ssr: number, sp: number][] = [
  [800, 60, 5, 1],
  [1200, 120, 10, 1],
  [1600, 200, 16, 2],
  [2000, 320, 26, 3],
  [2300, 480, 40, 4],
  [2500, 680, 60, 6],
  [2600, 900, 95, 10],
  [2600, 1150, 150, 16],
  [2600, 1400, 230, 26],
  [2500, 1650, 340, 42],
  [2400, 1850, 480, 68],
  [2300, 2000, 650, 110],
  [2200, 2150, 850, 180],
  [2100, 2250, 1050, 280],
];
const DNA_ODDS = 2000;
/** `baodi` by level. */
const GUARANTEED_DRAW = [0, 0, 0, 0, 0, 0, 0, 3000, 2000, 1500, 1000, 700, 450, 300];

const level = (i: number): LabRow => {
  const [r, sr, ssr, sp] = ODDS[i];
  return {
    n: 10000 - r - sr - ssr - sp - DNA_ODDS,
    r,
    sr,
    ssr,
    sp,
    dna: DNA_ODDS,
    baodi: GUARANTEED_DRAW[i],
    dnaNum: 6 + i,
    spineSpeed: 15 + i * 0.5,
    upLevelDt: LEVEL_PRICES[Math.min(i, LEVEL_PRICES.length - 1)],
  };
};

/** Row 0 is for saves without a lab. */
const rows = Object.fromEntries(Array.from({ length: LEVELS + 1 }, (_, id) => [id, level(Math.max(0, id - 1))]));

export const labTable: Table<LabRow> = table('gameCfg_instituteInfo', rows, (row, check, id) => {
  const sum = row.n + row.r + row.sr + row.ssr + row.sp + row.dna;
  check.assert(sum === 10000, `odds add up to ${sum / 100} %`);
  check.assert(row.spineSpeed > 0 && row.n >= 0, 'spineSpeed must be above 0, and n must not be negative');
  const [day, gear, cores] = row.upLevelDt;
  const next = rows[id + 1]?.upLevelDt;
  check.assert([1, 2, 3, 4, 4.5, 5, 5.5, 6].includes(gear), `gear quality ${gear} does not exist`);
  check.assert(!next || (next[0] >= day && next[2] >= cores), 'the next level has lower requirements');
});
