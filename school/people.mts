// The school itself, its classes and people.
import type { Student } from './data.mts';
import * as data from './data.mts';
import { lessons, students, teachers } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, cut, fine, matches, refused, studentsIn, teacher, withData } from './kit.mts';

// In these lists a student's class and section are records. In other answers they are only names.
const inRecords = (one: Student) => ({ ...one, studentClass: one, studentSection: one });
/**
 * Narrows by room first and then looks for the text in five fields. The lists, the search, the
 * directory and the photo roster all go through here, so a change to these fields affects each of
 * them.
 */
const findStudents = (search: string, room = {}) =>
  studentsIn(room).filter((one) => matches(search, one.name, one.generatedId, one.studentId, one.phone, one.email));

const studentsPage: Answers[string] = ({ page, limit = 1000, searchQuery, filters }) => {
  const { class: classId, section: sectionId, group: groupId, classIds, sectionIds } = filters ?? {};
  // The filters come in two forms, single ids or lists. A single id wins, and of a list only the
  // first entry counts.
  const room = { classId: classId ?? classIds?.[0], sectionId: sectionId ?? sectionIds?.[0], groupId };
  // Only `total` follows the search and the filters. The active students, classes and sections are
  // counted for the whole school, so they stay the same from page to page.
  const found = findStudents(searchQuery, room);
  return {
    students: cut(found, page, limit).map(inRecords),
    total: found.length,
    totalActiveStudents: count(students, (one) => one.status === 'active'),
    classCount: data.classes.length,
    sectionCount: data.homerooms.length,
  };
};

/**
 * Turns the nested classes into one flat row for each section, so a class taught in two sections
 * gives two rows. The section is spread after the class, and its subjects are reduced to their
 * names.
 */
const assignments = (mine: (lesson: { teacherId?: string }) => boolean) =>
  taughtBy([...lessons, ...data.lessonsBeside].filter(mine)).flatMap((room) =>
    room.sections.map((one) => ({ ...room, ...one, subjects: one.subjects.map((each) => each.subjectName) })),
  );

/** The classes that the signed-in teacher teaches, with the subjects in each section. Staff teach the local curriculum of Class 8. */
export function taught({ me }: Context) {
  // Starts from the lessons of both lists. Staff are matched by class and subject instead of by
  // their id, so all of them get the same answer.
  return taughtBy(
    [...lessons, ...data.lessonsBeside].filter((one) =>
      me?.role === 'Staff' ? one.classId === 'class-8' && one.subjectId === 'subject-10' : one.teacherId === me?.id,
    ),
  );
}

/**
 * Groups plain lessons into classes, their sections and the subjects in each. The result follows
 * the order of the school's own lists, not that of the lessons. Sections without a subject and
 * classes without a section are dropped, so no lessons give an empty list.
 */
function taughtBy(mine: { classId?: string; sectionId?: string; subjectId?: string }[]) {
  // Filters the school's subjects rather than collecting them from the lessons, so a subject with
  // five lessons a week still appears once.
  const subjectsIn = (here: typeof mine) =>
    data.subjects.filter((one) => here.some((each) => each.subjectId === one.subjectId));
  return data.classes
    .map((room) => {
      const here = mine.filter((one) => one.classId === room.classId);
      const sections = data.sections.map((one) => ({
        ...one,
        subjects: subjectsIn(here.filter((each) => each.sectionId === one.sectionId)),
      }));
      // `subjects` on the class covers all its sections together, while each section lists only
      // its own. A teacher with one subject in section A and another in B has both on the class.
      return { ...room, subjects: subjectsIn(here), sections: sections.filter((one) => one.subjects.length) };
    })
    .filter((room) => room.sections.length);
}

/**
 * These answers keep no state of their own. They read the shared lists at each request, so a
 * record altered by `studentChanges` shows in the next answer.
 */
