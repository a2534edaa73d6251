// The fixed content of the sample screens.

export const ATTENDANCE = {
  percentage: '92.31',
  figures: [
    ['Total Days', 130],
    ['Present', 120],
    ['Absent', 10],
  ],
  recent: [
    ['2026-05-22', 'present'],
    ['2026-05-21', 'present'],
    ['2026-05-20', 'absent'],
    ['2026-05-19', 'present'],
    ['2026-05-18', 'present'],
  ],
} as const;

/**
 * Not `as const`, unlike its neighbours: the fields are only shown as text, and no lookup depends
 * on their exact values.
 */
export const PROFILE = {
  name: 'Aarav Shrestha',
  initials: 'AS',
  email: 'aarav.shrestha@kelvra-school.example',
  phone: '9800000000',
  address: 'Baneshwor, Kathmandu',
  className: 'Class 8',
  rollNumber: '2083014',
};

/**
 * Each period is time, subject, teacher and room, in that order, because the screen reads them by
 * position. The day and the date are separate strings, so a new date needs its weekday changed
 * too.
 */
export const TIMETABLE = {
  day: 'Monday',
  date: 'May 18, 2026',
  periods: [
    ['09:00 - 10:00', 'Mathematics', 'Ramesh Adhikari', 'Room 204'],
    ['10:00 - 11:00', 'English', 'Sabina Rai', 'Room 204'],
    ['11:00 - 12:00', 'Science', 'Bikash Thapa', 'Laboratory 101'],
    ['12:00 - 13:00', 'Nepali', 'Gita Poudel', 'Room 204'],
    ['13:00 - 14:00', 'Social Studies', 'Hari Gurung', 'Room 206'],
    ['14:00 - 15:00', 'Computer Science', 'Nisha Maharjan', 'Laboratory 103'],
  ],
} as const;
