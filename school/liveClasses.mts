// Live classes, which belong to lessons. `joinLiveClassSession` gives each person a link of their own; a session's `meetingUrl`
// is for the host.
import { ownStudents } from './accounts.mts';
import type { Lesson } from './data.mts';
import { addDays, chance, instant, isSchoolDay, lessons, weekday } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { fine, refused } from './kit.mts';

/** The next `count` school days after a day, or before it. */
function schoolDays(from: string, count: number, step: 1 | -1) {
  // The day itself is not included. With a step of -1 the result begins with the latest past day.
  // The loop ends only when enough open days are found, so the calendar must have some in that
  // direction.
  const days: string[] = [];
  for (let day = addDays(from, step); days.length < count; day = addDays(day, step))
    if (isSchoolDay(day)) days.push(day);
  return days;
}
/** The day whose classes can be held: today, or the next one on which the school is open. */
const current = (today: string) => schoolDays(addDays(today, -1), 1, 1)[0] ?? today;
/**
 * The hour on a 24-hour clock: "01:30 PM" gives 1 + 12 = 13, while "12:15 PM" stays 12 and "09:00
 * AM" stays 9.
 */
const clock = (time = '') => (/PM$/.test(time) && !time.startsWith('12') ? 12 : 0) + Number(time.slice(0, 2));
/**
 * Puts the hour, filled up to two digits, before the minutes of the text, so "01:30 PM" becomes
 * "13:30" on that day.
 */
const at = (day: string, time = '') => instant(day, `${String(clock(time)).padStart(2, '0')}${time.slice(2, 5)}`);
/** The order of the lists: running classes come first, then planned ones, then past ones. */
const ORDER = ['live', 'scheduled', 'completed', 'cancelled'];

/**
 * What has really happened to a session, as opposed to what is worked out for it. `people` holds
 * ids, so somebody who joins twice counts once.
 */
type Held = { status?: string; startedAt?: string; endedAt?: string; people: Set<string> };

