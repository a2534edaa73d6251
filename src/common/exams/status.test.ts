/*
 * Checks how an examination's status is chosen from the school's own word or its dates, and how
 * statuses are sorted into groups. Each case passes its own time, so the results don't depend on
 * the clock.
 */
import { examStatusGroup, getExaminationStatus } from './status';

const exam = (
  examinationStatus: string | null,
  examinationStartDate: string | null = null,
  examinationEndDate: string | null = null,
) => ({ examinationStatus, examinationStartDate, examinationEndDate });
const [first, last] = ['2024-05-10', '2024-05-20'];

// A day without a time starts at midnight UTC, which is 05:45 in Kathmandu. So 23:15Z on 9 May is
// 05:00 on 10 May there, still 45 minutes too early for "ongoing".
test.each([
  [
    'a status that the school has set counts, whatever the dates say',
    exam(' completed ', '2099-01-01', '2099-01-02'),
    '2024-05-01T00:00Z',
    ' completed ',
  ],
  ['a status of blanks counts as none', exam('\u00a0 \n', first, last), '2024-05-15T00:00Z', 'ongoing'],
  ['05:00 of the first day in Kathmandu', exam('', first, last), '2024-05-09T23:15Z', 'upcoming'],
  ['05:00 of the last day', exam(null, first, last), '2024-05-19T23:15Z', 'ongoing'],
  ['06:00 of the last day', exam(null, first, last), '2024-05-20T00:15Z', 'completed'],
  ['an end before the start', exam(null, last, first), '2024-05-15T00:00Z', 'upcoming'],
  ['a missing day', exam(null, first, null), '2024-05-15T00:00Z', 'scheduled'],
  ['an unreadable day', exam(null, 'soon', last), '2030-01-01T00:00Z', 'scheduled'],
])('%s', (_, one, now, status) => {
  expect(getExaminationStatus(one, new Date(now))).toBe(status);
});

test('a status is known in capitals too, but not with blanks around it', () => {
  // "constructor" guards the lookup: a plain object would find an inherited member under that
  // name, while a `Map` finds nothing.
  const groups = ['Scheduled', 'ACTIVE', 'finished', 'Cancelled', ' completed', 'Postponed', 'constructor', null];
  expect(groups.map(examStatusGroup)).toEqual([
    'waiting',
    'running',
    'done',
    'cancelled',
    'other',
    'other',
    'other',
    'other',
  ]);
});
