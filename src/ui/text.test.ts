import { capitalised, firstText, greeting, initials, joinParts, wholePercent } from './text';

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
  ['raises only the first letter', capitalised('early leave'), 'Early leave'],
  ['has nothing to raise', capitalised(null), ''],
  ['takes halves upward', wholePercent(87.5), '88%'],
  ['knows zero from unknown', `${wholePercent(0)} ${wholePercent(null)}`, '0% --'],
  ['greets until noon', greeting(11), 'Good morning'],
  ['greets after noon', greeting(12), 'Good afternoon'],
  ['greets in the evening', greeting(17), 'Good evening'],
])('%s', (_name, text, expected) => {
  expect(text).toBe(expected);
});
