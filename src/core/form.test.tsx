/*
 * Checks what becomes of a half-written form when its writer leaves, sends it, cancels it, or
 * comes back later or as somebody else. `open` mounts a form and wraps its calls in `act`; the
 * first table then disturbs a form that holds "Holiday, Friday" and opens a second one to see what
 * came back. The tests steer three shared things: the person in `mockPerson`, the fake clock, and
 * the memory that `restart` empties. The order of leaving and restarting matters, since a form
 * from an ended sign-in can no longer write.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import { nextSignIn } from '@/data/signIn';
import { useComposer, useForm } from './form';

/**
 * Jest lets a hoisted mock factory use this variable because its name begins with "mock". It is
 * read at each `useAuth` call, so a new value takes effect at the next render.
 */
let mockPerson = 'sita';
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { id: mockPerson } }) }));

/**
 * Lets pending promises and effects finish, such as the reading of stored drafts that starts when
 * a form mounts.
 */
const settled = () => act(async () => {});
const EMPTY = { title: '', day: 'today' };
/**
 * `null` stands for a form without a name, because passing `undefined` would bring in the default
 * "notice".
 */
const open = async (name: string | null = 'notice', blank = EMPTY, lasts = false) => {
  const hook = await renderHook(() => useForm(name ?? undefined, blank, { lasts }));
  await settled();
  return {
    type: (title: string) => act(async () => hook.result.current.change({ title })),
    choose: (day: string) => act(async () => hook.result.current.change({ day })),
    cancel: () => act(async () => hook.result.current.cancel()),
    /** Begins to send the form, and gives a function that ends the sending. If `isOut` is false, the change hasn't left the phone yet. */
    async send(close?: () => void, isOut = true) {
      const { promise, resolve } = Promise.withResolvers<boolean>();
      await act(async () => {
        // Not awaited: `deliver` ends only with the outcome, which the test gives later through
        // the returned function.
        hook.result.current.deliver(promise, close);
        if (isOut) hook.result.current.begin();
      });
      return (isSent: boolean) => act(async () => resolve(isSent));
    },
    shown: () => hook.result.current.form,
    /** Whether the form says that it came back. */
    saysSo: () => hook.result.current.kept !== null,
    async leave() {
      await hook.unmount();
      await settled();
    },
  };
};
type Form = Awaited<ReturnType<typeof open>>;

/** Empties the memory, as a restart of the app and the end of a sign-in do. */
const restart = () => act(async () => void nextSignIn());
const passTo = (moment: string) => jest.setSystemTime(new Date(moment));

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2027-01-04T06:00:00Z') });
  // A new person for each test keeps drafts that an earlier test stored from turning up here.
  mockPerson = `somebody ${Math.random()}`;
  await restart();
});

