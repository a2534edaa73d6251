/*
 * Shows a guardian's own record, followed by one block for each linked student with a way to set
 * that student's home location. The record hook's result goes into Profile, which calls the render
 * function only once there is a record and otherwise shows a spinner or an error. Each child block
 * keeps its own editor state, so opening one editor leaves the others closed.
 */
import MapPin from 'lucide-react-native/icons/map-pin';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { StudentLocationEditor } from '@/common/location/StudentLocationEditor';
import { GradientCard } from '@/common/people/identity';
import { useGuardianRecord } from '@/common/people/records';
import { Button } from '@/ui/Button';
import { EmptyCard } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { initials } from '@/ui/text';
import { OwnFacts } from './OwnFacts';
import { MISSING, Profile } from './Profile';

export const ParentProfileScreen = () => (
  <Profile own={useGuardianRecord('cache-and-network', true)}>
    {(one) => {
      // `||` also replaces an empty name. The fallback is needed here because the card does not
      // pass through OwnFacts, which fills gaps by itself.
      const name = one.guardianName || MISSING;
      return (
        <>
          <GradientCard
            band
            initials={initials(name)}
            name={name}
            line={`Relation: ${one.guardianRelation || MISSING}`}
          />
          <OwnFacts
            title="Personal Information"
            icon={User}
            facts={{
              Email: one.guardianEmail,
              Phone: one.guardianPhone,
              // The school records no addresses of guardians.
              Address: null,
              Status: one.guardianStatus,
            }}
          />
          <Section title="Children">
            {one.students?.length ? (
              one.students.map((child) => <ChildFacts key={child.studentId} child={child} />)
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
 * Derived from the hook's result, so the type follows the query. Both NonNullable steps are
 * needed: the record may be absent, and so may its list of students.
 */
type ChildProps = {
  child: NonNullable<NonNullable<ReturnType<typeof useGuardianRecord>['record']>['students']>[number];
};

/**
 * A component of its own because useState cannot be called inside the map over students.
 */
function ChildFacts({ child }: ChildProps) {
  const [open, setOpen] = useState(false);
  // Used for the spoken label and the editor. The row below takes the raw value instead, so that a
  // missing name reads "N/A" there and not "Student".
  const name = child.studentName || 'Student';
  return (
    <OwnFacts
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
            spoken={`Set or update home location of ${name}`}
            icon={MapPin}
            onPress={() => setOpen(true)}
          />
          <StudentLocationEditor
            open={open}
            studentId={child.studentId ?? ''}
            name={name}
            onClose={() => setOpen(false)}
          />
        </>
      }
    />
  );
}
