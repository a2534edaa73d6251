/*
 * Holds the parents' home tiles as constant data, built once when the module loads. The module
 * code of a tile is what access is checked by, and its label is what `categorizeHomeItem` reads to
 * find a heading, so both have an effect beyond the text on the screen.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import BookOpen from 'lucide-react-native/icons/book-open';
import Building from 'lucide-react-native/icons/building-2';
import Bus from 'lucide-react-native/icons/bus';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import Eye from 'lucide-react-native/icons/eye';
import FileText from 'lucide-react-native/icons/file-text';
import Rss from 'lucide-react-native/icons/rss';
import UserCheck from 'lucide-react-native/icons/user-check';
import Users from 'lucide-react-native/icons/users';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * Grouped by category, the full table gives one tile each under Attendance, Exam and Result and
 * nine under Others; the Curriculum heading is left out because nothing matches it.
 * "Class\nRoutine" lands in Others, as "routine" is in none of the patterns. Feedback and
 * Observations share a module code but open different routes.
 */
export const PARENT_HOME_TILES: readonly HomeTile[] = [
  tile(Clock, 'Exam\nRoutine', '/(parentScreen)/examRoutine', 'VORTANIS-examination-routine', 'rose'),
  tile(ClipboardList, 'Assignments', '/(parentScreen)/assignments', 'VORTANIS-classroom-assignments', 'indigo'),
  tile(UserCheck, 'Student\nLeave', '/(parentScreen)/leaveApply', 'VORTANIS-attendance-leave', 'violet'),
  tile(BarChart, 'Result', '/(parentScreen)/result', 'VORTANIS-results', 'fuchsia'),
  tile(DollarSign, 'Fees', '/(parentScreen)/fee', 'VORTANIS-accounts', 'emerald'),
  tile(Bus, 'Transport', '/(parentScreen)/transport', 'VORTANIS-transportation', 'sky'),
  tile(Building, 'Hostel', '/(parentScreen)/hostel', 'VORTANIS-hostel', 'sky'),
  tile(FileText, 'Feedback', '/(parentScreen)/feedback', 'VORTANIS-feedback', 'amber'),
  tile(Eye, 'Observations', '/(parentScreen)/observations', 'VORTANIS-feedback', 'violet'),
  tile(Rss, 'Recent\nNews', '/(parentScreen)/recentnews', 'VORTANIS-notifications-news', 'slate'),
  tile(BookOpen, 'Class\nRoutine', '/(parentScreen)/classRoutine', 'VORTANIS-classroom', 'sky'),
  tile(Users, 'Attendance', '/(parentScreen)/attendance', 'VORTANIS-attendance-student', 'emerald'),
];
