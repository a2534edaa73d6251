// What the school has written down about the person who is signed in.

import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Car from 'lucide-react-native/icons/car';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import Info from 'lucide-react-native/icons/info';
import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';
import Phone from 'lucide-react-native/icons/phone';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { deviceDate, nepaliDate } from '@/calendar/written';
import { FactCard } from '@/shell/Facts';
import { StudentLocationEditor } from '@/shell/location/StudentLocationEditor';
import { GradientCard } from '@/shell/menus/MenuScreen';
import { useGuardianRecord, usePrincipalRecord, useStudentRecord, useTeacherRecord } from '@/shell/records';
import { PrincipalHeader, TeacherHeader } from '@/shell/roleHeaders';
import { Button } from '@/ui/Button';
import { EmptyCard } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Pill } from '@/ui/Pill';
import { StatusBadge } from '@/ui/ProfilePicture';
import { Section } from '@/ui/Section';
import { initials, joinParts } from '@/ui/text';
import { Colors, RoleColors } from '@/ui/tokens';
import { HomePlace, placeOf } from '../HomePlace';
import { OwnFacts } from './OwnFacts';
import { Profile } from './Profile';

/**
 * Same wording as OwnFacts uses for a missing value. It is needed for text that does not pass
 * through OwnFacts, such as the banner's name, ID and figures, so the two should stay alike.
 */
const MISSING = 'N/A';

/**
 * The translucent black darkens whatever banner colour lies beneath, so the pill needs no colour
 * of its own for each role.
 */
const Badge = ({ text }: { text: string }) => (
  <Pill text={text} colors={['rgba(0, 0, 0, 0.2)', Colors.textOnPrimary]} />
);

/**
 * Read once when the module loads. It colours the student's location card, both the place and its
 * button.
 */
const { primary } = RoleColors.Student;

/**
 * Follows the return type of the hook, so a field added to the query is available here without a
 * second declaration. The NonNullable removes the states before an answer, which Profile has
 * already handled by the time a record is passed on.
 */
type StudentRecord = NonNullable<ReturnType<typeof useStudentRecord>['record']>;

/**
 * Shows the recorded home and opens the editor for it. placeOf decides the wording: with a place
 * found in the record the button says "Update", without one "Set location". The editor also
 * receives the current latitude and longitude, so it can start from what is recorded. Saving is
 * left to the editor; this component only opens and closes it.
 */
