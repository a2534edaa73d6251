/** A student's record for tests, with all fields that are not given set to null. */
export const record = (studentId: string, known: object = {}) => ({
  studentId,
  studentGeneratedId: null,
  firstName: 'Asha',
  lastName: 'Rai',
  email: null,
  phone: '9800000001',
  rollNumber: '25',
  status: 'active',
  gender: null,
  dateOfBirthAD: null,
  dateOfBirthBS: null,
  temporaryAddress: null,
  studentClass: { classId: 'c8', className: '8' },
  studentSection: { sectionId: 'a', sectionName: 'A' },
  studentGroup: [] as { groupId: string; groupName: string }[],
  ...known,
});
