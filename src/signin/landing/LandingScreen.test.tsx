/*
 * Runs the whole landing page against a fake server, a fake router and a stored copy of the page.
 * `open` puts the copy in place, renders the screen and reports what `seen` finds before and after
 * the answer. Time is simulated, so a test must move it on with `pass` for answers and slides to
 * come. The cases cover which source wins, where the screen leads without a page, and what can be
 * pressed on it.
 */
import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Linking } from 'react-native';
import { Observable } from 'rxjs';
import * as config from '@/core/config';
import { LandingScreen } from './LandingScreen';

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);
// A bare object marked as a module is handed to the screen as it is, so a test can change the
// school with `Object.assign`.
jest.mock('@/core/config', () => ({ __esModule: true }));
jest.mock('expo-router', () => {
  const router = { push: jest.fn(), replace: jest.fn() };
  // A redirect counts as a call of `replace`, which `seen` looks for. The fake returns undefined,
  // and `?? null` turns that into an empty render.
  return { router, Redirect: jest.fn(({ href }) => router.replace(href) ?? null) };
});

/**
 * The key has the trimmed school, while the configuration below has spaces around it, so the tests
 * also prove the trimming.
 */
const KEY = 'publicLandingData:himal';
const asked = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the calls but keeps the implementations, which the fake `Redirect` needs in every test.
  jest.clearAllMocks();
  AsyncStorage.clear();
  Object.assign(config, { LANDING_SCHOOL_ID: ' himal ' });
});
/**
 * The asynchronous form lets promises settle between timers, and `act` applies the updates they
 * cause.
 */
const pass = (time = 100) => act(() => jest.advanceTimersByTimeAsync(time));

const nothing = (fields: string) => Object.fromEntries(fields.split(' ').map((name) => [name, null]));
const FIELDS =
  'success message settings appDetails landingContent admissionEnquiryForm carousel holidays calendarEvents notices';
const SETTINGS =
  'schoolId landingPageEnabled noticeEnabled academicCalendarEnabled holidayEnabled carouselEnabled admissionEnquiryEnabled loginRoles';
/**
 * `settings` of null stays null, while an object is filled up with null for each field it leaves
 * out. `parts` comes last and so can replace any field.
 */
const page = (schoolName: string, settings: object | null = {}, parts = {}) => ({
  ...nothing(FIELDS),
  appDetails: { schoolName },
  settings: settings && { ...nothing(SETTINGS), ...settings },
  ...parts,
});
const off = { landingPageEnabled: false };

type Answer = { page?: object | null; errors?: { message: string }[] } | 'fails' | 'hangs';

/** Opens the page with the phone's copy of it, and gives what shows before and after the server's answer, which takes 100 ms. */
async function open(answer: Answer, kept?: string | object) {
  // A string is stored untouched, which makes it possible to plant a copy that isn't valid JSON.
  if (kept) await AsyncStorage.setItem(KEY, typeof kept === 'string' ? kept : JSON.stringify(kept));
  const link = new ApolloLink((operation) => {
    asked(operation.variables);
    return new Observable((observer) => {
      setTimeout(() => {
        if (answer === 'hangs') return;
        if (answer === 'fails') return observer.error(new TypeError('Network request failed'));
        observer.next({ data: { getPublicLandingData: answer.page }, errors: answer.errors });
        observer.complete();
      }, 100);
    });
  });
  // With this policy data that arrives beside errors is kept, which the case of an answer with
  // errors relies on.
  const client = new ApolloClient({
    link,
    cache: new InMemoryCache(),
    defaultOptions: {
      watchQuery: { errorPolicy: 'all' },
      query: { errorPolicy: 'all' },
      mutate: { errorPolicy: 'all' },
    },
  });
  await render(
    <ApolloProvider client={client}>
      <LandingScreen />
    </ApolloProvider>,
  );
  // The first look comes at 50 ms, before the answer at 100, and the second at 150.
  await pass(50);
  const early = seen();
  await pass();
  return [early, seen()];
}

/** What the screen shows now. */
function seen() {
  // Checked first, because a redirect leaves nothing on the screen for the other checks to find.
  if (jest.mocked(router.replace).mock.calls.length) return 'login';
  if (screen.queryByText('Unable to load landing page')) return 'failure';
  if (screen.queryByLabelText('Loading')) return 'waiting';
  return screen.getAllByRole('heading')[0]?.props.children;
}

// Each row gives the server's answer, the stored copy, what shows early and late, and the school's
// name in storage afterwards. Undefined there means that no readable name is left.
test.each<[string, Answer, string | object | undefined, unknown[], unknown]>([
  ['a first visit', { page: page('New') }, undefined, ['waiting', 'New'], 'New'],
  ['a later visit', { page: page('New') }, page('Old'), ['Old', 'New'], 'New'],
  ['a lost connection', 'fails', page('Old'), ['Old', 'Old'], 'Old'],
  ['a lost connection on a first visit', 'fails', undefined, ['waiting', 'failure'], undefined],
  ['a damaged copy', 'fails', '{"settings', ['waiting', 'failure'], undefined],
  ['a school without settings', { page: page('New', null) }, undefined, ['waiting', 'New'], 'New'],
  ['an answer with errors', { page: page('New'), errors: [{ message: 'No' }] }, undefined, ['waiting', 'New'], 'New'],
  ['errors alone', { page: null, errors: [{ message: 'No' }] }, undefined, ['waiting', 'failure'], undefined],
  ['a page that was switched off', { page: page('New', off) }, page('Old'), ['Old', 'login'], undefined],
  ['a page that is on again', { page: page('New') }, page('Old', off), ['waiting', 'New'], 'New'],
  ['a page that was off and no connection', 'fails', page('Old', off), ['waiting', 'login'], 'Old'],
])('what shows before and after the answer: %s', async (_, answer, kept, expected, copy) => {
  expect(await open(answer, kept)).toEqual(expected);
  // Exactly one request, whether or not a copy was there.
  expect(asked.mock.calls).toEqual([[{ schoolId: 'himal' }]]);
  const text = await AsyncStorage.getItem(KEY);
  // The damaged text would make `JSON.parse` throw, so it is recognised by its start. Copies from
  // `page` begin with `success` instead.
  expect(text?.startsWith('{"settings') ? undefined : JSON.parse(text ?? '{}').appDetails?.schoolName).toBe(copy);
});

