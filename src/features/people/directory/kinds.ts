import type { TypedDocumentNode } from '@apollo/client';
import type { ResultOf } from '@/api/graphql';
import type { PageOf } from '@/data/pages';
import { joinParts } from '@/ui/text';
import {
  GET_MY_ASSIGNED_STUDENTS_DIRECTORY,
  GET_STAFF_COLLEAGUES_DIRECTORY,
  GET_TEACHER_COLLEAGUES_DIRECTORY,
} from '../documents';

type Students = ResultOf<typeof GET_MY_ASSIGNED_STUDENTS_DIRECTORY>;
type Teachers = ResultOf<typeof GET_TEACHER_COLLEAGUES_DIRECTORY>;
type Staff = ResultOf<typeof GET_STAFF_COLLEAGUES_DIRECTORY>;
type RowOf<Answer, Name extends keyof Answer> = Partial<NonNullable<Answer[Name]> extends (infer Row)[] ? Row : never>;

/** A student, a teacher or a member of the staff. Each has only some of these fields. */
export type Person = RowOf<NonNullable<Students['getMyAssignedStudentsDirectory']>, 'students'> &
  RowOf<NonNullable<Teachers['getTeacherColleaguesDirectory']>, 'teachers'> &
  RowOf<NonNullable<Staff['getStaffColleaguesDirectory']>, 'staff'>;

/** The variables of the three queries. Only the query for students takes a class and a section. */
type Asked = { page: number; limit: number; searchQuery: string; classId?: string; sectionId?: string };

type Kind = {
  query: TypedDocumentNode<Partial<Students & Teachers & Staff>, Asked>;
  read: (data: Partial<Students & Teachers & Staff>) => PageOf<Person>;
  title: string;
  /** Shown for a person whose position at the school is not recorded. */
  place?: string;
  /** Shown when nobody is found. */
  hint: string;
};

export const kinds = {
  students: {
    query: GET_MY_ASSIGNED_STUDENTS_DIRECTORY,
    read: ({ getMyAssignedStudentsDirectory: found }) => ({ rows: found?.students, total: found?.total }),
    title: 'My Students',
    hint: 'No students match your assigned classes and filters.',
  },
  teachers: {
    query: GET_TEACHER_COLLEAGUES_DIRECTORY,
    read: ({ getTeacherColleaguesDirectory: found }) => ({ rows: found?.teachers, total: found?.total }),
    title: 'Teachers',
    place: 'Teacher',
    hint: 'Try a different search.',
  },
  staff: {
    query: GET_STAFF_COLLEAGUES_DIRECTORY,
    read: ({ getStaffColleaguesDirectory: found }) => ({ rows: found?.staff, total: found?.total }),
    title: 'Staff',
    place: 'Staff member',
    hint: 'Try a different search.',
  },
} satisfies Record<string, Kind>;

export type Variant = keyof typeof kinds;
export const kindOf = (variant: Variant): Kind => kinds[variant];

export const idOf = (one: Person) => one.studentId || one.personalInfoId || one.staffId || '';
export const codeOf = (one: Person) => one.generatedId || one.customId;
export const photoOf = (one: Person) => one.photoUrl || one.profilePicture;
/** A student's class or an employee's position: "Eight · B" or "Librarian · Administration". */
export const placeIn = (variant: Variant, one: Person) =>
  joinParts(variant === 'students' ? [one.className, one.sectionName] : [one.designation, one.department], ' · ') ||
  kindOf(variant).place;
