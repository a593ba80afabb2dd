import { GATED_FEATURES, type GatedFeature } from '../src/configs';
import { rotatingEventsAt, seasonAt, springTrialAt } from './calendar';
import { ApiError, textOf, type ServiceContext, type RouteGroup } from './routes';

/**
 * The game day on which each feature appears. Offers appear over several days, so that the player doesn't get all of
 * them on the first evening.
 */
const FIRST_DAY: Record<GatedFeature, number> = {
  carnival: 3,
  discount: 4,
  chapterPacks: 2,
  giftChain: 6,
  dailyDeal: 3,
  threeDayGift: 5,
  celebration: 5,
  turnTable: 5,
  keyDraw: 5,
  blindBox: 5,
};

/** The operator's current switches. `HeadInfo` (src/center/platform.ts) explains most of them. */
export function switchesAt(now: number): Record<string, string | number> {
  const season = seasonAt(now);
  const spring = springTrialAt(now);
  return {
    version: '1.1.0',
    startOil: 0,
    openShouDay: 3,
    showThreeDayGift: 5,
    opencharacterday: 4,
    daysControl: GATED_FEATURES.map((feature) => `1_${FIRST_DAY[feature]}`).join(),
    ...Object.fromEntries(
      rotatingEventsAt(now).flatMap(([schedulePrefix, { number, start, days }]) => [
        [`${schedulePrefix}Num`, number],
        [`${schedulePrefix}StartTime`, start],
        [`${schedulePrefix}RunTime`, days],
      ]),
    ),
    isOpenPeopleGame: 1,
    rankNumber: season.number,
    rankNumberTime: season.start,
    NianNumber: spring.number,
    NianTwoStartTime: spring.start,
    rankSeason: season.number,
    rankSeasonTime: season.start,
  };
}

export const switches = ({ now }: ServiceContext): RouteGroup => ({
  public: {
    'GET /api/getServerTime': () => now(),
    'POST /api/getGameConfigList': () => switchesAt(now()),
    'POST /api/getNewConfigs': (body) => {
      const key = textOf(body, 'key', 60);
      if (key !== 'controlSwCfg') throw new ApiError(1, '配置不存在！');
      return { [key]: switchesAt(now()) };
    },
  },
});
