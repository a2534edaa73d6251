import { useState } from 'react';
import { localNoon } from '@/calendar/months';
import { shortDay } from '@/calendar/written';
import { schoolMoment } from '@/core/schoolTime';
import { useNoticeCategories } from './useNotices';

const instantAt = (day: string, time: string) => schoolMoment(day, time).toISOString();

/** The variables for a period, from the beginning of its first day to the end of its last. */
export const period = (from: string, to: string) => ({
  ...(from && { startDate: instantAt(from, '00:00:00.000') }),
  ...(to && { endDate: instantAt(to, '23:59:59.999') }),
});

/** Writes a day on its button. */
export const writeDay = (day: string) => shortDay(localNoon(day));

const ALL = { value: '', label: '' as string | null };

/** The days and the category by which a list of notices is filtered, and the variables for the server. */
export function useNoticeFilters(all: string) {
  const [from, setFrom] = useState('');
  const [to, setTo] = useState('');
  const [category, setCategory] = useState(ALL);
  const { categories: _, ...choices } = useNoticeCategories();
  const clearDays = () => {
    setFrom('');
    setTo('');
  };
  return {
    from: { day: from, onDay: setFrom, optional: true },
    to: { day: to, onDay: setTo, optional: true },
    hasDays: !!(from || to),
    clearDays,
    isSet: !!(from || to || category.value),
    clear() {
      clearDays();
      setCategory(ALL);
    },
    category: {
      ...choices,
      items: [{ value: '', label: all }, ...choices.items],
      value: category.value,
      onSelect: (id: string) => setCategory(choices.items.find(({ value }) => value === id) ?? ALL),
    },
    variables: {
      ...period(from, to),
      ...(category.label && { category: category.label }),
    },
  };
}
export type NoticeFilters = ReturnType<typeof useNoticeFilters>;
