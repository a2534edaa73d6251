import { router } from 'expo-router';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { nextSignIn } from '@/data/signIn';
import * as browser from '@/platform/records.web';
import { recordParam, useRecordParam } from './recordParam';
import './storage';

const phone: typeof browser = jest.requireActual('@/platform/records');
let mockPlatform = phone;
// These functions look up `mockPlatform` at each call, so a test can change the platform after
// `recordParam` has been imported.
jest.mock('@/platform/records', () => ({
  storeRecord: (text: string) => mockPlatform.storeRecord(text),
  loadRecord: (parameter: string) => mockPlatform.loadRecord(parameter),
  forgetRecords: () => mockPlatform.forgetRecords(),
}));

type Texts = Record<string, string>;
/** A tab's own store, which takes no more than five million letters. */
const store = {
  // `this` is the object that `Object.create(store)` makes. The texts are its own properties and
  // the methods are inherited, so `Object.values` counts the texts alone.
  getItem(this: Texts, key: string) {
    return this[key] ?? null;
  },
  setItem(this: Texts, key: string, text: string) {
    if (Object.values(this).join('').length + text.length > 5_000_000) throw new Error('QuotaExceededError');
    this[key] = text;
  },
  removeItem(this: Texts, key: string) {
    delete this[key];
  },
};
beforeEach(() => {
  global.sessionStorage = Object.create(store);
});

/**
 * Quotes, "&", "#", "?" and escapes such as "%20" would change if the address were read wrongly. A
 * lone "%", as in the second row below, makes `decodeURIComponent` throw.
 */
const child = {
  name: 'सीता "Sita" O\'Neil & Co. #1?',
  link: 'https://school.np/a%20b?c=%22d%22',
  marks: Array.from({ length: 1_000 }, (_, at) => ({ subject: `विषय ${at}`, mark: at / 3 })),
};

/**
 * `JSON.stringify` leaves out an undefined record, so `got` gives undefined when nothing was
 * handed over.
 */
const Next = () => <Text aria-label="Record">{JSON.stringify({ record: useRecordParam('child') })}</Text>;
const got = async () => JSON.parse((await screen.findByLabelText('Record')).children.join('')).record;
const open = (initialUrl: string) => renderRouter({ index: () => <Text>First</Text>, next: Next }, { initialUrl });
const push = (record: object) =>
  act(async () => router.push({ pathname: '/next' as '/', params: { child: recordParam(record) } }));

test.each([
  ['a phone', phone, child],
  ['a phone, with a percent sign', phone, { ...child, fee: '100%' }],
  ['a browser', browser, child],
])('a record reaches the next screen of %s as it is', async (_, platform, child) => {
  mockPlatform = platform;
  const app = await open('/');
  await push(child);
  expect(await got()).toEqual(child);
  if (platform === phone) return;

  // The address holds nothing about the child. It still opens the record after a reload, but not after a sign-out.
  const address = app.getPathnameWithParams();
  expect(address.length).toBeLessThan(50);
  await app.unmount();
  await open(address);
  expect(await got()).toEqual(child);
  await app.unmount();
  // The store still holds what it held before, so the new sign-in number alone must make the
  // record unreadable.
  nextSignIn();
  await open(address);
  expect(await got()).toBeUndefined();
});

test('a record does not show when the address names the id of another one', async () => {
  mockPlatform = browser;
  await open('/');
  const exam = { examId: 'first', examName: 'First Term' };
  // One key serves both addresses. `examId` ends in "Id" and is compared with the address: "first"
  // agrees and "final" doesn't. `examName` is not compared.
  const key = recordParam(exam);
  for (const [id, found] of [
    ['first', exam],
    ['final', undefined],
  ]) {
    await act(async () => router.push(`/next?examId=${id}&child=${key}` as '/'));
    expect(await got()).toEqual(found);
  }
});

test('the newest of many large records are kept, and the rest of the store stays', () => {
  mockPlatform = browser;
  sessionStorage.setItem('refreshToken', 'mine');
  // Twenty of these come to 12 million letters, more than twice what the store takes. Making room
  // has to cost old records, not the refresh token, and the last three, 17 to 19, can still be
  // loaded.
  const large = { text: 'x'.repeat(600_000) };
  const keys = Array.from({ length: 20 }, () => recordParam(large));
  expect(keys.map((key) => browser.loadRecord(key) !== null)).toEqual(keys.map((_, at) => at >= 17));
  expect(sessionStorage.getItem('refreshToken')).toBe('mine');
});

test.each([
  ['a record that somebody has made up', encodeURIComponent('{"name":"सीता","phone":"9800000000"}')],
  ['no record', '7'],
  ['the name of something else that the tab keeps', 'userDetails'],
])('an address with %s hands nothing over', async (_, text) => {
  mockPlatform = browser;
  // This entry really is in the store, so the last row shows that `loadRecord` doesn't read just
  // any key it is given.
  sessionStorage.setItem('userDetails', '{"id":"ram"}');
  await open(`/next?child=${text}`);
  expect(await got()).toBeUndefined();
});