export const people: Answers = {
  // The id and name of the school come from the signed-in person and replace those in the stored
  // details.
  getSchoolDetails: (_, { me }) =>
    withData({ ...data.schoolDetails, schoolId: me?.schoolId, schoolName: me?.schoolName }),
  getSchoolServices: () => data.services,
  getSchoolLocation: () => ({ ...fine(), schoolLocation: data.schoolLocation }),
  getSchoolAttendanceSetting: () => ({ settingId: 'attendance', attendanceMode: 'REGULAR' }),
  savePushSubscription: () => true,

  classrooms: () => data.classes,
  sections: () => data.sections,
  sectionsByClassId: ({ classId }) => (data.classes.some((one) => one.classId === classId) ? data.sections : []),
  groupsByClassId: ({ classId }) => data.groupsOf(classId),
  subjects: () => data.subjects,
  getStudentSubjects: (_, { about: [one] }) => ({ ...fine(), subjects: data.subjectsOf(one?.classId ?? '') }),
  getDepartment: () => data.departments,

  getStudentPersonalDetails: (_, { about }) => about[0] ?? null,
  GetStudents: studentsPage,
  GetStudentListForClassSectionWise: studentsPage,
  getParentDetailsByAuthId: (_, { about }) => withData({ ...data.guardian, students: about }),
  // Here class and section are plain names, unlike the records that `inRecords` makes for the
  // lists.
  getStudentDetailsByParent: (_, { about }) =>
    withData(about.map((one) => ({ ...one, studentClass: one.className, studentSection: one.sectionName }))),
  getAllTeachers: ({ page, limit, status, searchQuery }) => {
    const found = teachers
      .filter((one) => !status || status === 'All' || one.teacherStatus === status)
      .filter((one) =>
        matches(
          searchQuery,
          one.fullName,
          one.generatedId,
          one.teacherId,
          one.email,
          one.phone,
          one.subject?.subjectName ?? null,
        ),
      );
    // One row for each subject of a class, however many lessons it has.
    const assigned = (id: string) =>
      taughtBy(lessons.filter((one) => one.teacherId === id)).flatMap((room) =>
        room.sections.flatMap((section) =>
          section.subjects.map((one) => ({
            ...one,
            classId: room.classId,
            class: room.className,
            sectionId: section.sectionId,
            section: section.sectionName,
            subject: one.subjectName,
          })),
        ),
      );
    // The page is cut first, so that the assignments are worked out only for the teachers shown.
    // The total still counts everybody who was found.
    const rows = cut(found, page, limit).map((one) => ({ ...one, teacherClassAssignment: assigned(one.teacherId) }));
    return { teachers: rows, totalCount: found.length };
  },
  getTeacherProfileDetails: ({ id }) => withData(teachers.find((one) => one.teacherId === id) ?? null),
  // A teacher has at most one homeroom, but the answer wants a list, so it holds either that one
  // room or nothing.
  generateTeacherListForClassTeacherAssignment: ({ search }) => {
    const found = teachers.filter((one) => matches(search, one.fullName, one.generatedId, one.teacherId));
    return {
      data: found.map((one) => ({ ...one, classTeacherOf: one.homeroom ? [one.homeroom] : [] })),
      total: found.length,
    };
  },
  searchTeachersForProxy: ({ searchQuery, page, limit }) => {
    const found = teachers.filter((one) => matches(searchQuery, one.fullName));
    const rows = found.map((one) => ({
      ...one,
      department: { departmentId: one.department, departmentName: one.department },
    }));
    return { teachers: cut(rows, page, limit), totalCount: found.length };
  },
  // This list names its paging `currentPage` and `pageSize`, unlike the others. `pageSize` must be
  // sent because the number of pages is divided by it: 21 people at 10 a page make 3 pages.
  getAllStaffs: ({ currentPage, pageSize, searchQuery, filters }) => {
    const found = data.staff
      .filter((one) => matches(searchQuery, one.fullName, one.customId, one.email, one.phone))
      .filter((one) => !filters?.department || one.department?.departmentId === filters.department)
      .filter((one) => !filters?.status || one.status === filters.status);
    const staffList = cut(found, currentPage, pageSize);
    return { ...fine(), staffList, totalStaffs: found.length, totalPages: Math.ceil(found.length / pageSize) };
  },
  // Returns every match at once, without pages or a total.
  searchStudentProfile: ({ searchQuery }) => findStudents(searchQuery).map(inRecords),
  getAllPrincipals: ({ page, limit }) => ({
    principals: cut(data.principals, page, limit),
    totalCount: data.principals.length,
  }),
  getPrincipalProfileDetails: () => withData(data.principal),

  getTeacherClassSubjects: (_, context) => withData(taught(context)),
  getTeacherAssignedClasses: (_, context) => ({ ...fine(), classes: taught(context) }),
  // Gives the subjects over all sections of the class that the person teaches, and an empty list
  // for a class that the person doesn't teach.
  getTeacherAssignedSubjects: ({ input }, context) => ({
    ...fine(),
    subjects: taught(context).find((one) => one.classId === input.classId)?.subjects ?? [],
  }),
  // Without a homeroom the answer is a refusal with `data` set to null, not an error. The academic
  // year is only handed back as it was sent and does not choose the room.
  getMyClassTeacherAssignment: ({ academicYearId }, context) => {
    const room = teacher(context)?.homeroom;
    return room
      ? withData({ ...room, academicYearId })
      : { ...refused('You are not the class teacher of any class.'), data: null };
  },

  studentLocation: (_, { about: [one] }) => one && { ...one, address: one.studentTemporaryAddress },
  // The search and the filters narrow the students, and then class and section must both fit the
  // same assignment. Teaching 8 A and 9 B therefore doesn't open 8 B. The returned assignments are
  // complete, whatever the filters or the page.
  getMyAssignedStudentsDirectory: ({ page, limit, searchQuery, classId, sectionId }, context) => {
    const rooms = assignments((one) => one.teacherId === context.me?.id);
    const found = findStudents(searchQuery, { classId, sectionId }).filter((one) =>
      rooms.some((room) => room.classId === one.classId && room.sectionId === one.sectionId),
    );
    // The directory expects other names for some fields, so they are added beside the original
    // ones. The guardians are worked out for this page only.
    const rows = cut(found, page, limit).map((one) => ({
      ...one,
      fullName: one.name,
      dateOfBirth: one.dateOfBirthAD,
      temporaryAddress: one.studentTemporaryAddress,
      permanentAddress: one.studentPermanentAddress,
      guardians: guardiansOf(one),
    }));
    return { total: found.length, assignments: rooms, students: rows };
  },
  // The signed-in teacher is removed before counting, so the total is that of the colleagues
  // alone.
  getTeacherColleaguesDirectory: ({ page, limit, searchQuery }, { me }) => {
    const found = teachers
      .filter((one) => one.teacherId !== me?.id)
      .filter((one) => matches(searchQuery, one.fullName, one.generatedId, one.email, one.phone));
    const rows = cut(found, page, limit).map((one) => ({
      ...one,
      designation: one.subject ? `${one.subject.subjectName} teacher` : null,
      qualifications: ['B.Ed.', 'M.A.'],
      assignments: assignments((each) => each.teacherId === one.teacherId),
    }));
    return { total: found.length, teachers: rows };
  },
  getStaffColleaguesDirectory: ({ page, limit, searchQuery }) => {
    const found = data.staff.filter((one) => matches(searchQuery, one.fullName, one.customId, one.email, one.phone));
    const rows = cut(found, page, limit).map((one) => ({
      ...one,
      photoUrl: one.photo,
      department: one.department?.name ?? null,
      designation: one.roleOrPosition?.name ?? null,
      experienceYear: one.yearOfExperience,
      qualifications: [],
    }));
    return { total: found.length, staff: rows };
  },
  getStudentPhotoRoster: ({ input: { classId, sectionId, searchQuery } }, context) => {
    const rooms = taught(context);
    // A teacher sees only students in sections where the teacher has a lesson. For other roles
    // this test lets everybody pass, and the search, class and section alone decide.
    const found = findStudents(searchQuery, { classId, sectionId }).filter(
      (one) =>
        context.me?.role !== 'Teacher' ||
        rooms.some(
          (room) => room.classId === one.classId && room.sections.some((each) => each.sectionId === one.sectionId),
        ),
    );
    // Without a photo, `photoId` takes over the empty value of `photoUrl`. Otherwise it has the
    // same form as the id that updateStudentMobilePhoto returns.
    const rows = found.map((one) => ({
      ...one,
      photoId: one.photoUrl && `photo-${one.studentId}`,
      photoAltText: one.name,
    }));
    return { ...fine(), total: rows.length, students: rows };
  },
};

