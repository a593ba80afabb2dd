/**
 * Events that are disabled by default: the celebration's board, the breakable pots, and the paper cuttings that zombies
 * drop.
 */
import type { Table } from '../table';
import { table } from '../table';
import type { DrawRange } from './draws';
import { checkPool, checkDrawRanges, FOR_EVER, distinctRewards, pool } from './draws';
import type { Reward } from './items';
import { item, KIND, rewardText } from './items';
import { EVENT_PETS, EVENT_SKINS } from './goods-and-prizes';
import type { SignTrackRow } from './sign-track';
import { checkMilestones, checkTrack, milestones, signTrack } from './sign-track';

export interface CelebrationRow {
  /** Rewards of the board's cells. Each opened cell pays one. */
  commonReward: string[];
  /** Rewards of the board's twelve lines. Only three lines, drawn by weight, are active. */
  supperReward: string[];
  /** Range of draws in which the row applies. */
  drawTime: DrawRange;
}

export interface CelebrationSignRow extends SignTrackRow {
  /** Milestone rewards for the total number of draws or, in the pots event, for the floor reached. */
  cengReward: string[];
}

export interface PotsRow {
  /** Common and great rewards that a pot can contain, with weights. */
  commonReward: string[];
  supperReward: string[];
  /**
   * [number of broken pots after which the key to the next floor can appear, its chance in percent]. If the key doesn't
   * appear earlier, it is in the last pot.
   */
  keyConfig: [number, number];
  /** [number of broken pots after which a great reward can appear, its chance in percent, maximum number per floor] */
  supperConfig: [number, number, number];
  /** Range of floors in which the row applies. */
  drawTime: DrawRange;
}

export interface PotsSignRow extends CelebrationSignRow {
  /** Common and great rewards for the preview, in the format "kind_id". */
  ptReward: string[];
  jxReward: string[];
}

export interface PaperCuttingRow {
  costNum: number;
  /** Maximum number of exchanges per player. */
  exchangeNum: number;
  reward: Reward;
}

const SMALL_REWARDS = pool(
  [100, 'gem', 20],
  [80, 'material', 200],
  [80, 'bullet', 200],
  [80, 'food', 400],
  [60, 'moneyBox1'],
  [50, 'blueKey'],
  [50, 'institutePower', 15],
);

const celebration: Record<number, CelebrationRow> = {
  1: {
    commonReward: [...SMALL_REWARDS, ...pool([30, 'moneyBox2'], [30, 'gem', 50])],
    supperReward: pool(
      [60, 'talkPhone', 2],
      [60, 'goldKey', 2],
      [60, 'purpleKey', 3],
      [50, 'gem', 300],
      [50, 'randomBlueWeapon'],
      [50, 'moneyBox3', 2],
      [40, 'instituteCore', 15],
      [40, 'institutePower', 150],
      [30, 'randomPurpleWeapon'],
      [15, 'selectEpic'],
      [10, 'randomZhiZhenPurpleWeapon'],
      [5, 'selectZhiZhen'],
    ),
    drawTime: [0, FOR_EVER],
  },
};

const celebrationSign: CelebrationSignRow = {
  ...signTrack([
    [{ ticket: 3 }, { ticket: 5, gem: 100, moneyBox2: 1 }],
    [{ gem: 50 }, { ticket: 5, talkPhone: 1, institutePower: 30 }],
    [{ ticket: 3 }, { ticket: 5, gem: 100, blueKey: 2 }],
    [{ purpleKey: 1 }, { ticket: 5, goldKey: 1, instituteCore: 3 }],
    [{ talkPhone: 1 }, { ticket: 10, talkPhone: 2, goldKey: 2 }],
  ]),
  cengReward: milestones([
    [20, rewardText('gem', 100)],
    [50, rewardText('talkPhone', 2)],
    [100, rewardText('randomPurpleWeapon')],
    [200, rewardText('selectEpic')],
    [350, rewardText('goldKey', 8)],
    [500, rewardText('selectZhiZhen')],
    [700, rewardText('gem', 2000)],
    [1000, rewardText('selectLegend')],
    [1400, rewardText('talkPhone', 20)],
    [2000, rewardText('seletJinSEZhizhen')],
    [2600, rewardText('exChangeTicketCelebration')],
  ]),
};

