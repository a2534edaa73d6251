/*
 * Checks the text helpers on blank, missing and Nepali input. The first table calls them while it
 * is being built, so a helper that throws there stops the whole file, not just its own case.
 */
import { byWord, capitalised, contains, firstText, greeting, initials, joinParts, wholePercent } from './text';

// In "  ram   bahadur thapa " the outer blanks leave empty pieces when split. These give no
// letter, so the first two letters are "r" and "b". An emoji takes two UTF-16 units, so letters
// must be taken by code point.
test.each([
  [
    'firstText skips what is missing, empty or blank',
    firstText(undefined, null, '', '  ', 'Himal School', 'x'),
    'Himal School',
  ],
  ['firstText gives "" when all are blank', firstText(undefined, ''), ''],
  ['joinParts needs no separator for an empty part', joinParts(['5', '', 'A', null, undefined, ' '], ' - '), '5 - A'],
  ['joinParts keeps the number zero', joinParts(['Roll', 0], ' '), 'Roll 0'],
  ['initials come from two words, whatever the blanks between', initials('  ram   bahadur thapa '), 'RB'],
  ['initials can be one letter', initials('sita rai', { words: 1 }), 'S'],
  ['initials can keep small letters', initials('ram Thapa', { upper: false }), 'rT'],
  ['initials have a fallback for a missing name', initials('  ', { fallback: 'ST' }), 'ST'],
  ['initials cut no character in half', initials('😀x रमेश'), '😀र'],
  ['capitalised changes only the first letter', capitalised('early leave'), 'Early leave'],
  ['capitalised takes a missing word', capitalised(null), ''],
  ['wholePercent rounds halves up', wholePercent(87.5), '88%'],
  ['wholePercent shows zero, and "--" for what is unknown', `${wholePercent(0)} ${wholePercent(null)}`, '0% --'],
  ['greeting before noon', greeting(11), 'Good morning'],
  ['greeting from noon on', greeting(12), 'Good afternoon'],
  ['greeting from 17:00 on', greeting(17), 'Good evening'],
])('%s', (_name, text, expected) => {
  expect(text).toBe(expected);
});

// Both sides are normalised before comparing: "९८४१" loses its direction marks and becomes "9841".
// A null text counts as "", which contains "" but not "a".
test.each([
  ['Class 8 A', '८ a', true],
  ['कक्षा ८', '8', true],
  ['9841000000', '\u202a९८४१\u202c', true],
  ['भक्त\u200dपुर', 'भक्तपुर', true],
  [null, 'a', false],
  [null, '', true],
])('whether %p is found by typing %p', (text, typed, found) => expect(contains(text, typed)).toBe(found));

test('a table of words knows no others, whatever a school writes', () => {
  const colorOf = byWord({ open: 'blue' });
  // Only the exact "open" is the table's own key. The other seven give undefined, among them three
  // names that every plain object inherits.
  expect(['open', 'Open', 'constructor', 'toString', '__proto__', '', null, undefined].map(colorOf)).toEqual([
    'blue',
    ...Array(7).fill(undefined),
  ]);
});
