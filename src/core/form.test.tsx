import { act, renderHook } from '@testing-library/react-native';
import { nextSignIn } from '@/data/signIn';
import { useForm } from './form';

let mockPerson = 'sita';
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: mockPerson } }) }));

const settled = () => act(async () => {});
const open = async (name = 'notice', record = { title: '', text: '' }) => {
  const hook = await renderHook(() => useForm(name, () => record));
  await settled();
  return {
    type: (title: string) => act(async () => hook.result.current.change({ title })),
    write: (text: string) => act(async () => hook.result.current.change({ text })),
    cancel: () => act(async () => hook.result.current.cancel()),
    /** Begins to send the form, and gives a function that ends the sending. If `isOut` is false, the change hasn't left the phone yet. */
    async send(close?: () => void, isOut = true) {
      const { promise, resolve } = Promise.withResolvers<boolean>();
      await act(async () => {
        hook.result.current.deliver(promise, close);
        if (isOut) hook.result.current.begin();
      });
      return (isSent: boolean) => act(async () => resolve(isSent));
    },
    title: () => hook.result.current.form.title,
    shown: () => hook.result.current.form,
    async leave() {
      await hook.unmount();
      await settled();
    },
  };
};
type Form = Awaited<ReturnType<typeof open>>;

/** Empties the memory, as a restart of the app and the end of a sign-in do. */
const restart = () => act(async () => void nextSignIn());

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2027-01-04T06:00:00Z') });
  mockPerson = `somebody ${Math.random()}`;
  await restart();
});

test.each<[string, string, (form: Form) => Promise<unknown>]>([
  ['there again when its form was closed', 'Holiday', (form) => form.leave()],
  [
    'there again when the phone has ended the app',
    'Holiday',
    async (form) => {
      await form.leave();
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
  [
    'gone after "Cancel"',
    '',
    async (form) => {
      await form.cancel();
      await form.leave();
      await restart();
    },
  ],
  [
    'gone after it was sent, though the form stays open',
    '',
    async (form) => {
      await (await form.send())(true);
      expect(form.title()).toBe('');
      await form.leave();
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
    'gone when its writer had cancelled before it went out',
    '',
    async (form) => {
      const end = await form.send(undefined, false);
      await form.cancel();
      expect(form.title()).toBe('');
      await end(false);
      await form.leave();
    },
  ],
  [
    'there again when it could not be sent, though the form was cancelled when it was out',
    'Holiday',
    async (form) => {
      const end = await form.send();
      await form.cancel();
      await form.leave();
      await end(false);
    },
  ],
  [
    'there again at once when its writer had left before it went out, and gone when it is sent from there',
    '',
    async (form) => {
      const end = await form.send(undefined, false);
      await form.leave();
      const next = await open();
      expect(next.title()).toBe('Holiday');
      const endNext = await next.send();
      await end(false);
      const third = await open();
      expect(third.title()).toBe('');
      await third.leave();
      await endNext(true);
      await next.leave();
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
      await next.leave();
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
      await form.leave();
      jest.setSystemTime(new Date('2027-01-05T06:00:00Z'));
      const next = await open();
      expect(next.title()).toBe('');
      // The old text doesn't come back either when something is typed on the new day.
      await next.write('No bus');
      await next.leave();
      await restart();
    },
  ],
  [
    'still there after midnight',
    'Holidays',
    async (form) => {
      jest.setSystemTime(new Date('2027-01-04T18:30:00Z'));
      expect(form.title()).toBe('Holiday');
      await form.type('Holidays');
      await form.leave();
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

test('what is typed before the user is known lies over what was typed earlier', async () => {
  const first = await open();
  await first.type('Well');
  await first.leave();
  await restart();
  const person = mockPerson;
  mockPerson = '';
  const next = await renderHook(() => useForm('notice', () => ({ title: '' })));
  await act(async () => next.result.current.change({ title: 'No' }));
  mockPerson = person;
  await next.rerender(undefined);
  await settled();
  expect(next.result.current.form.title).toBe('No');
  await act(async () => next.result.current.cancel());
  expect(next.result.current.form.title).toBe('Well');
});

test('a correction that was not sent stands there again, and undoes nothing that a colleague has corrected meanwhile', async () => {
  const first = await open('notice 7', { title: 'Holiday', text: 'No school on Friday' });
  await first.type('Holidays');
  await first.write('No school on Friday, and no bus');
  await first.leave();
  await restart();
  const next = await open('notice 7', { title: 'Holiday', text: 'No school on Sunday' });
  expect(next.shown()).toEqual({ title: 'Holidays', text: 'No school on Sunday' });
  await next.leave();
  const other = await open('notice 8', { title: 'Exams', text: '' });
  expect(other.title()).toBe('Exams');
});
