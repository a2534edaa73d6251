import { joinParts } from '@/ui/text';

// The rules of `useSendOnce`, so that nothing is created twice. After a press on "Send", `next` decides what the app does, step by step.
//
// For example, a notice is sent and the connection breaks before the answer:
//   prepare – send – find sent – tell "try again"
// The person presses "Send" again. The school has the notice, and the person doesn't want a second one:
//   find earlier – ask – tell "sent"
//
// Nothing in this file sends, stores or asks anything, so `once.test.ts` can play thousands of such stories.

/**
 * A message that was sent. The app stores the last one of each kind until its outcome is known, also over a restart. Notices are one kind,
 * and the payments of one student are another.
 */
export type Message<Vars> = {
  /** When it was sent. Tabs recognise a message by this time. */
  at: number;
  /** What the message said. Only the tab that sent it knows this, and a browser forgets it at the next sign-in. */
  said?: {
    /** The message in words, as the person reads it. */
    says: string;
    variables: Vars;
    /** The ids of the rows that the school had before this message; null if the school doesn't show them. */
    before: readonly (string | null)[] | null;
  };
  /** True after the person has read about this message and sent the next one as well. The app doesn't ask about it again. */
  isSettled?: boolean;
};

/** Whether the school has a message. */
export type Presence =
  | 'there'
  | 'absent'
  /** The school's list doesn't show whether it has the message. */
  | 'unclear'
  /** The app could not ask the school, such as without a connection. */
  | 'unseen';

/** What comes back after a message was sent. */
export type AnswerKind =
  | 'yes'
  | 'no'
  /** The school's server reports an internal error, perhaps after it stored the message. */
  | 'broken'
  /** No answer came, or none in time. */
  | 'lost'
  /** The message never left, such as without a connection or a sign-in. */
  | 'unsent';

/** What the app knows about one press on "Send". It begins with `says` and `earlier`, and each step adds what it has found out. */
export type SendPress<Vars> = {
  /** The new message in words, as the person reads it. */
  says: string;
  /** The stored message of the same kind. It may come from another tab, or from before a restart. */
  earlier?: Message<Vars>;
  /** Whether the school has the earlier message. */
  earlierIs?: Presence;
  /** Whether the person wants to send the new message as well, after reading about the earlier one. */
  isWanted?: boolean;
  /** Whether the person has left the form, and so wants to send nothing more. */
  isLeft?: boolean;
  /** The new message, once it is ready to be sent. */
  sent?: Message<Vars>;
  answer?: AnswerKind;
  /** Whether the school has the new message, if the answer didn't tell. */
  sentIs?: Presence;
  /** Whether the person has pressed "Send" again meanwhile, such as on another screen. That press waits until this one has ended. */
  isAwaited?: boolean;
};

/** What the person is told in the end. */
type Verdict =
  | 'sent'
  | 'not sent'
  /** The message was not sent this time, but the school has an earlier one that says the same. */
  | 'not again'
  /** Nobody knows whether the message has arrived, but the next press can find out. */
  | 'try again'
  /** Nobody knows whether the message has arrived, so the person has to look for it. */
  | 'look for it';

type Action<Vars> =
  /** Look for a message at the school. */
  | { do: 'find earlier' | 'find sent'; message: Message<Vars> }
  /** Ask the person whether to send the new message as well. `questionAbout` has the words. */
  | { do: 'ask'; earlier: Message<Vars>; isThere: boolean }
  /** Note which rows the school has now, so that the new message can be told from them later. */
  | { do: 'prepare' }
  | { do: 'send' }
  /** Tell how it went, and end. With `dropFiles`, the message's files can be deleted, since no message at the school needs them. */
  | { do: 'tell'; verdict: Verdict; dropFiles?: boolean }
  /** End without a word: the person has decided not to send the message. */
  | { do: 'nothing' };

/** What the app does next. Before that, it stores the message in `keep` in place of the earlier one; null only removes the earlier one. */
export type Step<Vars> = Action<Vars> & { keep?: Message<Vars> | null };

