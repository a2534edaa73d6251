import type { TypedDocumentNode } from '@apollo/client';
import { useRef } from 'react';
import { useSendOnce } from '@/data/sendOnce';
import { confirm } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';

/** Asks for a confirmation, and then lets the server give somebody a new password. `resetting` is true while any reset is running. */
export function useResetPassword<Data, Name extends string>(
  document: TypedDocumentNode<Data, Record<Name, string>>,
  variable: Name,
) {
  const named = useRef('');
  // Sent once, because a second reset would make the password of the first one invalid.
  const [send, resetting] = useSendOnce(
    document,
    {
      done: ['Password reset', 'Request completed.'],
      refused: ['Reset failed', 'Request completed.'],
      errors: 'refused',
    },
    {
      verb: 'Reset',
      to: (variables) => variables,
      says: () => named.current,
      maybe: 'The password may have been reset already: please ask whether the new one has come.',
    },
  );
  const [alone] = useAlone();
  const reset = (id: string | null | undefined, name: string) =>
    alone(async () => {
      const sure =
        id && (await confirm('Reset password', `Reset password for ${name}?`, 'Reset', { destructive: true }));
      named.current = name;
      if (sure) await send({ [variable]: id } as Record<Name, string>, { refresh: 'none' });
    });
  return { resetting, reset };
}
