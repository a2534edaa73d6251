import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { open, setNow, setZone } from '@/calendar/testing';
import { AssignmentScreen, HomeworkScreen, VacationHomeworkScreen } from './screens';

jest.mock('@shopify/flash-list', () => ({ FlashList: require('react-native').FlatList }));
jest.mock('@/core/auth', () => ({ useAuth: () => ({}) }));
jest.mock('@react-native-community/datetimepicker', () => ({ DateTimePickerAndroid: { open: jest.fn() } }));
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));

let told: string[];
beforeEach(() => {
  setNow('2025-06-02T04:00:00Z');
  setZone('Asia/Kathmandu');
  told = [];
  jest.spyOn(Alert, 'alert').mockImplementation((title, text, buttons) => {
    told.push(`${title}: ${text}`);
    buttons?.[0]?.onPress?.();
  });
});

const subject = (subjectId: string) => ({ id: subjectId, subjectId, subjectName: `Subject ${subjectId}` });
const section = (sectionId: string) => ({ id: sectionId, sectionId, sectionName: sectionId, sectionVisible: true });
const room = (classId: string, sectionIds: string[], subjectIds: string[]) => ({
  id: classId,
  classId,
  className: `Class ${classId}`,
  sectionIds,
  groupIds: [],
  subjectIds,
  createdAt: null,
  updatedAt: null,
});
const outcome = { success: true, message: null };
const school = {
  GetClassrooms: () => ({ classrooms: [room('7', ['B', 'C'], ['maths']), room('8', ['A', 'B'], ['maths', 'art'])] }),
  sections: () => ({ sections: ['A', 'B', 'C'].map(section) }),
  GetSubjects: () => ({ subjects: ['maths', 'art'].map(subject) }),
  GetTeacherClassroomSubject: () => ({
    getTeacherClassSubjects: {
      ...outcome,
      data: ['7', '8'].map((classId) => ({
        classId,
        className: `Class ${classId}`,
        sections: ['A', 'B'].map((one) => ({ sectionId: one, sectionName: one, subjects: [subject('maths')] })),
        subjects: [subject('art')],
      })),
    },
  }),
  UpdateHomework: () => ({ updateHomework: outcome }),
  UpdateVacationHomework: () => ({ updateVaccationHomework: outcome }),
  UpdateAssignment: () => ({ updateAssignment: outcome }),
};
const texts = { title: 'Circles', description: 'Draw them', classId: '8', subjectId: 'maths', points: 10 };
const file = { fileId: '1', fileName: 'a b.pdf', fileUrl: 'https://cdn.np/x/a%20b.pdf', filePath: 'x/a%20b.pdf' };

const daily = (more: object) => ({
  GetHomeworksByTeacher: () => ({
    getHomeworksByTeacher: {
      homeworks: [
        {
          ...texts,
          homeworkId: 'one',
          sectionIds: ['A', 'B'],
          dueDate: null,
          isActive: true,
          homeworkFiles: [file],
          ...more,
        },
      ],
      total: 1,
    },
  }),
});
const vacation = (more: object) => ({
  GetVacationHomeworksByTeacher: () => ({
    getVacationHomeworksByTeacher: {
      homeworks: [
        {
          ...texts,
          vacationId: 'one',
          sectionIds: ['A', 'B'],
          vacationType: 'winter',
          startDate: '2025-06-10',
          endDate: '2025-06-09T18:20:00.000Z',
          vacationFiles: [file],
          submissions: [],
          ...more,
        },
      ],
      total: '1',
      totalPages: 1,
    },
  }),
});
const { filePath, ...link } = file;
const assignments = (more: object) => ({
  GetAssignmentsByTeacher: () => ({
    getAssignments: {
      assignments: [
        {
          ...texts,
          assignmentId: 'one',
          sectionIds: ['A', 'B'],
          dueDate: '2025-06-09T18:15:00.000Z',
          assignmentFiles: [link],
          ...more,
        },
      ],
      total: null,
    },
  }),
});

