import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useAuth } from '@/core/auth';
import { kathmanduTodayKey } from '@/core/schoolTime';
import { createPersonal, signInNumber, stands } from '@/core/signIn';
import { drafts, parseStoredValue } from '@/core/storage';
import { makeQueue } from '@/platform/turns';
import { useIsHere } from '@/ui/useIsHere';

const queue = makeQueue();
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep what was typed:', error));

type Kept<Form> = { day: string; form: Form };

/**
 * Phones with little memory end an app while its person is in another one, if only to choose a file. What stands in an open form is
 * there again when the form of that name is opened after the restart, on the same day; whoever closes the form drops it. Without a
 * name nothing is kept, as for a correction: its record may have changed by then. Gives what is to be called once the form was sent:
 * it may close while the app is behind another one, as if the system had closed it.
 */
export function useKeptForm<Form>(name: string | undefined, form: Form, restore: (form: Form) => void) {
  const id = useAuth().userDetails?.id;
  const address = name && `${name} ${id}`;
  const text = JSON.stringify(form);
  const [first] = useState(text);
  const latest = useRef(text);

  const find = useEffectEvent(async (place: string) => {
    const before = parseStoredValue<Kept<Form>>(await drafts.get(place));
    if (before?.day === kathmanduTodayKey() && latest.current === first) restore(before.form);
  });
  useEffect(() => {
    if (!address) return;
    const signIn = signInNumber();
    inTurn(() => find(address));
    return () => {
      // The system closing the app and a sign-in that ran out are no decision to drop anything.
      if (AppState.currentState !== 'background' && stands(signIn)) inTurn(() => drafts.remove(address));
    };
  }, [address]);
  const keep = useEffectEvent((place: string) => drafts.set(place, JSON.stringify({ day: kathmanduTodayKey(), form })));
  useEffect(() => {
    if (latest.current === text) return;
    latest.current = text;
    // A form that begins anew has been sent.
    if (address) inTurn(() => latest.current === text && (text === first ? drafts.remove(address) : keep(address)));
  }, [address, first, text]);

  async function forget(place: string) {
    const kept = parseStoredValue<Kept<Form>>(await drafts.get(place));
    if (JSON.stringify(kept?.form) === text) await drafts.remove(place);
  }
  return () => void (address && inTurn(() => forget(address)));
}

const useUnsent = createPersonal<Record<string, unknown>>(() => ({}));

/**
 * What is typed into a new form, kept as above. Besides, what could not be sent after its writer had left stands there again. The name
 * is the form's own. After a restart `revive` may leave out what has ended with the app.
 */
export function useForm<Form extends object>(name: string, empty: () => Form, revive = (before: Form) => before) {
  const [first] = useState(empty);
  const [form, setForm] = useState(first);
  const unsent = useUnsent((all) => all[name]) as Form | undefined;
  if (unsent && form === first) setForm(unsent);
  useEffect(() => {
    if (unsent && form === unsent) useUnsent.setState({ [name]: undefined });
  }, [name, form, unsent]);

  const forget = useKeptForm(name, form, (before) => setForm(revive(before)));

  const isHere = useIsHere();
  const [writer] = useState(signInNumber);
  return {
    form,
    change: (changes: Partial<Form> | ((latest: Form) => Partial<Form>)) =>
      setForm((latest) => ({ ...latest, ...(typeof changes === 'function' ? changes(latest) : changes) })),
    clear: () => setForm(empty()),
    /** Takes the form as it was sent. Whoever has gone on typing has begun another one. */
    end(isSent: boolean) {
      if (isSent) {
        forget();
        setForm((latest) => (latest === form ? empty() : latest));
      } else if (!isHere.current && stands(writer)) useUnsent.setState({ [name]: form });
    },
  };
}
