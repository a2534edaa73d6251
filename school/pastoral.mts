// Observations and home visits.

import { GraphQLError } from 'graphql';
import type { Student } from './data.mts';
import { addDays, children, instant, staff, students, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, matches, refused } from './kit.mts';
import { guardiansOf } from './people.mts';

/**
 * Serves observations about students and records of home visits, both held in memory. Each call of
 * `pastoral` has its own two lists, which are filled with sample records at the first request that
 * needs them and then changed in place. Questions filter a list and cut one page from it, and new
 * records go to the front. An observation starts hidden from parents and reaches their answer only
 * after its visibility is switched on. Attachments come from the function that the caller passes
 * in.
 */
const categories = [
  ['Helpfulness', 'positive', 'Showed a new classmate around and shared the lunch.'],
  ['Attention', 'concern', 'Was tired in the first two lessons, and says that it gets late at home.'],
  ['Order', 'discipline', 'Came without the school tie for the third time.'],
  ['Reading', 'academic', 'Reads aloud without a mistake now. Ten minutes a day at home will keep it so.'],
  ['Health', 'other', 'Forgot the glasses.'],
  ['Bus', 'discipline', ''],
].map(([name = '', type = '', note = ''], index) => ({
  observationCategoryId: `observation-category-${index + 1}`,
  name,
  description: index % 2 ? null : `What concerns ${name.toLowerCase()}`,
  type,
  isActive: note !== '',
  note,
}));
/**
 * The sample observations take their categories from this list, and a new observation must use one
 * of them. getObservationCategories reads the full list instead.
 */
const active = categories.filter((one) => one.isActive);

type Attachment = { attachmentId: string; fileId: string; fileUrl: string; fileName: string; mimeType: string };

type Observation = {
  observationId: string;
  category: Omit<(typeof categories)[number], 'note'>;
  /**
   * The very object from the list of students, not a copy. The parents' answer finds its children
   * by identity, and changes to a student's record show here too.
   */
  student: Student;
  /**
   * `authId` is compared with the id of the signed-in person to find that person's own
   * observations.
   */
  recorder: { authId: string; name: string; role: string };
  recordedByRole: string;
  note: string;
  /** Whether the principal has released the observation to the parents. */
  parentVisible: boolean;
  /**
   * Null where no time of observation is known, as in every sixth sample. `createdAt` is always
   * set.
   */
  observedAt: string | null;
  createdAt: string;
  attachments: Attachment[];
};

/**
 * The observations that the school begins with: one of the parent's children has 58 (55 are released), one has 2, and one has 1
 * that isn't released.
 */
function seeds(today: string): Observation[] {
  // Makes `count` observations of one student, three days apart and the newest first, or none if
  // the student is missing. `place` drives the variety: it goes round the active categories and
  // the first four teachers, and every fifth observation has two photos.
  const of = (student: Student | undefined, count: number, isHeld: (place: number) => boolean) =>
    Array.from({ length: student ? count : 0 }, (_, place) => {
      // Takes the sample text out of the category, because it belongs to the observation and the
      // category's type has no `note`.
      const { note = '', ...category } = active[place % active.length] ?? {};
      const teacher = teachers[place % 4];
      const createdAt = instant(addDays(today, -place * 3), '13:20');
      const fileName = ['school2.jpg', 'school4.jpeg'];
      return {
        observationId: `observation-${student?.studentId}-${place + 1}`,
        category,
        student,
        recorder: { authId: teacher?.teacherId, name: teacher?.fullName, role: 'Teacher' },
        recordedByRole: 'Teacher',
        note,
        parentVisible: !isHeld(place),
        observedAt: place % 6 ? createdAt : null,
        createdAt,
        attachments: (place % 5 ? [] : fileName).map((name) => ({
          attachmentId: `${place}-${name}`,
          fileId: name,
          fileUrl: `/files/campus/${name}`,
          fileName: name,
          mimeType: 'image/jpeg',
        })),
      } as Observation;
    });
  // The order of the children matters, as each gets a different amount. For the second child,
  // places 1, 21 and 41 are held back, which leaves 55 of 58 released.
  const [few, most, held] = children;
  return [...of(most, 58, (place) => place % 20 === 1), ...of(few, 2, () => false), ...of(held, 1, () => true)];
}

/** The parents of some students, for home visits. Parents of several children are listed once. */
const parentsOf = (some: Student[]) => {
  const all = some
    .flatMap<Pick<Person, 'name' | 'phone'> & { guardianId: string }>(guardiansOf)
    .map((one) => [one.guardianId, one] as const);
  // The map keeps one entry for each guardian's id, at the place where the id first came up.
  // Guardians made up for a single student have ids that begin with "mother" or "father", so they
  // get no `generatedId`.
  return [...new Map(all).values()].map(({ guardianId, name, phone }) => ({
    id: guardianId,
    name,
    generatedId: guardianId.startsWith('parent') ? 'KG-001' : null,
    phone,
  }));
};

