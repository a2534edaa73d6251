/*
 * Shows a sheet in which a student's home is set, and saves it. A measured position, typed text
 * and a dropped pin all end up in one pair of texts, which `readPoint` turns into the point that
 * the map shows and `save` sends. Until the first change, the texts come from the props or else
 * from the server. Saving checks the point, asks the server again for a recorded home, has a
 * replacement confirmed and then sends. Since the person can leave during each wait, `isHere` is
 * read again afterwards.
 */
import { useApolloClient } from '@apollo/client/react';
import Crosshair from 'lucide-react-native/icons/crosshair';
import MapPin from 'lucide-react-native/icons/map-pin';
import { View } from 'react-native';
import { useForm } from '@/core/form';
import { positionFix } from '@/core/positionFix';
import { explain, useQuestion, Waiting } from '@/data/ask';
import { useSend } from '@/data/send';
import { signInNumber, stands } from '@/data/signIn';
import { locationOn } from '@/platform/location';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { confirm, tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { Field } from '@/ui/Field';
import { appColors, ScreenColors } from '@/ui/palette';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { useIsHere } from '@/ui/useIsHere';
import { Words } from '@/ui/Words';
import { GET_STUDENT_LOCATION, UPDATE_STUDENT_COORDINATES } from './documents';
import { PinMap } from './PinMap';
import { type Point, readPoint, type Written, writeMeasured } from './point';

type EditorProps = {
  studentId: string;
  name: string;
  /** The student's home, if the screen knows it already. Otherwise the editor shows the one that the server sends. */
  latitude?: number | string | null;
  longitude?: number | string | null;
  onClose: () => void;
  onSaved?: (latitude: number, longitude: number) => void;
};

/** Sets where a student lives: by the phone's position, by two numbers, or by a pin on a map. */
export const StudentLocationEditor = ({ open, ...editor }: EditorProps & { open: boolean }) =>
  // The key gives each student an editor of their own, so that nothing is carried over to the next one.
  open ? (
    <ScreenColors value={appColors}>
      <Editor key={editor.studentId} {...editor} />
    </ScreenColors>
  ) : null;

function Editor({ studentId, name, latitude, longitude, onClose, onSaved }: EditorProps) {
  // After the first change, `own` holds both numbers. A typed latitude beside the server's longitude would be a wrong place.
  const { form, change, begin, deliver } = useForm(undefined, { own: undefined as Written | undefined });
  const client = useApolloClient();
  // Shared by the first load and the check before saving. With `no-cache` Apollo asks the server
  // each time, so that check can't be answered with an old result.
  const question = { query: GET_STUDENT_LOCATION, variables: { studentId }, fetchPolicy: 'no-cache' } as const;
  const saved = useQuestion({ ...question, skip: !studentId, whole: true, orNull: true });
  const stored = saved.data?.studentLocation;
  const { own } = form;
  const setOwn = (next: Written) => change({ own: next });
  // `??` lets a coordinate of 0 through, which `||` would turn into an empty field. Once `own` is
  // set, a late answer from the server no longer changes the fields.
  const written = own ?? {
    latitude: String(latitude ?? stored?.latitude ?? ''),
    longitude: String(longitude ?? stored?.longitude ?? ''),
  };
  const point = readPoint(written);
  const isHere = useIsHere();

  // A failure leaves the fields as they were, so the coordinates can still be typed.
  async function locate() {
    const say = (title: string, text: string) => isHere.current && void tell(title, text);
    try {
      if (!(await locationOn()))
        return say('Location is turned off', 'Turn on device location services, then try again.');
      const fix = await positionFix({ refused: '', fixes: 1 });
      if (!isHere.current) return;
      // Null means that the permission is missing. Any other empty result passes without a
      // message.
      if (fix) setOwn(writeMeasured(fix));
      else if (fix === null)
        say('Location permission needed', 'Allow foreground location access, or enter the coordinates manually.');
    } catch {
      say('Location unavailable', 'Could not get a reliable GPS position. Retry or enter the coordinates manually.');
    }
  }

  const [send] = useSend(UPDATE_STUDENT_COORDINATES, {
    done: ['Location saved', `${name}'s home location was updated.`],
    refused: FAILED,
  });
  /** Whether a home is recorded already; undefined when the server doesn't answer. */
  async function isRecorded() {
    // Both numbers are needed to skip the request. With one of them, the server's answer fills in
    // the other, as it does in the fields.
    if (latitude != null && longitude != null) return true;
    // Noted before the request, so that a failure is reported only if this sign-in still stands
    // when the answer comes.
    const owner = signInNumber();
    // Ask the server again: somebody else may have set the home since the editor was opened.
    const { data, error } = await client.query({ ...question, context: { whole: true, orNull: true } });
    if (data) {
      const known = data.studentLocation;
      return (latitude ?? known?.latitude) != null && (longitude ?? known?.longitude) != null;
    }
    if (stands(owner)) tell(FAILED[0], explain(error, FAILED[1]));
  }
  // Works with the point from the moment of the press. Changes made to the fields during the waits
  // are not part of this save.
  async function save() {
    if (!point)
      return void tell(
        'Invalid coordinates',
        'Latitude must be between -90 and 90 and longitude between -180 and 180.',
      );
    if (!studentId) return void tell(...FAILED);
    const recorded = await isRecorded();
    // Undefined is not the same as false here: without an answer a home might be overwritten
    // unasked, so the save stops. `isRecorded` has dealt with the message.
    if (recorded === undefined) return;
    const warning = `A location is already recorded for ${name}.`;
    // Somebody who has left gets no question about a student who is no longer on the screen.
    const asks = recorded && isHere.current;
    if (asks && !(await confirm('Replace saved location?', warning, 'Replace', { destructive: true }))) return;
    // When the sending fails, the editor stays open with its texts for another try.
    if (!(await deliver(send({ input: { studentId, ...point } }, { begin })))) return;
    // Runs even if the person has moved on, because the home was saved all the same.
    onSaved?.(point.latitude, point.longitude);
    // `onClose` would close the editor of the next student, if that one is open by now.
    if (isHere.current) onClose();
  }

  // Copies both texts on each change, so the first typed character also fixes the other field.
  // Typing "27.1" before the server has answered gives "27.1" and an empty longitude.
  const field = (label: string, axis: keyof Point) => (
    <View style={{ flex: 1 }}>
      <Field
        label={label}
        value={written[axis]}
        onChangeText={(text) => setOwn({ ...written, [axis]: text })}
        keyboardType="numeric"
        autoCorrect={false}
      />
    </View>
  );
  return (
    <Sheet
      open
      onClose={onClose}
      title="Home location"
      subtitle={name}
      closeLabel="Close location editor"
      fixed
      height={0.94}
    >
      <SheetPage footer={<Button label="Save home location" busyLabel="Saving…" onPress={save} />}>
        <Button
          label="Use current location"
          busyLabel="Getting GPS…"
          icon={Crosshair}
          look="outlined"
          onPress={locate}
        />
        <Line gap="md">
          {field('Latitude', 'latitude')}
          {field('Longitude', 'longitude')}
        </Line>
        {saved.failed && !own && !point ? (
          <FailureLine text="The saved location could not be loaded." onRetry={saved.refetch} />
        ) : null}
        {point ? (
          <PinMap point={point} onMove={(moved) => setOwn(writeMeasured(moved))} />
        ) : (
          <NoMap isLoading={saved.loading && !own} />
        )}
        <Words size="sm" quiet>
          This location is saved voluntarily for authorized school visits and navigation. Background tracking is not
          used.
        </Words>
      </SheetPage>
    </Sheet>
  );
}

/**
 * A title and a text, in the order in which `tell` takes them.
 */
const FAILED: [string, string] = ['Unable to save', 'Check your connection and try again.'];

/**
 * Takes the map's place while the two texts don't make a valid point. The editor stops showing it
 * as loading after the first change, when the server's answer no longer matters for the fields.
 */
const NoMap = ({ isLoading }: { isLoading: boolean }) => (
  <View
    style={{
      height: 180,
      alignItems: 'center',
      justifyContent: 'center',
      gap: Spacing.sm,
      padding: Spacing.base,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: Colors.textTertiary,
      borderRadius: Radius.lg,
    }}
  >
    {isLoading ? (
      <Waiting />
    ) : (
      <>
        <MapPin size={28} color={Colors.textSecondary} />
        <Words quiet centred>
          Capture GPS or enter both coordinates to show the draggable map pin.
        </Words>
      </>
    )}
  </View>
);
