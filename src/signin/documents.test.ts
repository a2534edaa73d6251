/*
 * Checks that two queries for the same field, one full and one short, can share the client's cache
 * without setting off further requests. A fake `fetch` notes which query was sent and answers it.
 */
import { GET_PUBLIC_LANDING_DATA as HOLIDAYS } from '@/api/calendar';
import { client, forceClearClientCache } from '@/core/client';
import { pause } from '@/platform/turns';
import { GET_PUBLIC_LANDING_DATA as PAGE } from './documents';

jest.mock('@/platform/secureStore', () => require('@/core/testing/stores').secureStore);
jest.mock('@/platform/documents', () => require('@/core/testing/stores').documents);

const holiday = { __typename: 'Holiday', holidayId: '1', name: 'Dashain', startDate: '2026-10-11', endDate: null };
const holidays = { __typename: 'PublicLanding', success: true, holidays: [holiday] };
const nothing = (fields: string) => Object.fromEntries(fields.split(' ').map((name) => [name, null]));
/**
 * The order of the spreads matters: the nulls come first, then the shared fields, and last the
 * fuller holidays, which replace the short list.
 */
const page = {
  ...nothing('message settings landingContent admissionEnquiryForm carousel calendarEvents notices'),
  ...holidays,
  appDetails: { schoolName: 'Himal School' },
  holidays: [{ ...holiday, type: 'Festival', description: 'Ten days', status: null }],
};

// The header over the tabs reads the school's name from its public page, and the calendar in a tab reads the holidays from it.
test('the public page and its holidays are each asked for once', async () => {
  const sent: string[] = [];
  global.fetch = async (_address, init) => {
    const whole = String(init?.body).includes('appDetails');
    sent.push(whole ? 'page' : 'holidays');
    return Response.json({ data: { getPublicLandingData: whole ? page : holidays } });
  };
  const variables = { schoolId: 'himal' };
  const shown = client.watchQuery({ query: PAGE, variables, fetchPolicy: 'cache-first' });
  const watching = [shown.subscribe(() => {})];
  // Lets the page's answer reach the cache before the second query starts.
  await pause(50);
  watching.push(
    client.watchQuery({ query: HOLIDAYS, variables, fetchPolicy: 'cache-and-network' }).subscribe(() => {}),
  );
  await pause(100);
  // `cache-and-network` accounts for the second request. If its short holidays displaced the full
  // ones, the first watcher would lack `type` and ask again, adding a third entry.
  expect(sent).toEqual(['page', 'holidays']);
  expect(shown.getCurrentResult().data?.getPublicLandingData).toEqual(page);
  for (const one of watching) one.unsubscribe();
  await forceClearClientCache();
});
