/*
 * Lets a teacher record the arrival and the leaving of today once the phone is found close enough
 * to the school. The position of the phone and the place of the school are combined into a
 * distance. That distance, the server's status and the punches stored on the phone decide together
 * which button can be pressed. A punch goes to the server first, then into the state of the screen
 * and last into the phone's storage.
 */
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  GET_SCHOOL_LOCATION,
  GET_TEACHER_TODAY_ATTENDANCE_STATUS,
  MARK_TEACHER_ATTENDANCE_MUTATION,
} from '@/api/teacher';
import { numericDay } from '@/calendar/written';
import { PunchButtons, UntilKnown, useCertainty } from '@/common/day/punch';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { positionFix } from '@/core/positionFix';
import { formatKathmanduDateKey, schoolNow } from '@/core/schoolTime';
import { explain, loaded, useAsk } from '@/data/ask';
import { useSend } from '@/data/send';
import { Button, usePress } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Colors, Deep, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { keepPunch, readPunches } from './ownPunches';

/** How far from the school a teacher may punch in and out, in metres. */
const RADIUS = 500;
/**
 * In metres, so that the distance comes out in the same unit as `RADIUS`.
 */
const EARTH_RADIUS = 6_371_000;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Metres between two places that are given in degrees, by the haversine formula. */
export function calculateDistance(latitude1: number, longitude1: number, latitude2: number, longitude2: number) {
  const from = radians(latitude1);
  const to = radians(latitude2);
  const north = radians(latitude2 - latitude1);
  const east = radians(longitude2 - longitude1);
  // `a` runs from 0 for the same place to 1 for opposite points of the globe. The two cosines
  // shrink the part that goes east, because a degree of longitude gets shorter towards the poles.
  const a = Math.sin(north / 2) ** 2 + Math.cos(from) * Math.cos(to) * Math.sin(east / 2) ** 2;
  // Two places on one meridian that are 0.004 degrees apart come out at about 445 m, and 0.0045
  // degrees at about 500.4 m, which is just outside `RADIUS`.
  return EARTH_RADIUS * 2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a));
}

/** How far the teacher is from the school. Known once both the phone's position and the school's have come, in either order. */
function useDistance() {
  const school = useAsk({ query: GET_SCHOOL_LOCATION, fetchPolicy: 'network-only' });
  const [position, setPosition] = useState<{ latitude: number; longitude: number }>();
  const [lost, setLost] = useState(false);
  // Without a location the list is empty, and both values fall back to NaN. A default of 0 would
  // be a real place on the globe and would yield a distance.
  const [latitude = Number.NaN, longitude = Number.NaN] =
    school.data?.getSchoolLocation.schoolLocation?.map(Number) ?? [];
  // A sum with NaN in it is NaN, so this one test covers both coordinates.
  const isPlaced = Number.isFinite(latitude + longitude);

  // Runs on opening and for "Refresh Location". It also asks again for the school's place if that
  // is missing, but doesn't wait for it, so the phone's position is read meanwhile. The rejection
  // is swallowed here because the component shows `school.failed` on a line of its own.
  const [check, checking] = usePress(async () => {
    if (!isPlaced && !school.loading) void school.refetch().catch(() => {});
    try {
      const fix = await positionFix({ refused: 'Location permission is required to mark attendance', fixes: 1 });
      // Without a fix, the earlier position and `lost` stay as they were.
      if (!fix) return;
      setPosition(fix);
      setLost(false);
    } catch {
      setLost(true);
      tell('Location Error', 'Unable to get your current location. Please check your GPS settings.');
    }
  });
  // The effect event calls the current `check` without being a dependency, so the position is read
  // on mount and not after every render. `void` keeps the promise from being returned to React as
  // a cleanup.
  const begin = useEffectEvent(check);
  useEffect(() => void begin(), []);

  const metres =
    position && isPlaced ? calculateDistance(position.latitude, position.longitude, latitude, longitude) : undefined;
  // The unrounded distance is compared: exactly 500 m is near and 500.4 m is not, although the
  // text rounds both to 500m. An unknown distance is not near.
  const isNear = metres !== undefined && metres <= RADIUS;
  const outcome = () => {
    // Comes first because a position from an earlier reading can still be set when a later one has
    // failed.
    if (lost) return 'Failed to get location. Please try again.';
    if (!position) return '';
    if (metres === undefined) return 'Institution coordinates not available.';
    return isNear
      ? `✓ Location verified (${Math.round(metres)}m from office)`
      : `✗ You are ${Math.round(metres)}m away. You must be within ${RADIUS}m to mark attendance.`;
  };
  // `busy` stays true while a position waits for the school's place. Otherwise the text would say
  // that the coordinates are not available before the answer has come.
  return {
    check,
    busy: checking || (!!position && !isPlaced && school.loading),
    isNear,
    text: outcome(),
    lost,
    school,
  };
}

/**
 * The key changes with the date, so after midnight React mounts a fresh component, and the punches
 * and the position of the day before are dropped.
 */
