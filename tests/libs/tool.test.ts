/*
 * Calls the helpers of toolMgr directly, without booting a game, and compares their results with
 * tables of worked cases. The groups cover dates in UTC+8, text, number formats and random
 * choices, and geometry. The helpers take what they need as arguments, except for the random
 * choices, which draw from `env.random`; that group replaces it with a fixed roll and restores it
 * after each test.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { env } from '../../src/engine';
import { getPreciseNumString } from '../../src/libs/tool/values';
import { toolMgr as tool } from '../../src/libs/toolMgr';

/**
 * Each text carries its own offset (`+08:00` or `Z`), so the resulting milliseconds don't depend
 * on the time zone of the machine that runs the tests.
 */
const at = (text: string) => Date.parse(text);

describe('the calendar in UTC+8', () => {
  const noon = at('2024-01-03T12:00+08:00'); // a Wednesday

  // Days are counted by midnights in UTC+8, not by elapsed hours. 15:59:59.999Z and 16:00Z are one
  // millisecond apart, but midnight lies between them, so they count as one day. 23:59Z and 00:01Z
  // are 07:59 and 08:01 of the same day. The first two rows show that a week runs from Monday to
  // Sunday, as 2023-12-31 was a Sunday.
  test.each([
    // Columns: earlier time, later time, days between them, same day, same week.
    ['2023-12-31T23:59:59.999+08:00', '2024-01-01T00:00+08:00', 1, false, false],
    ['2024-01-01T00:00+08:00', '2024-01-07T23:59:59.999+08:00', 6, false, true],
    ['2024-01-03T15:59:59.999Z', '2024-01-03T16:00Z', 1, false, true],
    ['2024-01-03T23:59Z', '2024-01-04T00:01Z', 0, true, true],
    // Setting the clock back doesn't begin a new day.
    ['2024-01-04T12:00+08:00', '2024-01-03T12:00+08:00', -1, true, true],
  ])(
    'compares %s with %s (days between them: %i, same day: %s, same week: %s)',
    (earlier, later, days, today, week) => {
      const pair = [at(earlier), at(later)] as const;
      expect([tool.costDay(...pair), tool.isToday(...pair), tool.isSameWeek(...pair)]).toEqual([days, today, week]);
    },
  );

  // These periods roll from the starting moment and ignore the calendar. Five days after Wednesday
  // is a Monday, yet it is still within the week; 29 days later it is already February, yet still
  // within the month.
  test.each([
    // Columns: days passed, event over, within a week, within a month.
    [5, false, true, true],
    [6, true, true, true],
    [7, true, false, true],
    [29, true, false, true],
    [30, true, false, false],
  ])('tells which periods are over after %i days', (days, over, week, month) => {
    const later = noon + days * 86_400_000;
    // The number of the day starts at 1, so the event is over once this returns 7, six full days
    // after the start.
    expect(tool.sixDayStartNum(noon, later)).toBe(days + 1);
    expect([tool.isCloseSixDay(noon, later), tool.isCurWeek(noon, later), tool.isCurMonth(noon, later)]).toEqual([
      over,
      week,
      month,
    ]);
  });

  test('finds the last midnight and counts down to the next one', () => {
    const midnight = at('2024-01-01T00:00+08:00');
    // 08:40Z is 16:40 in UTC+8, so the midnight that came before it is 16:00Z of the previous day.
    expect(tool.getZeroTimInDay(at('2024-01-01T08:40Z'))).toBe(midnight);
    expect(tool.getZeroTimInDay(midnight)).toBe(midnight);
    // Exactly at midnight the countdown shows zero, not 24 hours. One millisecond later
    // 23:59:59.999 is left, and the fraction is cut off.
    expect(tool.getNextDayTime(midnight)).toBe('00:00:00');
    expect(tool.getNextDayTime(midnight + 1)).toBe('23:59:59');
  });

  // 90,061 seconds are one day, one hour, one minute and one second. The second format drops the
  // days instead of adding them to the hours, so 100 days read 00:00:00. When no time is left,
  // that format has a single digit for the hours, and negative times count as zero.
  test.each([
    [90_061_000, '1天 01:01:01', '01:01:01'],
    [3_723_999, '0天 01:02:03', '01:02:03'],
    [100 * 86_400_000, '100天 00:00:00', '00:00:00'],
    [0, '0天 00:00:00', '0:00:00'],
    [-5, '0天 00:00:00', '0:00:00'],
  ])('formats a countdown of %i ms', (ms, withDays, without) => {
    expect([tool.setContinuedTime3(ms), tool.setContinuedTime4(ms)]).toEqual([withDays, without]);
  });
});

