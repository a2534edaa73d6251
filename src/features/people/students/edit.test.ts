/*
 * Checks how a person's changes are laid over a student's record, without drawing the form. The
 * same changes are applied to the record as it was and to one that a colleague has corrected,
 * which shows whose value wins in each field. The cases also cover which message appears when
 * details are missing, and when a chosen room is outdated.
 */
import { type Changes, inClass, inputOf, isOutdated, missingIn, withChanges } from './edit';
import type { Student } from './student';
import { record } from './testing';

const groups = ['g1', 'g2'].map((groupId) => ({ groupId, groupName: groupId }));
const student: Student = record('s25', { studentGroup: groups });
/**
 * Puts the compared fields in a fixed order: phone, roll number, class, section, groups. The group
 * ids are joined by commas, so no group gives an empty text.
 */
const sent = (record: Student, changes: Changes) => {
  const { phone, rollNumber, classId, sectionId, groupId } = inputOf(record, changes);
  return [phone, rollNumber, classId, sectionId, groupId.join()];
};

test('a save sends the changed fields, and all others with the values that the school has now', () => {
  // The spaces show that the text is trimmed on its way to the server.
  const typed = { rollNumber: ' 26 ' };
  expect(sent(student, typed)).toEqual(['9800000001', '26', 'c8', 'a', 'g1,g2']);
  // A colleague has corrected the phone number and the class meanwhile.
  const corrected = { ...student, phone: '9811111111', studentClass: { classId: 'c9', className: '9' } };
  expect(sent(corrected, typed)).toEqual(['9811111111', '26', 'c9', 'a', 'g1,g2']);
  // An emptied phone number is a change as well, so the old number must not come back.
  expect(sent(student, { phone: '' })[0]).toBe('');
  expect(sent(student, { phone: '९८४१', rollNumber: '५' }).slice(0, 2)).toEqual(['9841', '5']);
});

test('a chosen section or group counts only in its own class', () => {
  // The room names no section, so the record's section a stays, while the empty list takes the
  // student out of both groups.
  const none = { room: { classId: 'c8', groupIds: [] } };
  expect(sent(student, none)).toEqual(['9800000001', '25', 'c8', 'a', '']);
  // Another class empties section and group, since those of c8 mean nothing in c9. The form then
  // can't be saved until a section is chosen.
  const moved = inClass({ phone: '1' }, 'c9');
  expect(sent(student, moved)).toEqual(['1', '25', 'c9', '', '']);
  expect(missingIn(withChanges(student, moved))).toBe('Class and section are required.');
  expect(missingIn(withChanges(student, { ...moved, firstName: '  ' }))).toBe('First name and last name are required.');
  // The server sends a single group as a record instead of a list.
  expect(sent({ ...student, studentGroup: groups[1] as never }, {})[4]).toBe('g2');

  // The section was chosen in class 8, and meanwhile a colleague has moved the student to class 9.
  const chosen = { room: { classId: 'c8', sectionId: 'b' } };
  const left = { ...student, studentClass: { classId: 'c9', className: '9' } };
  expect([isOutdated(student, chosen), isOutdated(left, chosen), isOutdated(left, moved)]).toEqual([
    false,
    true,
    false,
  ]);
  // The outdated room is dropped as a whole. Section b of class c8 is not carried into c9, and the
  // record's own section and groups are sent.
  expect(sent(left, chosen).slice(2)).toEqual(['c9', 'a', 'g1,g2']);
});
