/*
 * Runs the teacher's and the principal's screens against scripted answers and checks what is sent,
 * said and shown. `written` fills in the teacher's form up to the point of submitting, and
 * `review` opens the principal's list; the test then decides how the server answers. The arrays
 * and the `line` object they work with are changed during a test, to alter what the school holds
 * or to cut the connection between two requests. What is typed outlives a screen, so storage is
 * emptied before each test.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { getPendingResultAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { AppState } from 'react-native';
import { open, press, answers as replies, said, settled } from '@/common/classes/testing';
import { FileService, type PickedFile } from '@/core/files';
import { nextSignIn } from '@/data/signIn';
import { useToast } from '@/ui/toast';
import { PrincipalObservationsScreen } from './PrincipalObservationsScreen';
import { TeacherObservationsScreen } from './TeacherObservationsScreen';

// Both are bare mocks, so the picker needs an answer before a test presses "Add Images"; `written`
// gives the usual one.
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn(), getPendingResultAsync: jest.fn() }));
/**
 * Deleting succeeds without doing anything, and the spy keeps the ids for the tests that look at
 * them.
 */
const takeBack = jest.spyOn(FileService, 'takeBack').mockResolvedValue();
const upload = jest.spyOn(FileService, 'upload');
beforeEach(async () => {
  nextSignIn();
  await AsyncStorage.clear();
  // mockClear forgets the calls but keeps the resolved value above. The upload needs mockReset,
  // since some tests give it another implementation. Its default turns the photo "a" into "id of
  // a", so the ids show which photo they came from.
  takeBack.mockClear();
  upload.mockReset().mockImplementation((async ({ uri }: PickedFile) => `id of ${uri}`) as never);
});

/**
 * The name is also the id, so "late comer" stands for both in the requests, while the chip reads
 * "Late Comer".
 */
const category = (name: string, type: string) => ({
  observationCategoryId: name,
  name,
  description: null,
  type,
  isActive: true,
});
/**
 * `more` is spread last, so a test can replace any of the fields, such as the note.
 */
const observation = (number: number, more: object = {}) => ({
  __typename: 'StudentObservationDto',
  observationId: `${number}`,
  note: `Note ${number}`,
  parentVisible: false,
  recordedByRole: 'Teacher',
  observedAt: null,
  createdAt: '2025-01-04T18:20:00.000Z',
  category: { observationCategoryId: 'late comer', name: 'late comer', type: 'concern' },
  student: { studentId: 'anu', fullName: 'Anu Rai', className: '5', sectionName: 'A', rollNumber: null },
  recorder: { authId: 'sita', name: '', role: 'Teacher' },
  attachments: [],
  ...more,
});
const photo = (uri: string) => ({ uri, width: 1, height: 1, mimeType: 'image/jpeg' });
type Observation = ReturnType<typeof observation>;
/**
 * The id is the first name in lower case: "Anu" gives "anu", the same student id as in
 * `observation`, which the comparison with a sent note needs.
 */
const student = (firstName: string) => ({
  studentId: firstName.toLowerCase(),
  firstName,
  lastName: 'Rai',
  rollNumber: '1',
  studentClass: { className: '5' },
  studentSection: { sectionName: 'A' },
});
/**
 * The total equals the number of rows, so the list is complete with its first page.
 */
const listed = (observations: Observation[]) => ({ observations, total: observations.length });

