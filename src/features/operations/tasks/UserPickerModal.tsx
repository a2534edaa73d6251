/*
 * Shows the people of one role in a sheet where one of them can be searched for and picked. The
 * people are asked for only while the sheet is open, and the search then narrows that answer on
 * the device. The parent owns `visible`, while the search text lives here.
 */
import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { Answered, Outdated, useAsk } from '@/data/ask';
import { EmptyCard } from '@/ui/Card';
import { PeopleSheet } from '@/ui/PeopleSheet';
import { contains } from '@/ui/text';
import { GET_TASK_ASSIGNABLE_USERS } from './documents';

export type TaskAssignableUser = NonNullable<
  ResultOf<typeof GET_TASK_ASSIGNABLE_USERS>['getTaskAssignableUsers']
>[number];
export type AssigneeRole = 'Teacher' | 'Staff';

export const userName = (user: TaskAssignableUser) => user.fullName || 'Unnamed';
export const codeOf = (user: TaskAssignableUser) => user.generatedId || user.authId;

type UserPickerModalProps = {
  /** Whether the sheet is open. After a choice it calls `onClose`, and the screen has to close it. */
  visible: boolean;
  role: AssigneeRole;
  onSelect: (user: TaskAssignableUser) => void;
  onClose: () => void;
};

/** Searches for the teacher or the member of the staff who gets a task. */
export function UserPickerModal({ visible, role, onSelect, onClose }: UserPickerModalProps) {
  const [search, setSearch] = useState('');
  // Each role has its own list, because the role is a variable of the query.
  const asked = useAsk({ query: GET_TASK_ASSIGNABLE_USERS, variables: { role }, skip: !visible });
  // Spaces alone find everybody.
  const wanted = search.trim() && search;
  // Other spaces count: "kt-2 " doesn't find the ID "KT-2".
  const people = (asked.data?.getTaskAssignableUsers ?? []).filter((one) =>
    [one.fullName, one.generatedId].some((text) => contains(text, wanted)),
  );
  // A failed reload is reported under the people found, or above the empty card if the search
  // finds nobody, so old data doesn't pass for new.
  return (
    <PeopleSheet
      open={visible}
      onClose={onClose}
      title={`Select ${role}`}
      height={0.75}
      closeOnBackdrop={false}
      autoFocus
      people={people}
      id={(one) => one.authId ?? ''}
      name={userName}
      line={codeOf}
      onPick={(one) => {
        onSelect(one);
        // Only a choice clears the search. Closing the sheet in another way leaves the text.
        setSearch('');
        onClose();
      }}
      placeholder="Search by name or ID"
      search={search}
      onSearch={setSearch}
      foot={people.length ? <Outdated asked={asked} /> : undefined}
      empty={
        <Answered card asked={asked}>
          {() => <EmptyCard title={`No ${role.toLowerCase()}s found`} />}
        </Answered>
      }
    />
  );
}
