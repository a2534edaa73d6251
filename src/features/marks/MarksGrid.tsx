import {
  type ComponentRef,
  createContext,
  type ReactElement,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { Animated, View, type ViewStyle } from 'react-native';
import { fullName } from '@/common/words';
import { DraftLine } from '@/data/DraftLine';
import { type Draft, useRowsInSight } from '@/data/register';
import { inBrowser } from '@/platform/browser';
import { scrolledByKeys } from '@/platform/keys';
import { Column, Line } from '@/ui/Card';
import { List } from '@/ui/List';
import { usePageWidth } from '@/ui/pageEnd';
import type { ScrollView } from '@/ui/scrolling';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from './colors';
import { GridInputs, useGridInputs } from './inputs';
import { cellId, type Student } from './students';

type MarkColumn = {
  id: string;
  title: string;
  /** Shown below the title, such as the full mark. */
  text?: string;
  width: number;
  cell: (student: Student) => ReactNode;
};

type MarksGridProps = {
  students: readonly Student[];
  columns: readonly MarkColumn[];
  register: Draft;
  /** Whether the server has marks for these students: for all of them or for some. */
  taken: boolean | 'partly';
  /** Shown above the column titles. It scrolls away with the rows. */
  head?: ReactElement;
  /** The width of the column with the names. If it is given, the grid may be wider than the screen, and scrolls sideways. */
  names?: number;
  /** When this text changes, such as to the id of another evaluation, the list scrolls past a long `head` to the students. */
  begin?: string;
};

const TITLES = 'titles';
type Row = Student | typeof TITLES;
const idOf = (row: Row) => (row === TITLES ? TITLES : row.studentId);
/** The height of the part of the head that stays in sight when the list scrolls to the students. */
const HEAD_IN_SIGHT = 160;

/** The marks of a class: a row for each student, below column titles that stay in sight. */
export function MarksGrid({
  students,
  register,
  taken,
  head,
  begin,
  columns: narrowColumns,
  names: narrowNames,
}: MarksGridProps) {
  const pageWidth = usePageWidth();
  const narrowWidth = narrowColumns.reduce((sum, column) => sum + column.width, 0);
  // In a wide window the columns with marks grow by up to 40 %, and the names get the rest of the room.
  const growth = narrowNames ? Math.min(1.4, Math.max(1, pageWidth / (narrowNames + narrowWidth))) : 1;
  const columns = narrowColumns.map((column) => ({ ...column, width: column.width * growth }));
  const marksWidth = narrowWidth * growth;
  const names = narrowNames && Math.max(narrowNames, pageWidth - marksWidth);
  const rows: Row[] = students.length ? [TITLES, ...students] : [];
  const list = useRowsInSight(register, rows, idOf);
  const [scrolled] = useState(() => new Animated.Value(0));
  const offset = useRef(0);
  const sideways = useRef<ComponentRef<typeof ScrollView>>(null);
  const cells = students.flatMap(({ studentId }) => columns.map(({ id }) => cellId(id, studentId)));
  const inputs = useGridInputs(cells, (cell) => {
    // Scrolls back if the column with the names covers the cell that has got the focus. A browser doesn't do that by itself.
    const before = columns.slice(0, cells.indexOf(cell) % columns.length);
    const left = before.reduce((sum, { width }) => sum + width, 0);
    if (left < offset.current) sideways.current?.scrollTo({ x: left });
  });
  const isThere = students.length > 0;
  useEffect(() => {
    if (begin && isThere) list.current?.scrollToIndex({ index: 0, animated: true, viewOffset: -HEAD_IN_SIGHT });
  }, [begin, isThere, list]);
  useEffect(() => {
    const listener = scrolled.addListener(({ value }) => {
      offset.current = value;
    });
    return () => scrolled.removeListener(listener);
  }, [scrolled]);
  const grid = (
    <List
      ref={list}
      register
      titled
      gap={null}
      rows={rows}
      id={idOf}
      kind={(row) => (row === TITLES ? TITLES : 'student')}
      row={(row, index) =>
        row === TITLES ? (
          <Titles columns={columns} names={names} />
        ) : (
          // The list uses rows again for other students. The key keeps the focus of an input from going over to another student.
          <MarksInputRow key={row.studentId} student={row} columns={columns} names={names} shaded={index % 2 === 0} />
        )
      }
      top={
        <>
          {head}
          {students.length ? (
            <Staying style={{ alignSelf: 'flex-start', paddingHorizontal: Spacing.md }}>
              <DraftLine register={register} taken={taken} none="No marks yet" />
            </Staying>
          ) : null}
        </>
      }
    />
  );
  if (!names) return <GridInputs value={inputs}>{grid}</GridInputs>;
  return (
    <GridInputs value={inputs}>
      <Scrolled value={scrolled}>
        <Animated.ScrollView
          ref={sideways}
          {...scrolledByKeys('Marks')}
          horizontal
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={16}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { x: scrolled } } }], {
            useNativeDriver: !inBrowser,
          })}
          contentContainerStyle={{ width: names + marksWidth }}
        >
          <View style={{ flex: 1 }}>{grid}</View>
        </Animated.ScrollView>
      </Scrolled>
    </GridInputs>
  );
}

