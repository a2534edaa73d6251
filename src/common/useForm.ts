import { useEffect, useState } from 'react';
import { createPersonal, signInNumber, stands } from '@/core/signIn';
import { useIsHere } from '@/ui/useIsHere';

const useUnsent = createPersonal<Record<string, unknown>>(() => ({}));

/**
 * What is typed into a form. It ends with the form, but what could not be sent after its writer had left stands there again. The
 * name is the form's own.
 */
export function useForm<Form extends object>(name: string, empty: () => Form) {
  const [first] = useState(empty);
  const [form, setForm] = useState(first);
  const unsent = useUnsent((all) => all[name]) as Form | undefined;
  if (unsent && form === first) setForm(unsent);
  useEffect(() => {
    if (unsent && form === unsent) useUnsent.setState({ [name]: undefined });
  }, [name, form, unsent]);

  const isHere = useIsHere();
  const [writer] = useState(signInNumber);
  return {
    form,
    change: (changes: Partial<Form>) => setForm((latest) => ({ ...latest, ...changes })),
    clear: () => setForm(empty()),
    /** Takes the form as it was sent. Whoever has gone on typing has begun another one. */
    end(isSent: boolean) {
      if (isSent) setForm((latest) => (latest === form ? empty() : latest));
      else if (!isHere.current && stands(writer)) useUnsent.setState({ [name]: form });
    },
  };
}