export const MakeAttendanceScreen = () => (
  <Page gap="lg">
    <TakeTeacherAttendance key={useToday()} />
  </Page>
);

/** Lets a teacher punch in and out for the day, but only near the school. */
export function TakeTeacherAttendance() {
  const today = useToday();
  const { id, schoolId } = useAuth().userDetails ?? {};
  const userId = String(id ?? '');
  const { check, busy: checking, isNear, text, lost, school } = useDistance();
  const asked = useAsk({ query: GET_TEACHER_TODAY_ATTENDANCE_STATUS, fetchPolicy: 'network-only' });
  const { state } = useCertainty(asked);
  const status = asked.data?.getTeacherTodayAttendanceStatus.data;
  const [send, sending] = useSend(MARK_TEACHER_ATTENDANCE_MUTATION);
  /** Which punches of today this phone has stored; undefined until they have been read. */
  const [kept, setKept] = useState<{ in: boolean; out: boolean }>();
  // Only the server knows of a check-in that the teacher has made on the home screen or on another phone.
  const punched = { in: kept?.in || !!status?.checkInTime, out: kept?.out || !!status?.checkOutTime };
  const busy = checking || sending;

  // A failed reading is logged and goes on as undefined, so `kept` still becomes an object with
  // two false values. If it stayed undefined, `isReady` could not become true. The server's times
  // count in `punched` all the same.
  useEffect(() => {
    readPunches({ userId, schoolId, date: today })
      .catch((error) => console.warn('Could not read the punches of today:', error))
      .then((record) => setKept({ in: !!record?.punchInTime, out: !!record?.punchOutTime }));
  }, [userId, schoolId, today]);

  async function punch(leaving: boolean) {
    // One reading of the clock yields both the date and the time, so the two can't fall on
    // different days around midnight.
    const now = schoolNow();
    const date = formatKathmanduDateKey(now);
    const time = { [leaving ? 'punchOutTime' : 'punchInTime']: now.toISOString() };
    const [name, kind] = leaving ? ['Punch Out', 'punch-out'] : ['Punch In', 'punch-in'];
    // Asks the server afresh whether this kind of punch is recorded. `send` gets it twice: as it
    // stands, to learn whether a punch has arrived, and negated, to learn whether the punch is
    // still open.
    async function arrived() {
      const data = await loaded(asked.refetch());
      return !!data.getTeacherTodayAttendanceStatus.data?.[leaving ? 'checkOutTime' : 'checkInTime'];
    }
    const answer = await send(
      { input: { teacherId: userId, date, status: 'present', ...time } },
      {
        words: {
          done: ['Success', `${name} marked successfully!`, 'always'],
          refused: ['Error', `Failed to mark ${kind} attendance. Please try again.`],
        },
        arrived,
        // If the office has recorded this punch meanwhile, its time must not be replaced.
        unchanged: async () => !(await arrived()),
      },
    );
    // Without an answer nothing is noted, so the same button stays on offer.
    if (!answer) return;
    // Flags are only ever added. A punch in turns `{ in: false, out: false }` into `{ in: true,
    // out: false }`, and a later punch out keeps `in`. This precedes the storing, so the buttons
    // don't wait for it.
    setKept((before) => ({ in: before?.in || !leaving, out: before?.out || leaving }));
    // The school has the punch, so it is no failure if the phone can't store it too.
    await keepPunch({ userId, schoolId, date }, time).catch((error) =>
      console.warn('Could not keep the punch:', error),
    );
  }

  // `kept` has to be read first, or a punch that only the phone knows of could be offered a second
  // time. Punching out needs an earlier punch in on top of this.
  const isReady = isNear && !busy && !!kept;
  return (
    <>
      <Words heading size="2xl" bold centred>
        Mark Attendance
      </Words>
      <Words quiet centred>
        {numericDay(today)}
      </Words>
      <Card framed style={{ gap: Spacing.md }}>
        <Words heading size="lg" bold>
          Location Verification
        </Words>
        {busy ? (
          <IconWords icon={Spinner} tint={Colors.primary} aria-live="polite">
            Verifying location...
          </IconWords>
        ) : (
          <Words aria-live="polite" color={isNear && !lost ? Deep.green : Tones.red.icon}>
            {text}
          </Words>
        )}
        {school.failed ? <FailureLine text={explain(school.error)} /> : null}
        <Button label="Refresh Location" icon={RefreshCw} disabled={busy} onPress={check} />
      </Card>
      {punched.in && punched.out ? (
        <Card framed style={{ backgroundColor: Tones.emerald.bg }}>
          <Words strong centred color={Tones.emerald.ink}>
            ✓ Both Punch In and Punch Out marked for today
          </Words>
        </Card>
      ) : state === 'known' ? (
        <PunchButtons
          grey
          labels={['Punch In', 'Punch Out']}
          colors={[Deep.green, Deep.green]}
          allowed={[isReady && !punched.in, isReady && punched.in]}
          busy={false}
          onPunch={punch}
        />
      ) : (
        <UntilKnown state={state} asked={asked} />
      )}
    </>
  );
}
