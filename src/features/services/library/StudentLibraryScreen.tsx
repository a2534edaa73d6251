/*
 * Shows two tabs, the library's books and the reader's own loans, below a strip of counters. The
 * screen holds the search, the filters and both paged lists, since the counters and the tab badge
 * read from them as well. Typed text reaches the book query after a pause, and a change of filter
 * gives the list a new key, so it starts afresh. The loans come from one of two queries, chosen by
 * role in useLoans, and are not asked for until their tab is open.
 */
import Book from 'lucide-react-native/icons/book';
import AlertTriangle from 'lucide-react-native/icons/triangle-alert';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import {
  GET_LIBRARY_BOOKS,
  GET_LIBRARY_CATEGORIES,
  GET_MY_BORROWED_BOOKS,
  GET_MY_BORROWED_BOOKS_STUDENT,
} from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useAuth } from '@/core/auth';
import { useNow } from '@/core/clock';
import { normalizeRoleValue } from '@/core/roles';
import { figure, useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Card, Column, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { Fact } from '@/ui/Fact';
import { IconSquare } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { ReloadControl } from '@/ui/ReloadControl';
import { SearchField } from '@/ui/SearchField';
import { Tabs } from '@/ui/Tabs';
import { byWord, latinDigits } from '@/ui/text';
import { Colors, Radius, Spacing, type Tone, Tones } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { Words } from '@/ui/Words';
import { CategoryChips } from '../CategoryChips';
import { BookCard, bookId, useBooks } from './books';
import { CounterStrip } from './CounterStrip';
import { badgeCount, fineText, isOverdue, loanDay } from './loans';

/** The library's books, and the student's loans. */
export function StudentLibraryScreen() {
  // One moment for the whole screen, so the overdue counter and the cards judge a loan's due date
  // alike.
  const now = useNow();
  const [tab, setTab] = useState<'books' | 'loans'>('books');
  // Follows each keystroke for the field, while `search` below trails behind for the query.
  const [typed, type] = useState('');
  // Digits become Latin and outer blanks go before the wait of 400 ms, so "२०२७ " is searched as
  // "2027", and a blank added at the end starts no new search.
  const search = useDebounce(latinDigits(typed).trim(), 400);
  const [categoryId, setCategoryId] = useState('');
  const [status, setStatus] = useState('');

  const categories = useAsk({ query: GET_LIBRARY_CATEGORIES });
  const books = useBooks(GET_LIBRARY_BOOKS, 20, search, categoryId);
  // The second argument means skip: with the books tab open neither loan query runs.
  const loans = useLoans(status, tab !== 'loans');
  // The total covers pages that aren't loaded yet; without one the loaded rows are counted. A
  // total of 0 is kept, since only null or undefined falls through. It also picks the wording: "1
  // book found", but "0 books found".
  const found = books.total ?? books.rows.length;
  // A loan is late by its status or by its date, so one still marked as issued can count too. Only
  // the rows in hand are counted, so the number goes with the chosen status, and at 0 the chip is
  // left out.
  const late = loans.rows.filter((loan) => loan.status === 'overdue' || isOverdue(loan, now)).length;

  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <CounterStrip>
        <StatChip label="Total Books" value={figure(books, found)} tone="indigo" />
        <StatChip
          label="Categories"
          value={figure(categories, categories.data?.getAllCategory.length ?? 0)}
          tone="violet"
        />
        {tab === 'loans' ? (
          <StatChip label="My Books" value={figure(loans, loans.total || loans.rows.length)} tone="amber" />
        ) : null}
        {late ? <StatChip label="Overdue" value={String(late)} tone="red" /> : null}
      </CounterStrip>
      <Tabs
        tabs={[
          ['books', 'Browse Books'],
          ['loans', 'My Books', badgeCount(loans.total)],
        ]}
        value={tab}
        onSelect={setTab}
      />
      {tab === 'books' ? (
        <>
          <View style={filters}>
            <SearchField placeholder="Search by title, author, ISBN…" value={typed} onChange={type} />
            <CategoryChips
              categories={choicesOf(categories, (data) => data.getAllCategory.map((one) => [one.name, one.categoryId]))}
              value={categoryId}
              onSelect={setCategoryId}
            />
            <Words size="sm" quiet aria-live="polite">
              {`${figure(books, found)} book${found === 1 ? '' : 's'} found`}
            </Words>
          </View>
          <GrowingList
            // Scrolls to the top when the search or the category changes.
            key={`${categoryId} ${search}`}
            list={books}
            id={bookId}
            row={(book) => <BookCard brief book={book} />}
            empty={{ icon: Book, title: 'No books found', text: 'Try a different search or category' }}
            failure={{ title: 'Failed to load books', retry: 'Retry' }}
            reload={refresh(books)}
          />
        </>
      ) : (
        <>
          <View style={filters}>
            <ChipRow label="Status" items={STATUSES} value={status} onSelect={setStatus} />
          </View>
          <GrowingList
            key={status}
            list={loans}
            id={issueId}
            row={(loan) => <LoanCard loan={loan} now={now} />}
            empty={{
              icon: Book,
              title: status ? `No ${status} books` : 'No borrowed books',
              text: 'Books you borrow will appear here',
            }}
            failure={{ title: 'Failed to load borrowed books', retry: 'Retry' }}
            reload={refresh(loans)}
          />
        </>
      )}
    </View>
  );
}

/**
 * The same spacing for the filters of both tabs.
 */
