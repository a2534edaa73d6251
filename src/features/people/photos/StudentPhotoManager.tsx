/*
 * Joins the choice of a class, the list of its students and the two ways to a photo. `useRooms`
 * settles the class, which with section and search text forms the roster query, and each student
 * becomes a `PhotoRow`. A photo comes from the file picker or from the camera page that `target`
 * opens, and both ways end in `save`, whose `busy` goes back to all rows.
 */
import { useCameraPermissions } from 'expo-camera';
import CameraOff from 'lucide-react-native/icons/camera-off';
import Images from 'lucide-react-native/icons/images';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useState } from 'react';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useAuth } from '@/core/auth';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { RefreshedAbove } from '@/platform/RefreshControl';
import { IconButton } from '@/ui/Button';
import { CameraPage } from '@/ui/CameraPage';
import { Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { useScreenColors } from '@/ui/palette';
import { useRefresh } from '@/ui/ReloadControl';
import { SearchField } from '@/ui/SearchField';
import { latinDigits } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_STUDENT_PHOTO_ROSTER } from '../documents';
import { PhotoRow } from './PhotoRow';
import { pickImage } from './picture';
import { useRooms } from './useRooms';
import { nameOf, type Student, useStudentPhoto } from './useStudentPhoto';

/** Lists the students of a class, shows who has no photo, and takes photos with the camera or from a file. */
export function StudentPhotoManager() {
  // Every other role, and a user whose details are absent, counts as staff here, both for the
  // colours and for which classes `useRooms` asks for.
  const isTeacher = useAuth().userDetails?.role === 'Teacher';
  const colors = isTeacher ? 'Teacher' : 'Staff';
  const { primary } = useScreenColors();
  // An empty `classId` means that nobody has chosen yet, and `useRooms` then falls back to the
  // first class. An empty `sectionId` means all sections.
  const [room, setRoom] = useState({ classId: '', sectionId: '' });
  const [typed, type] = useState('');
  const { classes, classId, sections } = useRooms(isTeacher, room.classId);
  // Trimming keeps a space typed at either end from changing the variables of the query.
  const searchQuery = latinDigits(typed).trim();
  // Spreading an empty string adds nothing, so unset filters are left out of the input instead of
  // being sent empty. Class 'c1' without a section and with the text 'ram' gives { classId: 'c1',
  // searchQuery: 'ram' }. Until a class is known the query is skipped.
  const roster = useAsk({
    query: GET_STUDENT_PHOTO_ROSTER,
    variables: {
      input: { classId, ...(room.sectionId && { sectionId: room.sectionId }), ...(searchQuery && { searchQuery }) },
    },
    skip: !classId,
    whole: true,
  });
  // Empty also before the first answer, which is why the count in the heading waits for
  // `roster.data` and doesn't show 0 too early.
  const students = roster.data?.getStudentPhotoRoster.students ?? [];

  // Without a class there are no students to load, but the classes may have failed to load, or may be new.
  const reload = classId ? roster.refetch : classes.onRetry;
  const [refresh, refreshing] = useRefresh(reload);

  const { busy, save } = useStudentPhoto();
  const [, askPermission] = useCameraPermissions();
  // The student whom the camera is open for. The whole record is kept, since its name makes the
  // title and `capture` needs it for saving.
  const [target, setTarget] = useState<Student>();
  // Sets `target` only after permission is granted. A request that fails is treated like a refusal
  // and ends in the same message.
  async function openCamera(student: Student) {
    const permission = await askPermission().catch(() => undefined);
    if (permission?.granted) setTarget(student);
    else tell('Camera permission needed', 'Allow camera access to capture student photos.');
  }
  // A missing address is turned into a failure, because `save` takes undefined for a cancelled
  // choice and would end without a word. `save` reports its failures itself and doesn't pass them
  // on, so the camera closes after a failed photo too.
  async function capture(student: Student, uri: string | undefined) {
    const picture = async () => uri ?? Promise.reject(new Error('The camera did not return a photo.'));
    await save(student, picture, ['Could not process photo', 'The camera photo could not be processed.']);
    // Closes the camera only if it is still open for this student, and not for another one by now.
    setTarget((now) => (now === student ? undefined : now));
  }
  // Needs no closing step, as no page of this screen is open meanwhile. When no file is chosen,
  // `pickImage` gives undefined and `save` stops quietly.
  const pickFromGallery = (student: Student) =>
    save(student, pickImage, ['Could not select photo', 'The selected photo could not be processed.']);

  return (
    <RefreshedAbove value>
      <QuickAccessHeader
        title="Student Photos"
        subtitle="Manage student photos"
        role={colors}
        rightAction={<Images color={Colors.textOnPrimary} />}
      />
      <GrowingList
        list={{ ...unpaged(roster, students), loading: roster.loading || classes.isLoading }}
        id={(student) => student.studentId}
        row={(student) => (
          <PhotoRow
            student={student}
            busy={busy}
            onCamera={() => openCamera(student)}
            onFile={() => pickFromGallery(student)}
          />
        )}
        reload={classId ? roster.refetch : null}
        top={
          <>
            <FilterAccordion
              title="Student filters"
              fields={[
                {
                  key: 'class',
                  label: 'Class',
                  placeholder: 'Select class',
                  value: classId,
                  // The section is cleared with the class, since a section of the former class
                  // would otherwise stay in the query.
                  onSelect: (classId) => setRoom({ classId, sectionId: '' }),
                  ...classes,
                },
                {
                  key: 'section',
                  label: 'Section',
                  placeholder: 'All sections',
                  value: room.sectionId,
                  // Stores the class in effect, not `room.classId`, which may still be empty. If
                  // 'c1' is shown only because it comes first, choosing section 's2' gives {
                  // classId: 'c1', sectionId: 's2' } and so fixes the class as well.
                  onSelect: (sectionId) => setRoom({ classId, sectionId }),
                  ...sections,
                  items: [{ label: 'All sections', value: '' }, ...sections.items],
                  isDisabled: !classId,
                  required: false,
                },
              ]}
            />
            <Line>
              <SearchField placeholder="Search students" value={typed} onChange={type} style={{ flex: 1 }} />
              <IconButton
                label="Refresh"
                icon={RefreshCw}
                color={primary}
                disabled={roster.loading || classes.isLoading}
                aria-busy={refreshing}
                onPress={refresh}
                style={{ minWidth: 44, minHeight: 44 }}
              />
            </Line>
            <Line apart>
              <Words heading size="md" bold>
                Students
              </Words>
              {roster.data ? <Words quiet>{students.length}</Words> : null}
            </Line>
          </>
        }
        // If the classes could not be loaded, the field above says so.
        empty={{ icon: CameraOff, text: classes.error ? undefined : 'No students found.' }}
      />
      <CameraPage
        title={target && nameOf(target)}
        onPicture={(uri) => target && capture(target, uri)}
        onClose={() => setTarget(undefined)}
      />
    </RefreshedAbove>
  );
}
