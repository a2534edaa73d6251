import BarChart from 'lucide-react-native/icons/bar-chart-2';
import Building from 'lucide-react-native/icons/building-2';
import Bus from 'lucide-react-native/icons/bus';
import Calendar from 'lucide-react-native/icons/calendar';
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import CircleUser from 'lucide-react-native/icons/circle-user';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import FileText from 'lucide-react-native/icons/file-text';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Megaphone from 'lucide-react-native/icons/megaphone';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Newspaper from 'lucide-react-native/icons/newspaper';
import Rss from 'lucide-react-native/icons/rss';
import Users from 'lucide-react-native/icons/users';
import Wallet from 'lucide-react-native/icons/wallet';
import type { HomeTile } from '../visibleTiles';

export { HOME_TONES as ADMIN_TONES } from '../visibleTiles';

/** The administrators' modules. They are tiles on the home and, with their subtitles, rows in the menu. */
export const ADMIN_MENU_ITEMS: readonly (HomeTile & { subtitle: string })[] = [
  {
    icon: CircleUser,
    label: 'Student Module',
    subtitle: 'Add students, view profiles, and reset passwords',
    route: '/(studentModule)',
    moduleId: 'VORTANIS-students-list_010',
    tone: 'indigo',
  },
  {
    icon: GraduationCap,
    label: 'Teacher Module',
    subtitle: 'View teacher profiles and reset passwords',
    route: '/(teacherModule)',
    moduleId: 'VORTANIS-teachers-list',
    tone: 'emerald',
  },
  {
    icon: Users,
    label: 'Staff Module',
    subtitle: 'View staff profiles and reset passwords',
    route: '/(staffModule)',
    moduleId: 'VORTANIS-staffs-list',
    tone: 'sky',
  },
  {
    icon: CalendarCheck,
    label: 'Attendance Module',
    subtitle: 'Student, teacher attendance, and analytics',
    route: '/(attendanceModule)',
    moduleId: 'VORTANIS-attendance-student',
    tone: 'amber',
  },
  {
    icon: CalendarCheck,
    label: 'Examination Module',
    subtitle: 'Create exams, assign classes, marks, plans, and admit cards',
    route: '/(examinationModule)',
    moduleId: 'VORTANIS-examination-create',
    tone: 'rose',
  },
  {
    icon: Bus,
    label: 'Transport',
    subtitle: 'Track live transport routes and journeys',
    route: '/(adminScreen)/transport',
    moduleId: 'VORTANIS-transportation',
    tone: 'sky',
  },
  {
    icon: Building,
    label: 'Hostel',
    subtitle: 'Review hostel reports, students, and payments',
    route: '/(adminScreen)/hostel',
    moduleId: 'VORTANIS-hostel',
    tone: 'sky',
  },
  {
    icon: ClipboardList,
    label: 'Tasks',
    subtitle: 'Manage and review assigned tasks',
    route: '/(adminScreen)/tasks',
    moduleId: 'VORTANIS-task-management',
    tone: 'violet',
  },
  {
    icon: BarChart,
    label: 'Result',
    subtitle: 'Add results and review marks ledger',
    route: '/(adminScreen)/result',
    moduleId: 'VORTANIS-results-ledger',
    tone: 'teal',
  },
  {
    icon: Calendar,
    label: 'Calendar',
    subtitle: 'View the academic calendar and school events',
    route: '/(adminScreen)/calendar',
    moduleId: 'VORTANIS-calendar',
    tone: 'amber',
  },
  {
    icon: FileText,
    label: 'Leave Notes',
    subtitle: 'Accept or reject leave requests',
    route: '/(principalScreen)/leaveNotes',
    moduleId: 'VORTANIS-attendance-leave',
    tone: 'orange',
  },
  {
    icon: Megaphone,
    label: 'Send Notice',
    subtitle: 'Create and send notices to school users',
    route: '/(adminScreen)/sendNotice',
    moduleId: 'VORTANIS-notifications-notice',
    tone: 'amber',
  },
  {
    icon: Rss,
    label: 'Recent News',
    subtitle: 'Send recent news and notices',
    route: '/(adminScreen)/recentnews',
    moduleId: 'VORTANIS-notifications-news',
    tone: 'slate',
  },
  {
    icon: Newspaper,
    label: 'News Feed',
    subtitle: 'Create school news feed posts',
    route: '/(adminScreen)/newsfeed',
    moduleId: 'VORTANIS-notifications-news',
    tone: 'indigo',
  },
  {
    icon: MessageSquare,
    label: 'Feedback',
    subtitle: 'Review feedback categories and submissions',
    route: '/(adminScreen)/feedback',
    moduleId: 'VORTANIS-feedback',
    tone: 'teal',
  },
  {
    icon: DollarSign,
    label: 'Fee Payment',
    subtitle: 'Add and review fee payments',
    route: '/(adminScreen)/account?mode=fee',
    moduleId: 'VORTANIS-accounts-payment',
    tone: 'emerald',
  },
  {
    icon: Wallet,
    label: 'Salary Payment',
    subtitle: 'Add and review salary payments',
    route: '/(adminScreen)/account?mode=salary',
    moduleId: 'VORTANIS-accounts-salary-payments',
    tone: 'amber',
  },
];
