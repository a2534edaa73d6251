import { Redirect } from 'expo-router';
import { type Header, titledStack } from '@/common/headers/titledStack';
import { useAuth } from '@/core/auth';
import type { RoleKey } from '@/ui/tokens';
import { LeaveApplyHeader, PrincipalLeaveApplyHeader } from './LeaveApplyHeader';
import { keepToOffice, keepToTeachersAndOffice } from './OfficeStack';

/** Over the screens that open above a role's tabs. */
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

/** Screens that change what others see. The rest of their stacks is lent to every role. */
export const keptScreens = {
  Teacher: [
    'attendance',
    'class-teacher-attendance',
    'classAttendance',
    'class-period-attendance',
    'dualStudentAttendance',
    'makeAttendance',
    'addResult',
    'addPracticalMarks',
    'resultV2',
    'cas',
    'curriculum',
    'worksheet',
    'onlineClass',
    'homework',
    'assignment',
    'assignments',
    'vaccationHomework',
    'tasks',
    'feedback',
    'observations',
    'homeVisits',
    'studentPhotos',
  ],
  Principal: [
    'principalAttendance',
    'staffAttendance',
    'teacherAttendance',
    'proxyClasses',
    'leaveNotes',
    'liveClass',
    'daybook',
    'worksheet',
    'tasks',
    'sendNotice',
    'feedback',
    'observations',
    'homeVisits',
    'hostel',
    'transport',
  ],
  Staff: [
    'addResult',
    'assignments',
    'tasks',
    'sendNotice',
    'feedback',
    'homeVisits',
    'studentPhotos',
    'library',
    'hostel',
    'transport',
  ],
  Admin: ['tasks', 'sendNotice', 'feedback', 'hostel', 'transport'],
};

export const MainScreenLayout = titledStack('Student', stackHeaders.Student);
export const ParentScreenLayout = titledStack('Parent', stackHeaders.Parent);
export const TeacherScreenLayout = titledStack(
  'Teacher',
  stackHeaders.Teacher,
  keepToTeachersAndOffice(keptScreens.Teacher),
);
export const PrincipalScreenLayout = titledStack(
  'Principal',
  stackHeaders.Principal,
  keepToOffice(keptScreens.Principal),
);
export const StaffScreenLayout = titledStack('Staff', stackHeaders.Staff, keepToOffice(keptScreens.Staff));
export const AdminScreenLayout = titledStack('Admin', stackHeaders.Admin, keepToOffice(keptScreens.Admin));
const ManagementStack = titledStack('Management', stackHeaders.Management);

/** The only stack that is for one role alone: the others lend their screens. */
export function ManagementScreenLayout() {
  const { isAuthenticated, isInitializing, userDetails } = useAuth();
  if (!isAuthenticated && isInitializing) return null;
  if (!isAuthenticated || userDetails?.role !== 'Management') return <Redirect href="/auth/login" />;
  return <ManagementStack />;
}