function StudentHome({ student, name }: { student: StudentRecord; name: string }) {
  // Lives here and not in the screen, because the screen's content comes from a render function
  // that Profile calls conditionally, where a hook would break React's rule of a constant order.
  const [open, setOpen] = useState(false);
  return (
    <FactCard title="Home Location" icon={MapPin} colors="Student">
      <HomePlace
        home={student}
        title="Location recorded"
        hint="Save your home coordinate for authorized school visits."
        color={primary}
      >
        <Button label={placeOf(student) ? 'Update' : 'Set location'} color={primary} onPress={() => setOpen(true)} />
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

/**
 * Passes the hook's answer straight to Profile and describes only the case in which a record
 * exists. Loading, failure and the retry button are therefore dealt with in one place for all
 * roles. The location card sits between the personal and the academic facts and gets the same
 * record, so it needs no query of its own.
 */
export const StudentProfileScreen = () => (
  <Profile own={useStudentRecord('cache-and-network', true)}>
    {(one) => {
      // First and last name are joined with a space and trimmed, so that a result of nothing but
      // spaces still falls through to "Student". With only a last name the trim also guards
      // against a leading space.
      const name = joinParts([one.firstName, one.lastName], ' ').trim() || 'Student';
      // These three values are shown in the banner and again under Academic. Settling the fallback
      // once keeps both places in agreement: an empty section reads "N/A" in each. `||` is used,
      // not `??`, so an empty string counts as missing too.
      const room = one.class || MISSING;
      const section = one.sectionName || MISSING;
      const roll = one.studentRollNumber || MISSING;
      // Kept in a variable because it is both tested and inserted. The test comes first so that a
      // missing date is handed to the row as missing and not wrapped into text.
      const birth = deviceDate(one.dateOfBirthAD);
      // In the Health section a null list becomes an empty one, which OwnFacts words as "None".
      // The blood group is a single value without that default, so when absent it reads "N/A".
      return (
        <>
          <GradientCard colors="Student" initials={initials(name)} name={name}>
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
            colors="Student"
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
            colors="Student"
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
            colors="Student"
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
            colors="Student"
            title="Other"
            icon={Info}
            facts={{ Ethnicity: one.studentEthnicity, Status: one.studentStatus, 'Postal Code': one.postalCode }}
          />
        </>
      );
    }}
  </Profile>
);

/**
 * Shows the guardian first and then the linked students. The optional chaining with `length`
 * treats an absent list and an empty one alike: null, undefined and [] all lead to the card saying
 * that no students are linked. The studentId serves as key, which ties each block's open editor to
 * its student even when the list changes order.
 */
export const ParentProfileScreen = () => (
  <Profile own={useGuardianRecord('cache-and-network', true)}>
    {(one) => {
      // The initials are taken from this value after the fallback, so without a name they are made
      // from "N/A".
      const name = one.guardianName || MISSING;
      return (
        <>
          <GradientCard
            band
            colors="Parent"
            initials={initials(name)}
            name={name}
            line={`Relation: ${one.guardianRelation || MISSING}`}
          />

          <OwnFacts
            colors="Parent"
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.guardianEmail,
              Phone: one.guardianPhone,
              // The school keeps none of guardians.
              Address: null,
              Status: one.guardianStatus,
            }}
          />
          <Section title="Children">
            {one.students?.length ? (
              one.students.map((child) => <Child key={child.studentId} child={child} />)
            ) : (
              <EmptyCard title="No students linked to your account." />
            )}
          </Section>
        </>
      );
    }}
  </Profile>
);

/**
 * One element of the record's student list. Indexing with `number` turns the array type into its
 * element type, after the possible absence of the record and of the list has been removed.
 */
type ChildProps = {
  child: NonNullable<NonNullable<ReturnType<typeof useGuardianRecord>['record']>['students']>[number];
};

/**
 * One linked student, with a button and editor under the facts. The Groups row is spread in
 * conditionally: with two groups the object is added, while a length of 0 or undefined spreads
 * nothing and the row is left out. Passing the empty list directly would show a row reading
 * "None".
 */
function Child({ child }: ChildProps) {
  // Separate for each student, so pressing one button opens the editor for that student alone.
  const [open, setOpen] = useState(false);
  return (
    <OwnFacts
      colors="Parent"
      icon={User}
      facts={{
        'Student Name': child.studentName,
        Class: child.className,
        Section: child.sectionName,
        'Student ID': child.studentGeneratedId,
        ...(child.groupNames?.length && { Groups: child.groupNames }),
      }}
      below={
        <>
          <Button
            label="Set or update home location"
            spoken={`Set or update home location of ${child.studentName}`}
            icon={MapPin}
            color={RoleColors.Parent.primary}
            onPress={() => setOpen(true)}
          />
          <StudentLocationEditor
            open={open}
            studentId={child.studentId ?? ''}
            name={child.studentName || 'Student'}
            onClose={() => setOpen(false)}
          />
        </>
      }
    />
  );
}

/**
 * Lays out the principal's record in the same kinds of section as a student's, with transport
 * added. Many rows are given a literal null: the row is kept and reads "N/A", whatever the record
 * holds. To show a real value, replace the null with the record's field; removing the key would
 * remove the row.
 */
