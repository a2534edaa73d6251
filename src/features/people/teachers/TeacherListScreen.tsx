/*
 * Lists the school's teachers with a search box, a status filter and a password reset. The typed
 * text is cleaned and delayed before it reaches `useTeachers`, whose pages `SwipeList` shows as
 * rows. A row opens the profile through `openTeacher`, from the card as well as from its button.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Clock from 'lucide-react-native/icons/clock';
import Eye from 'lucide-react-native/icons/eye';
import School from 'lucide-react-native/icons/school';
import { useState } from 'react';
import { RESET_TEACHER_PASSWORD } from '@/api/principal';
import { nepaliDate } from '@/calendar/written';
import { Button } from '@/ui/Button';
import { ErrorBoundary } from '@/ui/ErrorBoundary';
import { StatusBadge } from '@/ui/ProfilePicture';
import { Select } from '@/ui/Select';
import { latinDigits } from '@/ui/text';
import { useDebounce } from '@/ui/useDebounce';
import { PersonCard } from '../PersonCard';
import { SwipeList } from '../SwipeList';
import { useResetPassword } from '../useResetPassword';
import { openTeacher, type Teacher, useTeachers } from './teacher';

/**
 * The values go to the server as they stand. 'All' must match the first state in `TeacherList`, or
 * the filter would start without a chosen item.
 */
const STATUSES = [
  { label: 'All Status', value: 'All' },
  { label: 'Active', value: 'active' },
  { label: 'Inactive', value: 'inactive' },
];

/**
 * The boundary has to be outside `TeacherList`, because React doesn't let a component catch errors
 * from its own rendering or hooks.
 */
export const TeacherListScreen = () => (
  <ErrorBoundary log="Teacher List Error:" text="We are having trouble loading the teacher list. Please try again.">
    <TeacherList />
  </ErrorBoundary>
);

/**
 * Keeps the raw text for the box and derives the query from it, so typing stays immediate. Digits
 * are converted and spaces trimmed before the delay of 500 ms: a space added at the end changes
 * nothing and starts no new search. Teachers come 10 at a time.
 */
function TeacherList() {
  const [status, setStatus] = useState('All');
  const [search, setSearch] = useState('');
  return (
    <SwipeList
      title="Teachers"
      singular="teacher"
      plural="teachers"
      list={useTeachers(10, useDebounce(latinDigits(search).trim(), 500), status)}
      placeholder="Search teachers by name, email, ID, or subject..."
      search={search}
      onSearch={setSearch}
      filters={
        <Select
          look="filter"
          label="Status"
          placeholder="All Status"
          items={STATUSES}
          value={status}
          onSelect={setStatus}
        />
      }
      id={(teacher) => teacher.personalInfoId}
      name={(teacher) => teacher.fullName || teacher.generatedId || ''}
      password={useResetPassword(RESET_TEACHER_PASSWORD, 'teacherId')}
      row={(teacher) => <TeacherRow teacher={teacher} />}
    />
  );
}

function TeacherRow({ teacher }: { teacher: Teacher }) {
  const { fullName, joiningDate, teacherClassAssignment } = teacher;
  // Reads like '8 (A), 9 (B)'. A null list gives undefined and an empty one gives '', and both
  // lead to 'No classes assigned'.
  const rooms = teacherClassAssignment?.map((one) => `${one.class ?? ''} (${one.section ?? ''})`).join(', ');
  // Zero and NaN are falsy, so the line about experience is left out entirely when no usable
  // number is there.
  const years = Number(teacher.experienceYear);
  // Also goes into the button's spoken label, which tells otherwise equal buttons apart for a
  // screen reader.
  const name = fullName || 'Unnamed Teacher';
  return (
    <PersonCard
      name={name}
      photo={teacher.profilePicture}
      letters={2}
      size={56}
      notes={[
        teacher.email || 'No email',
        ...(joiningDate ? [[CalendarDays, `Joined: ${nepaliDate(joiningDate, 'long')}`] as const] : []),
        [School, rooms || 'No classes assigned'],
        ...(years ? [[Clock, `${years} year${years > 1 ? 's' : ''} experience`] as const] : []),
      ]}
      end={<StatusBadge dot status={teacher.teacherStatus || 'Active'} />}
      onPress={() => openTeacher(teacher)}
    >
      <Button
        look="outlined"
        label="View Profile"
        spoken={`View profile of ${name}`}
        icon={Eye}
        onPress={() => openTeacher(teacher)}
      />
    </PersonCard>
  );
}
