/*
 * Checks how `useForm` keeps what was typed when its form goes away and is opened again. Each case
 * types "Holiday" into a first form, lets something happen to it, then opens a second form of the
 * same name and reads its title. The stored draft, the sign-in and the app's state are shared
 * between both, so the cases run through the real storage queue.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { nextSignIn } from '@/core/signIn';
import { useForm } from './useForm';

jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: 'sita' } }) }));

/**
 * An empty async act lets queued storage work and the state it sets finish.
 */
const settled = () => act(async () => {});
const open = async () => {
  const hook = await renderHook(() => useForm('notice', () => ({ title: '' })));
  await settled();
  return {
    type: (title: string) => act(async () => hook.result.current.change({ title })),
    end: (isSent: boolean) => act(async () => hook.result.current.end(isSent)),
    title: () => hook.result.current.form.title,
    async leave(how: 'by hand' | 'killed' | 'sent behind another app') {
      // The cleanup of the form reads this while unmounting, so it must be set first. "background"
      // makes it keep the draft.
      AppState.currentState = how === 'by hand' ? 'active' : 'background';
      await act(async () => {
        // In the background the cleanup drops nothing, so the draft has to go through `end`.
        if (how.startsWith('sent')) hook.result.current.end(true);
        await hook.unmount();
      });
      AppState.currentState = 'active';
      await settled();
    },
  };
};
type Form = Awaited<ReturnType<typeof open>>;

test.each<[string, string, (form: Form) => Promise<void>]>([
  ['there again when the phone has ended the app', 'Holiday', (form) => form.leave('killed')],
  [
    'there again when the sign-in ran out',
    'Holiday',
    (form) => {
      // The number that the form took on mounting no longer stands, so even closing by hand leaves
      // the draft.
      nextSignIn();
      return form.leave('by hand');
    },
  ],
  ['gone after it was closed', '', (form) => form.leave('by hand')],
  [
    'gone after it was sent, though the form stays open',
    '',
    async (form) => {
      await form.end(true);
      await form.leave('killed');
    },
  ],
  ['gone after it was sent and closed behind another app', '', (form) => form.leave('sent behind another app')],
  [
    'there again when it could not be sent after its writer had left',
    'Holiday',
    async (form) => {
      // Leaving drops the draft; the failed sending then hands the form over in memory.
      await form.leave('by hand');
      await form.end(false);
    },
  ],
  [
    'gone on another day, since its dates were for that one',
    '',
    async (form) => {
      await form.leave('killed');
      // The draft carries the Kathmandu day, here 4 January at 11:45, and is ignored on the 5th.
      jest.setSystemTime(new Date('2027-01-05T06:00:00Z'));
    },
  ],
])('what was typed is %s', async (_, expected, happens) => {
  jest.useFakeTimers({ now: new Date('2027-01-04T06:00:00Z') });
  const first = await open();
  await first.type('Holiday');
  await happens(first);
  const next = await open();
  expect(next.title()).toBe(expected);
  // Drops what this case left in storage, so that the next one begins with none.
  await next.leave('by hand');
});
