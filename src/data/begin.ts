import { toast } from '@/ui/toast';
import { useIsHere } from '@/ui/useIsHere';

/**
 * `useSend`, `useSendOnce` and `useEdit` first look at the server, and call this just before they send. It throws if the person has
 * left the form.
 */
export type Begin = () => void;

/** Lets a person stop a change by leaving its form, until the change is sent. A form that stays mounted when it is closed passes `open`. */
export function useBegin(open?: boolean): Begin {
  const isHere = useIsHere(open);
  return () => {
    if (isHere.current) return;
    toast('error', 'Not sent', 'You left before it went out.');
    throw Object.assign(new Error('The form was left.'), { name: 'AbortError' });
  };
}
