/*
 * Finds teachers by a text that is submitted, not by each keystroke. What is typed and what is
 * searched are two states: `submit` copies the first to the second, which gives `useTeachers` a
 * new query, and `GrowingList` shows the rows that come back.
 */
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { GrowingList } from '@/data/GrowingList';
import { firstText, latinDigits } from '@/ui/text';
import { OpenWord, PersonCard } from '../PersonCard';
import { SubmitSearch } from '../SubmitSearch';
import { openTeacher, useTeachers } from './teacher';

/** Searches teachers. Before a search all are listed. */
export function TeacherProfileSearchScreen() {
  // Changes with each keystroke and feeds only the box. `search` holds the last submitted text, so
  // the list stays as it is while somebody types.
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState('');
  // Without a status argument the default 'All' applies, so inactive teachers are not filtered out
  // here.
  const list = useTeachers(20, search);
  function submit() {
    const wanted = latinDigits(typed).trim();
    // Setting a state to the value it already has would not ask the server again, so the same text
    // restarts the list instead. The empty `catch` keeps a failed restart from becoming an
    // unhandled rejection.
    if (wanted === search) list.restart().catch(() => {});
    else setSearch(wanted);
  }
  return (
    <GrowingList
      list={list}
      reload={<GlobalRefreshControl />}
      id={(teacher) => teacher.personalInfoId}
      waiting="Loading teachers..."
      empty={{
        icon: User,
        title: search ? 'No teacher found' : 'No teachers found',
        text: 'Teacher profiles will appear here. Use search to find a specific teacher.',
      }}
      header={<ModuleHeader kicker="Teacher Module" title="Teacher Profile" />}
      top={
        <SubmitSearch
          placeholder="Search name, email, phone, or ID"
          value={typed}
          onChange={setTyped}
          onSubmit={submit}
          busy={list.loading}
        />
      }
      row={(teacher) => (
        <PersonCard
          name={teacher.fullName ?? ''}
          unnamed="Unnamed Teacher"
          letter="T"
          notes={[
            firstText(teacher.generatedId, teacher.email, teacher.phone) || 'No ID',
            firstText(teacher.department, teacher.teacherStatus) || 'No department',
          ]}
          end={<OpenWord />}
          onPress={() => openTeacher(teacher)}
        />
      )}
    />
  );
}
