/*
 * Follows one teacher search through opening, typing, closing and opening again with a broken
 * connection. Jest's clock moves the typing pause forward, and the recorded requests show which
 * texts were really sent.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Button } from '@/ui/Button';
import { open, press, setNow } from '../testing';
import { TeacherPickerModal } from './TeacherPickerModal';

const SEARCH = 'SearchTeachersForProxy';
/**
 * The only teacher that the server finds is also the excluded one, so a good answer still leaves
 * the sheet empty.
 */
const hari = { personalInfoId: 'hari', fullName: 'Hari', profilePicture: null, department: null };

function Opener() {
  const [visible, setVisible] = useState(false);
  return (
    <>
      <Button label="Look" onPress={() => setVisible(true)} />
      <TeacherPickerModal
        visible={visible}
        excludeTeacherId="hari"
        onClose={() => setVisible(false)}
        onSelect={() => {}}
      />
    </>
  );
}

test('a search is sent when the typing pauses, and saved data never makes the sheet say "No teachers found"', async () => {
  setNow('2025-06-02T04:00:00Z');
  let down = false;
  const { asked } = await open(<Opener />, {
    [SEARCH]: () => (down ? new TypeError() : { searchTeachersForProxy: { totalCount: 1, teachers: [hari] } }),
  });
  // A closed sheet asks for nothing.
  expect(asked(SEARCH)).toEqual([]);
  await press('Look');
  await screen.findByText('No teachers found');
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Search teacher by name'), text);
  // No time passes between these texts, so "h" is never sent.
  for (const text of ['h', ' ha', ' ha ']) await type(text);
  // The teachers found for the shorter text disappear at once, because the next answer would replace them under the finger.
  screen.getByText('Searching teachers…');
  await act(async () => jest.advanceTimersByTime(300));
  // Trimmed, " ha " and "ha" are the same text, so this sends no second request.
  await type('ha');
  await act(async () => jest.advanceTimersByTime(300));
  expect(asked(SEARCH).map((sent) => sent.searchQuery)).toEqual(['', 'ha']);

  await press('Close');
  await act(async () => jest.advanceTimersByTime(300));
  // The answer to the empty search is saved by now, but the new request fails.
  down = true;
  await press('Look');
  await screen.findByText("Couldn't load teachers");
  expect(screen.queryByText('No teachers found')).toBeNull();
});
