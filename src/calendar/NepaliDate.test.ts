/*
 * Runs one suite twice, with the clock in Kathmandu and in Los Angeles, because BS days begin at
 * local midnight. `beforeAll` sets the zone first and then loads `bs` and `NepaliDate` afresh. The
 * tests reach both modules through the shared `bs` and `lib`, which stay undefined until then.
 * They go from the raw table to its conversions, and on to the class, the text functions and the
 * reading of server dates.
 */
import { setZone } from '@/common/testing';
import { readInstant } from '@/core/schoolTime';

// The instants are local midnights written in UTC. Kathmandu was at +5:30 in 1943 and is at +5:45
// now, hence 18:30 for the epoch and 18:15 for the rest. In Los Angeles daylight saving moves
// midnight between 07:00 and 08:00.
describe.each([
  {
    zone: 'Asia/Kathmandu',
    epoch: '1943-04-13T18:30:00.000Z',
    end: '2032-04-13T18:15:00.000Z',
    baisakh1: '2025-04-13T18:15:00.000Z',
    poush2: '2025-12-16T18:15:00.000Z',
  },
  {
    zone: 'America/Los_Angeles',
    epoch: '1943-04-14T07:00:00.000Z',
    end: '2032-04-14T07:00:00.000Z',
    baisakh1: '2025-04-14T07:00:00.000Z',
    poush2: '2025-12-17T08:00:00.000Z',
  },
])('BS dates in $zone', ({ zone, epoch, end, baisakh1, poush2 }) => {
  const before = `Date is before the supported epoch (${epoch})`;
  const after = `Date is after the supported range (${end})`;
  // Read while the tests are being collected, before a `beforeAll` has run, so both rounds
  // remember the zone the process started with.
  const zoneBefore = Intl.DateTimeFormat().resolvedOptions().timeZone;
  // These two are only types and load nothing. A normal import would compute `EPOCH` and `END`
  // before `setZone` runs.
  let bs: typeof import('./bs');
  let lib: typeof import('./NepaliDate');

  beforeAll(() => {
    setZone(zone);
    jest.resetModules(); // the ends of the table depend on the time zone
    bs = require('./bs');
    lib = require('./NepaliDate');
  });
  afterAll(() => setZone(zoneBefore));

  // Passes on any list of arguments, also those the constructor's overloads forbid, such as `null`
  // or two numbers. The number of arguments is kept, which the constructor depends on.
  const date = (...args: unknown[]) => Reflect.construct(lib.NepaliDate, args) as InstanceType<typeof lib.NepaliDate>;

  test('the table adds up', () => {
    const { NEPALI_DATE_MAP: map, START_YEAR, LAST_YEAR } = bs;
    expect([START_YEAR, LAST_YEAR, map.length]).toEqual([2000, 2088, 89]);
    // Column 14 is the running total of days that `bs` appends while it loads. Row 81 is 2081, so
    // 29951 days lie between the epoch and Baisakh 1, 2082.
    expect([map[0][14], map[81][14], map[88][14]]).toEqual([365, 29951, 32508]);
    const wrong = map.filter(
      (row, i) => row[0] !== 2000 + i || row.length !== 15 || row.slice(1, 13).reduce((a, b) => a + b) !== row[13],
    );
    expect(wrong).toEqual([]);
  });

  test('every day of the table is one calendar day, from its first to its last moment', () => {
    const wrong: string[] = [];
    let days = 0;
    for (let year = bs.START_YEAR; year <= bs.LAST_YEAR; year++) {
      for (let month = 1; month <= 12; month++) {
        for (let day = 1; day <= bs.bsMonthLength(year, month); day++) {
          // `days` goes up between these two lines, so `last` is one millisecond before the next
          // midnight. Adding 24 hours instead would miss on days when the clocks change.
          const midnight = new Date(1943, 3, 14 + days++);
          const last = new Date(new Date(1943, 3, 14 + days).getTime() - 1);
          const there = [midnight, last].every((moment) => {
            const found = bs.toBs(moment);
            return found.year === year && found.month === month && found.day === day;
          });
          if (!there || bs.fromBs(year, month, day).getTime() !== midnight.getTime()) {
            wrong.push(`${year}-${month}-${day}`);
          }
        }
      }
    }
    expect(wrong).toEqual([]);
    expect(days).toBe(32508);
  });

  test('known days are converted both ways', () => {
    const noons = [
      [new Date(1943, 3, 14, 12), '2000/1/1'],
      [new Date(2025, 3, 13, 12), '2081/12/31'],
      [new Date(2025, 3, 14, 12), '2082/1/1'],
      [new Date(2026, 1, 13, 12), '2082/11/1'],
      [new Date(2026, 3, 13, 12), '2082/12/30'],
      [new Date(2032, 3, 13, 12), '2088/12/30'],
    ] as const;
    expect(noons.map(([noon]) => String(date(noon)))).toEqual(noons.map(([, text]) => text));
    // Numbers given to the constructor count months from 0, so 8 is Poush. The texts above count
    // from 1.
    expect(date(2082, 0, 1).getEnglishDate().toISOString()).toBe(baisakh1);
    expect(date(2082, 8, 2).getEnglishDate().toISOString()).toBe(poush2);
    expect(date(2082, 0, 1).getDay()).toBe(1);
    expect(lib.formatNepaliDate(baisakh1)).toBe('Baisakh 1, 2082');
    expect(lib.formatNepaliDate(new Date(baisakh1).getTime() - 1)).toBe('Chaitra 31, 2081');
  });

  // Numbers may overflow, but texts may not. Baisakh 2082 has 31 days, so day 33 is Jestha 2; day
  // 0 is Chaitra 31, so day -30 is Chaitra 1. In a text, pieces after the third are dropped.
  test.each([
    [[2082, 0, 0], '2081/12/31'],
    [[2082, 0, 33], '2082/2/2'],
    [[2082, 0, -30], '2081/12/1'],
    [[2082, 12, 1], '2083/1/1'],
    [[2082, -1, 1], '2081/12/1'],
    [['2081.5.3'], '2081/5/3'],
    [['2081/05-3'], '2081/5/3'],
    [['2081-05-03-99'], '2081/5/3'],
    [['2081'], '2081/1/1'],
  ])('%j is %s', (args, text) => {
    expect(String(date(...args))).toBe(text);
  });

  // Different checks catch these. Month 12 of 2088 is already beyond the last month of the table,
  // while day 31 of its Chaitra, which has 30 days, is a valid month whose date lands on `END`. An
  // explicit `undefined` counts as one argument, so it fails and doesn't mean today.
  test.each([
    [[2088, 12, 1], 'Year out of supported range'],
    [[1999, 11, 1], 'Year out of supported range'],
    [[2000, 0, 0], before],
    [[2088, 11, 31], after],
    [[new Date(1943, 3, 12)], before],
    [[new Date('0050-05-01')], before],
    [[new Date(2032, 3, 15)], after],
    [[new Date(Number.NaN)], 'Invalid date'],
    [['2081--3'], 'Invalid date'],
    [[''], 'Invalid date'],
    [['1999-1-1'], 'Nepal year out of range'],
    [['2089-1-1'], 'Nepal year out of range'],
    [['2081-13-1'], 'Invalid nepali month must be between 1 - 12'],
    [['2081-12-32'], 'Invalid nepali date must be between 1 - 31 in 2081 12'],
    [[null], 'Invalid date argument'],
    [[undefined], 'Invalid date argument'],
    [[2081, 1], 'Invalid argument syntax'],
    [[2081, 1, 1, 1], 'Invalid argument syntax'],
  ])('%j fails with %s', (args, message) => {
    // An `Error` object makes Jest compare the whole message; a plain string would also match a
    // part of it.
    expect(() => date(...args)).toThrow(new Error(message));
  });

  test('the ends of the table are exact', () => {
    const { minimum, maximum } = lib.NepaliDate;
    // The range is half open: `minimum()` itself has a BS date, `maximum()` has none, and the
    // millisecond before it belongs to Chaitra 30, 2088.
    expect(String(date(minimum()))).toBe('2000/1/1');
    expect(() => date(new Date(minimum().getTime() - 1))).toThrow(new Error(before));
    expect(String(date(new Date(maximum().getTime() - 1)))).toBe('2088/12/30');
    expect(() => date(maximum())).toThrow(new Error(after));
    expect(() => bs.fromBs(2000, 1, 0)).toThrow(new Error(before));
    expect(() => bs.fromBs(2088, 12, 31)).toThrow(new Error(after));
    expect(() => bs.bsMonthLength(2088, 13)).toThrow('Year out of supported range');
  });

  test('a date keeps the moment it was given, and its value when a change fails', () => {
    const moment = new Date(2025, 3, 14, 14, 5, 6, 7);
    const first = date(moment);
    const copy = date(first);
    // `toBe` checks that the copy holds the very same `Date` object. Sharing it does no harm to
    // `first`, because a setter puts a new `Date` in its place and doesn't alter the old one.
    expect(copy.getEnglishDate()).toBe(moment);
    expect([copy.getHours(), copy.getMinutes(), copy.getSeconds(), copy.getMilliseconds()]).toEqual([14, 5, 6, 7]);

    // The setters go through `fromBs`, so the time 14:05 is lost and `getTime` gives midnight.
    // `setYear(2090)` throws before a field is assigned, which leaves Chaitra 30 in place.
    copy.setMonth(11);
    copy.setDate(30);
    expect(() => copy.setYear(2090)).toThrow('Year out of supported range');
    expect([String(copy), copy.getTime()]).toEqual(['2082/12/30', new Date(2026, 3, 13).getTime()]);
    expect(String(first)).toBe('2082/1/1');
  });

  test('writes a date by a pattern', () => {
    const patterns = ['YYYY-MM-DD', 'D/M/YY', 'Date: YYYYY'];
    // Letters are replaced inside words too: the D of "Date" becomes 5. Of five Ys the first four
    // are the year, and the last one stays.
    expect(patterns.map((pattern) => date(2082, 0, 5).format(pattern))).toEqual([
      '2082-01-05',
      '5/1/82',
      '5ate: 2082Y',
    ]);
  });

  test('writes dates for people, and never fails', () => {
    const log = jest.spyOn(console, 'error').mockImplementation(() => {});
    const fallback = (value: Date) => `AD ${value.getFullYear()}`;
    const broken = () => {
      throw new Error('no text');
    };
    expect(lib.formatNepaliDateTime('2025-04-14T14:05:00')).toBe('Baisakh 1, 2082 14:05');
    expect(lib.formatNepaliDateTime(new Date(2025, 3, 15))).toBe('Baisakh 2, 2082 00:00');

    // None of these gives a valid `Date`, so no conversion is tried and nothing is logged. The
    // fallback still runs, with an invalid `Date`, hence "AD NaN".
    for (const none of [null, undefined, '', 'soon', Number.NaN]) {
      expect(lib.formatNepaliDate(none)).toBe('Invalid Date');
      expect(lib.formatNepaliDate(none, fallback)).toBe('AD NaN');
      expect(lib.formatNepaliDate(none, broken)).toBe('Invalid Date');
    }
    expect(log).not.toHaveBeenCalled();

    // These are real dates outside the table: the conversion throws, the error is logged, and then
    // the fallback has its turn. April 14, 2032 is the first day without a BS date.
    for (const [outside, ad] of [
      [new Date(1940, 0, 1), 'AD 1940'],
      [new Date(2032, 3, 14), 'AD 2032'],
    ] as const) {
      expect(lib.formatNepaliDateTime(outside)).toBe('Invalid Date');
      expect(log).toHaveBeenLastCalledWith('Error parsing date:', outside, expect.any(Error));
      expect(lib.formatNepaliDate(outside, fallback)).toBe(ad);
      expect(lib.formatNepaliDate(outside, broken)).toBe('Invalid Date');
    }
    log.mockRestore();
  });

  test('reads the dates of the server', () => {
    const noon = new Date(2025, 3, 14, 12);
    const time = noon.getTime();
    for (const value of [noon, time, String(time), noon.toISOString(), '2025-04-14T12:00']) {
      expect(readInstant(value)).toEqual(noon);
    }
    // A date without a time is midnight in UTC, but one with a time and no zone, like the last
    // value above, is local. Digits in a string are milliseconds, also below zero, and 0 is a
    // moment like any other.
    expect(readInstant('2025-04-14')?.toISOString()).toBe('2025-04-14T00:00:00.000Z');
    expect(readInstant('-86400000')?.toISOString()).toBe('1969-12-31T00:00:00.000Z');
    expect(readInstant(0)?.getTime()).toBe(0);
    // V8's own `Date` would take "Section 5" for a day in May, so a value that it accepts isn't
    // proof of a date.
    for (const none of [null, undefined, '', ' ', 'Section 5', '2025-13-45', '12.5', new Date(Number.NaN)]) {
      expect([readInstant(none), lib.schoolDate(none)]).toEqual([null, null]);
    }
    // This is midnight in Kathmandu. Further west it is still the evening before.
    for (const value of ['2025-04-13T18:15:00Z', '1744568100000', '2025-04-14']) {
      // The date without a time is 05:45 in Kathmandu, so all three fall on April 14 there. The
      // result is noon of that day in the zone of the test, even in Los Angeles.
      expect(lib.schoolDate(value)).toEqual(noon);
    }
  });
});
