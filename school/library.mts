// The library: its books, and who has borrowed them.
import { ownStudents } from './accounts.mts';
import { addDays, children, students } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { count, cut, fine, matches } from './kit.mts';

/**
 * Taken by the position on the shelf, in the same order as the five novels. The other shelves
 * reuse the same authors.
 */
const AUTHORS = ['Laxmi Prasad Devkota', 'Parijat', 'Narayan Wagle', 'Amar Neupane', 'Bhanubhakta Acharya'];
const TITLES = {
  Novels: ['Muna Madan', 'Shirish Ko Phool', 'Palpasa Cafe', 'Seto Dharti', 'Ramayan'],
  Science: ['The Night Sky', 'Rivers of Nepal', 'How Bridges Stand', 'Birds of the Terai', 'Small Machines'],
  History: ['The Malla Kings', 'Letters from Gorkha', 'Old Trade Roads', 'Temples of Patan', 'The Year 2007'],
};

/**
 * Three shelves of 15 books make 45. Each shelf has five titles, so each title comes in three
 * parts.
 */
const books = Object.entries(TITLES).flatMap(([category, titles], shelf) =>
  Array.from({ length: 15 }, (_, at) => {
    // For `at` = 7 the part is 1 and the title is number 2 of the shelf, which on the first shelf
    // gives "Palpasa Cafe, part 2". Part 0 keeps the plain title.
    const part = Math.floor(at / titles.length);
    // Ids run on across the shelves: the second shelf starts with book-16. `available` goes from 0
    // to 5 and so does not exceed the quantity. Some publishers and years are null.
    return {
      bookId: `book-${shelf * 15 + at + 1}`,
      title: part ? `${titles[at % titles.length]}, part ${part + 1}` : titles[at],
      author: AUTHORS[at % AUTHORS.length],
      isbn: `978-9937-${shelf}-${String(100 + at)}`,
      publisher: at % 4 ? 'Sajha Prakashan' : null,
      publicationYear: at % 5 ? 1995 + at : null,
      quantity: 5,
      available: at % 6,
      location: `Shelf ${shelf + 1}`,
      description: null,
      coverImage: null,
      categoryId: category.toLowerCase(),
      sectionId: null,
    };
  }),
);
/**
 * Must come after `books`, which it counts. The id is the name in lower case, as in the books, and
 * it is this id that the category filter of `getLibraryBooks` compares.
 */
const categories = Object.keys(TITLES).map((name) => ({
  categoryId: name.toLowerCase(),
  name,
  description: null,
  totalBooks: count(books, (one) => one.categoryId === name.toLowerCase()),
}));

/** The kinds of loans. `issued`, `due` and `back` are days from today. */
const LOANS = [
  { status: 'overdue', issued: -15, due: -1, back: null, overdueDays: 1, fineAmount: 5 },
  { status: 'issued', issued: -7, due: 7, back: null, overdueDays: 0, fineAmount: 0 },
  { status: 'returned', issued: -40, due: -26, back: -22, overdueDays: 0, fineAmount: 20 },
  { status: 'issued', issued: -2, due: 12, back: null, overdueDays: 0, fineAmount: 0 },
  { status: 'overdue', issued: -20, due: -6, back: null, overdueDays: 6, fineAmount: 30 },
];

/** All loans. The first ten are those of the parent's children. */
const loans = ({ today }: Context) => {
  // Leaves out the parent's children, so that they have exactly the ten loans given to them below.
  const others = students.filter((one) => !children.includes(one));
  return Array.from({ length: 40 }, (_, at) => {
    // The kinds repeat every five loans. A fine is 5 for each day late: six days make 30, and the
    // returned book, due on day -26 and back on day -22, was four days late and cost 20.
    const { status, issued, due, back, overdueDays, fineAmount } = LOANS[at % LOANS.length] as (typeof LOANS)[number];
    // A moment as milliseconds in a string, not as an ISO date.
    const day = (from: number) => String(Date.parse(`${addDays(today, from)}T04:30:00Z`));
    // Loans are made anew for each question, so their dates move along with today. The children
    // take five loans each in turn. For the rest every third student is picked; if the list is too
    // short, `student` is undefined, which the readers below allow for with `?.`.
    return {
      issueId: `issue-${at + 1}`,
      book: books[at],
      student: at < 10 ? children[Math.floor(at / 5) % children.length] : others[at * 3],
      issueDate: day(issued),
      dueDate: day(due),
      returnDate: back && day(back),
      status,
      overdueDays,
      fineAmount,
    };
  });
};

/**
 * `total` is the number of rows before the page is cut, so callers must filter first.
 */
const paged = <Row,>(rows: Row[], page: number, size: number) => ({
  ...fine(),
  status: 'success',
  data: cut(rows, page, size),
  total: rows.length,
});
/** Students and parents see only their own loans. */
function loansFor(context: Context) {
  // `ownStudents` gives nothing for people who are neither student nor parent, and then no loan is
  // filtered out.
  const own = ownStudents(context.me);
  return loans(context).filter(({ student }) => !own || own.some((one) => one.studentId === student?.studentId));
}

export const library = (): Answers => ({
  getAllCategory: () => categories,
  getLibraryBooks({ currentPage, pageSize, searchQuery, filters }) {
    const { category = 'All' } = filters ?? {};
    // Both filters must fit. "All" and a missing category let every book through, and the search
    // looks at title, author and ISBN.
    const found = books
      .filter((one) => category === 'All' || one.categoryId === category)
      .filter((one) => matches(searchQuery, one.title ?? '', one.author ?? '', one.isbn));
    return paged(found, currentPage, pageSize);
  },
  getLibraryBookIssues({ currentPage, pageSize, searchQuery, filters }, context) {
    // Starts from the loans that this person may see, so neither the search nor the total reveals
    // others.
    const found = loansFor(context)
      .filter((one) => !filters?.status || one.status === filters.status)
      .filter((one) => matches(searchQuery, one.student?.name ?? '', one.book?.title ?? ''));
    return paged(found, currentPage, pageSize);
  },
  getMyBorrowedBooks: ({ currentPage, pageSize }, context) => paged(loansFor(context), currentPage, pageSize),
});
