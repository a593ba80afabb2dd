import { defaultSwitches, type HeadInfo } from '../center/platform';
import { EVENT_SWITCHES } from '../configs';
import { settings } from '../configs/settings';
import { env } from '../engine';

type Pair = HeadInfo['daysControl'][number];
type NumberName = { [K in keyof HeadInfo]: HeadInfo[K] extends number ? K : never }[keyof HeadInfo];

/**
 * Responses with this version are meant for app store reviewers. They carry a separate set of values, prefixed with
 * "s_".
 */
const REVIEW = '1.0.0';

/** Ids of the third-party ad types. Currently unused. */
export const adType = {
  blockAd: 1,
  fullAd: 2,
  centerAd: 3,
  bottomAd: 4,
  falseAd: 5,
  cebianAd: 6,
  Introduce: 7,
  randomAd: 8,
  fullAd2: 9,
  friendAd: 10,
  friendAd2: 11,
  flanksAd: 12,
  falseHb: 13,
  falseHb_btn: 14,
} as const;

export interface AdTools {
  /** Logs the player in to the ad service, then calls `done`. */
  loginDone(adId: string, done: () => void): void;
  /** Returns the third-party ads that are available. */
  getDisanfangAdList(): readonly unknown[];
}

/** Numbers that are always read from the response. */
const REMOTE_NUMBERS: readonly NumberName[] = [
  ...EVENT_SWITCHES,
  'rankNumber',
  'rankNumberTime',
  'openShouDay',
  'showThreeDayGift',
  'opencharacterday',
];

/** Season number and start time of the spring trial. Only read if the trial is enabled. */
const SPRING_TRIAL_NUMBERS: readonly NumberName[] = ['NianNumber', 'NianTwoStartTime'];
/** Season number and start time of the score ladder. Only read if the ladder is enabled. */
const SCORE_LADDER_NUMBERS: readonly NumberName[] = ['rankSeason', 'rankSeasonTime'];

/**
 * These numbers identify the current run of an event or the current season of a ladder. When one of them changes, the
 * player's progress in the previous run or season is reset.
 */
const RUN_NUMBERS: readonly NumberName[] = ['turnTableNum', 'openBlindBoxNum', 'NewcartonTwoNum', 'rankNumber'];

/**
 * Switches that hide events that have ended. They apply once the account service has responded, unless a setting
 * enables the event.
 */
const ENDED_EVENTS: Partial<HeadInfo> = {
  qingdTime: 0,
  openBoxStartdTime: 0,
  openBoxRunTime: 0,
  NewhuntTwoStartTime: 0,
  NewhuntTwoRunTime: 0,
  rankSeasonTime: 0,
  NianTwoStartTime: 0,
  Newcontr: 0,
  pvpMode: 2,
};

/** Converts a number or numeric string to a number. Returns `usual` for anything else. */
function numberOr(value: unknown, usual: number): number {
  const isGiven = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  return isGiven && Number.isFinite(Number(value)) ? Number(value) : usual;
}

/**
 * Parses the opening days of features, such as "1_3,2_5", with one pair per feature. If the first number of a pair is
 * 1, the second is a game day. Otherwise, it counts days since the first login. Missing or invalid pairs keep their
 * default.
 */
const readOpeningDays = (text: unknown, usual: HeadInfo['daysControl']): HeadInfo['daysControl'] => {
  const pairs = typeof text === 'string' ? text.split(',') : [];
  return usual.map((pair, i): Pair => {
    const [countedBy, day] = (pairs[i] ?? '').split('_').map((part) => numberOr(part, NaN));
    return countedBy >= 0 && day >= 0 ? [countedBy, day] : pair;
  });
};

/**
 * The operator's switches. They have default values until the account service responds. After that, only the seasons of
 * the ladders change.
 */
export class Switches {
  headInfo = defaultSwitches();
  readonly adType = adType;
  /** Set by a build that shows third-party ads. */
  adTools: AdTools | null = null;

  // The next three methods are currently unused

  setHeadInfo(headInfo?: HeadInfo | null): void {
    if (headInfo) this.headInfo = headInfo;
  }
  loginDone(adId: string | undefined, done: () => void): void {
    if (adId && this.adTools) this.adTools.loginDone(adId, done);
    else env.setTimeout(done, 200);
  }
  getDisanfangAdList(): readonly unknown[] {
    return this.adTools?.getDisanfangAdList() ?? [];
  }

  /**
   * Reads the operator's switches from the account service's response. Returns whether the response contains all of
   * `RUN_NUMBERS`.
   */
  dealVaxSwitch(answer: Record<string, unknown>): boolean {
    const usual = defaultSwitches();
    const isReview = String(answer.version) === REVIEW;
    const valueOf = (name: string): unknown => answer[isReview ? `s_${name}` : name];
    const ladder = valueOf('isOpenPeopleGame');
    const headInfo: HeadInfo = {
      ...usual,
      ...ENDED_EVENTS,
      version: typeof answer.version === 'string' ? answer.version : usual.version,
      startOil: numberOr(answer.startOil, usual.startOil),
      isOpenPeopleGame: ladder === undefined ? usual.isOpenPeopleGame : numberOr(ladder, 0) === 1,
      daysControl: readOpeningDays(valueOf('daysControl'), usual.daysControl),
    };
    if (settings.springTrial) {
      headInfo.isOpenNianGame = true;
      for (const name of SPRING_TRIAL_NUMBERS) headInfo[name] = numberOr(valueOf(name), usual[name]);
    }
    if (settings.scoreLadder) {
      Object.assign(headInfo, { isOpenRankGame: true, pvpMode: 1 });
      for (const name of SCORE_LADDER_NUMBERS) headInfo[name] = numberOr(valueOf(name), usual[name]);
    }
    headInfo.Generalinn = settings.newcomersLadder;
    for (const name of REMOTE_NUMBERS) headInfo[name] = numberOr(valueOf(name), usual[name]);
    this.headInfo = headInfo;
    env.log('远程配置', headInfo.version, headInfo.startOil);
    return RUN_NUMBERS.every((name) => !Number.isNaN(numberOr(valueOf(name), NaN)));
  }
}
