// One small school: its people, classes and days. Everything is dated around today, and what has happened is worked out from
// ids and days, so that all screens see the same marks without a database.
import { fromBs, toBs } from '../src/calendar/bs.ts';

export const schoolId = 'kelvra';
export const schoolName = 'Kelvra Secondary School';
export const schoolLocation = [27.7172, 85.324] as const;

// Days are written as "YYYY-MM-DD", and begin at midnight in Kathmandu.
export const dayKey = (moment: Date) => moment.toLocaleDateString('sv-SE', { timeZone: 'Asia/Kathmandu' });
/**
 * A bare day is parsed as UTC and cut from UTC text again, so clock changes can't shift it.
 * "2024-02-28" plus 2 gives "2024-03-01", and negative counts go back.
 */
export const addDays = (day: string, count: number) =>
  new Date(Date.parse(day) + count * 86_400_000).toISOString().slice(0, 10);
/**
 * Noon keeps the moment well away from midnight, where a small shift in time would change the day.
 */
export const bsOf = (day: string) => toBs(new Date(`${day}T12:00:00`));
/**
 * The `sv-SE` locale writes dates as YYYY-MM-DD. Days are compared as plain text in many places,
 * which holds only for this form.
 */
export const bsDay = (year: number, month: number, day = 1) => fromBs(year, month, day).toLocaleDateString('sv-SE');
/**
 * `time` must be hours and minutes with two digits each. "10:15" in Kathmandu becomes 04:30 UTC.
 */
export const instant = (day: string, time: string) => new Date(`${day}T${time}:00+05:45`).toISOString();
/**
 * The order is that of `getUTCDay`, where Sunday is 0.
 */
const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];
export const weekday = (day: string) => WEEKDAYS[new Date(day).getUTCDay()] ?? '';

/** A number below `limit` that looks random, but is always the same for the same text. */
export function chance(text: string, limit: number) {
  // A text without letters keeps this start value. The order of the letters matters, because each
  // step works on the result of the one before. Changing the numbers here would change the
  // computed marks and places of all students.
  let sum = 7;
  // The last shift by zero makes the number unsigned. Without it the sum could be negative, and so
  // could the remainder that callers use as a number from 0 up.
  for (const letter of text) sum = (Math.imul(sum ^ letter.charCodeAt(0), 0x01000193) ^ (sum >>> 13)) >>> 0;
  return sum % limit;
}

/** Splits a table that is written as text into rows and cells. */
const table = (text: string) =>
  text
    .trim()
    .split('\n')
    .map((line) => line.split('|').map((cell) => cell.trim()));
/**
 * Makes an id from a name: "Office assistant" becomes "office-assistant".
 */
const slug = (name: string) => name.toLowerCase().replaceAll(' ', '-');
/** The picture of a person, drawn by the file service. */
const photo = (id: string) => `/files/people/${id}.png`;

export const schoolDetails = {
  schoolLogo: null,
  schoolEmail: 'office@kelvra.example',
  schoolPhone: '01-4480000',
  schoolCity: 'Kathmandu',
  schoolState: 'Bagmati',
  schoolCompleteAddress: 'Baneshwor, Kathmandu',
  schoolWebsite: 'https://www.example.org',
  schoolCode: 'KEL-27',
  schoolMedium: 'English',
  schoolLevel: 'Secondary',
  schoolType: 'Private',
  principalName: 'Shanti Devi Joshi',
};
export const publicTexts = {
  schoolName,
  tagline: 'Learning for life',
  description: 'A school in the heart of Kathmandu, from Class 6 to Class 10.',
  footerAddress: schoolDetails.schoolCompleteAddress,
  footerPhone: schoolDetails.schoolPhone,
  footerEmail: schoolDetails.schoolEmail,
};

// Ten subjects for ten class sections. In each period every section has a different subject, so no teacher is needed twice.
export const subjects = table(`
  Mathematics
  Nepali
  English
  Science and Technology
  Social Studies
  Health and Physical Education
  Computer Science
  Moral Education
  Optional Mathematics
  Local Curriculum
`).map(([subjectName = ''], index) => ({
  id: `subject-${index + 1}`,
  subjectId: `subject-${index + 1}`,
  subjectName,
  displayName: subjectName,
  subjectCode: `${101 + index}`,
  subjectType: index < 8 ? 'Compulsory' : 'Optional',
  subjectOrder: index + 1,
}));

