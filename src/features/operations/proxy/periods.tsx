import type { ResultOf } from '@/api/graphql';
import type { GET_PROXY_CLASSES_FOR_DATE } from '@/api/principal';
import { timesOf } from '@/common/day/lessons';
import type { Outcome } from '@/data/send';
import { joinParts } from '@/ui/text';

type Day = NonNullable<ResultOf<typeof GET_PROXY_CLASSES_FOR_DATE>['getProxyClassesForDate']>;
/** A class period of one day, with its substitute if it has one. */
export type Period = NonNullable<Day['periods']>[number];

/** "Class 8 - A  ·  10:15 AM - 11:00 AM" */
export const placeAndTime = (period: Period) =>
  joinParts([joinParts([period.className, period.sectionName], ' - '), timesOf(period, ' - ')], '  ·  ');

/** The titles of the messages after a change. The text below comes from the server. */
export const words = (done: string): Outcome => ({
  done: [done],
  refused: ['Error'],
  failed: ['Error', 'Please try again.'],
});
