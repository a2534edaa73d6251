import type { ResultOf } from '@/api/graphql';
import { GET_ALL_NEWSFEED } from '@/api/shared';
import { nepaliDate } from '@/calendar/written';
import { type Moment, readInstant, wallClock } from '@/core/schoolTime';
import type { Received } from '@/data/ask';
import { findRow, type Server } from '@/data/server';

type Answer = Received<ResultOf<typeof GET_ALL_NEWSFEED>>;
export type NewsFeedPost = NonNullable<Answer['getPaginatedNewsFeedMobile']['newsfeeds']>[number];

/** The query for the ten latest posts. The feed shows no others. */
export const LATEST = { query: GET_ALL_NEWSFEED, variables: { page: 1, limit: 10 } };
export const postsOf = (data: Answer) => data.getPaginatedNewsFeedMobile.newsfeeds ?? [];

export type NewsFeedPostKind = 'mcq' | 'image' | 'link' | 'text';

export function postKind({ question, imageFiles, linkUrls }: NewsFeedPost): NewsFeedPostKind {
  if (question?.[0]?.options?.length) return 'mcq';
  if (imageFiles?.length) return 'image';
  return linkUrls?.length ? 'link' : 'text';
}

/** A time in Nepal as "Poush 2, 2082 14:05 BS". */
export function postTime(value: Moment) {
  const moment = readInstant(value);
  return `${nepaliDate(value)}${moment ? ` ${wallClock(moment).toISOString().slice(11, 16)}` : ''} BS`;
}

/** A post as the server has it now; undefined when it was deleted. Throws when the app can't find out. */
export const postAt = (server: Server, id: string | null) =>
  findRow<NewsFeedPost>(
    async (page) => {
      const { getPaginatedNewsFeedMobile: found } = await server(LATEST.query, { ...LATEST.variables, page });
      return { rows: found.newsfeeds, total: found.total };
    },
    (one) => one.newsFeedId === id,
  );

/** Variables for the feed's operations: the server takes the whole message as one JSON text. */
export const asText = (message: object) => ({ input: JSON.stringify(message) });