/**
 * `classes` gives both sections to each grade. Their order also fixes the order of `homerooms`, on
 * which the places of teachers and students depend.
 */
export const sections = ['A', 'B'].map((name) => ({
  id: `section-${name}`,
  sectionId: `section-${name}`,
  sectionName: name,
  sectionVisible: true,
}));
const groups = ['Science', 'Management'].map((groupName) => ({
  groupId: `group-${groupName.toLowerCase()}`,
  groupName,
  groupType: 'Stream',
}));

/**
 * Classes 9 and 10 have the two groups and the lower ones have none. `subjectIds` decides which
 * lessons a class gets further down.
 */
export const classes = [6, 7, 8, 9, 10].map((grade) => ({
  id: `class-${grade}`,
  classId: `class-${grade}`,
  className: `Class ${grade}`,
  sectionIds: sections.map((one) => one.sectionId),
  // Class 7 has no optional mathematics.
  subjectIds: subjects.map((one) => one.subjectId).filter((id) => grade !== 7 || id !== 'subject-9'),
  groupIds: grade > 8 ? groups.map((one) => one.groupId) : [],
}));
/**
 * An unknown class finds nothing, and the missing result counts as false, so the list is empty
 * instead of the call failing.
 */
export const groupsOf = (classId: string) =>
  groups.filter((one) => classes.find((each) => each.classId === classId)?.groupIds.includes(one.groupId));

/**
 * Keeps the order of `subjects`, whatever the order of the ids in the class.
 */
export const subjectsOf = (classId: string) =>
  subjects.filter((one) => classes.find((each) => each.classId === classId)?.subjectIds.includes(one.subjectId));

/**
 * Ten sections in the order 6 A, 6 B, 7 A and so on, which puts Class 8 A at index 4. This index
 * is the `place` in `seated` and in `lessons`. Class and section both have an `id`, and the
 * section's wins because it is spread last.
 */
export const homerooms = classes.flatMap((room) => sections.map((section) => ({ ...room, ...section })));

/**
 * The position in this list decides a teacher's id, subject, section and special cases such as a
 * missing photo. A name put in the middle would shift everybody below it, so new ones belong at
 * the end. One name stands here twice, so use the id to tell teachers apart.
 */
export const teachers = table(`
  Sita Sharma
  Hari Prasad Koirala
  Anjali Thapa
  Ramesh Adhikari
  Mina Gurung
  Dipendra Shah
  Sunita Maharjan
  Gopal Krishna Bhattarai
  Laxmi Rai
  Bikash Tamang
  Nirmala Poudel
  Yam Bahadur Magar
  Kamal Rijal
  Kamal Rijal
  Saraswati Bhandari
  Om Prakash Yadav
  Tulasi Ghimire
  Devaki Nandan Prasad Upadhyaya Acharya
  Renuka Chhetri
  Bishnu Pandit
  Ganga Sapkota
  Lok Raj Joshi
  Mandira Aryal
  Pasang Sherpa
  Urmila Jha
`).map(([fullName = ''], index) => {
  // Two teachers have no code yet.
  const code = index === 14 || index === 15 ? null : `KT-${index + 1}`;
  // Counts from 1, while the conditions below use the index from 0: `index === 2` means teacher-3.
  const teacherId = `teacher-${index + 1}`;
  // The first teacher is the class teacher of Class 8 A, and the others of the remaining sections.
  const homeroom = homerooms[(index + 4) % homerooms.length];
  // Only the first ten have a subject, since `subjects` has ten entries, and only they have a
  // section. The index 0 takes section 4, Class 8 A, and the index 6 wraps round to section 0,
  // Class 6 A.
  return {
    personalInfoId: teacherId,
    teacherId,
    generatedId: code,
    customId: code,
    fullName,
    teacherName: fullName,
    email: `${fullName.split(' ')[0]?.toLowerCase()}@kelvra.example`,
    phone: `98410${10_000 + index * 37}`,
    gender: index % 2 ? 'male' : 'female',
    photo: index === 2 ? null : photo(teacherId),
    photoUrl: index === 2 ? null : photo(teacherId),
    profilePicture: index === 2 ? null : photo(teacherId),
    teacherStatus: index === 11 ? 'inactive' : 'active',
    department: index === 13 ? null : index < 6 ? 'Secondary' : 'Lower secondary',
    experienceYear: index === 16 ? 0 : 1 + index,
    joiningDate: index === 16 ? null : `${2025 - index}-04-1${index % 10}`,
    subject: subjects[index],
    homeroom: index < 10 ? homeroom : undefined,
  };
});
export type Teacher = (typeof teachers)[number];