/** Opens the teacher's screen and writes an observation about Anu, with two photos. */
async function written(answer: (written: Observation[]) => object | Error) {
  // What the school holds for this teacher. `answer` gets the same array, so a test can add an
  // observation that arrived although its answer was lost.
  const own = [observation(1)];
  const line = { down: false };
  const answers: Parameters<typeof open>[1] = {
    GetObservationCategories: () => ({
      getObservationCategories: { categories: [category('late comer', 'concern')], total: 1 },
    }),
    // An empty search finds both, with Om first. A search for "Om" leaves Anu out, so her card can
    // then come just from the form's choice.
    GetStudentListForClassSectionWise: ({ searchQuery }) => ({
      GetStudentListForClassSectionWise: {
        students: ['Om', 'Anu'].filter((name) => name.includes(searchQuery as string)).map(student),
        total: 2,
      },
    }),
    // Reads `line` at each request, so a test can cut and restore the connection. The copy keeps
    // an earlier answer from changing when `own` grows.
    GetMyRecordedObservations: () => (line.down ? new TypeError() : { getMyRecordedObservations: listed([...own]) }),
    CreateStudentObservation: () => answer(own),
  };
  const school = await open(<TeacherObservationsScreen />, answers);
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: ['a', 'b'].map(photo) } as never);
  await press(/Anu Rai/, 'radio');
  // The second tap of a double tap hits Om, since Anu's card has moved to the front.
  await press(/Om Rai/, 'radio');
  await press('Late Comer', 'radio');
  // The placeholder says "concern" because the category is chosen by now. The spaces around the
  // text show later whether the form or the request was trimmed.
  await fireEvent.changeText(screen.getByPlaceholderText('Write a concern observation'), ' Came at ten ');
  await press('Add Images');
  // Waits until both photos are in the form, as Submit is disabled while photos are being picked.
  await screen.findByText('2/4');
  // The note is without its outer spaces here, and the ids are in the order in which the photos
  // were picked.
  const sent = {
    input: { studentId: 'anu', categoryId: 'late comer', note: 'Came at ten', imageFileIds: ['id of a', 'id of b'] },
  };
  const note = () => screen.getByLabelText('Note').props.value;
  return { ...school, answers, line, sent, note };
}
const saved = { createStudentObservation: { success: true, message: null, observation: null } };

test('a note goes to the chosen student, also when the teacher searches for another one meanwhile', async () => {
  const { asked, sent, note } = await written(() => saved);
  await fireEvent.changeText(screen.getByLabelText('Search assigned students'), 'Om');
  await screen.findByText('Om Rai');
  const names = () => screen.getAllByText(/ Rai$/).map((one) => one.props.children);
  // The answer holds just Om now, so Anu is first because she is chosen.
  expect(names().slice(0, 2)).toEqual(['Anu Rai', 'Om Rai']);
  await press('Submit');
  await waitFor(() => expect(said).toEqual(['Saved: Observation recorded for principal review.']));
  expect(asked('CreateStudentObservation')).toEqual([sent]);
  // The form is emptied, but the search text is StudentStrip's own state and stays. With nobody
  // chosen any more, the row starts with Om, the one hit.
  expect(note()).toBe('');
  expect(screen.getByLabelText('Search assigned students').props.value).toBe('Om');
  expect(names()[0]).toBe('Om Rai');
});

test('the text and the photos are there again when the phone has closed the app while photos were chosen', async () => {
  const { answers, unmount, note } = await written(() => saved);
  // Plays the app being closed behind the picker: the screen goes away in the background, and this
  // call brings no photo.
  jest.mocked(launchImageLibraryAsync).mockImplementation(async () => {
    await act(async () => {});
    AppState.currentState = 'background';
    await unmount();
    return { canceled: true, assets: null };
  });
  await press('Add Images');
  AppState.currentState = 'active';
  // After the restart the photo comes from this call instead, once. Added to the two that were
  // kept, it makes 3/4.
  jest.mocked(getPendingResultAsync).mockResolvedValueOnce({ canceled: false, assets: [photo('c')] } as never);
  await open(<TeacherObservationsScreen />, answers);
  await screen.findByText('3/4');
  expect(note()).toBe(' Came at ten ');
  screen.getByRole('radio', { name: /Anu Rai/, checked: true });
});

test('a note can not go out without the photos that are still being made smaller', async () => {
  const { asked } = await written(() => saved);
  // Holds the picker's answer back until the test calls arrive, so that the state in between can
  // be looked at.
  let arrive = () => {};
  const choosing = new Promise((done) => {
    arrive = () => done({ canceled: false, assets: [photo('c')] });
  });
  jest.mocked(launchImageLibraryAsync).mockReturnValueOnce(choosing as never);
  // Not awaited yet, since the picker can't answer before arrive is called and the disabled button
  // has to be seen first.
  const adding = press('Add Images');
  await screen.findByRole('button', { name: 'Submit', disabled: true });
  arrive();
  await adding;
  await press('Submit');
  await waitFor(() => expect(asked('CreateStudentObservation')).toHaveLength(1));
  expect(asked('CreateStudentObservation')).toMatchObject([
    { input: { imageFileIds: ['id of a', 'id of b', 'id of c'] } },
  ]);
});

