import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useContext } from 'react';
import { confirm } from '@/ui/dialogs';
import { joinParts } from '@/ui/text';
import { useAlone } from '@/ui/useAlone';
import { useIsHere } from '@/ui/useIsHere';
import { DataOwner, DataPerson, explain } from './ask';
import type { Begin } from './begin';
import { noteChange } from './changes';
import { CHANGED, type Fate, isOver, isUnsent, type Outcome, report, UNSURE, useChange } from './send';
import { asKept, nameOf, type Server, useServer } from './server';
import { signInNumber } from './signIn';
import { placeOf, type Unanswered } from './unanswered';

/** All that the school has of a kind, or the newest: the id of each, and whether it says what was sent. */
export type Found = readonly (readonly [id: string | null, isIt: boolean])[];

/**
 * The first page of a list, for `find`. A school may begin with the oldest: then a new one stands on the last page, and the number of all
 * tells of it. Where the school doesn't give that, nobody can tell what follows a full page.
 */
export function firstPage<Row>(
  rows: readonly Row[] | null | undefined,
  { limit, total }: { limit: number; total?: unknown },
  read: (row: Row) => Found[number],
): Found | undefined {
  const found = rows?.map(read);
  if (!found || (total == null && found.length < limit)) return found;
  return [...found, [total == null ? null : `${total} in all`, false]];
}

export type Once<Vars> = {
  /** What the person reads of it where its outcome is in doubt: all that makes two of a kind differ. The first line is its name. */
  says: (variables: Vars) => string;
  /** Whom it pays, or what else it is for: what is for another is of another kind. */
  to?: (variables: Vars) => unknown;
  /** Where it would be at the school; nothing where that can't be learnt. */
  find?: (variables: Vars, server: Server) => Promise<Found | null | undefined>;
  /** After an error that tells a reason: whether the school can't have stored it before, as for somebody whom it doesn't know. */
  isImpossible?: (variables: Vars, server: Server) => Promise<boolean>;
  /** "Pay", for the question whether to do so again. */
  verb?: string;
  /** What may have happened after a lost answer, and who knows, where the app can't look for it. */
  maybe?: string;
  /** How long nothing may have come of an answer, in milliseconds, where nobody can wait for a minute. */
  patience?: number;
  /** Only when no earlier one can have arrived. */
  onRefused?: (variables: Vars) => unknown;
};

type Sending = {
  refresh?: 'front' | 'none';
  /** Gives whether the school still has what the person saw. Nothing goes out over anything else, and the person is told. */
  unchanged?: () => Promise<boolean>;
  /** From the form: whoever leaves it before stops this. */
  begin?: Begin;
};

const firstLine = (text: string) => text.split('\n')[0];

/** Its name, and in what it differs from `other`, which is shown below: long lines are cut. */
const newIn = (text: string, other: string) =>
  text
    .split('\n')
    .filter((line, at) => !at || !other.split('\n').includes(line))
    .map((line) => (line.length > 80 ? `${line.slice(0, 79)}…` : line))
    .join('\n');

