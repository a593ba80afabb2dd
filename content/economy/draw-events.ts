/** Tables of the standard draw events, converted from `src/configs/drawEvents` to the game's format. */
import { DRAW_EVENTS, type DrawEventConfig } from '../../src/configs';
import type { Table } from '../table';
import { table } from '../table';
import type { DrawRange } from './draws';
import { checkPool, checkDrawRanges, FOR_EVER, distinctRewards, pool } from './draws';
import { exchangeRows, shop, commonGoods, type ExchangeLine } from './exchange';
import { item } from './items';
import type { SignTrackRow } from './sign-track';
import { checkTrack, signTrack } from './sign-track';

export interface DrawEventRow {
  /** Common and great rewards, with weights. */
  commonReward: string[];
  supperReward: string[];
  /** Chance of a great reward, 0 to 1. */
  supperConfig: number;
  /** Range of draws in which the row applies. */
  drawTime: DrawRange;
}

export interface DrawEventSignRow extends SignTrackRow {
  /** Common and great rewards for the preview, in the format "kind_id". */
  ptReward: string[];
  jxReward: string[];
}

/**
 * Turns one event into three tables whose keys share the prefix `key`: the draw rows, a single row
 * with the sign-in track and the preview, and the shop. The shop lists the event's own goods
 * first, then the common goods, which are priced in the first of `coins`.
 */
function tablesOf({ name, draws, days, coins, shop: goods }: DrawEventConfig): Table[] {
  const key = `gameCfg_${name}`;
  // The config gives only upper limits, so a row starts one draw after the previous row ends.
  // Limits of 20 and Infinity become [0, 20] and [21, 999999]. Without the cap at `FOR_EVER`,
  // `checkDrawRanges` would reject that last row, because it expects exactly this value.
  const rows = draws.map(({ upTo, common, great, chance }, i): DrawEventRow => ({
    commonReward: pool(...common),
    supperReward: pool(...great),
    supperConfig: chance,
    drawTime: [i && draws[i - 1].upTo + 1, Math.min(upTo, FOR_EVER)],
  }));
  const sign: DrawEventSignRow = {
    ...signTrack(days),
    ptReward: distinctRewards(rows.map((row) => row.commonReward)),
    jxReward: distinctRewards(rows.map((row) => row.supperReward)),
  };
  // Goods that aren't an item name get a count of 1 here. An undefined price is passed on, and
  // `exchangeRows` then calculates one.
  const sold = goods.map(([coin, what, limit, price]): ExchangeLine => {
    return [coin, typeof what === 'string' ? item(what) : [...what, 1], limit, price];
  });
  const byId = Object.fromEntries(rows.map((row, i) => [i + 1, row]));
  return [
    table(key, byId, (row, check, id) => {
      checkPool(row.commonReward, check, key);
      // A row with a chance of 0 may leave its great pool empty, which `checkPool` would reject.
      if (row.supperConfig) checkPool(row.supperReward, check, key);
      checkDrawRanges(byId, check, id, 0);
      check.assert(row.supperConfig >= 0 && row.supperConfig <= 1, 'the chance must be from 0 to 1');
    }),
    table(`${key}Sign`, { 1: sign }, (row, check) => {
      checkTrack(row, check, `${key}Sign`);
      for (const what of [...row.ptReward, ...row.jxReward]) check.reward(what);
    }),
    shop(`${key}Shop`, exchangeRows([...sold, ...commonGoods(coins[0])]), [...coins]),
  ];
}

export const drawEventTables = Object.values<DrawEventConfig>(DRAW_EVENTS).flatMap(tablesOf);
