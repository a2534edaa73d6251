// What parents write to the school, under which categories and on which days.
import { randomUUID } from 'node:crypto';
import { guardian, weekday } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, matches, refused } from './kit.mts';

type Category = { feedbackCategoryId: string; name: string; description: string | null };
type Feedback = {
  feedbackId: string;
  message: string;
  status: string | null;
  categoryId: string | null;
  parent: { parentId: string; fullName: string } | null;
  createdAt: string;
};
/**
 * Counts only while the schedule type is CustomByDay. It holds category ids, not categories, so a
 * renamed category needs no change here.
 */
type Day = { day: string; isEnabled: boolean; categoryIds: string[] };

/**
 * The order matters: the ids are made from the position, and the third value of each row in
 * written points to a position here. A new entry belongs at the end.
 */
const texts = [
  ['Teaching Quality', 'Lessons, explanations and the pace of a class.'],
  ['School Bus', 'Stops, times and how safely it is driven.'],
  [
    'Canteen and Drinking Water',
    'What is served at noon, how clean the taps are, and whether there is enough for all.',
  ],
  ['Homework', null],
  ['Exams and Results', 'Dates, marks and how they are explained.'],
  ['Library', null],
  ['Sports', 'Grounds, teams and matches.'],
  ['Cleanliness', 'Classrooms, corridors and toilets.'],
  ['Safety at the Gate', null],
  ['Fees and Receipts', 'Bills that are wrong or late.'],
  ['Events and Excursions', null],
  ['Communication between the School and the Families of the Lower Classes', null],
] as const;

/** Status, age in hours, category and text. The same status has several spellings, such as "closed" and "Closed", as in real schools. */
const written = [
  ['open', 3.5, 1, 'The bus was 20 minutes late on three days of this week.'],
  ['closed', 30, 0, 'The sums of chapter 4 went too fast. Could they be explained once more?'],
  ['working', 149, 2, 'There was no water on the second floor after the break.'],
  ['finalclose', 170, 4, 'Two marks were missing on the report card.'],
  ['Closed', 400, 3, 'Too much homework for one evening.'],
  ['seen', 500, null, 'Thank you for the concert!'],
  ['reopened', 600, 9, 'The receipt of Baisakh still names the old amount.'],
] as const;
const others = ['Gita Adhikari', 'Ram Prasad Bhattarai', 'Sunita Gurung', ''];

/**
 * Repeats the seven texts until there are 32 rows. Row 8, for example, takes text 1 in round 1, so
 * it is closed, 30 + 700 = 730 hours old, and comes from parent-2.
 */
const seeds = (now: Date) =>
  Array.from({ length: 32 }, (_, at): Feedback => {
    const [status, hours, category, message] = written[at % written.length] ?? written[0];
    // Each round is 700 hours older than the one before. The ages in written rise and stay below
    // 700, so the whole list runs from newest to oldest.
    const round = Math.floor(at / written.length);
    // Every second round of these texts comes from the parent who can sign in.
    const own = round % 2 === 0;
    const parent = own
      ? { parentId: guardian.guardianId, fullName: guardian.guardianName }
      : { parentId: `parent-${2 + (at % 4)}`, fullName: others[at % 4] ?? '' };
    // Category positions count from 0 and ids from 1, so position 1 becomes feedback-category-2,
    // the school bus.
    return {
      feedbackId: `feedback-${at + 1}`,
      message,
      status,
      categoryId: category === null ? null : `feedback-category-${category + 1}`,
      parent,
      createdAt: new Date(now.getTime() - (hours + 700 * round) * 3_600_000).toISOString(),
    };
  });

/**
 * The anchors make the whole role match, with its capital letter. Teachers are not part of the
 * office.
 */
const OFFICE = /^(Principal|Admin|Staff)$/;
/** The status that follows another one when the office moves a feedback on. */
const next: Record<string, string> = { open: 'seen', seen: 'working', working: 'closed', reopened: 'working' };

