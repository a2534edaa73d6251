/*
 * Finds a staff member by text and opens the profile on a press. The typed text goes through a
 * delay into `useStaff`, whose paged list fills the rows and gives the total in the header.
 */
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { figure } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { SearchField } from '@/ui/SearchField';
import { firstText, latinDigits } from '@/ui/text';
import { useDebounce } from '@/ui/useDebounce';
import { OpenWord, PersonCard } from '../PersonCard';
import { openStaff, useStaff } from './staff';

/** Searches the staff while the person types. Without a text all are listed. */
export function StaffProfileSearchScreen() {
  const [typed, setTyped] = useState('');
  // The pause is 600 ms. The title of the empty list depends on this delayed text and not on
  // `typed`, so it matches the search that was really asked.
  const search = useDebounce(latinDigits(typed).trim(), 600);
  // Without a second argument `useStaff` uses `EVERYBODY`, so neither department nor status
  // narrows the search.
  const list = useStaff(search);
  return (
    <GrowingList
      list={list}
      reload={<GlobalRefreshControl />}
      id={(member) => member.staffId}
      waiting="Loading staff..."
      empty={{
        icon: User,
        title: search ? 'No staff found' : 'Search for staff',
        text: 'Open a staff profile by searching their name, phone, email, or ID.',
      }}
      header={
        <ModuleHeader kicker="Staff Module" title="Staff Profile" subtitle={`${figure(list, list.total ?? 0)} staff`} />
      }
      top={<SearchField placeholder="Search name, email, phone, or ID" value={typed} onChange={setTyped} />}
      row={(member) => (
        <PersonCard
          name={member.fullName ?? ''}
          unnamed="Unnamed Staff"
          photo={member.photo}
          letter="S"
          notes={[
            firstText(member.customId, member.email, member.phone) || 'No ID',
            firstText(member.roleOrPosition?.designationName, member.department?.departmentName, member.status) ||
              'No position',
          ]}
          end={<OpenWord />}
          onPress={() => openStaff(member)}
        />
      )}
    />
  );
}
