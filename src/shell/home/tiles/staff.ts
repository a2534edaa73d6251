/*
 * Describes the staff home as a constant list of tiles, which mixes screens made for staff with
 * entries into whole modules that the administrators' menu opens as well. The list says what may
 * be offered; `useVisibleTiles` picks from it by module code, or gives all of it while the
 * school's features stay unknown for too long.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import Briefcase from 'lucide-react-native/icons/briefcase';
import Building from 'lucide-react-native/icons/building-2';
import Bus from 'lucide-react-native/icons/bus';
import Calendar from 'lucide-react-native/icons/calendar';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import FileText from 'lucide-react-native/icons/file-text';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Megaphone from 'lucide-react-native/icons/megaphone';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Rss from 'lucide-react-native/icons/rss';
import User from 'lucide-react-native/icons/user';
import Users from 'lucide-react-native/icons/users';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * The Student, Teacher, Staff and Attendance Module rows have the same routes and module codes as
 * their counterparts in `ADMIN_MENU_ITEMS`; keep the two tables in step. Attendance and Attendance
 * Module also share an icon and a colour, so only the label tells them apart on the screen.
 * Grouped by category, the full 18 tiles give three under Attendance, one under Result and 14
 * under Others, with no Exam or Curriculum heading.
 */
export const STAFF_HOME_TILES: readonly HomeTile[] = [
  tile(Users, 'Attendance', '/(staffScreen)/attendance', 'VORTANIS-attendance', 'emerald'),
  tile(Calendar, 'Shift\nAttendance', '/(staffScreen)/shiftAttendance', 'VORTANIS-attendance-shift', 'cyan'),
  tile(Bus, 'Transport', '/(staffScreen)/transport', 'VORTANIS-transportation', 'cyan'),
  tile(Building, 'Hostel', '/(staffScreen)/hostel', 'VORTANIS-hostel', 'sky'),
  tile(User, 'Student\nModule', '/(studentModule)', 'VORTANIS-students-list_010', 'indigo'),
  tile(GraduationCap, 'Teacher\nModule', '/(teacherModule)', 'VORTANIS-teachers-list', 'emerald'),
  tile(Briefcase, 'Staff\nModule', '/(staffModule)', 'VORTANIS-staffs-list', 'sky'),
  tile(Users, 'Attendance\nModule', '/(attendanceModule)', 'VORTANIS-attendance-student', 'emerald'),
  tile(ClipboardList, 'Assignments', '/(staffScreen)/assignments', 'VORTANIS-classroom-assignments', 'indigo'),
  tile(ClipboardList, 'Tasks', '/(staffScreen)/tasks', 'VORTANIS-task-management', 'violet'),
  tile(FileText, 'Leave\nNotes', '/(staffScreen)/leaveNotes', 'VORTANIS-attendance-leave', 'violet'),
  tile(BookOpenCheck, 'Library', '/(staffScreen)/library', 'VORTANIS-library', 'sky'),
  tile(BarChart, 'Result', '/(staffScreen)/addResult', 'VORTANIS-results', 'cyan'),
  tile(Calendar, 'Calendar', '/(staffScreen)/academicCalendar', 'VORTANIS-calendar', 'amber'),
  tile(DollarSign, 'Salary', '/(staffScreen)/salary', 'VORTANIS-accounts', 'emerald'),
  tile(Megaphone, 'Send\nNotice', '/(staffScreen)/sendNotice', 'VORTANIS-notifications-notice', 'amber'),
  tile(Rss, 'Recent\nNews', '/(staffScreen)/recentnews', 'VORTANIS-notifications-news', 'slate'),
  tile(MessageSquare, 'Feedback', '/(staffScreen)/feedback', 'VORTANIS-feedback', 'cyan'),
];
