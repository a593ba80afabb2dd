import { defaultSwitches, type HeadInfo } from '../center/platform';
import { EVENT_SWITCHES } from '../configs';
import { settings } from '../configs/settings';
import { env } from '../engine';

type Pair = HeadInfo['daysControl'][number];
type NumberName = { [K in keyof HeadInfo]: HeadInfo[K] extends number ? K : never }[keyof HeadInfo];

/** An answer of this version is for the store's reviewers, who get values of their own. */
const REVIEW = '1.0.0';

/** Kinds of ads of other firms, by fixed numbers. Nothing in the game reads them. */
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
  /** Logs the player in with the ads, then calls `done`. */
  loginDone(adId: string, done: () => void): void;
  /** Ads of other firms that can be shown. */
  getDisanfangAdList(): readonly unknown[];
}

/** Numbers that every build takes out of an answer as they are. */
const REMOTE_NUMBERS: readonly NumberName[] = [
  ...EVENT_SWITCHES,
  'rankNumber',
  'rankNumberTime',
  'openShouDay',
  'showThreeDayGift',
  'opencharacterday',
];

/** Seasons of the spring trial, for a build that has it. */
const SPRING_TRIAL_NUMBERS: readonly NumberName[] = ['NianNumber', 'NianTwoStartTime'];
/** Seasons of the score ladder, for a build that has it. */
const SCORE_LADDER_NUMBERS: readonly NumberName[] = ['rankSeason', 'rankSeasonTime'];

/** Numbers of runs and seasons: records of another one are cleared. */
const RUN_NUMBERS: readonly NumberName[] = ['turnTableNum', 'openBlindBoxNum', 'NewcartonTwoNum', 'rankNumber'];

/** Events that are over: whoever has an answer of the operator doesn't see them, unless a setting brings them back. */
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

/** A number, also as text; what is neither keeps what was there. */
function numberOr(value: unknown, usual: number): number {
  const isGiven = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  return isGiven && Number.isFinite(Number(value)) ? Number(value) : usual;
}

/**
 * "1_3,2_5": pairs in the order of their features, 1 for game days or another number for days since the first login, and
 * the first day. One that is missing or can't be read stays as it is.
 */
const readOpeningDays = (text: unknown, usual: HeadInfo['daysControl']): HeadInfo['daysControl'] => {
  const pairs = typeof text === 'string' ? text.split(',') : [];
  return usual.map((pair, i): Pair => {
    const [countedBy, day] = (pairs[i] ?? '').split('_').map((part) => numberOr(part, NaN));
    return countedBy >= 0 && day >= 0 ? [countedBy, day] : pair;
  });
};

/** The operator's switches: built in until the account service answers. Later only the ladders' seasons change. */
export class Switches {
  headInfo = defaultSwitches();
  readonly adType = adType;
  /** Set by a build that shows ads of other firms. */
  adTools: AdTools | null = null;

  // Nothing calls these three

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

  /** Takes the operator's switches out of the account service's answer. Returns whether it says which runs and seasons are on. */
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
