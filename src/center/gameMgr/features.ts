import { defines, toRecord, DRAW_EVENT_IDS } from '../../configs';
import { BaseData } from '../baseData';
import type { Time } from '../record';

/** When an activity runs. */
export interface ActivityWindow {
  startTime: Time;
  /** The operator has it open. */
  isInTime2: boolean;
  /** It is open for this player. */
  isInTime: boolean;
}

/** With what the tables offer at the player's step. Rewards by tier from 0, sign-in rewards by day. */
export interface DrawEventOffer extends ActivityWindow {
  reward: Record<number, readonly string[]>;
  signReward: readonly string[];
  /** From day 1. */
  signBuyReward: Record<number, readonly string[]>;
}

const closedWindow = (): ActivityWindow => ({ startTime: 0, isInTime2: false, isInTime: false });
const emptyOffer = (): DrawEventOffer => ({ ...closedWindow(), reward: {}, signReward: [], signBuyReward: {} });

/** What features have worked out since the game was started. Nothing of it is saved. */
export class FeatureState extends BaseData {
  // Activities
  turnTableInfo: ActivityWindow & { reward: DrawEventOffer['reward']; supperCfg: readonly number[] } = {
    ...closedWindow(),
    reward: {},
    supperCfg: [],
  };
  /** Events of the usual kind; `supperConfig` is the chance of a great reward, 0 to 1. */
  drawEventWindows = toRecord(DRAW_EVENT_IDS, () => ({ ...emptyOffer(), supperConfig: 0 }));
  openBoxTwoActiveDt = this.drawEventWindows.keyDraw;
  blindBoxInfo: DrawEventOffer & { spReward: readonly string[] } = { ...emptyOffer(), spReward: [] };
  snakeGiftActiveDt = closedWindow();
  /** These two rest, and so does the kill-drop event. */
  activeInfo: DrawEventOffer & {
    spReward: readonly string[];
    /** Pots broken before the key, or a great reward, may come; its chance in percent; most great ones of a floor. */
    keyConfig: readonly [number, number];
    supperConfig: readonly [number, number, number];
  } = { ...emptyOffer(), spReward: [], keyConfig: [0, 0], supperConfig: [0, 0, 0] };
  /** A tap on a pot breaks its whole row. */
  isOpenMoreBox = false;
  celebrationWindow = closedWindow();
  /** Rewards for so many draws. */
  allFloorReward: readonly string[] = [];
  killRewardActivityInfo = { isStart1: false, isStart2: false, endTime1: 0, endTime2: 0 };
  startCarnivalTime: Time = defines.startCarnivalTime;
  isInCarnivalTime = false;

  /** Round of the boss trial, and its boss. */
  curBossTestWaveNum = 0;
  curBossTestId = defines.bossTestIdList[0];

  // Badges
  isShowCampRed_weapon = false;
  isShowCampRed_role = false;
  isHaveComposeCrystal = false;
  isFirstGiftRed = false;
  isCanGetPassCheckReward = false;
}