/**
 * A parent as shown in visits and in the search for people. `id` is the guardian's id, which
 * createHomeVisit expects in `parentIds`.
 */
type Person = { id: string; name: string; generatedId: string | null; phone: string | null };
type Visit = {
  homeVisitId: string;
  visitedAt: string;
  address: string;
  suggestion: string | null;
  feedback: string | null;
  issue: string | null;
  /**
   * The samples go through NEW, IN_PROGRESS, RESOLVED and CLOSED, and a recorded visit starts as
   * NEW. The filter of getMyHomeVisits compares the exact text.
   */
  status: string;
  internalFollowUpNote: string | null;
  recordedByAuthId: string;
  recordedByRole: string;
  recorderName: string;
  createdAt: string;
  updatedAt: string;
  students: Student[];
  parents: Person[];
  attachments: Attachment[];
  statusHistory: never[];
};

/** The home visits that the school begins with, the newest first: 34 by the first teacher and one by the first staff member. */
function visitSeeds(today: string) {
  const [teacher, clerk] = [teachers[0], staff[0]];
  return Array.from({ length: 35 }, (_, place): Visit => {
    // The newest visit was yesterday and the others follow every four days, so place 2 lies nine
    // days back.
    const visitedAt = instant(addDays(today, -1 - place * 4), '16:30');
    // Steps of 17 spread the visits over the list of students, and the remainder keeps the index
    // inside it.
    const student = students[(place * 17) % students.length] as Student;
    const status = ['NEW', 'IN_PROGRESS', 'RESOLVED', 'CLOSED'][place % 4] ?? '';
    const isLast = place === 34;
    return {
      homeVisitId: `visit-${place + 1}`,
      visitedAt,
      address: place % 3 ? 'Baneshwor, Kathmandu' : 'Behind the old rice mill, Gorkha Municipality 4, Gorkha',
      suggestion: place % 3 ? 'A quiet corner for homework.' : null,
      feedback: place % 3 === 1 ? 'The family is content with the school.' : null,
      issue: place % 3 ? null : 'The way to school takes two hours.',
      status,
      internalFollowUpNote: status === 'RESOLVED' ? 'The bus stops nearer now.' : null,
      recordedByAuthId: (isLast ? clerk?.staffId : teacher?.teacherId) ?? '',
      recordedByRole: isLast ? 'Staff' : 'Teacher',
      recorderName: (isLast ? clerk : teacher)?.fullName ?? '',
      createdAt: visitedAt,
      updatedAt: visitedAt,
      students: [student],
      parents: parentsOf([student]).slice(0, place % 2),
      attachments: [],
      statusHistory: [],
    };
  });
}

