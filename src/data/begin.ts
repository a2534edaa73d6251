import { useState } from 'react';
import { toast } from '@/ui/toast';
import { useIsHere } from '@/ui/useIsHere';

/**
 * `useSend`, `useSendOnce` and `useEdit` call this after their looks at the server, just before they send. It throws if the form
 * was left.
 */
export type Begin = () => void;

/**
 * Lets a person stop a change by leaving its form, as long as the app still looks at the server before it sends. From then on
 * `isOut` is true, and "Cancel" can't stop the change any more; `end` makes it false again. `open` is for a form that stays in
 * the page when it is closed.
 */
export function useBegin(open?: boolean) {
  const isHere = useIsHere(open);
  const [isOut, setOut] = useState(false);
  function begin() {
    if (isHere.current) return setOut(true);
    toast('error', 'Not sent', 'You left before it went out.');
    throw Object.assign(new Error('The form was left.'), { name: 'AbortError' });
  }
  const end = () => setOut(false);
  return [begin as Begin, isOut, end] as const;
}
