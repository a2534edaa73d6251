/*
 * Decides how a dual attendance assignment is presented. `sessionOf` picks one of two fixed
 * descriptions with the texts, colours and status choices of a session, and `roomOf` writes the
 * class and section as one line.
 */
import type { ResultOf } from '@/api/graphql';
import { joinParts } from '@/ui/text';
import { Deep, Tones } from '@/ui/tokens';
import type { GET_MY_DUAL_ASSIGNMENTS } from '../documents';

export type DualAssignment = NonNullable<
  ResultOf<typeof GET_MY_DUAL_ASSIGNMENTS>['getMyStudentDualAttendanceAssignments']
>[number];

const IN = {
  name: 'Morning school IN',
  confirmation: 'This updates the official daily register for morning IN.',
  text: Deep.green,
  ground: Tones.emerald.bg,
  /** Each status as the server knows it, and the label of its button. */
  choices: [
    ['PRESENT', 'PRESENT'],
    ['LATE', 'LATE'],
    ['ABSENT', 'ABSENT'],
  ],
} as const;
const OUT = {
  name: 'Afternoon school OUT',
  confirmation: 'This updates the official daily register for afternoon OUT.',
  text: Deep.blue,
  ground: Tones.blue.bg,
  choices: [
    ['PRESENT', 'PRESENT'],
    ['EARLY_LEAVE', 'EARLY'],
    ['ABSENT', 'ABSENT'],
  ],
} as const;

/**
 * Only the exact word "OUT" gives the afternoon session. A missing or unknown type falls to the
 * morning one.
 */
export const sessionOf = ({ sessionType }: DualAssignment) => (sessionType === 'OUT' ? OUT : IN);

/**
 * Ids stand in for missing or empty names, for class and section separately.
 */
export const roomOf = ({ className, classId, sectionName, sectionId }: DualAssignment) =>
  joinParts([className || classId, sectionName || sectionId], ' · ');
