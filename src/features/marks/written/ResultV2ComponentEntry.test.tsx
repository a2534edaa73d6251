/*
 * Drives the attendance and project grids against a fake school whose state a test can change
 * between two steps. `serve` builds that state and the answers that read and write it, and `Tabs`
 * switches one mounted grid between its two components. The tests type into cells, press the save
 * button and compare the messages in `said` with the requests found by `asked`. Answers read the
 * state when a request arrives, so a change made in the middle of a test is seen by the next load.
 */
import '@/common/classes/testing';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { answers, isDisabled, open, press, said, setNow } from '@/common/classes/testing';
import { ResultV2ComponentEntry } from './ResultV2ComponentEntry';

const SAVE = 'SaveResultV2Marks';
const fine = { success: true, message: null };
const room = { examId: 'e', classId: 'c', sectionId: 's', subjectId: 'maths' };
/**
 * The id equals the first name, so cell labels, stored rows and sent entries can be matched by
 * eye.
 */
const students = ['Asha', 'Bina', 'Chet'].map((firstName) => ({
  studentId: firstName,
  firstName,
  lastName: '',
  rollNumber: '',
}));

type Stored = Partial<Record<'attendanceMark' | 'projectMark' | 'writtenMark', number | string | null>> & {
  absent?: boolean;
};
function serve(stored: Record<string, Stored>) {
  // `broken` makes loading the marks fail. `lost` makes a save store its marks but answer with an
  // error.
  const state = { stored, broken: false, lost: false, classLevel: 'basic', projects: [] as string[] };
  const none = { attendanceMark: null, projectMark: null, writtenMark: null, absent: false };
  const converted = { writtenAutoConverted: false, attendanceAutoConverted: false, projectAutoConverted: false };
  // One full mark is text on purpose: the last test expects it to be shown as 10 like a number.
  const fullMarks = { attendanceFullMark: 5, projectFullMark: 20, participationFullMark: '10', practicalFullMark: 40 };
  const answers: Parameters<typeof open>[1] = {
    ResultV2Setup: () => ({
      resultV2Setup: {
        ...fine,
        settings: [
          {
            subjectId: 'maths',
            subjectName: null,
            classLevel: state.classLevel,
            ...fullMarks,
            writtenFullMark: 75,
            externalFullMark: 75,
          },
        ],
      },
    }),
    ResultV2ExamSetting: () => ({
      resultV2ExamSetting: {
        examId: 'e',
        isEnabled: true,
        isFinalExam: false,
        autoConvertTheoryMarks: false,
        attendanceEvaluationIds: [],
        projectEvaluationIds: state.projects,
      },
    }),
    // The stored marks are spread last, over nulls, so a test names only the fields it needs.
    ResultV2Marks: () =>
      state.broken
        ? new Error('Broken')
        : {
            resultV2Marks: {
              ...fine,
              marks: Object.entries(state.stored).map(([studentId, marks]) => ({
                studentId,
                ...none,
                ...converted,
                ...marks,
              })),
            },
          },
    [SAVE]({ input }) {
      const { entries } = input as { entries: ({ studentId: string } & Stored)[] };
      // An entry replaces the whole stored row. A mark of another tab that is missing from the
      // entry would be gone, which is what the first test guards against.
      for (const { studentId, ...marks } of entries) state.stored[studentId] = marks;
      // After a lost save the marks can't be read again either, so the app has no way to find out
      // whether they arrived.
      state.broken = state.lost;
      return state.lost ? new Error('Lost') : { saveResultV2Marks: fine };
    },
  };
  return { state, answers };
}
/**
 * The grid is not mounted anew when the component changes, so this also tests that typed marks
 * outlive a switch.
 */
function Tabs() {
  const [component, setComponent] = useState<'attendance' | 'project'>('attendance');
  return (
    <>
      {(['attendance', 'project'] as const).map((one) => (
        <Text key={one} onPress={() => setComponent(one)}>{`to ${one}`}</Text>
      ))}
      <ResultV2ComponentEntry
        {...room}
        {...{ component, students, subjectName: 'Mathematics', rosterLoading: false, editable: true, savable: true }}
        head={<Text>Head</Text>}
        shown
      />
    </>
  );
}
/**
 * Waits for the cell, because the grid is drawn only after the setup, the exam setting and the
 * marks have loaded.
 */