test('a note whose teacher leaves while the photos are uploaded is not sent, and in the form again', async () => {
  const { answers, asked, unmount, note } = await written(() => saved);
  // The first upload takes the screen away and then looks at its signal. It fails with an
  // AbortError if leaving has aborted it, and with a plain Error if not. An upload that starts
  // already aborted doesn't unmount a second time.
  upload.mockImplementation(async (_photo, _kind, _at, signal) => {
    if (!signal?.aborted) await unmount();
    throw Object.assign(new Error(), { name: signal?.aborted ? 'AbortError' : 'Error' });
  });
  await press('Submit');
  // The message is a toast because the form is gone by then; `said` stays empty, as the last line
  // checks.
  await waitFor(() => expect(useToast.getState().shown).toMatchObject({ title: 'Not sent' }));
  await open(<TeacherObservationsScreen />, answers);
  await screen.findByText('2/4');
  expect([note(), said, asked('CreateStudentObservation')]).toEqual([' Came at ten ', [], []]);
});

test('a refused note stays in the form, and its photos are deleted from the file service', async () => {
  const refusal = { success: false, message: 'Anu has left the school.', observation: null };
  // Read when the request comes in, so the second attempt gets the answer that is set further
  // down.
  let answer: object = { createStudentObservation: refusal };
  const { asked, note } = await written(() => answer);
  await press('Submit');
  await waitFor(() => expect(said).toEqual(['Could not save: Anu has left the school.']));
  expect(note()).toBe(' Came at ten ');
  // One call with both ids: after a clear refusal no observation uses these files.
  expect(takeBack.mock.calls).toEqual([[['id of a', 'id of b']]]);
  answer = saved;
  await press('Submit');
  await waitFor(() => expect(said).toHaveLength(2));
  // Two photos in two attempts make four uploads, since the files of the first attempt were
  // deleted and their ids can't be used again.
  expect(upload).toHaveBeenCalledTimes(4);
  expect(asked('CreateStudentObservation')).toHaveLength(2);
});

test.each([
  ['has arrived', 1],
  ['is gone', 2],
])('a note without an answer that %s is recorded once', async (_, times) => {
  // The first request loses its answer and the connection goes down with it, so the app can't look
  // the observation up either. A second request is answered normally.
  const { asked, line, note } = await written((own) => {
    if (asked('CreateStudentObservation').length > 1) return saved;
    line.down = true;
    // Equal to the sent one in student, category and trimmed note, which is what compareWithSent
    // looks at. "Note 1" differs in its note and so is no match.
    if (times === 1) own.unshift(observation(2, { note: 'Came at ten' }));
    return new TypeError();
  });
  await press('Submit');
  await waitFor(() => expect(said).toHaveLength(1));
  // The app can't find out whether the first observation has arrived, so it doesn't send a second one.
  await press('Submit');
  await waitFor(() => expect(said).toHaveLength(2));
  expect(said[1]).toMatch(/^Not confirmed/);
  expect(asked('CreateStudentObservation')).toHaveLength(1);
  expect(note()).toBe(' Came at ten ');
  // From here on the list can be read again, and the form can find out what became of the first
  // attempt.
  line.down = false;
  replies.no = true;
  await press('Submit');
  await waitFor(() => expect(said.at(-1)).toBe('Saved: Observation recorded for principal review.'));
  // An observation found in the list isn't sent again, which leaves 1 request; one that is gone
  // needs a second, which makes 2.
  expect(asked('CreateStudentObservation')).toHaveLength(times);
  // The two uploads serve both attempts. Unlike after a refusal, nothing is deleted, because the
  // first observation may have arrived and use the files.
  expect(upload).toHaveBeenCalledTimes(2);
  expect(takeBack).not.toHaveBeenCalled();
  expect(note()).toBe('');
});

