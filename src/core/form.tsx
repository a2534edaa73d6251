import { useEffect, useState } from 'react';
import { useBegin } from '@/data/begin';
import { signInNumber, stands } from '@/data/signIn';
import { joinParts } from '@/ui/text';
import { useIsHere } from '@/ui/useIsHere';
import { useAuth } from './auth';
import { readDrafts, storeDrafts, useDrafts } from './drafts';
import { useFormFiles } from './formFiles';
import { KeptLine } from './KeptLine';
import { kathmanduTodayKey } from './schoolTime';

type TextsOf<Form> = { [Name in keyof Form]: Form[Name] extends string ? Name : never }[keyof Form];

/**
 * Holds what somebody writes into a form, from its first values in `blank`. With a name the form is a draft until it is sent: after Back, a
 * restart or the end of the sign-in, the same person finds it as it last stood on the screen, on the same day or, if it `lasts`, on any
 * later one. Without a name it ends with its sheet or screen.
 * The name says all that the form belongs to, such as the child. `blank` counts as a part of it, so that the correction of a record comes
 * back only while the record is the same.
 */
export function useForm<Form extends object>(name: string | undefined, blank: Form, { lasts = false } = {}) {
  const { id: user, schoolId } = useAuth().userDetails ?? {};
  const [signIn] = useState(signInNumber);
  const [[first, unnamed, opened, today]] = useState(() => [blank, Symbol(), Date.now(), kathmanduTodayKey()] as const);
  const key = name === undefined ? unnamed : `${name} ${JSON.stringify(first)}`;
  const draftIn = ({ all }: ReturnType<typeof useDrafts.getState>) =>
    (all[key]?.until ?? '') >= today ? all[key] : undefined;
  const draft = useDrafts(draftIn);
  const form = (draft?.form ?? first) as Form;
  const isOut = draft?.isOut ?? false;
  const [isPressed, setPressed] = useState(false);
  const sending = isPressed || isOut;
  const isHere = useIsHere();
  const files = useFormFiles();
  const beginHere = useBegin();

  // After a reload of the page, the user is known a moment later.
  useEffect(() => {
    if (user) readDrafts(signIn, user, schoolId);
  }, [signIn, user, schoolId]);

  /** Writes the next form over the latest one. A draft without any difference from the first values is dropped. */
  function write(change: (latest: Form) => Form, sent = false) {
    if (!stands(signIn)) return;
    const before = draftIn(useDrafts.getState());
    const next = change((before?.form ?? first) as Form);
    const until = lasts ? 'for ever' : kathmanduTodayKey();
    const isBlank = !sent && JSON.stringify(next) === JSON.stringify(first);
    const draft = isBlank ? undefined : { began: before?.began ?? Date.now(), until, form: next, isOut: sent };
    useDrafts.setState(({ all }) => ({ all: { ...all, [key]: draft } }));
  }
  // A photo may arrive late, for a form that was meanwhile opened again and is being sent.
  const change = (changes: Partial<Form> | ((latest: Form) => Partial<Form>)) =>
    isPressed ||
    draftIn(useDrafts.getState())?.isOut ||
    write((latest) => ({ ...latest, ...(typeof changes === 'function' ? changes(latest) : changes) }));
  function cancel(close?: () => unknown) {
    if (!isOut) write(() => first);
    files.stop();
    close?.();
  }
  return {
    form,
    change,
    /** The value and the change of a text, as a `Field` takes them: `<Field {...typed('title')} />`. */
    typed: <Name extends TextsOf<Form>>(field: Name) => ({
      value: form[field] as string,
      onChangeText: (text: string) => change({ [field]: text } as Partial<Form>),
    }),
    /** Stores and deletes the form's files. */
    files,
    /** Empties the form, for "Cancel" and "Clear". It can't stop a change that is on its way. */
    cancel,
    /** Stores the draft at once, and gives whether that has worked. Otherwise it is stored after each change, without a word. */
    store: () =>
      storeDrafts().then(
        () => true,
        () => false,
      ),
    /** A line for the top of a form that came back. It says so, and offers to begin anew. */
    kept:
      name && draft && draft.began < opened ? (
        <KeptLine began={draft.began} sending={sending} onRestart={cancel} />
      ) : null,
    /** Give this to the send, which calls it when the change goes out. It stops the change if the person has left the form before that. */
    begin() {
      beginHere();
      write((latest) => latest, true);
    },
    /** True from the press until the outcome is known. Meanwhile the form can't be changed: what stands there is what goes out. */
    sending,
    /** True once the change is on its way, so that "Cancel" can't stop it any more. */
    isOut,
    /** Waits for the outcome of a send. After a success the form is empty, and `close` is called unless the person has left it. */
    async deliver<Answer>(outcome: Promise<Answer>, close?: () => unknown) {
      setPressed(true);
      const answer = await outcome;
      setPressed(false);
      write((latest) => (answer ? first : latest));
      if (answer && isHere.current && stands(signIn)) close?.();
      return answer;
    },
  };
}

/** `useForm` for a message of one line. It is empty as soon as the message goes out, and gets its text back after a refusal. */
export function useComposer<Form extends { text: string }>(name: string, blank: Form) {
  const { form, change, typed } = useForm(name, blank);
  async function post<Answer>(outcome: Promise<Answer>) {
    change(blank);
    const answer = await outcome;
    // What was written meanwhile follows below.
    if (!answer) change((latest) => ({ ...form, text: joinParts([form.text, latest.text], '\n') }));
    return answer;
  }
  return { form, change, typed, post };
}
