/*
 * Lists the staff with a search field and filters for department and status. The outer component
 * holds the filter and the typed text, and passes them to `StaffView` together with a delayed copy
 * of the text. `StaffView` asks for the list with that copy and hands changes back through
 * `onFilter` and `onSearch`. A press on a row opens the staff member's own page.
 */
import Badge from 'lucide-react-native/icons/badge-check';
import Briefcase from 'lucide-react-native/icons/briefcase';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { GET_DEPARTMENT } from '@/api/principal';
import { nepaliDate } from '@/calendar/written';
import { useAsk } from '@/data/ask';
import { choicesOf, orAll } from '@/data/choices';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { ErrorBoundary } from '@/ui/ErrorBoundary';
import { StatusBadge } from '@/ui/ProfilePicture';
import { Select } from '@/ui/Select';
import { latinDigits } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { RESET_STAFF_PASSWORD } from '../documents';
import { PersonCard } from '../PersonCard';
import { SwipeList } from '../SwipeList';
import { useResetPassword } from '../useResetPassword';
import { EVERYBODY, openStaff, type StaffRecord, useStaff } from './staff';

/**
 * The empty value is the same as in `EVERYBODY`, so 'All Status' is the selected choice at the
 * start and after a reset.
 */
const STATUSES = [
  { label: 'All Status', value: '' },
  { label: 'Active', value: 'active' },
  { label: 'Inactive', value: 'inactive' },
];

/** All employees who don't teach. */
export function StaffListScreen() {
  // Filter and text live above the error boundary, so they outlast a `StaffView` that fails while
  // rendering.
  const [filter, setFilter] = useState(EVERYBODY);
  const [search, setSearch] = useState('');
  // Waits for 1000 ms without a change before the server is asked, so that not every key press
  // starts a search. The field itself shows `search`, which follows at once.
  const searchQuery = useDebounce(latinDigits(search).trim(), 1000);
  return (
    <ErrorBoundary log="Staff List Error:" text="We are having trouble loading the staff list. Please try again.">
      <StaffView filter={filter} onFilter={setFilter} search={search} onSearch={setSearch} searchQuery={searchQuery} />
    </ErrorBoundary>
  );
}

type StaffViewProps = {
  filter: typeof EVERYBODY;
  /**
   * Takes the complete filter, not just the changed part. The callers therefore spread the old one
   * first, or the other choice would be lost.
   */
  onFilter: (filter: typeof EVERYBODY) => void;
  search: string;
  onSearch: (text: string) => void;
  /** The text that the server searches for. It follows the typed text after a short pause. */
  searchQuery: string;
};

/**
 * Kept apart from the screen so that its hooks run inside the error boundary. A boundary can't
 * catch what is thrown by the component that renders it.
 */
function StaffView({ filter, onFilter, search, onSearch, searchQuery }: StaffViewProps) {
  // The name is what people see, and the id is what lands in `filter.department` and goes to the
  // server.
  const departments = choicesOf(useAsk({ query: GET_DEPARTMENT }), (data) =>
    data.getDepartment.map((one) => [one.name, one.departmentId]),
  );
  // The filters clear at once, but the emptied text reaches the query only after the pause. Until
  // then the old text is still searched, now without filters.
  function reset() {
    onFilter(EVERYBODY);
    onSearch('');
  }
  return (
    <SwipeList
      title="Staff"
      singular="staff member"
      plural="staff"
      list={useStaff(searchQuery, filter)}
      placeholder="Search staff by name, id, email or phone"
      search={search}
      onSearch={onSearch}
      filters={
        <>
          <Line top>
            <Select
              look="filter"
              label="Department"
              placeholder="All"
              value={filter.department}
              onSelect={(department) => onFilter({ ...filter, department })}
              {...orAll(departments)}
              style={{ flex: 1 }}
            />
            <Select
              look="filter"
              label="Status"
              placeholder="All Status"
              items={STATUSES}
              value={filter.status}
              onSelect={(status) => onFilter({ ...filter, status })}
              style={{ flex: 1 }}
            />
          </Line>
          <Button look="outlined" color={Colors.primary} label="Reset Filters" onPress={reset} />
        </>
      }
      id={(member) => member.staffId}
      name={(member) => member.fullName || member.customId || ''}
      password={useResetPassword(RESET_STAFF_PASSWORD, 'staffId')}
      row={(member) => <StaffRow member={member} />}
    />
  );
}

/**
 * Missing details are replaced by words, except the joining date, whose note is left out by
 * spreading an empty list. `as const` keeps the icon and its text typed as a pair.
 */
const StaffRow = ({ member }: { member: StaffRecord }) => (
  <PersonCard
    name={member.fullName || 'Unnamed Staff'}
    photo={member.photo}
    letters={2}
    size={56}
    notes={[
      member.email || 'No email',
      [Briefcase, member.department?.departmentName || 'No department assigned'],
      [Badge, member.roleOrPosition?.designationName || 'No role assigned'],
      ...(member.joiningDate ? [[CalendarDays, `Joined: ${nepaliDate(member.joiningDate, 'long')}`] as const] : []),
    ]}
    end={<StatusBadge dot status={member.status} />}
    onPress={() => openStaff(member)}
  />
);
