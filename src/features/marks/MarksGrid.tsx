import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type ReactElement, type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { fullName } from '@/common/words';
import { Column, Line } from '@/ui/Card';
import { DraftLine } from '@/ui/DraftLine';
import type { Draft } from '@/ui/register';
import { Colors, RoleColors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Student } from './students';

export const GREEN = RoleColors.Teacher.primary;

type MarkColumn = {
  id: string;
  title: string;
  /** Below the title. */
  text?: string;
  width: number;
  cell: (student: Student) => ReactNode;
};

type MarksGridProps = {
  students: readonly Student[];
  columns: readonly MarkColumn[];
  register: Draft;
  /** Whether the server has these marks. */
  taken: boolean | 'partly';
  /** Above the titles; it scrolls away with the rows. */
  head?: ReactElement;
  /** Of the first column, where the grid is wider than the screen and scrolls sideways. */
  names?: number;
  /** Brings the students into sight whenever it has changed, below a long head. */
  begin?: string;
};

const TITLES = 'titles';
type Row = Student | typeof TITLES;
/** How much of the head stays in sight. */
const BEFORE = 160;

/** The marks of a class, a row for each student, under titles that stay in sight. */
export function MarksGrid({ students, columns, register, taken, head, names, begin }: MarksGridProps) {
  const rows: Row[] = students.length ? [TITLES, ...students] : [];
  const list = useRef<FlashListRef<Row>>(null);
  const isThere = students.length > 0;
  useEffect(() => {
    if (begin && isThere) list.current?.scrollToIndex({ index: 0, animated: true, viewOffset: -BEFORE });
  }, [begin, isThere]);
  const grid = (
    <FlashList
      ref={list}
      data={rows}
      keyExtractor={(row) => (row === TITLES ? TITLES : row.studentId)}
      getItemType={(row) => (row === TITLES ? TITLES : 'student')}
      stickyHeaderIndices={students.length ? [0] : undefined}
      renderItem={({ item, index }) =>
        item === TITLES ? (
          <Titles columns={columns} names={names} />
        ) : (
          // A row that is used again for another student must not keep the focus of its input.
          <MarksInputRow key={item.studentId} student={item} columns={columns} names={names} shaded={index % 2 === 0} />
        )
      }
      ListHeaderComponent={
        <>
          {head}
          {students.length ? (
            <View style={{ paddingHorizontal: Spacing.md }}>
              <DraftLine register={register} taken={taken} none="No marks yet" />
            </View>
          ) : null}
        </>
      }
      keyboardShouldPersistTaps="handled"
    />
  );
  if (!names) return grid;
  const width = columns.reduce((sum, column) => sum + column.width, names);
  return (
    <ScrollView horizontal keyboardShouldPersistTaps="handled" contentContainerStyle={{ width }}>
      <View style={{ flex: 1 }}>{grid}</View>
    </ScrollView>
  );
}

const ROLL = 34;
const row = { gap: 0, minHeight: 56, paddingHorizontal: Spacing.sm } as const;
const inColumn = (width: number) => ({ width, paddingHorizontal: Spacing.xs });

type RowProps = Pick<MarksGridProps, 'columns' | 'names'>;

const Titles = ({ columns, names }: RowProps) => (
  <Line style={{ ...row, minHeight: 44, backgroundColor: Tones.slate.bg }}>
    <First width={names}>
      <Line>
        {names ? (
          <Words size="sm" bold quiet capitals style={{ width: ROLL }}>
            Roll
          </Words>
        ) : null}
        <Words size="sm" bold quiet capitals>
          {names ? 'Name' : 'Student'}
        </Words>
      </Line>
    </First>
    {columns.map(({ id, title, text, width }) => (
      <View key={id} style={inColumn(width)}>
        <Words size="sm" bold quiet capitals centred lines={2}>
          {title}
        </Words>
        {text ? (
          <Words size="xs" quiet centred>
            {text}
          </Words>
        ) : null}
      </View>
    ))}
  </Line>
);

const First = ({ width, children }: { width?: number; children: ReactNode }) =>
  width ? <View style={{ width: width - Spacing.sm }}>{children}</View> : <Column>{children}</Column>;

export const MarksInputRow = ({
  student,
  columns,
  names,
  shaded,
}: RowProps & { student: Student; shaded: boolean }) => (
  <Line style={{ ...row, backgroundColor: shaded ? Colors.surfaceAlt : Colors.surface }}>
    <First width={names}>
      <Line>
        <Words strong centred color={GREEN} style={{ minWidth: ROLL }}>
          {rollText(student)}
        </Words>
        <Column>
          <Words strong lines={names ? 1 : 2}>
            {fullName(student)}
          </Words>
        </Column>
      </Line>
    </First>
    {columns.map(({ id, width, cell }) => (
      <View key={id} style={inColumn(width)}>
        {cell(student)}
      </View>
    ))}
  </Line>
);

/** As a number; what is none stands there as it was sent. */
const rollText = ({ rollNumber }: Student) => (rollNumber?.trim() ? Number(rollNumber) || rollNumber : '—');
