/*
 * Checks the wording of class labels, names and ages against a fixed time, so that no result
 * depends on the clock.
 */
import { classLabel, fullName, noticeAge } from './words';

const now = new Date('2026-03-05T12:00:00Z');
/**
 * Gives the age of a notice made that many minutes before `now`; a negative number lies ahead of
 * it. 60 * 71 minutes are 2.96 days, which are cut to "2d ago".
 */
const ago = (minutes: number) => noticeAge(new Date(now.getTime() - minutes * 60_000).toISOString(), now);

test.each([
  ['names a class once', [classLabel('5'), classLabel('Class 5'), classLabel('')].join(), 'Class 5,Class 5,'],
  ['writes a name without its missing half', fullName({ firstName: 'Sita ', lastName: null }), 'Sita'],
  ['counts minutes below an hour', ago(59.9), '59m ago'],
  ['counts hours below a day', `${ago(60)}, ${ago(1439)}`, '1h ago, 23h ago'],
  ['counts days above', `${ago(1440)}, ${ago(60 * 71)}`, '1d ago, 2d ago'],
  ['reads a time that was sent as a number', noticeAge(String(now.getTime() - 7_200_000), now), '2h ago'],
  ['counts a time in the future as now', ago(-90), '0m ago'],
  ['has no age without a readable time', noticeAge(undefined, now) + noticeAge('', now) + noticeAge('soon', now), ''],
])('%s', (_name, text, expected) => {
  expect(text).toBe(expected);
});
