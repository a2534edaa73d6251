/*
 * Checks the rules for marks without drawing a screen: how typed marks are written and limited,
 * how students are sorted, when results can be saved and count as saved, and how progress and CAS
 * scores are worked out. The functions get plain values and their results are compared directly,
 * so no server or store is needed. Dates are passed in as well, which makes the results
 * independent of the clock.
 */
import { entryOf, evaluationOf, updateScore } from './cas/scores';
import type { Evaluation } from './evaluations/evaluations';
import { grouped, progressOf } from './evaluations/progress';
import { asWritten, markOrAbsence } from './numbers';
import { ordered, rosterFrom } from './students';
import {
  areSubmittedResultsPersisted,
  buildResultSubmissionRows,
  obstacle,
  type SavedResultRow,
  type SubjectFullMarks,
} from './written/results';

// The columns are the typed text, its written form and the form for a full mark of 10. Devanagari
// digits, a decimal comma, leading zeros and a trailing point are tidied, and 45.5 is lowered to
// 10. A negative number is not raised to 0, and text that is no number stays apart from the spaces
// around it.
test.each([
  ['४५.५', '45.5', '10'],
  ['०,५', '0.5', '0.5'],
  ['007', '7', '7'],
  ['10.', '10', '10'],
  ['-3', '-3', '-3'],
  ['1.2.3', '1.2.3', '1.2.3'],
  ['7 of 10', '7 of 10', '7 of 10'],
  [' AB ', 'AB', 'AB'],
  [' ', '', ''],
])('the typed mark %j is sent as %j, and as %j if the full mark is 10', (text, written, within) => {
  // An empty answer for each cell means that no absence is recorded for the student.
  const markOf = () => '';
  expect([asWritten(text), markOrAbsence(10)(text, 'mark s', markOf)]).toEqual([written, within]);
});

test('students are sorted by roll number, or by name without regard to capitals', () => {
  // The roll numbers mix digits, a letter, a Devanagari 2 and an empty one, so that plain text
  // sorting would fail: it would put '10' before '२' only by chance of their characters.
  const students = rosterFrom(
    [
      ['Sita Devi Rai', '10'],
      ['anil', 'B'],
      ['Bina', '२'],
      ['Om', ''],
    ].map(([studentName = '', rollNumber = '']) => ({ studentId: studentName, studentName, rollNumber })),
  );
  // By roll number the empty one comes first, then 2, 10 and 'B'. By name 'anil' comes before
  // 'Bina', although small letters sort after capitals when characters are compared by their
  // codes.
  const order = (by: 'roll' | 'name') => ordered(students, by).map((one) => one.firstName);
  expect([order('roll'), order('name')]).toEqual([
    ['Om', 'Bina', 'Sita', 'anil'],
    ['anil', 'Bina', 'Om', 'Sita'],
  ]);
  // The first word of the full name becomes the first name and all the rest the last name.
  expect(students[0]?.lastName).toBe('Devi Rai');
});

/**
 * One full mark is a text and the other a number, as both forms must work.
 */
const full = { theoryFullMark: '75', practicalFullMark: 25, isGradable: null } as SubjectFullMarks;
/**
 * A practical full mark of 0 means that the subject has no internal marks.
 */
const noInternal = { ...full, practicalFullMark: 0 };
const letters = { ...full, isGradable: false, entryType: 'letter' };
const number = { ...full, isGradable: false, entryType: 'Number' };
/**
 * The defaults are a student with zeros and no value; a case names just what differs.
 */
const student = (more: object) => ({ studentId: 's', theory: '0', internal: '0', value: '', ...more });

// The limits themselves are allowed: 75 passes and 75.5 does not. An internal mark of 26 stops the
// save if the full mark is 25, but is ignored if it is 0. A letter only has to be there, and a
// space does not count as one.
test.each([
  ['full marks', full, { theory: '75', internal: '25' }, undefined],
  ['a theory mark above the full mark', full, { theory: '75.5' }, 'Some marks exceed the full marks allowed'],
  ['an internal mark above the full mark', full, { internal: '26' }, 'Some marks exceed the full marks allowed'],
  ['an internal mark in a subject without internal marks', noInternal, { internal: '26' }, undefined],
  ['any letter', letters, { value: 'Q' }, undefined],
  ['a missing letter', letters, { value: ' ' }, 'Please fill marks for all students'],
  ['a word instead of a number', number, { value: 'ten' }, 'Values must be between 0 and 75'],
  ['a number above the full mark', number, { value: '76' }, 'Values must be between 0 and 75'],
])('whether marks can be saved: %s', (_, marks, texts, problem) =>
  expect(obstacle([student(texts)], marks)).toBe(problem),
);

