/*
 * Tests the feedback screens of the principal and of parents, and the card that all readers share,
 * against prepared answers. `open` takes an object that maps the name of a request to a function
 * building its answer, so a test decides what the server says next by changing the data behind
 * that function. `asked` then gives the variables of the requests sent under a name, and `said`
 * the messages shown to the user. Most of the checks on them compare whole lists, so a request or
 * message too many fails the test as well.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answers, open, press, said, setNow } from '@/common/classes/testing';
import { CHANGED } from '@/data/send';
import { type Feedback, FeedbackCard } from './FeedbackCard';
import { ParentFeedbackApp } from './ParentFeedbackApp';
import { PrincipalFeedbackScreen } from './PrincipalFeedbackScreen';

// Jest moves this call above the imports, so the screens already get the empty header when they
// are loaded.
jest.mock('@/common/headers/QuickAccessHeader', () => ({ QuickAccessHeader: () => null }));
// Cards write times relative to now, so the clock has to stand still. In Kathmandu this moment is
// 11:45 on June 10.
beforeEach(() => setNow('2025-06-10T06:00:00Z'));

const bus = { feedbackCategoryId: 'bus', name: 'School Bus', description: null };
const sport = { feedbackCategoryId: 'sport', name: 'Sports', description: 'Grounds' };
const categories = () => ({ getFeedbackCategories: { categories: [bus, sport], total: 12 } });
/**
 * Carries no message, so the success texts expected below come from the app and not from the
 * answer.
 */
const done = { success: true, message: null };
/**
 * An error that is returned, not thrown, makes the request fail.
 */
const lost = () => new Error('The school is closed');
const tab = (name: string) => press(name, 'tab');
const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);
const choose = async (field: string, option: string) => {
  await press(field);
  await press(option, 'radio');
};

/**
 * `more` is spread last, so a null or undefined in it replaces the default too. The default is
 * three hours older than the clock, hence "3h ago" in the table below.
 */
const written = (more: Partial<Feedback> = {}): Feedback => ({
  feedbackId: 'one',
  message: 'The bus is late.',
  status: 'open',
  category: bus,
  parent: { parentId: 'krishna', fullName: 'Krishna Thapa' },
  createdAt: '2025-06-10T03:00:00Z',
  updatedAt: null,
  ...more,
});

/**
 * The moment is written out again because the table below is built while the file loads, before
 * `beforeEach` has set the clock. Both must name the same moment. `ago(30)` is
 * 2025-06-09T00:00:00Z, which is 05:45 on the day before in Kathmandu.
 */
const ago = (hours: number) => new Date(Date.parse('2025-06-10T06:00:00Z') - hours * 3_600_000).toISOString();
// Each row holds the reader, the changes to the default feedback and the texts that must appear.
// The last two rows mark the limit for relative days: 149 hours are 6 days and 5 hours, so "6 days
// ago", while 168 hours are exactly 7 days and give the Nepali date. The statuses also pin down
// upper and lower case: a teacher sees "Final Closed" for `finalclose`, but `FinalClose` just as
// it is written.
test.each([
  ['office', { status: 'finalclose' }, ['Finalclose', '👤 Krishna Thapa', '3h ago', 'Reopen']],
  ['office', { status: 'Closed', parent: null }, ['Closed', '3h ago']],
  ['office', { status: null, category: null, createdAt: null }, ['General', 'Unknown', '👤 Krishna Thapa']],
  ['teacher', { status: 'finalclose' }, ['Final Closed', 'From: Krishna Thapa']],
  ['teacher', { status: 'FinalClose' }, ['FinalClose']],
  ['parent', { status: 'closed', category: null }, ['Uncategorized', 'Closed', 'Today', 'Reopen Feedback']],
  ['parent', { status: 'reopened', createdAt: ago(30) }, ['Reopened', 'Yesterday']],
  ['parent', { createdAt: ago(149) }, ['6 days ago']],
  ['parent', { createdAt: ago(168) }, ['Jestha 20, 2082']],
] as const)('the card for the reader "%s" shows a feedback with %j as %j', async (reader, more, texts) => {
  // Every row passes `onReopen`, so whether the button appears depends on the reader and the
  // status alone.
  const reopen = jest.fn();
  await open(<FeedbackCard feedback={written(more)} reader={reader} color="#000000" onReopen={reopen} />);
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
  // The count also proves absence: the row with `Closed` lists no text starting with "Reopen", so
  // a button there would fail. The pattern matches the status "Reopened" too, which is why that
  // text is counted on both sides.
  expect(screen.queryAllByText(/^Reopen/)).toHaveLength(texts.filter((text) => text.startsWith('Reopen')).length);
});

