import type { TypedDocumentNode } from '@apollo/client';
import { useRef } from 'react';
import { useSendOnce } from '@/data/sendOnce';
import { ask } from '@/ui/dialogs';

/** Has the server give somebody a new password, after asking back. `resetting` counts for all people of a screen. */
export function useResetPassword<Data, Name extends string>(
  document: TypedDocumentNode<Data, Record<Name, string>>,
  variable: Name,
) {
  // A second reset makes the password of the first one wrong.
  const [send, resetting] = useSendOnce(
    document,
    {
      done: ['Password reset', 'Request completed.'],
      refused: ['Reset failed', 'Request completed.'],
      errors: 'refused',
    },
    { verb: 'Reset', maybe: 'The password may have been reset already.' },
  );
  const asking = useRef(false);
  async function reset(id: string | null | undefined, name: string) {
    if (!id || asking.current) return;
    asking.current = true;
    const sure = await ask('Reset password', `Reset password for ${name}?`, 'Reset', { destructive: true });
    asking.current = false;
    if (sure) await send({ [variable]: id } as Record<Name, string>, { refresh: 'none' });
  }
  return { resetting, reset };
}
