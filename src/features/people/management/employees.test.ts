import { classSummary, type Employee, matches } from './employees';

const lesson = { class: '', classId: '', section: '' };

test('a teacher has the classes that have a name or at least an id', () => {
  const lessons = [{ ...lesson, class: 'Six', section: 'B' }, { ...lesson, classId: 'c7' }, lesson];
  expect(classSummary(lessons)).toBe('Six B, c7');
  expect([classSummary([]), classSummary(null)]).toEqual(['No classes assigned', 'No classes assigned']);
});

test('a search looks at everything on the card, and takes blanks as they were typed', () => {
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
  expect(['RAM', 'kt-1', '841', '८४१', 'no classes', 'ram '].map(found)).toEqual(Array(6).fill(true));
  expect(['rame', 'thapa ', 'null', 'undefined'].map(found)).toEqual([false, false, false, false]);
});