/**
 * Forty first names and thirteen last names. The two numbers share no factor, so stepping through
 * both lists at once repeats a pair only after 520 steps. Adding names can break this and bring
 * the same full name back much sooner.
 */
const [firstNames = [], lastNames = []] = [
  `Aarav Asmita Bibek Binita Chandra Deepa Dinesh Elina Ganesh Gita Hemanta Ishwor Jamuna Kabita Kiran Kushal Lila Manish
  Manisha Nabin Namrata Niraj Ojaswi Prabin Pratima Rajan Rekha Roshan Sabina Sagar Samjhana Sandip Sarita Shristi Sujan
  Sushma Tara Umesh Yogesh Zenisha`,
  'Adhikari Basnet Chaudhary Dahal Gurung Karki Limbu Maharjan Neupane Pandey Rai Shrestha Tamang',
].map((names) => names.split(/\s+/));

/**
 * The ids are made from the names, so the two rows of Administration share one department id.
 * `departments` relies on this to join them.
 */
const offices = table(`
  Kamala Basnet      | Accounts       | Accountant
  Suresh Lama        | Transport      | Driver
  Rita Shrestha      | Library        | Librarian
  Man Bahadur Khadka | Administration | Office assistant
  Puja Karki         | Administration | Receptionist
`).map(([fullName = '', department = '', position = '']) => ({
  fullName,
  department: { departmentId: slug(department), departmentName: department, name: department },
  roleOrPosition: { designationId: slug(position), designationName: position, name: position },
}));
/** The staff with the numbers `first` to `last`. The first five are listed above; all others share their offices, under made-up names. */
const employed = (first: number, last: number) =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, more) => {
    // From the staff number, which starts at 1, to an index that starts at 0. `employed(26, 40)`
    // begins with index 25, which is staff-26 in the office at 0. If `last` lies below `first`,
    // the list is empty.
    const index = first + more - 1;
    const staffId = `staff-${index + 1}`;
    const office = offices[index % offices.length] as (typeof offices)[number];
    // Beyond the listed five the name comes from the two pools. Index 5 takes first name 35 and
    // last name 5, which gives Sushma Karki.
    const fullName =
      index < offices.length
        ? office.fullName
        : `${firstNames[(index * 7) % firstNames.length]} ${lastNames[index % lastNames.length]}`;
    // The office is spread first so that the null department and position of index 7 can replace
    // it. The joining date is a text of milliseconds here, unlike the plain day of a teacher. The
    // exceptions hang on the index, so the staff with the numbers 7 to 12 are the unusual ones.
    return {
      ...office,
      staffId,
      customId: index === 8 ? null : `KS-${String(index + 1).padStart(3, '0')}`,
      fullName,
      email: index === 9 ? null : `${fullName.split(' ')[0]?.toLowerCase()}@kelvra.example`,
      phone: `98510${20_000 + index * 41}`,
      photo: index === 6 ? null : photo(staffId),
      status: index === 10 ? 'inactive' : 'active',
      department: index === 7 ? null : office.department,
      roleOrPosition: index === 7 ? null : office.roleOrPosition,
      yearOfExperience: 2 + (index % 20),
      joiningDate: index === 11 ? null : String(Date.parse(`${2024 - (index % 20)}-04-1${index % 10}T06:00:00Z`)),
    };
  });
/**
 * Keeps the first row of each department, then gathers the positions of all rows with the same id.
 * The five offices give four departments, and Administration has two designations.
 */
export const departments = offices
  .map((one) => one.department)
  .filter((one, index, all) => all.findIndex((each) => each.departmentId === one.departmentId) === index)
  .map((one) => ({
    ...one,
    designations: offices
      .filter((each) => each.department.departmentId === one.departmentId)
      .map((each) => each.roleOrPosition),
  }));
