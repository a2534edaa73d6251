/*
 * Checks what the teacher is told when the answer to a change is lost, using a school that carries
 * out the change and then fails. A lost correction can be confirmed by reading the themes again,
 * while a lost deletion is reported as not confirmed. The last part removes an objective behind an
 * open form.
 */
import '@/common/classes/testing';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow } from '@/common/classes/testing';
import { NO_ANSWER } from '@/data/send';
import { CasObjectiveSetup } from './CasObjectiveSetup';

const fine = { success: true, message: null };
/**
 * The handlers return this after they have changed `theme`, so the school has done the work and
 * just its answer is missing.
 */
const lost = new TypeError('Failed to fetch');
const subjects = [{ subjectId: 'maths', subjectName: 'Maths', orderNumber: 1 }];
const sections = [{ sectionId: 'a', sectionName: 'A', subjects }];
const classes = [{ classId: 'c8', className: 'Class 8', orderNumber: 1, sections }];

const choose = async (field: string, option: string) => {
  await press(field);
  await press(option, 'radio');
};
const write = async (label: string, text: string) => {
  await fireEvent.changeText(screen.getByLabelText(label), text);
  await press('Save');
};

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

test('a correction counts as made when only its answer was lost, and not when a colleague has deleted the objective', async () => {
  const room = { classId: 'c8', sectionId: 'a', subjectId: 'maths' };
  const klos = ['Adds', 'Counts'].map((text) => ({ kloId: text, description: text, elaborations: [] }));
  // The school's stored theme, which the handlers change in place. `GetThemes` answers with a
  // clone, so that data already on the screen can't change before it is asked for again.
  const theme = { themeId: 't', name: 'Numbers', ...room, keyLearningOutcomes: klos };
  await open(<CasObjectiveSetup />, {
    GetTeacherAssignedClasses: () => ({ getTeacherAssignedClasses: { ...fine, classes } }),
    GetThemes: () => ({ getThemes: { ...fine, themes: [structuredClone(theme)] } }),
    UpdateTheme({ input }) {
      theme.name = (input as typeof theme).name;
      return lost;
    },
    DeleteKlo({ input }) {
      theme.keyLearningOutcomes = theme.keyLearningOutcomes.filter(
        (one) => one.kloId !== (input as { kloId: string }).kloId,
      );
      return lost;
    },
  });
  await screen.findByText('Select Class');
  await choose('Class', 'Class 8');
  await choose('Section', 'A');
  await choose('Subject', 'Maths');
  await screen.findByText('Numbers');
  await press('Edit Numbers');
  await write('Theme Name *', 'Sums');
  // The school had stored 'Sums' before the answer was lost. Reading the theme again finds that
  // text, so the correction is reported as a success.
  await waitFor(() => expect(said).toEqual(['Success: Theme updated successfully']));
  await screen.findByText('Sums');
  await press('Sums');
  await press('Delete Adds');
  // A deletion has no such comparison, so its message stays open. The list still loses 'Adds',
  // which shows that it was read again.
  await waitFor(() => expect(said.at(-1)).toBe(`Not confirmed: ${NO_ANSWER}`));
  await waitFor(() => expect(screen.queryByText('Adds')).toBeNull());

  // A colleague deletes the KLO while its form is open.
  await press('Edit Counts');
  // The form still holds the id 'Counts', which the next look at the themes no longer finds.
  theme.keyLearningOutcomes = [];
  await write('KLO Description *', 'Counts on');
  await waitFor(() => expect(said.at(-1)).toMatch(/^Error: It is not there any more/));
});
