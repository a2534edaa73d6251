/*
 * Tests what `useSendNotice` tells a person when the answer to a sent notice is lost. The real
 * hook runs against a client whose replies depend on the operation's name, and the dialogs' texts
 * are read from `said`. The first test refuses the list of notices and sends twice; the second
 * gives a list without the notice.
 */
import { ApolloProvider } from '@apollo/client/react';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { clientOf } from '@/common/testing';
import { DataPerson } from '@/data/ask';
import { agree, onDialog, said } from '@/ui/testing';
import { useSendNotice } from './useSendNotice';

// Each row holds the end of the test's name, the rooms of the two sends and the question expected
// before the second one. The same room asks about sending again, another room about sending this
// too, with the earlier notice below.
test.each([
  ['again after a lost answer', ['8 A', '8 A'], /^Send again\?: Trip\nSpecific Class, 8 A\n/],
  [
    'to another class',
    ['8 A', '8 B'],
    /^Send this too\?: Trip\nSpecific Class, 8 B\n\n.*\n\nTrip\nSpecific Class, 8 A\n/,
  ],
])('a person who may not read all notices is asked, and can then send one %s', async (_, rooms, question) => {
  onDialog(agree);
  const sent: string[] = [];
  const client = clientOf(({ operationName = '' }) => {
    sent.push(operationName);
    // Refuses the list, so the hook cannot find out whether the first notice arrived.
    if (operationName !== 'CreateNotice') return { data: null, errors: [{ message: 'Forbidden' }] };
    // The name is already in `sent`, so the first creation counts 1 and fails, and the second
    // counts 2 and succeeds.
    const isFirst = sent.filter((one) => one === operationName).length === 1;
    if (isFirst) throw new TypeError('Network request failed');
    return { data: { createNotice: { success: true, message: '' } } };
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ApolloProvider client={client}>{children}</ApolloProvider>
  );
  const notice = { title: 'Trip', description: 'Bring water.', category: 'General', priority: 'low' };
  const answers: (string | null)[] = [];
  for (const room of rooms) {
    // Each send has a hook of its own, so the memory of the first one cannot rest on that hook's
    // state. The client is shared.
    const { result } = await renderHook(() => useSendNotice({ refused: ['Not sent'] }, { rooms: [room] }), { wrapper });
    // Some notices start at the moment of the press, so a second one has another start.
    const startDate = new Date(Date.parse('2027-01-05T04:35:00Z') + 1000 * sent.length).toISOString();
    // The room serves as the class map because the client's replies look at nothing but the
    // operation's name.
    const input = { ...notice, targetAudience: ['Specific Class'], startDate, classSectionMap: room };
    answers.push(await act(() => result.current[0](input, () => {})));
  }
  // The empty message from the server is replaced by the hook's own sentence.
  expect(answers).toEqual([null, 'Your notice has been sent.']);
  expect(said[1]).toMatch(question);
});

// A full page of 20 rows lacks the notice in each case. It counts as not sent if the total is
// known and such a notice would be shown: one for 'All', or for 'Teachers' like the rows.
// 'Parents' matches no row, so its absence proves nothing.
test.each<[string, audience: string, told: string, total?: number]>([
  ['for everybody', 'All', 'Not sent', 40],
  ['that may stand on a later page', 'All', 'Not confirmed', undefined],
  ['for people whose notices the school shows', 'Teachers', 'Not sent', 40],
  ['for people whose notices the school may keep back', 'Parents', 'Not confirmed', 40],
])('after a lost answer, the list lacks a notice %s', async (name, audience, told, total) => {
  onDialog();
  const row = { content: '', targetAudience: ['Teachers'] };
  const data = Array.from({ length: 20 }, (_, at) => ({ ...row, noticeId: `${at}`, title: `Lunch ${at}` }));
  const client = clientOf(({ operationName }) => {
    if (operationName === 'CreateNotice') throw new TypeError('Network request failed');
    return { data: { notices: { data, pagination: { total } } } };
  });
  const { result } = await renderHook(() => useSendNotice({ refused: ['Not sent'] }), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <ApolloProvider client={client}>
        <DataPerson value={name}>{children}</DataPerson>
      </ApolloProvider>
    ),
  });
  const input = { title: 'Trip', description: 'Bring water.', category: 'General', priority: 'low' };
  const notice = { ...input, targetAudience: [audience], startDate: '2027-01-05' };
  expect(await act(() => result.current[0](notice, () => {}))).toBeNull();
  expect(said[0]).toMatch(new RegExp(`^${told}`));
});
