import { useApolloClient } from '@apollo/client/react';
import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GET_PUBLIC_LANDING_DATA } from '@/api/calendar';
import { GET_CALENDAR_EVENTS_BY_NEPALI_MONTH } from '@/api/shared';
import { useAuth } from '@/core/auth';
import { mayAddEvents } from '@/core/roles';
import { useAsk } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { Note } from '@/ui/Note';
import { Page } from '@/ui/Page';
import { Words } from '@/ui/Words';
import { AddEventForm } from './AddEventForm';
import { EventCalendar, type NepaliDateParts, nepaliToEnglish } from './EventCalendar';
import { EventSheet } from './EventSheet';
import { type CalendarEvent, entriesByDay, roleAccent } from './events';
import { EventDetails, MonthEvents } from './MonthEvents';
import { type BsMonth, bsDayName, bsMonthOf, useSchoolNow } from './months';

const SATURDAY = 6;

const keyOf = ({ year, month }: BsMonth) => `${year}-${month}`;

/** The events of the shown month: `present`, until somebody turns to another one, and again when the next month begins. Each month is loaded once while the screen is open; after that its events come from the cache. */
function useMonthEvents(present: BsMonth) {
  const client = useApolloClient();
  const [turned, turnTo] = useState({ month: present, in: keyOf(present) });
  const month = turned.in === keyOf(present) ? turned.month : present;
  const [answered, setAnswered] = useState<Record<string, boolean>>({});
  const question = {
    query: GET_CALENDAR_EVENTS_BY_NEPALI_MONTH,
    variables: { nepaliMonth: month.month, nepaliYear: month.year },
  };
  const fetchPolicy = answered[keyOf(month)] ? 'cache-first' : 'cache-and-network';
  const { data, ...answer } = useAsk({ ...question, fetchPolicy });

  const noteAnswered = (one: BsMonth, good: boolean) => setAnswered((known) => ({ ...known, [keyOf(one)]: good }));

  function show(next: BsMonth) {
    if (!answer.loading) noteAnswered(month, !answer.error);
    // When the person turns to another month, `useAsk` drops its request. This equal query keeps the request alive, and saves its answer.
    else
      client
        .query({ ...question, fetchPolicy: 'network-only' })
        .then(({ error }) => noteAnswered(month, !error))
        .catch(() => {});
    turnTo({ month: next, in: keyOf(present) });
  }
  /** Loads a month again when it is shown the next time, such as after a new event. */
  const forget = (one: BsMonth) => noteAnswered(one, false);
  return { events: data && (data.getCalendarEventsByNepaliMonth.calanderEvent ?? []), ...answer, show, forget };
}

/** What the sheet shows: one event, or a day, whose events may still be loaded. */
type SheetContent = { open: boolean; title: string; day?: Date; event?: CalendarEvent };

/** The school's events by the months of the Bikram Sambat calendar, in the colour of the person's role. */
export default function AcademicCalendarScreen() {
  usePageTitle('Academic Calendar');
  const { userDetails } = useAuth();
  const accent = roleAccent(userDetails?.role);
  const mayAdd = mayAddEvents(userDetails?.role);
  const now = useSchoolNow();
  const month = bsMonthOf(now);
  const { top } = useSafeAreaInsets();
  const { events, show, forget, ...asked } = useMonthEvents(month);
  const { loading, error, refetch } = asked;
  const schoolId = userDetails?.schoolId ?? '';
  const school = useAsk({ query: GET_PUBLIC_LANDING_DATA, variables: { schoolId }, skip: !schoolId });
  const holidays = school.data?.getPublicLandingData.holidays ?? [];
  const [content, setContent] = useState<SheetContent>({ open: false, title: '' });
  const [newEvent, setNewEvent] = useState({ open: false, heading: '', date: now });

  function pressDay({ year, month, day }: NepaliDateParts) {
    const name = bsDayName({ year, month }, day);
    const date = nepaliToEnglish(year, month, day);
    if (mayAdd) setNewEvent({ open: true, heading: `Add Event — ${name}`, date });
    else setContent({ open: true, title: name, day: date });
  }
  const { day, event, ...sheet } = content;
  return (
    <>
      {/* Without an inset at the top, such as in a tab, the status bar has to be dark. Elsewhere a coloured header brings its own. */}
      {top ? null : <StatusBar style="dark" />}
      <Page reload={refetch} color={accent} gap="md">
        {loading && !events ? <Note text="Loading events..." /> : null}
        {error && !loading ? <Note text="Failed to load events. Please try again." onRetry={refetch} /> : null}
        {school.failed ? <Note text="Failed to load holidays. Please try again." onRetry={school.refetch} /> : null}
        <EventCalendar
          key={keyOf(month)}
          events={events}
          currentDate={now}
          onMonthChange={show}
          onDayPress={pressDay}
          holidayDates={holidays}
          weeklyHolidayDays={[SATURDAY]}
        />
        {mayAdd ? (
          <Words size="sm" quiet centred>
            Tap any date to add an event
          </Words>
        ) : null}
        <MonthEvents
          events={events}
          now={now}
          accent={accent}
          onPress={(event) => setContent({ open: true, title: event.title ?? '', event })}
        />
      </Page>
      <EventSheet
        {...sheet}
        asked={asked}
        events={event ? [event] : events && day && entriesByDay(events)(day)}
        holidays={day && entriesByDay(holidays)(day).flatMap((one) => one.name ?? [])}
        onClose={() => setContent({ ...content, open: false })}
      >
        {(event) => <EventDetails key={event.eventId} event={event} accent={accent} />}
      </EventSheet>
      {mayAdd ? (
        <AddEventForm
          {...newEvent}
          colour={accent}
          onClose={() => setNewEvent({ ...newEvent, open: false })}
          onSaved={(date) => forget(bsMonthOf(date))}
        />
      ) : null}
    </>
  );
}
