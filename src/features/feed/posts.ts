import type { TypedDocumentNode } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useRef } from 'react';
import type { ResultOf } from '@/api/graphql';
import { GET_ALL_NEWSFEED } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { nepaliDate } from '@/calendar/written';
import { type Moment, wallClock } from '@/core/schoolTime';
import { noteChange } from '@/ui/changes';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { toast } from '@/ui/toast';

type Answer = ResultOf<typeof GET_ALL_NEWSFEED>;
export type NewsFeedPost = NonNullable<NonNullable<Answer['getPaginatedNewsFeedMobile']>['newsfeeds']>[number];

/** The school's latest posts, which is all that the feed shows. */
export const LATEST = { query: GET_ALL_NEWSFEED, variables: { page: 1, limit: 10 } };
export const postsOf = (data: Answer | null | undefined) => data?.getPaginatedNewsFeedMobile?.newsfeeds ?? [];

export type NewsFeedPostKind = 'mcq' | 'image' | 'link' | 'text';

export function postKind({ question, imageFiles, linkUrls }: NewsFeedPost): NewsFeedPostKind {
  if (question?.[0]?.options?.length) return 'mcq';
  if (imageFiles?.length) return 'image';
  return linkUrls?.length ? 'link' : 'text';
}

/** "Poush 2, 2082 14:05 BS" by the school's clock. */
export function postTime(value: Moment) {
  const moment = readInstant(value);
  return `${nepaliDate(value)}${moment ? ` ${wallClock(moment).toISOString().slice(11, 16)}` : ''} BS`;
}

type Look = () => Promise<boolean>;

/**
 * Sends a change of the feed once. `isThere` looks at the server after a lost answer: at once, and before the same thing goes out
 * again. The feed takes everything as one JSON text; `wish` tells apart what has the same text, such as a like and its end.
 */
export function useSendOnce<Data>(
  mutation: TypedDocumentNode<Data, { input: string }>,
  words: Outcome & { done: [string] },
) {
  const [send, sending] = useSend(mutation, words);
  const lost = useRef<{ sent: string; isThere: Look }>(undefined);

  async function sendOnce(message: object, isThere: Look, wish?: unknown) {
    const input = JSON.stringify(message);
    const sent = `${wish} ${input}`;
    const before = lost.current?.sent === sent ? lost.current : undefined;
    lost.current = undefined;
    if (before && (await before.isThere())) {
      if (words.as === 'title') tell(words.done[0]);
      else toast('success', words.done[0]);
      noteChange();
      return true;
    }
    const last = before ?? { sent, isThere };
    const arrived = async () => {
      const there = await last.isThere();
      if (!there) lost.current = last;
      return there;
    };
    return !!(await send({ input }, { words: { ...words, arrived } }));
  }
  return [sendOnce, sending] as const;
}

/** Asks the server itself for the latest posts. None when it does not answer. */
export function useLatestPosts() {
  const client = useApolloClient();
  return {
    ask: () =>
      client.query({ ...LATEST, fetchPolicy: 'network-only' }).then(
        ({ data }) => postsOf(data),
        () => [],
      ),
    /** Those that the phone has already; nothing before it has asked. */
    known: () => client.readQuery(LATEST)?.getPaginatedNewsFeedMobile?.newsfeeds,
  };
}
