/*
 * Drives the detail screen by taps and checks both what the person is told and what ends up in
 * storage. Storage is one variable, `stored`, read and written with a delay, so that overlapping
 * writes would really lose an entry. Downloads succeed at once and sharing fails, unless a test
 * says otherwise.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { open, press, said } from '@/common/classes/testing';
import { safeStorage } from '@/core/storage';
import { download, share } from '@/platform/download';
import { ExtraLearningDetail } from './ExtraLearningDetail';

// Only the route's parameters are replaced; the rest of the router stays real.
jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useLocalSearchParams: jest.fn() }));
jest.mock('@/platform/download', () => ({ download: jest.fn(), share: jest.fn() }));

/**
 * The raw text of the phone's record, or null before the first write. It outlives the screen
 * within a test, so a course can be opened again with it.
 */
let stored: string | null;
const show = async (id: string) => {
  jest.mocked(useLocalSearchParams).mockReturnValue({ id });
  await open(<ExtraLearningDetail />);
};
/**
 * Lists the keys of the whole record, whoever kept the items.
 */
const kept = () => Object.keys(JSON.parse(stored ?? '{}'));

beforeEach(() => {
  stored = null;
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Reading and writing take a moment, as they do on a phone.
  jest.spyOn(safeStorage, 'getItemAsync').mockImplementation(async () => {
    // Taken before the delay, as a slow read would do. Two writes that overlap would both start
    // from this old text, and the second would wipe out the item of the first.
    const text = stored;
    await new Promise((done) => setTimeout(done, 50));
    return text;
  });
  jest.spyOn(safeStorage, 'setItemAsync').mockImplementation(async (_, text) => {
    await new Promise((done) => setTimeout(done, 50));
    stored = text;
  });
  jest
    .mocked(download)
    .mockReset()
    .mockImplementation(async (_, name) => `file:///cache/${name}`);
  // Sharing rejects, as if the person had closed the sheet. The success message has to come all
  // the same.
  jest
    .mocked(share as NonNullable<typeof share>)
    .mockReset()
    .mockRejectedValue(new Error('Closed'));
});

test('two quick taps keep two items, and the course still shows them as kept when it is opened again', async () => {
  await show('1');
  await press('Introduction to Calculus');
  await press('Keep: Limits and Continuity');
  await press('Keep: Differentiation Basics');
  await waitFor(() => expect(said).toHaveLength(2));
  // Sorted, because the video and the document may finish in either order.
  expect(said.sort()).toEqual(['Success: PDF downloaded successfully!', 'Success: Video saved successfully!']);
  expect(kept().sort()).toEqual(['1_1.1', '1_1.2']);
  expect(JSON.parse(stored ?? '')['1_1.2']).toMatchObject({
    title: 'Differentiation Basics',
    chapterTitle: 'Introduction to Calculus',
    courseTitle: 'Advanced Mathematics',
    localUri: 'file:///cache/1_1.2',
    isVideo: false,
  });
  expect(share).toHaveBeenCalledWith('file:///cache/1_1.2', 'application/pdf');
  await screen.findByLabelText('Kept: Differentiation Basics');

  await screen.unmount();
  await show('1');
  await press('Introduction to Calculus');
  await screen.findByLabelText('Kept: Limits and Continuity');

  // The phone's record now says that another student, "om", has kept these items. The signed-in student then begins without any.
  await screen.unmount();
  // Puts "om" in place of the signed-in student's id in every entry, which leaves both items in
  // the record but none of them hers.
  stored = (stored ?? '').replaceAll(/"sita \d+"/g, '"om"');
  await show('1');
  await press('Introduction to Calculus');
  await press('Keep: Limits and Continuity');
  await screen.findByLabelText('Kept: Limits and Continuity');
  expect(screen.queryByLabelText('Kept: Differentiation Basics')).toBeNull();
  // "om" stays first: `add` puts a new person behind those who kept the item before, and doesn't
  // replace them.
  expect(JSON.parse(stored)['1_1.1'].userIds).toEqual(['om', expect.stringMatching('sita')]);
});

test('a document without an address is not kept, and a record that can not be read is not overwritten', async () => {
  await show('2');
  await press('Story Development');
  await press('Keep: Character Development');
  await waitFor(() => expect(said).toEqual(['Error: Failed to process content. Please try again.']));
  // The missing address is noticed before the download starts, so neither a call nor a record is
  // left behind.
  expect([jest.mocked(download).mock.calls, stored]).toEqual([[], null]);

  await screen.unmount();
  // Text that `JSON.parse` refuses. It fails while the screen loads, and again in `add` before
  // anything is written.
  stored = '{broken';
  await show('2');
  await screen.findByText("What you have kept can't be read.");
  await press('Story Development');
  // A video needs no download, so this failure can only come from reading the record. It is the
  // second message, after the one from the document above.
  await press('Keep: Plot Structure');
  await waitFor(() => expect(said).toHaveLength(2));
  expect(stored).toBe('{broken');
});
