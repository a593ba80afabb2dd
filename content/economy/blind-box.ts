/**
 * The blind box event (盲盒庆典). Its board has three rings with different rewards. The game's code calls the rings
 * "floors".
 */
import type { Table } from '../table';
import { table } from '../table';
import { checkPool, FOR_EVER, pool } from './draws';
import { KIND, rewardText } from './items';
import { BLIND_BOX_MILESTONE_SKIN } from './goods-and-prizes';
import type { SignTrackRow } from './sign-track';
import { checkMilestones, checkTrack, milestones, signTrack } from './sign-track';

export interface BlindBoxRow {
  /**
   * Reward pools of the board's outer, middle and inner ring. The rings contain 19, 11 and 3 rewards. The first board
   * of an event has no outer ring.
   */
  whiteReward: string[];
  greenReward: string[];
  supperReward: string[];
  /** The row applies up to this number of finished boards. */
  drawAllNum: number;
}

export interface BlindSignRow extends SignTrackRow {
  /** Milestone rewards for the total number of draws. */
  spReward: string[];
}

const WHITE = pool(
  [100, 'gem', 10],
  [100, 'material', 100],
  [100, 'bullet', 100],
  [100, 'food', 200],
  [80, 'bandage', 2],
  [60, 'oil', 5],
  [60, 'institutePower', 5],
  [50, 'moneyBox1'],
  [20, 'randomWhiteWeapon'],
);
const GREEN = pool(
  [100, 'gem', 30],
  [80, 'moneyBox2'],
  [40, 'blueKey'],
  [60, 'institutePower', 15],
  [30, 'randomGreenWeapon'],
  [30, 'randomSlug_green'],
  [30, 'instituteCore', 2],
  [60, 'rSuiPianBox'],
);

/** Even the first boards can contain any of the great rewards. */
const rows: Record<number, BlindBoxRow> = {
  1: {
    whiteReward: WHITE,
    greenReward: GREEN,
    supperReward: pool(
      [80, 'gem', 100],
      [50, 'goldKey'],
      [12, 'randomPurpleSlug'],
      [6, 'randomPurpleWeapon'],
      [2, 'randomZhiZhenPurpleWeapon'],
      [1, 'randomGoldWeapon'],
    ),
    drawAllNum: 2,
  },
  2: {
    whiteReward: WHITE,
    greenReward: [...GREEN, ...pool([6, 'randomBlueWeapon'], [6, 'randomSlug_blue'])],
    supperReward: pool(
      [80, 'gem', 100],
      [50, 'goldKey'],
      [12, 'randomPurpleSlug'],
      [8, 'randomPurpleWeapon'],
      [4, 'randomZhiZhenPurpleWeapon'],
      [2, 'randomGoldWeapon'],
    ),
    drawAllNum: FOR_EVER,
  },
};

/** Check-in rewards for the six days of the event. */
const sign: BlindSignRow = {
  ...signTrack([
    [{ blindBoxTicket: 2 }, { blindBoxTicket: 4, gem: 100, moneyBox2: 1 }],
    [{ gem: 50 }, { blindBoxTicket: 4, talkPhone: 1, institutePower: 30 }],
    [{ blindBoxTicket: 2 }, { blindBoxTicket: 4, gem: 100, blueKey: 2 }],
    [{ purpleKey: 1 }, { blindBoxTicket: 4, goldKey: 1, instituteCore: 3 }],
    [{ blindBoxTicket: 3 }, { blindBoxTicket: 5, gem: 150, moneyBox3: 1 }],
    [{ talkPhone: 1 }, { blindBoxTicket: 8, talkPhone: 2, goldKey: 2 }],
  ]),
  /**
   * The screen shows only part of the list: the milestones up to 700 draws at first, up to 1400 after 600 draws, up to
   * 2000 after 1300, and all of them after 1800.
   */
  spReward: milestones([
    [10, rewardText('gem', 100)],
    [20, rewardText('talkPhone')],
    [35, rewardText('goldKey')],
    [50, rewardText('randomBlueWeapon', 2)],
    [75, rewardText('talkPhone', 2)],
    [100, rewardText('randomPurpleWeapon')],
    [150, rewardText('goldKey', 3)],
    [200, rewardText('selectEpic')],
    [300, rewardText('gem', 1500)],
    [400, rewardText('randomGoldWeapon')],
    [500, rewardText('selectZhiZhen')],
    [700, [KIND.skin, BLIND_BOX_MILESTONE_SKIN, 1].join('_')],
    [900, rewardText('talkPhone', 10)],
    [1100, rewardText('selectLegend')],
    [1400, rewardText('randomGoldWeapon', 2)],
    [1700, rewardText('goldKey', 15)],
    [2000, rewardText('seletJinSEZhizhen')],
    [2500, rewardText('exchangeTicket')],
    [3000, rewardText('seletJinSEZhizhen')],
  ]),
};

export const blindBoxTables: Table[] = [
  table('gameCfg_openBlindBox', rows, (row, check, id) => {
    for (const ring of [row.whiteReward, row.greenReward, row.supperReward])
      checkPool(ring, check, 'gameCfg_openBlindBox');
    const before = rows[id - 1];
    check.assert(
      !before || row.drawAllNum > before.drawAllNum,
      'is never used, because drawAllNum is not higher than in the previous row',
    );
    check.assert(rows[id + 1] !== undefined || row.drawAllNum === FOR_EVER, 'the last row must apply for ever');
  }),
  table('gameCfg_openBlindBoxSign', { 1: sign }, (row, check) => {
    checkTrack(row, check, 'gameCfg_openBlindBoxSign');
    checkMilestones(row.spReward, check, 'gameCfg_openBlindBoxSign.spReward');
  }),
];
