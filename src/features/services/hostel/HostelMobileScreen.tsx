/*
 * Shows the hostel to three roles through one frame: a header above a body that ROLES picks. The
 * exported screens fix the role in advance, so they need no props.
 */
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { ChildrenInHostel } from './ChildrenInHostel';
import { HostelKeeper } from './HostelKeeper';
import { PrincipalHostelReport } from './HostelReport';

/**
 * The keys are also the allowed values of the role prop, so a new role needs a title, a subtitle
 * and a Body here.
 */
const ROLES = {
  Principal: { title: 'Hostel Reports', subtitle: 'Read-only occupancy and payment view', Body: PrincipalHostelReport },
  Staff: { title: 'Hostel', subtitle: 'Manage assigned hostel students', Body: HostelKeeper },
  Parent: { title: 'Hostel', subtitle: 'Your child hostel details', Body: ChildrenInHostel },
};

/** The school's hostel. Principals read the report, the staff manage the beds, and parents see their own children. */
export function HostelMobileScreen({ role }: { role: keyof typeof ROLES }) {
  // Body is taken out first, so that only title and subtitle are spread into the header.
  const { Body, ...titles } = ROLES[role];
  return (
    <View style={{ flex: 1 }}>
      <QuickAccessHeader role={role} {...titles} />
      <Body />
    </View>
  );
}

/**
 * Called once per role at module level, which keeps each screen the same component between
 * renders.
 */
const screenFor = (role: keyof typeof ROLES) => () => <HostelMobileScreen {...{ role }} />;
export const PrincipalHostelScreen = screenFor('Principal');
export const StaffHostelScreen = screenFor('Staff');
export const ParentHostelScreen = screenFor('Parent');
