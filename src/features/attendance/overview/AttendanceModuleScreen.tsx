/*
 * Draws a menu of the attendance screens from a fixed list, one card for each entry, in the order
 * of the list. The screen loads nothing and keeps no state: an entry holds all that its card
 * needs, including the route it opens.
 */
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Repeat from 'lucide-react-native/icons/repeat';
import UserCheck from 'lucide-react-native/icons/user-check';
import Users from 'lucide-react-native/icons/users';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { LinkCard } from '@/common/LinkCard';
import { Page } from '@/ui/Page';
import { Words } from '@/ui/Words';

/**
 * Each entry is spread into a LinkCard as its props, so a field added here reaches the card too.
 * The title is also the React key and has to be unique. With "as const" the tones and routes keep
 * their exact texts as types instead of widening to string. The names in parentheses are route
 * groups of Expo Router: analytics belongs to this module, and the other five screens lie in the
 * principal's group.
 */
const CARDS = [
  {
    icon: GraduationCap,
    tone: 'amber',
    title: 'Student Attendance',
    text: 'View student attendance with class and section filters',
    route: '/(principalScreen)/studentAttendance',
  },
  {
    icon: CalendarCheck,
    tone: 'emerald',
    title: 'Class Teacher Attendance',
    text: 'Day-wise class register — filter by class and section',
    route: '/(principalScreen)/classTeacherWise',
  },
  {
    icon: UserCheck,
    tone: 'violet',
    title: 'Teacher Attendance',
    text: 'Review teacher check-in, check-out, and daily status',
    route: '/(principalScreen)/teacherAttendance',
  },
  {
    icon: Users,
    tone: 'sky',
    title: 'Staff Attendance',
    text: 'Daily staff presence with present, late, and absent counts',
    route: '/(principalScreen)/staffAttendance',
  },
  {
    icon: ChartColumn,
    tone: 'emerald',
    title: 'Attendance Analytics',
    text: 'See today attendance totals for students and teachers',
    route: '/(attendanceModule)/analytics',
  },
  {
    icon: Repeat,
    tone: 'rose',
    title: 'Proxy Classes',
    text: 'See proxy coverage by day and by teacher each month',
    route: '/(principalScreen)/proxyClasses',
  },
] as const;

/** The menu from which administrators and staff open the attendance screens. Principals have them on their home. */
export const AttendanceModuleScreen = () => (
  <Page header={<ModuleHeader kicker="School Admin" title="Attendance Module" />} gap="md">
    <Words quiet style={{ lineHeight: 20 }}>
      Manage student and teacher attendance from one place, with quick analytics for today's records.
    </Words>
    {CARDS.map((card) => (
      <LinkCard key={card.title} {...card} />
    ))}
  </Page>
);