test('a save sends the settings that the school has, with the changes made here, and is possible only once they are loaded', async () => {
  // Monday has a category that is missing from the loaded choices, and a save must not drop it.
  // The lower-case `tuesday` does not count as Tuesday, which is therefore sent as switched off.
  const stored = {
    isEnabled: true,
    scheduleType: 'CustomByDay',
    daySettings: [
      { day: 'Monday', isEnabled: true, categories: [{ ...bus, feedbackCategoryId: 'beyond the first 100' }, bus] },
      { day: 'tuesday', isEnabled: true, categories: [bus] },
    ],
  };
  // Hides the imported `answers` within this test. Its functions are replaced between the steps,
  // and the next request uses the new one.
  const answers = {
    PrincipalGetAllFeedbacks: () => ({ getAllFeedbacks: { feedbacks: [], total: 0 } }),
    PrincipalGetFeedbackCategories: categories,
    // The wider return type lets `lost` take the place of this function later.
    PrincipalGetFeedbackSettings: (): object | Error => ({ getFeedbackSettings: stored }),
    PrincipalSetFeedbackSettings: () => ({ setFeedbackSettings: done }),
  };
  const { asked, client } = await open(<PrincipalFeedbackScreen />, answers);
  await tab('Settings');
  await screen.findByLabelText('Monday');

  // The cache still has the settings of the last visit. The next save must not store those again.
  await tab('All Feedbacks');
  answers.PrincipalGetFeedbackSettings = lost;
  await tab('Settings');
  await screen.findByText('The school is closed');
  // Old settings in the cache are not enough for a save: without a fresh answer the button must be
  // missing.
  expect(screen.queryByRole('button', { name: 'Save Settings' })).toBeNull();

  answers.PrincipalGetFeedbackSettings = () => ({ getFeedbackSettings: stored });
  await press('Try Again');
  // The three presses remove the bus, add sports and add the bus again. The bus thereby moves to
  // the end, which gives the order `beyond the first 100`, `sport`, `bus` in the request.
  await press('School Bus', 'checkbox');
  await press('Sports', 'checkbox');
  await press('School Bus', 'checkbox');
  await fireEvent(screen.getByLabelText('Monday'), 'valueChange', false);
  await press(/Every Time/, 'radio');
  // Meanwhile somebody else allows feedback on Friday.
  stored.daySettings.push({ day: 'Friday', isEnabled: true, categories: [bus] });
  // Everything is reloaded, as after a phone call.
  await client.refetchQueries({ include: 'active' });
  await press('Save Settings');
  await waitFor(() => expect(said).toEqual(['Saved: Settings saved successfully']));
  // A day that is off is still sent, with an empty list of categories.
  const off = (day: string) => ({ day, isEnabled: false, categoryIds: [] });
  // All seven days are sent, from Sunday on. Monday is switched off but keeps its categories, and
  // Friday comes from the reload, which has not undone the changes made here.
  expect(asked('PrincipalSetFeedbackSettings')).toEqual([
    {
      input: {
        isEnabled: true,
        scheduleType: 'EveryTime',
        daySettings: [
          off('Sunday'),
          { ...off('Monday'), categoryIds: ['beyond the first 100', 'sport', 'bus'] },
          ...['Tuesday', 'Wednesday', 'Thursday'].map(off),
          { day: 'Friday', isEnabled: true, categoryIds: ['bus'] },
          off('Saturday'),
        ],
      },
    },
  ]);
});

