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
  toKeep,
  unanswered,
} from './marks';
import { chance } from './testing';

const STUDENTS = ['asha', 'bina'];
const MARKS = ['present', 'absent', 'late'];

/** What can happen to a mark that was sent. A "late" one arrives after the save has ended, or never. */
const FATES = ['stored', 'stored', 'refused', 'unanswered', 'late'];

/** The last mark that the teacher has given a student. */
type Last = {
  mark: string;
  /** The server's mark that the teacher saw when she gave hers. */
  over: string | null;
  /** Whether the mark may be gone: the server had it, the teacher dropped it, or she was told that a colleague was quicker. */
  isSafe: boolean;
  /** Whether the mark must not come back, since it was saved or dropped. */
  isOver: boolean;
  aside?: 'left' | 'overruled';
};

/**
 * A teacher and a colleague mark the same students over a bad line. The seed decides what happens. It throws at the first fault: one of
 * the teacher's marks is lost, she overwrites a colleague's mark unseen, a mark seems saved but isn't, or an old mark comes back.
 */
function play(seed: number) {
  const pick = chance(seed);
  const oneOf = <One>(all: readonly One[]) => all[pick(all.length)] as One;
  const steps: string[] = [];
  function check(isRight: boolean, fault: string) {
    if (!isRight) throw new Error(`Seed ${seed}: ${fault}\n${steps.join('\n')}\n${JSON.stringify(book.given)}`);
  }

  let book: Book<string> = NEW_BOOK;
  const shown = (id: string) => givenTo(book.given, id) ?? book.stored.get(id) ?? null;
  const hers = new Map<string, Last>();
  /** The server's marks that the teacher saw last. */
  const seen = new Map<string, string | null>();

  const server = new Map(STUDENTS.map((id) => [id, { mark: null as string | null, isOthers: true, at: 0 }]));
  const roster = () => new Map([...server].map(([id, { mark }]) => [id, mark]));
  function store(id: string, mark: string | null, isOthers: boolean) {
    server.set(id, { mark, isOthers, at: steps.length });
    const last = hers.get(id);
    if (last?.mark === mark) last.isSafe = true;
  }

  /** The marks that the teacher has sent and that got no answer. */
  const lost = new Map<string, string | null>();
  let arriveLate: (() => void) | undefined;
  /** The teacher learns that the server has a mark that she has sent. */
  function confirm(id: string, mark: string | null) {
    lost.delete(id);
    seen.set(id, mark);
  }
  /** Confirms the lost marks that the server has after all. A newer mark of hers then replaces such a one. */
  function confirmLost(latest: Roster<string>) {
    for (const [id, mark] of latest) {
      if (lost.get(id) !== mark) continue;
      confirm(id, mark);
      Object.assign(hers.get(id) ?? {}, { over: mark });
    }
  }

  /** A save, or the deletion of all marks. At each `yield` something else can happen. */
  function* save() {
    const isDeletion = !pick(8);
    const marks: Roster<string> = new Map(STUDENTS.map((id) => [id, isDeletion ? null : (shown(id) ?? 'present')]));
    const markOf = (id: string) => marks.get(id) ?? null;
    const press = { marks, pressed: book };
    const [seenBefore, lostBefore] = [new Map(seen), new Map(lost)];
    book = began(book);
    let lookedAt = steps.length;

    if (!isDeletion) {
      yield `she saves ${[...marks.values()]}`;
      const [found, latest] = [new Map(server), roster()];
      lookedAt = steps.length;
      yield 'the server gets the look';
      if (!pick(5)) return 'the look fails';
      const others = changedByOthers(press, latest);
      book = looked(book, latest, others);
      confirmLost(latest);
      for (const id of others) {
        check(found.get(id)?.isOthers === true, `others are blamed for her own mark of ${id}`);
        check(shown(id) === latest.get(id), `she does not see what others have given ${id}`);
        Object.assign(hers.get(id) ?? {}, { isSafe: true, aside: hers.get(id)?.aside ?? 'overruled' });
      }
      if (others.size) return `she is told that others have marked ${[...others]}`;
    }

    // All marks go out in one request, or each by itself.
    const [isWhole, fate] = [isDeletion || !pick(2), oneOf(FATES)];
    const fates = new Map(STUDENTS.map((id) => [id, isWhole ? fate : oneOf(FATES)]));
    const those = (...some: string[]) => STUDENTS.filter((id) => some.includes(fates.get(id) ?? ''));
    function arrive(id: string) {
      const now = server.get(id);
      if (!now || now.mark === markOf(id)) return;
      const isKnown = now.at > lookedAt || [seenBefore.get(id), lostBefore.get(id)].includes(now.mark);
      check(isDeletion || !now.isOthers || isKnown, `a colleague's mark of ${id} is overwritten unseen`);
      store(id, markOf(id), false);
    }
    those('stored', 'unanswered').forEach(arrive);
    yield `the server gets the ${isDeletion ? 'deletion' : 'marks'}: ${[...fates].map(([id, one]) => `${id} ${one}`)}`;

    // The app looks at the server again, and finds the marks that have arrived without an answer.
    for (const id of those('unanswered', 'late')) {
      book = unanswered(book, press, id);
      lost.set(id, markOf(id));
    }
    arriveLate = () =>
      those('late')
        .filter((id) => lost.has(id))
        .forEach(arrive);
    const isMissing = (id: string) => server.get(id)?.mark !== markOf(id);
    const failed = new Set([...those('refused'), ...those('late').filter(isMissing)]);
    if (failed.size === STUDENTS.length || (isWhole && failed.size)) return 'nothing is saved';

    book = saved(book, press, failed);
    for (const [id, now] of server) {
      const [last, isFailed] = [hers.get(id), failed.has(id)];
      const isNewer = now.at > lookedAt && (now.isOthers || isFailed);
      const isTrue = givenTo(book.given, id) !== undefined || book.stored.get(id) === now.mark || isNewer;
      check(isTrue, `${id} reads as saved with another mark`);
      if (!isFailed) confirm(id, markOf(id));
      if (!last) continue;
      const isDone = last.aside
        ? last.aside === 'overruled' || isDeletion
        : last.mark === givenTo(press.pressed.given, id) && !isFailed;
      if (isDone) Object.assign(last, { isSafe: true, isOver: true });
      else if (!isFailed && (!last.aside || last.over === press.pressed.stored.get(id))) last.over = markOf(id);
    }
    return `all is saved but ${[...failed]}`;
  }

  let saving: ReturnType<typeof save> | undefined;
  let isOpen = true;
  function leave() {
    book = left(book);
    for (const last of hers.values()) last.aside ??= 'left';
  }

  const events = {
    tap() {
      const [id, mark] = [oneOf(STUDENTS), oneOf(MARKS)];
      if (!isOpen) return;
      book = marked(book, { [id]: mark });
      hers.set(id, { mark, over: seen.get(id) ?? null, isSafe: server.get(id)?.mark === mark, isOver: false });
      return `she marks ${id} ${mark}`;
    },
    markElsewhere() {
      const [id, mark] = [oneOf(STUDENTS), oneOf(MARKS)];
      if (server.get(id)?.mark === mark) return;
      store(id, mark, true);
      return `a colleague marks ${id} ${mark}`;
    },
    answer() {
      const latest = roster();
      book = answered(book, {}, latest);
      confirmLost(latest);
      return `the screen shows ${[...latest.values()]}`;
    },
    goOnSaving() {
      if (!saving) {
        arriveLate?.();
        arriveLate = undefined;
        saving = save();
      }
      const { value, done } = saving.next();
      if (!done) return value;
      saving = undefined;
      book = ended(book);
      if (!isOpen) leave();
      return value;
    },
    arriveLate() {
      if (!arriveLate || saving) return;
      arriveLate();
      arriveLate = undefined;
      return 'what was late arrives';
    },
    turn() {
      isOpen = !isOpen;
      if (!isOpen && !saving) leave();
      return isOpen ? 'she comes back' : 'she leaves';
    },
    restart() {
      if (saving) return;
      if (pick(2)) arriveLate?.();
      // If the last mark never arrives, one that got lost before it may stand there. The app has forgotten that one.
      else for (const id of lost.keys()) Object.assign(server.get(id) ?? {}, { isOthers: true });
      arriveLate = undefined;
      book = reopened(NEW_BOOK, JSON.parse(JSON.stringify(toKeep(book))));
      const text = `the app is closed and opened, and ${events.answer()}`;
      // What has not arrived by now never will, so the same mark can only be a colleague's.
      lost.clear();
      return text;
    },
    bringBack() {
      const before = STUDENTS.map(shown);
      book = broughtBack(book, () => true);
      for (const [at, id] of STUDENTS.entries()) {
        const [last, mark] = [hers.get(id), givenTo(book.given, id)];
        const isRight = last?.mark === mark && !last?.isOver && book.given[id]?.over === before[at];
        check(isRight || shown(id) === before[at], `${id} gets a mark back that is not the last`);
        if (last && mark) last.aside = undefined;
      }
      return 'she brings back what is hidden';
    },
    dropAll() {
      if (pick(5)) return;
      book = reset(book);
      for (const last of hers.values()) Object.assign(last, { isSafe: true, isOver: true });
      return 'she drops all';
    },
  };

  /** Checks that the teacher's last marks are still there, unless they were saved, or a colleague has changed the ones she left unsaved. */
  function look() {
    for (const id of STUDENTS) {
      const [last, kept, stored] = [hers.get(id), book.given[id], book.stored.get(id) ?? null];
      if (givenTo(book.given, id) === undefined) seen.set(id, stored);
      if (!last || last.isSafe) continue;
      const isKept = kept?.mark === last.mark && kept.aside === last.aside;
      const isStored = !saving && stored === last.mark && (!lost.has(id) || lost.get(id) === stored);
      const isChanged = last.aside !== undefined && stored !== last.over;
      check(isKept || isStored || isChanged, `her mark of ${id} is lost`);
      last.isSafe = !isKept || isChanged;
    }
  }
  const { tap, answer, goOnSaving } = events;
  const all = [...Object.values(events), tap, answer, goOnSaving, goOnSaving, goOnSaving];
  steps.push(answer());
  for (let step = 0; step < 30; step++) {
    look();
    const text = oneOf(all)();
    if (text) steps.push(text);
  }
}

// `SEEDS=1000000 jest src/data/marks.test.ts` plays more.
test('two people at one register lose nothing on a bad line', () => {
  for (let seed = 1; seed <= Number(process.env.SEEDS ?? 20_000); seed++) play(seed);
});
