// The rules of a register: what becomes of marks between a tap and the server. A `Book` is what the phone knows of one register. Each
// event, such as a tap or an answer, is a function that takes the book from before the event and gives the one from after it. Nothing
// here draws, asks the server or writes to the phone: `register.ts` does.
//
// A save begins with the press on its button (`began`). Then it looks at the server, since a colleague may have marked the same students
// (`looked`). If nobody has, it sends the marks, which the server stores or refuses (`saved`). If the answer gets lost (`unanswered`), the
// marks stay unsaved, but the book remembers that they were sent: if they arrive later, they are not taken for a colleague's. Every save
// ends with `ended`.

/** The mark of each student; null for a student without one. */
export type Roster<Mark> = ReadonlyMap<string, Mark | null>;

/** A mark that the user has given, and that the server does not have yet. */
export type Given<Mark> = {
  mark: Mark;
  /** The server's mark that the user replaces. If a save finds another one there, a colleague was quicker. */
  over: Mark | null;
  /** Why the mark is hidden: the user left the register without a save, or a colleague was quicker. It can be brought back. */
  aside?: 'left' | 'overruled';
};

export type Book<Mark> = {
  /** The user's marks, by student. */
  given: Readonly<Record<string, Given<Mark>>>;
  /** The server's marks, as far as the phone knows them. */
  stored: Roster<Mark>;
  /** The last answer of the server, to recognise the next one. */
  answer: unknown;
  /** The server's marks as a save has learnt them after `answer` came. They replace that answer until the next one comes. */
  since?: { answer: unknown; stored: Roster<Mark>; isSaved: boolean };
  /** Marks that were sent and got no answer: the server may have them, or get them later. */
  lost: Roster<Mark>;
  /** Whether a save is on its way, from the press on its button until its end. */
  isSaving: boolean;
};

/** What goes out after a press on "Save", and the book at the press. A deletion sends null for every student. */
export type Save<Mark> = { marks: Roster<Mark>; pressed: Book<Mark> };

export const NEW_BOOK: Book<never> = {
  given: {},
  stored: new Map(),
  answer: undefined,
  lost: new Map(),
  isSaving: false,
};

/** The user's mark for a student, unless it is hidden. */
export const givenTo = <Mark>(given: Book<Mark>['given'], id: string) =>
  given[id]?.aside ? undefined : given[id]?.mark;

/** The server's mark that the user saw last. If the user has marked the student since, a newer one may have come unseen. */
const seenOf = <Mark>({ given, stored }: Book<Mark>, id: string) =>
  (givenTo(given, id) === undefined ? stored.get(id) : given[id]?.over) ?? null;

/** Whether a hidden mark can come back: only as long as nobody has changed the student's mark since. */
export const isOffered = <Mark>({ over, aside }: Given<Mark>, stored: Mark | null | undefined) =>
  aside !== undefined && over === stored;

/** The same students with their newer marks, if they have any. */
export const withNewer = <Mark>(roster: Roster<Mark>, newer: Roster<Mark>): Roster<Mark> =>
  new Map([...roster].map(([id, mark]) => [id, newer.has(id) ? (newer.get(id) ?? null) : mark]));

/** Changes each of the user's marks, and drops those for which `change` gives nothing. */
function changeGiven<Mark>(book: Book<Mark>, change: (one: Given<Mark>, id: string) => Given<Mark> | undefined) {
  const given: Record<string, Given<Mark>> = {};
  let isSame = true;
  for (const [id, one] of Object.entries(book.given)) {
    const next = change(one, id);
    if (next) given[id] = next;
    isSame &&= next === one;
  }
  return isSame ? book : { ...book, given };
}

/** Drops the user's marks that the server has by now, since they need no save. Most events end with this. */
const settled = <Mark>(book: Book<Mark>) =>
  changeGiven(book, (one, id) => {
    // Another mark that was sent before may still arrive at the server and replace this one.
    const isFinal = !book.isSaving && (!book.lost.has(id) || book.lost.get(id) === one.mark);
    return isFinal && one.mark === book.stored.get(id) ? undefined : one;
  });

/** What the phone keeps of a register: the user's marks, each with the lost one that the server may have instead. */
export type Kept<Mark> = Readonly<Record<string, Given<Mark> & { lost?: Mark | null }>>;
export const toKeep = <Mark>({ given, lost }: Book<Mark>): Kept<Mark> =>
  Object.fromEntries(Object.entries(given).map(([id, one]) => [id, { ...one, lost: lost.get(id) }]));

/** The phone has read what it kept of a register. Marks that the user has given meanwhile are newer, so they stay. */
export function reopened<Mark>(book: Book<Mark>, kept: Kept<Mark>) {
  const lost = Object.entries(kept).flatMap(([id, one]) => (one.lost === undefined ? [] : [[id, one.lost] as const]));
  const next = { ...book, given: { ...kept, ...book.given }, lost: new Map([...lost, ...book.lost]) };
  // The first answer may have come before.
  return book.answer ? answered({ ...next, answer: undefined }, book.answer, book.stored) : next;
}

/** The user taps or types. */
export function marked<Mark>(book: Book<Mark>, marks: Readonly<Record<string, Mark>>) {
  const given = { ...book.given };
  for (const [id, mark] of Object.entries(marks)) given[id] = { mark, over: seenOf(book, id) };
  return settled({ ...book, given });
}