// The requests for feedback and categories have no function here, so they fail with a text that
// starts with "No answer to". Monday is on and has no categories, so its settings need the list
// that failed.
test('categories and feedback that failed to load do not look like empty lists', async () => {
  await open(<PrincipalFeedbackScreen />, {
    PrincipalGetFeedbackSettings: () => ({
      getFeedbackSettings: {
        isEnabled: true,
        scheduleType: 'CustomByDay',
        daySettings: [{ day: 'Monday', isEnabled: true, categories: [] }],
      },
    }),
  });
  await screen.findAllByText(/^No answer to/);
  // The dash stands for an unknown total; a zero would claim that there is no feedback.
  expect(screen.getByText('— feedbacks')).toBeTruthy();
  expect(screen.queryByText('No Feedbacks')).toBeNull();
  await tab('Categories');
  await screen.findByText('— categories');
  expect(screen.queryByText('No Categories')).toBeNull();
  await tab('Settings');
  await screen.findByRole('button', { name: 'Try Again: Categories on Monday' });
  expect(screen.queryByText(/^No categories available/)).toBeNull();
});

test('a new filter shows the first page, and a search starts only with the search key', async () => {
  const { asked } = await open(<PrincipalFeedbackScreen />, {
    PrincipalGetFeedbackCategories: categories,
    // At 10 rows a page, a total of 21 makes 3 pages. The pages are counted from the total, so one
    // row is enough as an answer.
    PrincipalGetAllFeedbacks: () => ({ getAllFeedbacks: { feedbacks: [written()], total: 21 } }),
  });
  await screen.findByText('21 feedbacks');
  await press('Next');
  await screen.findByText('Page 2 of 3');
  // The choice is made on page 2, so page 1 afterwards shows that a new filter starts from the
  // beginning.
  await choose('Filter by Category', 'Sports');
  await screen.findByText('Page 1 of 3');
  await choose('Filter by Category', 'All Categories');
  await screen.findByText('Page 1 of 3');
  await type('Search feedbacks…', ' late ');
  await fireEvent(screen.getByLabelText('Search feedbacks…'), 'submitEditing');
  await waitFor(() => expect(asked('PrincipalGetAllFeedbacks').at(-1)?.search).toBe(' late '));
  await press('Clear search');
  // The complete list shows that typing sends nothing and that clearing searches at once. Going
  // back to an earlier filter asks again, so the first combination occurs three times. Without a
  // category the variable is left out, hence `undefined`.
  await waitFor(() =>
    expect(asked('PrincipalGetAllFeedbacks').map(({ page, categoryId, search }) => [page, categoryId, search])).toEqual(
      [
        [1, undefined, ''],
        [2, undefined, ''],
        [1, 'sport', ''],
        [1, undefined, ''],
        [1, undefined, ' late '],
        [1, undefined, ''],
      ],
    ),
  );
});

test('a feedback that somebody else has reopened meanwhile is not changed again', async () => {
  const feedbacks = [written({ status: 'closed' }), written({ feedbackId: 'two', message: 'Wet.', status: 'closed' })];
  const { asked } = await open(<PrincipalFeedbackScreen />, {
    PrincipalGetFeedbackCategories: categories,
    // The copy keeps earlier answers as they were when an entry of `feedbacks` is replaced below.
    PrincipalGetAllFeedbacks: () => ({ getAllFeedbacks: { feedbacks: [...feedbacks], total: 2 } }),
    PrincipalChangeFeedbackStatus: () => ({ changeFeedbackStatus: done }),
  });
  await screen.findByText('The bus is late.');
  // The screen still shows this feedback as closed. Pressing the button first reads the page
  // again, finds it reopened and sends nothing, so only `two` appears among the requests.
  feedbacks[0] = written({ status: 'reopened' });
  await press('Reopen: The bus is late.');
  await screen.findByText('Reopened');
  await press('Reopen: Wet.');
  await waitFor(() => expect(said).toEqual([`Error: ${CHANGED}`, 'Success: Status updated']));
  expect(asked('PrincipalChangeFeedbackStatus')).toEqual([{ feedbackId: 'two' }]);
});