test.each<[string, string, (form: Form) => Promise<unknown>]>([
  ['whole when its form was closed', 'Holiday, Friday', (form) => form.leave()],
  [
    'whole when the phone has ended the app',
    'Holiday, Friday',
    async (form) => {
      await form.leave();
      await restart();
    },
  ],
  [
    'whole when the sign-in ran out',
    'Holiday, Friday',
    async (form) => {
      // Here the sign-in ends while the form is still open, so the text must have been kept before
      // the form is left.
      await restart();
      await form.leave();
    },
  ],
  [
    'not there after "Cancel"',
    '',
    async (form) => {
      await form.cancel();
      await form.leave();
      await restart();
    },
  ],
  [
    'not there after it was sent, though the form stays open',
    '',
    async (form) => {
      await (await form.send())(true);
      expect(form.shown()).toEqual(EMPTY);
      await form.leave();
      await restart();
    },
  ],
  [
    'still on its way when its writer returns, takes nothing, and is gone with the good answer',
    '',
    async (form) => {
      const end = await form.send();
      await form.type('Exams');
      await form.leave();
      const next = await open();
      // The draft in the shared store is marked as out, so both this change and the cancel must
      // leave it alone. The success is later written by the first form's `deliver`, although that
      // form is unmounted, and it empties this one too.
      await next.choose('Sunday');
      await next.cancel();
      expect([next.shown(), next.saysSo()]).toEqual([{ title: 'Holiday', day: 'Friday' }, true]);
      await end(true);
      expect(next.shown()).toEqual(EMPTY);
      await next.leave();
    },
  ],
  [
    'whole when it was refused after its writer had left',
    'Holiday, Friday',
    async (form) => {
      const end = await form.send();
      await form.leave();
      await end(false);
      await restart();
    },
  ],
  [
    'open to changes at once when its writer had left before it went out',
    'Exams, Friday',
    async (form) => {
      const end = await form.send(undefined, false);
      await form.leave();
      const next = await open();
      await next.type('Exams');
      // The refusal writes back the latest form in the store, not the one that was pressed, so
      // "Exams" survives it.
      await end(false);
      await next.leave();
    },
  ],
  [
    'whole, and open to changes, when the app was ended while it was on its way',
    'Exams, Friday',
    async (form) => {
      // No outcome is ever given. "Exams" can get in below only if the draft no longer counts as
      // out after the restart.
      await form.send();
      await form.leave();
      await restart();
      const next = await open();
      await next.type('Exams');
      await next.leave();
    },
  ],
  [
    'not there on another day, and deleted from the phone',
    '',
    async (form) => {
      await form.leave();
      await restart();
      passTo('2027-01-05T06:00:00Z');
      const next = await open();
      expect(next.shown()).toEqual(EMPTY);
      await next.leave();
      // The entry itself must still exist: `toContain` fails on null, even after `not`.
      expect(await AsyncStorage.getItem(`forms ${mockPerson} `)).not.toContain('Holiday');
    },
  ],
  [
    'whole after midnight, when it was written on after it',
    'Holidays, Friday',
    async (form) => {
      // 18:30 UTC is 00:15 on 5 January in Kathmandu. The open form compares with the day it was
      // opened, so it still shows the draft; typing then moves the draft's `until` to the 5th,
      // where the next form finds it.
      passTo('2027-01-04T18:30:00Z');
      expect(form.shown().title).toBe('Holiday');
      await form.type('Holidays');
      await form.leave();
    },
  ],
  [
    'not there for the next person, whatever becomes of it',
    '',
    async (form) => {
      const end = await form.send();
      mockPerson = 'hari';
      await restart();
      await form.type('Late');
      // The refusal would write the first person's text back, but `write` stops because their
      // sign-in has ended.
      await end(false);
      await form.leave();
    },
  ],
])('what was written is %s', async (_, expected, happens) => {
  const first = await open();
  await first.type('Holiday');
  await first.choose('Friday');
  expect(first.saysSo()).toBe(false);
  // A form says that it came back when its draft began before it was opened. Without these 20
  // minutes both times would be equal, and the next form would say nothing.
  passTo('2027-01-04T06:20:00Z');
  await happens(first);
  const next = await open();
  expect(Object.values(next.shown()).join(', ')).toBe(expected || ', today');
  expect(next.saysSo()).toBe(expected !== '');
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
  // Leaving comes before the outcome, since `deliver` looks whether the person is still there once
  // the answer has arrived.
  if (leaves) await form.leave();
  await end(isSent);
  expect(close).toHaveBeenCalledTimes(times);
});

test('a form comes back only for what it belongs to', async () => {
  const notice = { title: 'Holiday', day: 'Friday' };
  const correction = await open('notice 7', notice);
  await correction.type('Holidays');
  await correction.leave();
  // Without a name the key is a new symbol for each mounted form, so no later form can find "500".
  const payment = await open(null);
  await payment.type('500');
  await payment.leave();
  // A lasting draft has "for ever" as its `until`, which sorts after any date that starts with a
  // digit, so it passes the same comparison a month later.
  const post = await open('post', EMPTY, true);
  await post.type('Picnic');
  await post.leave();
  await restart();
  const shown = async (...form: Parameters<typeof open>) => {
    const next = await open(...form);
    await next.leave();
    return next.shown().title;
  };
  expect(await shown('notice 7', notice)).toBe('Holidays');
  // A colleague has moved the notice to another day meanwhile.
  expect(await shown('notice 7', { ...notice, day: 'Sunday' })).toBe('Holiday');
  expect(await shown('notice 8', notice)).toBe('Holiday');
  expect(await shown(null)).toBe('');
  passTo('2027-02-04T06:00:00Z');
  await restart();
  expect(await shown('post', EMPTY, true)).toBe('Picnic');
});

test('a message of one line leaves its field at once, and comes back before what was written meanwhile when it is refused', async () => {
  const { result } = await renderHook(() => useComposer('comment', { text: '', replyTo: '' }));
  const { promise, resolve } = Promise.withResolvers<boolean>();
  await act(async () => result.current.change({ text: 'Well done', replyTo: 'sita' }));
  // `post` empties the field before it waits, but still holds "Well done" and "sita" from the
  // render it was called in. After the refusal it puts that text above "And you?" and brings the
  // `replyTo` back.
  await act(async () => void result.current.post(promise));
  expect(result.current.form).toEqual({ text: '', replyTo: '' });
  await act(async () => result.current.change({ text: 'And you?' }));
  await act(async () => resolve(false));
  expect(result.current.form).toEqual({ text: 'Well done\nAnd you?', replyTo: 'sita' });
});