test('the next attempt does not upload photos again that were uploaded already', async () => {
  let full = true;
  // Photo "b" fails for as long as `full` is true, while "a" goes through.
  upload.mockImplementation((async ({ uri }: PickedFile) => {
    if (uri === 'b' && full) throw new Error('The disk is full.');
    return `id of ${uri}`;
  }) as never);
  const { asked, sent } = await written(() => saved);
  await press('Submit');
  await waitFor(() => expect(said).toEqual(['Error: The disk is full.']));
  // A failed photo holds back the whole observation, so that it isn't recorded with some of its
  // photos missing.
  expect(asked('CreateStudentObservation')).toEqual([]);
  full = false;
  await press('Submit');
  await waitFor(() => expect(asked('CreateStudentObservation')).toEqual([sent]));
  // The first attempt uploads a and b, the second just b, since the id of a was kept.
  expect(upload.mock.calls.map(([{ uri }]) => uri)).toEqual(['a', 'b', 'b']);
});

/** Opens the principal's screen with these observations. `toggle` is the server's answer to the switch. */
async function review(all: Observation[], toggle: (one: Observation, visible: boolean) => object | Error) {
  const line = { down: false };
  // The categories fail in each of these tests, which must not disturb the list. The observations
  // are filtered by parentVisible as the tab asks, with undefined for no filter.
  const school = await open(<PrincipalObservationsScreen />, {
    GetObservationCategories: () => new Error('No categories now'),
    GetStudentObservations: ({ parentVisible }) =>
      line.down
        ? new TypeError()
        : {
            getStudentObservations: listed(
              all.filter((one) => parentVisible === undefined || one.parentVisible === parentVisible),
            ),
          },
    ToggleObservationParentVisibility: ({ observationId, visible }) =>
      toggle(all.find((one) => one.observationId === observationId) as Observation, visible as boolean),
  });
  // The pattern is tied to the start because the count follows the tab's name.
  const tab = (name: string) => screen.getByRole('radio', { name: new RegExp(`^${name}`) });
  const switches = () => screen.getAllByLabelText(/^Visible to/).map((one) => one.props.on);
  return { ...school, line, tab, switches };
}

test('a released observation is shown as released at once, also when the list cannot be reloaded', async () => {
  const all = [observation(1), observation(2)];
  const { line, tab, switches } = await review(all, (one, parentVisible) => {
    // Cut while the switch is being answered, so what the screen shows afterwards can't come from
    // a reload.
    line.down = true;
    const changed = Object.assign(one, { parentVisible });
    return { toggleObservationParentVisibility: { success: true, message: null, observation: { ...changed } } };
  });
  // Lets the unfiltered list load before the tab changes, as the end of the test returns to it
  // without a connection.
  await settled();
  await fireEvent.press(tab('Pending'));
  await screen.findByText('Note 1');
  await fireEvent(screen.getAllByLabelText(/^Visible to/)[0] as never, 'valueChange', true);
  await waitFor(() => expect(screen.queryByText('Note 1')).toBeNull());
  await settled();
  // The figures come from the rows of the current tab: of two pending ones, one has left, and none
  // of those that remain is released.
  within(tab('Pending')).getByText('1');
  within(tab('Visible')).getByText('0');
  within(tab('Categories')).getByText('—');
  await fireEvent.press(tab('All'));
  // The rows of "All" were loaded before the release, so the first true comes from the observation
  // in the switch's answer.
  await waitFor(() => expect(switches()).toEqual([true, false]));
  expect(said).toEqual([]);
});

test('after a lost answer or a refusal the switch shows what the school has', async () => {
  let fate: 'lost' | 'refused' = 'lost';
  const all = [observation(1)];
  const { switches } = await review(all, (one, parentVisible) => {
    if (fate === 'refused')
      return { toggleObservationParentVisibility: { success: false, message: '', observation: null } };
    // The school has made the change although no answer arrives. It is a new object, so the row
    // already given to the screen doesn't change by itself and the new state has to be fetched.
    all[0] = { ...one, parentVisible };
    return new TypeError();
  });
  await screen.findByText('Note 1');
  await fireEvent(screen.getByLabelText(/^Visible to/), 'valueChange', true);
  await waitFor(() => expect(switches()).toEqual([true]));
  await settled();
  expect(said).toEqual([expect.stringMatching(/^Not confirmed: No answer came/)]);
  fate = 'refused';
  await fireEvent(screen.getByLabelText(/^Visible to/), 'valueChange', false);
  await waitFor(() => expect(said[1]).toBe('Not updated: Visibility was not changed.'));
  // The refused withdrawal changed nothing, so the observation is still released and the switch
  // has to stay on.
  expect(switches()).toEqual([true]);
});