const pots: Record<number, PotsRow> = {
  1: {
    commonReward: [...SMALL_REWARDS, ...pool([40, 'randomGreenWhiteWeapon'], [40, 'randomSlug'])],
    supperReward: pool([50, 'talkPhone'], [50, 'goldKey'], [30, 'gem', 200], [20, 'randomBlueWeapon']),
    keyConfig: [8, 12],
    supperConfig: [4, 6, 1],
    drawTime: [1, 20],
  },
  2: {
    commonReward: [...SMALL_REWARDS, ...pool([40, 'randomGreenWeapon'], [40, 'randomSlug_green'])],
    supperReward: pool([50, 'talkPhone', 2], [50, 'goldKey', 2], [30, 'gem', 400], [15, 'randomPurpleWeapon']),
    keyConfig: [10, 12],
    supperConfig: [4, 8, 2],
    drawTime: [21, FOR_EVER],
  },
};

const potsSign: PotsSignRow = {
  ...signTrack([
    [{ openBoxHammer: 8 }, { openBoxHammer: 15, gem: 100, moneyBox2: 1 }],
    [{ gem: 50 }, { openBoxHammer: 15, talkPhone: 1, institutePower: 30 }],
    [{ openBoxHammer: 8 }, { openBoxHammer: 15, gem: 100, blueKey: 2 }],
    [{ purpleKey: 1 }, { openBoxHammer: 15, goldKey: 1, instituteCore: 3 }],
    [{ talkPhone: 1 }, { openBoxHammer: 30, talkPhone: 2, goldKey: 2 }],
  ]),
  ptReward: distinctRewards(Object.values(pots).map((row) => row.commonReward)),
  jxReward: distinctRewards(Object.values(pots).map((row) => row.supperReward)),
  cengReward: milestones([
    [3, rewardText('gem', 100)],
    [6, rewardText('talkPhone', 2)],
    [10, rewardText('randomPurpleWeapon')],
    [15, rewardText('goldKey', 4)],
    [20, rewardText('selectEpic')],
    [30, rewardText('selectZhiZhen')],
    [40, rewardText('randomGoldWeapon')],
    [50, `${KIND.skin}_${EVENT_SKINS.openBox}_1`],
    [65, `${KIND.pet}_${EVENT_PETS.openBox}_1`],
    [80, rewardText('exchangeTicket')],
    [100, rewardText('seletJinSEZhizhen')],
  ]),
};

/** Zombies drop at most 100 paper cuttings per day. The event lasts ten days. */
const paperCuttings: Record<number, PaperCuttingRow> = {
  1: { costNum: 400, exchangeNum: 1, reward: item('selectZhiZhen') },
  2: { costNum: 250, exchangeNum: 1, reward: item('selectEpic') },
  3: { costNum: 180, exchangeNum: 2, reward: item('randomPurpleWeapon') },
  4: { costNum: 60, exchangeNum: 5, reward: item('talkPhone') },
  5: { costNum: 60, exchangeNum: 5, reward: item('goldKey') },
  6: { costNum: 60, exchangeNum: 3, reward: item('randomBlueWeapon') },
  7: { costNum: 20, exchangeNum: 10, reward: item('moneyBox3') },
  8: { costNum: 15, exchangeNum: 20, reward: item('gem', 60) },
  9: { costNum: 10, exchangeNum: 20, reward: item('material', 500) },
};

export const disabledEventTables: Table[] = [
  table('gameCfg_celebration', celebration, (row, check, id) => {
    check.length(row.supperReward, 12, 'lines');
    checkPool(row.commonReward, check, 'gameCfg_celebration.commonReward');
    checkPool(row.supperReward, check, 'gameCfg_celebration.supperReward');
    check.assert(
      row.supperReward.filter((entry) => !entry.endsWith('_0')).length >= 3,
      'needs at least three rewards with a weight above 0',
    );
    checkDrawRanges(celebration, check, id, 0);
  }),
  table('gameCfg_celebrateSign', { 1: celebrationSign }, (row, check) => {
    checkTrack(row, check, 'gameCfg_celebrateSign');
    checkMilestones(row.cengReward, check, 'gameCfg_celebrateSign.cengReward');
  }),
  table('gameCfg_openBox', pots, (row, check, id) => {
    checkPool(row.commonReward, check, 'gameCfg_openBox');
    checkPool(row.supperReward, check, 'gameCfg_openBox');
    checkDrawRanges(pots, check, id, 1);
  }),
  table('gameCfg_openBoxSign', { 1: potsSign }, (row, check) => {
    checkTrack(row, check, 'gameCfg_openBoxSign');
    checkMilestones(row.cengReward, check, 'gameCfg_openBoxSign.cengReward');
    for (const name of [...row.ptReward, ...row.jxReward]) check.reward(name);
  }),
  table('gameCfg_killActionChange', paperCuttings, (row, check) => {
    check.reward(row.reward.join('_'), 'gameCfg_killActionChange');
    check.assert(row.costNum > 0 && row.exchangeNum > 0, 'costNum and exchangeNum must be above 0');
  }),
];