const filters = { gap: Spacing.sm, paddingTop: Spacing.sm, paddingHorizontal: Spacing.base };

/** Pulling the list down reloads it. An empty list reloads the whole app, since more than this list may have failed. */
const refresh = ({ rows, restart }: { rows: readonly unknown[]; restart: () => Promise<unknown> }) =>
  rows.length ? <ReloadControl reload={restart} /> : <GlobalRefreshControl />;

/**
 * With `accessible` the card is one element to a screen reader, which hears the number and its
 * label together.
 */
const StatChip = ({ label, value, tone }: { label: string; value: string; tone: Tone }) => (
  <Card framed accessible style={{ minWidth: 84, alignItems: 'center', gap: 0, padding: Spacing.sm }}>
    <Words size="lg" bold color={Tones[tone].ink}>
      {value}
    </Words>
    <Words size="xs" quiet>
      {label}
    </Words>
  </Card>
);

/**
 * The values are compared with a loan's status and sent to the server as the filter, so they must
 * stay as the server writes them. They also appear in the empty list's title, as in "No returned
 * books".
 */
const STATUSES = [
  { value: '', label: 'All' },
  { value: 'issued', label: 'Borrowed' },
  { value: 'returned', label: 'Returned' },
  { value: 'overdue', label: 'Overdue' },
];

/**
 * Taken from the query for other roles. The rows of a student's own query go through the same card
 * and id function, so both must offer these fields.
 */
type Loans = NonNullable<ResultOf<typeof GET_MY_BORROWED_BOOKS>['getLibraryBookIssues']>;
type LibraryBookIssue = NonNullable<Loans['data']>[number];

const issueId = (loan: LibraryBookIssue) => loan.issueId;
/**
 * Used for the page size in the request and for the size told to usePagedList; the two must agree.
 */
const SIZE = 50;

/** The loans with a status. A student's own answer has all loans, which are filtered here; for others the server filters. */
function useLoans(status: string, skip: boolean) {
  // The role is normalised before the comparison, because it decides which of the two queries
  // runs.
  const isStudent = normalizeRoleValue(useAuth().userDetails?.role) === 'Student';
  // What both lists share; each adds its own query, filters and reader.
  const paged = {
    page: (currentPage: number) => ({ currentPage, pageSize: SIZE }),
    size: SIZE,
    id: issueId,
    whole: true,
  };
  // Both lists are set up on each render, as React needs hooks in a fixed order. `skip` keeps the
  // one for the other role from asking.
  const own = usePagedList({
    ...paged,
    query: GET_MY_BORROWED_BOOKS_STUDENT,
    filters: {},
    read: ({ getMyBorrowedBooks: page }) => ({ rows: page.data, total: page.total }),
    // An empty status keeps each loan. The status is not among this query's filters, so changing
    // it only sifts the rows.
    keep: (loan) => !status || loan.status === status,
    skip: skip || !isStudent,
  });
  // Here the status is part of the filters, so a new one is a new question to the server.
  const school = usePagedList({
    ...paged,
    query: GET_MY_BORROWED_BOOKS,
    filters: { searchQuery: '', filters: { status, bookId: '' } },
    read: ({ getLibraryBookIssues: page }) => ({ rows: page.data, total: page.total }),
    skip: skip || isStudent,
  });
  return isStudent ? own : school;
}

/**
 * Holds just the statuses with a look of their own; the pill supplies the rest.
 */
const labelOf = byWord<readonly [label: string, tone: Tone]>({
  returned: ['Returned', 'emerald'],
  overdue: ['Overdue', 'red'],
});

function StatusPill({ status, overdue }: { status: string | null; overdue: boolean }) {
  // Being overdue goes before the stored status: an issued loan past its date reads "Overdue" in
  // red. A status that isn't in the table, such as "issued", or none at all, reads "Borrowed".
  const [text, tone] = labelOf(overdue ? 'overdue' : status?.toLowerCase()) ?? ['Borrowed', 'indigo'];
  return <Pill small text={text} tone={tone} />;
}

function LoanCard({ loan, now }: { loan: LibraryBookIssue; now: Date }) {
  // Worked out once, so that the border, the icon, the pill and the due date turn red together.
  const overdue = isOverdue(loan, now);
  // When this is empty, the red box at the bottom is left out.
  const fine = fineText(loan);
  return (
    <Card framed style={overdue ? { borderColor: Tones.red.icon } : undefined}>
      <Line gap="md" top>
        <IconSquare icon={Book} tone={overdue ? 'red' : 'indigo'} />
        <Column gap={4}>
          <Words strong lines={2}>
            {loan.book?.title || 'Unknown Book'}
          </Words>
          <Line>
            <StatusPill status={loan.status} overdue={overdue} />
          </Line>
        </Column>
      </Line>
      <Line top>
        <Fact label="Issued" value={loanDay(loan.issueDate)} />
        <Fact label="Due Date" value={loanDay(loan.dueDate)} color={overdue ? Tones.red.ink : undefined} />
        {loan.returnDate ? <Fact label="Returned" value={loanDay(loan.returnDate)} /> : null}
      </Line>
      {fine ? (
        <View style={{ padding: Spacing.sm, borderRadius: Radius.sm, backgroundColor: Tones.red.bg }}>
          <IconWords icon={AlertTriangle} tint={Tones.red.icon} size="sm" strong color={Tones.red.ink}>
            {fine}
          </IconWords>
        </View>
      ) : null}
    </Card>
  );
}