/**
 * `fillStaff` pushes to this same array, so modules that have imported it see the new people. It
 * goes on after the present length: a size of 40 adds staff-26 to staff-40, and a size of 25 or
 * less adds nobody.
 */
export const staff = employed(1, 25);
/** More staff, to try long lists. */
export const fillStaff = (size: number) => staff.push(...employed(staff.length + 1, size));

/**
 * The first entry takes its name from `schoolDetails`, so both places agree. Only this one has the
 * general address instead of one made from the first name.
 */
export const principals = [schoolDetails.principalName, 'Deepak Rimal', 'Sarita Basnet'].map((fullName, index) => ({
  principalId: `principal-${index + 1}`,
  generatedId: `KP-00${index + 1}`,
  fullName,
  principalName: fullName,
  name: fullName,
  email: index ? `${fullName.split(' ')[0]?.toLowerCase()}@kelvra.example` : 'principal@kelvra.example',
  phone: `984100000${index + 1}`,
  gender: index === 1 ? 'male' : 'female',
  experienceYear: 21 - index,
  profilePicture: photo(`principal-${index + 1}`),
}));
export const principal = principals[0] as (typeof principals)[number];

export const guardian = {
  guardianId: 'parent-1',
  guardianName: 'Krishna Bahadur Thapa',
  guardianPhone: '9841234567',
  guardianEmail: 'krishna@family.example',
  guardianRelation: 'Father',
  guardianStatus: 'active',
};

// Fixed names, by class, section and roll number: the parent's three children, a very long name and a very short one.
const named: Record<string, [string, string]> = {
  '8 A 1': ['Aayush', 'Thapa'],
  '8 A 2': ['Bishwa Bandhu Prasad', 'Upadhyaya Devkota'],
  '8 A 3': ['Om', 'Rai'],
  '6 B 1': ['Nisha', 'Thapa'],
  '10 A 1': ['Roshan', 'Thapa'],
};

/**
 * The index of Class 8 A in `homerooms`, which is 4. `students` gives this section 40 seats
 * instead of 12, and `fillClass` adds to it.
 */
