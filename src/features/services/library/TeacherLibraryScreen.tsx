/*
 * Shows a school library to its staff in two tabs, the books and the loans, under a strip of
 * counters. The main component holds the typed search, the tab, the category and the status, and
 * hands the settled search to two paged queries. Their answers feed the counters, the badge on the
 * second tab and the list below. The book query runs on both tabs, while the loan query is skipped
 * until its tab is open. A new search or filter changes the query and also remounts the list that
 * shows its rows.
 */
import Book from 'lucide-react-native/icons/book';
import Bookmark from 'lucide-react-native/icons/bookmark';
import Calendar from 'lucide-react-native/icons/calendar';
import AlertTriangle from 'lucide-react-native/icons/triangle-alert';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_LIBRARY_BOOK_ISSUES, GET_LIBRARY_BOOKS, GET_LIBRARY_CATEGORIES } from '@/api/teacher';
import { fullName } from '@/common/words';
import { amount } from '@/core/money';
import { figure, useAsk } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import type { Icon } from '@/ui/Button';
import { Card, Column, Edge, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { IconSquare } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { SearchField } from '@/ui/SearchField';
import { Tabs } from '@/ui/Tabs';
import { byWord, capitalised, joinParts, latinDigits } from '@/ui/text';
import { Colors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { Words } from '@/ui/Words';
import { BookCard, bookId, useBooks } from './books';
import { CategoryPicker } from './CategoryPicker';
import { CounterStrip } from './CounterStrip';
import { badgeCount, fineText, loanDay } from './loans';

/** The library for the staff. Their stack has no header, so the screen itself keeps clear of the status bar. */
export const StaffLibraryScreen = () => (
  <BelowStatusBar>
    <TeacherLibraryScreen />
  </BelowStatusBar>
);

/**
 * Both lists use this number, once in the request and once as the `size` given to usePagedList, so
 * that the server and the hook count in pages of the same length.
 */
const SIZE = 15;

/** The library's books and who has borrowed them. The search field is for both. */
export function TeacherLibraryScreen() {
  // Sets the title even though the staff's stack has no header of its own.
  usePageTitle('Library');
  const [tab, setTab] = useState<'books' | 'issues'>('books');
  const [typed, type] = useState('');
  // The field keeps the text as it was typed, and only this copy is converted and trimmed.
  // Trimming comes before the 400 ms wait, so a space added at the end leaves the search unchanged
  // and causes no new request and no jump to the top of the list.
  const search = useDebounce(latinDigits(typed).trim(), 400);
  const [categoryId, setCategoryId] = useState('');
  // Whether the category picker is open. It is kept here because CategoryPicker gets both the
  // value and the setter from its parent.
  const [choosing, setChoosing] = useState(false);
  const [status, setStatus] = useState('');

  const categories = useAsk({ query: GET_LIBRARY_CATEGORIES });
  // This is asked on the loans tab too, because the "Total Books" card stays visible there. A
  // search for a student's name therefore also runs against the books.
  const books = useBooks(GET_LIBRARY_BOOKS, SIZE, search, categoryId);
  // The last argument is `skip`: it is true on the books tab, so opening the screen doesn't ask
  // for loans.
  const issues = useIssues(search, status, tab !== 'issues');
  // With `??` a total of 0 counts as an answer, and only a missing total falls back to the rows
  // loaded so far. A total of 40 with 15 rows gives 40, and no total with 15 rows gives 15.
  const found = books.total ?? books.rows.length;
  const all = categories.data?.getAllCategory ?? [];
  // The size of the whole library, whatever the search or category: categories with 12 and 30
  // books give 42. Before the categories arrive the list is empty and the sum is 0, which is why
  // the card passes it through `figure` with the category query.
  const inAll = all.reduce((sum, one) => sum + amount(one.totalBooks), 0);

  // The search, category and status live above the two branches, so they survive a change of tab,
  // while the list and the filter control of the other tab are unmounted.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <CounterStrip>
        <StatCard
          label="Total Books"
          // When the search finds nothing, this shows the number of all books.
          value={books.answered && !found ? figure(categories, inAll) : figure(books, found)}
          icon={Book}
          tone="sky"
        />
        <StatCard label="Categories" value={figure(categories, all.length)} icon={Bookmark} tone="violet" />
        {tab === 'issues' ? (
          <StatCard
            label="Issues"
            value={figure(issues, issues.total ?? issues.rows.length)}
            icon={Users}
            tone="amber"
          />
        ) : null}
      </CounterStrip>
      <Tabs
        tabs={[
          ['books', 'Books'],
          ['issues', 'Issued', badgeCount(issues.total)],
        ]}
        value={tab}
        onSelect={setTab}
      />
      <View style={{ gap: Spacing.sm, paddingTop: Spacing.sm, paddingHorizontal: Spacing.base }}>
        <SearchField
          placeholder={tab === 'books' ? 'Search title, author, ISBN…' : 'Search student or book…'}
          value={typed}
          onChange={type}
        />
        {tab === 'books' ? (
          <CategoryPicker
            asked={categories}
            value={categoryId}
            onSelect={setCategoryId}
            open={choosing}
            onOpen={setChoosing}
          />
        ) : (
          <ChipRow label="Status" items={STATUSES} value={status} onSelect={setStatus} />
        )}
      </View>
      {tab === 'books' ? (
        <GrowingList
          // Scrolls to the top when the search or the category changes.
          key={`${categoryId} ${search}`}
          list={books}
          id={bookId}
          row={(book) => <BookCard book={book} />}
          waiting="Loading library…"
          empty={{ icon: Book, title: 'No books found' }}
          failure={{ title: 'Failed to load books', retry: 'Retry' }}
          reload={books.answered ? undefined : null}
        />
      ) : (
        <GrowingList
          key={`${status} ${search}`}
          list={issues}
          id={issueId}
          row={(issue) => <IssueCard issue={issue} />}
          waiting="Loading issues…"
          empty={{ icon: Book, title: 'No issued books found' }}
          failure={{ title: 'Failed to load issued books', retry: 'Retry' }}
          reload={issues.answered ? undefined : null}
        />
      )}
    </View>
  );
}

/**
 * The value comes as finished text. The screen makes it with `figure`, from a number and the query
 * that the number depends on.
 */
type StatCardProps = { label: string; value: string; icon: Icon; tone: Tone };

/**
 * One tone colours the icon square, the number and the label. `accessible` makes a view a single
 * element for screen readers, so that the number is read together with its label.
 */
const StatCard = ({ label, value, icon, tone }: StatCardProps) => (
  <Card framed accessible style={{ padding: Spacing.sm }}>
    <Line>
      <IconSquare icon={icon} tone={tone} />
      <View>
        <Words size="lg" bold color={Tones[tone].ink}>
          {value}
        </Words>
        <Words size="xs" color={Tones[tone].ink}>
          {label}
        </Words>
      </View>
    </Line>
  </Card>
);

/**
 * Each value is the word sent as the status filter, and its label is made from it: 'issued' gives
 * "Issued". Where `capitalised` returns nothing, the chip says "All".
 */
const STATUSES = ['', 'issued', 'returned', 'overdue'].map((value) => ({ value, label: capitalised(value) || 'All' }));
/**
 * Has no entry for 'issued', so IssueCard has to supply a tone for that word and for unknown ones.
 */
const toneOf = byWord<Tone>({ returned: 'emerald', overdue: 'red' });

/**
 * Both types are derived from the query, so a field added to or removed from it changes them too.
 * NonNullable strips the null that the schema allows at each step.
 */
type Issues = NonNullable<ResultOf<typeof GET_LIBRARY_BOOK_ISSUES>['getLibraryBookIssues']>;
type LibraryBookIssue = NonNullable<Issues['data']>[number];

/**
 * Given both to the paged query and to the list, so that the two identify a loan in the same way.
 */
const issueId = (issue: LibraryBookIssue) => issue.issueId;

const useIssues = (searchQuery: string, status: string, skip: boolean) =>
  usePagedList({
    query: GET_LIBRARY_BOOK_ISSUES,
    filters: { searchQuery, filters: { status, bookId: '' } },
    // These variables stand beside `searchQuery` and `filters` at the top level, so nothing from
    // the filters has to be repeated here.
    page: (currentPage) => ({ currentPage, pageSize: SIZE }),
    size: SIZE,
    // Brings the answer into the shape that usePagedList works with: the rows of one page and the
    // total count.
    read: ({ getLibraryBookIssues: page }) => ({ rows: page.data, total: page.total }),
    id: issueId,
    whole: true,
    skip,
  });

/**
 * The status word from the server drives the edge, the pill and the warning colours. The due date
 * is printed but not compared with today.
 */
function IssueCard({ issue }: { issue: LibraryBookIssue }) {
  const { status, student } = issue;
  // 'returned' is emerald and 'overdue' is red. An issued book, or a status that toneOf doesn't
  // know, is sky.
  const tone = toneOf(status) ?? 'sky';
  const overdue = status === 'overdue';
  // A loan can come without a student, so fullName gets an empty record instead of null.
  const name = fullName(student ?? {});
  // The fine line needs both the overdue status and at least one day. With 3 days and a fine of 15
  // it reads "3 days overdue · Fine: Rs. 15", but with 0 days it is left out even if there is a
  // fine.
  return (
    <Card>
      <Edge color={Tones[tone].icon} />
      <Line apart top>
        <Words strong lines={2}>
          {issue.book?.title || 'Unknown Book'}
        </Words>
        <Pill small text={capitalised(status) || '—'} tone={tone} />
      </Line>
      <IconWords icon={Users} size="sm" quiet>
        {joinParts([name, student?.rollNumber && `Roll ${student.rollNumber}`], ' · ')}
      </IconWords>
      <Line>
        <Day text={`Issued ${loanDay(issue.issueDate)}`} />
        <Day text={`Due ${loanDay(issue.dueDate)}`} late={overdue} />
      </Line>
      {overdue && amount(issue.overdueDays) > 0 ? (
        <IconWords icon={AlertTriangle} tint={Tones.red.icon} gap="xs" size="sm" strong color={Tones.red.ink}>
          {fineText(issue)}
        </IconWords>
      ) : null}
    </Card>
  );
}

/**
 * Without `late` the date is quiet: the issue date is drawn this way, and the due date turns red
 * on an overdue loan.
 */
const Day = ({ text, late }: { text: string; late?: boolean }) => (
  <Column>
    <IconWords
      icon={Calendar}
      tint={late ? Tones.red.icon : Colors.textSecondary}
      gap="xs"
      size="sm"
      quiet
      color={late ? Tones.red.ink : undefined}
    >
      {text}
    </IconWords>
  </Column>
);