export function liveClasses(): Answers {
  // By session id. Sessions themselves are not stored but rebuilt for each question, so anything
  // that must last has to be put in here with `keep`.
  const held = new Map<string, Held>();

  // `today` is the day that `current` gives, which on a holiday is the next open day, not the date
  // of the question.
  function session(lesson: Lesson, day: string, today: string) {
    // Made from day, room and period, so a rebuilt session has the same id and finds its entry in
    // `held` again.
    const liveClassSessionId = ['live', day, lesson.classId, lesson.sectionId, lesson.periodId].join('-');
    const { status, people, ...times } = held.get(liveClassSessionId) ?? {};
    const past = day < today;
    const luck = chance(liveClassSessionId, 20);
    // The status for a session that nobody has touched. A past one is completed, or cancelled if
    // `luck` is 0. On the current day the first period of class-9 is already live, and all others
    // are scheduled.
    const planned = past
      ? luck
        ? 'completed'
        : 'cancelled'
      : day === today && lesson.classId === 'class-9' && lesson.periodId.endsWith('-1')
        ? 'live'
        : 'scheduled';
    // The order of the spreads matters: the null times come first so that kept ones replace them.
    // A kept status wins over the planned one. Once there is an entry in `held`, its number of
    // people is the count, even if that is 0.
    return {
      ...lesson,
      startedAt: null,
      endedAt: null,
      ...times,
      day,
      liveClassSessionId,
      title: `${lesson.subjectName}: ${luck % 4 ? 'questions and answers' : 'what comes in the terminal examination, and how to prepare for it'}`,
      description: null,
      scheduledStartTime: at(day, lesson.startTime),
      scheduledEndTime: at(day, lesson.endTime),
      meetingProvider: 'Meet',
      meetingUrl: `https://meet.example.org/host/${liveClassSessionId}`,
      meetingId: liveClassSessionId,
      passcode: String(1000 + luck),
      recordingUrl: past && luck > 9 ? `https://meet.example.org/recordings/${liveClassSessionId}` : null,
      status: status ?? planned,
      participantCount: people?.size ?? (planned === 'completed' ? 20 + luck : null),
    };
  }
  /** The first and the sixth lesson of each room, so that every teacher has two a day. */
  function all({ today }: Context) {
    // Five days in all: the current one, the next two and the last two.
    const now = current(today);
    // The sort by status is stable, so within one status the days keep this order, with the
    // nearest past day before the one further back. Only periods ending in -1 or -6 that are
    // taught on that weekday become sessions.
    return [now, ...schoolDays(now, 2, 1), ...schoolDays(now, 2, -1)]
      .flatMap((day) =>
        lessons
          .filter((one) => /-[16]$/.test(one.periodId) && one.days.includes(weekday(day)))
          .map((one) => session(one, day, now)),
      )
      .sort((a, b) => ORDER.indexOf(a.status) - ORDER.indexOf(b.status));
  }
  function mine(context: Context) {
    const { me } = context;
    const own = ownStudents(me);
    // Students and parents get the classes of their rooms, teachers those they give themselves,
    // and other roles get all.
    return all(context).filter((one) =>
      own
        ? own.some((each) => each.classId === one.classId && each.sectionId === one.sectionId)
        : me?.role !== 'Teacher' || one.teacherId === me.id,
    );
  }
  // `total` counts all sessions, also those beyond the limit.
  const listed = (sessions: ReturnType<typeof all>, limit = 100) => ({
    ...fine(),
    total: sessions.length,
    sessions: sessions.slice(0, limit),
  });
  // Searches only what the person may see, so the id of a foreign class is treated like one that
  // does not exist.
  const find = (id: string, context: Context) => mine(context).find((one) => one.liveClassSessionId === id);
  // Merges a change into the entry, making one if needed, and returns its set of people. The new
  // entry holds the same Set, so the caller can add to it directly and the addition is stored.
  function keep(id: string, change: Partial<Held>) {
    const before = held.get(id) ?? { people: new Set<string>() };
    held.set(id, { ...before, ...change });
    return before.people;
  }
  /** Makes the answer that moves a teacher's own class from one status to the next. */
  const move =
    (from: string, status: string, time: 'startedAt' | 'endedAt'): Answers[string] =>
    ({ liveClassSessionId: id }, context) => {
      // The checks go from person to status to day, and the first that fails gives the message. A
      // class of a coming day is scheduled too, so the status alone would let it start early; the
      // check of the day prevents this.
      const one = find(id, context);
      if (context.me?.role !== 'Teacher' || !one) return refused('This is a class of somebody else.');
      if (one.status !== from) return refused(`This class is ${one.status}.`);
      if (one.day > current(context.today)) return refused('A class can be started on its day only.');
      keep(id, { status, [time]: context.now.toISOString() });
      // Looks the session up again, as `one` was built before the change and still has the old
      // status.
      return { ...fine(), session: find(id, context) };
    };

  return {
    myLiveClasses: ({ filters }, context) => listed(mine(context), filters?.limit),
    liveClassLedger: ({ filters }, context) =>
      ['Principal', 'Admin'].includes(context.me?.role ?? '')
        ? listed(all(context), filters?.limit)
        : refused('Only the office sees the classes of everybody.'),
    startLiveClassSession: move('scheduled', 'live', 'startedAt'),
    endLiveClassSession: move('live', 'completed', 'endedAt'),
    joinLiveClassSession: ({ input }, context) => {
      const { me } = context;
      const one = find(input.liveClassSessionId, context);
      if (!me || !one) return refused('There is no such class.');
      // Everybody may enter a live class. A scheduled one is open to teachers only, so they can be
      // there before the others.
      if (one.status !== 'live' && (one.status !== 'scheduled' || me.role !== 'Teacher'))
        return refused(one.status === 'scheduled' ? 'The class has not begun yet.' : 'The class is over.');
      // The empty change serves to get the set of people, and makes an entry if there is none.
      // Teachers are not counted as participants.
      if (me.role !== 'Teacher') keep(one.liveClassSessionId, {}).add(me.id);
      const meetingUrl = `https://meet.example.org/join/${one.liveClassSessionId}?as=${me.id}`;
      // Built after the person has been added, so the count in the answer includes them.
      return { ...fine(), meetingUrl, session: find(one.liveClassSessionId, context) };
    },
  };
}