const largest = homerooms.findIndex((one) => one.classId === 'class-8' && one.sectionName === 'A');
/** The fields of a student that can be changed, under every name that the schema has for them, such as `name` and `studentName`. */
export function recordOf(facts: {
  firstName: string;
  lastName: string;
  rollNumber: string;
  classId: string;
  sectionId: string;
  groupIds: string[];
  photoUrl: string | null;
}) {
  // The other names are all derived from these facts. Whoever changes a student should build the
  // record again from the facts, or `name` and `studentName` could differ.
  const { firstName, lastName, rollNumber, classId, sectionId, groupIds, photoUrl } = facts;
  const name = `${firstName} ${lastName}`;
  // An unknown class or section gives an empty name, and the record is still built.
  const className = classes.find((one) => one.classId === classId)?.className ?? '';
  const sectionName = sections.find((one) => one.sectionId === sectionId)?.sectionName ?? '';
  const studentGroup = groups.filter((one) => groupIds.includes(one.groupId));
  // The fields for a single group take the first one, in the order of `groups`. A student in both
  // shows Science there, while `studentGroup` and `groupNames` list both.
  const [group] = studentGroup;
  return {
    ...facts,
    studentFirstName: firstName,
    studentLastName: lastName,
    name,
    studentName: name,
    studentRollNumber: rollNumber,
    studentClassId: classId,
    className,
    class: className,
    studentSectionId: sectionId,
    sectionName,
    section: sectionName,
    studentGroup,
    groupId: group?.groupId ?? null,
    studentGroupId: group?.groupId ?? null,
    groupName: group?.groupName ?? null,
    groupNames: studentGroup.map((one) => one.groupName),
    studentPhotoUrl: photoUrl,
  };
}
/** A day of birth in both calendars. */
export function born(dateOfBirthAD: string) {
  const { year, month, day } = bsOf(dateOfBirthAD);
  // Month and day are padded to two digits, so the parts 2067, 4 and 7 become 2067-04-07.
  const dateOfBirthBS = [year, month, day].map((part) => String(part).padStart(2, '0')).join('-');
  return { dateOfBirthAD, dateOfBirthBS };
}
/** The students of a class section with the roll numbers `first` to `last`. */
const seated = (place: number, first: number, last: number) =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, more) => {
    // `place` must be a valid index of `homerooms`. The cast only quiets the type check and does
    // not test it.
    const room = homerooms[place] as (typeof homerooms)[number];
    const roll = first + more;
    const index = roll - 1;
    // Cuts "Class " off, so the first student of Class 8 A has the seat "8 A 1". The key in
    // `named` must be written exactly like this, or the fixed name isn't found.
    const seat = `${room.className.slice(6)} ${room.sectionName} ${roll}`;
    // "8 A 1" becomes student-8-a-1. The bus routes pick their riders by patterns on this form.
    const studentId = `student-${seat.toLowerCase().replaceAll(' ', '-')}`;
    // A fixed name goes first. Otherwise roll and place pick from both pools: roll 3 in Class 6 A
    // has index 2 and place 0, takes first name 2 and last name 10, and is called Bibek Rai.
    const [firstName, lastName] = named[seat] ?? [
      firstNames[(index + place * 11) % firstNames.length] ?? '',
      lastNames[(index * 5 + place) % lastNames.length] ?? '',
    ];
    // The class is padded to two digits, so Class 8 A with roll 1 has the code K08A01 and Class 10
    // A has K10A01. `enrol` builds the same form for new students.
    const code = `K${room.className.slice(6).padStart(2, '0')}${room.sectionName}${String(roll).padStart(2, '0')}`;
    const groups = groupsOf(room.classId);
    // In the classes with groups, odd rolls go to Science and even ones to Management, apart from
    // roll 2. In the lower classes the list of groups is empty, and so is the result.
    const facts = {
      firstName,
      lastName,
      rollNumber: String(roll),
      classId: room.classId,
      sectionId: room.sectionId,
      // One student belongs to both groups.
      groupIds: groups.filter((_, at) => roll === 2 || at === index % 2).map((one) => one.groupId),
      photoUrl: roll === 4 ? null : photo(studentId),
    };
    // A student of Class 8 is born in 2012. The month runs from 1 to 9 and the day from 10 to 19,
    // so the text is a valid date for any roll. Admission and phone numbers leave a hundred for
    // each section, so Class 8 A with roll 1 has 2401, and no section should go beyond roll 100.
    return {
      id: studentId,
      studentId,
      generatedId: code,
      studentGeneratedId: code,
      ...recordOf(facts),
      status: roll === 12 ? 'inactive' : 'active',
      studentStatus: 'active',
      phone: roll === 5 ? null : `98030${30_000 + place * 100 + roll}`,
      email: `${studentId}@kelvra.example` as string | null,
      gender: index % 2 ? 'female' : 'male',
      ...born(`${2020 - Number(room.className.slice(6))}-0${1 + (index % 9)}-1${index % 10}`),
      // Every student lives at a different place, and the school doesn't know all places.
      latitude: roll % 7 ? Number((27.66 + chance(`${studentId} north`, 90) / 1000).toFixed(3)) : null,
      longitude: roll % 7 ? Number((85.27 + chance(`${studentId} east`, 90) / 1000).toFixed(3)) : null,
      studentAdmissionNumber: `${2000 + place * 100 + roll}`,
      studentBloodGroup: 'B+',
      studentEthnicity: 'Nepali',
      postalCode: '44600',
      temporaryAddress: { street: 'Baneshwor' },
      studentTemporaryAddress: 'Baneshwor, Kathmandu',
      studentPermanentAddress: 'Gorkha Municipality 4, Gorkha',
    };
  });
/**
 * Nine sections of 12 and one of 40 make 148 students. `fillClass` and `enrol` push to this same
 * array, so code that filters it on each request sees new students, while lists made at loading
 * don't.
 */
