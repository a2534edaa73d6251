/*
 * Checks how a period of days becomes instants for the server, and how chosen sections become
 * grouped JSON text.
 */
import { buildClassSectionMap } from './compose/recipients';
import { period } from './useNoticeFilters';

test('a filter for one day covers that whole day in Nepal, and without a first day there is no limit', () => {
  // Nepal is 5:45 ahead of UTC, so its midnight is 18:15 UTC on the day before.
  const [startDate, endDate] = ['2025-12-16T18:15:00.000Z', '2025-12-17T18:14:59.999Z'];
  expect(period('2025-12-17', '2025-12-17')).toEqual({ startDate, endDate });
  // `toStrictEqual` also rejects a `startDate` key that is undefined.
  expect(period('', '2025-12-17')).toStrictEqual({ endDate });
});

test('the sections of a notice are grouped by class, each once', () => {
  const rooms = ['c5 sA', 'c5 sB', 'c6 sA', 'c5 sA'].map((room) => {
    const [classId = '', sectionId = ''] = room.split(' ');
    return { classId, sectionId, className: '', sectionName: '' };
  });
  expect(buildClassSectionMap(rooms)).toBe('{"c5":["sA","sB"],"c6":["sA"]}');
});