test('a category is saved without the blanks around it, and a refusal leaves the form as it was', async () => {
  // `shift` hands out one verdict for each request: first the refusal, then the success.
  const verdicts = [{ success: false, message: 'There is one already.' }, done];
  const { asked } = await open(<PrincipalFeedbackScreen />, {
    PrincipalGetAllFeedbacks: () => ({ getAllFeedbacks: { feedbacks: [], total: 0 } }),
    PrincipalGetFeedbackCategories: categories,
    PrincipalCreateFeedbackCategory: () => ({ createFeedbackCategory: verdicts.shift() }),
  });
  await tab('Categories');
  await press('New Category');
  // Blanks do not count: three of them are an empty name, and ' A ' has one character. Neither
  // attempt reaches the server, as the two requests at the end show.
  const faults = { '   ': 'Category name is required', ' A ': 'Name must be at least 2 characters' };
  for (const [name, fault] of Object.entries(faults)) {
    await type('Category Name *', name);
    await press('Create');
    await screen.findByText(fault);
  }
  await type('Category Name *', ' AB ');
  await type('Description (optional)', '  ');
  await press('Create');
  await waitFor(() => expect(said).toEqual(['Error: There is one already.']));
  // Nothing is typed again before this press, so an equal second request proves that the form kept
  // its content.
  await press('Create');
  await waitFor(() => expect(screen.queryByText('New Category')).toBeNull());
  const input = { name: 'AB', description: '' };
  expect(asked('PrincipalCreateFeedbackCategory')).toEqual([{ input }, { input }]);
  expect(said.at(-1)).toBe('Success: Category created');
});

test('the text of a feedback stays after a refusal, a lost connection and a reload, and is then sent as it was typed', async () => {
  // One verdict for each submission: a refusal without a reason, a lost connection, a success and
  // another lost connection. `undefined` stands for the lost ones.
  const verdicts = [{ success: false, message: null }, undefined, done, undefined];
  const own = [written({ parent: undefined })];
  const { asked, client } = await open(<ParentFeedbackApp />, {
    GetActiveFeedbackCategories: () => ({ getActiveCategoriesForToday: [sport] }),
    GetFeedbackCategories: categories,
    MineFeedback: () => ({ mineFeedback: { feedbacks: [...own], total: own.length } }),
    submitFeedback: () => {
      const verdict = verdicts.shift();
      return verdict ? { submitFeedback: verdict } : lost();
    },
  });
  await press('Create New Feedback');
  await press('Submit');
  await screen.findByText('Please select a category');
  expect(screen.getByText('Feedback is required')).toBeTruthy();
  await choose('Select Category *', 'Sports');
  await type('Description *', 'Too short');
  await press('Submit');
  await screen.findByText('Feedback must be at least 10 characters');

  // 'Too short' has 9 characters and is refused; this text reaches 10 only with its blanks. They
  // count here and are sent, unlike those around the name of a category.
  await type('Description *', 'Wet       ');
  for (const outcome of [
    'Submission Failed: Try again later',
    'Submission Error: Something went wrong. Please try again.',
  ]) {
    await press('Submit');
    await waitFor(() => expect(said.at(-1)).toBe(outcome));
    // New data from the server must not reset what is being typed.
    await client.refetchQueries({ include: 'active' });
    expect(screen.getByLabelText('Description *').props.value).toBe('Wet       ');
  }
  await press('Submit');
  await waitFor(() => expect(screen.queryByText('Submit New Feedback')).toBeNull());
  expect(said.at(-1)).toBe('Feedback Submitted: Thank you for your feedback!');
  const input = { categoryId: 'sport', description: 'Wet       ' };
  expect(asked('submitFeedback')).toEqual([{ input }, { input }, { input }]);

  await press('Create New Feedback');
  expect(screen.getByLabelText('Description *').props.value).toBe('');
  await choose('Select Category *', 'Sports');
  await type('Description *', 'The answer gets lost.');
  await press('Submit');
  await waitFor(() => expect(said.at(-1)).toMatch(/^Submission Error/));
  // The server did store the feedback, and only its answer was lost. The next press finds it in
  // the parent's own list and reports success without sending it twice, so the count stays at 4:
  // three from before and this one.
  own.unshift(written({ feedbackId: 'two', message: 'The answer gets lost.', category: sport, parent: undefined }));
  answers.no = true;
  await press('Submit');
  await waitFor(() => expect(said.at(-1)).toMatch(/^Feedback Submitted/));
  expect(asked('submitFeedback')).toHaveLength(4);
});
