/*
 * Builds the layout of the screens for each role. `stackOf` joins two tables for this:
 * `stackHeaders` says what stands at the top of a screen, and `otherColors` names the screens that
 * borrow the colours of another role. It hands both to `titledStack`, along with a rule for who
 * may enter. The layouts are made once, when the module loads, so they stay the same components
 * between renders.
 */
import { type Header, titledStack } from '@/common/headers/titledStack';
import { hasHome } from '@/core/roles';
import { ownersOf } from '@/core/stacks';
import type { RoleKey } from '@/ui/tokens';
import { LeaveApplyHeader, PrincipalLeaveApplyHeader } from './LeaveApplyHeader';

/** The headers of the screens that open over a role's tabs. */
export const stackHeaders = {
  Student: {
    ai: 'AI Courses',
    attendance: 'Attendance',
    assignments: 'Assignments',
    academicCalendar: 'Academic Calendar',
    curriculum: 'Curriculum',
    fee: 'Fees',
    homework: 'Homework',
    leaveNotes: 'Leave Notes',
    library: 'Library',
    lunch: 'Lunch',
    materials: 'Materials',
    notices: 'Recent News',
    changePassword: 'Change Password',
    profile: 'Profile',
    recentnews: 'Recent News',
    result: 'Result',
    todaynews: 'Today News',
    programming: 'Programming',
    menu: 'Menu',
    iot: 'IOT',
    vocabulary: 'Vocabulary',
    language: 'Language',
    iq: 'IQ',
    softskills: 'Soft Skills',
    robotics: 'Robotics',
    seed: 'Seed',
  },
  Parent: {
    profile: 'Profile',
    attendance: 'Attendance',
    complain: 'Complain',
    assignments: 'Assignment',
    examRoutine: 'Exam Routine',
    homework: 'Homework',
    ai: 'AI Homework',
    transport: 'Transport',
    vaccationHomeWork: 'Vacation Homework',
    // A function in place of a text draws the whole header itself. It is needed here for the
    // button that opens the leave form, which a plain title can't carry.
    leaveApply: () => <LeaveApplyHeader colors="Parent" title="Student Leave" />,
    result: 'Result Ledger',
    feedback: 'Feedback',
    observations: 'Observations',
    recentnews: 'Recent News',
    help: 'Help',
  },
  Teacher: {
    attendance: 'Class Teacher Attendance',
    'class-teacher-attendance': 'Class Teacher Attendance',
    dualStudentAttendance: 'Student IN / OUT',
    classAttendance: 'Class Period Attendance',
    'class-period-attendance': 'Class Period Attendance',
    calendar: 'Calendar',
    curriculum: 'Manage Lesson Plan',
    worksheet: 'Worksheets',
    homework: 'Homework',
    library: 'Library',
    teacherAttendance: 'Teacher Attendance',
    makeAttendance: 'Make Attendance',
    assignment: 'Assignment',
    assignments: 'Assignments',
    lunch: 'Lunch Menu',
    addResult: ['Result Entry System', 'Enter student marks and grades'],
    addPracticalMarks: ['Practical Marks Entry', 'Enter practical evaluation marks'],
    resultV2: ['Result V2', 'Attendance and project evaluations'],
    // Gives no title or action, so the defaults of `LeaveApplyHeader` apply: "Leave Apply" and
    // "Add Leave".
    leaveNotes: () => <LeaveApplyHeader colors="Teacher" />,
    recentnews: 'Recent News',
    feedback: 'Feedback',
    observations: 'Observations',
    homeVisits: 'Home Visits',
  },
  Principal: { leaveNotes: PrincipalLeaveApplyHeader },
  Staff: { profile: 'My Profile', leaveNotes: () => <LeaveApplyHeader colors="Staff" /> },
  Admin: {},
  Management: {},
} satisfies Record<RoleKey, Record<string, Header>>;

/**
 * Screens that have the colours of another role than their stack. The students' colours are the app's own: most screens that
 * several roles share, such as the library, have them for everybody.
 */
const otherColors: Partial<Record<RoleKey, Partial<Record<RoleKey, readonly string[]>>>> = {
  Parent: { Student: ['assignments', 'changePassword', 'complain', 'leaveApply', 'vaccationHomeWork'] },
  Teacher: {
    Student: [
      'assignment',
      'assignments',
      'attendance',
      'changePassword',
      'class-period-attendance',
      'class-teacher-attendance',
      'classAttendance',
      'curriculum',
      'dualStudentAttendance',
      'homeVisits',
      'homework',
      'leaveNotes',
      'library',
      'lunch',
      'makeAttendance',
      'observations',
      'tasks',
      'teacherAttendance',
      'vaccationHomework',
      'worksheet',
    ],
  },
  Staff: {
    Student: ['assignments', 'homeVisits', 'leaveNotes', 'library', 'tasks'],
    Teacher: ['addResult', 'notices'],
  },
  Principal: {
    Student: [
      'classAttendanceLedger',
      'classTeacherWise',
      'homeVisits',
      'staffAttendance',
      'studentAttendance',
      'tasks',
      'teacherAttendance',
    ],
  },
  Admin: {
    Student: ['newsfeed', 'tasks'],
    Teacher: ['notices'],
    Principal: ['ai', 'feedback', 'hostel', 'sendNotice', 'transport'],
    Management: ['recentnews'],
  },
};

/** The stack of a role. Its screens are for that role, and for the roles that `loans` in `src/core/stacks.ts` names. */
function stackOf(owner: RoleKey) {
  // A role without an entry in `otherColors` gives an empty list, so its screens keep their own
  // colours. `Object.entries` types the keys as plain strings, hence the cast. The colour rule
  // below takes the first role whose list has the screen: for Staff, `addResult` gives Teacher,
  // `library` gives Student, and `profile`, found in neither, falls back to Staff. The entry rule
  // asks for two things: the role has a home, and `ownersOf` counts this stack among the owners of
  // the screen for that role.
  const others = Object.entries(otherColors[owner] ?? {}) as [RoleKey, readonly string[]][];
  return titledStack(
    owner,
    stackHeaders[owner],
    (screen, role) => hasHome(role) && ownersOf(screen, role).includes(owner),
    (screen) => others.find(([, screens]) => screens.includes(screen))?.[0] ?? owner,
  );
}

/**
 * The main screens are the students' stack. `otherColors` has no entry for Student, so all of them
 * have the students' colours.
 */
export const MainScreenLayout = stackOf('Student');
/**
 * `complain` has the students' colours here, while `transport` isn't listed and keeps the parents'
 * own.
 */
export const ParentScreenLayout = stackOf('Parent');
/**
 * Names in `otherColors` must match the screen names letter for letter. The two spellings
 * `classAttendance` and `class-period-attendance` are separate screens, so both are listed.
 */
export const TeacherScreenLayout = stackOf('Teacher');
export const PrincipalScreenLayout = stackOf('Principal');
export const StaffScreenLayout = stackOf('Staff');
/**
 * Has no header entries but borrows from four roles: `tasks` looks like Student, `notices` like
 * Teacher, `ai` like Principal and `recentnews` like Management.
 */
export const AdminScreenLayout = stackOf('Admin');
/**
 * Both tables leave this role empty, so its screens get no header entry and keep the colours of
 * management.
 */
export const ManagementScreenLayout = stackOf('Management');
