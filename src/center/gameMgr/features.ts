import { defines, toRecord, DRAW_EVENT_IDS } from '../../configs';
import { BaseData } from '../baseData';
import type { Time } from '../record';

/** When an event starts, and whether it is open. */
export interface ActivityWindow {
  startTime: Time;
  /** Whether the operator or the settings have opened the event. */
  isInTime2: boolean;
  /** Whether the event is open for this player. */
  isInTime: boolean;
}

/** The rewards of an event. Rewards for draws are grouped by tier (from 0), and rewards for signing in by day. */
export interface EventRewards extends ActivityWindow {
  reward: Record<number, readonly string[]>;
  signReward: readonly string[];
  /** Paid rewards by day, from 1. */
  signBuyReward: Record<number, readonly string[]>;
}

const closedWindow = (): ActivityWindow => ({ startTime: 0, isInTime2: false, isInTime: false });
const noRewards = (): EventRewards => ({ ...closedWindow(), reward: {}, signReward: [], signBuyReward: {} });

/** State of events and other features while the game is running. None of it is saved. */
export class FeatureState extends BaseData {
  // Events
  /**
   * The lucky wheel. `supperCfg` contains the chance of a great reward in percent, and a limit. A wheel that has given
   * more great rewards than this limit gives only common ones.
   */
  turnTableInfo: ActivityWindow & { reward: EventRewards['reward']; supperCfg: readonly number[] } = {
    ...closedWindow(),
    reward: {},
    supperCfg: [],
  };
  /**
   * The events in `DRAW_EVENTS`, which all have the same rules. `supperConfig` is the chance of a great reward, from 0
   * to 1.
   */
  drawEventStates = toRecord(DRAW_EVENT_IDS, () => ({ ...noRewards(), supperConfig: 0 }));
  /** The key draw. The save and the tables call this event `openBoxTwo`. */
  openBoxTwoActiveDt = this.drawEventStates.keyDraw;
  /**
   * The blind boxes. `spReward` contains the milestones in the format "draws_kind_id_count". In `activeInfo`, the first
   * number counts floors instead of draws.
   */
  blindBoxInfo: EventRewards & { spReward: readonly string[] } = { ...noRewards(), spReward: [] };
  /** The chain of gifts. Its cards are arranged like a snake on the screen. */
  snakeGiftActiveDt = closedWindow();
  /** The `openBox` event. Like the celebration and the paper cuttings, it is off by default. */
  activeInfo: EventRewards & {
    spReward: readonly string[];
    /**
     * Number of pots that the player must break on a floor before the key can appear early, and its chance in percent.
     */
    keyConfig: readonly [number, number];
    /**
     * Number of pots that the player must break on a floor before a great reward can appear, its chance in percent, and
     * the maximum number of great rewards per floor.
     */
    supperConfig: readonly [number, number, number];
  } = { ...noRewards(), spReward: [], keyConfig: [0, 0], supperConfig: [0, 0, 0] };
  /** Whether tapping a pot breaks its whole row. */
  isOpenMoreBox = false;
  celebrationWindow = closedWindow();
  /** Rewards for reaching certain numbers of draws in the celebration. */
  allFloorReward: readonly string[] = [];
  /** Paper cuttings. Zombies drop them until `endTime1`, and their shop stays open until `endTime2`. */
  killRewardActivityInfo = { isStart1: false, isStart2: false, endTime1: 0, endTime2: 0 };
  startCarnivalTime: Time = defines.startCarnivalTime;
  isInCarnivalTime = false;

  /** Current round of the boss trial, and its boss. */
  curBossTestWaveNum = 0;
  curBossTestId = defines.bossTestIdList[0];

  // Badges
  isShowCampRed_weapon = false;
  isShowCampRed_role = false;
  isHaveComposeCrystal = false;
  isFirstGiftRed = false;
  isCanGetPassCheckReward = false;
}
