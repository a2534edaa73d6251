// The books of the school's library, as students, teachers and staff see them.

import type { TypedDocumentNode } from '@apollo/client';
import Book from 'lucide-react-native/icons/book';
import Bookmark from 'lucide-react-native/icons/bookmark';
import Hash from 'lucide-react-native/icons/hash';
import MapPin from 'lucide-react-native/icons/map-pin';
import User from 'lucide-react-native/icons/user';
import { View } from 'react-native';
import type { ResultOf, VariablesOf } from '@/api/graphql';
import type { GET_LIBRARY_BOOKS } from '@/api/shared';
import { StoredPicture } from '@/common/StoredPicture';
import { amount } from '@/core/money';
import { usePagedList } from '@/data/paged';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * The query is imported as a type only, so this module names its shape without loading the
 * document itself.
 */
type Answer = ResultOf<typeof GET_LIBRARY_BOOKS>;
/**
 * One row of the answer. The inner NonNullable removes a missing `getLibraryBooks`, the outer one
 * a missing `data`.
 */
export type LibraryBook = NonNullable<NonNullable<Answer['getLibraryBooks']>['data']>[number];
/**
 * Callers pass in their own query document, and this type makes the compiler check that its answer
 * and variables match the shared one. The staff screen passes the document from the teacher API.
 */
type Books = TypedDocumentNode<Answer, VariablesOf<typeof GET_LIBRARY_BOOKS>>;

/**
 * The key of a book for paging, and for lists that show the rows.
 */
export const bookId = (book: LibraryBook) => book.bookId;

/** The books that match a search in one category, or in all of them. */
export const useBooks = (query: Books, size: number, searchQuery: string, categoryId: string) =>
  usePagedList({
    query,
    filters: { searchQuery, filters: { category: categoryId || 'All', section: 'All' } },
    // `size` is used here and again below, because the server needs it to cut the pages and the
    // hook needs it to count them.
    page: (currentPage) => ({ currentPage, pageSize: size }),
    size,
    // Takes the rows and the total out of the answer, so that callers deal with `rows` and `total`
    // and not with the server's names.
    read: ({ getLibraryBooks }) => ({ rows: getLibraryBooks.data, total: getLibraryBooks.total }),
    id: bookId,
    whole: true,
  });

/**
 * Picks just two fields of a book, so BookCard can spread a whole book into the badge.
 */
type Copies = Pick<LibraryBook, 'available' | 'quantity'> & { brief?: boolean };

/** How many copies can be borrowed. Shows nothing when the school doesn't say. */
export function AvailabilityBadge({ available, quantity, brief }: Copies) {
  // The loose comparison covers both null and undefined. A 0 must get past this line, because it
  // means that no copy is left.
  if (available == null) return null;
  // The count becomes a number here, so that the tests for zero and for more than two compare
  // numbers.
  const left = amount(available);
  if (!left) return <Pill small tone="red" text={brief ? 'Unavail.' : 'Unavailable'} />;
  // Three or more copies are emerald, one or two are amber. With 3 of 5 left the text is "3/5
  // available", and on a brief card "3/5".
  return (
    <Pill
      small
      tone={left > 2 ? 'emerald' : 'amber'}
      text={`${left}/${amount(quantity)}${brief ? '' : ' available'}`}
    />
  );
}

/** A book. A `brief` card has the copies and the year at the right. */
export const BookCard = ({ book, brief }: { book: LibraryBook; brief?: boolean }) => (
  <Card style={{ padding: Spacing.md }}>
    <Line gap="md" top>
      <StoredPicture file={book.coverImage} icon={Book} width={52} height={74} />
      <Column gap={4}>
        <Words strong lines={2}>
          {book.title || 'Untitled'}
        </Words>
        <IconWords icon={User} gap="xs" size="sm" quiet lines={1}>
          {book.author}
        </IconWords>
        <IconWords icon={Bookmark} gap="xs" size="sm" quiet lines={1}>
          {book.publisher}
        </IconWords>
        <IconWords icon={MapPin} gap="xs" size="sm" quiet lines={1}>
          {book.location}
        </IconWords>
        <IconWords icon={Hash} gap="xs" size="sm" quiet lines={1}>
          {book.isbn && `ISBN: ${book.isbn}`}
        </IconWords>
        {brief ? null : (
          <Line>
            <AvailabilityBadge {...book} />
          </Line>
        )}
      </Column>
      {brief ? (
        <View style={{ alignItems: 'flex-end', gap: Spacing.xs }}>
          <AvailabilityBadge brief {...book} />
          {amount(book.publicationYear) ? (
            <Words size="sm" quiet>
              {book.publicationYear}
            </Words>
          ) : null}
        </View>
      ) : null}
    </Line>
  </Card>
);
