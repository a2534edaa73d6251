/*
 * Finds students by a text that is sent on a press of the button, and shows them as cards. Two
 * screens share `StudentSearch` and give it their own words and cards: one opens the profile, the
 * other resets the password. Inside it, `typed` follows the field and `submitted` drives the
 * query. A submit carries the cleaned text from the first to the second.
 */
import KeyRound from 'lucide-react-native/icons/key-round';
import User from 'lucide-react-native/icons/user';
import { type ReactElement, useState } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { classLabel, fullName } from '@/common/words';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { IconButton } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { firstText, latinDigits } from '@/ui/text';
import { Radius, RoleColors } from '@/ui/tokens';
import { RESET_STUDENT_PASSWORD, SEARCH_STUDENT_PROFILE } from '../documents';
import { OpenWord, PersonCard } from '../PersonCard';
import { SubmitSearch } from '../SubmitSearch';
import { useResetPassword } from '../useResetPassword';
import { openStudent, type Student } from './student';

const { primary, light } = RoleColors.Admin;

type StudentSearchProps = {
  title: string;
  placeholder: string;
  /** A word on the search button, in place of its icon. */
  label?: string;
  /** The titles before the first search (`before`) and after a search that found nobody (`nobody`). */
  before: string;
  nobody: string;
  text: string;
  /**
   * Called on a submit without text. If it is not given, such a submit does nothing.
   */
  onBlank?: () => unknown;
  row: (student: Student) => ReactElement;
};

/** Searches students after a press on the button, and not while the person types. */
function StudentSearch({ title, placeholder, label, before, nobody, text, onBlank, row }: StudentSearchProps) {
  const [typed, setTyped] = useState('');
  // Empty until the first submit with text. Until then the query is skipped and the `before` title
  // is shown.
  const [submitted, setSubmitted] = useState('');
  const search = useAsk({
    query: SEARCH_STUDENT_PROFILE,
    variables: { searchQuery: submitted },
    skip: !submitted,
    fetchPolicy: 'network-only',
  });
  function submit() {
    // "९८४१ " becomes "9841", and a text of nothing but spaces counts as blank.
    const wanted = latinDigits(typed).trim();
    // Setting the same text again would change no state and start no query, so a repeated search
    // goes through `refetch`. The empty catch keeps a rejected promise from being reported as
    // unhandled. A blank submit leaves `submitted` alone, so the earlier results stay.
    if (!wanted) onBlank?.();
    else if (wanted === submitted) search.refetch().catch(() => {});
    else setSubmitted(wanted);
  }
  // The choice of title depends on `submitted` and not on `typed`, so the page does not say that
  // nobody was found while the first text is still being written.
  return (
    <GrowingList
      list={unpaged(search, search.data?.searchStudentProfile)}
      reload={<GlobalRefreshControl />}
      id={(student) => student.studentId}
      row={row}
      waiting="Loading students..."
      empty={{ icon: User, title: submitted ? nobody : before, text }}
      header={<ModuleHeader kicker="Student Module" title={title} />}
      top={
        <SubmitSearch
          label={label}
          placeholder={placeholder}
          value={typed}
          onChange={setTyped}
          onSubmit={submit}
          busy={search.loading}
        />
      }
    />
  );
}

/**
 * The first note is the generated ID, or else the email, or else the phone number, so a student
 * without an ID can still be told apart. A missing class is passed to `classLabel` as a dash.
 */
export const StudentProfileSearchScreen = () => (
  <StudentSearch
    title="Student Profile"
    placeholder="Search name, email, phone, or ID"
    before="Search for a student"
    nobody="No student found"
    text="Open a student profile by searching their name, phone, email, or ID."
    row={(student) => (
      <PersonCard
        name={fullName(student) || 'Unnamed Student'}
        notes={[
          firstText(student.studentGeneratedId, student.email, student.phone) || 'No ID',
          `${classLabel(student.studentClass?.className || '-')} ${student.studentSection?.sectionName ?? ''}`,
        ]}
        end={<OpenWord />}
        onPress={() => openStudent(student)}
      />
    )}
  />
);

export function ResetStudentPasswordScreen() {
  // One `resetting` serves the whole list, so the buttons of the other students are disabled too
  // while a reset runs.
  const { resetting, reset } = useResetPassword(RESET_STUDENT_PASSWORD, 'studentId');
  return (
    <StudentSearch
      title="Reset Password"
      placeholder="Search student"
      label="Search"
      before="No students loaded"
      nobody="No students loaded"
      text="Search by name, generated ID, email, or phone."
      onBlank={() => tell('Search required', 'Enter student name, ID, email, or phone.')}
      row={(student) => {
        // Used for the button's label and for the reset, where the generated ID is better than a
        // general word if there is no name. The card itself falls back to "Student", because its
        // first note already holds the ID.
        const name = fullName(student) || student.studentGeneratedId || 'this student';
        return (
          <PersonCard
            name={fullName(student) || 'Student'}
            notes={[
              `${student.studentGeneratedId || 'No ID'} • ${student.studentClass?.className || 'No class'}`,
              firstText(student.phone, student.email) || 'No contact',
            ]}
            actions={
              <IconButton
                label={`Reset password of ${name}`}
                icon={KeyRound}
                color={primary}
                aria-disabled={resetting}
                disabled={resetting}
                onPress={() => reset(student.studentId, name)}
                style={{
                  minWidth: 44,
                  minHeight: 44,
                  borderRadius: Radius.md,
                  backgroundColor: light,
                  opacity: resetting ? 0.5 : 1,
                }}
              />
            }
          />
        );
      }}
    />
  );
}
