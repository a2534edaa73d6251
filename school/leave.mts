// Leave notes, all in one list: the principal decides on the notes that people have filed, and they read the decision.
import { GraphQLError } from 'graphql';
import { ownStudents } from './accounts.mts';
import { addDays, children, guardian, instant, staff, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, refused } from './kit.mts';

/**
 * The filer is copied into each note, so name and role stay as they were at the time of filing.
 */
type Filer = { id: string; name: string; role: string };
type Note = {
  leaveNotesId: string;
  filedBy: Filer;
  /** The child that a parent applies for; null when people apply for themselves. */
  studentId: string | null;
  /**
   * Plain days such as "2027-01-05". Their order as text is their order in time, which the search
   * for overlapping notes relies on; `written` adds the time of day just for the answer.
   */
  fromDate: string;
  toDate: string;
  leaveType: string;
  reason: string;
  emergencyContact: string;
  /**
   * Starts as "pending", the one state from which `decide` lets a note move on.
   */
  status: string;
  rejectionReason: string | null;
  createdAt: string;
  updatedAt: string;
};

/**
 * Pairs of leave type and reason. The seeds go through them in turn, so the fifth note of a person
 * uses the first pair again.
 */
const causes = [
  ['Sick Leave', 'A check-up at the eye hospital'],
  ['Family Emergency', 'My grandmother is in hospital'],
  ['Personal Leave', 'Wedding in the family'],
  ['Other', 'A day at the land office in Gorkha, which asks for all owners of the house and opens on school days only'],
];
/**
 * Finds the school's own code for teachers and staff by their id. Parents and students are not in
 * here, and `written` answers null for them.
 */
const codes = new Map([
  ...teachers.map((one) => [one.teacherId, one.customId] as const),
  ...staff.map((one) => [one.staffId, one.customId] as const),
]);

/**
 * The notes that the school begins with, the newest first: 14 of the first teacher, 13 of the parent, and 30 of others. Eight are
 * pending.
 */
