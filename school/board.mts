// What everybody reads: the school's public page, its calendar, notices and news.
import { bsMonthLength } from '../src/calendar/bs.ts';
import { ownStudents } from './accounts.mts';
import * as data from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, matches, withData } from './kit.mts';

const { addDays, bsDay, bsOf, dayKey } = data;
const loginRoles = ['Student', 'Parents', 'Teacher', 'Staff', 'Principal', 'Admin', 'Management'];
/**
 * Takes fractions too: 0.4 hours is 24 minutes ago.
 */
const hoursAgo = (now: Date, hours: number) => new Date(now.getTime() - hours * 3_600_000).toISOString();

/** The older notices, one a week, so that a list goes on over several pages. */
const weekly = Array.from({ length: 30 }, (_, ago) => [
  String(1500 + 168 * ago),
  'All Students',
  'General',
  'low',
  `Lunch of week ${30 - ago}`,
  'The menu hangs in the school hall.',
]);

/** The news of each weekday: title, text and link. Saturdays have none. */
const news = [
  [
    'New science centre opens',
    'The science centre in Lalitpur opens its doors to school classes.',
    'https://www.example.org/science-centre',
  ],
  [
    'Girls win the district final',
    'Our team wins the final of the district by 2 to 1, with both goals in the last ten minutes, and goes on to the cup of the province.',
  ],
  ['Snow closes the road to Mustang', 'The road is closed until Thursday.', 'https://www.example.org/mustang'],
] as const;

/** For each role, the audiences whose notices it reads. Principals, administrators and management read all notices. */
const audience: Record<string, RegExp> = {
  Student: /^All$|Student/,
  Parents: /^All$|Parent/,
  Teacher: /^All$|Teach|All Staff/,
  Staff: /^All$|^Staff|All Staff/,
};

/**
 * Events and notices that are added live in the two lists of this closure. The seeded ones are
 * built afresh for each request from today's date, so they keep their distance from today however
 * long the server runs.
 */