describe('text', () => {
  // A gap between digits is read as one 零, as in 10305, and digits are grouped by ten thousands.
  // 12 begins with 十, but the ten within 110 is 一十. A negative number gives a message instead of
  // an exception.
  test.each([
    [0, '零'],
    [12, '十二'],
    [110, '一百一十'],
    [10305.6, '一万零三百零五点六'],
    [20_0000_0001, '二十亿零一'],
    [1000_0000, '一千万'],
    [-1, 'Number is wrong!'],
  ])('%d is written as %s', (n, text) => expect(tool.noToChinese(n)).toBe(text));

  // In the second row 'a' comes first but ends up in %s, while 1 fills %d; the surplus 2 is
  // appended after a space. Inserted text isn't searched for placeholders again, and a format
  // without placeholders ignores its values.
  test.each([
    [['%s：%d天', '营地', 3], '营地：3天'],
    [['%d-%s', 'a', 1, 2], '1-a 2'],
    [['%s %s', '%s', 'b'], '%s b'],
    [['无', 1], '无'],
  ] as const)('placeholders are filled in: %j', ([format, ...values], text) =>
    expect(tool.formatStr(format, ...values)).toBe(text),
  );

  test('a name is cut off if it is too wide', () => {
    // A Chinese character is two units wide and a Latin letter one, so the name is exactly 8 wide
    // and fits. With a limit of 5, 夜营 and c use up the width, and the suffix is added on top of
    // it.
    expect([tool.intercept('夜营camp', 8), tool.intercept('夜营camp', 5, '…')]).toEqual(['夜营camp', '夜营c…']);
  });
});

describe('values', () => {
  // Digits are cut off, not rounded, so 999999 doesn't become 1000K. From 1e12 on, the number is
  // given in units of 1e10: 1e12 / 1e10 = 100. Negative numbers aren't shortened, and numeric
  // strings are treated like numbers.
  test.each([
    [9999, '9999'],
    [10000, '10K'],
    [12345, '12.3K'],
    ['12345', '12.3K'],
    ['123', '123'],
    [999999, '999.9K'],
    [1e6, '1M'],
    [1234567, '1.2M'],
    [999999999999, '999.9B'],
    [1e12, '100E10'],
    [1234567890123, '123E10'],
    [-50000, '-50000'],
    [0, '0'],
    [undefined, '无效数字'],
  ])('%s is shown as %s', (value, text) => expect(tool.getBigNumString(value)).toBe(text));

  // This format stays exact up to seven digits and then keeps four, again without rounding:
  // 12.349999M becomes 12.34M, and 999.999999M becomes 999.9M.
  test.each([
    [12345, '12345'],
    [9999999, '9999999'],
    [12349999, '12.34M'],
    [999999999, '999.9M'],
    [1023e7, '10.23B'],
    [1e12, '100E10'],
  ])('a stat or score of %s is shown as %s', (value, text) => expect(getPreciseNumString(value)).toBe(text));

  // In floating point 50 * 1.1 is slightly more than 55, so a plain `Math.ceil` would give 56.
  test.each([
    [50 * 1.1, 55],
    [10.5, 11],
    [0, 0],
  ])('%f is rounded up to %i, ignoring tiny floating-point errors', (value, whole) =>
    expect(tool.roundUp(value)).toBe(whole),
  );

  describe('chance', () => {
    const roll = (value: number) => vi.spyOn(env, 'random').mockReturnValue(value);
    afterEach(() => vi.restoreAllMocks());

    test.each([
      [0, 3, 'a', 'x'],
      [0.5, 5, 'b', 'y'],
      [0.999, 6, 'c', 'z'],
    ])('a roll of %f selects the matching entry', (value, whole, entry, key) => {
      roll(value);
      // Both ends of the range can be drawn: a roll of 0.5 gives 3 + floor(0.5 * 4) = 5, and 0.999
      // gives 6.
      expect(tool.randomAreaNum(3, 6)).toBe(whole);
      expect(tool.randomInArray(['a', 'b', 'c'])).toBe(entry);
      expect(tool.randomInArray(['a', 'b', 'c'], true)![0]).toBe(entry);
      // The result is the key, not the value stored under it.
      expect(tool.randomInObject({ x: 1, y: 2, z: 3 })).toBe(key);
    });

    // The weights are added up in order until they reach the roll. A roll of exactly 0.8 still
    // belongs to the first entry.
    test.each([
      [0, 'often'],
      [0.8, 'often'],
      [0.9, 'rare'],
    ])('with weights, a roll of %f selects %s', (value, key) => {
      roll(value);
      expect(tool.parseRatio({ often: 0.8, rare: 0.2 })).toBe(key);
    });

    test('a choice from an empty list returns null', () =>
      expect([tool.randomInArray([]), tool.randomInArray([], true), tool.randomInObject({})]).toEqual([
        null,
        null,
        null,
      ]));
  });

  test('a copy shares no objects with the original row', () => {
    // In a copied list, undefined becomes null, as in JSON. `toEqual` treats an undefined property
    // as absent, so `gone` needs no entry in the expected copy.
    const row = { cost: [1, [2]], gone: undefined, list: [undefined] };
    const copy = tool.simpleCopyObj(row);
    copy.cost[0] = 9;
    expect([row.cost[0], copy]).toEqual([1, { cost: [9, [2]], list: [null] }]);
  });
});

