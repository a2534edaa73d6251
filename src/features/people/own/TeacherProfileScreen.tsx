/*
 * Shows a teacher's own record: a banner with name, ID and employment status, then sections for
 * contact, address, work, health and emergencies. The hook's answer passes through Profile, which
 * chooses between content, spinner and error, and the render function maps the record's fields to
 * labels. Dates are converted to the Nepali calendar on the way.
 */
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';
import Phone from 'lucide-react-native/icons/phone';
import User from 'lucide-react-native/icons/user';
import { nepaliDate } from '@/calendar/written';
import { TeacherHeader } from '@/common/headers/roleHeaders';
import { GradientCard } from '@/common/people/identity';
import { useTeacherRecord } from '@/common/people/records';
import { StatusBadge } from '@/ui/ProfilePicture';
import { initials } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { OwnFacts } from './OwnFacts';
import { MISSING, Profile } from './Profile';

/**
 * Asks with 'network-only', where the student, parent and principal screens ask with
 * 'cache-and-network'. The pencil in the header is a bare icon with no press handler.
 */
export const TeacherProfileScreen = () => (
  <Profile
    own={useTeacherRecord('network-only', true)}
    header={<TeacherHeader title="Teacher Profile" rightAction={<Pencil color={Colors.textOnPrimary} />} />}
  >
    {(one) => {
      // Only the banner needs this fallback and the one for the ID, since OwnFacts supplies "N/A"
      // in the rows.
      const name = one.fullName || MISSING;
      // Each date is tested before nepaliDate is called, so a missing one reaches the row
      // unconverted. Experience is never missing: null gives "0 years", and 7 gives "7 years". A
      // hasLeftSchool that is null or undefined counts as Active. List fields default to an empty
      // array and so read "None".
      return (
        <>
          <GradientCard initials={initials(name)} name={name} line={`Teacher ID: ${one.generatedId || MISSING}`}>
            <StatusBadge status={one.hasLeftSchool ? 'Inactive' : 'Active'} />
          </GradientCard>
          <OwnFacts
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.email,
              Phone: one.phone,
              'Date of Birth (BS)': one.dateOfBirthAD && nepaliDate(one.dateOfBirthAD, 'long'),
            }}
          />
          <OwnFacts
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
            title="Professional Information"
            icon={BriefcaseBusiness}
            facts={{
              'Years of Experience': `${one.experienceYear || 0} years`,
              'Joining Date (BS)': one.joiningDate && nepaliDate(one.joiningDate, 'long'),
              Qualifications: one.qualification ?? [],
            }}
          />
          <OwnFacts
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
