import { defines, toRecord, DRAW_EVENT_IDS } from '../../configs';
import { BaseData } from '../baseData';
import type { Time } from '../record';

/** When an event runs. */
export interface ActivityWindow {
  startTime: Time;
  /** The operator or the settings have it open. */
  isInTime2: boolean;
  /** It is open for this player. */
  isInTime: boolean;
}

/** An event with the rewards for the player's progress: of draws by tier from 0, of sign-in by day. */
export interface EventRewards extends ActivityWindow {
  reward: Record<number, readonly string[]>;
  signReward: readonly string[];
  /** From day 1. */
  signBuyReward: Record<number, readonly string[]>;
}

const closedWindow = (): ActivityWindow => ({ startTime: 0, isInTime2: false, isInTime: false });
const noRewards = (): EventRewards => ({ ...closedWindow(), reward: {}, signReward: [], signBuyReward: {} });

/** State of events and other features while the game runs. Nothing of it is saved. */
export class FeatureState extends BaseData {
  // Events
  /** `supperCfg`: the chance of a great reward in percent, and one less than the most that a wheel gives. */
  turnTableInfo: ActivityWindow & { reward: EventRewards['reward']; supperCfg: readonly number[] } = {
    ...closedWindow(),
    reward: {},
    supperCfg: [],
  };
  /** Events of the usual kind; `supperConfig` is the chance of a great reward, 0 to 1. */
  drawEventStates = toRecord(DRAW_EVENT_IDS, () => ({ ...noRewards(), supperConfig: 0 }));
  /** The key draw, which saves and tables call `openBoxTwo`. */
  openBoxTwoActiveDt = this.drawEventStates.keyDraw;
  /** `spReward`, here and below: rewards for a number of draws (of the open box: floors), "number_kind_id_count". */
  blindBoxInfo: EventRewards & { spReward: readonly string[] } = { ...noRewards(), spReward: [] };
  /** The chain of gifts, whose cards wind over the screen like a snake. */
  snakeGiftActiveDt = closedWindow();
  /** The open box. This event, the celebration and the paper cuttings are off by default. */
  activeInfo: EventRewards & {
    spReward: readonly string[];
    /** Pots of a floor to break before the key can come early, and its chance in percent. */
    keyConfig: readonly [number, number];
    /** The same for a great reward, and the most of them on a floor. */
    supperConfig: readonly [number, number, number];
  } = { ...noRewards(), spReward: [], keyConfig: [0, 0], supperConfig: [0, 0, 0] };
  /** A tap on a pot breaks its whole row. */
  isOpenMoreBox = false;
  celebrationWindow = closedWindow();
  /** The celebration's rewards for a number of draws. */
  allFloorReward: readonly string[] = [];
  /** Paper cuttings: zombies drop them until the first end, and their shop stays open until the second. */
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