/** How far a wide grid has been scrolled sideways. The names are moved by the same distance, so that they stay in place. */
const Scrolled = createContext(new Animated.Value(0));

const ROLL_WIDTH = 34;
const row = { gap: 0, minHeight: 56, paddingHorizontal: Spacing.sm } as const;
const inColumn = (width: number) => ({ width, paddingHorizontal: Spacing.xs });

type RowProps = Pick<MarksGridProps, 'columns' | 'names'>;

const Titles = ({ columns, names }: RowProps) => (
  <Line style={{ ...row, minHeight: 44, backgroundColor: Tones.slate.bg }}>
    <First width={names} ground={Tones.slate.bg}>
      <Line>
        {names ? (
          <Words size="sm" bold quiet style={{ width: ROLL_WIDTH }}>
            Roll
          </Words>
        ) : null}
        <Words size="sm" bold quiet capitals={!names}>
          {names ? 'Name' : 'Student'}
        </Words>
      </Line>
    </First>
    {columns.map(({ id, title, text, width }) => (
      <View key={id} style={inColumn(width)}>
        <Words size="sm" bold quiet capitals={!names} centred lines={2}>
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

/** Keeps its place on the screen while a wide grid is scrolled sideways. */
const Staying = ({ style, children }: { style: ViewStyle; children: ReactNode }) => (
  <Animated.View style={{ ...style, transform: [{ translateX: useContext(Scrolled) }] }}>{children}</Animated.View>
);

function First({ width, ground, children }: { width?: number; ground: string; children: ReactNode }) {
  if (!width) return <Column>{children}</Column>;
  const edge = { marginLeft: -Spacing.sm, paddingLeft: Spacing.sm, paddingRight: Spacing.xs, backgroundColor: ground };
  return (
    <Staying style={{ ...edge, alignSelf: 'stretch', justifyContent: 'center', zIndex: 1, width }}>{children}</Staying>
  );
}

export const MarksInputRow = ({
  student,
  columns,
  names,
  shaded,
}: RowProps & { student: Student; shaded: boolean }) => (
  <Line style={{ ...row, backgroundColor: shaded ? Colors.surfaceAlt : Colors.surface }}>
    <First width={names} ground={shaded ? Colors.surfaceAlt : Colors.surface}>
      <Line>
        <Words strong centred color={TEACHER_GREEN} style={{ minWidth: ROLL_WIDTH }}>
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

/** "07" becomes "7". A roll number that is no number, such as "12A", stays as it is. */
const rollText = ({ rollNumber }: Student) => (rollNumber?.trim() ? Number(rollNumber) || rollNumber : '—');
