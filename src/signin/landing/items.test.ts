/*
 * Checks how the raw data of a school becomes the items, slides and lists that the public page
 * draws. Most tests are tables that feed `landing` a few fields and compare the result with
 * literal values, so a changed colour or icon rule shows up here. `landing` switches every list
 * on, and a test that needs them off overrides `settings`. The date tests run once in each of two
 * time zones, since the result must follow the school's calendar and not that of the device.
 */
import { runInThisContext } from 'node:vm';
import { type Landing, textsOf } from '../landingData';
import { GALLERY, SLIDES, STATS } from './content';
import {
  calendarItems,
  dateRange,
  duration,
  galleryOf,
  holidayItems,
  listOf,
  noticeItems,
  paletteColor,
  slidesOf,
} from './items';

const settings = { academicCalendarEnabled: true, holidayEnabled: true, noticeEnabled: true, carouselEnabled: true };
/**
 * `parts` is spread last, so a test can replace the settings, for instance with null.
 */
const landing = (parts: object) => ({ settings, ...parts }) as Landing;

// For "abc" the hash runs 97, then 97 × 31 + 98 = 3105, then 3105 × 31 + 99 = 96354. That is
// divisible by 6, so it picks the first colour of the palette. An empty text skips the hash and is
// blue.
test.each([
  ['abc', '#DC2626'],
  ['Notice', '#7C3AED'],
  ['', '#2563EB'],
])('the text "%s" has its own colour', (text, color) => expect(paletteColor(text)).toBe(color));

describe.each(['Asia/Kathmandu', 'America/Los_Angeles'])('in %s', (zone) => {
  // Jest gives tests a copy of `process`, so setting the zone on that copy wouldn't reach the
  // dates. The assignment therefore runs in the outer context.
  beforeAll(() => runInThisContext(`process.env.TZ = '${zone}'`));
  test.each([
    ['2026-05-20', null, 'May 20, 2026', '1 Day'],
    ['2026-05-20', '2026-05-20T10:00:00Z', 'May 20, 2026', '1 Day'],
    ['2026-10-02', '2026-10-12', 'October 2, 2026 – October 12, 2026', '11 Days'],
    ['2026-10-02', '2026-10-01', 'October 2, 2026 – October 1, 2026', '1 Day'],
    // This is midnight at the school.
    ['2026-05-19T18:15:00.000Z', null, 'May 20, 2026', '1 Day'],
    [null, '2026-05-20', 'May 20, 2026', '1 Day'],
    ['After Tihar', 'soon', 'After Tihar – soon', '1 Day'],
    [null, undefined, '', '1 Day'],
  ])('from %s to %s', (start, end, range, days) => {
    // Both ends count: October 2 to 12 is 10 days apart and gives "11 Days". With the ends
    // reversed the sum is −1 + 1 = 0, which is still shown as "1 Day". Kathmandu is 5:45 ahead of
    // UTC, so 18:15 on May 19 is already May 20 there.
    expect([dateRange(start, end), duration(start, end)]).toEqual([range, days]);
  });
});

// "Contest" gets the icon for exams because the rules match inside words, here "test". "red" isn't
// written as "#RRGGBB", so the colour comes from the hash of the type instead.
test.each([
  ['Contest', null, '#059669', 'document-text-outline', 'Contest'],
  ['Sports Day', '#123456', '#123456', 'trophy-outline', 'Sports Day'],
  ['Parent Meeting', 'red', '#D97706', 'people-outline', 'Parent Meeting'],
  ['', '', '#2563EB', 'calendar-outline', 'Event'],
])('an event of the type "%s" in the colour "%s"', (eventTypeName, eventTypeColorCode, color, icon, badge) => {
  const [item] = calendarItems(landing({ calendarEvents: [{ title: 'Quiz', eventTypeName, eventTypeColorCode }] }));
  expect(item).toMatchObject({
    title: 'Quiz',
    color,
    bg: `${color}18`,
    icon,
    badge,
    details: 'No description available.',
  });
});

