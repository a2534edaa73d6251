/*
 * Lets a parent choose the child that other screens read from the shared store. The selector loads
 * the children, and an effect brings the store into line with the list: it clears the choice while
 * the list is empty and takes an only child by itself. With several children, a press on the row
 * opens a sheet, and the child picked there goes into the store, which draws the row anew. The
 * sheet and the drawing of a child keep no state of their own, so they can be used with another
 * list and another `onPick`.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleUser from 'lucide-react-native/icons/circle-user';
import User from 'lucide-react-native/icons/user';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Column } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Photo } from '@/ui/Photo';
import { Press } from '@/ui/Press';
import { RoomFor } from '@/ui/RoomFor';
import { Sheet } from '@/ui/Sheet';
import { FlatList } from '@/ui/scrolling';
import { firstText, initials, joinParts } from '@/ui/text';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useChildren } from './children';
import { type SelectedStudent, useParentStudentStore } from './parentStudent';

const BLUE = { ink: Tones.blue.icon, wash: Colors.infoLight };
/**
 * One array for every render, because the effect below depends on `children`. A new `[]` each time
 * would count as a change and run the effect after every render without a list.
 */
const NO_CHILDREN: SelectedStudent[] = [];

/**
 * Shows at the top of a parent's screens which child they are about, and lets the parent choose another one. `onPick` is called only when
 * the parent chooses, and not when the app takes an only child.
 */
export function StudentSelector({ onPick }: { onPick?: (child: SelectedStudent) => void }) {
  const { selectedStudent: selected, setSelectedStudent, clearSelectedStudent } = useParentStudentStore();
  // `children` is undefined while the list loads or when it could not be loaded, so both cases
  // look like an empty list from here on. `data` and `failed` tell them apart.
  const { children = NO_CHILDREN, data, failed, refetch } = useChildren({ fetchPolicy: 'network-only' });
  const [open, setOpen] = useState(false);

  // An empty list clears the choice, also during the first load, so a child chosen earlier doesn't
  // outlast the opening of this selector when there are several. An only child replaces whatever
  // is held: with "9" in the store and only "1" in the list, "1" is taken. Comparing the ids first
  // avoids writing the same child again. With two or more children nothing is written, so a
  // refresh keeps the choice.
  useEffect(() => {
    const [first, second] = children;
    if (!first) clearSelectedStudent();
    else if (!second && first.studentId !== selected?.studentId) setSelectedStudent(first);
  }, [children, selected?.studentId, setSelectedStudent, clearSelectedStudent]);

  const title = (
    <Words size="sm" strong quiet>
      Select Student
    </Words>
  );
  // Three cases end here: the list failed, it arrived empty, or it is still on its way. Failure is
  // asked first, and only an answer with `data` may say that no students are linked.
  if (!children.length)
    return (
      <View style={block}>
        <RoomFor
          what={
            <View style={{ gap: block.gap }}>
              {title}
              <View style={row} />
            </View>
          }
        >
          {failed ? (
            <FailureLine text="Error loading students." onRetry={refetch} />
          ) : (
            <IconWords icon={data ? CircleUser : Spinner} quiet aria-live="polite">
              {data ? 'No students linked to your account.' : 'Loading students...'}
            </IconWords>
          )}
        </RoomFor>
      </View>
    );

  // The entry in the newest list wins over the stored copy, so a changed class, roll number or
  // photo shows up after a refresh. The stored child is used when the list doesn't have its id.
  const shown = children.find((child) => child.studentId === selected?.studentId) ?? selected;
  return (
    <View style={block}>
      {title}
      <Press
        role="button"
        aria-label={selected ? `Student: ${firstText(selected.studentName, 'Selected student')}` : 'Choose a student'}
        onPress={() => setOpen(true)}
        style={({ pressed }) => ({ ...row, opacity: pressed ? 0.7 : 1 })}
      >
        {selected && shown ? (
          <Child
            child={shown}
            name={firstText(selected.studentName, 'Selected student')}
            line="Tap to change student"
          />
        ) : (
          <>
            <Photo initials="" color={BLUE.ink} background={BLUE.wash} size={38}>
              <User size={20} color={BLUE.ink} />
            </Photo>
            <Words size="md" strong style={{ flex: 1 }}>
              Choose a student
            </Words>
          </>
        )}
        <ChevronDown size={20} color={Colors.textSecondary} />
      </Press>
      <ChildSheet
        open={open}
        onClose={() => setOpen(false)}
        subtitle="Pick the child you want to view."
        items={children}
        chosen={selected?.studentId}
        onPick={(child) => {
          // The store is written first, so `onPick` already finds the new child there.
          setSelectedStudent(child);
          onPick?.(child);
        }}
      />
    </View>
  );
}

