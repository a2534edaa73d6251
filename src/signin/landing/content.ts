// What a school's public page shows where the school has written nothing of its own.
import type { ImageSourcePropType } from 'react-native';
import { Colors, Tones } from '@/ui/tokens';

/**
 * These pairs are spread into the entries below, so their keys must stay `color` and `bg`, the
 * names that the components in `School.tsx` read. An entry that needs another colour writes both
 * keys itself, as "Dance" does.
 */
const BLUE = { color: Tones.blue.icon, bg: Colors.infoLight };
const GREEN = { color: Tones.emerald.icon, bg: Colors.successLight };
const YELLOW = { color: Colors.warning, bg: Colors.warningLight };
const AMBER = { color: Tones.amber.icon, bg: Colors.warningLight };
const VIOLET = { color: Tones.violet.icon, bg: '#F5F3FF' };
const CYAN = { color: Tones.cyan.icon, bg: Tones.cyan.bg };
const RED = { color: Tones.red.icon, bg: Tones.red.bg };

export const SCHOOL_NAME = 'Kelvra International School';
export const PLACE = 'Kathmandu, Nepal';

/**
 * The bundler finds assets by reading the `require` call, so the path must be a literal and can't
 * be put together at run time.
 */
export const CAMPUS: ImageSourcePropType = require('../../../assets/school1.jpg');
const GROUND: ImageSourcePropType = require('../../../assets/school2.jpg');
const LIBRARY: ImageSourcePropType = require('../../../assets/school4.jpeg');
/**
 * Stands in when no gallery entry of the school has an address. `galleryOf` wraps each picture as
 * `{ image }` and numbers it.
 */
export const GALLERY = [CAMPUS, GROUND, LIBRARY];

/**
 * Used as a whole or not at all: one slide of the school with a picture is enough to replace all
 * three. The "\n" sets where a title breaks.
 */
export const SLIDES = [
  { image: CAMPUS, title: 'Excellence in\nEducation', subtitle: 'Where future leaders are shaped' },
  { image: GROUND, title: 'Vibrant Campus\nLife', subtitle: 'Sports, arts, and holistic growth' },
  { image: LIBRARY, title: 'Building\nBrighter Futures', subtitle: 'Every child, every dream' },
];

/**
 * Entries carry no id, because `listOf` numbers them. It also passes every value through
 * `textsOf`, so figures are written as texts, such as '1,200+'. An icon must be a glyph name of
 * Ionicons, or `IconTile` draws a plain ellipse.
 */
export const STATS = [
  { value: '1,200+', label: 'Students', icon: 'people-outline', ...BLUE },
  { value: '85+', label: 'Teachers', icon: 'school-outline', ...GREEN },
  { value: '45+', label: 'Activities', icon: 'ribbon-outline', ...YELLOW },
  { value: '98%', label: 'Pass Rate', icon: 'trophy-outline', ...VIOLET },
];

export const ACTIVITIES = [
  { name: 'Football', icon: 'football-outline', ...BLUE },
  { name: 'Science Club', icon: 'flask-outline', ...GREEN },
  { name: 'Art & Craft', icon: 'color-palette-outline', ...YELLOW },
  { name: 'Music', icon: 'musical-notes-outline', ...VIOLET },
  { name: 'Swimming', icon: 'water-outline', ...CYAN },
  { name: 'Debate Club', icon: 'chatbubbles-outline', ...RED },
  { name: 'Basketball', icon: 'basketball-outline', ...AMBER },
  { name: 'Dance', icon: 'body-outline', color: '#DB2777', bg: '#FDF2F8' },
];

/**
 * Drawn two to a row, so an even number leaves no gap at the end: six entries make three rows.
 */
export const FEATURES = [
  {
    icon: 'bar-chart-outline',
    title: 'Live Results',
    desc: 'Instant access to exam results and grade reports.',
    ...BLUE,
  },
  {
    icon: 'checkmark-circle-outline',
    title: 'Attendance',
    desc: 'Daily attendance updates for your child.',
    ...GREEN,
  },
  {
    icon: 'book-outline',
    title: 'Assignments',
    desc: 'Track homework and deadlines with ease.',
    ...VIOLET,
  },
  {
    icon: 'calendar-outline',
    title: 'School Calendar',
    desc: 'Never miss exams, events, or holidays.',
    ...AMBER,
  },
  {
    icon: 'notifications-outline',
    title: 'Notifications',
    desc: 'Real-time push alerts for all school updates.',
    ...CYAN,
  },
  {
    icon: 'chatbubble-ellipses-outline',
    title: 'Connect',
    desc: 'Direct communication with teachers and staff.',
    ...RED,
  },
];

/**
 * A school with a testimonial of its own shows just that, without these two beside it.
 */
export const TESTIMONIALS = [
  {
    name: 'Sunita Adhikari',
    initials: 'SA',
    role: 'Parent · Grade 8',
    text: "I see my daughter's attendance, results and homework on the day itself. I no longer have to call the school.",
    ...BLUE,
  },
  {
    name: 'Rajesh Gurung',
    initials: 'RG',
    role: 'Parent · Grade 5',
    text: 'The teachers know every child by name, and my son talks about the science club all week.',
    ...VIOLET,
  },
];
