import { create, type StateCreator } from 'zustand';
import { leaveDialogs } from '@/ui/dialogs';

/**
 * Every sign-in has a number; it goes up at each `login`, `register` and sign-out. Whatever waits for something remembers the number
 * it began with, and writes or sends nothing more when the number has changed.
 */
export const useSignInNumber = create(() => 0);

export const signInNumber = useSignInNumber.getState;
export const stands = (number: number) => number === signInNumber();
export const nextSignIn = () => {
  useSignInNumber.setState(signInNumber() + 1, true);
  return signInNumber();
};

// Close all dialogs, so that the next person can't read or answer what was meant for the last one.
useSignInNumber.subscribe(leaveDialogs);

/** Resolves when the current sign-in is over. */
export const signInEnds = () =>
  new Promise<void>((done) => {
    const stop = useSignInNumber.subscribe(() => {
      stop();
      done();
    });
  });

export const EXPIRED = 'Session expired. Please log in again.';

/** The error of a request whose sign-in has ended. Nobody waits for the outcome any more, so nobody is told. */
export const signInEnded = () => Object.assign(new Error(EXPIRED), { name: 'AbortError' });

/** Makes a store for what one person has chosen or received. It goes back to its first state when the sign-in ends. */
export function createPersonal<State>(begin: StateCreator<State>) {
  const store = create(begin);
  useSignInNumber.subscribe(() => store.setState(store.getInitialState(), true));
  return store;
}
