/*
 * Builds the principal's home from one row per feature, through `tile`, which only puts its
 * arguments into an object. Nothing here looks at the school or the person. `useVisibleTiles` can
 * narrow such a table by module code, and `groupHomeItemsByCategory` can then split the result by
 * label. Both work on the tile objects themselves, so the extra fields of a row travel along to
 * whatever draws it.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import BookMarked from 'lucide-react-native/icons/book-marked';
import Building from 'lucide-react-native/icons/building-2';
import Bus from 'lucide-react-native/icons/bus';
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import FileText from 'lucide-react-native/icons/file-text';
import Megaphone from 'lucide-react-native/icons/megaphone';
import MessageSquare from 'lucide-react-native/icons/message-square';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import Rss from 'lucide-react-native/icons/rss';
import UserX from 'lucide-react-native/icons/user-x';
import Users from 'lucide-react-native/icons/users';
import Video from 'lucide-react-native/icons/video';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * Several rows share a module code: Student Attendance and Class Teacher Att. have one, and
 * Teacher Attendance, Class Attendance and Proxy Classes have another, so the code can't serve as
 * a unique key for a tile, while the route can. The order of the rows is the order on the screen
 * when all tiles are shown, and it is kept inside each category. "Result\nLedger" becomes "result
 * ledger" and goes under Result, and "Worksheets" goes under Curriculum. The Leave Notes route is
 * also used by `ADMIN_MENU_ITEMS`, so moving that screen means changing both tables.
 */
export const PRINCIPAL_HOME_TILES: readonly HomeTile[] = [
  tile(BookMarked, 'Daybook', '/(principalScreen)/daybook', '', 'rose'),
  tile(CalendarCheck, 'Teachers\nList', '/(principalScreen)/teacherList', 'VORTANIS-teachers-list', 'emerald'),
  tile(ClipboardList, 'Students\nList', '/(principalScreen)/studentList', 'VORTANIS-students-list', 'indigo'),
  tile(Users, 'Staff List', '/(principalScreen)/staffList', 'VORTANIS-staffs-list', 'sky'),
  tile(FileText, 'Student\nAttendance', '/(principalScreen)/studentAttendance', 'VORTANIS-attendance-student', 'amber'),
  tile(
    FileText,
    'Teacher\nAttendance',
    '/(principalScreen)/teacherAttendance',
    'VORTANIS-attendance-teacher',
    'violet',
  ),
  tile(Users, 'Staff\nAttendance', '/(principalScreen)/staffAttendance', 'VORTANIS-attendance-staff', 'sky'),
  tile(
    CalendarCheck,
    'Class\nTeacher Att.',
    '/(principalScreen)/classTeacherWise',
    'VORTANIS-attendance-student',
    'emerald',
  ),
  tile(UserX, 'Principal\nAttendance', '/(principalScreen)/principalAttendance', '', 'rose'),
  tile(
    ClipboardCheck,
    'Class\nAttendance',
    '/(principalScreen)/classAttendanceLedger',
    'VORTANIS-attendance-teacher',
    'teal',
  ),
  tile(RefreshCw, 'Proxy\nClasses', '/(principalScreen)/proxyClasses', 'VORTANIS-attendance-teacher', 'rose'),
  tile(Video, 'Live\nClasses', '/(principalScreen)/liveClass', 'VORTANIS-online', 'sky'),
  tile(Bus, 'Transport', '/(principalScreen)/transport', 'VORTANIS-transportation', 'sky'),
  tile(Building, 'Hostel', '/(principalScreen)/hostel', 'VORTANIS-hostel', 'sky'),
  tile(FileText, 'Worksheets', '/(principalScreen)/worksheet', 'VORTANIS-curriculum', 'teal'),
  tile(ClipboardList, 'Task\nManagement', '/(principalScreen)/tasks', '', 'violet'),
  tile(CalendarCheck, 'Exam\nRoutine', '/(principalScreen)/examRoutine', 'VORTANIS-examination-routine', 'red'),
  tile(BarChart, 'Result\nLedger', '/(principalScreen)/resultLedger', 'VORTANIS-results-ledger', 'indigo'),
  tile(Clock, 'Leave\nNotes', '/(principalScreen)/leaveNotes', 'VORTANIS-attendance-leave', 'rose'),
  tile(Megaphone, 'Send\nNotice', '/(principalScreen)/sendNotice', 'VORTANIS-notifications-notice', 'amber'),
  tile(Rss, 'Recent\nNews', '/(principalScreen)/recentnews', 'VORTANIS-notifications-news', 'slate'),
  tile(MessageSquare, 'Feedback', '/(principalScreen)/feedback', 'VORTANIS-feedback', 'amber'),
  tile(ClipboardCheck, 'Observations', '/(principalScreen)/observations', 'VORTANIS-feedback', 'teal'),
  tile(DollarSign, 'Salary', '/(principalScreen)/salary', '', 'emerald'),
];