export function feedback(): Answers {
  let categories = texts.map(
    ([name, description], at): Category => ({ feedbackCategoryId: `feedback-category-${at + 1}`, name, description }),
  );
  let settings = { isEnabled: true, scheduleType: 'EveryTime', daySettings: [] as Day[] };
  // Empty until a request brings the time. Handlers have to go through all, which fills it once
  // and then returns the same array, so added rows and changed statuses last.
  let stored: Feedback[] | undefined;
  // The dates count back from the first request.
  const all = ({ now }: Context) => {
    stored ??= seeds(now);
    return stored;
  };

  // Gives the categories in their own order, not in that of the ids. Null and ids of deleted
  // categories drop out without an error.
  const named = (ids: readonly (string | null)[]) => categories.filter((one) => ids.includes(one.feedbackCategoryId));
  // The category is looked up at each reading, so a new name shows on old feedback too. Feedback
  // without a category gets null.
  const shown = (one: Feedback) => ({
    ...one,
    category: named([one.categoryId])[0] ?? null,
    updatedAt: one.createdAt,
  });
  // Decides which categories take feedback today. Both the list for the parents and the check in
  // submitFeedback use it, so the two cannot disagree about the rule.
  const openOn = (today: string) => {
    if (!settings.isEnabled) return [];
    // Any schedule type other than CustomByDay opens every category, and the day settings are then
    // ignored.
    if (settings.scheduleType !== 'CustomByDay') return categories;
    const day = settings.daySettings.find((one) => one.day.toUpperCase() === weekday(today));
    // In the custom schedule a day that is switched off, or has no entry at all, opens nothing.
    return named(day?.isEnabled ? day.categoryIds : []);
  };
  type Asked = { page?: number; limit?: number; categoryId?: string | null; search?: string | null };
  // An empty category or the word All turns the category filter off. The total counts the rows
  // that were found before the page is cut, so it does not shrink with the limit.
  const pageOf = (rows: Feedback[], { page, limit, categoryId, search }: Asked) => {
    const found = rows.filter(
      (one) =>
        (!categoryId || categoryId === 'All' || one.categoryId === categoryId) &&
        matches(search, one.message, one.parent?.fullName ?? null),
    );
    return { feedbacks: cut(found, page, limit).map(shown), total: found.length };
  };

  /** Makes an answer that only the office gets, such as to a change of the categories. */
  const office =
    (change: Answers[string]): Answers[string] =>
    (args, context) =>
      OFFICE.test(context.me?.role ?? '') ? change(args, context) : refused('This is for the office of the school.');
  /** What is wrong with the name of a category. */
  const nameFault = (name: string, id = '') =>
    name.trim().length < 2
      ? 'The name is too short.'
      : categories.some((one) => one.feedbackCategoryId !== id && one.name.toLowerCase() === name.trim().toLowerCase())
        ? 'There is a category of this name already.'
        : undefined;

  return {
    getActiveCategoriesForToday: (_, { today }) => openOn(today),
    getFeedbackCategories: ({ page, limit, search }) => {
      const found = categories.filter((one) => matches(search, one.name, one.description));
      return { categories: cut(found, page, limit), total: found.length };
    },
    // Adds the full categories to each day for the reader. They go into copies, so the stored
    // settings keep only the ids.
    getFeedbackSettings: () => ({
      ...settings,
      daySettings: settings.daySettings.map((one) => ({ ...one, categories: named(one.categoryIds) })),
    }),
    mineFeedback: (args, context) =>
      pageOf(
        all(context).filter((one) => one.parent?.parentId === context.me?.id),
        args,
      ),
    getAllFeedbacks: (args, context) => pageOf(context.me?.role === 'Parents' ? [] : all(context), args),

    submitFeedback: ({ input }, context) => {
      const { me, now, today } = context;
      if (me?.role !== 'Parents') return refused('Only parents write feedback.');
      // Checked again at sending, because the settings or the day may have changed since the
      // parent loaded the list.
      if (!openOn(today).some((one) => one.feedbackCategoryId === input.categoryId))
        return refused('This category is not open today.');
      // Goes to the front to keep the newest first. The random id cannot meet the counted ones of
      // the starting rows.
      all(context).unshift({
        feedbackId: `feedback-${randomUUID()}`,
        message: input.description,
        status: 'open',
        categoryId: input.categoryId,
        parent: { parentId: me.id, fullName: me.name },
        createdAt: now.toISOString(),
      });
      return fine();
    },
    changeFeedbackStatus: ({ feedbackId }, context) => {
      const { me } = context;
      const found = all(context).find((one) => one.feedbackId === feedbackId);
      const isMine = found?.parent?.parentId === me?.id;
      // Feedback of another parent gets the same refusal as an unknown id, so the answer does not
      // tell whether it exists.
      if (!found || !(isMine || OFFICE.test(me?.role ?? ''))) return refused('There is no such feedback.');
      // Looks for the letters in any case, which catches closed, Closed and finalclose alike.
      const isClosed = /close/i.test(found.status ?? '');
      // A parent can do one thing only, reopen closed feedback. The steps in between belong to the
      // office.
      if (isMine && !isClosed) return refused('This feedback is still open.');
      // Closed feedback becomes reopened, whoever asks. Otherwise it moves one step: open, seen,
      // working, closed. A null status or a spelling that next does not know becomes seen.
      found.status = isClosed ? 'reopened' : (next[found.status ?? ''] ?? 'seen');
      return fine();
    },

    createFeedbackCategory: office(({ input }) => {
      const fault = nameFault(input.name);
      if (fault) return refused(fault);
      // The null description stands before the input, so it remains only if the input brings none.
      categories.push({ feedbackCategoryId: `feedback-category-${randomUUID()}`, description: null, ...input });
      return fine();
    }),
    updateFeedbackCategory: office(({ input }) => {
      // The category's own id is passed along so that it does not count as its own duplicate.
      // Otherwise changing just the description would be refused.
      const fault = nameFault(input.name, input.feedbackCategoryId);
      const [found] = named([input.feedbackCategoryId]);
      if (fault || !found) return refused(fault ?? 'There is no such category.');
      // Changes the object in place, so it keeps its position in the list.
      Object.assign(found, input);
      return fine();
    }),
    deleteFeedbackCategory: office(({ feedbackCategoryId }, context) => {
      // Keeps feedback from pointing to a missing category. Of the starting ones,
      // feedback-category-2 is in use and stays, while feedback-category-6 can go until a parent
      // writes under it.
      if (all(context).some((one) => one.categoryId === feedbackCategoryId))
        return refused('Parents have written under this category.');
      categories = categories.filter((one) => one.feedbackCategoryId !== feedbackCategoryId);
      return fine('Gone.');
    }),
    setFeedbackSettings: office(({ input }) => {
      // Replaces the settings whole and merges nothing. The input has to carry daySettings even
      // when every day is open, because getFeedbackSettings maps over it.
      settings = input;
      return fine();
    }),
  };
}