/**
 * The caller owns both the open state and the choice; the sheet only reports a press.
 */
type ChildSheetProps = {
  open: boolean;
  onClose: () => void;
  subtitle: string;
  items: readonly SelectedStudent[];
  /** The id of the chosen child. */
  chosen: string | null | undefined;
  onPick: (child: SelectedStudent) => void;
};

/** The children of a parent to choose from. */
export const ChildSheet = ({ open, onClose, subtitle, items, chosen, onPick }: ChildSheetProps) => (
  <Sheet open={open} onClose={onClose} title="Select Student" subtitle={subtitle} height={0.72}>
    <FlatList
      data={items}
      keyExtractor={({ studentId }) => studentId ?? ''}
      contentContainerStyle={{ gap: Spacing.sm, paddingHorizontal: Spacing.base }}
      renderItem={({ item }) => (
        <Option
          child={item}
          chosen={item.studentId === chosen}
          onPress={() => {
            // A press reports the child and then closes the sheet, even if that child was chosen
            // already.
            onPick(item);
            onClose();
          }}
        />
      )}
    />
  </Sheet>
);

/**
 * One child in the sheet, as a radio button. A child without a name is listed by its id, so that
 * the row still says which one it is.
 */
function Option({ child, chosen, onPress }: { child: SelectedStudent; chosen: boolean; onPress: () => void }) {
  return (
    <Press
      role="radio"
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => ({
        ...row,
        ...(chosen && { borderColor: BLUE.ink, backgroundColor: BLUE.wash }),
        opacity: pressed ? 0.7 : 1,
      })}
    >
      <Child child={child} name={firstText(child.studentName, child.studentId)} line="Student details unavailable" />
      {chosen ? <CircleCheck size={20} color={BLUE.ink} /> : <ChevronRight size={20} color={Colors.textSecondary} />}
    </Press>
  );
}

/** The photo, name and class of a child, inside a `Line`. `line` is shown when class and roll number are unknown. */
export function Child({ child, name, line }: { child: SelectedStudent; name: string; line: string }) {
  const { studentName, studentClass, studentSection, studentRollNumber: roll } = child;
  // Empty parts are left out together with their separators. Class "5", section "A" and roll "12"
  // give "5 - A | Roll 12", and without the section "5 | Roll 12". The check of `roll` keeps a
  // lone "Roll" from appearing, and if all three are empty, `line` is shown.
  const details = joinParts([joinParts([studentClass, studentSection], ' - '), roll && `Roll ${roll}`], ' | ');
  return (
    <>
      <Photo
        uri={firstText(child.studentPhotoUrl, child.studentPhotoPath)}
        initials={initials(studentName, { fallback: 'ST' })}
        color={BLUE.ink}
        background={BLUE.wash}
        size={38}
      />
      <Column gap={0}>
        <Words size="md" strong lines={2}>
          {name}
        </Words>
        <Words size="sm" quiet lines={1}>
          {details || line}
        </Words>
      </Column>
    </>
  );
}

const block = {
  gap: Spacing.sm,
  padding: Spacing.base,
  borderBottomWidth: 1,
  borderColor: Colors.border,
  backgroundColor: Colors.surface,
} as const;

/**
 * Shared by the button, the options in the sheet and the empty row that stands in for the button.
 * The border is there in every state, so a chosen option changes its colour but not its size.
 */
const row = {
  minHeight: 58,
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.md,
  paddingHorizontal: Spacing.md,
  paddingVertical: Spacing.sm,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;
