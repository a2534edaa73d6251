import { create } from 'zustand';

/**
 * Every sign-in has a number; it goes up at each `login`, `register` and sign-out. Whatever waits for something remembers the number
 * it began with, and writes or sends nothing more once another one holds.
 */
export const useSignInNumber = create(() => 0);

export const signInNumber = useSignInNumber.getState;
export const stands = (number: number) => number === signInNumber();
export const nextSignIn = () => {
  useSignInNumber.setState(signInNumber() + 1, true);
  return signInNumber();
};

export const pause = (time: number) => new Promise<void>((done) => setTimeout(done, time));
