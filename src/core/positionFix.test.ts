/*
 * Runs `positionFix` against a mocked `locate` through three outcomes: no permission, a rough
 * position, and one that stays inexact. Fake timers replace the waiting between readings, and the
 * dialogs are read from `said` and `titles()`.
 */
import * as device from '@/platform/device';
import { locate } from '@/platform/location';
import { agree, onDialog, said, titles } from '@/ui/testing';
import { positionFix } from './positionFix';

jest.mock('@/platform/location', () => ({ locate: jest.fn() }));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  onDialog();
});

test('without the permission the person reads the message of the screen, or nothing if that is empty', async () => {
  jest.mocked(locate).mockResolvedValue(null);
  // The empty text gives no dialog and `undefined` brings in the default one, so three calls leave
  // two messages.
  for (const refused of ['', 'To mark the attendance.', undefined]) expect(await positionFix({ refused })).toBeNull();
  expect(said).toEqual([
    'Permission Denied: To mark the attendance.',
    'Permission Denied: Location permission is required.',
  ]);
});

test('a rough position does not count: the person is led to the settings', async () => {
  jest.mocked(locate).mockResolvedValue('rough');
  onDialog(agree);
  const settings = jest.spyOn(device, 'openSettings');
  expect(await positionFix({ refused: '' })).toBeUndefined();
  expect([titles(), settings.mock.calls.length]).toEqual([['Precise location needed'], 1]);
});

test('reads the position again while it is not exact, as often as it may', async () => {
  jest.mocked(locate).mockResolvedValue({ latitude: 27.7, longitude: 85.3, accuracy: 400 } as GeolocationCoordinates);
  for (const [fixes, taken] of [
    [1, 1],
    [undefined, 3],
  ]) {
    jest.mocked(locate).mockClear();
    const fix = positionFix({ fixes });
    // The fix isn't awaited before this, since its pauses end only when the fake clock moves.
    // Three readings need two pauses of a second, so five seconds are enough, and a fourth reading
    // would show up in the count.
    await jest.advanceTimersByTimeAsync(5_000);
    expect(await fix).toEqual({ latitude: 27.7, longitude: 85.3, accuracy: 400 });
    expect(locate).toHaveBeenCalledTimes(taken as number);
  }
});