function seeds(today: string) {
  // `ago` is how many days ago the note was filed, `place` its number among the notes of its
  // group. The leave begins three days after the filing and lasts one to three days. `more` is
  // spread last, so it can replace any field.
  const note = (filedBy: Filer, ago: number, place: number, more: Partial<Note> = {}): Note => {
    const [leaveType = '', reason = ''] = causes[place % causes.length] ?? [];
    // Place 0 is pending. After that the remainder by three decides: 1 is approved, 2 is rejected,
    // 3 is approved again. Rejected notes also get a reason further down.
    const status = place ? (['approved', 'approved', 'rejected'][place % 3] ?? '') : 'pending';
    const createdAt = instant(addDays(today, -ago), '15:30');
    return {
      leaveNotesId: `leave-${filedBy.id}-${place + 1}`,
      filedBy,
      studentId: null,
      fromDate: addDays(today, 3 - ago),
      toDate: addDays(today, 3 - ago + (place % 3)),
      leaveType,
      reason,
      emergencyContact: place % 4 ? '9841234567' : '',
      status,
      rejectionReason: status === 'rejected' ? 'Examinations are held on that day.' : null,
      createdAt,
      updatedAt: createdAt,
      ...more,
    };
  };
  const [first, ...others] = teachers.map((one) => ({ id: one.teacherId, name: one.fullName, role: 'Teacher' }));
  const parent = { id: guardian.guardianId, name: guardian.guardianName, role: 'Parents' };
  // The first child gets places 11 and 12 of the parent's notes, and the second gets places 0 to
  // 10. As a higher place means an earlier date, the first child's two notes are the oldest.
  const [rare, often] = children;
  // The teachers other than the first, then the staff. The first 30 of them file one note each, if
  // there are that many.
  const waiting = [...others, ...staff.map((one) => ({ id: one.staffId, name: one.fullName, role: 'Staff' }))];
  // The first teacher filed every 21 days and the parent every 14, each with one pending note at
  // place 0. Six more pending ones come from the others. The final sort mixes the groups by the
  // time of filing; later notes are put in front, so the list stays in that order without sorting
  // again.
  return [
    ...Array.from({ length: 14 }, (_, place) => note(first as Filer, place * 21, place)),
    // One child has eleven notes, another has two that are older than all these, and the third has none.
    ...Array.from({ length: 13 }, (_, place) =>
      note(parent, 1 + place * 14, place, { studentId: (place < 11 ? often : rare)?.studentId }),
    ),
    ...waiting
      .slice(0, 30)
      .map((one, place) => note(one, place % 7, place, place < 6 ? { status: 'pending', rejectionReason: null } : {})),
  ].sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

export function leave(): Answers {
  // Made at the first question, with dates counted from that day, and then kept. Decisions and new
  // notes change this list itself, so it must not be built twice.
  let stored: Note[] | undefined;
  const notes = ({ today }: Context) => {
    stored ??= seeds(today);
    return stored;
  };
  /** A note as the app gets it. Its days are written as moments, such as "2027-01-05T00:00:00.000Z". */
  const written = ({ filedBy, ...note }: Note) => ({
    ...note,
    fromDate: `${note.fromDate}T00:00:00.000Z`,
    toDate: `${note.toDate}T00:00:00.000Z`,
    userName: filedBy.name,
    customId: codes.get(filedBy.id) ?? null,
    role: filedBy.role,
  });
  // `total` counts the whole find, not the page. A missing page or limit falls back to the
  // defaults of `cut`, which are page 1 and 10 rows.
  const paged = (found: Note[], page?: number, limit?: number) => ({
    ...fine(),
    data: cut(found, page, limit).map(written),
    total: found.length,
  });
  const decides = ({ me }: Context) => /^(Principal|Admin)$/.test(me?.role ?? '');

  // Both ways of deciding pass through here: the right to decide is checked first, then that the
  // note exists, then that it is still open. A second decision is refused, so an approved note
  // can't be rejected later.
  function decide(id: string, status: string, rejectionReason: string | null, context: Context) {
    if (!decides(context)) return refused('Only the principal decides on leave.');
    const note = notes(context).find((one) => one.leaveNotesId === id);
    if (!note) return refused('There is no such leave note.');
    if (note.status !== 'pending') return refused('This leave note has been decided already.');
    // Changes the stored note in place, so its filer reads the decision with the next question.
    // `createdAt` stays as it was.
    Object.assign(note, { status, rejectionReason, updatedAt: context.now.toISOString() });
    return fine(`The leave note is ${status}.`);
  }

  return {
    /** Students also read the notes that their parents have filed for them. */
    leaveNoteOfOwn: ({ page, limit }, context) => {
      const id = context.me?.id;
      // A note belongs to the person who will be absent: the child if one is named, otherwise the
      // filer. Parents therefore don't find the notes for their children here but under
      // `leaveNoteOfParent`, which goes by the filer.
      const mine = notes(context).filter((one) => (one.studentId ?? one.filedBy.id) === id);
      return paged(mine, page, limit);
    },
    leaveNoteOfParent: ({ page, limit }, context) => {
      const mine = notes(context).filter((one) => one.filedBy.id === context.me?.id);
      return paged(mine, page, limit);
    },
    leaveNoteData: ({ page, limit, status = 'All' }, context) => {
      // Throws where the other answers here return a refusal, so the caller gets a GraphQL error
      // with the code FORBIDDEN and no list.
      if (!decides(context))
        throw new GraphQLError('Only the school may see this', { extensions: { code: 'FORBIDDEN' } });
      const found = notes(context).filter((one) => status === 'All' || one.status === status);
      return paged(found, page, limit);
    },

    createLeaveNoteForAllUserRoles: ({ leaveNote }, context) => {
      const { me, now } = context;
      // The child and the contact are taken out with defaults for when they are missing; the rest
      // of the input stays in `asked`.
      const { studentId = null, emergencyContact = '', ...asked } = leaveNote;
      if (!me) return refused('Please sign in again.');
      const isOwn = ownStudents(me)?.some((one) => one.studentId === studentId);
      // Parents must name one of their own children, so leaving the child out is refused too. For
      // everybody else it is the other way round: naming a student is refused.
      if (me.role === 'Parents' ? !isOwn : studentId) return refused('You may apply for your own children only.');
      const absent = studentId ?? me.id;
      // Two spans overlap if each begins no later than the other ends, both end days included. A
      // note from the 5th to the 7th blocks one from the 7th to the 9th, but not one from the 8th.
      // Rejected notes don't block, so people can apply again for the same days.
      const days = notes(context).filter(
        (one) =>
          one.status !== 'rejected' &&
          (one.studentId ?? one.filedBy.id) === absent &&
          one.fromDate <= asked.toDate &&
          one.toDate >= asked.fromDate,
      );
      if (days.length) return refused('There is already a leave note for these days.');
      // The id is worked out before the note is inserted, so with 57 notes in the list the new one
      // is leave-58. Notes are not deleted, so the numbers don't repeat. `asked` comes first so
      // that the fields set here win over it.
      notes(context).unshift({
        ...asked,
        leaveNotesId: `leave-${notes(context).length + 1}`,
        filedBy: { id: me.id, name: me.name, role: me.role },
        studentId,
        emergencyContact,
        status: 'pending',
        rejectionReason: null,
        createdAt: now.toISOString(),
        updatedAt: now.toISOString(),
      });
      return fine('The leave note has been filed.');
    },
    // Writes the status from the input and clears the reason; `rejectLeaveNote` is the way that
    // stores one.
    updateLeaveNote: ({ updateLeaveNoteInput: { leaveNotesId, status } }, context) =>
      decide(leaveNotesId, status, null, context),
    rejectLeaveNote: ({ leaveNotesId, rejectionReason }, context) =>
      decide(leaveNotesId, 'rejected', rejectionReason, context),
  };
}
