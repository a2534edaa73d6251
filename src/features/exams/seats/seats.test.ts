/*
 * Checks the order of seats, the size of a room and the side of a seat with hand-made
 * arrangements. The two helpers fill in just the fields that these calculations read and cast the
 * rest away.
 */
import { type Arrangement, type Seat, seatRows, seatSide, seatSize } from './seats';

const seat = (row: number | string, col: number, seatIndex: number) => ({ row, col, seatIndex }) as Seat;
const plan = (seats: Seat[], columns: number | null = null) => ({ columns, seats }) as Arrangement;

test('seats stand in their rows from left to right, without gaps', () => {
  const seats = [seat(3, 1, 1), seat('10', 1, 1), seat(1, 1, 2), seat(1, 2, 1), seat(1, 1, 1)];
  expect(seatRows(plan(seats)).map((row) => row.map((one) => `${one.row} ${one.col} ${one.seatIndex}`))).toEqual([
    ['1 1 1', '1 1 2', '1 2 1'],
    ['3 1 1'],
    ['10 1 1'],
  ]);
  expect(seatSize(plan(seats, 2))).toEqual({ columns: 2, rows: 3 });
  // Zero columns count as missing, so the longest row, with 3 seats, gives the number: 5 seats in
  // 3 columns need 2 rows.
  expect(seatSize(plan(seats, 0))).toEqual({ columns: 3, rows: 2 });
  expect(seatSize(plan([]))).toEqual({ columns: 1, rows: 0 });
});

test.each([
  ['a card', 6, 360 - 64, false, 40],
  ['the whole screen', 6, 360 - 48, false, 42.67],
  ['a card with many columns', 8, 360 - 64, false, 28],
  ['a card with many columns, minimised', 8, 360 - 64, true, 30],
  ['a wide room', 60, 360 - 64, false, 12],
])('the side of a seat in %s', (_, columns, width, minimised, side) => {
  // In the first case 7 × 8 = 56 goes to margins, and (296 - 56) / 6 = 40.
  expect(seatSide(columns, width, minimised).side).toBeCloseTo(side, 2);
});