test('marks count as saved only when the server has exactly those that were sent', () => {
  // The stored practical mark is the text '20' while 20 is sent as a number, so the comparison
  // must not depend on the type. The second row belongs to another student and must not matter.
  const stored = (more: object) => [
    {
      studentId: 's',
      theoryObtainMark: 45.5,
      practicalObtainMark: '20',
      nonGradableValue: null,
      ...more,
    } as SavedResultRow,
    { studentId: 'other' } as SavedResultRow,
  ];
  // The texts become numbers, and the total is 45.5 + 20 = 65.5.
  const sent = buildResultSubmissionRows([student({ theory: '45.5', internal: '20' })], 'maths', full);
  expect(sent).toEqual([
    {
      studentId: 's',
      subjectId: 'maths',
      theoryObtainMark: 45.5,
      practicalObtainMark: 20,
      totalObtainMark: 65.5,
      nonGradableValue: null,
    },
  ]);
  // `toBe` allows no tolerance, so the sum of 12.1 and 7.2 must come out as 19.3 without a
  // rounding remainder.
  const [decimals] = buildResultSubmissionRows([student({ theory: '12.1', internal: '7.2' })], 'maths', full);
  expect(decimals?.totalObtainMark).toBe(19.3);
  const isThere = (more: object, rows = sent) => areSubmittedResultsPersisted(rows, stored(more));
  // A different mark and a missing student both make the result false.
  expect([isThere({}), isThere({ theoryObtainMark: 46 }), isThere({ studentId: 't' })]).toEqual([true, false, false]);
  // No stored rows at all must not pass as success.
  expect(areSubmittedResultsPersisted(sent, null)).toBe(false);

  // With letters the theory mark of 9 is dropped and sent as 0, and the letter loses the spaces
  // around it.
  const value = buildResultSubmissionRows([student({ theory: '9', value: ' B+ ' })], 'moral', letters);
  expect(value[0]).toMatchObject({ theoryObtainMark: 0, totalObtainMark: 0, nonGradableValue: 'B+' });
  // Spaces around the stored letter don't matter, but 'B' is not 'B+'.
  expect([isThere({ nonGradableValue: 'B+ ' }, value), isThere({ nonGradableValue: 'B' }, value)]).toEqual([
    true,
    false,
  ]);
  // An internal mark of 9 is sent as 0, since the subject has no internal marks.
  expect(buildResultSubmissionRows([student({ internal: '9' })], 'x', noInternal)[0]?.practicalObtainMark).toBe(0);
});

test('an absent student counts as evaluated, and percentages are rounded', () => {
  const scores = (...marks: (number | 'absent' | null)[]) =>
    marks.map((mark) => ({ obtainedMark: mark === 'absent' ? null : mark, absent: mark === 'absent' }));
  const evaluation = (classId: string, subjectId: string, ...marks: Parameters<typeof scores>) =>
    ({ classId, className: classId, subjectId, scores: scores(...marks) }) as Evaluation;
  // The 0, the absence and the 5 count as entered and the null does not, so 3 of 4 marks give 75%.
  // The evaluation without scores adds nothing to either number.
  const all = [evaluation('9', 'maths', 0, 'absent', null), evaluation('8', 'art'), evaluation('9', 'art', 5)];
  expect([progressOf(all), progressOf([])]).toEqual([
    { submitted: 3, total: 4, percent: 75 },
    { submitted: 0, total: 0, percent: 0 },
  ]);
  // One of eight marks is 12.5%, which is rounded up to 13.
  const eight = evaluation('9', 'maths', 1, null, null, null, null, null, null, null);
  expect(progressOf([eight]).percent).toBe(13);
  // Class 9 comes first because its first evaluation does, and the one after class 8 still joins
  // it.
  expect(grouped(all, 'class').map((one) => [one.name, one.evaluations.length])).toEqual([
    ['9', 2],
    ['8', 1],
  ]);
});

test('another level keeps the date of the first one, and removing the level removes the date', () => {
  const [monday, friday] = [new Date('2025-06-02T04:00:00Z'), new Date('2025-06-06T04:00:00Z')];
  const first = updateScore('', '', '2', monday);
  // The level changes from 2 to 4 on Friday, but the date stays Monday's.
  const better = updateScore(first.level, first.date, '4', friday);
  expect(better).toEqual({ level: '4', date: '2025-06-02T04:00:00.000Z' });
  // Giving the level that is already set takes it away, and the date goes with it.
  expect(updateScore(better.level, better.date, '4', friday)).toEqual({ level: '', date: '' });
});

test('stored scores are read and sent again, but not those of an absent student', () => {
  const none = { regularDate: null, additionalIsAble: false, additionalScore: null, additionalDate: null };
  // The stored score of 9 is read as level '3', and it is sent as 3 further down.
  const stored = { ...none, regularIsAble: true, regularScore: 9, remarks: null, isAbsent: null };
  const entry = entryOf({ ...stored, evaluationId: null, elaborationId: null, studentId: 's' });
  expect(entry.regular).toBe('3');
  const given = { ...entry, regularDate: '2025-06-02T04:00:00.000Z', additional: '2', remarks: ' new ' };
  expect(evaluationOf('s', given)).toEqual({
    ...none,
    studentId: 's',
    regularIsAble: true,
    regularScore: 3,
    regularDate: '2025-06-02T04:00:00.000Z',
    additionalScore: 2,
    remarks: 'new',
    isAbsent: false,
  });
  // The entry still has its level and date, but the absence wins and both are sent as null.
  expect(evaluationOf('s', { ...given, absent: 'yes' })).toMatchObject({
    regularScore: null,
    regularDate: null,
    isAbsent: true,
  });
  // A student with no stored score gives an empty entry, which can be sent too.
  expect(evaluationOf('s', entryOf(undefined))).toMatchObject({ ...none, remarks: null, isAbsent: false });
});
