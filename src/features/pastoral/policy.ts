// The text of the privacy policy. The service's website has it too.
import { MAKER, SUPPORT_EMAIL, WEBSITE } from '@/common/support';

/**
 * Puts a bullet before each line and joins the lines with single line breaks, so a whole list
 * becomes one string: `bullets('Attendance', 'Events')` gives "• Attendance" and, on the next
 * line, "• Events". Commas belong inside the quotes, since each argument becomes a bullet of its
 * own.
 */
const bullets = (...lines: string[]) => lines.map((line) => `• ${line}`).join('\n');
/**
 * Joins with one space, so a part needs its own full stop and no space at either end. It lets a
 * long paragraph stand in the code as one sentence a line.
 */
const sentences = (...parts: string[]) => parts.join(' ');
/**
 * Leaves an empty line between the parts. A list has to pass through `bullets` first and come in
 * as a single part. Were its lines given here directly, they would lose their bullets and stand
 * apart like paragraphs.
 */
const paragraphs = (...parts: string[]) => parts.join('\n\n');

/**
 * One plain string without a title. It stands outside `POLICY`, whose entries are pairs of a title
 * and a text.
 */
export const INTRODUCTION = sentences(
  'We respect your privacy and protect your personal data.',
  'This policy explains what we collect, how we use it, and what rights you have.',
);

/**
 * The sections in reading order, each a pair of title and text. The numbers are written into the
 * titles, so adding or removing a section means renumbering those after it. `as const` fixes each
 * entry as a pair, so the types know that both its title and its text are there. The texts are
 * plain strings whose layout comes from line breaks alone. They also make statements about the
 * app, such as that the location is never taken in the background, so a change to such behaviour
 * calls for a change of the words here.
 */
export const POLICY = [
  [
    '1. Information We Collect',
    paragraphs(
      'We collect only what the school needs to work with you.',
      bullets(
        'Account: your name, school ID, role, e-mail address and phone number, as the school has recorded them',
        'Location: only while the app is open, and only after you have allowed it',
        'Device: its model, its system and the address that push notifications go to',
        'Usage: when you sign in, and errors that the app runs into',
        'Uploaded content: homework, photos, notes and messages that you send',
      ),
    ),
  ],
  [
    '2. How We Use Your Information',
    paragraphs(
      'Your data serves the daily life of the school.',
      bullets(
        'To sign you in and to show you what belongs to your role',
        'To keep attendance, marks, homework and examination routines',
        'To keep fees, salaries and receipts in order',
        'To run the library, lunch, the hostel and the school bus',
        'To tell you of notices, events and changes',
        'To answer your questions, leave notes and feedback',
        'To find errors and to keep the app secure',
      ),
    ),
  ],
  [
    '3. Location Data',
    paragraphs(
      'Some functions ask for the location of your device.',
      bullets(
        'Teachers and staff: to confirm that attendance is recorded at the school, and where the school bus is',
        'Families: to mark the home of a student on the map, for the bus and for home visits',
      ),
      sentences(
        'The location is taken only while you use such a function, never in the background.',
        'You can switch it off in the settings of your device.',
        'These functions are then limited, and all others work as before.',
      ),
    ),
  ],
  [
    '4. Camera and Photos',
    paragraphs(
      'The camera and your photos are used only when you choose so.',
      bullets(
        'To photograph homework and assignments',
        'To take the photo of a student for the school record',
        'To add pictures to observations, home visits and posts',
      ),
      "Photos are stored on the school's file service. Only people whose role at the school needs them can see them.",
    ),
  ],
  [
    '5. Notifications',
    paragraphs(
      'With your permission we send push notifications.',
      bullets(
        'Notices of the school',
        'Attendance',
        'Homework, assignments and examinations',
        'Fees that are due',
        'Events of the calendar',
      ),
      'You can switch them off in the settings of the app or of your device.',
    ),
  ],
  [
    '6. Data Sharing',
    paragraphs(
      'We never sell personal data. It may be shared with:',
      bullets(
        'The school and its staff, as far as their work needs it',
        'Services that store data or deliver messages for us',
        'Authorities, where the law demands it',
      ),
      'All of them must keep the data confidential.',
    ),
  ],
  [
    '7. Data Security',
    paragraphs(
      'We protect your data with measures such as these.',
      bullets(
        'Connections to the server are encrypted',
        'Sign-in data is kept in the protected store of your device',
        'Each role sees only what it needs',
        'Access ends when you sign out',
      ),
    ),
  ],
  [
    '8. Data Retention',
    paragraphs(
      'We keep data only as long as the school needs it.',
      bullets(
        'School records stay while you belong to the school, and afterwards as long as the law demands',
        'You can ask the school administrator to delete your account and its data',
      ),
    ),
  ],
  [
    "9. Children's Privacy",
    paragraphs(
      'Many of our users are minors, and their data needs special care.',
      bullets(
        'Accounts of students are opened by the school, with the consent of their parents or guardians',
        'Parents can see the data of their children, and ask for its correction or deletion',
        'There is no advertising, and no data of children is used for it',
      ),
    ),
  ],
  [
    '10. Your Rights',
    paragraphs(
      'Your data belongs to you.',
      bullets(
        'You can see what is stored about you',
        'You can have errors corrected',
        'You can ask for the deletion of data that is no longer needed',
        'You can withdraw a permission at any time',
      ),
      `To use these rights, speak to your school administrator or write to ${SUPPORT_EMAIL}.`,
    ),
  ],
  [
    '11. Contact Us',
    paragraphs(
      'Do you have a question about this policy or about your data? We are glad to answer it.',
      `Email: ${SUPPORT_EMAIL}\nWebsite: ${WEBSITE}`,
      `${MAKER}, the makers of Kelvra School`,
    ),
  ],
] as const;
