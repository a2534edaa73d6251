import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { useForm } from './form';
import { nextSignIn } from './signIn';

let mockPerson = 'sita';
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: mockPerson } }) }));

const settled = () => act(async () => {});
const open = async (name: string | undefined = 'notice', stays = false) => {
  const hook = await renderHook(() => useForm(name, () => ({ title: '' }), { stays }));
  await settled();
  return {
    type: (title: string) => act(async () => hook.result.current.change({ title })),
    clear: () => act(async () => hook.result.current.clear()),
    /** Gives the way to end it. */
    async send(close?: () => void) {
      const { promise, resolve } = Promise.withResolvers<boolean>();
      await act(async () => void hook.result.current.deliver(promise, close));
      return (isSent: boolean) => act(async () => resolve(isSent));
    },
    title: () => hook.result.current.form.title,
    async leave(how: 'by hand' | 'by the system' = 'by hand') {
      AppState.currentState = how === 'by hand' ? 'active' : 'background';
      await hook.unmount();
      AppState.currentState = 'active';
      await settled();
    },
  };
};
type Form = Awaited<ReturnType<typeof open>>;

/** Nothing is left in memory. */
const restart = () => act(async () => void nextSignIn());

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2027-01-04T06:00:00Z') });
  mockPerson = `somebody ${Math.random()}`;
  await restart();
});

test.each<[string, string, (form: Form) => Promise<unknown>]>([
  [
    'there again when the phone has ended the app',
    'Holiday',
    async (form) => {
      await form.leave('by the system');
      await restart();
    },
  ],
  [
    'there again when the sign-in ran out',
    'Holiday',
    async (form) => {
      await restart();
      await form.leave();
    },
  ],
  ['gone after it was closed', '', (form) => form.leave()],
  [
    'gone after it was sent, though the form stays open',
    '',
    async (form) => {
      await (await form.send())(true);
      expect(form.title()).toBe('');
      await form.leave('by the system');
      await restart();
    },
  ],
  [
    'gone after it was sent when its writer had left',
    '',
    async (form) => {
      const end = await form.send();
      await form.leave();
      const meanwhile = await open();
      expect(meanwhile.title()).toBe('');
      await end(true);
      expect(meanwhile.title()).toBe('');
      await meanwhile.leave();
      await restart();
    },
  ],
  [
    'there again when it could not be sent after its writer had left',
    'Holiday',
    async (form) => {
      const end = await form.send();
      await form.leave();
      await end(false);
      await restart();
    },
  ],
  [
    'there again when it could not be sent after its writer had put the form away',
    'Holiday',
    async (form) => {
      const end = await form.send();
      await form.clear();
      expect(form.title()).toBe('');
      await end(false);
      expect(form.title()).toBe('Holiday');
      await form.leave('by the system');
    },
  ],
  [
    'there again when the app was ended while it was on its way',
    'Holiday',
    async (form) => {
      await form.send();
      await form.leave();
      await restart();
    },
  ],
  [
    'there again behind what was written meanwhile',
    'Holiday',
    async (form) => {
      const end = await form.send();
      await form.leave();
      const next = await open();
      await next.type('Exams');
      await end(false);
      expect(next.title()).toBe('Exams');
      await (await next.send())(true);
      expect(next.title()).toBe('Holiday');
      await next.leave('by the system');
    },
  ],
  [
    'there again when more was typed while it went out, and the form closed then',
    'Holiday, and no bus',
    async (form) => {
      const end = await form.send();
      await form.type('Holiday, and no bus');
      await end(true);
      await form.leave();
    },
  ],
  [
    'gone on another day, since its dates were for that one',
    '',
    async (form) => {
      await form.leave('by the system');
      await restart();
      jest.setSystemTime(new Date('2027-01-05T06:00:00Z'));
    },
  ],
  [
    'not for the next person, whatever becomes of it',
    '',
    async (form) => {
      const end = await form.send();
      mockPerson = 'hari';
      await restart();
      await form.type('Late');
      await end(false);
      await form.leave();
    },
  ],
])('what was typed is %s', async (_, expected, happens) => {
  const first = await open();
  await first.type('Holiday');
  await happens(first);
  const next = await open();
  expect(next.title()).toBe(expected);
  await next.leave();
});

test.each([
  ['closes its form', true, false, 1],
  ['closes nothing once the form was left, since another one may stand there', true, true, 0],
  ['closes nothing when it fails', false, false, 0],
])('a send %s', async (_, isSent, leaves, times) => {
  const close = jest.fn();
  const form = await open();
  await form.type('Holiday');
  const end = await form.send(close);
  if (leaves) await form.leave();
  await end(isSent);
  expect(close).toHaveBeenCalledTimes(times);
});

test('a text that stays outlives its form, also where another one is begun before its person is known', async () => {
  const first = await open('comment', true);
  await first.type('Well');
  await first.leave();
  await restart();
  const person = mockPerson;
  mockPerson = '';
  const next = await renderHook(() => useForm('comment', () => ({ title: '' }), { stays: true }));
  await act(async () => next.result.current.change({ title: 'No' }));
  mockPerson = person;
  await next.rerender(undefined);
  await settled();
  expect(next.result.current.form.title).toBe('No');
  await act(async () => next.result.current.clear());
  expect(next.result.current.form.title).toBe('Well');
});

test('a correction is kept nowhere, and keeps what was typed when it fails', async () => {
  const first = await renderHook(() => useForm(undefined, () => ({ title: 'Old' })));
  await act(async () => first.result.current.change({ title: 'New' }));
  await act(async () => void (await first.result.current.deliver(Promise.resolve(null))));
  expect(first.result.current.form.title).toBe('New');
  await first.unmount();
  const next = await renderHook(() => useForm(undefined, () => ({ title: 'Old' })));
  expect(next.result.current.form.title).toBe('Old');
});
