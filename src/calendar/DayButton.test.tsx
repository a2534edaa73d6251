import { runInThisContext } from 'node:vm';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useAttendanceDateStore, useAttendanceDay } from '@/core/attendanceDates';
import { DayButton } from './DayButton';

// Jest's own `process.env` is a copy that dates never look at.
const setZone = (zone: string) => runInThisContext(`process.env.TZ = '${zone}'`);
const before = Intl.DateTimeFormat().resolvedOptions().timeZone;
afterAll(() => setZone(before));

function Screen() {
  const [day, setDay] = useAttendanceDay();
  return <DayButton day={day} onDay={setDay} title="Select Date" english="full" />;
}
const shown = () => screen.getByLabelText(/^Select Date/).props.accessibilityLabel;

test.each(['Asia/Kathmandu', 'Pacific/Honolulu', 'Pacific/Auckland'])(
  'the chosen day is the same day in %s, until the school has another one',
  async (zone) => {
    setZone(zone);
    useAttendanceDateStore.setState({ selectedDate: null });
    // 23:50 in Kathmandu
    jest.useFakeTimers({ now: new Date('2025-06-02T18:05:00Z') });
    await render(
      <SafeAreaProvider
        initialMetrics={{
          frame: { x: 0, y: 0, width: 360, height: 800 },
          insets: { top: 0, right: 0, bottom: 0, left: 0 },
        }}
      >
        <Screen />
      </SafeAreaProvider>,
    );
    expect(shown()).toBe('Select Date, Jestha 19, 2082');
    screen.getByText('Monday, June 2, 2025');
    await fireEvent.press(screen.getByLabelText(/^Select Date/));
    await fireEvent.press(screen.getByLabelText('1 जेष्ठ 2082'));
    await fireEvent.press(screen.getByLabelText('Confirm'));
    expect(shown()).toBe('Select Date, Jestha 1, 2082');
    screen.getByText('Thursday, May 15, 2025');

    await act(async () => jest.advanceTimersByTime(11 * 60_000));
    expect(shown()).toBe('Select Date, Jestha 20, 2082');
  },
);
