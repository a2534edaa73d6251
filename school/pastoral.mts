// Observations and home visits.

import type { Student } from './data.mts';
import { addDays, children, instant, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut } from './kit.mts';

const categories = [
  ['Helpfulness', 'positive', 'Showed a new classmate around and shared the lunch.'],
  ['Attention', 'concern', 'Was tired in the first two lessons, and says that it gets late at home.'],
  ['Order', 'discipline', 'Came without the school tie for the third time.'],
  ['Reading', 'academic', 'Reads aloud without a mistake now. Ten minutes a day at home will keep it so.'],
  ['Health', 'other', 'Forgot the glasses.'],
].map(([name = '', type = '', note = ''], index) => ({
  observationCategoryId: `observation-category-${index + 1}`,
  name,
  description: null,
  type,
  isActive: true,
  note,
}));

type Observation = {
  observationId: string;
  category: Omit<(typeof categories)[number], 'note'>;
  student: Student;
  recorder: { authId: string; name: string; role: string };
  recordedByRole: string;
  note: string;
  /** Parents read nothing before the principal has released it. */
  parentVisible: boolean;
  observedAt: string | null;
  createdAt: string;
  attachments: { attachmentId: string; fileId: string; fileUrl: string; fileName: string; mimeType: string }[];
};

/** One of the parent's children has 58, of which 55 are released, one has two, and one has one that is held back. */
function seeds(today: string): Observation[] {
  const of = (student: Student | undefined, count: number, isHeld: (place: number) => boolean) =>
    Array.from({ length: student ? count : 0 }, (_, place) => {
      const { note = '', ...category } = categories[place % categories.length] ?? {};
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
  const [few, most, held] = children;
  return [...of(most, 58, (place) => place % 20 === 1), ...of(few, 2, () => false), ...of(held, 1, () => true)];
}

export function pastoral(): Answers {
  let stored: Observation[] | undefined;
  const observations = ({ today }: Context) => {
    stored ??= seeds(today);
    return stored;
  };

  return {
    getParentStudentObservations: ({ page, limit, type }, context) => {
      const found = observations(context).filter(
        (one) => one.parentVisible && context.about.includes(one.student) && (!type || one.category.type === type),
      );
      return { observations: cut(found, page, limit), total: found.length };
    },
  };
}