export function next<Vars>(press: SendPress<Vars>): Step<Vars> {
  const { says, earlier, earlierIs, isWanted, isLeft, sent, answer, sentIs, isAwaited } = press;
  // A person who wants to send both messages is not asked about the earlier one again.
  const settled = earlier && isWanted ? { ...earlier, isSettled: true } : earlier;

  // While the school may have the earlier message, the new one is sent only if the person wants both.
  if (!sent) {
    if (!earlier || earlier.isSettled || earlierIs === 'absent') return { do: 'prepare' };
    if (!earlierIs) return { do: 'find earlier', message: earlier };
    const isThere = earlierIs === 'there';
    const isSame = earlier.said?.says === says;
    // The new message is not sent now. But if it says the same as the earlier one, the school may have it already.
    if (earlierIs === 'unseen') return { do: 'tell', verdict: earlier.said && !isSame ? 'not sent' : 'look for it' };
    // Somebody who has left the form can't say whether the school needs this message a second time. So the earlier one stays stored.
    if (isWanted === undefined)
      return isLeft && isThere && isSame ? { do: 'tell', verdict: 'not again' } : { do: 'ask', earlier, isThere };
    if (isWanted) return { do: 'prepare', keep: settled };
    // The person wants this message only once, and the school has it.
    if (isThere && isSame) return { do: 'tell', verdict: 'sent', keep: isAwaited ? earlier : null };
    return { do: 'nothing' };
  }

  // The message is stored before it is sent, since the app may be closed before the answer.
  if (!answer) return { do: 'send', keep: sent };
  // If another press waits, it must first ask about this message, so the message stays stored.
  if (answer === 'yes' || sentIs === 'there') return { do: 'tell', verdict: 'sent', keep: isAwaited ? sent : null };
  const isClear = answer === 'no' || answer === 'unsent';
  if (!isClear && !sentIs) return { do: 'find sent', message: sent };
  // The school doesn't have the new message, and may still have the earlier one.
  if (isClear)
    return { do: 'tell', verdict: 'not sent', keep: settled ?? null, dropFiles: answer === 'no' && !earlier };
  // From here on the new message stays stored, since it may still arrive.
  if (sentIs === 'absent') return { do: 'tell', verdict: 'not sent' };
  return { do: 'tell', verdict: answer === 'lost' && sentIs === 'unseen' ? 'try again' : 'look for it' };
}

/** What is stored for a kind of message. All tabs share `last`, which only says when the last one was sent. `own` is this tab's message. */
export type Stored<Vars> = { last?: Message<Vars>; own?: Message<Vars> };

/** The earlier message for the next press: this tab's own, unless another tab has sent one since. */
export const earlierOf = <Vars>({ last, own }: Stored<Vars>) => (last && last.at !== own?.at ? last : own);

/** What is stored after a step with `keep`. If another tab has sent a message since, `last` remains that one. */
export const storedWith = <Vars>({ last, own }: Stored<Vars>, keep: Message<Vars> | null): Stored<Vars> => ({
  last: last && last.at !== own?.at ? last : keep ? { at: keep.at } : undefined,
  own: keep ?? undefined,
});

/** The rows that the school has of a kind, or the newest of them: the id of each, and whether it says the same as a message. */
export type Found = readonly (readonly [id: string | null, isIt: boolean])[];

/**
 * The first page of a list, for `find`. If the list begins with the oldest row, a new one is on the last page and only changes the `total`.
 * So this adds one entry for all other pages. Its id is the total, or null if nobody knows whether there are other pages.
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

/** Looks for a message among the rows that the school has now. */
export function presenceOf<Vars>({ said }: Message<Vars>, now: Found | null | undefined): Presence {
  const before = said?.before;
  if (!before || !now) return 'unclear';
  const added = now.filter(([id]) => id === null || !before.includes(id));
  if (added.some(([, isIt]) => isIt)) return 'there';
  // A new row may be the message in other words. A list that was full before and is empty now can't be trusted.
  return added.length || (before.length && !now.length) ? 'unclear' : 'absent';
}

const timeOf = (at: number) =>
  new Date(at).toLocaleString('en-GB', { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' });

/** The first line of a text and all lines that `other` doesn't have, cut where they are long. */
const newIn = (text: string, other: string) =>
  text
    .split('\n')
    .filter((line, at) => !at || !other.split('\n').includes(line))
    .map((line) => (line.length > 80 ? `${line.slice(0, 79)}…` : line))
    .join('\n');

type Question = [title: string, text: string, yes: string, choices?: { no?: string; destructive?: boolean }];

/** The question whether to send a new message as well, for `confirm`. It shows what the earlier one said. */
export function questionAbout<Vars>(
  { earlier: { at, said }, isThere }: { earlier: Message<Vars>; isThere: boolean },
  { says, verb, maybe }: { says: string; verb: string; maybe: string },
): Question {
  const isOther = said && said.says !== says;
  const fate = isThere ? `It has arrived: with ${isOther ? 'this' : 'another'} one there will be two.` : maybe;
  if (isOther) {
    const parts = [newIn(says, said.says), `Before it, on ${timeOf(at)}, this was sent:`, said.says, fate];
    return [`${verb} this too?`, joinParts(parts, '\n\n'), verb];
  }
  const parts = [said?.says, `${said ? 'This' : 'One like it'} was sent on ${timeOf(at)}. ${fate}`];
  const choices = { no: isThere ? 'Only Once' : undefined, destructive: isThere };
  return [`${verb} again?`, joinParts(parts, '\n\n'), `${verb} Again`, choices];
}
