/*
 * Shows a student's own record: a banner with class, section and roll number, then sections of
 * facts with the home location among them. One record from the hook feeds all of it; Profile holds
 * back the content until that record exists. The location card is a separate component because it
 * has state, whether the editor is open, that the render function cannot hold.
 */
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import Info from 'lucide-react-native/icons/info';
import MapPin from 'lucide-react-native/icons/map-pin';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { deviceDate } from '@/calendar/written';
import { FactCard } from '@/common/Facts';
import { StudentLocationEditor } from '@/common/location/StudentLocationEditor';
import { GradientCard } from '@/common/people/identity';
import { useStudentRecord } from '@/common/people/records';
import { fullName } from '@/common/words';
import { Button } from '@/ui/Button';
import { Figures } from '@/ui/Figures';
import { initials } from '@/ui/text';
import { HomePlace, placeOf } from '../HomePlace';
import { OwnFacts } from './OwnFacts';
import { Badge, MISSING, Profile } from './Profile';

/**
 * Taken from the hook so that it follows the query; NonNullable fits because Profile calls its
 * child only with a record.
 */
type StudentRecord = NonNullable<ReturnType<typeof useStudentRecord>['record']>;

/**
 * The whole record goes to HomePlace and to placeOf, so the card and the button's wording judge
 * the same coordinates.
 */
function StudentHome({ student, name }: { student: StudentRecord; name: string }) {
  // The editor stays mounted and is steered by this flag; the button sets it and onClose must
  // clear it, or the editor could not be dismissed.
  const [open, setOpen] = useState(false);
  return (
    <FactCard title="Home Location" icon={MapPin}>
      <HomePlace
        home={student}
        title="Location recorded"
        hint="Save your home coordinate for authorized school visits."
      >
        <Button label={placeOf(student) ? 'Update' : 'Set location'} onPress={() => setOpen(true)} />
      </HomePlace>
      <StudentLocationEditor
        open={open}
        studentId={student.studentId ?? ''}
        name={name}
        latitude={student.latitude}
        longitude={student.longitude}
        onClose={() => setOpen(false)}
      />
    </FactCard>
  );
}

export const StudentProfileScreen = () => (
  <Profile own={useStudentRecord('cache-and-network', true)}>
    {(one) => {
      // Serves the banner, its initials and the location editor, so all three agree on "Student"
      // when there is no name.
      const name = fullName(one) || 'Student';
      // Class, section and roll number get their fallback here because they appear twice, in
      // Figures and in the Academic section. Figures does not go through OwnFacts, so "N/A" has to
      // be filled in by hand.
      const room = one.class || MISSING;
      const section = one.sectionName || MISSING;
      const roll = one.studentRollNumber || MISSING;
      // The `&&` in the row below passes a missing date on as it is. Building the text regardless
      // would produce a non-empty string even without a date.
      const birth = deviceDate(one.dateOfBirthAD);
      // The health lists default to an empty array, so that null reads "None" and not "N/A".
      return (
        <>
          <GradientCard initials={initials(name)} name={name}>
            <Badge text={`ID · ${one.studentGeneratedId || MISSING}`} />
            <Figures
              light
              items={[
                ['Class', room],
                ['Section', section],
                ['Roll No.', roll],
              ]}
              style={{ alignSelf: 'stretch' }}
            />
          </GradientCard>
          <OwnFacts
            title="Personal"
            icon={User}
            facts={{
              Email: one.email,
              Phone: one.phone,
              'Temporary Address': one.studentTemporaryAddress,
              'Permanent Address': one.studentPermanentAddress,
              'Date of Birth': birth && `${birth} · `,
            }}
          />
          <StudentHome student={one} name={name} />
          <OwnFacts
            title="Academic"
            icon={GraduationCap}
            facts={{
              Class: room,
              Section: section,
              'Roll Number': roll,
              'Admission Number': one.studentAdmissionNumber,
            }}
          />
          <OwnFacts
            title="Health"
            icon={HeartPulse}
            facts={{
              'Blood Group': one.studentBloodGroup,
              'Health Issues': one.studentHealthIssues ?? [],
              Allergies: one.studentAllergies ?? [],
              Medications: one.studentMedications ?? [],
            }}
          />
          <OwnFacts
            title="Other"
            icon={Info}
            facts={{ Ethnicity: one.studentEthnicity, Status: one.studentStatus, 'Postal Code': one.postalCode }}
          />
        </>
      );
    }}
  </Profile>
);
