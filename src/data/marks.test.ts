import {
  answered,
  type Book,
  began,
  broughtBack,
  changedByOthers,
  ended,
  givenTo,
  left,
  looked,
  marked,
  NEW_BOOK,
  type Roster,
  reopened,
  reset,
  saved,
  unanswered,
} from './marks';

const STUDENTS = ['asha', 'bina'];
const MARKS = ['present', 'absent', 'late'];
/** What can become of a mark that is sent. */
const FATES = ['stored', 'stored', 'refused', 'stored without an answer', 'late'];

/** The same numbers for the same seed. */
function chance(seed: number) {
  let last = seed * 7919 + 17;
  return (choices: number) => {
    last = (last * 48_271) % 2_147_483_647;
    return last % choices;
  };
}

/** A teacher and a colleague mark the same students over a bad line, in an order that the seed decides. Throws at the first fault. */
function play(seed: number) {
  const pick = chance(seed);
  const oneOf = <One>(all: readonly One[]) => all[pick(all.length)] as One;
  const steps: string[] = [];
  function check(isRight: boolean, fault: string) {
    if (!isRight) throw new Error(`Seed ${seed}: ${fault}\n${steps.join('\n')}\n${JSON.stringify(book.given)}`);
  }

  let book: Book<string> = NEW_BOOK;
  const shown = (id: string) => givenTo(book.given, id) ?? book.stored.get(id) ?? null;
  /** The server's marks. Nobody can tell those of 'anybody' from a colleague's, though the teacher has sent them. */
  type By = 'teacher' | 'colleague' | 'anybody';
  type Stored = { mark: string | null; by: By; at: number };
  const server = new Map<string, Stored>(STUDENTS.map((id) => [id, { mark: null, by: 'colleague', at: 0 }]));
  const rosterNow = () => new Map([...server].map(([id, { mark }]) => [id, mark]));
  /** The teacher's last marks. One is safe once it was at the server, or the teacher has dropped it or was told of another. */
  const hers = new Map<
    string,
    { mark: string; over: string | null; isSafe: boolean; isOver: boolean; aside?: string }
  >();
  /** The server's mark that the teacher saw last. */
  const seen = new Map<string, string | null>(rosterNow());
  /** What was sent without an answer, and the function with which it arrives late. */
  const lost = new Map<string, string | null>();
  let late = () => {};

  function store(id: string, mark: string | null, by: By) {
    server.set(id, { mark, by, at: steps.length });
    const one = hers.get(id);
    if (one?.mark === mark) one.isSafe = true;
  }

  /** The server's answer to a question of the screen, on its way. */
  let coming: Roster<string> | undefined = rosterNow();
  /** Whether an answer came during the last save: nobody can tell which of the two is newer. */
  let isUnsure = false;

  /** One save or deletion. Other things happen between its steps. */
  function* save() {
    const isDeletion = !pick(8);
    const marks: Roster<string> = new Map(STUDENTS.map((id) => [id, isDeletion ? null : (shown(id) ?? 'present')]));
    const pressed = book;
    const sent = { marks, pressed };
    const [known, unsure] = [new Map(seen), new Map(lost)];
    book = began(book);
    yield `she ${isDeletion ? 'deletes all' : `saves ${[...marks.values()]}`}`;

    const [found, roster, lookedAt] = [new Map(server), rosterNow(), steps.length];
    if (!isDeletion) {
      yield 'the server gets the look';
      if (!pick(5)) return 'the look fails';
      const others = changedByOthers(sent, roster);
      book = looked(book, roster, others);
      for (const id of others) {
        check(found.get(id)?.by !== 'teacher', `others are blamed for her own mark of ${id}`);
        check(shown(id) === roster.get(id), `she does not see what others have given ${id}`);
        Object.assign(hers.get(id) ?? {}, { isSafe: true, aside: 'overruled' });
      }
      if (others.size) return `she is told that others have marked ${[...others]}`;
      yield 'the look finds nothing new';
    }

    late();
    // All marks go out in one request, or each by itself.
    const [isWhole, fate] = [isDeletion || pick(2) === 0, oneOf(FATES)];
    const fates = new Map(STUDENTS.map((id) => [id, isWhole ? fate : oneOf(FATES)]));
    function arrive(fate: string) {
      for (const [id, mark] of marks) {
        const before = server.get(id);
        if (!before || !fates.get(id)?.startsWith(fate)) continue;
        const isKnown = [mark, known.get(id), unsure.get(id)].includes(before.mark) || before.at > lookedAt;
        check(before.by !== 'colleague' || isDeletion || isKnown, `a colleague's mark of ${id} is overwritten unseen`);
        store(id, mark, fate === 'late' && !lost.has(id) ? 'anybody' : 'teacher');
      }
    }
    arrive('stored');
    // The app asks anew for what was on its way then.
    coming = undefined;
    late = () => {
      arrive('late');
      late = () => {};
    };
    yield `the server gets the marks: ${[...fates].map(([id, fate]) => `${id} ${fate}`)}`;

    const failed = new Set<string>();
    for (const [id, fate] of fates) {
      if (fate !== 'stored' && fate !== 'refused') {
        book = unanswered(book, sent, id);
        // Only the last mark without an answer is remembered.
        const now = server.get(id);
        if (now?.by === 'teacher' && lost.has(id) && now.mark === lost.get(id)) now.by = 'anybody';
        lost.set(id, marks.get(id) ?? null);
      }
      if (fate === 'refused' || (fate === 'late' && server.get(id)?.mark !== marks.get(id))) failed.add(id);
    }
    if (failed.size === STUDENTS.length || (isWhole && failed.size)) return 'nothing is saved';
    book = saved(book, sent, failed);
    for (const [id, now] of server) {
      if (!failed.has(id)) {
        lost.delete(id);
        seen.set(id, marks.get(id) ?? null);
      }
      const one = hers.get(id);
      const isDone = one?.aside
        ? one.aside === 'overruled' || isDeletion
        : !failed.has(id) && one?.mark === givenTo(pressed.given, id);
      if (one && isDone) Object.assign(one, { isSafe: true, isOver: true });
      else if (one && !failed.has(id) && (!one.aside || one.over === pressed.stored.get(id)))
        one.over = marks.get(id) ?? null;
      const isNewer = now.at > lookedAt && (now.by === 'colleague' || failed.has(id));
      const isTrue = isNewer || book.answer !== pressed.answer || book.stored.get(id) === now.mark;
      check(givenTo(book.given, id) !== undefined || isTrue, `${id} reads as saved with another mark`);
    }
    return `all is saved but ${[...failed]}`;
  }
  let saving: ReturnType<typeof save> | undefined;
  let isOpen = true;
  function leave() {
    book = left(book);
    for (const one of hers.values()) one.aside ??= 'left';
  }

  const events: (() => string | undefined)[] = [
    function tap() {
      const [id, mark] = [oneOf(STUDENTS), oneOf(MARKS)];
      if (!isOpen) return;
      book = marked(book, { [id]: mark });
      hers.set(id, {
        mark,
        over: seen.get(id) ?? null,
        isSafe: server.get(id)?.mark === mark,
        isOver: false,
      });
      return `she marks ${id} ${mark}`;
    },
    function markElsewhere() {
      const [id, mark] = [oneOf(STUDENTS), oneOf(MARKS)];
      if (server.get(id)?.mark === mark) return;
      store(id, mark, 'colleague');
      return `a colleague marks ${id} ${mark}`;
    },
    function ask() {
      coming = rosterNow();
      return 'the server gets a question';
    },
    function answer() {
      if (!coming) return;
      book = answered(book, {}, coming);
      isUnsure = true;
      for (const [id, mark] of coming) if (lost.get(id) === mark) lost.delete(id);
      const text = `the screen shows ${[...coming.values()]}`;
      coming = undefined;
      return text;
    },
    function goOn() {
      if (!saving) isUnsure = false;
      saving ??= save();
      const { value, done } = saving.next();
      if (!done) return value;
      saving = undefined;
      book = ended(book);
      for (const now of server.values()) if (isUnsure && now.by === 'teacher') now.by = 'anybody';
      coming = rosterNow();
      if (!isOpen) leave();
      return value;
    },
    function arriveLate() {
      late();
      return 'what was lost arrives';
    },
    function turn() {
      isOpen = !isOpen;
      if (!isOpen && !saving) leave();
      return isOpen ? 'she comes back' : 'she leaves';
    },
    function restart() {
      if (saving) return;
      late();
      // Nobody knows any more that it was hers.
      for (const id of lost.keys()) Object.assign(server.get(id) ?? {}, { by: 'anybody' });
      lost.clear();
      coming = undefined;
      book = answered(reopened(NEW_BOOK, JSON.parse(JSON.stringify(book.given))), {}, rosterNow());
      return 'the app is closed and opened';
    },
    function bringBack() {
      const before = STUDENTS.map(shown);
      book = broughtBack(book);
      for (const [at, id] of STUDENTS.entries()) {
        const one = hers.get(id);
        const isLast = one?.mark === shown(id) && !one.isOver && book.given[id]?.over === before[at];
        check(isLast || shown(id) === before[at], `${id} gets a mark back that is not the last`);
        if (one && givenTo(book.given, id)) one.aside = undefined;
      }
      return 'she brings back what is hidden';
    },
    function dropAll() {
      if (pick(5)) return;
      book = reset(book);
      for (const one of hers.values()) Object.assign(one, { isSafe: true, isOver: true });
      return 'she drops all';
    },
  ];
  const [tap, , , answer, goOn] = events;
  answer?.();
  for (let step = 0; step < 30; step++) {
    const text = oneOf([...events, tap, answer, goOn, goOn, goOn])?.();
    if (!text) continue;
    steps.push(text);
    for (const id of STUDENTS) {
      if (givenTo(book.given, id) === undefined) seen.set(id, book.stored.get(id) ?? null);
      const [one, kept] = [hers.get(id), book.given[id]];
      if (!one || one.isSafe) continue;
      const isKept = kept?.mark === one.mark && kept.aside === one.aside;
      // Somebody has changed what she left behind, or the server's mark that shows is the one that she gave.
      const isChanged = one.aside && book.stored.get(id) !== one.over;
      const isStored = !saving && book.stored.get(id) === one.mark && (lost.get(id) ?? one.mark) === one.mark;
      check(isKept || isChanged || isStored, `her mark of ${id} is lost`);
      one.isSafe = isChanged || !isKept;
    }
  }
}

test('two people at one register lose nothing on a bad line', () => {
  for (let seed = 1; seed <= Number(process.env.SEEDS ?? 20_000); seed++) play(seed);
});