/** `attached` gives the attachments for the ids of stored files. */
export function pastoral(attached: (fileIds: string[]) => Attachment[]): Answers {
  let stored: Observation[] | undefined;
  const observations = ({ today }: Context) => {
    // Made at the first request, because only a request brings `today`. The dates then stay as
    // they are, and later requests share this one array.
    stored ??= seeds(today);
    return stored;
  };
  let visited: Visit[] | undefined;
  const visits = ({ today }: Context) => {
    visited ??= visitSeeds(today);
    return visited;
  };
  // Throws instead of returning a refusal, because the answer it guards is a plain page without a
  // field for one. The client finds the code FORBIDDEN among the errors.
  const only = (isAllowed: boolean) => {
    if (!isAllowed) throw new GraphQLError('Only the school may see this', { extensions: { code: 'FORBIDDEN' } });
  };
  const decides = ({ me }: Context) => /^(Principal|Admin)$/.test(me?.role ?? '');

  // Adds `fullName` on copies, so the stored observation and the shared student stay unchanged.
  const told = (one: Observation) => ({ ...one, student: { ...one.student, fullName: one.student.name } });
  type Asked = { page: number; limit: number } & Record<string, string | boolean | undefined>;
  /** A page of the observations that fit the filters. */
  const page = (found: Observation[], { page, limit, studentId, categoryId, type, parentVisible, search }: Asked) => {
    // A filter that was not sent lets everything pass. `parentVisible` is compared with undefined
    // because false is a real choice here: it asks for the observations that are held back.
    const fitting = found.filter(
      (one) =>
        (!studentId || one.student.studentId === studentId) &&
        (!categoryId || one.category.observationCategoryId === categoryId) &&
        (!type || one.category.type === type) &&
        (parentVisible === undefined || one.parentVisible === parentVisible) &&
        matches(search as string, one.note, one.student.name),
    );
    return { observations: cut(fitting, page, limit).map(told), total: fitting.length };
  };

  return {
    getObservationCategories: ({ page, limit, search, type, activeOnly }) => {
      const found = categories.filter(
        (one) => (!activeOnly || one.isActive) && (!type || one.type === type) && matches(search, one.name),
      );
      return { categories: cut(found, page, limit), total: found.length };
    },
    // Hidden observations are dropped before the filters of the request are applied, so a parent
    // who asks for `parentVisible` false gets an empty page.
    getParentStudentObservations: (asked, context) =>
      page(
        observations(context).filter((one) => one.parentVisible && context.about.includes(one.student)),
        asked,
      ),
    getMyRecordedObservations: (asked, context) =>
      page(
        observations(context).filter((one) => one.recorder.authId === context.me?.id),
        asked,
      ),
    getStudentObservations: (asked, context) => {
      only(decides(context));
      return page(observations(context), asked);
    },
    createStudentObservation: ({ input: { studentId, categoryId, note, imageFileIds } }, context) => {
      const { me, now } = context;
      if (!me || !/^(Teacher|Principal)$/.test(me.role)) return refused('Only teachers record observations.');
      const student = students.find((one) => one.studentId === studentId);
      const category = active.find((one) => one.observationCategoryId === categoryId);
      const attachments = attached(imageFileIds);
      if (!student || !category || !note.trim()) return refused('The observation is not complete.');
      if (student.status === 'inactive') return refused(`${student.name} has left the school.`);
      // Fewer attachments than ids means that `attached` did not find one of the files. The
      // observation is then refused as a whole, not stored with some of its photos.
      if (attachments.length < imageFileIds.length) return refused('A photo is missing.');
      // The number comes from the length of the list. That keeps it unique because observations
      // are added but not removed: after the 61 samples the next is `observation-62`.
      const observation: Observation = {
        observationId: `observation-${observations(context).length + 1}`,
        category,
        student,
        recorder: { authId: me.id, name: me.name, role: me.role },
        recordedByRole: me.role,
        note,
        parentVisible: false,
        observedAt: now.toISOString(),
        createdAt: now.toISOString(),
        attachments,
      };
      observations(context).unshift(observation);
      return { ...fine('The observation was recorded.'), observation: told(observation) };
    },
    // Sets the value that was sent and does not flip the old one, so repeating a request changes
    // nothing more.
    toggleObservationParentVisibility: ({ observationId, visible }, context) => {
      if (!decides(context)) return refused('Only the principal releases observations.');
      const observation = observations(context).find((one) => one.observationId === observationId);
      if (!observation) return refused('There is no such observation.');
      observation.parentVisible = visible;
      return { ...fine(), observation: told(observation) };
    },

    // One page number and one limit serve both lists, which are cut separately. Each therefore has
    // its own total, and one list may run out before the other.
    searchHomeVisitPeople: ({ input: { search, page, limit } }) => {
      const found = students.filter((one) => matches(search, one.name, one.generatedId, one.phone));
      const parents = parentsOf(students).filter((one) => matches(search, one.name, one.generatedId, one.phone));
      return {
        students: cut(found, page, limit),
        parents: cut(parents, page, limit),
        studentTotal: found.length,
        parentTotal: parents.length,
      };
    },
    getMyHomeVisits: ({ pagination: { page, limit }, filters }, context) => {
      // Visits recorded by others are left out first, so the status filter and the total cover
      // only the person's own.
      const found = visits(context).filter(
        (one) => one.recordedByAuthId === context.me?.id && (!filters?.status || one.status === filters.status),
      );
      return { visits: cut(found, page, limit), total: found.length };
    },
    createHomeVisit: ({ input: { studentIds, parentIds, imageFileIds, ...written } }, context) => {
      const { me, now } = context;
      if (!me) return refused('Please sign in again.');
      if (Date.parse(written.visitedAt) > now.getTime()) return refused('This visit is still to come.');
      const attachments = attached(imageFileIds);
      if (attachments.length < imageFileIds.length) return refused('A photo is missing.');
      // What was written is spread first, so the id, status, recorder and times set here win over
      // fields of the same name in the input. After the 35 samples the first new id is `visit-36`.
      const visit: Visit = {
        ...written,
        homeVisitId: `visit-${visits(context).length + 1}`,
        status: 'NEW',
        internalFollowUpNote: null,
        recordedByAuthId: me.id,
        recordedByRole: me.role,
        recorderName: me.name,
        createdAt: now.toISOString(),
        updatedAt: now.toISOString(),
        students: students.filter((one) => studentIds.includes(one.studentId)),
        parents: parentsOf(students).filter((one) => parentIds.includes(one.id)),
        attachments,
        statusHistory: [],
      };
      visits(context).unshift(visit);
      return { ...fine('The visit was recorded.'), visit };
    },
  };
}
