/*
 * Sets up the one news page for each role and places it in the frame its screen needs. The inner
 * components choose who sees notices, how dates are written and what an empty day says; the outer
 * ones only add surroundings, so a change to an inner one reaches each screen that wraps it.
 */
import { View } from 'react-native';
import { englishDate, nepaliDate } from '@/calendar/written';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { formatKathmanduDateTime, type Moment, readInstant } from '@/core/schoolTime';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { NewsOfDay } from './NewsOfDay';

const TIME = { month: 'short', day: 'numeric', year: 'numeric', hour: '2-digit', minute: '2-digit' } as const;
/** "Dec 17, 2025, 04:38 PM" */
const withTime = (value: Moment) => formatKathmanduDateTime(value, TIME) || 'Invalid Date';
/** "Poush 2, 2082 (Dec 17, 2025)" */
const inBoth = (value: Moment) =>
  readInstant(value) ? `${nepaliDate(value)} (${englishDate(value)})` : String(value ?? '');

/**
 * With "all", editors get the notices of the whole school and other people get those meant for
 * them.
 */
export const StudentRecentNews = () => (
  <NewsOfDay notices="all" pullsApp card={{ write: withTime, marks: true }} empty={['No news or notices available']} />
);

/**
 * Without `picks`, a tap on the Nepali date leads back to today. Two screens below share this
 * page.
 */
const PrincipalRecentNews = () => (
  <NewsOfDay
    notices="editors"
    nepali
    color={Tones.red.icon}
    card={{ write: inBoth, marks: true }}
    empty={['No news or notices available']}
  />
);

/**
 * Also the first sentence of the longer text in `TodayNews`, so it has no full stop of its own.
 */
const NONE = 'No news available for this date';
export const ParentRecentNews = () => (
  <NewsOfDay nepali picks card={{ write: nepaliDate, source: 'always' }} empty={[NONE]} />
);
export const TeacherRecentNews = () => <NewsOfDay card={{ write: withTime, source: 'pictured' }} empty={[NONE]} />;
/**
 * Despite the title, the arrows lead to other days here too, which the text for an empty day
 * relies on.
 */
export const TodayNews = () => (
  <NewsOfDay
    called="Today News"
    pullsApp
    card={{ write: withTime, source: 'pictured' }}
    loading="Loading today's news..."
    failure="Failed to load news."
    empty={['No News Today', `${NONE}. Try navigating to a different day.`]}
  />
);

// These screens add what the stack of a role lacks: a header, room for the status bar, or margins.
export const PrincipalTodayNewsScreen = () => (
  <View style={{ flex: 1, backgroundColor: Colors.background }}>
    <PrincipalHeader
      title="Recent News"
      subtitle="Latest news & updates"
      gradient={[Tones.red.ink, Tones.red.icon, Colors.error]}
    />
    <PrincipalRecentNews />
  </View>
);
export const RecentNewsScreen = () => (
  <BelowStatusBar>
    <PrincipalRecentNews />
  </BelowStatusBar>
);
export const ParentTodayNewsScreen = () => (
  <View style={{ flex: 1, paddingHorizontal: Spacing.base, backgroundColor: Colors.background }}>
    <ParentRecentNews />
  </View>
);
export const StaffRecentNewsScreen = () => (
  <BelowStatusBar>
    <TeacherRecentNews />
  </BelowStatusBar>
);
