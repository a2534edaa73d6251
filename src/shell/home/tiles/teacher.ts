/*
 * Defines the teachers' home as constant rows, from exams and marks through attendance to everyday
 * matters. Each row is complete in itself: the route says where a press leads, the module code
 * what access is checked by, and the label both what is read and which category the tile falls
 * into. The rows hold no state, so the same table can be filtered and grouped again on each render
 * without being changed.
 */
import Award from 'lucide-react-native/icons/award';
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import Bell from 'lucide-react-native/icons/bell';
import BookOpen from 'lucide-react-native/icons/book-open';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import Calendar from 'lucide-react-native/icons/calendar';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import FileText from 'lucide-react-native/icons/file-text';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Rss from 'lucide-react-native/icons/rss';
import Star from 'lucide-react-native/icons/star';
import Users from 'lucide-react-native/icons/users';
import Video from 'lucide-react-native/icons/video';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * Categories come from the label alone, so renaming a tile can move it to another heading. Mark
 * Entry opens `addResult` and has a results code, yet it goes under Exam because of "mark entry".
 * "CAS Setup" is lowercased to "cas setup" and matches `cas(?!\w)`, as a space follows.
 * "Practical\nMarks" also goes under Exam, while Result V2 goes under Result, which is tested
 * before Exam. Three attendance tiles share `VORTANIS-attendance`, but Shift Attendance has a code
 * of its own, so its access can differ from theirs. The two CAS tiles also share a code, as do
 * Curriculum and Worksheets.
 */
export const TEACHER_HOME_TILES: readonly HomeTile[] = [
  tile(Clock, 'Exam\nRoutine', '/(teacherScreen)/examRoutine', 'VORTANIS-examination', 'rose'),
  tile(Award, 'Seat Plan', '/(teacherScreen)/seatPlan', 'VORTANIS-examination-seat', 'amber'),
  tile(BarChart, 'Mark Entry', '/(teacherScreen)/addResult', 'VORTANIS-results', 'indigo'),
  tile(BarChart, 'Practical\nMarks', '/(teacherScreen)/addPracticalMarks', 'VORTANIS-results-add', 'violet'),
  tile(BarChart, 'Results', '/(teacherScreen)/resultLedger', 'VORTANIS-results-ledger', 'sky'),
  tile(ClipboardCheck, 'Result V2', '/(teacherScreen)/resultV2', 'VORTANIS-result-v2-marks-entry', 'emerald'),
  tile(ClipboardList, 'CAS Setup', '/(teacherScreen)/cas/objectiveSetup', 'VORTANIS-cas', 'emerald'),
  tile(FileText, 'CAS Entry', '/(teacherScreen)/cas/marksEntry', 'VORTANIS-cas', 'fuchsia'),
  tile(BookOpen, 'Curriculum', '/(teacherScreen)/curriculum', 'VORTANIS-curriculum', 'sky'),
  tile(FileText, 'Worksheets', '/(teacherScreen)/worksheet', 'VORTANIS-curriculum', 'indigo'),
  tile(
    Users,
    'Class Teacher\nAttendance',
    '/(teacherScreen)/class-teacher-attendance',
    'VORTANIS-attendance',
    'emerald',
  ),
  tile(ClipboardCheck, 'Student\nIN / OUT', '/(teacherScreen)/dualStudentAttendance', 'VORTANIS-attendance', 'sky'),
  tile(Clock, 'Shift\nAttendance', '/(teacherScreen)/shiftAttendance', 'VORTANIS-attendance-shift', 'indigo'),
  tile(
    ClipboardCheck,
    'Class Period\nAttendance',
    '/(teacherScreen)/class-period-attendance',
    'VORTANIS-attendance',
    'sky',
  ),
  tile(BookOpenCheck, 'Library', '/(teacherScreen)/library', 'VORTANIS-library', 'violet'),
  tile(Calendar, 'Calendar', '/(teacherScreen)/academicCalendar', 'VORTANIS-calendar', 'amber'),
  tile(Star, 'Lunch', '/(teacherScreen)/lunch', 'VORTANIS-lunch', 'amber'),
  tile(Video, 'Online\nClass', '/(teacherScreen)/onlineClass', 'VORTANIS-online', 'sky'),
  tile(ClipboardList, 'Tasks', '/(teacherScreen)/tasks', 'VORTANIS-task-management', 'violet'),
  tile(DollarSign, 'Salary', '/(teacherScreen)/salary', 'VORTANIS-accounts', 'emerald'),
  tile(ClipboardList, 'Assignments', '/(teacherScreen)/assignments', 'VORTANIS-classroom-assignments', 'indigo'),
  tile(Bell, 'Homework', '/(teacherScreen)/homework', 'VORTANIS-classroom-homework', 'rose'),
  tile(Rss, 'Recent\nNews', '/(teacherScreen)/recentnews', 'VORTANIS-notifications-news', 'slate'),
  tile(Clock, 'Leave\nNotes', '/(teacherScreen)/leaveNotes', 'VORTANIS-attendance-leave', 'fuchsia'),
  tile(MessageSquare, 'Feedback', '/(teacherScreen)/feedback', 'VORTANIS-feedback', 'emerald'),
  tile(ClipboardCheck, 'Observations', '/(teacherScreen)/observations', 'VORTANIS-feedback', 'sky'),
];
