import { capitalised, classLabel, firstText, greeting, initials, joinParts, noticeAge, wholePercent } from './text';

const now = new Date('2026-03-05T12:00:00Z');
const ago = (minutes: number) => noticeAge(new Date(now.getTime() - minutes * 60_000).toISOString(), now);

test.each([
  [
    'passes over what is missing, empty or blank',
    firstText(undefined, null, '', '  ', 'Himal School', 'x'),
    'Himal School',
  ],
  ['says nothing when nothing is known', firstText(undefined, ''), ''],
  ['leaves no separator where a part is missing', joinParts(['5', '', 'A', null, undefined, ' '], ' - '), '5 - A'],
  ['keeps the number zero', joinParts(['Roll', 0], ' '), 'Roll 0'],
  ['takes two words and ignores extra blanks', initials('  ram   bahadur thapa '), 'RB'],
  ['takes one letter where there is room for one', initials('sita rai', { words: 1 }), 'S'],
  ['keeps the letter case when asked', initials('ram Thapa', { upper: false }), 'rT'],
  ['falls back without a name', initials('  ', { fallback: 'ST' }), 'ST'],
  ['does not cut a character in half', initials('😀x रमेश'), '😀र'],
  ['names a class once', [classLabel('5'), classLabel('Class 5'), classLabel('')].join(), 'Class 5,Class 5,'],
  ['raises only the first letter', capitalised('early leave'), 'Early leave'],
  ['has nothing to raise', capitalised(null), ''],
  ['takes halves upward', wholePercent(87.5), '88%'],
  ['knows zero from unknown', `${wholePercent(0)} ${wholePercent(null)}`, '0% --'],
  ['greets until noon', greeting(11), 'Good morning'],
  ['greets after noon', greeting(12), 'Good afternoon'],
  ['greets in the evening', greeting(17), 'Good evening'],
  ['counts minutes below an hour', ago(59.9), '59m ago'],
  ['counts hours below a day', `${ago(60)}, ${ago(1439)}`, '1h ago, 23h ago'],
  ['counts days above', `${ago(1440)}, ${ago(60 * 71)}`, '1d ago, 2d ago'],
  ['reads a time that was sent as a number', noticeAge(String(now.getTime() - 7_200_000), now), '2h ago'],
  ['takes the future for now', ago(-90), '0m ago'],
  ['has no age without a readable time', noticeAge(undefined, now) + noticeAge('', now) + noticeAge('soon', now), ''],
])('%s', (_name, text, expected) => {
  expect(text).toBe(expected);
});
