// The school itself, its classes and people.
import * as data from './data.mts';
import { lessons, students, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { among, count, cut, fine, holds, listed, refused, teacher } from './kit.mts';

const studentsPage: Answers[string] = ({ page, limit = 1000, searchQuery, filters }) => {
  const { class: classId, section: sectionId, group: groupId, classIds, sectionIds } = filters ?? {};
  const room = { classId: classId ?? classIds?.[0], sectionId: sectionId ?? sectionIds?.[0], groupId };
  const found = among(room).filter((one) => holds(searchQuery, one.name, one.generatedId, one.studentId, one.phone));
  return {
    // Class, section and group stand in records of their own here.
    students: cut(found, page, limit).map((one) => ({
      ...one,
      studentClass: one,
      studentSection: one,
      studentGroup: one.groupId ? one : null,
    })),
    total: found.length,
    totalActiveStudents: count(students, (one) => one.status === 'active'),
    classCount: data.classes.length,
    sectionCount: data.homerooms.length,
  };
};

/** The classes that the signed-in teacher teaches, with the subjects in each section. The staff look after the local curriculum of Class 8. */
export function taught({ me }: Context) {
  const mine = [...lessons, ...data.lessonsBeside].filter((one) =>
    me?.role === 'Staff' ? one.classId === 'class-8' && one.subjectId === 'subject-10' : one.teacherId === me?.id,
  );
  const subjectsIn = (here: typeof mine) =>
    data.subjects.filter((one) => here.some((each) => each.subjectId === one.subjectId));
  return data.classes
    .map((room) => {
      const here = mine.filter((one) => one.classId === room.classId);
      const sections = data.sections.map((one) => ({
        ...one,
        subjects: subjectsIn(here.filter((each) => each.sectionId === one.sectionId)),
      }));
      return { ...room, subjects: subjectsIn(here), sections: sections.filter((one) => one.subjects.length) };
    })
    .filter((room) => room.sections.length);
}

export const people: Answers = {
  getSchoolDetails: (_, { me }) =>
    listed({ ...data.schoolDetails, schoolId: me?.schoolId, schoolName: me?.schoolName }),
  getSchoolServices: () => data.services,
  getSchoolLocation: () => ({ ...fine(), schoolLocation: data.schoolLocation }),
  getSchoolAttendanceSetting: () => ({ settingId: 'attendance', attendanceMode: 'REGULAR' }),
  savePushSubscription: () => true,

  classrooms: () => data.classes,
  sections: () => data.sections,
  sectionsByClassId: ({ classId }) => (data.classes.some((one) => one.classId === classId) ? data.sections : []),
  groupsByClassId: ({ classId }) => data.groupsOf(classId),
  subjects: () => data.subjects,
  getStudentSubjects: () => ({ ...fine(), subjects: data.subjects }),
  getDepartment: () => data.departments,

  getStudentPersonalDetails: (_, { about }) => about[0] ?? null,
  GetStudents: studentsPage,
  GetStudentListForClassSectionWise: studentsPage,
  getParentDetailsByAuthId: (_, { about }) => listed({ ...data.guardian, students: about }),
  getStudentDetailsByParent: (_, { about }) =>
    listed(about.map((one) => ({ ...one, studentClass: one.className, studentSection: one.sectionName }))),
  getAllTeachers: ({ page, limit, status, searchQuery }) => {
    const found = teachers
      .filter((one) => !status || status === 'All' || one.teacherStatus === status)
      .filter((one) => holds(searchQuery, one.fullName, one.generatedId, one.teacherId));
    const assigned = (id: string) =>
      lessons
        .filter((one) => one.teacherId === id)
        .map((one) => ({ ...one, class: one.className, section: one.sectionName, subject: one.subjectName }));
    const rows = cut(found, page, limit).map((one) => ({ ...one, teacherClassAssignment: assigned(one.teacherId) }));
    return { teachers: rows, totalCount: found.length };
  },
  getTeacherProfileDetails: ({ id }) => listed(teachers.find((one) => one.teacherId === id) ?? null),
  generateTeacherListForClassTeacherAssignment: ({ search }) => {
    const found = teachers.filter((one) => holds(search, one.fullName, one.generatedId, one.teacherId));
    return {
      data: found.map((one) => ({ ...one, classTeacherOf: one.homeroom ? [one.homeroom] : [] })),
      total: found.length,
    };
  },
  searchTeachersForProxy: ({ searchQuery, page, limit }) => {
    const found = teachers.filter((one) => holds(searchQuery, one.fullName));
    const rows = found.map((one) => ({
      ...one,
      department: { departmentId: one.department, departmentName: one.department },
    }));
    return { teachers: cut(rows, page, limit), totalCount: found.length };
  },
  getAllStaffs: ({ currentPage, pageSize, searchQuery, filters }) => {
    const found = data.staff
      .filter((one) => holds(searchQuery, one.fullName, one.customId))
      .filter((one) => !filters?.department || one.department.departmentId === filters.department)
      .filter((one) => !filters?.status || one.status === filters.status);
    const staffList = cut(found, currentPage, pageSize);
    return { ...fine(), staffList, totalStaffs: found.length, totalPages: Math.ceil(found.length / pageSize) };
  },
  getAllPrincipals: () => ({ principals: [data.principal], totalCount: 1 }),
  getPrincipalProfileDetails: () => listed(data.principal),

  getTeacherClassSubjects: (_, context) => listed(taught(context)),
  getTeacherAssignedClasses: (_, context) => ({ ...fine(), classes: taught(context) }),
  getTeacherAssignedSubjects: ({ input }, context) => ({
    ...fine(),
    subjects: taught(context).find((one) => one.classId === input.classId)?.subjects ?? [],
  }),
  getMyClassTeacherAssignment: ({ academicYearId }, context) => {
    const room = teacher(context)?.homeroom;
    return room ? listed({ ...room, academicYearId }) : { ...refused('You are no class teacher.'), data: null };
  },
};