const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));
const choose = async (field: string, option: string) => {
  await press(field);
  await fireEvent.press(await screen.findByRole('radio', { name: option }));
};

const sent = { id: 'one', ...texts, sectionIds: ['A', 'B'] };
const files = [{ fileName: 'a b.pdf', fileUrl: 'x/a%20b.pdf' }];
const day = { startDate: '2025-06-10', endDate: '2025-06-10', vacationType: 'winter' };
const deadline = { instructions: texts.description, deadline: '2025-06-09', deadlineTime: '23:59:59' };
const links = [{ fileName: 'a b.pdf', fileUrl: file.fileUrl }];

const kinds = {
  homework: { Screen: HomeworkScreen, list: daily, save: 'Update Homework', input: { ...sent, homeworkFiles: files } },
  'vacation homework': {
    Screen: VacationHomeworkScreen,
    list: vacation,
    save: 'Update Vacation Homework',
    input: { ...sent, ...day, homeworkFiles: files },
  },
  assignment: {
    Screen: AssignmentScreen,
    list: assignments,
    save: 'Update Assignment',
    input: { ...sent, ...deadline, attachmentUrls: links },
  },
};
type Case = [kind: keyof typeof kinds, what: string, record: object, steps: [string, string][], changed: object];

test.each<Case>([
  [
    'homework',
    'a due time of the school',
    { dueDate: '2025-06-10T10:45:30.000Z' },
    [],
    { dueDate: '2025-06-10', dueTime: '16:30:30' },
  ],
  [
    'homework',
    'a time after midnight, as milliseconds',
    { dueDate: '1749493200000' },
    [],
    { dueDate: '2025-06-10', dueTime: '00:05:00' },
  ],
  ['homework', 'sections as a text, and no day', { sectionIds: 'A, B' }, [], {}],
  ['homework', 'a section of another class', { sectionIds: ['A', 'C'] }, [], { sectionIds: ['A', 'C'] }],
  [
    'homework',
    'a class that nobody knows',
    { classId: '9', sectionIds: ['Z'] },
    [],
    { classId: '9', sectionIds: ['Z'] },
  ],
  ['homework', 'another section', {}, [['Section *', 'B']], { sectionIds: ['B'] }],
  ['homework', 'another class', {}, [['Class *', 'Class 7']], { classId: '7', sectionIds: ['B'] }],
  ['vacation homework', 'two sections and their days', {}, [], {}],
  ['vacation homework', 'another type', {}, [['Vacation Type *', 'Other']], { vacationType: 'other' }],
  ['assignment', 'two sections and their day', {}, [], {}],
  [
    'assignment',
    'a class of others',
    { classId: '9', sectionIds: ['Z'], subjectId: 'x' },
    [],
    { classId: '9', sectionIds: ['Z'], subjectId: 'x' },
  ],
  [
    'assignment',
    'another section',
    {},
    [
      ['Section *', 'B'],
      ['Subject *', 'Subject maths'],
    ],
    { sectionIds: ['B'] },
  ],
])('a correction of %s sends back what it does not change: %s', async (kind, _, record, steps, changed) => {
  // The phone's own zone has no part in it.
  setZone('America/New_York');
  const { Screen, list, save, input } = kinds[kind];
  const { asked } = await open(<Screen />, { ...school, ...list(record) });
  await press(`Edit ${kind === 'assignment' ? kind : 'homework'} Circles`);
  for (const [field, option] of steps) await choose(field, option);
  await press(save);
  await waitFor(() =>
    expect(told).toEqual([`Success: ${kind === 'assignment' ? 'Assignment' : 'Homework'} updated successfully!`]),
  );
  const updates = [...asked('UpdateHomework'), ...asked('UpdateVacationHomework'), ...asked('UpdateAssignment')];
  expect(updates).toEqual([{ input: { ...input, ...changed } }]);
});
