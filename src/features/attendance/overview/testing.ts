/** An answer with the school's students. Most fields are null, since the tests don't need them. */
export const studentList = (...students: { studentId: string; firstName: string; lastName: string }[]) => ({
  GetStudents: {
    students: students.map((student) => ({
      studentGeneratedId: null,
      email: null,
      dateOfBirthAD: null,
      dateOfBirthBS: null,
      gender: null,
      phone: null,
      photoUrl: null,
      temporaryAddress: null,
      studentClass: null,
      studentSection: null,
      studentGroup: null,
      rollNumber: null,
      status: 'active',
      ...student,
    })),
    total: students.length,
    totalActiveStudents: students.length,
    classCount: 1,
    sectionCount: 1,
  },
});
