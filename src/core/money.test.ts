/*
 * Checks how sums and marks are read from the server's values and from typed text, then rounded
 * and written. What can't be read becomes 0 or undefined on the way in, but "—" where a person
 * would read it.
 */
import { amount, npr, nprGrouped, readSum, rounded, rs, sumOf, typedMark, typedNumber } from './money';

test.each([
  ['1000', 1000],
  [' 45.5 ', 45.5],
  ['', 0],
  [null, 0],
  [undefined, 0],
  ['free', 0],
  ['Infinity', 0],
  ['2,500.50', 2500.5],
  ['-12,34,567', -1234567],
  ['1,234,567.', 1234567],
  ['7,5', 0],
  ['2,50', 0],
])('reads %p as %p', (value, expected) => expect(amount(value)).toBe(expected));

// 1e308 is finite, but rounding multiplies it by 100 and gets Infinity, so it differs from its
// rounded self and counts as 0. In the same way 1000.555 differs from 1000.56.
test.each([
  [' 250 ', 250],
  ['45.5', 45.5],
  ['1000.550', 1000.55],
  ['1000.555', 0],
  ['1,000', 0],
  ['0x10', 0],
  ['Infinity', 0],
  ['1e999', 0],
  ['1e308', 0],
  ['-5', 0],
  ['0', 0],
  ['', 0],
])('reads the typed sum %p as %p', (text, sum) => expect(readSum(text)).toBe(sum));

// Only the mark takes a comma as a decimal point. "1,000,0" fails there too: just the first comma
// is replaced, and "1.000,0" is no number.
test.each([
  ['७५', 75, 75],
  [' २५००.५ ', 2500.5, 2500.5],
  ['.5', 0.5, 0.5],
  ['\u202a५००\u202c\u200b', 500, 500],
  ['7,5', undefined, 7.5],
  ['०,५', undefined, 0.5],
  ['१,०००', undefined, undefined],
  ['1,000,0', undefined, undefined],
  ['1e1', 10, undefined],
  ['AB', undefined, undefined],
  ['7 of 10', undefined, undefined],
  ['', undefined, undefined],
])('reads the typed text %p as the number %p and the mark %p', (text, number, mark) => {
  expect([typedNumber(text), typedMark(text)]).toEqual([number, mark]);
});

test('computes to the paisa', () => {
  expect([rounded(0.1 + 0.2), rounded(100.1 + 200.2), rounded(150.15 - 100.1 - 50.05), rounded(1.005)]).toEqual([
    0.3, 300.3, 0, 1.01,
  ]);
  // `toEqual` tells -0 from 0, so -0.001 also checks the `+ 0` that ends `rounded`.
  expect([rounded(-1.005), rounded(-0.001), sumOf(['0.1', 0.2, null], (one) => one)]).toEqual([-1.01, 0, 0.3]);
  expect([999.999, 1234567.5, -100000].map(nprGrouped)).toEqual([
    'NPR 1,000.00',
    'NPR 12,34,567.50',
    'NPR -1,00,000.00',
  ]);
  // A parent must not read "NPR 0.00" when the app can't read what is owed.
  expect([npr('about 500'), nprGrouped(Number.NaN), rs('—'), rs(sumOf(['100', 'free'], (one) => one))]).toEqual(
    Array(4).fill('—'),
  );
  expect([npr('1234.5'), nprGrouped(123456.5), nprGrouped(null), rs(100.1 + 200.2)]).toEqual([
    'NPR 1234.50',
    'NPR 1,23,456.50',
    'NPR 0.00',
    'Rs. 300.3',
  ]);
});
