/*
 * Draws a ledger as a growing, sortable list with a toolbar that exports it as a PDF. The chosen
 * order lives in `LedgerList` and is handed to the toolbar, so the screen and the PDF are sorted
 * by the same `compare`. The screen sorts the rows loaded so far, whereas the PDF first loads all
 * of them. The caller supplies the rows, the orders, the cells of the PDF and the look of a
 * student.
 */
import Download from 'lucide-react-native/icons/download';
import { type ComponentProps, type ReactElement, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { schoolName } from '@/common/schoolName';
import { useAuth } from '@/core/auth';
import { useCurrentAcademicYear } from '@/core/years';
import { Outdated } from '@/data/ask';
import type { GrowingList } from '@/data/GrowingList';
import { ListFoot } from '@/data/paged';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { List } from '@/ui/List';
import { useScreenColors } from '@/ui/palette';
import { latinDigits } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { type ResultLedgerPdfRequest, shareResultLedgerPdf } from './shareResultLedgerPdf';
import { inPages } from './students';

/**
 * `key` tells which button is chosen, and `spoken` completes the label "Sort by …" for screen
 * readers.
 */
type Order<Row> = { key: string; label: string; spoken?: string; compare: (one: Row, other: Row) => number };

/**
 * A missing name counts as empty text, so those students come before the named ones.
 */
const byName = (one: { studentName: string | null }, other: { studentName: string | null }) =>
  (one.studentName ?? '').localeCompare(other.studentName ?? '');

/** The ways to sort a ledger: by roll number or by name. Each ledger has its own `rollNumber`, which turns "12A" into a number. */
export const ordersBy = <Row extends { rollNumber: string | null; studentName: string | null }>(
  rollNumber: (text: string) => number,
): readonly Order<Row>[] => {
  // `|| 0` also catches the NaN of a text without a number. A NaN in `compare` would leave the
  // order undefined; as 0, such students come before roll number 1.
  const place = (row: Row) => rollNumber(latinDigits(row.rollNumber ?? '')) || 0;
  // The first entry is the order a ledger opens with. Sorting is stable, so students with equal
  // places stay in the order in which the list delivered them.
  return [
    { key: 'roll', label: 'Roll No', spoken: 'roll number', compare: (one, other) => place(one) - place(other) },
    { key: 'name', label: 'Name', spoken: 'name', compare: byName },
  ];
};

type LedgerListProps<Row> = {
  /** The students of the ledger, as `usePagedList` gives them. */
  list: ComponentProps<typeof GrowingList<Row>>['list'] & { loadAll: () => Promise<Row[] | null> };
  reload: () => Promise<unknown>;
  /**
   * Needs at least one entry, because the first is the initial order.
   */
  orders: readonly Order<Row>[];
  sortTitle: string;
  /** Shown at the top. */
  filters: ReactNode;
  /** The parts of the PDF's subtitle after the academic year, such as "Exam: Finals". */
  about: readonly string[];
  /**
   * `cells` must return its values in the order of `headers`, since nothing but the position links
   * the two.
   */
  pdf: Pick<ResultLedgerPdfRequest, 'title' | 'headers' | 'fileName'> & {
    cells: (row: Row) => ResultLedgerPdfRequest['rows'][number];
  };
  /** Shown when there are no students. */
  empty: ReactElement | null;
  renderStudent: (row: Row, index: number) => ReactElement;
};

/** A teacher's ledger: filters, a button for the PDF, the choice of the order, and the students. */
export function LedgerList<Row extends { studentId: string | null }>({
  list,
  reload,
  orders,
  filters,
  empty,
  renderStudent,
  ...toolbar
}: LedgerListProps<Row>) {
  // `list.rows` is copied below because `sort` works in place and would reorder the list's own
  // array. Sorting runs on each render, so students of a newly loaded page move in between those
  // already shown.
  const [order, setOrder] = useState(orders[0]);
  return (
    <List
      rows={[...list.rows].sort(order.compare)}
      id={inPages.id}
      row={renderStudent}
      gap="sm"
      reload={reload}
      onEnd={list.loadMore}
      top={
        <>
          {filters}
          {list.rows.length ? (
            <>
              <LedgerToolbar list={list} orders={orders} order={order} onOrder={setOrder} {...toolbar} />
              <Outdated asked={{ error: list.trouble, loading: list.loading, refetch: reload }} />
            </>
          ) : null}
        </>
      }
      empty={empty}
      end={list.rows.length ? <ListFoot list={list} /> : null}
    />
  );
}

/**
 * Takes over what `LedgerList` doesn't use itself, and adds the current order with its setter.
 */
type LedgerToolbarProps<Row> = Omit<LedgerListProps<Row>, 'reload' | 'filters' | 'empty' | 'renderStudent'> & {
  order: Order<Row>;
  onOrder: (order: Order<Row>) => void;
};

function LedgerToolbar<Row>({
  list,
  orders,
  order,
  onOrder,
  sortTitle,
  about,
  pdf: { cells, ...pdf },
}: LedgerToolbarProps<Row>) {
  const { primary: color } = useScreenColors();
  const { userDetails } = useAuth();
  const { academicYear } = useCurrentAcademicYear();

  // Failures while loading or sharing end in the `catch` below, so the button's handler doesn't
  // reject and the user gets a message.
  async function share() {
    try {
      // The rows on screen may be just the first pages, so the rest is loaded before anything is
      // written.
      const rows = await list.loadAll();
      // A null answer takes the same path as a failed share, which keeps an incomplete class out
      // of the PDF.
      if (!rows) throw new Error('Not all students have arrived');
      // Sorting comes before `map(cells)`, because `compare` needs the fields of the row and not
      // its printed cells. With one entry in `about` the subtitle reads like "Academic Year: 2024
      // | Exam: Finals".
      await shareResultLedgerPdf({
        ...pdf,
        schoolName: schoolName(userDetails, 'School'),
        subtitle: [`Academic Year: ${academicYear?.academicYear || '-'}`, ...about].join(' | '),
        rows: [...rows].sort(order.compare).map(cells),
      });
    } catch (error) {
      console.warn('Could not make the PDF:', error);
      toast('error', 'The PDF could not be made. Please try again.');
    }
  }
  return (
    <View style={{ gap: Spacing.md }}>
      <Button
        icon={Download}
        label="Download PDF"
        busyLabel="Preparing PDF..."
        disabled={list.loadingMore}
        onPress={share}
      />
      <ButtonRow
        title={sortTitle}
        buttons={orders.map((one) => ({
          label: one.label,
          spoken: `Sort by ${one.spoken}`,
          chosen: one.key === order.key,
          colors:
            one.key === order.key ? [Colors.textOnPrimary, color, color] : [color, tint(color, '33'), Colors.surface],
          onPress: () => onOrder(one),
        }))}
      />
    </View>
  );
}
