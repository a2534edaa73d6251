/*
 * Lists the report's rooms and assigns the student to the pressed one. A success closes the sheet
 * through deliver. After anything else the hostel's data is loaded again and the server is asked
 * whether the student still has no bed, which decides whether the sheet stays open for another
 * try.
 */
import { View } from 'react-native';
import { useForm } from '@/core/form';
import { amount } from '@/core/money';
import { useSend } from '@/data/send';
import { Button } from '@/ui/Button';
import { EmptyCard } from '@/ui/Card';
import { RecordCard } from '@/ui/RecordCard';
import { Sheet } from '@/ui/Sheet';
import { FlatList } from '@/ui/scrolling';
import { joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { ASSIGN_STUDENT_TO_HOSTEL } from '../documents';
import { bedsIn, type Report } from './HostelReport';
import { useIsIn } from './useIsIn';
import { outcome, type SheetProps } from './words';

type Room = NonNullable<Report['rooms']>[number];

const WORDS = outcome('Assignment updated', 'Hostel Assignment');

/** Gives a student a bed in one of the rooms. */
export function RoomChooser({ student, report, onClose, reload }: SheetProps) {
  // While `assigning` is set no room can be pressed, so a second assignment can't start beside the
  // first.
  const [assign, assigning] = useSend(ASSIGN_STUDENT_TO_HOSTEL, WORDS);
  // There are no fields here; the form is used only for its begin, isOut and deliver.
  const { begin, isOut, deliver } = useForm(undefined, {});
  const isIn = useIsIn();

  async function choose({ id, blockName }: Room) {
    // A room carries the name of its block, but the mutation takes an id. In the report of the
    // tests, "East" leads to "b1".
    const blockId = report?.blocks?.find((one) => one.name === blockName)?.id;
    const input = { blockId, roomId: id ?? '', studentIds: [student.studentId ?? ''] };
    // True while the student has no room, false once there is one, and empty when the report
    // leaves the students out. The last step closes the sheet only on a plain false, so a failed
    // or unclear check keeps it open.
    const unchanged = () => isIn(student.studentId, null);
    if (await deliver(assign({ input }, { unchanged, begin }), onClose)) return;
    reload();
    // Closes the sheet when somebody else has given the student a bed meanwhile.
    if ((await unchanged().catch(() => undefined)) === false) onClose();
  }
  // While isOut is set the sheet's own closing does nothing and Cancel is disabled, so the sheet
  // stays until the answer is in.
  return (
    <Sheet
      open
      title="Assign Room"
      subtitle={student.name ?? ''}
      closeOnBackdrop={false}
      onClose={() => isOut || onClose()}
    >
      <FlatList
        data={report?.rooms ?? []}
        keyExtractor={(room) => room.id ?? ''}
        style={{ flexGrow: 0, flexShrink: 1 }}
        contentContainerStyle={{ gap: Spacing.md, padding: Spacing.base }}
        ListEmptyComponent={<EmptyCard title="No hostel rooms found." />}
        renderItem={({ item: room }) => {
          // A room is green and can be pressed only with more than 0 free beds. The number comes
          // from availableBeds, not from the difference of total and occupied beds.
          const free = amount(room.availableBeds);
          return (
            <RecordCard
              title={room.name ?? ''}
              lines={[joinParts([room.blockName, `${free} beds available`], ' - ')]}
              amount={bedsIn(room)}
              ink={free > 0 ? 'emerald' : 'red'}
              onPress={free > 0 && !assigning ? () => choose(room) : undefined}
            />
          );
        }}
      />
      <View style={{ paddingHorizontal: Spacing.base }}>
        <Button label="Cancel" look="outlined" disabled={isOut} onPress={onClose} />
      </View>
    </Sheet>
  );
}
