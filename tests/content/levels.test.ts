/*
 * Checks the campaign data in two ways. The first tests judge five seeded simulations of a
 * baseline player, which are computed once at load and shared; the rest read the day, room and
 * night tables directly. Tables are looked up by the day number itself, but playthroughs are
 * arrays that start with day 1 at index 0, hence the `day - 1`. Many checks collect the offending
 * days in a list and expect it to be empty, so that a failure shows all of them at once.
 */
import { describe, expect, it } from 'vitest';
import { dayTable, dayRoomsTable, type DayRow, type RoomsRow } from '../../content/levels/main-line';
import { nightTable, type NightRow } from '../../content/levels/nights';
import { simulate, type DayState } from '../../content/levels/baseline-player';
import { spawnerRow } from '../../content/levels/spawners';
import { CHAPTER_DAYS } from '../../content/curve';
import { DAY_TEMPLATES } from '../../content/levels/day-templates';
import { DAYS } from '../../content/levels/story';
import { firstDayOf, hasAttack } from '../../content/levels/spawn-sets';
import { campBuildInfo } from '../../content/world/camp-buildings';
import { defines } from '../../src/configs';

const MAX_WAIT = 1;
/**
 * Simulated players, who complete eight game days on the first calendar day, then six, five and four, and from then on
 * three a day.
 */
const playthroughs = [1, 2, 3, 4, 5].map((seed) => simulate((calendarDay) => [8, 6, 5, 4][calendarDay - 1] ?? 3, seed));
/**
 * Index 2 is the middle of five sorted values, so it must change if the number of seeds changes.
 * The values 3, 1, 9, 2, 4 sort to 1, 2, 3, 4, 9 and give 3.
 */
const median = (day: number, of: (m: DayState) => number): number =>
  playthroughs.map((playthrough) => of(playthrough[day - 1])).sort((a, b) => a - b)[2];

describe('a free player on the main line', () => {
  it('reaches the last day, and is never stuck for more than one calendar day', () => {
    for (const playthrough of playthroughs) {
      expect(playthrough.length).toBe(DAYS.length);
      // Because of `slice(1)`, `playthrough[i]` is the day before `m`. Calendar days 4, 4, 5 give
      // waits of 0 and 1.
      const waits = playthrough.slice(1).map((m, i) => m.calendarDay - playthrough[i].calendarDay);
      expect(Math.max(...waits)).toBeLessThanOrEqual(MAX_WAIT);
    }
  });

  it('meets zombies of the intended strength on every day', () => {
    const off = DAYS.flatMap(({ day }) => {
      const volleys = median(day, (m) => m.volleysPerZombie);
      const bites = median(day, (m) => m.bitesToDie);
      // The first playthrough decides if the day has a boss. Without `bossSeconds`, `boss` stays
      // undefined and its limits don't apply.
      const boss = playthroughs[0][day - 1].bossSeconds && median(day, (m) => m.bossSeconds!);
      const fine = volleys > 0.5 && volleys < 4.8 && bites > 3.5 && (boss === undefined || (boss > 20 && boss < 140));
      return fine ? [] : [{ day, volleys, bites, boss }];
    });
    expect(off).toEqual([]);
  });

  it('can afford an upgrade on every calendar day, with at most two exceptions', () => {
    for (const playthrough of playthroughs) {
      // Several game days share a calendar day, so their purchases are added up first. A calendar
      // day is idle only if the sum is 0.
      const raised = new Map<number, number>();
      for (const m of playthrough) raised.set(m.calendarDay, (raised.get(m.calendarDay) ?? 0) + m.levelsBought);
      // On the last calendar day, the main line ends before the player spends the gold.
      raised.delete(playthrough[playthrough.length - 1].calendarDay);
      const idle = [...raised].flatMap(([play, n]) => (n === 0 ? [play] : []));
      expect(idle.length, `days ${idle.join(', ')}`).toBeLessThanOrEqual(2);
    }
  });
});

const MODES = [
  defines.challengeUnLockDay,
  defines.endLessModeUnLockDay,
  defines.rankModeUnlockDay,
  defines.hardModUnLockDay,
  defines.cataclysmModeUnlockDay,
  defines.brokenBrigdemModeUnlockDay,
];
/**
 * The first range ends with the boss of the fourth chapter, the second with the last day that has themed zombies. A new
 * theme also counts as something new.
 */
