/*
 * Checks which source the school's header prefers for the name, the number and the address, and
 * that two queries for the same public answer can share the cache. `read` mounts the header with
 * canned answers, presses its contact buttons and returns the name followed by the opened links,
 * so each case compares one flat list.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { GET_PUBLIC_LANDING_DATA as HOLIDAYS } from '@/api/calendar';
import { settled } from '@/common/testing';
import { cache, purgePersistedCache } from '@/core/cache';
import { GET_PUBLIC_LANDING_DATA } from '@/signin/documents';
import { openHome } from './home/testing';
import { SchoolIdentityHeader } from './SchoolIdentityHeader';

/**
 * A case spreads its own details over these, so the header has to look for the rest in the next
 * source.
 */
const empty = {
  schoolId: '',
  schoolName: '',
  schoolLogo: '',
  schoolEmail: '',
  schoolPhone: '',
  schoolCity: '',
  schoolState: '',
  schoolCompleteAddress: '',
  schoolWebsite: '',
  schoolCode: '',
  schoolMedium: '',
  schoolLevel: '',
  principalName: '',
  schoolType: '',
};
/**
 * Nothing is really opened; the recorded calls are what `read` returns.
 */
const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
// Forgets the calls but keeps the mocked result. Otherwise the links of one case would show up in
// the next.
beforeEach(() => open.mockClear());
afterAll(purgePersistedCache);

/** Reads the school's name, and what its two buttons open. */
async function read(details: object, appDetails: object, user: object) {
  const landing = {
    success: true,
    message: '',
    settings: null,
    appDetails,
    landingContent: null,
    admissionEnquiryForm: null,
    carousel: [],
    holidays: [],
    calendarEvents: [],
    notices: [],
  };
  const getSchoolDetails = { success: true, message: '', data: { ...empty, ...details } };
  await openHome(<SchoolIdentityHeader />, { getSchoolDetails, getPublicLandingData: landing }, { user });
  // Waits for the answers, as the heading could still show a name from a later source.
  await settled();
  const name = screen.getByRole('heading');
  // The header draws the call button before the map button, so a `tel:` link precedes a `geo:`
  // link. `queryAll` also allows for a header with neither.
  for (const button of screen.queryAllByRole('button', { name: /^(Call|Open) / })) await fireEvent.press(button);
  // Each call is a list with one argument: `[['tel:01-2'], ['geo:0,0?q=Patan']]` flattens to the
  // two links.
  return [name.children.join(''), ...open.mock.calls.flat()];
}
/**
 * The values differ from source to source, so the result shows where each one came from.
 */
const school = { name: 'Old name', schoolPhone: '+977 1 44 80', schoolAddress: 'Lane 4' };
const texts = { schoolName: 'Public name', footerPhone: '01-1', footerAddress: 'Ward 3 & Main Rd, Pokhara' };

// In the third case the hidden number still wins over `01-1` from the public page, and the header
// then drops the button instead of trying the next source. In the last case both queries are
// skipped, so "Himal" never arrives.
test.each<[string, object, object, object, string[]]>([
  [
    'the details of the school come first',
    { schoolName: 'Himal', schoolPhone: '01-2', schoolCompleteAddress: 'Patan', schoolCity: 'Lalitpur' },
    texts,
    { schoolId: 's', schoolName: 'Other', school },
    ['Himal', 'tel:01-2', 'geo:0,0?q=Patan'],
  ],
  [
    "the city stands in for a missing address, and the number in the user's record for a missing number",
    { schoolCity: 'Lalitpur' },
    texts,
    { schoolId: 's', school },
    ['Old name', 'tel:+977%201%2044%2080', 'geo:0,0?q=Lalitpur'],
  ],
  [
    'the texts of the public page are used last, and a hidden number has no button',
    { schoolPhone: '01-44XXXXX' },
    texts,
    { schoolId: 's' },
    ['Public name', 'geo:0,0?q=Ward%203%20%26%20Main%20Rd%2C%20Pokhara'],
  ],
  ['nothing is asked without a school', { schoolName: 'Himal' }, texts, {}, ['Kelvra School']],
])('%s', async (_, details, appDetails, user, shown) => {
  expect(await read(details, appDetails, user)).toEqual(shown);
});

test('the saved texts for the header stay when the calendar asks for other fields of the same answer', () => {
  const variables = { schoolId: 's' };
  const holiday = { holidayId: 'h1', name: 'Dashain', startDate: '2027-10-01', endDate: null };
  const landing = {
    success: true,
    message: '',
    settings: null,
    appDetails: texts,
    landingContent: null,
    admissionEnquiryForm: null,
    carousel: [],
    calendarEvents: [],
    notices: [],
    holidays: [{ ...holiday, type: 'FESTIVAL', description: '', status: '' }],
  };
  cache.writeQuery({ query: GET_PUBLIC_LANDING_DATA, variables, data: { getPublicLandingData: landing } });
  const getPublicLandingData = { success: true, holidays: [{ ...holiday, name: 'Vijaya Dashami' }] };
  // Has the same field and variables as the first write, but no `appDetails` and fewer fields per
  // holiday.
  cache.writeQuery({ query: HOLIDAYS, variables, data: { getPublicLandingData } });
  const kept = cache.readQuery({ query: GET_PUBLIC_LANDING_DATA, variables })?.getPublicLandingData;
  expect(kept?.appDetails).toEqual(texts);
  // The holiday is merged as well: the new name comes from the second write, the type, description
  // and status from the first.
  expect(kept?.holidays).toEqual([{ ...landing.holidays[0], name: 'Vijaya Dashami' }]);
});
