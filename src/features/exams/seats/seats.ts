import type { ResultOf } from '@/api/graphql';
import type { GET_SEAT_PLAN_WITH_ARRANGEMENTS } from '@/api/shared';

type Answer = NonNullable<ResultOf<typeof GET_SEAT_PLAN_WITH_ARRANGEMENTS>['getSeatPlanWithArrangementsForTeacher']>;
type SeatPlan = NonNullable<Answer['seatPlan']>;
export type Room = NonNullable<SeatPlan['rooms']>[number];
export type Arrangement = NonNullable<Room['arrangement']>;
export type Seat = NonNullable<Arrangement['seats']>[number];

export const seated = ({ capacity, remainingCapacity }: Room) => Number(capacity ?? 0) - Number(remainingCapacity ?? 0);

type Place = 'row' | 'col' | 'seatIndex';
const byPlace = (place: Place) => (one: Seat, other: Seat) => Number(one[place] ?? 0) - Number(other[place] ?? 0);

/** The seats row by row, each from left to right. A row or a column without a seat leaves no gap. */
export function seatRows({ seats }: Arrangement) {
  const rows = new Map<number, Seat[]>();
  const sorted = [...(seats ?? [])].sort(
    (one, other) => byPlace('row')(one, other) || byPlace('col')(one, other) || byPlace('seatIndex')(one, other),
  );
  for (const seat of sorted) {
    const row = Number(seat.row ?? 0);
    rows.set(row, [...(rows.get(row) ?? []), seat]);
  }
  return [...rows.values()];
}

/** How many columns and rows of seats a room has. If the number of columns is missing, the longest row gives it. */
export function seatSize(arrangement: Arrangement) {
  const columns = Number(arrangement.columns) || Math.max(1, ...seatRows(arrangement).map((row) => row.length));
  return { columns, rows: Math.ceil((arrangement.seats?.length ?? 0) / columns) };
}

const LEAST_SIDE = 12;

/** The side of a seat and the margin around it, so that a row with this many columns fits into the width. */
export function seatSide(columns: number, width: number, minimised: boolean) {
  const [most, margin] = minimised ? [30, 2] : [50, 4];
  const side = (width - (columns + 1) * 2 * margin) / columns;
  return { side: Math.max(LEAST_SIDE, Math.min(most, side)), margin };
}
