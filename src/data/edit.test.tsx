/*
 * Checks how `useEdit` merges a correction into a record that others may have changed since the
 * form was opened, and what it does when the answer to the correction is lost. `openForm` renders
 * the hook with a `read` and an `answer` from the test, so each case decides what the school has
 * and how it replies.
 */
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import { CREATE_NOTICE } from '@/api/shared';
import { clientOf } from '@/common/testing';
import { onDialog, said } from '@/ui/testing';
import { useEdit } from './edit';
import { NO_ANSWER } from './send';

type Notice = { title: string; text: string; room: string; seat: string; days?: string[] };
const opened: Notice = { title: 'Trip', text: 'On Monday', room: '8', seat: 'A' };

/** Opens a form for the notice. `read` gives the notice that the school has, and `answer` the school's answer to a correction. */
async function openForm(read: () => Promise<Notice | undefined>, answer: (input: Notice) => object) {
  const client = clientOf(({ variables }) => answer(variables.input));
  const { result } = await renderHook(
    () =>
      useEdit(
        CREATE_NOTICE,
        (input: Notice) => ({ input }) as never,
        { refused: ['Not saved'] },
        { read, asSent: (notice: Notice) => notice, together: ['room', 'seat'] },
      ),
    { wrapper: ({ children }) => <ApolloProvider client={client}>{children}</ApolloProvider> },
  );
  return result.current[0];
}

// Each case has a name, the record as it is now, what the form changes besides the title, and the
// outcome: the sent fields that differ from `opened` besides the title, or the message. In the
// third case the seat was changed, so room 8 goes out with seat B, although the school has room 9
// by now.
test.each<[string, () => Promise<Notice | undefined>, Partial<Notice>, Partial<Notice> | string]>([
  ['a colleague has corrected the text', async () => ({ ...opened, text: 'On Tuesday' }), {}, { text: 'On Tuesday' }],
  ['a colleague has changed the same field', async () => ({ ...opened, title: 'Tour' }), {}, {}],
  [
    'room and seat belong together, and a colleague has moved both',
    async () => ({ ...opened, room: '9', seat: 'C' }),
    { seat: 'B' },
    { seat: 'B' },
  ],
  [
    'the record is gone',
    async () => undefined,
    {},
    'Not saved: It is not there any more. Somebody else may have deleted it.',
  ],
  [
    'the record cannot be read',
    async () => {
      // The error leaves `edit` before anything is sent, and `save` turns it into the message.
      throw new TypeError('Network request failed');
    },
    {},
    'Not saved: No connection. Please check the internet and try again.',
  ],
])('an edit changes only what was changed: %s', async (_, read, more, outcome) => {
  onDialog();
  const sent: object[] = [];
  const save = await openForm(read, (input) => {
    sent.push(input);
    return { data: { createNotice: { success: true, message: '' } } };
  });
  await act(async () => void (await save(opened, { ...opened, title: 'Journey', ...more })));
  expect([sent, said]).toEqual(
    typeof outcome === 'string' ? [[], [outcome]] : [[{ ...opened, title: 'Journey', ...outcome }], []],
  );
});

test.each([
  [true, []],
  [false, [`Not confirmed: ${NO_ANSWER}`]],
])('an edit whose answer is lost is saved when the school has it: %s', async (arrives, told) => {
  onDialog();
  // `read` gives this before the send and again afterwards, when `useEdit` looks whether the
  // correction has arrived.
  let stored = opened;
  const save = await openForm(
    async () => stored,
    (input) => {
      // The school keeps chosen days in the order of its own list, and writes a field in its own way that nobody has changed.
      if (arrives) stored = { ...input, days: ['Sunday', 'Monday'], room: 'Room 8' };
      // Thrown in both cases, so only the second look can tell them apart.
      throw new TypeError('Network request failed');
    },
  );
  let saved: unknown;
  await act(async () => {
    // The order of the days differs from the stored one, which must still count as saved. The room
    // was not changed here, so "Room 8" doesn't matter.
    saved = await save(opened, { ...opened, title: 'Journey', days: ['Monday', 'Sunday'] });
  });
  expect([saved, said]).toEqual([arrives, told]);
});
