const WEEKDAYS = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY'];

/** "Class 5"; some schools have the word in the name itself. */
export const classTitle = (name: string) => (/^class\b/i.test(name) ? name : `Class ${name}`);

/** The weekday of a "YYYY-MM-DD" as routines write it. */
export const weekdayOf = (day: string) => WEEKDAYS[new Date(day).getUTCDay()] ?? '';

type Routine<Period> = { periods?: readonly Period[] | null } | null | undefined;
type Days = { days?: readonly string[] | null };

/** The periods in which something is taught on the weekday, with only that in them, as the school orders them. */
export const todaysPeriods = <Subject extends Days, Period extends { subjects?: readonly Subject[] | null }>(
  routine: Routine<Period & { subjects?: readonly Subject[] | null }>,
  weekday: string,
) =>
  (routine?.periods ?? []).flatMap((period) => {
    const subjects = (period.subjects ?? []).filter(({ days }) => !days?.length || days.includes(weekday));
    return subjects.length ? [{ ...period, subjects }] : [];
  });