it.each([
  [1, 132, 3],
  [133, 260, 4],
])('from day %i to day %i, the main line brings something new at least every %i days', (from, to, every) => {
  // The filter callback fills this set while it walks through `DAYS`, so the result depends on the
  // days being in order.
  const met = new Set<string>();
  const fresh = DAYS.filter(({ day, template }) => {
    const { mapId, monList } = dayTable.rows[day] as DayRow;
    // The prefixes keep a street and a zombie with the same number apart within one set.
    const seen = [
      `street ${mapId}`,
      ...monList.map((id) => `zombie ${id}`),
      ...(DAY_TEMPLATES[template].themeZombies ? [template] : []),
    ];
    const opens = MODES.includes(day) || Object.values(campBuildInfo.rows).some(({ unLockDay }) => unLockDay === day);
    // This has to be decided before the next line adds today's entries, or nothing would ever
    // count as new.
    const isNew = opens || seen.some((what) => !met.has(what));
    for (const what of seen) met.add(what);
    return isNew;
  }).map(({ day }) => day);
  // The previous new day may lie before the range. If days 130 and 134 are new, the gap of 4 is
  // allowed from day 133 on, but a gap of 5 isn't.
  const late = fresh.filter((day, i) => day >= from && day <= to && day - (fresh[i - 1] ?? 0) > every);
  expect(late).toEqual([]);
  // The gaps above end at a new day, so a quiet stretch at the end of the range needs its own
  // check. For 132 and 3, one of the days 130 to 132 must be new.
  expect(fresh.some((day) => day > to - every && day <= to)).toBe(true);
});

it('the main line never repeats the same streets for long', () => {
  const streets = DAYS.map(({ day }) => (dayTable.rows[day] as DayRow).mapId);
  expect(streets.filter((map, i) => map === streets[i - 1] && map === streets[i - 2])).toEqual([]);
  for (const [from, to] of CHAPTER_DAYS) {
    const its = streets.slice(from - 1, to);
    // Counts how often the most frequent street occurs. In a chapter of ten days, 5 times passes
    // and 6 times fails.
    const most = Math.max(...its.map((map) => its.filter((other) => other === map).length));
    expect([from, most <= its.length / 2]).toEqual([from, true]);
  }
});

it('the main line introduces every zombie alone before it appears in a crowd, a room or a night', () => {
  const early = DAYS.flatMap(({ day }) => {
    const { monsters, monstersRate, response } = dayTable.rows[day] as DayRow;
    const rooms = (dayRoomsTable.rows[day] as RoomsRow | undefined)?.monstersRate.flat() ?? [];
    const night = (nightTable.rows[day] as NightRow | undefined)?.response ?? [];
    const waves = [...response, ...night].flatMap((text) => spawnerRow(Number(text.split('_')[1])).monWave);
    // The first entry of `monsters` is skipped; in the others, the id is the second part of the
    // text.
    const fixed = monsters.slice(1).map((text) => Number(String(text).split('_')[1]));
    // `parseInt` stops at the underscore, so '12_30' gives 12.
    const ids = new Set([...fixed, ...[...monstersRate, ...rooms, ...waves].map((text) => parseInt(text))]);
    // Ids from 100 on are ignored. An id without a first day isn't reported either, since
    // comparing undefined gives false.
    return [...ids].filter((id) => id < 100 && firstDayOf.get(id)! > day).map((id) => `${id} on day ${day}`);
  });
  expect(early).toEqual([]);
});

it('exploding zombies are common only on days with themed zombies', () => {
  const full = DAYS.filter(({ day, template }) => {
    const weights = (dayTable.rows[day] as DayRow).monstersRate.map((text) => text.split('_').map(Number));
    const sum = (of: number[][]): number => of.reduce((total, [, weight]) => total + weight, 0);
    const exploding = weights.filter(([id]) => hasAttack(id, 'blast'));
    // The total includes the exploding zombies. With a total weight of 40, they may have 10, but
    // not 11.
    return !DAY_TEMPLATES[template].themeZombies && sum(exploding) > sum(weights) / 4;
  });
  expect(full.map(({ day }) => day)).toEqual([]);
});
