/*
 * Shows one staff member's contact and job details from a record handed over by the page before,
 * without asking the server. `useRecordParam` reads the record from the route, and `PersonPage`
 * and `Facts` lay it out. Missing values are replaced by fixed words.
 */
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Mail from 'lucide-react-native/icons/mail';
import { formatNepaliDate, schoolDate } from '@/calendar/NepaliDate';
import { Facts } from '@/common/Facts';
import { useRecordParam } from '@/core/recordParam';
import { Pill } from '@/ui/Pill';
import { ScreenColors } from '@/ui/palette';
import { initials } from '@/ui/text';
import { RoleColors } from '@/ui/tokens';
import { PersonPage, Unavailable } from '../PersonPage';
import type { StaffRecord } from './staff';

/** The page of a member of the staff. It shows the record that the list or the search has passed on. */
export function StaffDetails() {
  // Being a copy passed along, the record shows what the list knew when it was opened.
  const member = useRecordParam<StaffRecord>('details');
  // Covers a page opened without a usable record. The lines below rely on `member` being there.
  if (!member) return <Unavailable title="Staff profile unavailable" />;
  // Only the exact status 'active' gets the emerald tone. Any other is red, and a missing one
  // reads UNKNOWN in red.
  const { fullName, customId, status, joiningDate, yearOfExperience } = member;
  // Without a joining date the empty value passes through unformatted, and its row below carries
  // 'Not specified' for that case.
  const joined = joiningDate && formatNepaliDate(schoolDate(joiningDate), (day) => day.toLocaleDateString());
  return (
    <ScreenColors value={RoleColors.Staff}>
      <PersonPage
        name={fullName || 'N/A'}
        code={customId || 'N/A'}
        photo={member.photo}
        initials={initials(fullName, { words: 1, upper: false, fallback: '?' })}
        back={false}
        state={<Pill text={status || 'UNKNOWN'} letters="uppercase" tone={status === 'active' ? 'emerald' : 'red'} />}
      >
        <Facts
          sections={[
            [
              'Contact Information',
              Mail,
              [
                ['Email:', member.email],
                ['Phone:', member.phone],
              ],
            ],
            [
              'Job Information',
              BriefcaseBusiness,
              [
                ['Position:', member.roleOrPosition?.designationName, 'Not specified'],
                ['Department:', member.department?.departmentName, 'Not specified'],
                ['Joining Date:', joined, 'Not specified'],
                ['Experience:', yearOfExperience, 'Not specified'],
              ],
            ],
          ]}
        />
      </PersonPage>
    </ScreenColors>
  );
}