/** A lost mark that the server has after all is no longer lost. If the user has marked the student since, the new mark replaces it. */
function foundLost<Mark>(book: Book<Mark>, roster: Roster<Mark>): Book<Mark> {
  const hasArrived = (id: string) => book.lost.has(id) && book.lost.get(id) === roster.get(id);
  if (![...book.lost.keys()].some(hasArrived)) return book;
  const next = changeGiven(book, (one, id) => (hasArrived(id) ? { ...one, over: roster.get(id) ?? null } : one));
  return { ...next, lost: new Map([...book.lost].filter(([id]) => !hasArrived(id))) };
}

/** The screen shows an answer of the server. It may be the same one again, with other students. */
export function answered<Mark>(book: Book<Mark>, answer: unknown, roster: Roster<Mark>) {
  if (answer === book.answer) return settled({ ...book, stored: roster });
  const next = foundLost(book, roster);
  // What got lost before a restart has arrived by the first answer after it, or never will. From then on the same mark is a colleague's.
  const lost = book.answer ? next.lost : NEW_BOOK.lost;
  return settled({ ...next, answer, stored: roster, lost });
}

/** The user presses "Save", or deletes all marks. */
export const began = <Mark>(book: Book<Mark>): Book<Mark> => ({ ...book, isSaving: true });

/** The students whose mark in a roster is a colleague's: the user neither saw it before the press nor has sent it. */
export const changedByOthers = <Mark>({ marks, pressed }: Save<Mark>, roster: Roster<Mark>): ReadonlySet<string> => {
  const isKnown = (id: string, mark: Mark | null) =>
    [seenOf(pressed, id), marks.get(id), pressed.lost.get(id)].includes(mark);
  return new Set([...roster].flatMap(([id, mark]) => (pressed.stored.has(id) && !isKnown(id, mark) ? [id] : [])));
};

/** Puts the server's marks that a save has learnt into the book. */
function learnt<Mark>(book: Book<Mark>, marks: Roster<Mark>, isSaved: boolean) {
  const stored = withNewer(book.stored, marks);
  return settled({ ...book, stored, since: { answer: book.answer, stored, isSaved } });
}

/** The save has looked at the server and found these marks. For the students in `others`, a colleague's mark replaces the user's. */
export function looked<Mark>(book: Book<Mark>, found: Roster<Mark>, others: ReadonlySet<string>) {
  const next = changeGiven(foundLost(book, found), (one, id) =>
    others.has(id) && !one.aside ? { ...one, over: found.get(id) ?? null, aside: 'overruled' } : one,
  );
  return learnt(next, found, false);
}

/** The answer to a save gets lost, for one student or for all. */
export const unanswered = <Mark>(book: Book<Mark>, { marks }: Save<Mark>, id?: string): Book<Mark> => ({
  ...book,
  lost: new Map([...book.lost, ...[...marks].filter(([one]) => !id || one === id)]),
});

/** The server has stored the marks of a save, except for the students that it has refused. */
export function saved<Mark>(book: Book<Mark>, save: Save<Mark>, refused: ReadonlySet<string> = new Set()) {
  const { marks, pressed } = save;
  const isDeletion = [...marks.values()].includes(null);
  const stored = new Map([...marks].filter(([id]) => !refused.has(id)));

  /** Whether a hidden mark stays. One that a colleague has overruled doesn't: it can be brought back only until the next save. */
  const staysHidden = (one: Given<Mark>, id: string) =>
    one.aside === 'left' && !isDeletion && (pressed.given[id] ?? one).over === pressed.stored.get(id);
  /** A mark that was refused or given during the save still has to be saved. */
  const isUnsaved = (one: Given<Mark>, id: string) => refused.has(id) || one.mark !== givenTo(pressed.given, id);
  const next = changeGiven(book, (one, id) => {
    if (!(one.aside ? staysHidden(one, id) : isUnsaved(one, id))) return undefined;
    return stored.has(id) ? { ...one, over: stored.get(id) ?? null } : one;
  });

  // An answer that came during the save may show a colleague's mark that is newer than the saved one.
  const others = changedByOthers(save, book.stored);
  for (const id of others) if (book.stored.get(id) !== pressed.stored.get(id)) stored.delete(id);
  return learnt({ ...next, lost: new Map([...book.lost].filter(([id]) => refused.has(id))) }, stored, !isDeletion);
}

/** The save is over, with or without success. */
export const ended = <Mark>(book: Book<Mark>) => settled({ ...book, isSaving: false });

/** The user has left the register. */
export const left = <Mark>(book: Book<Mark>) =>
  changeGiven(book, (one) => (one.aside ? one : { ...one, aside: 'left' }));

/** The user wants the hidden marks back. `isChange` leaves out a "7,50" where the server has "7.5". */
export const broughtBack = <Mark>(book: Book<Mark>, isChange: (id: string, one: Given<Mark>) => boolean) =>
  changeGiven(book, (one, id) =>
    isOffered(one, book.stored.get(id)) && isChange(id, one) ? { mark: one.mark, over: one.over } : one,
  );

/** The user drops all marks that are not saved. */
export const reset = <Mark>(book: Book<Mark>): Book<Mark> => ({ ...book, given: {} });
