/*
 * Lists the staff or the teachers for the management, with a search and buttons to call, to write
 * and, for teachers, to open the profile. Both exported screens are one `EmployeeList`, given a
 * query, the wording and a reader that turns the answer into `Employee` rows. The typed text is
 * not sent to the server: it becomes a test that `matches` runs on the rows.
 */
import type { TypedDocumentNode } from '@apollo/client';
import BookOpen from 'lucide-react-native/icons/book-open';
import Eye from 'lucide-react-native/icons/eye';
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import { useState } from 'react';
import { GET_MANAGEMENT_STAFF_LIST, GET_MANAGEMENT_TEACHER_LIST } from '@/common/documents';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { openRoute } from '@/common/openRoute';
import { dial, mail } from '@/core/links';
import { figure, type Received } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import type { PageOf } from '@/data/pages';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { SearchField } from '@/ui/SearchField';
import { RoleColors, Spacing } from '@/ui/tokens';
import { PersonCard } from '../PersonCard';
import { type Employee, matches, staffOf, teachersOf } from './employees';

const { primary, light } = RoleColors.Management;
const SIZE = 100;

export const ManagementStaffListScreen = () => (
  <EmployeeList
    query={GET_MANAGEMENT_STAFF_LIST}
    read={staffOf}
    title="Staff List"
    noun="staff"
    letter="S"
    failure="Unable to load staff"
    empty="No staff found"
  />
);

/**
 * Passing `onOpen` is what gives the cards their "View Profile" button, so staff cards have none.
 * A teacher without a code opens the route with the id alone, not with an empty `generatedId`.
 */
export const ManagementTeacherListScreen = () => (
  <EmployeeList
    query={GET_MANAGEMENT_TEACHER_LIST}
    read={teachersOf}
    title="Teacher List"
    noun="teacher"
    letter="T"
    failure="Unable to load teachers"
    empty="No teachers found"
    onOpen={({ id, code }) =>
      openRoute('/(managementScreen)/teacherList/[id]', { id, ...(code && { generatedId: code }) })
    }
  />
);

/**
 * `Data` ties the two together: `read` has to accept the answer of the very query that is passed.
 */
type EmployeeListProps<Data> = {
  query: TypedDocumentNode<Data, { page?: number; limit?: number }>;
  read: (data: Received<Data>) => PageOf<Employee>;
  title: string;
  noun: string;
  /** Shown in place of the initials of somebody without a name. */
  letter: string;
  failure: string;
  empty: string;
  onOpen?: (employee: Employee) => void;
};

/** All teachers or all staff. The search also finds people who are on pages that were not scrolled to yet. */
function EmployeeList<Data>({ query, read, title, noun, letter, failure, empty, onOpen }: EmployeeListProps<Data>) {
  const [typed, type] = useState('');
  // `filters` stays empty, so typing doesn't change the variables of the query. That is why
  // `whole` is needed: a test on the device can find just the people who were loaded. Blank input
  // gives no test at all. Other input is passed on untrimmed, because a blank at the end has a
  // meaning: "ram " finds "Ram Thapa" but not "Ramesh".
  const list = usePagedList({
    query,
    read,
    filters: {},
    page: (number) => ({ page: number, limit: SIZE }),
    size: SIZE,
    whole: true,
    id: (one) => one.id,
    keep: typed.trim() ? (one) => matches(one, typed) : undefined,
  });
  // Falls back on the number of rows when the answer has no total.
  const count = figure(list, list.total ?? list.rows.length);
  return (
    <GrowingList
      list={list}
      reload={<GlobalRefreshControl />}
      id={(one) => one.id}
      failure={{ title: failure, retry: 'Retry' }}
      empty={{ icon: BookOpen, text: empty }}
      header={
        <>
          <ManagementHeader title={title} subtitle={`${count} ${noun}${count === '1' ? '' : 's'}`} />
          <SearchField
            placeholder="Search by name, ID, department…"
            value={typed}
            onChange={type}
            style={{ margin: Spacing.md, marginBottom: 0 }}
          />
        </>
      }
      row={(one) => <EmployeeCard employee={one} letter={letter} onOpen={onOpen} />}
    />
  );
}

type EmployeeCardProps = { employee: Employee; letter: string; onOpen?: (employee: Employee) => void };

function EmployeeCard({ employee, letter, onOpen }: EmployeeCardProps) {
  const { fullName, code, department, classes, phone, email } = employee;
  const look = [primary, light, light] as const;
  // A missing phone or email leaves an empty value in the list, which the filter removes. Somebody
  // with just an email gets one button.
  const ways = [
    phone && { label: phone, spoken: `Call ${phone}`, icon: Phone, colors: look, onPress: () => dial(phone) },
    email && { label: email, spoken: `Write to ${email}`, icon: Mail, colors: look, onPress: () => mail(email) },
  ].filter((way) => !!way);
  // Empty notes are dropped too: code "KT-1", no department and classes "Six B" give two notes.
  // Without phone and email the button row is left out.
  return (
    <PersonCard name={fullName ?? ''} letter={letter} notes={[code, department, classes].flatMap((note) => note || [])}>
      {ways.length ? <ButtonRow buttons={ways} /> : null}
      {onOpen ? <Button label="View Profile" of={fullName} icon={Eye} onPress={() => onOpen(employee)} /> : null}
    </PersonCard>
  );
}
