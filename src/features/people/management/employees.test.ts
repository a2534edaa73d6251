/*
 * Checks how a teacher's classes become one line, and which typed texts find an employee.
 */
import { classSummary, type Employee, matches } from './employees';

const lesson = { class: '', classId: '', section: '' };

test('a class without a name is listed by its id, and one without either is left out', () => {
  const lessons = [{ ...lesson, class: 'Six', section: 'B' }, { ...lesson, classId: 'c7' }, lesson];
  expect(classSummary(lessons)).toBe('Six B, c7');
  expect([classSummary([]), classSummary(null)]).toEqual(['No classes assigned', 'No classes assigned']);
});

test('a search finds every text on the card, and a blank in it stands for the end of a word', () => {
  const employee: Employee = {
    id: '1',
    code: 'KT-1',
    fullName: 'Ram Thapa',
    email: null,
    phone: '98410',
    department: undefined,
    classes: classSummary([]),
  };
  const found = (typed: string) => matches(employee, typed);
  // "thapa " is found although the name ends there, because `matches` adds a blank to each text
  // before it looks.
  expect(['RAM', 'kt-1', '841', '८४१', 'no classes', 'ram ', 'ram t', 'thapa '].map(found)).toEqual(
    Array(8).fill(true),
  );
  // No word here ends in "ra", and a missing email or department is searched as a blank, not as
  // the word "null" or "undefined".
  expect(['rame', 'ra ', 'null', 'undefined'].map(found)).toEqual(Array(4).fill(false));
});