export const students = homerooms.flatMap((_, place) => seated(place, 1, place === largest ? 40 : 12));
/** Fills Class 8 A up to a size, to try long registers. */
export function fillClass(size: number) {
  const { classId, sectionId } = homerooms[largest] ?? {};
  // Counts who is there now, so the new rolls go on after that number. With 40 students a size of
  // 60 adds the rolls 41 to 60, and a size of 40 or less adds none.
  const there = students.filter((one) => one.classId === classId && one.sectionId === sectionId);
  students.push(...seated(largest, there.length + 1, size));
}
export type Student = (typeof students)[number];
/** Adds a new student. `known` holds further facts, such as an e-mail address. */
export function enrol(studentId: string, facts: Parameters<typeof recordOf>[0], known: Partial<Student> = {}) {
  // The names of class and section are looked up first, because the code below is built from them.
  const record = recordOf(facts);
  const code = `K${record.className.slice(6).padStart(2, '0')}${record.sectionName}${facts.rollNumber.padStart(2, '0')}`;
  // `known` is spread last and so replaces the empty defaults. It should not carry names or class
  // fields, since the derived ones such as `className` are not built again. The admission number
  // starts from 3000 plus the number of students, above the range of the seated ones for up to 100
  // rolls.
  const student: Student = {
    ...record,
    id: studentId,
    studentId,
    generatedId: code,
    studentGeneratedId: code,
    status: 'active',
    studentStatus: 'active',
    phone: null,
    email: null,
    gender: '',
    dateOfBirthAD: '',
    dateOfBirthBS: '',
    latitude: null,
    longitude: null,
    studentAdmissionNumber: `${3000 + students.length}`,
    studentBloodGroup: '',
    studentEthnicity: '',
    postalCode: '',
    temporaryAddress: { street: '' },
    studentTemporaryAddress: '',
    studentPermanentAddress: '',
    ...known,
  };
  // The student joins the shared list, and the same object is returned. A later change to it
  // therefore shows in the list too.
  students.push(student);
  return student;
}
/**
 * No name in the pool of last names is Thapa, so only the fixed names match: Nisha in 6 B, Aayush
 * in 8 A and Roshan in 10 A, in this order. They are the same objects as in `students`, not
 * copies.
 */
export const children = students.filter((one) => one.lastName === 'Thapa' && one.rollNumber === '1');

// The school week runs from Sunday to Friday, seven periods a day, with other subjects every second day.
export const periods = table(`
  10:15 AM | 11:00 AM
  11:00 AM | 11:45 AM
  11:45 AM | 12:30 PM
  12:30 PM | 01:15 PM
  01:45 PM | 02:30 PM
  02:30 PM | 03:15 PM
  03:15 PM | 04:00 PM
`).map(([startTime, endTime], index) => ({
  periodId: `period-${index + 1}`,
  periodName: `Period ${index + 1}`,
  startTime,
  endTime,
  shiftId: 'shift-day',
  shiftName: 'Day shift',
}));
/**
 * Fills the gap between the fourth period, which ends at 01:15, and the fifth, which begins at
 * 01:45.
 */
const breaks = [
  { breakTimeId: 'break-1', breakName: 'Tiffin break', startTime: '01:15 PM', endTime: '01:45 PM', breakTime: 30 },
];
/**
 * The two halves of the week. The index of a half moves the timetable on by five teachers, so a
 * period has another subject on the next day.
 */
const weeks = [
  ['SUNDAY', 'TUESDAY', 'THURSDAY'],
  ['MONDAY', 'WEDNESDAY', 'FRIDAY'],
];
/** Every lesson of the week. */
export const lessons = homerooms.flatMap((room, place) =>
  periods.flatMap((period, hour) =>
    weeks.flatMap((days, half) => {
      // For one period and half, the ten places give ten different remainders, so no teacher is in
      // two rooms at once. Class 8 A (place 4) has 4 + 0 + 0 + 6 = 10 in the first period on
      // Sunday, remainder 0, which is its own class teacher. In the other half it is 15, remainder
      // 5, teacher-6. Only the first ten teachers come up, and they are the ones with a subject.
      const teacher = teachers[(place + hour + half * 5 + 6) % subjects.length] as Teacher;
      // Class 7 doesn't have every subject, so it gets a free period here. The empty list
      // disappears in `flatMap`.
      if (!room.subjectIds.includes(teacher.subject?.subjectId ?? '')) return [];
      // One entry stands for the lessons on three days, listed in `days`, and not for a single
      // one.
      return {
        ...period,
        ...teacher.subject,
        days,
        routineId: 'routine-1',
        classId: room.classId,
        className: room.className,
        sectionId: room.sectionId,
        sectionName: room.sectionName,
        teacherId: teacher.teacherId,
        teacherName: teacher.fullName,
      };
    }),
  ),
);
export type Lesson = (typeof lessons)[number];
/**
 * `mine` chooses the lessons, for example those of one class or one teacher. Periods in which none
 * is left are dropped, while the break stays in the answer.
 */