// The first matching rule wins: "ADMISSION EVENT" is amber since the rule for events stands before
// the one for admission. Colour and icon have separate rules, so "Sports Day" has a colour by rule
// but the default icon.
test.each([
  ['Sports Day', '#D97706', 'document-text-outline', 'Sports Day'],
  ['Examination', '#DC2626', 'newspaper-outline', 'Examination'],
  ['ADMISSION EVENT', '#D97706', 'trophy-outline', 'ADMISSION EVENT'],
  ['', '#2563EB', 'document-text-outline', 'Notice'],
  [null, '#2563EB', 'document-text-outline', 'Notice'],
])('an announcement of the category "%s"', (category, color, icon, badge) => {
  // The lengths lie on both sides of the limit of 130, and 0 becomes null, which stands for an
  // announcement without content.
  const [short, long, none] = noticeItems(
    landing({ notices: [130, 131, 0].map((length) => ({ content: 'x'.repeat(length) || null, category })) }),
  );
  expect(short).toMatchObject({ color, icon, badge, body: 'x'.repeat(130) });
  // The mark of omission comes on top of the 130 characters, and `details` keeps the whole text.
  expect(long).toMatchObject({ body: `${'x'.repeat(130)}…`, details: 'x'.repeat(131) });
  expect(none).toMatchObject({ body: '', details: '' });
});

test('a list that the school has not switched on is empty', () => {
  const lists = { calendarEvents: [{}], holidays: [{ name: 'Dashain' }], notices: [{}] };
  const all = (parts: object) =>
    [calendarItems, holidayItems, noticeItems].map((items) => items(landing(parts)).length);
  expect(all(lists)).toEqual([1, 1, 1]);
  // Without settings every list counts as switched off, even though the entries are there.
  expect(all({ ...lists, settings: null })).toEqual([0, 0, 0]);
  expect(all({})).toEqual([0, 0, 0]);
  expect(holidayItems(landing(lists))[0]?.details).toBe('Dashain — school holiday.');
});

test('the slides are the school’s own as soon as one of them has a picture', () => {
  // The first entry falls back from an empty `imageUrl` to `image`, the second prefers `imageUrl`
  // and uses only its first address, and the third has no picture and is dropped.
  const carousel = [
    { imageUrl: [], image: ['/b.png'], title: 'Quiz' },
    { imageUrl: ['/a.png', '/c.png'], image: ['/d.png'] },
    { imageUrl: null, image: [] },
  ];
  const appDetails = { tagline: 'Learn', description: 'For life' };
  expect(slidesOf(landing({ carousel, appDetails }))).toEqual([
    { id: '0', image: { uri: '/b.png' }, title: 'Quiz', subtitle: 'For life' },
    { id: '1', image: { uri: '/a.png' }, title: 'Learn', subtitle: 'For life' },
  ]);
  expect(slidesOf(landing({ carousel: carousel.slice(1, 2) }))[0]).toMatchObject({ title: 'Welcome', subtitle: '' });
  // Three ways to end up with the built-in slides: no entry has a picture, the carousel is
  // switched off, or there is none.
  for (const parts of [{ carousel: carousel.slice(2) }, { carousel, settings: null }, {}])
    expect(slidesOf(landing(parts))).toMatchObject(SLIDES);
});

test('whatever a school has written is read as texts, and the built-in lists stand in for those that it has not written', () => {
  expect(textsOf({ appName: 'Himal', footerPhone: 9841, logoUrl: null, tagline: {} })).toEqual({
    appName: 'Himal',
    footerPhone: '9841',
    logoUrl: '',
    tagline: '',
  });
  for (const content of [null, undefined, 'text', {}, { stats: null }, { stats: {} }])
    expect(listOf(content, 'stats', STATS)).toMatchObject(STATS);
  expect(listOf({ stats: [] }, 'stats', STATS)).toEqual([]);
  // Entries that aren't objects are removed before the numbering, so the one that remains has the
  // id "0". Its number 3 becomes a text.
  expect(listOf({ stats: [null, 'x', { value: 3 }] }, 'stats', STATS)).toEqual([{ id: '0', value: '3' }]);
  // Unlike the other lists, an empty gallery also falls back to the built-in pictures.
  for (const content of [null, { gallery: [] }, { gallery: [{}] }])
    expect(galleryOf(content).map(({ image }) => image)).toEqual(GALLERY);
  expect(galleryOf({ gallery: [{ image: '/c' }, { url: '/a', image: '/c' }] })).toMatchObject([
    { image: { uri: '/c' } },
    { image: { uri: '/a' } },
  ]);
});
