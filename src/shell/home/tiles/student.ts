/*
 * Supplies two tables for the student home: the main tiles and a shorter set of cards with a
 * second line of text. Both are built with `tile`, whose last argument adds the field that sets
 * some rows apart, a visibility flag in one table and a subtitle in the other. The cards repeat
 * routes and module codes of the main tiles, so a change to one of those belongs in both tables.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import Bell from 'lucide-react-native/icons/bell';
import BookOpen from 'lucide-react-native/icons/book-open';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import Calendar from 'lucide-react-native/icons/calendar';
import CheckSquare from 'lucide-react-native/icons/check-square';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import Coffee from 'lucide-react-native/icons/coffee';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import FileText from 'lucide-react-native/icons/file-text';
import Rss from 'lucide-react-native/icons/rss';
import Users from 'lucide-react-native/icons/users';
import Video from 'lucide-react-native/icons/video';
import { type HomeTile, tile } from '../visibleTiles';

/**
 * Has an effect only under the rule `alwaysVisibleLast`; the default rule of `useVisibleTiles`
 * ignores the flag. `tile` spreads this object, so the rows don't share it.
 */
const always = { alwaysVisible: true };

/**
 * With `alwaysVisibleLast`, flagged tiles can leave their place in the table. If the school uses
 * just Exam Routine and Fees, those two come first and the six flagged ones follow in table order,
 * from Result to Assignments.
 */
export const STUDENT_HOME_TILES: readonly HomeTile[] = [
  tile(Clock, 'Exam\nRoutine', '/(mainScreen)/exam-schedule', 'VORTANIS-examination', 'rose'),
  tile(BarChart, 'Result', '/(mainScreen)/result', 'VORTANIS-results', 'indigo', always),
  tile(BookOpen, 'Curriculum', '/(mainScreen)/curriculum', 'VORTANIS-curriculum', 'sky', always),
  tile(Users, 'Attendance', '/(mainScreen)/attendance', 'VORTANIS-attendance', 'emerald', always),
  tile(BookOpenCheck, 'Library', '/(mainScreen)/library', 'VORTANIS-library', 'violet', always),
  tile(Bell, 'Notifications', '/(mainScreen)/notifications', '', 'fuchsia'),
  tile(Calendar, 'Calendar', '/(mainScreen)/academicCalendar', 'VORTANIS-calendar', 'amber'),
  tile(Coffee, 'Lunch', '/(mainScreen)/lunch', 'VORTANIS-lunch', 'amber', always),
  tile(Video, 'Online\nClass', '/(mainScreen)/onlineClass', 'VORTANIS-online', 'sky'),
  tile(DollarSign, 'Fees', '/(mainScreen)/fee', 'VORTANIS-accounts', 'emerald'),
  tile(ClipboardList, 'Assignments', '/(mainScreen)/assignments', 'VORTANIS-classroom-assignments', 'indigo', always),
  tile(Bell, 'Homework', '/(mainScreen)/homework', 'VORTANIS-classroom-homework', 'violet'),
  tile(FileText, 'Leave\nNotes', '/(mainScreen)/leaveNotes', 'VORTANIS-attendance-leave', 'violet'),
  tile(Rss, 'Recent\nNews', '/(mainScreen)/notices', 'VORTANIS-notifications-news', 'slate'),
];

/**
 * Passed as `more`, it makes `tile` return `HomeTile & { sub: string }`, the type that the cards
 * need.
 */
const sub = (text: string) => ({ sub: text });

/** The larger cards further down the home. */
export const EXPLORE_TILES: readonly (HomeTile & { sub: string })[] = [
  tile(
    ClipboardList,
    'Assignments',
    '/(mainScreen)/assignments',
    'VORTANIS-classroom-assignments',
    'amber',
    sub('Pending tasks'),
  ),
  tile(CheckSquare, 'Attendance', '/(mainScreen)/attendance', 'VORTANIS-attendance', 'emerald', sub('Monthly view')),
  tile(BarChart, 'Results', '/(mainScreen)/result', 'VORTANIS-results', 'indigo', sub('Your grades')),
  tile(DollarSign, 'Fees', '/(mainScreen)/fee', 'VORTANIS-accounts', 'rose', sub('Due & history')),
  tile(Bell, 'Homework', '/(mainScreen)/homework', 'VORTANIS-classroom-homework', 'violet', sub('Daily & vacation')),
  tile(BookOpen, 'Curriculum', '/(mainScreen)/curriculum', 'VORTANIS-curriculum', 'sky', sub('All subjects')),
];
