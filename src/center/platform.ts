import type { wechat_base } from '../ad/wechat';
import { ROTATING_EVENTS, toRecord, GATED_FEATURES, EVENT_SWITCHES } from '../configs';
import type { Time } from './record';

/**
 * Switches that the operator sets remotely. `…Num` is the number of the current run: a record of another run starts
 * over.
 */
export interface HeadInfo extends Record<(typeof EVENT_SWITCHES)[number], number> {
  version: string;
  /** Oil that a new player gets on top of a full store. */
  startOil: number;
  /** Hides most paid offers, for a store's reviewers. Nothing sets it. */
  iospb: boolean;

  qingdTime: Time;
  qingdNum: number;
  openBoxStartdTime: Time;
  /** Days, like every run time. */
  openBoxRunTime: number;
  openBoxNum: number;
  /** The paper cuttings, which zombies drop. */
  NewhuntTwoStartTime: Time;
  NewhuntTwoRunTime: number;
  NewhuntTwoNum: number;

  /** The score ladder: its season, whether it is on, and when the season began. */
  rankSeason: number;
  isOpenRankGame: boolean;
  rankSeasonTime: Time;
  /** The same for the ladder of duels. */
  rankNumber: number;
  isOpenPeopleGame: boolean;
  rankNumberTime: Time;
  /** 1: the map offers the score ladder instead of the duels. */
  pvpMode: number;
  NianNumber: number;
  NianTwoStartTime: Time;
  isOpenNianGame: boolean;
  Newcontr: Time;
  Generalinn: boolean;

  /** Game days after which the gift for a first purchase and the three-day gift open by themselves. */
  openShouDay: number;
  showThreeDayGift: number;
  /** Game day after which a chosen hero is offered for some hours; after a restart on that day at once. */
  opencharacterday: number;
  /** By feature, as in `GATED_FEATURES`: 1 for game days, else for days since the first login; and its first day. */
  daysControl: (readonly [mode: number, day: number])[];
  /** Seconds of play from one air drop to the next. Nothing sends the first one. */
  ktRunTime: number;
}

/** Used until the account service has answered. */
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

/** What the game needs of the platform facade: the host application, who plays, the remote switches. */
export interface Platform {
  /** The game has an account, purchases and uploads; a page can have them, too. */
  readonly hasServices: boolean;
  readonly disanfang: { headInfo: HeadInfo };
  /** The bridge to the host application (`androidSDK`). */
  readonly channel: {
    /** The account service's name for the player. */
    userId: number | string;
    /** What the host's login gave. */
    userInfo: { uid: string; channelId: number | string; token: string; username: string } | null;
    /** Where this device keeps the save of the player who is logged in. */
    nameOfSave(userId: number | string): string;
    /** Tells the host who plays; the second one about a new player. */
    uploadRoleInfo(): void;
    uploadRoleInfoBegan(): void;
    startPayItem(productId: string, allowVoucher?: boolean): void;
    quitGame(): void;
    changeLogin(): void;
    cancelAccount(): void;
  };
  /** The game's side of WeChat, when it runs there as a mini-game; null everywhere else, and until its code has come. */
  readonly wechat: wechat_base | null;
  /** Screens leave room for a status bar. */
  isStatusBar(): boolean;
  isOpenAudio(): boolean;
  /** Returns whether sound is on now. */
  changeAudioSwitch(): boolean;
  /** `done` gets whether the player has earned the reward. */
  showVideo(page: string, point: string, done: (granted: boolean) => void): void;
  /** Reports an event to the operator's statistics. */
  toStats(event: string, props?: Record<string, unknown>): void;
  /** Rebuilds `headInfo` from the account service's list. Returns whether it says which runs and seasons are on. */
  dealVaxSwitch(switches: Record<string, unknown>): boolean;
  /** Notes whether a query for orders is running. One without an answer counts as over after ten seconds. */
  setQueryOrderTime(inFlight: boolean): void;
  /** Looks for paid orders now, and again for some seconds. */
  lunXunQueryOrder(): void;
}

/** Placeholder until the platform facade has started: no login, no host. */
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
