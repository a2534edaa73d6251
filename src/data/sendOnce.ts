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
import {
  type AnswerKind,
  type Found,
  firstPage,
  type Message,
  next,
  type Presence,
  presenceOf,
  questionAbout,
  type SendPress,
} from './once';
import { CHANGED, type Fate, isOpen, isOver, type Outcome, report, UNSURE, unlessAnswered, useChange } from './send';
import { asKept, nameOf, type Server, useServer } from './server';
import { signInNumber } from './signIn';
import { lastMessage } from './unanswered';

export { type Found, firstPage };

export type Once<Vars> = {
  /** The message in words, as the person reads it. It names everything in which two messages can differ. The first line is its name. */
  says: (variables: Vars) => string;
  /** Whom or what the message is for, such as the student of a payment. A lost answer doesn't hold up payments for other students. */
  to?: (variables: Vars) => unknown;
  /** Gives the school's list in which the message would appear; nothing if there is no such list. */
  find?: (variables: Vars, server: Server) => Promise<Found | null | undefined>;
  /** After an internal error of the school's server: whether it can't have stored the message, such as a payment to an unknown person. */
  isImpossible?: (variables: Vars, server: Server) => Promise<boolean>;
  /** The verb in the app's questions and on their buttons, such as "Pay" in "Pay again?". */
  verb?: string;
  /** What the person reads when nobody can tell whether the message has arrived. */
  maybe?: string;
  /** How long to wait for an answer, in milliseconds, where nobody can wait for a minute. */
  patience?: number;
  /** Runs after a refusal, for example to delete the message's files. It doesn't run if an earlier message may need the same files. */
  onRefused?: (variables: Vars) => unknown;
};

type Sending = {
  refresh?: 'front' | 'none';
  /** Gives whether the school still has what the person saw. If not, nothing is sent and the person is told. */
  unchanged?: () => Promise<boolean>;
  /** The `begin` of a form. It stops the message if the person has left the form before the message is sent. */
  begin?: Begin;
};

/** Said to somebody who has left the form before the question whether to send the same message a second time. */
const NOT_AGAIN: Outcome['refused'] = [
  'Not sent again',
  'The first one has arrived. If you need a second one, please send it again.',
  'always',
];

/** Why the school didn't say yes, in its own words; an empty text if it didn't answer. */
const reasonIn = ({ root, error }: Fate<unknown>) =>
  root?.message || (CombinedGraphQLErrors.is(error) ? explain(error, '') : '');

/** The last press on "Send" for each kind of message, until it ends. The next press waits for it, even on another screen. */
const running = new Map<string, Promise<unknown>>();
/** The kinds of messages that were sent since the app was started. Lists that were loaded before don't show those messages. */
const sentKinds = new Set<string>();

/**
 * Sends what creates something new, such as a notice or a payment, and takes care that nothing is created twice. After a lost answer, the
 * next message of the same kind first looks for the lost one, also after a restart and in other tabs. If the school has that one, or if
 * nobody can tell, the person reads what it said and decides whether to send the next one as well. `once.ts` holds these rules.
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

  /** Gives the rows that the school has, or nothing if it doesn't show them. Fails without a connection or a sign-in. */
  const rowsFor = async (variables: Vars, from: Server) =>
    (await find?.(variables, from).catch(unlessAnswered)) ?? undefined;

  const lookFor = async (message: Message<Vars>) =>
    presenceOf(message, message.said?.before ? await rowsFor(message.said.variables, server) : undefined);

  async function answerIn(fate: Fate<Root>, variables: Vars): Promise<AnswerKind> {
    if (fate.done) return 'yes';
    if (fate.unsent) return 'unsent';
    if (!isOpen(fate)) return 'no';
    const isAnswered = CombinedGraphQLErrors.is(fate.error);
    if (isAnswered && (await isImpossible?.(variables, server).catch(() => false))) return 'no';
    return reasonIn(fate) ? 'broken' : 'lost';
  }

  type Turn = Omit<Sending, 'refresh'> & { kind: string; signIn: number; isAwaited: () => boolean };

  /** Does what `next` decides, step by step, until the person knows the outcome. */
  async function once(variables: Vars, { kind, signIn, unchanged, begin, isAwaited }: Turn): Promise<Root | null> {
    const text = says(variables).trim();
    const last = lastMessage<Vars>(person, kind);
    const press: SendPress<Vars> = { says: text, earlier: await last.get() };
    /** The outcome of the last request. */
    let fate: Fate<Root> = { done: false };
    // If the person has left the screen, the outcome also names the message.
    const tell = (own = words) =>
      report({ ...fate, signIn }, isHere.current ? own : { ...own, name: text.split('\n')[0] });

    while (!isOver({ ...fate, signIn })) {
      const step = next({ ...press, isAwaited: isAwaited(), isLeft: !!begin && !isHere.current });
      if (step.keep !== undefined) await last.keep(step.keep);
      switch (step.do) {
        case 'find earlier':
          press.earlierIs = await lookFor(step.message).catch((error: ErrorLike): Presence => {
            fate = { done: false, error };
            return 'unseen';
          });
          break;
        case 'ask':
          begin?.();
          press.isWanted = await confirm(...questionAbout(step, { says: text, verb, maybe }));
          break;
        case 'prepare': {
          if (unchanged && !(await unchanged())) {
            fate = { done: false, says: false, error: new Error(CHANGED) };
            return tell();
          }
          const rows = await rowsFor(variables, sentKinds.has(kind) ? server : screens);
          begin?.();
          press.sent = { at: Date.now(), said: { says: text, variables, before: rows?.map(([id]) => id) ?? null } };
          break;
        }
        case 'send':
          fate = await change(variables);
          press.answer = await answerIn(fate, variables);
          break;
        case 'find sent':
          press.sentIs = await lookFor(step.message).catch((): Presence => 'unseen');
          break;
        case 'tell': {
          if (step.verdict === 'sent') {
            if (press.sent) sentKinds.add(kind);
            // The message has arrived, even if the answer said otherwise.
            if (!fate.done) fate = { done: true };
            return tell();
          }
          // An error could still come from what the server does after it has stored the message, such as telling others of it.
          if (step.dropFiles && fate.says === false) onRefused?.(variables);
          if (step.verdict === 'not sent') return tell();
          if (step.verdict === 'try again') return tell({ refused: UNSURE });
          if (step.verdict === 'not again') return tell({ refused: NOT_AGAIN });
          const reason = press.sent ? reasonIn(fate) || 'No answer came.' : explain(fate.error);
          return tell({ refused: ['Not confirmed', joinParts([reason, maybe], '\n'), 'always'] });
        }
        case 'nothing':
          return null;
      }
    }
    return null;
  }

  async function sendOnce(variables: Vars, { refresh = 'front', ...looks }: Sending = {}): Promise<Root | null> {
    const kind = `${nameOf(mutation)} ${asKept(to?.(variables))}`;
    const key = `${owner} ${person} ${kind}`;
    const signIn = signInNumber();
    const answer = await alone(() => {
      const isAwaited = () => running.get(key) !== run;
      const run: Promise<Root | null> = Promise.resolve(running.get(key))
        .then(() => once(variables, { ...looks, kind, signIn, isAwaited }))
        .catch((error: ErrorLike) => report<Root>({ error, done: false, signIn }, words))
        .finally(() => isAwaited() || running.delete(key));
      running.set(key, run);
      return run;
    });
    if (answer !== undefined && refresh === 'front') noteChange();
    return answer ?? null;
  }
  return [sendOnce, sending] as const;
}
