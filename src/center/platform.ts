import type { wechat_base } from '../ad/wechat';
import { ROTATING_EVENTS, toRecord, GATED_FEATURES, EVENT_SWITCHES } from '../configs';
import type { Time } from './record';

/**
 * Switches that the operator sets remotely. Fields that end with `Num` contain the number of an event's current run.
 * The player's record of an event is reset if it belongs to a different run.
 */
export interface HeadInfo extends Record<(typeof EVENT_SWITCHES)[number], number> {
  version: string;
  /** Amount of oil that new players get in addition to the maximum. */
  startOil: number;
  /** Whether to hide most paid offers, because an app store is reviewing the game. Currently always false. */
  iospb: boolean;

  qingdTime: Time;
  qingdNum: number;
  openBoxStartdTime: Time;
  /** Duration of the event in days, as in all fields that end with `RunTime` except `ktRunTime`. */
  openBoxRunTime: number;
  openBoxNum: number;
  /** The paper cuttings event */
  NewhuntTwoStartTime: Time;
  NewhuntTwoRunTime: number;
  NewhuntTwoNum: number;

  /** Number of the score ladder's season, which starts at `rankSeasonTime`. */
  rankSeason: number;
  isOpenRankGame: boolean;
  rankSeasonTime: Time;
  /** Number of the duel ladder's season, which starts at `rankNumberTime`. */
  rankNumber: number;
  isOpenPeopleGame: boolean;
  rankNumberTime: Time;
  /** 1 if the map shows the score ladder instead of the duel ladder. */
  pvpMode: number;
  NianNumber: number;
  NianTwoStartTime: Time;
  isOpenNianGame: boolean;
  Newcontr: Time;
  Generalinn: boolean;

  /** Game days after which the screens of the first gift and the three-day gift open automatically. */
  openShouDay: number;
  showThreeDayGift: number;
  /**
   * Game day after which players can buy a hero of their choice for a few hours. If the game is started on that day,
   * the offer begins immediately.
   */
  opencharacterday: number;
  /**
   * Opening days of features, in the order of `GATED_FEATURES`. Mode 1 counts game days. Any other mode counts days
   * since the first login.
   */
  daysControl: (readonly [mode: number, day: number])[];
  /** Seconds of play between two air drops. Currently unused, because the first air drop is never triggered. */
  ktRunTime: number;
}

/** The switches that apply until the account service has answered. */
export const defaultSwitches = (): HeadInfo => ({
  version: '1.0.0',
  startOil: 0,
  iospb: false,
  qingdTime: 1680969600000,
  qingdNum: 1,
  openBoxStartdTime: 1683300000000,
  openBoxRunTime: 5,
  openBoxNum: 1,
  ...toRecord(EVENT_SWITCHES, () => 0),
  ...Object.fromEntries(
    Object.values(ROTATING_EVENTS).map(({ schedulePrefix, run }) => [`${schedulePrefix}RunTime`, run[0]]),
  ),
  turnTableStartTime: 1680969600000,
  turnTableNum: 1,
  openBlindBoxStartTime: 1721750400000,
  openBlindBoxNum: 1,
  // The lucky bags (`keyDraw`)
  NewcartonTwoStartTime: 1721491200000,
  NewhuntTwoStartTime: 1683300000000,
  NewhuntTwoRunTime: 10,
  NewhuntTwoNum: 0,
  rankSeason: 1,
  isOpenRankGame: false,
  rankSeasonTime: 1684827268838,
  rankNumber: 1,
  isOpenPeopleGame: false,
  rankNumberTime: 1684827268838,
  pvpMode: 1,
  NianNumber: 0,
  NianTwoStartTime: 1683300000000,
  isOpenNianGame: false,
  Newcontr: 1683300000000,
  Generalinn: false,
  openShouDay: 5,
  showThreeDayGift: 5,
  opencharacterday: 1,
  daysControl: GATED_FEATURES.map(() => [1, 1]),
  ktRunTime: 30,
});

/**
 * The parts of the platform facade that the game uses: the host application, the player's login, and the remote
 * switches.
 */
export interface Platform {
  /**
   * Whether accounts, purchases and uploads are available. They are provided by the host application or by the web
   * page.
   */
  readonly hasServices: boolean;
  readonly disanfang: { headInfo: HeadInfo };
  /** The bridge to the host application (`androidSDK`). */
  readonly channel: {
    /** The player's id at the account service. */
    userId: number | string;
    /** The player's data from the login at the host, or null before the login. */
    userInfo: { uid: string; channelId: number | string; token: string; username: string } | null;
    /** Returns the key under which the device stores the player's save. */
    nameOfSave(userId: number | string): string;
    /** Send the player's data to the host. `uploadRoleInfoBegan` is for new players. */
    uploadRoleInfo(): void;
    uploadRoleInfoBegan(): void;
    startPayItem(productId: string, allowVoucher?: boolean): void;
    quitGame(): void;
    changeLogin(): void;
    cancelAccount(): void;
  };
  /** The WeChat integration, or null if the game isn't running as a WeChat mini-game or the code hasn't loaded yet. */
  readonly wechat: wechat_base | null;
  /** Whether screens must leave room for a status bar. */
  isStatusBar(): boolean;
  isOpenAudio(): boolean;
  /** Toggles the sound and returns whether it is now on. */
  changeAudioSwitch(): boolean;
  /** Shows a video. `done` receives whether the player has earned the reward. */
  showVideo(page: string, point: string, done: (granted: boolean) => void): void;
  /** Reports an event to the operator's statistics. */
  toStats(event: string, props?: Record<string, unknown>): void;
  /**
   * Updates `headInfo` with the switches from the account service. Returns whether they contain the current runs and
   * seasons.
   */
  dealVaxSwitch(switches: Record<string, unknown>): boolean;
  /**
   * Sets whether a query for orders is running. If there is no answer within ten seconds, the query counts as finished.
   */
  setQueryOrderTime(inFlight: boolean): void;
  /** Queries paid orders now, and several more times over the next ten seconds. */
  lunXunQueryOrder(): void;
}

/** Placeholder for the platform facade until it has started. There is neither a login nor a host. */
export const noPlatform = (): Platform => ({
  hasServices: false,
  disanfang: { headInfo: defaultSwitches() },
  channel: {
    userId: 0,
    userInfo: null,
    nameOfSave: (userId) => `brel_${userId}`,
    uploadRoleInfo: () => {},
    uploadRoleInfoBegan: () => {},
    startPayItem: () => {},
    quitGame: () => {},
    changeLogin: () => {},
    cancelAccount: () => {},
  },
  wechat: null,
  isStatusBar: () => false,
  isOpenAudio: () => true,
  changeAudioSwitch: () => true,
  showVideo: (_page, _point, done) => done(false),
  toStats: () => {},
  dealVaxSwitch: () => false,
  setQueryOrderTime: () => {},
  lunXunQueryOrder: () => {},
});