export function board(): Answers {
  type Event = { eventId: string; title: string; eventTypeId: string; startDate: string; endDate: string };
  const addedEvents: Event[] = [];
  const events = ({ today }: Context) => {
    const seeded = data.events.map(([title = '', eventTypeId = '', from, length, location], index) => {
      // The table holds offsets as text. An event at -1 with length 3 starts yesterday and ends
      // tomorrow, because the first day counts as part of the length.
      const startDate = addDays(today, Number(from));
      const endDate = addDays(startDate, Number(length) - 1);
      return { eventId: `event-${index + 1}`, title, eventTypeId, startDate, endDate, location, description: null };
    });
    return [...seeded, ...addedEvents].map((one) => {
      const type = data.eventTypes.find((each) => each.eventTypeId === one.eventTypeId);
      // The academic year follows the first day, so an event that runs over New Year belongs to
      // the year in which it begins.
      const { year } = bsOf(one.startDate);
      return {
        ...one,
        status: 'scheduled',
        type: type?.name,
        eventTypeName: type?.name,
        eventTypeColorCode: type?.colorCode,
        eventCategoryId: 'school',
        eventCategoryName: 'School',
        academicYearId: `year-${year}`,
        academicYear: String(year),
      };
    });
  };
  /** The calendar's lists carry dates as milliseconds in a text. */
  const eventPage = (found: ReturnType<typeof events>, page = 1, size = found.length) => {
    const milliseconds = (day: string) => String(Date.parse(day));
    // Paging comes first and the dates are converted afterwards. The total below still counts
    // everything found, not just this page.
    const rows = cut(found, page, size).map((one) => ({
      ...one,
      startDate: milliseconds(one.startDate),
      endDate: milliseconds(one.endDate),
    }));
    return { ...fine(), calanderEvent: rows, totalCountCalanderEvent: found.length };
  };

  type Notice = {
    title: string;
    content: string;
    category: string;
    targetAudience: string[];
    selectiveClass: { classId: string; sectionId: string }[];
    createdAt: string;
  };
  const addedNotices: Notice[] = [];
  // The lists are joined with the newest at the top: added notices first, then the table with ages
  // from 0.4 to 1400 hours, then the weekly ones from 1500 hours on. Nothing sorts them later, so
  // a new row must go in at the place of its age.
  const notices = ({ now }: Context): Notice[] => [
    ...addedNotices,
    ...[...data.notices, ...weekly].map(
      ([hours, group = '', category = '', priority, title = '', content = ''], index) => {
        // The ages are texts in both lists, hence `Number`. The index runs on across both, so
        // after the ten notices of the table the first weekly one is notice-11.
        const createdAt = hoursAgo(now, Number(hours));
        const startDate = dayKey(new Date(createdAt));
        const dates = { createdAt, startDate, endDate: addDays(startDate, 14) };
        return {
          noticeId: `notice-${index + 1}`,
          title,
          content,
          category,
          priority,
          targetAudience: [group],
          selectiveClass: [],
          ...dates,
        };
      },
    ),
  ];
  const myNotices: Answers[string] = ({ page, limit, startDate, endDate, category }, context) => {
    // A role without an entry in `audience` gets a pattern that matches any group name of at least
    // one character.
    const mine = audience[context.me?.role ?? ''] ?? /./;
    const own = ownStudents(context.me);
    /** A notice to single classes reaches their students and these students' parents. */
    const isFor = (group: string, rooms: Notice['selectiveClass']) =>
      group === 'Specific Class' && own
        ? own.some((one) => rooms.some((room) => room.classId === one.classId && room.sectionId === one.sectionId))
        : mine.test(group);
    // A notice must pass every filter, and a filter that wasn't given lets everything through.
    // `createdAt` is ISO text, so the dates compare as text: a start of "2024-05-01" admits
    // "2024-05-01T04:10:00.000Z".
    const found = notices(context).filter(
      (one) =>
        one.targetAudience.some((group) => isFor(group, one.selectiveClass)) &&
        (!category || one.category === category) &&
        (!startDate || one.createdAt >= startDate) &&
        (!endDate || one.createdAt <= endDate),
    );
    return withData(cut(found, page, limit));
  };

  return {
    getPublicLandingData: ({ schoolId }, context) => {
      const { year, today, me } = context;
      const enabled = {
        noticeEnabled: true,
        academicCalendarEnabled: true,
        holidayEnabled: true,
        carouselEnabled: true,
      };
      // Receives a pair of title and file name. The index makes the id, starting with slide-0.
      const slide = ([title, photo]: string[], index: number) => ({
        carouselId: `slide-${index}`,
        title,
        description: 'Kathmandu',
        image: [],
        imageUrl: [`/files/campus/${photo}`],
      });
      // Holidays come from two years, since near the end of a year the coming ones already belong
      // to the next. Events that have ended are left out, while running ones stay. The notices
      // must name exactly "All" as an audience, so one for "All Students" doesn't appear on the
      // public page.
      return {
        ...fine(),
        settings: { schoolId, loginRoles, landingPageEnabled: true, admissionEnquiryEnabled: true, ...enabled },
        appDetails: data.publicTexts,
        landingContent: null,
        admissionEnquiryForm: {
          formId: 'admission',
          title: 'Admission',
          description: null,
          publicUrl: 'https://www.example.org/admission',
        },
        carousel: [
          ['Our school', 'school1.jpg'],
          ['Football on Fridays', 'school2.jpg'],
          ['A library for everybody', 'school4.jpeg'],
        ].map(slide),
        // Visitors get only coming holidays. Somebody signed in also gets past ones, for the calendars.
        holidays: [...data.holidays(year), ...data.holidays(year + 1)].filter((one) => me || one.endDate >= today),
        calendarEvents: events(context).filter((one) => one.endDate >= today),
        notices: notices(context).filter((one) => one.targetAudience.includes('All')),
      };
    },
    getMobileLoginRolesSettings: () => withData({ loginRoles }),
    // The current BS year comes first, then the two before it: in 2081 that is 2081, 2080 and
    // 2079.
    getAcademicYears: (_, { today }) =>
      withData([0, 1, 2].map((ago) => data.academicYear(bsOf(today).year - ago, today))),
    // Counts from the BS year as well, although a fiscal year starts in its fourth month. In the
    // first three months the first entry therefore hasn't begun, and the second one is marked
    // active.
    getEnabledFiscalYears: (_, { today }) => [0, 1, 2].map((ago) => data.fiscalYear(bsOf(today).year - ago, today)),

    calanderEvents: ({ currentPage, pageSize, searchQuery, academicYearId }, context) => {
      const found = events(context).filter(
        (one) => matches(searchQuery, one.title) && (!academicYearId || one.academicYearId === academicYearId),
      );
      return eventPage(found, currentPage, pageSize);
    },
    getCalendarEventsByNepaliMonth: ({ nepaliYear, nepaliMonth }, context) => {
      const first = bsDay(nepaliYear, nepaliMonth);
      const last = addDays(first, bsMonthLength(nepaliYear, nepaliMonth) - 1);
      // Two ranges overlap when each begins before the other ends. An event that runs from the
      // last days of one month into the next is thus found in both months.
      return eventPage(events(context).filter((one) => one.startDate <= last && one.endDate >= first));
    },
    eventTypes: () => ({ ...fine(), eventTypes: data.eventTypes }),
    createCalanderEvent: ({ createCalanderEventInput }) => {
      // The id is written after the input and so wins over one that came with it. Counting works
      // as a source of ids because nothing is ever removed from the list.
      const calanderEvent = { ...createCalanderEventInput, eventId: `event-new-${addedEvents.length + 1}` };
      addedEvents.push(calanderEvent);
      return { ...fine('Event created.'), calanderEvent };
    },

    notices: ({ page = 1, limit = 10 }, context) => {
      const all = notices(context);
      // The total is taken before cutting. The 40 seeded notices fill 4 pages of 10, and one added
      // notice makes it 5.
      return {
        data: cut(all, page, limit),
        pagination: { total: all.length, page, limit, totalPages: Math.ceil(all.length / limit) },
      };
    },
    getNotificationWithStatus: ({ date }) => {
      // The moment is first turned into its day in Kathmandu. That day is then read as UTC
      // midnight, so `getUTCDay` gives the right weekday wherever the server stands.
      const day = dayKey(new Date(date));
      const weekday = new Date(day).getUTCDay();
      const updatedAt = data.instant(day, '10:15');
      // Two neighbouring items are picked, and the remainder wraps round the three. Monday (1)
      // gets the items at 1 and 2, Tuesday (2) those at 2 and 0. On Saturday (6) both lists are
      // empty.
      const [first, second] = [0, 1].map((more) => {
        const [title, content, sourceUrl = ''] = news[(weekday + more) % news.length] ?? [];
        return weekday === 6 ? [] : [{ title, content, sourceUrl, updatedAt }];
      });
      return { notifiedNews: first, sentNews: second, notificationStatus: 'sent' };
    },
    getStudentNotification: myNotices,
    getParentNotification: myNotices,
    getFilteredStudentNotices: myNotices,
    getActiveNoticeCategories: () => data.noticeCategories,
    createNotice: ({ createNoticeInput: { description: content, classSectionMap, ...input } }, { now }) => {
      // The map goes from a class to its sections, as JSON in a text.
      // {"class-8":["section-A","section-B"]} becomes two rooms further down, and a missing map
      // becomes none.
      const rooms = Object.entries<string[]>(JSON.parse(classSectionMap || '{}'));
      // Some screens send a category by its name, some by its id.
      const category = data.noticeCategories.find((one) => one.categoryId === input.category)?.name ?? input.category;
      // Put at the front, because the lists show the newest first. The fields after the input
      // replace any of the same name in it.
      addedNotices.unshift({
        ...input,
        content,
        category,
        selectiveClass: rooms.flatMap(([classId, ids]) => ids.map((sectionId) => ({ classId, sectionId }))),
        noticeId: `notice-new-${addedNotices.length + 1}`,
        createdAt: now.toISOString(),
      });
      return fine('It stands on the notice board now.');
    },
  };
}