/**
 * The parent's own children, recognised by identity, share one guardian, which lets `parentsOf`
 * list that parent once. Any other student gets a mother and a father whose ids contain the
 * student's id, so no two students share them. The father of a student with roll number 3 has no
 * phone, so callers must cope with null. As a `const`, this exists only once the module has
 * loaded; `people` uses it inside its answers, which run later.
 */
export const guardiansOf = (one: Student) =>
  data.children.includes(one)
    ? [
        {
          guardianId: data.guardian.guardianId,
          name: data.guardian.guardianName,
          relationship: data.guardian.guardianRelation,
          phone: data.guardian.guardianPhone,
          email: data.guardian.guardianEmail,
        },
      ]
    : ['Mother', 'Father'].map((relationship, index) => ({
        guardianId: `${relationship.toLowerCase()}-of-${one.studentId}`,
        name: `${index ? 'Raj Kumar' : 'Sita Devi'} ${one.lastName}`,
        relationship,
        phone: index && one.rollNumber === '3' ? null : `98600${10_000 + data.chance(one.studentId, 40_000) + index}`,
        email: null,
      }));

/** The changes of students' records. `stored` tells whether the file service has a path. */
export function studentChanges(stored: (path: string) => boolean): Answers {
  // Writes into the existing object, so whatever holds this student sees the change, observations
  // included. `recordOf` gets the old record merged with the changes, and its result is applied
  // last, so it wins over both. Returns the same object.
  const change = (one: Student, changes: Partial<Student>) =>
    Object.assign(one, changes, data.recordOf({ ...one, ...changes }));
  // Both ids must belong to the same homeroom. It isn't enough that the class and the section each
  // exist.
  const isRoom = (classId: string, sectionId: string) =>
    data.homerooms.some((one) => one.classId === classId && one.sectionId === sectionId);
  const unknown = refused('There is no such student.');

  return {
    // The room is checked before the roll number, which has to be free only within the section:
    // the same number may be used in another one. `temporaryAddress` must be sent, since its parts
    // are read without a test.
    quickAddStudent: ({ input }) => {
      const { class: classId, section: sectionId, group: groupIds, rollNumber, temporaryAddress } = input;
      if (!isRoom(classId, sectionId)) return refused('There is no such class.');
      if (studentsIn({ classId, sectionId }).some((one) => one.rollNumber === rollNumber))
        return refused(`Roll number ${rollNumber} is taken in this section.`);
      const { firstName, lastName, phone, email, gender, dateOfBirthAD, dateOfBirthBS } = input;
      const facts = { firstName, lastName, rollNumber, classId, sectionId, groupIds, photoUrl: null };
      // The new id follows from the number of students, so it relies on none being removed. An
      // email left blank is stored as null.
      const added = data.enrol(`student-${students.length + 1}`, facts, {
        phone,
        email: email || null,
        gender,
        dateOfBirthAD,
        dateOfBirthBS,
        temporaryAddress,
        postalCode: temporaryAddress.postalCode,
        studentTemporaryAddress: `${temporaryAddress.street}, ${temporaryAddress.city}`,
      });
      return fine(`${added.name} was added with the code ${added.generatedId}.`);
    },
    // The student comes from the context, not from the input. The message is put together after
    // the change and reads the name from the updated record.
    UpdateStudentFromList: ({ input }, { about: [one] }) => {
      const { firstName, lastName, phone, classId, sectionId, groupId, rollNumber } = input;
      if (!one) return unknown;
      if (!firstName || !lastName) return refused('A name is missing.');
      if (!isRoom(classId, sectionId)) return refused('There is no such class.');
      change(one, { firstName, lastName, phone, classId, sectionId, groupIds: groupId, rollNumber });
      return fine(`The record of ${one.name} was saved.`);
    },
    // Answers with the changed student itself, or with nothing if there is no student.
    updateStudentCoordinates: ({ input: { latitude, longitude } }, { about: [one] }) =>
      one && change(one, { latitude, longitude }),
    updateStudentMobilePhoto: ({ input: { photoUrl } }, { about: [one] }) => {
      if (!one) return unknown;
      // Only the path counts, without its first slash: "/files/a.jpg?v=2" is looked up as
      // "files/a.jpg". The made-up base lets `URL` read a bare path and is ignored for a full
      // address. The record keeps `photoUrl` exactly as it was sent.
      if (!stored(new URL(photoUrl, 'http://x').pathname.slice(1)))
        return { ...refused('The picture is missing.'), error: 'The picture is missing.' };
      change(one, { photoUrl });
      return { ...fine('The photo was saved.'), photoId: `photo-${one.studentId}`, photoUrl, error: null };
    },
  };
}