test('a first visit without an answer can go on to the login', async () => {
  await open('hangs');
  // With the 150 ms from `open` this is 3150 ms, still without the button. The next step reaches
  // 3650, so the button must appear in between.
  await pass(3_000);
  expect(screen.queryByRole('button', { name: 'Sign In' })).toBeNull();
  await pass(500);
  await userEvent.press(screen.getByRole('button', { name: 'Sign In' }));
  expect(router.push).toHaveBeenCalledWith('/auth/login');
});

test('a build without a school leads to the login and asks nobody', async () => {
  // Blanks alone count as no school, and neither the stored copy nor the ready answer may change
  // that.
  Object.assign(config, { LANDING_SCHOOL_ID: '  ' });
  expect(await open({ page: page('New') }, page('Old'))).toEqual(['login', 'login']);
  expect(router.replace).toHaveBeenCalledWith('/auth/login');
  expect(asked).not.toHaveBeenCalled();
});

test('the form for admission opens only if it has a web address', async () => {
  // Opening fails here, so the presses also show that a rejected `openURL` doesn't break the
  // screen.
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No browser'));
  const settings = { admissionEnquiryEnabled: true };
  const form = (publicUrl: string) => ({
    admissionEnquiryForm: { formId: null, title: null, description: null, publicUrl },
  });
  for (const url of ['', 'javascript:alert(1)', 'file:///etc/hosts']) {
    await open({ page: page('New', settings, form(url)) });
    expect(screen.queryByRole('button', { name: 'Admission Enquiry' })).toBeNull();
    // Removes the screen so that the next address is tested on a fresh one.
    await screen.unmount();
  }
  await open({ page: page('New', settings, form('https://himal.example/admission')) });
  // The button exists twice, near the top and near the end of the page, hence the two expected
  // calls.
  for (const button of screen.getAllByRole('button', { name: 'Admission Enquiry' })) await userEvent.press(button);
  expect(openURL.mock.calls).toEqual([['https://himal.example/admission'], ['https://himal.example/admission']]);
  await userEvent.press(screen.getByRole('button', { name: 'Parent Sign In' }));
  expect(router.push).toHaveBeenCalledWith('/auth/login');
});

test('an event, a holiday and an announcement open with all their details, and close again', async () => {
  const settings = { academicCalendarEnabled: true, holidayEnabled: true, noticeEnabled: true };
  // Many fields are null on purpose, to bring out the fallback texts. The holiday counts both its
  // ends: 12 - 2 + 1 = 11 days. The notice is long, so its details must show the end of the text
  // too.
  const lists = {
    calendarEvents: [
      {
        ...nothing('eventId endDate eventTypeColorCode description location'),
        title: 'Hike',
        startDate: '2026-05-20',
        eventTypeName: 'Outing',
      },
    ],
    holidays: [
      {
        ...nothing('holidayId type status description'),
        name: 'Dashain',
        startDate: '2026-10-02',
        endDate: '2026-10-12',
      },
    ],
    notices: [
      {
        noticeId: null,
        title: 'Uniform',
        content: `${'x'.repeat(140)} end`,
        category: 'Exam',
        createdAt: '2026-05-01',
      },
    ],
  };
  await open({ page: page('New', settings, lists) });
  for (const [name, badge, details] of [
    ['Hike, May 20, 2026', 'Outing', 'No description available.'],
    ['Dashain, October 2, 2026 – October 12, 2026', '11 Days', 'Dashain — school holiday.'],
    ['Uniform, May 1, 2026', 'Exam', `${'x'.repeat(140)} end`],
  ] as const) {
    await userEvent.press(screen.getByRole('button', { name }));
    expect(screen.getByText(details)).toBeOnTheScreen();
    expect(screen.getAllByText(badge).length).toBeGreaterThan(0);
    // Takes the second of the buttons with this name. The heading "Details" stands inside the
    // sheet, so its absence shows that the contents are gone.
    await userEvent.press(screen.getAllByRole('button', { name: 'Close' })[1] as never);
    expect(screen.queryByText('Details')).toBeNull();
  }
});

// The looks fall at about 150, 3650, 7250 and 10850 ms, each shortly after a change at a multiple
// of 3600. If the answer at 100 ms restarted the timer, the second title would come at 3700, too
// late for its look.
test('the slides begin again after the last one, and a new answer with as many of them does not stop them', async () => {
  await open({ page: page('New') }, page('Old'));
  for (const [title, time] of [
    ['Excellence in\nEducation', 3500],
    ['Vibrant Campus\nLife', 3600],
    ['Building\nBrighter Futures', 3600],
    ['Excellence in\nEducation', 0],
  ] as const) {
    expect(screen.getByText(title)).toBeOnTheScreen();
    await pass(time);
  }
});
