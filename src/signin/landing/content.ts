// What the page says where a school has written nothing of its own.
import type { ImageSourcePropType } from 'react-native';

export const SCHOOL_NAME = 'Kelvra International School';
export const PLACE = 'Kathmandu, Nepal';

export const CAMPUS: ImageSourcePropType = require('../../../assets/school1.jpg');
const GROUND: ImageSourcePropType = require('../../../assets/school2.jpg');
const LIBRARY: ImageSourcePropType = require('../../../assets/school4.jpeg');
export const GALLERY = [CAMPUS, GROUND, LIBRARY];

export const SLIDES = [
  { image: CAMPUS, title: 'Excellence in\nEducation', subtitle: 'Where future leaders are shaped' },
  { image: GROUND, title: 'Vibrant Campus\nLife', subtitle: 'Sports, arts, and holistic growth' },
  { image: LIBRARY, title: 'Building\nBrighter Futures', subtitle: 'Every child, every dream' },
];

export const STATS = [
  { value: '1,200+', label: 'Students', icon: 'people-outline', color: '#2563EB', bg: '#EFF6FF' },
  { value: '85+', label: 'Teachers', icon: 'school-outline', color: '#059669', bg: '#ECFDF5' },
  { value: '45+', label: 'Activities', icon: 'ribbon-outline', color: '#F59E0B', bg: '#FFFBEB' },
  { value: '98%', label: 'Pass Rate', icon: 'trophy-outline', color: '#7C3AED', bg: '#F5F3FF' },
];

export const ACTIVITIES = [
  { name: 'Football', icon: 'football-outline', color: '#2563EB', bg: '#EFF6FF' },
  { name: 'Science Club', icon: 'flask-outline', color: '#059669', bg: '#ECFDF5' },
  { name: 'Art & Craft', icon: 'color-palette-outline', color: '#F59E0B', bg: '#FFFBEB' },
  { name: 'Music', icon: 'musical-notes-outline', color: '#7C3AED', bg: '#F5F3FF' },
  { name: 'Swimming', icon: 'water-outline', color: '#0891B2', bg: '#ECFEFF' },
  { name: 'Debate Club', icon: 'chatbubbles-outline', color: '#DC2626', bg: '#FEF2F2' },
  { name: 'Basketball', icon: 'basketball-outline', color: '#D97706', bg: '#FFFBEB' },
  { name: 'Dance', icon: 'body-outline', color: '#DB2777', bg: '#FDF2F8' },
];

export const FEATURES = [
  {
    icon: 'bar-chart-outline',
    title: 'Live Results',
    desc: 'Instant access to exam results and grade reports.',
    color: '#2563EB',
    bg: '#EFF6FF',
  },
  {
    icon: 'checkmark-circle-outline',
    title: 'Attendance',
    desc: 'Daily attendance updates for your child.',
    color: '#059669',
    bg: '#ECFDF5',
  },
  {
    icon: 'book-outline',
    title: 'Assignments',
    desc: 'Track homework and deadlines with ease.',
    color: '#7C3AED',
    bg: '#F5F3FF',
  },
  {
    icon: 'calendar-outline',
    title: 'School Calendar',
    desc: 'Never miss exams, events, or holidays.',
    color: '#D97706',
    bg: '#FFFBEB',
  },
  {
    icon: 'notifications-outline',
    title: 'Notifications',
    desc: 'Real-time push alerts for all school updates.',
    color: '#0891B2',
    bg: '#ECFEFF',
  },
  {
    icon: 'chatbubble-ellipses-outline',
    title: 'Connect',
    desc: 'Direct communication with teachers and staff.',
    color: '#DC2626',
    bg: '#FEF2F2',
  },
];

export const TESTIMONIALS = [
  {
    name: 'Sunita Adhikari',
    initials: 'SA',
    role: 'Parent · Grade 8',
    text: "I see my daughter's attendance, results and homework on the day itself. I no longer have to call the school.",
    color: '#2563EB',
    bg: '#EFF6FF',
  },
  {
    name: 'Rajesh Gurung',
    initials: 'RG',
    role: 'Parent · Grade 5',
    text: 'The teachers know every child by name, and my son talks about the science club all week.',
    color: '#7C3AED',
    bg: '#F5F3FF',
  },
];
