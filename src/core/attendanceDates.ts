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

const dateStore = () =>
  createPersonal<DateStore>((set) => ({
    selectedDate: null,
    chosenOn: '',
    setSelectedDate: (selectedDate) => set({ selectedDate, chosenOn: kathmanduTodayKey() }),
  }));

/** The chosen day of the attendance registers, both of classes and of the staff. */
export const useAttendanceDateStore = dateStore();
/** The day that a teacher has chosen in the history of their own attendance. */
export const useTeacherAttendanceDateStore = dateStore();

/**
 * The day of the attendance registers, such as "2025-06-01", and a function that chooses another one. A choice ends at midnight in
 * Kathmandu: otherwise a register that was left open would store the next morning's marks for the day before.
 */
export function useAttendanceDay() {
  const today = useToday();
  const { selectedDate, chosenOn, setSelectedDate } = useAttendanceDateStore();
  const day = (chosenOn === today && formatKathmanduDateKey(selectedDate)) || today;
  return [day, (key: string) => setSelectedDate(schoolMoment(key, '12:00:00'))] as const;
}
