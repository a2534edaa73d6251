import { useState } from 'react';
import { toast } from '@/ui/toast';
import { useIsHere } from '@/ui/useIsHere';

/** What `useSend`, `useSendOnce` and `useEdit` call when their looks at the server are done. It fails where nothing is to go out. */
export type Begin = () => void;

/**
 * Lets somebody change their mind while a change waits for the looks before it: whoever has left the form by then has sent nothing.
 * `isOut` says that "Cancel" can stop nothing any more, until `end` is called. A form that stays on the screen closed is `open` or not.
 */
export function useBegin(open?: boolean) {
  const isHere = useIsHere(open);
  const [isOut, setOut] = useState(false);
  function begin() {
    if (isHere.current) return setOut(true);
    toast('error', 'Not sent', 'You left before it went out.');
    throw Object.assign(new Error('The form was left.'), { name: 'AbortError' });
  }
  return [begin as Begin, isOut, () => setOut(false)] as const;
}