export const PrincipalProfileScreen = () => (
  <Profile
    own={usePrincipalRecord('cache-and-network', true)}
    header={<PrincipalHeader title="My Profile" subtitle="Principal Details" />}
  >
    {(one) => {
      // The optional chaining covers a missing name and the trim covers one made of spaces; both
      // then end at "N/A". Initials and banner use this one value.
      const name = one.fullName?.trim() || MISSING;
      return (
        <>
          <GradientCard colors="Principal" initials={initials(name)} name={name}>
            <Badge text={`ID: ${one.principalId || MISSING}`} />
          </GradientCard>
          <OwnFacts
            colors="Principal"
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.email,
              Phone: one.phone,
              'Temporary Address': null,
              'Permanent Address': null,
              'Date of Birth': `${deviceDate(one.dateOfBirthAD) || '-'} || ${MISSING}`,
            }}
          />
          <OwnFacts
            colors="Principal"
            title="Academic Information"
            icon={GraduationCap}
            facts={{ Class: null, Section: null, 'Roll Number': null }}
          />
          <OwnFacts
            colors="Principal"
            title="Transport Information"
            icon={Car}
            facts={{ 'Vehicle Number': null, 'Pickup Point': null }}
          />
          <OwnFacts
            colors="Principal"
            title="Health Information"
            icon={HeartPulse}
            facts={{
              'Blood Group': one.bloodGroup,
              'Health Issues': null,
              Allergies: one.allergies,
              Medications: null,
            }}
          />
          <OwnFacts
            colors="Principal"
            title="Miscellaneous Information"
            icon={Info}
            facts={{ Ethnicity: one.ethnicity, Status: null, 'Postal Code': null, 'Hostel Student': 'No' }}
          />
        </>
      );
    }}
  </Profile>
);

/**
 * The only screen here that asks with 'network-only'; the other three use 'cache-and-network'.
 * Profile shows its spinner while the answer is loading and there is no record yet, and keeps the
 * content on screen once a record exists.
 */
export const TeacherProfileScreen = () => (
  <Profile
    own={useTeacherRecord('network-only', true)}
    header={<TeacherHeader title="Teacher Profile" rightAction={<Pencil color={Colors.textOnPrimary} />} />}
  >
    {(one) => {
      // The name is not trimmed here, so only a missing or empty one is replaced.
      const name = one.fullName || MISSING;
      // The badge treats an unset hasLeftSchool as Active. Both dates are checked before
      // conversion, so nepaliDate is not called with null or an empty value. The years row is
      // always filled: an absent number becomes "0 years" and not "N/A". Qualifications and the
      // three health lists turn null into an empty list, which reads "None".
      return (
        <>
          <GradientCard
            colors="Teacher"
            initials={initials(name)}
            name={name}
            line={`Teacher ID: ${one.generatedId || MISSING}`}
          >
            <StatusBadge status={one.hasLeftSchool ? 'Inactive' : 'Active'} />
          </GradientCard>
          <OwnFacts
            colors="Teacher"
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.email,
              Phone: one.phone,
              'Date of Birth (BS)': one.dateOfBirthAD && nepaliDate(one.dateOfBirthAD, 'long'),
            }}
          />
          <OwnFacts
            colors="Teacher"
            title="Address Information"
            icon={MapPin}
            facts={{
              'Temporary Address': one.temporaryStreetAddress,
              'Permanent Address': one.permanentStreetAddress,
              'Temporary Pincode': one.temporaryPincode,
              'Permanent Pincode': one.permanentPincode,
            }}
          />
          <OwnFacts
            colors="Teacher"
            title="Professional Information"
            icon={BriefcaseBusiness}
            facts={{
              'Years of Experience': `${one.experienceYear || 0} years`,
              'Joining Date (BS)': one.joiningDate && nepaliDate(one.joiningDate, 'long'),
              Qualifications: one.qualification ?? [],
            }}
          />
          <OwnFacts
            colors="Teacher"
            title="Health Information"
            icon={HeartPulse}
            facts={{
              'Blood Group': one.bloodGroup,
              'Medical Conditions': one.medicalConditions ?? [],
              Allergies: one.allergies ?? [],
              'Current Medications': one.currentMedications ?? [],
            }}
          />
          <OwnFacts
            colors="Teacher"
            title="Emergency Contact"
            icon={Phone}
            facts={{
              'Contact Name': one.emergencyContactName,
              Relationship: one.emergencyRelationship,
              'Phone Number': one.emergencyContactPhone,
            }}
          />
        </>
      );
    }}
  </Profile>
);
