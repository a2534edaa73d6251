import { createPersonal } from '@/data/signIn';
import { useToday } from './clock';
import { formatKathmanduDateKey, kathmanduTodayKey, schoolMoment } from './schoolTime';

type DateStore = {
  /** A moment of the chosen day; none until a day has been chosen. */
  selectedDate: Date | null;
  setSelectedDate: (date: Date) => void;
  /** The school's day on which that was. */
  chosenOn: string;
};

const dateStore = () =>
  createPersonal<DateStore>((set) => ({
    selectedDate: null,
    chosenOn: '',
    setSelectedDate: (selectedDate) => set({ selectedDate, chosenOn: kathmanduTodayKey() }),
  }));

/** The day on which the class teacher, the staff's and the principals' attendance work. */
export const useAttendanceDateStore = dateStore();
/** The day of the teachers' own history. */
export const useTeacherAttendanceDateStore = dateStore();

/**
 * The day of the registers that share one, as "2025-06-01", and what chooses another. A choice holds until midnight in Kathmandu: a
 * register that was left open must not take the next morning's marks.
 */
export function useAttendanceDay() {
  const today = useToday();
  const { selectedDate, chosenOn, setSelectedDate } = useAttendanceDateStore();
  const day = (chosenOn === today && formatKathmanduDateKey(selectedDate)) || today;
  return [day, (key: string) => setSelectedDate(schoolMoment(key, '12:00:00'))] as const;
}