describe('geometry', () => {
  const p = (x: number, y: number) => ({ x, y });

  // `getAngle` runs counterclockwise from the x axis. `getAngle2` ignores the sign of x, so (-1,
  // 1) gives 45 instead of 135. `getPosDir` is zero for straight up, which makes it `getAngle`
  // minus 90; for (-1, -1) that is -225, expressed as 135.
  test.each([
    // Columns: the target as seen from (0, 0), then the results of `getAngle`, `getAngle2` and `getPosDir` in degrees.
    [p(0, 5), 90, 90, 0],
    [p(1, 0), 0, 0, -90],
    [p(-1, 1), 135, 45, 45],
    [p(-1, -1), -135, -45, 135],
    [p(0, -5), -90, -90, -180],
  ])('the angles towards %o are correct', (target, angle, mirrored, turn) => {
    const zero = p(0, 0);
    expect(tool.getAngle(target, zero)).toBeCloseTo(angle);
    expect(tool.getAngle2(target, zero)).toBeCloseTo(mirrored);
    expect(tool.getPosDir(target, zero)).toBeCloseTo(turn);
  });

  // The first two points form one segment and the last two the other. In the third row the lines
  // would meet at (2, 2), beyond the end of the first segment. Segments that overlap on one line
  // have no single common point and also give false.
  test.each([
    ['cross', [p(0, 0), p(2, 2), p(0, 2), p(2, 0)], p(1, 1)],
    ['touch', [p(0, 0), p(2, 0), p(1, 0), p(1, 5)], p(1, 0)],
    ['would cross if they were longer', [p(0, 0), p(1, 1), p(0, 4), p(4, 0)], false],
    ['are parallel', [p(0, 0), p(2, 0), p(0, 1), p(2, 1)], false],
    ['are on the same line', [p(0, 0), p(2, 0), p(1, 0), p(3, 0)], false],
  ] as const)('finds the intersection, if any, of segments that %s', (_, [a, b, c, d], answer) =>
    expect(tool.segmentsIntr(a, b, c, d)).toEqual(answer),
  );

  test('finds the corners of a strip, rotates a vector, and projects one vector onto another', () => {
    // The width of 2 is measured to each side of the axis, so the strip is 4 wide. The corners go
    // around the outline, beginning at the start point.
    const corners = tool.getRectangleByVec(p(0, 0), p(10, 0), 2).map(({ x, y }) => [x, y]);
    expect(corners).toEqual([
      [0, 2],
      [0, -2],
      [10, -2],
      [10, 2],
    ]);
    // The list holds x, y and the angle in degrees. The rotation also writes its result back into
    // this list.
    const turn: [number, number, number] = [3, 0, 90];
    expect(tool.changeAngle(turn).y).toBeCloseTo(3);
    expect(turn[1]).toBeCloseTo(3);
    // The length of the projection is (3 * 0 + 4 * 2) / 2 = 4, so the length of the second vector
    // doesn't matter, only its direction.
    expect(tool.getVecToNormalize(p(3, 4), p(0, 2))).toEqual(tool.getDirPos(p(0, 0), p(0, 1)).scale(4));
    // A zero vector has no direction; the result must be zero, not NaN from a division by its
    // length.
    expect(tool.getVecToNormalize(p(3, 4), p(0, 0))).toMatchObject(p(0, 0));
  });
});