const momentOf = (time: number) =>
  new Date(time).toLocaleString('en-GB', { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' });

/** The school may have stored a message before it failed with this; any other error says no. */
const isBroken = (error: ErrorLike | undefined) =>
  !CombinedGraphQLErrors.is(error) ||
  error.errors.some(
    ({ message, extensions }) => extensions?.code === 'INTERNAL_SERVER_ERROR' || /internal server error/i.test(message),
  );

/** What is on its way of each kind, also from screens that are closed by now. */
const flights = new Map<string, Promise<unknown>>();
/** The kinds of which this phone has sent something lately: the lists that it remembers may be older. */
const recent = new Set<string>();

/**
 * `useSend` for what makes something new, which must not be there twice. As long as nobody knows what has become of a message, the next
 * one of its kind, whatever it says, looks for that first, also after a restart and in other tabs. Where it is there, or nobody can
 * tell, the person reads what it said and decides whether the next one goes out as well.
 */
export function useSendOnce<Data, Vars extends OperationVariables>(
  mutation: TypedDocumentNode<Data, Vars>,
  words: Outcome,
  {
    says,
    to,
    find,
    isImpossible,
    verb = 'Send',
    maybe = 'It may have been saved all the same: please look for it first.',
    patience,
    onRefused,
  }: Once<Vars>,
) {
  type Root = NonNullable<Data[keyof Data]>;
  const owner = useContext(DataOwner);
  const person = useContext(DataPerson);
  const server = useServer();
  const screens = useServer({ trustsScreens: true });
  const change = useChange(mutation, patience);
  const [alone, sending] = useAlone();
  const isHere = useIsHere();

  /** What the school has; nothing where it doesn't say so. Fails without a line or a sign-in, as the message would. */
  const look = async (variables: Vars, asked: Server) =>
    find?.(variables, asked).catch((error: ErrorLike) => {
      if (error.name === 'TypeError' || error.name === 'AbortError' || isUnsent(error)) throw error;
    });

  /** Whether a message is there; nothing where nobody can tell. */
  async function seek({ said }: Unanswered<Vars>) {
    const before = said?.before;
    const found = before && (await look(said.variables, server));
    if (!found) return undefined;
    const added = found.filter(([id]) => id === null || !before.includes(id));
    if (added.some(([, isIt]) => isIt)) return true;
    // The school may write it otherwise, it may stand on another page, or this is another list.
    return added.length || (before.length && !found.length) ? undefined : false;
  }

  /** Told in an alert: no other message may take its place before it was read. */
  const doubt = (reason: string): Outcome => ({
    refused: ['Not confirmed', joinParts([reason, maybe], '\n'), 'always'],
  });

  function askAgain({ at, said }: Unanswered<Vars>, text: string, isThere: boolean, isSame: boolean) {
    const fate = isThere ? `It has arrived: with ${isSame ? 'another' : 'this'} one there will be two.` : maybe;
    // Else the first one would seem to go out again.
    if (said && !isSame)
      return confirm(
        `${verb} this too?`,
        joinParts([newIn(text, said.says), `Before it, on ${momentOf(at)}, this was sent:`, said.says, fate], '\n\n'),
        verb,
      );
    const lines = [said?.says, `${said ? 'This' : 'One like it'} was sent on ${momentOf(at)}. ${fate}`];
    const choices = { no: isThere ? 'Only Once' : undefined, destructive: isThere };
    return confirm(`${verb} again?`, joinParts(lines, '\n\n'), `${verb} Again`, choices);
  }

  type Press = Omit<Sending, 'refresh'> & { kind: string; signIn: number; isLast: () => boolean };
  async function once(variables: Vars, { kind, signIn, unchanged, begin, isLast }: Press): Promise<Root | null> {
    const text = says(variables).trim();
    // Whoever has left the form reads what the outcome is about.
    const tell = (fate: Fate<Root>, own = words) =>
      report({ signIn, ...fate }, isHere.current ? own : { ...own, name: firstLine(text) });
    const place = placeOf<Vars>(person, kind);

    const earlier = await place.get();
    const isSame = earlier?.said?.says === text;
    const there = earlier && !earlier.isSettled && (await seek(earlier).catch((error: ErrorLike) => error));
    if (typeof there === 'object')
      return tell({ error: there, done: false }, earlier?.said && !isSame ? words : doubt(explain(there)));
    if (earlier && there !== false) {
      begin?.();
      const isWanted = await askAgain(earlier, text, !!there, isSame);
      if (isOver({ signIn }) || !(isWanted || (isSame && there))) return null;
      if (!isWanted) {
        await place.forget(earlier);
        return tell({ done: true });
      }
      earlier.isSettled = true;
      await place.note(earlier);
    }

    if (unchanged && !(await unchanged())) return tell({ error: new Error(CHANGED), done: false });
    const known = await look(variables, recent.has(kind) ? server : screens);
    begin?.();
    const sent = { at: Date.now(), said: { says: text, variables, before: known?.map(([id]) => id) ?? null } };
    await place.note(sent);
    const fate = await change(variables);
    if (isOver(fate)) return null;

    const { root, error, says: answer, done, unsent } = fate;
    const isClear = done || unsent || answer === false;
    const arrived = isClear ? done : await seek(sent).catch(() => null);
    if (arrived) {
      recent.add(kind);
      // Whoever has pressed meanwhile, in the same form opened once more, reads of this one.
      if (isLast()) await place.forget(sent);
      return tell({ ...fate, root: done ? root : undefined, done: true });
    }
    const isRefused =
      answer === false ||
      !isBroken(error) ||
      (CombinedGraphQLErrors.is(error) && !!(await isImpossible?.(variables, server).catch(() => false)));
    // The earlier one is as it was.
    if (isRefused || unsent) await (earlier ? place.note(earlier) : place.forget(sent));
    // Else the first may have arrived, and hold what this one has brought along.
    if (answer === false && !earlier) onRefused?.(variables);
    const reason = root?.message || (CombinedGraphQLErrors.is(error) ? explain(error, '') : '');
    if (isRefused || arrived === false) return tell({ ...fate, done: false }, words);
    // The next press can still look for it.
    const canLook = arrived === null && !reason;
    return tell({ ...fate, done: false }, canLook ? { refused: UNSURE } : doubt(reason || 'No answer came.'));
  }

  async function sendOnce(variables: Vars, { refresh = 'front', ...looks }: Sending = {}): Promise<Root | null> {
    const kind = `${nameOf(mutation)} ${asKept(to?.(variables))}`;
    const key = `${owner} ${person} ${kind}`;
    const signIn = signInNumber();
    const answer = await alone(() => {
      const isLast = () => flights.get(key) === flight;
      const flight: Promise<Root | null> = Promise.resolve(flights.get(key))
        .then(() => once(variables, { ...looks, kind, signIn, isLast }))
        .catch((error: ErrorLike) => report<Root>({ error, done: false, signIn }, words))
        .finally(() => isLast() && flights.delete(key));
      flights.set(key, flight);
      return flight;
    });
    if (answer !== undefined && refresh === 'front') noteChange();
    return answer ?? null;
  }
  return [sendOnce, sending] as const;
}