export const routine = (mine: (lesson: Lesson) => boolean) => ({
  routineId: 'routine-1',
  routineName: 'Weekly routine',
  breakTime: breaks,
  periods: periods
    .map((period) => ({ ...period, subjects: lessons.filter((one) => one.periodId === period.periodId && mine(one)) }))
    .filter((period) => period.subjects.length),
});

/**
 * The last day is the one before the next year begins, so years follow each other without a gap.
 * `isCurrent` compares BS years, not dates.
 */
export const academicYear = (year: number, today: string) => ({
  academicYearId: `year-${year}`,
  academicYear: String(year),
  startDateAD: bsDay(year, 1),
  endDateAD: addDays(bsDay(year + 1, 1), -1),
  isCurrent: year === bsOf(today).year,
});
/** Fiscal years begin with the fourth month. */
export const fiscalYear = (year: number, today: string) => ({
  fiscalYearId: `fiscal-${year}`,
  nameAD: `${year - 57}/${String(year - 56).slice(2)}`,
  nameBS: `${year}/${String(year + 1).slice(2)}`,
  startDateAD: bsDay(year, 4),
  endDateAD: addDays(bsDay(year + 1, 4), -1),
  isActive: today >= bsDay(year, 4) && today < bsDay(year + 1, 4),
});

/**
 * The columns are: name, BS month, first day, length in days. A holiday may run into the next
 * month, as Dashain does with ten days from the 25th. It must not run into the next year, because
 * `isSchoolDay` looks only at the year of the day itself.
 */
const holidayTable = table(`
  New Year         |  1 |  1 | 1
  Republic Day     |  2 | 15 | 1
  Asar 15          |  3 | 15 | 1
  Kheer day        |  4 | 15 | 1
  Janai Purnima    |  5 |  3 | 1
  Constitution Day |  6 |  3 | 1
  Dashain          |  6 | 25 | 10
  Tihar            |  7 | 20 | 5
  Yomari Punhi     |  8 | 18 | 1
  Prithvi Jayanti  |  9 | 27 | 1
  Maghe Sankranti  | 10 |  1 | 1
  Democracy Day    | 11 |  7 | 1
  Ghode Jatra      | 12 | 14 | 1
`);
/** The holidays of a BS year, at least one in every month. */
export const holidays = (year: number) =>
  holidayTable.map(([name, month, day, length]) => {
    const startDate = bsDay(year, Number(month), Number(day));
    // The first day counts, so a length of 1 ends on the day it starts, and Dashain ends nine days
    // after its start.
    const endDate = addDays(startDate, Number(length) - 1);
    const description = `${name}: the school is closed.`;
    return {
      holidayId: `holiday-${startDate}`,
      name,
      type: 'Public',
      startDate,
      endDate,
      description,
      status: 'active',
    };
  });
/**
 * Keeps the holidays of a BS year once they are worked out. The attendance asks for many days and
 * students in one request, and without this each question would convert the whole table again.
 */
const closed = new Map<number, ReturnType<typeof holidays>>();
export function isSchoolDay(day: string) {
  const { year } = bsOf(day);
  if (!closed.has(year)) closed.set(year, holidays(year));
  // Both ends of a holiday are closed days, compared as text. Saturday is closed in any week.
  return weekday(day) !== 'SATURDAY' && !closed.get(year)?.some((one) => one.startDate <= day && day <= one.endDate);
}

/**
 * The first column is the id that the second column of `events` refers to. An event with another
 * id would still be listed, but without a type name or colour.
 */
export const eventTypes = table(`
  exam    | Examination        | #DC2626
  sport   | Sports             | #D97706
  meeting | Parent meeting     | #2563EB
  culture | Cultural programme | #7C3AED
`).map(([eventTypeId = '', name = '', colorCode = '']) => ({ eventTypeId, name, colorCode }));
/** The columns are: title, type, days from today to the first day, length in days, place. */
export const events = table(`
  Inter-house football      | sport   | -34 | 3 | School ground
  First term examination    | exam    | -24 | 7 |
  Parent meeting of Class 8 | meeting |  -9 | 1 | Room 12
  Science exhibition        | culture |  -1 | 3 | School hall
  Quiz of the week          | culture |   0 | 1 | Library
  Hike to Shivapuri         | sport   |   3 | 1 | Shivapuri National Park
  Second term examination   | exam    |   8 | 8 |
  Annual sports week        | sport   |  19 | 6 | School ground
  Parent meeting on results | meeting |  27 | 1 | School hall
  Annual day                | culture |  45 | 1 | School hall
`);

