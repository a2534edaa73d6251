import { useState } from 'react';
import { createStore, type StateCreator, type StoreApi, useStore } from 'zustand';
import { createPersonal } from '@/data/signIn';
import { useToday } from './clock';
import { formatKathmanduDateKey, kathmanduTodayKey, schoolMoment } from './schoolTime';

type DateStore = {
  /** A moment of the chosen day; none until a day has been chosen. */
  selectedDate: Date | null;
  setSelectedDate: (date: Date) => void;
  /** The day on which the choice was made, such as "2025-06-01". */
  chosenOn: string;
};

const dateStore: StateCreator<DateStore> = (set) => ({
  selectedDate: null,
  chosenOn: '',
  setSelectedDate: (selectedDate) => set({ selectedDate, chosenOn: kathmanduTodayKey() }),
});

/** The chosen day of the attendance registers, both of classes and of the staff. */
export const useAttendanceDateStore = createPersonal(dateStore);
/** The day that a teacher has chosen in the history of their own attendance. */
export const useTeacherAttendanceDateStore = createPersonal(dateStore);

/**
 * The day that a screen shows, such as "2025-06-01", and a function that chooses another one. It is today until somebody chooses, and
 * again from the next midnight in Kathmandu on: otherwise a screen that was left open would show the day before in the morning, and store
 * new marks for it. Screens that are to show the same day give the store that they share.
 */
export function useDay(shared?: StoreApi<DateStore>) {
  const [own] = useState(() => createStore(dateStore));
  const { selectedDate, chosenOn, setSelectedDate } = useStore(shared ?? own);
  const today = useToday();
  const day = (chosenOn === today && formatKathmanduDateKey(selectedDate)) || today;
  return [day, (key: string) => setSelectedDate(schoolMoment(key, '12:00:00'))] as const;
}
