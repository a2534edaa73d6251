import { classSummary, type Employee, matches } from './employees';

const lesson = { class: '', classId: '', section: '' };

test('a teacher has the classes that have a name or at least an id', () => {
  const lessons = [{ ...lesson, class: 'Six', section: 'B' }, { ...lesson, classId: 'c7' }, lesson];
  expect(classSummary(lessons)).toBe('Six B, c7');
  expect([classSummary([]), classSummary(null)]).toEqual(['No classes assigned', 'No classes assigned']);
});

test('a search looks at everything on the card, and takes a blank for the end of a word', () => {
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
  expect(['RAM', 'kt-1', '841', '८४१', 'no classes', 'ram ', 'ram t', 'thapa '].map(found)).toEqual(
    Array(8).fill(true),
  );
  expect(['rame', 'ra ', 'null', 'undefined'].map(found)).toEqual(Array(4).fill(false));
});