/** The columns are: name, type, status, days from today to the first day, length in days, kind of result, days until marks are due. */
export const examinations = table(`
  Monthly Test                | Monthly Test | completed | -90 | 3 | V2 | -61
  Unit Test                   | Unit Test    | completed | -60 | 4 | V2 |
  First Terminal Examination  | Terminal     | completed | -24 | 7 |    | 5
  Second Terminal Examination | Terminal     | upcoming  |   8 | 8 |    | 37
`);

/** Lessons that some teachers give in other subjects than their own. The columns are: teacher, class, section, subject. */
export const lessonsBeside = table(`
  teacher-1  | class-8  | section-A | subject-8
  teacher-1  | class-9  | section-A | subject-9
  teacher-11 | class-8  | section-A | subject-3
  teacher-11 | class-10 | section-B | subject-3
`).map(([teacherId, classId, sectionId, subjectId]) => ({ teacherId, classId, sectionId, subjectId }));

export const noticeCategories = table(`
  General | #4338CA
  Exam    | #DC2626
  Holiday | #059669
  Event   | #D97706
  Fees    | #0369A1
`).map(([name = '', color]) => {
  // "Exam" becomes category-exam. The table of notices holds the plain name, and `createNotice`
  // turns an id back into that name, so filtering by category finds old and new notices alike.
  // Renaming a category here means changing it in that table too.
  const categoryId = `category-${slug(name)}`;
  return { id: categoryId, categoryId, name, color, description: `${name} notices`, status: 'active' };
});

/** The columns are: age in hours, audience, category, priority, title, content. */
export const notices = table(`
   0.4 | All          | Exam    | high   | Second term routine published | The routine of the second terminal examination is out. Please check dates and times in the examination section.
   3   | Parents      | General | medium | School bus 3 runs late | Because of road works at Koteshwor the bus arrives about twenty minutes later this week.
  20   | Teachers     | General | medium | Staff meeting | All teachers meet in the staff room at 4 PM.
  26   | All Students | Event   | low    | Bring sports dress | Classes 6 to 8 bring their sports dress on Wednesday.
  50   | Parents      | Fees    | high   | Fee of the month | Please clear the fee of this month before the 15th.
  75   | Staff        | General |        | Office closes early | The office closes at 3 PM on the day of the science exhibition.
 120   | All          | Event   | medium | Science exhibition | Parents are welcome from 11 AM. Students show their projects in the school hall, and the three best projects of each class go on to the exhibition of the municipality.
 300   | All          | General | low    | New books in the library | Sixty new books have arrived.
 600   | All          | General | medium | School uniform | The new uniform is worn from next month.
1400   | All          | Holiday | high   | Term holidays | The school is closed for ten days.
`);

/** The columns are: age in hours, author, link, title, text, and then a question and its options, the right one first. */
export const posts = table(`
    2 | Ramesh Adhikari | | Science exhibition | Class 8 is preparing its water filter. Come and see it in the school hall!
   21 | Mina Gurung     | | Quiz of the week | Who knows it? | Which is the longest river of Nepal? | Karnali | Koshi | Bagmati
   70 | Anjali Thapa    | https://www.example.org/reading-list | Reading list | Ten books for the holidays.
  200 | Dipendra Shah   | | Football final | Blue house wins 3 to 2. Congratulations to both teams.
`);

/** The feature modules that the school has enabled. Some that the app knows are left out, so their screens stay hidden. */
export const services = `
  academic-calendar accounts accounts-payment accounts-salary-payments attendance attendance-leave attendance-staff
  attendance-student attendance-teacher calendar cas classroom classroom-assignments classroom-homework curriculum
  examination examination-create examination-routine examination-seat feedback hostel library lunch
  notifications-news notifications-notice online result-v2-marks-entry results results-add results-ledger
  staffs-list students-list task-management teachers-list transportation`
  .trim()
  .split(/\s+/)
  .map((name) => `VORTANIS-${name}`);