const cell = (label: string) => screen.findByLabelText(label);

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('a save sends the marks of one tab with the stored ones of the others, and keeps what was typed there', async () => {
  const school = serve({ Asha: { attendanceMark: 4, projectMark: 12, writtenMark: 50 }, Bina: { attendanceMark: 2 } });
  const { asked } = await open(<Tabs />, school.answers);
  await fireEvent.changeText(await cell('Asha, Attendance'), '-3');
  // 6 is above the full mark of 5 and is refused while typing, so the cell keeps -3. That one is
  // caught only by the save, as the message below shows.
  await fireEvent.changeText(await cell('Asha, Attendance'), '6');
  await screen.findByText('Attendance marks cannot exceed 5');
  await fireEvent.changeText(await cell('Bina, Attendance'), 'AB');
  await press('Save Attendance Marks');
  expect([said, asked(SAVE)]).toEqual([['Some entries are not marks: Asha: -3\nBina: AB'], []]);
  await fireEvent.changeText(await cell('Asha, Attendance'), '0');
  // The switch settles Bina's "AB": her entry goes out as absent without a mark, though 2 was
  // stored. No question is asked, because she was not stored as absent before.
  await fireEvent(await cell('Bina, Absent'), 'valueChange', true);
  await fireEvent.press(screen.getByText('to project'));
  // This mark stays unsaved while the other tab is saved, and must still be in its cell
  // afterwards.
  await fireEvent.changeText(await cell('Chet, Project'), '15.5');
  await fireEvent.press(screen.getByText('to attendance'));
  // Meanwhile another written mark was saved for Asha, such as on the "Written" tab.
  school.state.stored.Asha = { attendanceMark: 4, projectMark: '12', writtenMark: 66 };

  // The save loads the marks again before it sends. So Asha's entry has the written mark 66
  // instead of the 50 loaded at first, her project mark "12" goes out as the number 12, and the
  // typed 0 is kept as a mark.
  await press('Save Attendance Marks');
  await screen.findByText('Attendance marks saved');
  const none = { attendanceMark: null, projectMark: null, writtenMark: null, absent: false };
  expect(asked(SAVE)).toEqual([
    {
      input: {
        ...room,
        entries: [
          { ...none, studentId: 'Asha', attendanceMark: 0, projectMark: 12, writtenMark: 66 },
          { ...none, studentId: 'Bina', absent: true },
          { ...none, studentId: 'Chet' },
        ],
      },
    },
  ]);
  await fireEvent.press(screen.getByText('to project'));
  expect((await cell('Chet, Project')).props.value).toBe('15.5');
  // Both components read the same stored absence, so the one saved under attendance also shows
  // here after the reload.
  await waitFor(() => expect(screen.getByLabelText('Bina, Absent').props.on).toBe(true));
});

test('the app asks before it deletes the mark of a student who was marked as absent on another tab', async () => {
  // Only Asha is both absent and has a project mark, so the question must count 1 student. Bina's
  // mark is there to show that a mark alone doesn't count.
  const school = serve({ Asha: { projectMark: 12, absent: true }, Bina: { projectMark: 9 } });
  const { asked } = await open(<Tabs />, school.answers);
  await cell('Asha, Attendance');
  await fireEvent.press(screen.getByText('to project'));
  await fireEvent.changeText(await cell('Bina, Project'), '10');
  // This is the `answers` of the test tools, not the table in `serve`. It makes the question be
  // declined.
  answers.no = true;
  await press('Save Project Marks');
  expect(said).toEqual([expect.stringMatching(/: 1 absent student has a stored project mark/)]);
  expect(asked(SAVE)).toEqual([]);
});

test('marks whose save got no answer are not taken for a change by somebody else', async () => {
  const school = serve({ Asha: { attendanceMark: 4 } });
  school.state.lost = true;
  const { asked } = await open(<Tabs />, school.answers);
  await fireEvent.changeText(await cell('Asha, Attendance'), '3');
  await fireEvent(await cell('Asha, Absent'), 'valueChange', true);
  // "2." is sent as the number 2 and read back as "2". A comparison of the bare texts would take
  // that for a change by somebody else.
  await fireEvent.changeText(await cell('Chet, Attendance'), '2.');
  await press('Save Attendance Marks');
  await screen.findByText('Not confirmed');
  // Now the marks can be loaded again, and they are the ones from the unconfirmed save. The second
  // save must accept them without a message and send once more.
  Object.assign(school.state, { lost: false, broken: false });
  await press('Save Attendance Marks');
  await screen.findByText('Attendance marks saved');
  expect([said, asked(SAVE).length]).toEqual([[], 2]);
});

test('nothing is sent when the marks of the other tabs can not be loaded', async () => {
  const school = serve({});
  const { asked } = await open(<Tabs />, school.answers);
  await fireEvent.changeText(await cell('Asha, Attendance'), '3');
  // Set only after the grid has loaded, so that the failure hits the load which a save makes
  // before sending.
  school.state.broken = true;
  await press('Save Attendance Marks');
  await waitFor(() => expect(said).toEqual(['Not saved: Broken\nMathematics']));
  expect([asked(SAVE), (await cell('Asha, Attendance')).props.value]).toEqual([[], '3']);
});

test('secondary classes have other names and full marks, and converted marks can not be typed', async () => {
  const school = serve({});
  // One chosen evaluation is enough to count the project marks as converted, which locks the cells
  // and the save button.
  Object.assign(school.state, { classLevel: 'secondary', projects: ['first'] });
  await open(<Tabs />, school.answers);
  await cell('Asha, Participation');
  screen.getByText(/^Enter marks out of 10 /);
  await fireEvent.press(screen.getByText('to project'));
  expect((await cell('Asha, Practical')).props.editable).toBe(false);
  expect(isDisabled('Save Practical Marks')).toBe(true);
});
